// A comet comes for the Earth, and your cannon must be charged to exactly 100 %: hold, and let go. Less
// leaves some of the comet, more bursts the ship. And then there is the ship's cat, who loves warm
// instruments.
#pragma once
#include <functional>

#include "game/minigame/games/SpaceShip/Debris.h"
#include "game/minigame/games/SpaceShip/Rules.h"
#include "game/minigame/legacy/BearStrip.h"
#include "game/minigame/legacy/OneFinger.h"
#include "game/minigame/legacy/SpeechBalloons.h"
#include "game/minigame/legacy/Videz1Controller.h"

namespace game::spaceship {

class SpaceShip : public Videz1Controller {
public:
    static std::optional<Vec2> Finger();

protected:
    int32_t selectGame() const override { return 14; }
    SoundManager::BgmType bgm() const override { return SoundManager::BgmType::SETTAI; }
    void Init() override;
    std::vector<FirstData> getFirstData(int32_t players) const override;
    void Build() override;
    Routine Odem() override;
    void TurnGame() override;
    void Run() override;
    void Idle() override;
    Score createScore() override { return ScoreOf(ghostat()[0]); }
    Values ValuesFor(GameResusltType grade) const override;
    Values Kept(Values received) const override;
    bool IsFinal(const Values& values) const override { return values[2] > 0.0f; }

private:
    enum class Phase { STORY, WAIT, CHARGE, SHOT };

    // Console and cannon
    void ShowPilot(GameObject& ship, Order order);  // the player
    void BuildConsole();
    void RemoveConsole();
    void StartCharging();
    void ShowCharge();
    void StepCat();
    void HeatCat();  // it is the thermometer of those who don't see the dial
    void BurnComet();
    void RabbitsLook(std::string_view look);  // on the moon; until then they pound rice
    void ShowDistance();
    void RemoveDistance();
    void HushCannon();

    // Who speaks
    Routine Pass(int32_t steps, std::function<void(int32_t)> each = {});  // called with 1 to `steps`
    Routine CaptainComes(int32_t steps, float bend);
    Routine CaptainGoes(int32_t steps, float bend);
    void CaptainSays(std::string words, int32_t act, int32_t steps, int32_t size = 42, bool shouts = false);
    void PilotComes();
    void PilotSays(std::string words, int32_t steps, int32_t act = 2);  // 1 calm, 2 alarmed
    Routine Silence();                                                  // until the balloon has closed

    // Endings
    Routine Fire();
    Routine Destroyed();
    Routine Crumbled();
    Routine Split();
    Routine Overcharged();
    Routine TooLate();
    Routine Depart();
    Routine White();  // the whole screen
    void Explode(Vec2 at, float scale, Order order);
    Routine Headquarters();
    void Stamp(bool hasSucceeded);
    Vec2 Comet() const;
    float CometScale() const;

    Ref<GameObject> m_earth, m_comet, m_ship, m_console, m_button, m_needle, m_number, m_cat, m_glow, m_beam;
    Ref<GameObject> m_hint, m_mark, m_window, m_captain;
    Ref<GameObject> m_melt, m_steam;  // the beam in the comet; from the cat's ears
    Ref<SpriteRenderer> m_damage, m_rabbits, m_cheeks, m_sweat, m_wideEye;
    std::string m_rabbitsLook;
    Ref<CommonLabel> m_distanceText;
    Ref<BearStrip> m_pilot;
    SpeechBalloons m_fuki;
    OneFinger m_finger;  // on the button
    Phase m_phase = Phase::STORY;
    float m_distance = FIRST_DISTANCE, m_spin = 0.0f, m_charge = 0.0f, m_shake = 0.0f;
    int32_t m_time = 0, m_waited = 0, m_pressed = 0, m_catStep = 0, m_shown = -1, m_hits = 0,
            m_damageFull = 12, m_dropped = 0;
    bool m_isDrifting = true, m_isHit = false, m_catLeaves = false, m_isDropping = false;
};

}  // namespace game::spaceship
