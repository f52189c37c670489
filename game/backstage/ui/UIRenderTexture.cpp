/*
 * Ties a child camera, a texture widget and one render texture together. Reset prepares the parts,
 * OnCreated finds the camera and makes the first texture, and SetRenderTexture hands the same
 * texture to camera and widget. A frame counter then lets Renew switch the children off.
 */
#include "game/backstage/ui/UIRenderTexture.h"

#include "engine/draw/Camera.h"
#include "engine/kernel/Members.h"
#include "engine/widget/UIBasicSprite.h"
#include "engine/widget/UIRoot.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/Util.h"

namespace game {

void UIRenderTexture::Reset() {
    uiRoot = gameObject().GetComponentInParents<UIRoot>();
    // A camera that is already there keeps its settings, so a second Reset adds no other.
    if (!gameObject().Find("Camera")) {
        auto* camera = Util::CreateObject<Camera>(&gameObject(), "Camera");
        camera->SetClear(Camera::Clear::DEPTH);
        // A mask with one bit per layer: layer 5 would give 32. The camera draws this layer alone.
        camera->SetLayers(1u << ConstantsLayerName::L_UI_ID);
        camera->SetOrthographic(1.0f);
        camera->SetPlanes(-10.0f, 10.0f);
    }
    uiTexture = gameObject().GetOrAddComponent<TextureWidget>();
    clipTexture = autoHide = true;
}

void UIRenderTexture::OnCreated() {
    GameObject* camera = gameObject().Find("Camera");
    _camera = camera ? camera->GetComponent<Camera>() : nullptr;
    _renew = true;
    _deltaFrame = 0;
    if (_camera && uiTexture) SetRenderTexture();
}

// Needs both _camera and uiTexture, which OnCreated checks first. Without a UI root the size falls
// back to the widget's, even with clipTexture set.
std::shared_ptr<Texture> UIRenderTexture::SetRenderTexture(std::shared_ptr<Texture> newTexture) {
    if (!newTexture) {
        bool whole = clipTexture && uiRoot;
        newTexture = Texture::CreateTarget(whole ? uiRoot->ActiveWidth() : uiTexture->Width(),
                                           whole ? uiRoot->ActiveHeight() : uiTexture->Height(),
                                           {.smooth = false, .depth = false});
    }
    std::shared_ptr<Texture> before = std::exchange(m_renderTexture, std::move(newTexture));
    _camera->SetTarget(m_renderTexture);
    uiTexture->SetTexture(m_renderTexture);
    uiTexture->SetSize(m_renderTexture->Width(), m_renderTexture->Height());
    return before;
}

void UIRenderTexture::Renew(bool enable) {
    if (enable == _renew) return;
    _renew = enable;
    std::vector<GameObject*> children = gameObject().Children();
    for (GameObject* child : children) child->SetActive(enable);
}

void UIRenderTexture::OnLateFrame() {
    if (!autoHide || _deltaFrame > AUTOHIDE_FRAME) return;
    // The counter runs 0, 1, 2; at 2 the children go off, the camera among them, and at 3 the
    // counting ends. A later Renew(true) is therefore not undone.
    if (_deltaFrame == AUTOHIDE_FRAME) Renew(false);
    ++_deltaFrame;
}

void UIRenderTexture::Members(MemberTable& table) const {
    Component::Members(table);
    table.Field("uiRoot", &UIRenderTexture::uiRoot);
    table.Field("uiTexture", &UIRenderTexture::uiTexture);
    table.Field("clipTexture", &UIRenderTexture::clipTexture);
    table.Field("autoHide", &UIRenderTexture::autoHide);
}

}  // namespace game
