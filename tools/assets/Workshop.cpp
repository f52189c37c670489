/*
 * Holds what the asset builders share: reading files, messages, threads, a cache of finished
 * pieces, and zip packs. Pieces and packs are recognised by a key: Once() uses it as a file name,
 * and MakePack() stores it as the archive's comment for IsPackCurrent() to compare. Once(), Need()
 * and IsPackCurrent() also note what this run wants. Tidy() deletes by those notes, so it belongs
 * at the end. One mutex guards the notes and the messages, as work may run on several threads.
 */
#include "tools/assets/Workshop.h"

#include <unistd.h>
#include <zip.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <sstream>
#include <thread>

#include "engine/base/Digest.h"
#include "engine/store/WholeFile.h"

namespace workshop {
namespace {

namespace fs = std::filesystem;

// A missing file looks like an empty one, which Once() takes as not made yet.
Bytes ReadBytes(const fs::path& path) {
    const std::string bytes = engine::ReadFile(path).value_or("");
    return Bytes(bytes.begin(), bytes.end());
}

// Under another name first, so that a build that is interrupted leaves no half files; two threads may write
// the same picture at once.
bool WriteBytes(const fs::path& path, const Bytes& bytes) {
    // Process and thread in the name keep two writers of one piece apart.
    const size_t thread = std::hash<std::thread::id>()(std::this_thread::get_id());
    const fs::path half =
        path.string() + "." + std::to_string(getpid()) + "-" + std::to_string(thread) + ".half";
    {
        // The block closes the stream before the file is renamed.
        std::ofstream stream(half, std::ios::binary);
        stream.write(reinterpret_cast<const char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
        if (!stream.flush()) return false;
    }
    std::error_code error;
    fs::rename(half, path, error);
    return !error;
}

}  // namespace

std::string Key(std::initializer_list<std::string_view> parts) {
    std::string all;
    for (std::string_view part : parts) {
        // The lengths keep parts from running together: "ab", "c" becomes 2:ab1:c, but "a", "bc"
        // becomes 1:a2:bc.
        all += std::to_string(part.size()) + ":";
        all += part;
    }
    return engine::ToHex(engine::Sha256(engine::AsBytes(all))).substr(0, 32);
}

std::string ReadText(Workshop& workshop, const fs::path& file) {
    const std::optional<std::string> text = engine::ReadFile(file);
    if (!text) workshop.Fail(file, "can't be read");
    return text.value_or("");
}

std::vector<fs::path> FilesBelow(const fs::path& folder, std::string_view extension) {
    std::vector<fs::path> files;
    std::error_code error;
    for (fs::recursive_directory_iterator item(folder, error), end; !error && item != end;
         item.increment(error))
        if (item->is_regular_file() && item->path().extension() == extension) files.push_back(item->path());
    // Directory order isn't fixed; sorting gives the same list for the same files.
    std::sort(files.begin(), files.end());
    return files;
}

// Finished pieces lie in the user's cache, so that all checkouts and kinds of build share them.
fs::path MadeFolder(const fs::path& output) {
    const char* cache = std::getenv("XDG_CACHE_HOME");
    const char* home = std::getenv("HOME");
    // An empty variable counts as unset. If the folder can't be made, "made" below the output
    // takes its place.
    fs::path folder = cache && *cache ? fs::path(cache) : home && *home ? fs::path(home) / ".cache" : output;
    folder /= "zuzubell-assets";
    std::error_code error;
    fs::create_directories(folder, error);
    if (!error) return folder;
    fs::create_directories(output / "made", error);
    return output / "made";
}

// m_made is worked out from m_output, so m_output has to stay declared before it.
Workshop::Workshop(fs::path sources, fs::path output)
    : m_sources(std::move(sources)), m_output(std::move(output)), m_made(MadeFolder(m_output)) {
    m_isFirst = FilesBelow(m_output, ".pack").empty();
    std::error_code error;
    fs::create_directories(m_output, error);
    if (error) Fail(m_output, error.message());
}

void Workshop::Fail(const fs::path& file, const std::string& message) {
    const std::lock_guard lock(m_mutex);
    std::fprintf(stderr, "%s: %s\n", file.string().c_str(), message.c_str());
    m_failed = true;
}

void Workshop::Warn(const fs::path& file, const std::string& message) {
    const std::lock_guard lock(m_mutex);
    std::fprintf(stderr, "%s: note: %s\n", file.string().c_str(), message.c_str());
}

// Threads draw the next index from one counter, so a slow item doesn't hold up the rest. The
// caller works too: 3 items on 8 cores start 2 more threads. An exception from work on a started
// thread would end the program.
void Workshop::Parallel(size_t count, const std::function<void(size_t)>& work) {
    std::atomic<size_t> next = 0;
    const auto run = [&] {
        for (size_t i = next++; i < count; i = next++) work(i);
    };
    std::vector<std::thread> threads;
    const size_t most = std::max(1u, std::thread::hardware_concurrency());
    for (size_t i = 1; i < std::min(count, most); ++i) threads.emplace_back(run);
    run();
    for (std::thread& thread : threads) thread.join();
}

// The need is noted even when the piece is in the cache, or Tidy() might drop it. Empty results
// aren't stored and are made again next time. Two threads with the same new key may both call
// make; the later file replaces the earlier.
Bytes Workshop::Once(const std::string& key, const std::function<Bytes()>& make) {
    Need(key);
    const fs::path path = m_made / key;
    Bytes bytes = ReadBytes(path);
    if (!bytes.empty()) return bytes;
    bytes = make();
    if (!bytes.empty() && !WriteBytes(path, bytes)) Fail(path, "can't be written");
    return bytes;
}

void Workshop::Need(const std::string& key) {
    const std::lock_guard lock(m_mutex);
    m_needed.insert(key);
}

// Notes the pack's name even when it is out of date. MakePack() doesn't, so Tidy() would delete a
// pack that was made without asking here.
bool Workshop::IsPackCurrent(const std::string& name, const std::string& key) {
    {
        const std::lock_guard lock(m_mutex);
        m_packs.insert(name + ".pack");
    }
    zip_t* archive = zip_open((m_output / (name + ".pack")).c_str(), ZIP_RDONLY, nullptr);
    if (!archive) return false;
    int length = 0;
    const char* comment = zip_get_archive_comment(archive, &length, ZIP_FL_ENC_RAW);
    // The comment belongs to the archive, so it is compared before zip_discard().
    const bool same = comment && key == std::string_view(comment, static_cast<size_t>(length));
    zip_discard(archive);
    return same;
}

void Workshop::MakePack(const std::string& name, const std::string& key, std::vector<PackedFile> files) {
    const fs::path path = m_output / (name + ".pack");
    const fs::path half = path.string() + "." + std::to_string(getpid()) + ".half";
    int code = 0;
    zip_t* archive = zip_open(half.c_str(), ZIP_CREATE | ZIP_TRUNCATE, &code);
    if (!archive) return Fail(path, "can't be written");
    std::string contents;
    for (const PackedFile& file : files)
        if (!file.kind.empty()) contents += file.kind + "\t" + file.path + "\t" + file.file + "\n";
    files.push_back({"", "", "contents.txt", Bytes(contents.begin(), contents.end()), true});
    bool good = true;
    for (const PackedFile& file : files) {
        // The archive only borrows the bytes and reads them in zip_close(), so files must stay
        // unchanged until then.
        zip_source_t* source = zip_source_buffer(archive, file.bytes.data(), file.bytes.size(), 0);
        const zip_int64_t index = zip_file_add(archive, file.file.c_str(), source, ZIP_FL_ENC_UTF_8);
        if (index < 0) {
            // A source passes to the archive only when adding works.
            zip_source_free(source);
            good = false;
            continue;
        }
        const auto place = static_cast<zip_uint64_t>(index);
        zip_set_file_compression(archive, place, file.compress ? ZIP_CM_DEFLATE : ZIP_CM_STORE, 0);
        zip_file_set_dostime(archive, place, 0, 0x21, 0);  // the same pack from the same sources
    }
    zip_set_archive_comment(archive, key.c_str(), static_cast<zip_uint16_t>(key.size()));
    // After a failed close the archive is still open and has to be discarded.
    if (zip_close(archive) != 0) {
        zip_discard(archive);
        good = false;
    }
    std::error_code error;
    // The old pack stays in place until a complete one can replace it.
    if (good) fs::rename(half, path, error);
    if (!good || error) Fail(path, "can't be written");
}

void Workshop::Tidy() {
    std::error_code error;
    for (const auto& item : fs::directory_iterator(m_output, error)) {
        const std::string name = item.path().filename();
        if (item.path().extension() == ".pack" && !m_packs.contains(name)) fs::remove(item.path(), error);
    }
    const auto old = fs::file_time_type::clock::now() - std::chrono::hours(24 * 30);
    for (const auto& item : fs::directory_iterator(m_made, error)) {
        const bool needed = m_needed.contains(item.path().filename());
        // Touching needed pieces turns the file time into the time of last use. Others go only
        // after 30 days, since another checkout may still use them.
        if (needed) fs::last_write_time(item.path(), fs::file_time_type::clock::now(), error);
        if (!needed && fs::last_write_time(item.path(), error) < old) fs::remove(item.path(), error);
    }
}

}  // namespace workshop
