/*
 * Draws many standing figures as one mesh and moves them by shifting their corners. Add collects
 * the quads in a resting geometry; Sway and Jump give each person a reach and a starting time.
 * While a movement is on, OnFrame asks for a redraw each frame, and FillGeometry works out the
 * offsets anew from the game's clock.
 */
#include "game/minigame/framework/effects/Crowd.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/Sprite.h"
#include "game/core/Chance.h"
#include "game/core/MyTween.h"

namespace game {

void Crowd::Init(std::shared_ptr<const Atlas> atlas) {
    m_atlas = std::move(atlas);
    SetPivot(Pivot::BOTTOM_LEFT);
}

void Crowd::Add(std::string_view picture, Vec2 place) {
    m_sprite = Sprite::FromAtlas(m_atlas, picture);
    if (!m_sprite) return;
    // A picture without borders is one quad.
    AddSprite(m_standing, *m_sprite, SpriteFill::SIMPLE,
              {place.x, place.y, m_sprite->size.x, m_sprite->size.y}, {});
    // Four corners make one person, so eight corners are two people; FillGeometry relies on the
    // same order.
    m_people.resize(m_standing.Vertices().size() / 4);
    SetSize(std::max(Width(), static_cast<int>(place.x + m_sprite->size.x)),
            std::max(Height(), static_cast<int>(place.y + m_sprite->size.y)));
    MarkListed();
    MarkChanged();
}

template <class Reach>
void Crowd::Start(float time, Reach reach) {
    m_time = time;
    Random& dice = Chance();
    // Each start is put off by a random part of one way, so that the figures don't move in step.
    for (Person& person : m_people)
        person = {reach(dice), static_cast<float>(Time::Game()) + dice.Float() * time};
}

void Crowd::Sway() {
    Start(0.5f, [](Random& dice) {
        const float reach = dice.Float(8.0f, 13.0f);
        // About half of them bob up and down, the others rock sideways.
        return dice.Float() < 0.5f ? Vec2{0.0f, reach} : Vec2{reach, 0.0f};
    });
}

void Crowd::Jump(float height, float time) {
    Start(time, [height](Random& dice) { return Vec2{0.0f, dice.Float(height, 2.0f * height)}; });
}

void Crowd::Rest() {
    m_time = 0.0f;
    // OnFrame no longer asks for a redraw once the time is 0, so this last one puts everybody
    // back.
    MarkChanged();
}

void Crowd::OnFrame() {
    if (m_time > 0.0f) MarkChanged();
}

void Crowd::FillGeometry(Geometry& geometry) {
    // Starts from the resting corners each time, so offsets never pile up.
    geometry = m_standing;
    if (m_time <= 0.0f) return;
    std::vector<Vertex>& corners = geometry.Edit();
    const auto now = static_cast<float>(Time::Game());
    for (size_t i = 0; i < m_people.size(); ++i) {
        const Person& person = m_people[i];
        const float ways = std::max(now - person.since, 0.0f) / m_time;
        // Ways count single trips: 0.5 gives 0.5, 1 the full reach, 1.5 gives 0.5 on the way back,
        // and 2 is home again. Before a person's start it stays 0.
        const float part = 1.0f - std::abs(1.0f - std::fmod(ways, 2.0f));  // there and back
        const Vec2 offset = person.reach * MyTween::EaseSineInOut(0.0f, 1.0f, part);
        for (size_t corner = 4 * i; corner < 4 * i + 4; ++corner) corners[corner].position += Vec3(offset);
    }
}

std::shared_ptr<const Texture> Crowd::DrawnTexture() const { return m_sprite ? m_sprite->texture : nullptr; }

}  // namespace game
