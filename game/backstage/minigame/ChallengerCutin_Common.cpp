/*
 * Turns one ratio into the height of a clipped viewport and the place and angle of its two border
 * strips, and shows a player's intro on call. OnCreated builds the intro switched off, OnStarted
 * notes the strips' angles as the open ones, and OnFrame then applies the ratio anew each frame.
 * The name, flags and offset have to be set before StartIntro, which is where they are handed to
 * the intro.
 */
#include "game/backstage/minigame/ChallengerCutin_Common.h"

#include "engine/kernel/Log.h"
#include "engine/kernel/Members.h"
#include "game/minigame/framework/viewers/MiniGameStartPlayerInfoViewer.h"
#include "game/minigame/framework/viewers/ViewerParts.h"

namespace game {
namespace {

constexpr Order INTRO_DEPTH = 500, INTRO_ORDER = 20;
constexpr float SMALLEST_SLIT = 0.0001f;

void PlaceBorder(const Ref<GameObject>& border, float y, Vec3 closed, Vec3 open, float ratio) {
    // A strip may be left out of the scene.
    if (!border) return;
    const Vec3 pos = border->transform().LocalPosition();
    border->transform().SetLocalPosition({pos.x, y, pos.z});
    // Each angle is blended in a straight line: closed 0 and open 30 give 15 at a ratio of 0.5.
    // The ratio is not limited here, so values outside 0 to 1 turn the strip past its ends.
    border->transform().SetLocalAngles(closed + (open - closed) * ratio);
}

}  // namespace

void ChallengerCutin_Common::OnCreated() {
    _intro = Util::CreateObject<MiniGameStartPlayerInfoViewer>(&gameObject(), "Intro", false);
    intro_panel = _intro->gameObject().AddComponent<UIPanel>();
    intro_panel->SetSortingOrder(INTRO_ORDER);
    _intro->Init();
    _intro->SetDepth(INTRO_DEPTH);
    Util::SetLayer(&_intro->gameObject(), gameObject().Layer());
}

void ChallengerCutin_Common::OnStarted() {
    if (border_Top) _borderTopAngleOpen = border_Top->transform().LocalAngles();
    if (border_Bottom) _borderBottomAngleOpen = border_Bottom->transform().LocalAngles();
    // Zero means not set: the closed angle becomes the open one and the strip keeps its angle.
    // This has to follow the reading of the open angles above.
    if (borderTopAngleClose == Vec3()) borderTopAngleClose = _borderTopAngleOpen;
    if (borderBottomAngleClose == Vec3()) borderBottomAngleClose = _borderBottomAngleOpen;
}

void ChallengerCutin_Common::OnFrame() {
    // Half open gives 0.5 * 560 = 280, and with a borderOffsetRate of 0.5 the strips stand at 140
    // and -140. The lower bound keeps the clip's height above zero when the slit is shut.
    const float height = std::max(viewport_VRatio * VIEWPORT_SIZE_V, SMALLEST_SLIT);
    if (viewport)
        viewport->SetSoftClip(viewport->ClipCenter(), {viewport->ClipSize().x, height},
                              viewport->ClipSoftness());
    const float edge = height * borderOffsetRate;
    PlaceBorder(border_Top, edge, borderTopAngleClose, _borderTopAngleOpen, viewport_VRatio);
    PlaceBorder(border_Bottom, -edge, borderBottomAngleClose, _borderBottomAngleOpen, viewport_VRatio);
}

void ChallengerCutin_Common::StartIntro() {
    _intro->gameObject().SetActive(true);
    _intro->SetInfo(intro_ActiveUser, intro_PlayerName, intro_showPractice);
    _intro->transform().SetLocalPosition({intro_Offset.x, intro_Offset.y});
    StartRoutine(_intro->Show());
}
void ChallengerCutin_Common::HideIntro() { StartRoutine(_intro->Hide()); }
void ChallengerCutin_Common::PlayBalloonSe() { Sound(balloonSe); }

// The intro exists from OnCreated on; an earlier call moves nothing and leaves only a log line in
// development.
void ChallengerCutin_Common::SetPracticePos(Vec3 pos) {
    if (_intro) {
        _intro->SetPracticePos(pos);
    } else if constexpr (DEVELOPMENT) {
        LogInfo("Not Exist MiniGameStartPlayerInfoViewer");
    }
}

void ChallengerCutin_Common::Members(MemberTable& table) const {
    using Cutin = ChallengerCutin_Common;
    Component::Members(table);
    table.Field("viewport", &Cutin::viewport);
    table.Field("border_Top", &Cutin::border_Top);
    table.Field("border_Bottom", &Cutin::border_Bottom);
    table.Field("bg", &Cutin::bg);
    table.Field("viewport_VRatio", &Cutin::viewport_VRatio);
    table.Field("borderOffsetRate", &Cutin::borderOffsetRate);
    table.Field("borderTopAngleClose", &Cutin::borderTopAngleClose);
    table.Field("borderBottomAngleClose", &Cutin::borderBottomAngleClose);
    table.Operation("StartIntro", &Cutin::StartIntro);
    table.Operation("HideIntro", &Cutin::HideIntro);
    table.Operation("PlayBalloonSe", &Cutin::PlayBalloonSe);
}

}  // namespace game
