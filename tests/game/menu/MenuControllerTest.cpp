// The menu against a server: what waits for the player is shown in its order and confirmed, and the buttons
// lead somewhere or say that they don't.
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/base/Text.h"
#include "game/App.h"
#include "game/core/ConstantsSceneName.h"
#include "game/core/ConstantsType.h"
#include "game/master/ServerData.h"
#include "game/menu/MenuMainButtonBase.h"
#include "game/record/UserLifeData.h"
#include "game/record/UserRecordCommonData.h"
#include "game/record/UserReviewSaveData.h"
#include "game/record/UserSaveData.h"
#include "game/scene/ScreenWipeEffect.h"
#include "game/scene/TransitionController.h"
#include "game/ui/CommonDialog2.h"
#include "services/base/Database.h"
#include "tests/harness/ServedWorld.h"
#include "tests/harness/TempFolder.h"

using namespace game;

namespace {

using MainButton = MenuMainButtonBase::Type;
using Events = std::vector<std::string>;

// One row tells how to read and answer a dialog: its object's name below PanelSystem, the label
// whose text is noted, and the button to press. With an empty button, Press taps the position of
// the dialog itself.
struct Dialog {
    std::string_view name, label;
    std::string_view button;  // none: any place on it
};
constexpr std::string_view MESSAGE = CommonDialog2::DEFAULT_MSG_LABEL_KEY;
// Shown and AnswerAll know these dialogs and no others. AdMovieDialog is not among them, so the
// film tests have to press its buttons themselves. Each name must exist in the menu scene, because
// Shown looks up every row and uses the result unchecked.
constexpr Dialog DIALOGS[] = {
    {"NewsDialog", "title", "confirm"},
    {"GiftDialog", "body", "confirm"},
    {"RewardDialog", "REWARD_DIALOG_LABEL_2", ""},
    {"MessageDialog", MESSAGE, ""},
    {"ReviewConfirmDialog", "title", "yes"},
    {"ReviewResultDialog", MESSAGE, "config"},
    {"ReviewMoveDialog", "title", "after"},
};

// Of these scenes only the arrival counts here.
constexpr SceneEntry ELSEWHERE[] = {{ConstantsSceneName::OPTION, [](GameObject&) {}},
                                    {ConstantsSceneName::MATCHINGONLINE, [](GameObject&) {}}};

// Runs the game against a real server with its own database. A test calls Prepare, GoToTitle,
// GoToMenu and then AnswerAll; state that belongs to the game itself is set between title and
// menu. Server calls and dialogs go into the one list of events, so their order among each other
// can be compared.
class MenuControllerTest : public testing::Test {
protected:
    // Called while served is being built, so it may use folder, which is declared earlier, but
    // nothing that is declared after served.
    PhoneOptions Options() const {
        PhoneOptions options{.dataFolder = folder + "/phone"};
        options.scenes.push_back(ELSEWHERE);
        return MakeOptions(std::move(options));
    }

    // Runs SQL on the server as soon as it knows the player, whose number is ?1.
    void Prepare(std::vector<std::string> statements) {
        // The statements are kept in the callback and run at a reply to a "restore" call; other
        // calls are only noted. Requests that IsAboutAds picks out are not noted at all, while the
        // game's own ad/start and ad/end are.
        served.onReply = [this, statements = std::move(statements)](const HttpRequest& request, HttpReply&) {
            if (IsAboutAds(request)) return;
            events.push_back(Describe(request));
            if (!events.back().starts_with("restore")) return;
            services::Database db(folder + "/server/server.sqlite");
            // The player is the user with a device. The number is looked up here because it isn't
            // known when a test writes its statements; they refer to it as ?1.
            const auto user = db.Number("SELECT id FROM users WHERE device IS NOT NULL");
            for (const std::string& statement : statements) db.Run(statement, user.value_or(0));
        };
    }
    bool GoToTitle() {
        served.world.Do([] { game::Begin(); });
        return served.WaitForTitle();
    }
    bool GoToMenu() {
        // Drops what was noted on the way to the title, so that the lists in the tests begin with
        // the menu.
        events.clear();
        served.TapTitle();
        return served.world.WaitForScene(ConstantsSceneName::MENU);
    }

    // The dialog that is up; null when there is none.
    const Dialog* Shown(std::string* text = nullptr) {
        const Dialog* shown = nullptr;
        served.world.Do([&] {
            for (const Dialog& dialog : DIALOGS) {
                CommonDialog2* object = Find(dialog.name);
                // Being active is not enough: the dialog must also be marked as shown. The loop
                // doesn't stop at a hit, so if two were up, the later row would win.
                if (!object->gameObject().IsActive() || !object->showFlg) continue;
                shown = &dialog;
                if (text) *text = object->GetLabel(dialog.label)->GetText();
            }
        });
        return shown;
    }
    // The place is worked out inside Do, and the tap is made after it. The position is read anew
    // for each press, so a dialog should have settled before this is called.
    void Press(std::string_view dialog, std::string_view button) {
        Vec3 at;
        served.world.Do([&] {
            CommonDialog2* object = Find(dialog);
            at = (button.empty() ? object->gameObject() : object->GetButton(button)->gameObject())
                     .transform()
                     .Position();
        });
        served.world.TapPlace(at);
    }
    // Reads and answers everything until nothing comes any more; each text goes between the server's calls.
    void AnswerAll() {
        // Ends after about two seconds without a dialog. Each dialog sets the count back to zero,
        // so one that comes after 1.9 quiet seconds is still answered and another two seconds are
        // waited.
        for (float quiet = 0.0f; quiet < 2.0f; quiet += 0.1f) {
            served.world.Pass(0.1f);
            std::string text;
            const Dialog* dialog = Shown(&text);
            if (!dialog) continue;
            quiet = 0.0f;
            // Gives the dialog time to settle before it is pressed. The text was read before this
            // wait, and the row stays valid because it points into the constant table.
            served.world.Pass(0.5f);
            // Only the first line of the text is noted. Without a line break, find gives npos and
            // substr takes the whole text.
            events.push_back(std::string(dialog->name) + ": " + text.substr(0, text.find('\n')));
            Press(dialog->name, dialog->button);
        }
    }
    // Twelve plays and five cool ones in game 1 meet two challenges at once; the tests see them as
    // ids 6 and 8. Must be called before the menu opens, which is when the rewards are looked for.
    static void MeetTwoChallenges() {
        auto played = std::make_shared<UserRecordCommonData::MiniGameRecordData>(1);
        played->m_playNum = 12;
        played->m_coolNum = 5;
        UserRecordCommonData::MiniGameRecords games;
        games.Set(1, played);
        UserRecordCommonData::instance().DebugSetMiniGameRecordData(std::move(games));
    }
    void TapButton(MainButton type) {
        Vec3 at;
        served.world.Do([&] {
            // Searches the main page only, so that page has to be in the scene. Buttons of the
            // online page are tapped by their names instead.
            for (auto* button : Scenes::FindObject("UI Root/PanelDefault/MenuMainViewer")
                                    ->GetComponentsBelow<MenuMainButtonBase>())
                if (button->m_type == type) at = button->transform().Position();
        });
        served.world.TapPlace(at);
    }
    float Dimmed() {
        float alpha = 0.0f;
        served.world.Do([&] {
            GameObject* panel = Scenes::FindObject("UI Root/PanelSystem");
            // The first child of PanelSystem is the shade behind the dialogs. An alpha of 0 after
            // the last answer shows that it was lifted again.
            alpha = panel->Children().front()->GetComponent<CommonSprite>()->GetAlpha();
        });
        return alpha;
    }
    // The dialog objects are expected to be in the scene even while they are hidden; the result of
    // the search is used unchecked.
    static CommonDialog2* Find(std::string_view dialog) {
        return Scenes::FindObject("UI Root/PanelSystem")->FindBelow(dialog)->GetComponent<CommonDialog2>();
    }

    // Declared before served, whose paths lie in it: members are built in this order and destroyed
    // in reverse, so the world is gone before its folder is.
    TempFolder folder;
    ServedWorld served{Options(), folder + "/server"};
    Events events;
};

// Leaves nothing waiting for the player. A relation is removed whichever side he stands on, since
// a friend's request would bring up a message of its own.
const std::vector<std::string> NOTHING = {"DELETE FROM notices", "DELETE FROM gifts WHERE user = ?1",
                                          "DELETE FROM relations WHERE ?1 IN (user, other)"};

// Without lives, and with the offer of a film open.
class FilmOfferTest : public MenuControllerTest {
protected:
    // Ends with AdMovieDialog open, so the tests can press "view" first. AnswerAll has to come
    // before the tap, because a dialog still waiting would be in the way of the button.
    void SetUp() override {
        std::vector<std::string> statements = NOTHING;
        statements.push_back("UPDATE users SET lives = 0, life_start = life_start WHERE id = ?1");
        Prepare(statements);
        ASSERT_TRUE(GoToTitle());
        ASSERT_TRUE(GoToMenu());
        AnswerAll();
        TapButton(MainButton::AD_MOVIE);
        served.world.Pass(0.5f);
    }
};

}  // namespace

TEST_F(MenuControllerTest, WhatWaitsComesInItsOrderAndOnce) {
    // Relations are not deleted here, unlike in NOTHING: the friend request that the server has
    // for the player gives the last message. Notices 3 and 7 have no user and are for everybody, 8
    // is for him alone.
    Prepare({
        "DELETE FROM notices",
        "DELETE FROM gifts WHERE user = ?1",
        "INSERT INTO notices VALUES (3, NULL, 0, 'three', ''), (7, NULL, 0, 'seven', ''), (8, ?1, 0, "
        "'eight', '')",
        "INSERT INTO warnings VALUES (4, ?1, 'first'), (5, ?1, 'second')",
        "INSERT INTO gifts VALUES (1, ?1, 0, 'two lives', '1=2'), (2, ?1, 0, 'a diamond', '2=1')",
    });
    ASSERT_TRUE(GoToTitle());
    // These belong to the game, not to the server, and have to be set before the menu looks at
    // them. m_flgUpdate asks for a save, and an icon version one above the last one checked makes
    // the refusal a new one.
    served.world.Do([] {
        ServerData::instance().flgReviewOff = false;
        MeetTwoChallenges();
        UserRecordCommonData::instance().m_flgUpdate = true;
        UserSaveData& user = UserSaveData::instance();
        user.m_iconExist = true;
        user.m_iconState = ConstantsType::IconState::NG;
        user.m_iconVer = user.m_iconNgCheckVer + 1;
    });
    ASSERT_TRUE(GoToMenu());
    AnswerAll();
    // Confirmations are grouped differently: the general news share one call after all three were
    // read and the personal one has its own, each warning is confirmed before the next is shown,
    // and the gifts are received together.
    const Events wanted = {
        "NewsDialog: three",
        "NewsDialog: seven",
        "NewsDialog: eight",
        "trigger/rnews newsid=3,7",
        "trigger/rnotice noticeid=8",
        "NewsDialog: 警告",
        "trigger/rwarning warningid=4",
        "NewsDialog: 警告",
        "trigger/rwarning warningid=5",
        "GiftDialog: two lives",
        "GiftDialog: a diamond",
        "gift/receive giftid=all",
        "system/save",
        "RewardDialog: アバター",
        "RewardDialog: 二つ名",
        "challenge/set ids=6,8",
        "ReviewConfirmDialog: ★ちょこっとアンケート★",
        "trigger/enquete result=1",
        "ReviewResultDialog: ありがとうございます！",
        "ReviewMoveDialog: レビューのお願い",
        "MessageDialog: アバターに使用されている",
        "MessageDialog: フレンド申請が来ています。",
    };
    EXPECT_EQ(events, wanted);
    EXPECT_EQ(Dimmed(), 0.0f);
    // The gift of two lives is in this sum. It goes beyond five, so lives that are given are not
    // cut off at the limit.
    served.world.Do([] { EXPECT_EQ(UserLifeData::instance().GetHasLifeNum(), 5 + 2 + 1); });

    // Another page asks again, and nothing is left; the review is due after three days.
    events.clear();
    TapButton(MainButton::ONLINE);
    AnswerAll();
    EXPECT_EQ(events, Events());
    served.world.Do([] { EXPECT_FALSE(UserReviewSaveData::instance().IsAfterReviewTiming()); });
    // Only the wall clock jumps. The check just before shows that the review was not due yet, so
    // it is the three days that make it so.
    served.world.clock().SetWall(served.world.clock().WallTicks() + 3 * DateTime::DAY);
    served.world.Step();
    served.world.Do([] { EXPECT_TRUE(UserReviewSaveData::instance().IsAfterReviewTiming()); });
}

TEST_F(MenuControllerTest, SeveralRewardsCanBeSkipped) {
    Prepare(NOTHING);
    ASSERT_TRUE(GoToTitle());
    served.world.Do([] { MeetTwoChallenges(); });
    ASSERT_TRUE(GoToMenu());
    // Waits for the dialog itself, since AnswerAll would press it and go on to the second reward.
    ASSERT_TRUE(served.world.StepUntil([] { return Find("RewardDialog")->showFlg; }));
    served.world.Pass(0.5f);
    ASSERT_TRUE(served.world.Tap("buttonRewardSkip"));
    AnswerAll();
    // Neither reward is in the list: the first was skipped before AnswerAll could note it, and the
    // second never came up. Both ids are confirmed all the same, in one call.
    EXPECT_EQ(events, (Events{"system/save", "challenge/set ids=6,8"}));
    EXPECT_EQ(Dimmed(), 0.0f);
}

TEST_F(MenuControllerTest, WithoutNewsThePageIsFreeAtOnce) {
    Prepare(NOTHING);
    ASSERT_TRUE(GoToTitle());
    ASSERT_TRUE(GoToMenu());
    // Short on purpose: the tap must work while other buttons are still moving in, which shows
    // that nothing holds the page when there is no news.
    served.world.Pass(0.6f);
    TapButton(MainButton::ONLINE);  // the others are still coming in
    AnswerAll();
    EXPECT_EQ(events, Events());
    TapButton(MainButton::SHOP);
    served.world.Pass(0.1f);
    ASSERT_TRUE(served.world.Find("Shop Screen"));
    // With his lives full, the shop has no film to offer; FilmOfferTest finds this same entry when
    // there are none.
    EXPECT_FALSE(served.world.Find("1_ItemAdMovieContainer"));
    ASSERT_TRUE(served.world.Tap("Shop Screen/Panel On Scroll/ButtonBack"));
    AnswerAll();
    EXPECT_FALSE(served.world.Find("Shop Screen"));
    EXPECT_EQ(events, Events());
    EXPECT_EQ(Dimmed(), 0.0f);
}

TEST_F(MenuControllerTest, AFailedCallIsMadeUpForLater) {
    Prepare(NOTHING);
    ASSERT_TRUE(GoToTitle());
    served.world.Do([] { UserRecordCommonData::instance().m_flgUpdate = true; });
    // Cut before the menu is entered, so the save that is due there fails. The menu must open
    // nevertheless.
    served.line().SetConnected(false);
    ASSERT_TRUE(GoToMenu());
    served.world.Pass(30.0f);
    served.line().SetConnected(true);
    // The flag outlives the failed call, and that is what makes the next change of page try again.
    served.world.Do([] { EXPECT_TRUE(UserRecordCommonData::instance().m_flgUpdate); });
    EXPECT_EQ(Dimmed(), 0.0f);
    TapButton(MainButton::ONLINE);
    AnswerAll();
    // One save only: the events are noted at the server's replies, and the first attempt got none.
    EXPECT_EQ(events, Events{"system/save"});
    served.world.Do([] { EXPECT_FALSE(UserRecordCommonData::instance().m_flgUpdate); });
}

TEST_F(FilmOfferTest, ALifeIsNeededForAMatchAndOfferedForAFilm) {
    // Confirms that the statement in SetUp reached the game: no lives, with a limit of five.
    served.world.Do([] { EXPECT_EQ(Find("AdMovieDialog")->GetLabel("life_num")->GetText(), "0/5"); });
    Press("AdMovieDialog", "view");
    // The film is still running after three seconds; the test below gives it 18 to reach its end.
    served.world.Pass(3.0f);
    served.world.Tap({375 + 265, 1334 - 62});  // closes the film
    served.world.Pass(1.0f);
    served.world.Do([] { EXPECT_EQ(Find("AdMovieDialog")->GetLabel("title")->GetText(), "視聴キャンセル"); });
    Press("AdMovieDialog", "confirm");
    AnswerAll();
    // There is no ad/end: a film that was broken off is not reported as seen.
    EXPECT_EQ(events, Events{"ad/start"});
    EXPECT_EQ(Dimmed(), 0.0f);

    served.line().SetConnected(false);
    TapButton(MainButton::AD_MOVIE);
    served.world.Pass(0.5f);
    Press("AdMovieDialog", "view");
    // Time for the call to give up. The server sees nothing of it, so the error message is the
    // only trace in the list.
    served.world.Pass(25.0f);
    AnswerAll();
    served.line().SetConnected(true);
    TapButton(MainButton::ONLINE);
    AnswerAll();
    ASSERT_TRUE(served.world.Tap("MenuOnlineButton"));
    AnswerAll();
    // The events were not cleared since the first film, so its ad/start still leads the list.
    EXPECT_EQ(events, (Events{"ad/start", "MessageDialog: エラーが発生しました。",
                              "MessageDialog: ライフが不足しています。"}));

    // The shop offers the film, too, and leads back to the page.
    served.world.Pass(0.5f);
    // No button was pressed to open the shop: it is up once the message about missing lives has
    // been answered.
    ASSERT_TRUE(served.world.Tap("1_ItemAdMovieContainer/ShopButtonBase"));
    served.world.Pass(0.5f);
    Press("AdMovieDialog", "cancel");
    served.world.Pass(0.5f);
    ASSERT_TRUE(served.world.Tap("Shop Screen/Panel On Scroll/ButtonBack"));
    served.world.Pass(0.5f);
    // The tap succeeds only if the shop is out of the way and the online page takes touches again.
    EXPECT_TRUE(served.world.Tap("MenuOnlineButton"));
}

TEST_F(FilmOfferTest, AFilmSeenToItsEndGivesALife) {
    Press("AdMovieDialog", "view");
    // Long enough for the whole film. The same dialog then comes back with another title, and the
    // life is counted without any further press.
    served.world.Pass(18.0f);
    served.world.Do([] {
        EXPECT_EQ(Find("AdMovieDialog")->GetLabel("title")->GetText(), "視聴完了");
        EXPECT_EQ(UserLifeData::instance().GetHasLifeNum(), 1);
    });
    EXPECT_EQ(events, (Events{"ad/start", "ad/end"}));
}

// The line fails while he watches: he has seen it, so he can ask for his life again.
TEST_F(FilmOfferTest, WhoSawTheFilmCanAskForHisLifeAgain) {
    Press("AdMovieDialog", "view");
    served.world.Pass(3.0f);
    served.line().SetConnected(false);
    // Covers the rest of the film and the failing of the call that reports its end. The cut came
    // after ad/start had gone through, so the server knows that a film was begun.
    served.world.Pass(60.0f);
    served.line().SetConnected(true);
    // The retry repeats the report, and the film need not be watched a second time.
    ASSERT_TRUE(served.world.Tap("Dialog ConnectError/retry"));
    served.world.Pass(5.0f);
    served.world.Do([] { EXPECT_EQ(UserLifeData::instance().GetHasLifeNum(), 1); });
}

TEST_F(MenuControllerTest, ThePlayerComesBackToThePageThatHeLeft) {
    Prepare(NOTHING);
    ASSERT_TRUE(GoToTitle());
    ASSERT_TRUE(GoToMenu());
    AnswerAll();
    // Expects to be called in another scene. The wipe is still closed there and has to be open
    // again once the menu is back. A failed ASSERT in here leaves only the lambda, and the test
    // goes on after it.
    auto comeBack = [&] {
        served.world.Pass(0.5f);
        served.world.Do([] {
            EXPECT_TRUE(ScreenWipeEffect::instance()->m_showFlg());
            // The scenes used here have nothing in them that leads back, so the test starts the
            // move itself.
            TransitionController::MoveScene(std::string(ConstantsSceneName::MENU), false, false);
        });
        ASSERT_TRUE(served.world.WaitForScene(ConstantsSceneName::MENU));
        AnswerAll();
        served.world.Do([] { EXPECT_FALSE(ScreenWipeEffect::instance()->m_showFlg()); });
    };
    TapButton(MainButton::OPTION);
    ASSERT_TRUE(served.world.WaitForScene(ConstantsSceneName::OPTION));
    comeBack();
    EXPECT_TRUE(served.world.Find("MenuMainViewer"));
    EXPECT_FALSE(served.world.Find("MenuOnlineViewer"));

    TapButton(MainButton::ONLINE);
    AnswerAll();
    ASSERT_TRUE(served.world.Tap("MenuOnlineButton"));
    ASSERT_TRUE(served.world.WaitForScene(ConstantsSceneName::MATCHINGONLINE));
    comeBack();
    // The online page must be there without the main page, though the menu scene was built anew;
    // the page he left is remembered across scenes.
    EXPECT_FALSE(served.world.Find("MenuMainViewer"));
    EXPECT_TRUE(served.world.Find("MenuOnlineViewer"));
    ASSERT_TRUE(served.world.Tap("MenuCommonBackButton"));
    served.world.Step(2);
    EXPECT_TRUE(served.world.Find("MenuMainViewer"));
}
