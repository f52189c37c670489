/*
 * Plays a how-to-play demonstration from a block of facts: two stacked thumbnails show the current
 * picture, and the hand's loop progress decides which picture is due and where the hand and the
 * thing stand. Fill builds the sprites in the monitor panel and adjusts the hand and balloon that
 * the base class makes in Init, so it runs after Init and before Show. Show goes back to picture 0
 * without a fade, and from then on OnFrame drives the changes.
 */
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"

#include <cmath>

#include "game/minigame/framework/viewers/FingerMotionController.h"
#include "game/minigame/framework/viewers/ViewerParts.h"
#include "game/ui/UIFukidashiObject.h"

namespace game {
namespace {

constexpr int32_t GAME_TEXT_SIZE = 36;
constexpr Vec2 SCREEN{500, 380};

}  // namespace

void MiniGamePictureMonitor::Fill(const MonitorFacts& facts) {
    m_facts = facts;
    m_spThumbnail2 = CommonSprite::Create(m_panelMonitor->gameObject(), m_facts.atlas, m_facts.pictures[0]);
    m_spThumbnail2->gameObject().SetName("Thumbnail2");
    m_spThumbnail1 = CommonSprite::Create(m_panelMonitor->gameObject(), m_facts.atlas, m_facts.pictures[0]);
    m_spThumbnail1->gameObject().SetName("Thumbnail1");
    // Thumbnail1 lies over Thumbnail2, so that fading it out uncovers the new picture below.
    m_spThumbnail1->SetDepth(1);
    if (!m_facts.thing.empty()) {
        m_thing = CommonSprite::Create(m_panelMonitor->gameObject(), m_facts.atlas, m_facts.thing);
        m_thing->gameObject().SetName("Thing");
        m_thing->SetDepth(2);
        m_panelMonitor->SetSoftClip({}, SCREEN);
    }
    if (m_fingerMotion) {
        m_fingerMotion->gameObject().SetName("fingerMotion");
        m_fingerMotion->transform().SetLocalPosition(m_facts.fingerPos);
        m_fingerMotion->transform().SetLocalAngles({0, 0, m_facts.fingerAngle});
        m_fingerMotion->transform().SetLocalScale(m_facts.fingerScale);
        m_fingerMotion->SetOperationType(m_facts.operation, true);
        m_fingerMotion->SetHaste(m_facts.fingerHaste);
    }
    m_fukidashi->gameObject().SetName("fukidashi");
    m_fukidashi->m_labelMsg->gameObject().SetName("label");
    m_fukidashi->m_labelMsg->SetParam(
        {{CommonLabel::ParamType::SIZE, GAME_TEXT_SIZE}, {CommonLabel::ParamType::TEXT, m_facts.text}});
}

Routine MiniGamePictureMonitor::Show() {
    ChangeThumbnail(0, 0.0f);
    co_await MiniGamePlayOperationMonitor::Show();
}

void MiniGamePictureMonitor::ChangeThumbnail(int32_t index, float tweenTime) {
    const auto picture = [this](int32_t place) { return m_facts.pictures[static_cast<size_t>(place)]; };
    prevThumbnailIdx = currentThumbnailIdx;
    currentThumbnailIdx = index;
    const std::string_view now = picture(currentThumbnailIdx);
    // A fade still running from the last change would go on dimming the upper sprite, so it is
    // dropped before the colour is reset.
    m_spThumbnail1->ClearMyTween();
    m_spThumbnail1->SetColor({});
    // With a fade the upper sprite keeps the old picture while the lower one already has the new.
    // Without one both get the new picture, so the upper may stay opaque.
    m_spThumbnail1->SetImage(tweenTime > 0.0f ? picture(prevThumbnailIdx) : now);
    m_spThumbnail2->SetImage(now);
    if (tweenTime > 0.0f) m_spThumbnail1->Fade(0.0f, tweenTime);
}

void MiniGamePictureMonitor::OnFrame() {
    MiniGamePlayOperationMonitor::OnFrame();
    if (!m_fingerMotion) return;
    MoveHand();
    float progress = m_fingerMotion->GetLoopProgress();
    // Keeps only the part within the current loop: 2.25 becomes 0.25, but 2.0 becomes 1.0 and not
    // 0, so a change due at the very end still counts.
    if (progress > 1.0f) progress -= std::ceil(progress) - 1.0f;  // 1 itself still belongs to the loop
    const MonitorFacts::Change* due = nullptr;
    // The last entry reached wins, so the changes must be sorted by their start. With starts 0,
    // 0.4 and 0.8, progress 0.5 picks the second. Before the first start the picture stays as it
    // is.
    for (const MonitorFacts::Change& change : m_facts.changes)
        if (progress >= change.from) due = &change;
    // Without the comparison the fade would start anew on every frame.
    if (due && due->picture != currentThumbnailIdx) ChangeThumbnail(due->picture, due->fadeTime);
}

void MiniGamePictureMonitor::MoveHand() {
    if (!m_facts.act) return;
    // The act gets the raw progress, which runs past 1 in later loops, unlike the wrapped value in
    // OnFrame. Its finger is an offset from the hand's base place, its thing a full local
    // position.
    const MonitorFacts::Act now = m_facts.act(m_fingerMotion->GetLoopProgress());
    m_fingerMotion->transform().SetLocalPosition(m_facts.fingerPos + now.finger);
    if (m_thing) m_thing->transform().SetLocalPosition(now.thing);
}

}  // namespace game
