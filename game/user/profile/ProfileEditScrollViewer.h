// What others see of the player, as a list: his name, title and answers. It changes nothing itself.
#pragma once
#include <vector>

#include "game/ui/BaseScrollOnlyViewer.h"
#include "game/user/profile/ProfileEditScrollContainer.h"

namespace game {

class ProfileEditScrollViewer : public BaseScrollOnlyViewer {
public:
    using QuestionId = ServerQuestionMstData::QuestionData::ID;
    static constexpr int32_t WIDTH = 720;

    using BaseScrollOnlyViewer::Init;
    void Init(Order scrollPanelDepth, Action<std::string> onChangeName, Action<> onChangeTwoName,
              Action<QuestionId> onQuestionSelect, int32_t _height, int32_t addHeight);
    void UpdateData();
    void SetHitEnable(bool enabled);
    using BaseScrollOnlyViewer::SetGridSize;
    void SetGridSize() override { SetGridSize(680, 120); }
    ProfileEditScrollContainer::InputNameContainer* NameRow() const { return m_nameRow.get(); }

private:
    Ref<ProfileEditScrollContainer::InputNameContainer> m_nameRow;
    std::vector<Ref<ProfileEditScrollContainer>> m_containers;
};

}  // namespace game
