/*
 * Calls GameServer::Answer() directly and checks what comes back, code by code. TestServer holds a
 * server with its clock and log, and time there moves only when a test passes it. A Caller plays
 * one phone: Call() posts the common fields with the test's own, keeps the reply and takes over
 * the table versions in it, so each call builds on the ones before. Int() and Text() then read
 * from the last reply by path. Tests that look into the database or start the server again give it
 * a TempFolder.
 */
#include "services/game/GameServer.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <future>
#include <set>

#include "engine/asset/Image.h"
#include "engine/base/Bytes.h"
#include "engine/base/DateTime.h"
#include "engine/base/Digest.h"
#include "engine/base/MessagePack.h"
#include "engine/base/Text.h"
#include "engine/net/HttpForm.h"
#include "game/core/MyJsonObject.h"
#include "services/base/Database.h"
#include "services/game/FacePainter.h"
#include "tests/harness/Limit.h"
#include "tests/harness/TempFolder.h"

using engine::FormField;
using game::MyJsonObject;
using services::GameServer;

namespace {

// The clock and the log stand before the server, as it takes the one and writes to the other; they
// are made first and destroyed last. The logger holds `this`, so the object has to stay where it
// was made. Time starts at noon on 10 January 2024, and the dates in the tests rest on that.
struct TestServer {
    std::shared_ptr<engine::SteppedClock> clock =
        std::make_shared<engine::SteppedClock>(engine::DateTime::Of(2024, 1, 10, 12).ticks);
    std::vector<std::string> log;
    GameServer server;

    explicit TestServer(std::string folder = {})
        : server({std::move(folder), clock, [this](const std::string& line) { log.push_back(line); }}) {
        // A test that wants it otherwise sets it to 0 before its first call.
        server.SetSetting("finished_users", "1");
    }
};

// A phone as the server sees it, holding the newest tables.
struct Caller {
    // Only referred to, so the TestServer has to outlive its Callers.
    TestServer& world;
    std::string device;
    int user = 0;
    // Callers share this address unless a test gives them another, which matters where wrong
    // guesses are counted.
    std::string from = "10.0.0.1";
    // With these versions the first reply brings the tables, and Call() raises them to what it
    // got.
    int mstver = 0, resver = 0, cver = 5;
    MyJsonObject reply{};
    std::string text{};

    // Returns the code from "system/response" in the body, which is not the HTTP status: a refused
    // call has status 200 too. Both `text` and `reply` are replaced, so whatever a test needs from
    // an earlier reply has to be copied before the next call.
    int Call(const std::string& path, std::vector<FormField> own = {}) {
        std::vector<FormField> fields = {{"userid", std::to_string(user)},
                                         {"appid", device},
                                         {"cver", std::to_string(cver)},
                                         {"mstver", std::to_string(mstver)},
                                         {"resver", std::to_string(resver)}};
        fields.insert(fields.end(), own.begin(), own.end());
        engine::FormBody form = engine::EncodeForm(fields);
        engine::HttpRequest request{
            "http://home:8480/index.php/" + path, true, form.contentType, form.body, {}};
        text = world.server.Answer(request, from).body;
        reply = MyJsonObject(text);
        // A part that the reply leaves out keeps its old version.
        if (const MyJsonObject* define = reply["define"]) cver = define->GetFieldInt("ver_def");
        if (const MyJsonObject* tables = reply["mst_data"]) mstver = tables->GetFieldInt("ver_mst");
        if (const MyJsonObject* packs = reply["resource"]) resver = packs->GetFieldInt("ver_res");
        return reply["system"]->GetFieldInt("response");
    }
    void Create(const std::string& name) {
        // ASSERT_EQ leaves only Create() when it fails: the test goes on, and `user` stays what it
        // was.
        ASSERT_EQ(Call("create/top", {{"name", name}}), 200);
        user = Int("user_data/id");
    }
    // "user_data/id"; a number in the path is a place in a list.
    const MyJsonObject* Find(std::string_view path) const {
        const MyJsonObject* node = &reply;
        for (const std::string& step : engine::Split(path, "/")) {
            const auto place = engine::ParseInt(step);
            // A number is a place only in a list; in an object it is the name of a field, like the
            // "1" in "ol".
            if (place && node->type == MyJsonObject::Type::ARRAY) {
                node = *place < node->GetSize() ? &(*node)[*place] : nullptr;
            } else {
                node = node->GetField(step);
            }
            if (!node) return nullptr;
        }
        return node;
    }
    // Reads a number whether it was sent bare or as a string. -99 stands for a missing field as
    // well as for text that is no number, and so stays apart from the -1 that the ranking gives as
    // a rank.
    int Int(std::string_view path) const {
        const MyJsonObject* node = Find(path);
        return node ? engine::ParseInt(node->type == MyJsonObject::Type::STRING ? node->str : node->print())
                          .value_or(-99)
                    : -99;
    }
    std::string Text(std::string_view path) const {
        const MyJsonObject* node = Find(path);
        // Tells a missing field from an empty one.
        return node ? node->str : "(none)";
    }
};

}  // namespace

TEST(GameServer, NewPhoneGetsEverythingOnceAndOnlyOnce) {
    TestServer world;
    world.server.SetSetting("finished_users", "0");
    Caller phone{world, "phone-a"};
    // The code is 201 as long as the phone has no user, but the tables come all the same.
    EXPECT_EQ(phone.Call("restore"), 201);
    EXPECT_TRUE(phone.Find("define") && phone.Find("mst_data") && phone.Find("resource"));
    EXPECT_EQ(phone.Text("system/date"), "2024-01-10 12:00:00");
    EXPECT_NE(phone.cver, 5);
    EXPECT_GT(phone.mstver, 0);
    EXPECT_GT(phone.resver, 0);
    EXPECT_EQ(phone.Call("boot/top"), 201);
    // The second call already names the versions taken from the first reply, so there is nothing
    // left to send.
    EXPECT_FALSE(phone.Find("define") || phone.Find("mst_data") || phone.Find("resource"));
    EXPECT_EQ(world.log.back().find("master-data"), std::string::npos);

    // A new month brings a new season to all.
    const int january = phone.mstver;
    // Thirty days lead from 10 January to 9 February.
    world.clock->Pass(30 * 86400);
    phone.Call("boot/top");
    EXPECT_NE(phone.mstver, january);
}

TEST(GameServer, AnswersStayWithinWhatPhonesCanRead) {
    TestServer world;
    Caller phone{world, "phone-a"};
    phone.Call("restore");
    // After "restore" the user's number is here and not in "user_data/id".
    phone.user = phone.Int("restore/user_id");
    phone.Call("system/save", {{"savedata", R"({"ol":{"1":1,"7":"2018-04-30"},"mg":{"3":{"1":3}}})"}});
    // Back to 0, so that the reply carries all the tables and the searches below have much to look
    // through.
    phone.mstver = phone.cver = phone.resver = 0;
    EXPECT_EQ(phone.Call("boot/top", {{"svflg", "1"}, {"dailyflg", "1"}}), 200);
    EXPECT_EQ(phone.text.find("null"), std::string::npos);
    EXPECT_EQ(phone.text.find("[]"), std::string::npos);
    EXPECT_EQ(phone.text.find("{}"), std::string::npos);
    EXPECT_EQ(phone.text.find("\\u"), std::string::npos);
    EXPECT_EQ(phone.text.find(", \""), std::string::npos);
    const std::string records = phone.Text("user_data/savedata");
    // The records travel as a string inside the JSON, with their quotes escaped. Without the
    // backslashes they must be what was saved, character for character.
    EXPECT_EQ(engine::Replace(records, "\\", ""), R"({"ol":{"1":1,"7":"2018-04-30"},"mg":{"3":{"1":3}}})");
}

TEST(GameServer, NamesAreChecked) {
    struct Row {
        std::string name;
        int code;
    };
    TestServer world;
    world.server.SetSetting("finished_users", "0");
    Caller phone{world, "phone-a"};
    // 202 is for names of nothing but blanks, the wide one included, 203 for too long ones and 204
    // for characters that are refused, broken UTF-8 among them. The lengths fit a limit of six
    // UTF-16 units: three emoji are six and pass, while one more letter makes seven, as many as
    // "1234567" has.
    for (const Row& row : std::vector<Row>{{"", 202},
                                           {"　 ", 202},
                                           {"1234567", 203},
                                           {"😀😀😀a", 203},
                                           {"a\"b", 204},
                                           {"a\\n", 204},
                                           {"[b]", 204},
                                           {"a\nb", 204},
                                           {"\xff\xfe", 204},
                                           {"😀😀😀", 200},
                                           {"';--", 200},
                                           {"ズズベル", 200}}) {
        EXPECT_EQ(phone.Call("create/top", {{"name", row.name}}), row.code) << row.name;
    }
    // The same phone asked three times for a user and has one.
    EXPECT_EQ(phone.Int("user_data/id"), 1001);
    // The last accepted row gives the name.
    EXPECT_EQ(phone.Text("user_data/name"), "ズズベル");
}

TEST(GameServer, ANameADayAndAnotherAfterARefusal) {
    TempFolder folder;
    TestServer world(folder);
    Caller phone{world, "phone-a"};
    phone.Create("太郎");
    EXPECT_TRUE(phone.Find("gift") && phone.Find("friend") && phone.Find("news_all"));
    // The same new name sent twice counts as one change, as when a phone repeats a call after a
    // lost reply.
    for (int again = 0; again < 2; ++again) EXPECT_EQ(phone.Call("user/cname", {{"name", "花子"}}), 200);
    // A different name on the same day is one too many.
    EXPECT_EQ(phone.Call("user/cname", {{"name", "次郎"}}), 217);
    phone.Call("boot/top");
    const int version = phone.Int("user_data/name_ver");
    // The refusal is written straight into the server's database, where 11 marks a refused name.
    // The next "boot/top" has to bring it to the phone, with the name's version raised by one.
    services::Database(folder + "/server.sqlite")
        .Run("UPDATE users SET name_status = 11 WHERE name = '花子'");
    phone.Call("boot/top");
    EXPECT_EQ(phone.Int("user_data/name_status"), 11);
    EXPECT_EQ(phone.Int("user_data/name_ver"), version + 1);
    // The refusal allows one more change on the same day. It sets the status back to 10, and with
    // that the day's change is used up again.
    EXPECT_EQ(phone.Call("user/cname", {{"name", "次郎"}}), 200);
    EXPECT_EQ(phone.Int("user_data/name_status"), 10);
    EXPECT_EQ(phone.Call("user/cname", {{"name", "三郎"}}), 217);
}

TEST(GameServer, AnAccountIsItsPhones) {
    TestServer world;
    Caller owner{world, "phone-a"};
    owner.Create("太郎");
    // Another device that claims the owner's number. It gets 201, like a phone without a user, and
    // can't change the name either.
    Caller thief{world, "phone-b", owner.user};
    EXPECT_EQ(thief.Call("boot/top"), 201);
    EXPECT_EQ(thief.Call("user/cname", {{"name", "泥棒"}}), 201);
    // Device ids that must never get a user: neither "restore" nor "create/top" may give them one.
    for (const char* device : {"", "  ", "cd9e459ea708a948d5c2f5a6ca8838cf"}) {
        Caller nobody{world, device};
        EXPECT_EQ(nobody.Call("restore"), 201) << device;
        EXPECT_EQ(nobody.Call("create/top", {{"name", "だれか"}}), 201) << device;
    }
    // A phone whose user the server has lost keeps its number.
    Caller survivor{world, "phone-c", 5000};
    EXPECT_EQ(survivor.Call("boot/top"), 200);
    EXPECT_EQ(survivor.Int("user_data/id"), 5000);

    EXPECT_TRUE(world.server.CheckToken(5000, survivor.Text("system/token")));
    const std::string old = survivor.Text("system/token");
    // Each "boot/top" gives a new token, and the one before it stops working.
    survivor.Call("boot/top");
    EXPECT_FALSE(world.server.CheckToken(5000, old));
    EXPECT_FALSE(world.server.CheckToken(owner.user, ""));
}

TEST(GameServer, AccountMovesToAnotherPhone) {
    TestServer world;
    Caller old{world, "phone-a"};
    old.Create("太郎");
    const std::string code = old.Text("transcode/code");
    // Records and a day's result, so that there is something that has to move along.
    old.Call("system/save", {{"savedata", R"({"ol":{"1":1}})"}});
    old.Call("daily/result",
             {{"date", "2024-01-09"}, {"point", "12"}, {"info", "1:900:1:1"}, {"reward", "1"}});

    Caller fresh{world, "phone-b", 0, "10.0.0.2"};
    // The right code with a wrong name is told apart from a wrong code: 209 against 208.
    EXPECT_EQ(fresh.Call("trans/top", {{"name", "花子"}, {"code", code}}), 209);
    EXPECT_EQ(fresh.Call("trans/top", {{"name", "太郎"}, {"code", "WRONGWRONG22"}}), 208);
    // The first reply gets lost, and the phone asks again by itself.
    for (int again = 0; again < 2; ++again) {
        EXPECT_EQ(fresh.Call("trans/top", {{"name", "太郎"}, {"code", code}}), 200);
    }
    fresh.user = fresh.Int("user_data/id");
    EXPECT_EQ(fresh.user, old.user);
    // Asking twice from the same phone moved the account once.
    EXPECT_EQ(fresh.Int("transcode/count"), 1);
    EXPECT_EQ(fresh.Text("daily/0/date"), "2024-01-09");
    EXPECT_NE(fresh.Text("user_data/savedata"), "(none)");
    EXPECT_EQ(fresh.Call("boot/top"), 200);

    // From now on the old phone hears that its account has gone elsewhere.
    EXPECT_EQ(old.Call("boot/top"), 210);
    Caller late{world, "phone-c", 0, "10.0.0.3"};
    // To a third phone the code is used up, though the second could repeat it.
    EXPECT_EQ(late.Call("trans/top", {{"name", "太郎"}, {"code", code}}), 207);
}

TEST(GameServer, StrangersShutNobodyOut) {
    TestServer world;
    Caller owner{world, "phone-a"}, guest{world, "phone-b"};
    owner.Create("太郎");
    const std::string code = owner.Text("transcode/code");
    guest.Create("花子");
    const FormField target{"targetid", std::to_string(owner.user)};
    // 120 requests are more than the friend list may hold, and all come from one address, so the
    // wrong guesses add up there.
    for (int i = 0; i < 120; ++i) {
        Caller foe{world, "foe-" + std::to_string(i)};
        foe.Create("foe");
        EXPECT_EQ(foe.Call("friend/apply", {target}), 200);
        // After five guesses even the right code has to wait a minute, but only there.
        foe.Call("trans/top", {{"name", "太郎"}, {"code", i < 10 ? "WRONG" : code}});
        EXPECT_NE(foe.Call("boot/top"), 210);
    }
    // However many strangers have asked before, one more request is still accepted, while the
    // owner's list stays within 99 rows.
    EXPECT_EQ(guest.Call("friend/apply", {target}), 200);
    owner.Call("friend/get");
    EXPECT_LE(owner.Find("friend")->GetSize(), 99);
    Caller fresh{world, "phone-c", 0, "10.0.0.2"};
    // From another address the code works at once. That also shows that no stranger has used it
    // up, as the answer would then be 207.
    EXPECT_EQ(fresh.Call("trans/top", {{"name", "太郎"}, {"code", code}}), 200);
}

TEST(GameServer, Friendship) {
    TestServer world;
    Caller a{world, "phone-a"}, b{world, "phone-b"};
    a.Create("太郎");
    b.Create("花子");
    const auto target = [](const Caller& other) {
        return std::vector<FormField>{{"targetid", std::to_string(other.user)}};
    };
    // How B sees A, packed into one number: ten times the status plus the block. 60 is status 6
    // without a block, 103 is status 10 with block 3, and 0 means that A isn't in the list or has
    // neither.
    const auto stateOfA = [&] {
        b.Call("friend/get");
        for (const MyJsonObject& row : b.Find("friend")->list) {
            if (row.GetFieldInt("id") == a.user)
                return row.GetFieldInt("status") * 10 + row.GetFieldInt("block");
        }
        return 0;
    };
    b.Call("friend/get");
    EXPECT_EQ(b.Find("friend")->GetSize(), 2);  // two neighbours ask everybody

    // No user has this friend code.
    EXPECT_EQ(a.Call("friend/search", {{"fcode", "12345"}}), 513);
    b.Call("boot/top");
    // Blanks around the code, a wide one too, don't matter.
    EXPECT_EQ(a.Call("friend/search", {{"fcode", " " + std::to_string(b.Int("user_data/friend_id")) + "　"}}),
              200);
    EXPECT_EQ(a.Int("target_user/0/uid"), b.user);

    EXPECT_EQ(a.Call("friend/apply", target(b)), 200);
    // One request looks different from its two ends: the sender sees 5, the receiver 6.
    EXPECT_EQ(a.Int("target_user/0/friend_status"), 5);
    EXPECT_EQ(stateOfA(), 60);
    // The receiver can turn the request down with the same call, and then nothing is left of it.
    EXPECT_EQ(b.Call("friend/cancel", target(a)), 200);
    EXPECT_EQ(stateOfA(), 0);
    // When both have asked, they are friends without anybody accepting.
    a.Call("friend/apply", target(b));
    b.Call("friend/apply", target(a));
    EXPECT_EQ(stateOfA(), 100);
    // In B's view a block by A counts 2 and one by B counts 1, so both together make 3. Each side
    // lifts only its own.
    a.Call("friend/block", target(b));
    EXPECT_EQ(stateOfA(), 102);
    b.Call("friend/block", target(a));
    EXPECT_EQ(stateOfA(), 103);
    a.Call("friend/unblock", target(b));
    EXPECT_EQ(stateOfA(), 101);
    a.Call("friend/remove", target(b));
    // The friendship is gone, but B's own block remains: status 0, block 1.
    EXPECT_EQ(stateOfA(), 1);
    // Neither an unknown user nor oneself can be asked.
    EXPECT_EQ(a.Call("friend/apply", {{"targetid", "999999"}}), 513);
    EXPECT_EQ(a.Call("friend/apply", target(a)), 513);
    // Neighbours are friends at once, so that a friend's room can be opened.
    a.Call("friend/apply", {{"targetid", "101"}});
    EXPECT_EQ(a.Int("target_user/0/friend_status"), 10);
}

TEST(GameServer, LivesAreSpentOnceARoomAndComeBack) {
    TestServer world;
    Caller phone{world, "phone-a"};
    phone.Create("太郎");
    // With all lives there the clock for the next one doesn't run.
    EXPECT_EQ(phone.Int("life_data/life_time"), 0);
    std::set<int> rooms;
    for (int i = 0; i < 5; ++i) {
        EXPECT_EQ(phone.Call("room/create", {{"gametype", "1"}}), 200);
        const int room = phone.Int("room_data/create_room_id");
        // insert() tells whether the number is new, so no two rooms may share one.
        EXPECT_TRUE(room > 0 && rooms.insert(room).second);
        // A life is paid for a room and not for a call. In the first round both calls leave 4 of
        // the 5 lives, in the last both leave 0.
        for (int again = 0; again < 2; ++again) {
            EXPECT_EQ(phone.Call("room/uselife", {{"roomid", std::to_string(room)}}), 200);
            EXPECT_EQ(phone.Int("life_data/life_current"), 4 - i);
        }
    }
    // Not one of the rooms this phone has opened.
    EXPECT_EQ(phone.Call("room/uselife", {{"roomid", "777"}}), 521);
    // A life comes back every 900 seconds, so 1900 seconds bring two, and 100 seconds of the third
    // have passed. "life_time" therefore says 12:30:00, when the second came back, and not the
    // present time.
    world.clock->Pass(2 * 900 + 100);
    phone.Call("resume/top");
    EXPECT_EQ(phone.Int("life_data/life_current"), 2);
    EXPECT_EQ(phone.Text("life_data/life_time"), "2024-01-10 12:30:00");

    // Without a start before it, the end of an advertisement earns nothing.
    EXPECT_EQ(phone.Call("ad/end"), 216);
    phone.Call("ad/start");
    EXPECT_EQ(phone.Call("ad/end"), 200);
    EXPECT_EQ(phone.Int("life_data/life_current"), 3);
    EXPECT_EQ(phone.Call("ad/end"), 200);  // again, after a lost reply: no second life
    EXPECT_EQ(phone.Int("life_data/life_current"), 3);
}

TEST(GameServer, MatchesMakeTheRanking) {
    TestServer world;
    Caller a{world, "phone-a"}, b{world, "phone-b"}, stranger{world, "phone-c"};
    a.Create("太郎");
    b.Create("花子");
    stranger.Create("他人");
    a.Call("room/create", {{"gametype", "1"}});
    const FormField room{"roomid", std::to_string(a.Int("room_data/create_room_id"))};
    const std::string ids[] = {std::to_string(a.user), std::to_string(b.user)};
    // Only someone who is among the players may start the match.
    EXPECT_EQ(stranger.Call("room/start", {room, {"playgame", "1,2,4"}, {"joinuser", ids[0] + "," + ids[1]}}),
              400);
    EXPECT_EQ(
        a.Call("room/start", {room, {"playgame", "1,2,4"}, {"joinuser", ids[0] + "," + ids[1] + ",-2,-3"}}),
        200);
    // Each entry is user, place and score. The stranger is in it with the highest score although
    // he didn't join, and must still get no rank, which the ranking below checks with -1.
    const auto end = [&](int scoreA, int scoreB) {
        return FormField{"result", ids[0] + "_1_" + std::to_string(scoreA) + "," + ids[1] + "_2_" +
                                       std::to_string(scoreB) + ",-2_3_10," + std::to_string(stranger.user) +
                                       "_4_99999"};
    };
    EXPECT_EQ(stranger.Call("room/end", {room, end(1, 1)}), 400);
    // The result of a single game may be reported before the end; its 5 points don't show in the
    // ranking.
    EXPECT_EQ(a.Call("room/detail", {room, {"gameid", "1"}, {"gameno", "0"}, end(5, 5)}), 200);
    EXPECT_EQ(a.Call("room/end", {room, end(80000, 70000)}), 200);
    EXPECT_EQ(b.Call("room/end", {room, end(90000, 80000)}),
              200);  // the master left; the next one reports again

    // Only the kind of ranking and the view change between the calls; the season is that of
    // January 2024.
    const auto ranking = [&](Caller& phone, const char* type, const char* view) {
        return phone.Call(
            "ranking/get",
            {{"rtype", type}, {"stype", "11"}, {"vtype", view}, {"rnum", "5"}, {"seasonid", "202401"}});
    };
    ASSERT_EQ(ranking(b, "4", "1"), 200) << world.log.front() << world.log[world.log.size() - 2];
    EXPECT_EQ(b.Find("ranking/list")->GetSize(), 5);
    EXPECT_EQ(b.Int("ranking/list/0/user_id"), a.user);
    // The master had reported 80000 for himself. The second report, from B, says 90000, and that
    // is the score that stands.
    EXPECT_EQ(b.Int("ranking/list/0/score"), 90000);
    EXPECT_EQ(b.Int("ranking/self_rank"), 2);
    EXPECT_EQ(ranking(stranger, "4", "1"), 200);
    EXPECT_EQ(stranger.Int("ranking/self_rank"), -1);
    // A and B have played together but are not friends, so B sees only himself.
    ranking(b, "4", "2");  // among friends: alone
    EXPECT_EQ(b.Find("ranking/list")->GetSize(), 1);
    b.Call("boot/top");
    EXPECT_EQ(b.Int("user_data/rankmax_all/rank"), 2);

    // The season's question makes groups.
    EXPECT_EQ(b.Call("edit/question", {{"answer", "11"}}), 255);
    EXPECT_EQ(b.Call("edit/question", {{"answer", "21"}}), 200);
    EXPECT_EQ(b.Call("edit/question", {{"answer", "21"}}), 200);
    EXPECT_EQ(b.Call("edit/question", {{"answer", "22"}}), 253);
    ranking(b, "42", "1");
    EXPECT_GT(b.Int("ranking/self_rank"), 0);
    EXPECT_GE(b.Int("ranking/self_score"), 80000);
    // On 30 January the season is the same, but it is too late for an answer, even for someone who
    // has given none.
    world.clock->Pass(20 * 86400);
    EXPECT_EQ(a.Call("edit/question", {{"answer", "21"}}), 254);

    // A report that comes once more belongs to its season.
    EXPECT_EQ(a.Call("room/end", {room, end(90000, 80000)}), 200);
    ranking(a, "4", "1");
    // The repeated report adds nothing: it stays 90000.
    EXPECT_EQ(a.Int("ranking/list/0/score"), 90000);
}

TEST(GameServer, AStrangerStopsNoMatch) {
    TestServer world;
    Caller master{world, "phone-a"}, guest{world, "phone-b"}, foe{world, "phone-c"};
    master.Create("太郎");
    guest.Create("花子");
    foe.Create("他人");
    foe.Call("room/create", {{"gametype", "1"}});
    const int seen = foe.Int("room_data/create_room_id");
    master.Call("room/create", {{"gametype", "1"}});
    const int number = master.Int("room_data/create_room_id");
    // Rooms opened one after the other are more than 100 apart, so nobody can tell the next number
    // from his own.
    EXPECT_GT(std::abs(number - seen), 100);

    const FormField room{"roomid", std::to_string(number)};
    const std::string ids = std::to_string(master.user) + "," + std::to_string(guest.user);
    const FormField result{"result", std::to_string(master.user) + "_1_900"};
    // The stranger names himself as the only player before the master has started. This is
    // answered with 200, but must not keep the master's own start from counting. After that the
    // stranger is refused, at the start as at the end.
    EXPECT_EQ(foe.Call("room/start", {room, {"joinuser", std::to_string(foe.user)}}), 200);
    EXPECT_EQ(master.Call("room/start", {room, {"joinuser", ids}}), 200);
    EXPECT_EQ(foe.Call("room/start", {room, {"joinuser", std::to_string(foe.user)}}), 400);
    // The guest is on the master's list and so may report.
    EXPECT_EQ(guest.Call("room/detail", {room, {"gameid", "1"}, {"gameno", "0"}, result}), 200);
    EXPECT_EQ(foe.Call("room/end", {room, result}), 400);
    EXPECT_EQ(master.Call("room/end", {room, result}), 200);
}

TEST(GameServer, DiamondsAndWhatTheyBuy) {
    TestServer world;
    Caller phone{world, "phone-a"};
    phone.Create("太郎");
    const std::vector<FormField> day = {{"date", "2024-01-10"}, {"score", "3000"},   {"point", "40"},
                                        {"reward", "500"},      {"info", "1:9:1:1"}, {"fix", "1"}};
    // Sending the day, deleting it and sending it again must not pay twice, so the diamonds stay
    // at 5 through all three rounds.
    for (int again = 0; again < 3; ++again) {
        EXPECT_EQ(phone.Call("daily/result", day), 200);
        EXPECT_EQ(phone.Int("user_item/diamond"), 5);  // five games a day, one diamond each, once
        EXPECT_FALSE(phone.Find("daily"));
        EXPECT_EQ(phone.Call("daily/delete", {{"date", "2024-01-10"}}), 200);
        // Deleting twice is no mistake, but a day that was never sent is.
        EXPECT_EQ(phone.Call("daily/delete", {{"date", "2024-01-10"}}), 200);
        EXPECT_EQ(phone.Call("daily/delete", {{"date", "2024-01-08"}}), 519);
    }
    // The avatar costs 10 diamonds, and there are only 5. The gifts bring 10 more, so 15 are there
    // before the purchase and 5 after it.
    EXPECT_EQ(phone.Call("shop/buy", {{"target", "2005"}}), 516);
    EXPECT_EQ(phone.Call("gift/receive", {{"giftid", "all"}}), 200);
    EXPECT_EQ(phone.Int("user_item/diamond"), 15);
    // A gift can lift the lives above the 5 that a new user has.
    EXPECT_EQ(phone.Int("life_data/life_current"), 6);
    EXPECT_EQ(phone.Call("shop/buy", {{"target", "2005"}}), 200);
    EXPECT_EQ(phone.Int("user_item/diamond"), 5);
    EXPECT_EQ(phone.Int("user_avatar/0/avatar_id"), 2005);
    // Buying again what one already owns is accepted and costs nothing.
    EXPECT_EQ(phone.Call("shop/buy", {{"target", "2005"}}), 200);
    EXPECT_EQ(phone.Int("user_item/diamond"), 5);
    EXPECT_EQ(phone.Call("shop/buy", {{"target", "1001"}}), 515);

    // A title word is worn only by who has earned it, and on its side.
    const std::vector<FormField> title = {{"param1", "121"}, {"param2", "9002"}};
    EXPECT_EQ(phone.Call("config/twoname", title), 251);
    // Number 8 comes twice, and 999 is no challenge; neither makes the call fail. With 8 reached,
    // the title refused above can be worn.
    EXPECT_EQ(phone.Call("challenge/set", {{"ids", "8,8,999"}}), 200);
    EXPECT_EQ(phone.Int("user_challenge/0/challenge_id"), 8);
    EXPECT_EQ(phone.Call("config/twoname", title), 200);
    EXPECT_EQ(phone.Int("user_data/twoname_1"), 121);
    // 9002 was accepted as the second word above; as the first it is on the wrong side.
    EXPECT_EQ(phone.Call("config/twoname", {{"param1", "9002"}, {"param2", "9001"}}), 252);
}

TEST(GameServer, NoticesAndSurveyComeOnce) {
    TestServer world;
    Caller phone{world, "phone-a"};
    phone.Create("太郎");
    phone.Call("boot/top");
    ASSERT_TRUE(phone.Find("news_all"));
    // Once the phone has reported the notice as read, the next start must not bring it again.
    phone.Call("trigger/rnews", {{"newsid", std::to_string(phone.Int("news_all/0/id"))}});
    phone.Call("boot/top");
    EXPECT_FALSE(phone.Find("news_all"));
    // The survey gives one life, 5 to 6, and the repeated answer no second one. Its trigger is off
    // from then on.
    for (int again = 0; again < 2; ++again) {
        EXPECT_EQ(phone.Call("trigger/enquete", {{"result", "1"}}), 200);
        EXPECT_EQ(phone.Int("life_data/life_current"), 6);
        EXPECT_EQ(phone.Int("trigger_data/1/enable"), 0);
    }
}

TEST(GameServer, Icons) {
    TestServer world;
    Caller phone{world, "phone-a"};
    phone.Create("太郎");
    // Goes past Caller::Call(), since this reply is binary and not JSON.
    const auto icon = [&](int user) {
        engine::FormBody form = engine::EncodeForm({{"userid", "-1"}, {"targetid", std::to_string(user)}});
        return world.server.Answer({"http://home/index.php/bin/gicon", true, form.contentType, form.body, {}})
            .body;
    };
    // No icon yet: the code 200 in two bytes, low byte first, and then a count of 0. The length is
    // given because the text would otherwise end at its first zero.
    EXPECT_EQ(icon(phone.user), std::string("\xc8\0\0", 3));
    // Bytes that can't be read as a picture are refused before anything is stored; the first real
    // one gets version 1.
    EXPECT_EQ(phone.Call("user/cicon", {{"icon", "no picture", true}}), 430);
    const std::string picture = services::PaintFace(7);
    EXPECT_EQ(phone.Call("user/cicon", {{"icon", picture, true}, {"photo_use", "0"}}), 200);
    EXPECT_EQ(phone.Int("user_data/icon_ver"), 1);
    const std::string bytes = icon(phone.user);
    engine::ByteReader reader(engine::AsBytes(bytes));
    EXPECT_EQ(reader.UInt16(), 200);
    EXPECT_EQ(reader.Byte(), 1);
    // The entry is the picture and 6 bytes before it: two single bytes and the four of the
    // picture's length.
    EXPECT_EQ(reader.Int32(), 6 + static_cast<int>(picture.size()));
    EXPECT_EQ(reader.Byte(), 10);
    EXPECT_EQ(reader.Byte(), 1);
    EXPECT_EQ(reader.Int32(), static_cast<int>(picture.size()));
    EXPECT_EQ(engine::AsText(reader.Take(picture.size())), picture);
    // Nothing may follow the picture.
    EXPECT_EQ(reader.Left(), 0u);
}

TEST(GameServer, RecordsOfAnotherFormAreRefused) {
    TestServer world;
    Caller phone{world, "phone-a"};
    phone.Create("太郎");
    // Each text breaks the form in one way: nothing at all, a list, an open or a surplus bracket,
    // an unknown part, an escaped quote, null, brackets inside a string, too deep a nesting, and a
    // blank after a colon.
    for (const char* records : {"", "[]", "{", R"({"ol":1}})", R"({"xx":{"1":1}})", R"({"ol":{"1":"a\"b"}})",
                                R"({"ol":{"1":null}})", R"({"ol":{"7":"[["}})",
                                R"({"mg":{"1":{"1":{"1":{"1":1}}}}})", R"({"ol": {"1":1}})"}) {
        EXPECT_EQ(phone.Call("system/save", {{"savedata", records}}), 400) << records;
    }
    // An exponent and records three objects deep are within the form.
    EXPECT_EQ(phone.Call("system/save",
                         {{"savedata", R"({"ol":{"1":1,"8":1.5E+15},"fp":{"57":{"id":57,"0":3}}})"}}),
              200);
    Caller other{world, "phone-b"};
    other.Create("花子");
    EXPECT_EQ(other.Call("user/get",
                         {{"targetid", "-2," + std::to_string(phone.user) + ",424242"}, {"svflg", "1"}}),
              200);
    // Of the three numbers asked for, only one belongs to a user; the others are left out and
    // don't fail the call.
    EXPECT_EQ(other.Find("target_user")->GetSize(), 1);
    EXPECT_NE(other.Text("target_user/0/savedata"), "(none)");
}

TEST(GameServer, SwitchesForTheSystemDialogs) {
    TestServer world;
    Caller phone{world, "phone-a"};
    phone.Create("太郎");
    world.server.SetSetting("ban", "503");
    // The ban is on, but for another user, so this phone gets through.
    world.server.SetSetting("ban_user", "1");
    EXPECT_EQ(phone.Call("boot/top"), 200);
    world.server.SetSetting("ban_user", std::to_string(phone.user));
    EXPECT_EQ(phone.Call("boot/top"), 503);
    // The switches set before stay on, so this test also fixes their order: the update goes before
    // the ban, and maintenance before both.
    world.server.SetSetting("force_update", "1");
    EXPECT_EQ(phone.Call("boot/top"), 901);
    EXPECT_EQ(phone.Int("system/vup_app"), 1);
    world.server.SetSetting("maintenance", "2");
    EXPECT_EQ(phone.Call("boot/top"), 900);
    EXPECT_EQ(phone.Int("maintenance/type"), 2);
}

TEST(GameServer, DevelopersCallsCanBeShut) {
    TestServer world;
    Caller phone{world, "phone-a"};
    phone.Create("太郎");
    world.server.SetSetting("developer_calls", "1");
    EXPECT_EQ(phone.Call("debug/diamond_add", {{"num", "7"}}), 200);
    EXPECT_EQ(phone.Int("user_item/diamond"), 7);
    world.server.SetSetting("developer_calls", "0");
    // The same call that has just worked is refused, and the reply brings no diamonds.
    EXPECT_EQ(phone.Call("debug/diamond_add", {{"num", "7"}}), 400);
    EXPECT_FALSE(phone.Find("user_item"));
}

TEST(GameServer, AdsAreListedAndCounted) {
    TempFolder folder;
    TestServer world(folder);
    // These calls speak MessagePack in both directions, so they can't go through a Caller.
    const auto ask = [&](const std::string& path, const engine::PackValue& body) {
        return world.server
            .Answer({"http://home/" + path, true, "application/x-msgpack", engine::EncodePack(body), {}})
            .body;
    };
    const auto list = engine::DecodePack(ask("index.php/get_adnetwork", engine::PackMap{}));
    ASSERT_TRUE(list && list->Find("movie") && list->Find("interstitial"));
    // Each picture in the list has to be served by this same server, as a PNG wider than 750
    // pixels.
    for (const engine::PackValue& ad : *(*list->Find("adnetwork")->List())[0].Find("orvane_ads")->List()) {
        const engine::HttpReply picture =
            world.server.Answer({*ad.Find("image_url")->Text(), false, {}, {}, {}});
        EXPECT_EQ(picture.contentType, "image/png");
        const auto image = engine::DecodePng(engine::AsBytes(picture.body));
        EXPECT_TRUE(image && image->width > 750)
            << "the painted stand-in of " << *ad.Find("image_url")->Text();
    }
    const engine::PackMap result = {{"result_type", 1}, {"ad_code", "west"}};
    world.server.SetSetting("ad_send_mode", "2");
    // Two good results and a 5, which is no map. The 5 is passed over without losing the other
    // two, so the count in the database is 2.
    const std::string reply = ask("index.php/exec_ad_result_movie",
                                  engine::PackMap{{"result", engine::PackList{result, result, 5}}});
    // The setting comes back as a string and not as a number.
    EXPECT_EQ(engine::DecodePack(reply), engine::PackValue(engine::PackMap{{"result_send_mode", "2"}}));
    services::Database file(folder + "/server.sqlite");
    EXPECT_EQ(file.Number("SELECT count FROM ad_results WHERE kind = '_movie' AND code = 'west'"), 2);
}

TEST(GameServer, SenselessCallsHarmNobody) {
    TestServer world;
    Caller phone{world, "phone-a"};
    phone.Create("太郎");
    // 5 << 20 is 5242880 bytes, far more than a real form has.
    const std::string endless(5u << 20, 'a');
    const engine::HttpRequest requests[] = {
        {"http://home/index.php/boot/top", true, "application/x-www-form-urlencoded", endless, {}},
        {"http://home/index.php/boot/top", true, "application/json", "{}", {}},
        {"http://home/index.php/boot/top", false, "", "", {}},
        {"http://home/index.php/user/cicon", true, "multipart/form-data; boundary=x", "--x\r\nbroken", {}},
        {"http://home/index.php/nothing/here", true, "application/x-www-form-urlencoded", "a=b", {}},
    };
    for (const engine::HttpRequest& request : requests) {
        const engine::HttpReply reply = world.server.Answer(request);
        // HTTP itself reports success; the refusal is in the body.
        EXPECT_EQ(reply.status, 200);
        EXPECT_EQ(MyJsonObject(reply.body)["system"]->GetFieldInt("response"), 400);
    }
    // Ways out of the folder of packs and addresses that lead nowhere all end in 404.
    for (const char* url : {"http://home/packs/../server.sqlite", "http://home/packs/1/../../etc/passwd",
                            "http://home/", "", "x"}) {
        EXPECT_EQ(world.server.Answer({url, false, "", "", {}}).status, 404) << url;
    }
    // Not a number, so it finds nobody. If it got into the query as it is, it would match all
    // users.
    EXPECT_EQ(phone.Call("user/get", {{"targetid", "1 OR 1=1"}}), 200);
    EXPECT_FALSE(phone.Find("target_user"));
    EXPECT_EQ(phone.Call("user/cname", {{"name", "');--"}}), 200);
    EXPECT_EQ(phone.Call("boot/top"), 200);
    // The name comes back just as it was sent, quote and all.
    EXPECT_EQ(phone.Text("user_data/name"), "');--");
}

TEST(GameServer, WhoEntersARoomWaitsForNoCall) {
    // Filled in after the server is made, as the logger needs the server that it is itself a part
    // of.
    GameServer* server = nullptr;
    bool isIn = false;
    // A call is still under way when its line is logged.
    GameServer real({{}, nullptr, [&](const std::string&) {
                         // CheckToken() has to come back on another thread while Answer() hasn't
                         // yet returned. If it waited for something that Answer() holds during the
                         // call, neither would go on.
                         auto check = std::async(std::launch::async, [&] { server->CheckToken(1, "x"); });
                         isIn = check.wait_for(std::chrono::seconds(5)) == std::future_status::ready;
                         // Returning wouldn't help: the destructor of the future from std::async
                         // waits for its thread.
                         if (!isIn) std::abort();  // it would wait for ever
                     }});
    server = &real;
    real.Answer({"http://home/index.php/boot/top", true, "application/x-www-form-urlencoded", "a=b", {}});
    EXPECT_TRUE(isIn);
}

TEST(GameServer, AFullDiskPutsTheNeighboursSeasonOff) {
    TempFolder folder;
    TestServer world(folder);
    Caller phone{world, "phone-a"};
    phone.Create("太郎");
    services::Database file(folder + "/server.sqlite");
    // Users below 1000 are the neighbours, so this counts the seasons for which they have results.
    const auto seasons = [&] {
        return file.Number("SELECT COUNT(DISTINCT season) FROM match_results WHERE user < 1000");
    };
    EXPECT_EQ(seasons(), 1);
    world.clock->Pass(30 * 86400);
    {
        // Up to the end of the block files can't grow past the limit, which stands for a full
        // disk.
        const Limit fullDisk(RLIMIT_FSIZE);
        // The player gets his answer although the neighbours' new season can't be stored.
        EXPECT_EQ(phone.Call("boot/top"), 200);
        EXPECT_EQ(seasons(), 1);
    }
    // With room on the disk again, the next call makes up for what was missed.
    EXPECT_EQ(phone.Call("boot/top"), 200);
    EXPECT_EQ(seasons(), 2);
}

TEST(GameServer, WhatItAcknowledgedIsThereAfterARestart) {
    TempFolder folder;
    int user = 0;
    std::string token;
    {
        TestServer world(folder);
        Caller phone{world, "phone-a"};
        phone.Create("太郎");
        user = phone.user;
        token = phone.Text("system/token");
        phone.Call("log/error", {{"error", "something"}});
    }
    services::Database file(folder + "/server.sqlite");
    file.Run("UPDATE users SET name = 'やめた名' WHERE id = 101");  // one of the house, from an older version
    TestServer world(folder);
    // The second server has put the neighbour's name right at its start, before any call.
    EXPECT_FALSE(file.Number("SELECT 1 FROM users WHERE name = 'やめた名'"));
    // The token was given out by the first server and still holds.
    EXPECT_TRUE(world.server.CheckToken(user, token));
    Caller phone{world, "phone-a", user};
    EXPECT_EQ(phone.Call("boot/top"), 200);
    EXPECT_EQ(phone.Text("user_data/name"), "太郎");
    // The device id is as good as a key to the account, so the log must not show it.
    EXPECT_EQ(world.log.back().find("phone-a"), std::string::npos);
    // What phones report with "log/error" goes into a file of its own beside the database.
    EXPECT_TRUE(std::filesystem::exists(folder + "/phone_errors.log"));
}
