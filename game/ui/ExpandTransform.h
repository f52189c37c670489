// Makes the widget of its object as large as the visible area.
#pragma once
#include "engine/widget/Widget.h"
#include "game/scene/BaseSceneController.h"

namespace game {

class ExpandTransform : public Component {
protected:
    void OnStarted() override {
        if (auto* widget = GetComponent<Widget>())
            widget->SetSize(BaseSceneController::ViewWidth(), BaseSceneController::ViewHeight());
    }
};

}  // namespace game
