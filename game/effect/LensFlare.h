// Light that strays in a lens: a glow at the source, and ghosts on the line through the picture's middle.
#pragma once
#include <vector>

#include "engine/draw/SpriteRenderer.h"
#include "game/Game.h"

namespace game {

// On the root of the flare's parts. Parts named "ghost" lie opposite the source, each farther than the last.
class LensFlare : public Component {
public:
    float brightness = 1.0f;  // 0 is dark

    void Members(MemberTable& table) const override;

protected:
    void OnLateFrame() override;

private:
    struct Part {
        Ref<SpriteRenderer> renderer;
        float alpha;
        float way;  // towards the middle: 1 is there, 2 as far beyond; 0 stays at the source
    };
    void FindParts();
    std::vector<Part> m_parts;
};

}  // namespace game
