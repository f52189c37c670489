// The player's lives. Between two replies of the server they come back here, by its clock.
#pragma once
#include "engine/base/DateTime.h"
#include "engine/kernel/Phone.h"
#include "game/Game.h"

namespace game {

class MyJsonObject;

class UserLifeData : public Singleton<UserLifeData> {
public:
    UserLifeData();

    void ReadResponse(const MyJsonObject& responseData);  // "life_data"
    void CalcHealSec();                                   // brings the count up to the clock
    void UpdateLife() { CalcHealSec(); }
    int32_t GetLifeRecorverSeconds() {  // since the last life came back
        CalcHealSec();
        return m_healSec;
    }
    int32_t GetSecondsToNextLife();  // 0 when all are there
    int32_t GetHasLifeNum() const { return m_current; }
    int32_t GetHasLifeCase() const { return m_max; }

    int32_t m_current = 0;  // may be above m_max
    int32_t m_max = 0;
    DateTime m_lifeTime;  // when the running interval began
    int32_t m_healSec = 0;
    int32_t m_checkTime = 0;
    bool m_flgFreePlay = false;
};

}  // namespace game
