// Figures, object templates, clips and materials: checked here, packed as they are.
#include <librsvg/rsvg.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <functional>
#include <map>

#include "engine/figure/MaterialAsset.h"
#include "engine/figure/ObjectTemplate.h"
#include "tools/assets/Pictures.h"

namespace workshop {
namespace {

namespace fs = std::filesystem;
using namespace engine;

std::string PathOf(const fs::path& file, const fs::path& folder) {
    return fs::relative(file, folder).replace_extension().string();
}

// Empty when there is none.
fs::path FindTemplate(Workshop& workshop, const std::string& name) {
    for (const char* folder : {"figure", "template"})
        for (const fs::path& file : FilesBelow(workshop.sources() / folder, ".json"))
            if (file.stem() == fs::path(name).filename()) return file;
    return {};
}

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
    for (const auto& [key, clip] : object.clips())
        for (const ClipTrack& track : clip->tracks)
            for (const ClipKey& keyFrame : track.keys)
                if (track.property == ClipProperty::SPRITE && !keyFrame.text.empty())
                    names.insert(keyFrame.text.find('/') == std::string::npos
                                     ? object.states()->atlas + "/" + keyFrame.text
                                     : keyFrame.text);
    return names;
}

struct Picture {
    Image image;  // as cairo wants it
    Drawing drawing;
    Vec2 pivot;  // from the upper left
};
using Pictures = std::map<std::string, Picture>;

Pictures LoadPictures(Workshop& workshop, const std::set<std::string>& names) {
    std::map<std::string, std::vector<Drawing>> atlases;
    Pictures pictures;
    for (const std::string& name : names) {
        const size_t slash = name.rfind('/');
        const std::string atlas = name.substr(0, slash), sprite = name.substr(slash + 1);
        if (!atlases.contains(atlas) && fs::exists(workshop.sources() / "atlas" / atlas / "sheet.txt"))
            atlases[atlas] = ReadAtlas(workshop, atlas);
        for (const Drawing& drawing : atlases[atlas])
            if (drawing.name == sprite) pictures[name].drawing = drawing;
        if (!pictures.contains(name)) std::fprintf(stderr, "%s: there is no such sprite yet\n", name.c_str());
    }
    std::vector<Picture*> list;
    for (auto& [name, picture] : pictures) list.push_back(&picture);
    workshop.Parallel(list.size(), [&](size_t i) {
        Picture& picture = *list[i];
        picture.image = Draw(workshop, picture.drawing);
        std::vector<uint8_t>& pixels = picture.image.pixels;
        for (size_t p = 0; p < pixels.size(); p += 4) {
            const uint32_t alpha = pixels[p + 3];
            const uint32_t pixel = alpha << 24 | pixels[p] * alpha / 255 << 16 |
                                   pixels[p + 1] * alpha / 255 << 8 | pixels[p + 2] * alpha / 255;
            std::memcpy(&pixels[p], &pixel, 4);
        }
        picture.pivot = PivotOf(picture.drawing.line);
    });
    return pictures;
}

// One moment of a figure: the clips' tracks by the part that they move.
class Pose {
public:
    Pose(const ObjectTemplate& object, const Pictures& pictures) : m_object(object), m_pictures(pictures) {}

    void Add(const AnimationClip& clip, float time) {
        for (const ClipTrack& track : clip.tracks) {
            const TemplatePart* part = m_object.root().Find(track.part);
            std::erase_if(m_tracks[part], [&](const Moved& moved) { return moved.track->Moves(track); });
            m_tracks[part].push_back({&track, clip.Wrap(time)});
        }
    }

    // The figure's root comes to lie at 0, 0.
    void Draw(cairo_t* cairo) {
        m_items.clear();
        m_places.clear();
        Collect(m_object.root(), Mat4(), {}, true);
        std::stable_sort(m_items.begin(), m_items.end(),
                         [](const Item& a, const Item& b) { return a.orders < b.orders; });
        for (const Item& item : m_items) DrawItem(cairo, item);
    }

private:
    struct Moved {
        const ClipTrack* track;
        float time;
    };
    struct Item {
        const TemplatePart* part;
        const Picture* picture;
        Mat4 place;
        Color color;
        std::vector<int> orders;
    };

    void Collect(const TemplatePart& part, const Mat4& parent, std::vector<int> orders, bool isRoot) {
        Vec3 position = isRoot ? Vec3() : part.position, angles = part.angles, scale = part.scale;
        Color color = part.color;
        std::string sprite = part.sprite;
        bool active = part.active;
        int order = part.order;
        for (const Moved& moved : m_tracks[&part]) {
            const Vec4 value = moved.track->At(moved.time);
            const Vec3 point(value.x, value.y, value.z);
            switch (moved.track->property) {
                case ClipProperty::AT: position += point; break;
                case ClipProperty::ANGLE: angles += point; break;
                case ClipProperty::SCALE: scale = scale * point; break;
                case ClipProperty::COLOR: color = {value.x, value.y, value.z, value.w}; break;
                case ClipProperty::ALPHA: color.a = value.x; break;
                case ClipProperty::ACTIVE: active = value.x != 0.0f; break;
                case ClipProperty::ORDER: order = static_cast<int>(value.x); break;
                case ClipProperty::SPRITE:
                    sprite = moved.track->TextAt(moved.time);
                    if (!sprite.empty() && sprite.find('/') == std::string::npos)
                        sprite = m_object.states()->atlas + "/" + sprite;
                    break;
                case ClipProperty::FIELD: break;
            }
        }
        const Mat4 place = parent * Mat4::Transform(position, angles, scale);
        m_places[&part] = place;
        if (!active) return;
        if (part.group && !isRoot) orders.push_back(*part.group);
        if (const auto picture = m_pictures.find(sprite); picture != m_pictures.end()) {
            std::vector<int> own = orders;
            own.push_back(order);
            m_items.push_back({&part, &picture->second, place, color, std::move(own)});
        }
        for (const TemplatePart& child : part.children) Collect(child, place, orders, false);
    }

    void DrawItem(cairo_t* cairo, const Item& item) {
        const Picture& picture = *item.picture;
        if (picture.image.empty()) return;
        const Vec2 size{picture.drawing.line.width, picture.drawing.line.height};
        Image tinted = picture.image;
        for (size_t p = 0; p < tinted.pixels.size(); p += 4) {  // blue, green, red, alpha
            const float channels[] = {item.color.b * item.color.a, item.color.g * item.color.a,
                                      item.color.r * item.color.a, item.color.a};
            for (size_t c = 0; c < 4; ++c)
                tinted.pixels[p + c] =
                    static_cast<uint8_t>(static_cast<float>(tinted.pixels[p + c]) * channels[c]);
        }
        cairo_surface_t* surface = cairo_image_surface_create_for_data(
            tinted.pixels.data(), CAIRO_FORMAT_ARGB32, tinted.width, tinted.height, tinted.width * 4);
        if (item.part->skin) {
            DrawSkin(cairo, item, surface, tinted, size);
        } else {
            cairo_save(cairo);
            const Mat4& m = item.place;
            const cairo_matrix_t matrix{m.m[0][0], m.m[0][1], m.m[1][0], m.m[1][1], m.m[3][0], m.m[3][1]};
            if (std::abs(matrix.xx * matrix.yy - matrix.xy * matrix.yx) > 1e-6) {
                cairo_transform(cairo, &matrix);
                if (item.part->flipX) cairo_scale(cairo, -1.0, 1.0);
                if (item.part->flipY) cairo_scale(cairo, 1.0, -1.0);
                cairo_scale(cairo, size.x / tinted.width, -size.y / tinted.height);
                cairo_translate(cairo, -picture.pivot.x * tinted.width / size.x,
                                -picture.pivot.y * tinted.height / size.y);
                cairo_set_source_surface(cairo, surface, 0.0, 0.0);
                cairo_paint(cairo);
            }
            cairo_restore(cairo);
        }
        cairo_surface_destroy(surface);
    }

    // Triangle by triangle, each with the straight map that its corners give.
    void DrawSkin(cairo_t* cairo, const Item& item, cairo_surface_t* surface, const Image& image, Vec2 size) {
        const SkinShape& skin = *item.part->skin;
        const Vec2 pivot = item.picture->pivot;
        const std::vector<SkinPoint> points = skin.MakePoints({-pivot.x, pivot.y - size.y, size.x, size.y});
        std::vector<Mat4> bones;
        const Mat4 toSprite = item.place.Inverse();
        for (const SkinBone& bone : skin.bones)
            bones.push_back(toSprite * m_places[m_object.root().Find(bone.name)]);
        std::vector<Vec3> places;
        skin.Bend(points, bones, places);
        for (Vec3& place : places) place = item.place.Point(place);
        const size_t width = static_cast<size_t>(skin.columns) + 1;
        for (size_t row = 0; row < static_cast<size_t>(skin.rows); ++row) {
            for (size_t column = 0; column + 1 < width; ++column) {
                const size_t a = row * width + column;
                for (const auto& [i, j, k] :
                     {std::array{a, a + 1, a + width}, std::array{a + width + 1, a + width, a + 1}}) {
                    const Vec3 p = places[i], u = places[j] - p, v = places[k] - p;
                    const Vec2 from = points[i].share, du = points[j].share - from,
                               dv = points[k].share - from;
                    // du and dv lie along the grid, each on its own axis.
                    const double w = image.width, h = image.height;
                    const Vec3 perX = u / (du.x * static_cast<float>(w)),
                               perY = v / (-dv.y * static_cast<float>(h));
                    cairo_matrix_t map{perX.x, perX.y, perY.x, perY.y, 0.0, 0.0};
                    const double x0 = from.x * w, y0 = (1.0 - from.y) * h;
                    map.x0 = p.x - perX.x * x0 - perY.x * y0;
                    map.y0 = p.y - perX.y * x0 - perY.y * y0;
                    if (std::abs(map.xx * map.yy - map.xy * map.yx) < 1e-9) continue;
                    const Vec3 middle = (p + places[j] + places[k]) / 3.0f;
                    cairo_save(cairo);
                    for (const Vec3 corner : {p, places[j], places[k]}) {  // a little larger, against seams
                        const Vec3 out = corner + Normalized(corner - middle) * 0.7f;
                        cairo_line_to(cairo, out.x, out.y);
                    }
                    cairo_close_path(cairo);
                    cairo_clip(cairo);
                    cairo_transform(cairo, &map);
                    cairo_set_source_surface(cairo, surface, 0.0, 0.0);
                    cairo_paint(cairo);
                    cairo_restore(cairo);
                }
            }
        }
    }

    const ObjectTemplate& m_object;
    const Pictures& m_pictures;
    std::map<const TemplatePart*, std::vector<Moved>> m_tracks;
    std::map<const TemplatePart*, Mat4> m_places;
    std::vector<Item> m_items;
};

// What the figure covers in any of the given moments.
struct Extent {
    double left = 0.0, bottom = 0.0, right = 1.0, top = 1.0;
};

}  // namespace

std::shared_ptr<const ObjectTemplate> ReadTemplate(Workshop& workshop, const fs::path& file,
                                                   const std::string& path, int depth) {
    constexpr int DEEPEST = 8;
    std::vector<std::string> problems;
    std::shared_ptr<const ObjectTemplate> result =
        ObjectTemplate::Parse(path, ReadText(workshop, file), &problems,
                              [&](std::string_view from) -> std::shared_ptr<const ObjectTemplate> {
                                  const fs::path base = FindTemplate(workshop, std::string(from));
                                  if (base.empty() || depth > DEEPEST) return nullptr;
                                  return ReadTemplate(workshop, base, std::string(from), depth + 1);
                              });
    for (const std::string& problem : problems) workshop.Fail(file, problem);
    return result;
}

void BuildObjects(Workshop& workshop) {
    std::map<std::string, std::set<std::string>> atlases;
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
    if (!workshop.IsPackCurrent("Object", key) && !workshop.HasFailed())
        workshop.MakePack("Object", key, files);
}

bool DrawFigureSheet(Workshop& workshop, const std::string& figure, const std::string& out, double scale,
                     const std::string& onlyWith) {
    constexpr int MOMENTS = 6;
    constexpr double MARGIN = 10.0, LABEL = 18.0;
    const fs::path file = FindTemplate(workshop, figure);
    if (file.empty()) {
        workshop.Fail(figure, "there is no such figure");
        return false;
    }
    const std::shared_ptr<const ObjectTemplate> object = ReadTemplate(workshop, file, file.stem());
    if (!object) return false;
    const Pictures pictures = LoadPictures(workshop, SpritesOf(*object));

    struct Row {
        std::string name;
        std::shared_ptr<const AnimationClip> clip;
        int layer;
    };
    std::vector<Row> rows;
    if (object->states())
        for (size_t layer = 0; layer < object->states()->layers.size(); ++layer)
            for (const AnimationState& state : object->states()->layers[layer].states)
                if (state.name.find(onlyWith) != std::string::npos)
                    rows.push_back({state.name, state.clip, static_cast<int>(layer)});
    if (rows.empty()) rows.push_back({object->root().name, nullptr, 0});

    const auto pose = [&](const Row& row, int moment) {
        Pose result(*object, pictures);
        const float time =
            row.clip ? row.clip->length * static_cast<float>(moment) / (MOMENTS - (row.clip->loop ? 0 : 1))
                     : 0.0f;
        if (object->states()) {
            for (size_t i = 0; i < object->states()->layers.size(); ++i) {
                const AnimationLayer& layer = object->states()->layers[i];
                const bool own = row.clip && static_cast<int>(i) == row.layer;
                result.Add(own ? *row.clip : *layer.states[static_cast<size_t>(layer.start)].clip, time);
            }
        }
        return result;
    };
    // First into a recording, which tells how large the figure gets.
    Extent extent{1e9, 1e9, -1e9, -1e9};
    for (const Row& row : rows) {
        for (int moment = 0; moment < (row.clip ? MOMENTS : 1); ++moment) {
            cairo_surface_t* recording = cairo_recording_surface_create(CAIRO_CONTENT_COLOR_ALPHA, nullptr);
            cairo_t* cairo = cairo_create(recording);
            pose(row, moment).Draw(cairo);
            double x, y, width, height;
            cairo_recording_surface_ink_extents(recording, &x, &y, &width, &height);
            cairo_destroy(cairo);
            cairo_surface_destroy(recording);
            if (width <= 0.0) continue;
            extent = {std::min(extent.left, x), std::min(extent.bottom, y), std::max(extent.right, x + width),
                      std::max(extent.top, y + height)};
        }
    }
    if (extent.right < extent.left) extent = {};
    const double width = (extent.right - extent.left) * scale + MARGIN;
    const double height = (extent.top - extent.bottom) * scale + MARGIN + LABEL;
    const size_t rowsOnPage = static_cast<size_t>(std::max(1.0, std::floor(1700.0 / height)));
    for (size_t first = 0, page = 0; first < rows.size(); first += rowsOnPage, ++page) {
        const size_t last = std::min(rows.size(), first + rowsOnPage);
        cairo_surface_t* surface = cairo_image_surface_create(
            CAIRO_FORMAT_RGB24,
            static_cast<int>(std::max(300.0, width * (rows[0].clip ? MOMENTS : 1) + MARGIN)),
            static_cast<int>(height * static_cast<double>(last - first) + MARGIN));
        cairo_t* cairo = cairo_create(surface);
        cairo_set_source_rgb(cairo, 0.36, 0.24, 0.68);
        cairo_paint(cairo);
        cairo_set_font_size(cairo, 12.0);
        for (size_t i = first; i < last; ++i) {
            const double top = MARGIN + height * static_cast<double>(i - first);
            for (int moment = 0; moment < (rows[i].clip ? MOMENTS : 1); ++moment) {
                cairo_save(cairo);
                cairo_translate(cairo, MARGIN + width * moment, top);
                cairo_scale(cairo, scale, -scale);
                cairo_translate(cairo, -extent.left, -extent.top);
                cairo_set_source_rgba(cairo, 1.0, 1.0, 1.0, 0.4);
                cairo_rectangle(cairo, -8.0, -1.0, 16.0, 2.0);  // the root
                cairo_rectangle(cairo, -1.0, -8.0, 2.0, 16.0);
                cairo_fill(cairo);
                pose(rows[i], moment).Draw(cairo);
                cairo_restore(cairo);
            }
            cairo_set_source_rgb(cairo, 1.0, 1.0, 1.0);
            cairo_move_to(cairo, MARGIN, top + height - MARGIN - 4.0);
            std::string label = rows[i].name;
            if (rows[i].clip) {
                char length[32];
                std::snprintf(length, sizeof length, "  %.2f s", static_cast<double>(rows[i].clip->length));
                label += length;
                if (rows[i].clip->loop) label += ", loops";
            }
            cairo_show_text(cairo, label.c_str());
        }
        fs::path path = out;
        if (page > 0) path.replace_filename(path.stem().string() + "-" + std::to_string(page + 1) + ".png");
        const cairo_status_t status = cairo_surface_write_to_png(surface, path.c_str());
        cairo_destroy(cairo);
        cairo_surface_destroy(surface);
        if (status != CAIRO_STATUS_SUCCESS) {
            workshop.Fail(path, cairo_status_to_string(status));
            return false;
        }
        std::printf("%s\n", path.c_str());
    }
    return true;
}

}  // namespace workshop
