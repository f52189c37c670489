// A how-to-play monitor with pictures of the game that change with the hand: the pattern of every game. A
// subclass only tells what is shown:
//
//     MiniGamePictureMonitor::Facts ChickenRaceMonitor::GetFacts() const {
//         return {.atlas = "AtlasChickenRace", .pictures = {"monitor_1", "monitor_2"},
//                 .text = "崖のギリギリで\nブレーキ!!", .operation = ConstantsType::GameOperationType::TAP,
//                 .fingerPos = {70, -166}};
//     }
#pragma once
#include <string_view>
#include <vector>

#include "game/core/ConstantsType.h"
#include "game/minigame/framework/viewers/MiniGamePlayOperationMonitor.h"

namespace game {

class MiniGamePictureMonitor : public MiniGamePlayOperationMonitor {
public:
    // In parts of a loop of the hand: back to the first picture, and the moment of the tap.
    static constexpr float FIRST_CHNAGE_TIMING = 0.125f;
    static constexpr float SECOND_CHANGE_TIMING = 0.41666666f;

    struct Change {
        float from;  // in parts of a loop
        int32_t picture;
        float fadeTime;
    };
    struct Facts {
        std::string_view atlas;
        std::vector<std::string_view> pictures;  // as large as the screen: 500 x 380
        std::string_view text;
        ConstantsType::GameOperationType operation = ConstantsType::GameOperationType::TAP;
        Vec3 fingerPos{70, -166};
        float fingerAngle = 0.0f;  // -90: a hand that drags goes up
        std::vector<Change> changes{{FIRST_CHNAGE_TIMING, 0, 0.12f}, {SECOND_CHANGE_TIMING, 1, 0.05f}};
    };

    void Init() override;
    Routine Show() override;
    void ChangeThumbnail(int32_t index, float tweenTime);  // the old picture fades away over the new one

protected:
    virtual Facts GetFacts() const = 0;  // asked once
    void OnFrame() override;

    Facts m_facts;
    Ref<CommonSprite> m_spThumbnail1, m_spThumbnail2;
    int32_t prevThumbnailIdx = 0, currentThumbnailIdx = 0;
};

}  // namespace game
