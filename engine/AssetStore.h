// The built-in assets behind Resources::Load<T>(path). A module that brings a kind of its own adds a line to
// the table in AssetStore.cpp.
#pragma once
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <typeindex>

#include "engine/asset/AssetFiles.h"
#include "engine/kernel/Resources.h"

namespace engine {

class AssetStore : public ResourceStore {
public:
    // The folder with the asset builder's packs. One store serves all phones of a process.
    explicit AssetStore(const std::string& folder) : AssetStore(AssetFiles::Open(folder)) {}
    explicit AssetStore(std::shared_ptr<const AssetFiles> files) : m_files(std::move(files)) {}

    // Where the build puts the packs: beside the program that runs.
    static std::string PackFolder();

    std::shared_ptr<const void> Load(std::type_index type, std::string_view path) override;
    template <class T>
    std::shared_ptr<const T> Load(std::string_view path) {
        return std::static_pointer_cast<const T>(Load(typeid(T), path));
    }
    void ReleaseUnused() override;

    const std::shared_ptr<const AssetFiles>& files() const { return m_files; }

private:
    std::shared_ptr<const AssetFiles> m_files;
    std::recursive_mutex m_mutex;  // a font loads its atlas
    std::map<std::pair<std::type_index, std::string>, std::shared_ptr<const void>> m_loaded;
};

}  // namespace engine
