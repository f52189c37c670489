/*
 * Builds the shared head of a selection list under the caller's object and returns the handles to
 * its parts by value. The two buttons run the caller's actions directly; nothing here keeps track
 * of what is selected. The count label is created without a text, and its owner has to fill it
 * through the returned handle.
 */
#include "game/match/rooms/SelectionParts.h"

#include "game/match/rooms/MathingFriendSettingRoomMonitor.h"
#include "game/sound/SoundTable.h"

namespace game {
namespace {

constexpr float BUTTON_SCALE = 0.6f;
constexpr float BUTTON_TILT = -5.5f;

constexpr auto LABEL_PARAM_HINT = CommonLabel::Look{34, 680, 35, WHITE}.Outlined(BLACK, 3).Heavy().Spaced(0);
constexpr auto LABEL_PARAM_COUNT = CommonLabel::Look{34, 170, 34, WHITE}.Heavy().Spaced(0).At({10.0f, 0.0f});

}  // namespace

SelectionParts SelectionParts::Create(GameObject& parent, const Look& look, Action<> onSelectAll,
                                      Action<> onDeselectAll) {
    auto createButton = [&](std::string name, std::string_view text, float x, Action<> onClick) {
        auto* button = CommonButtonBase::CreateObject<CommonButton3>(&parent);
        button->gameObject().SetName(std::move(name));
        button->Init();
        button->SetText(text, 32, 0, 0);
        // Both buttons take the height of the count plate, so a change of countY moves the whole
        // row.
        button->transform().SetLocalPosition({x, look.countY});
        button->transform().SetLocalAngles({0.0f, 0.0f, BUTTON_TILT});
        button->transform().SetLocalScale({BUTTON_SCALE, BUTTON_SCALE, 1.0f});
        button->SetClickAction(std::move(onClick));
        return button;
    };
    SelectionParts parts;
    parts.title = CommonSprite::Create(parent, "UI", look.title, {0.0f, look.titleY});
    // Size 34 and width 680 repeat those of the shared look, because Sized takes all three numbers
    // and only the height varies.
    parts.hint = CommonLabel::Create(
        parent, LABEL_PARAM_HINT.Sized(34, 680, look.hintHeight).At({0.0f, look.hintY}), look.hint);
    parts.countBg = CommonSprite::CreatePlate(parent, "UI", "common_solid", look.countWidth, look.countHeight,
                                              {200.0f, look.countY});
    parts.countBg->SetColor(MathingFriendSettingRoomMonitor::COLOR_VIEWER_SELECT_NUM_BG);
    parts.countBg->SetVertexAdjust({0.75f, 1.0f}, {1.0f, 1.0f}, {0.8f, 0.85f}, {1.0f, 0.8f});
    // A child of the plate, so its offset of 10 is measured from the plate and it follows when the
    // plate moves.
    parts.count = CommonLabel::Create(parts.countBg->gameObject(), LABEL_PARAM_COUNT);
    parts.selectAll = createButton("Button SelectAll", "全選択", look.selectAllX, std::move(onSelectAll));
    parts.deselectAll = createButton("Button DeselectAll", "全選択解除", -275.0f, std::move(onDeselectAll));
    parts.deselectAll->SetSeType(SeType::COMMON_CANCEL);
    return parts;
}

// Can be const because the handles stay the same; the change happens in the buttons they refer to.
void SelectionParts::SetHitEnable(bool enabled) const {
    selectAll->SetClickActionEnable(enabled);
    deselectAll->SetClickActionEnable(enabled);
}

}  // namespace game
