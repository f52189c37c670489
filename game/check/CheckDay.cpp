#include "game/check/CheckDay.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "game/core/Constants.h"

namespace game {
namespace {

constexpr size_t GAME_NUM = Constants::CEHCK_CHICKEN_GAME_NUM;

}  // namespace

// The day has dice of its own: the games don't repeat its sequence, and a check that is taken up again has
// the same list.
CheckGames ChooseCheckGames(DateTime day, bool isFirst) {
    Random random(static_cast<uint32_t>(day.Year() * day.Month() * day.Day() * day.Day() * 6));
    CheckGames chosen, pool = ServerMiniGameMstData::instance().GetDataList();
    const auto take = [&](CheckGames::iterator game) {
        chosen.push_back(*game);
        pool.erase(game);
    };
    if (isFirst)
        for (int32_t id : Constants::CHECK_CHICKEN_FIRST_TIME_MINIGAME_ID_LIST) {
            const auto game = std::ranges::find_if(pool, [id](const auto& row) { return row->m_id == id; });
            if (game != pool.end()) take(game);
        }
    while (chosen.size() < GAME_NUM && !pool.empty())
        take(pool.begin() + random.Int(0, static_cast<int32_t>(pool.size())));
    return chosen;
}

bool CanPlayCheck() {
    return ServerMiniGameMstData::instance().GetDataNum() >= static_cast<int32_t>(GAME_NUM);
}

}  // namespace game
