/*
 * Sizes a render target by a weight, points the object's own camera at it and gives a second
 * camera the finished picture to copy out. The weight is compared once a frame, and a changed one
 * builds a new target.
 */
#include "game/backstage/scene/ResolutionCamera.h"

#include <algorithm>

#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Texture.h"
#include "engine/kernel/Members.h"
#include "game/core/Util.h"

namespace game {

void ResolutionCamera::SetResolution(float resolutionWeight) {
    _resolutionWeight = m_currentWeight = resolutionWeight;
    // A weight of 2 gives 1518 x 2668. The lower bound of 1 keeps a zero or negative weight from
    // asking for an empty texture.
    m_renderTexture =
        Texture::CreateTarget(std::max(ToInt(759.0f * resolutionWeight), 1),
                              std::max(ToInt(1334.0f * resolutionWeight), 1), {.smooth = false});
    if (!m_camera) m_camera = GetComponent<Camera>();
    if (!m_camera) return;
    m_camera->SetTarget(m_renderTexture);
    // Made on the first call; later calls only hand it the new texture.
    if (!m_subCamera) {
        m_subCamera = Util::CreateObject<Camera>(&gameObject(), "SubCamera");
        m_subCamera->SetLayers(0);
        m_subCamera->SetDepth(m_camera->Depth());
    }
    m_subCamera->SetFinalCopy(m_renderTexture);
}

void ResolutionCamera::OnFrame() {
    if (_resolutionWeight != m_currentWeight) SetResolution(_resolutionWeight);
}

void ResolutionCamera::Members(MemberTable& table) const {
    Component::Members(table);
    table.Field("_resolutionWeight", &ResolutionCamera::_resolutionWeight);
}

}  // namespace game
