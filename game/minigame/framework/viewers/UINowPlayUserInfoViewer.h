// The plate on the result screen that tells who has just played. He moves aside when somebody plays next.
#pragma once
#include "game/minigame/framework/viewers/BasePlayUserInfoViewer.h"

namespace game {

class UINowPlayUserInfoViewer : public BasePlayUserInfoViewer {
public:
    static constexpr int32_t PLAYER_LEFT_POS_X = 100;
    static constexpr float PLAYER_LEFT_SCALE = 0.5f;

    void Init() { Build(""); }
    void Show(bool tweenFlg) { ShowAt(0.0f, PLAYER_DEFAULT_SCALE, tweenFlg); }
    void MoveLeft() { FlyTo(-PLAYER_LEFT_POS_X, -PLAYER_LEFT_POS_X * 0.5f, PLAYER_LEFT_SCALE); }
};

}  // namespace game
