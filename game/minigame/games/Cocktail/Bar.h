// The bar with all that stands on it, in the stage's battle view: it runs away from the barman, whose place
// is the player's. Places are the stage's; z is the depth along the bar.
#pragma once
#include <array>
#include <string>
#include <string_view>

#include "engine/draw/SpriteRenderer.h"
#include "game/minigame/games/Cocktail/Slide.h"
#include "game/minigame/legacy/Stage.h"

namespace game::cocktail {

inline std::string Picture(std::string_view name) { return "AtlasCocktail/" + std::string(name); }

class Bar {
public:
    static constexpr float GLASS_X = 375.0f, GLASS_Y = 864.0f;

    void Build(Stage& stage);
    void Idle();  // each step: lamps, arrows, the mark

    // Follows the glass, from where it is let go to the last guests.
    void Follow(float z);
    // In front of a guest who has got it: each step brings it nearer.
    void ApproachGuest(int32_t guest);

    void DrawGlass(float z, bool isPractice);
    void MoveGlass(float z);
    Vec2 GlassOnScreen() const;
    float DepthPerPixel() const;  // of the finger, between rest and line
    void RemoveGlass();
    void RemoveShadow();

    void DrawRun(bool isOwn);  // the line, and for the player six arrows that show the way
    void RemoveRun();
    void DrawTarget(bool isMoving);  // over her for whom the glass is meant
    void SetTargetVisible(bool visible);
    void RemoveTarget();

    enum class Pose { WAITS, REACTS, CRUSHED };
    void DrawGuest(int32_t guest, Pose pose);
    void WatchGlass(float z);  // with eyes that grow as it comes
    static int32_t GuestsPassed(float z);
    float TopOf(int32_t guest) const;  // on the screen; it differs with the screen's shape
    void ColorGuest(int32_t guest, Color color);
    void ScaleGuest(int32_t guest, float height);
    void SetHeroineHeight(float y);
    void LightsOut();
    void Spotlight(int32_t guest);  // hearts, a beam, and nobody else
    void ShowCloseUp(float scale);  // her face, hit by the glass; 0 and below: gone

private:
    static constexpr size_t LAMPS = 4, ARROWS = 6;

    void DrawShelf(float z, Order order);

    Ref<Stage> m_stage;
    Ref<SpriteRenderer> m_glass, m_shadow, m_target, m_closeUp;
    Ref<GameObject> m_line;
    std::array<Ref<SpriteRenderer>, ARROWS> m_arrows;
    struct Lamp {
        Ref<SpriteRenderer> light;
        int32_t period = 40, step = 0;
    };
    std::array<Lamp, LAMPS> m_lamps;
    struct Guest {
        Ref<SpriteRenderer> body, head, seat, eyes, pupils;
        Vec3 top;
    };
    std::array<Guest, GUESTS> m_guests;
    int32_t m_arrowStep = 0, m_targetStep = 0;
    bool m_isTargetMoving = false;
};

}  // namespace game::cocktail
