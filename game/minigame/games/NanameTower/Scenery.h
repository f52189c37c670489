// What stands behind the tower: the meadow, a blue sky, and before it a grey one whose clouds drift, let
// sunbeams through, throw lightning or are blown away.
#pragma once
#include <array>
#include <vector>

#include "game/minigame/framework/toolbox/MiniGameToolbox.h"
#include "game/minigame/games/NanameTower/Pictures.h"

namespace engine {
class UIPanel;
}  // namespace engine

namespace game::nanametower {

class Scenery : public Component {
public:
    static constexpr Color GROUND_COLOR = Color::Rgb(0xABBE3F);
    static constexpr int CLOUD_USE_NUM = 11;

    void Build(UIPanel& panel, Pictures& pictures);
    void Reset();  // grey again, without beams and storm; what was moved or coloured is the rewinder's

    // --- Clouds ---

    // To the right, row after row, out of what this camera sees; the grey sky fades with them.
    void HideCloudTween(float baseTime, const Camera& camera);

    // --- Sunbeams, with ladders for angels ---

    void ShowLadders();            // four of them
    void ShowFarLadder();          // the one for the faint-hearted
    void HideLadders(float time);  // they fade, the outer ones first
    Routine RollUpLadders(float time);
    void StartRain();  // instead

    // --- The storm over a fallen tower ---

    void StartLightning();

private:
    struct Cloud {
        Ref<GameObject> cloudMoveObj;
        Ref<CommonSprite> cloud;
        float tileWidth = 1.0f;
    };
    struct Ladder {
        Ref<GameObject> ladderRotObj;
        Ref<CommonSprite> ladder;
    };
    void BuildSky(GameObject& bg, Pictures& pictures);
    void BuildClouds(GameObject& bg, Pictures& pictures);
    void BuildRed(GameObject& bg, Pictures& pictures, std::string name, Pivot pivot);
    void BuildLights(GameObject& bg);
    void BuildField(GameObject& bg, Pictures& pictures);
    void OnFrame() override;

    void ShowLadder(size_t index, float delay);
    Routine Unroll(Ref<CommonSprite> ladder, float delay);
    void BuildRain(GameObject& bg, Pictures& pictures);
    Routine Rain();
    Routine LightningAnim();
    Routine FlipThunderAnim(Ref<GameObject> bolt);

    Ref<CommonSprite> sky_cloudy, sky_cloudy_fill;
    std::array<Cloud, CLOUD_USE_NUM> m_clouds;
    std::vector<Ladder> m_ladders;
    std::vector<Ref<CommonSprite>> m_lightning, m_drops;
    Ref<GameObject> m_rain;
    bool m_drifts = true;
    std::vector<RoutineHandle> _thunderFlipCoroutineList;
};

}  // namespace game::nanametower
