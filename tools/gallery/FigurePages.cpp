// Figures as they live in the game: one of each state, side by side. Behind the name another word may stand:
// "figure/ui_dirovu/dance" shows six moments of every state with "dance" in its name, "atlas/UI/button" the
// sprites with "button" in theirs; "atlas/UI/" names all of them.
#include <algorithm>
#include <cmath>
#include <optional>

#include "engine/asset/Atlas.h"
#include "engine/base/Text.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/figure/Animator.h"
#include "engine/figure/ObjectTemplate.h"
#include "engine/kernel/GameObject.h"
#include "engine/kernel/Log.h"
#include "engine/kernel/Phone.h"
#include "engine/kernel/Resources.h"
#include "engine/widget/TextWidget.h"
#include "engine/widget/UIPanel.h"
#include "tools/gallery/Pages.h"

using namespace engine;

namespace gallery {
namespace {

// A camera that shows the design screen, one unit a pixel.
void AddCamera(GameObject& root) {
    auto* camera = GameObject::Create("Camera", &root)->AddComponent<Camera>();
    camera->SetClear(Camera::Clear::COLOR, Color::Rgb(0x5B1FB8));
    const Screen& screen = Phone::Current().GetScreen();
    const float ratio = static_cast<float>(screen.height) / static_cast<float>(std::max(1, screen.width));
    // Half the height of the view. At 750 x 1334 both values come to 667; a screen twice as tall
    // as wide gets 750, which keeps the full width of 750 units in sight.
    camera->SetOrthographic(std::max(667.0f, 375.0f * ratio));
    camera->SetPlanes(-1000.0f, 1000.0f);
}

// What the page's subject names, and the word behind it, if any.
template <class T>
std::shared_ptr<const T> LoadSubject(const std::string& folder, std::optional<std::string>& word) {
    // Tries the part before the last slash first: "UI/button" loads "UI" and leaves "button" as
    // the word. If that finds nothing, the whole name is loaded and word stays unset. An unset
    // word means no filter, while an empty one is a filter that matches everything.
    const std::string name = Phone::Current().Setting("subject");
    const size_t slash = name.rfind('/');
    std::shared_ptr<const T> found;
    if (slash != std::string::npos) found = Resources::Load<T>(folder + name.substr(0, slash));
    if (found) {
        word = name.substr(slash + 1);
    } else {
        found = Resources::Load<T>(folder + name);
    }
    if (!found) LogWarning("there is no \"" + name + "\"");
    return found;
}

TextWidget* AddText(GameObject& root, std::string text, Vec2 middle, Vec2 size) {
    // All texts of a page share one panel, made at the first call. Its high order keeps them in
    // front of the figures.
    GameObject* panel = root.Find("Texts");
    if (!panel) {
        panel = GameObject::Create("Texts", &root);
        panel->AddComponent<UIPanel>()->SetOrder(10000);
    }
    auto* widget = GameObject::Create(text, panel)->AddComponent<TextWidget>();
    widget->SetMarkUp(false);
    widget->SetSize(static_cast<int>(size.x), static_cast<int>(size.y));
    widget->SetFontSize(18);
    // The text has already served as the object's name, so it can be moved from only now.
    widget->SetText(std::move(text));
    widget->transform().SetLocalPosition(middle);
    return widget;
}

// How far a figure's sprites reach from its root.
Rect Extent(GameObject& figure) {
    // Starts as a box of 2 x 2 around the root, so that a figure without sprites still has a width
    // and height to divide by.
    float left = -1.0f, right = 1.0f, bottom = -1.0f, top = 1.0f;
    for (SpriteRenderer* sprite : figure.GetComponentsBelow<SpriteRenderer>(true)) {
        if (!sprite->GetSprite()) continue;
        const Vec2 size = sprite->Size(), pivot = sprite->GetSprite()->pivot;
        // All four corners count, because a turned or mirrored sprite may reach furthest with any
        // of them.
        for (const Vec2 corner : {Vec2{}, size, Vec2{size.x, 0.0f}, Vec2{0.0f, size.y}}) {
            // Goes through world space and back into the figure's own, so the figure's place and
            // scale on the page do not matter.
            const Vec3 at = figure.transform().ToLocal(sprite->transform().ToWorld(corner - pivot));
            left = std::min(left, at.x), right = std::max(right, at.x);
            bottom = std::min(bottom, at.y), top = std::max(top, at.y);
        }
    }
    return {left, bottom, right - left, top - bottom};
}

// One of the figures on the page.
struct Shown {
    std::string name;
    int layer = 0;
    float time = -1.0f;  // where its state stands still; below 0 it lives
};

// Stands still from the first picture on: no rule of its own takes it on from there.
void Freeze(Animator& animator, const Shown& shown) {
    // Puts every layer into its start state first, then the wanted state over its own layer; the
    // other order would overwrite it. The step of no time applies the pose, and it has to come
    // before the animator is switched off.
    const std::vector<AnimationLayer>& layers = animator.States()->layers;
    for (int i = 0; const AnimationLayer& layer : layers)
        animator.Play(layer.states[static_cast<size_t>(layer.start)].name, i++);
    animator.Play(shown.name, shown.layer, shown.time);
    animator.Advance(0.0f);
    animator.SetEnabled(false);
}

void BuildFigure(GameObject& root) {
    constexpr int MOMENTS = 6;
    AddCamera(root);
    std::optional<std::string> word;
    const auto figure = LoadSubject<ObjectTemplate>("", word);
    if (!figure) return;
    std::vector<Shown> all;
    if (figure->states()) {
        // Without a word the page takes the states of layer 0, left running. With one it takes
        // matching states of every layer, each at the moments 0, 1/6 and so on up to 5/6 of its
        // length.
        for (int layer = 0; const AnimationLayer& each : figure->states()->layers) {
            for (const AnimationState& state : each.states) {
                if (!word && layer == 0) all.push_back({state.name});
                for (int moment = 0; moment < MOMENTS; ++moment)
                    if (word && state.name.find(*word) != std::string::npos)
                        all.push_back({state.name, layer, static_cast<float>(moment) / MOMENTS});
            }
            ++layer;
        }
    }
    // A figure without states, or without a match, still gets one place, with an empty name and a
    // time below 0.
    if (all.empty()) all.emplace_back();
    // Fewer columns than rows suit the tall page: 10 states give 3 columns and 4 rows.
    int columns = static_cast<int>(std::ceil(std::sqrt(static_cast<float>(all.size()) * 0.7f)));
    // Keeps the six moments of a state together. Four states or more get a row of six each; up to
    // three states get two rows of three each, which leaves larger cells.
    if (word) columns = all.size() > 3 * MOMENTS ? MOMENTS : MOMENTS / 2;
    const int rows = (static_cast<int>(all.size()) + columns - 1) / columns;
    const Vec2 cell{730.0f / static_cast<float>(columns), 1300.0f / static_cast<float>(rows)};
    for (int i = 0; i < static_cast<int>(all.size()); ++i) {
        const Shown& shown = all[static_cast<size_t>(i)];
        GameObject* place = GameObject::Create(shown.name, &root);
        GameObject* made = figure->Instantiate(place);
        if (!made) return;
        made->transform().SetLocalPosition({});
        // Measured before the place is scaled and moved. The scale below only shrinks, never
        // enlarges, and leaves 15 percent of the cell free.
        const Rect extent = Extent(*made);
        const float scale = std::min({1.0f, cell.x / extent.width * 0.85f, cell.y / extent.height * 0.85f});
        const Vec2 middle{extent.x + extent.width / 2.0f, extent.y + extent.height / 2.0f};
        const Vec2 at{-365.0f + cell.x * (static_cast<float>(i % columns) + 0.5f),
                      650.0f - cell.y * (static_cast<float>(i / columns) + 0.5f)};
        place->transform().SetLocalScale({scale, scale, 1.0f});
        // Brings the middle of the figure, not its root, to the middle of the cell. With a middle
        // 100 above the root and a scale of 0.5, the root goes 50 below the cell's middle.
        place->transform().SetLocalPosition(at - middle * scale);
        for (ParticleSystem* particles : made->GetComponentsBelow<ParticleSystem>(true))
            particles->settings.playOnEnable = true;  // also those that wait for the game
        auto* animator = made->GetComponent<Animator>();
        if (!animator) continue;
        if (shown.time < 0.0f) {
            animator->Play(shown.name, 0);
            continue;
        }
        Freeze(*animator, shown);
        // Turns the fraction into seconds: 0.5 of a state that lasts 2 seconds reads 1.00. Freeze
        // must have run, since the length is that of the layer's current state.
        const float seconds = shown.time * animator->CurrentState(shown.layer).length;
        AddText(root, Format("{0} {1:0.00}", shown.name, seconds), at - Vec2{0.0f, cell.y * 0.5f - 10.0f},
                {cell.x - 8.0f, 20.0f});
    }
}

void BuildAtlas(GameObject& root) {
    AddCamera(root);
    std::optional<std::string> word;
    const auto atlas = LoadSubject<Atlas>("Atlas/", word);
    if (!atlas) return;
    // Room for a caption. Only a filtered page has captions, so without a word sprites take just
    // their own size.
    const Vec2 name = word ? Vec2{120.0f, 20.0f} : Vec2();
    std::vector<const AtlasSprite*> sprites;
    for (const AtlasSprite& sprite : atlas->sprites())
        if (!word || sprite.name.find(*word) != std::string::npos) sprites.push_back(&sprite);
    // Rows from the top; all of it shrinks until it fits.
    for (float scale = 1.0f; scale > 0.05f; scale *= 0.85f) {
        // A trial that only works out places. Objects are made after the whole layout has fitted,
        // so a scale that fails leaves nothing behind.
        std::vector<Vec2> places;
        float x = 0.0f, y = 0.0f, row = 0.0f;
        for (const AtlasSprite* sprite : sprites) {
            const Vec2 size{std::max(sprite->size.x * scale, name.x), sprite->size.y * scale + name.y};
            // Starts a new row when the sprite would pass 740. A sprite wider than that stays at
            // the start of its row, as x is still 0 there.
            if (x > 0.0f && x + size.x > 740.0f) x = 0.0f, y += row + 8.0f, row = 0.0f;
            places.push_back({x, y});
            x += size.x + 8.0f;
            row = std::max(row, size.y);
        }
        // Too tall, so the next smaller scale is tried: 1, 0.85, 0.7225 and on. If none above 0.05
        // fits, the page stays empty.
        if (y + row > 1320.0f) continue;
        for (size_t i = 0; i < places.size(); ++i) {
            const AtlasSprite& sprite = *sprites[i];
            GameObject* object = GameObject::Create(sprite.name, &root);
            object->AddComponent<SpriteRenderer>()->SetSprite(Sprite::FromAtlas(atlas, sprite.name));
            object->transform().SetLocalScale({scale, scale, 1.0f});
            // Places count downwards from the top left, the world upwards, and the object sits at
            // its pivot. A sprite of 100 x 60 with its pivot at (50, 30), first on the page at
            // scale 1, goes to (-320, 630), so its top edge lies at 660.
            object->transform().SetLocalPosition(
                {-370.0f + places[i].x + sprite.pivot.x * scale,
                 660.0f - places[i].y - (sprite.size.y - sprite.pivot.y) * scale});
            if (!word) continue;
            const float below = places[i].y + sprite.size.y * scale;
            AddText(root, Format("{0} {1} x {2}", sprite.name, sprite.size.x, sprite.size.y),
                    {-370.0f + places[i].x + name.x * 0.5f, 660.0f - below - name.y * 0.5f}, name);
        }
        return;
    }
}

// All signs of a number font, as code prints them.
void BuildFont(GameObject& root) {
    AddCamera(root);
    std::optional<std::string> word;
    const auto font = LoadSubject<BitmapFont>("", word);
    if (!font) return;
    std::u32string signs;
    for (const auto& [sign, glyph] : font->glyphs) signs += sign;
    // Puts the signs in order of their code points, whatever order the glyphs are kept in.
    std::ranges::sort(signs);
    TextWidget* text = AddText(root, ToUtf8(signs), {}, {730.0f, 1300.0f});
    text->SetBitmapFont(font);
    // Replaces the size that AddText has set with the font's own height.
    text->SetFontSize(static_cast<int>(font->height));
}

void BuildTexture(GameObject& root) {
    AddCamera(root);
    // Takes the whole subject as the texture's name, slashes included; there is no word to filter
    // by here.
    const std::string name = Phone::Current().Setting("subject");
    const std::shared_ptr<const Texture> texture = LoadTexture(name);
    if (!texture) return LogWarning("there is no \"" + name + "\"");
    auto* picture = GameObject::Create(name, &root)->AddComponent<SpriteRenderer>();
    picture->SetSprite(Sprite::FromTexture(texture));
    // Shrinks a large texture to fit and leaves a small one as it is: 1480 x 1000 gets a scale of
    // 0.5.
    const float scale = std::min({1.0f, 740.0f / texture->Size().x, 1320.0f / texture->Size().y});
    picture->transform().SetLocalScale({scale, scale, 1.0f});
}

// The builders are handed just the root, so each reads what to show from the phone's "subject"
// setting.
constexpr SceneEntry PAGES[] = {
    {"figure/", BuildFigure},
    {"atlas/", BuildAtlas},
    {"font/", BuildFont},
    {"texture/", BuildTexture},
};

}  // namespace

std::span<const SceneEntry> FigurePages() { return PAGES; }

}  // namespace gallery
