// The player's profile as one flow that any scene can show: the list of name, title and answers, the dialogs
// that change them, and what is sent to the server. It speaks through its host's dialogs, and brings a large
// monitor unless the host lends one.
//
//     m_profile = Util::CreateObject<ProfileMode>(&panelDefault->gameObject(), "Profile");
//     m_profile->Init({m_dialogs});
//     depth = m_profile->SetDepth(depth);
//     dialogDepth = m_profile->SetDepthDialog(dialogDepth);
//     order = m_profile->SetMonitorSortingOrder(order);
//     systemOrder = m_profile->SetSortingOrder(systemOrder);
//     m_profile->OnShowProfile(Bind(this, &Scene::OnProfileClosed));  // its back button closes it
#pragma once
#include <string>

#include "game/master/ServerQuestionMstData.h"
#include "game/record/UserDataManager.h"
#include "game/scene/SceneDialogs.h"
#include "game/user/profile/ProfileEditUserNameDialog.h"

namespace game {

class MenuCommonBackButton;
class ProfileEditQuestionDialog;
class ProfileEditScrollViewer;
class ProfileEditTwoNameDialog;
class ProfileMonitor;

struct ProfileHost {
    Ref<SceneDialogs> dialogs;

    // In a monitor that the host lends the list comes in from the right.
    Ref<UIPanel> panelList;
    Ref<MenuCommonBackButton> buttonBack;  // leads out of the profile until the host says otherwise
    int32_t bunnerHeight = 0;              // what an advertisement takes away at the top
};

class ProfileMode : public Component {
public:
    void Init(ProfileHost host);
    Order SetDepth(Order depth = 0);                // each gives the next free one
    Order SetDepthDialog(Order depth = 0);          // on the host's system panel
    Order SetMonitorSortingOrder(Order order = 0);  // of the page
    Order SetSortingOrder(Order order = 0);         // of the lists in the dialogs

    void OnShowProfile(Action<> onClose);  // after it has been sent and has left the screen
    void SetHitEnable(bool enabled);

private:
    using UserData = UserDataManager::UserData;
    using QuestionId = ServerQuestionMstData::QuestionData::ID;
    using NameType = ProfileEditUserNameDialog::Type;

    void SetListEnable(bool enabled);  // the list and the way back
    void SetNameInputEnable(bool enabled);
    Routine ShowList(bool reverse);  // from the right; reversed, from the left

    void OnChangeName();
    Routine ShowChangeNameConfirmPrev();
    void OnNameWarningRead();
    void CheckName();
    Routine HideEditName();
    Routine ConnectChangeName(std::string newName);

    void OnChangeTwoName();
    Routine ShowEditTwoName();
    Routine HideEditTwoName(bool reverse);
    void OnTwoNameDecided(int32_t left, int32_t right);

    void OnChangeAnswer(QuestionId question);
    Routine HideEditQuestion();
    void OnAnswerDecided();

    Routine _OnHideProfile();
    Routine SendProfileData2Server();
    void UndoUnsent();

    ProfileHost m_host;
    // Not in a lent monitor:
    Ref<UIPanel> panelScreen;
    Ref<Widget> widgetScreen;  // keeps touches from what lies behind
    Ref<ProfileMonitor> m_monitor;

    Ref<ProfileEditScrollViewer> m_viewer;
    Ref<MenuCommonBackButton> m_buttonBack;
    Ref<ProfileEditUserNameDialog> m_dialogUserName;
    Ref<ProfileEditTwoNameDialog> m_dialogTwoName;
    Ref<ProfileEditQuestionDialog> m_dialogQuestion;
    Action<> m_onClose;
    RoutineHandle m_error;                     // until it is read, nothing behind can be touched
    std::shared_ptr<UserData> m_prevUserData;  // as the server knows it
};

}  // namespace game
