/*
 * Shows the progress of a download as a bar that slides in behind a mask, over moving stripes,
 * with a percentage. Init takes all measures from the pictures, and SetProgress turns a share from
 * 0 to 1 into a width and a text; it needs the sprites and the label that Init makes.
 */
#include "game/boot/BootDownloadBar.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/draw/Texture.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"
#include "game/scene/BaseSceneController.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace game {
namespace {

constexpr std::string_view LABEL_PROGRESS_FORMAT = "{0}%";
constexpr auto LABEL_PROGRESS_PARAM = CommonLabel::Look{32, 192, 32, WHITE}.Outlined(BLACK, 3).Spaced(0);
constexpr int32_t FRAME_MARGIN = 10;
constexpr int32_t STRIPES_WIDTH = 1000;
// The loop moves the stripes this far and jumps back. The jump stays unseen only if the distance
// is a whole repeat of the picture's pattern.
constexpr float STRIPE_PERIOD = 45.0f;

CommonSprite* AddSprite(GameObject& parent, std::string_view spName, UIBasicSprite::Type type) {
    CommonSprite* sprite = CommonSprite::Create(parent, "Boot", spName);
    sprite->SetSpriteType(type);
    return sprite;
}

}  // namespace

void BootDownloadBar::Init(int32_t panelDepth) {
    auto mask = BaseSceneController::LoadResTex2d("Textures/", "base_mask");
    m_widthMax = mask->Width();
    m_panelMask = Util::CreateObject<UIPanel>(&gameObject(), "PanelMask");
    m_panelMask->SetTextureClip(mask, {},
                                {static_cast<float>(mask->Width()), static_cast<float>(mask->Height())});
    m_panelMask->SetDepth(panelDepth);
    GameObject& inside = m_panelMask->gameObject();

    // Hangs outside the mask, which would otherwise cut off the 5 units by which it is wider on
    // each side.
    m_spFrame = AddSprite(gameObject(), "base_frame", UIBasicSprite::Type::SLICED);
    m_spFrame->SetImageSize(m_widthMax + FRAME_MARGIN, m_spFrame->height());

    m_spBarBg = AddSprite(inside, "simasima", UIBasicSprite::Type::TILED);
    m_spBarBg->SetImageSize(STRIPES_WIDTH, m_spBarBg->height());
    MyTween::Add(&m_spBarBg->gameObject(), 1.0f, 0.0f, MyTween::Loop::LOOP)
        ->Move({STRIPE_PERIOD, 0.0f}, &MyTween::EaseLiner);

    m_spBar = AddSprite(inside, "bar_yellow", UIBasicSprite::Type::SLICED);
    m_spBar->SetPivot(Pivot::LEFT);
    // Read before the first SetProgress, which changes the width.
    m_barWidthMin = m_spBar->width();
    // Puts the empty bar just left of the mask. With a mask of 600 and a least width of 20 it runs
    // from -320 to -300, the mask's edge; when full it is 620 wide and ends at 300.
    m_spBar->transform().SetLocalPosition({static_cast<float>(-(m_barWidthMin + m_widthMax / 2)), 0.0f});

    m_labelProgress = CommonLabel::Create(inside, LABEL_PROGRESS_PARAM);
    SetProgress(0.0f);
    SetDepth(0);
}

Order BootDownloadBar::SetDepth(Order depth) {
    return SetDepths(depth, m_spBarBg, m_spBar, m_spFrame, m_labelProgress);
}

void BootDownloadBar::SetProgress(float progress) {
    progress = std::clamp(progress, 0.0f, 1.0f);
    // Rounded up, so the smallest progress already shows: 0.004 of 600 gives 3 units, while the
    // text still says 0%.
    m_spBar->SetImageSize(m_barWidthMin + ToInt(std::ceil(progress * static_cast<float>(m_widthMax))),
                          m_spBar->height());
    m_labelProgress->SetParam(CommonLabel::ParamType::TEXT,
                              Format(LABEL_PROGRESS_FORMAT, RoundToInt(progress * 100.0f)));
}

}  // namespace game
