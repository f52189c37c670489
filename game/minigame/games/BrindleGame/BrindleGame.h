// To prove that werewolves are cowards, a girl eats a chocolate stick towards the player's lips, faster and
// faster. Who stops her early is the werewolf; who stops her late is her next victim.
#pragma once
#include <array>

#include "engine/draw/ParticleSystem.h"
#include "game/minigame/games/BrindleGame/Rules.h"
#include "game/minigame/legacy/Draw.h"
#include "game/minigame/legacy/SpeechBalloons.h"
#include "game/minigame/legacy/Stage.h"
#include "game/minigame/legacy/Videz1Controller.h"

namespace engine {
class Animator;
}

namespace game::brindlegame {

class BrindleGame : public Videz1Controller {
public:
    static std::optional<Vec2> Finger();  // plays it well

protected:
    int32_t selectGame() const override { return 4; }
    SoundManager::BgmType bgm() const override { return SoundManager::BgmType::JINRO; }
    void Init() override;
    std::vector<FirstData> getFirstData(int32_t players) const override;

    void Build() override;
    Routine Odem() override;
    void OdemEnd() override;
    void TurnGame() override;
    void Run() override;

    // A play is the distance at which she was stopped.
    Score createScore() override;
    Values ValuesFor(GameResusltType grade) const override;
    Values Kept(Values received) const override;

private:
    static constexpr float FIRST_DISTANCE = 800.0f, LAST_DISTANCE = 430.0f;

    void BuildScenery();
    Routine Say(std::string text, float scale, bool shouts, int32_t steps);
    Routine BoxComes();
    void HoldStick(float shift);
    void PlaceGirl(float distance);
    void PlaceStick();
    void SetSnow(int32_t level);
    void BeatHeart();  // four times: the tap is the fifth beat
    void ShowEar(float part);
    void Act(int32_t act);
    void Next();

    Routine ReachInVain();
    Routine SheIsStopped();
    Routine SheKisses();
    Routine StormEnds();
    Routine SheBacksOff(int32_t steps);
    Routine CrazyScene();
    Routine TheyVote();
    Routine NiceScene();
    Routine ChickenScene();
    Routine OverScene();
    std::string RecordText() const;

    Ref<GameObject> m_girl, m_stickHolder;
    Ref<Strip> m_stick;
    Ref<ParticleSystem> m_blizzard;
    std::array<Ref<SpriteRenderer>, 2> m_pulses;  // at the screen's edges
    Ref<SpriteRenderer> m_reaching;
    SpeechBalloons m_fuki;
    Score m_score;
    float m_distance = FIRST_DISTANCE, m_speed = 0.0f, m_pulse = 0.0f;
    int32_t m_step = 0, m_snow = 0;
    bool m_isComing = false;
};

}  // namespace game::brindlegame
