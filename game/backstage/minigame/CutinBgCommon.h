// Streaks that rush over a cut-in's background for ever.
#pragma once
#include <vector>

#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace game {

class CutinBgCommon : public Component {
public:
    void Clear();

    Ref<GameObject> obj_Bg;          // streaks appear as high as its sprite; without one there are none
    Ref<GameObject> obj_Streamline;  // one streak, copied
    float scrollSpeed = 100.0f;      // a second; below 0 to the left
    float vanishBorder = 2000.0f;    // beyond this x, on either side, they are gone
    float generateInterval = 0.01f;

    void Members(MemberTable& table) const override;

protected:
    void OnFrame() override;

private:
    double _generateTime = 0.0;  // of the last one
    std::vector<Ref<GameObject>> _objects;
};

}  // namespace game
