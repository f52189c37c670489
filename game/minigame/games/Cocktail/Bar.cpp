/*
 * Builds and moves the scene of a bar along which a glass slides past a row of guests. Build draws
 * the room and the waiting guests and has to come first, since it sets the m_stage that the
 * drawing and the camera use. Then Idle keeps lamps, arrows and target moving, while MoveGlass,
 * Follow and WatchGlass take a depth z for glass, camera and eyes. Depth grows along the bar
 * towards the heroine, and y grows downwards.
 */
#include "game/minigame/games/Cocktail/Bar.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/draw/Material.h"
#include "game/core/Chance.h"
#include "game/minigame/legacy/Draw.h"
#include "game/minigame/legacy/Motion.h"

namespace game::cocktail {
namespace {

constexpr float BAR_Y = 867.0f, TARGET_Y = 617.0f;
constexpr float CAMERA_BEHIND = 400.0f, ZOOM = 260.0f, LAST_SEEN = 970.0f;
constexpr float SKEW_X = 0.2f, SKEW_Y = -0.6f;
constexpr Vec3 FLAT{90.0f, 0.0f, 0.0f};
constexpr Color PRACTICE_GLASS{1.0f, 1.0f, 1.0f, 160.0f / 255.0f};

// What covers what.
enum Layers : int {
    // The gaps are used: bottles take their shelf's number plus 1, so 12 for the far shelf and 14
    // for the near one. Floor and ceiling go below SIDE_WALL, the dashes of the line just below
    // ARROW.
    SIDE_WALL,
    BACK_WALL,
    SEAT = 4,
    GUEST = 5,
    BAR_END = 10,
    FAR_SHELF = 11,
    NEAR_SHELF = 13,
    LANE = 20,
    EDGE = 21,
    LIGHT = 22,
    ARROW = 24,
    SHADOW = 29,
    GLASS = 30,
    CLOSE_UP = 60,
    TARGET = 120
};

// Sizes and heads are in pixels of the picture and are multiplied by scale when drawn; reactsShift
// is not. A head of 0 leaves the picture in one piece. The heroine has to stay the last row,
// because Spotlight and SetHeroineHeight find her at GUESTS - 1.
struct GuestRow {
    std::string_view waits, reacts;
    Vec3 at;
    float scale;
    Vec2 waitsSize, reactsSize;
    float waitsHead, reactsHead;  // the upper part, which leans over the bar before the glass
    Vec2 reactsShift;
    float heartLift, closer;  // how far the camera goes on to him
};
constexpr GuestRow GUEST_ROWS[GUESTS] = {
    {"guest_0", "guest_0_react", {477, 1007, 350}, 0.34f, {349, 854}, {351, 873}, 390, 400, {20, 0}, 250, 25},
    {"guest_wait_1", "guest_1", {495, 1027, 500}, 0.36f, {268, 829}, {329, 833}, 350, 470, {}, 250, 130},
    {"guest_wait_2", "guest_2", {495, 1027, 680}, 0.38f, {268, 829}, {360, 825}, 350, 430, {}, 220, 270},
    {"guest_wait_3", "guest_3", {495, 1027, 940}, 0.40f, {268, 829}, {427, 843}, 350, 456, {}, 340, 530},
    {"guest_wait_4", "guest_4", {495, 1027, 1150}, 0.42f, {268, 829}, {352, 640}, 350, 281, {}, 320, 750},
    {"heroine", "heroine_react", {375, 927, 1300}, 0.45f, {304, 524}, {377, 499}, 0, 0, {0, -40}, 270, 0},
};
constexpr Vec2 CRUSHED_SIZE{471, 490};
constexpr float EYES = 178.0f;  // of a waiting guest, from the picture's upper edge

constexpr std::string_view BOTTLES[] = {"bottle_1", "bottle_2", "bottle_3", "bottle_4", "bottle_5"};
constexpr std::string_view ARROW_PICTURES[] = {"arrow_1", "arrow_2", "arrow_3"};

}  // namespace

// Starts from a fresh Bar, so that no reference to objects of an earlier stage is left. m_stage
// has to be set right after that, because Follow, DrawShelf and DrawGuest use it.
void Bar::Build(Stage& stage) {
    *this = Bar();
    m_stage = &stage;
    GameObject& room = stage.battle();
    stage.setBackColor(Color::Rgb(0x1B0C4A));
    stage.btCamZoom(ZOOM);
    Follow(0.0f);

    drawFlatPanel(room, Picture("floor"),
                  {.at = {375, 1217, 1200},
                   .size = {1312, 1312},
                   .scale = {1.5f, 1.5f},
                   .angles = FLAT,
                   .order = SIDE_WALL - 2});
    drawFlatPanel(room, Picture("ceiling"),
                  {.at = {375, 167, 1200},
                   .size = {1312, 1312},
                   .scale = {1.5f, 1.5f},
                   .angles = {-90.0f, 0.0f, 0.0f},
                   .order = SIDE_WALL - 1});
    drawFlatPanel(room, Picture("wall"),
                  {.at = {225, 1037, 1500},
                   .pivot = Pivot::BOTTOM,
                   .size = {966, 640},
                   .scale = {1.2f, 1.2f},
                   .order = BACK_WALL});
    drawFlatPanel(room, Picture("wall"),
                  {.at = {775, 1057, 870},
                   .pivot = Pivot::BOTTOM,
                   .size = {966, 640},
                   .scale = {1.2f, 1.2f},
                   .angles = {0.0f, 90.0f, 0.0f},
                   .order = SIDE_WALL});
    drawZoomImage(room, Picture("bar_end"),
                  {.at = {121, 867, 1300}, .pivot = Pivot::TOP, .size = {627, 249}, .order = BAR_END});
    DrawShelf(950.0f, FAR_SHELF);
    DrawShelf(396.0f, NEAR_SHELF);
    drawZoomImage(room, Picture("lane"),
                  {.at = {375, BAR_Y, 150},
                   .pivot = Pivot::BOTTOM,
                   .size = {120, 1150},
                   .angles = FLAT,
                   .order = LANE});
    drawZoomImage(room, Picture("edge"), {.at = {375, 907, 150}, .size = {120, 80}, .order = EDGE});

    for (size_t i = 0; i < LAMPS; ++i) {
        Lamp& lamp = m_lamps[i];
        lamp.light = drawZoomImage(room, Picture("light"),
                                   {.at = {375, BAR_Y - 1, 400.0f + 200.0f * static_cast<float>(i)},
                                    .size = {116, 190},
                                    .angles = FLAT,
                                    .order = LIGHT});
        lamp.light->SetMaterial(Material::Create("Mobile/Particles/Additive"));
        // Lamps draw their own period and starting step, so that they don't pulse in time with one
        // another.
        lamp.period = 40 + Chance().Int(0, 40);
        lamp.step = Chance().Int(0, lamp.period);
    }
    for (int32_t guest = 0; guest < GUESTS; ++guest) DrawGuest(guest, Pose::WAITS);
}

// Three boards with eight bottles each, never two alike side by side.
void Bar::DrawShelf(float z, Order order) {
    struct Board {
        float y, depth, scale;
    };
    constexpr Board BOARDS[] = {{-512, 30, 0.9f}, {-327, 25, 0.85f}, {-132, 25, 0.8f}};
    // The shelf is turned by -90 degrees and its bottles, as children, by 90, so the bottles face
    // forward again.
    GameObject& shelf =
        drawZoomImage(
            m_stage->battle(), Picture("shelf"),
            {.at = {165, 1217, z}, .pivot = Pivot::BOTTOM, .angles = {0.0f, -90.0f, 0.0f}, .order = order})
            ->gameObject();
    int32_t last = -1;
    for (const Board& board : BOARDS) {
        for (int i = 0; i < 8; ++i) {
            int32_t kind = Chance().Int(0, static_cast<int32_t>(std::size(BOTTLES)) - 1);
            // Skips the last kind: after a 2, a drawn 1 stays, 2 becomes 3 and 3 becomes 4. last
            // isn't reset between boards, so the first bottle of a board also differs from the
            // last one of the board before.
            if (kind >= last && last >= 0) ++kind;
            last = kind;
            drawZoomImage(shelf, Picture(BOTTLES[kind]),
                          {.at = {60.0f * static_cast<float>(i) - 190.0f + Chance().Float(0, 20), board.y,
                                  board.depth + Chance().Float(0, 10)},
                           .pivot = Pivot::BOTTOM,
                           .scale = {board.scale, board.scale},
                           .angles = {0.0f, 90.0f, 0.0f},
                           .order = order + 1});
        }
    }
}

void Bar::Idle() {
    for (Lamp& lamp : m_lamps) {
        if (!lamp.light) continue;
        lamp.step = (lamp.step + 1) % lamp.period;
        // A full sine wave per period, so the step wraps without a jump; alpha swings between 200
        // / 255 and 240 / 255.
        const float phase = 2.0f * PI * static_cast<float>(lamp.step) / static_cast<float>(lamp.period);
        lamp.light->SetColor({1.0f, 1.0f, 1.0f, (220.0f + 20.0f * std::sin(phase)) / 255.0f});
    }
    ++m_arrowStep;
    for (size_t i = 0; i < ARROWS; ++i) {
        if (!m_arrows[i]) continue;
        // A unit of depth in two frames, with the arrows 20 apart: they run from z = 100 to 219
        // and begin again.
        const auto way = static_cast<float>((m_arrowStep / 2 + 20 * static_cast<int32_t>(i)) % 120);
        setObjectPos(m_arrows[i]->gameObject(), {GLASS_X, 847, 100.0f + way});
    }
    if (m_target && m_isTargetMoving) {
        // Half a sine wave in 30 steps, so the target hops up and doesn't dip below its place: at
        // step 15 it is at y = 587.
        const float jump = std::sin(static_cast<float>(++m_targetStep % 30) * PI / 30.0f);
        setObjectPos(m_target->gameObject(), {385, TARGET_Y - 30.0f * jump, 1300});
    }
}

// ---------------------------------------------------------------------------------------------------------
// The camera

void Bar::Follow(float z) {
    // The camera stays back until z is past LINE_Z and stops 970 later. The sideways skew fades
    // along the way: 0.2 at the start, 0.1 at 485, 0 at the end.
    const float way = std::clamp(z - LINE_Z, 0.0f, LAST_SEEN);
    m_stage->SetBase({0.0f, 0.0f, way + CAMERA_BEHIND});
    m_stage->setObliq((LAST_SEEN - way) / LAST_SEEN * SKEW_X, SKEW_Y);
}

// Goes a step from the camera's present place towards the guest, so it has to be called
// repeatedly. The skew follows from the new depth by the same formula as in Follow, which keeps
// the picture from jumping when this takes over.
void Bar::ApproachGuest(int32_t guest) {
    const Vec3 base = m_stage->Base();
    const float goal = GUEST_ROWS[guest].closer + CAMERA_BEHIND;
    const Vec3 next{chuPos(base.x, guest == 0 ? 0.0f : 60.0f, 0.1f), base.y, chuPos(base.z, goal, 0.1f)};
    m_stage->SetBase(next);
    m_stage->setObliq((LAST_SEEN - (next.z - CAMERA_BEHIND)) / LAST_SEEN * SKEW_X, SKEW_Y);
}

// ---------------------------------------------------------------------------------------------------------
// The glass

void Bar::DrawGlass(float z, bool isPractice) {
    // An earlier glass goes first. The shadow is a child of the glass, so it moves and disappears
    // with it; RemoveShadow takes it away alone.
    RemoveGlass();
    m_glass = drawZoomImage(m_stage->battle(), Picture("glass"),
                            {.at = {GLASS_X, GLASS_Y, z},
                             .pivot = Pivot::BOTTOM,
                             .size = {26.2f, 32.4f},
                             .color = isPractice ? PRACTICE_GLASS : Color(),
                             .order = GLASS});
    m_shadow = drawZoomImage(m_glass->gameObject(), "Legacy/shadow",
                             {.at = {2, -3}, .size = {27, 12}, .order = SHADOW});
}

void Bar::MoveGlass(float z) {
    if (m_glass) setObjectPos(m_glass->gameObject(), {GLASS_X, GLASS_Y, z});
}

Vec2 Bar::GlassOnScreen() const { return m_stage->transUIPos(Vec3(GLASS_X, GLASS_Y, REST_Z)); }

// The depth that a pixel of screen height stands for between the resting glass and the line: 100
// units over 50 pixels would give 2. It holds for the camera as it stands at the call, and the two
// points need different heights on the screen.
float Bar::DepthPerPixel() const {
    const float line = m_stage->transUIPos(Vec3(GLASS_X, BAR_Y, LINE_Z)).y;
    return (LINE_Z - REST_Z) / (line - GlassOnScreen().y);
}

void Bar::RemoveGlass() { Remove(m_glass); }
void Bar::RemoveShadow() { Remove(m_shadow); }

// ---------------------------------------------------------------------------------------------------------
// Marks

void Bar::DrawRun(bool isOwn) {
    constexpr int DASHES = 9;
    constexpr float DASH = 10.0f, STEP = 13.0f;
    if (!isOwn) return;
    m_line = makeGameObject(m_stage->battle(), "line", {GLASS_X, BAR_Y, LINE_Z});
    // Nine dashes with gaps of 3, centred on GLASS_X: their middles run from -52 over 0 to 52. As
    // children of m_line they go when RemoveRun destroys it.
    for (int i = 0; i < DASHES; ++i)
        drawZoomImage(*m_line, Picture("dash"),
                      {.at = {STEP * (static_cast<float>(i) - (DASHES - 1) * 0.5f), -1},
                       .size = {DASH, 3},
                       .order = ARROW - 1});
    for (size_t i = 0; i < ARROWS; ++i)
        m_arrows[i] = drawZoomImage(m_stage->battle(), Picture(ARROW_PICTURES[i % std::size(ARROW_PICTURES)]),
                                    {.at = {GLASS_X, 847, 100},
                                     .pivot = Pivot::BOTTOM,
                                     .scale = {0.3f, 0.3f},
                                     .angles = FLAT,
                                     .order = ARROW});
}

void Bar::RemoveRun() {
    if (m_line) m_line->Destroy();
    for (Ref<SpriteRenderer>& arrow : m_arrows) Remove(arrow);
}

void Bar::DrawTarget(bool isMoving) {
    RemoveTarget();
    m_target = drawZoomImage(m_stage->battle(), "Legacy/target",
                             {.at = {385, TARGET_Y, 1300}, .size = {107.4f, 82.8f}, .order = TARGET});
    m_isTargetMoving = isMoving;
    m_targetStep = 0;
}

void Bar::SetTargetVisible(bool visible) {
    if (m_target) m_target->gameObject().SetActive(visible);
}

void Bar::RemoveTarget() { Remove(m_target); }

// ---------------------------------------------------------------------------------------------------------
// The guests

void Bar::DrawGuest(int32_t guest, Pose pose) {
    // A picture with a head is cut in two: the lower part stands at GUEST behind the bar, the head
    // hangs on it at GLASS, above lane, edge and lights. Removing the body takes its children
    // along, but the seat is separate and has to go by itself. CRUSHED uses the heroine's picture
    // whichever guest is given, so it fits her alone.
    constexpr float OVERLAP = 2.0f;
    const GuestRow& row = GUEST_ROWS[guest];
    Guest& drawn = m_guests[static_cast<size_t>(guest)];
    Remove(drawn.body);
    Remove(drawn.seat);
    const bool waits = pose == Pose::WAITS;
    const Vec2 size = pose == Pose::CRUSHED ? CRUSHED_SIZE : waits ? row.waitsSize : row.reactsSize;
    const float head = waits ? row.waitsHead : row.reactsHead;
    const std::string picture = Picture(pose == Pose::CRUSHED ? "heroine_crushed"
                                        : waits               ? row.waits
                                                              : row.reacts);
    const Vec3 at = waits ? row.at : row.at + Vec3(row.reactsShift);
    // The upper edge of the whole picture, kept for TopOf. ScaleGuest and SetHeroineHeight don't
    // update it.
    drawn.top = at - Vec3(0, size.y * row.scale);
    drawn.body = drawZoomImage(m_stage->battle(), picture,
                               {.at = at,
                                .pivot = Pivot::BOTTOM,
                                .size = Vec2{size.x, size.y - head} * row.scale,
                                .order = GUEST,
                                .part = Rect{0, head, size.x, size.y - head}});
    if (head == 0.0f) {
        if (waits)
            drawZoomImage(drawn.body->gameObject(), Picture("place_card"),
                          {.at = {-14, -62}, .scale = {row.scale, row.scale}, .order = EDGE});
        return;
    }
    // The head begins 2 pixels inside the body, so that no gap shows. Guest 1 waiting, 829 high
    // with a head of 350 at scale 0.36: the body is 479 * 0.36 = 172.4 high, and the head starts
    // at 477 * 0.36 = 171.7.
    drawn.head = drawZoomImage(drawn.body->gameObject(), picture,
                               {.at = {0, -(size.y - head - OVERLAP) * row.scale},
                                .pivot = Pivot::BOTTOM,
                                .size = Vec2{size.x, head} * row.scale,
                                .order = GLASS,
                                .part = Rect{0, 0, size.x, head}});
    if (waits && guest > 0) {
        // Measured up from the head's lower edge: for guest 1, (350 - 178) * 0.36 = 61.9.
        const Vec3 eyes{0, -(row.waitsHead - EYES) * row.scale, -1};
        const Vec2 scale{row.scale, row.scale};
        drawn.eyes = drawZoomImage(drawn.head->gameObject(), Picture("stare"),
                                   {.at = eyes, .scale = scale, .order = GLASS});
        drawn.pupils = drawZoomImage(drawn.head->gameObject(), Picture("stare_pupils"),
                                     {.at = eyes - Vec3{0, 0, 1}, .scale = scale, .order = GLASS});
    }
    if (waits)
        drawn.seat = drawZoomImage(m_stage->battle(), Picture("seat"),
                                   {.at = row.at + Vec3(20, 0),
                                    .pivot = Pivot::BOTTOM,
                                    .scale = {row.scale, row.scale},
                                    .order = SEAT});
}

// Eyes show once the glass is less than 170 before a guest, and stay when it has passed. The
// pupils are placed from the eyes each time, so shifts don't add up: they sit almost 1.4 * 11 *
// scale lower when the eyes appear, level when the glass is beside the guest, and as much higher
// from 170 behind him on.
void Bar::WatchGlass(float z) {
    constexpr float NOTICED = 170.0f, REACH = 11.0f;  // before them, and how far eyes roll in a large picture
    for (size_t i = 0; i < m_guests.size(); ++i) {
        const Guest& guest = m_guests[i];
        if (!guest.eyes) continue;
        const float scale = GUEST_ROWS[i].scale, way = z - GUEST_ROWS[i].at.z;
        guest.eyes->gameObject().SetActive(way > -NOTICED);
        guest.pupils->gameObject().SetActive(way > -NOTICED);
        const Vec3 eyes = objectPos(guest.eyes->gameObject());
        const float rolled = -std::clamp(way / NOTICED, -1.0f, 1.0f) * 1.4f;
        setObjectPos(guest.pupils->gameObject(), eyes + Vec3{-REACH, REACH * rolled, -1} * scale);
    }
}

// Counts a guest as soon as the glass is level with him: z = 700 is past 350, 500 and 680 and
// gives 3. The heroine counts as well, at 1300.
int32_t Bar::GuestsPassed(float z) {
    return static_cast<int32_t>(
        std::ranges::count_if(GUEST_ROWS, [z](const GuestRow& row) { return z >= row.at.z; }));
}

float Bar::TopOf(int32_t guest) const {
    return m_stage->transUIPos(m_guests[static_cast<size_t>(guest)].top).y;
}

void Bar::ColorGuest(int32_t guest, Color color) {
    Guest& drawn = m_guests[static_cast<size_t>(guest)];
    // Held as separate sprites, so they are coloured one by one, and those that the guest doesn't
    // have are passed over.
    for (const Ref<SpriteRenderer>& part : {drawn.body, drawn.head, drawn.seat, drawn.eyes, drawn.pupils})
        if (part) part->SetColor(color);
}

// The body's pivot is at its foot, so he shrinks downwards and the head, a child, goes along.
// DrawGuest puts the row's scale into the sizes, so a height of 1 is his full height.
void Bar::ScaleGuest(int32_t guest, float height) {
    m_guests[static_cast<size_t>(guest)].body->transform().SetLocalScale({1.0f, height, 1.0f});
}

void Bar::SetHeroineHeight(float y) { setObjectPos(m_guests[GUESTS - 1].body->gameObject(), {375, y, 1300}); }

void Bar::LightsOut() {
    for (Lamp& lamp : m_lamps) Remove(lamp.light);
}

void Bar::Spotlight(int32_t guest) {
    const GuestRow& row = GUEST_ROWS[guest];
    const bool isHeroine = guest == GUESTS - 1;
    // For the heroine, heart and light get 4 and 3, behind her body at 5. For another guest the
    // light gets 28, under his head at 30, and the heart 120. The remaining guests are made
    // transparent below, not removed.
    makeModel(m_stage->battle(), isHeroine ? "Legacy/effect_heart_1_2" : "Legacy/effect_heart_1",
              {.at = row.at + Vec3(isHeroine ? 0 : 20, -row.heartLift),
               .order = isHeroine ? GUEST - 1 : TARGET});  // behind the face that they are for
    drawZoomImage(
        m_stage->battle(), Picture("spotlight"),
        {.at = row.at + Vec3(0, -row.heartLift - 20), .size = {366.24f, 204}, .order = isHeroine ? 3 : 28});
    for (int32_t other = 0; other < GUESTS; ++other)
        if (other != guest) ColorGuest(other, {1.0f, 1.0f, 1.0f, 0.0f});
}

void Bar::ShowCloseUp(float scale) {
    // Zero or less takes the picture away; the first positive scale creates it, and later calls
    // just resize it.
    if (scale <= 0.0f) return Remove(m_closeUp);
    if (!m_closeUp)
        m_closeUp = drawZoomImage(m_stage->battle(), Picture("close_up"),
                                  {.at = {375, 807, 1300}, .order = CLOSE_UP});
    m_closeUp->transform().SetLocalScale({scale, scale, 1.0f});
}

}  // namespace game::cocktail
