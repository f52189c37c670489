// Figures as they live in the game: one of each state, side by side.
#include <algorithm>
#include <cmath>

#include "engine/asset/Atlas.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/figure/Animator.h"
#include "engine/figure/ObjectTemplate.h"
#include "engine/kernel/GameObject.h"
#include "engine/kernel/Log.h"
#include "engine/kernel/Phone.h"
#include "engine/kernel/Resources.h"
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
    camera->SetOrthographic(std::max(667.0f, 375.0f * ratio));
    camera->SetPlanes(-1000.0f, 1000.0f);
}

// How far a figure's sprites reach from its root.
Rect Extent(GameObject& figure) {
    float left = -1.0f, right = 1.0f, bottom = -1.0f, top = 1.0f;
    for (SpriteRenderer* sprite : figure.GetComponentsBelow<SpriteRenderer>(true)) {
        if (!sprite->GetSprite()) continue;
        const Vec2 size = sprite->Size(), pivot = sprite->GetSprite()->pivot;
        for (const Vec2 corner : {Vec2{}, size, Vec2{size.x, 0.0f}, Vec2{0.0f, size.y}}) {
            const Vec3 at = figure.transform().ToLocal(sprite->transform().ToWorld(corner - pivot));
            left = std::min(left, at.x), right = std::max(right, at.x);
            bottom = std::min(bottom, at.y), top = std::max(top, at.y);
        }
    }
    return {left, bottom, right - left, top - bottom};
}

void BuildFigure(GameObject& root) {
    AddCamera(root);
    const std::string name = Phone::Current().Setting("subject");
    const auto figure = Resources::Load<ObjectTemplate>(name);
    if (!figure) return LogWarning("no figure \"" + name + "\"");
    std::vector<std::string> states{""};
    if (figure->states()) {
        states.clear();
        for (const AnimationState& state : figure->states()->layers[0].states) states.push_back(state.name);
    }
    const int columns = static_cast<int>(std::ceil(std::sqrt(static_cast<float>(states.size()) * 0.7f)));
    const int rows = (static_cast<int>(states.size()) + columns - 1) / columns;
    const Vec2 cell{730.0f / static_cast<float>(columns), 1300.0f / static_cast<float>(rows)};
    for (int i = 0; i < static_cast<int>(states.size()); ++i) {
        GameObject* place = GameObject::Create(states[static_cast<size_t>(i)], &root);
        GameObject* made = figure->Instantiate(place);
        if (!made) return;
        made->transform().SetLocalPosition({});
        const Rect extent = Extent(*made);
        const float scale = std::min({1.0f, cell.x / extent.width * 0.85f, cell.y / extent.height * 0.85f});
        const Vec2 middle{extent.x + extent.width / 2.0f, extent.y + extent.height / 2.0f};
        place->transform().SetLocalScale({scale, scale, 1.0f});
        place->transform().SetLocalPosition(Vec2{-365.0f + cell.x * (static_cast<float>(i % columns) + 0.5f),
                                                 650.0f - cell.y * (static_cast<float>(i / columns) + 0.5f)} -
                                            middle * scale);
        if (auto* animator = made->GetComponent<Animator>())
            animator->Play(states[static_cast<size_t>(i)], 0);
        for (ParticleSystem* particles : made->GetComponentsBelow<ParticleSystem>(true))
            particles->settings.playOnEnable = true;  // also those that wait for the game
    }
}

void BuildAtlas(GameObject& root) {
    AddCamera(root);
    const std::string name = Phone::Current().Setting("subject");
    const auto atlas = Resources::Load<Atlas>("Atlas/" + name);
    if (!atlas) return LogWarning("no atlas \"" + name + "\"");
    // Rows from the top; all of it shrinks until it fits.
    for (float scale = 1.0f; scale > 0.05f; scale *= 0.85f) {
        std::vector<Vec2> places;
        float x = 0.0f, y = 0.0f, row = 0.0f;
        for (const AtlasSprite& sprite : atlas->sprites()) {
            const Vec2 size = sprite.size * scale;
            if (x > 0.0f && x + size.x > 740.0f) x = 0.0f, y += row + 8.0f, row = 0.0f;
            places.push_back({x, y});
            x += size.x + 8.0f;
            row = std::max(row, size.y);
        }
        if (y + row > 1320.0f) continue;
        for (size_t i = 0; i < places.size(); ++i) {
            const AtlasSprite& sprite = atlas->sprites()[i];
            GameObject* object = GameObject::Create(sprite.name, &root);
            object->AddComponent<SpriteRenderer>()->SetSprite(Sprite::FromAtlas(atlas, sprite.name));
            object->transform().SetLocalScale({scale, scale, 1.0f});
            object->transform().SetLocalPosition(
                {-370.0f + places[i].x + sprite.pivot.x * scale,
                 660.0f - places[i].y - (sprite.size.y - sprite.pivot.y) * scale});
        }
        return;
    }
}

constexpr SceneEntry PAGES[] = {
    {"figure/", BuildFigure},
    {"atlas/", BuildAtlas},
};

}  // namespace

std::span<const SceneEntry> FigurePages() { return PAGES; }

}  // namespace gallery
