/*
 * Builds two confirm dialogs and a dialog that sums up a month of checks. The confirm dialogs get
 * their callbacks in Init, and SetData can later swap the start dialog's text. The record dialog
 * creates empty rows in Init; SetDate then works out the month's figures from the stored days and
 * writes them into those rows, so Init has to come first.
 */
#include "game/check/CheckChickenDialogs.h"

#include <algorithm>

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "game/ui/CommonButton3.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;

constexpr Vec2 START_DIALOG{740, 440}, RETRY_DIALOG{740, 400};
constexpr std::string_view START_TEXT = "1日1回のビビリチェックを\n開始します。\n\n準備はよろしいでしょか？";
constexpr std::string_view RETRY_TEXT = "今日の診断をもう一度できます。\n※前回の診断結果は破棄されます。";

constexpr auto LABEL_PARAM_RETRY =
    CommonDialog2::DEFAULT_MESSAGE_LABEL_PARAM.Sized(32, 640, 210).Outlined(WHITE, 2).At({0, 40});

// --- The month's record ---

constexpr Color COLOR_BLUE_DARK{0.0f, 0.1686275f, 0.5764706f};
constexpr Color COLOR_BLUE_LIGHT{0.0f, 0.3921569f, 0.7450981f};
constexpr Vec3 OVERALL_OFFSET{0, -60};
// Indexed by RecordType, like m_containers and the array from ValuesOf. A change of order in one
// of them has to be made in all.
constexpr std::string_view TITLES[] = {"総プレイ日数", "総獲得スコア", "平均獲得スコア", "最高スコア",
                                       "最低スコア"};
constexpr auto LABEL_PARAM_RECORD =
    CommonLabel::Look{32, 224, 32, COLOR_BLUE_LIGHT}.Outlined(WHITE, 2).Heavy().Spaced(0);

}  // namespace

void MenuChickenStartGameConfirmDialog::Init(Action<> onStart, Action<> onCancel) {
    CommonDialog2::Init();
    SetSize(START_DIALOG);
    GetLabel(DEFAULT_MSG_LABEL_KEY)->transform().SetLocalPosition({0, 40});
    SetMessage(START_TEXT);
    AddTextButton("start", "開始", {168, -154}, TILT_RIGHT, std::move(onStart))
        ->transform()
        .SetLocalScale(Scale(1.1f));
    AddTextButton("cancel", "キャンセル", {-156, -176}, TILT_LEFT, std::move(onCancel));
}

// The game index counts from 0 and the text from 1, so index 2 reads as game 3. Null puts the
// plain text back, which lets the same dialog serve a day after one that was broken off.
void MenuChickenStartGameConfirmDialog::SetData(
    const std::shared_ptr<const ServerUserCheckZodadoData::Data>& today) {
    if (!today) return SetMessage(START_TEXT);
    SetMessage("途中のデータがあるため\n" + ToText(today->GetGameIndex() + 1) +
               "ゲーム目から開始します。\n\n準備はよろしいでしょか？");
}

void CheckChickenRetryConfirmDialog::Init(Action<> onRetry, Action<> onBack) {
    CommonDialog2::Init();
    SetSize(RETRY_DIALOG);
    GetLabel(DEFAULT_MSG_LABEL_KEY)->SetLook(LABEL_PARAM_RETRY);
    SetMessage(RETRY_TEXT);
    CommonButton2* retry = AddTextButton("retry", "再挑戦", {160, -130}, TILT_RIGHT, std::move(onRetry));
    retry->SetSize(295, 75);
    AddTextButton("back", "戻る", {-160, -148}, TILT_LEFT, std::move(onBack));
}

// Takes any day of the month and returns the figures in the order of RecordType. A month without
// data gives five zeros.
CheckChickenRecordDialog::Values CheckChickenRecordDialog::ValuesOf(DateTime month) {
    const ServerUserCheckZodadoData& days = ServerUserCheckZodadoData::instance();
    // Day 17 goes back 16 days to the 1st. The loop then adds offsets from 0, so a month of 30
    // days uses 0 to 29.
    const DateTime first = month.AddDays(1 - month.Day());
    std::vector<int32_t> scores;
    for (int32_t day = 0; day < first.DaysInMonth(); ++day)
        if (const DateTime date = first.AddDays(day); days.ExistData(date))
            scores.push_back(days.GetData(date)->GetTotalScore());
    // An empty list must not go further: the average would divide by zero, and minmax needs at
    // least one element.
    if (scores.empty()) return {};
    const auto count = static_cast<int32_t>(scores.size());
    int32_t total = 0;
    for (int32_t score : scores) total += score;
    const auto [worst, best] = std::ranges::minmax(scores);
    // The division is done in double so that the average is rounded, not cut: 900, 901 and 901
    // make 2702, and 900.67 becomes 901. The best score stands before the worst here, though
    // minmax gives the smallest first.
    return {count, total, RoundToInt(static_cast<double>(total) / count), best, worst};
}

void CheckChickenRecordDialog::Init(Action<> onClose) {
    CommonDialog::Init();
    SetSize(DIALOG_WIDTH, DIALOG_HEIGHT);
    // The base dialog's background is hidden because the plate added below takes its place.
    m_spBg->gameObject().SetActive(false);
    CommonLabel* title = GetLabel(DEFAULT_MSG_LABEL_KEY);
    title->SetLook(LABEL_PARAM_RECORD.Sized(42, 462, 42).Colored(COLOR_BLUE_DARK).At({0, 245}));
    AddSprite("container_bg", CommonSprite::CreatePlate(gameObject(), "AtlasMenuChicken",
                                                        "calendar_record_bg", 580, 550, {0, 50}));

    for (RecordType type : EnumValues<RecordType>()) {
        const auto index = static_cast<size_t>(type);
        GameObject* row = Util::CreateGameObject(&gameObject(), std::string(EnumName(type)));
        // Rows lie 55 apart, from 155 for index 0 down to -65 for index 4, before the common shift
        // at the end of Init.
        row->transform().SetLocalPosition({0.0f, 155.0f - 55.0f * static_cast<float>(index)});
        auto label = [row](Pivot pivot, float x) {
            return CommonLabel::Create(*row, LABEL_PARAM_RECORD.Pinned(pivot).At({x, 0}));
        };
        // Titles are pinned at the left and values at the right, so figures of different lengths
        // end on the same line.
        m_containers[index] = {label(Pivot::LEFT, -220.0f), label(Pivot::RIGHT, 220.0f)};
        m_containers[index].title->SetParam(ParamType::TEXT, std::string(TITLES[index]));
        m_containers[index].value->SetParam(ParamType::COLOR, COLOR_BLUE_DARK);
    }

    auto* close = CommonButtonBase::CreateObject<CommonButton3::Ver2>(&gameObject());
    close->gameObject().SetName("close");
    close->Init();
    close->SetText("閉じる", 32, 0, 0);
    close->SetFlipBg(UIBasicSprite::Flip::HORIZONTALLY);
    close->SetClickAction(std::move(onClose));
    close->transform().SetLocalScale(Scale(0.8f));
    // With a background 100 high this is 70 - (850 - 100) / 2 = -305, and the shift below makes it
    // -365.
    close->transform().SetLocalPosition(
        {0.0f, static_cast<float>(70 - (DIALOG_HEIGHT - close->m_spBg->height()) / 2)});
    AddButton("close", close);

    // Has to follow the creation of all parts, since one added later would miss the shift. The row
    // labels hang under their rows and move along with them.
    for (GameObject* part : gameObject().Children())
        part->transform().SetLocalPosition(part->transform().LocalPosition() + OVERALL_OFFSET);
    // Comes last because SetDepth goes through the labels of every row.
    SetDepth(0);
}

// Any day will do, as only its year and month matter. The first figure is a number of days and the
// others are points, hence the two units.
void CheckChickenRecordDialog::SetDate(DateTime date) {
    SetMessage(ToText(date.Year()) + "年" + ToText(date.Month()) + "月の成績");
    const Values values = ValuesOf(date);
    for (size_t i = 0; i < values.size(); ++i)
        m_containers[i].value->SetParam(ParamType::TEXT, ToText(values[i]) + (i == 0 ? "日" : "pt"));
}

Order CheckChickenRecordDialog::SetDepth(Order depth) {
    depth = CommonDialog::SetDepth(depth);
    for (const Container& row : m_containers) depth = SetDepths(depth, row.title, row.value);
    return depth;
}

}  // namespace game
