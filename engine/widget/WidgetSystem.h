// Knows which widget belongs to which panel. The toolkit's own files use it, and who ends a game.
#pragma once
#include <unordered_map>
#include <vector>

#include "engine/kernel/Phone.h"

namespace engine {

class GameObject;
class UIPanel;
class Widget;

class WidgetSystem : public Singleton<WidgetSystem> {
public:
    void Add(Widget& widget);
    void Remove(Widget& widget);
    void Add(UIPanel& panel);
    void Remove(UIPanel& panel);
    // After objects were moved in the tree: finds every widget's panel and the widget above it anew.
    void Refresh();
    // All pictures are made again in the next frame: texts leave old pages of glyphs, which then go.
    void MarkAllChanged();
    int rebuilt = 0;  // widgets whose picture was made again, since somebody last set it to 0

private:
    struct Place {
        UIPanel* panel = nullptr;
        Widget* widget = nullptr;
    };
    Place PlaceOf(GameObject& object);

    std::vector<Widget*> m_widgets;
    std::unordered_map<GameObject*, Place> m_places;
    uint64_t m_treeVersion = 0;
    uint64_t m_nextAge = 1;
    bool m_changed = true;
};

}  // namespace engine
