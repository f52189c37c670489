/*
 * Converts the phone's screen and its safe insets, which come in pixels, into design pixels for
 * laying out widgets. The static functions read the insets afresh through Read() and scale them by
 * the ratio of view size to screen size. That view size belongs to the view area in s_first, or is
 * the design size of UIRoot when there is none. Nothing is kept between calls.
 */
#include "game/core/ViewArea.h"

#include <algorithm>

#include "engine/base/Numbers.h"
#include "engine/kernel/Phone.h"
#include "engine/widget/UIRoot.h"

namespace game {
namespace {

struct SafeArea {
    float x, y, width, height;  // pixels from the lower left corner
    float screenWidth, screenHeight;
};

SafeArea Read() {
    const Screen& screen = Phone::Current().GetScreen();
    const Vec4& insets = screen.safeInsets;  // left, bottom, right, top
    // At least one pixel, because the functions below divide by these sizes and a 0 would give
    // infinity or NaN.
    auto width = static_cast<float>(std::max(screen.width, 1)),
         height = static_cast<float>(std::max(screen.height, 1));
    return {insets.x, insets.y, width - insets.x - insets.z, height - insets.y - insets.w, width, height};
}

}  // namespace

int32_t ViewArea::width() const { return m_uiRoot ? m_uiRoot->ActiveWidth() : UIRoot::DESIGN_WIDTH; }
int32_t ViewArea::height() const { return m_uiRoot ? m_uiRoot->ActiveHeight() : UIRoot::DESIGN_HEIGHT; }

int32_t ViewArea::ViewWidth() { return *s_first ? (*s_first)->width() : UIRoot::DESIGN_WIDTH; }
int32_t ViewArea::ViewHeight() { return *s_first ? (*s_first)->height() : UIRoot::DESIGN_HEIGHT; }

// Blends from the safe width to the full view by `adjust`. With a view of 750 on a screen 1500
// pixels wide and insets of 100 on both sides, 1300 pixels are left, which is 650 in the view: 0
// gives 650, 0.5 gives 700 and 1 gives 750.
int32_t ViewArea::ViewWidthSafeArea(float adjust) {
    SafeArea safe = Read();
    auto view = static_cast<float>(ViewWidth());
    float part = safe.width * view / safe.screenWidth;
    return RoundToInt(static_cast<double>((view - part) * adjust + part));
}
int32_t ViewArea::ViewHeightSafeArea(float adjust) {
    SafeArea safe = Read();
    auto view = static_cast<float>(ViewHeight());
    float part = safe.height * view / safe.screenHeight;
    return RoundToInt(static_cast<double>((view - part) * adjust + part));
}
int32_t ViewArea::AddedHeight(float adjust) { return ViewHeightSafeArea(adjust) - UIRoot::DESIGN_HEIGHT; }
float ViewArea::SafeAreaOffsetX() {
    SafeArea safe = Read();
    return safe.x * static_cast<float>(ViewWidth()) / safe.screenWidth;
}
float ViewArea::SafeAreaOffsetY() {
    SafeArea safe = Read();
    return safe.y * static_cast<float>(ViewHeight()) / safe.screenHeight;
}
float ViewArea::SafeAreaTopHeight(float adjust) {
    return (static_cast<float>(ViewHeightSafeArea(adjust)) - SafeAreaOffsetY()) * 0.5f;
}
float ViewArea::SafeAreaBottomHeight(float adjust) { return SafeAreaTopHeight(adjust); }
float ViewArea::SafeAreaRightWidth(float adjust) {
    return (static_cast<float>(ViewWidthSafeArea(adjust)) - SafeAreaOffsetX()) * 0.5f;
}
float ViewArea::SafeAreaLeftWidth(float adjust) { return SafeAreaRightWidth(adjust); }

// Both the first view area and its root may be absent; a scale of 1 then leaves sizes as they are.
Vec3 ViewArea::UIRootScale() {
    const ViewArea* first = *s_first;
    return first && first->m_uiRoot ? first->m_uiRoot->transform().LocalScale() : Vec3(1.0f, 1.0f, 1.0f);
}

Vec2 ViewArea::ToDesignPixels(Vec2 screenPixels) {
    const Screen& screen = Phone::Current().GetScreen();
    auto width = static_cast<float>(ViewWidth());
    auto height = static_cast<float>(ViewHeight());
    return screenPixels *
           Vec2{width / static_cast<float>(screen.width), height / static_cast<float>(screen.height)};
}

}  // namespace game
