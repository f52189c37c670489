/*
 * Draws a red rectangle along the edges of the safe area with four separate line renderers. The
 * edges are measured once, in OnMade(), so the lines keep their place if the area changes later.
 */
#include "game/scene/DebugSafeAriaViewer.h"

#include "engine/draw/LineRenderer.h"
#include "engine/kernel/Phone.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/Util.h"
#include "game/scene/BaseSceneController.h"

namespace game {
namespace {

constexpr float LINE_WIDTH = 0.02f;
// A hundred below the largest signed 32-bit value.
constexpr Order SORTING_ORDER = 2147483547;

}  // namespace

void DebugSafeAriaViewer::OnMade() {
    // The widths and heights count as distances from the centre, so left and bottom get a minus.
    float left = -BaseSceneController::SafeAreaLeftWidth(0),
          right = BaseSceneController::SafeAreaRightWidth(0);
    float top = BaseSceneController::SafeAreaTopHeight(0),
          bottom = -BaseSceneController::SafeAreaBottomHeight(0);
    // Must keep the order of PosType, whose values index it: LEFT = 0 takes the first pair, BOTTOM
    // = 3 the last.
    const std::vector<Vec3> lines[] = {{{left, top}, {left, bottom}},
                                       {{right, top}, {right, bottom}},
                                       {{left, top}, {right, top}},
                                       {{left, bottom}, {right, bottom}}};
    auto material = Material::Create("Mobile/Particles/Alpha Blended");
    for (PosType type : EnumValues<PosType>()) {
        auto* line =
            Util::CreateObject<LineRenderer>(&gameObject(), "LineRender_" + std::string(EnumName(type)));
        line->SetMaterial(material);
        line->SetSortingLayer(ConstantsLayerName::SL_SYSTEM);
        line->SetColors({1, 0, 0}, {1, 0, 0});
        line->SetWidthFactor(LINE_WIDTH);
        line->SetPoints(lines[static_cast<std::size_t>(type)]);
        m_lineRenderers.push_back(line);
    }
    UIRootSystem::SetLayerSystem(&gameObject(), ConstantsLayerName::L_SYSTEM_ID);
    // Has to follow the loop, because it walks m_lineRenderers, which is empty before.
    SetSortingOrder(SORTING_ORDER);
}

Order DebugSafeAriaViewer::SetSortingOrder(Order order) {
    for (const auto& line : m_lineRenderers) line->SetSortingOrder(order);
    return order;
}

}  // namespace game
