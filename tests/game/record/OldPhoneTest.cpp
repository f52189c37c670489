// A phone of an earlier version of the game comes back after an update, and its player misses nothing.
//
// "old-phone.zip" is its data folder, with that of its own server inside: a player's first run, two matches
// against strangers, a won one among friends, and changed options. It stays as it is for good; RecordsTest
// says what to do when a record needs another form.
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/asset/AssetFiles.h"
#include "engine/base/Digest.h"
#include "engine/draw/Texture.h"
#include "engine/kernel/Log.h"
#include "engine/store/Preferences.h"
#include "engine/store/WholeFile.h"
#include "game/App.h"
#include "game/core/ConstantsSceneName.h"
#include "game/core/DebugSaveData.h"
#include "game/master/ServerAssetBundleData.h"
#include "game/master/ServerMiniGameMstData.h"
#include "game/master/ServerMstData.h"
#include "game/master/ServerNewspaperMstData.h"
#include "game/master/ServerSeasonMstData.h"
#include "game/net/AssetBundleSaveDataManager.h"
#include "game/record/AvatarSaveData.h"
#include "game/record/BattlePlayerSaveData.h"
#include "game/record/FriendBattleSettingSaveData.h"
#include "game/record/FriendDataManager.h"
#include "game/record/OptionSaveData.h"
#include "game/record/ReturnSaveData.h"
#include "game/record/ServerUserCheckZodadoData.h"
#include "game/record/UserCharangeInfoSaveData.h"
#include "game/record/UserLifeData.h"
#include "game/record/UserRecordCommonData.h"
#include "game/record/UserRecordFriendData.h"
#include "game/record/UserSaveData.h"
#include "tests/harness/ServedWorld.h"
#include "tests/harness/TempFolder.h"

using namespace game;
namespace fs = std::filesystem;

namespace {

using FriendState = ConstantsType::FriendState;
using GameMode = ConstantsType::GameMode;

// The constructor runs anew for each test, so both tests get a folder of their own with a fresh
// copy of the pack. A test may therefore let the game write into it without the other one seeing
// the changes.
class OldPhoneTest : public testing::Test {
protected:
    OldPhoneTest() {
        const auto files = AssetFiles::OpenPack("tests/game/record/old-phone.zip");
        for (const AssetFiles::Entry& entry : files->Entries())
            ReplaceFile(folder + "/" + entry.file, files->Read(entry));
    }

    // Opens the file anew on each call, so that two calls compare what was on disk at two moments
    // and not what a running game holds in memory. The map takes in every key of the store,
    // versions and checksums as well as bodies.
    std::map<std::string, std::string> Stored() const {
        const PreferenceStore store(folder + "/preferences.db");
        std::map<std::string, std::string> entries;
        for (const std::string& key : store.Keys()) entries[key] = store.Get(key);
        return entries;
    }

    TempFolder folder;
};

// The comma fold goes through the types from left to right: instance() brings a record in from the
// store, and Save() writes it back in the form of today.
template <class... Records>
void SaveAgain() {
    (Records::instance().Save(), ...);
}

}  // namespace

TEST_F(OldPhoneTest, EveryRecordIsReadAndWrittenAsItWas) {
    // Taken before the world exists, because a starting game may itself write to the store.
    const auto before = Stored();
    std::vector<std::string> warnings;
    World world({.dataFolder = folder});
    world.Do([&] {
        // Hung in before the records below are touched, so a warning raised while one is read
        // counts as well as one raised while it is saved. The list is declared before the world
        // and so outlives the listener.
        LogListeners() += Bind([&](const LogMessage& message) {
            if (message.type != LogType::LOG) warnings.push_back(message.text);
        });
        // A new record has to be added to this list. One that is never saved leaves its entry as
        // it was and would pass the comparison below without being tried.
        SaveAgain<AssetBundleSaveDataManager, AvatarSaveData, BattlePlayerSaveData, DebugSaveData,
                  FriendBattleSettingSaveData, OptionSaveData, ReturnSaveData, ServerAssetBundleData,
                  ServerAvatarMstData, ServerCharengeMstData, ServerCheckZodadoAnimalMstData,
                  ServerMiniGameMstData, ServerMstData, ServerNewspaperMstData, ServerQuestionMstData,
                  ServerSeasonMstData, ServerTwoNameMstData, ServerUserCheckZodadoData,
                  UserCharangeInfoSaveData, UserRecordCommonData, UserRecordFriendData, UserSaveData>();
        EXPECT_GT(ServerMstData::instance().verMst(), 0);  // all tables hold rows
    });
    EXPECT_EQ(warnings, std::vector<std::string>());
    // A record that was misread and fell back to its defaults would now have another body and sum.
    // The world still lives here, so the result doesn't hang on what its end might write.
    EXPECT_EQ(Stored(), before);
}

TEST_F(OldPhoneTest, ItsPlayerMissesNothing) {
    // The server works on its own folder within the same unpacked pack, so the phone meets the
    // server that it was recorded with.
    ServedWorld served(MakeOptions({.dataFolder = folder}), folder + "/server");
    World& world = served.world;
    // Set before the game begins, since lives come back by the clock: the 4 lives out of 5
    // expected below belong to this moment.
    world.clock().SetWall(DateTime::Of(2024, 1, 4, 21, 55).ticks);
    world.Do([] { game::Begin(); });
    // An assertion, not an expectation: without the title there is nothing to tap, and the checks
    // further down would only fail for the wrong reason.
    ASSERT_TRUE(world.StepUntil(
        [] { return Scenes::FindObject("UI Root/PanelDefault/BootTitle") != nullptr; }, 30.0f));
    world.Pass(12.0f);
    world.Tap({375, 300});
    ASSERT_TRUE(world.StepUntil([] { return Scenes::Active()->Name() == ConstantsSceneName::MENU; }));
    world.Do([] {
        const UserSaveData& user = UserSaveData::instance();
        EXPECT_EQ(user.m_name(), "ピヨ");
        EXPECT_EQ(user.GetTwoName(), "銀河いちのビビリ野郎");
        EXPECT_EQ(user.m_friendCodeStr(), "485 657 514");
        EXPECT_EQ(UserLifeData::instance().GetHasLifeNum(), 4);
        EXPECT_EQ(UserLifeData::instance().GetHasLifeCase(), 5);

        const auto online = UserRecordCommonData::instance().GetGameModeRecordData(GameMode::ONLINE);
        // Two matches with 1006 points in all and a best of 652, so the other one brought 354.
        EXPECT_EQ(online->m_playNum, 2);
        EXPECT_EQ(online->m_maxScore, 652);
        EXPECT_EQ(online->m_totalScore, 1006);
        EXPECT_EQ(online->m_prevRank, 3);
        // A first place in a match would have set this flag, as MatchesAddUp in RecordsTest shows.
        EXPECT_FALSE(online->m_first_1);
        const auto room = UserRecordCommonData::instance().GetGameModeRecordData(GameMode::FRIEND);
        EXPECT_EQ(room->m_conWin, 1);
        EXPECT_EQ(room->m_coolNum, 1);
        EXPECT_EQ(UserRecordCommonData::instance().GetMiniGameRecord(user.m_id())->Get(2)->m_maxScore, 1200);

        const auto friends = FriendDataManager::instance().GetFriendDataList(FriendState::SUCCESS);
        // Must hold before friends[2] is read.
        ASSERT_EQ(friends.size(), 3u);
        EXPECT_EQ(friends[2]->m_name(), "寸止め太郎");
        using Together = UserRecordFriendData::RecordData::SaveType;
        const auto together = UserRecordFriendData::instance().GetData(friends[2]->m_id);
        EXPECT_EQ(together->GetValue(Together::POINT_TOTAL_SELF), 1331);
        EXPECT_EQ(together->GetValue(Together::POINT_TOTAL_FRIEND), 336);

        const AvatarSaveData& avatar = AvatarSaveData::instance();
        // One sum stands for all pixels of the picture, so no second picture has to be kept for
        // comparison.
        EXPECT_EQ(Crc32(avatar.HeldAvatarTex()->Pixels()), 3792628258);
        using Genre = ServerAvatarMstData::PARTS_GENRE;
        const auto parts = *avatar.GetAvatarPartsInfo();
        EXPECT_EQ(parts.Get(Genre::FACE)[0].m_setId, 2);
        EXPECT_EQ(parts.Get(Genre::SKIN)[0].m_listPos[1], Vec3(96, -40));  // where the player put it

        using Option = OptionSaveData::SaveType;
        // A new phone has 5 for both levels, so options that had fallen back to their defaults
        // would be noticed here.
        EXPECT_EQ(OptionSaveData::instance().GetParam(Option::BGM), 3);
        EXPECT_EQ(OptionSaveData::instance().GetParam(Option::SE), 4);
        EXPECT_FALSE(OptionSaveData::instance().GetFlag(Option::VIBRATION));
        EXPECT_TRUE(OptionSaveData::instance().GetFlag(Option::SOUND));
        // The challenge that he has met was told and rewarded.
        EXPECT_TRUE(UserCharangeInfoSaveData::instance().GetNewComplateChallengeIds(true).empty());
    });
}
