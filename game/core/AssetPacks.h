// The downloaded asset packs that are open. What they hold goes before what is built in.
#pragma once
#include <memory>
#include <string_view>
#include <typeindex>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/kernel/Phone.h"
#include "game/Game.h"

namespace engine {
class AssetStore;
struct Sprite;
}  // namespace engine

namespace game {

class AssetPacks : public Singleton<AssetPacks> {
public:
    // The asset called file name + suffix; null when the pack isn't open or has none.
    template <class T>
    std::shared_ptr<const T> LoadAsset(std::string_view assetName, std::string_view fileName,
                                       std::string_view suffix) const {
        return std::static_pointer_cast<const T>(LoadAny(typeid(T), assetName, fileName, suffix));
    }
    std::vector<std::shared_ptr<const Sprite>> LoadAssetSpriteWithSubAssets(std::string_view assetName,
                                                                            std::string_view fileName,
                                                                            std::string_view suffix) const;

    OrderedMap<std::string, std::shared_ptr<AssetStore>> m_bundles;  // by asset name

private:
    std::shared_ptr<const void> LoadAny(std::type_index type, std::string_view assetName,
                                        std::string_view fileName, std::string_view suffix) const;
};

}  // namespace game
