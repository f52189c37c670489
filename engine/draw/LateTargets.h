// Cameras draw into textures in every step, but often the next step's picture replaces the last one before
// any frame has shown it. So their lists wait here until a picture is needed; a late display draws the last
// ones.
#pragma once
#include <vector>

#include "engine/draw/DrawList.h"

namespace engine {

class LateTargets {
public:
    // Keeps a copy and drops what it replaces. False: the list can't wait, and those that do must be drawn
    // first.
    bool Keep(const DrawList& list);
    std::vector<DrawList> Take();  // all that wait, older ones first

private:
    std::vector<DrawList> m_lists;
};

}  // namespace engine
