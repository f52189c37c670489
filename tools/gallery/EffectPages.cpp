// Every effect that mini-games share, played from start to end, again and again.
#include "engine/draw/SpriteRenderer.h"
#include "engine/figure/ObjectTemplate.h"
#include "engine/widget/UIBasicSprite.h"
#include "game/backstage/minigame/ExplodeManager.h"
#include "game/core/ConstantsResource.h"
#include "game/core/ConstantsType.h"
#include "game/core/Util.h"
#include "game/minigame/framework/ResultDialog.h"
#include "game/minigame/framework/effects/Arrow.h"
#include "game/minigame/framework/effects/BroadcastingAccidentViewer.h"
#include "game/minigame/framework/effects/ConcentrationLineObject.h"
#include "game/minigame/framework/effects/Effect_Smork.h"
#include "game/minigame/framework/effects/FlyMoonSmoke.h"
#include "game/minigame/framework/effects/GameResultParticleBase.h"
#include "game/minigame/framework/effects/LineEffectObject.h"
#include "game/minigame/framework/effects/PowerArrow.h"
#include "game/minigame/framework/effects/TimeoutBomb.h"
#include "game/minigame/framework/effects/UIEffect_Explode.h"
#include "game/minigame/framework/effects/UIEffect_Smork.h"
#include "game/net/IconDataManager.h"
#include "tools/gallery/Pages.h"
#include "tools/gallery/PanelPage.h"

using namespace engine;
using namespace game;

namespace gallery {
namespace {

constexpr std::string_view ATLAS = "MiniGameEffect";

// Runs a page's play.
class Stage : public Component {};

// The loop starts the animation, waits until the bomb itself raises isFinished, and rests half a
// second. The panel comes in by value, so the coroutine's frame holds its own Ref after the caller
// has returned.
Routine PlayBomb(Ref<GameObject> panel) {
    Ref<TimeoutBomb> bomb = TimeoutBomb::CreateObject(panel.get());
    bomb->Init();
    bomb->SetFuseLength(0.5f);
    bomb->SetBombDirection(TimeoutBomb::BombDir::LEFT);
    bomb->SetBombPos(TimeoutBomb::BombPos::TOP_RIGHT);
    for (;;) {
        bomb->startExpFlg = true;
        bomb->StartAnimation(0.0f);
        co_await Until([bomb] { return bomb->isFinished; });
        co_await Seconds(0.5f);
        // Lowered by hand before the next round, whose wait would otherwise be met at once by the
        // flag this round left up.
        bomb->isFinished = false;
    }
}

Routine PlayAccident(Ref<GameObject> panel) {
    Ref<BroadcastingAccidentViewer> viewer =
        Util::CreateObject<BroadcastingAccidentViewer>(panel.get(), "Accident");
    viewer->Init();
    // Refleash stands in the loop's step, so it runs between rounds, after the last pause. The
    // first round relies on Init alone.
    for (;; viewer->Refleash()) {
        co_await Seconds(0.5f);
        co_await viewer->ShowTelop();
        co_await Seconds(2.0f);
        co_await viewer->HideTelop();
        co_await Seconds(1.0f);
    }
}

// Runs five effects side by side from one frame counter. The effects declared here as plain locals
// live in the coroutine's frame, so they keep their state across each NextFrame.
Routine PlaySmoke(Ref<GameObject> panel) {
    UIEffect_Smork smork;
    smork.Init(ATLAS, {"smog_01", "smog_02", "smog_03"});
    smork.parent = panel;
    UIEffect_Explode explode;
    explode.Init(ATLAS, {"fire_1", "fire_2"}, {"smog_01", "smog_dark"});
    explode.parent = panel;
    explode.peakScale = 0.8f;
    ExplodeManager blasts;
    blasts.Init();

    auto* widget = Util::CreateObject<SpriteWidget>(panel.get(), "Puff", false);
    widget->SetAtlas(BaseSceneController::LoadResAtlas(ATLAS));
    widget->SetSize(200, 200);
    // The copy is taken before FlyMoonSmoke is added to the original. In the other order each dust
    // puff would carry that component as well.
    Ref<GameObject> dust = widget->gameObject().Clone(panel.get());
    dust->AddComponent<Effect_Smork>();
    Ref<FlyMoonSmoke> pattern = widget->gameObject().AddComponent<FlyMoonSmoke>();
    std::vector<Ref<FlyMoonSmoke>> puffs;

    // Step counts frames, and each effect has its own interval. At step 0 all of them start
    // together; at step 30 smork, dust and puff fall due again, while the two explosions wait for
    // 150 and 240.
    for (int step = 0;; ++step) {
        // Turns a point of the panel into world coordinates for smork, explode and blasts. The
        // dust and the puffs get plain numbers together with the panel itself.
        const auto at = [&](float x, float y) { return panel->transform().ToWorld({x, y}); };
        if (step % 6 == 0) smork.Generate(at(-230.0f, -420.0f), {2.0f, 3.0f}, 5);
        if (step % 240 == 0) explode.Generate(at(200.0f, -360.0f), {}, 10);
        if (step % 150 == 0) blasts.Generate(*panel, at(0.0f, 280.0f), Scale(1.0f), {}, 20);
        if (step % 10 == 0)
            dust->Clone(panel.get())
                ->GetComponent<Effect_Smork>()
                ->Generate({230.0f, 60.0f}, {step % 20 == 0 ? 0.3f : -0.3f, 0.8f}, panel.get(), true);
        // The sideways target changes sides with each puff: 12 at steps 0, 10 and 20, -12 at steps
        // 5, 15 and 25.
        if (step % 5 == 0) {
            // Nothing else here adds to puffs, so the SmokeExec loop below reaches just those that
            // Next has put into the list.
            FlyMoonSmoke* puff = FlyMoonSmoke::Next(puffs, *pattern);
            puff->SetParameter(0.03f, 0.02f, 0.1f, 10.0f, 0.02f);
            puff->SmokeGenerate({0.0f, -40.0f}, {step % 10 == 0 ? 12.0f : -12.0f, -40.0f}, panel.get());
        }
        // These effects are moved on by hand, once a frame and after the new ones were made, so a
        // fresh puff gets its first step in the frame of its birth.
        for (const Ref<FlyMoonSmoke>& puff : puffs) puff->SmokeExec(false);
        smork.Exec();
        blasts.Exec();
        co_await NextFrame();
    }
}

Routine PlayLines(Ref<GameObject> panel) {
    Ref<ConcentrationLineObject> focus =
        ConcentrationLineObject::CreateObject(panel.get(), ConcentrationLineObject::DEFAULT_CAM_SIZE, true);
    Ref<LineEffectObject> edges = Util::CreateObject<LineEffectObject>(panel.get(), "Edges");
    edges->Init();
    edges->SetSize(static_cast<float>(BaseSceneController::ViewWidth()),
                   static_cast<float>(BaseSceneController::ViewHeight()));
    edges->SetSortingOrder(10);
    for (;;) {
        edges->Show(0.3f);
        co_await Seconds(1.5f);
        // Opens the centre from 0 to 0.99 in 34 frames, one step of 0.03 a frame. The speed
        // therefore follows the frame rate, unlike the pauses given in seconds.
        for (float blank = 0.0f; blank < 1.0f; blank += 0.03f) {
            focus->SetCenterBlank(blank);
            co_await NextFrame();
        }
        edges->Hide(0.5f);
        co_await Seconds(1.0f);
        // Closes the centre again after the edges had their time to fade, so that the next round
        // does not begin with the 0.99 left from this one.
        focus->SetCenterBlank(0.0f);
    }
}

Routine PlayArrows(Ref<GameObject> panel) {
    // Indexed by the number of the direction, so the order here must follow Arrow::Dir. A fifth
    // direction would read past the end unless it gets a place too.
    constexpr Vec3 PLACES[] = {{0.0f, 500.0f}, {0.0f, 100.0f}, {200.0f, 300.0f}, {-200.0f, 300.0f}};
    for (Arrow::Dir dir : EnumValues<Arrow::Dir>()) {
        Arrow* arrow = Arrow::CreateObject(panel.get(), true);
        arrow->Init();
        arrow->SetDirection(dir, true);
        arrow->transform().SetLocalPosition(PLACES[static_cast<size_t>(dir)]);
    }
    Ref<PowerArrow> power = PowerArrow::CreateObject(panel.get(), "", true);
    power->Init(500.0f);
    power->transform().SetLocalPosition({0.0f, -300.0f});
    // Climbs by 0.01 a frame and falls back to 0 only after passing 1.3, so the page also shows
    // what Exec does with ratios above 1.
    for (float ratio = 0.0f;; ratio = ratio > 1.3f ? 0.0f : ratio + 0.01f) {
        power->Exec(ratio);
        co_await NextFrame();
    }
}

using Grade = ConstantsType::GameResusltType;

// As a result screen shows it, over a dark picture.
template <Grade GRADE>
Routine PlayGrade(Ref<GameObject> panel) {
    // GRADE is a template argument and picks folder and file name from two tables, which must
    // therefore both have an entry for each grade that PAGES lists.
    const auto look = BaseSceneController::LoadResPrefab(ConstantsResource::RES_PATH_GAME_RESULT[GRADE],
                                                         ConstantsResource::RES_FILE_NAME_GAME_RESULT[GRADE]);
    // Without the prefab the routine ends here and the panel stays empty.
    if (!look) co_return;
    Ref<GameObject> shown = look->Instantiate(panel.get());
    shown->transform().SetLocalPosition({0.0f, 350.0f, -15.0f});
    auto* effect = shown->GetComponent<GameResultParticleBase>();
    effect->SetParticleScale(BaseSceneController::UIRootScale().x);
    effect->SetBaseSortingOrder(10);
    for (;;) {
        co_await Seconds(5.0f);
        // Switching the object off for half a second and on again is the whole replay; nothing
        // here restarts the effect in another way.
        shown->SetActive(false);
        co_await Seconds(0.5f);
        shown->SetActive(true);
    }
}

// The whole result after a turn, with another player to follow.
template <ResultDialog::Type TYPE, int32_t RECORD, int32_t POINT>
Routine PlayResult(Ref<GameObject> panel) {
    Ref<ResultDialog> dialog = Util::CreateObject<ResultDialog>(panel.get(), "ResultDialog", false);
    dialog->Init(ResultDialog::RecordUnit::CM);
    dialog->SetDepth(500);
    dialog->SetSortingOrder(500);
    const auto face = IconDataManager::instance().LoadingIcon();
    // Each round fills in the players and the record anew before the show begins. The same
    // waitForResultFinish is awaited twice, first for StartShowAnime and then for Hide, so each
    // wait must stay behind the call it belongs to.
    for (;;) {
        dialog->SetNowInfo(face, "ピヨすけ", 1);
        dialog->SetNextInfo(true, face, "ゆうきのクマ", 2);
        dialog->SetRecord(TYPE, RECORD, POINT);
        dialog->StartShowAnime();
        co_await dialog->waitForResultFinish;
        co_await Seconds(2.5f);
        dialog->Hide();
        co_await dialog->waitForResultFinish;
        co_await Seconds(0.5f);
    }
}

// Turns a routine into a plain function that takes a panel, as OpenPanel wants it. PLAY is a
// template argument, so each page gets a Build of its own and nothing has to be stored.
template <Routine (*PLAY)(Ref<GameObject>)>
void Build(GameObject* panel) {
    panel->AddComponent<Stage>()->StartRoutine(PLAY(panel));
}

// A constant function pointer, which is what lets the table below be constexpr. Pages that name no
// colour get the default.
template <Routine (*PLAY)(Ref<GameObject>), uint32_t COLOR = 0x5B1FB8>
constexpr auto Page = &OpenPanel<Build<PLAY>, COLOR>;

constexpr uint32_t DARK = 0x1A1030;
using Type = ResultDialog::Type;

constexpr SceneEntry PAGES[] = {
    {"effect/bomb", Page<PlayBomb>},
    {"effect/accident", Page<PlayAccident>},
    {"effect/smoke", Page<PlaySmoke>},
    {"effect/lines", Page<PlayLines>},
    {"effect/arrows", Page<PlayArrows>},
    {"grade/CRAZY", Page<PlayGrade<Grade::CRAZY>, DARK>},
    {"grade/NICE", Page<PlayGrade<Grade::NICE>, DARK>},
    {"grade/CHICKEN", Page<PlayGrade<Grade::CHICKEN>, DARK>},
    {"grade/OVER", Page<PlayGrade<Grade::OVER>, DARK>},
    {"grade/TIME_OVER", Page<PlayGrade<Grade::TIME_OVER>, DARK>},
    {"result/CRAZY", Page<PlayResult<Type::CRAZY, 12, 1080>>},
    {"result/NICE", Page<PlayResult<Type::NICE, 350, 709>>},
    {"result/CHICKEN", Page<PlayResult<Type::CHICKEN, 4815, 120>>},
    {"result/OVER", Page<PlayResult<Type::OVER, -1, 0>>},
    {"result/TIMEOUT", Page<PlayResult<Type::TIMEOUT, -1, 0>>},
};

}  // namespace

// The span points into PAGES, which lives as long as the program, so it may be kept.
std::span<const SceneEntry> EffectPages() { return PAGES; }

}  // namespace gallery
