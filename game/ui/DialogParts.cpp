#include "game/ui/DialogParts.h"

#include "engine/device/Device.h"
#include "game/core/ViewArea.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;

constexpr CommonLabel::Param LABEL_PARAM_TITLE[] = {
    {ParamType::SIZE, 40},
    {ParamType::WIDTH, 480},
    {ParamType::HEIGHT, 40},
    {ParamType::SPACING_Y, 0},
    {ParamType::COLOR, Color{1.0f, 1.0f, 1.0f}},
    {ParamType::FONT_TYPE, CommonLabel::FontType::MPLUS_P_BLACK},
    {ParamType::EFFECT_STYLE, CommonLabel::Effect::OUTLINE_8},
    {ParamType::EFFECT_OUT_LINE_COLOR, Color::Rgb(0x2B1740)},
    {ParamType::EFFECT_DISTANCE, Vec2{3.0f, 3.0f}},
};

}  // namespace

CommonLabel* AddTapeTitle(CommonDialog2& dialog, std::string_view text, float y, int32_t tapeWidth) {
    CommonLabel* title = CommonLabel::Create(dialog.gameObject(), LABEL_PARAM_TITLE, text);
    title->SetParam(ParamType::POS, Vec3{0.0f, y});
    CommonSprite* tape = CommonSprite::Create(title->gameObject(), "UI", "tape_5");
    tape->SetImageSize(tapeWidth, tape->height());
    dialog.AddSprite("title_bg", tape, false);
    dialog.AddLabel("title", title);
    return title;
}

CommonSprite* CreateCover(GameObject& panel, Color color) {
    CommonSprite* cover =
        CommonSprite::CreatePlate(panel, "UI", "common_solid", ViewArea::COVER_SIZE, ViewArea::COVER_SIZE);
    cover->SetColor(color);
    return cover;
}

void QuitApplication() { Device::instance().Quit(); }

}  // namespace game
