// You fill the mug of a boss who can't be bribed: a tap stops the pour, and what is still in the bottle's
// neck comes after it. Right to the brim, and he empties it in one go; one drop more, and it flies past your
// ears.
#pragma once
#include "engine/draw/SpriteRenderer.h"
#include "game/minigame/games/BeerPour/Rules.h"
#include "game/minigame/legacy/SpeechBalloons.h"
#include "game/minigame/legacy/Videz1Controller.h"

namespace game::beerpour {

class BeerPour : public Videz1Controller {
public:
    static std::optional<Vec2> Finger();

protected:
    int32_t selectGame() const override { return 3; }
    SoundManager::BgmType bgm() const override { return SoundManager::BgmType::SETTAI; }
    void Init() override;
    std::vector<FirstData> getFirstData(int32_t players) const override;
    void Build() override;
    Routine Odem() override;
    void TurnGame() override;
    void Run() override;
    void Idle() override;
    Score createScore() override;
    Values ValuesFor(GameResusltType grade) const override;
    Values Kept(Values received) const override;

private:
    int32_t Kind() const { return dataMinig(1, MUGS); }
    int32_t FinalLevel() const;

    // The story of a turn, in this order.
    Routine Bring();   // closer to the mug, and the bottle tilts
    Routine RunOut();  // what comes after the tap
    Routine Settled();
    Routine LookCloser();
    Routine Judge();
    Routine Drink(int32_t level);
    Routine EmptyMug();
    Routine ShakeTable();
    Routine SplashFoam();
    Routine Throw();
    Routine WearMug();

    void SetZoom(float close);                // 0: the boss at his table, 1: his mug
    void Lean(float over, float nearer = 1);  // the boss over the mug
    void ShowLevel(int32_t level);
    void LiftMug(float way);

    Ref<GameObject> m_table, m_boss, m_place, m_mug, m_bottle, m_stream;
    Ref<GameObject> m_beer, m_foam, m_head, m_spilled, m_puddle;
    Ref<GameObject> m_lean, m_pupils, m_tongue;  // of the boss' head
    Vec3 m_upright;
    Mug m_measure{1};
    bool m_isPouring = false;
    int32_t m_volume = 0, m_level = 0;
    int32_t m_spillStep = 0;
    int32_t m_early = 0;  // steps that a finger was down before the beer came
    Score m_score;
    SpeechBalloons m_fuki;
};

}  // namespace game::beerpour
