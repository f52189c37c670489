#include "game/match/rooms/MatchingFriendPlayerContainer.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/widget/HitBox.h"
#include "game/core/Assets.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/UtilZuzubell.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

constexpr int32_t LAYER = ConstantsLayerName::L_UISCROLL_ID;
constexpr Color COLOR_SELECT;
constexpr Color COLOR_NOT_SELECT{0.5f, 0.5f, 0.5f};

}  // namespace

void MatchingFriendPlayerContainer::Init(ScrollView* scrollView) {
    BaseScrollContainer::Init(scrollView);
    m_spBg->SetImage("");
}

void MatchingFriendPlayerContainer::OtherUserObject::Init(EventListner* listner) {
    m_listner = listner;
    m_srKigurumiBg = Util::CreateObject<SpriteRenderer>(&gameObject(), "KigurumiBg");
    m_srKigurumiBg->gameObject().SetLayer(LAYER);
    m_srKigurumiBg->SetSprite(
        Sprite::FromAtlas(Assets::LoadResSpriteAtlas(Constants::RES_SPRITE_ATLAS_UI_PATH,
                                                     Constants::RES_SPRITE_ATLAS_UI_COMMON_UI_NAME),
                          "user_box"));
    m_srKigurumiBg->SetMaskInteraction(MaskInteraction::VISIBLE_INSIDE);

    m_kigurumi = Util::CreateObject<FriendFigure>(&gameObject(), "Kigurumi");
    m_kigurumi->Init(LAYER);
    m_kigurumi->transform().SetLocalScale(Scale(0.3f));

    m_objUsername = Util::CreateObject<UIUserNameObject>(&gameObject(), "UserName");
    m_objUsername->Init();
    m_objUsername->transform().SetLocalPosition({8.0f, -40.0f});
    m_objUsername->transform().SetLocalScale({0.5f, 0.5f, 1.0f});
    m_objUsername->transform().SetLocalAngles({0.0f, 0.0f, 8.0f});

    m_uIWidget = Util::CreateObject<Widget>(&gameObject(), "Widget");
    m_uIWidget->SetSize(WIDTH, HEIGHT);
    GameObject& touch = m_uIWidget->gameObject();
    touch.AddComponent<HitBox>()->SetSize({static_cast<float>(WIDTH), static_cast<float>(HEIGHT)});
    touch.AddComponent<DragScroll>();
    TouchListener::Get(touch)->onClick = Bind(this, [this](GameObject*) { SetSelect(!m_flgSelect, true); });
    SetSelect(false, false);
    SetDepth(0);
}

void MatchingFriendPlayerContainer::OtherUserObject::SetViewFriendData(FriendDataManager::Entry friendData) {
    m_friendData = std::move(friendData);
    m_kigurumi->SetUser(m_friendData->m_id, m_friendData->m_friendStatus, Constants::GameMode::FRIEND);
    m_objUsername->SetName(m_friendData->m_name());
}

void MatchingFriendPlayerContainer::OtherUserObject::SetSelect(bool select, bool playSe) {
    using SeType = SoundManager::SeType;
    if (playSe) SoundManager::instance().PlaySe(select ? SeType::COMMON_DECIDE : SeType::COMMON_CANCEL);
    m_flgSelect = select;
    m_kigurumi->SetColor(select ? COLOR_SELECT : COLOR_NOT_SELECT);
    m_srKigurumiBg->SetColor(select ? COLOR_SELECT : COLOR_NOT_SELECT);
    if (m_listner) select ? m_listner->AddSelect() : m_listner->SubSelect();
}

void MatchingFriendPlayerContainer::OtherUserObject::SetHitEnable(bool enabled) {
    UtilZuzubell::SetHitEnable(&m_uIWidget->gameObject(), enabled);
}

Order MatchingFriendPlayerContainer::OtherUserObject::SetDepthWidget(Order depth) {
    m_uIWidget->SetDepth(depth);
    return depth + 1;
}

Order MatchingFriendPlayerContainer::OtherUserObject::SetDepth(Order depth) {
    return SetDepthNameLabel(SetDepthNameSp(SetDepthWidget(depth)));
}

Order MatchingFriendPlayerContainer::OtherUserObject::SetSortingOrder(Order order) {
    m_srKigurumiBg->SetSortingOrder(order);
    return m_kigurumi->SetSortingOrder(order + 1);
}

}  // namespace game
