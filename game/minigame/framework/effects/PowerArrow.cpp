/*
 * Draws a gauge from two sliced sprites, a body and a frame, in one container. Init creates them
 * and fixes the size at rest, so it must run before Exec and SetSortingOrder. Exec keeps nothing
 * from frame to frame: it works out colour, size and trembling anew from the given ratio.
 */
#include "game/minigame/framework/effects/PowerArrow.h"

#include <algorithm>

#include "engine/base/Numbers.h"
#include "engine/draw/SortingGroup.h"
#include "engine/draw/SpriteRenderer.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/scene/BaseSceneController.h"

namespace game {

namespace {

constexpr Color START_COLOR{0.0f, 1.0f, 0.0f}, END_COLOR{1.0f, 0.0f, 0.0f};
constexpr Vec2 DEFAULT_START_ARROW_SIZE{100.0f, 120.0f};
constexpr Vec3 ARROW_FRAME_OFFSET{-4.5f, 0.0f};
constexpr float ARROW_VIB_START_RATIO = 0.5f, ARROW_VIB_POWER = 10.0f;
constexpr float END_ARROW_HEIGHT = 40.0f;
constexpr float ARROW_FRAME_LENGTH_OFFSET = 10.0f;  // the frame is that much wider

}  // namespace

PowerArrow* PowerArrow::CreateObject(GameObject* parent, std::string name, bool active) {
    return Util::CreateObject<PowerArrow>(parent, name.empty() ? "PowerArrow" : std::move(name), active);
}

void PowerArrow::Init(float length, Vec2 initSize) {
    // Set before the parts are made, because AddPart and SetMaxLength both read it.
    startArrowSize = initSize == Vec2() ? DEFAULT_START_ARROW_SIZE : initSize;
    // The group gives the arrow one order to the outside; the 0 and 1 of body and frame only put
    // the frame in front within it.
    gameObject().AddComponent<SortingGroup>()->SetSortingOrder(1);
    sprContainer = Util::CreateGameObject(&gameObject(), "Arrow");
    bodySpr = AddPart("body", "test_arrow", START_COLOR, 0);
    frameSpr = AddPart("frame", "test_arrow_frame", {}, 1);
    frameSpr->transform().SetLocalPosition(ARROW_FRAME_OFFSET);
    SetMaxLength(length);
}

SpriteRenderer* PowerArrow::AddPart(std::string_view name, std::string_view picture, Color color,
                                    Order order) {
    auto* part = Util::CreateObject<SpriteRenderer>(sprContainer.get(), std::string(name));
    part->SetSprite(BaseSceneController::LoadResSprite("Textures/", picture, picture));
    part->SetFill(SpriteFill::SLICED);
    part->SetSize(startArrowSize);
    part->SetColor(color);
    part->SetSortingOrder(order);
    return part;
}

void PowerArrow::SetSortingOrder(Order order) { GetComponent<SortingGroup>()->SetSortingOrder(order); }

void PowerArrow::Exec(float ratio) {
    ratio = std::clamp(ratio, 0.0f, 1.0f);
    // The sine lets the colour run ahead of the length: at half power it is already 71 percent of
    // the way to red.
    bodySpr->SetColor(Lerp(START_COLOR, END_COLOR, SinDegrees(ratio * 90.0f)));
    // From 100 x 120 with a length of 200, half power gives 200 x 80 and full power 300 x 40.
    const Vec2 size = Lerp(startArrowSize, Vec2{stretchMaxLen, END_ARROW_HEIGHT}, ratio);
    bodySpr->SetSize(size);
    frameSpr->SetSize({size.x + ARROW_FRAME_LENGTH_OFFSET, size.y});

    Vec3 tremble;
    // The trembling grows from nothing at half power to 2.5 either way at 0.75 and 5 at full
    // power. Below half, tremble stays zero and both parts return to their places.
    if (ratio >= ARROW_VIB_START_RATIO)
        tremble.y = (ratio - ARROW_VIB_START_RATIO) * 2.0f * ARROW_VIB_POWER * Chance().Float(-0.5f, 0.5f);
    bodySpr->transform().SetLocalPosition(tremble);
    // Body and frame get the same shift, so they tremble as one.
    frameSpr->transform().SetLocalPosition(ARROW_FRAME_OFFSET + tremble);
}

}  // namespace game
