// Draws a camera's picture through any material.
#pragma once
#include "engine/draw/ImagePass.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace game {

class PostEffect : public Component {
public:
    std::shared_ptr<Material> mat;

protected:
    void OnImage(ImagePass& pass) override {
        if (mat) pass.Draw(pass.source, pass.destination, mat);
    }
};

}  // namespace game
