// Prints the saved records of a phone and checks them. Ends with 1 when one is damaged.
//
//     store FOLDER           every record: version, size, whether its check value fits
//     store FOLDER LABEL     this record's bytes as well
#include <cstdio>
#include <filesystem>
#include <map>

#include "engine/base/Digest.h"
#include "engine/base/Text.h"
#include "engine/store/Preferences.h"
#include "game/core/BaseSaveData.h"

using namespace game;

namespace {

// Prints rows of up to 16 bytes: offset, hex, text. Each byte takes three characters of hex, so a
// full row fills the 48 of the column and a shorter last one is padded to keep the text aligned.
// 20 bytes give rows 000000 and 000010, the second with four bytes. Bytes outside 32 to 126 show
// as dots.
void PrintBytes(const Bytes& bytes) {
    for (size_t line = 0; line < bytes.size(); line += 16) {
        std::string hex, text;
        for (size_t i = line; i < std::min(line + 16, bytes.size()); ++i) {
            hex += ToHex({&bytes[i], 1}) + " ";
            text += bytes[i] >= ' ' && bytes[i] < 127 ? static_cast<char>(bytes[i]) : '.';
        }
        std::printf("  %06zx  %-48s %s\n", line, hex.c_str(), text.c_str());
    }
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 2 || count > 3 || arguments[1][0] == '-') {
        std::fputs(
            "store FOLDER           every record that a phone has saved there: version, size, soundness\n"
            "store FOLDER LABEL     this record's bytes as well\n",
            stderr);
        return count == 2 && std::string_view(arguments[1]) == "--help" ? 0 : 2;
    }
    std::string file = (std::filesystem::path(arguments[1]) / Preferences::FILE_NAME).string();
    // A missing file ends with 2, like wrong arguments, so that 1 stays the sign of damage.
    if (!std::filesystem::exists(file)) {
        std::fprintf(stderr, "there is no store at %s\n", file.c_str());
        return 2;
    }
    std::string wanted = count == 3 ? arguments[2] : "";
    PreferenceStore store(file);
    bool allFit = store.Problem().empty();
    if (!allFit) std::printf("the file was damaged, this is what is left: %s\n", store.Problem().c_str());
    for (const std::string& key : store.Keys()) {
        // A record is spread over several keys that share its label. Only the key that ends in the
        // body's suffix leads to a line, so each record is listed once; a suffix found further
        // forward doesn't count.
        size_t end = key.rfind(BaseSaveData::SAVE_KEY_BODY);
        if (end == std::string::npos || end + BaseSaveData::SAVE_KEY_BODY.size() != key.size()) {
            // This comes before the label is compared, so these lines appear with a LABEL too.
            if (key.find('.') == std::string::npos || key == "device.id")
                std::printf("%-32s %zu characters\n", key.c_str(), store.Get(key).size());  // may be a secret
            continue;
        }
        std::string label = key.substr(0, end);
        if (!wanted.empty() && label != wanted) continue;
        // The check value covers the decoded bytes and is compared as text. A body that can't be
        // decoded counts as damaged, with 0 bytes.
        std::optional<Bytes> body = Base64Decode(store.Get(key));
        bool fits =
            body && store.Get(label + std::string(BaseSaveData::SAVE_KEY_CRC)) == ToText(Crc32(*body));
        // Records skipped by LABEL don't reach this line, but damage to the file itself has
        // already set the result.
        allFit &= fits;
        std::printf("%-32s version %-3s %8zu bytes  %s\n", label.c_str(),
                    store.Get(label + std::string(BaseSaveData::SAVE_KEY_VERSION)).c_str(),
                    body ? body->size() : 0, fits ? "sound" : "DAMAGED");
        if (!wanted.empty() && body) PrintBytes(*body);
    }
    return allFit ? 0 : 1;
}
