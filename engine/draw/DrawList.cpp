/*
 * Counts and names what a list holds, pass by pass, from its plain data alone.
 */
#include "engine/draw/DrawList.h"

#include "engine/draw/Renderer.h"
#include "engine/kernel/GameObject.h"

namespace engine {

int DrawList::CallCount() const {
    int count = 0;
    for (const DrawPass& pass : passes) count += static_cast<int>(pass.batches.size());
    return count;
}

// An empty camera name takes all passes. An object comes once for each pass that draws it.
std::vector<std::string> DrawList::Names(std::string_view camera) const {
    std::vector<std::string> names;
    for (const DrawPass& pass : passes) {
        if (!camera.empty() && pass.camera != camera) continue;
        for (const Renderer* item : pass.items) names.push_back(item->gameObject().Name());
    }
    return names;
}

}  // namespace engine
