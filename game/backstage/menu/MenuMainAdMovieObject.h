// A cue card that is held into the picture from the left, and can be tapped.
#pragma once
#include "engine/draw/Order.h"
#include "engine/kernel/Action.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace game {

class CommonSprite;

class MenuMainAdMovieObject : public Component {
public:
    static constexpr float POS_Y = 130.0f;

    void Init(Action<> onClick);
    Order SetDepth(Order depth = 0);  // gives the next free one
    void Show(float time);
    void Hide(float time);  // at once when the time is 0 or the card is switched off
    void SetHitEnable(bool enabled) {}

private:
    Vec3 GetOutPos() const;

    Ref<CommonSprite> m_spKanpe;
};

}  // namespace game
