/*
 * Shows one friend as a box that a click switches between chosen and not chosen. SetSelect does
 * the whole change: sound, flag, colours and the call to the listener.
 */
#include "game/match/rooms/MatchingFriendPlayerContainer.h"

#include "engine/draw/SpriteRenderer.h"
#include "game/core/ConstantsType.h"
#include "game/sound/SoundManager.h"

namespace game {

void MatchingFriendPlayerContainer::OtherUserObject::Init(EventListner* listner) {
    m_listner = listner;
    UserBox::Init(160, 150);
    SetSelect(false, false);
}

void MatchingFriendPlayerContainer::OtherUserObject::SetViewFriendData(
    const FriendDataManager::Entry& friendData) {
    SetUser(friendData->m_id, friendData->m_name(), friendData->m_friendStatus,
            ConstantsType::GameMode::FRIEND);
}

void MatchingFriendPlayerContainer::OtherUserObject::SetSelect(bool select, bool playSe) {
    constexpr Color COLOR_SELECT, COLOR_NOT_SELECT{0.5f, 0.5f, 0.5f};
    // Clicks ask for the sound; Init and the viewer's SelectAll don't, so choosing everybody at
    // once stays quiet.
    if (playSe) Sound(select ? SeType::COMMON_DECIDE : SeType::COMMON_CANCEL);
    m_flgSelect = select;
    m_kigurumi->SetColor(select ? COLOR_SELECT : COLOR_NOT_SELECT);
    m_srKigurumiBg->SetColor(select ? COLOR_SELECT : COLOR_NOT_SELECT);
    // The listener may be null. The flag is already set, so IsSelect gives the new value here.
    if (m_listner) select ? m_listner->AddSelect() : m_listner->SubSelect();
}

}  // namespace game
