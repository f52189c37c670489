/*
 * Reads three reply blocks into three maps by id, adding to what is still held instead of clearing
 * it first. General and personal notices share one reader; warnings are built separately.
 */
#include "game/master/ServerNewsData.h"

#include "game/master/ServerData.h"

namespace game {

namespace {

using Notices = OrderedMap<int32_t, Row<ServerNewsData::Data>>;

void ReadNotices(Notices& notices, const MyJsonObject* responseData) {
    EachRow(responseData, [&](const MyJsonObject& row) {
        const int32_t id = row.GetFieldInt("id");
        notices.Set(id, std::make_shared<ServerNewsData::Data>(
                            id, ReadDate(row, "date"), row.GetFieldString("title"), ReadLines(row, "body")));
    });
}

}  // namespace

void ServerNewsData::ReadResponseAll(const MyJsonObject* responseData) {
    ReadNotices(m_dataAll, responseData);
}
void ServerNewsData::ReadResponseUser(const MyJsonObject* responseData) {
    ReadNotices(m_dataUser, responseData);
}

void ServerNewsData::ReadResponseWarnig(const MyJsonObject* responseData) {
    EachRow(responseData, [&](const MyJsonObject& row) {
        // Only the id and body come from the row; the title is fixed and the date is the moment of
        // reading.
        auto data =
            std::make_shared<Data>(row.GetFieldInt("id"), ServerData::Now(), "警告", ReadLines(row, "body"));
        // The constructor leaves the type at NEWS.
        data->m_dataType = Data::DataType::WARNING;
        m_dataWarning.Set(data->m_id, data);
    });
}

}  // namespace game
