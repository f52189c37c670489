// Everything that a screen shows, by name: downloaded packs first, then what is built in. Null when there is
// none; an empty file name stands for the asset's. Kept until the next scene change.
//
//     m_sprite->SetAtlas(Assets::LoadResAtlas("UI"));
#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "game/Game.h"

namespace engine {
// Offers static loaders that answer with shared pointers to const objects, and functions that
// empty the maps behind them. No object of the class is needed, as the state lies in the source
// file. The engine's types are only declared here, which is enough for shared pointers in
// signatures; whoever uses a result must include that type's own header.
class Atlas;
class Material;
class ObjectTemplate;
class Texture;
struct BitmapFont;
struct Sprite;
struct StateMachine;
}  // namespace engine

namespace game {

class Assets {
public:
    static std::shared_ptr<const Atlas> LoadResAtlas(std::string_view assetName,
                                                     std::string_view fileName = {});
    // Accepts a plain texture or, failing that, the first page of an atlas under the same path.
    // Shares its map with LoadResTex2d.
    static std::shared_ptr<const Texture> LoadResAtlasTex(std::string_view assetName,
                                                          std::string_view fileName = {});
    static std::shared_ptr<const Texture> LoadResTex2d(std::string_view dirPath, std::string_view assetName,
                                                       std::string_view fileName = {},
                                                       std::string_view unitStr = ".png");
    // The template is shared and const, so it must not be treated as the caller's own copy.
    static std::shared_ptr<const ObjectTemplate> LoadResPrefab(std::string_view dirPath,
                                                               std::string_view assetName,
                                                               std::string_view fileName = {});
    static std::shared_ptr<const Material> LoadResMaterial(std::string_view dirPath,
                                                           std::string_view assetName,
                                                           std::string_view fileName = {});
    using Sprites = std::vector<std::shared_ptr<const Sprite>>;
    // Empty when nothing is found. The vector belongs to the caller, the sprites in it are shared.
    static Sprites LoadResSprites(std::string_view dirPath, std::string_view assetName,
                                  std::string_view fileName = {}, std::string_view unitStr = ".png");
    // `spName` is compared exactly, including case, with the names in the list from
    // LoadResSprites.
    static std::shared_ptr<const Sprite> LoadResSprite(std::string_view dirPath, std::string_view assetName,
                                                       std::string_view spName,
                                                       std::string_view fileName = {},
                                                       std::string_view unitStr = ".png");
    static std::shared_ptr<const StateMachine> LoadResAnimetor(std::string_view dirPath,
                                                               std::string_view assetName,
                                                               std::string_view fileName = {});
    // Kept apart from the results of LoadResAtlas, with its own clear function.
    static std::shared_ptr<const Atlas> LoadResSpriteAtlas(std::string_view dirPath,
                                                           std::string_view assetName,
                                                           std::string_view fileName = {});
    // Takes the name below the fixed font folder, and asks Resources at each call.
    static std::shared_ptr<const BitmapFont> LoadResFont(std::string_view fileName);

    static void AddCacheAtlas(std::shared_ptr<const Atlas> atlas);
    static void ClearCacheAtlas();
    // Also drops what LoadResTex2d found, not just textures of atlases.
    static void ClearCacheAtlasTexture2d();
    static void ClearCachePrefabs();
    static void ClearCacheMaterials();
    static void ClearCacheSprites();
    static void ClearCacheAnimators();
    static void CleanCacheSpriteAtlas();
    // Empties all the maps; pointers already handed out stay valid.
    static void ClearChacheAll();
};

}  // namespace game
