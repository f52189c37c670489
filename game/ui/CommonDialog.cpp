/*
 * Builds a notebook page out of sprites and lays it out for a given size. Init makes the parts as
 * children of the page, so they move with it, and then leaves the rest to InitCommon. SetSize and
 * SetDepthDialog need those parts, so Init comes first.
 */
#include "game/ui/CommonDialog.h"

#include <algorithm>

#include "game/core/Assets.h"

namespace game {

void CommonDialog::Init(bool createDefaultLabelFlg, float alphaLimit_) {
    auto atlas = Assets::LoadResAtlas("UI");
    m_spBg = CommonSprite::Create(gameObject(), atlas, "ring_daialog");
    m_spBg->SetSpriteType(UIBasicSprite::Type::SLICED);

    auto create = [&](std::shared_ptr<const Atlas> from, std::string_view name) {
        return CommonSprite::Create(m_spBg->gameObject(), std::move(from), name);
    };
    m_spBubbleLT = create(atlas, "mizutama_r");
    // With the pivot in its outer corner a dot sprite can be placed by that corner alone, whatever
    // its size.
    m_spBubbleLT->SetPivot(Pivot::TOP_LEFT);
    m_spBubbleLT->SetFlip(UIBasicSprite::Flip::BOTH);
    m_spBubbleRB = create(atlas, "mizutama_r");
    m_spBubbleRB->SetPivot(Pivot::BOTTOM_RIGHT);
    SetBubbleColor();

    m_spBgMulti = create(Assets::LoadResAtlas("UIMulti"), "sketch_texture");
    m_spBgMulti->SetSpriteType(UIBasicSprite::Type::TILED);
    m_spBgMulti->SetAlpha(0.5f);
    // The middle of the area inside the uneven margins: (12 - 2) / 2 = 5 to the right and (14 - 2)
    // / 2 = 6 up.
    m_spBgMulti->transform().SetLocalPosition({5.0f, 6.0f});
    m_spRing = create(atlas, "ring");
    m_spRing->SetSpriteType(UIBasicSprite::Type::TILED);

    alphaLimit = alphaLimit_;
    InitCommon(createDefaultLabelFlg, DEFAULT_MESSAGE_LABEL_PARAM);
}

void CommonDialog::SetSize(int32_t width, int32_t height, bool withHitSizeFlg) {
    constexpr int32_t RING_WIDTH = 36;
    const int32_t w = std::max(width, MIN_SIZE), h = std::max(height, MIN_SIZE);
    auto place = [](CommonSprite& sprite, int32_t x, int32_t y) {
        sprite.transform().SetLocalPosition({static_cast<float>(x), static_cast<float>(y)});
    };
    m_spBg->SetImageSize(w, h);
    // On a page of 600 by 400 the two corners come to (-288, 198) and (298, -186).
    place(*m_spBubbleLT, -(w / 2 - MARGIN_LEFT), h / 2 - MARGIN_TOP);
    place(*m_spBubbleRB, w / 2 - MARGIN_RIGHT, -(h / 2 - MARGIN_BOTTOM));
    m_spBgMulti->SetImageSize(w - MARGIN_LEFT - MARGIN_RIGHT, h - MARGIN_TOP - MARGIN_BOTTOM);
    // Integer division drops the part of a ring that doesn't fit: a width of 600 gives 16 rings,
    // 576 wide.
    m_spRing->SetImageSize(w / RING_WIDTH * RING_WIDTH, m_spRing->height());  // whole rings
    place(*m_spRing, 0, h / 2 - 6);
    SetLabelSize(w, h);
    if (withHitSizeFlg) SetHitSize(w + HIT_COL_ADD_WIDTH, h + HIT_COL_ADD_HEIGHT);
}

Order CommonDialog::SetDepthDialog(Order depth) {
    // From back to front: the strokes cover the dots, and the rings lie over everything else.
    return SetDepths(depth, m_spBg, m_spBubbleLT, m_spBubbleRB, m_spBgMulti, m_spRing);
}

void CommonDialog::SetBubbleColor(BubbleColorType colorType) {
    for (const auto& bubble : {m_spBubbleLT, m_spBubbleRB})
        bubble->SetColor(BUBBLE_COLORS[static_cast<size_t>(colorType)]);
}

void CommonDialog::Show(float time, ViewAnimeType animeType) {
    // Negative times count as zero here.
    if (time <= 0.0f) {
        ShowAtOnce();
    } else {
        BaseCommonDialog::Show(time, animeType);
    }
}

}  // namespace game
