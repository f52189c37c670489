// Asks the player to bring friends into the game, over an app of his choice.
#pragma once
#include "game/ui/CommonDialog2.h"

namespace game {

class InviteDialog : public CommonDialog2 {
public:
    class FriendInviteDialog;

    ENUM(SEND_TYPE, LINE = 0, TWITTER = 1, MAIL = 2);
    static constexpr int32_t DIALOG_WIDTH = 700;
    static constexpr int32_t DIALOG_HEIGHT = 460;

    using CommonDialog2::Init;
    virtual void Init(Action<SEND_TYPE> onInvite, Action<> onClose);
    virtual void OnClickInvite(SEND_TYPE channel) { m_onInvite(channel); }

protected:
    Action<SEND_TYPE> m_onInvite;

private:
    void AddChannel(const std::string& key, std::string_view picture, float x, SEND_TYPE channel);
};

// With the player's name and number, so that his friend finds him.
class InviteDialog::FriendInviteDialog : public InviteDialog {
public:
    void Init(Action<SEND_TYPE> onInvite, Action<> onClose) override;
    void OnClickInvite(SEND_TYPE channel) override;

private:
    std::string m_body;
};

}  // namespace game
