/*
 * Adds a Kigurumi to the base class's talk cut-in; Init must run first, since the order, avatar
 * and colour set later go to the object it makes.
 */
#include "game/minigame/games/Giri2Chop/StartCutinViewer.h"

#include "engine/widget/UIPanel.h"
#include "game/core/ConstantsColor.h"
#include "game/minigame/framework/viewers/ViewerParts.h"
#include "game/ui/Kigurumi.h"

namespace game::giri2chop {

void StartCutinViewer::Init() {
    MiniGameTalkCutinViewer::Init();
    m_kigurumi = Kigurumi::CreateObject(m_rootCharactor.get());
    // It may be missing; the other methods check for that too.
    if (!m_kigurumi) return;
    m_kigurumi->Init();
    m_kigurumi->transform().SetLocalPosition({0, 40});
    Tilt(*m_kigurumi, 3.0f);
}

Order StartCutinViewer::SetSortingOrder(Order order) {
    const Order next = MiniGameTalkCutinViewer::SetSortingOrder(order);
    // Just below m_panelOnChara, read after the base call: 12 there gives 11.
    if (m_kigurumi) m_kigurumi->SetBaseSortingOrder(m_panelOnChara->SortingOrder() - 1);
    return next;
}

void StartCutinViewer::SetAvatar(std::shared_ptr<const Texture> avatar, int32_t seat) {
    if (!m_kigurumi) return;
    m_kigurumi->SetAvatar(std::move(avatar));
    m_kigurumi->SetColor(ConstantsColor::GetMatchingSkinColor(seat));
}

}  // namespace game::giri2chop
