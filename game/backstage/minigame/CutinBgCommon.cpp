/*
 * Moves the streaks each frame, switches off those that have passed the border, then lets in at
 * most one more on the side they come from, at a random height of the background. A streak that is
 * switched off stays in _objects, the list TakeFree is given along with a way to clone another.
 * Clear destroys them all.
 */
#include "game/backstage/minigame/CutinBgCommon.h"

#include <cmath>

#include "engine/draw/SpriteRenderer.h"
#include "engine/kernel/Members.h"
#include "engine/kernel/Time.h"
#include "game/core/Chance.h"
#include "game/minigame/framework/toolbox/TakeFree.h"

namespace game {

void CutinBgCommon::OnFrame() {
    for (const auto& streak : _objects) {
        Vec3 pos = streak->transform().LocalPosition();
        pos.x += scrollSpeed * Time::Delta();
        streak->transform().SetLocalPosition(pos);
        if (std::abs(pos.x) > vanishBorder) streak->SetActive(false);
    }

    auto* background = obj_Bg ? obj_Bg->GetComponent<SpriteRenderer>() : nullptr;
    // However short the interval, a frame brings one streak: 0.01 at 50 frames a second gives one
    // a frame, not two.
    if (!background || !obj_Streamline || Time::Game() - _generateTime <= generateInterval) return;
    // Just inside the border, so that the test above does not switch a new streak off again: with
    // 2000 and a speed of 100 it enters at x = -1999.9.
    const float start = vanishBorder - 0.1f, height = background->Size().y;
    GameObject& streak = TakeFree(_objects, [this] { return obj_Streamline->Clone(&gameObject()); });
    streak.transform().SetLocalPosition(
        {scrollSpeed >= 0.0f ? -start : start, Chance().Float(-height / 2.0f, height / 2.0f)});
    streak.SetActive(true);
    _generateTime = Time::Game();
}

void CutinBgCommon::Clear() {
    for (const auto& streak : _objects) streak->Destroy();
    _objects.clear();
}

void CutinBgCommon::Members(MemberTable& table) const {
    Component::Members(table);
    table.Field("obj_Bg", &CutinBgCommon::obj_Bg);
    table.Field("obj_Streamline", &CutinBgCommon::obj_Streamline);
    table.Field("scrollSpeed", &CutinBgCommon::scrollSpeed);
    table.Field("vanishBorder", &CutinBgCommon::vanishBorder);
    table.Field("generateInterval", &CutinBgCommon::generateInterval);
}

}  // namespace game
