// The friend screen: friends and blocked players, recent opponents, and a search by number. On entry open
// requests are shown one after the other; then every player on a wall opens his card.
//
// Each flow is one routine from the tap to the end of its last message. The pages are touchable only while
// none runs, and its end makes them so again, whatever the server has said.
#pragma once
#include "game/social/FriendOtherInfoScrollDialog.h"
#include "game/social/InviteDialog.h"
#include "game/social/SocialSceneController.h"

namespace game {

class FriendSelfUserDialog;
class FriendTargeteUserDialog;

class FriendController : public SocialSceneController {
public:
    class FriendMonitor;

protected:
    void OnAwake() override;

private:
    using User = FriendOtherInfoScrollDialog::User;

    void CreatePages(int32_t addHeight);
    void CreateDialogs();
    void SetDepthAndOrder();
    void SetHitEnable(bool enable);  // of the page that is up, and the way back

    Routine View();
    Routine FetchRecentPlayers();
    Routine CheckApplied();
    void UpdatePages();

    Routine ShowPage(bool search);
    Routine OnClickFriendPlayer(User user);
    Routine OnClickSelf();
    Routine ConnectSearch(std::string friendCode);
    Routine ShowInviteDialog();

    Routine ShowCard(User user, std::string friendCode);  // until the player has decided
    Routine CompleteProfile(User user);
    Routine ConnectFriend(ConnectType type, User user, std::string friendCode);
    Routine Hold(User user);
    static std::string GetErrorMsg(ResponseCode code, std::string_view friendCode);

    // What the player wants with the card that is open.
    ENUM(Choice, NONE = 0, REQUEST = 1, DELETE_ = 2, HOLD = 3, CLOSE = 4);
    void Choose(Choice choice) { m_choice = choice; }

    Ref<FriendMonitor> m_monitor;
    Ref<FriendOtherInfoScrollDialog::FriendBlockDialog> m_dialogFriendBlock;
    Ref<FriendOtherInfoScrollDialog::SearchDialog> m_dialogSearch;
    Ref<InviteDialog::FriendInviteDialog> m_dialogInvite;
    Ref<FriendTargeteUserDialog> m_dialogTargetUserInfo;
    Ref<FriendSelfUserDialog> m_dialogSelfUserInfo;
    Choice m_choice = Choice::NONE;
    ConnectType m_request = ConnectType::NONE;
};

}  // namespace game
