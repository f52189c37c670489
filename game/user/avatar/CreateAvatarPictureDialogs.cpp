/*
 * Builds the dialogs that show a picture above a message, with buttons below. InitPicture lays out
 * what both share, and each Init then adds its buttons and orders the depths. The picture fades
 * along with the dialog's slide. The dialog for photos also chooses its buttons and text by
 * whether a face was found.
 */
#include "game/user/avatar/CreateAvatarPictureDialogs.h"

#include "game/core/Util.h"

namespace game {

void CreateAvatarPictureDialog::InitPicture(int32_t width, int32_t height, Vec3 picturePos, Vec3 labelPos) {
    CommonDialog2::Init(true);
    SetSize(width, height);
    m_labelMsg = GetLabel(DEFAULT_MSG_LABEL_KEY);
    m_labelMsg->SetParam({{CommonLabel::ParamType::POS, labelPos}, {CommonLabel::ParamType::SIZE, 24}});
    m_texCaputure = Util::CreateObject<TextureWidget>(&gameObject(), "CaputureTex");
    m_texCaputure->SetSize(TEX_WIDTH, TEX_HEIGHT);
    m_texCaputure->transform().SetLocalPosition(picturePos);
}

// The picture lies above the dialog's own widgets and takes one depth: if the base class ends at
// 12, the picture gets 12 and 13 is returned.
Order CreateAvatarPictureDialog::SetDepth(Order depth) {
    depth = CommonDialog2::SetDepth(depth);
    m_texCaputure->SetDepth(depth);
    return depth + 1;
}

void CreateAvatarPictureDialog::Show(float time, ViewAnimeType animeType) {
    // The direction is fixed, whatever animeType the caller passes.
    CommonDialog2::Show(time, ViewAnimeType::LEFT_IN_OUT_EASE_BACK);
    // Clear at once, so the picture can't flash up before the tween's first step.
    m_texCaputure->SetAlpha(0.0f);
    MyTween::Add(&m_texCaputure->gameObject(), time)->FadeUIWidget(0.0f, 1.0f, &MyTween::EaseLiner);
}

void CreateAvatarPictureDialog::Hide(float time, ViewAnimeType animeType) {
    CommonDialog2::Hide(time, ViewAnimeType::RIGHT_IN_OUT_EASE_BACK);
    MyTween::Add(&m_texCaputure->gameObject(), time)->FadeUIWidget(0.0f, &MyTween::EaseLiner);
}

void CreateAvatarPictureDialog::SetTexture(std::shared_ptr<const Texture> tex) {
    m_texCaputure->SetTexture(std::move(tex));
}

void CreateAvatarComplateConfirmDialog::Init(Action<> onOk, Action<> onCancel) {
    InitPicture(750, 550, {0, 80}, {0, -100});
    m_labelMsg->SetParam(CommonLabel::ParamType::TEXT, LABEL_MSG_OK);
    m_buttonOk = AddTextButton("ok", "決定", {165, -205}, TILT_RIGHT, std::move(onOk));
    m_buttonCancel = AddTextButton("cancel", "キャンセル", {-155, -235}, TILT_LEFT, std::move(onCancel));
    // Only now, when picture and buttons exist, can all of them get their depth.
    SetDepth(0);
}

void CreateAvatarCaptureConfirmDialog::Init(Action<> onOk, Action<> onCancel, Action<> onConfirm) {
    InitPicture(780, 640, {0, 90}, {0, -110});
    m_buttonOk = AddTextButton("ok", "YES", {160, -240}, TILT_RIGHT, std::move(onOk));
    m_buttonCancel = AddTextButton("cancel", "NO", {-150, -270}, TILT_LEFT, std::move(onCancel));
    // Stands between the other two, for it is never shown together with them: SetTexture chooses,
    // and so should run before the dialog is shown.
    m_buttonConfirm = AddTextButton("confirm", "確認", {0, -250}, TILT_MIDDLE, std::move(onConfirm));
    SetDepth(0);
}

void CreateAvatarCaptureConfirmDialog::SetTexture(std::shared_ptr<const Texture> tex2d, bool faceOk,
                                                  std::string_view otherMsg) {
    // This overload hides the base class's SetTexture, so that one is called by its full name.
    CreateAvatarPictureDialog::SetTexture(std::move(tex2d));
    m_buttonOk->gameObject().SetActive(faceOk);
    m_buttonCancel->gameObject().SetActive(faceOk);
    m_buttonConfirm->gameObject().SetActive(!faceOk);
    // A text from the caller wins over both standard ones, but size and buttons still follow
    // faceOk: with a face and a text of its own, the dialog shows that text in size 28 with YES
    // and NO.
    m_labelMsg->SetParam({{CommonLabel::ParamType::SIZE, faceOk ? 28 : 24},
                          {CommonLabel::ParamType::TEXT, !otherMsg.empty() ? otherMsg
                                                         : faceOk          ? LABEL_MSG_FACE_OK
                                                                           : LABEL_MSG_FACE_NG}});
}

}  // namespace game
