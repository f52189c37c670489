/*
 * Joins all tables into one JSON text for the phones: packs come from the caller's list, the rest
 * from functions of their own, and the time matters to the seasons alone.
 */
#include "services/game/master/MasterTables.h"

#include "services/base/JsonWriter.h"

namespace services {

namespace {

void WritePacks(JsonWriter& json, std::span<const PackRow> packs) {
    json.Array("mst_assetbundle");
    for (const PackRow& row : packs) {
        json.Object().Add("id", row.id).Add("assetbundle_type", row.type).Add("asset_name", row.name).End();
    }
    json.End();

    json.Array("mst_assetbundle_minigame");
    // Counts only packs of type 2, so these ids have no gaps.
    int id = 0;
    for (const PackRow& row : packs) {
        if (row.type != 2) continue;
        json.Object().Add("id", ++id).Add("minigame_id", row.miniGameId).Add("assetbundle_id", row.id).End();
    }
    json.End();
}

}  // namespace

std::string WriteMasterTables(engine::DateTime time, std::span<const PackRow> packs) {
    JsonWriter json;
    json.Object();
    WriteMiniGames(json);
    WritePacks(json, packs);
    WriteAvatarTables(json);
    WriteQuestions(json);
    WriteTitleWords(json);
    WriteAnimals(json);
    WriteNewspaper(json);
    WriteSeasons(json, time);
    WriteChallenges(json);
    json.End();
    // Cuts off the outer braces, which were there only so that the tables could be written as
    // members.
    return json.Text().substr(1, json.Text().size() - 2);
}

}  // namespace services
