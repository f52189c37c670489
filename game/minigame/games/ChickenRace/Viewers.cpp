/*
 * Fills in what two base classes leave to the game. The cut-in builds a figure from layered
 * pictures round an avatar and gives it a speech balloon; Init creates the parts, and
 * SetDepthCharacter stacks them and so needs Init first. The monitor merely returns pictures, text
 * and times as data.
 */
#include "game/minigame/games/ChickenRace/Viewers.h"

#include "engine/widget/UIBasicSprite.h"
#include "game/minigame/framework/race/Course.h"
#include "game/ui/UIFukidashiObject.h"

namespace game::chickenrace {
namespace {

constexpr Vec3 SP_SKIN_POS{40.0f, -120.0f};

}  // namespace

void ChickenRaceStartCutinViewer::Init() {
    MiniGameTalkCutinViewer::Init();
    m_skin1 = CommonSprite::Create(*m_rootCharactor, race::Course::ATLAS, "player_b", SP_SKIN_POS);
    m_skin1->SetPivot(Pivot::BOTTOM);
    m_skin1->transform().SetLocalAngles({0.0f, 0.0f, 1.5f});
    GameObject& body = m_skin1->gameObject();
    // This and the next parts are children of m_skin1, so its place and its tilt of 1.5 degrees
    // carry over to them.
    m_skin2 = CommonSprite::Create(body, race::Course::ATLAS, "player_f", {48.9f, 290.9f});
    m_baseAvatar = CommonSprite::Create(body, race::Course::ATLAS, "playe_b_avater_base", {-4.5f, 246.6f});
    CreateAvatar(body, {-4.8f, 260.0f}, 1.0f);
    CreateFukidashi({360.0f, 200.0f}, 40, "いくぜ兄貴！\n勝負だ！！", {-146.0f, 80.0f}, 5.0f);
    m_fukidashi->m_labelMsg->transform().SetLocalPosition({12.0f, 4.0f});
    m_fukidashi->SetArrowParam({178.0f, -40.0f}, 90.0f);
    m_fukidashi->SetShadowPos({160.0f, -46.0f});
    m_charactorWidth = SP_SKIN_POS.x + static_cast<float>(m_skin1->width()) + 40.0f;
}

// The face looks out between the helmet and the collar.
Order ChickenRaceStartCutinViewer::SetDepthCharacter(Order depth) {
    return SetDepths(depth, m_baseAvatar, m_texAvatar, m_skin1, m_skin2, m_fukidashi);
}

MiniGamePictureMonitor::Facts ChickenRacePlayOperationMonitor::GetFacts() const {
    // In changes, 16 / 120 = 0.13 belongs to picture 0 and 50 / 120 = 0.42 to picture 1; the
    // middle number counts into pictures.
    return {.atlas = race::Course::ATLAS,
            .pictures = {"op_bakusou_01", "op_bakusou_02"},
            .text = "タップでブレーキ！！\nフェンスギリギリで止めろ！",
            .changes = {{16.0f / 120.0f, 0, 0.1f}, {50.0f / 120.0f, 1, 0.05f}}};  // of the hand's 120 frames
}

}  // namespace game::chickenrace
