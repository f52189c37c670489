// How a phone without a user gets one: a new one, or that of another phone by its name and customer code.
#include "engine/base/Text.h"
#include "engine/widget/UIPanel.h"
#include "game/boot/BootController.h"
#include "game/core/ConstantsSceneName.h"
#include "game/core/Util.h"
#include "game/net/ConnectBinaryObject.h"
#include "game/options/InheritDialogs.h"
#include "game/record/AvatarSaveData.h"
#include "game/record/UserSaveData.h"
#include "game/ui/CommonSprite.h"
#include "game/ui/DialogParts.h"
#include "game/ui/LoadingObject2.h"
#include "game/user/create/CreateUserController.h"

namespace game {
namespace {

constexpr float SHOW_TIME = 0.3f;
constexpr float HIDE_TIME = 0.1f;
constexpr int32_t NAME_LENGTH_MAX = 6;

Routine Show(Ref<CommonDialog2> dialog) {
    dialog->Show(SHOW_TIME);
    co_await Seconds(SHOW_TIME);
}
Routine Hide(Ref<CommonDialog2> dialog, Action<> then) {
    dialog->Hide(HIDE_TIME);
    co_await Seconds(HIDE_TIME);
    then();
}

}  // namespace

Order BootController::InitInheritDialogs(UIPanel& panel, Order depth) {
    GameObject* parent = &panel.gameObject();
    // What hides the dialog first and then goes on.
    auto after = [this](auto hide, Then then) {
        return Bind(this, [this, hide, then] { StartRoutine((this->*hide)(then)); });
    };

    m_dialogInheritBoot = Util::CreateObject<Inherit::BootDialog>(parent, "Dialog Boot Inherit", false);
    m_dialogInheritBoot->Init(
        after(&BootController::HideInheritBootDialog, Bind(this, &BootController::NewStart)),
        after(&BootController::HideInheritBootDialog, Later(&BootController::ShowInheritInputDialog)),
        Bind([] { OpenSupportMail(); }));
    depth = m_dialogInheritBoot->SetDepth(depth);

    m_dialogInheritInput = Util::CreateObject<Inherit::InputDialog>(parent, "Dialog Input Inherit", false);
    m_dialogInheritInput->Init(
        Bind(this,
             [this](const std::string& name, const std::string& code) {
                 StartRoutine(
                     HideInheritInputDialog(Bind(this, [this, name, code] { ExecInherit(name, code); })));
             }),
        after(&BootController::HideInheritInputDialog, Later(&BootController::ShowInheritBootDialog)));
    depth = m_dialogInheritInput->SetDepth(depth);

    m_dialogInheritConfirm =
        Util::CreateObject<Inherit::ConfirmDialog>(parent, "Dialog Confirm Inherit", false);
    m_dialogInheritConfirm->Init(
        after(&BootController::HideInheritConfirmDialog, Bind(this, &BootController::LeaveInherit)),
        Bind([] { Inherit::MailCodes(); }), Later(&BootController::CaptureScreenShot));
    return m_dialogInheritConfirm->SetDepth(depth);
}

// --- Dialogs that come and go ---

Routine BootController::ShowInheritBootDialog() { return Show(m_dialogInheritBoot); }
Routine BootController::ShowInheritInputDialog() { return Show(m_dialogInheritInput); }
Routine BootController::ShowInheritConfirmDialog() { return Show(m_dialogInheritConfirm); }

Routine BootController::HideInheritBootDialog(Then then) { return Hide(m_dialogInheritBoot, then); }
Routine BootController::HideInheritInputDialog(Then then) { return Hide(m_dialogInheritInput, then); }
Routine BootController::HideInheritConfirmDialog(Then then) { return Hide(m_dialogInheritConfirm, then); }

Routine BootController::ShowMsgDialog(std::string text, Then onTap, Then onShown) {
    m_dialogMsg->SetMessage(text);
    m_dialogMsg->SetClickAction(onTap);
    co_await Show(m_dialogMsg);
    onShown();
}
Routine BootController::HideMsgDialog(Then then) { return Hide(m_dialogMsg, then); }

void BootController::ShowMessage(int32_t width, int32_t height, std::string text, Then then) {
    m_dialogMsg->SetSize(width, height);
    StartRoutine(
        ShowMsgDialog(std::move(text), Bind(this, [this, then] { StartRoutine(HideMsgDialog(then)); }), {}));
}

// --- What the player chose ---

void BootController::NewStart() { StartRoutine(LeaveTo(std::string(ConstantsSceneName::CREATEUSER))); }

void BootController::ExecInherit(std::string name, std::string code) {
    const Then again = Later(&BootController::ShowInheritInputDialog);
    if (name.empty() || code.empty()) {
        ShowMessage(700, 500,
                    "入力に誤りがあります。\n「ユーザー名」と「お客様コード」が\n正しいかご確認ください。",
                    again);
    } else if (Utf16Length(name) > NAME_LENGTH_MAX) {
        ShowMessage(620, 440,
                    "ユーザー名は " + std::to_string(NAME_LENGTH_MAX) + "文字以内で\n入力してください",
                    again);
    } else {
        StartRoutine(
            ConnectInherit(std::move(name), std::move(code), Bind(this, &BootController::EndInherit)));
    }
}

Routine BootController::ConnectInherit(std::string name, std::string code, Action<ResponseCode> onFinish) {
    m_loading2->Show();
    m_loading2->ShowText(LoadingObject2::TEXT_CONNECTING);
    m_connector->Init(ConnectType::TRANSITION);
    m_connector->SetTypeFormData("name", name);
    m_connector->SetTypeFormData("code", code);
    co_await Connect(true);
    if (!m_connector->errorFlg) {
        KeepRestoredUser();
        // The account is here now, and its code is used up. Without its face there is no way back to the
        // input: the next start fetches it.
        co_await LoadIcon(-1);
        if (m_connectorIcon->errorFlg) co_return;
    }
    m_loading2->Hide();
    onFinish(m_connector->responseCode);
}

void BootController::EndInherit(ResponseCode result) {
    if (result == ResponseCode::SUCCESS) {
        m_dialogInheritConfirm->UpdateInfo();
        ShowMessage(700, 500, "引き継ぎに成功しました。", Later(&BootController::ShowInheritConfirmDialog));
        return;
    }
    std::string text = "データの引き継ぎに失敗しました。";
    if (result == ResponseCode::ERROR_USED_INHERIT_CODE)
        text = "既に使用されているため\n引き継ぎに失敗しました。\n未使用のお客様コードをご利用ください。";
    if (result == ResponseCode::ERROR_NONE_INHERIT_DATA || result == ResponseCode::ERROR_NONE_INHERIT_USER)
        text += "\n「お客様コード」と「ユーザー名」が\n正しいかご確認ください。";
    ShowMessage(700, 500, std::move(text), Later(&BootController::ShowInheritInputDialog));
}

// --- The codes ---

void BootController::LeaveInherit() {
    if (AvatarSaveData::instance().ExistAvatarTex()) {
        StartRoutine(LeaveTo(std::string(ConstantsSceneName::MENU)));
        return;
    }
    *CreateUserController::m_initEndState = CreateUserController::State::CREATE_AVATAR;
    StartRoutine(LeaveTo(std::string(ConstantsSceneName::CREATEUSER)));
}

Routine BootController::CaptureScreenShot() {
    return Inherit::PhotographCodes(
        m_spCaptureFlash, Bind(this, [this](int32_t width, int32_t height, std::string text) {
            StartRoutine(HideInheritConfirmDialog({}));
            ShowMessage(width, height, std::move(text), Bind(this, &BootController::EndFlash));
        }));
}

void BootController::EndFlash() {
    Inherit::EndFlash(*m_spCaptureFlash);
    StartRoutine(ShowInheritConfirmDialog());
}

}  // namespace game
