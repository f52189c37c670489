// A material as the assets have it: text, without anything that belongs to one phone. See assets/README.md.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/Vector.h"

namespace engine {

class Material;

struct MaterialAsset {
    std::string look;
    bool hasColor = false;
    Color color;
    int queue = 0;  // 0: that of the look
    std::vector<std::pair<std::string, float>> values;
    std::vector<std::pair<std::string, std::string>> textures;  // by the look's names, and their paths

    // Null when the text is damaged; `problems` then says where.
    static std::shared_ptr<const MaterialAsset> Parse(std::string_view text,
                                                      std::vector<std::string>* problems = nullptr);
    // For this phone. Whoever wants to change it takes a copy.
    std::shared_ptr<const Material> Make() const;
};

// "Materials/additive"; null when there is none.
std::shared_ptr<const Material> LoadMaterial(std::string_view path);

}  // namespace engine
