/*
 * Turns the sheets and SVGs of the sources into PNG pages with text tables, and hands them to the
 * workshop as packs. BuildPictures reads the sheets into Drawings, gives each job a key from its
 * contents and drops the jobs whose pack is current. Draw then renders single pictures in parallel
 * through workshop.Once, and MakeAtlas and MakeTextures call it again to collect the results. A
 * Drawing has to go through Complete before it is drawn, since that sets its SVG, density and key.
 * A picture that failed comes back as an empty image.
 */
#include "tools/assets/Pictures.h"

#include <librsvg/rsvg.h>

#include <algorithm>
#include <cmath>
#include <cstring>

#include "engine/base/Text.h"
#include "engine/base/Vector.h"
#include "tools/assets/Packer.h"

namespace workshop {
namespace {

namespace fs = std::filesystem;
using engine::Image;

constexpr std::string_view VERSION = "4";  // another one makes all pictures again
// Goes only into KeyOf, so another value makes the packs again but leaves the keys of the single
// pictures as they are.
constexpr std::string_view PACKING = "5";  // of how they are put together
// Sprites may be 2 * GAP smaller than this, 2044 pixels, because CutOut adds GAP on both sides and
// the result still has to fit on a page.
constexpr int LARGEST_PAGE = 2048;
constexpr int LARGEST_TEXTURE = 4096;
constexpr int GAP = 2;  // pixels around each sprite that repeat its edge, so that no neighbour shines through

// Six significant digits and no trailing zeros: 2.0 becomes "2" and 33.33333 becomes "33.3333".
std::string Number(double number) {
    char text[32];
    std::snprintf(text, sizeof text, "%.6g", number);
    return text;
}

// Reads a list such as "4,4,8,8". A key that isn't there gives an empty list, and so does a value
// with anything in it that is no number, so callers need only check the count.
std::vector<float> Numbers(const SheetLine& line, const std::string& key) {
    std::vector<float> numbers;
    const auto found = line.values.find(key);
    if (found == line.values.end()) return numbers;
    for (const char* at = found->second.c_str(); *at;) {
        char* end = nullptr;
        // When nothing could be read, strtof returns 0 and leaves end at the start; that zero goes
        // away with the whole list in the next line.
        numbers.push_back(std::strtof(at, &end));
        if (end == at) return {};
        at = *end == ',' ? end + 1 : end;
    }
    return numbers;
}

// One character as its UTF-8 bytes, which may be several, and as its code point.
struct Glyph {
    std::string character;
    int code = 0;
};

// DecodeUtf8 moves i past the character it reads, so the bytes from start to i are that character.
// The loop has no other step.
std::vector<Glyph> Glyphs(const std::string& text) {
    std::vector<Glyph> glyphs;
    for (size_t i = 0; i < text.size();) {
        const size_t start = i;
        const auto code = static_cast<int>(engine::DecodeUtf8(text, i));
        glyphs.push_back({text.substr(start, i - start), code});
    }
    return glyphs;
}

// Signs that can't be part of a file's name have one of their own.
std::string FileOf(const std::string& character) {
    static constexpr struct {
        std::string_view sign, file;
    } SIGNS[] = {{":", "colon"}, {"/", "slash"}, {"+", "plus"},    {"-", "minus"},
                 {".", "dot"},   {",", "comma"}, {"%", "percent"}, {"x", "cross"}};
    for (const auto& sign : SIGNS)
        if (sign.sign == character) return std::string(sign.file);
    return character;
}

// Stands in for an SVG that nobody has drawn: a box of the sprite's size with its name in the
// middle. The text is half the height or less, if the name is long: at 200 x 100 a name of 9 bytes
// gets min(50, 200 * 1.5 / 9) = 33.3. A lone "&" or "<" is shown as "?" because it would break the
// XML.
std::string Placeholder(const SheetLine& line) {
    const std::string w = Number(line.width), h = Number(line.height);
    const std::string middle = "x=\"" + Number(line.width / 2) + "\" y=\"" + Number(line.height / 2) + "\"";
    const double size = std::min(line.height * 0.5, line.width * 1.5 / static_cast<double>(line.name.size()));
    return "<svg xmlns=\"http://www.w3.org/2000/svg\" viewBox=\"0 0 " + w + " " + h + "\"><rect width=\"" +
           w + "\" height=\"" + h + "\" fill=\"#FF00FF\" fill-opacity=\"0.35\" stroke=\"#FF00FF\"/><text " +
           middle +
           " dy=\"0.35em\" text-anchor=\"middle\" font-family=\"M PLUS 1\" fill=\"#FFFFFF\" font-size=\"" +
           Number(size) + "\">" + (line.name == "&" || line.name == "<" ? "?" : line.name) + "</text></svg>";
}

// Fills in what the sheet line alone doesn't give. It reads the name, size and values of
// drawing.line, so a caller that changes the line must do so before.
void Complete(Workshop& workshop, Drawing& drawing, const std::string& file, float largest,
              float usual = 2.0f) {
    drawing.svg = ReadSvg(workshop, drawing.folder, drawing.line, file, drawing.isMissing);
    if (drawing.isMissing) drawing.svg = Placeholder(drawing.line);
    // The density gives way when the longer side would get too many pixels: 1500 x 600 at density
    // 2 would be 3000 wide, so with largest = 2044 it becomes 2044 / 1500 = 1.36.
    drawing.density = std::min(drawing.line.Number("density", usual),
                               largest / std::max(drawing.line.width, drawing.line.height));
    // The same SVG at another size or density is another picture. "cut" belongs here because Draw
    // looks for cut ink only while it makes a picture: adding the word gives a new key, and the
    // picture is made without the warning. Its presence counts, not its value.
    const std::string size = std::to_string(drawing.line.width) + "," + std::to_string(drawing.line.height) +
                             "," + std::to_string(drawing.density) +
                             (drawing.line.values.contains("cut") ? ",cut" : "");  // has no note on it
    // Made from the final SVG text, so a placeholder's key changes as soon as a real drawing takes
    // its place.
    drawing.key = Key({VERSION, size, drawing.svg});
}

// Makes one drawing of each glyph, though a sheet line may list many in its name. The drawing is
// called after the font's folder and the code point: "7" in the folder "score" becomes "score/55".
std::vector<Drawing> ReadFonts(Workshop& workshop) {
    std::vector<Drawing> drawings;
    for (const fs::path& file : FilesBelow(workshop.sources() / "font", ".txt")) {
        const Sheet sheet = ReadSheet(workshop, file.parent_path());
        for (const SheetLine& line : sheet.lines) {
            for (const Glyph& glyph : Glyphs(line.name)) {
                Drawing drawing{file.parent_path().filename().string() + "/" + std::to_string(glyph.code),
                                file.parent_path(), line};
                // The drawing has its own copy of the line, so the name can shrink to one glyph
                // without touching the others of that line.
                drawing.line.name = glyph.character;
                // Escaped, since these two signs can't stand as they are in XML text. The key
                // "char" also makes CutInk pass over glyphs.
                drawing.line.values["char"] = glyph.character == "&"   ? "&amp;"
                                              : glyph.character == "<" ? "&lt;"
                                                                       : glyph.character;
                drawing.line.values["group"] = file.parent_path().filename();  // few screens use many fonts
                Complete(workshop, drawing, FileOf(glyph.character), LARGEST_PAGE - 2 * GAP);
                drawings.push_back(std::move(drawing));
            }
        }
    }
    return drawings;
}

// The folder below "texture" goes in front of the name, so "bark" in "forest" becomes
// "forest/bark" and equal names in two folders stay apart. A sheet in "texture" itself has the
// relative path "." and its names stay bare.
std::vector<Drawing> ReadTextures(Workshop& workshop) {
    std::vector<Drawing> drawings;
    const fs::path root = workshop.sources() / "texture";
    for (const fs::path& file : FilesBelow(root, ".txt")) {
        for (Drawing& drawing : ReadDrawings(workshop, file.parent_path(), LARGEST_TEXTURE, 1.0f)) {
            const std::string folder = fs::relative(drawing.folder, root).string();
            if (folder != ".") drawing.name = folder + "/" + drawing.name;
            drawings.push_back(std::move(drawing));
        }
    }
    return drawings;
}

// The document in its place on a picture that may be larger; nothing is cut off at its edges.
Image Paint(RsvgHandle* handle, int width, int height, const RsvgRectangle& place, GError** error) {
    Image image;
    cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height);
    cairo_t* cairo = cairo_create(surface);
    if (rsvg_handle_render_document(handle, cairo, &place, error)) {
        // Cairo may still hold back drawing; the pixels may be read directly only after a flush.
        cairo_surface_flush(surface);
        image = Image(width, height);
        const unsigned char* data = cairo_image_surface_get_data(surface);
        // Rows in the surface can be longer than width * 4 bytes, so they have to be found by the
        // stride.
        const int stride = cairo_image_surface_get_stride(surface);
        for (int y = 0; y < height; ++y) {
            for (int x = 0; x < width; ++x) {
                uint32_t pixel;
                // Cairo keeps a pixel as one 32-bit number in the machine's byte order with alpha
                // on top. Read as a number and taken apart by shifts, it comes out right on any
                // machine.
                std::memcpy(&pixel, data + y * stride + x * 4, 4);
                const uint32_t alpha = pixel >> 24;
                uint8_t* out = image.at(x, y);
                // Cairo's colours are already multiplied by alpha, while Image holds them plain,
                // so they are divided again. With alpha 128 a stored 64 becomes (64 * 255 + 64) /
                // 128 = 128. Fully clear pixels have no colour to recover and would divide by
                // zero.
                for (int channel = 0; alpha > 0 && channel < 3; ++channel) {
                    const uint32_t value = pixel >> (16 - 8 * channel) & 255;
                    out[channel] = static_cast<uint8_t>(std::min(255u, (value * 255 + alpha / 2) / alpha));
                }
                out[3] = static_cast<uint8_t>(alpha);
            }
        }
    }
    cairo_destroy(cairo);
    cairo_surface_destroy(surface);
    return image;
}

// Renders the SVG at its size in the sheet times the density, at least one pixel each way.
// Problems with the viewBox only warn; an error from parsing or painting is reported as a failure
// and gives an empty image.
Image Render(Workshop& workshop, const Drawing& drawing) {
    const fs::path file = drawing.folder / (drawing.line.name + ".svg");
    const int width = std::max(1, static_cast<int>(std::lround(drawing.line.width * drawing.density)));
    const int height = std::max(1, static_cast<int>(std::lround(drawing.line.height * drawing.density)));
    GError* error = nullptr;
    RsvgHandle* handle = rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(drawing.svg.data()),
                                                   drawing.svg.size(), &error);
    Image image;
    if (handle) {
        gboolean hasWidth, hasHeight, hasBox;
        RsvgLength svgWidth, svgHeight;
        RsvgRectangle box;
        rsvg_handle_get_intrinsic_dimensions(handle, &hasWidth, &svgWidth, &hasHeight, &svgHeight, &hasBox,
                                             &box);
        // The two shapes are compared by cross products, with two percent allowed for rounding. A
        // box of 100 x 50 on 200 x 102 pixels differs by 200, below the limit of 204; on 200 x 103
        // it is 300 against 206 and warns.
        if (!hasBox)
            workshop.Warn(file, "has no viewBox");
        else if (std::abs(box.width * height - box.height * width) > 0.02 * box.width * height)
            workshop.Warn(file, "has a viewBox of another shape than its size in the sheet");
        image = Paint(handle, width, height,
                      {0.0, 0.0, static_cast<double>(width), static_cast<double>(height)}, &error);
        g_object_unref(handle);
    }
    if (error) {
        workshop.Fail(file, error->message);
        g_error_free(error);
        return {};
    }
    return image;
}

// A part of a picture in pixels from its upper left corner. A width of 0 means that nothing is
// visible, and MakeAtlas tests for that.
struct Box {
    int x = 0, y = 0, width = 0, height = 0;
};

// What has to be stored: the visible part with a clear edge around it where there is one.
Box VisiblePart(const Image& image) {
    // Starts inside out, so that the first visible pixel sets all four sides. If there is none,
    // right stays at -1 and the box is empty.
    int left = image.width, right = -1, top = image.height, bottom = -1;
    for (int y = 0; y < image.height; ++y) {
        for (int x = 0; x < image.width; ++x) {
            if (image.at(x, y)[3] == 0) continue;
            left = std::min(left, x);
            right = std::max(right, x);
            top = std::min(top, y);
            bottom = y;
        }
    }
    if (right < 0) return {};
    // Left and top go down to even numbers, right and bottom up, and the latter are one past the
    // last pixel. Visible columns 7 to 20 give left = 5 & ~1 = 4 and right = 24 & ~1 = 24, a part
    // 20 wide. Only the picture's own edge can leave an odd end.
    left = std::max(0, left - GAP) & ~1;
    top = std::max(0, top - GAP) & ~1;
    right = std::min(image.width, (right + GAP + 2) & ~1);
    bottom = std::min(image.height, (bottom + GAP + 2) & ~1);
    return {left, top, right - left, bottom - top};
}

// Clear pixels take the colour of their visible neighbours: a smoothed edge mixes it in.
void SpreadColours(Image& image, int rounds) {
    // Marks the pixels whose colour counts. Alpha is never changed here, so the filled pixels stay
    // invisible.
    std::vector<uint8_t> known(static_cast<size_t>(image.width) * image.height);
    for (size_t i = 0; i < known.size(); ++i) known[i] = image.pixels[i * 4 + 3] > 0;
    for (int round = 0; round < rounds; ++round) {
        // Neighbours are looked up as they were before this round. Otherwise a pixel filled just
        // now would feed the next one, and colour would run far to the right and down in a single
        // round instead of one pixel in all directions.
        const std::vector<uint8_t> before = known;
        for (int y = 0; y < image.height; ++y) {
            for (int x = 0; x < image.width; ++x) {
                const size_t here = static_cast<size_t>(y) * image.width + x;
                if (before[here]) continue;
                int sum[3] = {}, count = 0;
                for (int dy = -1; dy <= 1; ++dy) {
                    for (int dx = -1; dx <= 1; ++dx) {
                        const int nx = x + dx, ny = y + dy;
                        if (nx < 0 || ny < 0 || nx >= image.width || ny >= image.height) continue;
                        if (!before[static_cast<size_t>(ny) * image.width + nx]) continue;
                        for (int c = 0; c < 3; ++c) sum[c] += image.at(nx, ny)[c];
                        ++count;
                    }
                }
                if (count == 0) continue;
                for (int c = 0; c < 3; ++c) image.at(x, y)[c] = static_cast<uint8_t>(sum[c] / count);
                known[here] = 1;
            }
        }
    }
}

// The part of the picture with GAP pixels more on each side, which repeat its edge.
Image CutOut(const Image& image, Box box) {
    // The box must not be empty, or the clamps below would have an upper limit under their lower
    // one; MakeAtlas calls this only for parts with a width.
    Image cut(box.width + 2 * GAP, box.height + 2 * GAP);
    for (int y = 0; y < cut.height; ++y) {
        for (int x = 0; x < cut.width; ++x) {
            // With box.x = 10 and a width of 20, columns 0 to 2 all read column 10 and columns 21
            // to 23 all read column 29.
            const int fromX = box.x + std::clamp(x - GAP, 0, box.width - 1);
            const int fromY = box.y + std::clamp(y - GAP, 0, box.height - 1);
            std::memcpy(cut.at(x, y), image.at(fromX, fromY), 4);
        }
    }
    SpreadColours(cut, GAP);
    return cut;
}

// The sheet's border and pivot as the game reads them: left, right, top, bottom, and the pivot with y up.
std::string BordersAndPivot(Workshop& workshop, const Drawing& drawing) {
    // Gives the end of a "sprite" line, starting with a space. Wrong values are reported and the
    // text is still completed, so one run can name several mistakes.
    const SheetLine& line = drawing.line;
    std::vector<float> border = Numbers(line, "border");
    // A single number stands for all four sides: "border=12" means 12,12,12,12.
    if (border.size() == 1) border.resize(4, border[0]);
    if (border.size() != 4) {
        if (line.values.contains("border"))
            workshop.Fail(drawing.folder / "sheet.txt", line.name + ": border=left,right,top,bottom");
        border = {0.0f, 0.0f, 0.0f, 0.0f};
    }
    if (border[0] + border[1] > line.width || border[2] + border[3] > line.height)
        workshop.Fail(drawing.folder / "sheet.txt", line.name + ": the borders are larger than the sprite");
    if (line.values.contains("pivot") && Numbers(line, "pivot").size() != 2)
        workshop.Fail(drawing.folder / "sheet.txt", line.name + ": pivot=x,y");
    const engine::Vec2 pivot = PivotOf(line);
    std::string text;
    for (float side : border) text += " " + Number(side);
    // The sheet counts the pivot from the top: at a height of 100, 30 from above is written as 70
    // from below.
    return text + " " + Number(pivot.x) + " " + Number(line.height - pivot.y);
}

// Cuts the sprites to their visible parts, packs them on pages and writes a text that says where
// each one lies. The lists parts, cuts and items run beside drawings with one entry per sprite,
// empty ones too, since the second half finds them all by the same index.
void MakeAtlas(Workshop& workshop, const std::string& name, const std::string& key,
               const std::vector<Drawing>& drawings, std::vector<PackedFile> files) {
    std::vector<Box> parts;
    std::vector<Image> cuts;
    std::vector<PackItem> items;
    for (const Drawing& drawing : drawings) {
        const Image image = Draw(workshop, drawing);
        // An empty image means a failure, and then no pack is made at all.
        if (image.empty()) return;
        // Borders are measured from the sprite's full edges, so these sprites are not trimmed.
        // "whole" asks for the same without a border.
        const bool whole = drawing.line.values.contains("border") || drawing.line.values.contains("whole");
        const Box part = whole ? Box{0, 0, image.width, image.height} : VisiblePart(image);
        parts.push_back(part);
        cuts.push_back(part.width > 0 ? CutOut(image, part) : Image());
        const auto group = drawing.line.values.find("group");
        // Even places: in the halved copies a sprite looks the same wherever it lies.
        items.push_back({.width = (cuts.back().width + 1) & ~1, .height = (cuts.back().height + 1) & ~1});
        // "each" puts the sprite in a group of its own name, so it shares its page with no sprite
        // of another group.
        if (group != drawing.line.values.end())
            items.back().group = group->second == "each" ? drawing.name : group->second;
    }
    // Also writes page, x and y into the items, which the loop over the drawings reads below.
    const std::vector<PageSize> sizes = PackPages(items, LARGEST_PAGE);
    std::vector<Image> pages;
    std::string text;
    for (const PageSize& size : sizes) {
        const std::string file = name + "." + std::to_string(pages.size()) + ".png";
        pages.emplace_back(size.width, size.height);
        text += "page " + file + " " + std::to_string(size.width) + " " + std::to_string(size.height) + "\n";
    }
    // The empty sprites still point to page 0, so there has to be one.
    if (pages.empty() && !drawings.empty()) {  // nothing but empty sprites
        pages.emplace_back(4, 4);
        text += "page " + name + ".0.png 4 4\n";
    }
    for (size_t i = 0; i < drawings.size(); ++i) {
        const Drawing& drawing = drawings[i];
        const PackItem& item = items[i];
        const Box& part = parts[i];
        if (part.width > 0) {
            Image& page = pages[static_cast<size_t>(item.page)];
            for (int y = 0; y < cuts[i].height; ++y)
                std::memcpy(page.at(item.x, item.y + y), cuts[i].at(0, y),
                            static_cast<size_t>(cuts[i].width) * 4);
        }
        // The line goes on with the page and the place in pixels, then in design pixels the full
        // size, the distance from the left and from the bottom, and the size of the stored part.
        // Border and pivot end it.
        text += "sprite " + drawing.name;
        // The place leaves out the repeated edge: a cut put at x = 0 has its sprite at x = GAP.
        const int place[] = {item.page, part.width > 0 ? item.x + GAP : 0, part.width > 0 ? item.y + GAP : 0,
                             part.width, part.height};
        for (int number : place) text += " " + std::to_string(number);
        const double scale = 1.0 / drawing.density;
        // Counted from below: a sprite 50 high at density 2, whose part starts at pixel 10 and is
        // 60 high, has 50 - 70 * 0.5 = 15 under it. Rounding to whole pixels can push this just
        // under zero, 10.3 - 21 * 0.5 = -0.2 for example, hence the limit at 0.
        const double bottom = drawing.line.height - (part.y + part.height) * scale;
        for (double number :
             {static_cast<double>(drawing.line.width), static_cast<double>(drawing.line.height),
              part.x * scale, part.width > 0 ? std::max(0.0, bottom) : 0.0, part.width * scale,
              part.height * scale})
            text += " " + Number(number);
        text += BordersAndPivot(workshop, drawing) + "\n";
    }
    files.push_back({"atlas", name, name + ".atlas", Bytes(text.begin(), text.end()), true});
    for (size_t i = 0; i < pages.size(); ++i)
        files.push_back({"", "", name + "." + std::to_string(i) + ".png", engine::EncodePng(pages[i], 4)});
    workshop.MakePack(name, key, std::move(files));
}

void MakeTextures(Workshop& workshop, const std::string& key, const std::vector<Drawing>& drawings) {
    // Sized beforehand: job i writes only the places i * 2 and i * 2 + 1, so the threads need no
    // lock and the order stays that of the drawings.
    std::vector<PackedFile> files(drawings.size() * 2);
    workshop.Parallel(drawings.size(), [&](size_t i) {
        const Drawing& drawing = drawings[i];
        Image image = Draw(workshop, drawing);
        if (image.empty()) return;
        SpreadColours(image, GAP);
        std::string text;
        for (float number : {drawing.line.width, drawing.line.height, drawing.line.Number("repeat", 0.0f),
                             drawing.line.Number("smooth", 1.0f), static_cast<float>(image.width),
                             static_cast<float>(image.height)})
            text += Number(number) + " ";
        files[i * 2] = {"texture", drawing.name, drawing.name, Bytes(text.begin(), text.end()), true};
        files[i * 2 + 1] = {"", "", drawing.name + ".png", engine::EncodePng(image, 4)};
    });
    // A failed texture leaves its two places blank, and these must not get into the pack.
    if (!workshop.HasFailed()) workshop.MakePack("Texture", key, std::move(files));
}

// Makes a table for each font: size and height in the first line, then a code point and its
// advance per glyph. All glyphs of one sheet line share the advance, which is the line's width
// unless given. The table is named after the font's folder, the same word that begins the glyph
// names from ReadFonts.
std::vector<PackedFile> MakeFonts(Workshop& workshop) {
    std::vector<PackedFile> files;
    for (const fs::path& file : FilesBelow(workshop.sources() / "font", ".txt")) {
        const Sheet sheet = ReadSheet(workshop, file.parent_path());
        if (sheet.fontSize <= 0.0f) workshop.Fail(file, "has no line \"@font SIZE HEIGHT\"");
        std::string text = Number(sheet.fontSize) + " " + Number(sheet.fontHeight) + "\n";
        for (const SheetLine& line : sheet.lines)
            for (const Glyph& glyph : Glyphs(line.name))
                text += std::to_string(glyph.code) + " " + Number(line.Number("advance", line.width)) + "\n";
        const std::string name = file.parent_path().filename();
        files.push_back({"font", name, name + ".font", Bytes(text.begin(), text.end()), true});
    }
    return files;
}

// Border, pivot, group and the like change the pack without changing any picture's key, so all
// values of the lines go in. So do the names and the order of the drawings.
std::string KeyOf(const std::vector<Drawing>& drawings) {
    std::string all = std::string(VERSION) + " " + std::string(PACKING);
    for (const Drawing& drawing : drawings) {
        all += "\n" + drawing.name + " " + drawing.key;
        for (const auto& [key, value] : drawing.line.values) all += " " + key + "=" + value;
    }
    return Key({all});
}

}  // namespace

// Two numbers from 0 to 1 are shares of the size, anything else is design pixels. On 200 x 100,
// "0.5,1" gives (100, 100) and "30,40" stays as it is; "1,1" is the lower right corner, not one
// pixel. Without a readable pair it is the centre.
engine::Vec2 PivotOf(const SheetLine& line) {
    const std::vector<float> pivot = Numbers(line, "pivot");
    if (pivot.size() != 2) return {line.width / 2.0f, line.height / 2.0f};
    const bool shares = pivot[0] >= 0.0f && pivot[0] <= 1.0f && pivot[1] >= 0.0f && pivot[1] <= 1.0f;
    return shares ? engine::Vec2{pivot[0] * line.width, pivot[1] * line.height}
                  : engine::Vec2{pivot[0], pivot[1]};
}

std::vector<Drawing> ReadDrawings(Workshop& workshop, const fs::path& folder, float largest, float density) {
    std::vector<Drawing> drawings;
    std::set<std::string> names, used;
    const Sheet sheet = ReadSheet(workshop, folder);
    for (const SheetLine& line : sheet.lines) {
        if (!names.insert(line.name).second) {
            workshop.Fail(sheet.file, "\"" + line.name + "\" is there twice");
            continue;
        }
        Drawing drawing{line.name, folder, line};
        const auto from = line.values.find("from");
        // A line can take its SVG from another name, and then it is that file which counts as
        // used.
        used.insert(from == line.values.end() ? line.name : from->second);
        Complete(workshop, drawing, line.name, largest, density);
        drawings.push_back(std::move(drawing));
    }
    std::error_code error;
    // With the error code, a folder that can't be opened gives an empty walk instead of an
    // exception.
    for (const auto& item : fs::directory_iterator(folder, error))
        if (item.path().extension() == ".svg" && !used.contains(item.path().stem()))
            workshop.Warn(item.path(), "is in no sheet");
    return drawings;
}

std::vector<Drawing> ReadAtlas(Workshop& workshop, const std::string& atlas) {
    if (atlas == "Font") return ReadFonts(workshop);
    if (atlas == "Texture") return ReadTextures(workshop);
    return ReadDrawings(workshop, workshop.sources() / "atlas" / atlas, LARGEST_PAGE - 2 * GAP);
}

// Scenes that fill their edges, bands that cross the whole sprite and straight ends that take most of a side
// are wanted so.
std::string CutInk(const Drawing& drawing) {
    // Paints the SVG at one pixel a design pixel on a larger canvas, so that ink beyond the sprite
    // shows up in the margin. No distance over MARGIN can be found, and a side with fewer than
    // LEAST cut lines is not mentioned.
    constexpr int MARGIN = 60, LEAST = 4;
    constexpr float MOST_OF_A_SIDE = 0.4f, SCENE = 0.5f;
    const SheetLine& line = drawing.line;
    if (line.values.contains("cut") || line.values.contains("char")) return {};
    RsvgHandle* handle = rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(drawing.svg.data()),
                                                   drawing.svg.size(), nullptr);
    if (!handle) return {};
    const int width = static_cast<int>(std::lround(line.width));
    const int height = static_cast<int>(std::lround(line.height));
    const Image image = Paint(handle, width + 2 * MARGIN, height + 2 * MARGIN,
                              {MARGIN, MARGIN, line.width, line.height}, nullptr);
    g_object_unref(handle);
    if (image.empty()) return {};

    struct Side {
        const char* name;
        bool isUpright;  // of which lines go inwards from the edge
        int edge, inwards;
    };
    std::string found;
    int filled = 0;
    // For a width of 100 the right side starts at column 99 and goes inwards by -1, so depth -1 is
    // column 100, the first one outside.
    for (const Side& side : {Side{"left", true, 0, 1}, Side{"right", true, width - 1, -1},
                             Side{"top", false, 0, 1}, Side{"bottom", false, height - 1, -1}}) {
        const int length = side.isUpright ? height : width, across = side.isUpright ? width : height;
        int cut = 0, beyond = 0;
        for (int i = 0; i < length; ++i) {
            const auto isInked = [&](int depth) {
                const int at = MARGIN + side.edge + depth * side.inwards, along = MARGIN + i;
                return image.at(side.isUpright ? at : along, side.isUpright ? along : at)[3] > 128;
            };
            if (!isInked(0)) continue;
            ++filled;
            // Follows the ink from the edge both ways. Ink that reaches the opposite edge is a
            // band, and a single pixel outside is too little to count.
            int inside = 0, outside = 0;
            while (inside < across && isInked(inside)) ++inside;
            while (outside < MARGIN && isInked(-outside - 1)) ++outside;
            if (inside == across || outside < 2) continue;
            ++cut;
            beyond = std::max(beyond, outside);
        }
        // On a side of 100 pixels, 4 to 39 cut lines are reported; from 40 on it is taken as a
        // straight end.
        if (cut >= LEAST && static_cast<float>(cut) < MOST_OF_A_SIDE * static_cast<float>(length))
            found += (found.empty() ? "" : ", ") + std::string(side.name) + " " + std::to_string(beyond);
    }
    // A sprite with ink on more than half of its outline is a scene: at 100 x 50 that is more than
    // 150 of 300 pixels.
    return static_cast<float>(filled) > SCENE * 2.0f * static_cast<float>(width + height) ? "" : found;
}

Image Draw(Workshop& workshop, const Drawing& drawing) {
    if (drawing.svg.empty()) return {};
    Image image;
    // The function runs only if Once needs it, and then it leaves the picture in image. If image
    // is still empty, the bytes are an earlier PNG to decode, and one that can't be decoded is
    // rendered anew.
    const Bytes bytes = workshop.Once(drawing.key, [&] {
        image = Render(workshop, drawing);
        if (const std::string cut = workshop.IsFirst() ? "" : CutInk(drawing); !cut.empty())
            workshop.Warn(drawing.folder / (drawing.line.name + ".svg"),
                          "its edge cuts off ink: " + cut + " (cut=1 in the sheet says that this is wanted)");
        return engine::EncodePng(image, 1);
    });
    if (!image.empty() || bytes.empty()) return image;
    std::optional<Image> earlier = engine::DecodePng(bytes);
    return earlier ? std::move(*earlier) : Render(workshop, drawing);
}

void BuildPictures(Workshop& workshop) {
    struct Job {
        std::string name;
        std::vector<Drawing> drawings;
        std::string key;
        std::vector<PackedFile> more;
    };
    // Font has to stay first, as its tables are put into jobs[0] below.
    std::vector<Job> jobs{{"Font"}, {"Texture"}};
    std::error_code error;
    for (const auto& item : fs::directory_iterator(workshop.sources() / "atlas", error))
        if (fs::exists(item.path() / "sheet.txt")) jobs.push_back({item.path().filename().string()});
    jobs[0].more = MakeFonts(workshop);
    workshop.Parallel(jobs.size(), [&](size_t i) {
        jobs[i].drawings = ReadAtlas(workshop, jobs[i].name);
        // Done before placeholders leave the list and before current packs are dropped, so the
        // keys of those pictures are named too.
        for (const Drawing& drawing : jobs[i].drawings) workshop.Need(drawing.key);
        const auto missing = [](const Drawing& drawing) { return drawing.isMissing; };
        const auto count = std::ranges::count_if(jobs[i].drawings, missing);
        if (count > 0)
            workshop.Warn(workshop.sources() / "atlas" / jobs[i].name,
                          std::to_string(count) + " pictures are still to be drawn");
        // A release goes without the placeholders. This comes before KeyOf, so the pack's key
        // tells whether they are in it.
        if (workshop.IsRelease()) std::erase_if(jobs[i].drawings, missing);
        jobs[i].key = KeyOf(jobs[i].drawings);
        // The font tables aren't part of the drawings, so their paths and bytes are worked into
        // the key one after another.
        for (const PackedFile& file : jobs[i].more)
            jobs[i].key = Key({jobs[i].key, file.path, std::string(file.bytes.begin(), file.bytes.end())});
    });
    // From here on an index no longer tells which job it is, so the code below goes by name. The
    // list must not change again either, as all points into it.
    std::erase_if(jobs, [&](const Job& job) { return workshop.IsPackCurrent(job.name, job.key); });

    // All single pictures first, over all atlases, so that the cores share the work evenly.
    std::vector<const Drawing*> all;
    for (const Job& job : jobs)
        for (const Drawing& drawing : job.drawings) all.push_back(&drawing);
    // The images are thrown away here; what counts is that Once has seen their keys before the
    // packs ask for them.
    workshop.Parallel(all.size(), [&](size_t i) { Draw(workshop, *all[i]); });
    if (workshop.HasFailed()) return;

    // MakeTextures spreads its own pictures over the threads, so it runs outside the parallel loop
    // over the atlases.
    for (const Job& job : jobs)
        if (job.name == "Texture") MakeTextures(workshop, job.key, job.drawings);
    workshop.Parallel(jobs.size(), [&](size_t i) {
        if (jobs[i].name != "Texture")
            MakeAtlas(workshop, jobs[i].name, jobs[i].key, jobs[i].drawings, std::move(jobs[i].more));
    });
}

}  // namespace workshop
