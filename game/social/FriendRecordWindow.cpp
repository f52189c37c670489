/*
 * Lays out a small table, the player's values on the left, the friend's on the right and a caption
 * between them, and fills it from one record. Init() has to run first: it makes the plate and the
 * labels that SetData() writes to without a check. The averages are worked out here from totals
 * and the number of matches, and that number also decides whether figures or dashes appear.
 */
#include "game/social/FriendRecordWindow.h"

#include "engine/base/Text.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;
using SaveType = UserRecordFriendData::RecordData::SaveType;

constexpr std::string_view BATTLE_NUM_FORMAT = "対戦数：{0}回";
constexpr std::string_view POINT_FORMAT = "{0:#.#}pt", POINT_NONE = "- pt";
constexpr std::string_view RANK_FORMAT = "{0:#.##}位", RANK_NONE = "- 位";
constexpr float OFFSET_VALUE_X = 200.0f;
constexpr Color COLOR_FONT_LIGHT_BLUE = Color::Rgb(0x41FFFF), COLOR_FONT_DARK_BLUE = Color::Rgb(0x12366B);
constexpr auto LABEL_DEF_PARAM =
    CommonLabel::Look{24, 200, 24, COLOR_FONT_DARK_BLUE}.Outlined(WHITE, 2).Heavy().Italic().Spaced(0);
constexpr auto LABEL_TITLE_PARAM =
    LABEL_DEF_PARAM.Sized(36, 400, 36).Colored(COLOR_FONT_LIGHT_BLUE).Outlined(COLOR_FONT_DARK_BLUE, 2);

// The count is tested before anything is divided, so `by` may be 0 as long as the count is 0 too.
// A rank total of 7 over 4 matches is divided as floats and gives 1.75; whole numbers would give
// 1.
void SetValue(CommonLabel& label, std::string_view format, std::string_view none, int32_t total, int32_t by,
              int32_t count) {
    label.SetParam(ParamType::TEXT, count < 1
                                        ? std::string(none)
                                        : Format(format, static_cast<float>(total) / static_cast<float>(by)));
}

}  // namespace

void FriendRecordWindow::Init() {
    m_spBg = CommonSprite::CreatePlate(gameObject(), "UI", "friend_window_base", 640, 380);
    m_labelTitle =
        CommonLabel::Create(m_spBg->gameObject(), LABEL_TITLE_PARAM.At({0.0f, 120.0f}), "フレンドとの戦績");
    m_labelBattleNum = CreateLabel("", {0.0f, 70.0f});
    m_labelPlayTagSelf = CreateLabel("自分", {-OFFSET_VALUE_X, 20.0f});
    m_labelPlayTagFriend = CreateLabel("相手", {OFFSET_VALUE_X, 20.0f});
    m_pointTotal = CreateLine("ポイント（合計）", -30.0f);
    m_pointAvg = CreateLine("ポイント（平均）", -80.0f);
    m_rankAvg = CreateLine("順位（平均）", -130.0f);
}

CommonLabel* FriendRecordWindow::CreateLabel(std::string_view text, Vec3 pos) {
    CommonLabel* label = CommonLabel::Create(m_spBg->gameObject(), LABEL_DEF_PARAM, text);
    label->transform().SetLocalPosition(pos);
    return label;
}

// An empty value label sits 200 to either side of the caption at the same height, so both stay in
// line with the name tags above.
FriendRecordWindow::Line FriendRecordWindow::CreateLine(std::string_view tag, float y) {
    return {CreateLabel(tag, {0.0f, y}), CreateLabel("", {-OFFSET_VALUE_X, y}),
            CreateLabel("", {OFFSET_VALUE_X, y})};
}

// With a null record every value reads as 0. The count is then 0, which leaves the heading at 0
// matches and puts dashes in all six fields.
void FriendRecordWindow::SetData(const UserRecordFriendData::RecordData* record) {
    auto value = [record](SaveType type) { return record ? record->GetValue(type) : 0; };
    const int32_t count = value(SaveType::PLAY_NUM);
    m_labelBattleNum->SetParam(ParamType::TEXT, Format(BATTLE_NUM_FORMAT, count));
    auto show = [&](const Line& line, std::string_view format, std::string_view none, SaveType self,
                    SaveType other, int32_t by) {
        SetValue(*line.self, format, none, value(self), by, count);
        SetValue(*line.friend_, format, none, value(other), by, count);
    };
    // A total goes through the same path as an average but is divided by 1. The count still
    // decides whether there is anything to show.
    show(m_pointTotal, POINT_FORMAT, POINT_NONE, SaveType::POINT_TOTAL_SELF, SaveType::POINT_TOTAL_FRIEND, 1);
    show(m_pointAvg, POINT_FORMAT, POINT_NONE, SaveType::POINT_TOTAL_SELF, SaveType::POINT_TOTAL_FRIEND,
         count);
    show(m_rankAvg, RANK_FORMAT, RANK_NONE, SaveType::RANK_TOTAL_SELF, SaveType::RANK_TOTAL_FRIEND, count);
}

// Each call returns the depth at which the next one starts, so the plate has to come first and the
// title ends up last.
Order FriendRecordWindow::SetDepth(Order depth) {
    depth = SetDepths(depth, m_spBg, m_labelBattleNum, m_labelPlayTagSelf, m_labelPlayTagFriend);
    for (const Line* line : {&m_pointTotal, &m_pointAvg, &m_rankAvg})
        depth = SetDepths(depth, line->tag, line->self, line->friend_);
    return SetDepths(depth, m_labelTitle);
}

}  // namespace game
