// The house that waits for its second pillar: a room with a foreman, a roof on chains above it, and in the
// end a family, or a heap. Its floor's middle is at 0, FLOOR_Y.
#pragma once
#include <vector>

#include "game/minigame/framework/toolbox/MiniGameToolbox.h"
#include "game/minigame/games/ZazavuzOredu/Pictures.h"
#include "game/minigame/games/ZazavuzOredu/Piece.h"

namespace engine {
class Hinge;
}  // namespace engine

namespace game::zazavuzoredu {

class House : public Component {
public:
    static constexpr float FLOOR_Y = -420.0f, PILLAR_X = 240.0f, PILLAR_WIDTH = 56.0f;
    static constexpr float PILLAR_MAXSIZE = 1000.0f;  // of a pillar at ratio 1

    static House* Create(GameObject& field);
    void Reset(float targetRatio);  // after the rewinder

    void SetPlayer(std::shared_ptr<const Texture> head);

    // --- What the foreman says ---

    Routine Say(std::string_view text, Vec3 pos, float standing);
    void Announce(std::string_view text);  // stays, right in the roof's way

    Routine PillerAnimation();  // shows how long the pillar must be
    void TakeModelAway();       // the drawn right pillar, for the real one

    // --- The roof ---

    Routine DrawAside(bool low);  // before it swings; low, it will hit the pillars
    // Down from there, three times past the middle, and back to rest.
    Routine Swing();
    void DropRoof(bool apart, Piece& kept);  // as one, or in pieces that tear down what they hit
    void SwingLow(Piece& kept);              // into everything that stands

    void MoveIn();  // the family, one after the other; the lamp goes on, and the foreman is moved

    Routine Apologise();  // the samurai, on his knees, at the foreman's feet

    Action<Vec3, float, SeType> onHit;
    Action<> onSwingPast;  // the roof that swings low comes through the middle

private:
    void Build();
    void BuildRoom();
    void BuildRoof();
    Piece* Add(GameObject& object, Vec2 size, SeType se, float mass, Vec2 center = {});
    void PopBalloon(std::string_view text, Vec3 pos, float standing);
    void ReleasePendulum();
    void HoldPendulum();
    float RoofAngle() const;  // of the pendulum, -180 to 180
    Routine WatchSwing();
    Routine FamilyMove(size_t index, float delay);
    Routine LampOn();

    Ref<CommonSprite> m_pillarL, m_pillarR, m_wallPaper, m_guide, m_balloon;
    Ref<CommonLabel> m_words;
    Ref<GameObject> m_guideArrow, m_pendulum, m_roofRoot, m_floor;
    Ref<CommonSprite> m_chains[2], m_hook;
    Ref<Piece> m_swing;              // the roof as it swings, one large box
    Ref<Piece> m_roof;               // and as it falls
    std::vector<Ref<Piece>> m_load;  // on the roof
    std::vector<Ref<Piece>> m_room;  // in the house, with its pillars and the balloon
    Ref<Piece> m_balloonPiece;
    Ref<Hinge> m_hinge;
    std::vector<Ref<CommonSprite>> m_family;
    Ref<CommonSprite> m_foreman, m_lamp, m_samurai;
    Ref<TextureWidget> m_samuraiHead;
};

}  // namespace game::zazavuzoredu
