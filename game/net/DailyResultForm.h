// What the server is told about a day of the check.
#pragma once
#include "game/net/ConnectForm.h"
#include "game/record/ServerUserCheckZodadoData.h"

namespace game {

ConnectForm DailyResultForm(const ServerUserCheckZodadoData::Data& day);

}  // namespace game
