// Fits an orthographic camera to the design area on any screen: wider ones show up to 1000 units across,
// taller ones up to 1800; what is beyond stays black.
#pragma once
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace engine {
class Camera;
}

namespace game {

class ViewPortAdjuster : public Component {
public:
    void makeNormalCamera(Camera* camera);
    // mod 0: the whole area. 3: zoomed by clx and moved to (bax, bay). Others: only the rectangle (clx, cly,
    // clw, clh), which counts from the design area's upper left corner.
    void setClip(int32_t mod, int32_t dep, float bax, float bay, float clx, float cly, float clw, float clh);

    float tOrtho = 667.0f;  // half the visible height in design units
    int32_t cameco = 0;     // frames that the camera has drawn
    float offx = 0.0f;      // units shown beyond the design area on each side
    float offy = 0.0f;
    float carate = 1.0f;  // screen pixels a unit

protected:
    void OnCreated() override;

private:
    float m_deviceScreenAspect = 0.0f;
};

}  // namespace game
