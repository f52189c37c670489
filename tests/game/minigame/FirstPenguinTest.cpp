// The first penguin: what a slide offers, and real jumps.
#include <gtest/gtest.h>

#include <set>

#include "engine/draw/SpriteRenderer.h"
#include "game/minigame/games/FirstPenguin/FirstPenguin.h"
#include "tests/harness/GameStage.h"

using namespace engine;
using namespace game;
using namespace game::firstpenguin;
using Grade = ConstantsType::GameResusltType;

// Taps count once a step, and near the edge a step is long: where the slides begin decides who can be
// perfect.
TEST(FirstPenguin, OneSlideInThreeReachesTheVeryEdge) {
    constexpr int SLIDES = 200;
    int perfect = 0;
    for (int i = 0; i < SLIDES; ++i) {
        Slide slide(Slide::LATEST_START * static_cast<float>(i) / SLIDES);
        int counted = 0, crazy = 0, nice = 0;
        float last = 0.0f;
        for (; slide.Progress() <= 1.0f; slide.Step()) {
            last = slide.Progress();
            counted += last >= 0.0f;
            crazy += last >= THRESHOLD_COOL;
            nice += last >= THRESHOLD_GOOD && last < THRESHOLD_COOL;
        }
        perfect += IsAtTheEdge(last);
        EXPECT_GE(last, 0.96f);
        EXPECT_NEAR(counted, 37, 2);
        EXPECT_GE(crazy, 1);
        EXPECT_GE(nice, 1);
    }
    EXPECT_NEAR(perfect, SLIDES / 3, SLIDES / 8);
}

// Three arches, a beat apart: whoever claps along jumps with the fourth clap, and a little early is still
// nice.
TEST(FirstPenguin, TheFourthBeatIsTheJump) {
    for (float started : {0.0f, 0.011f, Slide::LATEST_START}) {
        Slide slide(started);
        for (int32_t steps = slide.StepsToJump(); steps > 0; --steps) {
            if (steps == 2) EXPECT_GE(slide.Progress(), THRESHOLD_GOOD - 0.01f);
            slide.Step();
        }
        EXPECT_GE(slide.Progress(), THRESHOLD_COOL);
        EXPECT_LE(slide.Progress(), THRESHOLD_COOL_PERFECT);
    }
}

TEST(FirstPenguin, WhoJumpsLaterDaresMore) {
    const float at[] = {0.3f, 0.89f, 1.2f};
    GameStage stage(*FindMiniGame("FirstPenguin"), 3, {.weather = {.jitter = 0.5}});
    ASSERT_TRUE(
        stage.PlayToEnd({.finger = [&at](int phone) { return FirstPenguinController::Finger(at[phone]); }}));
    const std::vector<UserGameData> records = stage.Records(1);
    ASSERT_EQ(records.size(), 3u);
    EXPECT_EQ(records[0].resusltType, Grade::CHICKEN) << records[0].record;
    EXPECT_EQ(records[1].resusltType, Grade::NICE) << records[1].record;
    EXPECT_EQ(records[2].resusltType, Grade::OVER) << records[2].record;
    EXPECT_GT(records[1].score, records[0].score);
    for (int phone : {0, 2}) EXPECT_EQ(stage.Results(phone), stage.Results(1));
}

// Half of him in the practice, all of him when it counts; his scarf flies only while he slides.
TEST(FirstPenguin, TheScarfIsAsSolidAsItsPenguin) {
    std::set<float> seen;
    GameStage stage(*FindMiniGame("FirstPenguin"), 2, {});
    ASSERT_TRUE(stage.PlayToEnd({.finger = [&seen](int) {
        if (FirstPenguinController::Finger(-1.0f)) {
            const GameObject& hero = *BaseSceneController::GetGameSceneController()->gameObject().Find(
                "3D Obj/penguinBoy/move/animation");
            const auto alpha = [&hero](const char* part) {
                return hero.Find(part)->GetComponent<SpriteRenderer>()->GetColor().a;
            };
            EXPECT_EQ(alpha("scarf"), alpha("body"));
            seen.insert(alpha("scarf"));
        }
        return FirstPenguinController::Finger(0.9f);
    }}));
    EXPECT_EQ(seen, (std::set<float>{0.5f, 1.0f}));
}
