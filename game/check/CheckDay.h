// Which mini-games a day's check plays, and what an entry of it is worth.
#pragma once
#include <vector>

#include "engine/base/DateTime.h"
#include "game/master/ServerMiniGameMstData.h"

namespace game {

using CheckGames = std::vector<Row<ServerMiniGameMstData::Data>>;

// The same five for everybody on a day, drawn from all that are open; all of them when there are fewer. A
// player's first check has a fixed list, and what of it isn't open is drawn.
CheckGames ChooseCheckGames(DateTime day, bool isFirst);

// Whether enough games are open for a whole check. Until then nothing leads to it.
bool CanPlayCheck();

constexpr bool IsCoolScore(int32_t score) { return score > 960; }

}  // namespace game
