// Draws the objects below it into a texture, by the camera of its child "Camera", and shows that. It can
// switch the objects off after two frames, so that a still picture stays.
#pragma once
#include <memory>

#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace engine {
class Camera;
class Texture;
class TextureWidget;
class UIRoot;
}  // namespace engine

namespace game {

class UIRenderTexture : public Component {
public:
    static constexpr int32_t AUTOHIDE_FRAME = 2;

    // Finds the UI root and makes the camera and the widget; for objects that are built inactive.
    void Reset();
    // Null: a new one of the right size. Gives the one used before.
    std::shared_ptr<Texture> SetRenderTexture(std::shared_ptr<Texture> newTexture = nullptr);
    void Renew(bool enable);  // shows the objects again, or hides them
    const std::shared_ptr<Texture>& renderTexture() const { return m_renderTexture; }

    Ref<UIRoot> uiRoot;
    Ref<TextureWidget> uiTexture;
    bool clipTexture = false;  // as large as the visible area, not as the widget
    bool autoHide = false;

    void Members(MemberTable& table) const override;

protected:
    void OnCreated() override;
    void OnLateFrame() override;

private:
    Ref<Camera> _camera;
    std::shared_ptr<Texture> m_renderTexture;
    bool _renew = true;
    int32_t _deltaFrame = 0;
};

}  // namespace game
