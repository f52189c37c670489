// Players' faces as chance would dress them. The avatars' tables must have been read.
#pragma once
#include <memory>

#include "engine/draw/Order.h"
#include "engine/draw/Texture.h"
#include "engine/kernel/GameObject.h"
#include "game/Game.h"

namespace gallery {
using namespace engine;

void DressFace(GameObject* face, Order depth);

// The picture that other players get of him; `index` keeps several apart that are taken at once.
std::shared_ptr<const Texture> MakePortrait(GameObject* panel, int32_t index = 0);

}  // namespace gallery
