/*
 * Draws a lens flare with a separate camera into a texture twice the view's size. Init makes the
 * texture, the camera and the flare, all tied together by one layer, and SetMaterialTex then hands
 * the texture to a material. The brightness is held here and copied to the flare in each late
 * frame. Without the flare's template the camera and texture still exist, and the position setters
 * do nothing.
 */
#include "game/backstage/effect/LensFlareRender.h"

#include "engine/figure/ObjectTemplate.h"
#include "engine/kernel/Log.h"
#include "engine/kernel/Members.h"
#include "engine/kernel/Resources.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"

namespace game {

void LensFlareRender::Init() {
    constexpr int32_t LAYER = ConstantsLayerName::L_LENSFLARE_ID;
    gameObject().SetLayer(LAYER);
    Vec2 view = UtilZuzubell::ViewSize();
    // The fraction is dropped before doubling: a view 360.5 wide gives 720, not 721.
    m_target = Texture::CreateTarget(static_cast<int>(view.x) * 2, static_cast<int>(view.y) * 2);

    Camera* camera = Util::CreateObject<Camera>(&gameObject(), "Camera");
    camera->gameObject().SetLayer(LAYER);
    camera->SetOrthographic(1.0f);
    camera->SetClear(Camera::Clear::COLOR, {0.0f, 0.0f, 0.0f, 1.0f});
    camera->SetPlanes(-10.0f, 10.0f);
    camera->SetDepth(1.0f);
    camera->SetLayers(UtilZuzubell::CreateCameraMask(LAYER));
    camera->SetTarget(m_target);
    m_cam = camera;

    auto flare = Resources::Load<ObjectTemplate>("Prefabs/Common/Effect/LensFlare/LensFlare");
    GameObject* object = flare ? flare->Instantiate(&gameObject()) : nullptr;
    if (!object) {
        LogWarning("there is no template of a lens flare");
        return;
    }
    object->transform().SetLocalPosition({0.2f, 0.2f, 1.0f});
    object->transform().SetLocalScale({1.0f, 1.0f, 1.0f});
    // The instance arrives with its template's layers. Without this step the camera, which is
    // masked to LAYER, would not draw it.
    Util::SetLayer(object, LAYER);
    m_lensFlare = object->AddComponent<LensFlare>();
    // Set here too, so that the flare has the right brightness before the first OnLateFrame.
    m_lensFlare->brightness = m_targetBrightness;
}

void LensFlareRender::SetLensFlarePos(Vec2 pos) {
    if (m_lensFlare) SetLensFlarePos({pos, m_lensFlare->transform().LocalPosition().z});
}

void LensFlareRender::SetLensFlarePos(Vec3 pos) {
    if (m_lensFlare) m_lensFlare->transform().SetLocalPosition(pos);
}

void LensFlareRender::SetLensFlarePosZ(float z) {
    if (m_lensFlare) SetLensFlarePos({m_lensFlare->transform().LocalPosition().xy(), z});
}

void LensFlareRender::SetMaterialTex(Material* material) {
    if (material) material->SetMainTexture(m_target);
}

void LensFlareRender::Members(MemberTable& table) const {
    Component::Members(table);
    table.Field("m_targetBrightness", &LensFlareRender::m_targetBrightness);
}

// A brightness written straight to the flare is lost here; change m_targetBrightness instead.
void LensFlareRender::OnLateFrame() {
    if (m_lensFlare) m_lensFlare->brightness = m_targetBrightness;
}

}  // namespace game
