// Fingers on the glass; the mouse is one of them. The snapshot of a step: "went down" and "went up" are each
// seen by exactly one step: a tap within one step goes up in the next.
#pragma once
#include <string>
#include <vector>

#include "engine/base/Vector.h"

namespace engine {

enum class TouchPhase { BEGAN, MOVED, STATIONARY, ENDED, CANCELLED };

struct Touch {
    int id = 0;
    TouchPhase phase = TouchPhase::STATIONARY;
    Vec2 position;  // screen pixels from the lower left corner
    Vec2 delta;     // since the last step
};

class Touches {
public:
    static const std::vector<Touch>& All();  // in the order in which they began
    // The primary pointer, which also has a position without a touch.
    static bool WentDown();
    static bool IsHeld();
    static bool WentUp();
    static Vec2 Position();
    static float Wheel();  // notches that the mouse's wheel has turned; away from the player counts up
};

// Text that arrived from the keyboard or the input method in this step.
struct TextInput {
    std::string committed;
    std::string composing;  // not final; neither counts nor submits
    int composingCursor = 0;
    std::vector<int> keys;  // TextKey values, in order
};
enum class TextKey { BACKSPACE = 1, DELETE_, LEFT, RIGHT, HOME, END, ENTER, ESCAPE, BACK, TAB };
const TextInput& TypedText();

}  // namespace engine
