// "Duel!", in six letters that are slammed onto the screen when the run that counts begins.
#pragma once
#include <array>

#include "engine/kernel/Component.h"
#include "game/minigame/framework/toolbox/Pictures.h"

namespace game::tyorocar {

class StartTxt : public Component {
public:
    static StartTxt* Create(GameObject& parent, Pictures& pictures);
    Routine Show();  // it goes by itself
    void Hide();

private:
    std::array<Ref<CommonLabel>, 6> m_letters;
};

}  // namespace game::tyorocar
