// A golfer who thinks himself a tiger drives at a pin on the edge of an abyss, and a bird has its opinion on
// it. The nearer to the pin, the braver; behind it there is nothing but air.
#pragma once
#include "game/minigame/games/ToriGolf/Cliffs.h"
#include "game/minigame/legacy/SpeechBalloons.h"
#include "game/minigame/legacy/Videz1Controller.h"

namespace game {
class Strip;
}

namespace game::torigolf {

class ToriGolf : public Videz1Controller {
public:
    static std::optional<Vec2> Finger();  // plays it well

protected:
    int32_t selectGame() const override { return 8; }
    SoundManager::BgmType bgm() const override { return SoundManager::BgmType::CHOCO; }
    void Init() override;
    std::vector<FirstData> getFirstData(int32_t players) const override;

    void Build() override;
    Routine Odem() override;
    void OdemEnd() override;
    void TurnGame() override;
    void Run() override;
    void Idle() override;
    Routine WaitSyncForPractice() override;

    // A play: the second value is the power, 0 to 100, below 0 for a time-out.
    Score createScore() override;
    Values ValuesFor(GameResusltType grade) const override;
    Values Kept(Values received) const override;

private:
    enum class Phase { AIM, STOP, SWING, FLY, SCENE };

    Course TheCourse() const { return Course(dataMinig(NEAREST, FARTHEST + WINDS - 1)); }
    Routine HatFlies();
    void DrawInfo();
    void Tidy();  // all in their places, as a run begins

    void ShowGauge(bool isShown);
    void MarkGauge();
    void MoveGauge();
    void Aim();
    void Stop();
    void Swing();
    void Fly();
    void FollowBall();

    void ClearScreen();
    Routine Landed(Eva grade);
    Routine InCup();
    Routine HoleInOne();
    Routine ShowTitle();
    Routine RocketComes();
    Routine OnGreen();
    Routine TooShort();
    Routine TooFar();
    Routine ClubComes();
    Routine TimeIsUp();
    Routine BirdSays(std::string words, int32_t steps);
    Routine Glide(Vec2 to, float size, int32_t steps);
    Routine LookAtPin(Vec2 bird);
    Routine JudgePractice(Vec2 bird, std::string words, int32_t steps);

    Cliffs m_cliffs;
    Phase m_phase = Phase::SCENE;
    Ball m_ball{0, Course(NEAREST)};
    int32_t m_power = 0, m_way = -1;  // of the gauge
    int32_t m_step = 0;
    std::optional<int32_t> m_practicePower;
    float m_viewSize = Cliffs::NORMAL, m_ahead = 0.0f;  // of the view, and how far it looks past the ball
    bool m_isNearGreen = false, m_meetsBird = false;
    SpeechBalloons m_fuki;
    Ref<GameObject> m_gauge, m_info, m_title;
    Ref<Strip> m_fill;
    Ref<GameObject> m_windArrow;
};

}  // namespace game::torigolf
