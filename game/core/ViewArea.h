// The visible area in design pixels, and the part of it that no notch or rounded corner takes. Scenes on top
// of others keep to the size of the first one.
#pragma once
#include "engine/base/Vector.h"
#include "engine/kernel/PerPhone.h"
#include "engine/kernel/Ref.h"
#include "game/Game.h"

namespace engine {
class UIRoot;
}

namespace game {

class ViewArea {
public:
    // Of plain colours over or behind everything: no window grows out of them while they stand.
    static constexpr int32_t COVER_SIZE = 4000;

    // --- Of the first scene; 750 x 1334 without any ---

    static int32_t ViewWidth();
    static int32_t ViewHeight();
    // `adjust` 0 is the safe area alone, 1 the whole view.
    static int32_t ViewWidthSafeArea(float adjust);
    static int32_t ViewHeightSafeArea(float adjust);
    static int32_t AddedHeight(float adjust = 1.0f);  // what that has over the smallest screen
    static float SafeAreaOffsetX();
    static float SafeAreaOffsetY();
    static float SafeAreaTopHeight(float adjust);
    static float SafeAreaBottomHeight(float adjust);
    static float SafeAreaRightWidth(float adjust);
    static float SafeAreaLeftWidth(float adjust);
    static Vec3 UIRootScale();
    static Vec2 ToDesignPixels(Vec2 screenPixels);  // of a way, not of a place

    // --- Of this scene ---

    int32_t width() const;  // at least 750
    int32_t height() const;
    Vec3 top() const { return {0.0f, static_cast<float>(height()) * 0.5f, 0.0f}; }
    Vec3 bottom() const { return {0.0f, static_cast<float>(height()) * -0.5f, 0.0f}; }

    Ref<UIRoot> m_uiRoot;

protected:
    static constexpr PerPhone<const ViewArea*> s_first;
};

}  // namespace game
