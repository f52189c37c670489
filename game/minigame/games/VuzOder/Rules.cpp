#include "game/minigame/games/VuzOder/Rules.h"

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"

namespace game::vuzoder {

float ConvertResult3Dto2D(float record) {
    if (record < 0.0f) return OVER_DIST;
    float dist = record / DROP_DIST_3D * DROP_DIST_2D;
    if (dist > GOOD_HEIGHT_NEW) {
        dist = (dist - GOOD_HEIGHT_NEW) / (DROP_DIST_2D - GOOD_HEIGHT_NEW) * (DROP_DIST_2D - GOOD_HEIGHT) +
               GOOD_HEIGHT;
    } else if (dist > COOL_HEIGHT) {
        dist = (dist - COOL_HEIGHT) / (GOOD_HEIGHT_NEW - COOL_HEIGHT) * (GOOD_HEIGHT - COOL_HEIGHT) +
               COOL_HEIGHT;
    }
    return dist <= PERFECT_COOL_HEIGHT ? 0.0f : dist;
}

Result ResultOf(float dist) {
    if (dist < 0.0f) return Result::OVER;
    if (dist <= PERFECT_COOL_HEIGHT) return Result::PERFECT_COOL;
    if (dist <= COOL_HEIGHT) return Result::COOL;
    return dist <= GOOD_HEIGHT ? Result::GOOD : Result::ZUZUBELL;
}

GameResusltType TypeOf(Result result) {
    switch (result) {
        case Result::PERFECT_COOL:
        case Result::COOL: return GameResusltType::CRAZY;
        case Result::GOOD: return GameResusltType::NICE;
        case Result::ZUZUBELL: return GameResusltType::CHICKEN;
        case Result::OVER: break;
    }
    return GameResusltType::OVER;
}

int32_t ScoreCalc(Result result, float dist, float crazyScoreRate) {
    auto left = [dist](float from, float to) { return 1.0f - (dist - from) / (to - from); };
    switch (result) {
        case Result::PERFECT_COOL: return RoundToInt(crazyScoreRate * 1200.0f);
        case Result::COOL:
            return RoundToInt(crazyScoreRate *
                              (left(PERFECT_COOL_HEIGHT, COOL_HEIGHT) * 239.99994f + 960.00006f));
        case Result::GOOD: return RoundToInt(left(COOL_HEIGHT, GOOD_HEIGHT) * 299.0f) + 500;
        case Result::ZUZUBELL: return RoundToInt(left(GOOD_HEIGHT, DROP_DIST_2D) * 248.5f) + 1;
        case Result::OVER: break;
    }
    return 0;
}

GamePlayData::GamePlayData(int32_t userId, int32_t record)
    : m_userId(userId),
      m_endRecord(record),
      m_endPosY(record),
      m_gameResType(TypeOf(ResultOf(ConvertResult3Dto2D(static_cast<float>(record))))) {}

std::string GamePlayData::GetSendData() const {
    return ToText(m_userId) + "," + ToText(m_endRecord) + "," + ToText(m_endPosY) + "," +
           ToText(m_npcFlg ? 1 : 0);
}

bool GamePlayData::ReadSendData(const MessageFields& vals) {
    *this = GamePlayData(m_userId, vals.Get(1, OVER_RECORD));
    m_endPosY = vals.Get(2, m_endRecord);
    m_npcFlg = vals.Get(3, 0) == 1;
    return static_cast<float>(m_endRecord) <= DROP_DIST_3D;
}

void GamePlayData::WriteData(ByteWriter& w) const {
    w.Int32(m_userId);
    w.Int32(m_endRecord);
    w.Int32(m_endPosY);
    w.Bool(m_gameResType != GameResusltType::NONE);
    w.Bool(m_npcFlg);
}

GamePlayData GamePlayData::ReadData(ByteReader& r) {
    const int32_t userId = r.Int32(), record = r.Int32();
    GamePlayData play(userId, record);
    play.m_endPosY = r.Int32();
    if (!r.Bool() || static_cast<float>(record) > DROP_DIST_3D) r.Fail();
    play.m_npcFlg = r.Bool();
    return play;
}

}  // namespace game::vuzoder
