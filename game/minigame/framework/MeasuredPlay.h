// The record of a run for games on OwnTurns that measure one whole number: the number, one more that tells
// where or how it came about, and who played. The grade follows from the record, on every phone.
//
//     struct Grading {
//         static GameResusltType GradeOf(int32_t record);
//         static bool CanBe(int32_t record, int32_t place);  // asked of what other phones tell
//     };
//     using GamePlayData = MeasuredPlay<Grading>;
//     AddReceivers(GamePlayData::FIELDS);
#pragma once
#include <cstdint>
#include <string>

#include "engine/base/Bytes.h"
#include "game/core/ConstantsType.h"
#include "game/net/MessageTable.h"

namespace game {

template <class Grading>
struct MeasuredPlay {
    using GameResusltType = ConstantsType::GameResusltType;
    static constexpr int32_t FIELDS = 4;  // of its text

    explicit MeasuredPlay(int32_t userId = -1) : m_userId(userId) {}
    MeasuredPlay(int32_t userId, int32_t record) : MeasuredPlay(userId, record, record) {}
    MeasuredPlay(int32_t userId, int32_t record, int32_t place, bool npc = false)
        : m_userId(userId),
          m_endRecord(record),
          m_endPlace(place),
          m_npcFlg(npc),
          m_gameResType(Grading::GradeOf(record)) {}

    std::string GetSendData() const {
        return ToText(m_userId) + "," + ToText(m_endRecord) + "," + ToText(m_endPlace) +
               (m_npcFlg ? ",1" : ",0");
    }
    bool ReadSendData(const MessageFields& fields) {  // false for what can't be
        *this = MeasuredPlay(m_userId, fields.Get(1, 0), fields.Get(2, 0), fields.Get(3, 0) == 1);
        return Grading::CanBe(m_endRecord, m_endPlace);
    }
    void WriteData(ByteWriter& w) const {
        for (int32_t value : {m_userId, m_endRecord, m_endPlace}) w.Int32(value);
        w.Bool(m_gameResType != GameResusltType::NONE);
        w.Bool(m_npcFlg);
    }
    static MeasuredPlay ReadData(ByteReader& r) {
        const int32_t userId = r.Int32(), record = r.Int32(), place = r.Int32();
        if (!r.Bool() || !Grading::CanBe(record, place)) r.Fail();
        return MeasuredPlay(userId, record, place, r.Bool());
    }

    int32_t m_userId;
    int32_t m_endRecord = -1, m_endPlace = -1;
    bool m_npcFlg = false;  // the computer played for him
    GameResusltType m_gameResType = GameResusltType::NONE;
};

}  // namespace game
