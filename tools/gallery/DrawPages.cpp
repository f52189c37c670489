// What the renderer can do, with pictures that are made on the spot.
#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Drawing.h"
#include "engine/draw/Light.h"
#include "engine/draw/LineRenderer.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SortingGroup.h"
#include "engine/draw/SpriteMask.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/TrailRenderer.h"
#include "engine/kernel/GameObject.h"
#include "engine/kernel/Time.h"
#include "tools/gallery/Pages.h"

using namespace engine;

namespace gallery {
namespace {

// Draws test pages for sprites, lines, particles, masks, materials, a scene in depth and effects
// on the whole picture. The flat pages begin with Stage, which makes a camera and returns the node
// that their objects hang from, in design pixels; Course sets up a perspective camera instead and
// works in plain units. Disc and Plate compute the pictures pixel by pixel. Effects builds the
// Sprites page first and then finds its camera by the path "Stage/Camera", so the names given in
// Stage matter.
constexpr Color PURPLE = Color::Rgb(0x5B1FB8), RED = Color::Rgb(0xFF3B6B), YELLOW = Color::Rgb(0xFFD93B),
                BLUE = Color::Rgb(0x8FE3FF), GREEN = Color::Rgb(0x3CCB6C), CREAM = Color::Rgb(0xFFF7E8),
                INK = Color::Rgb(0x2B1740);

// Distances inside the shape are negative. Cover is full from half a pixel inside, 0.5 on the edge
// and nothing from half a pixel outside, which smooths the edge over one pixel.
float Cover(float distance) { return std::clamp(0.5f - distance, 0.0f, 1.0f); }  // by the distance to an edge

// A white circle whose shape is in the alpha alone, so a colour set on the renderer tints it. The
// soft one fades from the middle outwards.
std::shared_ptr<Texture> Disc(int size, bool soft = false) {
    std::shared_ptr<Texture> texture = Texture::Create(size, size);
    const float radius = static_cast<float>(size) * 0.5f;
    for (int y = 0; y < size; ++y) {
        for (int x = 0; x < size; ++x) {
            // The half moves the measuring point to the middle of the pixel; without it the disc
            // would sit half a pixel off centre.
            const float away =
                Length(Vec2{static_cast<float>(x) + 0.5f - radius, static_cast<float>(y) + 0.5f - radius});
            const float fade = std::max(1.0f - away / radius, 0.0f);
            // Squared, the soft fade is down to 0.25 halfway out. The hard edge is drawn in by one
            // pixel: in a disc of 32 it lies 15 from the middle and the outermost pixels stay
            // clear, so nothing is cut off at the border.
            texture->SetPixel(x, y, Color{1, 1, 1, soft ? fade * fade : Cover(away - radius + 1)});
        }
    }
    return texture;
}

// A framed plate with corners and a striped middle, so that stretching and tiling can be told apart.
std::shared_ptr<const Sprite> Plate() {
    constexpr int SIZE = 60;
    std::shared_ptr<Texture> texture = Texture::Create(SIZE, SIZE);
    for (int y = 0; y < SIZE; ++y) {
        for (int x = 0; x < SIZE; ++x) {
            // How far the pixel lies outside a square that reaches 13 to each side of the middle.
            // Within the square it is 0, and measuring the length of both parts is what rounds the
            // corners.
            const float cx = std::max(std::abs(static_cast<float>(x) - 29.5f) - 13.0f, 0.0f);
            const float cy = std::max(std::abs(static_cast<float>(y) - 29.5f) - 13.0f, 0.0f);
            const float away = Length(Vec2{cx, cy});
            // Ink begins 23 from the middle and the plate ends at 29, so the frame is 6 wide.
            // Inside, the sum of x and y changes colour every 6 pixels, which gives slanted
            // stripes.
            Color color = away > 10.0f ? INK : (x + y) / 6 % 2 ? CREAM : YELLOW;
            color.a = Cover(away - 16.0f);
            texture->SetPixel(x, y, color);
        }
    }
    // Copied so that borders can be set on a sprite of its own. Borders of 20 hold the whole
    // rounded corner, whose curve takes up less than 17 pixels, and leave a middle of 20 by 20 to
    // stretch or repeat.
    auto sprite = std::make_shared<Sprite>(*Sprite::FromTexture(texture));
    sprite->left = sprite->right = sprite->top = sprite->bottom = 20;
    return sprite;
}

// The root and camera of a page: one unit is one of 750 x 1334 design pixels.
GameObject* Stage(GameObject& root, Color background = PURPLE) {
    GameObject* stage = GameObject::Create("Stage", &root);
    Camera* camera = GameObject::Create("Camera", stage)->AddComponent<Camera>();
    const Vec2 size = camera->TargetSize();
    // The design always fits whole. On a screen narrower than the design the width decides: 1000
    // by 2000 gives a height of 750 * 2000 / 1000 = 1500 units, more than the design needs. On a
    // wider one the height stays 1334 and the room is left at the sides.
    const float height = size.x / size.y < 750.0f / 1334.0f ? 750.0f * size.y / size.x : 1334.0f;
    // Brings that height to 2 units of the world, which is what the camera takes in from top to
    // bottom.
    stage->transform().SetLocalScale(Vec3(1, 1, 1) * (2.0f / height));
    camera->SetClear(Camera::Clear::COLOR, background);
    // A mask with one bit for each layer: this camera sees layer 0 only. Looks relies on that to
    // keep a figure on layer 9 out of the page.
    camera->SetLayers(1);
    return stage;
}

// Adds a sprite under the parent and returns its renderer, so that the pages can chain whatever
// sets it apart from the others.
SpriteRenderer* Show(GameObject* parent, std::shared_ptr<const Sprite> sprite, Vec2 at, Order order,
                     Color color = {}) {
    auto* shown = GameObject::Create("Sprite", parent)->AddComponent<SpriteRenderer>();
    shown->SetSprite(std::move(sprite));
    shown->SetColor(color);
    shown->SetSortingOrder(order);
    shown->transform().SetLocalPosition(at);
    return shown;
}

// Stands in for a panel of widgets.
class Panel : public Renderer {
public:
    Order depth = 0;
    // A member and not a local, because the draw item and the clips of inner panels hold pointers
    // to it.
    DrawClip clip;
    bool clips = false;
    void AddBox(Rect place, Color color) {
        // The place is in the panel's own units, so the box moves and turns with the panel. Boxes
        // add up; a later one doesn't replace an earlier one.
        m_geometry.AddQuad(place, {0, 0, 1, 1}, Rgba(color));
        MarkChanged();
    }

private:
    // Marks the item as a panel with its depth and passes on the clip only if clipping is switched
    // on. The clip's place is set here, so it follows this panel's transform.
    void Fill(DrawItem& item) override {
        item.panel = true;
        item.panelDepth = depth;
        clip.place = &transform();
        item.clip = clips ? &clip : nullptr;
        item.Add(m_geometry, transform(), nullptr);
    }
    Geometry m_geometry;
};

Panel* AddPanel(GameObject* parent, Vec2 at, Order order) {
    auto* panel = GameObject::Create("Panel", parent)->AddComponent<Panel>();
    panel->SetSortingOrder(order);
    panel->transform().SetLocalPosition(at);
    return panel;
}

void Sprites(GameObject& root) {
    GameObject* stage = Stage(root);
    const std::shared_ptr<const Sprite> plate = Plate();
    // The same plate five times: plain, mirrored, turned and tinted, mirrored by a negative scale
    // while being stretched, and translucent.
    Show(stage, plate, {-250, 560}, 1);
    Show(stage, plate, {-150, 560}, 1)->SetFlip(true, false);
    Show(stage, plate, {-50, 560}, 1, RED)->transform().SetLocalAngles({0, 0, 30});
    Show(stage, plate, {50, 560}, 1)->transform().SetLocalScale({-1.5f, 0.5f, 0});
    Show(stage, plate, {180, 560}, 1, {1, 1, 1, 0.4f});
    for (int i = 0; i < 3; ++i) {
        // One row for each kind of fill, at y 420, 270 and 120, and in each row the same three
        // sizes, so the kinds can be compared column by column.
        const SpriteFill fill = i == 0 ? SpriteFill::SIMPLE : i == 1 ? SpriteFill::SLICED : SpriteFill::TILED;
        const float y = 420.0f - static_cast<float>(i) * 150.0f;
        for (int k = 0; k < 3; ++k) {
            SpriteRenderer* shown = Show(stage, plate, {-250.0f + static_cast<float>(k) * 250.0f, y}, 1);
            shown->SetFill(fill);
            // Chosen around the borders of 20. A width of 30 is less than the two borders
            // together; 200 by 60 leaves a middle of 160 by 20, which is eight whole tiles; 145 by
            // 110 leaves 105 by 70, where the tiles don't come out even.
            shown->SetSize({k == 0   ? 30.0f
                            : k == 1 ? 200.0f
                                     : 145.0f,
                            k == 0   ? 130.0f
                            : k == 1 ? 60.0f
                                     : 110.0f});
        }
    }
    LineRenderer* line = GameObject::Create("Line", stage)->AddComponent<LineRenderer>();
    std::vector<Vec3> points;
    // x runs from -345 to 345 in steps of 15, and 33 degrees a step bring a new wave about every
    // eleven points.
    for (int i = 0; i < 47; ++i)
        points.push_back(
            {static_cast<float>(i * 15 - 345), 60.0f * SinDegrees(static_cast<float>(i) * 33.0f), 0});
    line->SetPoints(points);
    line->SetWidth(2, 16);
    // Turns widths given in design units into units of the world, so the line grows from 2 to 16
    // pixels of the design. The star below has no such factor, and its 0.02 comes to about 13 of
    // them.
    line->SetWidthFactor(2.0f / 1334.0f);
    line->SetColors(YELLOW, RED);
    line->transform().SetLocalPosition({0, -60, 0});
    LineRenderer* star = GameObject::Create("Star", stage)->AddComponent<LineRenderer>();
    points.clear();
    // Ten points, 36 degrees apart and in turn 110 and 50 from the middle, make a star with five
    // tips, the first pointing straight up. The loop closes the last side.
    for (int i = 0; i < 10; ++i) {
        const float angle = static_cast<float>(i) * 36.0f, away = i % 2 ? 50.0f : 110.0f;
        points.push_back({SinDegrees(angle) * away, CosDegrees(angle) * away, 0});
    }
    star->SetPoints(points);
    star->SetLoop(true);
    star->SetWidth(0.02f, 0.02f);
    star->SetColors(BLUE, BLUE);
    star->transform().SetLocalPosition({-200, -280, 0});

    auto* fan = GameObject::Create("Fan", stage)->AddComponent<MeshRenderer>();
    auto mesh = std::make_shared<Mesh>();
    mesh->vertices = {{0, 0, 0}, {-100, -60, 0}, {-60, 90, 0}, {80, 110, 0}, {120, -80, 0}};
    mesh->colors = {{1, 1, 1, 1}, RED, YELLOW, GREEN, BLUE};
    // Each triangle joins two neighbours on the rim with vertex 0 in the middle. The remainder
    // leads the last one back: for i = 4 it is 4, 0, 1.
    for (int i = 1; i <= 4; ++i)
        for (int corner : {i, 0, i % 4 + 1}) mesh->triangles.push_back(corner);
    fan->SetMesh(mesh);
    fan->transform().SetLocalPosition({150, -280, 0});
}

// Flies round a circle, for trails.
class Orbit : public Component {
    void OnFrame() override {
        // At 200 degrees a second a round takes 1.8 s, so a trail that lasts one second covers a
        // little more than half of it.
        const float angle = static_cast<float>(Time::Game()) * 200.0f;
        transform().SetLocalPosition({CosDegrees(angle) * 200.0f, SinDegrees(angle) * 120.0f - 380.0f, 0});
    }
};

void Particles(GameObject& root) {
    GameObject* stage = Stage(root, INK);
    const std::shared_ptr<Texture> soft = Disc(64, true), disc = Disc(32);
    // Returns the new system so that the caller can fill in its settings; the two uses below keep
    // a reference to them, which lasts as long as the component.
    auto add = [&](Vec2 at, std::shared_ptr<Texture> texture, std::string_view look) {
        auto* system = GameObject::Create("Particles", stage)->AddComponent<ParticleSystem>();
        system->SetTexture(std::move(texture));
        system->SetMaterial(Material::Create(look));
        system->transform().SetLocalPosition(at);
        return system;
    };
    ParticleSettings& fire = add({-180, 150}, soft, "Mobile/Particles/Additive")->settings;
    // 60 a second that live 0.9 s on average make about 54 flames at a time.
    fire.rate = 60, fire.lifetime = {0.6f, 1.2f}, fire.speed = {150, 300}, fire.size = {60, 110};
    // Turned by -90 degrees about x the shape sends them upwards and not into the picture; the 12
    // degrees spread them a little.
    fire.shapeAngles = {-90, 0, 0}, fire.angle = 12, fire.radius = 30;
    // The last colour has no alpha, so flames fade away and don't vanish at once.
    fire.colorOverLife = {{0, YELLOW}, {0.4f, RED}, {1, {0.4f, 0, 0.5f, 0}}};
    ParticleSettings& paper = add({180, 480}, disc, "UI/Default")->settings;
    // No steady stream: 80 pieces leave together at time 0.
    paper.shape = ParticleSettings::Shape::POINT, paper.rate = 0, paper.bursts = {{0, 80}},
    paper.duration = 2;
    paper.speed = {100, 420}, paper.gravity = {0, -300, 0}, paper.drag = 0.8f, paper.size = {10, 22};
    paper.color = BLUE, paper.otherColor = RED, paper.lifetime = 2, paper.spin = {-400, 400};
    // They grow during the first tenth of their life and shrink during the last fifth, which is
    // 0.2 s and 0.4 s of their 2 s.
    paper.sizeOverLife = {{0, 0}, {0.1f, 1}, {0.8f, 1}, {1, 0}};

    GameObject* comet = GameObject::Create("Comet", stage);
    comet->AddComponent<Orbit>();
    auto* trail = comet->AddComponent<TrailRenderer>();
    trail->SetTime(1);
    // In units of the world, like the star's width: about 33 design pixels at the head, narrowing
    // to nothing.
    trail->SetWidth(0.05f, 0);
    trail->SetColors(BLUE, {0.4f, 0.2f, 1, 0});
    trail->SetMinDistance(0.01f);
    trail->SetTexture(soft);
    trail->SetMaterial(Material::Create("Mobile/Particles/Additive"));
    auto* dust = comet->AddComponent<ParticleSystem>();
    dust->SetTexture(soft);
    dust->SetSortingOrder(1);
    dust->SetMaterial(Material::Create("Mobile/Particles/Additive"));
    // In world space the dust stays where it was shed while the comet flies on; otherwise the
    // whole cloud would circle along with it. 50 a second for 0.8 s are 40 specks at a time.
    dust->settings.worldSpace = true, dust->settings.rate = 50, dust->settings.lifetime = 0.8f;
    dust->settings.speed = 30, dust->settings.size = {10, 30};
    dust->settings.shape = ParticleSettings::Shape::CIRCLE, dust->settings.radius = 10;
    dust->settings.colorOverLife = {{0, CREAM}, {1, {0.2f, 0.4f, 1, 0}}};
}

void Masks(GameObject& root) {
    GameObject* stage = Stage(root);
    const std::shared_ptr<const Sprite> disc = Sprite::FromTexture(Disc(240)), plate = Plate();
    // A round window that acts on sprites whose order lies in the given range.
    auto window = [&](Vec2 at, Order back, Order front) {
        auto* mask = GameObject::Create("Mask", stage)->AddComponent<SpriteMask>();
        mask->SetSprite(disc);
        mask->SetBackOrder(back);
        mask->SetFrontOrder(front);
        mask->transform().SetLocalPosition(at);
    };
    // Inside and outside of two windows; the strip above them has an order that no mask reaches.
    window({-170, 400}, 1, 5);
    // The windows are 240 across and 140 apart, so they overlap, which shows whether two masks
    // count as one area.
    window({-30, 400}, 1, 5);
    // The same place twice, cream inside the windows and translucent blue outside, and then the
    // red strip, whose order 6 lies beyond the masks' 5.
    for (int i = 0; i < 3; ++i) {
        SpriteRenderer* tiles = Show(stage, plate, {-100, 400.0f + (i == 2 ? 110.0f : 0.0f)}, i == 2 ? 6 : 2);
        tiles->SetFill(SpriteFill::TILED);
        tiles->SetSize({500, i == 2 ? 30.0f : 260.0f});
        tiles->SetColor(i == 0 ? CREAM : i == 1 ? Color{0.3f, 0.2f, 0.8f, 0.6f} : RED);
        tiles->SetMaskInteraction(i == 0   ? MaskInteraction::VISIBLE_INSIDE
                                  : i == 1 ? MaskInteraction::VISIBLE_OUTSIDE
                                           : MaskInteraction::NONE);
    }
    // A figure in a group between two panels: its parts have wild orders of their own.
    AddPanel(stage, {0, 60}, 10)->AddBox({-300, -90, 600, 180}, BLUE);
    GameObject* figure = GameObject::Create("Figure", stage);
    // The group sorts its parts among themselves and takes its place among the others as one thing
    // of order 11. Without it, 5000 and 9000 would come before the green panel and -3 would fall
    // behind the blue one.
    figure->AddComponent<SortingGroup>()->SetSortingOrder(11);
    figure->transform().SetLocalPosition({0, 60, 0});
    Show(figure, disc, {0, 0}, 5000, YELLOW)->transform().SetLocalScale({0.9f, 0.9f, 0});
    Show(figure, disc, {-40, 30}, 9000, INK)->transform().SetLocalScale({0.15f, 0.15f, 0});
    Show(figure, disc, {40, 30}, 9001, INK)->transform().SetLocalScale({0.15f, 0.15f, 0});
    // Added last but of the lowest order, so it lies behind the yellow face and shows as a rim:
    // 264 across against 216.
    Show(figure, disc, {0, -30}, -3, RED)->transform().SetLocalScale({1.1f, 1.1f, 0});
    AddPanel(stage, {0, -10}, 12)->AddBox({-300, -20, 600, 40}, GREEN);

    // Panels clipped by soft rectangles, one turned within another, and by a texture.
    Panel* outer = AddPanel(stage, {-180, -280}, 20);
    outer->AddBox({-200, -200, 400, 400}, RED);
    outer->clips = true;
    // The box is larger than the clip on every side, so each edge that can be seen is the clip's.
    // The softness differs by direction: 4 across and 40 up and down.
    outer->clip.size = {300, 200}, outer->clip.softness = {4, 40};
    Panel* inner = AddPanel(&outer->gameObject(), {60, 40}, 21);
    inner->transform().SetLocalAngles({0, 0, 30});
    inner->AddBox({-300, -300, 600, 600}, YELLOW);
    inner->clips = true;
    inner->clip.size = {160, 160};
    // The inner panel is cut by both rectangles. Being a child only makes it move with the outer
    // one; the link between the clips has to be set by hand.
    inner->clip.outer = &outer->clip;
    Panel* shaped = AddPanel(stage, {180, -280}, 20);
    shaped->AddBox({-150, -150, 300, 300}, GREEN);
    shaped->AddBox({-150, -20, 300, 40}, CREAM);
    shaped->clips = true;
    // As large as the disc that serves as mask, so the picture is not stretched. The box of 300
    // reaches beyond it and is cut to a circle.
    shaped->clip.size = {240, 240};
    shaped->clip.mask = disc->texture;

    Show(stage, disc, {-180, -540}, 30)->SetMaterial(Material::Create("Custom/MaskSten"));
    // Same order as the disc before it and moved 60 to the right, so the overlap of the two
    // materials can be seen as well as what lies outside it.
    SpriteRenderer* stripes = Show(stage, plate, {-120, -540}, 30);
    stripes->SetFill(SpriteFill::TILED);
    stripes->SetSize({300, 240});
    stripes->SetMaterial(Material::Create("Custom/TransparentMask"));
}

void Looks(GameObject& root) {
    GameObject* stage = Stage(root);
    const std::shared_ptr<const Sprite> disc = Sprite::FromTexture(Disc(130)), plate = Plate();
    // Stripes behind the middle columns only. The outer ones stand on the plain background, so
    // each way of blending can be seen on both.
    SpriteRenderer* ground = Show(stage, plate, {0, 0}, 0, {0.8f, 0.8f, 0.8f, 1});
    ground->SetFill(SpriteFill::TILED);
    ground->SetSize({300, 1300});
    constexpr std::string_view NAMES[] = {"UI/Default",
                                          "Custom/TransparentColor",
                                          "Custom/TransparentNega",
                                          "Custom/GraFill",
                                          "Mobile/Particles/Alpha Blended",
                                          "Mobile/Particles/Additive",
                                          "Mobile/Particles/Multiply",
                                          "Legacy Shaders/Particles/Alpha Blended",
                                          "Legacy Shaders/Particles/Additive",
                                          "Legacy Shaders/Particles/~Additive-Multiply",
                                          "Unlit/Transparent",
                                          "Zuzubell/CRT"};
    // Each look twice, untinted and then in a translucent orange, three looks to a row. For i = 4
    // and k = 1 the place is column 3 of row 1: x 50, y 350. The count has to match the length of
    // NAMES.
    for (int i = 0; i < 12; ++i) {
        for (int k = 0; k < 2; ++k) {
            const Vec2 at{-250.0f + static_cast<float>(i % 3 * 2 + k) * 100.0f,
                          510.0f - static_cast<float>(i / 3) * 160.0f};
            SpriteRenderer* shown = Show(stage, disc, at, 1, k ? Color{1, 0.4f, 0.2f, 0.7f} : Color());
            shown->SetMaterial(Material::Create(NAMES[i]));
            // Set on the renderer's own material, and only for the last of the looks.
            if (i == 11) shown->OwnMaterial().SetFloat("_RGBNoise", 1);
        }
    }
    // A strip that is bent anew in every frame
    class Strip : public Component {
        void OnFrame() override {
            // Writes into the mesh that the renderer already shows. It needs a MeshRenderer beside
            // it whose mesh has at least 80 vertices, and both are set up below before the
            // component is added.
            Mesh& mesh = *GetComponent<MeshRenderer>()->GetMesh();
            const float time = static_cast<float>(Time::Game()) * 200.0f;
            for (int i = 0; i < 40; ++i) {
                // x runs from -312 to 312. The lower edge swings by 40 and the upper by only 16,
                // so the strip's height varies between 76 and 124 and never turns over.
                const float x = static_cast<float>(i) * 16.0f - 312.0f,
                            bend = SinDegrees(x * 0.9f + time) * 40.0f;
                mesh.vertices[static_cast<size_t>(i) * 2] = {x, bend - 50.0f, 0};
                mesh.vertices[static_cast<size_t>(i) * 2 + 1] = {x, bend * 0.4f + 50.0f, 0};
            }
            // The vertices were changed behind the renderer's back, so the mesh has to be told.
            mesh.Changed();
        }
    };
    auto* strip = GameObject::Create("Strip", stage)->AddComponent<MeshRenderer>();
    auto mesh = std::make_shared<Mesh>();
    // Only room is made here; Strip fills in the places in each frame.
    mesh->vertices.resize(80);
    // Vertices go in pairs, lower then upper. Two triangles join each pair to the next, 0, 1, 3
    // and 0, 3, 2 for the first; the last pair has no next one, hence the test for 39.
    for (int i = 0; i < 40; ++i) {
        mesh->uv.push_back({static_cast<float>(i) / 5.0f, 0});
        mesh->uv.push_back({static_cast<float>(i) / 5.0f, 1});
        if (i < 39)
            for (int corner : {0, 1, 3, 0, 3, 2}) mesh->triangles.push_back(i * 2 + corner);
    }
    // Plate makes a new texture at each call, so switching on repetition leaves the plates above
    // as they are. It is needed because the strip's u goes up to 7.8, far beyond one picture.
    const auto repeated = std::const_pointer_cast<Texture>(Plate()->texture);
    repeated->SetRepeat(true);
    strip->SetMesh(mesh);
    strip->SetTexture(repeated);
    strip->SetSortingOrder(2);
    strip->transform().SetLocalPosition({0, -250, 0});
    strip->gameObject().AddComponent<Strip>();

    // A picture of its own, in large points, shown twice
    const std::shared_ptr<Texture> target = Texture::CreateTarget(64, 64, {.smooth = false});
    // Hangs from the root and not from the stage, so the stage's scale doesn't apply: here one
    // unit is a unit of the world.
    GameObject* apart = GameObject::Create("Apart", &root);
    Camera* camera = GameObject::Create("Small camera", apart)->AddComponent<Camera>();
    camera->SetTarget(target);
    camera->SetClear(Camera::Clear::COLOR, {0, 0, 0, 0});
    // Sees only layer 9, where the face is put below, while the page's camera sees only layer 0.
    // The face therefore shows up in the target and not directly on the page.
    camera->SetLayers(1u << 9);
    SpriteRenderer* face = Show(apart, disc, {0, 0}, 0, GREEN);
    // 130 pixels at 0.014 are 1.82 units, just short of the 2 that the small camera takes in.
    face->transform().SetLocalScale(Vec3(1, 1, 1) * 0.014f);
    face->gameObject().SetLayer(9);
    // The target's 64 pixels are shown at three times their size, and unsmoothed, so the single
    // points stay visible; one copy is tinted red.
    for (int i = 0; i < 2; ++i)
        Show(stage, Sprite::FromTexture(target), {i ? 150.0f : -150.0f, -500}, 3, i ? Color() : RED)
            ->transform()
            .SetLocalScale({3, 3, 0});
}

// A road seen in perspective, to test order by distance, solid bodies, light, sky, and things that
// turn towards the camera.
void Course(GameObject& root) {
    Camera* camera = GameObject::Create("Camera", &root)->AddComponent<Camera>();
    camera->SetPerspective(60);
    camera->SetPlanes(0.1f, 100);
    camera->SetClear(Camera::Clear::SKY);
    camera->transform().SetLocalPosition({2.5f, 3.5f, -6});
    camera->transform().SetLocalAngles({20, -15, 0});
    // The camera clears with the sky, and the sky is set for all drawing, not on the camera.
    const std::shared_ptr<Material> sky = Material::Create("Skybox/Gradient");
    sky->SetFloat("_Exposure", 0.55f);
    Drawing::instance().SetSky(sky);
    Light* sun = GameObject::Create("Sun", &root)->AddComponent<Light>();
    sun->transform().SetLocalAngles({50, 30, 0});

    const std::shared_ptr<const Sprite> plate = Plate(), disc = Sprite::FromTexture(Disc(64));
    // 240 by 1800 at a scale of 0.02 is 4.8 wide and 36 long. Turned by 90 degrees it lies flat,
    // and its middle at z 14 makes it reach from -4 to 32.
    SpriteRenderer* road = Show(&root, plate, {0, 0}, 0, {0.6f, 0.6f, 0.7f, 1});
    road->SetFill(SpriteFill::TILED);
    road->SetSize({240, 1800});
    road->transform().SetLocalScale({0.02f, 0.02f, 1});
    road->transform().SetLocalAngles({90, 0, 0});
    road->transform().SetLocalPosition({0, 0, 14});
    // Flat pictures of one order: the far ones come first, by themselves.
    for (int i = 0; i < 9; ++i) {
        // Multiplying by 5 modulo 9 visits every distance once but out of order: 0, 5, 1, 6, 2 and
        // so on. Trees drawn in the order of their creation would overlap wrongly. The colour goes
        // from green near by to yellow at z 20.
        const float z = static_cast<float>((i * 5) % 9) * 2.5f;
        SpriteRenderer* tree = Show(&root, disc, {}, 1, Lerp(GREEN, YELLOW, z / 20.0f));
        tree->transform().SetLocalPosition({i % 2 ? -1.2f : 1.2f, 1.0f, z});
        tree->transform().SetLocalScale(Vec3(1, 1, 1) * 0.03f);
    }
    // Solid things hide what is behind them in space, whatever the order.
    auto solid = [&](std::shared_ptr<Mesh> mesh, Vec3 at, Color color) {
        auto* shown = GameObject::Create("Solid", &root)->AddComponent<MeshRenderer>();
        shown->SetMesh(std::move(mesh));
        shown->SetMaterial(Material::Create("Mesh/Lit"));
        shown->SetColor(color);
        // Lower than the road and the trees, so that if order alone decided, both would cover the
        // solid things.
        shown->SetSortingOrder(-5);
        shown->transform().SetLocalPosition(at);
        return shown;
    };
    // Cube and ball are raised by half their height, 0.6 and 0.7, and so stand on the road.
    solid(Mesh::Cube({1.2f, 1.2f, 1.2f}), {0, 0.6f, 3}, RED)->transform().SetLocalAngles({0, 30, 0});
    solid(Mesh::Ball(0.7f, 16), {0.3f, 0.7f, 0.2f}, CREAM)->SetTexture(plate->texture);
    // Ropes along the road and across it are equally wide; pictures of emitters that lie stand upright.
    for (float side : {-1.0f, 1.0f}) {
        auto* rope = GameObject::Create("Rope", &root)->AddComponent<LineRenderer>();
        // Along the road's edge, 2.4 from its middle, and then across to the other side at z 20,
        // so each rope is seen both lengthwise and from the front.
        rope->SetPoints({{side * 2.4f, 1, -1}, {side * 2.4f, 1, 20}, {-side * 2.4f, 1, 20}});
        rope->SetWidth(0.15f, 0.15f);
        rope->SetColors(YELLOW, RED);
        rope->SetSortingOrder(2);
    }
    GameObject* fountain = GameObject::Create("Fountain", &root);
    fountain->transform().SetLocalPosition({-2, 0, 3});
    // Stands the emitter's z axis upright. That is why gravity points along -z here, but along -y
    // for the paper, which isn't turned. At speed 3 against 4 the drops rise for 0.75 s, to about
    // 1.1, before they fall.
    fountain->transform().SetLocalAngles({-90, 0, 0});
    auto* drops = fountain->AddComponent<ParticleSystem>();
    drops->SetTexture(disc->texture);
    drops->SetSortingOrder(3);
    drops->settings.rate = 40, drops->settings.lifetime = 1, drops->settings.speed = 3;
    drops->settings.radius = 0.1f, drops->settings.size = {0.1f, 0.25f};
    drops->settings.gravity = {0, 0, -4}, drops->settings.color = BLUE;
}

// Passes the finished picture of its camera through a material. The material is set right after
// the component is added.
class Effect : public Component {
public:
    std::shared_ptr<Material> material;

private:
    void OnImage(ImagePass& pass) override { pass.Draw(pass.source, pass.destination, material); }
};

// The number is a template argument so that each effect becomes a plain function that fits the
// table of pages. It has to stay within NAMES, 0 to 4.
template <int NUMBER>
void Effects(GameObject& root) {
    Sprites(root);
    constexpr std::string_view NAMES[] = {"Zuzubell/RadialBlur", "Zuzubell/Pixelation", "Zuzubell/ReverseRGB",
                                          "Zuzubell/Raster", "Zuzubell/Blur"};
    auto* effect = root.Find("Stage/Camera")->AddComponent<Effect>();
    effect->material = Material::Create(NAMES[NUMBER]);
    // Effects 2 and 3 get no values and run with what their materials bring along.
    if (NUMBER == 0)
        effect->material->SetFloat("_Strength", 0.3f), effect->material->SetFloat("_SampleCount", 16);
    // A tenth of the design's 750 by 1334, so the blocks come out about 10 design pixels wide and
    // high.
    if (NUMBER == 1)
        effect->material->SetFloat("_PixelNumberX", 75), effect->material->SetFloat("_PixelNumberY", 133);
    if (NUMBER == 4) effect->material->SetFloat("_Size", 12);
}

}  // namespace

std::span<const SceneEntry> DrawPages() {
    // Static because the returned span only points to the entries; an ordinary local would be gone
    // when the function returns.
    static constexpr SceneEntry PAGES[] = {
        {"draw/sprites", Sprites},       {"draw/particles", Particles}, {"draw/masks", Masks},
        {"draw/looks", Looks},           {"draw/course", Course},       {"draw/radial-blur", Effects<0>},
        {"draw/pixelation", Effects<1>}, {"draw/negative", Effects<2>}, {"draw/raster", Effects<3>},
        {"draw/blur", Effects<4>},
    };
    return PAGES;
}

}  // namespace gallery
