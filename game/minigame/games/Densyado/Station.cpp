/*
 * Builds the fixed scenery in code: tunnel, track and station as meshes, and everything standing
 * in them as flat pictures. Two tables describe it all, SURFACES for the meshes that Extrude draws
 * out along the track and PROPS for the pictures. Station::Create goes through both, adds the
 * lamps piece by piece and hands back the one part that changes later, the signboard. z runs along
 * the track, with the station at the low end and the tunnel beyond its mouth.
 */
#include "game/minigame/games/Densyado/Station.h"

#include <array>

#include "engine/draw/MeshRenderer.h"
#include "game/core/Util.h"
#include "game/minigame/games/Densyado/Pictures.h"

namespace game::densyado {
namespace {

constexpr float END = -3.7f, START = 48.0f;
constexpr float TRACK = 1.3f, WALL = 3.8f, ROOF = 3.0f;  // halves of the tunnel's width, the far wall, height

// A line across the track, drawn out along it. Its texture lies along the track and, upwards, along the line.
struct Surface {
    // Serves as the name of the object and of the texture file alike.
    std::string_view texture;
    std::string_view look;
    float from, to;
    float tile;  // length of one picture; below 0 it is read from the other side
    std::array<Vec2, 6> line;
    // How many entries of `line` count; the rest are zeros and must not be read.
    size_t points;
};
constexpr std::string_view LIT = "Mesh/Lit", PLAIN = "Unlit/Texture";
constexpr Surface SURFACES[] = {
    {"track", LIT, Station::MOUTH, START, 2.5f, {{{-TRACK, 0.0f}, {TRACK, 0.0f}}}, 2},
    {"track", PLAIN, END, Station::MOUTH, 2.5f, {{{-TRACK, 0.0f}, {TRACK, 0.0f}}}, 2},
    {"tunnel",
     LIT,
     Station::MOUTH,
     START,
     Station::PIECE_LENGTH,
     {{{-TRACK, 0.0f}, {-TRACK, 1.6f}, {-0.8f, 2.2f}, {0.8f, 2.2f}, {TRACK, 1.6f}, {TRACK, 0.0f}}},
     6},
    {"platform",
     PLAIN,
     END,
     Station::MOUTH,
     2.5f,
     {{{0.52f, 0.0f}, {0.52f, Station::PLATFORM_HEIGHT}, {WALL, Station::PLATFORM_HEIGHT}}},
     3},
    {"station_wall", PLAIN, END, Station::MOUTH, 5.0f, {{{-TRACK, 0.0f}, {-TRACK, ROOF}}}, 2},
    {"station_wall", PLAIN, END, Station::MOUTH, -5.0f, {{{WALL, 0.0f}, {WALL, ROOF}}}, 2},
    {"station_roof", PLAIN, END, Station::MOUTH, 2.5f, {{{-TRACK, ROOF}, {WALL, ROOF}}}, 2},
};
constexpr float STOP = Station::BUFFER + 0.18f;  // the mark, where the nose of a train at 0 is
constexpr float LIT_STEP = 0.5f;                 // lamps are seen at corners only

constexpr Vec3 TO_DRIVER{0.0f, 180.0f, 0.0f}, TO_PLATFORM{0.0f, -90.0f, 0.0f}, ON_TRACK{90.0f, 180.0f, 0.0f};
struct Prop {
    std::string_view sprite;
    Vec3 at, angles;
    // On the default layer both cameras see a prop. One that would look wrong from the other side
    // gets the layer of a single view, like the stop board, which is listed once for each.
    int32_t layer = ConstantsLayerName::L_DEFAULT_ID;
};
constexpr Prop PROPS[] = {
    {"end_wall", {1.25f, 1.5f, END + 0.02f}, TO_DRIVER},
    {"stop_line", {0.0f, 0.02f, STOP}, ON_TRACK},
    {"stop_line", {1.55f, Station::PLATFORM_HEIGHT + 0.01f, STOP}, ON_TRACK},
    {"buffer", {0.0f, 0.36f, Station::BUFFER}, TO_DRIVER, CAB_LAYER},
    {"buffer_side", {0.2f, 0.62f, Station::BUFFER - 0.15f}, TO_PLATFORM, SIDE_LAYER},
    {"stop_board", {-0.92f, 1.02f, STOP}, TO_DRIVER, CAB_LAYER},
    {"stop_board", {-0.92f, 1.02f, STOP}, TO_PLATFORM, SIDE_LAYER},
    {"name_board", {-TRACK + 0.02f, 1.75f, 3.4f}, TO_PLATFORM},
    {"name_board", {-TRACK + 0.02f, 1.75f, 10.9f}, TO_PLATFORM},
    {"hanging_board", {2.2f, 2.5f, 8.5f}, TO_DRIVER},
    {"vending", {3.5f, 0.92f, 5.5f}, TO_DRIVER},
    {"pillar", {2.0f, 1.71f, 16.5f}, TO_DRIVER},
    {"pillar", {2.0f, 1.71f, 13.0f}, TO_DRIVER},
    {"pillar", {2.0f, 1.71f, 9.5f}, TO_DRIVER},
};

// z is only a beginning; it is set anew whenever the board shows another number.
constexpr Vec3 SIGNBOARD{-1.02f, 0.85f, 0.0f};

constexpr float LAMPS = 1.28f, LAMP_HEIGHT = 1.42f;  // one on either side of each piece of the tunnel

std::shared_ptr<Mesh> Extrude(const Surface& surface) {
    auto mesh = std::make_shared<Mesh>();
    // The whole line is measured first, so that the texture fits exactly once across it. The
    // tunnel's line is about 6.36 long, so its first wall of 1.6 takes the lowest quarter of the
    // picture.
    float length = 0.0f;
    for (size_t i = 1; i < surface.points; ++i) length += Length(surface.line[i] - surface.line[i - 1]);
    // A lit surface is cut into strips of 0.5, an unlit one is a single strip over its full
    // length.
    const float step = surface.look == LIT ? LIT_STEP : surface.to - surface.from;
    float up = 0.0f;
    for (size_t i = 1; i < surface.points; ++i) {
        const Vec2 a = surface.line[i - 1], b = surface.line[i];
        const float next = up + Length(b - a) / length;
        // The small margin keeps rounding in the sum from adding one more strip at the end. A lit
        // surface whose length is no multiple of the step would reach past `to`.
        for (float z = surface.from; z < surface.to - 0.01f; z += step) {
            // Each strip brings four corners of its own, so its triangles count from here and
            // normals aren't smoothed across the bends of the line.
            const auto first = static_cast<int>(mesh->vertices.size());
            for (float end : {z, z + step}) {
                mesh->vertices.insert(mesh->vertices.end(), {{a.x, a.y, end}, {b.x, b.y, end}});
                // The texture follows z itself and not the start of the surface, so the two pieces
                // of track, with the same tile of 2.5, meet at the mouth without a jump. At z 5 a
                // tile of 2.5 gives 2, and one of -5 gives -1, which mirrors the picture.
                mesh->uv.insert(mesh->uv.end(), {{end / surface.tile, up}, {end / surface.tile, next}});
            }
            // Seen from inside: what runs from right to left above the track faces down.
            for (int corner : {0, 1, 3, 0, 3, 2}) mesh->triangles.push_back(first + corner);
        }
        up = next;
    }
    mesh->RecalculateNormals();
    return mesh;
}

}  // namespace

SpriteRenderer* Station::Create(GameObject& parent) {
    GameObject& stage = *Util::CreateGameObject(&parent, "Stage");
    for (const Surface& surface : SURFACES) {
        auto* shown = Util::CreateObject<MeshRenderer>(&stage, std::string(surface.texture));
        shown->SetMesh(Extrude(surface));
        shown->SetMaterial(Material::Create(surface.look));
        shown->SetTexture(LoadTexture("RavazuDu/" + std::string(surface.texture)));
    }
    for (const Prop& prop : PROPS)
        Stand(stage, prop.sprite, FindSprite(ATLAS, prop.sprite), prop.at, prop.angles, Orders::PROPS)
            ->gameObject()
            .SetLayer(prop.layer);
    // The lamps repeat at the same length as the tunnel's texture, so the walls look alike one
    // piece further on. Another spacing here would make a jump by one piece visible.
    for (float z = Station::MOUTH + 2.5f; z < START; z += PIECE_LENGTH)
        for (float side : {-LAMPS, LAMPS})
            Stand(stage, "Lamp", FindSprite(ATLAS, "lamp"), {side, LAMP_HEIGHT, z},
                  side < 0.0f ? TO_PLATFORM : -TO_PLATFORM, Orders::PROPS);
    // Has no picture yet and is switched off, so it needs a sprite and a z before it is shown.
    SpriteRenderer* signboard = Stand(stage, "Signboard", nullptr, SIGNBOARD, TO_DRIVER, Orders::PROPS);
    signboard->gameObject().SetActive(false);
    return signboard;
}

}  // namespace game::densyado
