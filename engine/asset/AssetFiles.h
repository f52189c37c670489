// The packs that the asset builder wrote. Each is a zip archive; its "contents.txt" says what it holds, a
// line a file: kind, path, name in the archive.
#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class AssetFiles {
public:
    struct Entry {
        std::string kind;  // atlas, font, texture, object, sound, ...
        std::string path;  // without extension
        std::string file;
        int pack = 0;
    };

    // Takes every *.pack of the folder. Damaged ones are left out and named in `problems`.
    static std::shared_ptr<const AssetFiles> Open(const std::string& folder,
                                                  std::vector<std::string>* problems = nullptr);
    static std::shared_ptr<const AssetFiles> OpenPack(
        const std::string& file);  // one alone; null when damaged
    ~AssetFiles();

    // Code asks with long paths ("Prefabs/Kabedon/mg_11/Textures/wall"); an asset that lies at "Kabedon/wall"
    // answers every path that ends in its name and has its folders on the way. The one with most folders
    // wins.
    const Entry* Find(std::string_view kind, std::string_view path) const;
    const std::vector<Entry>& Entries() const;

    // Empty when it can't be read. May be called from several threads.
    std::vector<uint8_t> Read(const Entry& entry) const { return Read(entry.pack, entry.file); }
    std::vector<uint8_t> Read(int pack, std::string_view file) const;

private:
    AssetFiles();
    bool Add(const std::string& path, std::vector<std::string>* problems);
    struct State;
    std::unique_ptr<State> m_state;
};

}  // namespace engine
