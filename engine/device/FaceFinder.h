// Finds faces that look into the camera, upright. It goes by a cascade: stages of simple comparisons between
// light and dark rectangles, of which most places fail the first.
#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/asset/Image.h"
#include "engine/base/Vector.h"

namespace engine {

class FaceFinder {
public:
    // In pixels from the upper left corner.
    struct Face {
        int x = 0, y = 0, size = 0;
        // Where they are in a mean face.
        Vec2 LeftEye() const { return At(0.3f, 0.4f); }
        Vec2 RightEye() const { return At(0.7f, 0.4f); }
        Vec2 Nose() const { return At(0.5f, 0.62f); }

    private:
        Vec2 At(float right, float down) const {
            const auto side = static_cast<float>(size);
            return {static_cast<float>(x) + right * side, static_cast<float>(y) + down * side};
        }
    };

    // The frontal faces that the system has; the setting "faces" names another file. Null when it is missing
    // or damaged.
    static std::shared_ptr<const FaceFinder> Load();
    static std::shared_ptr<const FaceFinder> Parse(std::string_view xml);

    // Those that at least two neighbouring places agree on, none smaller than this.
    std::vector<Face> Find(const Image& image, float smallest) const;

private:
    struct Corner {
        int x, y, width, height;
        float weight;
    };
    struct Feature {
        Corner corners[3];
        int count = 0;
    };
    struct Stump {
        int feature;
        float threshold, below, above;
    };
    struct Stage {
        float threshold;
        std::vector<Stump> stumps;
    };
    struct Sums;
    bool IsFace(const Sums& sums, int x, int y) const;

    std::vector<Stage> m_stages;
    std::vector<Feature> m_features;
};

}  // namespace engine
