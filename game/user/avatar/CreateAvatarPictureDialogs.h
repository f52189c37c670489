// The two dialogs that show the player a picture of himself: the photo just taken, and the finished avatar.
#pragma once
#include <memory>

#include "game/ui/CommonDialog2.h"

namespace engine {
class TextureWidget;
}

namespace game {

// Comes from the left and goes to the right, and its picture fades.
class CreateAvatarPictureDialog : public CommonDialog2 {
public:
    static constexpr int32_t TEX_WIDTH = 256, TEX_HEIGHT = 256;

    Order SetDepth(Order depth = 0) override;
    void Show(float time, ViewAnimeType animeType = ViewAnimeType::LEFT_IN_OUT_EASE_BACK) override;
    void Hide(float time, ViewAnimeType animeType = ViewAnimeType::RIGHT_IN_OUT_EASE_BACK) override;
    void SetTexture(std::shared_ptr<const Texture> tex);

protected:
    using CommonDialog2::Init;
    void InitPicture(int32_t width, int32_t height, Vec3 picturePos, Vec3 labelPos);

    Ref<TextureWidget> m_texCaputure;
    Ref<CommonLabel> m_labelMsg;
    Ref<CommonButton2> m_buttonOk, m_buttonCancel;
};

class CreateAvatarComplateConfirmDialog : public CreateAvatarPictureDialog {
public:
    static constexpr std::string_view LABEL_MSG_OK = "このアバターでよろしいでしょうか。";
    using CreateAvatarPictureDialog::Init;
    void Init(Action<> onOk, Action<> onCancel);
};

// A photo without a face can't be taken: there is only the way back.
class CreateAvatarCaptureConfirmDialog : public CreateAvatarPictureDialog {
public:
    static constexpr std::string_view LABEL_MSG_FACE_OK =
        "この顔でよろしいでしょうか。\n※変更は1日1回までになります。";
    static constexpr std::string_view LABEL_MSG_FACE_NG =
        "顔が判定できませんでした。\n\n眼鏡やマスクをつけていると\n認識されない場合があります。";

    using CreateAvatarPictureDialog::Init;
    void Init(Action<> onOk, Action<> onCancel, Action<> onConfirm);
    void SetTexture(std::shared_ptr<const Texture> tex2d, bool faceOk, std::string_view otherMsg = {});

private:
    Ref<CommonButton2> m_buttonConfirm;
};

}  // namespace game
