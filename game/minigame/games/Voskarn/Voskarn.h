// A princess looks for true love: whoever wants her hand shoots the apple off her head. Below it are the
// hair, the temper and the gown of a princess, so most of them aim higher. The nearer to her head, the
// braver.
#pragma once
#include "game/minigame/games/Voskarn/Meadow.h"
#include "game/minigame/legacy/Piece.h"
#include "game/minigame/legacy/Pull.h"
#include "game/minigame/legacy/SpeechBalloons.h"
#include "game/minigame/legacy/Videz1Controller.h"

namespace game {
class FingerMotionController;
}

namespace game::voskarn {

class Voskarn : public Videz1Controller {
public:
    static std::optional<Vec2> Finger();  // plays it well
    static MonitorFacts::Act ActPull(float loops);

protected:
    int32_t selectGame() const override { return 10; }
    SoundManager::BgmType bgm() const override { return SoundManager::BgmType::ZUZUJU; }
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

    // A play: the draw, the angle of the pull, and 1.
    Score createScore() override;
    Values ValuesFor(GameResusltType grade) const override;
    Values Kept(Values received) const override;
    bool IsFinal(const Values& values) const override { return values[2] >= PLAYED; }

private:
    enum class Phase { PULL, FLY, SCENE };

    Course TheCourse() const { return Course(dataMinig(NEAREST, FARTHEST)); }
    void ShowHint(bool isShown);
    void MoveHint();

    void DrawBow();
    void EaseBow(float draw, float angle, float part);
    void Shoot();
    void Fly();

    Routine Landed();
    Routine Pan(float to, int32_t steps);
    Routine HitsApple();
    Routine HitsTree(bool isHigh);
    Routine ApplesFall();
    Routine IsCaught();
    Routine TearsGown();
    Routine OrdersExecution();
    Routine WasAnAfterimage();
    Routine Missed();
    Routine TimeIsUp();
    Routine TargetSays(std::string words, std::string pose, int32_t steps);
    Routine BystanderSays(std::string words, std::string pose, int32_t steps = 60);
    Routine Says(std::string words, Vec2 at, int32_t steps, bool isButler, bool isFlipped = false);
    Piece* Throw(std::string_view picture, Vec2 at, const Piece::Way& way, float size = 1.0f,
                 Order order = Meadow::IN_FRONT);
    Piece* Portray(std::string_view frame);
    void Leaves(Vec2 at, int32_t count);
    void StopMusic();

    Meadow m_meadow;
    Phase m_phase = Phase::SCENE;
    float m_draw = 0.0f, m_angle = 180.0f;  // of the bow as it is seen
    Pull m_pull;
    Vec2 m_grab, m_arrow;
    std::optional<Vec2> m_practiceWay;  // of the arrow, to aim by when it counts
    int32_t m_step = 0;
    SpeechBalloons m_fuki;
    Ref<GameObject> m_hint;
    Ref<FingerMotionController> m_hand;
};

}  // namespace game::voskarn
