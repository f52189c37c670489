// The first template's grades, records and texts, without a match around it.
#include <gtest/gtest.h>

#include <algorithm>

#include "game/core/ConstantsType.h"
#include "game/core/Util.h"
#include "game/minigame/framework/ReEntryRecord.h"
#include "services/game/master/MasterTables.h"
#include "tests/game/minigame/BrakeGame.h"
#include "tests/harness/World.h"

using namespace engine;
using namespace game;
using Grade = ResultDialog::Type;

namespace {

using State = MiniGameBaseTemplete::State;
// Each row holds the upper bound of a value, then the points at the start and the end of the
// stretch that leads up to it, which begins at the bound of the row before. Points fall in a
// straight line between them: 0.5 is a quarter of the way from 0 to 2, so it is worth 1200 - 240 *
// 0.25 = 1140. A bound belongs to its own row, except that 0 itself is already CRAZY.
constexpr MiniGameBaseTemplete::ResultStatus RESULTS[] = {
    {0, 0, 0, State::RESULT_OVER, Grade::OVER},
    {2, 1200, 960.00006f, State::RESULT_PERFECT, Grade::CRAZY},
    {6.99f, 799, 500, State::RESULT_SUCCESS, Grade::NICE},
    {60, 249.5f, 1, State::RESULT_MISS, Grade::CHICKEN},
    {99999, 1, 1, State::RESULT_MISS, Grade::CHICKEN},
};

// Only the arithmetic: no scene, no host.
class Grader : public MiniGameBaseTemplete {
public:
    Grader() { _resultStatusList = RESULTS; }
    // GetResult leaves its outcome in members, so the two getters below tell of the last value
    // graded here.
    void Grade_(float value) { GetResult(value); }
    Grade grade() const { return _result_Grade; }
    int32_t point() const { return _result_Point; }
    void OnStarted() override {}
    void OnFrame() override {}

    // The scene base's side: a game with two players and some values.
    std::vector<int32_t> m_read;
    using MiniGameBaseTemplete::GetShareValue;
};

// gtest builds a new fixture for each test, so no objects are left over from the one before.
// MakeGrader is called inside world.Do, as is the other work on game objects.
struct FirstTemplete : testing::Test {
    World world;
    Grader* MakeGrader() { return GameObject::Create("Game")->AddComponent<Grader>(); }
};

}  // namespace

TEST_F(FirstTemplete, EveryPhoneGradesAlike) {
    // The points are those at a crazy score rate of 1 and of 2. Only CRAZY rows differ: 1140
    // becomes 2280, while a NICE 709 stays as it is. The record counts hundredths of the value and
    // rounds down, so 3.5 gives 350 and even -0.0000001 gives -1, not a perfect 0.
    struct Row {
        float value;
        Grade grade;
        int32_t point, doubled, record;
    } table[] = {
        {0, Grade::CRAZY, 1200, 2400, 0},
        {0.0000009f, Grade::CRAZY, 1200, 2400, 0},
        {0.5f, Grade::CRAZY, 1140, 2280, 50},
        {1, Grade::CRAZY, 1080, 2160, 100},
        {2, Grade::CRAZY, 960, 1920, 200},
        {2.000001f, Grade::NICE, 799, 799, 200},
        {3.5f, Grade::NICE, 709, 709, 350},
        {6.99f, Grade::NICE, 500, 500, 699},
        {7, Grade::CHICKEN, 249, 249, 700},
        {30, Grade::CHICKEN, 142, 142, 3000},
        {60.5f, Grade::CHICKEN, 1, 1, 6050},
        {5000, Grade::CHICKEN, 1, 1, 500000},  // more millionths than 32 bits hold
        {100000, Grade::OVER, 0, 0, 10000000},
        {-0.01f, Grade::OVER, 0, 0, -1},
        {-0.0000001f, Grade::OVER, 0, 0, -1},
    };
    world.Do([&] {
        Grader& grader = *MakeGrader();
        for (const Row& row : table) {
            SCOPED_TRACE(row.value);
            // One grader takes all rows at both rates, so a grade or rate left over from the last
            // round would show. The rate must be set before grading, because the points are worked
            // out there.
            for (auto [rate, point] : {std::pair{1.0f, row.point}, {2.0f, row.doubled}}) {
                grader.m_crazyScoreRate = rate;
                grader.Grade_(row.value);
                EXPECT_EQ(grader.grade(), row.grade);
                EXPECT_EQ(grader.point(), point);
            }
            // The record comes from the value alone and takes no part in the doubling.
            EXPECT_EQ(grader.ConvertToRecord(row.value), row.record);
        }
    });
}

TEST_F(FirstTemplete, RecordsTravelAsALine) {
    // A fresh record has a score of 1 and the largest 32-bit number as its detail. Every field
    // ends with a comma, the last one too.
    UserGameData fresh{.userId = 12};
    EXPECT_EQ(fresh.GetSendVal(), "12,1,,2147483647,0,0,0,");
    UserGameData computer{.userId = -3,
                          .score = 0,
                          .record = "計測不能",
                          .scoreDetail = -1,
                          .resusltType = ConstantsType::GameResusltType::OVER,
                          .npcFlg = true};
    EXPECT_EQ(computer.GetSendVal(), "-3,0,計測不能,-1,0,4,1,");
    // The record is compared as text after a round trip, which covers all that is sent, the
    // negative id and the Japanese text included.
    EXPECT_EQ(UserGameData::SetSendVale(computer.GetSendVal())->GetSendVal(), computer.GetSendVal());
    // The last field is the computer flag. A 2 there doesn't spoil the line, but it doesn't make a
    // computer of the player either.
    EXPECT_FALSE(UserGameData::SetSendVale("1,2,x,3,0,4,2,")->npcFlg);
    // Refused are an empty line, one with six fields instead of seven, an id that is no number and
    // a grade of 99.
    for (const char* bad : {"", "12,1,,2147483647,0,0", "a,1,,1,0,0,0,", "1,1,,1,0,99,0,"})
        EXPECT_FALSE(UserGameData::SetSendVale(bad)) << bad;
}

// They come from another phone.
TEST_F(FirstTemplete, DamagedTextsChangeNothing) {
    world.Do([&] {
        Grader& game = *MakeGrader();
        game.OnSetUser({1, 2});
        // Packs plain numbers the way the game packs its own, so that a text can be well formed
        // and still lie about its contents.
        auto text = [](std::vector<int32_t> numbers) {
            return Util::Serialize([&](ByteWriter& w) {
                for (int32_t number : numbers) w.Int32(number);
            });
        };
        // The first number says how many follow; it is not kept in the list.
        game.SetInitShareSendData(text({3, 1000000, 250000, -1}));
        auto values = game.m_initShareDataList;
        EXPECT_EQ(values, (std::vector<int32_t>{1000000, 250000, -1}));
        // Shared values are millionths of a range: 1000000 is its upper end, here 500. An index
        // past the list gives the lower end, here 7, instead of reading beyond it.
        EXPECT_EQ(game.GetShareValue(0, 0, 500), 500);
        EXPECT_EQ(game.GetShareValue(3, 7, 9), 7);

        std::string common = game.OnGetReConnectDataCommon();
        // The score is changed after the good text was made. A damaged text that was taken over
        // even in part could put the old 1 back and be noticed.
        game.GetUserGameData(1)->score = 77;
        // In turn: a count of 4 with one value behind it, the largest possible count, signs that
        // are no packed text, nothing at all, and the good text cut in half.
        for (std::string bad : {text({4, 1}), text({0x7fffffff}), std::string("%%"), std::string(),
                                common.substr(0, common.size() / 8 * 4)}) {
            game.SetInitShareSendData(bad);
            game.OnSetReConnectDataCommon(bad);
            EXPECT_EQ(game.m_initShareDataList, values);
            EXPECT_EQ(game.GetUserGameData(1)->score, 77);
            EXPECT_FALSE(game.m_flgReadyRecoonect);
        }
        // The whole text does bring the score back from 77 to 1, so the refusals above were not
        // due to a game that ignores everything.
        game.OnSetReConnectDataCommon(common);
        EXPECT_EQ(game.GetUserGameData(1)->score, 1);
    });
}

// Each state goes on to the next in its first step, in its last, or after a wait; only the last one lives.
TEST_F(FirstTemplete, StatesChangeFromInside) {
    // Change runs the new state at once up to its first wait, which is why the 2 is logged before
    // the dash. The state that called Change finishes its step and is never resumed, so no "!" may
    // appear in the log.
    struct Machine : Component {
        StateRoutine state;
        std::string log;
        Routine First() {
            log += "1";
            state.Change(*this, Second());
            log += "-";  // the step at hand runs on
            co_await NextFrame();
            log += "!";
        }
        Routine Second() {
            log += "2";
            co_await NextFrame();
            state.Change(*this, Third());
            co_await NextFrame();
            log += "!";
        }
        Routine Third() {
            log += "3";
            co_await Seconds(0.1f);
            log += "4";
        }
    };
    Machine* machine = nullptr;
    world.Do([&] {
        machine = GameObject::Create("Machine")->AddComponent<Machine>();
        machine->state.Change(*machine, machine->First());
    });
    // One second is far more than the 0.1 s Third waits, and it would also give a state that
    // wrongly lived on the time to log its "!".
    world.Pass(1.0f);
    EXPECT_EQ(machine->log, "12-34");
}

// The server offers what the build has. Its first game is open ahead of its scene until that stands.
TEST(MiniGames, TheServersGamesAreInTheBuild) {
    for (const services::MiniGameRow& row : services::MiniGameRows())
        if (row.open) EXPECT_TRUE(FindMiniGame(row.sceneName)) << row.sceneName;
    // The other way round, every game of the build needs a row, though that row may be closed.
    for (const MiniGame* one : MiniGames())
        EXPECT_TRUE(std::ranges::any_of(services::MiniGameRows(), [&](const services::MiniGameRow& row) {
            return row.sceneName == one->scene.name;
        })) << one->scene.name;
}
