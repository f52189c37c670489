/*
 * Runs a barber's game in which one long hair is cut with a two-finger pinch, as close above the
 * wanted length as the player dares. Build sets the shop, Odem plays the opening, and OdemEnd puts
 * everything where the play needs it. After TurnGame, Run moves the scissors step by step until
 * the turn is over, then hands on to Cut or TimeIsUp. The height in ghostat()[0] decides the
 * score, and a negative one means that no cut was made; m_y is where the scissors are drawn, and
 * m_left the units of hair still on the head. Idle moves what lives on its own, beside all of
 * these.
 */
#include "game/minigame/games/Zubayoushi/Zubayoushi.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/kernel/Phone.h"
#include "game/core/Chance.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/legacy/Motion.h"
#include "game/minigame/legacy/Piece.h"

namespace game::zubayoushi {
namespace {

constexpr std::string_view ATLAS = "AtlasZubayoushi/";
constexpr float HEAD_X = 225, HEAD_Y = 1654, HEAD_CUT_X = 130;  // beside the scissors, and beside the mirror
// HEAD_Y + HAIR_ROOT is 1134, the same root that Rules.cpp measures from. If the head's place
// changes without that number, the hair on the screen no longer agrees with the score.
constexpr float HAIR_ROOT = -520;                               // above the head's place
// HOLDER + HELD is {225, 134}: the head's x, and 1000 units above the root at 1134. So the fingers
// hold the very tip of the uncut hair.
constexpr Vec2 HOLDER{132, 110}, HELD{93, 24};                  // the hand, and the hair in its fingers
constexpr Vec2 NOTE{525, 100}, MIRROR{475, 867};
constexpr float REFLECTED = 0.46f;
constexpr Vec2 BEHIND_HIM{103, -306};  // in the glass
constexpr float BARBERS_FACE = 140, HIDES = 130;
constexpr int32_t LONGEST_SEEN = 650;  // of the hair in the mirror
// LINKS times LINK has to stay equal to HAIR (40 * 25 = 1000), because the jointed hair is
// exchanged for a straight strip of that length.
constexpr int32_t LINKS = 40, HAIR = 1000;
constexpr float LINK = 25, OPEN = 40, CLOSED = 10, START = 667;
// The opening aimed at is (spread - SHUT_GRIP) / 6 degrees: 440 gives OPEN, 260 gives CLOSED, and
// 200 or less gives 0.
constexpr float NEAREST_GRIP = 250, WIDEST_GRIP = 440, SHUT_GRIP = 200;
// Where a ring is, from the joint of closed scissors; and the hand that shows how to hold them.
constexpr float RING = 205, RING_ANGLE = 14.7f, SQUEEZE = 8, FINGER = 150;
constexpr Vec2 PALM{262, 34}, KNUCKLE{222, 2}, THUMB{226, 66};
constexpr int32_t HINTS_COME = 15;  // steps
constexpr int32_t BOMB_SECONDS = 9, THINKING = 90;
constexpr Vec2 BOMB_AT{375, 534};
// The gaps matter: parts are drawn at small offsets from these, such as REFLECTION + 3 for the
// cracks, ACTOR + 3 for the shards and BALLOON + 20 for the wish.
constexpr Order WALL = 0, GLOW = 1, FLOOR = 2, FURNITURE = 3, MIRROR_ORDER = 10, BARBER = 11, REFLECTION = 14,
                HEAD = 40, HAND = 41, HAIR_ORDER = 73, BLADE_B = 74, BLADE_A = 75, FLASH = 76,
                NOTE_ORDER = 80, LENGTH = 90, ACTOR = 95, BALLOON = 150;

std::string Picture(std::string_view name) { return std::string(ATLAS) + std::string(name); }
// The hundredths are padded to two digits: 1062 becomes 10.62 and 1005 becomes 10.05, where the
// plain remainder would read 10.5.
std::string Centimetres(int32_t hundredths) {
    const std::string rest = std::to_string(hundredths % 100);
    return std::to_string(hundredths / 100) + (rest.size() < 2 ? ".0" : ".") + rest + "センチ";
}

constexpr CutinFacts CUTIN{
    .atlas = "AtlasZubayoushi",
    .at = {20, 64},
    .width = 850,
    .layers = {{.picture = "card"},
               {.picture = CutinFacts::FACE, .at = {-18, 68}, .scale = 200 / CutinFacts::FACE_SIZE},
               {.picture = "card_front", .at = {-18, 150}}},
    .bubble = {.words = "いらっしゃい\n今日はいかほど\nお切りします？",
               .wordsSize = 34,
               .at = {-180, 30},
               .size = {525, 350},
               .sound = SeType::ACHIRA_KASHIKOMARI}};
constexpr MonitorFacts MONITOR{.atlas = "AtlasZubayoushi",
                               .pictures = {"op_haircut_01", "op_haircut_02"},
                               .text = "ピンチしてカット！\n長さギリギリを狙え！",
                               .operation = ConstantsType::GameOperationType::PINCH_IN,
                               .fingerPos = {210, -50},
                               .fingerAngle = 36,  // a fingertip in each ring
                               .changes = {{0.0f, 0, 0.0f}, {0.35f, 1, 0.15f}}};

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// The shop

void Zubayoushi::Init() {
    CreateViewers(CUTIN, MONITOR);
    SetRecord(ValueType::CENTI_METER_F2, true);
}

// Each player gets a wish packed as one number (30 cm to be cut to 10 is 3010) and the cut that
// stands for him if he is away. That cut depends on the hair and the length wanted, so it has to
// be drawn for the same wish. The longest wanted, 20, is below the shortest hair, 25, so there is
// something to cut off.
std::vector<Zubayoushi::FirstData> Zubayoushi::getFirstData(int32_t players) const {
    Random& random = Phone::Current().GameRandom();
    std::vector<FirstData> data;
    for (int32_t i = 0; i < players; ++i) {
        const Wish wish{random.Int(SHORTEST_HAIR, LONGEST_HAIR + 1),
                        random.Int(LEAST_WANTED, MOST_WANTED + 1)};
        data.push_back({wish.Data(), AbsentCut(random.Int(0, 25), wish)});
    }
    return data;
}

// The bounds are 2505 and 4020, but a number between them, such as 3099, can still hold an
// impossible length. Wish::Of brings that one down to 20.
Wish Zubayoushi::wish() const {
    return Wish::Of(dataMinig(SHORTEST_HAIR * 100 + LEAST_WANTED, LONGEST_HAIR * 100 + MOST_WANTED));
}

// Forgets the objects of an earlier round without destroying them, then builds the shop anew. The
// references have to be cleared first: Look would otherwise destroy an old face and draw on an old
// reflection. The head comes before its look and its hair, which hang from it.
void Zubayoushi::Build() {
    m_isPlaying = m_isGripped = m_hasClosed = false;
    m_score = {};
    m_y = START;
    m_opening = OPEN;
    m_step = m_time = 0;
    m_left = HAIR;
    m_look = m_straight = m_note = m_bladeA = m_bladeB = m_flash = nullptr;
    m_ruler = m_length = m_hints = m_mirror = m_barber = m_reflection = m_reflectedLook = nullptr;
    m_cutOff.clear();
    m_sparkles.clear();
    GameObject& shop = m_stage->game();
    drawFlatPanel(shop, Picture("wall"), {.at = {375, 667}, .size = {1100, 2000}, .order = WALL});
    drawFlatPanel(shop, Picture("floor"), {.at = {375, 1500}, .size = {1100, 560}, .order = FLOOR});
    drawZoomImage(shop, Picture("shelf"), {.at = {590, 1000}, .order = FURNITURE});
    drawZoomImage(shop, Picture("pole"), {.at = {60, 1226}, .pivot = Pivot::BOTTOM, .order = FURNITURE});
    drawZoomImage(shop, Picture("plant"), {.at = {690, 1250}, .pivot = Pivot::BOTTOM, .order = FURNITURE});
    m_head = &drawZoomImage(shop, Picture("head"), {.pivot = Pivot::BOTTOM, .order = HEAD})->gameObject();
    Look("look_wait");
    m_holder = &drawZoomImage(shop, Picture("holder"), {.at = {-868, 1144}, .order = HAND})->gameObject();
    BuildHair();
    // Far below its place, from where Odem lets it rise.
    PlaceHead(375, 2900);
}

void Zubayoushi::PlaceHead(float x, float y) { setObjectPos(*m_head, {x, y}); }

// Exchanges the face, on the head and, once there is a mirror, on the reflection too. What was
// hung on the old face, such as the pupils in WatchItFall, belongs to the object destroyed here.
void Zubayoushi::Look(std::string_view look) {
    if (m_look) m_look->Destroy();
    m_look =
        &drawZoomImage(*m_head, Picture(look), {.pivot = Pivot::BOTTOM, .order = HEAD + 1})->gameObject();
    if (!m_reflection) return;
    if (m_reflectedLook) m_reflectedLook->Destroy();
    m_reflectedLook =
        &drawZoomImage(*m_reflection, Picture(look), {.pivot = Pivot::BOTTOM, .order = REFLECTION + 1})
             ->gameObject();
}

// Builds a chain in which each joint hangs from the one below, so turning one link carries along
// everything above it. The swing grows from 6 degrees at the root to 25.5 at the last link.
void Zubayoushi::BuildHair() {
    Random& chance = Chance();
    m_links.assign(LINKS, {});
    GameObject* below = m_head.get();
    for (int32_t n = 0; n < LINKS; ++n) {
        Link& link = m_links[static_cast<size_t>(n)];
        link.joint = makeGameObject(*below, "hair", {0, n == 0 ? HAIR_ROOT : -LINK});
        drawZoomImage(*link.joint, Picture("hair"), {.pivot = Pivot::BOTTOM, .order = HAIR_ORDER});
        // Both phases have a sine of 0, so the hair starts from rest, with some links going one
        // way and some the other.
        link.phase = chance.Bool() ? 180.0f : 0.0f;
        link.speed = chance.Float(0.2f, 1.2f);
        link.amplitude = 6 + static_cast<float>(n) / 2;
        below = link.joint.get();
    }
    // The two bends cancel out: links 34 and 35 lean by 70 degrees, and from 36 on the tip points
    // as it did before the kink. The negative amplitude keeps Turn from waving these two.
    for (const auto& [n, bend] : {std::pair{34, -70.0f}, std::pair{36, 70.0f}}) {  // a kink near the tip
        m_links[static_cast<size_t>(n)].amplitude = -1;
        m_links[static_cast<size_t>(n)].bend = bend;
    }
    m_waves = true;
}

// Destroying the first joint takes the whole chain along. The waving stops first, so that Idle
// doesn't turn joints that are gone. A second call finds no links and changes nothing, which
// OdemEnd relies on after PullHair.
void Zubayoushi::RemoveHair() {
    m_waves = false;
    if (!m_links.empty() && m_links[0].joint) m_links[0].joint->Destroy();
    m_links.clear();
}

// With an amplitude of 0 or less the sway stays as it last was, so that Straighten can still hand
// it on. The sum is applied here, and so Straighten itself changes only numbers.
void Zubayoushi::Link::Turn() {
    if (amplitude > 0) {
        phase = std::fmod(phase + speed, 360.0f);
        sway = SinDegrees(phase) * amplitude;
    }
    joint->transform().SetLocalAngles({0, 0, sway + bend});
}

// From the root to the tip, two steps a link: what was bent is handed on.
void Zubayoushi::Straighten(int32_t step) {
    const auto s = static_cast<size_t>(step / 2);
    Link& link = m_links[s];
    Link* next = s + 1 < m_links.size() ? &m_links[s + 1] : nullptr;
    link.amplitude = -1;
    if (step % 2 == 0) {
        link.bend /= 2;
        if (next) next->bend += link.bend;
    } else {
        if (next) next->bend += link.bend + link.sway;
        link.bend = link.sway = 0;
    }
}

// Also sets m_left, which Leave, WatchItFall and ShowMirror read afterwards. The strip stands on
// the root, so a shorter one loses its upper end.
void Zubayoushi::DrawStraightHair(int32_t length) {
    if (m_straight) m_straight->Destroy();
    m_left = length;
    m_straight = &drawZoomMono(*m_head, {.at = {0, HAIR_ROOT},
                                         .pivot = Pivot::BOTTOM,
                                         .size = {7, static_cast<float>(length)},
                                         .color = Color::Rgb(0x2B1740),
                                         .order = HAIR_ORDER})
                      ->gameObject();
}

// The first call makes the blades, later ones only move them. They turn by the same angle in
// opposite directions, so the gap between them is twice the opening.
void Zubayoushi::DrawScissors(float x, float y, float opening) {
    if (!m_bladeA) {
        m_bladeA = &drawZoomImage(m_stage->game(), Picture("blade_a"), {.order = BLADE_A})->gameObject();
        m_bladeB = &drawZoomImage(m_stage->game(), Picture("blade_b"), {.order = BLADE_B})->gameObject();
    }
    setObjectPos(*m_bladeA, {x, y});
    setObjectPos(*m_bladeB, {x, y});
    m_bladeA->transform().SetLocalAngles({0, 0, opening});
    m_bladeB->transform().SetLocalAngles({0, 0, -opening});
}

// The words are written only when the note is made, so the wish has to be known by then. They say
// how many centimetres to leave, and how many there are in all. A positive lift moves the note up.
void Zubayoushi::PlaceNote(float lift) {
    if (!m_note) {
        m_note = &drawZoomImage(m_stage->game(), Picture("note"), {.order = NOTE_ORDER})->gameObject();
        const Wish now = wish();
        mountText(*m_note, std::to_string(now.wanted) + "センチ のこせ！",
                  {.at = {0, -12}, .size = 44, .box = {400, 80}, .order = NOTE_ORDER + 1});
        mountText(*m_note, "（全体 " + std::to_string(now.hair) + "センチ）",
                  {.at = {0, 42}, .size = 30, .box = {400, 60}, .order = NOTE_ORDER + 1});
    }
    setObjectPos(*m_note, {NOTE.x, NOTE.y - lift});
}

// A red line beside the hair, and what it measures.
void Zubayoushi::ShowLength(std::string length, int32_t units, Vec2 at, int32_t size) {
    HideLength();
    m_ruler = &drawZoomMono(*m_head, {.at = {0, HAIR_ROOT},
                                      .pivot = Pivot::BOTTOM,
                                      .size = {9, static_cast<float>(units)},
                                      .color = Color::Rgb(0xFF4040),
                                      .order = LENGTH})
                   ->gameObject();
    m_length = makeGameObject(m_stage->ui(), "length");
    // Uncut hair gets no mark. After a cut, 10 cm wanted of 30 is marked 1000 * 10 / 30 = 333
    // units above the root, on the same scale as the red line.
    if (units < HAIR) {  // what he had wanted
        const auto wanted = static_cast<float>(1000 * wish().wanted) / static_cast<float>(wish().hair);
        drawZoomMono(*m_ruler, {.at = {0, -wanted},
                                .pivot = Pivot::RIGHT,
                                .size = {110, 9},
                                .color = Color::Rgb(0x085FAC),
                                .order = LENGTH + 1});
        mountText(*m_ruler, std::to_string(wish().wanted) + "センチ",
                  {.at = {-60, -wanted - 28},
                   .size = 30,
                   .box = {200, 60},
                   .color = Color::Rgb(0x085FAC),
                   .outline = 5,
                   .order = LENGTH + 1});
    }
    mountText(*m_length, length,
              {.at = Vec3(at),
               .size = size,
               .box = {420, 128},
               .color = Color::Rgb(0xFF4040),
               .outline = 5,
               .order = LENGTH});
}

void Zubayoushi::HideLength() {
    if (m_ruler) m_ruler->Destroy();
    if (m_length) m_length->Destroy();
    m_ruler = m_length = nullptr;
}

// Moves the waving hair, the barber and the sparkles whatever scene is running. The scenes only
// set m_ducks, how far down he should be, and he gets there here. His breath takes 72 steps, and
// each sparkle runs 7 steps ahead of the one before it.
void Zubayoushi::Idle() {
    ++m_time;
    if (m_waves)
        for (Link& link : m_links) link.Turn();
    if (m_barber) {
        m_ducked = chuPos(m_ducked, m_ducks, 0.12f);
        const float breath = 4 * SinDegrees(static_cast<float>(m_time) * 5);
        setObjectPos(*m_barber, {BEHIND_HIM.x, BEHIND_HIM.y + m_ducked + breath});
    }
    for (size_t i = 0; i < m_sparkles.size(); ++i) {
        const float scale =
            std::abs(SinDegrees(static_cast<float>(m_time + 7 * static_cast<int32_t>(i)) * 9));
        m_sparkles[i]->transform().SetLocalScale({scale, scale, 1});
    }
}

// ---------------------------------------------------------------------------------------------------------
// The opening

Routine Zubayoushi::Odem() {
    if (!isSelfReconnected) {
        for (int32_t left = 110; left > 0; --left) {
            PlaceHead(375, HEAD_Y + 15 * static_cast<float>(std::max(left - 31, 0)));
            co_await NextFrame();
        }
    }
    PlaceHead(375);
    co_await waitCutin();
    co_await PullHair();
    co_await TellLength();
    co_await TellWish();
    co_await MoveAside();
}

// Sets outright the state that MoveAside ends in: head and hand at the left, straight hair, note
// and open scissors in place. So the play starts alike however much of the opening has been seen.
void Zubayoushi::OdemEnd() {
    RemoveHair();
    HideLength();
    PlaceHead(HEAD_X);
    setObjectPos(*m_holder, Vec3(HOLDER));
    DrawStraightHair(HAIR);
    PlaceNote(0);
    DrawScissors(375, m_y, m_opening);
}

// After 30 steps of waiting the hand slides in from the left to x 282; with HELD.x of 93 its
// fingers are then at 375, where the head still stands.
Routine Zubayoushi::PullHair() {
    for (int32_t left = 60; left > 0; --left) {
        if (left <= 30)
            setObjectPos(*m_holder, {282 - 40 * static_cast<float>(std::max(left - 21, 0)), 1144});
        co_await NextFrame();
    }
    // Two steps for each link, as Straighten counts them. The hand climbs at the same pace and
    // reaches HOLDER.y on the last step, with the tip between its fingers.
    for (int32_t n = 0; n < 2 * LINKS; ++n) {
        setObjectPos(*m_holder, {282, HOLDER.y + 1044 * static_cast<float>(2 * LINKS - 1 - n) / 80});
        Straighten(n);
        co_await NextFrame();
    }
    // The straightened chain is replaced by one strip of the same length, which can be shortened
    // by the cut.
    RemoveHair();
    DrawStraightHair(HAIR);
}

Routine Zubayoushi::TellLength() {
    ShowWatching(false);  // it would lie on the hair and its length, and on his words
    co_await Seconds(29 / 60.0f);
    ShowLength(std::to_string(wish().hair) + "センチ", HAIR, {375, 627}, 80);
    // Three blinks of 60 steps, each with the number visible for 40 and hidden for 20, and a tick
    // shortly after it appears.
    for (int32_t n = 0; n < 180; ++n) {
        if (n % 60 == 5) Sound(SeType::MINUT_WATCH);
        m_length->SetActive(n % 60 < 40);
        co_await NextFrame();
    }
    HideLength();
    co_await Seconds(20 / 60.0f);
}

// He asks to have it cut to the wanted length and on no account shorter. The first line of the
// balloon is left blank for the length, which is laid over it in red and larger; two digits get
// one more wide space.
Routine Zubayoushi::TellWish() {
    const int32_t wanted = wish().wanted;
    m_fuki.migAllFuki(
        m_stage->ui(),
        std::string(wanted >= 10 ? "　" : "") + "　　　　　に\n切ってくれ\nそれより短く\nしてはいかんぞ",
        {.at = {375, 1067},
         .steps = 110,
         .scale = 1.5f,
         .size = 48,
         .box = {480, 300},
         .offset = {0, -94},
         .order = BALLOON});
    co_await Seconds(35 / 60.0f);
    // The label is hung on the balloon, which is looked up by name and used at once, so the
    // balloon has to exist before this line.
    m_length = makeGameObject(*m_stage->ui().FindBelow("balloon"), "wish");  // shrinks with it
    mountText(
        *m_length, std::to_string(wanted) + "センチ",
        {.at = {330, 704}, .size = 64, .color = Color::Rgb(0xFF4040), .outline = 5, .order = BALLOON + 20});
    co_await Until([this] { return !m_fuki.IsOpen(0); });
}

// Head and hand move left by the same 150, so the hair stays upright between them, while the
// scissors come in from x 1350.
Routine Zubayoushi::MoveAside() {
    for (int32_t d = 39; d >= 0; --d) {
        const auto left = static_cast<float>(d);
        PlaceHead(HEAD_X + 150 * left / 40);
        setObjectPos(*m_holder, {HOLDER.x + 150 * left / 40, HOLDER.y});
        DrawScissors(375 + 25 * left, m_y, m_opening);
        // The note drops in and overshoots: with 39 steps left it is lifted by 0.93 of the
        // distance, with 20 by nothing, with 10 it hangs an eighth too low, and at 0 it is in
        // place.
        PlaceNote((m_stage->margins().y + 193.5f) * (0.05f * left * left - left) / 40);
        co_await NextFrame();
    }
}

// ---------------------------------------------------------------------------------------------------------
// The play

void Zubayoushi::TurnGame() {
    initTimeBomb(BOMB_SECONDS, BOMB_AT);
    m_isGripped = m_hasClosed = false;
    m_step = m_free = 0;
    m_isPlaying = true;
    ShowHints();
}

// A thumb in one ring and a forefinger in the other: that is where the two fingers go.
void Zubayoushi::ShowHints() {
    if (!m_turn.isOwn || PlaysSubstitute() || m_hints) return;
    m_hints = makeGameObject(m_stage->ui(), "hints");
    for (size_t i = 0; i < m_pinch.size(); ++i) {
        Pinching& side = m_pinch[i];
        side.arrow = drawZoomImage(*m_hints, Picture("pinch_arrow"),
                                   {.scale = {0.8f, i == 0 ? 0.8f : -0.8f}, .order = LENGTH});
        side.ring = drawZoomImage(*m_hints, Picture("ring"), {.order = LENGTH + 3});
        side.finger = drawZoomImage(*m_hints, Picture("finger"), {.order = LENGTH + 1});
    }
    drawZoomImage(*m_hints, Picture("palm"), {.at = Vec3(PALM), .order = LENGTH + 2});
    m_hinted = 0;
    PlaceHints(false);
}

// The hand squeezes the scissors, never so far that somebody who copies it wouldn't get hold of them. Whoever
// misses them is shown the rings.
void Zubayoushi::PlaceHints(bool hasMissed) {
    const float squeeze =
        m_hints ? SQUEEZE * std::max(SinDegrees(static_cast<float>(m_hinted) * 5), 0.0f) : 0.0f;
    DrawScissors(375, Swaying(), std::max(m_opening - squeeze, 0.0f));
    if (!m_hints) return;
    setObjectPos(*m_hints, {375, Swaying()});
    sprendAlpha(*m_hints, Share(++m_hinted, 0, HINTS_COME));
    // With the scissors open the angle is 54.7 degrees and the rings are 2 * 205 * sin 54.7 = 335
    // apart; squeezed by 8 they are 298 apart, still more than NEAREST_GRIP.
    const float angle = RING_ANGLE + m_opening - squeeze;
    const Vec2 ring{RING * SinDegrees(90 - angle), RING * SinDegrees(angle)};
    for (size_t i = 0; i < m_pinch.size(); ++i) {
        const float side = i == 0 ? -1.0f : 1.0f;
        const Vec2 at{ring.x, ring.y * side};
        // The arrows start 135 outside the rings and close in to 111 at the full squeeze.
        setObjectPos(m_pinch[i].arrow->gameObject(), {at.x, at.y + side * (135 - 3 * squeeze)});
        spanImage(*m_pinch[i].finger, i == 0 ? KNUCKLE : THUMB, at, FINGER);
        setObjectPos(m_pinch[i].ring->gameObject(), Vec3(at));
        m_pinch[i].ring->transform().SetLocalAngles({0, 0, static_cast<float>(m_hinted) * -3});
        m_pinch[i].ring->gameObject().SetActive(hasMissed);
    }
}

// One sway takes 144 steps and goes 70 either way, but not beyond the heights where a cut is
// possible. With m_free at 0 it gives m_y itself, so scissors that are let go start swaying from
// where they were.
float Zubayoushi::Swaying() const {
    return std::clamp(m_y + 70 * SinDegrees(static_cast<float>(m_free) * 2.5f), HIGHEST_CUT, LOWEST_CUT);
}

void Zubayoushi::HideHints() {
    if (m_hints) m_hints->Destroy();
    m_hints = nullptr;
}

// On the device that measures, the fingers move the scissors; elsewhere they follow the height
// received. m_isPlaying is cleared before an ending starts, so that no further step moves the
// scissors or starts a second ending.
void Zubayoushi::Run() {
    if (!m_isPlaying) return;
    ++m_step;
    if (MeasuresHere()) {
        Pinch();
    } else if (HasGlimpse()) {
        m_y = chuPos(m_y, ghostat()[0], 0.1f);
        DrawScissors(375, m_y, m_opening);
    }
    if (!IsPlayed(zeroTimeBomb(), THINKING)) return;
    m_isPlaying = false;
    HideHints();
    LeaveMusicFor(SeType::GIRISIEN_SE01, 0.5f, 0.35f);  // the other customers
    // Without a cut the bomb has to go off, so only the other way closes it.
    if (ghostat()[0] < 0) return Perform(TimeIsUp());
    closeTimeBomb();
    // Whoever closed the scissors here has seen them shut and gets the short snip; for the others
    // the scissors still have to travel to the height and close.
    Perform(Cut(m_hasClosed));
}

// Works in two states. Free scissors sway and open by a degree a step until two fingers take them,
// with the right spread and at a height between 200 and 1134; held ones follow the fingers until
// one of the two is gone.
void Zubayoushi::Pinch() {
    const std::optional<float> spread = touch().spread;
    const float y = touch().at.y;
    if (!m_isGripped) {
        ++m_free;
        m_opening = std::min(m_opening + 1, OPEN);
        const bool hasTaken =
            spread && y >= 200 && y <= 1134 && *spread >= NEAREST_GRIP && *spread <= WIDEST_GRIP;
        // A touch that doesn't take hold makes the rings visible.
        PlaceHints(touch().isDown && !hasTaken);
        if (!hasTaken) return;
        m_isGripped = true;
        // Keeps the distance between the scissors as drawn and the fingers, so that they don't
        // jump when they are taken.
        m_grip = Swaying() - y;
        HideHints();
        return;
    }
    if (!spread) {
        m_isGripped = false;
        m_free = 0;
        ShowHints();
        return;
    }
    // The distance shrinks by three tenths a step and is dropped below 3: from 100 it is 70, 49
    // and so on, and gone on the eleventh step.
    m_grip = std::abs(m_grip) < 3 ? 0 : m_grip * 0.7f;
    m_opening = chuPos(m_opening, std::clamp((*spread - SHUT_GRIP) / 6, 0.0f, OPEN), 0.3f);
    m_y = std::round(std::clamp(y + m_grip, HIGHEST_CUT, LOWEST_CUT));
    DrawScissors(375, m_y, m_opening);
    m_hasClosed = m_opening <= CLOSED;
    // The height goes out every tenth step, and at once when the blades have closed; the third
    // value, 1, marks it as final.
    if (m_hasClosed || m_step % 10 == 0) sndParam({m_y, 0, m_hasClosed ? 1.0f : 0.0f});
}

Score Zubayoushi::createScore() {
    if (ghostat()[0] < 0) return {.inEva = Eva::TIME};
    return ScoreOf(ghostat()[0], wish());
}

// Heights that lead to a given grade. For 30 cm to be cut to 10, the surpluses asked for, 60, 300,
// 1000 and -150, measure 62, 302, 1001 and -148, each within its grade. Where 1000 too much would
// lie above the highest cut, CutFor clamps it: 25 cm to be cut to 20 still leaves 435 over, which
// is CHICKEN.
Zubayoushi::Values Zubayoushi::ValuesFor(GameResusltType grade) const {
    switch (grade) {
        case GameResusltType::NONE:
            return {static_cast<float>(
                        picNPCData(static_cast<int32_t>(HIGHEST_CUT), static_cast<int32_t>(LOWEST_CUT))),
                    0, 1};
        case GameResusltType::CRAZY: return {CutFor(60, wish()), 0, 1};
        case GameResusltType::NICE: return {CutFor(300, wish()), 0, 1};
        case GameResusltType::CHICKEN: return {CutFor(1000, wish()), 0, 1};
        case GameResusltType::OVER: return {CutFor(-150, wish()), 0, 1};
        default: return {-1, 0, 1};
    }
}

// Brings received values into the form that the play expects. A negative height survives only as
// the final -1 of a turn without a cut; before the end it becomes START. Others are clamped, so a
// final 2000 becomes 1114, and the flag becomes exactly 0 or 1.
Zubayoushi::Values Zubayoushi::Kept(Values received) const {
    const float isFinal = received[2] != 0.0f ? 1.0f : 0.0f;
    if (received[0] < 0) return {isFinal != 0.0f ? -1.0f : START, 0, isFinal};
    return {std::clamp(received[0], HIGHEST_CUT, LOWEST_CUT), 0, isFinal};
}

// ---------------------------------------------------------------------------------------------------------
// The cut

Routine Zubayoushi::TimeIsUp() {
    HidePlates(0.5f, false);
    enableTimeBomb();
    co_await Until([this] { return zeroTimeBomb() || endTimeBomb(); });
    Look("look_pity");
    for (int32_t n = 0; n < 60; ++n) {  // the scissors flee
        DrawScissors(375 + 1000 * (1 - Brake(n, 0, 40)), m_y, m_opening);
        co_await NextFrame();
    }
    co_await Until([this] { return endTimeBomb(); });
    Grade();
    closeGame();
}

// The order matters: the snip ends with m_y at the cut, Grade picks the ending, Leave shortens the
// hair from m_y, and the mirror then shows what Leave has left.
Routine Zubayoushi::Cut(bool isOwn) {
    const float at = ghostat()[0];
    if (isOwn) {
        co_await Snip();
    } else {
        for (int32_t n = 0; n < 60; ++n) {
            m_y = std::abs(at - m_y) < 2 ? at : chuPos(m_y, at, 0.1f);
            DrawScissors(375, m_y, m_opening);
            co_await NextFrame();
        }
        // Easing may stop short of the height. Leave measures the hair from m_y, so it has to be
        // exactly the height that was scored.
        m_y = at;
        co_await SnipAgain();
    }
    m_score = Grade();
    DeviceVibration();
    HidePlates(0, false);
    co_await Leave();
    co_await ShowMirror();
    switch (m_score.inEva) {
        case Eva::CRAZY: co_await CrazyScene(); break;
        case Eva::NICE: co_await NiceScene(); break;
        case Eva::CHICKEN: co_await ChickenScene(); break;
        default: co_await OverScene();
    }
    closeGame();
}

// In Pinch the blades count as closed at 10 degrees, so the last bit goes 7, 4, 1, 0, while the
// flash runs on for all 17 steps.
Routine Zubayoushi::Snip() {
    Sound(SeType::BIYO_SE01);
    for (int32_t n = 0; n < 17; ++n) {
        m_opening = std::max(m_opening - 3, 0.0f);
        DrawScissors(375, m_y, m_opening);
        Flash(n);
        co_await NextFrame();
    }
    Flash(-1);
}

Routine Zubayoushi::SnipAgain() {
    for (int32_t n = 0; n < 30; ++n) {
        if (n == 3) Sound(SeType::ACHIRA_KASHIKOMARI);
        // The sine runs from 94.5 degrees to 180, so the blades begin almost fully open and are
        // shut at step 19. The flash starts at 13, while they close, and the call with -1 at step
        // 29 removes it.
        if (n < 20) m_opening = OPEN * SinDegrees(static_cast<float>(n + 21) * 4.5f);
        DrawScissors(375, m_y, std::max(m_opening, 0.0f));
        if (n >= 13) Flash(n < 29 ? n - 13 : -1);
        co_await NextFrame();
    }
}

// A negative step removes the flash. Otherwise the first call puts it where the scissors meet the
// hair, and it grows from 0.4 to 1.1 within 15 steps.
void Zubayoushi::Flash(int32_t step) {
    if (step < 0) {
        if (m_flash) m_flash->Destroy();
        m_flash = nullptr;
        return;
    }
    if (!m_flash) {
        m_flash = makeGameObject(m_stage->game(), "flash", {HEAD_X, m_y});
        drawZoomImage(*m_flash, Picture("flash"), {.order = FLASH});
        drawZoomImage(*m_flash, Picture("txt_snip"), {.at = {60, -170}, .order = FLASH + 1});
    }
    const float scale = 0.4f + 0.7f * (1 - Brake(step, 0, 15));
    m_flash->transform().SetLocalScale({scale, scale, 1});
}

// The scissors go one way, the hand with its piece of hair the other.
Routine Zubayoushi::Leave() {
    // This sets m_left, which the length of the cut piece and the start of the falling snippet
    // both depend on.
    DrawStraightHair(UnitsLeft(m_y));
    GameObject* above = m_holder.get();
    Vec2 at = HELD;
    // A last piece shorter than a link still gets a whole one: a cut at 770 leaves 354 units, and
    // the other 646 make 26 links.
    for (int32_t rest = HAIR - m_left; rest > 0; rest -= static_cast<int32_t>(LINK)) {
        GameObject* joint = makeGameObject(*above, "cut", Vec3(at));
        drawZoomImage(*joint, Picture("hair"), {.pivot = Pivot::TOP, .order = HAIR_ORDER});
        m_cutOff.push_back(joint);
        above = joint;
        at = {0, LINK};
    }
    // Runs beside the loop below. Its 105 steps end before the 120 here, so the face is back to
    // waiting before the mirror comes.
    StartRoutine(WatchItFall());
    Random& chance = Chance();
    std::vector<float> curls(m_cutOff.size());
    for (int32_t n = 1; n <= 120; ++n) {
        const auto time = static_cast<float>(n);
        DrawScissors(375 + 10 * std::max(time - 29, 0.0f), m_y, 0);
        setObjectPos(*m_holder, {HOLDER.x - 8 * time, HOLDER.y - 190 * time / 120});
        // Each joint turns a little further every step, and the turns add up along the chain, so
        // the piece curls more and more towards its free end.
        for (size_t i = 0; i < curls.size(); ++i)
            m_cutOff[i]->transform().SetLocalAngles({0, 0, curls[i] += chance.Float(0.1f, 0.4f)});
        if (n > 60) PlaceHead(HEAD_X + (HEAD_CUT_X - HEAD_X) * Share(n, 60, 120));
        // The note speeds up as it leaves and is a full height away at step 20, when it is
        // switched off.
        if (n <= 20) PlaceNote((m_stage->margins().y + 193.5f) * time * time / 400);
        if (n == 20) m_note->SetActive(false);
        if (n == 29) Sound(SeType::NERA_SE04);
        if (n == 75) Sound(SeType::FLYMOON_PIKU);  // he holds his breath
        co_await NextFrame();
    }
    m_holder->SetActive(false);
    m_bladeA->SetActive(false);
    m_bladeB->SetActive(false);
}

// A snippet sails down past his eyes, which can't let go of it.
Routine Zubayoushi::WatchItFall() {
    constexpr int32_t STEPS = 105;
    constexpr Vec2 EYES[] = {{-144, -364}, {144, -364}};  // from the head's place
    constexpr float REACH = 29, END = -200;
    Look("look_watch");
    std::array<Ref<SpriteRenderer>, 2> pupils;
    for (auto& pupil : pupils) pupil = drawZoomImage(*m_look, Picture("pupil"), {.order = HEAD + 2});
    Ref<SpriteRenderer> snippet = drawZoomImage(*m_head, Picture("snippet"), {.order = HAIR_ORDER + 1});
    const float top = HAIR_ROOT - static_cast<float>(m_left);
    for (int32_t n = 0; n < STEPS; ++n) {
        const float way = Share(n, 0, STEPS), swing = SinDegrees(static_cast<float>(n) * 7);
        // It starts at the fresh tip of the hair. The swing widens to 170 over the first third of
        // the way, and the fall begins at about 0.6 of the average speed and gets faster.
        const Vec2 at{170 * swing * std::min(1.0f, way * 3), top + (END - top) * way * (0.6f + 0.4f * way)};
        setObjectPos(snippet->gameObject(), Vec3(at));
        snippet->transform().SetLocalAngles({0, 0, 50 * swing});
        for (size_t i = 0; i < pupils.size(); ++i)
            setObjectPos(pupils[i]->gameObject(), Vec3(EYES[i] + Gaze(at - EYES[i], REACH)));
        co_await NextFrame();
    }
    Remove(snippet);
    Look("look_wait");
}

// He sees himself, hair and all.
Routine Zubayoushi::ShowMirror() {
    m_mirror = &drawZoomImage(m_stage->game(), Picture("mirror"), {.order = MIRROR_ORDER})->gameObject();
    DrawBarber();
    m_reflection = makeGameObject(*m_mirror, "reflection");
    m_reflection->transform().SetLocalScale({REFLECTED, REFLECTED, 1});
    drawZoomImage(*m_reflection, Picture("head"), {.pivot = Pivot::BOTTOM, .order = REFLECTION});
    m_reflectedHair =
        &drawZoomMono(*m_reflection, {.at = {0, HAIR_ROOT},
                                      .pivot = Pivot::BOTTOM,
                                      .size = {12, static_cast<float>(std::min(m_left, LONGEST_SEEN))},
                                      .color = Color::Rgb(0x2B1740),
                                      .order = REFLECTION + 2})
             ->gameObject();
    Look("look_wait");
    Sound(SeType::CHOROCAR_SHUBA);
    for (int32_t left = 59; left >= 29; --left) {
        const auto way = static_cast<float>(std::max(left - 30, 0));
        // Slides in from 673 to the right, slowing down, and stands still for the last two steps.
        PlaceMirror(MIRROR.x + 720 * way * way / 900);
        co_await NextFrame();
    }
    co_await DrawWish();
    // Measured gives the same rounding as the score, so hair that is a hair's breadth too long is
    // shown as exactly the length wanted.
    ShowLength(Centimetres(Measured(m_left, wish())), m_left, {475, 195}, 64);
    for (int32_t tick = 0; tick < 3; ++tick) {
        Sound(SeType::MINUT_WATCH, 0.6f);
        co_await Seconds(0.4f);
    }
    HideLength();
}

// Behind him stands whoever has done it.
void Zubayoushi::DrawBarber() {
    m_barber = makeGameObject(*m_mirror, "barber");
    drawZoomImage(*m_barber, Picture("barber"), {.at = {0, 112}, .order = BARBER});
    drawFace(*m_barber, PlayerHead(), {.size = {BARBERS_FACE, BARBERS_FACE}, .order = BARBER + 1});
    drawZoomImage(*m_barber, Picture("barber_hair"), {.at = {0, -58}, .order = BARBER + 2});
    m_ducked = HIDES;
    m_ducks = 0;
}

// What he had ordered, dash by dash across the glass: the hair's tip stands above it, or misses it.
Routine Zubayoushi::DrawWish() {
    constexpr int32_t DASHES = 10;
    constexpr float DASH = 41, GLASS = 205, TOP = 470;  // half of its width, and how much of it lies above
    const float wanted = static_cast<float>(1000 * wish().wanted) / static_cast<float>(wish().hair);
    // For 10 cm of 30 the line is at (-520 - 333) * 0.46, about -393. For 20 of 25 it would be at
    // -607, and is held at -470.
    const float y = std::max((HAIR_ROOT - wanted) * REFLECTED, -TOP);
    for (int32_t n = 0; n < DASHES; ++n) {
        const float x = DASH * (static_cast<float>(n) + 0.5f) - GLASS;
        // The white rim goes first and the smaller blue dash over it, leaving a border of 3 at the
        // ends and 4 above and below.
        for (const bool isRim : {true, false})
            drawZoomMono(*m_mirror, {.at = {x, y},
                                     .size = isRim ? Vec2{32, 16} : Vec2{26, 8},
                                     .color = isRim ? Color{1, 1, 1} : Color::Rgb(0x085FAC),
                                     .order = REFLECTION + 1});
        co_await Seconds(3 / 60.0f);
    }
}

void Zubayoushi::PlaceMirror(float x, float y, float scale) {
    setObjectPos(*m_mirror, {x, y});
    m_mirror->transform().SetLocalScale({scale, scale, 1});
}

// ---------------------------------------------------------------------------------------------------------
// Endings

Routine Zubayoushi::Says(std::string words, int32_t steps) {
    m_fuki.migAllFuki(m_stage->ui(), std::move(words),
                      {.at = {375, 1290},
                       .steps = steps,
                       .scale = 1.4f,
                       .size = 54,
                       .box = {450, 270},
                       .offset = {0, -72},
                       .isTyped = true,
                       .voice = BalloonVoice::BEAR,
                       .order = BALLOON});
    co_await Until([this] { return !m_fuki.IsOpen(0); });
}

// The best ending: he tells his wife that he has taken to this shop. The glow, the hearts and the
// sparkles come first, and Idle makes the sparkles twinkle once they are in the list.
Routine Zubayoushi::CrazyScene() {
    Look("look_crazy");
    Sound(SeType::ACHIRA_HEROINE);
    Ref<SpriteRenderer> glow = drawZoomImage(m_stage->game(), Picture("glow"),
                                             {.at = {475, 597}, .color = {1, 1, 1, 0}, .order = GLOW});
    makeModel(m_stage->ui(), "Legacy/effect_heart_1_2", {.at = {395, 500}, .order = LENGTH});
    for (const Vec2 at : {Vec2{640, 420}, Vec2{320, 380}, Vec2{600, 760}})
        m_sparkles.push_back(
            &drawZoomImage(m_stage->ui(), Picture("sparkle"), {.at = Vec3(at), .order = LENGTH})
                 ->gameObject());
    Ref<GameObject> thumb;
    for (int32_t n = 0; n < 200; ++n) {
        glow->SetColor({1, 1, 1, Share(n, 0, 29)});
        glow->transform().SetLocalAngles({0, 0, static_cast<float>(n) / 2});
        // The thumb is made only now and swings up from below within 30 steps, then keeps rocking
        // gently.
        if (n == 79)
            thumb = &drawZoomImage(m_stage->ui(), Picture("thumb"), {.at = {200, 2000}, .order = ACTOR})
                         ->gameObject();
        if (thumb) {
            const float swing = Brake(n, 79, 109);
            setObjectPos(*thumb, {215, 870 + 1100 * swing + 14 * SinDegrees(static_cast<float>(n) * 6)});
            thumb->transform().SetLocalAngles({0, 0, 30 * swing - 6 * SinDegrees(static_cast<float>(n) * 6)});
        }
        if (n == 119) Sound(SeType::ACHIRA_OTHER);
        if (n == 179) Sound(SeType::BIYO_SE02);
        co_await NextFrame();
    }
    co_await Says("かあさん！\nわしはこの店が\n気にいったぞ！", 90);
}

Routine Zubayoushi::NiceScene() {
    co_await Seconds(0.5f);
    Look("look_nice");
    // Started beside the nods, because the hair goes on swaying after they have ended.
    StartRoutine(SwayHair());
    for (int32_t n = 0; n <= 60; ++n) {  // two nods
        if (n % 30 == 0) Sound(n == 30 ? SeType::TALK_ZOVUVE_2 : SeType::TALK_ZOVUVE_1);
        const float nod = std::abs(SinDegrees(static_cast<float>(n) * 6));
        PlaceHead(HEAD_CUT_X, HEAD_Y + 30 * nod);
        // The reflection nods by 14 where he nods by 30, which is about REFLECTED of it.
        setObjectPos(*m_reflection, {0, 14 * nod});
        co_await NextFrame();
    }
    Sound(SeType::MINUT_RES_BAD, 1.0f, 1.0f);
    co_await Says("うむ\nまあまあじゃの", 120);
}

// Like an aerial, as long as he nods, and a while longer.
Routine Zubayoushi::SwayHair() {
    for (int32_t n = 0; n <= 200 && m_straight && m_reflectedHair; ++n) {
        const float angle = 17 * SinDegrees(static_cast<float>(n) * 18) * (1 - Share(n, 60, 200));
        for (GameObject* hair : {m_straight.get(), m_reflectedHair.get()})
            hair->transform().SetLocalAngles({0, 0, angle});
        co_await NextFrame();
    }
}

// Somebody else has nerves like these, and hops about on his head to say so.
Routine Zubayoushi::ChickenScene() {
    constexpr float CROWN = 1150.0f, HOP = 100.0f;
    Ref<GameObject> chicken =
        &drawZoomImage(m_stage->ui(), Picture("chicken"),
                       {.at = {-700, CROWN}, .pivot = Pivot::BOTTOM, .scale = {0.9f, 0.9f}, .order = ACTOR})
             ->gameObject();
    for (int32_t n = 0; n <= 139; ++n) {
        const float hop = n < 39 ? 0 : SinDegrees(static_cast<float>((n - 39) % 20) * 9);
        // The head gives way by 24 while the chicken stands on it, by 12 at a quarter of the hop,
        // and not at all from half its height on. Chicken and head get the same dip, so they stay
        // together.
        const float dip = n < 39 ? 0 : 24 * std::max(0.0f, 1 - 2 * hop);
        setObjectPos(*chicken, {125 - 700 * Brake(n, 29, 44), CROWN - HOP * hop + dip});
        chicken->transform().SetLocalAngles(
            {0, 0, n < 39 ? 0 : 5 * SinDegrees(static_cast<float>(n - 39) * 9)});
        PlaceHead(HEAD_CUT_X, HEAD_Y + dip);
        if (n == 39) {
            Sound(SeType::BIYO_SE03);
            Look("look_pity");
            m_ducks = HIDES / 3;  // for shame
        } else if (n > 39 && (n - 39) % 20 == 0) {
            Sound(SeType::PENGUIN_LANDING, 0.6f);
        }
        co_await NextFrame();
    }
    Sound(SeType::SETTAI_NG, 1.0f, 1.0f);
    co_await Says("お前さん\nビビったのか？", 120);
}

// The hair is too short, and he asks his wife whether he may beat this one up. The blow, the
// breaking mirror and the stars follow one another, while the trembling runs beside the first of
// them.
Routine Zubayoushi::OverScene() {
    co_await Seconds(1.0f);
    Sound(SeType::MINUT_SE13_2);
    Look("look_over");
    m_ducks = HIDES / 2;
    StartRoutine(TrembleWithRage());
    co_await Seconds(40 / 60.0f);
    co_await SwingBat();
    DeviceVibration();
    BreakMirror();
    Ref<SpriteRenderer> bang =
        drawZoomImage(m_stage->ui(), "MiniGameEffect/blast_star", {.at = {475, 617}, .order = ACTOR + 1});
    for (int32_t left = 20; left > 0; --left) {
        const auto rest = static_cast<float>(left);
        // Shakes and shrinks to 0.8 halfway through, with the shaking growing weaker. The last
        // step still leaves it slightly off, which is why it is placed once more after the loop.
        PlaceMirror(MIRROR.x, MIRROR.y - 2 * rest * SinDegrees(rest * 36), 1 - 0.2f * SinDegrees(rest * 9));
        bang->transform().SetLocalAngles({0, 0, left % 2 == 0 ? 180.0f : 0.0f});
        co_await NextFrame();
    }
    PlaceMirror(MIRROR.x);
    Remove(bang);
    co_await Seconds(1.0f);
    Sound(SeType::KDON_SE06, 1.0f, 1.5f);
    co_await Says("かあさん、こいつ\nボコボコにして\nええかのう？", 120);
}

// Goes right, back, left and back by 4, one step each. Step 90 falls on the middle, so the head
// ends at its proper place.
Routine Zubayoushi::TrembleWithRage() {
    for (int32_t n = 0; n <= 90; ++n) {
        PlaceHead(HEAD_CUT_X + 4 * SinDegrees(static_cast<float>(n) * 90));
        co_await NextFrame();
    }
}

// He lifts it, draws back, and strikes.
Routine Zubayoushi::SwingBat() {
    constexpr int32_t LIFTED = 25, DRAWN = 50, STRIKES = 53, HITS = 59;
    Ref<SpriteRenderer> bat =
        drawZoomImage(m_stage->ui(), Picture("bat"), {.at = {150, 2300}, .order = ACTOR});
    for (int32_t n = 0; n <= HITS; ++n) {
        const float hit = Share(n, STRIKES, HITS);
        setObjectPos(bat->gameObject(), {150 + 60 * hit, 1250 + 800 * Brake(n, 0, LIFTED)});
        // Upright at 12 degrees, drawn back to 30 between steps 30 and 50, then down to -32 in the
        // six steps of the blow. The barber ducks all the way as soon as the bat is up.
        bat->transform().SetLocalAngles({0, 0, 12 + 18 * Share(n, LIFTED + 5, DRAWN) - 62 * hit});
        if (n == LIFTED) m_ducks = HIDES;
        // Started nine steps before the blow and told so, as 0.15 seconds.
        if (n == DRAWN)
            PlayClimax(SeType::SETTAI_OVER, SeType::CLIMAX_WRECK, static_cast<float>(HITS - DRAWN) / 60.0f);
        co_await NextFrame();
    }
}

void Zubayoushi::BreakMirror() {
    // The cracks hang from the mirror and shake along with it.
    drawZoomImage(*m_mirror, Picture("cracks"), {.pivot = Pivot::BOTTOM, .order = REFLECTION + 3});
    constexpr Vec2 PIECES[][2] = {{{-17, 109}, {-10, 14}}, {{-63, -115}, {-9, -8}}, {{2, -302}, {-7, -19}},
                                  {{257, -284}, {9, 11}},  {{80, -59}, {-8, 9}},    {{119, -66}, {7, 8}},
                                  {{82, -111}, {-8, -12}}, {{104, -126}, {7, -10}}};
    int32_t n = 0;
    for (const auto& [from, speed] : PIECES) {
        // Four pictures serve for eight pieces: the first four at full size, then the same ones
        // again at 0.6.
        const float scale = n < 4 ? 1.0f : 0.6f;
        makeAct<Piece>(m_stage->ui(), "shard")
            ->Init(Picture("shard_" + std::to_string(n++ % 4 + 1)),
                   {.at = Vec3(Vec2{375, 667} + from), .scale = {scale, scale}, .order = ACTOR + 2},
                   {speed, 1.5f, speed.x});
    }
    StartRoutine(HitGlass({118, 400}, 8, 15));
    StartRoutine(HitGlass({655, 250}, 14, 200));
}

// One of them comes at the viewer, and sticks in his screen.
Routine Zubayoushi::HitGlass(Vec2 at, int32_t steps, float angle) {
    const Vec2 from{475, 617};
    Ref<SpriteRenderer> shard = drawZoomImage(m_stage->ui(), Picture("shard_1"), {.order = ACTOR + 3});
    for (int32_t n = 1; n <= steps; ++n) {
        const float way = Share(n, 0, steps);
        setObjectPos(shard->gameObject(), Vec3(from + (at - from) * way));
        shard->transform().SetLocalScale({0.4f + way, 0.4f + way, 1});
        shard->transform().SetLocalAngles({0, 0, angle + 400 * (1 - way)});
        co_await NextFrame();
    }
    Remove(shard);
    Sound(SeType::SETTAI_COP);
    shard = drawZoomImage(m_stage->ui(), Picture("stuck"),
                          {.at = Vec3(at), .angles = {0, 0, angle}, .order = ACTOR + 3});
    for (int32_t n = 0; n < 16; ++n) {  // it quivers
        shard->transform().SetLocalAngles(
            {0, 0, angle + static_cast<float>(16 - n) * 0.6f * SinDegrees(static_cast<float>(n) * 90)});
        co_await NextFrame();
    }
}

// ---------------------------------------------------------------------------------------------------------
// A barber with a steady hand, for tests

std::optional<Vec2> Zubayoushi::Finger() {
    auto* game = GetSceneController<Zubayoushi>();
    if (!game) return {};
    if (!game->m_isPlaying || !game->MeasuresHere() || game->m_step < 60) {
        game->m_secondFinger.Move({});
        return {};
    }
    // First to the right height with open scissors, then shut.
    const float way = CutFor(120, game->wish()) - START;
    // Fingers move 12 units a step from step 70 on. For 30 cm to be cut to 10, the way is 83 and
    // is done after 7 steps.
    const float reach = 12 * static_cast<float>(std::max(game->m_step - 70, 0));
    const float y = Stage::HEIGHT - START - std::clamp(way, -reach, reach);  // fingers count from below
    // The spread of 400 is wide enough to take hold. It shrinks only after another 120 units of
    // reach, so the height has settled before the blades close; at 260 they count as shut, and 150
    // leaves no doubt.
    const float spread = std::clamp(400 - (reach - std::abs(way) - 120), 150.0f, 400.0f);
    game->m_secondFinger.Move(Vec2{560, y - spread / 2});
    return Vec2{560, y + spread / 2};
}

}  // namespace game::zubayoushi

namespace game {
extern constinit const MiniGame ZubayoushiGame{.scene = {"Zubayoushi", MakeMiniGame<zubayoushi::Zubayoushi>},
                                               .finger = &zubayoushi::Zubayoushi::Finger};
}  // namespace game
