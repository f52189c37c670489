/*
 * Adds a third button to the confirm dialog and switches between a layout without it and a lowered
 * one with it.
 */
#include "game/user/avatar/CreateAvatarSelectConfirmDialog.h"

namespace game {
namespace {

constexpr float MSG_LIFT = 30.0f;
constexpr Vec3 BUTTON_POS_RANDOM{0, -45};
constexpr Vec3 RANDOM_POS{0, -240};

}  // namespace

void CreateAvatarSelectConfirmDialog::Init(std::string_view msg, Action<> onOk, Action<> onCancel) {
    // The action is copied here, not moved, because the third button takes it below as its own
    // first action.
    UISelectConfirmDialog::Init(msg, onOk, std::move(onCancel));
    m_labelMsg->SetParam({{CommonLabel::ParamType::PIVOT, Pivot::TOP},
                          {CommonLabel::ParamType::POS, LABEL_MSG_POS + Vec3{0, MSG_LIFT}}});
    m_buttonRandom = AddTextButton(BUTTON_KEY_RANDOM, "再ランダム", BUTTON_POS_RANDOM, 0.0f, std::move(onOk));
    SetDepth(0);
}

void CreateAvatarSelectConfirmDialog::ChangeType(Type type) {
    SetPos(type == Type::RANDOM ? RANDOM_POS : Vec3());
    // Init must come first, since it makes the button switched here.
    m_buttonRandom->gameObject().SetActive(type == Type::RANDOM);
}

void CreateAvatarSelectConfirmDialog::OnClickRandom(Action<> action) {
    if (m_buttonRandom) m_buttonRandom->SetClickAction(std::move(action));
}
void CreateAvatarSelectConfirmDialog::ButtonTextRandom(std::string_view text) {
    if (m_buttonRandom) m_buttonRandom->SetText(text, 32, 0.0f, 0.0f);
}

}  // namespace game
