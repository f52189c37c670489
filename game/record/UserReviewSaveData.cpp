/*
 * Keeps the date from which the wait for the next review request runs, and how often the player
 * was counted. IsAfterReviewTiming compares that date with the server's clock; the other methods
 * move the date or the count.
 */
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
    // Dated a full wait back, so that with both clocks in step the first request is due at once.
    m_data = {{SaveType::REVIEW_AFTER_DATE, DateTime{Time::WallTicks() - WAIT}}, {SaveType::REVIEW_CNT, 0}};
}

void UserReviewSaveData::OnWrite(ByteWriter& w) { WriteValue(w, m_data); }

void UserReviewSaveData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (IsReadable(readVersion)) ReadKeyed(r, m_data);
}

// With the 10th at midnight stored, this turns true at midnight of the 13th and stays so until the
// date is moved.
bool UserReviewSaveData::IsAfterReviewTiming() const {
    return ValueAs<DateTime>(m_data, SaveType::REVIEW_AFTER_DATE).ticks + WAIT <= ServerData::Now().ticks;
}

void UserReviewSaveData::UpdateAfterReviewDate(bool withSave) {
    m_data.Set(SaveType::REVIEW_AFTER_DATE, ServerData::Today());
    if (withSave) Save();
}

void UserReviewSaveData::ClearAfterReviewDate() {
    const DateTime now = ServerData::Now();
    int day = std::max(now.Day() - AFTER_REVIEW_DAY, 1);
    m_data.Set(SaveType::REVIEW_AFTER_DATE, DateTime::Of(now.Year(), now.Month(), day));
    Save();
}

void UserReviewSaveData::AddReviewCnt(bool withSave) {
    m_data.Set(SaveType::REVIEW_CNT, GetReviewCnt() + 1);
    if (withSave) Save();
}

void UserReviewSaveData::ClearReviewCnt() {
    m_data.Set(SaveType::REVIEW_CNT, 0);
    Save();
}

}  // namespace game
