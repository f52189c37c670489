// The daily check with five small games: a day is played to its end whatever happens, and the calendar keeps
// it.
#include <gtest/gtest.h>

#include "engine/base/Text.h"
#include "engine/kernel/Time.h"
#include "game/check/CheckCalendarDay.h"
#include "game/check/CheckChickenController.h"
#include "game/check/CheckChickenDialogs.h"
#include "game/core/ConstantsSceneName.h"
#include "game/core/MyJsonObject.h"
#include "game/master/ServerAssetBundleData.h"
#include "game/master/ServerData.h"
#include "services/game/master/MasterTables.h"
#include "tests/harness/MatchWorld.h"
#include "tests/harness/TestGame.h"

using namespace engine;
using namespace game;

namespace {

using State = CheckChickenController::State;
using Day = ServerUserCheckZodadoData::Data;

// Puts a table of just these games in place of the phone's own. Odd ids play TestGame1 and even
// ones TestGame2, so a day mixes the two scenes.
void KnowGames(const std::vector<int32_t>& ids) {
    std::vector<std::string> rows;
    for (int32_t id : ids)
        rows.push_back(TestGame::MasterRow(id, id % 2 ? "TestGame1" : "TestGame2", "test"));
    MyJsonObject table("[" + Join(rows, ",") + "]");
    ServerMiniGameMstData::instance().ReadResponse(&table);
}

// The cool flag is worked out from the score as in the game, so a test gives only scores. Fewer
// than five of them make a day that was cut off.
void AddDay(DateTime date, const std::vector<int32_t>& scores) {
    auto day = std::make_shared<Day>();
    day->m_dateTime = date;
    for (int32_t score : scores) {
        ServerUserCheckZodadoData::GameData game(1);
        game.m_score = score;
        game.m_flgCool = IsCoolScore(score);
        day->AddMiniGameData(game);
    }
    ServerUserCheckZodadoData::instance().SetData(day);
}

// Every id is followed by a space, so comparing the beginning with "1 2 4 8 " cannot take an 80
// for an 8.
std::string Ids(const CheckGames& games) {
    std::string ids;
    for (const auto& game : games) ids += ToText(game->m_id) + " ";
    return ids;
}

// Plays the daily check on a single phone. The helpers read the day from ServerUserCheckZodadoData
// by the server's date, so they follow the clock when a test moves it.
class CheckTest : public testing::Test {
protected:
    // The games and the type have to be set before the scene is loaded, as the scene starts from
    // them.
    void Enter(CheckChickenController::InitType type = CheckChickenController::InitType::TODAY) {
        Do([type] {
            KnowGames({1, 2, 3, 4, 8, 14});
            *CheckChickenController::initType = type;
            Scenes::Load(ConstantsSceneName::CHECKCHICKEN);
        });
    }
    void Do(const std::function<void()>& work) { match.world().Do(work); }
    // Asks for the state and the number of games together, because the state alone comes back with
    // every game. A day without an entry counts as 0 games, and a scene that is not there yet just
    // means more waiting.
    bool WaitFor(State state, int32_t games, float seconds = 120.0f) {
        return match.world().StepUntil(
            [=] {
                auto* scene = BaseSceneController::GetSceneController<CheckChickenController>();
                const auto day = ServerUserCheckZodadoData::instance().GetData(ServerData::Now());
                return scene && scene->GetState() == state && (day ? day->GetGameIndex() : 0) == games;
            },
            seconds);
    }
    // Moves the server's clock to the same time on the next day while the scene stays open, then
    // starts from the given button. It is done when the new date has an entry. The offset remains
    // until a test puts it back.
    void StartNextMorning(std::string_view button) {
        match.world().Pass(3.0f);
        DateTime morning;
        Do([&] {
            morning = ServerData::Now().AddDays(1);
            Time::SetServerOffset(morning.ticks - Time::WallTicks());
        });
        ASSERT_TRUE(match.world().Tap(button));
        match.world().Pass(1.0f);
        ASSERT_TRUE(match.world().Tap("Dialog GameStart/start"));
        EXPECT_TRUE(match.world().StepUntil(
            [&] { return ServerUserCheckZodadoData::instance().GetData(morning) != nullptr; }, 60.0f));
    }
    // Needs an entry for today, because the pointer is used without a check.
    bool IsSent() {
        return match.Ask<bool>(0, false, [] {
            return ServerUserCheckZodadoData::instance().GetData(ServerData::Now())->m_flgSendConnected;
        });
    }
    // A game without points is marked with ":0", so a list like "1 2 4:0 " shows which game was
    // lost. Today's entry must exist here as well.
    std::string Played() {
        std::string text;
        Do([&] {
            const auto day = ServerUserCheckZodadoData::instance().GetData(ServerData::Now());
            for (const auto& game : day->m_gameDatas)
                text += ToText(game.m_minigaeId) + (game.m_score > 0 ? " " : ":0 ");
        });
        return text;
    }

    MatchWorld match{1};
};

}  // namespace

// Kills the phone during the third game, lets the day end while its result is refused, and then
// plays the day again, at first without a connection.
TEST_F(CheckTest, ADayThatIsCutOffGoesOnWithTheNextGameAndCanBePlayedAgain) {
    Enter();
    // A game is entered when it starts, so 3 means that the third is running. After the restart it
    // is not repeated: it stays with 0 points, and the fourth comes next.
    ASSERT_TRUE(WaitFor(State::START_GAME, 3));
    match.served.Kill(0);
    match.served.Restart(0);
    match.LogIn(0);
    // The day can be finished but not delivered, which is why IsSent is false below although all
    // five games are played.
    match.served.onReply = [](const HttpRequest& request, HttpReply& reply) {
        if (request.url.find("daily/result") != std::string::npos) reply.status = 500;
    };
    Enter();
    ASSERT_TRUE(WaitFor(State::VIEW_TODAY, 5));
    EXPECT_EQ(Played(), "1 2 4:0 8 14 ");
    match.world().Pass(3.0f);
    EXPECT_FALSE(IsSent());
    Do([] { EXPECT_EQ(Scenes::All().size(), 1u); });  // every game is put away

    ASSERT_TRUE(match.world().Tap("Button Retry"));
    match.world().Pass(0.6f);
    // The confirmed retry needs the server. Without a connection it must end in a message and
    // leave the old day alone.
    match.served.line().SetConnected(false);
    ASSERT_TRUE(match.world().Tap("Retry Confirm Dialog/retry"));
    match.world().Pass(30.0f);
    match.served.line().SetConnected(true);
    // Lifted before the second retry, so that the result of the repeated day is accepted.
    match.served.onReply = nullptr;
    ASSERT_TRUE(match.world().Tap("MessageDialog"));  // it has failed, and can be tried again
    match.world().Pass(0.6f);
    ASSERT_TRUE(match.world().Tap("Retry Confirm Dialog/retry"));
    // Waiting for the first game proves that the day has begun anew. Without this line the wait
    // below could be satisfied by the old result, which also has five games.
    ASSERT_TRUE(WaitFor(State::START_GAME, 1));
    ASSERT_TRUE(WaitFor(State::VIEW_TODAY, 5));
    match.world().Pass(3.0f);
    EXPECT_EQ(Played(), "1 2 4 8 14 ");
    EXPECT_TRUE(IsSent());
}

// Alone and without a room, which no match is. Nobody touches the screen.
TEST_F(CheckTest, EveryOpenGameComesToItsEnd) {
    std::vector<std::string> open;
    for (const services::MiniGameRow& row : services::MiniGameRows())
        if (row.open) open.push_back(TestGame::MasterRow(row.id, row.sceneName, row.title));
    int32_t games = 0;
    // A day holds at most five games, so the open ones are taken in portions: 12 of them would
    // make days of 5, 5 and 2.
    for (size_t first = 0; first < open.size(); first += 5) {
        const std::vector<std::string> some(
            open.begin() + static_cast<int64_t>(first),
            open.begin() + static_cast<int64_t>(std::min(first + 5, open.size())));
        games = static_cast<int32_t>(some.size());
        Do([&] {
            MyJsonObject table("[" + Join(some, ",") + "]");
            ServerMiniGameMstData::instance().ReadResponse(&table);
            // Forgets the portion before, or the day would count as already played.
            ServerUserCheckZodadoData::instance().Clear();
            *CheckChickenController::initType = CheckChickenController::InitType::TODAY;
            Scenes::Load(ConstantsSceneName::CHECKCHICKEN);
        });
        match.world().Pass(1.0f);
        // Far more time than usual, since nobody plays and each game has to run out by itself.
        EXPECT_TRUE(WaitFor(State::VIEW_TODAY, games, 600.0f)) << Played();
    }
}

TEST_F(CheckTest, ACalendarLeftOpenOvernightStartsTheNewDayAndIsThereAgainAfterIt) {
    Enter(CheckChickenController::InitType::CALENDER);
    ASSERT_TRUE(WaitFor(State::VIEW_CALENDAR, 0));
    StartNextMorning("Button Today");
    match.world().Pass(60.0f);
    ASSERT_TRUE(match.world().Tap("Button Menu"));
    ASSERT_TRUE(match.world().WaitForScene(ConstantsSceneName::MENU));
    // Loaded without Enter, so the test does not set the type again. The calendar with its record
    // button must come up by itself.
    Do([] { Scenes::Load(ConstantsSceneName::CHECKCHICKEN); });
    match.world().Pass(3.0f);
    EXPECT_TRUE(match.world().Tap("Button Record"));
}

TEST_F(CheckTest, AResultLeftOpenOvernightStaysAndTheNewDayStarts) {
    Enter();
    ASSERT_TRUE(WaitFor(State::VIEW_TODAY, 5));
    const std::string played = Played();
    StartNextMorning("Button Retry");
    // Back to the first day, because Played reads the entry of the current date. The new day must
    // not have touched it.
    Do([] { Time::SetServerOffset(0); });
    EXPECT_EQ(Played(), played);
}

// Ties game 1 to a pack that is offered but cannot be fetched, so the day fails before its first
// game.
TEST_F(CheckTest, AGameThatDoesNotArriveLeadsBackToTheMenu) {
    Do([] {
        const MyJsonObject packs(R"([{"id":1,"assetbundle_type":3,"asset_name":"pack"}])");
        // Without this link the pack would belong to no game and would not be needed.
        const MyJsonObject links(R"([{"id":1,"minigame_id":1,"assetbundle_id":1}])");
        const MyJsonObject offers(R"({"ver_res":7,"list":[{"name":"packs/1/pack","size":100}]})");
        ServerAssetBundleData& catalogue = ServerAssetBundleData::instance();
        catalogue.ReadResponseMstAssetBundle(&packs);
        catalogue.ReadResponseMstAssetBundleMiniGame(&links);
        catalogue.ReadResponseResourse(&offers);
    });
    Enter();
    match.world().Pass(10.0f);
    EXPECT_EQ(match.world().Find("PanelSystem/Loading"), nullptr);  // it would stand on the message
    ASSERT_TRUE(match.world().Tap("Dialog ConnectError/quit"));
    EXPECT_TRUE(match.world().WaitForScene(ConstantsSceneName::MENU));
    // No entry may be left, otherwise the day would count as begun although nothing was played.
    Do([] { EXPECT_EQ(ServerUserCheckZodadoData::instance().GetData(ServerData::Now()), nullptr); });
}

TEST_F(CheckTest, TheMonthCanBeTurnedOverItsRecord) {
    // The dialog's message names the month it shows, so comparing it before and after an arrow
    // tells whether the month was turned.
    const auto title = [this] {
        return match.Ask<std::string>(0, {}, [] {
            GameObject* dialog = Scenes::FindObject("UI Root/PanelSystem/Dialog Record");
            return dialog->GetComponent<CheckChickenRecordDialog>()->GetMessage();
        });
    };
    Enter(CheckChickenController::InitType::CALENDER);
    ASSERT_TRUE(WaitFor(State::VIEW_CALENDAR, 0));
    match.world().Pass(2.0f);
    ASSERT_TRUE(match.world().Tap("Button Record"));
    match.world().Pass(1.0f);
    const std::string month = title();
    ASSERT_TRUE(match.world().Tap("Arrow L"));
    match.world().Pass(1.0f);
    EXPECT_NE(title(), month);
    ASSERT_TRUE(match.world().Tap("Dialog Record/close"));
    match.world().Pass(1.0f);
    // With the record closed the arrows must work on the calendar itself.
    ASSERT_TRUE(match.world().Tap("Arrow R"));
    match.world().Pass(1.0f);
    ASSERT_TRUE(match.world().Tap("Button Back"));
    EXPECT_TRUE(match.world().WaitForScene(ConstantsSceneName::MENU));
}

// The games depend on the date and the table alone, so every phone comes to the same choice
// without asking.
TEST_F(CheckTest, EverybodyPlaysTheSameGamesOnADay) {
    Do([] {
        const DateTime day = DateTime::Of(2026, 12, 18);
        KnowGames({1, 2, 4, 5, 6, 7, 8, 9, 10});
        const std::string games = Ids(ChooseCheckGames(day, false));
        // Moves the phone's random numbers on between two equal questions. A choice that drew from
        // them would now come out differently.
        Phone::Current().GameRandom().Next();
        EXPECT_EQ(Ids(ChooseCheckGames(day, false)), games);
        EXPECT_NE(Ids(ChooseCheckGames(day.AddDays(1), false)), games);
        EXPECT_TRUE(Ids(ChooseCheckGames(day, true)).starts_with("1 2 4 8 "));
        EXPECT_TRUE(CanPlayCheck());
        // Four known games are all chosen, but that is one too few for a day, so the check cannot
        // be played.
        KnowGames({1, 2, 8, 4});
        EXPECT_EQ(ChooseCheckGames(day, false).size(), 4u);
        EXPECT_FALSE(CanPlayCheck());
    });
}

TEST_F(CheckTest, AMonthCountsItsWholeDays) {
    using Values = CheckChickenRecordDialog::Values;
    Do([] {
        const DateTime month = DateTime::Of(2024, 2, 10);
        EXPECT_EQ(CheckChickenRecordDialog::ValuesOf(month), Values());
        AddDay(DateTime::Of(2024, 2, 1), {1, 0, 0, 0, 0});
        AddDay(DateTime::Of(2024, 2, 29), {1, 1, 1, 1, 0});
        AddDay(DateTime::Of(2024, 2, 3), {900, 900});  // cut off
        AddDay(DateTime::Of(2024, 3, 1), {7, 7, 7, 7, 7});
        // Only the 1st and the 29th have all five games. They hold 1 and 4 games with points,
        // together 5, the most being 4 and the least 1. The high scores of the unfinished 3rd and
        // of March do not count.
        EXPECT_EQ(CheckChickenRecordDialog::ValuesOf(month), (Values{2, 5, 2, 4, 1}));
    });
}

TEST_F(CheckTest, TheCalendarHoldsMonthsOfFourToSixWeeks) {
    struct Row {
        DateTime today;
        int32_t back, cells;
    };
    // Whole weeks are filled with days of the neighbouring months. May 2021 has 6 days before its
    // 1st, and 6 + 31 = 37 needs 42 cells, while April has 4, and 4 + 30 = 34 needs 35.
    const Row ROWS[] = {
        {DateTime::Of(2015, 2, 28), 0, 28},   // begins on a Sunday
        {DateTime::Of(2021, 5, 31), 0, 42},   // begins on a Saturday
        {DateTime::Of(2021, 5, 31), 1, 35},   // the 31st of April is its last day
        {DateTime::Of(2021, 5, 31), 99, 35},  // June 2020: there it ends
    };
    Do([&] {
        GameObject* panel = World::MakePanel();
        for (const Row& row : ROWS) {
            auto* calendar = Util::CreateObject<CheckChickenCalendarViewer>(panel, "Calendar");
            calendar->Init(row.today);
            // A step of 1 goes one month back. With 99 steps the calendar must stop at its first
            // month instead of running on.
            for (int32_t i = 0; i < row.back; ++i) calendar->ChangeSelectMonth(1);
            int32_t filled = 0;
            for (auto* day :
                 calendar->gameObject().GetComponentsBelow<CheckChickenCalendarViewer::ContainerDay>())
                filled += day->HasDate();
            EXPECT_EQ(filled, row.cells) << calendar->GetSelectDate().Format("yyyy-MM");
        }
    });
}
