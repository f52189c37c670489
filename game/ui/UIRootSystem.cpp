/*
 * Builds the widget tree of the system layer once, in OnMade(): a root, below it a panel, and
 * below that a camera whose mask takes in only the system layer. The accessors read the panel made
 * there, so they depend on OnMade() having run. Others hang their objects below that panel.
 */
#include "game/ui/UIRootSystem.h"

#include "engine/draw/Camera.h"
#include "engine/kernel/Phone.h"
#include "engine/widget/TouchEvents.h"
#include "engine/widget/UIPanel.h"
#include "engine/widget/UIRoot.h"
#include "game/core/Constants.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"

namespace game {
namespace {

constexpr Order PANEL_DEPTH = 2001;
constexpr Order PANEL_SORTING_ORDER = 2000;
constexpr float CAMERA_DEPTH = 1001.0f;

}  // namespace

void UIRootSystem::OnMade() {
    m_uiRoot = gameObject().AddComponent<UIRoot>();
    transform().SetLocalPosition(Constants::UIROOT_SYSTEM_POS);
    m_uiPanel = Util::CreateObject<UIPanel>(&gameObject(), "Panel");
    m_uiPanel->SetDepth(PANEL_DEPTH);
    m_uiPanel->SetSortingLayer(ConstantsLayerName::SL_SYSTEM);
    m_uiPanel->SetSortingOrder(PANEL_SORTING_ORDER);
    m_camera = UtilZuzubell::CreateCamera(&m_uiPanel->gameObject(), CAMERA_DEPTH, "Camera",
                                          UtilZuzubell::CreateCameraMask(ConstantsLayerName::L_SYSTEM_ID));
    // Comes last because it passes the layer down to what exists by now, panel and camera
    // included; widgets on another layer would be outside the camera's mask.
    SetLayerSystem(&gameObject(), ConstantsLayerName::L_SYSTEM_ID);
}

GameObject* UIRootSystem::PanelTransform() const { return &m_uiPanel->gameObject(); }

std::string_view UIRootSystem::SortingLayer() const { return m_uiPanel->SortingLayer(); }

void UIRootSystem::SetLayerSystem(GameObject* object, int32_t layer) { Util::SetLayer(object, layer); }

}  // namespace game
