// Presses the buttons of a name, wherever they lie, for pages and benchmarks that show what comes then.
#pragma once
#include <string_view>

#include "engine/kernel/Scene.h"
#include "game/ui/CommonButtonBase.h"
#include "game/ui/UIScreenTapObject.h"

namespace gallery {

inline void Press(std::string_view name) {
    const auto each = [&]<class Button>(void (*press)(Button&)) {
        for (engine::GameObject* root : engine::Scenes::Roots())
            for (Button* button : root->GetComponentsBelow<Button>())
                if (button->gameObject().Name() == name && button->gameObject().IsActive()) press(*button);
    };
    each(+[](game::UIScreenTapObject& area) { area.OnClickAction(nullptr); });
    each(+[](game::CommonButtonBase& button) { button.OnButtonClick(); });
}

}  // namespace gallery
