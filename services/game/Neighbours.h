// Ten players who belong to the house: they fill the rankings, can be found, take friend requests, two of
// them ask every new player, and on a server for one machine they play with those whom nobody joins.
#pragma once
#include "services/game/Desk.h"
#include "services/game/master/MasterTables.h"
#include "services/room/HouseGuest.h"

namespace services {

void MoveIn(Desk& desk);                            // at the first start of a new database
void TakeNewNames(Desk& desk);                      // where the database is older than a name
void PlaySeason(Desk& desk, const Season& season);  // their matches of that season, once
std::vector<HouseGuest> NeighboursAsGuests();

}  // namespace services
