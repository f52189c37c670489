// The driver's console below the windscreen: speed in figures, two gauges whose needles tremble, and what
// becomes of it all at the end of the line.
#pragma once
#include <vector>

#include "engine/physics/FallingBody.h"
#include "engine/widget/TextWidget.h"
#include "engine/widget/UIBasicSprite.h"
#include "game/minigame/framework/effects/UIEffect_Explode.h"
#include "game/minigame/framework/effects/UIEffect_Smork.h"

namespace engine {
class ClipPlayer;
}

namespace game {
class UISpriteReserver;
}

namespace game::densyado {

class Console : public Component {
public:
    static constexpr int32_t HEIGHT = 380;

    void Init();   // builds it below its object, the panel
    void Reset();  // whole again
    void Exec();   // every frame
    void ChangeSpeed(float speed_mps);
    void Grip();       // the driver's hand on the brake
    void OpenDoors();  // it lets go, and a light runs along the lamps
    void Break();

private:
    SpriteWidget* Put(GameObject& parent, std::string_view name, std::string_view sprite, Vec3 pos,
                      Order depth);
    GameObject* PutGauge(std::string_view name, std::string_view sprite, Vec3 pos);
    void ChangeColor(float level);  // 0 is dark
    void EffectStop();
    void MoveHand();
    void RunLights();
    Routine Explode();
    Routine FallApart();

    Ref<FallingBody> m_meter2;
    Ref<TextWidget> _label_Speed, _label_Unit;
    Ref<GameObject> m_needles[2];
    std::vector<Ref<SpriteWidget>> _sprites;
    Ref<UISpriteReserver> _reserver;
    Ref<ClipPlayer> _anime;
    UIEffect_Explode _uie_Explode;
    UIEffect_Smork _uie_Smork;
    RoutineHandle _coroutine_Break_Explode, _coroutine_Break_Animation;
    float m_speed = 0.0f;

    Ref<SpriteWidget> m_hand;
    float m_reach = 0.0f;  // of the hand, 1 on the knob
    bool m_isGripping = false;
    std::vector<Ref<SpriteWidget>> m_lights;
    float m_lightTime = -1.0f;  // since the doors open; below 0 they are closed
};

}  // namespace game::densyado
