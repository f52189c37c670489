// A monster tramples the city. A hero is flicked up a tower at it, and changes on the way: a kick just below
// its chin knocks its head off, and one a little higher ends in its mouth.
#pragma once
#include "game/minigame/games/HenshinHero/City.h"
#include "game/minigame/games/HenshinHero/Flight.h"
#include "game/minigame/legacy/Pull.h"
#include "game/minigame/legacy/SpeechBalloons.h"
#include "game/minigame/legacy/Videz1Controller.h"

namespace game::henshinhero {

class HenshinHero : public Videz1Controller {
public:
    static std::optional<Vec2> Finger();  // plays it well

protected:
    int32_t selectGame() const override { return 11; }
    SoundManager::BgmType bgm() const override { return SoundManager::BgmType::V3; }
    float TurnDelay() const override { return 10.0f / 60.0f; }
    void Init() override;
    std::vector<FirstData> getFirstData(int32_t players) const override;

    void Build() override;
    Routine Odem() override;
    void OdemEnd() override;
    void TurnGame() override;
    void Run() override;
    void Idle() override { m_city.Idle(); }
    Routine WaitSyncForPractice() override;

    // A play: where on the tower he was let go, how fast, and 1. Speed 0: the time was up.
    Score createScore() override;
    Values ValuesFor(GameResusltType grade) const override;
    Values Kept(Values received) const override;

private:
    enum class Phase { PULL, FLY, SCENE };

    Routine Story();
    Routine Hop(float height, int32_t steps);  // the monster, on and on
    Routine HeroComes();
    void ShowHint(bool isShown);
    void MoveHint();
    void Ease(float goal, float part);
    void PushHero();
    void Feel(float finger);
    void TellSpeed(float finger);
    void LetGo();
    void FlyOn();
    void Shout(std::string_view words, Vec2 at, int32_t steps);

    Routine Advise(Eva grade);
    Routine Ending(Eva grade);
    Routine Reel(int32_t steps, float width, float pace);  // the monster, from the blow
    Routine HeadComesOff();
    Routine TumbleAway();  // the hero
    void Land(Vec2 from);
    Routine DidItHurt();
    Routine RollHead();
    Routine CityBurnsOn();
    Routine Eaten();
    Routine TimeIsUp();

    City m_city;
    Phase m_phase = Phase::SCENE;
    Pull m_pull;  // of the hero
    Flight m_flight;
    int32_t m_step = 0;
    float m_felt = 0.0f;                   // the finger's fastest of late
    int32_t m_rightFor = 0, m_hinted = 0;  // steps
    bool m_isRight = false;
    SpeechBalloons m_fuki;
    Ref<GameObject> m_hint, m_arrow, m_hand;
    Ref<SpriteRenderer> m_trail;
};

}  // namespace game::henshinhero
