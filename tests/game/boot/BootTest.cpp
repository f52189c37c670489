// The start of the game against a server that writes down every call.
#include <gtest/gtest.h>

#include <fstream>

#include "engine/AssetStore.h"
#include "engine/base/Text.h"
#include "game/App.h"
#include "game/boot/BootTitle.h"
#include "game/core/ConstantsSceneName.h"
#include "game/core/ConstantsType.h"
#include "game/master/ServerData.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/net/AssetBundleSaveDataManager.h"
#include "game/net/BugReporter.h"
#include "game/net/ConnectWebRequestObject.h"
#include "game/record/AvatarSaveData.h"
#include "game/record/ReturnSaveData.h"
#include "game/record/ServerUserCheckZodadoData.h"
#include "game/record/UserRecordCommonData.h"
#include "game/record/UserSaveData.h"
#include "game/ui/CommonButtonBase.h"
#include "game/ui/CommonDialog2.h"
#include "game/ui/CommonInputObject.h"
#include "game/ui/LoadingObject2.h"
#include "game/user/create/CreateUserController.h"
#include "tests/harness/ServedWorld.h"
#include "tests/harness/TempFolder.h"

using namespace game;

namespace {

using Calls = std::vector<std::string>;

// Of these scenes only the arrival counts here.
constexpr SceneEntry ELSEWHERE[] = {{ConstantsSceneName::MENU, [](GameObject&) {}},
                                    {ConstantsSceneName::CREATEUSER, [](GameObject&) {}},
                                    {ConstantsSceneName::MATCHINGPASSWORD, [](GameObject&) {}}};

// Runs the start of one phone whose every call passes through a Line. Tests steer the server with
// refuses and onReply, which are looked at anew for each request and can therefore be changed in
// the middle of a run.
class BootTest : public testing::Test {
protected:
    // Sees calls when they leave, answered or not.
    class Line : public HttpDirect {
    public:
        Line(BootTest& test, Server server) : HttpDirect(std::move(server)), m_test(test) {}
        // The call is written down before it is handed on, so a call that is refused or gets no
        // answer still counts. Requests about ads are left out, as the tests compare the whole
        // list of calls.
        void Start(int id, const HttpRequest& request) override {
            if (!IsAboutAds(request)) {
                m_test.calls.push_back(Describe(request));
                m_test.times.push_back(m_test.Now());
            }
            HttpDirect::Start(id, request);
        }

    private:
        BootTest& m_test;
    };

    // Runs while served is being built, so it may use only members declared before served.
    PhoneOptions Options() const {
        PhoneOptions options{.dataFolder = folder};
        options.scenes.push_back(ELSEWHERE);
        return MakeOptions(std::move(options));
    }

    // The transport is set in the same piece of work and before game::Begin, so that the first
    // request already goes through the Line.
    void Begin() {
        line = std::make_shared<Line>(*this, [this](const HttpRequest& request) {
            // A refused call gets a 500 and does not reach the server, so nothing changes there.
            // Otherwise the server answers first, and onReply may then alter or replace the reply.
            if (refuses && refuses(Describe(request))) return HttpReply{500, "", "", ""};
            HttpReply reply = served.server.Answer(request);
            if (onReply) onReply(request, reply);
            return reply;
        });
        served.world.Do([&] {
            Http::instance().SetTransport(line);
            game::Begin();
        });
        start = served.world.clock().RealSeconds();
    }
    // Starts again on the same phone: transport, hooks and whatever a test has put into the
    // singletons stay as they are. Only calls is emptied, so indexes into it count from this
    // start.
    void BeginAgain() {
        calls.clear();
        served.world.Do([] { game::Begin(); });
        served.world.Step(2);
    }
    double Now() { return served.world.clock().RealSeconds() - start; }

    // Gives null when the object is missing or switched off, so a result that is not null means
    // that the player can have it before him.
    template <class T = CommonDialog2>
    T* Shown(std::string_view name) {
        T* shown = nullptr;
        auto look = [&] {
            GameObject* found = Scenes::FindObject("UI Root/" + std::string(name));
            if (found && found->IsActive()) shown = found->GetComponent<T>();
        };
        // Inside a phone's work the look is done directly, and from the test itself it has to go
        // through Do to have a current phone. This lets the tests call Shown from both places.
        Phone::CurrentOrNull() ? look() : served.world.Do(look);
        return shown;
    }
    // Half a second passes after the arrival, too, before the test goes on. Tests that measure
    // time have to count it in.
    bool WaitFor(std::string_view name, float seconds = 30.0f) {
        const bool came = served.world.StepUntil([&] { return Shown<Component>(name) != nullptr; }, seconds);
        served.world.Pass(0.5f);
        return came;
    }
    // Sets the value without a keyboard. The dialog must be on the screen, as its pointer is not
    // checked here or in Press.
    void TypeInto(std::string_view dialog, std::string_view key, const std::string& text) {
        served.world.Do([&] { Shown(dialog)->GetInputObj(key)->SetValue(text); });
    }
    // Only the button's place is read inside the phone. The tap itself comes from outside, so it
    // takes the way of a finger and a button that is covered does not pass unnoticed.
    void Press(std::string_view dialog, std::string_view key) {
        Vec3 at;
        served.world.Do([&] { at = Shown(dialog)->GetButton(key)->transform().Position(); });
        served.world.TapPlace(at);
        served.world.Pass(0.6f);
    }

    // Must stay above served, whose initializer calls Options and reads the folder.
    TempFolder folder;
    ServedWorld served{Options()};
    std::shared_ptr<Line> line;
    // Gets the text made by Describe, the same that stands in calls, and returns true to turn the
    // call down.
    std::function<bool(const std::string&)> refuses;
    std::function<void(const HttpRequest&, HttpReply&)> onReply;
    Calls calls;
    // Grows along with calls but is not emptied by BeginAgain, so the two have matching indexes
    // only during the first start.
    std::vector<double> times;
    double start = 0.0;
};

// Shown puts "UI Root/" in front of these paths.
constexpr std::string_view FIRST_CHOICE = "PanelSystem/Dialog Boot Inherit";
constexpr std::string_view INPUT = "PanelSystem/Dialog Input Inherit";
constexpr std::string_view CODES = "PanelSystem/Dialog Confirm Inherit";
constexpr std::string_view MESSAGE = "PanelSystem/PanelMessage/MessageDialog";
// The two error dialogs share their name and differ only in the panel, so the path tells whether
// the player may try again.
constexpr std::string_view FATAL = "PanelSystem/Dialog ConnectError";
constexpr std::string_view RETRY = "PanelFade/Dialog ConnectError";

}  // namespace

// With finished_users at 0 the phone gets no user from the server. Its boot/top then goes out
// without svflg and dailyflg, and no save or face call follows.
TEST_F(BootTest, APhoneWithoutAUserIsOfferedANewOne) {
    served.server.SetSetting("finished_users", "0");
    Begin();
    ASSERT_TRUE(served.WaitForTitle());
    EXPECT_EQ(calls, (Calls{"restore", "boot/top"}));
    served.TapTitle();
    ASSERT_TRUE(WaitFor(FIRST_CHOICE));
    Press(FIRST_CHOICE, "new_start");
    EXPECT_TRUE(served.world.WaitForScene(ConstantsSceneName::CREATEUSER));
    served.world.Do(
        [] { EXPECT_EQ(*CreateUserController::m_initEndState, CreateUserController::State::IN_ANIME); });
}

// Developers' start: on a fresh machine, too, and without a question.
TEST(BootWish, AWishedGameBeginsWithAPlayerOfItsOwn) {
    // Uses a world of its own instead of the fixture, because the wish has to be in the settings
    // when the phone is built.
    ServedWorld served(MakeOptions({.settings = {{"game", "FlyMoon"}}}));
    served.server.SetSetting("finished_users", "0");
    served.world.Do([] { game::Begin(); });
    EXPECT_TRUE(
        served.world.StepUntil([] { return FindMiniGame(Scenes::Active()->Name()) != nullptr; }, 60.0f));
}

TEST_F(BootTest, AKnownPhoneGetsItsUserBackAndGoesToTheMenu) {
    Begin();
    ASSERT_TRUE(WaitFor("PanelDefault/BootTitle"));
    // The first face call carries -1 and the one after the save carries 1, the number that a later
    // start sends straight away.
    EXPECT_EQ(calls, (Calls{"restore", "boot/top svflg=1 dailyflg=1", "bin/gicon iconver=-1", "system/save",
                            "bin/gicon iconver=1"}));
    // The first tap only ends the show.
    served.world.Tap({375, 300});
    EXPECT_FALSE(Shown<BootTitle>("PanelDefault/BootTitle")->m_flgAnime);
    // A second is enough to show that the first tap did not also count as the tap that leaves the
    // title.
    served.world.Pass(1.0f);
    EXPECT_TRUE(Shown<BootTitle>("PanelDefault/BootTitle"));
    served.TapTitle();
    EXPECT_TRUE(served.world.WaitForScene(ConstantsSceneName::MENU));
}

// As players who visit a friend's server.
TEST_F(BootTest, AnyServerLetsInWhoHasPlayedElsewhere) {
    // Moves one phone from server to server and back to its own. It must reach the menu on each of
    // them without the question for new players.
    Begin();
    ASSERT_TRUE(served.WaitForTitle());
    served.TapTitle();
    ASSERT_TRUE(served.world.WaitForScene(ConstantsSceneName::MENU));
    services::GameServer empty({}), played({});
    for (services::GameServer* server : {&empty, &played}) server->SetSetting("finished_users", "1");
    // This hook belongs to the world and serves the added phone, while the fixture's onReply below
    // serves the phone under test. The added phone logs in first so that the played server has
    // already given away the number our phone brings along.
    served.onReply = [&](const HttpRequest& request, HttpReply& reply) { reply = played.Answer(request); };
    served.LogIn(served.AddPhone(Options()));  // its first player has the same number
    for (services::GameServer* server : {&empty, &played, &served.server}) {
        // The lambda holds the loop variable by reference, so the hook must be replaced before the
        // world moves again after the loop. The strict server's hook does that.
        onReply = [&](const HttpRequest& request, HttpReply& reply) { reply = server->Answer(request); };
        BeginAgain();
        ASSERT_TRUE(served.WaitForTitle());
        served.TapTitle();
        EXPECT_TRUE(served.world.WaitForScene(ConstantsSceneName::MENU));
    }
    // A server that makes no users by itself has the hosts ask him.
    services::GameServer strict({});
    onReply = [&](const HttpRequest& request, HttpReply& reply) { reply = strict.Answer(request); };
    BeginAgain();
    ASSERT_TRUE(served.WaitForTitle());
    served.TapTitle();
    EXPECT_TRUE(WaitFor(FIRST_CHOICE));
}

TEST_F(BootTest, TheTitleLeadsToWhatIsMissingFirst) {
    using Step = CreateUserController::State;
    Begin();
    ASSERT_TRUE(served.WaitForTitle());
    served.world.Do([] {
        // Set when the title is already there, since it is the tap that asks where to go. The mode
        // PASSWORD then chooses the scene behind the dialog.
        ReturnSaveData::instance().m_flgReturn = true;
        ReturnSaveData::instance().m_gamMode = ConstantsType::GameMode::PASSWORD;
    });
    served.TapTitle();
    ASSERT_TRUE(WaitFor("PanelSystem/Dialog Return"));
    Press("PanelSystem/Dialog Return", "confirm");
    EXPECT_TRUE(served.world.WaitForScene(ConstantsSceneName::MATCHINGPASSWORD));

    struct Row {
        void (*lose)(UserDataManager::UserData&);
        Step step;
    };
    // Each row takes one thing away and names the step at which the creation of the user has to
    // pick up.
    for (const Row& row : {Row{[](auto&) { AvatarSaveData::instance().Clear(); }, Step::CREATE_AVATAR},
                           Row{[](auto& user) { user.m_foodId = -1; }, Step::QUESTION_GENDER},
                           Row{[](auto& user) { user.m_twoNameRight = -1; }, Step::QUESTION_TWO_NAME}}) {
        BeginAgain();
        ASSERT_TRUE(served.WaitForTitle());
        served.world.Do([&] {
            // The first part has switched this on, and with it the tap would ask about the return
            // instead of looking for missing data.
            ReturnSaveData::instance().m_flgReturn = false;
            auto user = UserSaveData::instance().GetUserData();
            row.lose(*user);
            UserSaveData::instance().SetUserData(user);
        });
        served.TapTitle();
        EXPECT_TRUE(served.world.WaitForScene(ConstantsSceneName::CREATEUSER));
        served.world.Do([&] { EXPECT_EQ(*CreateUserController::m_initEndState, row.step); });
    }
}

// Leaves three unsent days and an error text behind, then starts again while the server turns down
// the middle day. The others must arrive all the same, and the refused one must be kept for later.
TEST_F(BootTest, WhatAnEarlierRunCouldNotDeliverIsSentAgain) {
    Begin();
    ASSERT_TRUE(served.WaitForTitle());
    served.world.Do([] {
        ServerUserCheckZodadoData& days = ServerUserCheckZodadoData::instance();
        // Goes from the oldest day to yesterday. Five games of 300, 200 and 100 points make daily
        // scores of 1500, 1000 and 500, by which the calls below can be told apart.
        for (int32_t day = 3; day >= 1; --day) {
            auto data = std::make_shared<ServerUserCheckZodadoData::Data>();
            data->m_dateTime = ServerData::Today().AddDays(-day);
            ServerUserCheckZodadoData::GameData game(7);
            game.m_score = 100 * day;
            game.m_flgCool = true;
            for (int32_t i = 0; i < 5; ++i) data->AddMiniGameData(game);
            days.SetData(data);
        }
        BugReporter::instance().logBuffer = "Error:lost";
    });
    std::string first, second;
    served.world.Do([&] {
        first = ServerData::Today().AddDays(-3).Format("yyyy-MM-dd");
        second = ServerData::Today().AddDays(-2).Format("yyyy-MM-dd");
    });
    // Matches the date of the middle day only, so exactly one of the three results fails.
    refuses = [&](const std::string& call) { return call.find("date=" + second) != std::string::npos; };
    BeginAgain();
    ASSERT_TRUE(served.WaitForTitle());

    // One boot/top, four results because the middle day is tried twice, then the save, the error
    // log and the face: 1 + 4 + 3 = 8.
    ASSERT_EQ(calls.size(), 8u);
    EXPECT_EQ(calls[0], "boot/top");
    EXPECT_EQ(calls[1], "daily/result date=" + first +
                            " score=1500 point=74 reward=5 info=7:300:1:0,7:300:1:0,7:300:1:0,7:300:1:0,"
                            "7:300:1:0 rencoolnum=0 fix=0");
    EXPECT_NE(calls[2].find(second), std::string::npos);
    EXPECT_EQ(calls[3], calls[2]);  // tried twice
    // Yesterday's 5 * 100 points still go out after the refused day, so one failure does not hold
    // up the rest.
    EXPECT_NE(calls[4].find("score=500"), std::string::npos);
    EXPECT_EQ(calls[5], "system/save");
    EXPECT_EQ(calls[6], "log/error error=Error:lost");
    EXPECT_EQ(calls[7], "bin/gicon iconver=1");
    served.world.Do([&] {
        EXPECT_TRUE(BugReporter::instance().logBuffer.empty());
        EXPECT_FALSE(UserRecordCommonData::instance().m_flgUpdate);
        ServerUserCheckZodadoData& days = ServerUserCheckZodadoData::instance();
        // Loading again makes the check read what was stored, not what merely lies in memory.
        days.Load();
        const auto unsent = days.GetDontSendDataList();
        // Ends only the lambda when it fails, which is enough to keep unsent[0] from being read on
        // an empty list.
        ASSERT_EQ(unsent.size(), 1u);
        EXPECT_EQ(unsent[0]->m_dateTime.Format("yyyy-MM-dd"), second);
    });
}

TEST_F(BootTest, WithoutAnAnswerThePlayerIsAskedToTryAgain) {
    Begin();
    // Nothing has been answered yet at this point, so already the first call is left without an
    // answer.
    line->SetConnected(false);
    served.world.Pass(3.0f);
    // The loading sign is held back at first: it is not there after 3 seconds but is after 4, so
    // short waits do not make it flicker.
    EXPECT_FALSE(Shown<LoadingObject2>("PanelSystem/Loading"));
    served.world.Pass(1.0f);
    EXPECT_TRUE(Shown<LoadingObject2>("PanelSystem/Loading"));
    ASSERT_TRUE(WaitFor(RETRY));
    // 1.5 seconds until the first call, 10 until it is given up, 1 of pause, 10 for the second try
    // and the 0.5 that WaitFor adds make 23.
    EXPECT_NEAR(Now(), 1.5 + 10 + 1 + 10 + 0.5, 0.2);
    EXPECT_EQ(Shown(RETRY)->GetMessage(), "タイムアウトしました");
    EXPECT_EQ(calls, (Calls{"restore", "restore"}));
    EXPECT_NEAR(times[1] - times[0], 11.0, 0.1);
    // With the dialog open no further try is made by itself, even in a minute.
    served.world.Pass(60.0f);
    EXPECT_EQ(calls.size(), 2u);

    line->SetConnected(true);
    Press(RETRY, "retry");
    ASSERT_TRUE(served.WaitForTitle());
    EXPECT_FALSE(Shown<LoadingObject2>("PanelSystem/Loading"));
    // The retry repeats the call that failed, and the start goes on from there instead of
    // beginning anew.
    EXPECT_EQ(calls[2], "restore");
    EXPECT_EQ(calls[3], "boot/top svflg=1 dailyflg=1");
}

TEST_F(BootTest, NewPacksAreLoadedWhenThePlayerAgrees) {
    constexpr std::string_view DIALOG = "PanelSystem/Dialog DL";
    Begin();
    ASSERT_TRUE(served.WaitForTitle());
    // Renaming the key hides the server's own offers from the phone, otherwise they would replace
    // the ones set below. The request for common_a is answered with the bytes of an existing pack,
    // so that what arrives can really be opened.
    onReply = [](const HttpRequest& request, HttpReply& reply) {
        if (request.url.find("boot/top") != std::string::npos)
            reply.body = Replace(reply.body, "\"resource\"", "\"other\"");  // the offers stay as they are
        if (request.url.find("common_a") == std::string::npos) return;
        std::ifstream pack(AssetStore::PackFolder() + "/ButtonAdd.pack", std::ios::binary);
        reply = {200, "", {std::istreambuf_iterator<char>(pack), {}}, {}};
    };
    struct Row {
        int32_t size;
        std::string text;
    };
    // The unit changes at 1000 but the division is by 1024: 999 stays in bytes, 1000 / 1024 gives
    // 0.98KB and 1500000 / 1048576 gives 1.43MB. Zeros at the end are dropped, as 1MB shows.
    for (const Row& row :
         {Row{999, "約 999B"}, Row{1000, "約 0.98KB"}, Row{1048576, "約 1MB"}, Row{1500000, "約 1.43MB"}}) {
        served.world.Do([&] {
            const MyJsonObject packs(R"([{"id":1,"assetbundle_type":1,"asset_name":"common_a"}])");
            const MyJsonObject offers(R"({"ver_res":7,"list":[{"name":"packs/1/common_a","size":)" +
                                      std::to_string(row.size) + "}]}");
            // The table says that the pack exists and the offers say where it lies and how large
            // it is. Both are set before the restart, which compares them with what the phone has.
            ServerAssetBundleData::instance().ReadResponseMstAssetBundle(&packs);
            ServerAssetBundleData::instance().ReadResponseResourse(&offers);
        });
        BeginAgain();
        ASSERT_TRUE(WaitFor(DIALOG));
        EXPECT_TRUE(Shown(DIALOG)->GetMessage().ends_with("\n" + row.text)) << Shown(DIALOG)->GetMessage();
    }

    // A pack that fails leads to the fatal dialog, not to the retry, and the failure is reported
    // to the server as the last call.
    refuses = [](const std::string& call) { return call.find("common_a") != std::string::npos; };
    Press(DIALOG, "start");
    ASSERT_TRUE(WaitFor(FATAL));
    EXPECT_EQ(Shown(FATAL)->GetMessage(), "ダウンロードに失敗しました。\nアプリを終了します。");
    EXPECT_TRUE(calls.back().starts_with("log/error error="));

    refuses = nullptr;
    // The failed load has left nothing behind that counts as loaded, so the same offer comes
    // again.
    BeginAgain();
    ASSERT_TRUE(WaitFor(DIALOG));
    Press(DIALOG, "start");
    ASSERT_TRUE(served.WaitForTitle());
    BeginAgain();
    ASSERT_TRUE(served.WaitForTitle());  // without a question
}

// Somebody else's phone, whose account is to move.
class InheritTest : public BootTest {
protected:
    // The old phone must log in while the server still hands out finished users. Only then is the
    // setting put to 0, so that the phone under test comes up without a user and is offered to
    // inherit.
    void SetUp() override {
        const int old = served.AddPhone();
        ASSERT_TRUE(served.LogIn(old));
        // Runs on the old phone, because each phone has its own UserSaveData.
        served.world.Do(
            [&] {
                name = UserSaveData::instance()._m_name();
                code = UserSaveData::instance().m_transCode;
            },
            old);
        served.server.SetSetting("finished_users", "0");
        Begin();
        ASSERT_TRUE(served.WaitForTitle());
        served.TapTitle();
        ASSERT_TRUE(WaitFor(FIRST_CHOICE));
        Press(FIRST_CHOICE, "inherit");
        // The tests count only the calls made after the input dialog has come up.
        calls.clear();
    }
    // Expects the input dialog to be open. A failed ASSERT leaves only this function, so the
    // callers go on to their own checks.
    void Inherit(const std::string& withName, const std::string& withCode) {
        ASSERT_TRUE(Shown(INPUT));
        TypeInto(INPUT, "username", withName);
        TypeInto(INPUT, "code", withCode);
        Press(INPUT, "exec");
    }
    std::string name, code;
};

TEST_F(InheritTest, WrongCodesLeadBackToTheInput) {
    struct Row {
        std::string name, code, message;
        size_t calls;
    };
    // An empty name and one of seven characters, where six are allowed, are stopped on the phone
    // without a call. Only the wrong code reaches the server.
    for (const Row& row : {Row{"", code, "入力に誤り", 0}, Row{"ななもじのなま", code, "6文字以内", 0},
                           Row{name, "AAAA", "正しいかご確認", 1}}) {
        Inherit(row.name, row.code);
        ASSERT_TRUE(WaitFor(MESSAGE)) << row.message;
        EXPECT_NE(Shown(MESSAGE)->GetMessage().find(row.message), std::string::npos);
        // calls is not emptied between the rows, so the count is a running total and the row that
        // makes a call has to come last.
        EXPECT_EQ(calls.size(), row.calls);
        served.world.Tap({375, 667});
        ASSERT_TRUE(WaitFor(INPUT));
    }
    Press(INPUT, "cancel");
    EXPECT_TRUE(Shown(FIRST_CHOICE));
}

TEST_F(InheritTest, TheAccountMovesWithItsFace) {
    Inherit(name, code);
    ASSERT_TRUE(WaitFor(MESSAGE));
    EXPECT_EQ(Shown(MESSAGE)->GetMessage(), "引き継ぎに成功しました。");
    // The face is fetched before success is announced, and with -1, since this phone does not have
    // one yet.
    EXPECT_EQ(calls, (Calls{"trans/top name=" + name, "bin/gicon iconver=-1"}));
    served.world.Tap({375, 667});
    ASSERT_TRUE(WaitFor(CODES));
    EXPECT_EQ(Shown(CODES)->GetLabel("username")->GetText(), name);
    EXPECT_NE(Shown(CODES)->GetLabel("code")->GetText(), code);  // a new one
    Press(CODES, "confirm");
    EXPECT_TRUE(served.world.WaitForScene(ConstantsSceneName::MENU));
}

// The code is used up by then, so the input would be a dead end.
TEST_F(InheritTest, AFaceThatDoesNotArriveIsFetchedAtTheNextStart) {
    // The transfer itself succeeds and only the face is refused.
    refuses = [](const std::string& call) { return call.starts_with("bin/gicon"); };
    Inherit(name, code);
    ASSERT_TRUE(WaitFor(FATAL));
    EXPECT_FALSE(Shown(INPUT));
    EXPECT_FALSE(Shown(MESSAGE));
    refuses = nullptr;
    BeginAgain();
    ASSERT_TRUE(served.WaitForTitle());
    // Still -1, as the face has not arrived, and the user is known by now, so the start goes on to
    // the menu.
    EXPECT_EQ(calls.back(), "bin/gicon iconver=-1");
    served.TapTitle();
    EXPECT_TRUE(served.world.WaitForScene(ConstantsSceneName::MENU));
}
