#include "game/minigame/legacy/OneFinger.h"

#include "engine/draw/Camera.h"
#include "engine/kernel/Touch.h"
#include "game/minigame/legacy/Stage.h"

namespace game {
namespace {

Vec2 OnStage(const GameObject& scene, Vec2 pixels) {
    const GameObject& root = *scene.Find("UI Root");
    const auto* camera = root.Find("Camera")->GetComponent<Camera>();
    const Vec3 at = root.transform().ToLocal(camera->ScreenToWorld({pixels.x, pixels.y, 0.0f}));
    return {Stage::WIDTH * 0.5f + at.x, Stage::HEIGHT * 0.5f - at.y};
}

}  // namespace

bool OneFinger::Takes(const GameObject& scene, Rect area) {
    for (const engine::Touch& finger : Touches::All()) {
        if (finger.phase != TouchPhase::BEGAN) continue;
        const Vec2 at = OnStage(scene, finger.position);
        if (!TouchState{.at = at}.touchArea(area)) continue;
        m_id = finger.id;
        m_reader = {};
        m_reader.Refresh({{at}});
        return true;
    }
    return false;
}

bool OneFinger::Holds(const GameObject& scene) {
    for (const engine::Touch& finger : Touches::All()) {
        if (finger.id != m_id || finger.phase == TouchPhase::ENDED || finger.phase == TouchPhase::CANCELLED)
            continue;
        m_reader.Refresh({{OnStage(scene, finger.position)}});
        return true;
    }
    m_reader.Refresh({});
    m_id.reset();
    return false;
}

}  // namespace game
