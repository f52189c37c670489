// The game's own small formulas and set-ups.
#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "engine/base/Vector.h"
#include "game/Game.h"

namespace engine {
class Camera;
class GameObject;
class Texture;
}  // namespace engine

namespace game {

class UtilZuzubell {
public:
    static void SetHitEnable(GameObject* go, bool enabled);  // whether its box can be touched
    // A camera for widgets that takes touches and draws over what is there: orthographic, size 1.
    static Camera* CreateCamera(GameObject* parent, float depth, std::string name, uint32_t mask);
    static constexpr uint32_t CreateCameraMask(int32_t layerId) { return 1u << (layerId & 31); }
    static Vec2 ViewSize();  // of the screen's widgets in design pixels; 750 x 1334 without any
    static void SetMoveTweenTitle(GameObject* goTitle, Vec3 moveVal);  // wobbles there and back for ever

    static int32_t CalcZodadoPt(int32_t totalScore);  // how scared: 99 for 0 points, 0 for 6000
    static std::shared_ptr<Texture> CreateNewAvatarTextur();
};

}  // namespace game
