/*
 * Finds atlases, textures, prefabs, materials, sprites and state machines by name and keeps what
 * it found in maps, one for each kind of request. Most loaders hand their map and a lambda to
 * Find, which tries the map, then the packs through FromPack, then the lambda with its path for
 * Resources. LoadResSprites follows the same order by hand because its result is a list, and
 * LoadResSprite picks from that list. LoadResFont goes straight to Resources. Emptying a map makes
 * the next load of that kind search again.
 */
#include "game/core/Assets.h"

#include <algorithm>
#include <unordered_map>

#include "engine/asset/Atlas.h"
#include "engine/base/Text.h"
#include "engine/draw/Material.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/figure/MaterialAsset.h"
#include "engine/figure/ObjectTemplate.h"
#include "engine/figure/StateMachine.h"
#include "engine/kernel/Log.h"
#include "engine/kernel/PerPhone.h"
#include "engine/kernel/Resources.h"
#include "game/core/AssetPacks.h"
#include "game/core/ConstantsResource.h"

namespace game {
namespace {

// The values are const because one object is shared between the map and the callers that asked for
// it.
template <class T>
using Cache = std::unordered_map<std::string, std::shared_ptr<const T>>;

// The constexpr covers the handle only; the map behind it is changed through * and ->.
constexpr PerPhone<Cache<Atlas>> CACHE_ATLAS;
// Shared by LoadResAtlasTex and LoadResTex2d: a texture found by one also answers the other for
// the same two names, and ClearCacheAtlasTexture2d empties it for both.
constexpr PerPhone<Cache<Texture>> CACHE_TEX2DS;
constexpr PerPhone<Cache<ObjectTemplate>> CACHE_PREFABS;
constexpr PerPhone<Cache<Material>> CACHE_MATERIALS;
// Holds whole lists, so it cannot go through Find, which works on maps of single shared pointers.
constexpr PerPhone<std::unordered_map<std::string, Assets::Sprites>> CACHE_SPRITES;
constexpr PerPhone<Cache<StateMachine>> CACHE_ANIMATORS;
// Separate from CACHE_ATLAS although both hold an Atlas: the two loaders take their paths from
// different functions, and equal names must not meet.
constexpr PerPhone<Cache<Atlas>> CACHE_SPRITE_ATLAS;

// Null in, null out, so a caller can pass on the result of a load without checking it first.
std::shared_ptr<const Texture> ToTexture(const std::shared_ptr<const TextureAsset>& asset) {
    if (!asset) return nullptr;
    // The lambda copies the shared pointer, so the asset lives as long as the callback, even after
    // the caller has let go of it.
    std::shared_ptr<Texture> texture =
        Texture::Later(asset->width, asset->height, [asset] { return asset->LoadImage(); });
    // The settings are made here, while the pointer is not yet const; what is returned can only be
    // read.
    texture->SetSize(asset->size);
    texture->SetRepeat(asset->repeat);
    texture->SetSmooth(asset->smooth);
    return texture;
}

// From the downloaded pack that has the asset's name.
template <class T>
std::shared_ptr<const T> FromPack(std::string_view assetName, std::string_view fileName) {
    // The branch is chosen at compile time. Textures and materials come from TextureAsset and
    // MaterialAsset and must be converted; other types are returned as loaded. The asset name is
    // lowered for the pack, the file name keeps its case.
    const AssetPacks& packs = AssetPacks::instance();
    if constexpr (std::is_same_v<T, Texture>) {
        return ToTexture(packs.LoadAsset<TextureAsset>(ToLower(assetName), fileName, {}));
    } else if constexpr (std::is_same_v<T, Material>) {
        const auto asset = packs.LoadAsset<MaterialAsset>(ToLower(assetName), fileName, {});
        return asset ? asset->Make() : nullptr;
    } else {
        return packs.LoadAsset<T>(ToLower(assetName), fileName, {});
    }
}

// Looks in the cache, in the packs, then calls `load` with the file's name. A miss is not remembered.
template <class T, class Load>
std::shared_ptr<const T> Find(Cache<T>& cache, std::string_view assetName, std::string_view fileName,
                              Load load) {
    // An empty asset name ends here, before any search and without a log entry.
    if (assetName.empty()) return nullptr;
    // Must come before the key is built: ("UI", "") and ("UI", "UI") then both give "UI_UI".
    if (fileName.empty()) fileName = assetName;
    // The key keeps the case of the names, although FromPack lowers the asset name, so "UI" and
    // "ui" get an entry each.
    std::string key = std::string(assetName) + "_" + std::string(fileName);
    auto known = cache.find(key);
    if (known != cache.end()) return known->second;
    std::shared_ptr<const T> found = FromPack<T>(assetName, fileName);
    // The lambda receives the name after the substitution above. As null is not stored, a lambda
    // that logs its miss logs it again at the next request.
    if (!found) found = load(fileName);
    // `found` is copied into the map rather than moved, because it is still returned below.
    if (found) cache.emplace(std::move(key), found);
    return found;
}

void LogMiss(std::string_view loader, std::string_view dirPath, std::string_view assetName,
             std::string_view fileName) {
    LogWarning(std::string(loader) + " Not Found dirPath:" + std::string(dirPath) +
               " assetName:" + std::string(assetName) + " fileName:" + std::string(fileName));
}

}  // namespace

std::shared_ptr<const Atlas> Assets::LoadResAtlas(std::string_view assetName, std::string_view fileName) {
    // The lambda refers to the arguments by reference, which holds because Find calls it before
    // returning.
    return Find(*CACHE_ATLAS, assetName, fileName, [&](std::string_view file) {
        auto atlas = Resources::Load<Atlas>(ConstantsResource::LoadResAtlasPath(file));
        if (!atlas) LogMiss("LoadResAtlas", "Atlas/", assetName, file);
        return atlas;
    });
}

std::shared_ptr<const Texture> Assets::LoadResAtlasTex(std::string_view assetName,
                                                       std::string_view fileName) {
    // The return type is written out because the lambda returns from several places, one of them a
    // choice between a texture and nullptr.
    return Find(*CACHE_TEX2DS, assetName, fileName,
                [](std::string_view file) -> std::shared_ptr<const Texture> {
                    std::string path = ConstantsResource::LoadResAtlasPath(file);
                    // The same path is tried as a plain texture first, and only then as an atlas
                    // whose first page is taken.
                    if (auto texture = ToTexture(Resources::Load<TextureAsset>(path))) return texture;
                    auto atlas = Resources::Load<Atlas>(path);
                    // The test for pages guards index 0; an atlas without pages counts as a miss.
                    return atlas && !atlas->pages().empty() ? AtlasTexture(atlas, 0) : nullptr;
                });
}

std::shared_ptr<const Texture> Assets::LoadResTex2d(std::string_view dirPath, std::string_view assetName,
                                                    std::string_view fileName, std::string_view unitStr) {
    // `dirPath` serves only the path for Resources and the log; the map and the packs go by the
    // two names.
    return Find(*CACHE_TEX2DS, assetName, fileName, [&](std::string_view file) {
        auto texture =
            ToTexture(Resources::Load<TextureAsset>(ConstantsResource::LoadResTexture2dPath(dirPath, file)));
        if (!texture) LogMiss("LoadResTex2d", dirPath, assetName, file);
        return texture;
    });
}

std::shared_ptr<const ObjectTemplate> Assets::LoadResPrefab(std::string_view dirPath,
                                                            std::string_view assetName,
                                                            std::string_view fileName) {
    return Find(*CACHE_PREFABS, assetName, fileName, [&](std::string_view file) {
        auto found = Resources::Load<ObjectTemplate>(ConstantsResource::LoadResPrefabPath(dirPath, file));
        if (!found) LogMiss("LoadResPrefab", dirPath, assetName, file);
        return found;
    });
}

std::shared_ptr<const Material> Assets::LoadResMaterial(std::string_view dirPath, std::string_view assetName,
                                                        std::string_view fileName) {
    // A null from LoadMaterial is passed on without LogMiss, unlike in the prefab and texture
    // loaders.
    return Find(*CACHE_MATERIALS, assetName, fileName, [&](std::string_view file) {
        return LoadMaterial(ConstantsResource::LoadResMaterialPath(dirPath, file));
    });
}

// Repeats the steps of Find for a list: names, map, packs, then Resources. An empty list stands
// for "not found".
Assets::Sprites Assets::LoadResSprites(std::string_view dirPath, std::string_view assetName,
                                       std::string_view fileName, std::string_view unitStr) {
    Sprites sprites;
    if (assetName.empty()) return sprites;
    if (fileName.empty()) fileName = assetName;
    const std::string key = std::string(assetName) + "_" + std::string(fileName);
    if (auto known = CACHE_SPRITES->find(key); known != CACHE_SPRITES->end()) return known->second;
    sprites = AssetPacks::instance().LoadAssetSpriteWithSubAssets(ToLower(assetName), fileName, unitStr);
    // The assignment yields the stored list, and the return copies it, so a caller may change its
    // vector without touching the map. The sprites themselves are shared.
    if (!sprites.empty()) return (*CACHE_SPRITES)[key] = sprites;
    auto atlas = Resources::Load<Atlas>(ConstantsResource::LoadResSpritePath(dirPath, fileName));
    if (!atlas) return sprites;
    // One sprite for each entry of the atlas, in the atlas's order.
    for (const AtlasSprite& sprite : atlas->sprites())
        sprites.push_back(Sprite::FromAtlas(atlas, sprite.name));
    return sprites;
}

// Goes through the whole list in order, so the first of several sprites with the same name wins.
// Null entries are skipped.
std::shared_ptr<const Sprite> Assets::LoadResSprite(std::string_view dirPath, std::string_view assetName,
                                                    std::string_view spName, std::string_view fileName,
                                                    std::string_view unitStr) {
    for (const std::shared_ptr<const Sprite>& sprite : LoadResSprites(dirPath, assetName, fileName, unitStr))
        if (sprite && sprite->name == spName) return sprite;
    return nullptr;
}

std::shared_ptr<const StateMachine> Assets::LoadResAnimetor(std::string_view dirPath,
                                                            std::string_view assetName,
                                                            std::string_view fileName) {
    return Find(*CACHE_ANIMATORS, assetName, fileName, [&](std::string_view file) {
        auto found = Resources::Load<StateMachine>(ConstantsResource::LoadResAnimationPath(dirPath, file));
        if (!found) LogMiss("LoadResAnimetor", dirPath, assetName, file);
        return found;
    });
}

std::shared_ptr<const Atlas> Assets::LoadResSpriteAtlas(std::string_view dirPath, std::string_view assetName,
                                                        std::string_view fileName) {
    return Find(*CACHE_SPRITE_ATLAS, assetName, fileName, [&](std::string_view file) {
        auto found = Resources::Load<Atlas>(ConstantsResource::LoadResSpriteAtlasPath(dirPath, file));
        if (!found) LogMiss("LoadResSpriteAtlas", dirPath, assetName, file);
        return found;
    });
}

// Neither packs nor a map are consulted, so no clear function concerns fonts.
std::shared_ptr<const BitmapFont> Assets::LoadResFont(std::string_view fileName) {
    return Resources::Load<BitmapFont>("Prefabs/Font/" + std::string(fileName));
}

void Assets::AddCacheAtlas(std::shared_ptr<const Atlas> atlas) {
    if (atlas) CACHE_ATLAS->emplace(atlas->name(), atlas);
}
// Drops only the map's references; an atlas that someone else still holds lives on.
void Assets::ClearCacheAtlas() { CACHE_ATLAS->clear(); }
void Assets::ClearCacheAtlasTexture2d() { CACHE_TEX2DS->clear(); }
void Assets::ClearCachePrefabs() { CACHE_PREFABS->clear(); }
void Assets::ClearCacheMaterials() { CACHE_MATERIALS->clear(); }
void Assets::ClearCacheSprites() { CACHE_SPRITES->clear(); }
void Assets::ClearCacheAnimators() { CACHE_ANIMATORS->clear(); }
void Assets::CleanCacheSpriteAtlas() { CACHE_SPRITE_ATLAS->clear(); }

// A new map needs its clear function called here, too, or its entries outlast this call.
void Assets::ClearChacheAll() {
    ClearCacheAtlas();
    ClearCacheAtlasTexture2d();
    ClearCachePrefabs();
    ClearCacheMaterials();
    ClearCacheSprites();
    ClearCacheAnimators();
    CleanCacheSpriteAtlas();
}

}  // namespace game
