// The spy in the room, seen from the side: a man on a rope, with what he has at hand.
#pragma once
#include <string>

#include "game/minigame/games/VuzOder/Computer.h"

namespace engine {
class Animator;
class Reach;
class SpriteRenderer;
}  // namespace engine

namespace game::vuzoder {

class Spy : public Component {
public:
    static constexpr Vec3 TARGET_POS{0, -300};  // so he hangs with nothing left
    static constexpr Vec3 FLOOR_POS{0, -490};
    static constexpr Vec3 FIGURE_POS{12, -120};  // below the end of his rope

    static Spy* Create(GameObject& room, GameObject& front, Computer& computer);
    void Reset();                                       // what the room's rewinder doesn't know
    void SetFace(std::shared_ptr<const Texture> head);  // behind hat, glasses and moustache

    // --- On his rope ---

    void HangAt(float height);  // over the keys, swinging after the jolt
    Vec3 Pos() const { return spyContainer->transform().LocalPosition(); }
    void MoveBy(Vec3 way, float time, MyTween::Easing easing);
    Routine Sway();                                                             // a little to each side
    static constexpr float FALL_HEIGHT = 2000.0f, FALL_SPEED = 400.0f * 15.0f;  // units a second
    static constexpr float FALL_TIME = (FALL_HEIGHT - TARGET_POS.y) / FALL_SPEED;
    Routine Fall();
    void Crash();  // a hole in the floor, and the rope that leads into it
    void FlyUp(float way, float time);

    // --- What he does ---

    void Play(std::string_view state, float from = 0.0f);
    Routine Request(std::string state);  // until the figure does it
    void Freeze(bool on);
    void MoveFigureBy(Vec3 way, float time, MyTween::Easing easing = &MyTween::EaseSineInOut);
    Vec3 FigurePos() const;  // in the room
    void HoldKeys(bool on);  // both hands type

    // --- Telescopic pointers ---

    Routine DrawSticks();
    void ShowSticks();
    Routine DropSticks();  // he had them with him: they come down again

    void Cry();  // the balloon goes up with him

private:
    void OnLateFrame() override;
    void PlaceStick(int32_t hand);

    Ref<GameObject> spyContainer, spy_anime, m_hook;
    Ref<SpriteRenderer> m_face;
    Ref<Animator> m_animator;
    Ref<CommonSprite> spy_rope, spy_shadow, m_hole, spy_fukidashi;
    struct Hand {
        Ref<GameObject> hand, target;
        Vec3 elbow, shoulder;  // their angles at rest
        Ref<Reach> reach;
        Ref<CommonSprite> stick, tip;
    };
    Hand m_hands[2];  // left, right
    Ref<Computer> m_computer;
    bool m_holdsKeys = false, m_holdsSticks = false;
    float sticklength = 0.0f;
};

}  // namespace game::vuzoder
