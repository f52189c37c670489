// The avatar editor: one photo a day can be sent, what others see is what was on the screen, chance leaves
// nobody without a face, and the profile page tells how a change went before anything else can be touched.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/base/Digest.h"
#include "engine/draw/Display.h"
#include "game/core/ConstantsSceneName.h"
#include "game/core/ConstantsType.h"
#include "game/master/ServerAvatarMstData.h"
#include "game/net/IconDataManager.h"
#include "game/record/AvatarSaveData.h"
#include "game/record/ServerUserAvatarData.h"
#include "game/scene/TransitionController.h"
#include "game/ui/CommonDialog2.h"
#include "game/user/avatar/CreateAvatarController.h"
#include "game/user/avatar/CreateAvatarSettingAvatar.h"
#include "tests/game/social/SocialWorld.h"
#include "tests/harness/TempFolder.h"

using namespace game;

namespace {

// Plays the editor with two players: the first changes his avatar, and the second is there to see
// the result. Enter gets past the opening choices, Tap fails the test if an object can't be
// tapped, and Message reads a dialog and closes it. The tests then compare what the phone holds
// with what the server or the other player got. Several of them change the server, the line or the
// saved data between taps, so the order of their steps matters.
class AvatarSceneTest : public testing::Test {
protected:
    void Enter() {
        served.world.Do([] { *TransitionController::m_prevScene = ConstantsSceneName::MENU; });
        served.Enter(ConstantsSceneName::CREATEAVATAR);
        // This choice isn't offered on every visit. When it is, the avatar is put together by
        // chance and accepted, so the tests start in the editor itself.
        if (served.world.Find("SelectButton ava")) {
            Tap("SelectButton ava");
            Tap("SelectFirstRandomConfirmDialog/yes");
            Tap("CreateAvatarSelectConfirmDialog/ok");
        }
    }
    void Tap(std::string_view name) { EXPECT_TRUE(served.Tap(name)) << name; }
    // What a message says; it goes away with a tap.
    std::string Message() {
        std::string text;
        GameObject* dialog = served.world.Find("MessageDialog");
        // With no dialog the text stays empty, so a comparison with an expected message fails
        // without a null pointer being used.
        if (!dialog) return text;
        served.world.Do([&] {
            text = dialog->GetComponent<CommonDialog2>()
                       ->GetLabel(BaseCommonDialog::DEFAULT_MSG_LABEL_KEY)
                       ->GetText();
        });
        Tap("MessageDialog");
        return text;
    }

    // A camera that always sees the same.
    static PhoneOptions WithCamera(const std::string& folder) {
        const std::string picture = folder + "/face.png";
        std::filesystem::create_directories(folder);
        const std::vector<uint8_t> png = EncodePng(Image(640, 480));
        std::ofstream(picture, std::ios::binary)
            .write(reinterpret_cast<const char*>(png.data()), static_cast<std::streamsize>(png.size()));
        PhoneOptions options;
        options.screen = {150, 267, {}};  // quickly drawn
        options.settings["camera.pictures"] = picture;
        return options;
    }

    // Declared before the world because its path is needed to build the phone's options.
    TempFolder folder;
    SocialWorld served{2, WithCamera(folder)};
};

}  // namespace

TEST_F(AvatarSceneTest, OthersSeeWhatWasOnTheScreen) {
    auto display = Display::Offscreen(150, 267);
    if (!display) GTEST_SKIP() << "no graphics here";
    display->Attach(served.world.phone());
    Enter();
    served.world.Do([] {
        // Whatever chance may pick for face, eyes and mouth has to be a set that the player
        // already owns.
        for (const auto genre :
             {ServerAvatarMstData::PARTS_GENRE::FACE, ServerAvatarMstData::PARTS_GENRE::EYE,
              ServerAvatarMstData::PARTS_GENRE::MOUTH})
            for (const auto& set : ServerAvatarMstData::instance().GetAvatarSetDataListRandom(genre))
                EXPECT_TRUE(ServerUserAvatarData::instance().HasSetData(set->m_id)) << set->m_setName;
    });
    // The picture is taken from what is drawn, so drawing has to go on during the tap and the few
    // steps after it.
    served.world.onStep = [&] { display->Draw(); };
    EXPECT_TRUE(served.world.Tap("decisionButton"));
    served.world.Step(5);
    served.world.onStep = {};
    served.world.Pass(1.0f);
    Tap("ComplateConfirmDialog/ok");
    served.world.Pass(3.0f);

    const int32_t user = served.UserId(0);
    // The last argument makes this run for the second player, who asks for the first one's icon.
    // The reply needs time to arrive before the texture is read.
    served.world.Do([&] { IconDataManager::instance().AddConeectTargetUserId(user); }, 1);
    served.world.Pass(3.0f);
    Image sent, seen;
    served.world.Do([&] { sent = AvatarSaveData::instance().HeldAvatarTex()->ToImage(); });
    served.world.Do([&] { seen = IconDataManager::instance().GetTexture(user)->ToImage(); }, 1);
    ASSERT_EQ(seen.width, 256);
    EXPECT_EQ(seen.pixels, sent.pixels);
    EXPECT_EQ(seen.at(128, 128)[3], 255);  // a face
    EXPECT_EQ(seen.at(0, 0)[3], 0);        // and nothing of the screen around it
}

// The board below him fits the new window, and he is as large in his picture as before.
TEST_F(AvatarSceneTest, TheEditorFollowsAWindowThatChangesItsShape) {
    auto display = Display::Offscreen(150, 267);
    if (!display) GTEST_SKIP() << "no graphics here";
    display->Attach(served.world.phone());
    Enter();
    const auto takePicture = [&] {
        auto* editor =
            served.world.Find("CreateAvatarSettingAvatar")->GetComponent<CreateAvatarSettingAvatar>();
        bool isDone = false;
        // The routine only starts here. It finishes during the drawn steps below, and isDone has
        // to stay alive until then.
        served.world.Do(
            [&] { editor->StartRoutine(editor->CompleteAvatar(Bind([&isDone] { isDone = true; }))); });
        served.world.onStep = [&] { display->Draw(); };
        EXPECT_TRUE(served.world.StepUntil([&] { return isDone; }));
        served.world.onStep = {};
        Image picture;
        served.world.Do([&] { picture = editor->AvatarTexture()->ToImage(); });
        return picture.pixels;
    };
    const auto before = takePicture();
    // The first window is wider at the same height, the second taller at the same width: width
    // over height goes from about 0.56 to 0.75 and then 0.45.
    for (const Screen& screen : {Screen{.width = 200, .height = 267}, Screen{.width = 150, .height = 333}}) {
        served.world.phone().Resize(screen);
        served.world.Step(2);
        EXPECT_TRUE(takePicture() == before) << screen.width;
        const GameObject* board = served.world.Find("CreateAvatarSelectViewer");
        int32_t widest = 0;
        served.world.Do([&] {
            // One sprite as wide as the view is enough to cover it, so only the widest counts.
            for (const auto* part : board->GetComponentsBelow<CommonSprite>())
                widest = std::max(widest, part->width());
            EXPECT_GE(widest, ViewArea::ViewWidth());
        });
    }
}

TEST_F(AvatarSceneTest, TheProfileTellsHowAChangeWent) {
    // With one change a day allowed, the first rename uses it up and the second is refused.
    served.server.SetSetting("names_a_day", "1");
    Enter();
    Tap("profileButton");
    auto rename = [&](const char* name) {
        Tap("InputNameContainer/Ver2");
        Tap("DialogChangeUserName/ok");
        served.world.Type(name);
        Tap("ButtonBack");  // ends the typing, and nothing else
        Tap("DialogChangeUserName/ok");
        return Message();
    };
    EXPECT_EQ(rename("ひよ"), "変更しました");
    EXPECT_EQ(rename("こ"), "1日の変更制限回数を超えました\n日付が変わるまでお待ち下さい");
    served.world.Do([] {
        auto user = UserSaveData::instance().GetUserData();
        EXPECT_EQ(user->_m_name, "ひよ");
        // Changes the profile on the phone alone, so that there is something left to send when the
        // page is closed. The name checked above shows that the refused one was not stored.
        ++user->m_foodId;
        UserSaveData::instance().SetUserData(user);
    });
    // Cut before the page is closed, so that sending the change fails.
    served.line().SetConnected(false);
    Tap("ButtonBack");
    served.world.Pass(30.0f);
    // The error message must hold back taps on the editor. Reading it with Message also closes it,
    // and only then does the same button work.
    EXPECT_FALSE(served.Tap("decisionButton"));
    EXPECT_EQ(Message(), "エラーが発生しました。");
    Tap("decisionButton");
}

TEST_F(AvatarSceneTest, ASecondPhotoOnOneDayOnlyReplacesARefusedOne) {
    // Begins with an avatar and a photo already saved, so the camera is refused at first.
    served.world.Do([] {
        const auto photo = Texture::Create(512, 512, {255, 200, 150});
        AvatarSaveData::instance().SetAvatarTex(photo.get(), false);
        AvatarSaveData::instance().SetCaptureTex(photo.get(), true);
    });
    Enter();
    Tap("modeCamButton");
    Tap("Dialog CapWarning/ButtonOk");
    EXPECT_EQ(Message(), "1日の変更制限回数を超えました\n日付が変わるまでお待ち下さい");
    EXPECT_FALSE(served.world.Find("changeCamButton"));

    served.world.Do([] {
        UserSaveData& user = UserSaveData::instance();
        user.m_iconExist = true;
        user.m_iconState = ConstantsType::IconState::NG;
        // The refused icon has to be newer than the last refusal checked: with m_iconNgCheckVer at
        // 4, the version becomes 5. Now the camera opens.
        user.m_iconVer = user.m_iconNgCheckVer + 1;
    });
    Tap("modeCamButton");
    EXPECT_TRUE(served.world.Find("changeCamButton"));
}

TEST_F(AvatarSceneTest, ASetIsPaidForOnceThoughTheReplyWasLost) {
    Enter();
    Row<ServerAvatarMstData::AvatarSetData> set;
    served.world.Do([&] {
        for (const auto& one :
             ServerAvatarMstData::instance().GetAvatarSetDataList(ServerAvatarMstData::PARTS_GENRE::EYE_WEAR))
            if (one->m_getType == ServerAvatarMstData::SET_GET_TYPE::DIA) set = one;
        ASSERT_TRUE(set);
        auto* controller = BaseSceneController::GetSceneController<CreateAvatarController>();
        // Opens the dialog directly, without looking for the set in the editor's lists.
        controller->StartRoutine(controller->ShowUnlockDialog(set));
    });
    served.world.Pass(1.0f);
    Tap("Dialog Unlock/Root Dia/buy");
    EXPECT_EQ(Message(), "ダイアが不足しています。");

    const int32_t price = set->m_getTypeParam;
    // Enough for two purchases, so paying twice would show: with a price of 50, the 100 diamonds
    // must end as 50 and not 0. The server and the phone are given the same amount.
    served.Data().Run("UPDATE users SET diamond = ? WHERE id = ?", 2 * price, served.UserId(0));
    served.world.Do([&] { UserSaveData::instance().m_hasDiamondNum = 2 * price; });
    int calls = 0;
    served.onReply = [&](const HttpRequest& request, HttpReply& reply) {
        // The server has already answered when the first reply is emptied, so the purchase is
        // booked but the phone doesn't know. The count rises only for purchases, and the attempt
        // without enough diamonds came before this hook.
        if (request.url.ends_with("shop/buy") && ++calls == 1) reply = {};
    };
    Tap("Dialog Unlock/Root Dia/buy");
    served.world.Pass(15.0f);
    EXPECT_EQ(Message(), "購入しました。");
    // The second call is the phone's own repeat, since the button was tapped only once after the
    // hook was set.
    EXPECT_EQ(calls, 2);
    served.world.Do([&] {
        EXPECT_TRUE(ServerUserAvatarData::instance().HasSetData(set->m_id));
        EXPECT_EQ(UserSaveData::instance().m_hasDiamondNum, price);
    });
}
