// The tables that the server owns, as the game reads, keeps and uses them.
#include <gtest/gtest.h>

#include <set>

#include "engine/base/Text.h"
#include "game/core/Constants.h"
#include "game/master/ServerAssetBundleData.h"
#include "game/master/ServerAvatarMstData.h"
#include "game/master/ServerCharengeMstData.h"
#include "game/master/ServerCheckZodadoAnimalMstData.h"
#include "game/master/ServerData.h"
#include "game/master/ServerMiniGameMstData.h"
#include "game/master/ServerMstData.h"
#include "game/master/ServerNewspaperMstData.h"
#include "game/master/ServerQuestionMstData.h"
#include "game/master/ServerSeasonMstData.h"
#include "game/master/ServerTwoNameMstData.h"
#include "services/game/master/MasterTables.h"
#include "tests/harness/World.h"

using namespace game;

namespace {

// The tables as the server sends them, with all games open.
MyJsonObject AllTables() {
    // One pack row is enough here; it is handed over below as a span of length 1.
    const services::PackRow pack{1, 2, "common_a", 1, 1, 0};
    const std::string tables = services::WriteMasterTables(DateTime::Of(2024, 1, 10), {&pack, 1});
    // The server's writer returns the members without outer braces, so these and the version are
    // added here. Every closed game is switched to open.
    return MyJsonObject("{\"ver_mst\":7," + Replace(tables, "\"open\":0", "\"open\":1") + "}");
}

}  // namespace

TEST(MasterData, EverythingThatTheServerSendsIsReadKeptAndReadAgain) {
    World world;
    world.Do([] {
        const MyJsonObject tables = AllTables();
        ServerMstData::instance().ReadResponse(&tables);
        ASSERT_EQ(ServerMstData::instance().verMst(), 7);
        // Writes the table, empties it, loads it from what ReadResponse kept, and writes it again.
        // Equal bytes mean that nothing was lost on the way.
        const auto survives = [](auto& table) {
            ByteWriter first;
            table.OnWrite(first);
            table.Clear();
            table.Load();
            ByteWriter second;
            table.OnWrite(second);
            // Two empty tables would also be equal, so the first writing must hold more than a few
            // bytes.
            EXPECT_GT(first.Written().size(), 100u);
            EXPECT_EQ(first.Written(), second.Written());
        };
        survives(ServerMiniGameMstData::instance());
        survives(ServerAvatarMstData::instance());
        survives(ServerQuestionMstData::instance());
        survives(ServerTwoNameMstData::instance());
        survives(ServerCheckZodadoAnimalMstData::instance());
        survives(ServerNewspaperMstData::instance());
        survives(ServerSeasonMstData::instance());
        survives(ServerCharengeMstData::instance());
        // Clearing and loading the single tables must leave the version of the whole set alone.
        EXPECT_EQ(ServerMstData::instance().verMst(), 7);
    });
}

// The reply fails, and the player goes on with the table that he had.
TEST(MasterData, ADamagedRowLeavesTheOldTableWhole) {
    World world;
    world.Do([] {
        // Puts the contents of all the tables one after another into a single run of bytes, so
        // that a change in any of them shows in one comparison.
        const auto held = [] {
            ByteWriter w;
            ServerMiniGameMstData::instance().OnWrite(w);
            ServerAssetBundleData::instance().OnWrite(w);
            ServerAvatarMstData::instance().OnWrite(w);
            ServerQuestionMstData::instance().OnWrite(w);
            ServerTwoNameMstData::instance().OnWrite(w);
            ServerCheckZodadoAnimalMstData::instance().OnWrite(w);
            ServerNewspaperMstData::instance().OnWrite(w);
            ServerSeasonMstData::instance().OnWrite(w);
            ServerCharengeMstData::instance().OnWrite(w);
            return w.Written();
        };
        const MyJsonObject tables = AllTables();
        ServerMstData::instance().ReadResponse(&tables);
        const auto whole = held();
        for (const std::string& name : tables.keys) {
            const MyJsonObject& table = *tables.GetField(name);
            // Members that are not lists, such as the version, have no rows to damage.
            if (table.type != MyJsonObject::Type::ARRAY) continue;
            MyJsonObject damagedRow = table[0], rows, reply;
            // The first field of the copied row becomes a text that cannot be read as a number.
            damagedRow.SetField(table[0].keys[0], MyJsonObject::str_("?"));
            // The sound row goes first, so code that fills the live table while it reads would
            // already have changed it when the second row throws.
            rows.Add(table[0]);
            rows.Add(damagedRow);
            // The reply holds this one table only, so the exception must come from it, and the
            // other tables must stay as they were too.
            reply.AddField(name, rows);
            EXPECT_THROW(ServerMstData::instance().ReadResponse(&reply), JsonFormatError) << name;
            // Compared inside EXPECT_TRUE, so that a failure prints the name of the table and not
            // all its bytes.
            EXPECT_TRUE(held() == whole) << name;
        }
    });
}

// The rows refer to each other, and their texts fit the places where they are shown.
TEST(MasterData, TheServersRowsAreSound) {
    World world;
    world.Do([] {
        const MyJsonObject tables = AllTables();
        ServerMstData::instance().ReadResponse(&tables);
        const auto& games = ServerMiniGameMstData::instance();
        const auto& words = ServerTwoNameMstData::instance();
        const auto& avatars = ServerAvatarMstData::instance();
        for (const auto& game : games.GetDataList()) {
            EXPECT_LE(Utf16Length(game->m_title), Constants::MINIGAME_TITLE_MAX) << game->m_title;
        }
        for (const auto& word : words.GetDataList()) {
            EXPECT_LE(Utf16Length(word->m_text), Constants::TWO_NAME_MAX) << word->m_text;
        }
        for (int32_t pair = 0; pair < 4; ++pair) {
            using Side = ServerTwoNameMstData::Data::Type;
            // The function returns an id, and each of the four starting pairs needs an existing
            // row for its left and its right word.
            EXPECT_TRUE(words.GetData(ServerTwoNameMstData::GetInitSelectTwoName(0, pair, Side::LEFT)));
            EXPECT_TRUE(words.GetData(ServerTwoNameMstData::GetInitSelectTwoName(0, pair, Side::RIGHT)));
        }
        std::set<ServerCharengeMstData::CharengeType> types;
        for (const auto& challenge : ServerCharengeMstData::instance().GetDataList()) {
            types.insert(challenge->m_charengeType);
            // Every challenge needs a description that can be made from its type and its two
            // parameters.
            EXPECT_FALSE(ServerCharengeMstData::GetCharengeTypeInfo(challenge->m_charengeType,
                                                                    challenge->m_param1, challenge->m_param2)
                             .empty());
            // A reward is either an avatar set or a word. The link has to hold in both directions
            // for a set: the challenge names the set, and the set names the challenge that gives
            // it.
            if (challenge->m_rewardType == ServerCharengeMstData::RewardType::AVATAR) {
                const auto set = avatars.GetAvatarSetDataFromId(challenge->m_rewardId);
                // The ASSERT leaves the lambda when the row is missing, before the lines below use
                // the pointer.
                ASSERT_TRUE(set) << challenge->m_id;
                EXPECT_EQ(set->m_getType, ServerAvatarMstData::SET_GET_TYPE::CHALLENGE);
                EXPECT_EQ(set->m_getTypeParam, challenge->m_id);
            } else {
                const auto word = words.GetData(challenge->m_rewardId);
                ASSERT_TRUE(word) << challenge->m_id;
                EXPECT_EQ(word->m_getType, ServerTwoNameMstData::Data::GType::CHARENGE);
            }
        }
        // The set keeps each type once, so this counts how many different types the rows use, not
        // how many rows there are.
        EXPECT_EQ(types.size(), 11u);
        for (const auto genre : EnumValues<ServerAvatarMstData::PARTS_GENRE>()) {
            EXPECT_GE(avatars.GetAvatarSetDataListRandom(genre).size(), 4u);
            for (const auto& set : avatars.GetAvatarSetDataList(genre)) {
                EXPECT_LE(Utf16Length(set->m_setName), Constants::AVATAR_SET_NAME_MAX) << set->m_setName;
                // A set only lists the ids of its parts, and each id must lead to a row.
                for (const auto& info : set->m_partsInfos)
                    EXPECT_TRUE(avatars.GetAvatarPartsData(info.m_partsId));
            }
        }
        // The points from 0 to 99 must be covered without a gap, both ends included.
        for (int32_t point = 0; point <= 99; ++point) {
            EXPECT_TRUE(ServerCheckZodadoAnimalMstData::instance().GetData({}, point)) << point;
        }
        // This day lies in the off season and must still find its season. The end date itself does
        // not count as off season yet.
        const auto season = ServerSeasonMstData::instance().GetRankingData(DateTime::Of(2024, 1, 31, 12));
        ASSERT_TRUE(season);
        EXPECT_TRUE(season->IsOffSeason(DateTime::Of(2024, 1, 31, 12)));
        EXPECT_FALSE(season->IsOffSeason(season->m_endDate));
        EXPECT_EQ(ServerSeasonMstData::instance().GetAnswerDataListFromParam(season->m_param1).size(), 4u);
    });
}

TEST(MasterData, TheNewspaperHasATextForEveryMatch) {
    using Newspaper = ServerNewspaperMstData;
    World world;
    world.Do([] {
        const MyJsonObject tables = AllTables();
        ServerMstData::instance().ReadResponse(&tables);
        const Newspaper& paper = Newspaper::instance();
        // A fixed seed makes the draws the same in every run, so a failure can be repeated.
        Random dice(1);
        for (const auto type : EnumValues<Newspaper::No1CopyType>()) {
            // The draw is random, but it must stay among the rows of the type asked for, and every
            // type needs at least one row.
            const auto row = paper.GetNo1CopyData(type, dice);
            EXPECT_EQ(row->m_copyType, type);
            EXPECT_LE(Utf16Length(row->m_text), 4) << row->m_text;
        }
        for (const auto type : EnumValues<Newspaper::No1HeadingType>()) {
            const auto row = paper.GetNo1HeadingData(type, dice);
            EXPECT_EQ(row->m_headingType, type);
            EXPECT_LE(Utf16Length(row->m_text1), 7) << row->m_text1;
            EXPECT_LE(Utf16Length(row->m_text2), 3) << row->m_text2;
            for (const auto part : EnumValues<Newspaper::TextType>()) {
                EXPECT_EQ(paper.GetNo1TextData(type, part, dice)->m_headingType, type);
            }
        }
        for (const auto type : EnumValues<Newspaper::BiriCopyType>()) {
            EXPECT_EQ(paper.GetBiriCopyData(type, dice)->m_copyType, type);
            for (const auto part : EnumValues<Newspaper::TextType>()) {
                EXPECT_EQ(paper.GetBiriTextData(type, part, dice)->m_copyType, type);
            }
        }
        for (const auto type : EnumValues<Newspaper::No2_3TextType>()) {
            EXPECT_EQ(paper.GetNo2_3TextData(type, dice)->m_textType, type);
        }
        // One draw could miss the heading by luck, so fifty are made: the random choice must leave
        // out the one with BIRI_HEADING_SAME_RATE_ID.
        for (int draw = 0; draw < 50; ++draw) {
            EXPECT_NE(paper.GetBiriHeadingData(dice)->m_typeId, Newspaper::BIRI_HEADING_SAME_RATE_ID);
        }
        // With an id given, the row is chosen by that id and not from the general draw.
        EXPECT_EQ(paper.GetBiriHeadingData(999, dice)->m_typeId, 999);

        using ID = ServerQuestionMstData::ID;
        const Newspaper::Player first{"太郎", {{ID::GENDER, 102}, {ID::AGE, 299}}};
        const Newspaper::Player last{"花子", {}};
        // Traced in order: the first and last players have names and are filled in, while the
        // second has none, so {2un} stays. Gender 102 gives 彼女, age 299 gives ㊙歳, and a player
        // without answers gets 彼. {d1-2} becomes 12, the first of the numbers.
        EXPECT_EQ(Newspaper::ConvertMacro("{1un}{2un}{wun} {1s} {1ag} {ws} {d1-2} {1sh}",
                                          {first, {}, {}, last, {12, 34, 0, 1, 2, 3}}),
                  "太郎{2un}花子 彼女 ㊙歳 彼 12 1");
        // A player's name may look like a macro. It is put in as it is and not expanded again;
        // only the {wun} of the template itself becomes 花子.
        EXPECT_EQ(Newspaper::ConvertMacro("{1un}と{wun}", {{"{wun}", {}}, {}, {}, last, {}}), "{wun}と花子");

        // The result is not used; the call makes sure that the instance exists before Now is
        // asked.
        ServerData::instance();
        const DateTime now = ServerData::Now();
        using H = Newspaper::No1HeadingType;
        // Seven days back still counts as recent, and eight is over a week. With 2 in place of 1
        // as the second argument, CON_WIN goes before the week rule, even after eight days.
        EXPECT_EQ(Newspaper::GetNo1HeadingType(false, 1, now.AddDays(-7), 3), H::PREV_2_3);
        EXPECT_EQ(Newspaper::GetNo1HeadingType(false, 1, now.AddDays(-8), 3), H::ONE_WEEK_OVER);
        EXPECT_EQ(Newspaper::GetNo1HeadingType(false, 2, now.AddDays(-8), 3), H::CON_WIN);
    });
}
