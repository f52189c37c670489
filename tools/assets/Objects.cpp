// Figures, object templates, clips and materials: checked here, packed as they are.
#include <functional>
#include <map>

#include "engine/figure/MaterialAsset.h"
#include "engine/figure/ObjectTemplate.h"
#include "tools/assets/Pictures.h"

namespace workshop {
namespace {

namespace fs = std::filesystem;
using namespace engine;

// "figure/toys/ball.json" below "figure" gives "toys/ball"; only the last extension goes.
std::string PathOf(const fs::path& file, const fs::path& folder) {
    return fs::relative(file, folder).replace_extension().string();
}

// Empty when there is none.
fs::path FindTemplate(Workshop& workshop, const std::string& name) {
    // Only the last part of the name counts: "a/g" finds a g.json in whatever folder FilesBelow
    // lists it. The first match wins, and figure is searched before template.
    for (const char* folder : {"figure", "template"})
        for (const fs::path& file : FilesBelow(workshop.sources() / folder, ".json"))
            if (file.stem() == fs::path(name).filename()) return file;
    return {};
}

// The part itself comes first, then each child with all that is below it.
void ForEach(const TemplatePart& part, const std::function<void(const TemplatePart&)>& visit) {
    visit(part);
    for (const TemplatePart& child : part.children) ForEach(child, visit);
}

// Every sprite that parts and clips show, with its atlas.
std::set<std::string> SpritesOf(const ObjectTemplate& object) {
    std::set<std::string> names;
    ForEach(object.root(), [&](const TemplatePart& part) {
        for (const std::string& name : {part.sprite, part.windowSprite, part.particleSprite})
            if (!name.empty()) names.insert(name);
    });
    // A clip key may name its sprite without an atlas; it then gets the one from states(): "run1"
    // with the atlas "Toys" becomes "Toys/run1". A name with a slash is taken as it is.
    for (const auto& [key, clip] : object.clips())
        for (const ClipTrack& track : clip->tracks)
            for (const ClipKey& keyFrame : track.keys)
                if (track.property == ClipProperty::SPRITE && !keyFrame.text.empty())
                    names.insert(keyFrame.text.find('/') == std::string::npos
                                     ? object.states()->atlas + "/" + keyFrame.text
                                     : keyFrame.text);
    return names;
}

}  // namespace

// Parse asks the lambda for a template the text refers to, and the lambda comes back here for that
// file. So a base's own problems are reported under the base's file, not under the one that uses
// it.
std::shared_ptr<const ObjectTemplate> ReadTemplate(Workshop& workshop, const fs::path& file,
                                                   const std::string& path, int depth) {
    constexpr int DEEPEST = 8;
    std::vector<std::string> problems;
    std::shared_ptr<const ObjectTemplate> result =
        ObjectTemplate::Parse(path, ReadText(workshop, file), &problems,
                              [&](std::string_view from) -> std::shared_ptr<const ObjectTemplate> {
                                  const fs::path base = FindTemplate(workshop, std::string(from));
                                  // Null stands for a template that can't be had. The depth limit
                                  // ends a template that leads back to itself: a call at depth 8
                                  // still reads its bases, one at depth 9 gets none.
                                  if (base.empty() || depth > DEEPEST) return nullptr;
                                  return ReadTemplate(workshop, base, std::string(from), depth + 1);
                              });
    for (const std::string& problem : problems) workshop.Fail(file, problem);
    return result;
}

void BuildObjects(Workshop& workshop) {
    std::map<std::string, std::set<std::string>> atlases;
    // Each sheet is read once, at the first question about its atlas. An atlas without sheet.txt
    // is remembered as an empty set, so its sprites count as missing. "A/b/x" asks for x in the
    // atlas "A/b".
    const auto hasSprite = [&](const std::string& name) {
        const size_t slash = name.rfind('/');
        const std::string atlas = name.substr(0, slash);
        if (!atlases.contains(atlas)) {
            std::set<std::string>& names = atlases[atlas];
            if (fs::exists(workshop.sources() / "atlas" / atlas / "sheet.txt"))
                for (const SheetLine& line : ReadSheet(workshop, workshop.sources() / "atlas" / atlas).lines)
                    names.insert(line.name);
        }
        return atlases[atlas].contains(name.substr(slash + 1));
    };
    std::vector<PackedFile> files;
    std::string all = "1";
    // The path and text of each packed file also go into the string that the pack's key is made
    // from, so a renamed or edited file changes the key.
    const auto pack = [&](const char* kind, const fs::path& file, const fs::path& folder,
                          const std::string& text) {
        const std::string path = PathOf(file, folder);
        all += path + text;
        files.push_back(
            {kind, path, std::string(kind) + "/" + path + ".json", Bytes(text.begin(), text.end()), true});
    };
    for (const char* name : {"figure", "template"}) {
        const fs::path folder = workshop.sources() / name;
        for (const fs::path& file : FilesBelow(folder, ".json")) {
            const std::shared_ptr<const ObjectTemplate> object =
                ReadTemplate(workshop, file, PathOf(file, folder));
            if (!object) continue;
            // A missing sprite is only a warning and the pack can still be made; a missing
            // template, further down, is a failure and prevents it.
            for (const std::string& sprite : SpritesOf(*object))
                if (!hasSprite(sprite)) workshop.Warn(file, "there is no sprite \"" + sprite + "\" yet");
            ForEach(object->root(), [&](const TemplatePart& part) {
                if (!part.missing.empty())
                    workshop.Fail(file, "line " + std::to_string(part.line) + ": there is no template \"" +
                                            part.missing + "\"");
            });
            pack("object", file, folder, ReadText(workshop, file));
        }
    }
    const fs::path folder = workshop.sources() / "clip";
    for (const fs::path& file : FilesBelow(folder, ".json")) {
        std::vector<std::string> problems;
        const std::string text = ReadText(workshop, file);
        // The parsed clip is dropped, since only its problems are of interest here.
        AnimationClip::Parse(PathOf(file, folder), text, &problems);
        for (const std::string& problem : problems) workshop.Fail(file, problem);
        pack("clip", file, folder, text);
    }
    const fs::path materials = workshop.sources() / "material";
    for (const fs::path& file : FilesBelow(materials, ".json")) {
        std::vector<std::string> problems;
        const std::string text = ReadText(workshop, file);
        MaterialAsset::Parse(text, &problems);
        for (const std::string& problem : problems) workshop.Fail(file, problem);
        pack("material", file, materials, text);
    }
    const std::string key = Key({all});
    // Files with problems were added to the list too, and HasFailed is what keeps them from being
    // packed. A pack that is current for this key is left alone.
    if (!workshop.IsPackCurrent("Object", key) && !workshop.HasFailed())
        workshop.MakePack("Object", key, files);
}

}  // namespace workshop
