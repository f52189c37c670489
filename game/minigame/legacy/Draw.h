// The drawing kit of the older games: one call, one picture.
//
//     GameObject& bar = m_stage->battle();
//     SpriteRenderer* glass =
//         drawZoomImage(bar, "AtlasCocktail/glass", {.at = {375, 864, 180}, .pivot = Pivot::BOTTOM});
//     drawZoomImage(glass->gameObject(), "Legacy/shadow", {.at = {2, -3}, .size = {27, 12}, .order = 32});
//     setObjectPos(glass->gameObject(), {375, 864, z});                 // moving it
//     glass->gameObject().Destroy();                                    // it goes with all that is below it
//
// Where. The parent says who sees it: one of the stage's views (Stage.h), or another picture, whose
// place, size and layer it then follows. `at` counts from there, x to the right, y DOWN, z away from the
// viewer; in flat views leave z out. transform() is the engine's, where y goes up: setObjectPos() turns it
// round.
//
// What. "Atlas/sprite": the game's own sprites are in assets/atlas/Atlas<Scene>/, what all older games
// share is in assets/atlas/Legacy/. `pivot` is the point of the picture that stands at `at`, and round which
// it is turned and scaled; the sheet's when it isn't given, the middle when that says nothing.
//
// What covers what. The view first (battle, game, clipped, ui), then `order` within it, then depth: the
// farther one lies below. Orders count within a view, not within the parent. makeModel()'s figures are one
// item each.
//
// Laid flat on the floor, its upper edge away from the viewer: .angles = {90, 0, 0}.
// Mirrored: .scale = {-1, 1}. A colour: .color, afterwards SetColor(); of a whole tree: sprendAlpha(),
// overColor(). Glowing, masked: renderer->SetMaterial(Material::Create("...")), names in
// engine/draw/Look.cpp.
//
// What every frame changes (a strip's sections, colours, places) is cheap; what is drawn anew isn't.
//
// Beside it: SpeechBalloons.h for what figures say, PlayerFigure.h for one with the player's own face,
// Piece.h for what flies by itself, and BearStrip.h for the bear who comments. The gallery's pages
// legacy/flat, legacy/battle and legacy/speech show each kind.
#pragma once
#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "engine/draw/MeshRenderer.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/widget/Widget.h"
#include "game/Game.h"

namespace game {

class CommonLabel;

// How a picture is drawn. Name only what differs.
struct Drawn {
    Vec3 at;
    std::optional<Pivot> pivot = {};
    Vec2 size;  // 0, 0: its own. One of them 0: as the other one asks
    Vec2 scale{1.0f, 1.0f};
    Vec3 angles;  // degrees, the engine's: z turns it to the left
    Color color;
    Order order = 0;
    std::optional<Rect> part = {};  // only this part of the sprite, from its upper left corner, y down
    SpriteFill fill = SpriteFill::SIMPLE;
};

void setObjectPos(GameObject& object, Vec3 at);
Vec3 objectPos(const GameObject& object);

// --- Pictures ---

std::shared_ptr<const Sprite> FindSprite(std::string_view sprite);  // "Atlas/sprite"
SpriteRenderer* drawZoomImage(GameObject& parent, std::string_view sprite, const Drawn& how = {});
// Another picture in the same place; the pivot keeps its part of the size.
void swapSRSprite(SpriteRenderer& drawn, std::string_view sprite);
// Turned and stretched from one point of its parent to another: an arm, a string, a chain. `length` is its
// own, and its pivot its left end.
void spanImage(SpriteRenderer& drawn, Vec2 from, Vec2 to, float length);
// With all that is below it.
template <class T>
void Remove(Ref<T>& drawn) {
    if (drawn) drawn->gameObject().Destroy();
    drawn = nullptr;
}
inline void Remove(Ref<GameObject>& drawn) {
    if (drawn) drawn->Destroy();
    drawn = nullptr;
}
// A player's face, or another loose picture, in how.size.
SpriteRenderer* drawFace(GameObject& parent, std::shared_ptr<const Texture> face, const Drawn& how);
// A plain rectangle of how.size.
SpriteRenderer* drawZoomMono(GameObject& parent, const Drawn& how);
// A window of how.size with whole borders.
SpriteRenderer* makeFreeWindow(GameObject& parent, std::string_view sprite, const Drawn& how);
// Tiles of native size up to how.size: walls, floors. With how.scale they get larger.
SpriteRenderer* drawFlatPanel(GameObject& parent, std::string_view sprite, const Drawn& how);
// Darkens the whole screen, whatever its shape. `ui` is the stage's.
SpriteRenderer* makeShadow(GameObject& ui, Color color, Order order);
// An empty object, to move several pictures together.
GameObject* makeGameObject(GameObject& parent, std::string name, Vec3 at = {});
// A figure or an effect of assets/figure: "Cocktail/ko". Null when there is none. Its orders count within it,
// and its clips must leave its root where it stands.
GameObject* makeModel(GameObject& parent, std::string_view figure, const Drawn& how = {});

// --- Numbers and texts ---

// The sprites `digits` + "0" to "9" side by side, each a child of the result. how.size is that of one digit,
// how.pivot that of the whole number.
struct Digits {
    int32_t count = 0;     // at least so many; 0: as many as it has
    bool zeroFill = true;  // with zeros, else with blanks
    float gap = 0.0f;      // between two
    float widest = 0.0f;   // squeezed into this width; 0: never
};
GameObject* drawImageNumber(GameObject& parent, std::string_view digits, int32_t number, const Digits& row,
                            const Drawn& how);

struct Written {
    Vec3 at;
    Pivot pivot = Pivot::CENTER;
    int32_t size = 36;
    Vec2 box{512.0f, 256.0f};  // what doesn't fit becomes smaller
    Color color{0.0f, 0.0f, 0.0f};
    Color outlineColor{1.0f, 1.0f, 1.0f};
    float outline = 3.0f;
    int32_t spacing = 3;  // pixels between lines
    Order order = 0;
    bool vertical = false;
};
CommonLabel* mountText(GameObject& parent, std::string_view text, const Written& how);

// --- Bent and stretched pictures ---

// A picture cut into sections that can be moved: ropes, rubber, tapes, lamplight. Change `sections`, then
// call Changed().
class Strip : public Component {
public:
    struct Section {
        float along;     // where it lies, from the pivot
        float from, to;  // its two ends, likewise: upper and lower, or left and right
        float z = 0.0f;
        Color color{};
    };
    std::vector<Section> sections;
    void Changed();

private:
    friend Strip* drawZaku(GameObject&, std::string_view, int32_t, bool, const Drawn&,
                           std::span<const float>);
    friend Strip* makeGrad(GameObject&, std::span<const Color>, bool, const Drawn&, std::span<const float>);
    std::shared_ptr<const Sprite> m_sprite;  // null: plain
    std::vector<float> m_cuts;               // parts of the picture's length
    std::shared_ptr<Mesh> m_mesh;
    bool m_horizontal = false;
};
// In `segments` pieces from top to bottom, or from left to right. `cuts`: where they end, 0 to 1 with both.
Strip* drawZaku(GameObject& parent, std::string_view sprite, int32_t segments, bool horizontal,
                const Drawn& how, std::span<const float> cuts = {});
// The same without a picture, one colour at each section.
Strip* makeGrad(GameObject& parent, std::span<const Color> colors, bool horizontal, const Drawn& how,
                std::span<const float> cuts = {});
// From its own width at the first section to `end` at the last: a ray of light, a road.
void panGrad(Strip& strip, float end);

// Curled round an axis like a leaf: from `first` degrees, five pieces of `step` degrees.
MeshRenderer* drawKonoha(GameObject& parent, std::string_view sprite, bool horizontal, const Drawn& how,
                         float first = 300.0f, float step = 24.0f);
// A picture with its mirror image to the right, or below. Below 0 the gap is an overlap.
MeshRenderer* drawFlipImage(GameObject& parent, std::string_view sprite, bool below, const Drawn& how,
                            float gap = 0.0f);
// The same picture many times as one object: grass, crowds, sparks.
struct FreeQuad {
    Vec3 at;
    Vec2 size;          // 0, 0: its own
    float tilt = 0.0f;  // degrees that the upper edge leans away from the viewer
    Color color{};
};
MeshRenderer* drawFreeMesh(GameObject& parent, std::string_view sprite, std::span<const FreeQuad> quads,
                           const Drawn& how = {});

// --- All pictures of a tree ---

void sprendAlpha(GameObject& tree, float alpha);
void overColor(GameObject& tree, Color color);
void setSMask(GameObject& tree);              // they show inside sprite masks only
Color funcColor(Color color, int32_t steps);  // darker by tenths below 0, brighter by fifths above

// --- Across the whole screen ---

// A band of speed that covers everything in the middle of its way: the scene changes behind it. `step` goes
// from 0 to 120; below 0 it is gone. Call it each frame.
class Sweep {
public:
    void Draw(GameObject& view, int32_t step, bool downwards = false);

private:
    Ref<SpriteRenderer> m_band;
};
// Leaves in the wind, from anywhere on the screen. `wind` is the way of a step, to the right above 0.
GameObject* concuField(GameObject& view, std::string_view sprite, int32_t leaves, float wind, Order order);

}  // namespace game
