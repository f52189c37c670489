// The board-shaped button of the options and of the profile, where it lies in a list.
#pragma once
#include "game/ui/CommonButtonBase.h"

namespace game {

class OptionButtonBase : public CommonButtonBase {
public:
    using CommonButtonBase::Init;
    void Init(int32_t index);  // neighbours have different boards
    void OnButtonRelease(GameObject* go) override;
};

}  // namespace game
