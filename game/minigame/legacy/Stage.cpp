/*
 * Sets up the cameras and layers that a game is drawn with, and converts between screen, battle
 * and UI places. Create makes the cameras and curtains once; Clear then gives fresh, empty views
 * and the starting camera settings, and can be called again. Places are given from the upper left
 * corner with y down, while the transforms have y up, so y changes its sign at each crossing.
 * OnFrame watches the screen's size and has Adjust fit the cameras anew.
 */
#include "game/minigame/legacy/Stage.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/kernel/Phone.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"
#include "game/minigame/legacy/Draw.h"
#include "game/scene/ViewPortAdjuster.h"

namespace game {
namespace {

constexpr float CURTAIN_DEPTH = -101.0f;
constexpr int32_t CURTAIN_LAYER = ConstantsLayerName::L_STANCILMASK_ID;
constexpr float BACK_DEPTH = -100.0f, BATTLE_DEPTH = -50.0f, GAME_DEPTH = -40.0f, UI_DEPTH = -30.0f;
// The battle camera keeps this distance; zooming changes its angle of view instead.
constexpr float BATTLE_DISTANCE = 500.0f;  // from its base
constexpr float BATTLE_NEAR = 50.0f, BATTLE_FAR = 5000.0f;
constexpr float FLAT_PLANES = 5000.0f;  // things in front of a flat camera are seen, too
// Half the height that is seen without zoom; `m_zoom` and `m_ortho` are measured against it.
constexpr float WHOLE_SCREEN = 667.0f;

struct ViewRow {
    std::string_view name;
    int32_t layer;
};
// Create picks layers by their place here and Clear builds `m_views` in this order, so a row can't
// be moved without changing them.
constexpr ViewRow VIEW_ROWS[] = {
    {"Battle", ConstantsLayerName::L_3D_CAMERA_ID},
    {"Game", ConstantsLayerName::L_DEFAULT_ID},
    {"Clipped", ConstantsLayerName::L_CLIP_CAMERA_ID},
    {"Ui", ConstantsLayerName::L_UI_CAMERA_ID},
};
constexpr uint32_t Mask(int32_t layer) { return UtilZuzubell::CreateCameraMask(layer); }

}  // namespace

Stage* Stage::Create(GameObject& sceneRoot) {
    if (GameObject* own = sceneRoot.Find("UI Root/Camera"))
        own->GetComponent<Camera>()->SetClear(Camera::Clear::DEPTH);
    auto* stage = Util::CreateObject<Stage>(&sceneRoot, "Stage");
    stage->gameObject().AddComponent<ViewRoot>();  // the scenes below have things on the same layers
    stage->m_back = stage->AddCamera("Back Camera", BACK_DEPTH, 0);
    stage->m_battle = stage->AddCamera("Battle Camera", BATTLE_DEPTH, Mask(VIEW_ROWS[0].layer));
    stage->m_game = stage->AddCamera("Game Camera", GAME_DEPTH, Mask(VIEW_ROWS[1].layer));
    stage->m_ui = stage->AddCamera("UI Camera", UI_DEPTH, Mask(VIEW_ROWS[3].layer));
    // They see the Clipped layer on top of the Game layer; the game camera doesn't, so what lies
    // on Clipped shows in these views alone.
    for (Ref<Camera>& extra : stage->m_extra)
        extra = stage->AddCamera("Sub Camera", CLIPPED, Mask(VIEW_ROWS[1].layer) | Mask(VIEW_ROWS[2].layer));
    stage->HangCurtains();
    // Clear uses the cameras made above, so it must come after them.
    stage->Clear();
    return stage;
}

void Stage::HangCurtains() {
    constexpr float EDGE = 125.0f;  // of the widest stage, beyond the design screen
    constexpr float FOLDS = 12 * 96.0f, TRIM = 14.0f;
    // Made without AddCamera, as it gets no ViewPortAdjuster.
    Camera* camera = Util::CreateObject<Camera>(&gameObject(), "Curtain Camera");
    camera->SetLayers(Mask(CURTAIN_LAYER));
    camera->SetDepth(CURTAIN_DEPTH);
    camera->SetPlanes(-FLAT_PLANES, FLAT_PLANES);
    camera->SetOrthographic(WHOLE_SCREEN);
    camera->SetClear(Camera::Clear::COLOR, {0.0f, 0.0f, 0.0f});
    GameObject* curtains = Util::CreateGameObject(&gameObject(), "Curtains");
    curtains->SetLayer(CURTAIN_LAYER);
    for (float side : {-1.0f, 1.0f}) {
        // The inner edge of each curtain. Its panel is centred half its own width further out, so
        // it begins exactly here.
        const float edge = side * (WIDTH * 0.5f + EDGE);
        drawFlatPanel(*curtains, "Legacy/curtain",
                      {.at = {edge + side * FOLDS * 0.5f, 0}, .size = {FOLDS, HEIGHT}});
        drawZoomMono(*curtains, {.at = {edge + side * TRIM * 0.5f, 0},
                                 .size = {TRIM, HEIGHT},
                                 .color = Color::Rgb(0xFFD93B),
                                 .order = 1});
        // Next to the 14 units of trim: centred at 17 and 6 wide, it covers 14 to 20.
        drawZoomMono(*curtains, {.at = {edge + side * (TRIM + 3.0f), 0},
                                 .size = {6, HEIGHT},
                                 .color = Color::Rgb(0x2B1740),
                                 .order = 1});
    }
}

Camera* Stage::AddCamera(std::string name, float depth, uint32_t layers) {
    Camera* camera = Util::CreateObject<Camera>(&gameObject(), std::move(name));
    camera->SetLayers(layers);
    camera->SetDepth(depth);
    camera->SetPlanes(-FLAT_PLANES, FLAT_PLANES);
    camera->gameObject().AddComponent<ViewPortAdjuster>();
    return camera;
}

void Stage::Clear() {
    for (size_t i = 0; i < m_views.size(); ++i) {
        // What hung in the old views goes with them, so nobody may keep using it after Clear. At
        // the first call there are none yet.
        if (m_views[i]) m_views[i]->Destroy();
        GameObject* view = Util::CreateGameObject(&gameObject(), std::string(VIEW_ROWS[i].name));
        view->SetLayer(VIEW_ROWS[i].layer);
        view->transform().SetLocalPosition({-WIDTH * 0.5f, HEIGHT * 0.5f});  // the upper left corner
        m_views[i] = view;
    }
    setBackColor({0.0f, 0.0f, 0.0f});
    for (int32_t i = 0; i < EXTRA_VIEWS; ++i) scamOff(i);
    // The battle view stays dark until a game sets its base, zoom or slant. Resetting the
    // projection takes back what setObliq has changed.
    m_battle->gameObject().SetActive(false);
    m_battle->ResetProjection();
    // AddCamera gave it the planes of a flat camera, but perspective needs a near plane in front
    // of the eye.
    m_battle->SetPlanes(BATTLE_NEAR, BATTLE_FAR);
    m_base = {};
    m_zoom = m_ortho = WHOLE_SCREEN;
    setCamera({});
    // Last, since it applies the zoom, ortho and base set above.
    Adjust();
}

// From pixels into the world, then into UI Root, whose origin is the middle of the design: (0, 0)
// there becomes half of WIDTH and half of HEIGHT. The scene must have "UI Root/Camera".
Vec2 Stage::FromPixels(const GameObject& sceneRoot, Vec2 pixels) {
    const GameObject& root = *sceneRoot.Find("UI Root");
    const auto* camera = root.Find("Camera")->GetComponent<Camera>();
    const Vec3 at = root.transform().ToLocal(camera->ScreenToWorld({pixels.x, pixels.y, 0.0f}));
    return {WIDTH * 0.5f + at.x, HEIGHT * 0.5f - at.y};
}

void Stage::setBackColor(Color color) { m_back->SetClear(Camera::Clear::COLOR, color); }

Vec2 Stage::margins() const {
    const auto* view = m_ui->GetComponent<ViewPortAdjuster>();
    return {view->offx, view->offy};
}

// The margins lie on both sides, hence twice.
Vec2 Stage::fullSize() const { return Vec2{WIDTH, HEIGHT} + margins() * 2.0f; }

void Stage::SetBase(Vec3 base) {
    m_base = base;
    PlaceBattleCamera();
}

void Stage::btCamZoom(float halfHeight) {
    m_zoom = halfHeight;
    PlaceBattleCamera();
}

void Stage::setObliq(float horizontal, float vertical) {
    // In a perspective projection these two elements of the third column move the vanishing point
    // away from the middle, sideways and up or down.
    m_battle->SetProjectionElement(0, 2, horizontal);
    m_battle->SetProjectionElement(1, 2, vertical);
    PlaceBattleCamera();
}

void Stage::PlaceBattleCamera() {
    // Whoever places it wants to see it. Adjust, which only fits it again, has to put the old
    // state back.
    m_battle->gameObject().SetActive(true);
    m_battle->transform().SetLocalPosition({m_base.x, -m_base.y, m_base.z - BATTLE_DISTANCE});
    const float half = m_game->GetComponent<ViewPortAdjuster>()->tOrtho * m_zoom / WHOLE_SCREEN;
    // The angle at which the plane of the base shows `half` above and below its middle: a `half`
    // of 500 at a distance of 500 gives 90 degrees. With the same zoom as setOrtho, things at the
    // base's depth are as large as in the flat game view.
    m_battle->SetPerspective(2.0f * std::atan(half / BATTLE_DISTANCE) * 180.0f / PI);
}

Vec2 Stage::transUIPos(Vec3 place) const {
    // From the battle to its camera's viewport, and from there through the UI camera. It holds
    // because Adjust gives the cameras matching parts of the window.
    const Vec3 seen = m_battle->WorldToViewport(battle().transform().ToWorld({place.x, -place.y, place.z}));
    const Vec3 there = ui().transform().ToLocal(m_ui->ViewportToWorld({seen.x, seen.y}));
    return {there.x, -there.y};
}

Vec2 Stage::transUIPos(const GameObject& inBattle) const {
    const Vec3 there = battle().transform().ToLocal(inBattle.transform().Position());
    return transUIPos(Vec3(there.x, -there.y, there.z));
}

// The camera moves, so the picture goes the other way: a shift to the right shows things further
// left.
void Stage::setCamera(Vec2 shift) { m_game->transform().SetLocalPosition({shift.x, -shift.y}); }

void Stage::setOrtho(float halfHeight) {
    // Kept so that Adjust can apply it again when the screen changes. Half of WHOLE_SCREEN shows
    // things twice as large.
    m_ortho = halfHeight;
    m_game->SetOrthographic(m_game->GetComponent<ViewPortAdjuster>()->tOrtho * halfHeight / WHOLE_SCREEN);
}

void Stage::scamOn(int32_t view, Depth depth) {
    Camera& camera = *m_extra[static_cast<size_t>(view)];
    camera.gameObject().SetActive(true);
    // Takes back a place that the camera may have had from earlier use.
    camera.transform().SetLocalPosition({});
    camera.GetComponent<ViewPortAdjuster>()->setClip(0, depth, 0, 0, 0, 0, 0, 0);
}

void Stage::scamScale(int32_t view, Depth depth, Vec2 shift, float size) {
    Camera& camera = *m_extra[static_cast<size_t>(view)];
    camera.gameObject().SetActive(true);
    camera.GetComponent<ViewPortAdjuster>()->setClip(3, depth, shift.x, shift.y, size, 0, 0, 0);
}

void Stage::scamClip(int32_t view, Rect window, Vec2 shift, Depth depth) {
    const Vec2 edge = margins();
    // The window is cut to what can be seen, margins included: with a margin of 100, one from -300
    // that is 400 wide begins at -100 and keeps 200.
    const float left = std::max(window.x, -edge.x), top = std::max(window.y, -edge.y);
    const float right = std::min(window.x + window.width, WIDTH + edge.x);
    const float bottom = std::min(window.y + window.height, HEIGHT + edge.y);
    // Nothing of it is on the screen, and a width or height of 0 or less can't be a view, so the
    // camera goes off.
    if (right <= left || bottom <= top) return scamOff(view);
    Camera& camera = *m_extra[static_cast<size_t>(view)];
    camera.gameObject().SetActive(true);
    camera.GetComponent<ViewPortAdjuster>()->setClip(1, depth, shift.x, shift.y, left, top, right - left,
                                                     bottom - top);
}

void Stage::scamOff(int32_t view) { m_extra[static_cast<size_t>(view)]->gameObject().SetActive(false); }

// Perspective cameras get their part of the window from a flat one, so that all views meet.
void Stage::Adjust() {
    const Screen& screen = Phone::Current().GetScreen();
    m_width = screen.width, m_height = screen.height;
    for (const Ref<Camera>& camera : {m_back, m_game, m_ui})
        camera->GetComponent<ViewPortAdjuster>()->makeNormalCamera(camera.get());
    // The battle camera copies the game camera, so the flat ones must be fitted first.
    // PlaceBattleCamera and setOrtho read the game camera's tOrtho and come after that, too.
    m_battle->SetViewport(m_game->Viewport());
    m_battle->SetAspect(m_game->Aspect());
    // PlaceBattleCamera switches the camera on; without this a mere change of the screen would
    // make an unused battle view appear.
    const bool isOn = m_battle->gameObject().ActiveSelf();
    PlaceBattleCamera();
    m_battle->gameObject().SetActive(isOn);
    setOrtho(m_ortho);
}

void Stage::OnFrame() {
    const Screen& screen = Phone::Current().GetScreen();
    if (screen.width != m_width || screen.height != m_height) Adjust();
}

}  // namespace game
