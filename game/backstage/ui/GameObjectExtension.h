// Layers of whole trees of objects.
#pragma once
#include "game/core/Util.h"

namespace game {

struct GameObjectExtension {
    static void SetLayer(GameObject* gameObject, int32_t layerNo, bool needSetChildrens = true) {
        if (!gameObject) return;
        if (needSetChildrens) {
            Util::SetLayer(gameObject, layerNo);
        } else {
            gameObject->SetLayer(layerNo);
        }
    }
};

}  // namespace game
