// The game server: accounts, friends, matches, rankings, presents and the tables that all phones share. It
// answers requests without any network of its own, so a phone in the same process can ask it directly; for
// others there is HttpFront. May be called from any thread.
#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "Build.h"
#include "engine/kernel/Time.h"
#include "engine/net/HttpMessage.h"

namespace services {

struct GameServerOptions {
    std::string folder;                           // database, error log, asset packs; empty keeps nothing
    std::shared_ptr<engine::Clock> clock;         // the system's when empty
    std::function<void(const std::string&)> log;  // a line a call, without secrets
    bool developerCalls = DEVELOPMENT;            // "debug/...": lives and diamonds for the asking
};

class GameServer {
public:
    static constexpr std::size_t BIGGEST_BODY = 2u << 20;

    explicit GameServer(GameServerOptions options);  // throws DatabaseError when the file can't be used
    ~GameServer();

    // `from` is the caller's address. Links in the reply begin with the request's own scheme and host.
    engine::HttpReply Answer(const engine::HttpRequest& request, std::string_view from = "local");

    // See TokenCheck.
    bool CheckToken(std::int32_t userId, std::string_view token);

    // Rows of the table "settings", which can also be changed in the file while the server runs:
    //   maintenance 1 or 2, maintenance_body; force_update 1; ban 501 to 503, ban_user (0: everybody),
    //   ban_body; finished_users 1: a new phone has a user at once, without the first run; names_a_day:
    //   changes allowed (1), 0 any; developer_calls 0 or 1, over the option; ad_send_mode: when phones report
    //   on ads, 0 at once, 1 at starts, 2 never
    void SetSetting(std::string_view name, std::string_view value);

private:
    struct State;
    std::unique_ptr<State> m_state;
};

}  // namespace services
