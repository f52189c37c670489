// The player's own card over his friends: himself, his number, and the ways to new friends.
#pragma once
#include "game/ui/CommonButton3.h"
#include "game/ui/Kigurumi.h"

namespace game {

class SelfInfo : public Component {
public:
    void Init(Action<> onInvite, Action<> onSearch, Action<> onClickKigurumi);
    void SetHitEnable(bool enabled);
    Order SetDepth(Order depth = 0) {
        return SetDepths(depth, m_spBg, m_spBgFront, m_labelName, m_labelId, m_buttonInvite, m_buttonSearch);
    }
    Order SetSortingOrder(Order sortingOrder);  // of the figure; gives the next free one

private:
    CommonButton3::Ver2* CreateButton(std::string_view text, Vec3 pos, float angle, Action<> onClick);

    Ref<Kigurumi> m_kigurumi;
    Ref<CommonSprite> m_spBg, m_spBgFront;
    Ref<CommonLabel> m_labelName, m_labelId;
    Ref<CommonButton3::Ver2> m_buttonInvite, m_buttonSearch;
};

}  // namespace game
