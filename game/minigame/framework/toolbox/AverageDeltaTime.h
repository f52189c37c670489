// The length of a frame, averaged over 60 of them, for motion that must not tremble. Count() every frame;
// until the 60th the average is 0.
#pragma once
#include <cstdint>

#include "engine/kernel/Time.h"
#include "game/Game.h"

namespace game {

class AverageDeltaTime {
public:
    void Count() {
        totalTime += Time::Delta();
        if (++count < fps) return;
        average = totalTime / static_cast<float>(fps);
        CountReset();
    }
    void CountReset() { count = 0, totalTime = 0.0f; }  // the average stays

    int32_t fps = 60;
    float average = 0.0f;

private:
    int32_t count = 0;
    float totalTime = 0.0f;
};

}  // namespace game
