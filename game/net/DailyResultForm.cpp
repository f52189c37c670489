/*
 * Turns the record of one day into the named form fields of a request, with the date written as
 * text in the server's format.
 */
#include "game/net/DailyResultForm.h"

#include "game/core/Constants.h"

namespace game {

ConnectForm DailyResultForm(const ServerUserCheckZodadoData::Data& day) {
    return {{"date", day.m_dateTime.Format(Constants::SERVER_TIME_FORMAT)},
            {"score", day.GetTotalScore()},
            {"point", day.m_zodadoPoint},
            {"reward", day.GetCoolNum()},
            {"info", day.GetGameDataStr()},
            {"rencoolnum", day.m_coolContinueNum},
            {"fix", 0}};
}

}  // namespace game
