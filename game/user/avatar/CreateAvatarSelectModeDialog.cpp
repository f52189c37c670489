/*
 * Offers two large picture buttons, one for a photo and one for an avatar, and passes each tap to
 * the action given to Init. The buttons are made through CreateButton, which also registers them
 * with the dialog under their keys. Once SetCantsUseCam has run, its flag also decides the camera
 * button's state at the end of each later Show.
 */
#include "game/user/avatar/CreateAvatarSelectModeDialog.h"

#include "game/core/Assets.h"

namespace game {
namespace {

constexpr float BUTTON_SCALE = 0.75f;

}  // namespace

void CreateAvatarSelectModeDialog::SelectButton::Init(float buttonScale) {
    CommonButtonBase::Init();
    m_scale = buttonScale;
    transform().SetLocalScale(Scale(m_scale));
    SetPressAction(Bind(this, [this] {
        // A release tween still running would go on changing the scale, so it is cleared before
        // the button grows to 0.75 * 1.05 = 0.7875.
        Util::ClearMyTween(&gameObject());
        transform().SetLocalScale(Scale(m_scale * 1.05f));
    }));
}

void CreateAvatarSelectModeDialog::SelectButton::OnButtonRelease(GameObject* go) {
    // Returns to m_scale, not to 1, because the button rests at a reduced size.
    MyTween::Add(&gameObject(), 0.03f)->Scale(Scale(m_scale), &MyTween::EaseExpoOut);
}

void CreateAvatarSelectModeDialog::SelectButton::SetCaption(std::string_view text) {
    SetText(text, 32, 0.0f, 0.0f);
    SetTextParam(CommonLabel::ParamType::POS, Vec3{0, -128});
}

void CreateAvatarSelectModeDialog::SelectButton::SetGray(bool grayFlg) {
    CommonButtonBase::SetGray(grayFlg);
    SetTextParam(CommonLabel::ParamType::EFFECT_OUT_LINE_COLOR, Color{0.8f, 0.8f, 0.8f});
}

void CreateAvatarSelectModeDialog::Init(Action<> onSelectCam, Action<> onSelectAva) {
    CommonDialog2::Init(true);
    SetSize(720, 640);
    GetLabel(DEFAULT_MSG_LABEL_KEY)
        ->SetParam({{CommonLabel::ParamType::SIZE, 38},
                    {CommonLabel::ParamType::POS, Vec3{0, 150}},
                    {CommonLabel::ParamType::SPACING_Y, 0},
                    {CommonLabel::ParamType::TEXT, "顔(分身)をつくってください"}});
    m_buttonCam = CreateButton("cam", "icon_kaodeko", "写真でつくる", {-140, -55}, std::move(onSelectCam));
    m_buttonAva = CreateButton("ava", "icon_avater", "アバターにする", {140, -55}, std::move(onSelectAva));
}

CreateAvatarSelectModeDialog::SelectButton* CreateAvatarSelectModeDialog::CreateButton(
    std::string_view key, std::string_view picture, std::string_view caption, Vec3 pos, Action<> onClick) {
    auto* button = CommonButtonBase::CreateObject<SelectButton>(&gameObject());
    button->gameObject().SetName("SelectButton " + std::string(key));
    button->Init(BUTTON_SCALE);
    button->SetBgAtlas(Assets::LoadResAtlas("AtlasCreateAvatar"), picture);
    button->SetCaption(caption);
    button->SetClickAction(std::move(onClick));
    button->transform().SetLocalPosition(pos);
    AddButton(std::string(key), button);
    return button;
}

void CreateAvatarSelectModeDialog::SetHitEnable(bool enable) {
    m_buttonCam->SetClickActionEnable(enable);
    m_buttonAva->SetClickActionEnable(enable);
}

void CreateAvatarSelectModeDialog::SetCantsUseCam() {
    // Repeated calls change nothing, and no method here clears the flag.
    if (m_cameraCantUse) return;
    m_cameraCantUse = true;
    m_buttonCam->SetClickActionEnable(false);
    m_buttonCam->SetGray(true);
    m_buttonCam->SetCaption("カメラが使えない");  // no tap will say so
}

void CreateAvatarSelectModeDialog::Show(float time, ViewAnimeType animeType) {
    // The flag is read when the dialog has finished appearing, not now, so a camera reported
    // unusable during the animation still ends with its button off.
    onShowEnd = Bind(this, [this] { m_buttonCam->SetClickActionEnable(!m_cameraCantUse); });
    CommonDialog2::Show(time, animeType);
}

}  // namespace game
