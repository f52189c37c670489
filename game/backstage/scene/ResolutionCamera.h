// Draws its camera into a small picture with hard pixels and shows that on the screen.
#pragma once
#include <memory>

#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace engine {
class Camera;
class Texture;
}  // namespace engine

namespace game {

class ResolutionCamera : public Component {
public:
    void SetResolution(float resolutionWeight);  // of 759 x 1334 pixels
    float _resolutionWeight = 1.0f;              // may be changed at any time
    const std::shared_ptr<Texture>& RenderTexture() const { return m_renderTexture; }
    void Members(MemberTable& table) const override;

protected:
    void OnStarted() override { SetResolution(_resolutionWeight); }
    void OnFrame() override;

private:
    float m_currentWeight = 1.0f;
    std::shared_ptr<Texture> m_renderTexture;
    Ref<Camera> m_camera, m_subCamera;
};

}  // namespace game
