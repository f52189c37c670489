// The round button in the lobbies of friends that shows the room's settings.
#pragma once
#include "game/ui/CommonButtonBase.h"

namespace game {

class UIUneUneShadow;

class MatchingInfoButton : public CommonButtonBase {
public:
    using CommonButtonBase::Init;
    void Init() override;
    Order SetDepth(Order depth = 0) override;
    void OnButtonRelease(GameObject* go) override;  // springs back

private:
    Ref<UIUneUneShadow> m_shadow;
    Ref<CommonSprite> m_spI, m_spText;
};

}  // namespace game
