// Sheep on the meadow. Their wool stands up with the heroine's hair, and they live through what she does.
#pragma once
#include <array>
#include <string_view>

#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace game::biribiricharge {

class Flock : public Component {
public:
    static Flock* Create(GameObject& stage);

    void Reset();
    void SetCharge(float part);
    void Ask(std::string_view request);  // "cheer", "singed" or "fever"

private:
    std::array<Ref<GameObject>, 3> m_sheep;
};

}  // namespace game::biribiricharge
