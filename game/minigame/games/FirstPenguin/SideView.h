// The sea from the side: the cliff, drift ice, the iceberg with the lady, and a whale who has seen many
// heroes. Places count from the water's surface.
#pragma once
#include "engine/kernel/Component.h"
#include "game/minigame/games/FirstPenguin/Names.h"

namespace game::firstpenguin {

class SideView : public Component {
public:
    static constexpr size_t COURSE_NUM = 6;
    // The lady, the middle of her iceberg, and where the whale comes up
    static constexpr Vec3 GIRL{8400, 150}, ICE{6900, -50}, WHALE{8780, -210};
    static constexpr float ICE_EDGE_WIDTH = 500.0f;
    static constexpr Vec3 CAMERA_HELP{8450, 50};

    void Build();
    void PlaceCliff(size_t course);  // its end lies elsewhere in each
    void Reset();
    Vec3 CliffEnd() const { return m_cliffEnd; }

    void ShowSplash(Vec3 pos);
    void ShowLanding(Vec3 pos);

    Ref<GameObject> playerPenguin2d, penguinRotObj, girlPenguin, whale;
    SpeechPlate help, fukidashiM, fukidashiF;

private:
    void BuildBackground(Pictures& pictures, GameObject& parent);
    void BuildIce(Pictures& pictures, GameObject& parent);

    Vec3 m_cliffEnd;
    Ref<CommonSprite> cliff;
    Ref<GameObject> penguin_splash, snowSmokeLanding;
};

}  // namespace game::firstpenguin
