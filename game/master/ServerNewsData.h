// Notices for everybody, notices for this player, and warnings. Held until the menu has shown them.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/master/MasterTable.h"

namespace game {

// Each kind of notice has its own map, so the same id may occur in all three, and removing or
// clearing one kind does not touch the others.
class ServerNewsData : public Singleton<ServerNewsData> {
public:
    struct Data {
        ENUM(DataType, NEWS = 0, WARNING = 1);

        Data() = default;
        // Takes no type, so whoever builds a warning has to set m_dataType afterwards.
        Data(int32_t id, DateTime date, std::string title, std::string body)
            : m_id(id), m_date(date), m_title(std::move(title)), m_body(std::move(body)) {}

        int32_t m_id = 0;
        DateTime m_date;  // of a warning: when it came
        std::string m_title;
        std::string m_body;
        DataType m_dataType = DataType::NEWS;
    };

    static ServerNewsData& instanse() { return instance(); }

    void ReadResponseAll(const MyJsonObject* responseData);     // "news_all"
    void ReadResponseUser(const MyJsonObject* responseData);    // "news_user"
    void ReadResponseWarnig(const MyJsonObject* responseData);  // "warning"

    // The lists are returned by value, so a caller can remove notices by id while going through
    // one.
    std::vector<Row<Data>> GetNewsAll() const { return ValuesOf(m_dataAll); }
    std::vector<Row<Data>> GetNewsUser() const { return ValuesOf(m_dataUser); }
    std::vector<Row<Data>> GetWarning() const { return ValuesOf(m_dataWarning); }
    // Looks at general and personal notices only; a waiting warning does not make this true.
    bool HasNews() const { return !m_dataAll.Empty() || !m_dataUser.Empty(); }
    bool HasWarning() const { return !m_dataWarning.Empty(); }

    // The id counts within this map only, so the caller must know which list a notice came from.
    void RemoveNewsAll(int32_t id) { m_dataAll.Erase(id); }
    void RemoveNewsUser(int32_t id) { m_dataUser.Erase(id); }
    void RemoveWarnig(int32_t id) { m_dataWarning.Erase(id); }
    void ClearNewsAll() { m_dataAll.Clear(); }
    void ClearNewsUser() { m_dataUser.Clear(); }
    void ClearWarning() { m_dataWarning.Clear(); }

private:
    OrderedMap<int32_t, Row<Data>> m_dataAll;
    OrderedMap<int32_t, Row<Data>> m_dataUser;
    OrderedMap<int32_t, Row<Data>> m_dataWarning;
};

}  // namespace game
