// The plate on the result screen that tells who plays next. With `rightMove` he stands beside the one who has
// just played.
#pragma once
#include "game/minigame/framework/viewers/BasePlayUserInfoViewer.h"

namespace game {

class UINextPlayUserInfoViewer2 : public BasePlayUserInfoViewer {
public:
    static constexpr int32_t PLAYER_RIGHT_POS_X = 150;
    static constexpr float PLAYER_RIGHT_SCALE = 0.8f;

    void Init() { Build("txt_tugino"); }
    void Show(bool tweenFlg, bool rightMove) {
        ShowAt(rightMove ? PLAYER_RIGHT_POS_X : 0.0f, rightMove ? PLAYER_RIGHT_SCALE : PLAYER_DEFAULT_SCALE,
               tweenFlg);
    }
};

}  // namespace game
