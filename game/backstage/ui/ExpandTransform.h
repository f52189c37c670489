// Makes the widget of its object as large as the visible area.
#pragma once
#include "engine/widget/Widget.h"
#include "game/core/ViewArea.h"

namespace game {

class ExpandTransform : public Component {
protected:
    void OnStarted() override {
        if (auto* widget = GetComponent<Widget>())
            widget->SetSize(ViewArea::ViewWidth(), ViewArea::ViewHeight());
    }
};

}  // namespace game
