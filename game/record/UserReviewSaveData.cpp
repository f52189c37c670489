#include "game/record/UserReviewSaveData.h"

#include <algorithm>

#include "engine/base/DateTime.h"
#include "engine/kernel/Time.h"
#include "game/master/ServerData.h"

namespace game {

namespace {

constexpr int64_t WAIT = UserReviewSaveData::AFTER_REVIEW_DAY * DateTime::DAY;

}  // namespace

void UserReviewSaveData::OnSetDefault() {
    m_data.Set(SaveType::REVIEW_AFTER_DATE, Time::WallTicks() - WAIT);
    m_data.Set(SaveType::REVIEW_CNT, 0);
}

void UserReviewSaveData::OnWrite(ByteWriter& w) {
    w.Int32(static_cast<int32_t>(m_data.Size()));
    for (auto [type, value] : m_data) {
        w.Int32(static_cast<int32_t>(type));
        if (type == SaveType::REVIEW_AFTER_DATE) {
            w.Int64(value);
        } else {
            w.Int32(static_cast<int32_t>(value));
        }
    }
}

void UserReviewSaveData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (!IsReadable(readVersion)) return;
    for (int32_t left = r.Count(4); left > 0; --left) {
        auto type = EnumFrom<SaveType>(r.Int32());
        if (type == SaveType::REVIEW_AFTER_DATE) m_data.Set(*type, r.Int64());
        if (type == SaveType::REVIEW_CNT) m_data.Set(*type, r.Int32());
    }
}

bool UserReviewSaveData::IsAfterReviewTiming() const {
    const int64_t* since = m_data.Find(SaveType::REVIEW_AFTER_DATE);
    return since && *since + WAIT <= ServerData::Now().ticks;
}

void UserReviewSaveData::UpdateAfterReviewDate(bool withSave) {
    m_data.Set(SaveType::REVIEW_AFTER_DATE, ServerData::Today().ticks);
    if (withSave) Save();
}

void UserReviewSaveData::ClearAfterReviewDate() {
    const DateTime now = ServerData::Now();
    int day = std::max(now.Day() - AFTER_REVIEW_DAY, 1);
    m_data.Set(SaveType::REVIEW_AFTER_DATE, DateTime::Of(now.Year(), now.Month(), day).ticks);
    Save();
}

void UserReviewSaveData::AddReviewCnt(bool withSave) {
    ++m_data[SaveType::REVIEW_CNT];
    if (withSave) Save();
}

void UserReviewSaveData::ClearReviewCnt() {
    m_data.Set(SaveType::REVIEW_CNT, 0);
    Save();
}

}  // namespace game
