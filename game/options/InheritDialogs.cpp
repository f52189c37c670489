/*
 * Builds the dialogs for moving an account between phones, and the mail and the picture that
 * preserve its codes. Labels, buttons and input fields are stored in the dialogs under string
 * keys, and later steps find them again by these keys. The choices go out through the callbacks
 * given to Init, and the caller decides which dialog comes next. The codes are read from
 * UserSaveData, while typed ones go to the caller without being stored here.
 */
#include "game/options/InheritDialogs.h"

#include "engine/base/Text.h"
#include "engine/widget/PressScale.h"
#include "game/core/CaptureScreen.h"
#include "game/core/ConstantsText.h"
#include "game/record/UserSaveData.h"
#include "game/scene/BaseSceneController.h"
#include "game/ui/CommonButton2.h"
#include "game/ui/CommonInputObject.h"
#include "game/ui/DialogParts.h"

namespace game::Inherit {
namespace {

using ParamType = CommonLabel::ParamType;

constexpr Color LABEL_PARAM_COLOR_BLUE{0.0f, 0.5173607f, 1.0f, 1.0f};
constexpr Vec3 LARGER{1.1f, 1.1f, 1.1f};
constexpr float HIDE_TIME = 0.1f;
// The largest signed 32-bit number, 199 more than SYSTEM_DIALOG_DEPTH, so that the flash gets the
// highest depth there is.
constexpr Order FLASH_DEPTH = 2147483647;

// The label is also entered under its key, which is how UpdateInfo reaches the texts it has to
// replace.
CommonLabel* AddText(CommonDialog2& dialog, const char* key, std::string_view text, Vec3 pos) {
    CommonLabel* label =
        CommonLabel::Create(dialog.gameObject(), CommonDialog2::DEFAULT_MESSAGE_LABEL_PARAM, text);
    label->SetParam(ParamType::POS, pos);
    dialog.AddLabel(key, label);
    return label;
}

// Needs the default label, so the dialog's Init must have been called with true. Callers write
// Inherit::SetMessage because inside a dialog the plain name would find the member function of
// CommonDialog2.
void SetMessage(CommonDialog2& dialog, std::string_view text, float y) {
    CommonLabel* label = dialog.GetLabel(CommonDialog2::DEFAULT_MSG_LABEL_KEY);
    label->SetParam(ParamType::TEXT, text);
    label->SetParam(ParamType::POS, Vec3{0.0f, y});
}

// Grows while it is pressed.
class IconButton : public CommonButtonBase {
public:
    using CommonButtonBase::Init;
    void Init() override {
        CommonButtonBase::Init();
        m_spBg->gameObject().AddComponent<PressScale>()->pressed = LARGER;
    }
    void OnButtonRelease(GameObject* go) override {
        CommonButtonBase::OnButtonRelease(go);
        // Takes the sprite back from 1.1 to its normal size in 0.03 seconds; it is the same object
        // that PressScale enlarges.
        MyTween::Add(&m_spBg->gameObject(), 0.03f)->Scale({1.0f, 1.0f, 1.0f});
    }
};

// Ends once the cover has faded out and been destroyed, so a caller that waits for it goes on with
// a clear screen. The panel is taken by value because the routine needs it in its own frame while
// it is suspended.
Routine Flash(Ref<GameObject> panel) {
    Ref<CommonSprite> flash = CreateCover(*panel, Color());
    flash->SetDepth(FLASH_DEPTH);
    co_await flash->Fade(1.0f, 0.0f, 0.4f, &MyTween::EaseQuadIn)->waitForTweenFinish;
    flash->gameObject().Destroy();
}

}  // namespace

// Each callback is moved into its button and not kept elsewhere. No button hides the dialog by
// itself, so that is left to the callbacks.
void BootDialog::Init(Action<> onNewStart, Action<> onInherit, Action<> onContact) {
    CommonDialog2::Init(true);
    SetSize(DIALOG_WIDTH, DIALOG_HEIGHT);
    Inherit::SetMessage(
        *this, "ユーザーを作成してください。\n\nユーザー名とお客様コードより\n引き継ぎも行えます。", 80);
    auto* newStart = AddTextButton("new_start", "新規作成", {165, AboveEdge(DIALOG_HEIGHT, 40)}, TILT_RIGHT,
                                   std::move(onNewStart));
    newStart->gameObject().SetName("Button newStart");
    newStart->transform().SetLocalScale(LARGER);
    AddTextButton("inherit", "引き継ぎ", {-145, AboveEdge(DIALOG_HEIGHT, 20)}, TILT_LEFT,
                  std::move(onInherit))
        ->gameObject()
        .SetName("Button Inherit");
    AddTextButton("contact", "お問い合わせ", {0, -90}, 0.0f, std::move(onContact))
        ->gameObject()
        .SetName("Button Contact");
}

// onExec is kept in a member because its button must first collect the two texts, whereas onCancel
// needs nothing and goes straight to its button.
void InputDialog::Init(OnExec onExec, Action<> onCancel) {
    m_onExec = std::move(onExec);
    CommonDialog2::Init(true);
    SetSize(DIALOG_WIDTH, DIALOG_HEIGHT);
    AddTapeTitle(*this, "引き継ぎ入力", 190);
    Inherit::SetMessage(
        *this, "データの引き継ぎを行います。\n「ユーザ名」と「お客様コード」を\n入力してください。", 65);

    // The tag and its field share the key and the height: the tag is found as a label, the field
    // as an input object. The field is returned so that one of them can get a handler for its
    // selection.
    auto addField = [&](const char* key, std::string_view tag, float y) {
        AddText(*this, key, tag, {-190, y});
        CommonInputObject* field = CommonInputObject::CreateObject(&gameObject());
        field->Init(360, 50);
        field->SetImageBg("checkbox");
        field->SetParam(CommonInputObject::ParamType::CHARACTER_LIMIT, 12);
        field->SetMultiLine(false);
        field->transform().SetLocalPosition({110, y});
        AddInputObj(key, field);
        return field;
    };
    addField("username", "ユーザ名", -35)->onSelect = Bind(this, &InputDialog::CheckInputText);
    addField("code", "お客様コード", -110);

    AddTextButton("exec", "引き継ぎ", {165, AboveEdge(DIALOG_HEIGHT, 40)}, TILT_RIGHT,
                  Bind(this, &InputDialog::OnButtonExec))
        ->transform()
        .SetLocalScale(LARGER);
    AddTextButton("cancel", "キャンセル", {-155, AboveEdge(DIALOG_HEIGHT, 20)}, TILT_LEFT,
                  std::move(onCancel));
}

// Hands over both texts as they stand, even when a field is empty; whoever receives them has to
// judge them.
void InputDialog::OnButtonExec() { m_onExec(GetInputObj("username")->value(), GetInputObj("code")->value()); }

// Acts when the field loses the selection, that is, when the player has finished typing in it.
void InputDialog::CheckInputText(bool selected) {
    if (!selected) GetInputObj("username")->RemoveLineBreaks();
}

void ConfirmDialog::Init(Action<> onConfirm, Action<> onMail, Action<> onCamera) {
    CommonDialog2::Init(true);
    SetSize(DIALOG_WIDTH, DIALOG_HEIGHT);
    AddTapeTitle(*this, "お客様コード", 270);
    Inherit::SetMessage(*this,
                        "ユーザ名とお客様コードは\n引き継ぎやデータの復元などに\n使用するため大切に保管し\n"
                        "第三者へ教えたり公開したり\nしないでください。",
                        120);

    // With the pivot at the right, tags of different length end at the same x of -60, and the
    // values line up beside them. The value starts out empty and is filled by UpdateInfo.
    auto addRow = [&](const char* tagKey, std::string_view tag, const char* key, float y) {
        CommonLabel* label = AddText(*this, tagKey, tag, {});
        label->SetParam(
            {{ParamType::PIVOT, Pivot::RIGHT}, {ParamType::SIZE, 36}, {ParamType::POS, Vec3{-60, y}}});
        AddText(*this, key, "", {100, y})
            ->SetParam({{ParamType::SIZE, 40},
                        {ParamType::WIDTH, 300},  // clear of its tag
                        {ParamType::COLOR, LABEL_PARAM_COLOR_BLUE}});
    };
    addRow("username_tag", "ユーザ名：", "username", -20);
    addRow("code_tag", "お客様コード：", "code", -90);
    // Must follow both rows, because it looks up the labels they create.
    UpdateInfo();

    auto addIcon = [&](const char* key, std::string_view spName, Vec3 pos, Action<> onClick) {
        auto* button = CommonButtonBase::CreateObject<IconButton>(&gameObject());
        button->Init();
        button->SetBgAtlas(BaseSceneController::LoadResAtlas("UI"), spName);
        button->SetColliderSize();
        button->SetClickAction(std::move(onClick));
        button->transform().SetLocalPosition(pos);
        AddButton(key, button);
    };
    addIcon("mail", "icon_mail", {-130, -200}, std::move(onMail));
    addIcon("camera", "icon_camera", {130, -200}, std::move(onCamera));
    AddTextButton("confirm", "閉じる", {0, AboveEdge(DIALOG_HEIGHT, 45)}, TILT_MIDDLE, std::move(onConfirm));
}

// The labels hold copies of the texts, so this has to be called again before the dialog is shown
// if the user may have changed.
void ConfirmDialog::UpdateInfo() {
    const UserSaveData& user = UserSaveData::instance();
    GetLabel("username")->SetParam(ParamType::TEXT, user._m_name());
    GetLabel("code")->SetParam(ParamType::TEXT, user.m_transCode);
}

// The format receives the name first and the code second; its placeholders have to match that
// order.
void MailCodes() {
    const UserSaveData& user = UserSaveData::instance();
    Util::MailTo("", ConstantsText::INHERIT_MAIL_TITLE,
                 Format(ConstantsText::INHERIT_MAIL_BODY_FORMAT, user._m_name(), user.m_transCode));
}

// The picture is taken while the codes are still visible, and the flash waits for the result so
// that it can't be in the picture. A success flashes, hides the codes, tells and shows them again;
// a failure does the same without the flash. Clicks are turned off first, so that no button can
// close the dialog during the capture.
Routine PhotographCodes(Ref<ConfirmDialog> codes, Ref<SceneDialogs> dialogs) {
    using Result = CaptureScreen::Result;
    codes->SetClickActionEnableAll(false);
    CaptureScreen::instance().TakeCaptureScreen();
    // Lets frames pass until there is an outcome. It relies on the result being INIT from the
    // start of the capture, or an earlier outcome would end the wait at once.
    co_await Until([] { return CaptureScreen::instance().result != Result::INIT; });
    // Copied, since the routine is suspended several times below and the shared field could change
    // meanwhile.
    const Result result = CaptureScreen::instance().result;
    if (result == Result::SUCCESS) co_await Flash(&dialogs->m_panelMessage->gameObject());
    codes->Hide(HIDE_TIME);
    if (result == Result::FAILD_PERMISSION) {
        co_await dialogs->Tell("アプリの権限でエラーが\n発生しました。\n権限を許可して再度お試しください。",
                               {700, 500});
    } else {
        co_await dialogs->Tell(result == Result::SUCCESS ? "撮影に成功しました。" : "撮影に失敗しました。");
    }
    codes->Show();
}

// Uses no default message, so Init gets false. Each text stands at the height of its button, 30
// and -90, and has the same key as that button.
void SelectDialog::Init(Action<> onClose, Action<> onConfirm, Action<> onInput) {
    CommonDialog2::Init(false);
    SetSize(DIALOG_WIDTH, DIALOG_HEIGHT);
    AddTapeTitle(*this, "引き継ぎ", 150);
    AddText(*this, "confirm", "お客様コードの確認", {-150, 30});
    AddText(*this, "input", "引き継ぎを行う", {-150, -90});
    AddTextButton("confirm", "確認", {160, 30}, 0.0f, std::move(onConfirm));
    AddTextButton("input", "入力", {160, -90}, 0.0f, std::move(onInput));
    AddTextButton("close", "閉じる", {0, AboveEdge(DIALOG_HEIGHT, 45)}, TILT_MIDDLE, std::move(onClose));
}

}  // namespace game::Inherit
