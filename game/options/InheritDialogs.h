// The dialogs through which a phone without a user gets one from another phone. The options show the player's
// own codes in the same ConfirmDialog.
#pragma once
#include <string>

#include "game/scene/SceneDialogs.h"

namespace game::Inherit {

// What a phone without a user begins with: a new one, or one that exists.
class BootDialog : public CommonDialog2 {
public:
    static constexpr int32_t DIALOG_WIDTH = 700;
    static constexpr int32_t DIALOG_HEIGHT = 600;

    using CommonDialog2::Init;
    void Init(Action<> onNewStart, Action<> onInherit, Action<> onContact);
};

// Takes the name and the customer code that the player noted on the other phone.
class InputDialog : public CommonDialog2 {
public:
    static constexpr int32_t DIALOG_WIDTH = 780;
    static constexpr int32_t DIALOG_HEIGHT = 640;
    using OnExec = Action<const std::string&, const std::string&>;

    using CommonDialog2::Init;
    void Init(OnExec onExec, Action<> onCancel);

private:
    void OnButtonExec();
    void CheckInputText(bool selected);

    OnExec m_onExec;
};

// Shows the player's name and customer code.
class ConfirmDialog : public CommonDialog2 {
public:
    static constexpr int32_t DIALOG_WIDTH = 780;
    static constexpr int32_t DIALOG_HEIGHT = 840;

    using CommonDialog2::Init;
    void Init(Action<> onConfirm, Action<> onMail, Action<> onCamera);
    void UpdateInfo();  // as they are now
};

void MailCodes();  // the player chooses to whom

// Takes a picture of the screen with a flash, and tells how it went, with the codes out of the way meanwhile.
Routine PhotographCodes(Ref<ConfirmDialog> codes, Ref<SceneDialogs> dialogs);

// Whether to look at the codes or to type others.
class SelectDialog : public CommonDialog2 {
public:
    static constexpr int32_t DIALOG_WIDTH = 780;
    static constexpr int32_t DIALOG_HEIGHT = 560;

    using CommonDialog2::Init;
    void Init(Action<> onClose, Action<> onConfirm, Action<> onInput);
};

}  // namespace game::Inherit
