/*
 * Checks the braking game at two levels. The first tests feed etccar::Driving and GetResult by
 * hand with frames of a sixtieth of a second; the last one loads the scene and waits for its
 * states.
 */
#include <gtest/gtest.h>

#include "game/App.h"
#include "game/devtest/EtcCar/EtcCarController.h"
#include "tests/harness/World.h"

using namespace game;
using enum ConstantsType::GameResusltType;

namespace {

constexpr float FRAME = 1.0f / 60.0f;

void Hold(etccar::Driving& car, float seconds) {
    // Only the first frame carries the press, later ones just the hold. The loop starts at FRAME
    // because this call has used up one frame.
    car.TapUpdate({true, true, false}, FRAME);
    for (float passed = FRAME; passed < seconds; passed += FRAME) car.TapUpdate({false, true, false}, FRAME);
}

}  // namespace

TEST(EtcCar, OneOverTheTargetIsTooFast) {
    constexpr struct {
        int32_t speed;
        ConstantsType::GameResusltType grade;
    } CASES[] = {{80, OVER}, {41, OVER}, {40, CRAZY},   {38, CRAZY},
                 {37, NICE}, {35, NICE}, {34, CHICKEN}, {15, CHICKEN}};
    for (const auto& run : CASES) EXPECT_EQ(etccar::GetResult(40, run.speed), run.grade) << run.speed;
    etccar::Driving car;
    // The shown speed is rounded up, so 40.2 appears as 41, which the cases above grade as OVER
    // for a target of 40.
    car.vehicleSpeed = 40.2f;
    EXPECT_EQ(car.ShownSpeed(), 41);
}

TEST(EtcCar, TheBrakeBitesHarderAndLetsGoSlowly) {
    etccar::Driving car;
    car.Start();
    Hold(car, 0.25f);
    const float first = etccar::START_SPEED - car.vehicleSpeed;
    for (int i = 0; i < 15; ++i) car.TapUpdate({false, true, false}, FRAME);
    // The same time again at an even brake would give 2 times the first loss; asking for 2.2
    // proves that the brake grows.
    EXPECT_GT(etccar::START_SPEED - car.vehicleSpeed, 2.2f * first);
    const float low = car.vehicleSpeed;
    car.TapUpdate({}, FRAME);  // the phone took the touch away
    EXPECT_FALSE(car.IsBraking());
    EXPECT_LT(car.vehicleSpeed, low + 0.1f);
    Hold(car, 5.0f);
    EXPECT_EQ(car.vehicleSpeed, etccar::SPEED_MIN);
    car.TapUpdate({false, false, true}, FRAME);
    for (int i = 0; i < 200; ++i) car.TapUpdate({false, true, false}, FRAME);  // no new press: no brake
    EXPECT_EQ(car.vehicleSpeed, etccar::SPEED_MAX);
}

TEST(EtcCar, RunFollowsRun) {
    World world(MakeOptions({}));
    world.Do([] { Scenes::Load("EtcCar"); });
    world.Pass(0.5f);
    EtcCarController* game = nullptr;
    world.Do([&] { game = BaseSceneController::GetSceneController<EtcCarController>(); });
    ASSERT_TRUE(game);
    for (int run = 0; run < 2; ++run) {
        ASSERT_TRUE(world.StepUntil([&] { return game->GetState() == EtcCarController::State::START_GAME; }));
        ASSERT_TRUE(
            world.StepUntil([&] { return game->GetState() == EtcCarController::State::WAIT_READY_NEXT; }));
        EXPECT_EQ(game->resultType, OVER);
        // Cleared so that the second run has to set its own result. Nobody brakes in either run,
        // and both end as OVER.
        game->resultType = NONE;
    }
}
