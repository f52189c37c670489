/*
 * Keeps a scrolling column of option rows, each found by its id, and hangs new ones at the end of
 * the scroll panel. Adding needs that panel and the scroll view, so Init comes before
 * AddContainer.
 */
#include "game/options/OptionScrollViewer.h"

#include "engine/widget/UIPanel.h"

namespace game {

void OptionScrollViewer::Init(Order scrollPanelDepth, int32_t addHeight) {
    width = DEFAULT_WIDTH;
    height = DEFAULT_HEIGHT + addHeight;
    Init(scrollPanelDepth);
    // With addHeight 200 the list is 1200 high, the bar 1150, and it stands at x = 740 / 2 - 20 =
    // 350.
    m_scrollbar->SetHeight(height - 50);
    m_scrollbar->transform().SetLocalPosition({static_cast<float>(width / 2 - 20), 0.0f});
    SetDepth(0);
}

void OptionScrollViewer::AddContainer(OptionId optionId, OptionScrollBaseContainer* container) {
    if (!container) return;
    if (OptionScrollBaseContainer* former = GetContainer(optionId)) former->gameObject().Destroy();
    m_containers.Erase(optionId);
    GameObject& row = container->gameObject();
    row.SetParent(&m_panelScroll->gameObject(), Keep::LOCAL);
    // The new row is already counted as a child, so of four children it gets index 3, the last.
    row.SetSiblingIndex(m_panelScroll->gameObject().ChildCount() - 1);
    row.transform().SetLocalPosition({});
    row.transform().SetLocalScale({1.0f, 1.0f, 1.0f});
    container->SetScrollView(m_scrollView.get());
    m_containers.Set(optionId, container);
}

void OptionScrollViewer::SetClickActionEnable(bool enabled) {
    for (const auto& [id, container] : m_containers) container->SetHitEnable(enabled);
}

}  // namespace game
