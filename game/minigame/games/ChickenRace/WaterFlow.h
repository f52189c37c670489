// A stream that shoots out in an arc and falls: tears. It is drawn between neighbouring drops.
#pragma once
#include <vector>

#include "engine/widget/UIBasicSprite.h"
#include "game/Game.h"

namespace game::chickenrace {

class WaterFlow : public Component {
public:
    void Init(GameObject& parent, GameObject& resource);  // every drop is a copy of it, and carries a sprite
    void GenerateStart(Vec3 pos, bool flip);              // flipped: to the left
    void GenerateStop();                                  // takes all drops away

protected:
    void OnFrame() override;

private:
    struct Point {
        Ref<SpriteWidget> sprite;
        Vec3 pos, move;  // a frame
        bool flip;
    };
    void PointGenerate(Vec3 pos, bool flip);

    std::vector<Point> _points;  // the oldest first
    Ref<GameObject> _parent, _resourceObj;
    bool _generate = false;
    Vec3 _generatePos;
    bool _generateFlip = false;
    int32_t _generateInterval = 0;
};

}  // namespace game::chickenrace
