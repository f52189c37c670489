/*
 * Feeds a sample count and a strength to the blur's material, and lets a tween on the same object
 * drive the strength over time.
 */
#include "game/effect/RadialBluarOnRenderImage.h"

#include "engine/kernel/Members.h"

namespace game {

MyTween* RadialBluarOnRenderImage::GetTweenStrength(float startStrength, float endStrength, float duration,
                                                    float delay, MyTween::Easing easing, MyTween::Loop loop) {
    MyTween* tween = MyTween::Add(&gameObject(), duration, delay, loop);
    // The tween has to be on the object by now, as this call looks it up with GetComponent.
    AddTweenStrength(startStrength, endStrength, delay, easing);
    return tween;
}

void RadialBluarOnRenderImage::AddTweenStrength(float startStrength, float endStrength, float delay,
                                                MyTween::Easing easing) {
    MyTween* tween = GetComponent<MyTween>();
    if (!tween) return;
    // The start value holds at once, even while the delay still runs.
    SetStrength(startStrength);
    if (!easing) easing = &MyTween::EaseLiner;
    // The name is that of the property in Members; change both together.
    tween->Tween(this, "Strength", endStrength, delay, easing);
}

void RadialBluarOnRenderImage::Members(MemberTable& table) const {
    BaseOnRenderImage::Members(table);
    table.Property("SampleCount", &RadialBluarOnRenderImage::SampleCount,
                   &RadialBluarOnRenderImage::SetSampleCount);
    table.Property("Strength", &RadialBluarOnRenderImage::Strength, &RadialBluarOnRenderImage::SetStrength);
}

// The base calls this after FindMaterial has succeeded, so _material is set here.
void RadialBluarOnRenderImage::SetShaderParam() {
    _material->SetFloat("_SampleCount", static_cast<float>(m_sampleCount));
    _material->SetFloat("_Strength", m_strength);
}

}  // namespace game
