// The city, the monster in it and the tower before it, all on the stage's flat view. The hero's places are
// those of Flight.h.
#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/draw/SpriteRenderer.h"
#include "game/minigame/games/HenshinHero/Flight.h"
#include "game/minigame/games/HenshinHero/Scarf.h"
#include "game/minigame/legacy/Stage.h"

namespace game::henshinhero {

inline std::string Picture(std::string_view name) { return "AtlasHenshinHero/" + std::string(name); }

class City {
public:
    static constexpr float FAR = -210.0f, NEAR = -60.0f;  // the view at first, and while he plays

    void Build(Stage& stage, float scroll);
    void Idle();
    void Scroll(float scroll);
    struct Fire {
        Vec2 at;
        float scale;
    };
    void Burn(const Fire& fire);

    // --- The monster; "calm", "eat" and so on are its faces ---
    void Face(std::string_view face);
    void ShiftMonster(Vec2 shift);
    void ShiftHead(Vec2 shift, float angle = 0.0f, float scale = 1.0f);
    Vec2 LoseHead();                     // where it was
    void Patch(std::optional<Vec2> at);  // a plaster where it was hit; it stays until there is none
    void ShowWearer(float lift);         // who was in the costume all the time; 0 to 1

    // --- The hero ---
    void ShowHero(bool isPractice);
    void MoveHero(const Flight& flight);
    void TumbleHero();  // once it was in vain; each step
    void RemoveHero();
    Scarf& HerosScarf() { return m_scarf; }
    Vec2 HeroAt() const;

private:
    Ref<Stage> m_stage;
    Ref<SpriteRenderer> m_far, m_near, m_tower, m_body, m_head, m_face, m_plaster, m_wearer, m_hero,
        m_costume;
    Ref<GameObject> m_monster, m_flames;
    Scarf m_scarf;
    float m_scroll = 0.0f;
    Vec2 m_thrown, m_thrownSpeed;
    int32_t m_step = 0;
    bool m_isThrown = false, m_isPractice = false;
};

}  // namespace game::henshinhero
