// Announces the counted run: the bear, on orange, with noise all around him.
#pragma once
#include <vector>

#include "game/minigame/framework/viewers/BasePlayingInfoViewer.h"

namespace game {

class CharacterZovuve;

// Init, SetDepthMask and Hide extend the base versions. Show, SetSortingOrder and OnLateFrame do
// not call theirs, so a change there does not reach this class by itself.
class PerformancePlayingInfoViewer : public BasePlayingInfoViewer {
public:
    static constexpr int32_t ANIME_CHANGE_CNT = 5;  // frames between two pictures of the speed lines
    // The first is shown at creation. OnLateFrame takes the count from the array, so a further
    // name joins the cycle without other changes.
    static constexpr std::string_view SP_LINE_FILE_NAME[] = {"uni_1", "uni_2"};
    static constexpr Color COLOR_BG{1.0f, 0.6117647f, 0.0f};
    static constexpr Vec3 CHARACTOR_POS{195, 40};
    static constexpr Vec3 FUKIDASHI_POS{-152, -17};
    static constexpr float FUKIDASHI_SCALE = 0.9f;
    static constexpr Vec3 FUKIDASHI_TEXT_POS{-19, 8};

    Vec3 GetCharctorPos() const override { return CHARACTOR_POS; }
    Vec3 GetFukidashiPos() const override { return FUKIDASHI_POS; }
    Vec3 GetFukidashiTextPos() const override { return FUKIDASHI_TEXT_POS; }

    void Init() override;
    Order SetDepthMask(Order depth = 0) override;
    Order SetSortingOrder(Order sortingOrder = 0) override;
    Routine Show() override;
    Routine Hide() override;

protected:
    void OnLateFrame() override;

private:
    void ShowBalloon();

    std::vector<Ref<CommonSprite>> m_spEffectTexts;
    Ref<CommonSprite> m_spEffectLine;
    Ref<CharacterZovuve> m_zovuve;
    // The picture shown and the frames since the last swap. Hide resets neither, so the next show
    // carries on from there.
    int32_t indexAnime = 0, cntAnime = 0;
};

}  // namespace game
