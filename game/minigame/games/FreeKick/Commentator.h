// The bear who comments on the match. His booth slides in from the left, and he takes the sport far more
// seriously than the players' courage.
#pragma once
#include <string>
#include <vector>

#include "game/core/MyTween.h"
#include "game/minigame/framework/viewers/TalkBalloon.h"

namespace engine {
class Animator;
}

namespace game {
class CommonLabel;
}

namespace game::freekick {

class Commentator : public Component {
public:
    enum class ZadedState { DEF, TALK1, TALK2, TALK3, TALK4 };
    static constexpr std::string_view COMMON_SENTENCE = "シュート！";

    static Commentator* Create(GameObject& ui);
    void Reset(bool inView);  // silent, with or without his booth

    void Slide(bool in, float time, float delay, MyTween::Easing easing);
    void ChangeZadedState(ZadedState nextState);

    // Types a line, ends his gesture and stands still while it can be read. The balloon stays open.
    Routine ShowFukidashi(std::string txt, float waitTime, MyTween::Easing easing = {});
    void CallShot();         // the shot, in large letters
    bool CallsShot() const;  // these are still to be read
    void StopShot();
    Routine AwaitShotCall(float longest);  // until they stand there
    // Letters that tremble while he shouts for `time` seconds.
    Routine Cry(std::string txt, float power, float time);
    void HideFukidashi(float time, MyTween::Easing easing = &MyTween::EaseBackIn);

private:
    static constexpr int32_t TXT_SIZE = 30, TXT_SIZE_BIG = 45;
    Routine Show(std::string txt, float waitTime, MyTween::Easing easing, int32_t size);
    Routine HoldStill();
    Routine TxtVibrationAnim(std::string txt, float power);
    Routine Close(float time, MyTween::Easing easing);
    void ClearLetters();

    Ref<GameObject> m_booth, m_balloon, m_breath;
    Ref<Animator> m_zaded;
    Ref<CommonLabel> m_text;
    Ref<TalkBalloon> m_talk;
    std::vector<Ref<CommonLabel>> m_letters;
    RoutineHandle m_shot, m_trembling, m_closing;
};

}  // namespace game::freekick
