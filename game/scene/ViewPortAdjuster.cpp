/*
 * Fits a camera to the phone's screen for a game laid out on 750 by 1334 units. Between the
 * tallest and the widest shape the camera shows more of the world, and beyond them it leaves bars.
 * setClip chooses between this full view and a view limited to a rectangle of the layout, and uses
 * the tOrtho that makeNormalCamera left.
 */
#include "game/scene/ViewPortAdjuster.h"

#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/kernel/Phone.h"

namespace game {
namespace {

constexpr float GAME_ASPECT = 0.5622189f;  // 750 / 1334
constexpr float WIDEST = 0.7496252f;       // 1000 / 1334
constexpr float TALLEST = 0.41666666f;     // 750 / 1800

}  // namespace

void ViewPortAdjuster::OnCreated() {
    Camera* camera = GetComponent<Camera>();
    if (!camera) return;
    makeNormalCamera(camera);
    camera->onDrawn += Bind(this, [this] { ++cameco; });
}

void ViewPortAdjuster::makeNormalCamera(Camera* camera) {
    const Screen& screen = Phone::Current().GetScreen();
    // At least 1, so that a screen without a size does not divide by zero.
    auto width = static_cast<float>(std::max(screen.width, 1)),
         height = static_cast<float>(std::max(screen.height, 1));
    float aspect = width / height;
    m_deviceScreenAspect = aspect;
    bool wide = aspect >= GAME_ASPECT;
    carate = wide ? height / 1334.0f : width / 750.0f;
    float seen = std::clamp(aspect, TALLEST, WIDEST);
    camera->SetAspect(seen);
    // A screen of 750 by 2000 has the aspect 0.375 and is seen as 0.4167, so the picture takes 0.9
    // of the height with bars of 0.05 above and below.
    camera->SetViewport(aspect > WIDEST    ? Rect{(1.0f - seen / aspect) * 0.5f, 0.0f, seen / aspect, 1.0f}
                        : aspect < TALLEST ? Rect{0.0f, (1.0f - aspect / seen) * 0.5f, 1.0f, aspect / seen}
                                           : Rect{0.0f, 0.0f, 1.0f, 1.0f});
    // Half the height seen. Wide screens keep 667; on narrow ones it grows so that 750 units still
    // fit across, up to 900 at TALLEST.
    tOrtho = wide ? 667.0f : GAME_ASPECT * 667.0f / seen;
    // Half of what is seen beyond the layout: (1000 - 750) / 2 = 125 at the sides, (1800 - 1334) /
    // 2 = 233 above and below.
    if (aspect > WIDEST) {
        offx = 125.0f;
    } else if (aspect > GAME_ASPECT) {
        offx = (aspect - GAME_ASPECT) * 1334.0f * 0.5f;
    } else if (aspect <= TALLEST) {
        offy = 233.0f;
    } else if (aspect < GAME_ASPECT) {
        offy = (height / width - 1.7786666f) * 750.0f * 0.5f;
    }
    camera->SetOrthographic(tOrtho);
}

void ViewPortAdjuster::setClip(int32_t mod, int32_t dep, float bax, float bay, float clx, float cly,
                               float clw, float clh) {
    Camera* camera = GetComponent<Camera>();
    if (!camera) return;
    camera->SetDepth(static_cast<float>(dep));
    if (mod == 0 || mod == 3) {
        makeNormalCamera(camera);
        if (mod == 0) return;
        // In this mode clx is a zoom factor, not a left edge.
        camera->SetOrthographic(tOrtho * clx);
        transform().SetPosition({bax, -bay, 0.0f});
        return;
    }
    const Screen& screen = Phone::Current().GetScreen();
    auto width = static_cast<float>(std::max(screen.width, 1)),
         height = static_cast<float>(std::max(screen.height, 1));
    float aspect = width / height;
    bool wide = GAME_ASPECT < aspect;
    float offsetX = wide ? (1.0f - GAME_ASPECT / aspect) * 0.5f : 0.0f;
    float offsetY = wide ? 0.0f : (1.0f - aspect / GAME_ASPECT) * 0.5f;
    float scaleX = wide ? height * 750.0f / 1334.0f / width : 1.0f;
    float scaleY = wide ? 1.0f : width * 1334.0f / 750.0f / height;
    // The layout counts y from the top, the viewport from the bottom: the upper half, cly 0 and
    // clh 667, starts at 0.5 when the screen has the layout's shape.
    camera->SetViewport({clx / 750.0f * scaleX + offsetX, (1.0f - (cly + clh) / 1334.0f) * scaleY + offsetY,
                         clw / 750.0f * scaleX, clh / 1334.0f * scaleY});
    camera->SetAspect(clh > 0.0f ? clw / clh : 0.0f);
    if (mod == 1) {
        // Half the height of the rectangle, so a unit keeps its size. The camera moves to the
        // rectangle's middle: clx 0 and clw 375 give x = -187.5 when bax is 0.
        camera->SetOrthographic(clh * 667.0f / 1334.0f);
        transform().SetPosition(
            {bax + clx - (750.0f - clw) * 0.5f, (1334.0f - clh) * 0.5f - cly - bay, 0.0f});
    } else {
        camera->SetOrthographic(tOrtho);
        transform().SetPosition({bax, -bay, 0.0f});
    }
}

}  // namespace game
