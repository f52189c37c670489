// A speech balloon with its arrow and its words, and what else both worlds of the penguin are made of.
#pragma once
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/framework/toolbox/Pictures.h"

namespace game::firstpenguin {

inline constexpr std::string_view ATLAS_NAME = "AtlasFirstPenguin", DIR_PATH = "FirstPenguin/Prefabs/";

struct Balloon {
    static Balloon Create(GameObject& parent, std::string name, Pictures& pictures);  // closed
    void Write(std::string_view text, int32_t size) const;
    Ref<GameObject> object;
    Ref<CommonSprite> plate, arrow;
    Ref<CommonLabel> label;
};

// Particles that begin when they are shown.
void Burst(GameObject& effect);

}  // namespace game::firstpenguin
