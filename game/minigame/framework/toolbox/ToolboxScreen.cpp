// The screen's anchors, cameras and fingers.
#include <algorithm>
#include <array>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/kernel/Phone.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/UIRoot.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"
#include "game/scene/BaseSceneController.h"

namespace game {

namespace {

// Turns the size of the screen into places, camera sizes and view angles, and answers where and
// how it is touched. Anchors come from the sizes CalScreenPos stored last, or from the design size
// before its first call, while screenSize and CalOrthographicSize ask the scene controller afresh.
// The camera routines run over frames and end exactly on their target. Taps on objects go through
// IsTouch, which reads the current list of fingers, and then through a hit test.
constexpr float DESIGN_ASPECT = 0.5622189f;  // up to here a screen counts as narrow

struct Anchors {
    Vec2 view = UIRoot::DESIGN, safe = UIRoot::DESIGN;
};
constexpr PerPhone<Anchors> ANCHORS;

Vec3 PlaceIn(Vec2 size, MiniGameToolbox::ScrPos pos) {
    // Three columns and three rows, counted row by row: for a size of 700 by 1200, index 0 gives
    // {-350, -600} and index 5 gives {350, 0}.
    const int32_t index = static_cast<int32_t>(pos);
    return {static_cast<float>(index % 3 - 1) * size.x * 0.5f,
            static_cast<float>(index / 3 - 1) * size.y * 0.5f};
}

float ScreenAspect() {
    const Screen& screen = Phone::Current().GetScreen();
    return static_cast<float>(screen.width) / static_cast<float>(std::max(screen.height, 1));
}

float Tangent(float degrees) { return SinDegrees(degrees) / CosDegrees(degrees); }
float Degrees(float tangent) {
    return static_cast<float>(Atan2(static_cast<double>(tangent), 1.0)) * 180.0f / PI;
}

Routine ResizeView(Ref<Camera> camera, float target, float duration, float delay, bool eased) {
    // Read before the delay: a size set by others during the wait is not taken into account.
    const float start = camera->Size();
    co_await Seconds(delay);
    for (float elapsed = Time::Delta(); elapsed <= duration; elapsed += Time::Delta()) {
        const float part = elapsed / duration;
        // Eased, it starts fast and slows down: half the time covers sin 45 degrees, about 0.71 of
        // the way.
        camera->SetOrthographic(Lerp(start, target, eased ? SinDegrees(part * 90.0f) : part));
        co_await NextFrame();
    }
    camera->SetOrthographic(target);
}

}  // namespace

Vec3 MiniGameToolbox::screenPos(ScrPos pos) { return PlaceIn(ANCHORS->view, pos); }
Vec3 MiniGameToolbox::screenSafePos(ScrPos pos) { return PlaceIn(ANCHORS->safe, pos); }

float MiniGameToolbox::screenRatio() {
    const Screen& screen = Phone::Current().GetScreen();
    // Design units per pixel, along the side that limits the picture: the height on a wide screen,
    // the width on a narrow one.
    return ScreenAspect() > DESIGN_ASPECT ? UIRoot::DESIGN.y / static_cast<float>(std::max(screen.height, 1))
                                          : UIRoot::DESIGN.x / static_cast<float>(std::max(screen.width, 1));
}

void MiniGameToolbox::CalScreenPos() {
    using View = BaseSceneController;
    ANCHORS->view = {static_cast<float>(View::ViewWidth()), static_cast<float>(View::ViewHeight())};
    ANCHORS->safe = {static_cast<float>(View::ViewWidthSafeArea(0.0f)),
                     static_cast<float>(View::ViewHeightSafeArea(0.0f))};
}

Vec2 MiniGameToolbox::screenSize() {
    return {static_cast<float>(BaseSceneController::ViewWidth() + 10),
            static_cast<float>(BaseSceneController::ViewHeight() + 10)};
}

float MiniGameToolbox::CalOrthographicSize() {
    return static_cast<float>(BaseSceneController::ViewHeight()) * 0.5f;
}

float MiniGameToolbox::CalFieldOfView(float baseFOV) {
    const float aspect = ScreenAspect();
    // On a narrow screen the angle grows so that the width in view stays that of DESIGN_ASPECT. A
    // baseFOV of 60 at an aspect of 0.45 gives tan 30 * 0.5622 / 0.45 = 0.721, thus a half angle
    // of about 35.8 degrees and 71.6 in all.
    return aspect > DESIGN_ASPECT ? baseFOV
                                  : 2.0f * Degrees(Tangent(baseFOV * 0.5f) * DESIGN_ASPECT / aspect);
}

Routine MiniGameToolbox::GlideCamera(Ref<Camera> camera, Vec3 at, float size, float time) {
    const Vec3 from = camera->transform().LocalPosition();
    const float start = camera->Size();
    for (float elapsed = Time::Delta(); elapsed <= time; elapsed += Time::Delta()) {
        const float part = MyTween::EaseSineInOut(0.0f, 1.0f, elapsed / time);
        camera->transform().SetLocalPosition(Lerp(from, at, part));
        camera->SetOrthographic(Lerp(start, size, part));
        co_await NextFrame();
    }
    camera->transform().SetLocalPosition(at);
    camera->SetOrthographic(size);
}

Routine MiniGameToolbox::ChangeCameraSize(float targetSize, float time, float delay, bool onEaseSineOut) {
    return ResizeView(mainCamera, targetSize, time, delay, onEaseSineOut);
}

bool MiniGameToolbox::IsScreenIn(const GameObject& target, const Camera* camera) const {
    const Vec3 point = CameraOr(camera).WorldToViewport(target.transform().Position());
    return Rect{0.0f, 0.0f, 1.0f, 1.0f}.Contains(point.xy());
}

Vec3 MiniGameToolbox::WorldToScreenPoint(const Camera& cameraA, const Camera& cameraB, const GameObject& objA,
                                         float offsetZ) {
    // The viewport is the common measure of both cameras, so a point in the middle of A's picture
    // lands in the middle of B's. Its depth is dropped for offsetZ.
    const Vec3 point = cameraB.ViewportToWorld(cameraA.WorldToViewport(objA.transform().Position()));
    return {point.x, point.y, offsetZ};
}

Vec3 MiniGameToolbox::CalInverseTransformPoint(const GameObject& objA, const GameObject& objB) {
    return CalInverseTransformPoint(objA, objB.transform().Position());
}
Vec3 MiniGameToolbox::CalInverseTransformPoint(const GameObject& objA, Vec3 posB) {
    // The result is in the space of objA's parent, where it can be set as objA's local position.
    // Without a parent, local and world are the same.
    return objA.Parent() ? objA.Parent()->transform().ToLocal(posB) : posB;
}

void MiniGameToolbox::SetCmaeraForIsTapObj(Camera* camera) { _cameraForIsTapObj = camera; }

bool MiniGameToolbox::isTouchDown() const { return IsTouch(TouchState::TOUCH_DOWN); }
bool MiniGameToolbox::isTouching() const { return IsTouch(TouchState::TOUCHING); }
bool MiniGameToolbox::isTouchUp() const { return IsTouch(TouchState::TOUCH_UP); }

bool MiniGameToolbox::IsTouch(TouchState state) const {
    std::span<const Touch> touches = Touches::All();
    if (!enableMultiTap && !touches.empty()) touches = touches.first(1);
    const auto isIn = [](TouchPhase one, TouchPhase other) {
        return [one, other](const Touch& touch) { return touch.phase == one || touch.phase == other; };
    };
    // A lift counts when no listed finger is in another phase, so one finger still held holds it
    // back. The test is also true for an empty list.
    if (state == TouchState::TOUCH_UP)
        return std::ranges::all_of(touches, isIn(TouchPhase::ENDED, TouchPhase::ENDED));
    return std::ranges::any_of(touches, state == TouchState::TOUCHING
                                            ? isIn(TouchPhase::MOVED, TouchPhase::STATIONARY)
                                            : isIn(TouchPhase::BEGAN, TouchPhase::BEGAN));
}

bool MiniGameToolbox::HaveTouched(size_t fingers) {
    const std::vector<Touch>& touches = Touches::All();
    // fingers must be at least 1, as back() needs a touch. The last in the list has to be just
    // beginning, so fingers that merely rest there do not count.
    return touches.size() == fingers && touches.back().phase == TouchPhase::BEGAN;
}

Vec3 MiniGameToolbox::touchPos() {
    const std::vector<Touch>& touches = Touches::All();
    return touches.empty() ? Touches::Position() : touches.front().position;
}

bool MiniGameToolbox::IsTapObj(const GameObject& target, TouchState state, const Camera* camera) const {
    const HitBox* box = target.GetComponent<HitBox>();
    return box && IsTouch(state) && box->IsUnder(Touches::Position(), CameraOr(camera));
}
bool MiniGameToolbox::IsTapObj3D(const GameObject& target, TouchState state, const Camera*) const {
    return IsTapObj(target, state);
}

}  // namespace game
