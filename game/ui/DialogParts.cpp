/*
 * Builds pieces that several dialogs share and returns them for further styling. The title and its
 * tape are also entered in the dialog under fixed names.
 */
#include "game/ui/DialogParts.h"

#include "engine/device/Device.h"
#include "game/core/ViewArea.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;

constexpr auto LABEL_PARAM_TITLE =
    CommonLabel::Look{40, 480, 40, WHITE}.Outlined(Color::Rgb(0x2B1740), 3).Heavy().Spaced(0);

}  // namespace

CommonLabel* AddTapeTitle(CommonDialog2& dialog, std::string_view text, float y, int32_t tapeWidth) {
    CommonLabel* title = CommonLabel::Create(dialog.gameObject(), LABEL_PARAM_TITLE, text);
    title->SetParam(ParamType::POS, Vec3{0.0f, y});
    // The tape is a child of the title and so moves with it. Create gives it the picture's own
    // size, so height() keeps that height while the width is replaced.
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
