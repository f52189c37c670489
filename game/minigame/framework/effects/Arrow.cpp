/*
 * Draws an arrow as a child object of its own, with an animator and a sorting group, which the
 * setters then turn, shift, speed up or sort. Init makes that child before it sets the defaults,
 * and the setters need it, so nothing else may be called earlier.
 */
#include "game/minigame/framework/effects/Arrow.h"

#include "engine/draw/SortingGroup.h"
#include "engine/figure/Animator.h"
#include "engine/figure/ObjectTemplate.h"
#include "engine/kernel/Resources.h"
#include "game/core/Util.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"

namespace game {

namespace {

constexpr std::string_view TEMPLATE = "Videz/mg_comm/arrow_1";

struct Direction {
    float angle;
    Vec3 setBack;
};
// Indexed by Dir, so the order must stay UP, DOWN, RIGHT, LEFT. The picture unturned serves for
// LEFT; UP turns it by -90 degrees and sets it 25 units down.
constexpr Direction DIRECTIONS[] = {
    {-90.0f, {0.0f, -25.0f}}, {-270.0f, {0.0f, 25.0f}}, {-180.0f, {-25.0f, 0.0f}}, {0.0f, {25.0f, 0.0f}}};

const Direction& DirectionOf(Arrow::Dir dir) {
    // A number outside the enum falls back to LEFT instead of reading past the table.
    return DIRECTIONS[static_cast<size_t>(
        EnumFrom<Arrow::Dir>(static_cast<int64_t>(dir)).value_or(Arrow::Dir::LEFT))];
}

}  // namespace

Arrow* Arrow::CreateObject(GameObject* parent, bool active) {
    return Util::CreateObject<Arrow>(parent, "Arrow", active);
}

void Arrow::Init() {
    Generate();
    SetSortingOrder(1);
    SetLayer(0);
    SetSpeed(1.0f);
    SetDirection(Dir::LEFT, false);
}

void Arrow::Generate() {
    const auto look = Resources::Load<ObjectTemplate>(TEMPLATE);
    GameObject* arrow = look ? look->Instantiate(&gameObject()) : nullptr;
    if (!arrow) arrow = Util::CreateGameObject(&gameObject(), "Arrow");
    arrowAnim = arrow->GetOrAddComponent<Animator>();
    arrow->GetOrAddComponent<SortingGroup>();
    MiniGameToolbox::ResetTransform(arrow->transform());
}

// Without adjustPivot the position is left alone, so a set-back from an earlier call remains.
void Arrow::SetDirection(Dir dir, bool adjustPivot) {
    tmpDir = dir;
    arrowAnim->transform().SetLocalAngles({0.0f, 0.0f, DirectionOf(dir).angle});
    if (adjustPivot) AdjustPivot();
}
void Arrow::AdjustPivot() { arrowAnim->transform().SetLocalPosition(DirectionOf(tmpDir).setBack); }

void Arrow::SetSpeed(float speed) { arrowAnim->SetSpeed(speed); }
void Arrow::SetSortingOrder(Order sortingOrder) {
    arrowAnim->GetComponent<SortingGroup>()->SetSortingOrder(sortingOrder);
}
void Arrow::SetLayer(int32_t layer) { Util::SetLayer(&gameObject(), layer); }

}  // namespace game
