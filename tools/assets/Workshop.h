// What every part of the asset builder works with: the folders, errors with their file's name, all cores,
// things that are made only once, and the packs.
#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <mutex>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace workshop {

using Bytes = std::vector<uint8_t>;

struct PackedFile {
    std::string kind;  // atlas, font, texture, object, sound; empty for a file that goes with another
    std::string path;  // what code asks for, without extension
    std::string file;  // name in the archive
    Bytes bytes;
    bool compress = false;  // leave it off for what is packed already (PNG)
};

class Workshop {
public:
    Workshop(std::filesystem::path sources, std::filesystem::path output);

    const std::filesystem::path& sources() const { return m_sources; }  // assets/

    // Packs for players have no marked boxes in the place of missing pictures.
    bool IsRelease() const { return m_release; }
    void SetRelease(bool release) { m_release = release; }

    bool IsFirst() const { return m_isFirst; }  // there are no packs yet: nobody waits for notes on drawings

    // Reported at once; the build then fails, after everything else was tried.
    void Fail(const std::filesystem::path& file, const std::string& message);
    void Warn(const std::filesystem::path& file, const std::string& message);
    bool HasFailed() const { return m_failed; }

    // Calls work(0) to work(count - 1) on all cores.
    void Parallel(size_t count, const std::function<void(size_t)>& work);

    // What `make` gave for this key, now or in an earlier run. A key names all that the result depends on:
    // see Key().
    Bytes Once(const std::string& key, const std::function<Bytes()>& make);
    void Need(const std::string& key);  // keeps an earlier result that this run has no use for

    // Writes NAME.pack unless it was made from the same key before; then `make` isn't called.
    bool IsPackCurrent(const std::string& name, const std::string& key);
    void MakePack(const std::string& name, const std::string& key, std::vector<PackedFile> files);

    // Drops packs and results that nobody asked for in this run.
    void Tidy();

private:
    std::filesystem::path m_sources, m_output, m_made;
    std::mutex m_mutex;
    std::set<std::string> m_packs, m_needed;
    bool m_failed = false, m_release = false, m_isFirst = false;
};

// A short name for all of these texts together.
std::string Key(std::initializer_list<std::string_view> parts);

// The whole file; fails with its name when it can't be read.
std::string ReadText(Workshop& workshop, const std::filesystem::path& file);
std::vector<std::filesystem::path> FilesBelow(const std::filesystem::path& folder,
                                              std::string_view extension);

// The parts of the build.
void BuildPictures(Workshop& workshop);  // atlases, number fonts, loose textures
void BuildObjects(Workshop& workshop);   // figures, object templates, clips, materials
void BuildSounds(Workshop& workshop);    // effects and music

// What the game's code asks for and nobody has made, and what nobody asks for.
void PrintReport(Workshop& workshop);

}  // namespace workshop
