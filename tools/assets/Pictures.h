// From SVG to pixels.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/asset/Image.h"
#include "engine/base/Vector.h"
#include "engine/figure/ObjectTemplate.h"
#include "tools/assets/Source.h"

namespace workshop {

// A picture that a sheet asks for.
struct Drawing {
    std::string name;  // in its atlas
    std::filesystem::path folder;
    SheetLine line;
    std::string svg;
    std::string key;
    float density = 2.0f;    // pixels a design pixel
    bool isMissing = false;  // nobody has drawn it yet: the SVG is a marked box of its size
};

// All pictures of a sheet's folder, their SVGs complete. `largest` is the longest side in pixels.
std::vector<Drawing> ReadDrawings(Workshop& workshop, const std::filesystem::path& folder, float largest,
                                  float density = 2.0f);
// "Font" and "Texture" mean the number fonts and the loose textures.
std::vector<Drawing> ReadAtlas(Workshop& workshop, const std::string& atlas);

// Empty after a failure.
engine::Image Draw(Workshop& workshop, const Drawing& drawing);

// Where ink goes on beyond the sprite's edge, and how far: "left 13, top 4". Empty when the sheet wants it
// so.
std::string CutInk(const Drawing& drawing);

// A figure or an object template; null, and the workshop knows why, when it is damaged.
std::shared_ptr<const engine::ObjectTemplate> ReadTemplate(Workshop& workshop,
                                                           const std::filesystem::path& file,
                                                           const std::string& path, int depth = 0);

// The pivot from the upper left corner, in design pixels.
engine::Vec2 PivotOf(const SheetLine& line);

}  // namespace workshop
