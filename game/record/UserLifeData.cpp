/*
 * Keeps the player's lives and lets them heal with the server's clock. ReadResponse takes over the
 * server's numbers, and CalcHealSec turns the time since m_lifeTime into lives whenever it is
 * called, so no timer is needed.
 */
#include "game/record/UserLifeData.h"

#include <algorithm>

#include "engine/base/Numbers.h"
#include "engine/kernel/Log.h"
#include "engine/kernel/Time.h"
#include "game/core/MyJsonObject.h"
#include "game/core/ReplyLog.h"
#include "game/master/ServerData.h"

namespace game {

UserLifeData::UserLifeData() : m_lifeTime{Time::WallTicks()} {}

void UserLifeData::ReadResponse(const MyJsonObject& responseData) {
    int32_t current = responseData.GetFieldInt("life_current", 0),
            max = responseData.GetFieldInt("life_max", 0);
    int32_t checkTime = responseData.GetFieldInt("check_time", 0);
    bool freePlay = responseData.GetFieldInt("free_play", 0) != 0;
    std::string lifeTime = responseData.GetFieldString("life_time");

    m_current = current;
    m_max = max;
    m_checkTime = checkTime;
    m_flgFreePlay = freePlay;
    // With full lives, or "0" as the start, no interval is running and m_lifeTime stays untouched.
    if (m_current >= m_max || lifeTime == "0") {
        m_healSec = 0;
    } else {
        std::optional<DateTime> start = DateTime::Parse(lifeTime);
        if (!start) LogWarning("no life_time in the lives: the interval begins now");
        m_lifeTime = start.value_or(ServerData::Now());
        CalcHealSec();
    }
    LogReply("UserLifeData", responseData);
}

void UserLifeData::CalcHealSec() {
    m_healSec = 0;
    if (m_current >= m_max) return;
    int32_t interval = ServerData::instance().life_healtime;
    int64_t elapsed = ToLong(ServerData::Now().SecondsSince(m_lifeTime));
    int64_t missing = static_cast<int64_t>(m_max) - m_current;
    // With 600 seconds per life, 2 of 5 lives and 1500 seconds gone, two lives heal, m_lifeTime
    // moves on by 1200 seconds and m_healSec is 300. Without that move the next call would grant
    // the same lives again. An interval of 0 fills up at once and avoids the division.
    int64_t healed = interval <= 0 ? missing : std::clamp<int64_t>(elapsed / interval, 0, missing);
    // The rest of the running interval carries over.
    m_lifeTime.ticks += healed * interval * DateTime::SECOND;
    m_current += static_cast<int32_t>(healed);
    if (m_current < m_max) m_healSec = ToInt(static_cast<double>(elapsed - healed * interval));
}

int32_t UserLifeData::GetSecondsToNextLife() {
    // Heals first, so that the rest is measured from the interval running now; in the example
    // above 300 seconds remain.
    CalcHealSec();
    return m_current >= m_max ? 0 : ServerData::instance().life_healtime - m_healSec;
}

}  // namespace game
