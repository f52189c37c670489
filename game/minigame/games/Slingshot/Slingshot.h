// Juliet can't wait for the coach: her old butler shoots her over to Romeo's balcony with a sling. The nearer
// she lands beside him the braver; but not on him.
#pragma once
#include "game/minigame/games/Slingshot/Course.h"
#include "game/minigame/legacy/Pull.h"
#include "game/minigame/legacy/SpeechBalloons.h"
#include "game/minigame/legacy/Videz1Controller.h"

namespace game::slingshot {

class Slingshot : public Videz1Controller {
public:
    static std::optional<Vec2> Finger();  // plays it well

protected:
    int32_t selectGame() const override { return 5; }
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

    // A play: the point to which the flyer was pulled, and 1.
    Score createScore() override;
    Values ValuesFor(GameResusltType grade) const override;
    Values Kept(Values received) const override;
    std::string MatchRecord(int32_t record) const override {
        return ToText(static_cast<float>(record) / 10.0f) + "m";
    }
    bool IsFinal(const Values& values) const override { return values[2] >= PLAYED; }

private:
    enum class Phase { PULL, CONTRACT, FLY, SCENE };
    enum class Speaker { FLYER, ROMEO };

    int32_t Place() const { return dataMinig(NEAREST, FARTHEST); }
    Routine HopOn();
    void ShowHint(bool isShown);

    void PullFlyer();
    void LetGo();
    void FlyOn();
    void PullTo(Vec2 pull);

    Routine Landed(Eva grade);
    Routine OnBalcony(Eva grade);
    Routine AlmostTouch(Vec2 at);
    Routine Stuck();
    Routine HitsRomeo();
    Routine ButlerReports(Eva grade);
    Routine TimeIsUp();
    Routine ShoeArrives();
    Routine LookAtRomeo(std::string words, int32_t size);
    void OpenBalloon(Vec2 at, std::string words, int32_t size, int32_t steps);
    Routine Say(Speaker speaker, std::string words, int32_t size, int32_t steps);
    void Firework(Vec2 at, float scale);

    Course m_course;
    Phase m_phase = Phase::SCENE;
    Flight m_flight{REST, NEAREST};
    Pull m_pull;  // of the flyer
    Vec2 m_at = REST, m_grab, m_speaks;
    float m_lag = 0.0f;  // of the camera behind the flyer when he starts
    int32_t m_step = 0;
    SpeechBalloons m_fuki;
    Ref<GameObject> m_hint;
};

}  // namespace game::slingshot
