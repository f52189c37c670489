#include "game/match/rooms/SelectionParts.h"

#include "game/match/rooms/MathingFriendSettingRoomMonitor.h"

namespace game {
namespace {

using LabelParam = CommonLabel::ParamType;

constexpr float BUTTON_SCALE = 0.6f;
constexpr float BUTTON_TILT = -5.5f;

constexpr CommonLabel::Param LABEL_PARAM_HINT[] = {
    {LabelParam::SIZE, 34},
    {LabelParam::WIDTH, 680},
    {LabelParam::SPACING_Y, 0},
    {LabelParam::COLOR, Color()},
    {LabelParam::EFFECT_STYLE, CommonLabel::Effect::OUTLINE_8},
    {LabelParam::EFFECT_OUT_LINE_COLOR, Color{0.0f, 0.0f, 0.0f}},
    {LabelParam::EFFECT_DISTANCE, Vec2{3.0f, 3.0f}},
    {LabelParam::FONT_TYPE, CommonLabel::FontType::MPLUS_P_BLACK},
};
constexpr CommonLabel::Param LABEL_PARAM_COUNT[] = {
    {LabelParam::POS, Vec3{10.0f, 0.0f}},
    {LabelParam::SIZE, 34},
    {LabelParam::WIDTH, 170},
    {LabelParam::HEIGHT, 34},
    {LabelParam::SPACING_Y, 0},
    {LabelParam::COLOR, Color()},
    {LabelParam::FONT_TYPE, CommonLabel::FontType::MPLUS_P_BLACK},
};

}  // namespace

SelectionParts SelectionParts::Create(GameObject& parent, const Look& look, Action<> onSelectAll,
                                      Action<> onDeselectAll) {
    auto createButton = [&](std::string name, std::string_view text, float x, Action<> onClick) {
        auto* button = CommonButtonBase::CreateObject<CommonButton3>(&parent);
        button->gameObject().SetName(std::move(name));
        button->Init();
        button->SetText(text, 32, 0, 0);
        button->transform().SetLocalPosition({x, look.countY});
        button->transform().SetLocalAngles({0.0f, 0.0f, BUTTON_TILT});
        button->transform().SetLocalScale({BUTTON_SCALE, BUTTON_SCALE, 1.0f});
        button->SetClickAction(std::move(onClick));
        return button;
    };
    SelectionParts parts;
    parts.title = CommonSprite::Create(parent, "UI", look.title, {0.0f, look.titleY});
    parts.hint = CommonLabel::Create(parent, LABEL_PARAM_HINT);
    parts.hint->SetParam({{LabelParam::HEIGHT, look.hintHeight}, {LabelParam::TEXT, look.hint}});
    parts.hint->transform().SetLocalPosition({0.0f, look.hintY});
    parts.countBg = CommonSprite::CreatePlate(parent, "UI", "common_solid", look.countWidth, look.countHeight,
                                              {200.0f, look.countY});
    parts.countBg->SetColor(MathingFriendSettingRoomMonitor::COLOR_VIEWER_SELECT_NUM_BG);
    parts.countBg->SetVertexAdjust({0.75f, 1.0f}, {1.0f, 1.0f}, {0.8f, 0.85f}, {1.0f, 0.8f});
    parts.count = CommonLabel::Create(parts.countBg->gameObject(), LABEL_PARAM_COUNT);
    parts.selectAll = createButton("Button SelectAll", "全選択", look.selectAllX, std::move(onSelectAll));
    parts.deselectAll = createButton("Button DeselectAll", "全選択解除", -275.0f, std::move(onDeselectAll));
    parts.deselectAll->SetSeType(SeType::COMMON_CANCEL);
    return parts;
}

void SelectionParts::SetHitEnable(bool enabled) const {
    selectAll->SetClickActionEnable(enabled);
    deselectAll->SetClickActionEnable(enabled);
}

}  // namespace game
