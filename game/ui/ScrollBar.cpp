/*
 * Builds a scroll bar from two sliced sprites, a track and a thumb, and hands both to a
 * ScrollBarControl. Init has to run before the setters, because they use the sprites and the
 * control without checking them. Whatever changes the track's size ends in FitHitBox, which fits
 * the touch area to the new size and has the control place its parts again.
 */
#include "game/ui/ScrollBar.h"

#include "engine/widget/HitBox.h"
#include "game/core/Assets.h"
#include "game/core/Util.h"

namespace game {

ScrollBar* ScrollBar::CreateObject(GameObject* parent, bool activeFlg) {
    return Util::CreateObject<ScrollBar>(parent, "ScrollBar", activeFlg);
}

void ScrollBar::Init(BarType barType) {
    // The type's number is the row in the table: DIALOG is 1 and picks "bar_1" and "bar_2".
    const Images& images = SP_IMG_NAMES[static_cast<size_t>(barType)];
    auto part = [&](std::string_view name) {
        CommonSprite* sprite = CommonSprite::Create(gameObject(), "UI", name);
        sprite->SetSpriteType(UIBasicSprite::Type::SLICED);
        sprite->gameObject().AddComponent<HitBox>();
        return sprite;
    };
    scrollbar = gameObject().AddComponent<ScrollBarControl>();
    spBg = part(images.track);
    spFg = part(images.thumb);
    FitHitBox();
    scrollbar->SetParts(spBg->GetSprite(), spFg->GetSprite());
    SetDepth(0);
}

// The track takes `depth` and the thumb takes what the track gives back, so the thumb is numbered
// after the track and the result is free for the next part.
Order ScrollBar::SetDepth(Order depth) { return spFg->SetDepth(spBg->SetDepth(depth)); }

void ScrollBar::Fade(float alpha, float time) {
    spBg->Fade(alpha, time);
    spFg->Fade(alpha, time);
}

void ScrollBar::SetHitEnable(bool enabled) { scrollbar->SetTouchable(enabled); }

void ScrollBar::FitHitBox() {
    // The box takes the size the track has now, so callers set the image size first.
    if (HitBox* box = spBg->GetComponent<HitBox>())
        box->SetSize({static_cast<float>(spBg->width()), static_cast<float>(spBg->height())});
    scrollbar->Place();
}

void ScrollBar::SetHeight(int32_t height) {
    spBg->SetImageSize(spBg->width(), height);
    spFg->SetImageSize(spFg->width(), height);
    FitHitBox();
}

void ScrollBar::SetWidth(int32_t width) {
    SetWidthBg(width);
    SetWidthFg(width);
}

void ScrollBar::SetWidthBg(int32_t width) {
    spBg->SetImageSize(width, spBg->height());
    FitHitBox();
}

void ScrollBar::SetWidthFg(int32_t width) { spFg->SetImageSize(width, spFg->height()); }

void ScrollBar::SetWH(int32_t width, int32_t height) {
    spBg->SetImageSize(width, height);
    spFg->SetImageSize(width, height);
    FitHitBox();
}

void ScrollBar::ChangeImage(std::string_view bgName, std::string_view fgName, std::string_view atlasName) {
    std::shared_ptr<const Atlas> atlas = Assets::LoadResAtlas(atlasName);
    spBg->SetImage(atlas, bgName);
    spFg->SetImage(atlas, fgName);
}

void ScrollBar::SetBarType(BarType barType) {
    const Images& images = SP_IMG_NAMES[static_cast<size_t>(barType)];
    // Only the pictures are exchanged here; the hit box is not fitted again.
    spBg->SetImage(images.track);
    spFg->SetImage(images.thumb);
}

}  // namespace game
