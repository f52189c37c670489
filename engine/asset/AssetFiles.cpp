/*
 * Opens zip packs, merges their lists of contents into one index and reads single files out of
 * them. Open and OpenPack fill a new object through Add, and after that its packs and entries no
 * longer change, so Find needs no lock. Find turns a kind and a path into an Entry, whose pack
 * number and file name lead Read to the bytes. Only the zip handles are shared state that reading
 * alters, and Read guards each with the mutex of its pack.
 */
#include "engine/asset/AssetFiles.h"

#include <zip.h>

#include <algorithm>
#include <filesystem>
#include <mutex>
#include <unordered_map>

namespace engine {
namespace {

constexpr zip_uint64_t MAX_FILE = 256 << 20;

// Gives at least one part, even for an empty text, so callers may use back() and pop_back()
// unchecked. The parts are views and live no longer than the text behind them.
std::vector<std::string_view> Split(std::string_view text, char separator) {
    std::vector<std::string_view> parts;
    while (true) {
        const size_t end = text.find(separator);
        if (end == std::string_view::npos) break;
        parts.push_back(text.substr(0, end));
        text.remove_prefix(end + 1);
    }
    parts.push_back(text);
    return parts;
}

// Whether all of `few` occur in `many`, in the same order.
bool IsOnTheWay(const std::vector<std::string_view>& few, const std::vector<std::string_view>& many) {
    // One greedy pass is enough: {Kabedon} against {Prefabs, Kabedon, mg_11, Textures} ends with
    // found = 1 and fits. An empty `few` fits everything, so an asset without folders answers
    // every path that ends in its name.
    size_t found = 0;
    for (std::string_view folder : many)
        if (found < few.size() && few[found] == folder) ++found;
    return found == few.size();
}

}  // namespace

struct AssetFiles::State {
    struct Pack {
        zip_t* archive = nullptr;
        // Held by pointer because a mutex can't be moved, while the vector has to move its packs
        // when it grows.
        std::unique_ptr<std::mutex> mutex = std::make_unique<std::mutex>();
    };
    std::vector<Pack> packs;
    // byName holds positions in this list, and Entry::pack is a position in `packs`. Both lists
    // only grow at the end, so these numbers stay right.
    std::vector<Entry> entries;
    std::unordered_map<std::string, std::vector<int>> byName;  // kind, a colon, last part of the path
};

AssetFiles::AssetFiles() : m_state(std::make_unique<State>()) {}

AssetFiles::~AssetFiles() {
    // Closes the archive without writing anything back.
    for (State::Pack& pack : m_state->packs) zip_discard(pack.archive);
}

bool AssetFiles::Add(const std::string& path, std::vector<std::string>* problems) {
    State& state = *m_state;
    zip_t* archive = zip_open(path.c_str(), ZIP_RDONLY, nullptr);
    if (!archive) {
        if (problems) problems->push_back(path + ": not a sound archive");
        return false;
    }
    // The pack has to be in the list before Read is called, since Read looks the archive up by
    // this number.
    const int pack = static_cast<int>(state.packs.size());
    state.packs.emplace_back().archive = archive;
    const std::vector<uint8_t> contents = Read(pack, "contents.txt");
    if (contents.empty() && problems) problems->push_back(path + ": has no contents.txt");
    const std::string_view text(reinterpret_cast<const char*>(contents.data()), contents.size());
    for (std::string_view line : Split(text, '\n')) {
        const std::vector<std::string_view> parts = Split(line, '\t');
        // Also skips the empty part that follows the last line break.
        if (parts.size() != 3) continue;
        // Without a slash rfind gives npos, and npos + 1 is 0, so the whole path is the name.
        const std::string_view name = parts[1].substr(parts[1].rfind('/') + 1);
        state.byName[std::string(parts[0]) + ":" + std::string(name)].push_back(
            static_cast<int>(state.entries.size()));
        state.entries.push_back({std::string(parts[0]), std::string(parts[1]), std::string(parts[2]), pack});
    }
    return !contents.empty();
}

std::shared_ptr<const AssetFiles> AssetFiles::Open(const std::string& folder,
                                                   std::vector<std::string>* problems) {
    std::shared_ptr<AssetFiles> files(new AssetFiles);
    std::vector<std::string> paths;
    std::error_code error;
    // With `error` passed in, a folder that can't be opened gives no items instead of an
    // exception, and the result has no entries.
    for (const auto& item : std::filesystem::directory_iterator(folder, error))
        if (item.path().extension() == ".pack") paths.push_back(item.path().string());
    // A folder is listed in no fixed order. Sorting fixes the order of the entries, which decides
    // between equally good matches in Find.
    std::sort(paths.begin(), paths.end());
    for (const std::string& path : paths) files->Add(path, problems);
    return files;
}

std::shared_ptr<const AssetFiles> AssetFiles::OpenPack(const std::string& file) {
    std::shared_ptr<AssetFiles> files(new AssetFiles);
    return files->Add(file, nullptr) ? files : nullptr;
}

const AssetFiles::Entry* AssetFiles::Find(std::string_view kind, std::string_view path) const {
    std::vector<std::string_view> folders = Split(path, '/');
    const auto found = m_state->byName.find(std::string(kind) + ":" + std::string(folders.back()));
    if (found == m_state->byName.end()) return nullptr;
    folders.pop_back();
    const Entry* best = nullptr;
    size_t most = 0;
    for (int index : found->second) {
        const Entry& entry = m_state->entries[static_cast<size_t>(index)];
        std::vector<std::string_view> own = Split(entry.path, '/');
        own.pop_back();
        // Strictly more folders are needed to replace the best one, so the earliest entry wins a
        // tie. `!best` lets in an asset with no folders, whose count of 0 is not above `most`.
        if (IsOnTheWay(own, folders) && (!best || own.size() > most)) {
            best = &entry;
            most = own.size();
        }
    }
    return best;
}

const std::vector<AssetFiles::Entry>& AssetFiles::Entries() const { return m_state->entries; }

std::vector<uint8_t> AssetFiles::Read(int pack, std::string_view file) const {
    if (pack < 0 || pack >= static_cast<int>(m_state->packs.size())) return {};
    const State::Pack& from = m_state->packs[static_cast<size_t>(pack)];
    const std::lock_guard lock(*from.mutex);
    const std::string name(file);
    zip_stat_t info;
    if (zip_stat(from.archive, name.c_str(), 0, &info) != 0 || !(info.valid & ZIP_STAT_SIZE) ||
        info.size > MAX_FILE)
        return {};
    zip_file_t* stream = zip_fopen(from.archive, name.c_str(), 0);
    if (!stream) return {};
    std::vector<uint8_t> bytes;
    // In pieces: the size that an archive promises need not be true.
    while (bytes.size() < info.size) {
        const size_t before = bytes.size();
        // Grows by at most 4 MiB a turn, so memory follows the data that really arrives.
        bytes.resize(before + std::min<size_t>(info.size - before, 4 << 20));
        const zip_int64_t count = zip_fread(stream, bytes.data() + before, bytes.size() - before);
        // An error or an early end drops what was read so far: callers get the whole file or
        // nothing.
        if (count <= 0) {
            bytes.clear();
            break;
        }
        // zip_fread may deliver less than asked for; the unused tail is cut off so that the next
        // piece joins on.
        bytes.resize(before + static_cast<size_t>(count));
    }
    zip_fclose(stream);
    return bytes;
}

}  // namespace engine
