/*
 * Builds and animates the television that explains a game: a tilted monitor with a mask, a hand, a
 * balloon with text and a small count-down over a dark backdrop. Init makes the parts once, and
 * Show brings them in from nothing and resets the count-down. WaitLoopCnt then waits for the hand,
 * StartCountDown switches the number on, and OnFrame runs the time down for as long as the number
 * is active. Whether that number is active is the only mark of a running count-down, so Show and
 * Hide both switch it off. The hand may be missing, and every use of it allows for that.
 */
#include "game/minigame/framework/viewers/MiniGamePlayOperationMonitor.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/draw/SpriteMask.h"
#include "engine/kernel/Time.h"
#include "game/minigame/framework/viewers/FingerMotionController.h"
#include "game/minigame/framework/viewers/ViewerParts.h"
#include "game/ui/CommonNumberLabel.h"
#include "game/ui/UIFukidashiObject.h"

namespace game {
namespace {

constexpr Vec3 MONITOR_POS{0, 100};
constexpr float DARKNESS = 0.5f;
constexpr float MASK_SCALE = 2.5f;
constexpr Vec3 FINGER_POS{40, -50};
constexpr Vec3 BALLOON_POS{0, -420};
constexpr Color COUNT_COLOR = Color::Rgb(0xFFD78A);
constexpr Vec3 COUNT_POS{265, -54};

}  // namespace

void MiniGamePlayOperationMonitor::Init() {
    MenuMonitorObject::Init();
    m_rootMonitor = Util::CreateGameObject(&gameObject(), "Root Monitor");
    m_rootMonitor->transform().SetLocalPosition(MONITOR_POS);
    m_rootMonitor->transform().SetLocalAngles({0.0f, 0.0f, OBJECT_ROT});
    // The three panels come from the base class and keep their local places, so they move, tilt
    // and scale with the new root as one television.
    for (const auto& panel : {m_panelBg, m_panelMonitor, m_panelFrame})
        panel->gameObject().SetParent(m_rootMonitor.get(), Keep::LOCAL);
    m_spFaed = CreateBackdrop(gameObject(), "UI");

    m_smMonitor = Util::CreateObject<SpriteMask>(&m_panelMonitor->gameObject(), "MonitorMask");
    m_smMonitor->SetSprite(FindSprite("CommonUI", "monitor_mask"));
    m_smMonitor->SetAlphaCutoff(0.3f);
    m_smMonitor->SetCustomRange(true);
    m_smMonitor->transform().SetLocalScale(Scale(MASK_SCALE));
    m_fingerMotion = FingerMotionController::CreateObject(&m_panelBg->gameObject());
    if (m_fingerMotion) {
        // The hand has to obey the mask made above, or it would show outside the monitor.
        m_fingerMotion->MaskMode(true);
        m_fingerMotion->transform().SetLocalPosition(FINGER_POS);
    }

    m_fukidashi = Util::CreateObject<UIFukidashiObject>(&m_panelFrame->gameObject(), "Fukidashi");
    m_fukidashi->Init(true);
    m_fukidashi->SetSize(580, 189);
    m_fukidashi->SetArrowParam({100, 94}, 180.0f);
    m_fukidashi->transform().SetLocalPosition(BALLOON_POS);
    // The balloon starts at scale 0, and Show lets it grow.
    m_fukidashi->transform().SetLocalScale({});
    Tilt(*m_fukidashi, -4.0f);
    m_fukidashi->m_labelMsg->SetParam(
        {{CommonLabel::ParamType::SIZE, TEXT_SIZE},
         {CommonLabel::ParamType::FONT_TYPE, CommonLabel::FontType::MPLUS_P_BLACK}});

    m_numlablCntDown = CommonNumberLabel::CreateObject(&m_fukidashi->gameObject(), false);
    m_numlablCntDown->Init(Pivot::CENTER, 0, CommonNumberLabel::FontType::CLOCK);
    m_numlablCntDown->SetColor(COUNT_COLOR);
    m_numlablCntDown->transform().SetLocalPosition(COUNT_POS);
    m_numlablCntDown->transform().SetLocalScale(Scale(CNT_SCALE));
}

Order MiniGamePlayOperationMonitor::SetDepthBg(Order depth) {
    // The backdrop takes the first depth, so that everything of the monitor lies above it.
    return MenuMonitorObject::SetDepthBg(m_spFaed->SetDepth(depth));
}
Order MiniGamePlayOperationMonitor::SetDepthFrame(Order depth) {
    // Balloon and number come after the frame, the number last, because it stands on the balloon.
    return SetDepths(MenuMonitorObject::SetDepthFrame(depth), m_fukidashi, m_numlablCntDown);
}

// The hand lies in the mask's range, between the pictures and the frame.
Order MiniGamePlayOperationMonitor::SetSortingOrder(Order sortingOrder) {
    // Each step takes the next free order, so the sequence is the layering. If the monitor panel
    // returns 2, the mask's range begins at 2 and the hand starts at 3. If the hand returns 5, the
    // mask gets 5, its range ends at 6 and the frame starts at 7.
    sortingOrder = m_panelBg->SetOrder(sortingOrder);
    sortingOrder = m_panelMonitor->SetOrder(sortingOrder);
    m_smMonitor->SetBackOrder(sortingOrder++);
    if (m_fingerMotion) sortingOrder = m_fingerMotion->SetBaseSortingOrder(sortingOrder);
    m_smMonitor->SetSortingOrder(sortingOrder++);
    m_smMonitor->SetFrontOrder(sortingOrder++);
    return m_panelFrame->SetOrder(sortingOrder);
}

Routine MiniGamePlayOperationMonitor::Show() {
    gameObject().SetActive(true);
    // Tweens left from an earlier Hide would shrink or fade the parts again, so they are cleared
    // before the starting values are set.
    m_spFaed->ClearMyTween();
    m_spFaed->SetAlpha(0.0f);
    Util::ClearMyTween(m_rootMonitor.get());
    m_rootMonitor->transform().SetLocalScale({});
    ClearTween(*m_fukidashi);
    m_fukidashi->transform().SetLocalScale({});
    if (m_fingerMotion) m_fingerMotion->RePlay();
    m_time = CNT_TIME;
    m_numlablCntDown->gameObject().SetActive(false);

    m_spFaed->Fade(DARKNESS, 0.2f);
    MyTween::Add(m_rootMonitor.get(), 0.2f)->Scale(Scale(1.0f), &MyTween::EaseBackOut);
    // The balloon starts 0.1 seconds late and needs 0.2, so it is still bouncing when Show returns
    // after 0.2.
    MyTween::Add(&m_fukidashi->gameObject(), 0.2f, 0.1f)->Scale(Scale(1.0f), &MyTween::EaseBounceOut);
    co_await Seconds(0.2f);
}

Routine MiniGamePlayOperationMonitor::WaitLoopCnt(float loopCnt) {
    // Without a hand there is no loop to wait for, and the wait ends at once.
    co_await Until(
        [this, loopCnt] { return !m_fingerMotion || m_fingerMotion->GetLoopProgress() >= loopCnt; });
}

Routine MiniGamePlayOperationMonitor::Hide() {
    // Hiding a monitor that is already off costs no time.
    if (!gameObject().ActiveSelf()) co_return;
    m_numlablCntDown->gameObject().SetActive(false);
    m_spFaed->Fade(0.0f, 0.1f);
    for (GameObject* part : {m_rootMonitor.get(), &m_fukidashi->gameObject()})
        MyTween::Add(part, 0.1f)->Scale({});
    co_await Seconds(0.1f);
    // Only after the tweens' 0.1 seconds, or the closing motion would not be seen.
    gameObject().SetActive(false);
}

void MiniGamePlayOperationMonitor::StartCountDown() {
    m_time = CNT_TIME;
    m_numlablCntDown->SetValue(CNT_TIME);
    m_numlablCntDown->gameObject().SetActive(true);
}

int32_t MiniGamePlayOperationMonitor::GetCountDownTime() const {
    // Rounds up, so 2.0 and 1.2 give 2, 0.9 gives 1, and 0 comes only when the whole time is over.
    // While the number is off it gives the full count, so a caller waiting for less than 1 can't
    // finish before the count-down has begun.
    return m_numlablCntDown->gameObject().IsActive() ? ToInt(std::ceil(m_time)) : CNT_TIME;
}

void MiniGamePlayOperationMonitor::OnFrame() {
    if (!m_numlablCntDown->gameObject().IsActive()) return;
    // Held at 0, so a long frame can't push the count below it.
    m_time = std::max(0.0f, m_time - Time::Delta());
    m_numlablCntDown->SetValue(GetCountDownTime());
}

}  // namespace game
