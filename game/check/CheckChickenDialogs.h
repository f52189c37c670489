// What the daily check asks and tells over its screen.
#pragma once
#include <array>

#include "engine/base/DateTime.h"
#include "game/record/ServerUserCheckZodadoData.h"
#include "game/ui/CommonDialog.h"
#include "game/ui/CommonDialog2.h"

namespace game {

// Before the day's games begin, or go on.
class MenuChickenStartGameConfirmDialog : public CommonDialog2 {
public:
    using CommonDialog2::Init;
    void Init(Action<> onStart, Action<> onCancel);
    void SetData(const std::shared_ptr<const ServerUserCheckZodadoData::Data>& today);  // null: none yet
};

// Before the day is thrown away and played again.
class CheckChickenRetryConfirmDialog : public CommonDialog2 {
public:
    using CommonDialog2::Init;
    void Init(Action<> onRetry, Action<> onBack);
};

// A month in numbers; days that weren't played to the end don't count.
class CheckChickenRecordDialog : public CommonDialog {
public:
    ENUM(RecordType, PLAY_DAY_NUM = 0, SCORE_TOTAL = 1, SCORE_AVE = 2, BEST_SCORE = 3, WORST_SCORE = 4);
    static constexpr int32_t DIALOG_WIDTH = 660;
    static constexpr int32_t DIALOG_HEIGHT = 850;
    using Values = std::array<int32_t, 5>;  // by RecordType
    static Values ValuesOf(DateTime month);

    using CommonDialog::Init;
    void Init(Action<> onClose);
    void SetDate(DateTime date);
    Order SetDepth(Order depth = 0) override;

private:
    struct Container {
        Ref<CommonLabel> title, value;
    };
    std::array<Container, 5> m_containers;
};

}  // namespace game
