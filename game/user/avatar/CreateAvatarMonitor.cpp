/*
 * Builds the costume and its outline into the monitor and stages the change from one to the other.
 * The costume waits hidden on the background panel while the outline, the scan lines and the
 * frame's glow lie on the monitor panel before it. The outline turns until
 * RotZeroKigurumiSilhouette brings it upright, and ChangeKigurumiSikhouette then swaps it for the
 * costume.
 */
#include "game/user/avatar/CreateAvatarMonitor.h"

#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"
#include "game/record/AvatarSaveData.h"
#include "game/ui/CommonSprite.h"

namespace game {
namespace {

constexpr int32_t SCAN_LINES_OVERHANG = 5;

}  // namespace

void CreateAvatarMonitor::Init() {
    MenuMonitorObject::Init();
    m_kigurumi = Kigurumi::CreateObject(&m_panelBg->gameObject());
    // The costume may be missing; each later use checks for it too, and the monitor then works
    // with the outline alone.
    if (m_kigurumi) {
        m_kigurumi->Init();
        m_kigurumi->gameObject().SetActive(false);
    }
    GameObject& monitor = m_panelMonitor->gameObject();
    m_rootChickenSilhouette = Util::CreateGameObject(&monitor, "Root Chicken");
    m_rootChickenSilhouette->transform().SetLocalScale(Scale(2.0f));
    m_spChicken = CommonSprite::Create(*m_rootChickenSilhouette, "UI", "monitor_kigurumi_silhouette", {0, 9});
    m_spMonitorFrameEffect = CommonSprite::Create(monitor, "UIAdd", "monitor_waku_blur");
    m_spMonitorFrameEffect->SetAlpha(0.5f);
    m_spBgLineEffect = CommonSprite::Create(monitor, "UI", "monitor_line");
    m_spBgLineEffect->SetSpriteType(UIBasicSprite::Type::TILED);
    m_spBgLineEffect->SetImageSize(m_spFrameBg->width() + SCAN_LINES_OVERHANG,
                                   m_spFrameBg->height() + SCAN_LINES_OVERHANG);
    m_spBgLineEffect->SetAlpha(0.1f);
    MyTween::Add(&m_spBgLineEffect->gameObject(), 1.0f, 0.0f, MyTween::Loop::LOOP)
        ->Move({0, 10}, &MyTween::EaseLiner);
}

Order CreateAvatarMonitor::SetDepthMonitor(Order depth) {
    return SetDepths(depth, m_spChicken, m_spBgLineEffect, m_spMonitorFrameEffect);
}

// Back to front: background, costume, monitor, frame. The costume takes as many orders as it
// needs; without one, a start of 5 gives 5, 6 and 7 and returns 8.
Order CreateAvatarMonitor::SetSortingOrder(Order sortingOrder) {
    m_panelBg->SetSortingOrder(sortingOrder++);
    if (m_kigurumi) sortingOrder = m_kigurumi->SetBaseSortingOrder(sortingOrder);
    m_panelMonitor->SetSortingOrder(sortingOrder++);
    m_panelFrame->SetSortingOrder(sortingOrder++);
    return sortingOrder;
}

void CreateAvatarMonitor::SwingKigurumiSilhouette() {
    // One turn in 30 seconds, 12 degrees a second. The end lies a thousandth of a degree from the
    // start, so the loop's seam doesn't show.
    MyTween::Add(m_rootChickenSilhouette.get(), 30.0f, 0.0f, MyTween::Loop::LOOP)
        ->Rotate({0, 0, -359.999f}, &MyTween::EaseLiner);
}

Routine CreateAvatarMonitor::RotZeroKigurumiSilhouette() {
    // The endless turn has to go first, or two tweens would rotate the same object.
    Util::ClearMyTween(m_rootChickenSilhouette.get());
    // Three whole turns, so the outline ends upright.
    MyTween::Add(m_rootChickenSilhouette.get(), 0.3f)->Rotate({0, 0, -1080}, &MyTween::EaseBackIn);
    co_await Seconds(0.3f);
    Util::ClearMyTween(m_rootChickenSilhouette.get());
    // Sets the angle to exactly zero, whatever the tween's last step left.
    m_rootChickenSilhouette->transform().SetLocalAngles({});
}

void CreateAvatarMonitor::SetAvatar() {
    if (m_kigurumi) m_kigurumi->SetAvatar(AvatarSaveData::instance().HeldAvatarTex());
}

void CreateAvatarMonitor::ChangeKigurumiSikhouette() {
    m_rootChickenSilhouette->SetActive(false);
    if (m_kigurumi) m_kigurumi->gameObject().SetActive(true);
}

}  // namespace game
