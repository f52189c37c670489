// How the time car gathers speed, and what its speed at the wire is worth.
#include <gtest/gtest.h>

#include "engine/base/Text.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/games/TimeCar/TimeCar.h"
#include "game/net/RPCManager.h"
#include "game/record/UserSaveData.h"
#include "tests/harness/GameStage.h"

using namespace game;
using namespace game::timecar;

// The record is the plate's 121 less the speed without its fraction: 120.9 counts as 120 and gives
// 1, and 121.9 is still 0, not OVER. The rows sit on both sides of the borders: 116 is CRAZY and
// 115.9 NICE, 102 is NICE and 101.9 CHICKEN. OVER and TIME share record -1 and no points, so the
// grade alone tells them apart.
TEST(TimeCar, TheNearerBelowThePlateTheBraver) {
    struct Row {
        float speed;
        Eva grade;
        int32_t record, points;
    };
    const Row table[] = {
        {121.9f, Eva::CRAZY, 0, 1200},   {120.9f, Eva::CRAZY, 1, 1140}, {119, Eva::CRAZY, 2, 1080},
        {116, Eva::CRAZY, 5, 960},       {115.9f, Eva::NICE, 6, 799},   {102, Eva::NICE, 19, 500},
        {101.9f, Eva::CHICKEN, 20, 249}, {80, Eva::CHICKEN, 41, 115},   {40, Eva::CHICKEN, 81, 1},
        {122, Eva::OVER, -1, 0},         {TOO_LATE, Eva::TIME, -1, 0}};
    for (const Row& row : table) {
        SCOPED_TRACE(row.speed);
        const Score score = ScoreOf(121, row.speed);
        EXPECT_EQ(score.inEva, row.grade);
        EXPECT_EQ(score.inRecord, row.record);
        EXPECT_EQ(score.inScore, row.points);
    }
}

// Whoever has pressed the pedal once arrives, and can still choose his speed on the way.
TEST(TimeCar, EveryDriveArrives) {
    for (const bool isNimble : {false, true}) {
        for (const bool isHeld : {false, true}) {
            SCOPED_TRACE(testing::Message() << isNimble << isHeld);
            Car car{.isNimble = isNimble};
            // Before the first press a released pedal leaves the car standing; the press below is
            // what sets it going.
            car.Pedal(false);
            EXPECT_EQ(car.speed, 0);
            car.Pedal(true);
            int32_t steps = 0;
            // The bound of 3000 steps turns a car that doesn't arrive into a failed check instead
            // of an endless loop.
            for (; car.distance < WIRE && steps < 3000; ++steps) {
                car.Pedal(isHeld);
                car.Roll();
            }
            // Both kinds of car have reached their final speed by the wire: the top one with the
            // pedal held, the rolling one without.
            EXPECT_EQ(car.speed, isHeld ? FASTEST : ROLLING);
            EXPECT_GT(steps, 500);
            EXPECT_LT(steps, 1300);
        }
    }
}

TEST(TimeCar, AThumbMayRestOnTheGlass) {
    GameStage stage(*FindMiniGame("TimeCar"), 1);
    PlayingFinger thumb{1};
    // The thumb is put down again on each call, beside the finger that plays.
    ASSERT_TRUE(stage.PlayToEnd({.finger = [&](int) {
        thumb.Move(Vec2{40, 700});
        return TimeCar::Finger();
    }}));
    EXPECT_GT(stage.Records(0).at(0).score, 500);
}

// Who watches gets to the end, whatever he is told of the drive.
TEST(TimeCar, NoWordStopsTheCarForGood) {
    // The three texts go out under the keys 1 to 3. Some are negative, and 9e9 and -1e30 don't fit
    // into 32 bits.
    for (const std::array<const char*, 3>& told : {std::array{"0", "0", "0"},
                                                   {"-5", "1", "0"},
                                                   {"0", "0", "1"},
                                                   {"9e9", "7", "1"},
                                                   {"-1e30", "0", "99"}}) {
        SCOPED_TRACE(testing::PrintToString(told));
        GameStage stage(*FindMiniGame("TimeCar"), 2);
        int32_t words = 0;
        ASSERT_TRUE(stage.PlayToEnd({.finger = [&](int phone) {
            const std::optional<Vec2> finger = TimeCar::Finger();
            auto* game = BaseSceneController::GetGameSceneController();
            // The counter moves just when phone 0 has a finger due, so the words go out on the
            // first such call and on each seventh after it. They mix with the game's own, because
            // the finger is still handed back and the drive goes on.
            if (phone == 0 && finger && words++ % 7 == 0) {
                const auto send = [&](int32_t key, std::string text) {
                    RPCManager::instance().pgm->SendRPCData(
                        game->m_minigameId,
                        std::make_shared<RealtimeGameManager::RPCData>(key, std::move(text)),
                        RealtimeTarget::OTHERS);
                };
                for (int32_t i = 0; i < 3; ++i) send(i + 1, told[static_cast<size_t>(i)]);
                send(4, ToText(UserSaveData::instance().m_id() * 2));
            }
            return finger;
        }}));
        // Without this the test would also pass if no word had been sent.
        EXPECT_GT(words, 0);
        // Compared as text, so that a failure prints the errors themselves.
        EXPECT_EQ(testing::PrintToString(stage.errors), "{}");
    }
}

// When his first word comes late, the wait for it is over; at the wire there is another one.
TEST(TimeCar, ALateStartLeavesTimeAtTheWire) {
    GameStage stage(*FindMiniGame("TimeCar"), 2);
    int32_t steps = 0;
    bool hasWaited = false, hasGivenUp = false;
    ASSERT_TRUE(stage.PlayToEnd({.finger = [&](int phone) -> std::optional<Vec2> {
        const std::optional<Vec2> finger = TimeCar::Finger();
        auto* game = BaseSceneController::GetSceneController<TimeCar>();
        if (phone == 1 && game) {
            hasWaited |= game->resultWaitInSync();
            hasGivenUp |= game->ActivePlayerPlayData().hasGivenUp;
        }
        // From here on it is phone 0, and steps counts the calls with a finger due. The longer
        // delay is set at the first, the finger is held back until the 200th, and the delay grows
        // again at the 250th, during the drive.
        if (phone == 1 || !finger) return finger;
        if (++steps == 1) stage.roomNet.SetWeather({.delay = 4});
        if (steps == 250) stage.roomNet.SetWeather({.delay = 6});
        return steps < 200 ? std::nullopt : finger;
    }}));
    // The watcher must have been seen waiting for the result, yet without giving the driver up.
    EXPECT_TRUE(hasWaited);
    EXPECT_FALSE(hasGivenUp);
}
