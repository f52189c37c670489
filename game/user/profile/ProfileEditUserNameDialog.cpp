/*
 * One dialog for all the messages about a name change. SetDialog picks a row of the table by
 * message type and takes the text, size and buttons from it. What the buttons and a tap do is set
 * separately, so the OK button can serve both questions.
 */
#include "game/user/profile/ProfileEditUserNameDialog.h"
#include "game/core/Constants.h"

#include "engine/base/Text.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;

// {0} is the new name, {1} the most that a name may have.
struct Look {
    std::string_view text;
    int32_t fontSize, width, height;
    bool asks;
};
// Indexed by the value of Type without a check, so a new type needs its row at the same place.
constexpr Look LOOKS[] = {
    {"名前は全て弊社でチェックしております\n反映されるまでに\n時間がかかることがあります\n\n"
     "悪質な名前と認識された場合は\nアカウント停止などの処置を\n取らせていただくことがあります\n"
     "予めご了承ください",
     28, 750, 560, true},
    {"ユーザー名の変更は1日1回までです\n「{0}」でよろしいですか", 34, 750, 450, true},
    {"1日の変更制限回数を超えました\n日付が変わるまでお待ち下さい", 34, 580, 360, false},
    {"名前を入力してください", 34, 580, 360, false},
    {"{1}文字以内で入力してください", 34, 750, 450, false},
    {"名前を変更してください", 34, 580, 360, false},
};

}  // namespace

void ProfileEditUserNameDialog::Init(Action<> onCancel) {
    CommonDialog2::Init(true);
    m_buttonOk = AddTextButton("ok", "はい", {}, TILT_RIGHT);
    m_buttonCancel = AddTextButton("cancel", "いいえ", {}, TILT_LEFT, std::move(onCancel));
    SetDialog(Type::CONFIRM_PREV, "");
    SetDepth(0);
}

void ProfileEditUserNameDialog::SetDialog(Type type, std::string userName) {
    const Look& look = LOOKS[static_cast<std::size_t>(type)];
    // A question has to be answered by a button, so a tap action set earlier is removed; a notice
    // keeps it and closes by it.
    if (look.asks) SetClickAction({});
    m_userName = std::move(userName);
    // The buttons hang on the lower edge: at height 450 it is -225, which puts ok at -155 and
    // cancel at -185.
    const float bottom = static_cast<float>(look.height) * -0.5f;
    m_buttonOk->transform().SetLocalPosition({165, bottom + 70});
    m_buttonCancel->transform().SetLocalPosition({-155, bottom + 40});
    for (const auto& button : {m_buttonOk, m_buttonCancel}) {
        button->gameObject().SetActive(look.asks);
        button->SetClickActionEnable(look.asks);
    }
    SetSize(look.width, look.height);
    GetLabel(DEFAULT_MSG_LABEL_KEY)
        ->SetParam({{ParamType::TEXT, Format(look.text, m_userName, Constants::USER_NAME_SIZE_MAX)},
                    {ParamType::SIZE, look.fontSize},
                    {ParamType::POS, Vec3{0, look.asks ? 45.0f : 5.0f}}});  // clear of the buttons
}

void ProfileEditUserNameDialog::SetClickActionButton(ButtonType type, Action<> onClick) {
    // An empty action leaves the present one in place.
    if (onClick) Button(type)->SetClickAction(std::move(onClick));
}
void ProfileEditUserNameDialog::SetHitEnabledButton(ButtonType type, bool enabled) {
    Button(type)->SetClickActionEnable(enabled);
}

}  // namespace game
