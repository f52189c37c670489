// A meadow under a blue sky, where good fights evil every Saturday. While she charges, the sky clouds over.
#pragma once
#include <vector>

#include "game/ui/CommonSprite.h"

namespace game::biribiricharge {

class Landscape : public Component {
public:
    void Build(Vec2 screen, float top);
    void ChangeSky(bool cloudy, bool immediately);

    Ref<CommonSprite> bossShadow;

protected:
    void OnFrame() override;  // the clouds drift

private:
    struct Cloud {
        Ref<CommonSprite> picture;
        float time, part;  // seconds from edge to edge, and how much of the way is over
    };
    void Shade(CommonSprite& sprite, float alpha, bool show, bool immediately);

    std::vector<Cloud> cloud;
    Ref<CommonSprite> sky2, filter_cloudy;
};

}  // namespace game::biribiricharge
