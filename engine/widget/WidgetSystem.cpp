/*
 * Keeps the list of widgets that are switched on and links each to its panel and to the widget
 * above it. Adding and removing set m_changed, and Refresh() then makes the links anew; callers
 * run it before they follow them. A widget's m_panel and the panel's m_widgets mirror each other,
 * so both have to change together.
 */
#include "engine/widget/WidgetSystem.h"

#include <algorithm>

#include "engine/widget/UIPanel.h"
#include "engine/widget/Widget.h"

namespace engine {

void WidgetSystem::Add(Widget& widget) {
    if (widget.m_listed) return;
    widget.m_listed = true;
    // Given once, so a widget switched off and on again keeps its place among equal depths.
    if (widget.m_age == 0) widget.m_age = m_nextAge++;
    m_widgets.push_back(&widget);
    m_changed = true;
}

void WidgetSystem::Remove(Widget& widget) {
    if (!widget.m_listed) return;
    widget.m_listed = false;
    m_widgets.erase(std::find(m_widgets.begin(), m_widgets.end(), &widget));
    if (widget.m_panel) {
        std::vector<Widget*>& shown = widget.m_panel->m_widgets;
        // Must be found: m_panel is set only while the panel lists the widget.
        shown.erase(std::find(shown.begin(), shown.end(), &widget));
        widget.m_panel->MarkChanged();
        widget.m_panel = nullptr;
    }
    widget.m_above = nullptr;
    m_changed = true;
}

void WidgetSystem::Add(UIPanel& panel) { m_changed = true; }

void WidgetSystem::Remove(UIPanel& panel) {
    // Otherwise Refresh() would later reach for a panel that may be gone.
    for (Widget* widget : panel.m_widgets) widget->m_panel = nullptr;
    panel.m_widgets.clear();
    m_changed = true;
}

void WidgetSystem::MarkAllChanged() {
    for (Widget* widget : m_widgets) widget->MarkChanged();
}

void WidgetSystem::Refresh() {
    uint64_t version = GameObject::TreeVersion();
    if (!m_changed && version == m_treeVersion) return;
    m_changed = false;
    m_treeVersion = version;
    m_places.clear();
    for (Widget* widget : m_widgets) {
        GameObject& object = widget->gameObject();
        // From the parent, since a search from the object itself would find this widget.
        widget->m_above = object.Parent() ? PlaceOf(*object.Parent()).widget : nullptr;
        UIPanel* panel = object.IsShown() ? PlaceOf(object).panel : nullptr;
        if (panel == widget->m_panel) continue;
        if (widget->m_panel) {
            std::erase(widget->m_panel->m_widgets, widget);
            widget->m_panel->MarkChanged();
        }
        widget->m_panel = panel;
        if (!panel) continue;
        panel->m_widgets.push_back(widget);
        panel->m_unsorted = true;
        panel->MarkChanged();
    }
}

// The nearest panel and widget at or above an object; each object is looked at once a refresh.
WidgetSystem::Place WidgetSystem::PlaceOf(GameObject& object) {
    auto known = m_places.find(&object);
    if (known != m_places.end()) return known->second;
    Place place;
    for (Component* component : object.Components()) {
        if (!place.widget) place.widget = dynamic_cast<Widget*>(component);
        if (!place.panel) place.panel = dynamic_cast<UIPanel*>(component);
    }
    // The search then goes on above for a panel, whereas a widget that is switched off still
    // counts as the one above.
    if (place.panel && !place.panel->IsEnabled()) place.panel = nullptr;
    if (object.Parent() && (!place.panel || !place.widget)) {
        Place above = PlaceOf(*object.Parent());
        if (!place.panel) place.panel = above.panel;
        if (!place.widget) place.widget = above.widget;
    }
    return m_places[&object] = place;
}

}  // namespace engine
