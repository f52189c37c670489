// How a phone without a user gets one: a new one, or that of another phone by its name and customer code.
#include "engine/base/Text.h"
#include "engine/widget/UIPanel.h"
#include "game/boot/BootController.h"
#include "game/core/Constants.h"
#include "game/core/ConstantsSceneName.h"
#include "game/core/Util.h"
#include "game/net/ConnectBinaryObject.h"
#include "game/options/InheritDialogs.h"
#include "game/record/AvatarSaveData.h"
#include "game/ui/DialogParts.h"
#include "game/user/create/CreateUserController.h"

namespace game {
namespace {

constexpr float SHOW_TIME = 0.3f;
constexpr float HIDE_TIME = 0.1f;
constexpr Vec2 MSG_SIZE{700.0f, 500.0f};

// Missing data and a missing user share one text, which asks the player to check both code and
// name; a code that was already used has its own. Whatever else comes back falls to the general
// line.
std::string ErrorText(SceneDialogs::ResponseCode code) {
    using Code = SceneDialogs::ResponseCode;
    switch (code) {
        case Code::ERROR_USED_INHERIT_CODE:
            return "既に使用されているため\n引き継ぎに失敗しました。\n未使用のお客様コードをご利用ください。";
        case Code::ERROR_NONE_INHERIT_DATA:
        case Code::ERROR_NONE_INHERIT_USER:
            return "データの引き継ぎに失敗しました。\n「お客様コード」と「ユーザー名」が\n正しいかご確認くだ"
                   "さい。";
        default: return "データの引き継ぎに失敗しました。";
    }
}

}  // namespace

Order BootController::InitInheritDialogs(UIPanel& panel, Order depth) {
    // Answers reach the routines through m_goesOn alone: a button stores its bool there and
    // WaitForChoice() notices it. goesOn is copied into the inner lambda because choose() has long
    // returned when the button is pressed.
    auto choose = [this](bool goesOn) { return Bind(this, [this, goesOn] { m_goesOn = goesOn; }); };
    auto create = [&]<class Dialog>(Ref<Dialog>& dialog, std::string name, auto... arguments) {
        dialog = Util::CreateObject<Dialog>(&panel.gameObject(), std::move(name), false);
        dialog->Init(std::move(arguments)...);
        depth = dialog->SetDepth(depth);
    };
    // The first answer means a new user, the second the takeover, as OfferUser() reads them. The
    // mail button stores no answer, so the wait behind this dialog goes on.
    create(m_dialogInheritBoot, "Dialog Boot Inherit", choose(false), choose(true),
           Bind([] { OpenSupportMail(); }));
    create(m_dialogInheritInput, "Dialog Input Inherit",
           Bind(this,
                [this](const std::string& name, const std::string& code) {
                    m_inheritName = name;
                    m_inheritCode = code;
                    m_goesOn = true;
                }),
           choose(false));
    // Mailing or photographing the codes stores no answer either, so the player can do both before
    // going on.
    create(m_dialogInheritConfirm, "Dialog Confirm Inherit", choose(true), Bind([] { Inherit::MailCodes(); }),
           Bind(this, [this] { StartRoutine(Inherit::PhotographCodes(m_dialogInheritConfirm, m_dialogs)); }));
    return depth;
}

// The old answer is dropped before the dialog shows; otherwise the one given to the previous
// dialog would end this wait at once. On return m_goesOn holds a value, so callers may dereference
// it.
Routine BootController::WaitForChoice(Ref<CommonDialog2> dialog) {
    m_goesOn.reset();
    dialog->Show(SHOW_TIME);
    co_await Until([this] { return m_goesOn.has_value(); });
    dialog->Hide(HIDE_TIME);
    co_await Seconds(HIDE_TIME);
}

// The next step is started as its own routine rather than awaited, so going back and forth between
// offer and input builds no growing chain of waiting routines.
Routine BootController::OfferUser() {
    co_await WaitForChoice(m_dialogInheritBoot.get());
    StartRoutine(*m_goesOn ? TakeOverUser() : LeaveTo(std::string(ConstantsSceneName::CREATEUSER)));
}

Routine BootController::TakeOverUser() {
    co_await WaitForChoice(m_dialogInheritInput.get());
    if (!*m_goesOn) {
        StartRoutine(OfferUser());
        co_return;
    }
    std::string error;
    Vec2 size = MSG_SIZE;
    // Empty fields and an overlong name are turned down without asking the server. The length is
    // counted in UTF-16 units, not in UTF-8 bytes, where a single kana would count as three.
    if (m_inheritName.empty() || m_inheritCode.empty()) {
        error = "入力に誤りがあります。\n「ユーザー名」と「お客様コード」が\n正しいかご確認ください。";
    } else if (Utf16Length(m_inheritName) > Constants::USER_NAME_SIZE_MAX) {
        error =
            "ユーザー名は " + std::to_string(Constants::USER_NAME_SIZE_MAX) + "文字以内で\n入力してください";
        size = {620.0f, 440.0f};
    } else {
        m_dialogs->SetLoading(LoadingObject2::TEXT_CONNECTING);
        co_await Connect(ConnectType::TRANSITION, {{"name", m_inheritName}, {"code", m_inheritCode}}, true);
        if (m_dialogs->HasFailed()) {
            error = ErrorText(m_dialogs->Code());
        } else {
            KeepRestoredUser();
            // The account is here now, and its code is used up. Without its face there is no way back to the
            // input: the next start fetches it.
            co_await LoadIcon(-1);
            if (m_connectorIcon->errorFlg) co_return;
        }
        m_dialogs->SetLoading("");
    }
    // An empty error stands for success. A failure tells its text and opens the input again.
    co_await m_dialogs->Tell(error.empty() ? "引き継ぎに成功しました。" : error, size);
    StartRoutine(error.empty() ? ShowCodes() : TakeOverUser());
}

Routine BootController::ShowCodes() {
    m_dialogInheritConfirm->UpdateInfo();
    co_await WaitForChoice(m_dialogInheritConfirm.get());
    const bool hasFace = AvatarSaveData::instance().ExistAvatarTex();
    // Set before leaving, so that the creation scene begins at the avatar step for a user who has
    // everything but a face.
    if (!hasFace) *CreateUserController::m_initEndState = CreateUserController::State::CREATE_AVATAR;
    co_await LeaveTo(std::string(hasFace ? ConstantsSceneName::MENU : ConstantsSceneName::CREATEUSER));
}

}  // namespace game
