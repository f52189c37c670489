// Shows the whole picture as a grid of coarse pixels.
#pragma once
#include "game/core/Constants.h"
#include "game/core/MyTween.h"
#include "game/effect/BaseOnRenderImage.h"

namespace game {

class PixelOnRenderImage : public BaseOnRenderImage {
public:
    float PixelX() const { return m_pixelX; }
    float PixelY() const { return m_pixelY; }
    void SetPixelX(float count);  // 0 and less are ignored
    void SetPixelY(float count);
    // On the tween that the object carries already; nothing without one.
    void AddTween(float x, float y, float delay = 0.0f, MyTween::Easing easing = {});

    void Members(MemberTable& table) const override;

protected:
    void OnStarted() override;
    std::string_view ShaderName() const override { return Constants::SHADER_NAME_ZUZU_PIXELATION; }
    void SetShaderParam() override;

private:
    float m_pixelX = Constants::SCREEN_DEFAULT_WIDTH;
    float m_pixelY = Constants::SCREEN_DEFAULT_HEIGHT;
};

}  // namespace game
