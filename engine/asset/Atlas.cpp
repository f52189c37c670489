/*
 * Reads the text that describes an atlas and cuts single sprites out of its page pictures. Parse
 * goes through the text line by line with Words and refuses the whole atlas when a number or a
 * position is wrong, so the other methods can rely on valid page numbers. Pixels are not kept:
 * LoadPage fetches and decodes a page on each call, and CopySprite goes through Find and LoadPage
 * to build its picture. A page line must come before the sprites that name it.
 */
#include "engine/asset/Atlas.h"

#include <charconv>
#include <cmath>
#include <cstring>

#include "engine/asset/AssetFiles.h"
#include "engine/base/Numbers.h"

namespace engine {
namespace {

// Words and numbers of a text, one line after the other.
class Words {
public:
    explicit Words(std::string_view text) : m_rest(text) {}
    bool NextLine() {
        if (m_rest.empty()) return false;
        const size_t end = m_rest.find('\n');
        // Without a line break `end` is npos and substr takes all the rest, so a last line that
        // isn't closed still counts.
        m_line = m_rest.substr(0, end);
        m_rest.remove_prefix(end == std::string_view::npos ? m_rest.size() : end + 1);
        return true;
    }
    std::string_view Word() {
        const size_t end = m_line.find(' ');
        const std::string_view word = m_line.substr(0, end);
        // At the end of the line this leaves nothing, and further calls give empty words.
        m_line.remove_prefix(end == std::string_view::npos ? m_line.size() : end + 1);
        return word;
    }
    template <class T>
    void Number(T& number) {
        const std::string_view word = Word();
        // A missing word fails here too, as from_chars finds no digits in it. m_good never turns
        // true again, so one check after many numbers is enough.
        if (std::from_chars(word.data(), word.data() + word.size(), number).ec != std::errc()) m_good = false;
    }
    bool good() const { return m_good; }

private:
    std::string_view m_rest, m_line;
    bool m_good = true;
};

}  // namespace

std::shared_ptr<const Atlas> Atlas::Parse(std::string name, std::string_view text,
                                          std::shared_ptr<const AssetFiles> files) {
    auto atlas = std::make_shared<Atlas>();
    atlas->m_name = std::move(name);
    atlas->m_files = std::move(files);
    Words words(text);
    while (words.NextLine()) {
        const std::string_view kind = words.Word();
        if (kind == "page") {
            Page page;
            page.file = words.Word();
            words.Number(page.width);
            words.Number(page.height);
            atlas->m_pages.push_back(std::move(page));
        } else if (kind == "sprite") {
            AtlasSprite sprite;
            sprite.name = words.Word();
            for (int* number : {&sprite.page, &sprite.x, &sprite.y, &sprite.width, &sprite.height})
                words.Number(*number);
            for (float* number : {&sprite.size.x, &sprite.size.y, &sprite.drawn.x, &sprite.drawn.y,
                                  &sprite.drawn.width, &sprite.drawn.height, &sprite.left, &sprite.right,
                                  &sprite.top, &sprite.bottom, &sprite.pivot.x, &sprite.pivot.y})
                words.Number(*number);
            if (!words.good() || sprite.page < 0 || sprite.page >= static_cast<int>(atlas->m_pages.size()))
                return nullptr;
            const Page& page = atlas->m_pages[static_cast<size_t>(sprite.page)];
            // Compares with what is left of the page instead of adding x and width, since that sum
            // could overflow. In a page 1024 wide, a sprite at x = 1000 may be up to 24 wide.
            if (sprite.x < 0 || sprite.y < 0 || sprite.width < 0 || sprite.height < 0 ||
                sprite.width > page.width - sprite.x || sprite.height > page.height - sprite.y)
                return nullptr;
            // Must come before the push: the list's size is then the new sprite's position, and
            // its name has not been moved away yet. When a name occurs twice, the later sprite is
            // the one found.
            atlas->m_index[sprite.name] = static_cast<int>(atlas->m_sprites.size());
            atlas->m_sprites.push_back(std::move(sprite));
        }
    }
    return words.good() ? atlas : nullptr;
}

const AtlasSprite* Atlas::Find(std::string_view sprite) const {
    const auto found = m_index.find(sprite);
    // Points into m_sprites, so it is valid only as long as the atlas lives.
    return found == m_index.end() ? nullptr : &m_sprites[static_cast<size_t>(found->second)];
}

Image Atlas::LoadPage(int page) const {
    if (page < 0 || page >= static_cast<int>(m_pages.size()) || !m_files) return {};
    // The atlas is looked up only to learn its pack; the page's picture is read from that same
    // pack.
    const AssetFiles::Entry* entry = m_files->Find("atlas", m_name);
    if (!entry) return {};
    std::optional<Image> image =
        DecodePng(m_files->Read(entry->pack, m_pages[static_cast<size_t>(page)].file));
    return image ? std::move(*image) : Image();
}

Image TextureAsset::LoadImage() const {
    std::optional<Image> image = files ? DecodePng(files->Read(pack, file)) : std::nullopt;
    return image ? std::move(*image) : Image();
}

Image Atlas::CopySprite(std::string_view name) const {
    const AtlasSprite* sprite = Find(name);
    if (!sprite || sprite->drawn.width <= 0.0f) return {};
    const Image page = LoadPage(sprite->page);
    // Parse checked the place against the page size in the text. The decoded picture may be
    // smaller, and the copy below must not read past it.
    if (sprite->x + sprite->width > page.width || sprite->y + sprite->height > page.height) return {};
    // Stored pixels per design pixel. With 200 pixels for a drawn width of 100 it is 2, and a size
    // of 120 by 80 becomes a picture of 240 by 160.
    const float density = static_cast<float>(sprite->width) / sprite->drawn.width;
    const auto pixels = [density](float length) { return ToInt(std::round(length * density)); };
    const int width = pixels(sprite->size.x), height = pixels(sprite->size.y);
    const int left = pixels(sprite->drawn.x);
    // Turns y up into rows from the top. With drawn.y = 5 at density 2 and 100 stored rows in a
    // height of 160, the first row is 160 - 10 - 100 = 50.
    const int top = height - pixels(sprite->drawn.y) - sprite->height;
    if (width <= 0 || height <= 0 || width > MAX_IMAGE_SIDE || height > MAX_IMAGE_SIDE) return {};
    Image copy(width, height);
    // Rows are copied in one go, so each must fit in full. If they don't, the picture stays clear;
    // at the top and bottom only the rows outside are left out.
    if (left < 0 || left > width - sprite->width) return copy;
    for (int y = 0; y < sprite->height; ++y) {
        if (top + y < 0 || top + y >= height) continue;
        std::memcpy(copy.at(left, top + y), page.at(sprite->x, sprite->y + y),
                    static_cast<size_t>(sprite->width) * 4);
    }
    return copy;
}

}  // namespace engine
