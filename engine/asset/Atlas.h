// Sprites that share pictures: where each one lies, how large it is, where its pivot and its slice borders
// are.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/asset/Image.h"
#include "engine/base/Vector.h"

namespace engine {

class AssetFiles;

// All in design pixels with y up from the sprite's lower left corner, unless it says otherwise.
struct AtlasSprite {
    std::string name;
    Vec2 size;   // whole numbers; with the empty edges that are not stored
    Rect drawn;  // the part that is stored and drawn
    Vec2 pivot;  // half the size unless the sheet says otherwise
    float left = 0.0f, right = 0.0f, top = 0.0f, bottom = 0.0f;  // slice borders

    int page = 0;
    int x = 0, y = 0, width = 0, height = 0;  // place of `drawn` in the page, in its pixels from the top left

    bool sliced() const { return left > 0.0f || right > 0.0f || top > 0.0f || bottom > 0.0f; }
};

class Atlas {
public:
    struct Page {
        int width = 0, height = 0;
        std::string file;
    };

    // Reads the description that the asset builder writes; nothing when it is damaged.
    static std::shared_ptr<const Atlas> Parse(std::string name, std::string_view text,
                                              std::shared_ptr<const AssetFiles> files);

    const std::string& name() const { return m_name; }
    const std::vector<AtlasSprite>& sprites() const { return m_sprites; }
    const AtlasSprite* Find(std::string_view sprite) const;  // null when there is none

    const std::vector<Page>& pages() const { return m_pages; }
    Image LoadPage(int page) const;                   // decodes it anew; empty when it can't be read
    Image CopySprite(std::string_view sprite) const;  // with its empty edges; empty when there is none

private:
    struct Hash {
        using is_transparent = void;
        size_t operator()(std::string_view s) const { return std::hash<std::string_view>()(s); }
    };
    std::string m_name;
    std::vector<Page> m_pages;
    std::vector<AtlasSprite> m_sprites;
    std::unordered_map<std::string, int, Hash, std::equal_to<>> m_index;
    std::shared_ptr<const AssetFiles> m_files;
};

// Digits and a few signs as pictures.
struct BitmapFont {
    struct Glyph {
        const AtlasSprite* sprite = nullptr;
        float advance = 0.0f;
    };
    std::string name;
    float size = 0.0f;                   // width of one character, as the font's name gives it
    float height = 0.0f;                 // height of a line
    std::shared_ptr<const Atlas> atlas;  // shared by all fonts
    std::unordered_map<char32_t, Glyph> glyphs;
};

// A picture of its own. Its pixels are decoded only when somebody asks for them.
struct TextureAsset {
    std::string name;
    Vec2 size;                  // in design pixels
    int width = 0, height = 0;  // in its own
    bool repeat = false;
    bool smooth = true;
    std::string file;
    int pack = 0;
    std::shared_ptr<const AssetFiles> files;

    Image LoadImage() const;  // empty when it can't be read
};

}  // namespace engine
