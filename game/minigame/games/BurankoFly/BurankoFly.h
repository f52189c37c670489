// The ball has rolled to the bulldog. A boy fetches it by swing: thrown too short he is laughed at, thrown
// too far he meets the dog. The nearer to the end of its chain, the braver.
#pragma once
#include "game/minigame/games/BurankoFly/Yard.h"
#include "game/minigame/legacy/BearStrip.h"
#include "game/minigame/legacy/Pull.h"
#include "game/minigame/legacy/SpeechBalloons.h"
#include "game/minigame/legacy/Videz1Controller.h"

namespace game::burankofly {

class BurankoFly : public Videz1Controller {
public:
    static std::optional<Vec2> Finger();  // plays it well

protected:
    int32_t selectGame() const override { return 15; }
    SoundManager::BgmType bgm() const override { return SoundManager::BgmType::PENGUIN; }
    float TurnDelay() const override { return 10.0f / 60.0f; }
    void Init() override;
    std::vector<FirstData> getFirstData(int32_t players) const override;

    void Build() override;
    Routine Odem() override;
    void OdemEnd() override;
    void TurnGame() override;
    void Run() override;
    void Idle() override;
    Routine WaitSyncForPractice() override;

    // A play: the pull as 0 to 360 degrees, nothing, and 1.
    Score createScore() override;
    Values ValuesFor(GameResusltType grade) const override;
    Values Kept(Values received) const override;
    bool IsFinal(const Values& values) const override { return values[2] >= PLAYED; }

private:
    enum class Phase { PULL, FALL, FLY, SCENE };

    int32_t Place() const { return dataMinig(NEAREST, FARTHEST); }
    Routine BallComes();
    Routine Sweep(int32_t steps);
    void ShowHint(bool isShown);

    void PullSwing();
    bool PullTo(float angle);
    void LetGo();
    void Land();

    Routine Landed(Eva grade);
    Routine MakesFriends();
    Routine DogSniffs();
    Routine HopDog(float height, int32_t every);  // until it is stopped
    Routine HopBoy(Vec2 at, float height, int32_t every, int32_t steps);
    Routine RollBall(float from, float to, int32_t steps);
    Routine GetsBallBack();
    Routine DogLunges();
    Routine DogSleepsOn();
    Routine Fight();
    Routine RaiseDust(Vec2 at);  // until it is stopped
    Routine Twinkle(Vec2 star);
    Routine Chase();
    Routine TimeIsUp();
    Routine BearSays(std::string words, bool isAbove);
    void StopMusic(float fade);

    Yard m_yard;
    Phase m_phase = Phase::SCENE;
    Swing m_swing;
    Jump m_jump{LEAST_PULL, NEAREST};
    bool m_isFree = true;  // the swing moves by itself
    bool m_creaks = false;
    int32_t m_step = 0;
    Pull m_pull;  // of the boy
    SpeechBalloons m_fuki;
    Ref<BearStrip> m_bear;
    Ref<GameObject> m_hint, m_arrow;
};

}  // namespace game::burankofly
