// The goddess on her cloud, who comes in from the left and judges in a large balloon.
#pragma once
#include "game/minigame/framework/viewers/TalkBalloon.h"
#include "game/minigame/games/NanameTower/Pictures.h"

namespace engine {
class Animator;
}  // namespace engine

namespace game::nanametower {

class Hostess : public Component {
public:
    ENUM(ZadedState, DEF = 0, TALK1 = 1, COOL = 2, OVER = 3);

    // The balloon lies in `front`, over all plates.
    static Hostess* Create(GameObject& ui, GameObject& front);
    void Reset(bool isShown);

    Routine ShowZaded();
    Routine HideZaded();  // her balloon closes first
    // Stands for `waitTime` after the last character, and at least until her gesture is over; the balloon
    // stays open. Angry, it is spiky and pops up with a bounce.
    Routine ShowFukidashiZaded(std::string txt, float waitTime, ZadedState state = ZadedState::TALK1);

private:
    void Build(GameObject& front);
    void ChangeZadedState(ZadedState state);
    Vec3 zadedShowPos() const;
    Vec3 zadedHidePos() const { return zadedShowPos() - Vec3(600, 0); }

    Ref<Animator> zadedAnim;
    Ref<GameObject> fukidashiZadedObj;
    Ref<CommonSprite> fukidashiZaded;
    Ref<TalkBalloon> m_talk;
    ZadedState m_gesture = ZadedState::TALK1;
};

}  // namespace game::nanametower
