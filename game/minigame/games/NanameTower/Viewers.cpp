/*
 * Gives the two opening viewers of this game their pictures, words and timing, and leaves the
 * course of things to their base classes. Both Init methods call the base first, since they go on
 * to use members such as m_rootCharactor and m_fingerMotion that they do not create themselves.
 */
#include "game/minigame/games/NanameTower/Viewers.h"

#include "engine/widget/UIBasicSprite.h"
#include "game/core/Util.h"
#include "game/minigame/framework/viewers/FingerMotionController.h"
#include "game/minigame/games/NanameTower/Pictures.h"
#include "game/ui/UIFukidashiObject.h"

namespace game::nanametower {

void NanameTowerStartCutinViewer::Init() {
    MiniGameTalkCutinViewer::Init();
    Pictures pictures;
    skin1 = pictures.Add(*m_rootCharactor, "body", "cutin_angel_01", {20, -120}, Pivot::BOTTOM);
    // Face and hair hang below the body, so this slight tilt carries them along.
    skin1->transform().SetLocalAngles({0, 0, 1.5f});
    CreateAvatar(skin1->gameObject(), {0, 274}, 0.985f);
    skin2 = pictures.Add(skin1->gameObject(), "hair", "cutin_angel_02", {0, 298});
    CreateFukidashi({360, 180}, 40, "お任せ下さい！", {-150, 60}, 5.0f);
    m_fukidashi->SetArrowParam({172, -10}, 90.0f);
    m_charactorWidth = 1100;
}

Order NanameTowerStartCutinViewer::SetDepthCharacter(Order depth) {
    // From back to front: body, face, hair, bubble. The hair has to come after the face to cover
    // it.
    return SetDepths(depth, skin1, m_texAvatar, skin2, m_fukidashi);
}

void NanameTowerOperationMonitor::Init() {
    MiniGamePictureMonitor::Init();
    m_fingerMotion->transform().SetLocalAngles({0, 180, 36});  // drags to the right and down
}

// The tower follows the hand, and stands upright again when it comes back.
MiniGamePictureMonitor::Facts NanameTowerOperationMonitor::GetFacts() const {
    // The times of the changes are shares of this loop: 45 / 158 is about 0.28, 148 / 158 about
    // 0.94.
    constexpr float LOOP = 158.0f;
    return {.atlas = ATLAS,
            .pictures = {"op_shato_01", "op_shato_02"},
            .text = "目標の角度ギリギリまで倒せ！",
            .operation = ConstantsType::GameOperationType::DRAG,
            .fingerPos = {-122, -75},
            .changes = {{45.0f / LOOP, 1, 0.6f}, {148.0f / LOOP, 0, 0.2f}}};
}

}  // namespace game::nanametower
