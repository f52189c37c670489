// What passes behind and before the house as the camera moves: clouds, mountains, meadow and grass.
#pragma once
#include <vector>

#include "game/minigame/games/ZazavuzOredu/Pictures.h"

namespace game::zazavuzoredu {

class Landscape : public Component {
public:
    static Landscape* Create(GameObject& field);
    void Scroll(float cameraPosX);  // every frame

private:
    struct ScrollStat {
        Ref<GameObject> obj;
        float ratio;  // far ones go along with the camera, near ones against it
    };
    struct Cloud {
        Ref<CommonSprite> obj;
        float moveSpeed;  // a frame, to the left
    };
    void OnFrame() override;

    std::vector<ScrollStat> m_layers;
    std::vector<Cloud> m_clouds;
};

}  // namespace game::zazavuzoredu
