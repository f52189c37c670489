/*
 * Reads the list of asset packs, writes it for phones and gives out the files. ReadPacks builds
 * the rows that the other two take, and a size of 0 in a row keeps a pack from being offered or
 * read. A file lies on disk by its name alone; the version appears just in the path that phones
 * ask for.
 */
#include "services/game/Packs.h"

#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/store/WholeFile.h"
#include "services/base/JsonWriter.h"

namespace services {

namespace fs = std::filesystem;

namespace {

// Neither a slash nor a leading dot gets through, so a name from the list stays inside the folder.
bool IsFileName(std::string_view name) {
    return !name.empty() && name.size() < 100 && name.front() != '.' &&
           name.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789_-.") == std::string_view::npos;
}

std::string PathOf(const PackRow& row) { return "packs/" + std::to_string(row.version) + "/" + row.name; }

}  // namespace

std::vector<PackRow> ReadPacks(const std::string& folder) {
    std::vector<PackRow> packs;
    std::ifstream list(folder.empty() ? std::string() : folder + "/packs/list.txt");
    for (std::string line; std::getline(list, line);) {
        std::istringstream fields(line);
        PackRow row{};
        if (line.starts_with('#') || !(fields >> row.id >> row.type >> row.version >> row.name)) continue;
        // A line without this field leaves it at 0.
        fields >> row.miniGameId;
        std::error_code missing;
        const auto size = fs::file_size(folder + "/packs/" + row.name, missing);
        row.size = missing ? 0 : static_cast<std::int64_t>(size);
        if (IsFileName(row.name)) packs.push_back(row);
    }
    // Phones hold no master data at all until these tables have rows, too.
    if (packs.empty()) packs = {{1, 1, "common_a", 0, 1, 0}, {2, 2, "minigame_1", 1, 1, 0}};
    return packs;
}

std::string WritePackList(const std::vector<PackRow>& packs) {
    JsonWriter json;
    json.Object().Array("list");
    for (const PackRow& row : packs) {
        if (row.size > 0) json.Object().Add("name", PathOf(row)).Add("size", row.size).End();
    }
    json.End().End();
    // Cuts off the outer braces: {"list":[]} becomes "list":[].
    return json.Text().substr(1, json.Text().size() - 2);
}

std::optional<std::string> ReadPackFile(const std::string& folder, const std::vector<PackRow>& packs,
                                        std::string_view path) {
    // The path is compared with the listed ones and never opened itself.
    for (const PackRow& row : packs) {
        if (row.size == 0 || PathOf(row) != path) continue;
        if (auto bytes = engine::ReadFile(folder + "/packs/" + row.name)) return bytes;
    }
    return std::nullopt;
}

}  // namespace services
