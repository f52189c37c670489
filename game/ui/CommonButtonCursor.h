// The arrow that turns pages; smaller while it is pressed.
#pragma once
#include "game/ui/CommonButtonBase.h"

namespace game {

class CommonButtonCursor : public CommonButtonBase {
public:
    using CommonButtonBase::Init;
    void Init() override;
    void OnButtonRelease(GameObject* go) override;
};

}  // namespace game
