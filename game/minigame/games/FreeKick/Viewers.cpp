/*
 * Fits two of the framework's viewers to the free kick. Both let the base class do its Init first
 * and then add to it: the cut-in a body, face, hair and balloon, the monitor a tilted hand. The
 * monitor describes its pictures in GetFacts, and OnFrame changes the pace of the hand's loop to
 * suit them.
 */
#include "game/minigame/games/FreeKick/Viewers.h"

#include <cmath>

#include "game/minigame/framework/viewers/FingerMotionController.h"
#include "game/minigame/games/FreeKick/Pictures.h"
#include "game/ui/UIFukidashiObject.h"

namespace game::freekick {
namespace {

// Of the hand's loop, which has 158 frames
constexpr float FLICKED = 48.0f / 158.0f, STROKE_START = 18.0f / 158.0f, STROKE_END = 73.0f / 158.0f;
// The 55 frames from 18 to 73 pass in the time of 11, and the second picture comes at frame 48,
// amid the fast stroke.
constexpr float STROKE_SPEED = 5.0f;

}  // namespace

void FreeKickStartCutinViewer::Init() {
    MiniGameTalkCutinViewer::Init();
    skin1 = AddPicture(*m_rootCharactor, "body", "cutin_player", 0, SP_SKIN_POS, Pivot::BOTTOM);
    skin1->transform().SetLocalAngles({0, 0, -4.85f});
    GameObject& body = skin1->gameObject();
    CreateAvatar(body, {-52, 421}, 0.86f);
    m_texAvatar->transform().SetLocalAngles({-18, 25, 9.2f});  // he looks down at the ball
    skin2 = AddPicture(body, "hair", "cutin_player_hair", 0, {-57, 513});
    CreateFukidashi({360, 180}, 32, TXT_CUTIN, {-150, 60}, 5.0f);
    m_fukidashi->SetArrowParam({172, -10}, 90.0f);
    m_charactorWidth = 1100;
}

// Body and hair were both made with depth 0, so their order is settled here.
Order FreeKickStartCutinViewer::SetDepthCharacter(Order depth) {
    return SetDepths(depth, m_texAvatar, skin1, skin2, m_fukidashi);
}

void FreeKickPlayOperationMonitor::Init() {
    MiniGamePictureMonitor::Init();
    if (m_fingerMotion) m_fingerMotion->transform().SetLocalAngles({0, 0, 30});
}

MiniGamePictureMonitor::Facts FreeKickPlayOperationMonitor::GetFacts() const {
    return {.atlas = ATLAS,
            .pictures = {"op_soccer_01", "op_soccer_02"},
            .text = "ゴールポストギリギリを狙って\nフリックしろ！",
            .operation = ConstantsType::GameOperationType::FLICK,
            .fingerPos = {43, -18},
            .changes = {{0.0f, 0, 0.15f}, {FLICKED, 1, 0.25f}}};
}

void FreeKickPlayOperationMonitor::OnFrame() {
    MiniGamePictureMonitor::OnFrame();
    if (!m_fingerMotion) return;
    // Whole loops are dropped: a progress of 2.3 counts as 0.3.
    const float part = std::fmod(m_fingerMotion->GetLoopProgress(), 1.0f);
    m_fingerMotion->Speed(part >= STROKE_START && part <= STROKE_END ? STROKE_SPEED : 1.0f);
}

}  // namespace game::freekick
