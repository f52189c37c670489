/*
 * Turns each response row with a known id into a trigger record stored under that id.
 */
#include "game/master/ServerTriggerData.h"

#include "game/master/MasterTable.h"

namespace game {

void ServerTriggerData::ReadResponseData(const MyJsonObject* responseData) {
    EachRow(responseData, [&](const MyJsonObject& row) {
        const std::optional<ID> id = EnumFrom<ID>(row.GetFieldInt("id"));
        if (!id) return;  // a trigger of another version of the game
        // Only 1 enables a trigger; an unknown result becomes NONE, and an unreadable date becomes
        // a default DateTime.
        m_datas.Set(*id,
                    {*id, row.GetFieldInt("enable") == 1, EnumOr(row.GetFieldInt("result"), ResultType::NONE),
                     DateTime::Parse(row.GetFieldString("lastdate")).value_or(DateTime())});
    });
}

}  // namespace game
