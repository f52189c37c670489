/*
 * Collects requests for puffs and turns them into copies of a pattern once a frame. Generate only
 * queues; Exec creates the puffs, steps the living ones, new ones included, and drops those that
 * are over. Switching active off throws away waiting requests and ends the living puffs in the
 * next Exec.
 */
#include "game/minigame/framework/effects/SmorkManager.h"

#include <algorithm>

#include "engine/kernel/GameObject.h"
#include "game/minigame/framework/effects/Effect_Smork.h"

namespace game {

SmorkManager::SmorkManager(Effect_Smork& resource) : _resource(&resource) {}

void SmorkManager::Generate(const RequestStat& stat, bool limit) {
    // Looks only at requests still waiting, and only at their place: the parent isn't compared,
    // and a request made without limit counts too.
    if (limit && std::ranges::find(_requests, stat.startPos, &RequestStat::startPos) != _requests.end())
        return;
    _requests.push_back(stat);
}

void SmorkManager::Exec() {
    // The queue is emptied before the loop, so a request that arrives during it waits for the next
    // Exec and doesn't disturb the iteration.
    for (const RequestStat& stat : std::exchange(_requests, {})) {
        if (!active || !stat.parent) continue;
        auto* puff = _resource->gameObject().Clone(stat.parent.get())->GetComponent<Effect_Smork>();
        puff->startScale = stat.startScale;
        puff->scaleupRate = stat.scaleupRate;
        puff->alphaRate = stat.alphaRate;
        puff->rotationSpeed = 0.0f;
        // The last argument keeps the puff from stepping itself, as the loop below does it.
        puff->Generate(stat.startPos, stat.startAccel.xy(), stat.parent.get(), false);
        _activeSmokes.push_back(puff);
    }
    for (const Ref<Effect_Smork>& puff : _activeSmokes) {
        if (!puff) continue;
        // A life starts at 1, so a step of 1 ends any puff at once.
        if (!active) puff->alphaRate = 1.0f;
        puff->Exec();
    }
    // The empty references are puffs that went away by other means than their own end.
    std::erase_if(_activeSmokes, [](const Ref<Effect_Smork>& puff) { return !puff || !puff->active; });
}

}  // namespace game
