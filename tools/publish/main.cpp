// Makes the asset packs that the game server offers to phones, from the packs that are built into the game:
//     publish [--from build/release/packs] [--to the server's folder]
// What is published stands in the table below. A pack whose version is raised is loaded anew by every phone.
#include <zip.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <string>
#include <string_view>
#include <vector>

#include "engine/AssetStore.h"
#include "engine/asset/AssetFiles.h"
#include "engine/base/CommandLine.h"
#include "services/Services.h"

namespace fs = std::filesystem;

namespace {

enum Type { COMMON = 1, MINI_GAME = 2, AVATAR = 3, MUSIC = 4, OTHER = 99 };

// Phones look for an asset in the pack that has its name in lower case.
struct PublishedRow {
    Type type;
    int version;
    std::string_view name;
    std::string_view kind;  // of its one asset, and where that lies among the built-in ones
    std::string_view asset;
    int miniGameId = 0;
};
constexpr PublishedRow PUBLISHED[] = {
    {COMMON, 2, "commonui", "atlas", "CommonUI"},
    {MINI_GAME, 1, "spacesprites", "atlas", "SpaceSprites", 1},
    {AVATAR, 1, "face1", "texture", "AvatarTemplate/face1"},
    {MUSIC, 1, "bgm_menu", "sound", "BGM/BGM_menu"},
    {OTHER, 1, "uimulti", "atlas", "UIMulti"},
};

// An asset may have parts beside it: Name.atlas has Name.0.png, a texture has its .png.
std::vector<std::string> FilesOf(const engine::AssetFiles& files, const engine::AssetFiles::Entry& entry) {
    std::vector<std::string> names{entry.file};
    std::string stem = entry.file;
    if (entry.kind == "atlas") stem = stem.substr(0, stem.rfind('.'));
    for (int page = 0;; ++page) {
        const std::string name = stem + "." + std::to_string(page) + ".png";
        if (files.Read(entry.pack, name).empty()) break;
        names.push_back(name);
    }
    if (!files.Read(entry.pack, entry.file + ".png").empty()) names.push_back(entry.file + ".png");
    return names;
}

bool WritePack(const engine::AssetFiles& files, const PublishedRow& row, const fs::path& path) {
    const engine::AssetFiles::Entry* entry = files.Find(row.kind, row.asset);
    if (!entry) return false;
    fs::remove(path);
    zip_t* archive = zip_open(path.c_str(), ZIP_CREATE, nullptr);
    if (!archive) return false;
    std::vector<std::vector<uint8_t>> kept;  // until the archive is closed
    const auto add = [&](const std::string& name, std::vector<uint8_t> bytes) {
        kept.push_back(std::move(bytes));
        zip_file_add(archive, name.c_str(),
                     zip_source_buffer(archive, kept.back().data(), kept.back().size(), 0), 0);
    };
    for (const std::string& name : FilesOf(files, *entry)) add(name, files.Read(entry->pack, name));
    const std::string contents =
        entry->kind + "\t" + entry->path.substr(entry->path.rfind('/') + 1) + "\t" + entry->file + "\n";
    add("contents.txt", {contents.begin(), contents.end()});
    return zip_close(archive) == 0;
}

}  // namespace

int main(int count, char** words) {
    std::string from = engine::AssetStore::PackFolder();
    std::string to = services::Services::DefaultFolder();
    const std::string usage =
        "publish [--from FOLDER] [--to FOLDER]   makes the packs that phones download\n"
        "  --from  the game's own packs (" +
        from +
        ")\n"
        "  --to    the server's folder (" +
        to + ")\n";
    for (engine::CommandLine line(count, words, usage.c_str()); line.Next();) {
        if (line.Is("--from")) {
            from = line.Value();
        } else if (line.Is("--to")) {
            to = line.Value();
        } else {
            line.Refuse();
        }
    }
    const fs::path folder = fs::path(to) / "packs";
    fs::create_directories(folder);
    const auto files = engine::AssetFiles::Open(from);
    std::ofstream list(folder / "list.txt");
    list << "# id type version name mini-game\n";
    int id = 0;
    for (const PublishedRow& row : PUBLISHED) {
        if (!WritePack(*files, row, folder / row.name)) {
            std::fprintf(stderr, "%s could not be published\n", std::string(row.asset).c_str());
            return 1;
        }
        list << ++id << ' ' << row.type << ' ' << row.version << ' ' << row.name << ' ' << row.miniGameId
             << '\n';
    }
    std::printf("%d packs in %s; they are offered when the server starts again\n", id, folder.c_str());
    return 0;
}
