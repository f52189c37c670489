// What a component on a camera's object gets in OnImage(), after the camera has drawn: the picture so far and
// where the new one goes. A component that draws nothing leaves the picture as it is.
#pragma once
#include <memory>
#include <vector>

#include "engine/draw/Material.h"
#include "engine/draw/Texture.h"

namespace engine {

struct ImageStep {
    std::shared_ptr<const Texture> source;
    std::shared_ptr<const Texture> destination;  // a target
    std::shared_ptr<const Material> material;    // null: a plain copy
};

struct ImagePass {
    std::shared_ptr<Texture> source;
    std::shared_ptr<Texture> destination;
    std::vector<ImageStep> steps;

    // Stretches `from` over all of `to`, which must be a target.
    void Draw(std::shared_ptr<const Texture> from, std::shared_ptr<Texture> to,
              std::shared_ptr<const Material> material = nullptr) {
        steps.push_back({std::move(from), std::move(to), std::move(material)});
    }
};

}  // namespace engine
