// What everything in the train's world is made of: pictures that stand in space. A hundred design pixels are
// one unit.
#pragma once
#include <string_view>

#include "engine/draw/SpriteRenderer.h"
#include "game/core/ConstantsLayerName.h"

namespace game::densyado {

inline constexpr std::string_view ATLAS = "AtlasRavazuDu";       // console, station, smoke, cut-in
inline constexpr std::string_view TRAIN_ATLAS = "densha_train";  // the train and who gets off
inline constexpr float PIXEL = 0.01f;

// The side view alone shows the train; the driver alone sees fog and marks.
inline constexpr int32_t SIDE_LAYER = ConstantsLayerName::L_CLIP_CAMERA_ID;
inline constexpr int32_t CAB_LAYER = ConstantsLayerName::L_WATER_ID;

// What is drawn over what. Explosions and passengers sort among themselves by queue.
struct Orders {
    static constexpr Order PROPS = -30;
    static constexpr Order INTERIOR = -20, DRIVER = -19, DOOR = -18, CRACK = -17, BODY = -16;
    static constexpr Order SHADOW = -1, PASSENGER = 0, EXPLOSION = 0, SMOKE = 2, FOG = 5;
};

std::shared_ptr<const Sprite> FindSprite(std::string_view atlas, std::string_view name);

// On the parent's layer.
SpriteRenderer* Stand(GameObject& parent, std::string_view name, std::shared_ptr<const Sprite> sprite,
                      Vec3 at, Vec3 angles, Order order, float scale = PIXEL);

}  // namespace game::densyado
