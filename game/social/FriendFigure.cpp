/*
 * Shows a player's costume with a face that may arrive late. SetUser puts the face on if it is
 * there; otherwise it registers the player for fetching and shows a loading picture, and OnFrame
 * looks again each frame until the face comes.
 */
#include "game/social/FriendFigure.h"

#include "game/core/ConstantsType.h"
#include "game/core/Util.h"
#include "game/net/IconDataManager.h"
#include "game/ui/Kigurumi.h"

namespace game {

void FriendFigure::Init(int32_t layer) {
    m_kigurumi = Kigurumi::CreateObject(&gameObject());
    m_kigurumi->Init();
    m_kigurumi->MaskMode(true);
    Util::SetLayer(&m_kigurumi->gameObject(), layer);
}

void FriendFigure::SetUser(int32_t userId, ConstantsType::FriendState friendState,
                           ConstantsType::GameMode gameMode) {
    m_userId = userId;
    m_friendState = friendState;
    m_gameMode = gameMode;
    // Set anew for each player, so a figure given to someone else stops waiting for the former
    // face.
    m_checkAvatar = !ShowFace();
    if (!m_checkAvatar) return;
    IconDataManager::instance().AddConeectTargetUserId(userId);
    m_kigurumi->SetAvatar(IconDataManager::instance().LoadingIcon());
}

bool FriendFigure::ShowFace() {
    auto face = IconDataManager::instance().GetTexture(m_userId, m_friendState, m_gameMode);
    if (face) m_kigurumi->SetAvatar(face);
    return face != nullptr;
}

void FriendFigure::OnFrame() {
    if (m_checkAvatar) m_checkAvatar = !ShowFace();
}

void FriendFigure::SetColor(Color color) { m_kigurumi->SetColorAll(color); }
Order FriendFigure::SetSortingOrder(Order order) { return m_kigurumi->SetBaseSortingOrder(order); }

}  // namespace game
