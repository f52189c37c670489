// Compares the names in the game's code with what the sources make.
#include <algorithm>
#include <cstdio>
#include <fstream>
#include <functional>
#include <map>
#include <regex>

#include "engine/figure/ObjectTemplate.h"
#include "tools/assets/Pictures.h"
#include "tools/assets/Sound.h"

namespace workshop {
namespace {

namespace fs = std::filesystem;

// Without a slash rfind gives npos, and npos + 1 is 0, so the whole path comes back.
std::string LastPart(const std::string& path) { return path.substr(path.rfind('/') + 1); }

// By kind: "sprites of UI", "sounds", ...
std::map<std::string, std::set<std::string>> MadeNames(Workshop& workshop) {
    std::map<std::string, std::set<std::string>> made;
    std::error_code error;
    for (const auto& item : fs::directory_iterator(workshop.sources() / "atlas", error)) {
        if (!fs::exists(item.path() / "sheet.txt")) continue;
        const std::string atlas = item.path().filename();
        made["atlases"].insert(atlas);
        for (const SheetLine& line : ReadSheet(workshop, item.path()).lines)
            made["sprites of " + atlas].insert(line.name);
    }
    for (const fs::path& file : FilesBelow(workshop.sources() / "font", ".txt"))
        made["fonts"].insert(file.parent_path().filename());
    // The folder is dropped because ReadCode finds only names without a slash.
    for (const Drawing& drawing : ReadAtlas(workshop, "Texture"))
        made["textures"].insert(LastPart(drawing.name));
    for (const SoundJob& job : ListSounds(workshop)) made["sounds"].insert(LastPart(job.path));
    for (const char* folder : {"figure", "template"}) {
        for (const fs::path& file : FilesBelow(workshop.sources() / folder, ".json")) {
            // Put in before the template is read, so a damaged file still counts as made and only
            // its parts and states are absent.
            made["figures and templates"].insert(file.stem());
            const auto object = ReadTemplate(workshop, file, file.stem());
            if (!object) continue;
            // A std::function, because the lambda has to call itself for the children.
            std::function<void(const engine::TemplatePart&)> visit = [&](const engine::TemplatePart& part) {
                made["parts"].insert(part.name);
                for (const engine::TemplatePart& child : part.children) visit(child);
            };
            visit(object->root());
            if (!object->states()) continue;
            for (const engine::AnimationLayer& layer : object->states()->layers)
                for (const engine::AnimationState& state : layer.states) made["states"].insert(state.name);
        }
    }
    return made;
}

struct Asked {
    std::string name, file;
};

// Texts in the code that name a picture, sound or state, by the words around them.
void ReadCode(const fs::path& file, std::set<std::string>& all, std::vector<Asked>& asked) {
    // Matches only a whole quoted text of letters, digits, "_" and braces; one with a space, dot
    // or slash is passed over.
    static const std::regex name("\"([A-Za-z0-9_{}]+)\"");
    static const std::regex around(
        "SP_|_SP|Sprite|SetImage|SetBg|ChangeImage|IMAGE|IMG|Atlas|ATLAS|Prefab|ORIGIN_FILE|FONT_TYPE_NAME|"
        "LoadResFont|LoadResTexture|resName|Row<|BGM|JINGLE|EFFECTS|ANIME|animator|Animator");
    std::ifstream stream(file);
    std::string line, table;
    while (std::getline(stream, line)) {
        if (line.starts_with("#")) continue;
        if (const size_t comment = line.find("//"); comment != std::string::npos) line.resize(comment);
        // Remembers the line that opens a block, since entries of a table often have no telling
        // word of their own. They are judged together with that line until the block closes.
        if (line.ends_with("{")) table = line;
        if (line.find("};") != std::string::npos || line.starts_with("}")) table.clear();
        for (std::sregex_iterator found(line.begin(), line.end(), name), end; found != end; ++found) {
            const std::string text = (*found)[1];
            // Any name goes into all, but only a likely one into asked. The first list is wide so
            // that little is wrongly called unused, the second narrow so that little is wrongly
            // called missing.
            all.insert(text);
            // "icon_gold" beside "Sprite" passes. "gold" has no underscore, "ICON_GOLD" no small
            // letter, and "icon_{0}" is only a pattern.
            if (text.find('_') != std::string::npos && text.find('{') == std::string::npos &&
                std::ranges::any_of(text, [](char c) { return c >= 'a' && c <= 'z'; }) &&
                std::regex_search(table + line, around))
                asked.push_back({text, file.filename()});
        }
    }
}

// "icon_{0}_s" and the beginning of a name ("icon_") ask for all that fit.
bool IsAsked(const std::string& name, const std::set<std::string>& all) {
    if (all.contains(name)) return true;
    for (const std::string& text : all) {
        // The text before the first "{" and after the last "}" must fit, and together be longer
        // than two characters. "icon_{0}_s" has 5 + 2 and accepts "icon_12_s"; a bare "{0}" has
        // none and would accept everything.
        const size_t open = text.find('{'), close = text.rfind('}');
        if (open != std::string::npos && close != std::string::npos && open + text.size() - close - 1 > 2 &&
            name.starts_with(text.substr(0, open)) && name.ends_with(text.substr(close + 1)))
            return true;
        if (text.size() > 3 && text.ends_with("_") && name.starts_with(text)) return true;
    }
    return false;
}

}  // namespace

// Prints three lists: names the code asks for that nothing makes, sprites whose ink is cut off,
// and made names that nobody asks for. It collects everything first, as the last list also needs
// the names used in the JSON sources.
void PrintReport(Workshop& workshop) {
    std::set<std::string> all, known;
    std::vector<Asked> asked;
    const fs::path code = fs::absolute(workshop.sources()).parent_path() / "game";
    for (const char* extension : {".h", ".cpp"})
        for (const fs::path& file : FilesBelow(code, extension)) ReadCode(file, all, asked);
    const auto made = MadeNames(workshop);
    // The kinds are merged here, so a name asked for as a picture also counts as made if it is a
    // sound or a state.
    for (const auto& [kind, names] : made) known.insert(names.begin(), names.end());
    // What the sources themselves use: sprites of figures, parts of clips.
    for (const char* folder : {"figure", "template", "clip"})
        for (const fs::path& file : FilesBelow(workshop.sources() / folder, ".json")) {
            // Names in the JSON files count as used, but are not reported when nothing makes them.
            std::vector<Asked> ignored;
            ReadCode(file, all, ignored);
        }

    std::map<std::string, std::set<std::string>> missing;
    for (const Asked& entry : asked)
        if (!known.contains(entry.name)) missing[entry.file].insert(entry.name);
    for (const auto& [file, names] : missing) {
        std::printf("Asked for by %s, made by nobody:\n   ", file.c_str());
        for (const std::string& name : names) std::printf(" %s", name.c_str());
        std::printf("\n");
    }
    for (const std::string& atlas : made.at("atlases")) {
        const std::vector<Drawing> drawings = ReadAtlas(workshop, atlas);
        std::vector<std::string> cuts(drawings.size());
        // Calls CutInk directly rather than through Draw, so the report doesn't depend on which
        // pictures are made anew. Each thread fills its own place, and printing afterwards keeps
        // the order of the sheet.
        workshop.Parallel(drawings.size(), [&](size_t i) { cuts[i] = CutInk(drawings[i]); });
        for (size_t i = 0; i < cuts.size(); ++i)
            if (!cuts[i].empty())
                std::printf("Its own edge cuts off %s/%s: %s\n", atlas.c_str(), drawings[i].name.c_str(),
                            cuts[i].c_str());
    }
    for (const auto& [kind, names] : made) {
        // These two serve only to recognise names the code asks for; unused ones are not listed.
        if (kind == "parts" || kind == "states") continue;
        std::string list;
        for (const std::string& name : names)
            if (!IsAsked(name, all)) list += " " + name;
        if (!list.empty()) std::printf("Asked for by nobody, %s:%s\n", kind.c_str(), list.c_str());
    }
}

}  // namespace workshop
