// Renders a lens flare with a camera of its own into a texture that materials show.
#pragma once
#include <memory>

#include "engine/draw/Camera.h"
#include "game/effect/LensFlare.h"

namespace game {

class LensFlareRender : public Component {
public:
    void Init();
    void SetLensFlarePos(Vec2 pos);  // keeps z
    void SetLensFlarePos(Vec3 pos);
    void SetLensFlarePosZ(float z);
    void SetMaterialTex(Material* material);

    void Members(MemberTable& table) const override;

    float m_targetBrightness = 0.0f;
    Ref<Camera> m_cam;
    Ref<LensFlare> m_lensFlare;  // none without its template

protected:
    void OnLateFrame() override;

private:
    std::shared_ptr<Texture> m_target;
};

}  // namespace game
