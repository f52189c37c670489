/*
 * Makes the objects that show sprites, plain areas, digits, texts, figures and textured meshes,
 * placed and coloured by a Drawn or Written. A picture's name goes through FindSprite and Prepare,
 * which copies the sprite if it must be cut or resized; then Show hands it to a sprite renderer,
 * or AddPatch turns it into mesh patches for ShowMesh. Positions come in with y down and are
 * flipped once, in setObjectPos, while sprites and meshes count y up. A missing sprite still gives
 * an object, only without a picture. The last functions recolour whole trees or cover the screen.
 */
#include "game/minigame/legacy/Draw.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/asset/Atlas.h"
#include "engine/base/Numbers.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SortingGroup.h"
#include "engine/figure/ObjectTemplate.h"
#include "engine/kernel/Log.h"
#include "engine/kernel/Resources.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Assets.h"
#include "game/core/Util.h"
#include "game/minigame/legacy/Stage.h"
#include "game/ui/CommonLabel.h"

namespace game {
namespace {

// Whatever has to cover the screen is measured by this and not by the stage's size, so that no
// edge shows on larger screens.
constexpr Vec2 LARGEST_SCREEN{1100.0f, 1900.0f};
constexpr std::string_view SWEEP = "Legacy/sweep";

// An area without a texture: all of it counts as drawn, and the pivot is in its middle.
std::shared_ptr<Sprite> Plain(Vec2 size) {
    auto sprite = std::make_shared<Sprite>();
    sprite->size = size;
    sprite->drawn = {0.0f, 0.0f, size.x, size.y};
    sprite->pivot = size * 0.5f;
    return sprite;
}

// Only this part of the picture, which counts from its upper left corner.
void Cut(Sprite& sprite, Rect part) {
    // The part counts from the top and the sprite from the bottom. In a picture 297 high, a part
    // at y 74.25 with height 148.5 has its lower edge at 74.25.
    const float bottom = sprite.size.y - part.y - part.height;
    // `drawn` is the area that really has pixels in the atlas. The part is limited to it, so that
    // a cut through an empty edge doesn't pick up texture from beside the picture.
    const float left = std::max(part.x, sprite.drawn.x), low = std::max(bottom, sprite.drawn.y);
    const float right = std::min(part.x + part.width, sprite.drawn.x + sprite.drawn.width);
    const float high = std::min(bottom + part.height, sprite.drawn.y + sprite.drawn.height);
    const float unitU = sprite.drawn.width > 0.0f ? sprite.uv.width / sprite.drawn.width : 0.0f;
    const float unitV = sprite.drawn.height > 0.0f ? sprite.uv.height / sprite.drawn.height : 0.0f;
    const float width = std::max(right - left, 0.0f), height = std::max(high - low, 0.0f);
    // The texture area has to be worked out first, since it still needs the old `drawn`, which the
    // next line replaces.
    sprite.uv = {sprite.uv.x + (left - sprite.drawn.x) * unitU, sprite.uv.y + (low - sprite.drawn.y) * unitV,
                 width * unitU, height * unitV};
    sprite.drawn = {left - part.x, low - bottom, width, height};
    sprite.size = {part.width, part.height};
    // The old pivot is lost here: a cut picture turns about its own middle until Prepare sets
    // another pivot.
    sprite.pivot = sprite.size * 0.5f;
}

void Resize(Sprite& sprite, Vec2 size) {
    // An empty sprite has no proportions to scale by, and the division below would fail.
    if (sprite.size.x <= 0.0f || sprite.size.y <= 0.0f) return;
    const Vec2 by{size.x / sprite.size.x, size.y / sprite.size.y};
    sprite.drawn = {sprite.drawn.x * by.x, sprite.drawn.y * by.y, sprite.drawn.width * by.x,
                    sprite.drawn.height * by.y};
    sprite.pivot = sprite.pivot * by;
    sprite.size = size;
}

// A side of 0 follows from the other one, so the proportions stay: a sprite of 200 x 100 asked for
// as {50, 0} becomes 50 x 25. With both 0 it keeps its own size.
Vec2 SizeFor(const Sprite& sprite, Vec2 asked) {
    if (asked.x == 0.0f && asked.y == 0.0f) return sprite.size;
    if (asked.x == 0.0f) return {sprite.size.x * asked.y / std::max(sprite.size.y, 1.0f), asked.y};
    if (asked.y == 0.0f) return {asked.x, sprite.size.y * asked.x / std::max(sprite.size.x, 1.0f)};
    return asked;
}

// The sprite as it is asked for: a copy with another part, pivot or size. Null when there is none.
std::shared_ptr<const Sprite> Prepare(std::shared_ptr<const Sprite> found, const Drawn& how) {
    if (!found) return nullptr;
    const bool isSimple = how.fill == SpriteFill::SIMPLE;
    // Nothing to change, so the found sprite itself is handed on. For a sliced or tiled fill a
    // size is no reason to copy, because Show gives it to the renderer.
    if (!how.part && !how.pivot && (!isSimple || how.size == Vec2())) return found;
    // The found sprite may be in use elsewhere, so changes go into a copy. The order matters: Cut
    // resets size and pivot, so the asked pivot comes after it, and Resize comes last and scales
    // the pivot along.
    auto sprite = std::make_shared<Sprite>(*found);
    if (how.part) Cut(*sprite, *how.part);
    if (how.pivot) sprite->pivot = PivotPoint(*how.pivot) * sprite->size;
    if (isSimple) Resize(*sprite, SizeFor(*sprite, how.size));
    return sprite;
}

// The common start of sprites and meshes: an object below the parent with place, angles and scale.
// Only y of the place is flipped on the way; the angles go to the engine as they are.
template <class T>
T* Place(GameObject& parent, std::string name, const Drawn& how) {
    GameObject* object = makeGameObject(parent, std::move(name), how.at);
    object->transform().SetLocalAngles(how.angles);
    object->transform().SetLocalScale({how.scale.x, how.scale.y, 1.0f});
    return object->AddComponent<T>();
}

SpriteRenderer* Show(GameObject& parent, std::string name, std::shared_ptr<const Sprite> sprite,
                     const Drawn& how) {
    auto* renderer = Place<SpriteRenderer>(parent, std::move(name), how);
    renderer->SetSprite(std::move(sprite));
    renderer->SetFill(how.fill);
    // Sliced and tiled pictures get their size here and not in Prepare: scaling the sprite itself
    // would stretch its borders or tiles.
    if (how.fill != SpriteFill::SIMPLE && renderer->GetSprite())
        renderer->SetSize(SizeFor(*renderer->GetSprite(), how.size));
    renderer->SetColor(how.color);
    renderer->SetSortingOrder(how.order);
    return renderer;
}

// Without a slash rfind gives npos, and npos + 1 wraps round to 0, so the whole name is kept.
std::string NameOf(std::string_view sprite) { return std::string(sprite.substr(sprite.rfind('/') + 1)); }

// --- Meshes. Parts of a picture count from its upper left corner, 0 to 1 ---

struct Part {
    float left = 0.0f, top = 0.0f, right = 1.0f, bottom = 1.0f;
};
struct Corner {
    Vec3 at;  // the engine's
    Color color{};
};

// A part of the picture between four corners: upper left and right, lower left and right. Without the
// picture's empty edges, where its neighbours in the atlas lie.
void AddPatch(Mesh& mesh, const Sprite* sprite, Part part, const std::array<Corner, 4>& corners) {
    Part seen = part, drawn;
    if (sprite) {
        const Rect& d = sprite->drawn;
        // The drawn area as fractions from the top. In a sprite 100 high with `drawn` at y 10 and
        // height 60, the top is 1 - 70 / 100 = 0.3 and the bottom 1 - 10 / 100 = 0.9.
        drawn = {d.x / sprite->size.x, 1.0f - (d.y + d.height) / sprite->size.y,
                 (d.x + d.width) / sprite->size.x, 1.0f - d.y / sprite->size.y};
        const auto clamp = [](float v, float low, float high) { return std::min(std::max(v, low), high); };
        seen = {clamp(part.left, drawn.left, drawn.right), clamp(part.top, drawn.top, drawn.bottom),
                clamp(part.right, drawn.left, drawn.right), clamp(part.bottom, drawn.top, drawn.bottom)};
    }
    // The patch lies wholly in an empty edge or has no width or height. Leaving here also keeps
    // the divisions below from dividing by 0.
    if (seen.left == seen.right || seen.top == seen.bottom) return;
    // The mesh may already hold patches, so the triangles must count from its present end.
    const int first = static_cast<int>(mesh.vertices.size());
    for (const Vec2 point : {Vec2{seen.left, seen.top}, Vec2{seen.right, seen.top},
                             Vec2{seen.left, seen.bottom}, Vec2{seen.right, seen.bottom}}) {
        // Where the point lies between the patch's own corners. A patch that lost an empty edge
        // thus shrinks in place and isn't stretched over the full area.
        const float x = (point.x - part.left) / (part.right - part.left);
        const float y = (point.y - part.top) / (part.bottom - part.top);
        mesh.vertices.push_back(
            Lerp(Lerp(corners[0].at, corners[1].at, x), Lerp(corners[2].at, corners[3].at, x), y));
        mesh.colors.push_back(Lerp(Lerp(corners[0].color, corners[1].color, x),
                                   Lerp(corners[2].color, corners[3].color, x), y));
        // The texture counts upwards, the parts downwards, so v is measured from the drawn area's
        // bottom.
        mesh.uv.push_back(sprite ? Vec2{sprite->uv.x + sprite->uv.width * (point.x - drawn.left) /
                                                           (drawn.right - drawn.left),
                                        sprite->uv.y + sprite->uv.height * (drawn.bottom - point.y) /
                                                           (drawn.bottom - drawn.top)}
                                 : Vec2());
    }
    // Corners run upper left, upper right, lower left, lower right. Both triangles, 0-1-3 and
    // 0-3-2, go round the same way.
    for (int corner : {0, 1, 3, 0, 3, 2}) mesh.triangles.push_back(first + corner);
}

// The mesh is shared: a caller that keeps its pointer, as drawZaku and makeGrad do for their
// Strip, can refill it later. Without a sprite no texture is set, and the corners' colours make
// the picture.
MeshRenderer* ShowMesh(GameObject& parent, std::string name, const Sprite* sprite, std::shared_ptr<Mesh> mesh,
                       const Drawn& how) {
    auto* renderer = Place<MeshRenderer>(parent, std::move(name), how);
    if (sprite) renderer->SetTexture(sprite->texture);
    renderer->SetMesh(std::move(mesh));
    renderer->SetColor(how.color);
    renderer->SetSortingOrder(how.order);
    return renderer;
}

// Where a picture of this size begins, y up, when its pivot stands at 0.
Vec2 UpperLeft(const Sprite& sprite, Vec2 size) {
    // The pivot is taken as a fraction of the sprite, so it also holds for another size. With the
    // pivot in the middle, 200 x 100 begins at {-100, 50}.
    return {-sprite.pivot.x / sprite.size.x * size.x, (1.0f - sprite.pivot.y / sprite.size.y) * size.y};
}

// Cuts that were asked for win, and `segments` is then ignored. Otherwise 4 segments give five
// cuts: 0, 0.25, 0.5, 0.75 and 1.
std::vector<float> Cuts(int32_t segments, std::span<const float> asked) {
    if (!asked.empty()) return {asked.begin(), asked.end()};
    std::vector<float> cuts;
    for (int32_t i = 0; i <= segments; ++i)
        cuts.push_back(static_cast<float>(i) / static_cast<float>(segments));
    return cuts;
}

std::vector<Strip::Section> SectionsOf(const Sprite& sprite, const std::vector<float>& cuts,
                                       bool horizontal) {
    // Sections count y down, unlike the mesh, hence the sign in the next line. A picture of 200 x
    // 100 with its pivot in the middle, cut horizontally at 0.25, gets a section at -50 along x
    // that reaches from -50 to 50 in y.
    const Vec2 corner = UpperLeft(sprite, sprite.size);
    const Vec2 from{corner.x, -corner.y}, to = from + sprite.size;
    std::vector<Strip::Section> sections;
    for (const float cut : cuts)
        sections.push_back(horizontal ? Strip::Section{Lerp(from.x, to.x, cut), from.y, to.y}
                                      : Strip::Section{Lerp(from.y, to.y, cut), from.x, to.x});
    return sections;
}

// Reaches the sprite renderers that are in the tree now; what is added later has to be changed
// again.
template <class F>
void EachRenderer(GameObject& tree, F change) {
    for (SpriteRenderer* renderer : tree.GetComponentsBelow<SpriteRenderer>(true)) change(*renderer);
}

}  // namespace

// The one place where y down becomes y up. objectPos turns it back, so a place that was read can
// be set again unchanged.
void setObjectPos(GameObject& object, Vec3 at) { object.transform().SetLocalPosition({at.x, -at.y, at.z}); }

Vec3 objectPos(const GameObject& object) {
    const Vec3 at = object.transform().LocalPosition();
    return {at.x, -at.y, at.z};
}

// --- Pictures ---

std::shared_ptr<const Sprite> FindSprite(std::string_view sprite) {
    const size_t slash = sprite.rfind('/');
    // The part before the last slash names the atlas, as in "Legacy/sweep". Without it there is
    // nowhere to look, and the caller gets null.
    if (slash == std::string_view::npos) return nullptr;
    return Sprite::FromAtlas(Assets::LoadResAtlas(sprite.substr(0, slash)), sprite.substr(slash + 1));
}

SpriteRenderer* drawZoomImage(GameObject& parent, std::string_view sprite, const Drawn& how) {
    return Show(parent, NameOf(sprite), Prepare(FindSprite(sprite), how), how);
}

void swapSRSprite(SpriteRenderer& drawn, std::string_view sprite) {
    const std::shared_ptr<const Sprite> found = FindSprite(sprite), old = drawn.GetSprite();
    // With no old picture there is no pivot to carry over, and with no new one the renderer is
    // left empty.
    if (!found || !old) return drawn.SetSprite(found);
    auto next = std::make_shared<Sprite>(*found);
    // The pivot keeps its relative place: 50 of 100 becomes 150 of 300. The size isn't kept, so
    // the new picture shows at its own.
    next->pivot = {old->pivot.x / std::max(old->size.x, 1.0f) * next->size.x,
                   old->pivot.y / std::max(old->size.y, 1.0f) * next->size.y};
    drawn.SetSprite(std::move(next));
}

void spanImage(SpriteRenderer& drawn, Vec2 from, Vec2 to, float length) {
    const Vec2 way = to - from;
    setObjectPos(drawn.gameObject(), Vec3(from));
    // The way counts y down and the engine's angle turns with y up, hence the minus. From {0, 0}
    // to {30, 40} with length 100, the angle is about -53 degrees and the scale 0.5. The picture
    // reaches exactly from one point to the other only if its pivot is at its left end and
    // `length` is its unscaled width.
    drawn.transform().SetLocalAngles({0, 0, -std::atan2(way.y, way.x) * 180.0f / PI});
    drawn.transform().SetLocalScale({std::hypot(way.x, way.y) / length, 1, 1});
}

SpriteRenderer* drawFace(GameObject& parent, std::shared_ptr<const Texture> face, const Drawn& how) {
    // Without a texture a plain area takes its place, with the same position, size and colour.
    if (!face) return drawZoomMono(parent, how);
    return Show(parent, "face", Prepare(Sprite::FromTexture(std::move(face)), how), how);
}

SpriteRenderer* drawZoomMono(GameObject& parent, const Drawn& how) {
    // The size is taken literally: there is no picture whose proportions could fill in a 0.
    std::shared_ptr<Sprite> sprite = Plain(how.size);
    if (how.pivot) sprite->pivot = PivotPoint(*how.pivot) * how.size;
    return Show(parent, "mono", std::move(sprite), how);
}

SpriteRenderer* makeFreeWindow(GameObject& parent, std::string_view sprite, const Drawn& how) {
    Drawn window = how;
    window.fill = SpriteFill::SLICED;
    return drawZoomImage(parent, sprite, window);
}

SpriteRenderer* drawFlatPanel(GameObject& parent, std::string_view sprite, const Drawn& how) {
    Drawn tiles = how;
    tiles.fill = SpriteFill::TILED;
    return drawZoomImage(parent, sprite, tiles);
}

SpriteRenderer* makeShadow(GameObject& ui, Color color, Order order) {
    // Centred on the stage and larger than it, so it spreads equally to all sides.
    return drawZoomMono(ui, {.at = {Stage::WIDTH * 0.5f, Stage::HEIGHT * 0.5f},
                             .size = LARGEST_SCREEN,
                             .color = color,
                             .order = order});
}

GameObject* makeGameObject(GameObject& parent, std::string name, Vec3 at) {
    GameObject* object = Util::CreateGameObject(&parent, std::move(name));
    // The layer comes from the parent, so that the new object is drawn together with it.
    object->SetLayer(parent.Layer());
    setObjectPos(*object, at);
    return object;
}

GameObject* makeModel(GameObject& parent, std::string_view figure, const Drawn& how) {
    const auto found = Resources::Load<ObjectTemplate>(figure);
    GameObject* model = found ? found->Instantiate(&parent) : nullptr;
    // Unlike a missing sprite, a missing figure leaves no object at all, so callers have to check
    // for null, as BearStrip does.
    if (!model) {
        LogWarning("no figure \"" + std::string(figure) + "\"");
        return nullptr;
    }
    Util::SetLayer(model, parent.Layer());
    setObjectPos(*model, how.at);
    model->transform().SetLocalAngles(how.angles);
    model->transform().SetLocalScale({how.scale.x, how.scale.y, 1.0f});
    // The group sorts the figure as one: its parts keep their order among themselves, and the
    // whole takes this place among the other pictures. Of the Drawn, only place, angles, scale and
    // order count for a figure.
    model->GetOrAddComponent<SortingGroup>()->SetSortingOrder(how.order);
    return model;
}

// --- Numbers and texts ---

GameObject* drawImageNumber(GameObject& parent, std::string_view digits, int32_t number, const Digits& row,
                            const Drawn& how) {
    std::string text = std::to_string(std::max(number, 0));
    // Padding makes a row of fixed length: 7 with a count of 3 is "007", or two blanks and a 7.
    // Blanks take up a cell but draw nothing, so the number stays to the right. A longer number
    // isn't cut off.
    if (static_cast<int32_t>(text.size()) < row.count)
        text.insert(0, static_cast<size_t>(row.count) - text.size(), row.zeroFill ? '0' : ' ');
    // The 0 sets the cell for all digits, so the row keeps its width when the number changes.
    const auto zero = FindSprite(std::string(digits) + "0");
    const Vec2 cell = zero ? SizeFor(*zero, how.size) : how.size;
    // There is no gap after the last digit: three cells of 30 with a gap of 2 step by 32 and are
    // 94 wide.
    const float step = cell.x + row.gap, width = step * static_cast<float>(text.size()) - row.gap;
    // Only the width is squeezed, and a `widest` of 0 sets no limit. A row of 94 that may be 47
    // wide gets half its x scale.
    const float squeeze = row.widest > 0.0f && width > row.widest ? row.widest / width : 1.0f;
    const Vec2 pivot = PivotPoint(how.pivot.value_or(Pivot::CENTER));

    GameObject* line = makeGameObject(parent, NameOf(digits), how.at);
    line->transform().SetLocalAngles(how.angles);
    line->transform().SetLocalScale({how.scale.x * squeeze, how.scale.y, 1.0f});
    // The digits hang from their upper left corners, so the pivot is applied to the whole row
    // here: in the middle, a row 94 wide begins at -47, and each digit half a cell above the
    // line's place.
    float x = -pivot.x * width;
    for (const char c : text) {
        if (c != ' ')
            drawZoomImage(*line, std::string(digits) + c,
                          {.at = {x, (pivot.y - 1.0f) * cell.y},
                           .pivot = Pivot::TOP_LEFT,
                           .size = cell,
                           .color = how.color,
                           .order = how.order});
        x += step;
    }
    return line;
}

CommonLabel* mountText(GameObject& parent, std::string_view text, const Written& how) {
    using ParamType = CommonLabel::ParamType;
    // This object holds the place, and its panel the order; the label hangs below it. The label is
    // what the caller gets.
    GameObject* place = makeGameObject(parent, "text", how.at);
    place->AddComponent<UIPanel>()->SetOrder(how.order);
    CommonLabel* label = CommonLabel::CreateObject(place);
    label->SetLayer(parent.Layer());
    label->textLabel->SetMarkUp(false);  // players' names are in it
    label->SetParam({{ParamType::PIVOT, how.pivot},
                     {ParamType::POS, Vec3()},
                     {ParamType::SIZE, how.size},
                     {ParamType::WIDTH, ToInt(how.box.x)},
                     {ParamType::HEIGHT, ToInt(how.box.y)},
                     {ParamType::COLOR, how.color},
                     {ParamType::SPACING_Y, how.spacing},
                     {ParamType::FONT_TYPE, CommonLabel::FontType::MPLUS_P_BLACK},
                     {ParamType::VERTICAL_WRITE, how.vertical},
                     {ParamType::TEXT, text}});
    if (how.outline > 0.0f)
        label->SetParam({{ParamType::EFFECT_STYLE, CommonLabel::Effect::OUTLINE_8},
                         {ParamType::EFFECT_OUT_LINE_COLOR, how.outlineColor},
                         {ParamType::EFFECT_DISTANCE, Vec2{how.outline, how.outline}}});
    return label;
}

// --- Bent and stretched pictures ---

void Strip::Changed() {
    // The mesh is built anew from the sections, so whoever moves or recolours them has to call
    // this before anything shows.
    m_mesh->Clear();
    // The cuts say which part of the picture belongs to a section, the sections where it goes. If
    // one list is longer, its rest is left out; with fewer than two entries nothing is drawn.
    for (size_t i = 0; i + 1 < sections.size() && i + 1 < m_cuts.size(); ++i) {
        const Section &a = sections[i], &b = sections[i + 1];
        if (m_horizontal)
            AddPatch(*m_mesh, m_sprite.get(), {m_cuts[i], 0.0f, m_cuts[i + 1], 1.0f},
                     {Corner{{a.along, -a.from, a.z}, a.color}, Corner{{b.along, -b.from, b.z}, b.color},
                      Corner{{a.along, -a.to, a.z}, a.color}, Corner{{b.along, -b.to, b.z}, b.color}});
        else
            AddPatch(*m_mesh, m_sprite.get(), {0.0f, m_cuts[i], 1.0f, m_cuts[i + 1]},
                     {Corner{{a.from, -a.along, a.z}, a.color}, Corner{{a.to, -a.along, a.z}, a.color},
                      Corner{{b.from, -b.along, b.z}, b.color}, Corner{{b.to, -b.along, b.z}, b.color}});
    }
    m_mesh->Changed();
}

Strip* drawZaku(GameObject& parent, std::string_view sprite, int32_t segments, bool horizontal,
                const Drawn& how, std::span<const float> cuts) {
    const std::shared_ptr<const Sprite> found = Prepare(FindSprite(sprite), how);
    auto mesh = std::make_shared<Mesh>();
    MeshRenderer* renderer = ShowMesh(parent, NameOf(sprite), found.get(), mesh, how);
    auto* strip = renderer->gameObject().AddComponent<Strip>();
    // All of this has to stand before Changed runs, which reads it. Without a sprite the sections
    // stay empty, and so does the mesh.
    strip->m_sprite = found;
    strip->m_mesh = std::move(mesh);
    strip->m_horizontal = horizontal;
    strip->m_cuts = Cuts(segments, cuts);
    if (found) strip->sections = SectionsOf(*found, strip->m_cuts, horizontal);
    strip->Changed();
    return strip;
}

Strip* makeGrad(GameObject& parent, std::span<const Color> colors, bool horizontal, const Drawn& how,
                std::span<const float> cuts) {
    std::shared_ptr<Sprite> area = Plain(how.size);
    if (how.pivot) area->pivot = PivotPoint(*how.pivot) * how.size;
    auto mesh = std::make_shared<Mesh>();
    MeshRenderer* renderer = ShowMesh(parent, "gradient", nullptr, mesh, how);
    auto* strip = renderer->gameObject().AddComponent<Strip>();
    strip->m_mesh = std::move(mesh);
    strip->m_horizontal = horizontal;
    // One section for each colour: three colours make two segments, with cuts at 0, 0.5 and 1.
    strip->m_cuts = Cuts(static_cast<int32_t>(colors.size()) - 1, cuts);
    strip->sections = SectionsOf(*area, strip->m_cuts, horizontal);
    // Cuts that were asked for may differ in number from the colours, so only pairs are filled; a
    // section left over keeps its default colour.
    for (size_t i = 0; i < std::min(colors.size(), strip->sections.size()); ++i)
        strip->sections[i].color = colors[i];
    strip->Changed();
    return strip;
}

void panGrad(Strip& strip, float end) {
    // A single section would make `last` 0 and the share below a division by 0.
    if (strip.sections.size() < 2) return;
    // The first section keeps its width and the others approach `end` evenly: three sections of
    // 100 with an end of 20 become 100, 60 and 20, each about its own middle. As only the first
    // width is read, a second call with another end doesn't add to the first.
    const float first = strip.sections[0].to - strip.sections[0].from;
    const float last = static_cast<float>(strip.sections.size() - 1);
    for (size_t i = 0; i < strip.sections.size(); ++i) {
        Strip::Section& section = strip.sections[i];
        const float middle = (section.from + section.to) * 0.5f;
        const float half = Lerp(first, end, static_cast<float>(i) / last) * 0.5f;
        section.from = middle - half, section.to = middle + half;
    }
    strip.Changed();
}

MeshRenderer* drawKonoha(GameObject& parent, std::string_view sprite, bool horizontal, const Drawn& how,
                         float first, float step) {
    constexpr int PIECES = 5;
    const std::shared_ptr<const Sprite> found = Prepare(FindSprite(sprite), how);
    auto mesh = std::make_shared<Mesh>();
    if (found) {
        const Vec2 corner = UpperLeft(*found, found->size), size = found->size;
        const float length = horizontal ? size.x : size.y;
        // A point on an arc whose radius is the picture's length: x is the way along the picture,
        // y the depth. With first -30 and step 12, the six sections run from -30 to 30 degrees, so
        // the way goes from 0 to the full length, while the depth rises from about 0.12 to 0.25 of
        // it near the middle and falls back.
        const auto section = [&](int i) {
            const float angle = (first + static_cast<float>(i) * step) * PI / 180.0f;
            return Vec2{length * 0.5f + std::sin(angle) * length, (std::cos(angle) - 0.75f) * length};
        };
        for (int i = 0; i < PIECES; ++i) {
            const Vec2 a = section(i), b = section(i + 1);
            // Each piece shows an equal fifth of the picture, however much of the arc's width it
            // covers; that is what makes it look bent.
            const float from = static_cast<float>(i) / PIECES, to = static_cast<float>(i + 1) / PIECES;
            const float right = corner.x + size.x, low = corner.y - size.y;
            if (horizontal)
                AddPatch(*mesh, found.get(), {from, 0.0f, to, 1.0f},
                         {Corner{{corner.x + a.x, corner.y, a.y}}, Corner{{corner.x + b.x, corner.y, b.y}},
                          Corner{{corner.x + a.x, low, a.y}}, Corner{{corner.x + b.x, low, b.y}}});
            else
                AddPatch(*mesh, found.get(), {0.0f, from, 1.0f, to},
                         {Corner{{corner.x, corner.y - a.x, a.y}}, Corner{{right, corner.y - a.x, a.y}},
                          Corner{{corner.x, corner.y - b.x, b.y}}, Corner{{right, corner.y - b.x, b.y}}});
        }
    }
    return ShowMesh(parent, NameOf(sprite), found.get(), std::move(mesh), how);
}

MeshRenderer* drawFlipImage(GameObject& parent, std::string_view sprite, bool below, const Drawn& how,
                            float gap) {
    const std::shared_ptr<const Sprite> found = Prepare(FindSprite(sprite), how);
    auto mesh = std::make_shared<Mesh>();
    if (found) {
        const Vec2 one = found->size;
        // The pivot belongs to the pair with its gap, not to the single picture. For a picture 100
        // high with a gap of 10 and the pivot in the middle, the first reaches from 105 down to 5,
        // and the second from -5 to -105.
        const Vec2 whole = below ? Vec2{one.x, one.y * 2.0f + gap} : Vec2{one.x * 2.0f + gap, one.y};
        const Vec2 corner = UpperLeft(*found, whole);
        const float left = corner.x, right = corner.x + whole.x, top = corner.y, bottom = corner.y - whole.y;
        const auto add = [&](float x0, float y0, float x1, float y1) {
            AddPatch(*mesh, found.get(), {},
                     {Corner{{x0, y0}}, Corner{{x1, y0}}, Corner{{x0, y1}}, Corner{{x1, y1}}});
        };
        add(left, top, left + one.x, top - one.y);
        // The second one starts at the far edge and runs back towards the first. Its corners are
        // thereby swapped, which mirrors the picture.
        if (below)
            add(left, bottom, left + one.x, bottom + one.y);
        else
            add(right, top, right - one.x, top - one.y);
    }
    return ShowMesh(parent, NameOf(sprite), found.get(), std::move(mesh), how);
}

MeshRenderer* drawFreeMesh(GameObject& parent, std::string_view sprite, std::span<const FreeQuad> quads,
                           const Drawn& how) {
    const std::shared_ptr<const Sprite> found = Prepare(FindSprite(sprite), how);
    auto mesh = std::make_shared<Mesh>();
    for (const FreeQuad& quad : quads) {
        if (!found) break;
        const Vec2 size = SizeFor(*found, quad.size), corner = UpperLeft(*found, size);
        const float tilt = quad.tilt * PI / 180.0f;
        // The lower edge stays and the upper one tips into the depth: a quad 100 high with a tilt
        // of 60 degrees stands only 50 high, and its upper edge lies about 87 further along z.
        const float low = corner.y - size.y - quad.at.y, high = low + size.y * std::cos(tilt);
        const float left = quad.at.x + corner.x, right = left + size.x,
                    far = quad.at.z + size.y * std::sin(tilt);
        AddPatch(*mesh, found.get(), {},
                 {Corner{{left, high, far}, quad.color}, Corner{{right, high, far}, quad.color},
                  Corner{{left, low, quad.at.z}, quad.color}, Corner{{right, low, quad.at.z}, quad.color}});
    }
    return ShowMesh(parent, NameOf(sprite), found.get(), std::move(mesh), how);
}

// --- All pictures of a tree ---

void sprendAlpha(GameObject& tree, float alpha) {
    EachRenderer(tree, [alpha](SpriteRenderer& renderer) {
        const Color color = renderer.GetColor();
        // The alpha is replaced, not multiplied: parts that were fainter than the others end up
        // equal to them.
        renderer.SetColor({color.r, color.g, color.b, alpha});
    });
}

void overColor(GameObject& tree, Color color) {
    // This replaces the alpha too, so a tree that was faded takes on the alpha of the new colour.
    EachRenderer(tree, [color](SpriteRenderer& renderer) { renderer.SetColor(color); });
}

void setSMask(GameObject& tree) {
    // From now on these pictures show only where a SpriteMask covers them; without one they
    // vanish.
    EachRenderer(
        tree, [](SpriteRenderer& renderer) { renderer.SetMaskInteraction(MaskInteraction::VISIBLE_INSIDE); });
}

Color funcColor(Color color, int32_t steps) {
    // Darker goes by tenths and brighter by fifths: -3 multiplies by 0.7 and 2 by 1.4. From -10
    // down everything is black, and upwards each channel stops at 1. The alpha stays.
    const float by = 1.0f + static_cast<float>(steps) * (steps < 0 ? 0.1f : 0.2f);
    const auto change = [by](float channel) { return std::clamp(channel * by, 0.0f, 1.0f); };
    return {change(color.r), change(color.g), change(color.b), color.a};
}

// --- Across the whole screen ---

void Sweep::Draw(GameObject& view, int32_t step, bool downwards) {
    // A negative step ends the sweep and removes the band; a later step from 0 on makes a new one.
    if (step < 0) {
        if (m_band) m_band->gameObject().Destroy();
        return;
    }
    const Vec2 middle{Stage::WIDTH * 0.5f, Stage::HEIGHT * 0.5f};
    const float length = (downwards ? LARGEST_SCREEN.y : LARGEST_SCREEN.x) * 2.5f;
    const float height = (downwards ? LARGEST_SCREEN.x : LARGEST_SCREEN.y) * 1.2f;
    // The band stands in the middle at step 60. Sideways it is 2750 long, so at step 0 it lies
    // 2750 to the left and at step 120 as far to the right, both times wholly off the screen.
    const float way = (static_cast<float>(step) / 60.0f - 1.0f) * length;
    // Made once and then only moved. Size and angle are set here, so the direction mustn't change
    // before the band has been removed.
    if (!m_band)
        m_band = drawZoomImage(view, SWEEP,
                               {.pivot = Pivot::CENTER,
                                .size = {length, height},
                                .angles = {0.0f, 0.0f, downwards ? -90.0f : 0.0f}});
    setObjectPos(m_band->gameObject(),
                 downwards ? Vec3(middle.x, middle.y + way) : Vec3(middle.x + way, middle.y));
}

GameObject* concuField(GameObject& view, std::string_view sprite, int32_t leaves, float wind, Order order) {
    constexpr float LIFE = 6.0f, STEPS = 60.0f;
    GameObject* field = makeGameObject(view, "leaves", {Stage::WIDTH * 0.5f, Stage::HEIGHT * 0.5f});
    // Kept inactive until the settings are complete, so that no leaf starts with the defaults.
    field->SetActive(false);
    auto* wave = field->AddComponent<ParticleSystem>();
    wave->SetSprite(FindSprite(sprite));
    wave->SetSortingOrder(order);
    ParticleSettings& s = wave->settings;
    s.shape = ParticleSettings::Shape::BOX;
    s.box = {LARGEST_SCREEN.y, LARGEST_SCREEN.x * 1.5f, 0.0f};  // turned: its up is the wind's way
    // The box's up is turned to the left for a negative wind and otherwise to the right. The sign
    // is used up here, which is why the speed takes the absolute value.
    s.shapeAngles = {0.0f, 0.0f, wind < 0.0f ? 90.0f : -90.0f};
    // The wind counts per step and the particles per second: a wind of 2 gives speeds from 150 to
    // 270.
    s.speed = Range((0.5f + std::abs(wind)) * STEPS, (2.5f + std::abs(wind)) * STEPS);
    s.lifetime = Range(LIFE * 0.6f, LIFE);
    // The mean life is 0.8 of LIFE, 4.8 seconds, so this rate keeps about `leaves` of them in the
    // air: 48 leaves need 10 new ones a second.
    s.rate = static_cast<float>(leaves) / (LIFE * 0.8f);
    s.maximum = leaves;
    s.size = Range(24.0f, 34.0f);
    s.rotation = Range(0.0f, 360.0f);
    s.spin = Range(-300.0f, 300.0f);
    s.gravity = {0.0f, -12.0f};
    // Leaves fade in and out over a tenth of their life, so none pops up or vanishes in the middle
    // of the screen.
    s.colorOverLife = {
        {0.0f, {1, 1, 1, 0}}, {0.1f, {1, 1, 1, 1}}, {0.9f, {1, 1, 1, 1}}, {1.0f, {1, 1, 1, 0}}};
    field->SetActive(true);
    wave->Seek(LIFE);  // they have been flying for a while
    return field;
}

}  // namespace game
