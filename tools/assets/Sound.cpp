/*
 * Lists the sounds that the sources ask for, gives each a key made from its text, and packs the
 * encoded results. BuildSounds runs it all: ListSounds turns scores and patches into SoundJobs,
 * their keys are announced to the Workshop, and only when the pack is out of date are the jobs
 * built in parallel through BuildSound. Errors are gathered in the Workshop with their source
 * file, and a single one keeps the pack from being made.
 */
#include "tools/assets/Sound.h"

#include <algorithm>
#include <set>

#include "tools/assets/SoundBuffer.h"
#include "tools/assets/SoundPatch.h"
#include "tools/assets/SoundScore.h"

namespace workshop {

namespace {

constexpr std::string_view VERSION = "sound 2";      // of what the builder makes of the same text
constexpr std::string_view SHARED = "shared.patch";  // its patches can be used in all files

}  // namespace

// The path is part of the key because all outputs of one score share the same text. `soft` can
// stay out: a patch's text holds the line it was read from.
std::string SoundKey(const SoundJob& job) { return Key({VERSION, job.path, job.text}); }

// A '#' opens a comment only at the start or after a space, so the sharp in "saw f=F#4 # lead"
// stays and the rest from the second '#' goes.
std::string WithoutComment(std::string line) {
    for (size_t i = 0; i < line.size(); ++i) {
        if (line[i] == '#' && (i == 0 || line[i - 1] == ' ')) line.resize(i);
    }
    return line;
}

// "Bb4" gives 11 - 1 = 10 and used = 2; the octave is left to the caller. Nothing wraps, so "Cb"
// is -1, and without a note `used` isn't touched.
std::optional<int> ReadNote(std::string_view text, size_t& used) {
    constexpr int STEPS[] = {9, 11, 0, 2, 4, 5, 7};
    if (text.empty() || text[0] < 'A' || text[0] > 'G') return std::nullopt;
    int pitch = STEPS[text[0] - 'A'];
    used = 1;
    while (used < text.size() && (text[used] == '#' || text[used] == 'b'))
        pitch += text[used++] == '#' ? 1 : -1;
    return pitch;
}

std::vector<SoundJob> ListSounds(Workshop& workshop) {
    std::vector<SoundJob> jobs;
    std::set<std::string> paths;
    const auto add = [&](SoundJob job) {
        if (!paths.insert(job.path).second) workshop.Fail(job.file, "made twice: " + job.path);
        jobs.push_back(std::move(job));
    };
    const auto read = [&](const std::filesystem::path& file, const auto& list) {
        try {
            list(ReadText(workshop, file));
        } catch (const SoundError& error) {
            workshop.Fail(file, error.what());
        }
    };
    for (const auto& file : FilesBelow(workshop.sources() / "music", ".score")) {
        read(file, [&](const std::string& text) {
            for (const ScoreOutput& output : ListScoreOutputs(text)) add({output.path, file, text});
        });
    }
    const std::filesystem::path folder = workshop.sources() / "sound";
    const std::string shared =
        std::filesystem::exists(folder / SHARED) ? ReadText(workshop, folder / SHARED) : "";
    for (const auto& file : FilesBelow(folder, ".patch")) {
        read(file, [&](const std::string& text) {
            for (const PatchText& patch : ListPatches(text, shared)) {
                add({"SE/" + patch.name, file, patch.text, patch.soft});
            }
        });
    }
    return jobs;
}

Bytes BuildSound(const SoundJob& job) {
    if (job.file.extension() == ".score") return EncodeOgg(PlayScore(job.text, job.path), true, 0.3f);
    const SoundBuffer sound = PlayPatch(job.text);
    return EncodeOgg(sound, sound.left != sound.right, 0.3f);
}

void BuildSounds(Workshop& workshop) {
    const std::vector<SoundJob> jobs = ListSounds(workshop);
    std::string all(VERSION);
    for (const SoundJob& job : jobs) {
        // Comes before the early return below, so the keys are announced even when the pack is
        // current.
        workshop.Need(SoundKey(job));
        all += SoundKey(job);
    }
    if (workshop.HasFailed() || workshop.IsPackCurrent("Sound", Key({all}))) return;
    // One place for each job, so the parallel builds never write to the same element and the order
    // of the list is kept.
    std::vector<PackedFile> files(jobs.size());
    workshop.Parallel(jobs.size(), [&](size_t i) {
        const SoundJob& job = jobs[i];
        files[i] = {"sound", job.path, "Sounds/" + job.path + ".ogg",
                    workshop.Once(SoundKey(job), [&]() -> Bytes {
                        try {
                            return BuildSound(job);
                        } catch (const std::exception& error) {
                            workshop.Fail(job.file, error.what());
                            return {};
                        }
                    })};
    });
    if (!workshop.HasFailed()) workshop.MakePack("Sound", Key({all}), std::move(files));
}

}  // namespace workshop
