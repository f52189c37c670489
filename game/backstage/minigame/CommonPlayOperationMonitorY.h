// The how-to-play monitor of games in which one tap at the right moment is everything.
#pragma once
#include "game/core/ConstantsResource.h"
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"

namespace game {

class CommonPlayOperationMonitorY : public MiniGamePictureMonitor {
public:
    static constexpr int32_t FINGER_ANIME_TAP_FRAME = 120;
    static constexpr ConstantsType::GameOperationType OPERATION_TYPE = ConstantsType::GameOperationType::TAP;
    static constexpr std::string_view TXT_OPERATION = "ジャンプ台ギリギリで\nタップしてジャンプ！！";

    void Init() override {
        MiniGamePictureMonitor::Init();
        Fill({.atlas = ConstantsResource::RES_ATLAS_NAME_PENGUIN,
              .text = TXT_OPERATION,
              .operation = OPERATION_TYPE});
    }
};

}  // namespace game
