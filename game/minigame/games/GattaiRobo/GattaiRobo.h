// The two halves of a giant robot want to be one. The player sees how thick the lower half's post is, and
// then pinches the upper half's claws to that width, from memory. Too wide, and only the legs will pose; too
// narrow, and both blow up.
#pragma once
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/games/GattaiRobo/Rules.h"
#include "game/minigame/legacy/BearStrip.h"
#include "game/minigame/legacy/Draw.h"
#include "game/minigame/legacy/SpeechBalloons.h"
#include "game/minigame/legacy/Stage.h"
#include "game/minigame/legacy/Videz1Controller.h"

namespace game::gattairobo {

struct Shot {
    float y, scale;  // of the upper half
};

class GattaiRobo : public Videz1Controller {
public:
    static std::optional<Vec2> Finger();

protected:
    int32_t selectGame() const override { return 12; }
    SoundManager::BgmType bgm() const override { return SoundManager::BgmType::V3; }
    float TurnDelay() const override { return 10.0f / 60.0f; }
    void Init() override;
    std::vector<FirstData> getFirstData(int32_t players) const override;

    void Build() override;
    Routine Odem() override;
    void OdemEnd() override;
    void TurnGame() override;
    void Run() override;
    void Idle() override;

    // A play is the claws' gap, and whether they have been let go. Below 0: the time was up.
    Score createScore() override;
    Values ValuesFor(GameResusltType grade) const override;
    Values Kept(Values received) const override;
    bool IsFinal(const Values& values) const override { return values[2] != 0.0f; }

private:
    enum class Phase { SCENE, PINCH, EASE };
    struct Sway {
        float middle = 0.0f, width = 0.0f, speed = 0.0f, angle = 0.0f;
        bool isOn = false;
        float Next();
    };
    struct Half {
        Ref<GameObject> model;
        Vec2 at;
        float scale = 1.0f;
    };

    int32_t Thickness() const { return dataMinig(THINNEST, THICKEST); }
    float PostHalf() const { return GapFor(Thickness()) - CLAW; }
    void BuildPost();
    void Place(Half& half, Vec2 at, float scale);
    void PlaceRobot(const Shot& shot);  // both halves, once they are one
    Routine Show(Shot to, int32_t steps);
    void Act(const Half& half, int32_t act);
    void Turn(float part);  // the picture lies on its side at 1
    void SetClaws(float gap, float out = 1.0f);
    void Shake(float height);
    Routine Tremble(float height, int32_t steps);  // less and less
    void SetSpace(std::string_view picture, int32_t speed);

    // The opening
    void Hover();
    Routine Orbit();
    Routine SlideIn();
    Routine Change();
    Routine ShowPost();
    Routine Part();
    void DrawOutline(GameObject& parent, float half, Drawn edge);  // of the post
    Routine LeaveOutline();                                        // while it sinks
    Routine ComeBack();
    Routine LieDown();
    void ShowHints();
    void HideHints();

    // The play
    void Pinch();
    void LetGo();

    // Endings
    Routine TimeIsUp();
    Routine TurnBack();
    Routine Join();
    Routine Dock();
    Routine CrazyScene();
    Routine NiceScene();
    Routine PushHead();
    Routine ChickenScene();
    Routine Topple();
    Routine OverScene();
    Routine Recoil();
    Routine BlowUp();
    Routine Drift(Ref<SpriteRenderer> white);
    void BearComes(bool isAbove);
    void BearSays(std::string words, int32_t act, int32_t steps, int32_t size, bool shouts, bool isAbove);
    Routine ShowTitle(std::string picture);
    void FinalBlast();
    Routine RememberPost();  // as it was, between the claws, until the real one comes
    Routine RisePlanet();    // behind the legs, and with it somebody who can't look
    Routine Flee();
    Routine Peep(int32_t steps = 18);  // out of the collar

    Ref<GameObject> m_world;  // all that turns
    Half m_upper, m_lower;
    std::optional<Shot> m_shot;  // of the two as one
    struct {
        Vec2 off;
        float angle = 0.0f;
    } m_loose;  // how far the upper half has left the lower one
    Sway m_upperY, m_lowerY, m_upperX;
    Ref<SpriteRenderer> m_space;
    Ref<GameObject> m_rays, m_hints, m_words;
    Ref<SpriteRenderer> m_onlooker, m_eyes;
    Ref<BearStrip> m_bear;
    SpeechBalloons m_fuki;
    Sweep m_sweep;
    Score m_score;
    PlayingFinger m_secondFinger{1};
    std::optional<float> m_spread;
    Phase m_phase = Phase::SCENE;
    float m_gap = OPEN;
    int32_t m_step = 0, m_time = 0, m_flight = 0;
    bool m_mustLift = false, m_hasPinched = false;
};

}  // namespace game::gattairobo
