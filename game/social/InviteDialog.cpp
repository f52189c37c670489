/*
 * Offers three channels for an invitation and reports the chosen one to the owner. A click goes
 * through the virtual OnClickInvite(): the plain dialog only reports it, while FriendInviteDialog
 * first opens the app with a text that its Init() has prepared.
 */
#include "game/social/InviteDialog.h"

#include "engine/base/Text.h"
#include "game/core/ConstantsText.h"
#include "game/record/UserSaveData.h"

namespace game {

namespace {

// Friends would look for the page on theirs.
bool IsOwnMachine(std::string_view url) {
    // The "://" belongs to the search, so that the words count where a host begins and not inside
    // a plain path.
    return url.find("://127.") != std::string_view::npos ||
           url.find("://localhost") != std::string_view::npos;
}

}  // namespace

void InviteDialog::Init(Action<SEND_TYPE> onInvite, Action<> onClose) {
    CommonDialog2::Init(true);
    m_onInvite = std::move(onInvite);
    SetSize(DIALOG_WIDTH, DIALOG_HEIGHT);
    SetMessage("友達を招待しましょう");
    GetLabel(DEFAULT_MSG_LABEL_KEY)->transform().SetLocalPosition({0.0f, 100.0f});
    AddChannel("line", "icon_line", -170.0f, SEND_TYPE::LINE);
    AddChannel("twitter", "icon_twitter", 0.0f, SEND_TYPE::TWITTER);
    AddChannel("mail", "icon_mail", 170.0f, SEND_TYPE::MAIL);
    // Half the difference of the heights puts the button flush with the lower edge of the dialog,
    // and the 30 lifts it off that edge.
    AddTextButton("close", "戻る", {0.0f, -(DIALOG_HEIGHT - CommonButton2::DEFAULT_HEIGHT) / 2.0f + 30.0f},
                  0.0f, std::move(onClose));
    SetDepth(0);
}

void InviteDialog::AddChannel(const std::string& key, std::string_view picture, float x, SEND_TYPE channel) {
    auto* button = CommonButtonBase::CreateObject<CommonButtonBase>(&gameObject());
    button->gameObject().SetName("Button " + key);
    button->Init();
    button->SetBgImage(picture);
    button->SetColliderSize();
    // The button grows to 1.1 at once while it is held and shrinks back within 0.03 seconds. Both
    // handlers are set apart from the click, which alone sends the invitation.
    button->SetPressAction(
        Bind(this, [button = Ref(button)] { button->transform().SetLocalScale(Scale(1.1f)); }));
    button->SetReleaseAction(Bind(
        this, [button = Ref(button)] { MyTween::Add(&button->gameObject(), 0.03f)->Scale(Scale(1.0f)); }));
    button->SetClickAction(Bind(this, [this, channel] { OnClickInvite(channel); }));
    button->transform().SetLocalPosition({x, -20.0f});
    AddButton(key, button);
}

void InviteDialog::FriendInviteDialog::Init(Action<SEND_TYPE> onInvite, Action<> onClose) {
    InviteDialog::Init(std::move(onInvite), std::move(onClose));
    const UserSaveData& user = UserSaveData::instance();
    const std::string page = ConstantsText::CONNECT_URL_DL_PAGE();
    std::string_view format = ConstantsText::FRIEND_INVITE_MAIL_BODY_FORMAT;
    // Cuts the format at its first blank line and keeps one line break: for "A\r\n\r\nB" the
    // search gives 1, and 1 + 2 characters leave "A\r\n".
    if (IsOwnMachine(page)) format = format.substr(0, format.find("\r\n\r\n") + 2);
    m_body = Format(format, user._m_name(), user.m_friendCode(), page);
}

void InviteDialog::FriendInviteDialog::OnClickInvite(SEND_TYPE channel) {
    // The apps take a single text, so the title goes on top of the body. Mail has a field for it
    // and gets the two separately.
    const std::string text = std::string(ConstantsText::FRIEND_INVITE_MAIL_TITLE) + "\n\n" + m_body;
    switch (channel) {
        case SEND_TYPE::LINE: Util::OpenLine(text); break;
        case SEND_TYPE::TWITTER: Util::OpenTwitter(text); break;
        case SEND_TYPE::MAIL: Util::MailTo("", ConstantsText::FRIEND_INVITE_MAIL_TITLE, m_body); break;
    }
    // The base reports the channel to the owner, and does so after the app has been called.
    InviteDialog::OnClickInvite(channel);
}

}  // namespace game
