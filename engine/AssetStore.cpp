/*
 * Turns entries of the pack files into typed assets on first request and keeps them for later
 * ones. Load picks a loader by the requested type, finds the entry under that loader's kind, and
 * stores the result by type and path. Some loaders call Load again for what they build on: a font
 * for its atlas, a template for other templates, states for their template. This happens while the
 * mutex is held, so it must be one that the same thread can lock again. ReleaseUnused drops what
 * only the store still holds.
 */
#include "engine/AssetStore.h"

#include <charconv>
#include <filesystem>

#include "engine/asset/Atlas.h"
#include "engine/base/Numbers.h"
#include "engine/figure/MaterialAsset.h"
#include "engine/figure/ObjectTemplate.h"
#include "engine/sound/AudioClip.h"

namespace engine {
namespace {

using Entry = AssetFiles::Entry;

std::string ReadText(AssetStore& store, const Entry& entry) {
    const std::vector<uint8_t> bytes = store.files()->Read(entry);
    return std::string(bytes.begin(), bytes.end());
}

// The next number of a text; 0 when there is none.
float TakeNumber(std::string_view& text) {
    while (!text.empty() && (text.front() == ' ' || text.front() == '\n')) text.remove_prefix(1);
    // from_chars skips no blanks itself, hence the loop above. When it finds no number it leaves
    // this 0 and takes nothing from the text, so a caller that loops must stop on its own.
    float number = 0.0f;
    const auto result = std::from_chars(text.data(), text.data() + text.size(), number);
    text.remove_prefix(static_cast<size_t>(result.ptr - text.data()));
    return number;
}

std::shared_ptr<const void> LoadAtlas(AssetStore& store, const Entry& entry) {
    return Atlas::Parse(entry.path, ReadText(store, entry), store.files());
}

// "size height", then a line a glyph: code point, advance. The pictures are in the atlas "Font".
std::shared_ptr<const void> LoadFont(AssetStore& store, const Entry& entry) {
    auto font = std::make_shared<BitmapFont>();
    font->name = entry.path;
    font->atlas = store.Load<Atlas>("Font");
    if (!font->atlas) return nullptr;
    const std::string text = ReadText(store, entry);
    std::string_view rest = text;
    font->size = TakeNumber(rest);
    font->height = TakeNumber(rest);
    while (!rest.empty()) {
        const int code = ToInt(TakeNumber(rest));
        const float advance = TakeNumber(rest);
        // Ends the loop at a last line break or at text that is no number. Without it such a rest
        // would never get shorter and the loop would not end.
        if (code <= 0) break;
        // The sprite for code 65 is called by the font's name and "/65". A glyph without a picture
        // is left out. The sprites belong to the atlas, which the font therefore holds.
        const AtlasSprite* sprite = font->atlas->Find(font->name + "/" + std::to_string(code));
        if (sprite) font->glyphs[static_cast<char32_t>(code)] = {sprite, advance};
    }
    return font;
}

// "width height repeat smooth", then the size in pixels; the PNG lies beside it.
std::shared_ptr<const void> LoadTexture(AssetStore& store, const Entry& entry) {
    const std::string text = ReadText(store, entry);
    std::string_view rest = text;
    auto texture = std::make_shared<TextureAsset>();
    texture->name = entry.path;
    texture->size.x = TakeNumber(rest);
    texture->size.y = TakeNumber(rest);
    texture->repeat = TakeNumber(rest) != 0.0f;
    texture->smooth = TakeNumber(rest) != 0.0f;
    texture->width = ToInt(TakeNumber(rest));
    texture->height = ToInt(TakeNumber(rest));
    // Only the place of the picture is noted; nothing of it is read here. The texture shares the
    // files so that it can be read later.
    texture->file = entry.file + ".png";
    texture->pack = entry.pack;
    texture->files = store.files();
    return texture;
}

std::shared_ptr<const void> LoadSound(AssetStore& store, const Entry& entry) {
    return AudioClip::FromFile(entry.path, store.files()->Read(entry));
}

std::shared_ptr<const void> LoadTemplate(AssetStore& store, const Entry& entry) {
    return ObjectTemplate::Parse(entry.path, ReadText(store, entry), nullptr,
                                 [&](std::string_view from) { return store.Load<ObjectTemplate>(from); });
}

// Those of a template, for objects whose parts are made by code.
std::shared_ptr<const void> LoadStates(AssetStore& store, const Entry& entry) {
    // Goes through the store, so the template is parsed once even if both it and its states are
    // asked for.
    const auto object = store.Load<ObjectTemplate>(entry.path);
    return object ? object->states() : nullptr;
}

std::shared_ptr<const void> LoadClip(AssetStore& store, const Entry& entry) {
    return AnimationClip::Parse(entry.path, ReadText(store, entry));
}

std::shared_ptr<const void> LoadMaterialAsset(AssetStore& store, const Entry& entry) {
    return MaterialAsset::Parse(ReadText(store, entry));
}

struct Loader {
    std::type_index type;
    std::string_view kind;
    // The pointer has lost its type but not its deleter, so the right destructor still runs.
    std::shared_ptr<const void> (*load)(AssetStore&, const Entry&);
};

const Loader* FindLoader(std::type_index type) {
    // Two types share the kind "object": one entry then gives two assets, which the type in the
    // store's key keeps apart.
    static const Loader LOADERS[] = {
        {typeid(Atlas), "atlas", LoadAtlas},
        {typeid(BitmapFont), "font", LoadFont},
        {typeid(TextureAsset), "texture", LoadTexture},
        {typeid(ObjectTemplate), "object", LoadTemplate},
        {typeid(StateMachine), "object", LoadStates},
        {typeid(AnimationClip), "clip", LoadClip},
        {typeid(MaterialAsset), "material", LoadMaterialAsset},
        {typeid(AudioClip), "sound", LoadSound},
    };
    for (const Loader& loader : LOADERS)
        if (loader.type == type) return &loader;
    return nullptr;
}

}  // namespace

std::string AssetStore::PackFolder() {
    // Beside the program, wherever it was started from: /opt/a/bench gives /opt/a/packs. If the
    // link can't be read the path is empty, and the result is "packs" in the working directory.
    std::error_code error;
    return (std::filesystem::read_symlink("/proc/self/exe", error).parent_path() / "packs").string();
}

std::shared_ptr<const void> AssetStore::Load(std::type_index type, std::string_view path) {
    const Loader* loader = FindLoader(type);
    const Entry* entry = loader && m_files ? m_files->Find(loader->kind, path) : nullptr;
    // An unknown type, a store without files and a path that isn't there all give null, before the
    // lock is taken.
    if (!entry) return nullptr;
    const std::lock_guard lock(m_mutex);
    // Creates an empty place if there is none. A loader that fails leaves it empty, so the next
    // request tries again.
    std::shared_ptr<const void>& loaded = m_loaded[{type, entry->path}];
    if (loaded) return loaded;
    std::shared_ptr<const void> asset =
        loader->load(*this, *entry);  // may add to the map, which moves nothing
    return loaded = std::move(asset);
}

// A count of 1 means that only the map holds the asset. A font holds its atlas: if the atlas is
// looked at first it stays in round one, the font goes, and round two takes the atlas. The lock
// keeps other threads from fetching an asset between the count and its removal.
void AssetStore::ReleaseUnused() {
    const std::lock_guard lock(m_mutex);
    // Twice: what held others may have gone in the first round.
    for (int round = 0; round < 2; ++round)
        std::erase_if(m_loaded, [](const auto& item) { return item.second.use_count() <= 1; });
}

}  // namespace engine
