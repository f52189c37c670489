// The root of a screen's widgets. It scales what is below it so that the design screen of 750 x 1334 is
// always wholly visible and an orthographic camera of size 1 shows it all: below it, one unit is one design
// pixel.
#pragma once
#include "engine/draw/Camera.h"

namespace engine {

class UIRoot : public ViewRoot {
public:
    static constexpr int DESIGN_WIDTH = 750;
    static constexpr int DESIGN_HEIGHT = 1334;
    static constexpr Vec2 DESIGN{DESIGN_WIDTH, DESIGN_HEIGHT};

    // The visible area in design pixels; at least the design size.
    int ActiveWidth() const;
    int ActiveHeight() const;

    void Fit();  // to the window, as in every step; for those who need the scale before the first

protected:
    void OnCreated() override;
    void OnFrame() override;
};

}  // namespace engine
