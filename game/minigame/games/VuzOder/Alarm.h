// What happens to a spy who touches the floor: red light, a siren, and four guns out of the walls, which
// don't know a white flag.
#pragma once
#include <array>

#include "game/minigame/games/VuzOder/Pictures.h"

namespace engine {
class UIPanel;
}

namespace game::vuzoder {

class Alarm : public Component {
public:
    static Alarm* Create(GameObject& room, GameObject& overAll);
    void Reset();  // what the room's rewinder doesn't know

    Routine LumpAnime();
    Routine GunAnime();
    void ShowAll();  // as after both

private:
    struct Lamp {
        Ref<CommonSprite> body, light, door;
    };
    struct Gun {
        Ref<CommonSprite> base, arm, body, flash;
        Ref<GameObject> pivot;
    };

    void OnFrame() override;
    void BuildLamps(GameObject& room);
    void BuildGuns(GameObject& room);
    void BuildFlag(GameObject& room);
    void SetWindows(float height);
    Routine WaveFlag();
    void Shoot(const Gun& gun);

    std::array<Lamp, 2> m_lamps;  // left, right
    std::array<Gun, 4> m_guns;    // upper left, upper right, lower left, lower right
    Ref<UIPanel> panelWarningLamp, panelGun_U, panelGun_D, panelWarningFade, panelFlag;
    Ref<GameObject> m_pole;
    Ref<CommonSprite> m_flag;
    Ref<CommonSprite> warning_fade;
    bool isPlayingWarning = false, m_isFlagWhole = true;
    float m_warningStep = 0.02f;
};

}  // namespace game::vuzoder
