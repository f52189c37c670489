/*
 * Builds and turns two pairs of arrows, of which one pair at a time is visible. Show picks the
 * pair, turns its second arrow to the tower's lean and prints the angle to the ground; Answer
 * wraps Show in a timed sequence and hides everything at the end. Both pairs hang on one object,
 * which only the blue case moves, so red appears wherever blue was last placed.
 */
#include "game/minigame/games/NanameTower/AngleNavigator.h"

#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "game/core/Util.h"
#include "game/minigame/framework/MiniGameTurns.h"

namespace game::nanametower {
namespace {

constexpr int32_t ANGLE_NAVI_LENGTH_H = 410, ANGLE_NAVI_LENGTH_V = 550;
constexpr Color BLUE{0.07524917f, 0.1690409f, 0.8396226f}, WHITE{1.0f, 1.0f, 1.0f};

}  // namespace

AngleNavigator* AngleNavigator::Create(Tower& tower, Pictures& pictures) {
    auto* navigator = Util::CreateObject<AngleNavigator>(&tower.frontPanel(), "AngleNavigator", false);
    navigator->m_tower = &tower;
    navigator->m_red = navigator->Build(pictures, "red", "anglearrow_02", MiniGameTurns::COLOR_RED);
    navigator->m_blue = navigator->Build(pictures, "blue", "anglearrow_01", BLUE);
    return navigator;
}

AngleNavigator::Arrows AngleNavigator::Build(Pictures& pictures, std::string color, std::string_view picture,
                                             Color text) {
    Arrows arrows;
    arrows.root = Util::CreateGameObject(&gameObject(), color);
    CommonSprite* along = pictures.Add(*arrows.root, "naviH_" + color, picture, {}, Pivot::LEFT);
    const int32_t height = along->height();
    along->SetImageSize(ANGLE_NAVI_LENGTH_H, height);
    const Vec3 half{static_cast<float>(height) * 0.5f, 0};
    arrows.pivot = Util::CreateGameObject(arrows.root.get(), "pivot_" + color);
    // The pivot sits half an arrow's height in from the left end, and the second arrow is moved
    // back by as much. At angle 0 the two therefore coincide, and they turn about the middle of
    // their rounded-off start.
    arrows.pivot->transform().SetLocalPosition(half);
    pictures.Add(*arrows.pivot, "naviV_" + color, picture, -half, Pivot::LEFT)
        ->SetImageSize(ANGLE_NAVI_LENGTH_V, height);
    arrows.label =
        pictures.ColoredText(*arrows.root, "label_" + color, 60, Pivot::BOTTOM_LEFT, text, WHITE, 5.0f);
    arrows.label->transform().SetLocalPosition({150, 34});
    return arrows;
}

void AngleNavigator::Show(float towerAngle, bool isTarget) {
    gameObject().SetActive(true);
    m_red.root->SetActive(isTarget);
    m_blue.root->SetActive(!isTarget);
    const Arrows& arrows = isTarget ? m_red : m_blue;
    // At the foot of the shaft, which the lean moves along the ground.
    const float center = m_tower->CenterWidth();
    // From the left end of the base to the right side of the shaft: a base of 100 and a shaft of
    // 60 give 20 + 60 = 80.
    const float foot = (m_tower->BaseWidth() - center) * 0.5f + center;
    if (!isTarget)
        transform().SetLocalPosition(m_tower->towerObj().transform().LocalPosition() +
                                     Vec3(foot / CosDegrees(towerAngle) - 25.0f, 0));
    arrows.pivot->transform().SetLocalAngles({0, 0, 90.0f - towerAngle});
    // Rounded down to tenths: a lean of 12.34 gives 77.66 and prints 77.6. The limits hold for the
    // text only; the arrow turns by the real angle.
    const float ground = std::clamp(std::floor((90.0f - towerAngle) * 10.0f) * 0.1f, 30.0f, 90.0f);
    arrows.label->SetParam(CommonLabel::ParamType::TEXT, Format("{0:0.#}度", ground));
    arrows.label->gameObject().SetActive(true);
}

void AngleNavigator::Hide() { gameObject().SetActive(false); }

Routine AngleNavigator::Answer(float towerAngle, bool isTarget, bool isOver) {
    // The extra lean lowers the printed angle by about a tenth, as long as it is above the limit
    // of 30.
    Show(isOver ? towerAngle + 0.1f : towerAngle, isTarget);
    Ref<CommonLabel> label = (isTarget ? m_red : m_blue).label;
    // Has to follow Show, which switches the label on.
    label->gameObject().SetActive(false);
    co_await Seconds(0.32f);
    label->gameObject().SetActive(true);
    Sound(SeType::MINUT_WATCH);
    co_await Seconds(1.8f);
    Hide();
}

}  // namespace game::nanametower
