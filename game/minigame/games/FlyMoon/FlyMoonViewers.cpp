/*
 * Puts together the opening pictures of a turn: a character of layered sprites with the player's
 * avatar between them and a speech balloon beside it, and the facts from which the framework's
 * monitor shows how to play.
 */
#include "game/minigame/games/FlyMoon/FlyMoonViewers.h"

#include "engine/widget/UIBasicSprite.h"
#include "game/core/ConstantsType.h"
#include "game/core/Util.h"
#include "game/minigame/framework/toolbox/Pictures.h"
#include "game/ui/UIFukidashiObject.h"

namespace game::flymoon {

void FlyMoonStartCutinViewer::Init() {
    // The base goes first, because the character is hung under its m_rootCharactor.
    MiniGameTalkCutinViewer::Init();
    GameObject* character = Util::CreateGameObject(m_rootCharactor.get(), "character");
    character->transform().SetLocalPosition(SP_SKIN_POS);
    character->transform().SetLocalAngles({0, 0, 1.5f});
    Pictures pictures{ATLAS};
    skin1_R = pictures.Add(*character, "backR", "cutin_astronaut_02", {0, 300}, Pivot::LEFT);
    // The half grows rightward from its left pivot and the mirrored one leftward from 1, so the
    // two overlap by one unit and no seam shows.
    skin1_L = pictures.Mirror(*skin1_R, "backL", {1, 0});
    CreateAvatar(*character, {0, 300}, 1.07f);
    skin2_R = pictures.Add(*character, "suitR", "cutin_astronaut_01", {}, Pivot::BOTTOM_LEFT);
    skin2_L = pictures.Mirror(*skin2_R, "suitL", {0.25f, 0});
    skin3 = pictures.Add(*character, "highlight", "cutin_highlight_01", {67, 347});
    skin4 = pictures.Add(*character, "machine", "cutin_machine_01", {}, Pivot::BOTTOM);
    skin5 = pictures.Add(*character, "flag", "cutin_flag_01", {220, 276});

    CreateFukidashi({360, 180}, 36, TXT_CUTIN, {-150, 60}, 5.0f);
    m_fukidashi->SetArrowParam({172, -10}, 90.0f);
    m_charactorWidth = 1100;
}

Order FlyMoonStartCutinViewer::SetDepthCharacter(Order depth) {
    // Listed from back to front: the avatar must stay between skin1 and skin2, or the suit no
    // longer frames the face.
    return SetDepths(depth, skin1_R, skin1_L, m_texAvatar, skin2_R, skin2_L, skin3, skin4, skin5,
                     m_fukidashi);
}

MiniGamePictureMonitor::Facts FlyMoonPlayOperationMonitor::GetFacts() const {
    // The middle number of a change is an index into the pictures, so a new picture needs its own
    // entry there.
    return {.atlas = ATLAS,
            .pictures = {"op_flyme_01", "op_flyme_02", "op_flyme_03"},
            .text = "目標の大きさギリギリまで\nボタンを押せ！",
            .operation = ConstantsType::GameOperationType::PRESS,
            .fingerPos = {28, -179},
            .changes = {{0.0f, 0, 0.15f}, {30.0f / 166.0f, 1, 0.15f}, {130.0f / 166.0f, 2, 0.15f}}};
}

}  // namespace game::flymoon
