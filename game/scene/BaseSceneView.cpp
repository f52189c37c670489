// The visible area and the controllers at work.
#include <algorithm>

#include "engine/base/Numbers.h"
#include "engine/kernel/Phone.h"
#include "engine/widget/UIRoot.h"
#include "game/scene/BaseSceneController.h"

namespace game {
namespace {

struct SafeArea {
    float x, y, width, height;  // pixels from the lower left corner
    float screenWidth, screenHeight;
};

// Takes the insets off the screen: 1080 x 2340 pixels with 60 below and 120 above give y 60 and
// height 2160. Width and height are at least 1, because the methods below divide by them.
SafeArea Read() {
    const Screen& screen = Phone::Current().GetScreen();
    const Vec4& insets = screen.safeInsets;  // left, bottom, right, top
    auto width = static_cast<float>(std::max(screen.width, 1)),
         height = static_cast<float>(std::max(screen.height, 1));
    return {insets.x, insets.y, width - insets.x - insets.z, height - insets.y - insets.w, width, height};
}

}  // namespace

// The size of this controller's own root, unlike ViewWidth, which asks the first controller.
int32_t BaseSceneController::width() const {
    return m_uiRoot ? m_uiRoot->ActiveWidth() : UIRoot::DESIGN_WIDTH;
}
int32_t BaseSceneController::height() const {
    return m_uiRoot ? m_uiRoot->ActiveHeight() : UIRoot::DESIGN_HEIGHT;
}

int32_t BaseSceneController::controllerCount() { return static_cast<int32_t>(s_controllers->size()); }

void BaseSceneController::RemoveSceneController(BaseSceneController* controller) {
    std::erase_if(*s_controllers, [&](const Ref<BaseSceneController>& one) { return one == controller; });
}

void BaseSceneController::ClearSceneController() { s_controllers->clear(); }

// A scene loaded on top of another uses the size of the first one, so both are laid out alike.
// With no controller at work the design size is used.
int32_t BaseSceneController::ViewWidth() {
    return !s_controllers->empty() && s_controllers->front() ? s_controllers->front()->width()
                                                             : UIRoot::DESIGN_WIDTH;
}
int32_t BaseSceneController::ViewHeight() {
    return !s_controllers->empty() && s_controllers->front() ? s_controllers->front()->height()
                                                             : UIRoot::DESIGN_HEIGHT;
}

// Turns the safe pixels into view units; adjust then moves the result from the safe part (0) to
// the whole view (1). With 900 of 1000 pixels safe and a view of 750, the part is 675, and an
// adjust of 0.2 gives 675 + 75 * 0.2 = 690.
int32_t BaseSceneController::ViewWidthSafeArea(float adjust) {
    SafeArea safe = Read();
    auto view = static_cast<float>(ViewWidth());
    float part = safe.width * view / safe.screenWidth;
    return RoundToInt(static_cast<double>((view - part) * adjust + part));
}
int32_t BaseSceneController::ViewHeightSafeArea(float adjust) {
    SafeArea safe = Read();
    auto view = static_cast<float>(ViewHeight());
    float part = safe.height * view / safe.screenHeight;
    return RoundToInt(static_cast<double>((view - part) * adjust + part));
}
// The left inset in view units: 50 of 1000 pixels in a view of 750 are 37.5.
float BaseSceneController::SafeAreaOffsetX() {
    SafeArea safe = Read();
    return safe.x * static_cast<float>(ViewWidth()) / safe.screenWidth;
}
float BaseSceneController::SafeAreaOffsetY() {
    SafeArea safe = Read();
    return safe.y * static_cast<float>(ViewHeight()) / safe.screenHeight;
}
// Half of the safe height after the lower offset is taken off: 1200 and 40 give 580. The bottom
// gives the same value, and the widths work alike with the left offset.
float BaseSceneController::SafeAreaTopHeight(float adjust) {
    return (static_cast<float>(ViewHeightSafeArea(adjust)) - SafeAreaOffsetY()) * 0.5f;
}
float BaseSceneController::SafeAreaBottomHeight(float adjust) { return SafeAreaTopHeight(adjust); }
float BaseSceneController::SafeAreaRightWidth(float adjust) {
    return (static_cast<float>(ViewWidthSafeArea(adjust)) - SafeAreaOffsetX()) * 0.5f;
}
float BaseSceneController::SafeAreaLeftWidth(float adjust) { return SafeAreaRightWidth(adjust); }

// Without a root the scale is 1 rather than 0, so that callers can divide by it, as
// ShootingStar::Init does.
Vec3 BaseSceneController::UIRootScale() {
    if (s_controllers->empty() || !s_controllers->front() || !s_controllers->front()->m_uiRoot)
        return {1.0f, 1.0f, 1.0f};
    return s_controllers->front()->m_uiRoot->transform().LocalScale();
}

}  // namespace game
