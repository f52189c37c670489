/*
 * Builds the UI root under the scene root and fits a new controller with its camera, a mask
 * material and a face-area texture.
 */
#include "game/user/avatar/CreateAvatarScene.h"

#include "game/core/ConstantsLayerName.h"
#include "game/scene/SceneObjects.h"
#include "game/user/avatar/CreateAvatarController.h"

namespace game {

CreateAvatarController* MakeCreateAvatar(GameObject& sceneRoot) {
    auto* camera = MakeUIRoot(sceneRoot)->Find("Camera")->GetComponent<Camera>();
    // OR-ing the bit in keeps the layers the camera already draws.
    camera->SetLayers(camera->Layers() | 1u << ConstantsLayerName::L_WEBCAM_ID);
    auto* controller = sceneRoot.AddComponent<CreateAvatarController>();
    controller->m_cam = camera;
    controller->m_matStancilMask = Assets::LoadResMaterial("Materials/", "avatar_photo");
    controller->m_tex2dHitcheckFace = Assets::LoadResTex2d("Textures/", "avatar_face_area");
    return controller;
}

}  // namespace game
