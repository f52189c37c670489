/*
 * Fetches assets from the open packs, either one by type and name or all sprites of an atlas as a
 * list. A pack that isn't open gives null or an empty list.
 */
#include "game/core/AssetPacks.h"

#include "engine/AssetStore.h"
#include "engine/asset/Atlas.h"
#include "engine/draw/Sprite.h"

namespace game {

std::shared_ptr<const void> AssetPacks::LoadAny(std::type_index type, std::string_view assetName,
                                                std::string_view fileName, std::string_view suffix) const {
    const std::shared_ptr<AssetStore> bundle = m_bundles.Get(assetName);
    if (!bundle) return nullptr;
    // Packs name their assets without the endings that other kinds of packs need.
    std::string path(fileName);
    // Cuts the suffix at its last dot: "_a.png" becomes "_a" and ".png" becomes empty. Without a
    // dot it stays whole, and the file name is never cut.
    if (const size_t dot = suffix.rfind('.'); dot != std::string_view::npos) suffix = suffix.substr(0, dot);
    return bundle->Load(type, path + std::string(suffix));
}

std::vector<std::shared_ptr<const Sprite>> AssetPacks::LoadAssetSpriteWithSubAssets(
    std::string_view assetName, std::string_view fileName, std::string_view) const {
    std::vector<std::shared_ptr<const Sprite>> sprites;
    const auto atlas = LoadAsset<Atlas>(assetName, fileName, {});
    if (!atlas) return sprites;
    for (const AtlasSprite& sprite : atlas->sprites())
        sprites.push_back(Sprite::FromAtlas(atlas, sprite.name));
    return sprites;
}

}  // namespace game
