// What lies over the duel: the clock that a bullet runs along, balloons, hecklers, and the line that shows
// how high he will shoot.
#pragma once
#include <array>
#include <string_view>

#include "game/minigame/framework/toolbox/Pictures.h"

namespace game {
class Arrow;
}

namespace game::zovazudov {

class Overlay : public Component {
public:
    static Overlay* Create(GameObject& ui, float viewHeight);
    void Reset();

    Routine Gaya();                         // two hecklers rise from below
    void Announce(std::string_view words);  // the opening words
    Routine StartSignal();                  // "begin", with a bounce
    Routine ShowLine(float y);              // blinks where the bullet will fly
    void KeepLine(float y);                 // seen there once more, beside him who has to bend
    void FadeLine();                        // once he has begun to

    // The clock.
    void SlideBoard(bool in, float time);
    void CountStart(float time);
    bool Count();  // once a frame; false when the time is over

    void ShowHint(bool on, Vec3 head);  // what to do, by his head

private:
    void SetDigits();

    Ref<GameObject> m_board, m_timer;
    Ref<CommonSprite> m_boardBullet, m_balloon1, m_balloon2, m_indicateLine;
    std::array<Ref<CommonSprite>, 2> m_gaya;
    Ref<CommonLabel> m_num1, m_num2, m_words, m_indicateLabel, m_hint;
    Ref<Arrow> m_arrow;
    float m_boardUp = 0.0f, m_timeLeft = 0.0f, m_timeLimit = 1.0f;
    bool m_isLineKept = false;
};

}  // namespace game::zovazudov
