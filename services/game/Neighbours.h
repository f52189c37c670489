// Ten players who belong to the house: they fill the rankings, can be found, take friend requests, and two of
// them ask every new player.
#pragma once
#include "services/game/Desk.h"
#include "services/game/master/MasterTables.h"

namespace services {

void MoveIn(Desk& desk);                            // at the first start of a new database
void PlaySeason(Desk& desk, const Season& season);  // their matches of that season, once

}  // namespace services
