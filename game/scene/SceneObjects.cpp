/*
 * Builds the base of a scene under its root: a UI root fitted to the screen, a camera and a
 * default panel. MakeScene and MakeHostScene add the controller only when this tree stands. For a
 * host scene, MakeHostCamera then alters the finished camera.
 */
#include "game/scene/SceneObjects.h"

#include "engine/draw/Camera.h"
#include "engine/widget/UIPanel.h"
#include "engine/widget/UIRoot.h"
#include "game/core/Constants.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"

namespace game {
namespace {

// Scenes that use other layers bring cameras for them.
constexpr uint32_t MASK = UtilZuzubell::CreateCameraMask(ConstantsLayerName::L_DEFAULT_ID) |
                          UtilZuzubell::CreateCameraMask(ConstantsLayerName::L_TRANSPARENTFX_ID) |
                          UtilZuzubell::CreateCameraMask(ConstantsLayerName::L_UI_ID) |
                          UtilZuzubell::CreateCameraMask(ConstantsLayerName::L_UISCROLL_ID) |
                          UtilZuzubell::CreateCameraMask(ConstantsLayerName::L_UIBG_ID) |
                          UtilZuzubell::CreateCameraMask(ConstantsLayerName::L_DEBUGINFO_ID) |
                          UtilZuzubell::CreateCameraMask(ConstantsLayerName::L_DEBUGINFOSCROLL_ID);

}  // namespace

GameObject* MakeUIRoot(GameObject& sceneRoot) {
    GameObject* root = Util::CreateGameObject(&sceneRoot, std::string(Constants::DEFAULT_UI_ROOT_NAME));
    root->AddComponent<UIRoot>()->Fit();  // the controller above it builds the screen first
    root->SetLayer(ConstantsLayerName::L_UI_ID);
    // MakeHostScene finds the camera by this name, so the two must change together.
    Camera* camera = UtilZuzubell::CreateCamera(root, 0.0f, "Camera", MASK);
    camera->SetClear(Camera::Clear::COLOR);
    UIPanel* panel = Util::CreateObject<UIPanel>(root, std::string(Constants::PANEL_NAME_DEFALUT));
    panel->gameObject().SetLayer(ConstantsLayerName::L_UI_ID);
    return root;
}

void MakeHostCamera(Camera& camera) {
    camera.SetClear(Camera::Clear::DEPTH);
    // Adds to the layers from MASK, which lacks the dialog layer, instead of replacing them.
    camera.SetLayers(camera.Layers() | UtilZuzubell::CreateCameraMask(ConstantsLayerName::L_DIALOG_ID));
}

}  // namespace game
