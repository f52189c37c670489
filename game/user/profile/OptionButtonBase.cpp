/*
 * Gives neighbouring list buttons different boards and makes them shrink under a press and return
 * on release.
 */
#include "game/user/profile/OptionButtonBase.h"

#include "engine/widget/PressScale.h"

namespace game {
namespace {

constexpr float PRESS_TIME = 0.05f;
constexpr Vec3 PRESSED{0.9f, 0.9f, 0.9f};

}  // namespace

void OptionButtonBase::Init(int32_t index) {
    CommonButtonBase::Init(true);
    SetBgImage(index % 2 != 0 ? "profile_board_1" : "profile_board_2");
    auto* scale = m_spBg->gameObject().AddComponent<PressScale>();
    // The board takes the press, but the whole button shrinks, with all that lies on it.
    scale->SetTarget(&gameObject());
    scale->pressed = PRESSED;
    scale->duration = PRESS_TIME;
}

void OptionButtonBase::OnButtonRelease(GameObject*) {
    MyTween::Add(&gameObject(), PRESS_TIME)->Scale({1.0f, 1.0f, 1.0f}, &MyTween::EaseSineInOut);
}

}  // namespace game
