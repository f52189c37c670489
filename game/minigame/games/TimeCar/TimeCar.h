// To get home, pass below a wire as lightning strikes it, just below the speed on the plate. Much slower, and
// you stay where you are; a little slower lands you in the future, faster among outlaws.
#pragma once
#include <functional>

#include "game/minigame/games/TimeCar/Cockpit.h"
#include "game/minigame/games/TimeCar/Era.h"
#include "game/minigame/games/TimeCar/Road.h"
#include "game/minigame/games/TimeCar/Rules.h"
#include "game/minigame/games/TimeCar/Rush.h"
#include "game/minigame/legacy/BearStrip.h"
#include "game/minigame/legacy/OneFinger.h"
#include "game/minigame/legacy/SpeechBalloons.h"
#include "game/minigame/legacy/Videz1Controller.h"

namespace game::timecar {

class TimeCar : public Videz1Controller {
public:
    static std::optional<Vec2> Finger();  // plays it well

protected:
    int32_t selectGame() const override { return 13; }
    SoundManager::BgmType bgm() const override { return SoundManager::BgmType::CHOCO; }
    void Init() override;
    std::vector<FirstData> getFirstData(int32_t players) const override;

    void Build() override;
    Routine Odem() override;
    void OdemEnd() override;
    void TurnGame() override;
    void Run() override;
    void Idle() override;

    // A play is the speed at the wire, the pedal (1: down) and 1. With 0 it is how he drives meanwhile.
    Score createScore() override { return ScoreOf(Target(), ghostat()[0]); }
    Values ValuesFor(GameResusltType grade) const override;
    Values Kept(Values received) const override;
    std::string MatchRecord(int32_t record) const override { return ToText(record) + "Km/h"; }
    bool IsFinal(const Values& values) const override { return values[2] > 0.0f; }

private:
    enum class Phase { STORY, WAIT, DRIVE, WIRE, SCENE };

    int32_t Target() const;
    bool IsNimble() const;
    void Loop(SeType sound);  // in place of the last one
    void TakeSeat();
    void ShowHint();
    void HideHint();

    // The way to the wire
    void Start();
    void Press(bool isDown);
    void Steer();   // his own foot
    void Follow();  // what he tells of it
    void Replay();  // towards the speed that he had at the wire
    void CountSigns();
    void ApproachWire();
    void ReachWire();
    void Arrive();

    // The story, and what comes after the wire
    Routine Story();
    Routine Pass(int32_t steps, std::function<void(int32_t)> each = {});  // called with 0 to steps - 1
    Routine Silence();                                                    // until the balloon has closed
    void Say(std::string words, Vec2 at, int32_t steps, bool shouts = false);
    void Invite(std::string_view figure);
    void ComeIn(int32_t step);  // from the left, in 60 steps
    void Act(int32_t act);
    void Roll();
    Routine Travel(Eva grade);
    Routine Today();
    Routine Future();
    Routine Stranded();
    Routine LongAgo();
    Routine TimeIsUp();

    Road m_road;
    Cockpit m_cockpit;
    Rush m_rush;
    Era m_era;
    Car m_car;
    Car m_his;        // as he has told of it
    Values m_told{};  // the newest of that
    Phase m_phase = Phase::STORY;
    bool m_isDown = false, m_hasChanged = false, m_hasCracked = false;
    OneFinger m_finger;  // on the pedal
    int32_t m_time = 0, m_waited = 0, m_signsLeft = 0;
    SeType m_loop = SeType::NONE;
    SpeechBalloons m_fuki;
    Ref<BearStrip> m_strip;
    Ref<SpriteRenderer> m_flash, m_banner;
    Ref<GameObject> m_hint, m_pointer, m_guide;
    int32_t m_bannerStep = 0;
};

}  // namespace game::timecar
