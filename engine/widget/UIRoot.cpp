/*
 * Works out the visible area in design pixels from the window's size and scales the root to it in
 * every frame.
 */
#include "engine/widget/UIRoot.h"

#include "engine/base/Numbers.h"
#include "engine/kernel/GameObject.h"
#include "engine/kernel/Phone.h"

namespace engine {

int UIRoot::ActiveHeight() const {
    const Screen& screen = Phone::Current().GetScreen();
    if (screen.width <= 0 || screen.height <= 0) return DESIGN_HEIGHT;
    // As tall as the design, or taller where the width of 750 asks for it.
    bool narrow = screen.width * DESIGN_HEIGHT < screen.height * DESIGN_WIDTH;
    // 1080 x 2340 is narrow: 750 * 2340 / 1080 gives 1625, while 1000 x 1600 stays at 1334.
    return narrow ? RoundToInt(static_cast<double>(DESIGN_WIDTH * screen.height) / screen.width)
                  : DESIGN_HEIGHT;
}

int UIRoot::ActiveWidth() const {
    const Screen& screen = Phone::Current().GetScreen();
    if (screen.width <= 0 || screen.height <= 0) return DESIGN_WIDTH;
    return RoundToInt(static_cast<double>(ActiveHeight() * screen.width) / screen.height);
}

void UIRoot::OnCreated() { Fit(); }
void UIRoot::OnFrame() { Fit(); }

void UIRoot::Fit() {
    // A camera of size 1 sees 2 units from bottom to top.
    float scale = 2.0f / static_cast<float>(ActiveHeight());
    transform().SetLocalScale(Scale(scale));
}

}  // namespace engine
