// The profile's page: a large monitor with the list, and the way back.
#pragma once
#include "game/scene/UISceneFrameMonitor.h"
#include "game/user/profile/ProfileEditScrollViewer.h"

namespace game {

class MenuCommonBackButton;

class ProfileMonitor : public UISceneFrameMonitor {
public:
    using UISceneFrameMonitor::Init;
    void Init(Action<> onClickBack, Action<std::string> onChangeUserName, Action<> onChangeTwoName,
              Action<ProfileEditScrollViewer::QuestionId> onQuestionSelect);
    Order SetDepth(Order depth = 0) override;
    Order SetSortingOrderOnSpace(Order order = 0) override;

    Routine Show(float time);  // start both on another object: they switch this one
    Routine Hide(float time);
    ProfileEditScrollViewer* ScrollView() const { return m_viewer.get(); }
    MenuCommonBackButton* ButtonBack() const { return m_buttonBack.get(); }

private:
    Vec3 ParkedPos() const;

    Ref<ProfileEditScrollViewer> m_viewer;
    Ref<MenuCommonBackButton> m_buttonBack;
};

}  // namespace game
