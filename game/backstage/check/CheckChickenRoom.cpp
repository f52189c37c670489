/*
 * Builds the room around the machine: a wall whose wires and screws come from tables, spotlights,
 * and roots that play a waiting or a dancing clip. The wall grows with the view, and its wires are
 * lengthened to match. A spotlight is made of two visible edges and of masks that draw nothing
 * themselves but cut into other sprites within the range given by SetMaskRange. In each class Init
 * comes first, since the other methods work on what it creates.
 */
#include "game/backstage/check/CheckChickenRoom.h"

#include "engine/draw/SpriteMask.h"
#include "engine/figure/Animator.h"
#include "game/core/Assets.h"
#include "game/core/Util.h"
#include "game/core/ViewArea.h"
#include "game/ui/CommonSprite.h"

namespace game {
namespace {

constexpr std::string_view ATLAS = "AtlasMenuChicken";

// --- The wall ---

constexpr Color SP_BG_WALL_COLOR{0.3294118f, 0.6705883f, 0.9294118f};
constexpr Color SP_BG_WALL_SEAME_COLOR{0.5215687f, 0.572549f, 0.6156863f};
constexpr Vec3 WALL_PARTS_BASE{0, 100};
constexpr int32_t LINE = 4;

struct Wire {
    Vec3 pos;
    Pivot pivot;          // the end from which it runs
    int32_t length;       // upwards from BOTTOM, downwards from TOP, to the side from the others
    bool toEdge = false;  // it goes on to the edge of a larger screen
};
// The wires join end to end, so moving one means moving its neighbours. The one from {-260, 185}
// runs up 190 to y 375, where the next starts and goes 50 to the side to x -210, where the third
// starts.
constexpr Wire WIRES[] = {
    {{-280, 502}, Pivot::RIGHT, 120, true}, {{-280, 462}, Pivot::BOTTOM, 250},
    {{-60, 712}, Pivot::RIGHT, 340, true},  {{0, 462}, Pivot::RIGHT, 280},
    {{0, 442}, Pivot::BOTTOM, 220},         {{-60, 662}, Pivot::LEFT, 430},
    {{-60, 662}, Pivot::BOTTOM, 50, true},  {{0, 442}, Pivot::LEFT, 400, true},
    {{330, 442}, Pivot::BOTTOM, 130},       {{330, 572}, Pivot::LEFT, 40},
    {{370, 572}, Pivot::BOTTOM, 100, true}, {{-300, 185}, Pivot::TOP, 100},
    {{-300, 185}, Pivot::LEFT, 600},        {{300, 115}, Pivot::BOTTOM, 327},
    {{-260, 185}, Pivot::BOTTOM, 190},      {{-260, 375}, Pivot::LEFT, 50},
    {{-210, 375}, Pivot::BOTTOM, 87},       {{-300, 85}, Pivot::RIGHT, 100, true},
    {{-320, 85}, Pivot::TOP, 30},           {{-320, 55}, Pivot::LEFT, 250},
    {{-70, 55}, Pivot::TOP, 315},           {{-70, 35}, Pivot::LEFT, 200},
    {{130, 35}, Pivot::BOTTOM, 80},         {{130, 115}, Pivot::LEFT, 280, true},
    {{360, 115}, Pivot::TOP, 370},
};
// Many of these sit in pairs 12 to either side of a wire, such as x -292 and -268 around the one
// at -280, so they have to move with it.
constexpr Vec3 SCREWS[] = {
    {-292, 700}, {-268, 700}, {-198, 449}, {-222, 449}, {-222, 388}, {-71, 724},  {-48, 674},  {359, 674},
    {359, 651},  {359, 583},  {319, 454},  {12, 651},   {12, 454},   {-268, 474}, {-292, 514}, {342, 560},
    {342, 454},  {288, 430},  {-11, 474},  {-248, 197}, {-248, 249}, {-273, 249}, {-273, 197}, {288, 197},
    {312, 430},  {312, 127},  {288, 173},  {288, 127},  {-287, 173}, {-309, 96},  {-292, 490}, {-309, 68},
    {142, 103},  {348, 103},  {371, 103},  {-58, 23},   {-81, 43}};
struct WallObject {
    std::string_view name;
    Vec3 pos;
};
constexpr WallObject WALL_OBJECTS[] = {{"sticker_1", {-140, 493}},
                                       {"sticker_2", {258, 452}},
                                       {"sticker_3", {-340, 140}},
                                       {"vacuumtube", {-340, 335}}};

// The position is that of the pivot, and the plate extends away from it. This is what gives a wire
// its direction.
CommonSprite* AddPlate(GameObject& parent, int32_t width, int32_t height, Pivot pivot, Vec3 pos,
                       Color color) {
    CommonSprite* plate = CommonSprite::CreatePlate(parent, ATLAS, "common_solid", width, height);
    plate->SetPivot(pivot);
    plate->transform().SetLocalPosition(pos);
    plate->SetColor(color);
    return plate;
}

// --- The lights ---

struct Beam {
    // The length of an edge along the beam: the picture is laid out sideways and then turned
    // downwards.
    int32_t width;
    float tilt;       // of its edges, from straight down
    Vec2 cone, spot;  // the cone's length counts from the lamp to the spot's middle
};
// The spot is as wide as the cone's base, here 410, so that the two masks join without a step.
// Change both together.
constexpr Beam SIDE_BEAM{1000, 6, {410, 1130}, {410, 128}};
constexpr Beam CENTER_BEAM{1250, 21, {1096, 1190}, {1096, 460}};
constexpr Vec2 LAMP{87, 36};
constexpr float CONE_TOP = -30.0f, LAMP_Y = -81.0f;
constexpr Color COLOR_LIGHT_EFFECT_GRADIENT{0.3f, 0.3f, 0.3f, 0.0f};

}  // namespace

void CheckChickenMachineBg::Init() {
    // The 2 extra let the plates stick out by 1 on each side, so no gap shows at the border.
    const int32_t width = ViewArea::ViewWidth() + 2, height = ViewArea::ViewHeight() + 2;
    // The floor starts 160 below the middle and is half a view high, so it reaches 160 past the
    // lower edge.
    const int32_t floorHeight = ViewArea::ViewHeight() / 2;
    // What a larger view adds on each side: a width of 850 gives 50, and the layout's own 750
    // gives 0.
    const int32_t wider = (ViewArea::ViewWidth() - 750) / 2, higher = ViewArea::AddedHeight() / 2;
    CommonSprite* wall = AddPlate(gameObject(), width, height, Pivot::CENTER, {}, SP_BG_WALL_COLOR);
    CommonSprite* floor = CommonSprite::Create(gameObject(), ATLAS, "floor");
    floor->SetSpriteType(UIBasicSprite::Type::TILED);
    floor->SetImageSize(width, floorHeight);
    floor->SetPivot(Pivot::TOP);
    floor->transform().SetLocalPosition({0, -160});
    CommonSprite* under = AddPlate(floor->gameObject(), width, floorHeight, Pivot::TOP, {}, Color());
    CommonSprite* seam = AddPlate(floor->gameObject(), width, 45, Pivot::BOTTOM, {}, SP_BG_WALL_SEAME_COLOR);
    // This list is the drawing order. The plate under the floor is its child, to share its place,
    // but stands before it here so as to lie behind it.
    m_sprites = {wall, under, floor};

    GameObject* parts = Util::CreateGameObject(&gameObject(), "WallParts");
    parts->transform().SetLocalPosition(WALL_PARTS_BASE);
    for (const Wire& wire : WIRES) {
        const bool isUpright = wire.pivot == Pivot::TOP || wire.pivot == Pivot::BOTTOM;
        // With a width of 850, the first wire becomes 120 + 50 = 170 long and runs from x -280 to
        // -450, past the edge at -425.
        const int32_t length = wire.length + (wire.toEdge ? (isUpright ? higher : wider) : 0);
        m_sprites.push_back(AddPlate(*parts, isUpright ? LINE : length, isUpright ? length : LINE, wire.pivot,
                                     wire.pos, Color{0, 0, 0}));
    }
    for (Vec3 pos : SCREWS) m_sprites.push_back(CommonSprite::Create(*parts, ATLAS, "bis", pos));
    for (const WallObject& one : WALL_OBJECTS)
        m_sprites.push_back(CommonSprite::Create(*parts, ATLAS, one.name, one.pos));
    // The seam comes last so that it covers the lower ends of the wires. It spans y -160 to -115,
    // and the wire from 55 with length 315 ends at 55 - 315 + 100 = -160.
    m_sprites.push_back(seam);
    SetDepth(0);
}

Order CheckChickenMachineBg::SetDepth(Order depth) { return SetDepths(depth, m_sprites); }

void CheckChickenLightObj::Init(PosType posType) {
    const Beam& beam = posType == PosType::CENTER ? CENTER_BEAM : SIDE_BEAM;
    m_spLight = CommonSprite::Create(gameObject(), "CreateUser", "truss_1");
    m_spLight->SetPivot(Pivot::TOP);
    m_spLight->transform().SetLocalPosition({});
    GameObject& lamp = m_spLight->gameObject();
    const auto common = Assets::LoadResSpriteAtlas("Textures/Sprites/UI/", "CommonUI");
    auto addMask = [&](std::string_view shape, float y, Vec2 size) {
        auto* mask = Util::CreateObject<SpriteMask>(&lamp, "Mask");
        const auto sprite = Sprite::FromAtlas(common, shape);
        mask->SetSprite(sprite);
        // Without a range of its own, a mask would also cut masked sprites outside the orders that
        // SetMaskRange gives.
        mask->SetCustomRange(true);
        mask->transform().SetLocalPosition({0, y});
        // A mask has no size to set, so the scale is worked out from the picture's: a width of 410
        // from a picture 100 wide needs 4.1.
        mask->transform().SetLocalScale({size.x / sprite->size.x, size.y / sprite->size.y, 1.0f});
        m_masks.push_back(mask);
    };
    // Masks are placed by their middle. For a side beam the cone lies at -30 - 565 = -595, so it
    // reaches from -30 down to -1160, which is where the spot's middle goes.
    addMask("common_triangle", CONE_TOP - beam.cone.y * 0.5f, beam.cone);
    addMask("common_circle", CONE_TOP - beam.cone.y, beam.spot);
    addMask("common_circle", LAMP_Y, LAMP);
    auto addEdge = [&](float side) {
        CommonSprite* edge = CommonSprite::Create(lamp, "MyEffect", "eye_light");
        edge->SetSpriteType(UIBasicSprite::Type::SLICED);
        edge->SetImageSize(beam.width, edge->height());
        edge->SetPivot(Pivot::RIGHT);
        edge->transform().SetLocalPosition({3.0f * side, -70});
        // The picture extends to the left of its pivot, and a turn of 90 points it straight down.
        // The tilt then leans it outwards: 96 to the right, 84 to the left.
        edge->transform().SetLocalAngles({0, 0, 90.0f + beam.tilt * side});
        edge->SetGradientApply(true);
        return edge;
    };
    m_spLightEffectL = addEdge(-1.0f);
    m_spLightEffectL->SetGradientionColor(Color(), COLOR_LIGHT_EFFECT_GRADIENT);
    m_spLightEffectR = addEdge(1.0f);
    // Turning doesn't mirror a picture, so the flip and the swapped gradient colours make this
    // edge the mirror image of the left one.
    m_spLightEffectR->SetFlip(UIBasicSprite::Flip::VERTICALLY);
    m_spLightEffectR->SetGradientionColor(COLOR_LIGHT_EFFECT_GRADIENT, Color());
    // This puts the edges above the lamp even if the owner doesn't call SetDepth.
    SetDepth(0);
}

Order CheckChickenLightObj::SetDepth(Order depth) {
    return SetDepths(depth, m_spLight, m_spLightEffectL, m_spLightEffectR);
}

// It reaches only the masks that exist already, so before Init it has no effect.
void CheckChickenLightObj::SetMaskRange(Order min, Order max) {
    for (const auto& mask : m_masks) {
        mask->SetBackOrder(min);
        mask->SetFrontOrder(max);
    }
}

// The animator sits on the root itself, so its clips can move the figure standing on the joint
// below without touching the figure's own clips.
void CheckChickenCharaAnime::Init() {
    m_animator = gameObject().AddComponent<Animator>();
    m_animator->SetStates(Assets::LoadResAnimetor("CheckChicken/Character/", "character_con"));
}
void CheckChickenCharaAnime::Wait() { m_animator->Play("character_wait"); }
void CheckChickenCharaAnime::Dance() { m_animator->Play("character_dance"); }

}  // namespace game
