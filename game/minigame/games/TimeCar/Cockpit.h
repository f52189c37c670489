// The car from the driver's seat: dials, wheel and pedal, a mirror that shows his face, the plate with the
// speed that must not be passed, and a cat who always comes at the wrong moment.
#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/draw/SpriteRenderer.h"
#include "game/minigame/legacy/Stage.h"

namespace game::timecar {

class Cockpit {
public:
    void Build(Stage& stage, int32_t target);
    bool IsBuilt() const { return static_cast<bool>(m_panel); }
    void AddPedal();
    void RemovePedal();
    void Press(bool isDown);
    void Shake(bool shakes) { m_isShaking = shakes; }          // the pedal, under a foot that doesn't count
    const GameObject* Pedal() const { return m_pedal.get(); }  // the middle of its lower edge

    void Idle(float speed);  // each step

    void AddPlate();
    void DropPlate();  // it comes off and falls by itself

    void ShowCat(bool atOnce = false);
    void HideCat();
    void ReachForDigits();  // she lays a paw on the last one
    void FreeDigits();
    bool HasCat() const { return static_cast<bool>(m_cat); }

    // In it the driver sees himself; his moods are those of Legacy/mood_..., without one the speed tells.
    void AddMirror(std::shared_ptr<const Texture> face);
    void Feel(std::string_view mood) { m_mood = mood; }
    void LoosenMirror();

    void DropWheel();

private:
    enum class Plate { STICKS, SWINGS, HANGS, FALLS };

    Vec3 OnPanel(Vec2 at) const { return Vec3(at.x - 375.0f, at.y - 1485.0f); }
    void ShowSpeed(float speed);
    void MovePanel(float speed);
    void MovePlate();
    void MoveCat();
    void RestPaw();
    void MoveMirror();

    Ref<Stage> m_stage;
    Ref<GameObject> m_panel, m_wheel, m_speedNeedle, m_smallNeedle, m_digits, m_recess, m_pedal, m_pressed,
        m_plate, m_cat, m_restingPaw, m_paw, m_mirror;
    Ref<SpriteRenderer> m_feeling;
    std::string m_mood, m_shownMood;
    Plate m_plateState = Plate::STICKS;
    float m_low = 0.0f;  // how far everything lies below its place, on long screens
    float m_phase = 0.0f, m_bob = 0.0f, m_tremble = 0.0f, m_plateSpeed = 0.0f, m_wheelSpeed = 0.0f;
    int32_t m_target = 0, m_time = 0, m_shown = -1, m_plateStep = 0, m_catStep = 0, m_pawStep = 0,
            m_mirrorStep = 0;
    bool m_isCatLeaving = false, m_hasWheel = true, m_isShaking = false, m_isMirrorLoose = false;
};

}  // namespace game::timecar
