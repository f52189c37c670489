// A barman slides a drink along the bar, past five hopeful guests, to her who sits at its end. Too short, and
// the wrong one thanks him; too far, and it knocks her out.
#pragma once
#include "game/minigame/games/Cocktail/Bar.h"
#include "game/minigame/legacy/BearStrip.h"
#include "game/minigame/legacy/Pull.h"
#include "game/minigame/legacy/SpeechBalloons.h"
#include "game/minigame/legacy/Videz1Controller.h"

namespace game {
class ConcentrationLineObject;
}

namespace game::cocktail {

class Cocktail : public Videz1Controller {
public:
    static std::optional<Vec2> Finger();  // plays it well

protected:
    int32_t selectGame() const override { return 1; }
    SoundManager::BgmType bgm() const override { return SoundManager::BgmType::ACHIRA; }
    float TurnDelay() const override { return 10.0f / 60.0f; }
    void Init() override;
    std::vector<FirstData> getFirstData(int32_t players) const override;

    void Build() override;
    Routine Odem() override;
    void OdemEnd() override;
    void TurnGame() override;
    void Run() override;
    void Idle() override { m_bar.Idle(); }
    Routine WaitSyncForPractice() override;

    // A play: where it was let go, how fast, and 1.
    Score createScore() override;
    Values ValuesFor(GameResusltType grade) const override;
    Values Kept(Values received) const override;
    bool IsFinal(const Values& values) const override { return values[2] >= PLAYED; }

private:
    enum class Phase { PULL, SLIDE, SCENE };

    Routine Story();
    Routine GlassComes(int32_t delay);
    void PullGlass();
    void LetGo();
    void SlideOn();
    void MoveTo(float z);

    Routine GuestGetsIt(int32_t guest);
    Routine Dim(int32_t guest);
    Routine Comment(int32_t guest);
    Routine OverTheEnd();
    Routine SheDucks();
    void BreakGlass(Order order, float size);
    Routine TimeIsUp();
    Routine BearSays(Eva grade);
    Routine EndRun(Eva grade);
    void OpenWindow(SpriteRenderer& window, int32_t step);

    Bar m_bar;
    Phase m_phase = Phase::SCENE;
    Slide m_slide{REST_Z, 0.0f};
    int32_t m_step = 0;
    Pull m_pull;          // of the glass
    float m_grab = 0.0f;  // its height when it took it
    SpeechBalloons m_fuki;
    Ref<BearStrip> m_bear;
};

}  // namespace game::cocktail
