// Phones and the game server, through the same code that players use.
#include <gtest/gtest.h>
#include <cstring>

#include <chrono>
#include <filesystem>
#include <thread>

#include "engine/asset/Image.h"
#include "engine/base/Digest.h"
#include "engine/base/Text.h"
#include "game/core/ConstantsType.h"
#include "game/core/Util.h"
#include "game/master/ServerData.h"
#include "game/master/ServerGiftData.h"
#include "game/master/ServerMiniGameMstData.h"
#include "game/master/ServerMstData.h"
#include "game/master/ServerNewsData.h"
#include "game/net/ConnectBinaryObject.h"
#include "game/net/ConnectWebRequestObject.h"
#include "game/net/ResumeConnector.h"
#include "game/net/dialogs/ConnectErrorDialog.h"
#include "game/record/FriendDataManager.h"
#include "game/record/ServerRankingDataManager.h"
#include "game/record/UserLifeData.h"
#include "game/record/UserSaveData.h"
#include "game/ui/UIRootSystem.h"
#include "services/game/HttpFront.h"
#include "tests/harness/ServedWorld.h"
#include "tests/harness/TempFolder.h"

using namespace game;
using Type = ConnectWebRequestObject::ConnectType;
using Code = ConnectWebRequestObject::ResponseCode;

namespace {

// Keeps one request object for one phone and uses it again for each later call. After a call a
// test can therefore read connect->responseCode and errorFlg directly, but what they say is about
// the latest call, not an earlier one.
struct Caller {
    ServedWorld& served;
    int phone = 0;
    Ref<ConnectWebRequestObject> connect{};

    void Start(Type type, const ConnectForm& fields = {}, int32_t retries = 0, float timeOut = 10.0f) {
        served.world.Do(
            [&] {
                if (!connect) connect = ConnectWebRequestObject::CreateObject();
                connect->Init(type);
                connect->SetTypeFormData(fields);
                connect->Connect(false, retries, timeOut);
            },
            phone);
    }
    // The code, or 0 when the call doesn't end within a minute.
    int Call(Type type, const ConnectForm& fields = {}) {
        // Start's defaults mean no retry and ten seconds until the time out, so the sixty seconds
        // below lie far beyond an ordinary end. A call still open after them is one that the game
        // holds back behind a dialog, and TheEndsWithoutAWayBack counts on getting 0 for it.
        Start(type, fields);
        const bool done = served.world.StepUntil([&] { return connect->isDone; }, 60.0f, phone);
        return done ? static_cast<int>(connect->responseCode) : 0;
    }
};

// engine::Replace gives back the new text, so it is stored into the same string here. Hooks can
// then change a reply's body in place.
void Replace(std::string& text, std::string_view what, std::string_view with) {
    text = engine::Replace(text, what, with);
}

}  // namespace

TEST(ServerLink, ANewPhoneGetsItsUserAndAllTables) {
    // Declared before the world, so it is destroyed after it, and it has to outlive both phones:
    // the second one starts from what the first one left here.
    TempFolder folder;
    ServedWorld served({.dataFolder = folder});
    Caller caller{served};
    EXPECT_EQ(caller.Call(Type::RESTORE), 200);
    EXPECT_EQ(caller.Call(Type::BOOT, {{"svflg", "1"}, {"dailyflg", "1"}}), 200);
    served.world.Do([&] {
        EXPECT_EQ(UserSaveData::instance().m_id(), 1001);
        EXPECT_FALSE(UserSaveData::instance().GetTwoName().empty());
        EXPECT_TRUE(UserSaveData::instance().IsSetFirstQuestion());
        EXPECT_GT(ServerMstData::instance().verMst(), 0);
        EXPECT_EQ(ServerMiniGameMstData::instance().GetDataList(true).size(), 34u);
        EXPECT_EQ(UserLifeData::instance().GetHasLifeNum(), 5);
        EXPECT_TRUE(ServerGiftData::instance().HasGift());
        EXPECT_TRUE(ServerNewsData::instance().HasNews());
        EXPECT_EQ(FriendDataManager::instance().GetFriendDataListApplied().size(), 2u);
        EXPECT_EQ(ServerData::Now().Date(), DateTime{served.world.clock().WallTicks()}.Date());
    });
    // The last line of the log belongs to the latest exchange, here BOOT. The tables are already
    // on the phone, so the line must not mention them.
    EXPECT_EQ(served.log.back().find("master-data"), std::string::npos) << served.log.back();

    // The second start.
    served.world.RemovePhone(0);
    served.AddPhone({.dataFolder = folder});
    // A new Caller is needed because the old one holds an object of the removed phone. Both use
    // phone 0, so the new phone has to take the freed place.
    Caller again{served};
    // No RESTORE comes first this time. What BOOT needs to know about the user and the tables has
    // to come out of the folder.
    EXPECT_EQ(again.Call(Type::BOOT), 200);
    EXPECT_EQ(served.log.back().find("mstver 0"), std::string::npos) << served.log.back();
    EXPECT_EQ(served.log.back().find("master-data"), std::string::npos) << served.log.back();
    // The same 34 rows as at the first start, although the log shows no tables in the last
    // exchange.
    served.world.Do([] { EXPECT_EQ(ServerMiniGameMstData::instance().GetDataList(true).size(), 34u); });
}

TEST(ServerLink, TimeOutsAndRetries) {
    ServedWorld served;
    Caller caller{served};
    served.line().SetConnected(false);
    caller.Start(Type::ERROR_LOG, {}, 0, 3.0f);
    // The two waits close in on the time out of 3 seconds: nothing after 2.9, and the end before
    // 3.2. A time out that comes too early fails the first check, one that comes too late the
    // second.
    EXPECT_FALSE(served.world.StepUntil([&] { return caller.connect->isDone; }, 2.9f));
    EXPECT_TRUE(served.world.StepUntil([&] { return caller.connect->isDone; }, 0.3f));
    EXPECT_EQ(caller.connect->responseCode, Code::ERROR_TIME_OUT);
    EXPECT_TRUE(caller.connect->errorFlg);

    // Ten seconds, a second's pause, and the network is back for the second try.
    caller.Start(Type::RESTORE, {}, 1);
    // The first try ends at 10 seconds and the next begins at 11. At 10.5 the call is in its
    // pause, so the second try finds the network there from its beginning, and 2 more seconds are
    // enough for it.
    served.world.Pass(10.5f);
    served.line().SetConnected(true);
    EXPECT_TRUE(served.world.StepUntil([&] { return caller.connect->isDone; }, 2.0f));
    EXPECT_EQ(caller.connect->responseCode, Code::SUCCESS);
}

// Whatever the server sends, the call ends, and what came before the damage stays.
TEST(ServerLink, DamagedRepliesEndTheCall) {
    // A text to look for in the server's real reply, what to put in its place, and the code that
    // the call must then end with.
    struct Row {
        const char *what, *with;
        int code;
    };
    // A date or number that can't be read gives 500, and so does a missing response code. Emptied
    // lists do no harm: their old rows move under the unknown key "x", which keeps the brackets
    // balanced. A code written as text still counts as 200, and an unknown 777 is passed on as it
    // is. Without "system", or with no body at all, the result is -1.
    const Row rows[] = {
        {"\"date\":\"20", "\"date\":\"xx", 500},
        {"\"life_current\":5", "\"life_current\":\"five\"", 500},
        {"\"gift\":[{", "\"gift\":[],\"x\":[{", 200},
        {"\"news_all\":[{", "\"news_all\":[],\"warning\":[],\"trigger_data\":[],\"user_avatar\":[],\"x\":[{",
         200},
        {"\"friend\":[{", "\"friend\":[],\"user_challenge\":[],\"daily\":[],\"user_twoname\":[],\"x\":[{",
         200},
        {"\"response\":200", "\"response\":\"200\"", 200},
        {"\"response\":200", "\"response\":777", 777},
        {"\"response\":200,", "", 500},
        {"\"system\"", "\"sistem\"", -1},
        {"{", "", -1},
    };
    ServedWorld served;
    Caller caller{served};
    caller.Call(Type::RESTORE);
    for (const Row& row : rows) {
        served.onReply = [&](const engine::HttpRequest&, engine::HttpReply& reply) {
            const std::size_t at = reply.body.find(row.what);
            // Keeps a row from passing without having damaged anything, should the server's
            // wording change. The assertion leaves just this lambda, so the call itself goes on
            // with the untouched reply.
            ASSERT_NE(at, std::string::npos) << row.what;
            // The row with the single brace is a special case: it empties the whole body instead
            // of taking out one character.
            if (std::string_view(row.what) == "{") {
                reply.body.clear();
            } else {
                reply.body.replace(at, std::string_view(row.what).size(), row.with);
            }
        };
        EXPECT_EQ(caller.Call(Type::BOOT), row.code) << row.what << " -> " << row.with;
        // Even 777, which is read without trouble, raises the flag. In this table 200 alone leaves
        // it down.
        EXPECT_EQ(caller.connect->errorFlg, row.code != 200);
    }
    // A reader that goes one call deeper for each bracket would have to go 50,000 deep here. Which
    // code comes out doesn't matter; the check after it asks only that the call ends.
    served.onReply = [](const engine::HttpRequest&, engine::HttpReply& reply) {
        reply.body += std::string(50'000, '[');
    };
    EXPECT_NE(caller.Call(Type::BOOT), 0);
    // The phone reports 500, neither the 503 itself nor the -1 that an emptied body gave above. A
    // bad status is therefore told apart from a good one with nothing in it.
    served.onReply = [](const engine::HttpRequest&, engine::HttpReply& reply) { reply = {503, "", "", {}}; };
    EXPECT_EQ(caller.Call(Type::BOOT), 500);
}

// An emptied table doesn't make the call fail, but the version must stay 0. If the phone kept the
// new version, it would claim tables that it doesn't have. With 0 kept, the next undamaged BOOT
// brings the version up.
TEST(ServerLink, ADamagedTableDoesNotSettle) {
    ServedWorld served;
    Caller caller{served};
    served.onReply = [](const engine::HttpRequest&, engine::HttpReply& reply) {
        Replace(reply.body, "\"mst_newspaper\":[", "\"mst_newspaper\":[],\"x\":[");
    };
    EXPECT_EQ(caller.Call(Type::RESTORE), 200);
    served.world.Do([&] { EXPECT_EQ(ServerMstData::instance().verMst(), 0); });
    served.onReply = nullptr;
    EXPECT_EQ(caller.Call(Type::BOOT), 200);
    served.world.Do([&] { EXPECT_GT(ServerMstData::instance().verMst(), 0); });
}

TEST(ServerLink, TheEndsWithoutAWayBack) {
    struct Row {
        const char *setting, *value, *dialog;
    };
    // The first three rows are brought about by a setting on the server. The last has an empty
    // setting, which tells the loop to rewrite the response code in the reply instead.
    const Row rows[] = {
        {"maintenance", "1", "MaintenanceDialog"},
        {"force_update", "1", "ForceUpdateAppDialog"},
        {"ban", "502", "BanDialog"},
        {"", "", "SystemConnectErrorDialg"},
    };
    for (const Row& row : rows) {
        // Each row gets its own world, since a setting made for one row would still hold on the
        // server in the next.
        ServedWorld served;
        Caller caller{served};
        // Done before the setting is made, so the phone has its user by the time BOOT meets the
        // closed door.
        caller.Call(Type::RESTORE);
        if (*row.setting) served.server.SetSetting(row.setting, row.value);
        served.onReply = [&](const engine::HttpRequest&, engine::HttpReply& reply) {
            if (!*row.setting) Replace(reply.body, "\"response\":200", "\"response\":210");
            // In DamagedRepliesEndTheCall the same damage ended BOOT with 500. Here the dialog has
            // to win over it.
            Replace(reply.body, "\"date\":\"20", "\"date\":\"xx");  // damage elsewhere doesn't hide it
        };
        // 0 means that the call was still open after a minute: these dialogs keep it from ever
        // reporting back to its caller in that time.
        EXPECT_EQ(caller.Call(Type::BOOT), 0) << row.dialog;
        served.world.Do([&] {
            for (const Row& other : rows) {
                const GameObject* dialog = UIRootSystem::instance()->PanelTransform()->Find(other.dialog);
                // Find gives null for a dialog that isn't there, which counts as not shown.
                // Comparing the addresses of the rows makes sure that the expected dialog is up
                // and that none of the other three is.
                EXPECT_EQ(dialog && dialog->IsActive(), &other == &row) << row.dialog << " " << other.dialog;
            }
        });
    }
}

TEST(ServerLink, ThePlayerCanTryAgain) {
    ServedWorld served;
    Caller caller{served};
    Ref<ConnectErrorDialog> dialog;
    served.line().SetConnected(false);
    served.world.Do([&] {
        caller.connect = ConnectWebRequestObject::CreateObject();
        dialog = Util::CreateObject<ConnectErrorDialog>(UIRootSystem::instance()->PanelTransform(), "Dialog",
                                                        false);
        dialog->Init();
        // The dialog is handed over before Connect. With it and true as the first argument, the
        // call asks the player after its last try instead of ending with a time out.
        caller.connect->SetConnectErrorDialog(dialog.get());
        caller.connect->Init(Type::RESTORE);
        caller.connect->Connect(true, 1, 10.0f);
    });
    // Two tries of ten seconds with a pause between them, then the question.
    EXPECT_FALSE(served.world.StepUntil([&] { return dialog->showFlg; }, 20.5f));
    // 10 seconds, 1 of pause and 10 again make 21. The question isn't there at 20.5 and must have
    // come by 22.
    EXPECT_TRUE(served.world.StepUntil([&] { return dialog->showFlg; }, 1.5f));
    EXPECT_EQ(dialog->GetMessage(), "タイムアウトしました");
    served.world.Do([&] { dialog->OnClickButtonRetry(); });
    EXPECT_TRUE(served.world.StepUntil([&] { return dialog->showFlg; }, 12.0f));  // asked again at once
    served.line().SetConnected(true);
    served.world.Pass(1.0f);
    served.world.Do([&] { dialog->OnClickButtonRetry(); });
    EXPECT_TRUE(served.world.StepUntil([&] { return caller.connect->isDone; }, 2.0f));
    // The time outs before the successful try must leave no error behind.
    EXPECT_FALSE(caller.connect->errorFlg);
}

TEST(ServerLink, RankingsAreKeptByWhatWasAsked) {
    using Rankings = ServerRankingDataManager;
    ServedWorld served;
    Caller caller{served};
    caller.Call(Type::RESTORE);
    caller.Call(Type::BOOT);
    const int32_t season = 202401;
    // The date and the season asked for belong together, so change them together. The clock is
    // moved before RESUME and the rankings are requested.
    served.world.clock().SetWall(DateTime::Of(2024, 1, 15).ticks);
    caller.Call(Type::RESUME);
    EXPECT_EQ(caller.Call(Type::GET_RANKING,
                          {{"rtype", 4}, {"stype", 11}, {"vtype", 1}, {"rnum", 5}, {"seasonid", season}}),
              200);
    EXPECT_EQ(caller.Call(Type::GET_RANKING,
                          {{"rtype", 42}, {"stype", 11}, {"vtype", 1}, {"rnum", 5}, {"seasonid", season}}),
              200);
    served.world.Do([&] {
        const Rankings& rankings = Rankings::instance();
        // The key joins rtype, stype, vtype and rnum in this order, and the season isn't part of
        // it. Asking with rnum 5 gives five rows.
        EXPECT_EQ(rankings.GetPlayerDatas("4_11_1_5").size(), 5u);
        // The two requests differ in rtype alone. The answer for 42 must be found under its own
        // key and not under that of 4.
        EXPECT_TRUE(rankings.GetPleasureDatas("4_11_1_5").empty());
        EXPECT_FALSE(rankings.GetPleasureDatas("42_11_1_5").empty());
        // The phone's own user has an entry under this key even without a place in the ranking,
        // which is what -1 shows.
        EXPECT_EQ(rankings.GetPlayerData("4_11_1_5", 1001)->m_rank, -1);
    });
}

TEST(ServerLink, ResumeAsksTenMinutesAfterTheLastExchange) {
    ServedWorld served;
    Caller caller{served};
    caller.Call(Type::RESTORE);
    // The time passes on the clock alone, with no frames between Pause and Resume, as for a game
    // in the background. The 30 steps afterwards give a request time to reach the log.
    const auto comeBackAfter = [&](double seconds) {
        served.world.phone().Pause();
        served.world.Step(2);
        served.world.clock().Pass(seconds);
        served.world.phone().Resume();
        served.world.Step(30);
    };
    // Turns the asking on and sets the moment from which the ten minutes count.
    served.world.Do([] {
        ResumeConnector::instance()->SetConnectingFlg(true);
        ResumeConnector::instance()->UpdateConnectTime();
    });
    const std::size_t before = served.log.size();
    comeBackAfter(9 * 60);
    EXPECT_EQ(served.log.size(), before);
    // 9 and 2 minutes make 11 since the last exchange, so now one request goes out. Coming back
    // after the 9 didn't start the count anew.
    comeBackAfter(2 * 60);
    EXPECT_EQ(served.log.size(), before + 1);
    // This time the count began with the request just made, so 2 minutes are too few.
    comeBackAfter(2 * 60);
    EXPECT_EQ(served.log.size(), before + 1);
    served.world.Do([] { ResumeConnector::instance()->SetConnectingFlg(false); });
    // With the flag down even an hour brings no request.
    comeBackAfter(60 * 60);
    EXPECT_EQ(served.log.size(), before + 1);
}

TEST(ServerLink, Icons) {
    ServedWorld served;
    Caller caller{served};
    caller.Call(Type::RESTORE);
    Ref<ConnectBinaryObject> icons;
    const auto ask = [&](int32_t user) {
        served.world.Do([&] {
            if (!icons) icons = ConnectBinaryObject::CreateObject();
            icons->DontSetIconDataManager = true;
            icons->Init(ConnectBinaryObject::ConnectType::GET_ICON);
            icons->SetTypeFormData("targetid", user);
            icons->SetTypeFormData("iconver", -1);
            icons->Connect(0);
        });
        EXPECT_TRUE(served.world.StepUntil([&] { return icons->isDone; }, 20.0f));
    };
    ask(104);
    EXPECT_FALSE(icons->errorFlg);
    EXPECT_EQ(icons->IconState, ConstantsType::IconState::OK);
    EXPECT_EQ(icons->IconVer, 1);
    EXPECT_TRUE(DecodePng(icons->BinaryData));
    // A user without a picture is no error. The same object held the picture of 104 just before,
    // so the empty data also shows that a new call drops what the last one brought.
    ask(424242);
    EXPECT_FALSE(icons->errorFlg);
    EXPECT_TRUE(icons->BinaryData.empty());

    // Cut anywhere, or with sizes that lie, a reply ends the call and gives no picture.
    struct Row {
        // Must be a std::string made from s literals. The bodies contain zero bytes, and a plain
        // literal would be cut at the first of them.
        std::string body;
        bool error;
    };
    using namespace std::string_literals;
    const Row rows[] = {
        {"\xc8"s, true},
        {"\xc8\0"s, false},
        {"\xc8\0\1"s, true},
        {"\xc8\0\1\0\0\0\0"s, false},
        {"\xc8\0\1\xff\xff\xff\x7f\n"s, true},
        {"\xc8\0\1\x08\0\0\0\n\1\xff\0\0\0ab"s, true},
        {"\xc8\0\1\x08\0\0\0\n\1\0\0\0\0ab"s, false},
        {"\x84\3\0"s, false},  // maintenance
        {"\x09\3"s, true},     // no code at all
    };
    for (const Row& row : rows) {
        served.onReply = [&](const engine::HttpRequest&, engine::HttpReply& reply) { reply.body = row.body; };
        // User 104 does have a picture, as shown above, so when none arrives it is because of the
        // replaced body.
        ask(104);
        EXPECT_EQ(icons->errorFlg, row.error) << ToHex(AsBytes(row.body));
        EXPECT_TRUE(icons->BinaryData.empty());
    }
}

// The same over a real connection, with the time of the world outside.
TEST(ServerLink, BootsOverTheNetwork) {
    services::GameServer server({});
    server.SetSetting("finished_users", "1");
    services::HttpFrontOptions options;
    // Port 0 lets the system choose a free one. The number is known once TakePort has succeeded,
    // which is why the phone's address is put together after it.
    options.port = 0;
    // The handler refers to the server, so the server is declared first and outlives the front.
    services::HttpFront front(options, [&](const engine::HttpRequest& request, std::string_view from) {
        return server.Answer(request, from);
    });
    ASSERT_TRUE(front.TakePort());
    front.Open();
    engine::PhoneOptions phone;
    phone.settings["server"] = "http://127.0.0.1:" + std::to_string(front.Port());
    World world(phone);
    Ref<ConnectWebRequestObject> connect;
    for (const Type type : {Type::RESTORE, Type::BOOT}) {
        world.Do([&] {
            if (!connect) connect = ConnectWebRequestObject::CreateObject();
            connect->Init(type);
            connect->Connect(false);
        });
        // The answer comes in real time, so the loop sleeps a millisecond at a time and steps the
        // world every sixteenth round, close to 60 frames a second. Stepping without sleeping
        // would let the phone's time run ahead of the network. After 5000 rounds it gives up, and
        // the check below fails.
        for (int wait = 0; wait < 5000 && !connect->isDone; ++wait) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            if (wait % 16 == 0) world.Step();
        }
        EXPECT_EQ(connect->responseCode, Code::SUCCESS);
    }
    world.Do([] { EXPECT_EQ(UserSaveData::instance().m_id(), 1001); });
}
