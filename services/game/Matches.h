// Playing: lives, rooms with their results, the rankings made from them, and the daily checks.
#pragma once
#include "services/game/Desk.h"

namespace services {

void WriteLives(Call& call);  // "life_data"
void AddLives(Call& call, int count);

int CreateRoom(Call& call);
int StartRoom(Call& call);
int UseLife(Call& call);
int ReportGame(Call& call);
int ReportMatch(Call& call);
int GetRanking(Call& call);

int StartFilm(Call& call);
int EndFilm(Call& call);

void WriteDays(Call& call);  // "daily"; replaces every day that the phone has
int StoreDay(Call& call);
int RemoveDay(Call& call);

}  // namespace services
