// Whether the menu may still ask for a review: one record for the question, one for the way to the store.
#pragma once
#include "engine/base/DateTime.h"
#include "engine/base/Enum.h"
#include "engine/base/OrderedMap.h"
#include "engine/kernel/Phone.h"
#include "game/Game.h"

namespace game {

class MyJsonObject;

class ServerTriggerData : public Singleton<ServerTriggerData> {
public:
    ENUM(ID, REVIEW = 1, REVIEW_PREV = 4);
    ENUM(ResultType, NONE = 0, YES = 1, NO = 2, HOLD = 3);

    struct Data {
        void SetExec() { m_enable = false; }

        ID m_id = ID::REVIEW;
        bool m_enable = false;
        ResultType m_result = ResultType::NONE;
        DateTime m_lastdate;
    };

    void ReadResponseData(const MyJsonObject* responseData);       // "trigger_data"
    const Data* GetData(ID id) const { return m_datas.Find(id); }  // none counts as enabled
    void Clear() { m_datas.Clear(); }

private:
    OrderedMap<ID, Data> m_datas;
};

}  // namespace game
