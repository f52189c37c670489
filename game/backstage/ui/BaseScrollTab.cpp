/*
 * Builds a tab from a background and a title picture and reports its index when the background is
 * tapped. Init makes both pictures, so it has to run before the setters. A tap goes from the
 * listener on the background to the virtual OnClick, which hands the index to the action given to
 * Init.
 */
#include "game/backstage/ui/BaseScrollTab.h"

#include "engine/widget/HitBox.h"
#include "engine/widget/TouchEvents.h"
#include "game/core/Assets.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"

namespace game {

BaseScrollTab* BaseScrollTab::CreateBaseObject(GameObject* parent, bool activeFlg) {
    return Util::CreateObject<BaseScrollTab>(parent, "BaseScrollTab", activeFlg);
}

void BaseScrollTab::Init(int32_t index_, Action<int32_t> onClick_) {
    index = index_;
    onClick = std::move(onClick_);
    std::shared_ptr<const Atlas> atlas = Assets::LoadResAtlas("UI");
    spBg = CommonSprite::Create(gameObject(), atlas, SP_BG_NAME_NONE_ACTIVE);
    spBg->SetSpriteType(UIBasicSprite::Type::SLICED);
    spTitle = CommonSprite::Create(gameObject(), atlas, "");
    SetLayer(gameObject().Layer());
    // Has to be added before SetWidth below, which looks the hit box up and uses it unchecked.
    spBg->gameObject().AddComponent<HitBox>();
    TouchListener::Get(spBg->gameObject())->onClick = Bind(this, &BaseScrollTab::OnClick);
    SetWidth(SP_BG_WIDTH_MIN, 0);
    SetDepth(0);
}

void BaseScrollTab::SetLayer(int32_t layer) {
    gameObject().SetLayer(layer);
    spBg->SetLayer(layer);
    spTitle->SetLayer(layer);
}

Order BaseScrollTab::SetDepth(Order depth) { return SetDepthSpEffect(SetDepthSp(depth)); }
// The title takes the depth that follows the background's.
Order BaseScrollTab::SetDepthSp(Order depth) { return spTitle->SetDepth(spBg->SetDepth(depth)); }

// The picture gets the full width and only the hit box is adjusted. With 132 and -40 the box is 92
// wide, so that tabs which overlap by 40 do not both claim a tap.
void BaseScrollTab::SetWidth(int32_t width, int32_t adjustHitWidth) {
    spBg->SetImageSize(width, SP_BG_HEIGHT);
    spBg->GetComponent<HitBox>()->SetSize(
        {static_cast<float>(width + adjustHitWidth), static_cast<float>(SP_BG_HEIGHT)});
}

void BaseScrollTab::SetActibeTab(bool active) {
    activeFlg = active;
    spBg->SetImage(active ? SP_BG_NAME_ACTIVE : SP_BG_NAME_NONE_ACTIVE);
    UtilZuzubell::SetHitEnable(&spBg->gameObject(), !active);
}

void BaseScrollTab::SetSpTabTitleName(std::string_view spTabTitleName) { spTitle->SetImage(spTabTitleName); }

}  // namespace game
