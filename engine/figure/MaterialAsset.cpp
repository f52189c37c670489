/*
 * Reads a material from JSON text and makes it for use in drawing. Parse checks the keys against
 * the look that the text names and gathers all complaints instead of stopping at the first. Make
 * then sets just what was given, so the rest stays as the look has it.
 */
#include "engine/figure/MaterialAsset.h"

#include <algorithm>

#include "engine/base/Json.h"
#include "engine/draw/Material.h"
#include "engine/draw/Sprite.h"
#include "engine/figure/AnimationClip.h"
#include "engine/kernel/Resources.h"

namespace engine {

std::shared_ptr<const MaterialAsset> MaterialAsset::Parse(std::string_view text,
                                                          std::vector<std::string>* problems) {
    std::vector<std::string> found;
    // A value that isn't there may have no line of its own, so the number is kept at 1 or above.
    auto complain = [&](const Json& where, const std::string& what) {
        found.push_back("line " + std::to_string(std::max(where.Line(), 1)) + ": " + what);
    };
    std::string error;
    const std::optional<Json> json = Json::Parse(text, &error, true);
    if (!json) found.push_back(error);
    auto asset = std::make_shared<MaterialAsset>();
    const Look* look = json ? FindLook((*json)["look"].Text()) : nullptr;
    if (json && !look) complain((*json)["look"], "there is no look \"" + (*json)["look"].Text() + "\"");
    if (look) {
        asset->look = look->name;
        for (const auto& [key, value] : json->Entries()) {
            // An empty name in the look's lists matches no key, not even an empty one.
            const auto named = [&key = key](std::string_view name) { return !name.empty() && name == key; };
            const bool isValue = std::any_of(look->values.begin(), look->values.end(),
                                             [&](const LookParameter& p) { return named(p.name); });
            const bool isTexture =
                key == "texture" || std::any_of(look->textures.begin(), look->textures.end(), named);
            // Dealt with above, so it is passed over here. A known key with the wrong kind of
            // value falls through to the last branch: "queue" with a text is a complaint.
            if (key == "look") {
            } else if (key == "color") {
                asset->hasColor = ParseColor(value.Text(), asset->color);
                if (!asset->hasColor) complain(value, "a color looks like \"#FF3B6B\" or \"#FF3B6B80\"");
            } else if (key == "queue" && value.IsNumber()) {
                asset->queue = value.Int();
            } else if (isValue && value.IsNumber()) {
                asset->values.emplace_back(key, value.Float());
            } else if (isTexture && value.IsText()) {
                // "texture" is the short form for the main one; other textures go by the look's
                // own names.
                asset->textures.emplace_back(key == "texture" ? "_MainTex" : key, value.Text());
            } else {
                complain(value, "\"" + key + "\" has no place in this look");
            }
        }
    }
    const bool sound = found.empty();
    // Replaces what the list held, so it is empty after a success.
    if (problems) *problems = std::move(found);
    return sound ? asset : nullptr;
}

// Textures are loaded here and not in Parse, so a text can be checked without them.
std::shared_ptr<const Material> MaterialAsset::Make() const {
    auto material = Material::Create(look);
    if (hasColor) material->SetColor(color);
    if (queue != 0) material->SetQueue(queue);
    for (const auto& [name, value] : values) material->SetFloat(name, value);
    for (const auto& [name, path] : textures) material->SetTexture(name, LoadTexture(path));
    return material;
}

// The asset comes through Resources, but each call makes a new material from it.
std::shared_ptr<const Material> LoadMaterial(std::string_view path) {
    const auto asset = Resources::Load<MaterialAsset>(path);
    return asset ? asset->Make() : nullptr;
}

}  // namespace engine
