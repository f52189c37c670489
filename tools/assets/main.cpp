// The asset builder: pictures, figures and sounds from their text sources into the packs that the game reads.
#include <cstdio>
#include <cstdlib>
#include <string>
#include <vector>

#include "tools/assets/Pictures.h"
#include "tools/assets/Sound.h"
#include "tools/assets/Workshop.h"

// The font library keeps its lists until the end; the leak checker of the sanitizer build is told so.
extern "C" const char* __lsan_default_suppressions() { return "leak:libfontconfig\n"; }

// Options are read in a fixed order: --from and --to in either order, then --release, then
// --report or --sounds. Words left over after that lead to the usage text.
int main(int count, char** values) {
    std::vector<std::string> words(values + 1, values + count);
    std::string sources = "assets";
    // A relative values[0] is completed from the current folder: build/assets started in /work
    // gives /work/build/packs.
    std::string output = std::filesystem::absolute(values[0]).parent_path() / "packs";
    std::string name;
    const auto take = [&](const std::string& option, std::string& value) {
        // An option without a value isn't taken and stays among the words.
        if (words.size() < 2 || words[0] != option) return false;
        value = words[1];
        words.erase(words.begin(), words.begin() + 2);
        return true;
    };
    // The condition does the work; an option given twice keeps its last value.
    while (take("--from", sources) || take("--to", output)) {
    }
    if (!std::filesystem::is_directory(sources)) {
        std::fprintf(stderr, "%s: no such folder; run this from the repository's root\n", sources.c_str());
        return 1;
    }
    workshop::Workshop workshop(sources, output);
    if (!words.empty() && words[0] == "--release") {
        workshop.SetRelease(true);
        words.erase(words.begin());
    }
    if (!words.empty() && words[0] == "--report") {
        workshop::PrintReport(workshop);
        return workshop.HasFailed() ? 1 : 0;
    }
    if (take("--sounds", name))
        return workshop::DrawSoundSheet(workshop, name, words.empty() ? "" : words[0]) ? 0 : 1;
    if (!words.empty()) {
        std::fprintf(
            stderr,
            "assets [--from assets] [--to packs] [--release]  build all packs\n"
            "assets --report                                  what is missing, cut off, or used by nobody\n"
            "assets --sounds out.png [part of a name]         draw and measure sounds\n");
        // Help that was asked for counts as success, other leftover words give 2.
        return words[0] == "--help" ? 0 : 2;
    }
    workshop::BuildPictures(workshop);
    workshop::BuildObjects(workshop);
    workshop::BuildSounds(workshop);
    // After a failure some pieces may not have been asked for, and Tidy() would take them for
    // unused.
    if (workshop.HasFailed()) return 1;
    workshop.Tidy();
    return 0;
}
