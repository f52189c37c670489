/*
 * Builds asset paths by joining a folder for the kind of asset, the caller's directory and the
 * file name, without touching the assets themselves.
 */
#include "game/core/ConstantsResource.h"

namespace game {

namespace {

// Adds no separator, so a directory must bring its own trailing slash. The result owns its text
// and outlives the views passed in.
std::string Concat(std::string_view a, std::string_view b, std::string_view c) {
    std::string path(a);
    path += b;
    path += c;
    return path;
}

}  // namespace

std::string ConstantsResource::LoadResAtlasPath(Text fileName) { return Concat("Atlas/", fileName, ""); }
std::string ConstantsResource::LoadResPrefabPath(Text dirPath, Text fileName) {
    // "Common/GameResult/cool/" and "cool" become "Prefabs/Common/GameResult/cool/cool".
    return Concat("Prefabs/", dirPath, fileName);
}
std::string ConstantsResource::LoadResMaterialPath(Text dirPath, Text fileName) {
    return Concat("Materials/", dirPath, fileName);
}
std::string ConstantsResource::LoadResAnimationPath(Text dirPath, Text fileName) {
    return Concat("Animations/", dirPath, fileName);
}
std::string ConstantsResource::LoadResTexture2dPath(Text dirPath, Text fileName) {
    return Concat("", dirPath, fileName);
}
std::string ConstantsResource::LoadResSpritePath(Text dirPath, Text fileName) {
    return Concat("", dirPath, fileName);
}
std::string ConstantsResource::LoadResSpriteAtlasPath(Text dirPath, Text fileName) {
    return Concat("", dirPath, fileName);
}

}  // namespace game
