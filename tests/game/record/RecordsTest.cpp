/*
 * Checks that the game's records survive restarts, damaged entries, bad replies and changes of
 * their own code. Every test works on a Store, a temporary folder that stays while each Run starts
 * a new phone on it; what a second Run finds can only have come through the folder or the clock.
 * Put plants an entry before a Run, Open and ExpectSum look at the file after it, and the work in
 * between goes through the records' instance() calls inside the phone. The last test fills the
 * records with fixed values and holds the sum of each stored body against a table, so a changed
 * form can't slip through.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/base/Digest.h"
#include "engine/base/Text.h"
#include "engine/draw/Texture.h"
#include "engine/kernel/Journal.h"
#include "engine/kernel/Log.h"
#include "engine/kernel/Phone.h"
#include "engine/store/Preferences.h"
#include "game/backstage/ServerUserQuestionData.h"
#include "game/core/Constants.h"
#include "game/core/DebugSaveData.h"
#include "game/core/Util.h"
#include "game/master/ServerAssetBundleData.h"
#include "game/master/ServerMstData.h"
#include "game/master/ServerShopData.h"
#include "game/net/AssetBundleSaveDataManager.h"
#include "game/net/IconDataManager.h"
#include "game/record/AvatarSaveData.h"
#include "game/record/BattlePlayerSaveData.h"
#include "game/record/FriendBattleSettingSaveData.h"
#include "game/record/OptionSaveData.h"
#include "game/record/ReturnSaveData.h"
#include "game/record/ServerUserCheckZodadoData.h"
#include "game/record/UserCharangeInfoSaveData.h"
#include "game/record/UserLifeData.h"
#include "game/record/UserRecordCommonData.h"
#include "game/record/UserRecordFriendData.h"
#include "game/record/UserReviewSaveData.h"
#include "game/record/UserSaveData.h"
#include "tests/harness/TempFolder.h"

using namespace game;

namespace {

// A folder that phones can hand on to each other, and a clock to turn.
struct Store {
    TempFolder folder;
    // All phones of one store share this clock, so time set between two runs is what the next one
    // starts with. The tests count on its first value, 10 March 2024 at 15:00: stored dates,
    // healed lives and the current day of the check all follow from it.
    std::shared_ptr<SteppedClock> clock = std::make_shared<SteppedClock>(DateTime::Of(2024, 3, 10, 15).ticks);

    // The folder has to be there at once, because Put may write into it before any phone has run.
    Store() { std::filesystem::create_directories(std::string(folder)); }

    // A start of the game: everything but the store is new. Returns the warnings.
    std::vector<std::string> Run(const std::function<void()>& work) {
        // Declared before the phone, since the listener writes to it for as long as the phone may
        // log.
        std::vector<std::string> warnings;
        PhoneOptions options;
        options.dataFolder = folder;
        options.clock = clock;
        // The records' instances go with the phone. The next Run makes new ones, which have to
        // read the store again.
        Phone phone(options);
        phone.Do([&] {
            // In place before the work starts, so warnings from the first instance() call of a
            // record are caught, too.
            LogListeners() += Bind([&](const LogMessage& message) {
                if (message.type != LogType::LOG) warnings.push_back(message.text);
            });
            work();
        });
        return warnings;
    }

    // The stored sum is the CRC-32 of the body's raw bytes, before Base64, written as a decimal
    // number. Comparing it holds the whole body to its form without keeping the body in the test.
    void ExpectSum(std::string_view label, std::string_view crc) const {
        EXPECT_EQ(Open().Get(std::string(label) + ".crc"), crc) << label;
    }

    // Each call gives a fresh view of the file, so a check after a Run sees what that Run has
    // left.
    PreferenceStore Open() const { return PreferenceStore(folder + "/preferences.db"); }
    // As a damaged disk or another program would leave it.
    void Put(const std::string& label, const std::string& version, const Bytes& body,
             const std::string& crc = "") {
        // A record lies under three keys: its version, its body as Base64 and the sum of the body.
        // An empty crc asks for the right sum, so that a bad body gets past the sum check and has
        // to be caught by the code that reads it; any other text is stored as it is, to plant a
        // wrong sum.
        PreferenceStore store = Open();
        store.Set(label + ".version_res", version);
        store.Set(label + ".body", Base64Encode(body));
        store.Set(label + ".crc", crc.empty() ? ToText(Crc32(body)) : crc);
        // Written out now, because the next phone opens the file for itself.
        store.Flush();
    }
};

// Returns just the bytes that were written, in that order. Version and sum aren't part of them;
// Put adds those.
Bytes BodyOf(const std::function<void(ByteWriter&)>& write) {
    ByteWriter writer;
    write(writer);
    return writer.Take();
}

}  // namespace

TEST(Records, FirstStartWritesTheDefaults) {
    Store store;
    // Nothing is set or saved here: asking for the instance is enough to put a record's defaults
    // into an empty store.
    store.Run([] {
        OptionSaveData::instance();
        UserSaveData::instance();
        UserRecordCommonData::instance();
        UserReviewSaveData::instance();
    });
    PreferenceStore file = store.Open();
    EXPECT_EQ(file.Get("OptionSaveData.body"), "BQAAAAAAAAABAQAAAAUAAAACAAAABQAAAAMAAAABBAAAAAE=");
    EXPECT_EQ(file.Get("OptionSaveData.crc"), "2944377429");
    EXPECT_EQ(file.Get("UserSaveData.body"), "/////wIAAAABAAAAAAAAAAIAAAAAAAAA");
    EXPECT_EQ(file.Get("UserSaveData.crc"), "3648790431");
    EXPECT_EQ(file.Get("UserSaveData.version_res"), "3");
    // Only the lengths are held here. The sums in MatchesAddUp and EveryOneKeepsItsForm hold the
    // bytes of these two records.
    EXPECT_EQ(Base64Decode(file.Get("UserRecordCommonData.body"))->size(), 269u);
    EXPECT_EQ(Base64Decode(file.Get("UserReviewSaveData.body"))->size(), 24u);
}

TEST(Records, DamagedBodiesBecomeDefaults) {
    // The body is a count followed by pairs of key and value. This one has a single pair, key 0
    // with false, which turns the sound off.
    Bytes sound = BodyOf([](ByteWriter& w) { w.Int32(1), w.Int32(0), w.Bool(false); });
    // Key 1 has a number as its value, but only one byte follows, so reading runs past the end.
    Bytes cut = BodyOf([](ByteWriter& w) { w.Int32(1), w.Int32(1), w.Bool(false); });
    // Promises more than two billion pairs and brings none. The reader has to stop at the end of
    // the data and not trust the count.
    Bytes huge = BodyOf([](ByteWriter& w) { w.Int32(INT32_MAX); });
    struct Case {
        std::string version;
        Bytes body;
        std::string crc;
        bool soundOn;
        size_t warnings;
    };
    // The first case is read as it stands, so the sound is off. An older version starts the record
    // anew without a warning. A wrong sum and one that isn't a number each give the defaults and
    // one warning, and so do the last two bodies, whose sums are right but whose content can't be
    // read.
    const Case CASES[] = {
        {"3", sound, "", false, 0}, {"2", sound, "", true, 0}, {"3", sound, "12345", true, 1},
        {"3", sound, "x", true, 1}, {"3", cut, "", true, 1},   {"3", huge, "", true, 1},
    };
    for (const Case& c : CASES) {
        // A store for each case, as the game writes its defaults over what was planted.
        Store store;
        store.Put("OptionSaveData", c.version, c.body, c.crc);
        auto warnings = store.Run([&] {
            EXPECT_EQ(OptionSaveData::instance().GetFlag(OptionSaveData::SaveType::SOUND), c.soundOn);
            // Holds for the readable body as well, which has no pair for SE: a key that is missing
            // keeps its default.
            EXPECT_EQ(OptionSaveData::instance().GetParam(OptionSaveData::SaveType::SE), 5);
        });
        EXPECT_EQ(warnings.size(), c.warnings);
        // The store now holds what the game goes on with.
        store.Run([&] {
            EXPECT_EQ(OptionSaveData::instance().GetFlag(OptionSaveData::SaveType::SOUND), c.soundOn);
        });
        // Also true for the case that was planted as version 2.
        EXPECT_EQ(store.Open().Get("OptionSaveData.version_res"), "3");
    }
}

TEST(Records, AReplayLeavesThePlayersStoreAlone) {
    Store store;
    auto journal = std::make_shared<Journal>();
    // Takes the journal by reference, so the second call runs with the one that is put in its
    // place below.
    auto run = [&](int level) {
        PhoneOptions options;
        options.dataFolder = store.folder;
        options.clock = store.clock;
        options.journal = journal;
        Phone phone(options);
        phone.Do([&] {
            OptionSaveData& option = OptionSaveData::instance();
            // Expected in both runs. The first finds the default in an empty store; the second
            // would find 2 there, but gets the 5 that the journal noted.
            EXPECT_EQ(option.GetParam(OptionSaveData::SaveType::BGM), 5);
            option.SetParam(OptionSaveData::SaveType::BGM, level, true);
        });
    };
    run(2);
    // Saved and parsed again, the journal of the first run becomes one to replay from.
    journal = std::make_shared<Journal>(*Journal::Parse(journal->Save()));
    run(4);
    // The replay set 4, yet the store still has the 2 of the first run.
    store.Run([] { EXPECT_EQ(OptionSaveData::instance().GetParam(OptionSaveData::SaveType::BGM), 2); });
}

// What a later version of the game has saved under a key of its own isn't taken for keys and values.
TEST(Records, AnUnknownKeyEndsTheRecord) {
    using Room = FriendBattleSettingSaveData::SaveType;
    Store store;
    // The count says three pairs. After the password comes key 999, whose value has an unknown
    // length. A reader that merely passed over the key would take the next two numbers for a pair
    // and set MODE_SELECT_TORIMAKI to 77.
    store.Put("FriendBattleSettingSaveData", "5", BodyOf([](ByteWriter& w) {
                  w.Int32(3);
                  w.Int32(static_cast<int32_t>(Room::PASSWORD)), w.Text("1234");
                  w.Int32(999), w.Int32(static_cast<int32_t>(Room::MODE_SELECT_TORIMAKI)), w.Int32(77);
              }));
    store.Run([] {
        const auto& room = FriendBattleSettingSaveData::instance();
        // What stood before the unknown key is kept.
        EXPECT_EQ(room.GetPassword(), "1234");
        EXPECT_EQ(room.GetIndex(Room::MODE_SELECT_TORIMAKI),
                  Constants::GAME_SELECT_TORIMAKI_MODE_DEFAULT_INDEX);
    });
}

TEST(Records, AMatchToReturnToOutlivesTheGame) {
    Store store;
    using Type = ReturnSaveData::ReturnDataType;
    ReturnSaveData::Names names{{1002, "ひよこ"}, {7, "b"}};
    store.Run([&] {
        // One value of each kind: a text, a number and a list of names. Nothing here calls Save,
        // so SetReturnData itself has to store them for the next run.
        ReturnSaveData::instance().SetReturnData(Constants::GameMode::FRIEND,
                                                 {{Type::LOBBY_NAME, std::string("Rel_Friend_")},
                                                  {Type::ROOM_ID, 12},
                                                  {Type::USER_ID_NAME, names}});
    });
    store.ExpectSum("ReturnSaveData", "2397717327");
    store.Run([&] {
        ReturnSaveData& data = ReturnSaveData::instance();
        EXPECT_TRUE(data.m_flgReturn);
        EXPECT_EQ(data.m_gamMode, Constants::GameMode::FRIEND);
        EXPECT_EQ(data.GetText(Type::LOBBY_NAME), "Rel_Friend_");
        EXPECT_EQ(data.GetNumber(Type::ROOM_ID), 12);
        EXPECT_EQ(data.GetNames(), names);
        // Again without a Save: the last run must find the flag cleared in the store.
        data.Clear(true);
    });
    store.Run([&] { EXPECT_FALSE(ReturnSaveData::instance().m_flgReturn); });
}

TEST(Records, TheAvatarKeepsItsPictures) {
    Store store;
    using Genre = ServerAvatarMstData::PARTS_GENRE;
    store.Run([&] {
        AvatarSaveData& avatar = AvatarSaveData::instance();
        auto picture = Texture::Create(256, 256);
        // One marked pixel at uneven coordinates, with four different channels, shows up swapped
        // axes as well as swapped colours.
        picture->SetPixel(3, 5, {1, 2, 3, 4});
        // The last argument asks for saving. The first two calls leave it out, and the third
        // writes all three changes in one go.
        avatar.SetAvatarTex(picture.get(), false);
        auto photo = Texture::Create(20, 10, {9, 8, 7, 6});
        avatar.SetCaptureTex(photo.get(), false);
        // Set 5 has two positions and set 6 has none, so an empty list has to come through the
        // store, too.
        avatar.SetAvatarPartsInfo(
            {{Genre::EYE, {{5, {{1, 2}, {3, 4}}}, {6, {}}}}, {Genre::FACE, {{1, {{0, -20}}}}}}, true);
    });
    store.ExpectSum("AvatarSaveData", "3244650023");
    store.Run([&] {
        AvatarSaveData& avatar = AvatarSaveData::instance();
        EXPECT_EQ(avatar.GetAvatarTex()->GetPixel(3, 5), Rgba(1, 2, 3, 4));
        EXPECT_EQ(avatar.GetCaptureTex()->Width(), 20);
        // The last pixel of a 20 by 10 picture: the photo keeps its own size and isn't brought to
        // that of the avatar.
        EXPECT_EQ(avatar.GetCaptureTex()->GetPixel(19, 9), Rgba(9, 8, 7, 6));
        // The day of the store's clock, without the hour.
        EXPECT_EQ(avatar.GetCaptureDate(), "2024-03-10");
        auto info = *avatar.GetAvatarPartsInfo();
        EXPECT_EQ(info.Keys(), (std::vector{Genre::EYE, Genre::FACE}));
        EXPECT_EQ(info[Genre::EYE][0].m_listPos[1], Vec3(3, 4));
        EXPECT_EQ(info[Genre::EYE][1].m_setId, 6);

        // A picture of another size must not cost the player his avatar at the next start.
        avatar.SetAvatarTex(Texture::Create(64, 32, {5, 5, 5, 255}).get(), true);
    });
    store.Run([&] {
        // A 64 by 32 picture has no pixel (255, 255) of its own. Its colour is expected there
        // because the avatar is kept at 256 by 256.
        EXPECT_EQ(AvatarSaveData::instance().GetAvatarTex()->GetPixel(255, 255), Rgba(5, 5, 5, 255));
        EXPECT_TRUE(AvatarSaveData::instance().ExistCaptureTex());
    });
    // Announces 262144 bytes, which is 256 * 256 * 4, but only four follow. The version has to be
    // the current one: an older one would start the record anew without the warning that is
    // counted below.
    store.Put("AvatarSaveData", "8", BodyOf([](ByteWriter& w) { w.Int32(262144), w.Int32(0); }));
    auto warnings = store.Run([&] { EXPECT_FALSE(AvatarSaveData::instance().ExistAvatarTex()); });
    EXPECT_EQ(warnings.size(), 1u);
}

TEST(Records, MatchesAddUp) {
    Store store;
    using Mode = Constants::GameMode;
    using Result = Constants::GameResusltType;
    // The result of one play of a mini game, with all other fields left at their defaults.
    auto play = [](int32_t score, Result result) {
        UserGameData data;
        data.score = score;
        data.resusltType = result;
        return data;
    };
    std::string property;
    store.Run([&] {
        UserRecordCommonData& records = UserRecordCommonData::instance();
        // A first place among four with -7 points, with two plays of mini game 3. The next call
        // adds a fourth place with 0 points and one play of mini game 5.
        records.AddRecordData(Mode::ONLINE, -7, 1, 4,
                              {{3, {play(10, Result::CRAZY), play(4, Result::OVER)}}});
        records.AddRecordData(Mode::ONLINE, 0, 4, 4, {{5, {play(900, Result::TIME_OVER)}}});
        records.Save();
    });
    store.ExpectSum("UserRecordCommonData", "1723695690");
    store.Run([&] {
        UserRecordCommonData& records = UserRecordCommonData::instance();
        auto online = records.GetGameModeRecordData(Mode::ONLINE);
        EXPECT_TRUE(online->m_first_1 && online->m_first_w);
        // The fourth place ended the row of wins and began one of defeats.
        EXPECT_EQ(online->m_conWin, 0);
        EXPECT_EQ(online->m_conLose, 1);
        EXPECT_EQ(online->m_maxScore, 0);
        EXPECT_EQ(online->m_firstTimeScore, -7);
        // -7 points over two matches: the division of whole numbers drops the fraction towards
        // zero, so -3.5 becomes -3.
        EXPECT_EQ(online->m_avgScore(), -3);
        // The mode also counts the results of its mini games: of the three plays, one was CRAZY
        // and one TIME_OVER.
        EXPECT_EQ(online->m_coolNum, 1);
        EXPECT_EQ(online->m_timeoutNum, 1);
        auto games = *records.GetMiniGameRecord(-1);
        // Both plays came from the same match, and the later score of 4 leaves the best at 10.
        EXPECT_EQ(games.Get(3)->m_playNum, 2);
        EXPECT_EQ(games.Get(3)->m_maxScore, 10);
        EXPECT_EQ(records.GetTotalCoolNumMiniGame(), 1);

        // The short form that other players get to see.
        property = online->Get2PlayerPropertie();
        EXPECT_EQ(property.size(), 36u);
        auto seen = UserRecordCommonData::GetGameModeDataFromPlayerPropertie(property);
        EXPECT_EQ(seen->m_playNum, 2);
        EXPECT_EQ(seen->m_prevPlay, online->m_prevPlay);
        // The total isn't part of that form: it is -7 in the record and 0 when read back, while
        // the number of plays and the date come through.
        EXPECT_EQ(seen->m_totalScore, 0);
    });
}

TEST(Records, TheBackupComesBackFromTheServer) {
    Store store;
    std::string backup;
    store.Run([&] {
        UserGameData play;
        // Read by way of a float, it would come back as 16777216.
        play.score = 16777217;  // one more than single precision holds
        UserRecordCommonData& records = UserRecordCommonData::instance();
        records.AddRecordData(Constants::GameMode::PASSWORD, 16777217, 2, 3, {{8, {play}}});
        auto mate = std::make_shared<UserRecordFriendData::RecordData>(57);
        mate->SetDefault();
        mate->AddValue(UserRecordFriendData::RecordData::SaveType::PLAY_NUM, 3);
        UserRecordFriendData::instance().SetData(mate, false);
        // The backup of the common record takes in the friends' records as well, under "fp".
        backup = records.GetSendJsonData().ToString();
        // Only the PASSWORD mode was played, so the online entry shows its defaults, with
        // 0001-01-01 for a date that was never set.
        EXPECT_TRUE(
            backup.starts_with(R"({"ol":{"1":1,"2":0,"3":0,"4":0,"5":0,"6":-1,"7":"0001-01-01","8":0,)"));
        EXPECT_TRUE(backup.ends_with(R"("fp":{"57":{"id":57,"0":3,"100":0,"101":0,"200":0,"201":0}}})"));
    });
    // It travels as JSON in a JSON text.
    std::string reply = R"({"id":57,"savedata":")" + Replace(backup, "\"", "\\\"") + "\"}";
    // A phone that has never played, so whatever it knows later came from the reply. Only quotes
    // were escaped above, so the backup must not hold a backslash of its own.
    Store other;
    // Read in one run and checked in the next: restoring has to store the records, not just fill
    // them in memory.
    other.Run([&] { UserSaveData::instance().ReadResponse(MyJsonObject(reply)); });
    other.Run([&] {
        auto mode = UserRecordCommonData::instance().GetGameModeRecordData(Constants::GameMode::PASSWORD);
        EXPECT_EQ(mode->m_totalScore, 16777217);
        // The match was played at 15:00, but the backup keeps only the day.
        EXPECT_EQ(mode->m_prevPlay, DateTime::Of(2024, 3, 10));
        EXPECT_EQ(UserRecordCommonData::instance().GetMiniGameRecord(-1)->Get(8)->m_maxScore, 16777217);
        EXPECT_TRUE(UserRecordFriendData::instance().GetData(57));
    });
}

TEST(Records, WhatOthersSendCanNotHurt) {
    Store store;
    auto warnings = store.Run([&] {
        // In order: nothing, text that isn't Base64, Base64 of three bytes where a number needs
        // four, a count far beyond the data, and a count of 5 with two values behind it.
        const std::string CASES[] = {
            "",
            "no Base64",
            "AAAA",
            Util::Serialize([](ByteWriter& w) { w.Int32(INT32_MAX), w.Int32(1); }),
            Util::Serialize([](ByteWriter& w) { w.Int32(5), w.Int32(1), w.Int32(2); }),
        };
        // Each text goes through all three readers, and each of them has to answer with its own
        // empty value instead of throwing.
        for (const std::string& text : CASES) {
            EXPECT_TRUE(UserSaveData::GetQuestionDataFromPlayerPropertie(text).Empty());
            EXPECT_EQ(UserSaveData::GetTwoNameDataFromPlayerPropertie(text), "");
            EXPECT_EQ(UserRecordCommonData::GetGameModeDataFromPlayerPropertie(text)->m_playNum, 0);
        }
        // Play records that can't be read leave the earlier ones.
        UserDataManager& users = UserDataManager::instance();
        users.ReadResponse(
            MyJsonObject(R"({"uid":5,"name":"a","savedata":"{\"mg\":{\"3\":{\"1\":3,\"5\":2}}}"})"));
        auto first = users.GetUserDataOther(5);
        // The savedata is in turn a JSON text with a word where a number belongs, a text that
        // isn't JSON, and a plain number instead of a text.
        for (const char* bad : {R"("{\"mg\":{\"3\":{\"1\":\"x\"}}}")", R"("[[[[")", "12"})
            users.ReadResponse(MyJsonObject(std::string(R"({"uid":5,"name":"b","savedata":)") + bad + "}"));
        EXPECT_EQ(UserRecordCommonData::instance().GetMiniGameRecord(5)->Get(3)->m_playNum, 2);
        // The same object as before: later replies change it in place, so whoever holds it sees
        // the new name.
        EXPECT_EQ(users.GetUserDataOther(5), first);
        EXPECT_EQ(first->m_name(), "b");
        // No reply has named one, so it stays at -1.
        EXPECT_EQ(first->m_twoNameLeft, -1);
    });
    // Falling back to empty values must not be silent. This is a lower bound, so a reader may
    // report one bad text in more than one warning.
    EXPECT_GE(warnings.size(), 10u);
}

TEST(Records, ADayOfTheCheckCountsOnce) {
    Store store;
    using Check = ServerUserCheckZodadoData;
    store.Run([&] {
        // Yesterday with two games and today with four, by the store's clock.
        for (auto [day, games] : {std::pair(9, 2), std::pair(10, 4)}) {
            auto data = std::make_shared<Check::Data>();
            data->m_dateTime = DateTime::Of(2024, 3, day, 9);
            for (int i = 0; i < games; ++i) data->AddMiniGameData(Check::GameData(i));
            Check::instance().SetData(data);
        }
        Check::instance().Save();
        EXPECT_EQ(Check::instance().GetDontSendDataList().size(), 1u);  // today's is still being played
        // Here the game is killed.
    });
    store.ExpectSum("ServerUserCheckZodadoData", "3538485529");
    store.Run([&] {
        auto unsent = Check::instance().GetDontSendDataList();
        // An assertion, because the first entry is read right after it.
        ASSERT_EQ(unsent.size(), 1u);
        EXPECT_EQ(unsent[0]->m_zodadoPoint, 99);
        // The list was asked for before and after the restart, and the day had two games, but the
        // mode still counts one play.
        EXPECT_EQ(
            UserRecordCommonData::instance().GetGameModeRecordData(Constants::GameMode::CHIKIN)->m_playNum,
            1);
        // Given without an hour, while the record was made for nine o'clock: it is found by its
        // day.
        Check::instance().UpdateSendConnectedFlg(DateTime::Of(2024, 3, 9), true);
        EXPECT_TRUE(Check::instance().GetDontSendDataList().empty());

        Check::Data day;
        // The last entry has too few parts and is dropped. In the third place only 1 comes back as
        // it was; the 2 turns into 0. The total is 812 + 990 = 1802.
        day.SetGameDataStr("3:812:1:1,7:990:2:4,5:1");
        EXPECT_EQ(day.GetGameDataStr(), "3:812:1:1,7:990:0:4");
        EXPECT_EQ(day.GetTotalScore(), 1802);
    });
    // Only the running month and the eleven before it are kept.
    store.Run([&] {
        // The clock stands in March 2024, so the oldest month kept is April 2023. The two dates
        // lie on either side of that border.
        for (DateTime date : {DateTime::Of(2023, 3, 31), DateTime::Of(2023, 4, 1)}) {
            auto data = std::make_shared<Check::Data>();
            data->m_dateTime = date;
            Check::instance().SetData(data);
        }
        Check::instance().Save();
    });
    store.Run([&] {
        // The key is the date as one number: year, month, day.
        EXPECT_FALSE(Check::instance().GetData(20230331));
        EXPECT_TRUE(Check::instance().GetData(20230401));
    });
}

TEST(Records, LivesComeBackByTheServersClock) {
    struct Case {
        const char* lives;
        int32_t current, healSec;
    };
    // The clock stands at 15:00 and a life takes 900 seconds. In the first case 2000 seconds have
    // passed: two lives, and 200 seconds towards the next. In the second, 3000 seconds bring three
    // lives, which fills the five, and the rest is dropped. A missing or unreadable time heals
    // nothing, and more lives than the maximum aren't cut. A time 30 seconds ahead of the clock
    // gives -30 and takes no life away.
    const Case CASES[] = {
        {R"({"life_current":2,"life_max":5,"life_time":"2024-03-10 14:26:40"})", 4, 200},
        {R"({"life_current":2,"life_max":5,"life_time":"2024-03-10 14:10:00"})", 5, 0},
        {R"({"life_current":2,"life_max":5,"life_time":"0"})", 2, 0},
        {R"({"life_current":7,"life_max":5,"life_time":"2024-03-10 14:10:00"})", 7, 0},
        {R"({"life_current":2,"life_max":5,"life_time":"2024-03-10 15:00:30"})", 2, -30},
        {R"({"life_current":2,"life_max":5,"life_time":"soon"})", 2, 0},
    };
    for (const Case& c : CASES) {
        // Each case starts on a new phone, so no lives are left over from the one before.
        Store store;
        store.Run([&] {
            UserLifeData& lives = UserLifeData::instance();
            lives.ReadResponse(MyJsonObject(c.lives));
            EXPECT_EQ(lives.m_current, c.current) << c.lives;
            EXPECT_EQ(lives.m_healSec, c.healSec) << c.lives;
        });
    }
}

TEST(Records, TheReviewIsAskedForAfterThreeDays) {
    Store store;
    store.Run([&] {
        // Due at once on a phone that has never been asked.
        EXPECT_TRUE(UserReviewSaveData::instance().IsAfterReviewTiming());
        UserReviewSaveData::instance().UpdateAfterReviewDate(true);
    });
    // Days count, not hours: midnight of the 13th is only 57 hours after the 10th at 15:00, yet
    // the question is due, while at 23:00 on the 12th it isn't.
    for (auto [day, hour, due] : {std::tuple(12, 23, false), std::tuple(13, 0, true)}) {
        store.clock->SetWall(DateTime::Of(2024, 3, day, hour).ticks);
        store.Run([&] { EXPECT_EQ(UserReviewSaveData::instance().IsAfterReviewTiming(), due); });
    }
}

TEST(Records, ChallengesAreOfferedUntilTheServerKnows) {
    Store store;
    // Both runs call this before they ask for challenges. The JSON object is a temporary that
    // lives until the end of the call, so the pointer to it is good only that long.
    const auto readTable = [] {
        ServerCharengeMstData::instance().ReadResponse(&static_cast<const MyJsonObject&>(MyJsonObject(
            R"([{"id":1,"charenge_type":11,"param_1":1},{"id":2,"charenge_type":1,"param_1":10},)"
            R"({"id":3,"charenge_type":41,"param_1":2},{"id":4,"charenge_type":38,"param_1":0}])")));
    };
    store.Run([&] {
        readTable();
        UserCharangeInfoSaveData& challenges = UserCharangeInfoSaveData::instance();
        // Challenge 4 asks for 0 and is therefore met before anything was played.
        EXPECT_EQ(challenges.GetNewComplateChallengeIds(true), (std::vector{4}));

        UserRecordCommonData::instance().AddRecordData(Constants::GameMode::ONLINE, 5, 1, 4, {});
        EXPECT_EQ(challenges.GetUserProgressValue(1), 0);  // as of the last count
        // This call counts anew. The won match meets 1 and 3 as well, while 2 asks for 10 and
        // stays out.
        EXPECT_EQ(challenges.GetNewComplateChallengeIds(true), (std::vector{1, 3, 4}));
        EXPECT_EQ(challenges.GetUserProgressValue(1), 1);
        // An id that isn't in the table has no progress and is no error.
        EXPECT_EQ(challenges.GetUserProgressValue(99), 0);

        // Notes 1 and 4 as taken on this phone, so just 3 is left to offer.
        challenges.AddNewData(std::vector{1, 4});
        challenges.Save();
        EXPECT_EQ(challenges.GetNewComplateChallengeIds(true), (std::vector{3}));
        // The server's list overrules the phone's notes: 4 is in it and stays away, but 1 isn't
        // and is offered again.
        challenges.ReadResponse(MyJsonObject(R"([{"challenge_id":4,"get_date":"2024-03-01"}])"));
        EXPECT_EQ(challenges.GetNewComplateChallengeIds(true), (std::vector{1, 3}));
        challenges.AddNewData(std::vector{4, 4});
        challenges.Save();
    });
    store.Run([&] {  // what was saved twice is there once
        readTable();
        UserCharangeInfoSaveData& challenges = UserCharangeInfoSaveData::instance();
        EXPECT_TRUE(challenges.GetNewComplateChallengeIds(true).empty());
        // Only 4 comes up in this run. One removal is enough to have it offered again, although it
        // was added twice.
        challenges.RemoveNewData(4);
        EXPECT_EQ(challenges.GetNewComplateChallengeIds(true), (std::vector{4}));
    });
}

TEST(Records, AProfileFollowsTheReplies) {
    Store store;
    store.Run([&] {
        UserSaveData& user = UserSaveData::instance();
        // Here the name is shown as it was sent, and the nine digits of the friend code are
        // grouped in threes.
        user.ReadResponse(MyJsonObject(
            R"({"id":1001,"name":"ぽん","name_status":10,"friend_id":"123456789","gender":4,"icon_exist":0})"));
        EXPECT_EQ(user.m_name(), "ぽん");
        EXPECT_EQ(user.m_friendCodeStr(), "123 456 789");
        // With status 11 the player's own name gives way to the default one made from his id. This
        // reply has no gender, and for the same id the earlier 4 is kept.
        user.ReadResponse(MyJsonObject(R"({"id":1001,"name":"ぽん","name_status":11})"));
        EXPECT_EQ(user.m_name(), Constants::DEFAULT_USER_NAME(1001, true));
        EXPECT_EQ(user.GetUserData()->m_genderId, 4);
        // A reply that can't be read changes nothing.
        EXPECT_THROW(user.ReadResponse(MyJsonObject(R"({"id":1002,"name":"x","gender":"y"})")),
                     JsonFormatError);
        // The broken reply had a good id and name before the bad gender, so nothing may be taken
        // over until all of it has been read.
        EXPECT_EQ(user.m_id(), 1001);
        // Another id means another player: what the reply leaves out goes back to its default and
        // isn't inherited from 1001.
        user.ReadResponse(MyJsonObject(R"({"id":1002})"));
        EXPECT_EQ(user.GetUserData()->m_genderId, -1);
        user.Save();
    });
    store.Run([&] { EXPECT_EQ(UserSaveData::instance().m_id(), 1002); });
}

// --- The form in which every record is stored ---
//
// Phones out there must stay able to read what they have stored; OldPhoneTest starts one of them. Who has to
// change a form raises the record's SAVE_DATA_VERSION and writes the new sum here. A phone with an older
// version starts that record anew: where a player would miss it, OnRead takes the older form, too.

namespace {

// The values go into the sums in FORMS, so changing one here changes the sums of its tables. The
// line breaks are only for the reader and are taken out before parsing. The \n in a question's
// text isn't one of them: in a raw string it is a backslash and a letter, which JSON turns into a
// line break later.
constexpr std::string_view MASTER_TABLES = R"({"ver_mst":7,
"mst_minigame":[{"id":1,"name":"n","title":"t","scene_name":"s","view_no":2,"open":1,"open_online":0}],
"mst_result_msg":[{"minigame_id":1,"msg_id":2,"msg":"m"}],
"mst_assetbundle":[{"id":3,"assetbundle_type":2,"asset_name":"pack"}],
"mst_assetbundle_minigame":[{"id":4,"minigame_id":1,"assetbundle_id":3}],
"mst_avatar_genre":[{"id":1,"genre":2,"icon_name":"i","view_order":3,"move_type":2,"range_w":4,"range_h":5,
"view_num":6}],
"mst_avatar_part":[{"id":7,"genre":2,"atlas_no":8,"file_name":"f"}],
"mst_avatar_set":[{"id":9,"genre":2,"genre_set_id":10,"name":"s","part_infos":"7,1,2,3,4,5,6,1",
"get_type":2,"get_type_param":11,"ramdom":1,"open":0}],
"mst_question":[{"id":2,"name":"q","msg":"a\nb","msg_type":1}],
"mst_question_ans":[{"id":101,"question_id":2,"view_id":3,"name":"a","res_msgs":"x,1,y,2"}],
"mst_twoname":[{"id":5,"view_id":6,"param":2,"text":"w","t_get_type":3,"get_param":7,"rare":2}],
"mst_zupperu_animal":[{"id":1,"point_range":99,"img":"i","name":"n","text":"t","advice":"a"}],
"mst_newspaper":[{"id":1,"type":1,"type_id":11,"param":"4,a"},{"id":2,"type":2,"type_id":12,
"param":"3,a,b"},
{"id":3,"type":3,"type_id":13,"param":"3,2,a"},{"id":4,"type":4,"type_id":14,"param":"2,a"},
{"id":5,"type":5,"type_id":15,"param":"3,a"},{"id":6,"type":6,"type_id":16,"param":"5,a,b"},
{"id":7,"type":7,"type_id":17,"param":"a"},{"id":8,"type":8,"type_id":18,"param":"5,3,a"}],
"mst_seasons":[{"season_id":1,"start_date":"2024-03-01","end_date":"2024-03-30","off_date":"2024-03-31",
"type":0,"param_1":3,"param_2":4,"param_3":5,"param_4":6,"param_5":7,"title":"t","body":"b"}],
"mst_seasons_question":[{"id":3,"title":"q"}],
"mst_seasons_answer":[{"id":4,"type":5,"param":3,"answer_id":6,"answer_name":"a"}],
"mst_charenge":[{"id":1,"view_index":2,"charenge_type":13,"param_1":3,"param_2":4,"reword_type":2,
"reword_id":5}]})";

// Every field has a value of its own.
void FillRecords() {
    using Option = OptionSaveData::SaveType;
    // Only the last of a record's calls asks for saving, here and below, so each record is written
    // once with all its values.
    OptionSaveData::instance().SetParam(Option::SOUND, 0, false);
    OptionSaveData::instance().SetParam(Option::BGM, 2, false);
    OptionSaveData::instance().SetParam(Option::SE, 3, true);

    using Switch = DebugSaveData::SaveType;
    // Set directly, with one list and one switch, so that both kinds of value are part of the sum.
    DebugSaveData::instance().m_params = {{Switch::SELECT_GAME_LIST_NUM, DebugSaveData::Numbers{{1, 2}}},
                                          {Switch::TAP_EFFECT, true}};
    DebugSaveData::instance().Save();

    UserSaveData::instance().ReadResponseRestore(MyJsonObject(R"({"user_id":1001,"tc":3})"));
    UserSaveData::instance().SetExtendsData(UserSaveData::ExtendsType::TOS_VER, 7);
    UserSaveData::instance().Save();

    auto mate = std::make_shared<UserRecordFriendData::RecordData>(57);
    int32_t value = 0;
    // Goes through all types there are and numbers them from 1. Two values that change places
    // alter the sum, and so does a type that is added.
    for (auto type : EnumValues<UserRecordFriendData::RecordData::SaveType>()) mate->AddValue(type, ++value);
    UserRecordFriendData::instance().SetData(mate, true);

    UserCharangeInfoSaveData::instance().AddNewData(std::vector{3, 1});
    UserCharangeInfoSaveData::instance().Save();
    // Stores the day of the clock, so the sum of this record holds only for the date that Store
    // starts with.
    UserReviewSaveData::instance().UpdateAfterReviewDate(false);
    UserReviewSaveData::instance().AddReviewCnt(true);
    ServerUserQuestionData::instance().SetParam(1, 102);
    ServerUserQuestionData::instance().Save();

    BattlePlayerSaveData::instance().AddMostBattlePlayer(ConstantsType::GameMode::FRIEND, 57, false);
    BattlePlayerSaveData::instance().SetShowTorimakiListFlg(false, true);
    using Room = FriendBattleSettingSaveData::SaveType;
    auto& room = FriendBattleSettingSaveData::instance();
    room.SetParam(Room::PASSWORD, std::string("1234"), false);
    room.SetParam(Room::MODE_SELECT_GAME_ROUND_LIST_INDEX, 2, false);
    room.SetParam(Room::SELECT_MINIGAME_ID_LIST, std::vector{3, 1}, true);

    // This manager is a local object and not an instance(), so OnInit is called by hand before the
    // first icon goes in.
    IconDataManager::IconSaveDataManager icons;
    IconDataManager::IconData icon(57);
    icon.SetTexture(ConstantsType::IconState::OK, nullptr, 5);  // how a picture is packed may change
    icons.OnInit();
    icons.AddIcon(icon);
    icons.Save();

    const MyJsonObject tables(Replace(MASTER_TABLES, "\n", ""));
    // One reply fills all the master tables: the records of the single tables get their part from
    // here and are stored without a Save of their own.
    ServerMstData::instance().ReadResponse(&tables);
    const MyJsonObject packs(R"({"ver_res":5,"list":[{"name":"packs/2/pack","size":10}]})");
    ServerAssetBundleData::instance().ReadResponseResourse(&packs);
}

// The label is the first part of the record's keys in the store, as ExpectSum puts ".crc" behind
// it.
struct Form {
    std::string_view label, crc;
};
// Records that aren't listed here have their sums in tests of their own: ReturnSaveData,
// AvatarSaveData, UserRecordCommonData and ServerUserCheckZodadoData. A failing check names the
// label and shows the sum that is stored now.
constexpr Form FORMS[] = {
    {"OptionSaveData", "1558760674"},
    {"DebugSaveData", "4113094564"},
    {"UserSaveData", "1393687840"},
    {"UserRecordFriendData", "2034115337"},
    {"UserCharangeInfoSaveData", "2715629686"},
    {"UserReviewSaveData", "4289050783"},
    {"ServerUserQuestionData", "848765505"},
    {"BattlePlayerSaveData", "232661042"},
    {"FriendBattleSettingSaveData", "3189040416"},
    {"IconSaveDataManager", "526689422"},
    {"AssetBundleSaveDataManager", "3289705449"},
    {"ServerMstData", "3163809701"},
    {"ServerMiniGameMstData", "1967294394"},
    {"ServerAssetBundleData", "514115752"},
    {"ServerAvatarMstData", "3542900125"},
    {"ServerQuestionMstData", "1134733942"},
    {"ServerTwoNameMstData", "185750591"},
    {"ServerCheckZodadoAnimalMstData", "1814453221"},
    {"ServerNewspaperMstData", "3678926908"},
    {"ServerSeasonMstData", "2391131585"},
    {"ServerCharengeMstData", "3644465018"},
    {"ServerShopData", "1942192685"},
};

}  // namespace

TEST(Records, EveryOneKeepsItsForm) {
    Store store;
    // Nothing but a server's download fills these two.
    store.Put("AssetBundleSaveDataManager", "2",
              BodyOf([](ByteWriter& w) { w.Int32(1), w.Text("pack"), w.Int32(2); }));
    // For both planted records the version has to be the current one. Whoever raises it must
    // change it here as well, or the body is thrown away and the sum is that of the defaults.
    store.Put("ServerShopData", "3", BodyOf([](ByteWriter& w) {
                  for (int32_t value : {1, 9, 3, 4, 5}) w.Int32(value);
              }));
    // The two planted records are read and written back, so their sums hold only if reading and
    // writing agree.
    store.Run([] {
        FillRecords();
        AssetBundleSaveDataManager::instance().Save();
        ServerShopData::instance().Save();
    });
    // Looks at the file after the phone is gone, and goes on after a failure, so one run shows
    // every record whose form has changed.
    for (const Form& form : FORMS) store.ExpectSum(form.label, form.crc);
}
