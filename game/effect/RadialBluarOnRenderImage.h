// Blurs the whole picture away from its middle.
#pragma once
#include <algorithm>

#include "game/core/ConstantsResource.h"
#include "game/core/MyTween.h"
#include "game/effect/BaseOnRenderImage.h"

namespace game {

// Holds the two values of the blur and keeps them in range: the setters clamp, and SetShaderParam
// hands the values to the material before each draw. So a change, by hand or by a tween, shows in
// the next picture drawn.
class RadialBluarOnRenderImage : public BaseOnRenderImage {
public:
    static constexpr int32_t SAMPLE_CNT_MIN = 4;
    static constexpr int32_t SAMPLE_CNT_MAX = 16;
    static constexpr int32_t SAMPLE_CNT_DEFAULT = 8;
    static constexpr float STRENGTH_MIN = 0.0f;
    static constexpr float STRENGTH_MAX = 1.0f;
    static constexpr float STRENGTH_DEFAULT = 0.0f;

    int32_t SampleCount() const { return m_sampleCount; }
    // A count out of range is moved to the nearer end and not refused: 3 becomes 4, and 20 becomes
    // 16.
    void SetSampleCount(int32_t count) { m_sampleCount = std::clamp(count, SAMPLE_CNT_MIN, SAMPLE_CNT_MAX); }
    float Strength() const { return m_strength; }
    void SetStrength(float strength) { m_strength = std::clamp(strength, STRENGTH_MIN, STRENGTH_MAX); }

    // A new tween of the strength on this object; the second adds to the one that it carries, if any.
    MyTween* GetTweenStrength(float startStrength, float endStrength, float duration = 0.3f,
                              float delay = 0.0f, MyTween::Easing easing = {},
                              MyTween::Loop loop = MyTween::Loop::ONCE);
    // Without a tween on the object nothing happens, and even the start value isn't set.
    void AddTweenStrength(float startStrength, float endStrength, float delay = 0.0f,
                          MyTween::Easing easing = {});

    void Members(MemberTable& table) const override;

protected:
    // The base makes the material from this name, and draws nothing while no such look is found.
    std::string_view ShaderName() const override { return ConstantsResource::SHADER_NAME_ZUZU_RADIAL_BLUR; }
    void SetShaderParam() override;

private:
    int32_t m_sampleCount = SAMPLE_CNT_DEFAULT;
    float m_strength = STRENGTH_DEFAULT;
};

}  // namespace game
