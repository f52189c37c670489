/*
 * Reads a file in one go, and replaces one by way of a ".part" neighbour: the new bytes are
 * written and closed there, and a rename puts them in the old file's place once they have proved
 * whole.
 */
#include "engine/store/WholeFile.h"

#include <filesystem>
#include <fstream>

namespace engine {

std::optional<std::string> ReadFile(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) return std::nullopt;
    return std::string(std::istreambuf_iterator<char>(file), {});
}

bool ReplaceFile(const std::string& path, std::span<const uint8_t> bytes) {
    namespace fs = std::filesystem;
    const std::string beside = path + ".part";
    std::error_code error;
    fs::create_directories(fs::path(path).parent_path(), error);
    std::ofstream file(beside, std::ios::binary | std::ios::trunc);
    file.write(reinterpret_cast<const char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
    file.close();
    error.clear();
    // close() flushes, so a full disk shows in the stream's state or the size.
    const bool isWhole = file && fs::file_size(beside, error) == bytes.size() && !error;
    if (isWhole) fs::rename(beside, path, error);
    const bool isReplaced = isWhole && !error;
    if (!isReplaced) fs::remove(beside, error);
    return isReplaced;
}

}  // namespace engine
