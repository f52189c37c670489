// When the game may ask for a review again.
#pragma once
#include "engine/base/DateTime.h"
#include "game/core/BaseSaveData.h"
#include "game/core/KeyedValues.h"

namespace game {

class UserReviewSaveData : public Record<UserReviewSaveData> {
public:
    static constexpr std::string_view SAVE_DATA_LABEL = "UserReviewSaveData";
    static constexpr std::string_view SAVE_DATA_VERSION = "1";
    static constexpr int32_t AFTER_REVIEW_DAY = 3;
    ENUM(SaveType, REVIEW_AFTER_DATE = 0, REVIEW_CNT = 1);

    bool IsAfterReviewTiming() const;
    void UpdateAfterReviewDate(bool withSave);  // put off: three days from today
    void ClearAfterReviewDate();
    void AddReviewCnt(bool withSave);  // the player went to the store
    int32_t GetReviewCnt() const { return ValueAs<int32_t>(m_data, SaveType::REVIEW_CNT); }
    void ClearReviewCnt();

    void OnSetDefault() override;
    void OnWrite(ByteWriter& w) override;
    void OnRead(ByteReader& r, const std::string& readVersion) override;

private:
    KeyedValues<SaveType, DateTime, int32_t> m_data;
};

}  // namespace game
