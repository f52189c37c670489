// For a widget that was built to cover the view: it goes on doing so when the window changes its shape.
#pragma once
#include "engine/base/Numbers.h"
#include "engine/widget/Widget.h"
#include "game/core/ViewArea.h"

namespace game {

class CoversView : public Component {
protected:
    void OnFrame() override {
        const Vec2 view = View();
        if (view == m_view) return;
        auto* widget = GetComponent<Widget>();
        const float width = static_cast<float>(widget->Width()) * view.x / m_view.x;
        const float height = static_cast<float>(widget->Height()) * view.y / m_view.y;
        widget->SetSize(RoundToInt(width), RoundToInt(height));
        m_view = view;
    }

private:
    static Vec2 View() {
        return {static_cast<float>(ViewArea::ViewWidth()), static_cast<float>(ViewArea::ViewHeight())};
    }
    Vec2 m_view = View();  // for which the widget has its size
};

}  // namespace game
