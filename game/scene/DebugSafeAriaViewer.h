// Red lines round the part of the screen that nothing covers, over every scene. Development builds only.
#pragma once
#include <vector>

#include "engine/base/Enum.h"
#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "engine/kernel/PerPhone.h"
#include "game/Game.h"

namespace engine {
class LineRenderer;
}

namespace game {

class DebugSafeAriaViewer : public Component {
public:
    ENUM(PosType, LEFT = 0, RIGHT = 1, TOP = 2, BOTTOM = 3);

    static DebugSafeAriaViewer* instance();  // made at first use; null while the phone ends
    Order SetSortingOrder(Order order = 0);  // gives it back

private:
    void Init();
    static constexpr PerPhone<Ref<DebugSafeAriaViewer>> s_instance;
    std::vector<Ref<LineRenderer>> m_lineRenderers;  // by PosType
};

}  // namespace game
