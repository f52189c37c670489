/*
 * Builds a dialog with three icon buttons, each of which reports its share type, and two text
 * buttons, one to go on and one to hide or show the face. Init makes the buttons and registers
 * them with the base dialog under fixed keys. The callbacks it is given do the work. SetPrivate
 * only swaps a caption, and it needs Init first, because Init makes that button.
 */
#include "game/backstage/check/CheckChickenShareDialog.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;

// The caption names what the next tap does, not the present state: a hidden face offers to show
// it.
constexpr std::string_view BUTTON_TEXT_PRIVATE = "顔を隠す", BUTTON_TEXT_NO_PRIVATE = "顔を見せる";

struct IconRow {
    CheckChickenShareDialog::ShareType type;
    std::string_view key, picture;
    Vec3 pos;
};
constexpr IconRow ICONS[] = {
    {CheckChickenShareDialog::ShareType::TWITTER, "call", "icon_twitter", {-200, 100}},
    {CheckChickenShareDialog::ShareType::LINE, "message", "icon_line", {0, 100}},
    {CheckChickenShareDialog::ShareType::MAIL, "mail", "icon_mail", {200, 100}},
};

}  // namespace

void CheckChickenShareDialog::Init(Action<ShareType> onShare, Action<> onPrivate, Action<> onNext) {
    CommonDialog::Init();
    SetSize(700, 450);
    for (const IconRow& row : ICONS) {
        auto* button = CommonButtonBase::CreateObject<CommonButtonBase>(&gameObject());
        button->Init();
        button->SetBgImage(row.picture);
        // Each of the three buttons needs its own copy of onShare, so it can't be moved into the
        // lambda as the text buttons do with theirs.
        button->SetClickAction(Bind(this, [onShare, type = row.type] { onShare(type); }));
        button->transform().SetLocalPosition(row.pos);
        AddButton(std::string(row.key), button);
    }
    auto textButton = [this](std::string key, std::string_view text, Vec3 pos, Action<> onClick) {
        auto* button = CommonButtonBase::CreateObject<CommonButton>(&gameObject());
        button->Init();
        button->SetText(text, 32, 0, 0);
        button->SetClickAction(std::move(onClick));
        button->transform().SetLocalPosition(pos);
        AddButton(key, button);
        return button;
    };
    textButton("next", "次へ", {-150, -140}, std::move(onNext));
    // The button starts with the caption for a visible face and is kept so that SetPrivate can
    // change it.
    m_buttonPrivate = textButton("private", BUTTON_TEXT_PRIVATE, {150, -140}, std::move(onPrivate));
    GetLabel(DEFAULT_MSG_LABEL_KEY)
        ->SetParam({{ParamType::POS, Vec3{0, -25}},
                    {ParamType::SIZE, 32},
                    {ParamType::WIDTH, 448},
                    {ParamType::HEIGHT, 70},
                    {ParamType::EFFECT_STYLE, CommonLabel::Effect::OUTLINE_8},
                    {ParamType::EFFECT_OUT_LINE_COLOR, Color()},
                    {ParamType::EFFECT_DISTANCE, Vec2{3, 3}}});
    SetMessage("あなたの本性を\nみんなに見せてやりましょう！");
    SetDepth(0);
}

void CheckChickenShareDialog::SetPrivate(bool flgPrivate) {
    m_buttonPrivate->SetText(flgPrivate ? BUTTON_TEXT_NO_PRIVATE : BUTTON_TEXT_PRIVATE, 32, 0, 0);
}

// The dialog's own click action is emptied after the base's Show, so that nothing the base sets
// there stays.
void CheckChickenShareDialog::Show(float time, ViewAnimeType animeType) {
    CommonDialog::Show(time, animeType);
    SetClickAction({});
}

}  // namespace game
