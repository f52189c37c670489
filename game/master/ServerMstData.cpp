/*
 * Passes each block of a master data reply to the table that owns it, and keeps the version
 * belonging to the whole. BLOCKS ties a reply key to a reading method, while TABLES ties a table
 * to its check for rows and its save. ReadResponse works through the blocks, takes over the
 * version, and saves everything only when no table is empty. Some tables are fed by several
 * blocks, so a new block does not always mean a new entry in TABLES.
 */
#include "game/master/ServerMstData.h"

#include <algorithm>

#include "engine/kernel/Log.h"
#include "engine/store/Preferences.h"
#include "game/master/ServerAssetBundleData.h"
#include "game/master/ServerAvatarMstData.h"
#include "game/master/ServerCharengeMstData.h"
#include "game/master/ServerCheckZodadoAnimalMstData.h"
#include "game/master/ServerMiniGameMstData.h"
#include "game/master/ServerNewspaperMstData.h"
#include "game/master/ServerQuestionMstData.h"
#include "game/master/ServerSeasonMstData.h"
#include "game/master/ServerTwoNameMstData.h"

namespace game {

namespace {

// The method is a template argument, so each table and method pair becomes a plain function whose
// pointer fits in the constexpr list.
template <class Table, void (Table::*read)(const MyJsonObject*)>
void Read(const MyJsonObject* rows) {
    (Table::instance().*read)(rows);
}

struct BlockRow {
    std::string_view key;
    void (*read)(const MyJsonObject*);
};
// Blocks are read in this order, whatever their order in the reply.
constexpr BlockRow BLOCKS[] = {
    {"mst_minigame", Read<ServerMiniGameMstData, &ServerMiniGameMstData::ReadResponse>},
    {"mst_assetbundle", Read<ServerAssetBundleData, &ServerAssetBundleData::ReadResponseMstAssetBundle>},
    {"mst_assetbundle_minigame",
     Read<ServerAssetBundleData, &ServerAssetBundleData::ReadResponseMstAssetBundleMiniGame>},
    {"mst_avatar_genre", Read<ServerAvatarMstData, &ServerAvatarMstData::ReadResponseGenre>},
    {"mst_avatar_part", Read<ServerAvatarMstData, &ServerAvatarMstData::ReadResponseParts>},
    {"mst_avatar_set", Read<ServerAvatarMstData, &ServerAvatarMstData::ReadResponseSet>},
    {"mst_result_msg", Read<ServerMiniGameMstData, &ServerMiniGameMstData::ReadResponseResultMsg>},
    {"mst_question", Read<ServerQuestionMstData, &ServerQuestionMstData::ReadResponseQuestionData>},
    {"mst_question_ans", Read<ServerQuestionMstData, &ServerQuestionMstData::ReadResponseAnswerData>},
    {"mst_twoname", Read<ServerTwoNameMstData, &ServerTwoNameMstData::ReadResponseData>},
    {"mst_zupperu_animal",
     Read<ServerCheckZodadoAnimalMstData, &ServerCheckZodadoAnimalMstData::ReadResponseData>},
    {"mst_newspaper", Read<ServerNewspaperMstData, &ServerNewspaperMstData::ReadResponseData>},
    {"mst_seasons", Read<ServerSeasonMstData, &ServerSeasonMstData::ReadResponse>},
    {"mst_seasons_question", Read<ServerSeasonMstData, &ServerSeasonMstData::ReadResponseQuestionData>},
    {"mst_seasons_answer", Read<ServerSeasonMstData, &ServerSeasonMstData::ReadResponseAnswerData>},
    {"mst_charenge", Read<ServerCharengeMstData, &ServerCharengeMstData::ReadResponse>},
};

template <class Table>
void Save() {
    Table::instance().Save();
}

struct HeldTable {
    bool (*exists)();
    void (*save)();
};
template <class Table>
constexpr HeldTable HELD{[] { return Table::instance().ExistsData(); }, Save<Table>};
// A table left out here would be neither saved with the others nor counted by ExistsData. The
// asset bundle table is written out because its check has another name.
constexpr HeldTable TABLES[] = {
    HELD<ServerMiniGameMstData>,
    {[] { return ServerAssetBundleData::instance().ExistsMstData(); }, Save<ServerAssetBundleData>},
    HELD<ServerAvatarMstData>,
    HELD<ServerQuestionMstData>,
    HELD<ServerTwoNameMstData>,
    HELD<ServerCheckZodadoAnimalMstData>,
    HELD<ServerNewspaperMstData>,
    HELD<ServerSeasonMstData>,
    HELD<ServerCharengeMstData>,
};

}  // namespace

bool ServerMstData::ExistsData() const {
    return std::ranges::all_of(TABLES, [](const HeldTable& table) { return table.exists(); });
}

void ServerMstData::ReadResponse(const MyJsonObject* responseData) {
    if (!responseData) return;
    const int32_t version = responseData->GetFieldInt("ver_mst");
    LogInfo("ServerMstData.ReadResponce ----------------------------------\nver_mst:" +
            std::to_string(version));
    for (const BlockRow& block : BLOCKS) {
        // A key that the reply lacks leaves its table as it was, so a partial reply is possible.
        if (const MyJsonObject* rows = responseData->GetField(block.key)) block.read(rows);
    }
    _verMst = version;  // after a block that fails, the server sends everything again
    // With a table still empty nothing is saved, and verMst() goes on reporting 0 although _verMst
    // is already set.
    if (!ExistsData()) return;
    Preferences::instance().Together([&] {
        for (const HeldTable& table : TABLES) table.save();
        // The version is saved after the tables that it describes.
        Save();
    });
}

// Writes the checked value, so 0 is stored rather than a version whose tables are incomplete.
void ServerMstData::OnWrite(ByteWriter& w) { w.Int32(verMst()); }

void ServerMstData::OnRead(ByteReader& r, const std::string& readVersion) {
    // A loaded version still counts only while all tables hold rows, since verMst() checks them on
    // each call.
    if (IsReadable(readVersion)) _verMst = r.Int32();
}

}  // namespace game
