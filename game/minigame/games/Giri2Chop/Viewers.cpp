/*
 * Dresses the player for the picture that opens a turn and supplies the two pictures and the words
 * of the how-to-play monitor. Init has to run first: until it has created the costume, SetAvatar
 * drops the avatar it is given and SetSortingOrder places the base class's parts only.
 */
#include "game/minigame/games/Giri2Chop/Viewers.h"

#include "engine/widget/UIPanel.h"
#include "game/core/ConstantsColor.h"
#include "game/minigame/framework/viewers/ViewerParts.h"
#include "game/minigame/games/Giri2Chop/Crowd.h"
#include "game/ui/Kigurumi.h"
#include "game/ui/UIFukidashiObject.h"

namespace game::giri2chop {

void Giri2ChopStartCutinViewer::Init() {
    MiniGameTalkCutinViewer::Init();
    m_kigurumi = Kigurumi::CreateObject(m_rootCharactor.get());
    if (m_kigurumi) {
        m_kigurumi->Init();
        m_kigurumi->transform().SetLocalPosition({0, 40});
        Tilt(*m_kigurumi, 3.0f);
    }
    CreateFukidashi({400, 200}, 50, "目指せギロチン\n甲子園！！", {-130, 170}, 5.0f);
    m_fukidashi->SetArrowParam({150, -80}, -8.0f);
    m_charactorWidth = 450.0f;
}

Order Giri2ChopStartCutinViewer::SetSortingOrder(Order order) {
    const Order next = MiniGameTalkCutinViewer::SetSortingOrder(order);
    // Read after the base class has run, so that the costume ends up exactly one order behind the
    // panel over the character.
    if (m_kigurumi) m_kigurumi->SetBaseSortingOrder(m_panelOnChara->SortingOrder() - 1);
    return next;
}

void Giri2ChopStartCutinViewer::SetAvatar(std::shared_ptr<const Texture> avatar) {
    if (m_kigurumi) m_kigurumi->SetAvatar(std::move(avatar));
}

MiniGamePictureMonitor::Facts Giri2ChopPlayOperationMonitor::GetFacts() const {
    return {.atlas = ATLAS,
            .pictures = {"op_giricho_01", "op_giricho_02"},
            .text = "首ギリギリで\nタップしてとめろ！！",
            .fingerPos = {50, -115},
            .changes = {{16.0f / 120.0f, 0, 0.2f}, {50.0f / 120.0f, 1, 0.1f}}};
}

}  // namespace game::giri2chop
