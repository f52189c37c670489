/*
 * Runs the shared mini-game effects in a scene world and checks how long they take, what they
 * leave behind and whether they can be used again. Objects are made and changed inside Do, and
 * time is moved on between those calls by Pass, Step or StepUntil. The expected durations are
 * therefore measured in scene time, with tolerances of a few frames where a moment is searched
 * for.
 */
#include <gtest/gtest.h>

#include "engine/draw/SortingGroup.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/figure/Animator.h"
#include "engine/figure/ObjectTemplate.h"
#include "engine/widget/UIBasicSprite.h"
#include "game/backstage/minigame/ExplodeManager.h"
#include "game/core/ConstantsResource.h"
#include "game/minigame/framework/effects/BroadcastingAccidentViewer.h"
#include "game/minigame/framework/effects/FlyMoonSmoke.h"
#include "game/minigame/framework/effects/GameResultParticleBase.h"
#include "game/minigame/framework/effects/LineEffectObject.h"
#include "game/minigame/framework/effects/TimeoutBomb.h"
#include "game/minigame/framework/effects/UIEffect_Explode.h"
#include "tests/game/scene/SceneWorld.h"

using namespace game;

namespace {

// A Room scene with one bomb already ticking from its start, so each test begins at second 0 of
// the countdown.
struct BombWorld : SceneWorld {
    TimeoutBomb* bomb = nullptr;

    BombWorld() : SceneWorld("Room") {
        Do([&] {
            bomb = TimeoutBomb::CreateObject(Current()->panel());
            bomb->Init();
            bomb->StartAnimation(0.0f);
        });
    }
    // Seconds until it is so; -1 when it never is.
    float Until(const std::function<bool()>& condition) {
        // The condition is tested before the first step, so something already true gives 0. The -1
        // after 20 seconds lies outside every tolerance used below and fails the comparison.
        float passed = 0.0f;
        for (; !condition(); passed += 1.0f / 60.0f) {
            if (passed > 20.0f) return -1.0f;
            Step();
        }
        return passed;
    }
};

}  // namespace

TEST(TimeoutBomb, TellsTheTimeAndWaitsForLeaveToGoOff) {
    BombWorld world;
    EXPECT_NEAR(world.Until([&] { return world.bomb->timeoutFlg; }), 6.0f, 0.06f);
    // Five more seconds after the time is up must not set it off; only startExpFlg does.
    world.Pass(5.0f);
    EXPECT_FALSE(world.bomb->isPlayBoom);
    world.bomb->startExpFlg = true;
    EXPECT_NEAR(world.Until([&] { return world.bomb->isPlayBoom; }), 0.0f, 0.05f);
    EXPECT_NEAR(world.Until([&] { return world.bomb->isFinished; }), 1.2f, 0.05f);
    EXPECT_FALSE(world.bomb->gameObject().IsActive());
    // The flags must be cleared at the end, since the same bomb can be started again.
    EXPECT_FALSE(world.bomb->timeoutFlg || world.bomb->isStarted || world.bomb->isPlayBoom);
}

TEST(TimeoutBomb, RunsThreeTimesAsFastWhenForced) {
    BombWorld world;
    world.Pass(1.0f);
    world.bomb->forcedExpFlg = true;
    // One of the six seconds has passed at normal speed; the other five at triple speed take 5 /
    // 3, about 1.67 seconds.
    EXPECT_NEAR(world.Until([&] { return world.bomb->timeoutFlg; }), 5.0f / 3.0f, 0.06f);
}

TEST(TimeoutBomb, GoesAwayFromAnywhereAndStartsAnew) {
    BombWorld world;
    // The moments reach from just after the start to 6.5, which is past the six-second timeout.
    // Wherever it is stopped, the bomb must need the same 0.4 seconds to go.
    for (float moment : {0.1f, 2.0f, 4.7f, 5.4f, 6.5f}) {
        world.Do([&] { world.bomb->StartAnimation(0.0f); });
        world.Pass(moment);
        world.Do([&] { world.bomb->FinishAnimation(); });
        world.Do([&] { world.bomb->FinishAnimation(); });  // twice, as hasty owners do
        EXPECT_NEAR(world.Until([&] { return !world.bomb->gameObject().IsActive(); }), 0.4f, 0.06f) << moment;
        EXPECT_TRUE(world.bomb->isFinished && !world.bomb->timeoutFlg) << moment;
    }
    // After five interrupted runs a new one must again take the full six seconds, so nothing of
    // the earlier countdowns may remain.
    world.Do([&] { world.bomb->StartAnimation(0.0f); });
    EXPECT_NEAR(world.Until([&] { return world.bomb->timeoutFlg; }), 6.0f, 0.06f);
}

TEST(GradeAnimation, EveryGradeArrivesWithItsSoundAndStays) {
    SceneWorld world("Room");
    world.Pass(1.0f);
    for (const auto& [grade, path] : ConstantsResource::RES_PATH_GAME_RESULT) {
        GameObject* shown = nullptr;
        world.Do([&] {
            const auto look =
                BaseSceneController::LoadResPrefab(path, ConstantsResource::RES_FILE_NAME_GAME_RESULT[grade]);
            ASSERT_TRUE(look);
            shown = look->Instantiate(SceneWorld::Current()->panel());
            // Kept inactive while scale, order and sound are set, so that they are in place when
            // activation starts the effect.
            shown->SetActive(false);
            auto* effect = shown->GetComponent<GameResultParticleBase>();
            effect->SetParticleScale(BaseSceneController::UIRootScale().x);
            EXPECT_EQ(effect->SetBaseSortingOrder(500), 501);
            effect->m_otherSeType = SoundManager::SeType::RESULT_SE_ZUZUBELL_LITTLE;
            shown->SetActive(true);
        });
        auto* effect = shown->GetComponent<GameResultParticleBase>();
        const Animator::StateInfo first = shown->GetComponent<Animator>()->CurrentState(0);
        EXPECT_GT(first.length, 1.0f);
        EXPECT_LT(first.length, 2.5f);
        // The sound is not heard here; the effect putting m_otherSeType back to NONE is taken as
        // the sign that it was played.
        EXPECT_TRUE(
            world.StepUntil([&] { return effect->m_otherSeType == SoundManager::SeType::NONE; }, 1.0f))
            << "no sound in " << path;
        // Time has already run since activation, so waiting the whole length of the first state
        // leads beyond it, into the one that must loop.
        world.Pass(first.length);
        EXPECT_TRUE(shown->GetComponent<Animator>()->CurrentState(0).loop) << path;
        world.Do([&] { shown->Destroy(); });
    }
}

TEST(Effects, FreeOnesAreTakenAgain) {
    SceneWorld world("Room");
    UIEffect_Explode explode;
    explode.peakTime = explode.fadeTime = 0.2f;
    ExplodeManager blasts;
    std::vector<Ref<FlyMoonSmoke>> puffs;
    FlyMoonSmoke* pattern = nullptr;
    GameObject* place = nullptr;
    // One round of all three kinds of effect under the same parent, so that the parent's child
    // count shows whether a later round made new objects.
    const auto generate = [&] {
        explode.Generate({}, {}, 3);
        blasts.Generate(*place, {}, Scale(1.0f), {}, 5);
        FlyMoonSmoke::Next(puffs, *pattern)->SmokeGenerate({}, {0.0f, 10.0f}, place);
    };
    world.Do([&] {
        place = Util::CreateGameObject(SceneWorld::Current()->panel(), "Place");
        explode.Init("MiniGameEffect", {"fire_1"}, {"smog_01"});
        explode.parent = place;
        blasts.Init();
        blasts.reuse = true;
        pattern = Util::CreateObject<FlyMoonSmoke>(place, "Puff", false);
        generate();
        generate();
    });
    const int32_t busy = place->ChildCount();
    // Seven children: the Puff pattern and three for each of the two rounds. The second round
    // comes while the first is still busy and so can't share its objects.
    EXPECT_EQ(busy, 1 + 3 * 2);
    // Puffs advance by calls of SmokeExec, not by time. The check comes before each call, so a
    // puff is still active after 16 calls and must be gone after the 17th.
    for (int i = 0; i < 17; ++i) {
        EXPECT_TRUE(puffs[0]->active) << i;
        world.Do([&] {
            for (const auto& puff : puffs) puff->SmokeExec(false);
        });
    }
    EXPECT_FALSE(puffs[0]->active || puffs[0]->gameObject().ActiveSelf());
    // Far longer than the 0.2 seconds each of peak and fade set above, so the explosions of the
    // first rounds are over before the third.
    world.Pass(2.5f);
    world.Do([&] {
        blasts.Exec();
        generate();
        // Orders are those of this explosion, not of all before it.
        const GameObject* fire = place->FindBelow("fire_bom (2)");
        // The 5 is the order generate passes to the blasts; the 3 is this piece's place above it.
        EXPECT_EQ(fire->GetComponent<SpriteRenderer>()->SortingOrder(), 5 + 3);
    });
    EXPECT_EQ(place->ChildCount(), busy);
}

TEST(Effects, EdgeLinesFadeOutFromWhereTheyHaveGot) {
    SceneWorld world("Room");
    LineEffectObject* lines = nullptr;
    world.Do([&] {
        lines = Util::CreateObject<LineEffectObject>(SceneWorld::Current()->panel(), "Lines");
        lines->Init();
        EXPECT_EQ(lines->SetSortingOrder(10), 26);
        lines->Show(0.5f);
    });
    world.Pass(0.25f);
    // Called halfway through showing. Hiding still takes its full 0.5 seconds from there: the
    // lines are active after 0.4 and gone after 0.6.
    world.Do([&] { lines->Hide(0.5f); });
    world.Pass(0.4f);
    EXPECT_TRUE(lines->gameObject().IsActive());
    world.Pass(0.2f);
    EXPECT_FALSE(lines->gameObject().IsActive());
}

TEST(Effects, TheApologyCanBeCutShort) {
    SceneWorld world("Room");
    BroadcastingAccidentViewer* viewer = nullptr;
    world.Do([&] {
        viewer = Util::CreateObject<BroadcastingAccidentViewer>(SceneWorld::Current()->panel(), "Accident");
        viewer->Init();
        EXPECT_EQ(viewer->SetDepth(100), 170);
        viewer->StartRoutine(viewer->ShowTelop());
    });
    world.Pass(1.0f);
    // The end is asked for one second in, while the routine from ShowTelop is under way, and three
    // seconds are left for it to wind up.
    world.Do([&] { viewer->SetTelopEnd(); });
    world.Pass(3.0f);
    const std::vector<SpriteWidget*> parts = viewer->gameObject().GetComponentsBelow<SpriteWidget>();
    // The sprites are found by position from the end, so the names are checked too: one more
    // sprite behind them would shift both.
    EXPECT_EQ(parts.back()->SpriteName(), "txt_syazaibun");
    EXPECT_EQ(parts.back()->Alpha(), 0.0f);
    EXPECT_EQ(parts[parts.size() - 2]->SpriteName(), "vezu_owabi_2");
}
