// Lines that fly past the camera while the car accelerates. They are kept and used again.
#pragma once
#include <vector>

#include "engine/widget/UIBasicSprite.h"
#include "game/Game.h"

namespace game::chickenrace {

class StreamLine {
public:
    static constexpr float GENERATE_RADIUS = 300.0f;

    void Init(GameObject& parent, SpriteWidget& resource);  // every line is a copy of this one
    void Exec(float startZ);                                // a frame; new lines begin there
    void Generate(float startZ);

    float density = 0.0f;  // new ones a frame
    float speedRatio = 1.0f;

private:
    struct LineStat {
        bool active = false;
        Ref<SpriteWidget> sprite;
        float counter = 0.0f;  // seconds since it began
    };
    Ref<GameObject> _parent;
    Ref<SpriteWidget> _resourceObj;
    float _generateInterval = 1.0f;
    std::vector<LineStat> _stats;
};

}  // namespace game::chickenrace
