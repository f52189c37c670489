/*
 * Turns the gift rows of a reply into records held by id, with the parameter text also split into
 * summed amounts.
 */
#include "game/master/ServerGiftData.h"

#include "engine/base/Text.h"

namespace game {

void ServerGiftData::ReadResponse(const MyJsonObject* responseData) {
    EachRow(responseData, [&](const MyJsonObject& row) {
        auto data = std::make_shared<Data>();
        data->m_id = row.GetFieldInt("id");
        data->m_date = ReadDate(row, "date");
        data->m_body = ReadLines(row, "body");
        data->m_param = row.GetFieldString("param");
        for (const std::string& piece : Split(data->m_param, ",")) {
            const std::vector<std::string> pair = Split(piece, "=");
            // "1=3,1=2" gives 5 under key 1; a piece that does not split into exactly two parts is
            // skipped.
            if (pair.size() == 2) data->m_dicParam[ReadNumber(pair[0])] += ReadNumber(pair[1]);
        }
        m_datas.Set(data->m_id, data);
    });
}

}  // namespace game
