// Red lines round the part of the screen that nothing covers, over every scene. Development builds only.
#pragma once
#include <vector>

#include "engine/base/Enum.h"
#include "engine/draw/Order.h"
#include "game/ui/UIRootSystem.h"

namespace engine {
class LineRenderer;
}

namespace game {

class DebugSafeAriaViewer : public SystemComponent<DebugSafeAriaViewer> {
public:
    ENUM(PosType, LEFT = 0, RIGHT = 1, TOP = 2, BOTTOM = 3);

    static constexpr std::string_view OBJECT_NAME = "DebugSafeAriaViewer";
    Order SetSortingOrder(Order order = 0);  // gives it back

private:
    void OnMade() override;
    std::vector<Ref<LineRenderer>> m_lineRenderers;  // by PosType
};

}  // namespace game
