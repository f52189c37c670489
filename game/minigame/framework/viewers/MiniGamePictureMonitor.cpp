#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"

#include <cmath>

#include "game/minigame/framework/viewers/FingerMotionController.h"
#include "game/minigame/framework/viewers/ViewerParts.h"
#include "game/ui/UIFukidashiObject.h"

namespace game {
namespace {

constexpr int32_t GAME_TEXT_SIZE = 36;
constexpr float BACK_TIME = 0.12f, TAP_TIME = 0.05f;

}  // namespace

void MiniGamePictureMonitor::Init() {
    MiniGamePlayOperationMonitor::Init();
    const Facts facts = GetFacts();
    m_spThumbnail2 = CommonSprite::Create(m_panelMonitor->gameObject(), facts.atlas, facts.pictures[0]);
    m_spThumbnail2->gameObject().SetName("Thumbnail2");
    m_spThumbnail1 = CommonSprite::Create(m_panelMonitor->gameObject(), facts.atlas, facts.pictures[0]);
    m_spThumbnail1->gameObject().SetName("Thumbnail1");
    m_spThumbnail1->SetDepth(1);
    if (m_fingerMotion) {
        m_fingerMotion->gameObject().SetName("fingerMotion");
        m_fingerMotion->transform().SetLocalPosition(facts.fingerPos);
        m_fingerMotion->SetOperationType(facts.operation, true);
    }
    m_fukidashi->gameObject().SetName("fukidashi");
    m_fukidashi->m_labelMsg->gameObject().SetName("label");
    m_fukidashi->m_labelMsg->SetParam({{CommonLabel::ParamType::SIZE, GAME_TEXT_SIZE},
                                       {CommonLabel::ParamType::TEXT, std::string(facts.text)}});
}

Routine MiniGamePictureMonitor::Show() {
    ChangeThumbnail(0, 0.0f);
    co_await MiniGamePlayOperationMonitor::Show();
}

void MiniGamePictureMonitor::ChangeThumbnail(int32_t index, float tweenTime) {
    const Facts facts = GetFacts();
    constexpr int32_t COUNT = std::size(Facts{}.pictures);
    prevThumbnailIdx = currentThumbnailIdx;
    currentThumbnailIdx = index % COUNT;
    const std::string_view now = facts.pictures[currentThumbnailIdx];
    m_spThumbnail1->ClearMyTween();
    m_spThumbnail1->SetColor({});
    m_spThumbnail1->SetImage(tweenTime > 0.0f ? facts.pictures[prevThumbnailIdx] : now);
    m_spThumbnail2->SetImage(now);
    if (tweenTime > 0.0f) m_spThumbnail1->Fade(0.0f, tweenTime);
}

void MiniGamePictureMonitor::OnFrame() {
    MiniGamePlayOperationMonitor::OnFrame();
    if (!m_fingerMotion) return;
    const Facts facts = GetFacts();
    float progress = m_fingerMotion->GetLoopProgress();
    if (progress > 1.0f) progress -= std::ceil(progress) - 1.0f;  // 1 itself still belongs to the loop
    if (progress >= facts.secondChange) {
        if (currentThumbnailIdx != 1) ChangeThumbnail(1, TAP_TIME);
    } else if (progress >= facts.firstChange && currentThumbnailIdx != 0) {
        ChangeThumbnail(0, BACK_TIME);
    }
}

}  // namespace game
