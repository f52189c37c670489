// Announces the practice: the hostess, on pink, among bubbles and lights.
#pragma once
#include <vector>

#include "game/minigame/framework/viewers/BasePlayingInfoViewer.h"

namespace game {

class VudirivuzAduzur;

// Gives its own places for the hostess and the balloon, but not for the word in it, which stays
// with the base class.
class PracticePlayingInfoViewer : public BasePlayingInfoViewer {
public:
    static constexpr int32_t EFFECT_BUBBLE_CREATE_NUM = 11;
    // Bubbles run from x -450 in steps of 110, the last of the eleven at 650.
    static constexpr int32_t EFFECT_BUBBLE_BASE_POS_X = 450, EFFECT_BUBBLE_OFFSET_X = 110;
    // Limits both the random start and the endless climb, so a change affects the two together.
    static constexpr int32_t EFFECT_BUBBLE_POS_Y_MIN = -150, EFFECT_BUBBLE_POS_Y_MAX = 150;
    static constexpr int32_t EFFECT_LIGHT_CREATE_NUM = 20;
    // Lights stand closer: from -450 in steps of 43, the twentieth at 367.
    static constexpr int32_t EFFECT_LIGHT_BASE_POS_X = 450, EFFECT_LIGHT_OFFSET_X = 43;
    static constexpr int32_t EFFECT_LIGHT_POS_Y_MIN = -100, EFFECT_LIGHT_POS_Y_MAX = 100;
    static constexpr Color COLOR_BG{1.0f, 0.6705883f, 0.8862746f};
    static constexpr Vec3 CHARACTOR_POS{140, -10};
    static constexpr Vec3 FUKIDASHI_POS{-170, -17};

    Vec3 GetCharctorPos() const override { return CHARACTOR_POS; }
    Vec3 GetFukidashiPos() const override { return FUKIDASHI_POS; }

    void Init() override;
    Order SetDepthMask(Order depth = 0) override;
    Order SetSortingOrder(Order sortingOrder = 0) override;
    Routine Show() override;
    Routine Hide() override;

protected:
    void OnLateFrame() override;

private:
    // The bubbles are moved every frame by OnLateFrame; the lights are kept for their depth and
    // blink by themselves.
    std::vector<Ref<CommonSprite>> m_spEffectBubbles, m_spEffectLights;
    Ref<VudirivuzAduzur> m_dirovu;
};

}  // namespace game
