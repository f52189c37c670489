/*
 * Builds a player's card from a box sprite, a small figure and a tilted name, with a widget that
 * takes the taps. Init() makes these parts and has to come first, because the other methods use
 * them unchecked. SetUser() then fills the figure and the name and can be called again for another
 * player. Depths and sorting orders are given out in separate steps, so that a wall can number
 * many boxes side by side.
 */
#include "game/social/UserBox.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/ScrollView.h"
#include "game/core/Assets.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/ConstantsResource.h"
#include "game/core/ConstantsType.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"

namespace game {

void UserBox::Init(int32_t width, int32_t height) {
    m_srKigurumiBg = CreateBoxSprite(gameObject(), "KigurumiBg", "user_box");
    m_kigurumi = Util::CreateObject<FriendFigure>(&gameObject(), "Kigurumi");
    m_kigurumi->Init(ConstantsLayerName::L_UISCROLL_ID);
    m_kigurumi->transform().SetLocalScale(Scale(0.3f));

    m_objUsername = Util::CreateObject<UIUserNameObject>(&gameObject(), "UserName");
    m_objUsername->Init();
    m_objUsername->transform().SetLocalPosition({8.0f, -40.0f});
    m_objUsername->transform().SetLocalScale({0.5f, 0.5f, 1.0f});
    m_objUsername->transform().SetLocalAngles({0.0f, 0.0f, 8.0f});

    m_uIWidget = Util::CreateObject<Widget>(&gameObject(), "Widget");
    m_uIWidget->SetSize(width, height);
    GameObject& touch = m_uIWidget->gameObject();
    touch.AddComponent<HitBox>()->SetSize({static_cast<float>(width), static_cast<float>(height)});
    touch.AddComponent<DragScroll>();
    // Goes to the virtual OnClickAction(), which does nothing until a screen overrides it.
    TouchListener::Get(touch)->onClick = Bind(this, [this](GameObject*) { OnClickAction(); });
}

SpriteRenderer* UserBox::CreateBoxSprite(GameObject& parent, std::string name, std::string_view spName) {
    auto* sprite = Util::CreateObject<SpriteRenderer>(&parent, std::move(name));
    sprite->gameObject().SetLayer(ConstantsLayerName::L_UISCROLL_ID);
    sprite->SetSprite(
        Sprite::FromAtlas(Assets::LoadResSpriteAtlas(ConstantsResource::RES_SPRITE_ATLAS_UI_PATH,
                                                     ConstantsResource::RES_SPRITE_ATLAS_UI_COMMON_UI_NAME),
                          spName));
    // Without a mask around it the sprite isn't seen at all.
    sprite->SetMaskInteraction(MaskInteraction::VISIBLE_INSIDE);
    return sprite;
}

void UserBox::SetUser(int32_t userId, std::string_view name, ConstantsType::FriendState friendState,
                      ConstantsType::GameMode gameMode) {
    m_kigurumi->SetUser(userId, friendState, gameMode);
    m_objUsername->SetName(name);
}

void UserBox::SetHitEnable(bool enabled) { UtilZuzubell::SetHitEnable(&m_uIWidget->gameObject(), enabled); }

// For a box numbered by itself. A wall calls the three steps on its own, one step for all boxes at
// a time.
Order UserBox::SetDepth(Order depth) { return SetDepthLabel(SetDepthSp(SetDepthWidget(depth))); }

Order UserBox::SetDepthWidget(Order depth) {
    m_uIWidget->SetDepth(depth);
    return depth + 1;
}

void UserBox::SetSortingOrder(Order order) {
    m_srKigurumiBg->SetSortingOrder(order);
    // The order between is left for what a subclass lays on the box: from 10, the box has 10 and
    // the figure 12, which uses up the three of SORTING_ORDERS.
    m_kigurumi->SetSortingOrder(order + 2);
}

}  // namespace game
