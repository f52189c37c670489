// The server's tables as a phone has them after its start, for pages and tests that do without a server.
#pragma once
#include <string>
#include <string_view>

#include "engine/base/DateTime.h"
#include "game/core/MyJsonObject.h"
#include "game/master/ServerMstData.h"
#include "services/game/master/MasterTables.h"

namespace gallery {

// More challenges come before the server's: R"({"id":50,"charenge_type":11,"param_1":3},)".
inline void ReadTables(std::string_view challenges = {}) {
    const services::PackRow pack{1, 2, "common_a", 1, 1, 0};
    std::string tables =
        "{\"ver_mst\":7," + services::WriteMasterTables(engine::DateTime::Of(2024, 1, 10), {&pack, 1}) + "}";
    constexpr std::string_view LIST = "\"mst_charenge\":[";
    tables.insert(tables.find(LIST) + LIST.size(), challenges);
    const game::MyJsonObject json(tables);
    game::ServerMstData::instance().ReadResponse(&json);
}

}  // namespace gallery
