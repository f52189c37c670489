/*
 * Builds the penguin's figure and puts the player's head into it: AddHero gives the face places
 * their renderers, and SetFace later fills them, so a figure must come from AddHero first.
 */
#include "game/minigame/games/FirstPenguin/Hero.h"

#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteRenderer.h"
#include "game/minigame/framework/toolbox/Heads.h"
#include "game/minigame/games/FirstPenguin/Names.h"

namespace game::firstpenguin {
namespace {

constexpr std::string_view FACES[] = {"body/face", "gasp/face"};
constexpr float FACE_SIZE = 128.0f;
constexpr Order FACE = 7;

}  // namespace

GameObject* AddHero(GameObject& parent, std::string name, Order order) {
    GameObject* hero = AddFigure(parent, DIR_PATH, "penguin_player", std::move(name), order);
    // Both poses have a face of their own; a place the figure lacks is passed over.
    for (std::string_view face : FACES)
        if (GameObject* place = hero->Find(face))
            place->AddComponent<SpriteRenderer>()->SetSortingOrder(FACE);
    return hero;
}

void SetFace(GameObject& hero, const std::shared_ptr<const Texture>& head) {
    // Without a head the earlier face stays.
    if (!head) return;
    const auto sprite = HeadSprite(head, FACE_SIZE);
    for (std::string_view face : FACES)
        if (GameObject* place = hero.Find(face)) place->GetComponent<SpriteRenderer>()->SetSprite(sprite);
}

}  // namespace game::firstpenguin
