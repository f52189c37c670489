// Which clip plays when: layers with one state each at a time, and the changes between states.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/figure/AnimationClip.h"

namespace engine {

struct StateCondition {
    enum class Test : uint8_t { ON, OFF, EQUAL, LESS, MORE };
    std::string parameter;
    Test test = Test::ON;
    int number = 0;
};

struct StateChange {
    int to = 0;
    std::vector<StateCondition> when;
    float at = -1.0f;  // from this normalised time on; below 0: from the start
    float fade = 0.0f;
};

struct AnimationState {
    std::string name, tag;
    std::shared_ptr<const AnimationClip> clip;
    float speed = 1.0f;
    std::vector<StateChange> next;
};

struct AnimationLayer {
    std::string name;
    float weight = 1.0f;
    int start = 0;
    std::vector<AnimationState> states;  // at least one
    std::vector<StateChange> any;

    int Find(std::string_view state) const;  // -1 when there is none
};

struct StateMachine {
    std::vector<AnimationLayer> layers;
    std::string atlas;  // of the sprites that clips name
};

}  // namespace engine
