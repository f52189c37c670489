// One of several buttons over a list, each of which shows another. The one whose list is up has the bright
// colours.
#pragma once
#include "game/ui/CommonButton3.h"

namespace game {

class TabButton : public CommonButton3::Ver2 {
public:
    void SetSwitchButton(bool on) {
        m_on = on;
        SetGray(!on);
    }
    bool IsOn() const { return m_on; }
    void OnButtonRelease(GameObject* go) override {
        Ver2::OnButtonRelease(go);
        SetColor(!m_on);
    }

private:
    bool m_on = false;
};

}  // namespace game
