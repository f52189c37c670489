// What the older games rely on: chance that all phones share, points, the finger, and how a play travels.
#include <gtest/gtest.h>

#include <cmath>
#include <regex>

#include "engine/net/Realtime.h"
#include "game/core/Util.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/legacy/Dice.h"
#include "game/minigame/legacy/Score.h"
#include "game/minigame/legacy/TouchState.h"
#include "game/net/RPCManager.h"
#include "tests/game/minigame/DragGame.h"
#include "tests/harness/GameStage.h"

using namespace engine;
using namespace game;

// The throws are written down as numbers, so a change to the generator shows here even if it still
// agrees with itself. Seed 1000 stands twice, because two players with one seed must get different
// rows.
TEST(OlderGames, DiceFallTheSameOnAllPhones) {
    struct Row {
        int32_t seed, player;
        std::vector<int32_t> thrown;
    };
    const Row table[] = {{0, 0, {23, 91, 52, 58, 57, 99}},
                         {1000, 0, {53, 42, 99, 55, 75, 1}},
                         {1000, 1, {9, 29, 98, 39, 74, 91}},
                         {32767, 3, {57, 35, 30, 82, 43, 79}}};
    for (const Row& row : table) {
        Dice dice(row.seed, row.player);
        std::vector<int32_t> thrown;
        // The dice keep their state from throw to throw, so the order counts as much as the
        // values.
        for (size_t i = 0; i < row.thrown.size(); ++i) thrown.push_back(dice.makeRandomIntSR(100));
        EXPECT_EQ(thrown, row.thrown) << row.seed << " " << row.player;
    }
}

TEST(OlderGames, PointsFallWithinTheirBands) {
    // A band holds its last value, the points there, what its start is worth on top, and the width
    // over which that melts away: 40 gives 960 + 120 * (99 - 40) / 59 = 1080, and 100 gives 500 +
    // 299 * 499 / 499 = 799.
    static constexpr PointBand BANDS[] = {{39, 1080, 120, 39}, {99, 960, 120, 59}, {599, 500, 299, 499}};
    const std::pair<int32_t, int32_t> table[] = {{0, 1200},  {39, 1080}, {40, 1080}, {99, 960},
                                                 {100, 799}, {599, 500}, {9000, 500}};
    // 9000 lies behind the last band and keeps that band's lowest points, 500.
    for (auto [value, points] : table) EXPECT_EQ(PointsOf(value, BANDS), points) << value;
}

TEST(OlderGames, AFingerTapsFlicksAndPinches) {
    TouchReader reader;
    // One call is one step of the reader. The state comes back as a copy, so what is kept in a
    // variable stays as it was when later steps follow.
    const auto move = [&](std::initializer_list<Vec2> fingers) {
        reader.Refresh(fingers);
        return reader.State();
    };
    // The finger counts as dropped in the step in which it arrives, and no longer in the next one.
    EXPECT_TRUE(move({{100, 100}}).hasDropped);
    EXPECT_FALSE(move({{110, 100}}).hasDropped);
    TouchState up = move({});
    EXPECT_TRUE(up.hasTapped);  // 10 units are a tremble
    EXPECT_FALSE(up.hasFlicked);
    EXPECT_EQ(up.at, Vec2(110, 100));
    // A tap is reported for a single step; a game that doesn't look in that step misses it.
    EXPECT_FALSE(move({}).hasTapped);

    move({{100, 100}});
    move({{130, 100}});
    // The last two steps went 30 and 20 units, which makes a mean of 25.
    EXPECT_EQ(move({{150, 100}}).speed, Vec2(25, 0));  // games show it before he lets go
    up = move({});
    EXPECT_TRUE(up.hasFlicked);
    EXPECT_FALSE(up.hasTapped);
    EXPECT_EQ(up.speed, Vec2(25, 0));

    // The fingers start 100 apart and end at 270 and 430, so the spread is 160, the pinch has
    // grown by 60, and the place between them stays at 350.
    for (int i = 0; i < 4; ++i) move({{300.0f - 10 * i, 500}, {400.0f + 10 * i, 500}});
    EXPECT_EQ(reader.State().pinched, 60.0f);
    EXPECT_EQ(reader.State().spread, 160.0f);
    EXPECT_EQ(reader.State().at, Vec2(350, 500));
    // Two fingers that lift together are neither a tap nor a flick, though both have moved.
    up = move({});
    EXPECT_FALSE(up.hasTapped || up.hasFlicked);
}

namespace {

// The callers below test the result before they use it, since the stage also asks for fingers
// while no such game is there.
DragGame* Game() { return BaseSceneController::GetSceneController<DragGame>(); }

// Goes past the game's own methods straight to the network, so a test can send what the game
// itself wouldn't. It needs a running game, because it reads the id from it.
void Send(int32_t key, std::string text) {
    RPCManager::instance().pgm->SendRPCData(
        Game()->m_minigameId, std::make_shared<RealtimeGameManager::RPCData>(key, std::move(text)),
        RealtimeTarget::OTHERS);
}

}  // namespace

TEST(OlderGames, OthersSeeTheFingerOnItsWay) {
    GameStage stage(DragGame::GAME, 2);
    int32_t glimpses = 0;
    ASSERT_TRUE(stage.PlayToEnd({.finger = [&](int phone) {
        // The count is copied at each call while the game exists; the last copy is what remains to
        // be checked after the end.
        if (phone == 1 && Game()) glimpses = Game()->glimpses;
        return DragGame::GAME.finger();
    }}));
    EXPECT_GT(glimpses, 30);
}

// A play and a score in somebody else's name.
TEST(OlderGames, NobodyPlaysForOthers) {
    GameStage stage(DragGame::GAME, 3);
    // The lie is told once, and the check at the end makes sure that it was told at all; otherwise
    // the test would pass without testing anything.
    bool hasLied = false;
    ASSERT_TRUE(stage.PlayToEnd({.finger = [&](int phone) {
        if (phone == 1 && !hasLied && Game() && Game()->m_initShareDataList) {
            hasLied = true;
            const int32_t victim = Game()->userIds()[0];
            // The key follows from the first digit: "0" goes out with key 1, "999" with key 2 and
            // "1" with key 3, in that order.
            for (const char* number : {"0", "999", "1"})
                Send(1 + (number[0] == '9') + 2 * (number[0] == '1'), number);
            Send(4, ToText(victim * 2 + 1));
            // The 6 in front is the count of the numbers that follow it.
            Send(5, Util::Serialize([](ByteWriter& w) {
                     w.Int32(6);
                     for (int32_t number : {1, 0, 1200, 0, 0, 0}) w.Int32(number);
                 }));
        }
        return DragGame::GAME.finger();
    }}));
    EXPECT_TRUE(hasLied);
    EXPECT_EQ(stage.Results(1), stage.Results(0));
    EXPECT_EQ(stage.Results(2), stage.Results(0));
    // Read on the third phone, which is neither the liar nor the victim: the victim's own 100
    // stands, not the false play.
    EXPECT_EQ(stage.Records(2).at(0).scoreDetail, 100);
}

// Who can't read the play waits in vain, and takes the score of him who has played.
TEST(OlderGames, TheScoreReplacesAPlayThatNobodyUnderstood) {
    GameStage stage(DragGame::GAME, 3);
    ASSERT_TRUE(stage.PlayToEnd({.finger = [&](int phone) {
        // Set again at each call, as it can't be set before the game exists.
        if (phone == 1 && Game()) Game()->m_nonsense = NAN;
        return DragGame::GAME.finger();
    }}));
    EXPECT_EQ(stage.Records(1).at(1).scoreDetail, 100);
    EXPECT_EQ(stage.Results(0), stage.Results(1));
    EXPECT_EQ(stage.Results(2), stage.Results(1));
}

// The thumb of the hand that holds the phone comes down while the other hand drags.
TEST(OlderGames, AThumbDoesntDisturbADrag) {
    for (const char* name : {"BurankoFly", "Cocktail", "HenshinHero", "Slingshot", "SpaceShip", "Voskarn"}) {
        SCOPED_TRACE(name);
        const MiniGame& game = *FindMiniGame(name);
        // Plays one whole game on a stage of its own and returns the result, so two runs share
        // nothing and may differ through the thumb alone.
        const auto play = [&game](std::optional<Vec2> thumbs) {
            GameStage stage(game, 1);
            PlayingFinger thumb{1};
            int steps = 0;
            EXPECT_TRUE(stage.PlayToEnd({.finger = [&](int) {
                const std::optional<Vec2> finger = game.finger();
                // Counts just the steps in which the game's finger is down. In the fourth one the
                // drag is under way, and there the thumb joins in.
                if (finger && ++steps == 4) thumb.Move(thumbs);
                return finger;
            }}));
            return stage.Results(0);
        };
        EXPECT_EQ(play(Vec2{20, 300}), play({}));
    }
}

// The end of the time lets go of what somebody holds; but what is flicked needs a finger that lifts.
TEST(OlderGames, ThePullCountsThatTheBombEnds) {
    const std::pair<const char*, bool> table[] = {{"BurankoFly", true},
                                                  {"Slingshot", true},
                                                  {"Voskarn", true},
                                                  {"Cocktail", false},
                                                  {"HenshinHero", false}};
    for (const auto& [name, counts] : table) {
        SCOPED_TRACE(name);
        const MiniGame& game = *FindMiniGame(name);
        GameStage stage(game, 1);
        std::optional<Vec2> held;
        int steps = 0;
        ASSERT_TRUE(stage.PlayToEnd({.finger = [&](int) {
            // The last place is kept when the game's own finger would lift, so the hold goes on
            // until the time has run out.
            if (const std::optional<Vec2> finger = game.finger()) held = finger;
            if (held && ++steps > 12 * 60) {  // longer than any of the bombs
                // Both are reset so that a later hold gets its full length again.
                held.reset();
                steps = 0;
            }
            return held;
        }}));
        const bool isTimeOver =
            stage.Records(0).at(0).resusltType == ConstantsType::GameResusltType::TIME_OVER;
        EXPECT_EQ(!isTimeOver, counts);
    }
}

// In the match's lists a record stands without its board, beside those of other games.
TEST(OlderGames, ARecordReadsWithItsUnit) {
    const std::pair<const char*, const char*> table[] = {
        {"NoodlesStop", "^[0-9]+\\.[0-9][0-9]秒$"}, {"TimeCar", "^[0-9]+Km/h$"}, {"Slingshot", "^[0-9.]+m$"}};
    for (const auto& [name, form] : table) {
        // The result is forced, so the game needs no finger and there is surely a record to read.
        GameStage stage(*FindMiniGame(name), 1, {.forced = ConstantsType::GameResusltType::NICE});
        ASSERT_TRUE(stage.PlayToEnd()) << name;
        const std::string record = stage.Records(0).at(0).record;
        EXPECT_TRUE(std::regex_match(record, std::regex(form))) << name << ": " << record;
    }
}
