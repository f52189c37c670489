/*
 * Plays one seat of the online lobby: an egg that shakes while the seat is empty, cracks open when
 * a player comes and returns when the player leaves. Enter runs CrackEgg, Burst and JumpOut in
 * turn and then lands the figure; Leave slides it out and ends in ShakeEgg. Egg, figure and name
 * hang on three separate roots, so each can be moved without the others. RefleshEgg brings the
 * egg's parts back to rest before each change, and OnEnabled sets the final picture at once from
 * m_isShown.
 */
#include "game/match/lobby/MatchingLobbyEgg.h"

#include <cmath>

#include "engine/base/Numbers.h"
#include "game/core/Chance.h"
#include "game/core/ViewArea.h"
#include "game/sound/SoundManager.h"
#include "game/ui/Kigurumi.h"

namespace game {
namespace {

using Flip = UIBasicSprite::Flip;

constexpr std::string_view ATLAS = "LobbyOnline", ATLAS_LIGHT = "MyEffect";

// By seat.
struct Egg {
    std::string_view sprite, shells;
    Vec3 pos;
    float tilt;
};
// The place is that of the egg's bottom, and shaking is measured from it.
constexpr Egg EGGS[] = {{"zenkoku_egg_1", "egg_a_parts_", {-22, -53}, 4.5f},
                        {"zenkoku_egg_2", "egg_b_parts_", {34, -53}, -9.5f},
                        {"zenkoku_egg_3", "egg_c_parts_", {-28, -102}, 13.5f},
                        {"zenkoku_egg_4", "egg_d_parts_", {32, -104}, -2.0f}};
struct Perch {
    Vec3 pos;
    float tilt;
};
constexpr Perch PERCHES[] = {
    {{-188, 182}, 11.0f}, {{204, 176}, -10.8f}, {{-193, -270}, -6.8f}, {{207, -293}, 9.8f}};
// Both places are measured from the perch, as the root of the name stands there. NameOutPos moves
// the outer one further out on wide views.
struct Name {
    bool isReversed;
    Vec3 in, out;
    float tilt;
};
constexpr Name NAMES[] = {{false, {-78, -83}, {-338, -44}, -7.8f},
                          {true, {61, -105}, {331, -67}, 7.0f},
                          {false, {-74, -125}, {-336, -223}, 21.9f},
                          {true, {57, -135}, {318, -205}, -15.5f}};
// It hangs behind the name, or rises over the head.
struct Title {
    Vec3 pos;
    Pivot pivot;
    Flip flip;
    Vec3 textPos;
    float textTilt;
};
constexpr Title TITLES[] = {{{-58, -134}, Pivot::TOP, Flip::VERTICALLY, {11, -99}, 4.5f},
                            {{58, -158}, Pivot::TOP, Flip::BOTH, {-11, -99}, -4.5f},
                            {{-24, -3}, Pivot::BOTTOM, Flip::NOTHING, {11, 95}, -4.5f},
                            {{24, -3}, Pivot::BOTTOM, Flip::HORIZONTALLY, {-11, 95}, 4.5f}};

// Where each shell sits on the egg, and how it flies off.
struct Shell {
    Pivot pivot;
    Vec3 pos, flight;
    float turn;
};
// The order is that of the numbered pictures: entry 0 belongs to "egg_a_parts_1" and its like.
// ROUNDS points into this table by index.
constexpr Shell SHELLS[] = {
    {Pivot::CENTER, {-5.1f, 53.5f}, {-218, 160}, 0.0f},
    {Pivot::TOP_RIGHT, {8.5f, 54.7f}, {-174, 171}, 360.0f},
    {Pivot::TOP_LEFT, {4.7f, 36.8f}, {207, 70}, -360.0f},
    {Pivot::LEFT, {-1.6f, 44.5f}, {195, 108}, -360.0f},
    {Pivot::BOTTOM_LEFT, {5.5f, 60.2f}, {186, 164}, -360.0f},
    {Pivot::BOTTOM, {-4.0f, 52.0f}, {111, 830}, 0.0f},
    {Pivot::RIGHT, {-4.4f, 47.2f}, {-201, 1}, 360.0f},
};
constexpr Vec3 SHELL_ARC{0, 300};

// Each round is shorter and faster, and some shells come loose after it.
struct Round {
    int32_t shakes;
    float wait;
    std::array<int32_t, 2> loose;  // indexes of SHELLS
};
// The four pairs cover the seven shells 0 to 6; the last pair names 3 twice because the count is
// odd. The waits add up to 0.05 + 0.032 + 0.018 + 0.008 = 0.108 seconds.
constexpr Round ROUNDS[] = {
    {5, 0.01f, {0, 6}}, {4, 0.008f, {1, 5}}, {3, 0.006f, {2, 4}}, {2, 0.004f, {3, 3}}};

constexpr Vec3 LIGHTS[] = {{-25.2f, 66.6f}, {16.2f, 80.4f},  {-2.3f, 93.2f},
                           {30.9f, 68.3f},  {-16.9f, 71.9f}, {12.8f, 69.2f}};
constexpr int32_t LINE_WIDTH = 35, LINE_HEIGHT = 10;
constexpr Vec3 LINE_SHORT{0.1f, 1.0f, 1.0f}, LINE_LONG{3.0f, 1.2f, 1.0f};
constexpr float LINE_TIME = 0.2f, LINE_INTERVAL = 0.05f, LINE_HIDE_TIME = 0.1f;
constexpr float GLOW_TIME = 10.2f, GLOW_SCALE = 3.5f, FLASH_TIME = 0.2f;
constexpr float BURST_TIME = 0.3f;

constexpr float KIGURUMI_SCALE = 0.75f;
constexpr float JUMP_TIME = 0.35f, JUMP_ARC_X = 100.0f, JUMP_ARC_TOP = 300.0f, JUMP_ARC_BOTTOM = 500.0f;
// Both are KIGURUMI_SCALE times a factor and have to change with it: 0.75 times 1.3 and 0.7 when
// squashed, 0.75 times 0.95 and 1.1 when stretched.
constexpr Vec3 SQUASHED{0.975f, 0.525f, 1.0f}, STRETCHED{0.7125f, 0.825f, 1.0f};
// LAND_DELAY is the stretch there and back with its delay: 0.1 + 2 * 0.175 = 0.45. The figure is
// squashed again just when it lands.
constexpr float STRETCH_TIME = 0.175f, STRETCH_DELAY = 0.1f, LAND_DELAY = 0.45f, LAND_TIME = 0.35f;
constexpr float BOB_TIME = 2.4f, BOB_PAUSE = 0.1f;
constexpr Vec3 BOB_HEIGHT{0, 30};

constexpr float SP_NAME_BG_1_SCALE = 0.8f;
constexpr Vec3 NAME_POS{5, -24};
constexpr float NAME_TIME = 0.2f;

constexpr int32_t FIGURE_MARGIN = 420;  // so far outside nothing of a figure is seen
constexpr float LEAVE_TIME = 0.2f, RETURN_TIME = 0.2f, RETURN_WAIT = 0.3f;
constexpr Vec3 FLAT_EGG{1.4f, 0.4f, 1.0f};

constexpr float SHAKE_EGG_DELAY_MIN = 2.0f, SHAKE_EGG_DELAY_MAX = 4.0f;
constexpr float SHAKE_INTERVAL = 0.05f;

Vec3 Turned(float angle) { return {0.0f, 0.0f, angle}; }

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Building

void MatchingLobbyEggsObject::PlayerInfo::Init(int32_t index) {
    // Set before anything else, since CreateEgg and NameOutPos look up their tables with it. It
    // must be 0 to 3; nothing checks it.
    m_index = index;
    const Name& name = NAMES[index];
    const Title& title = TITLES[index];
    CreateEgg();

    m_objRootChikcen = Util::CreateGameObject(&gameObject(), "RootChicken");
    m_objRootChikcen->transform().SetLocalPosition(PERCHES[m_index].pos);
    // Creates the figure and its title, which the next lines adjust. The tilt goes to the figure
    // and not to its root, so the root can jump and bob upright.
    CreateFigure(*m_objRootChikcen, KIGURUMI_SCALE);
    m_kigurumi->transform().SetLocalAngles(Turned(PERCHES[m_index].tilt));
    m_spTwoNameBg->SetFlip(title.flip);
    m_spTwoNameBg->SetPivot(title.pivot);
    m_spTwoNameBg->transform().SetLocalPosition(title.pos);
    m_labelTwoName->transform().SetLocalPosition(title.textPos);
    m_labelTwoName->transform().SetLocalAngles(Turned(title.textTilt));

    // A root of its own keeps the name still while the figure bobs.
    m_objRootName = Util::CreateGameObject(&gameObject(), "RootName");
    m_objRootName->transform().SetLocalPosition(PERCHES[m_index].pos);
    CreateNameBoard(*m_objRootName);
    m_spNameBgBack->transform().SetLocalAngles(Turned(name.tilt));
    m_spNameBgBack->transform().SetLocalScale(Scale(SP_NAME_BG_1_SCALE));
    m_spNameBgBack->transform().SetLocalPosition(NameOutPos());
    m_labelName->transform().SetLocalPosition({name.isReversed ? -NAME_POS.x : NAME_POS.x, NAME_POS.y});
    if (name.isReversed)
        for (const auto& board : {m_spNameBgBack, m_spNameBgFront}) board->SetFlip(Flip::HORIZONTALLY);

    // Each call returns the next free depth, so this reads from the inside out: egg, title, name
    // board, name.
    SetDepthText(SetDepthName(SetDepthTitle(SetDepthEgg(0))));
    // Comes last, because OnEnabled touches nearly everything made above and does nothing until
    // this is set.
    m_flgInit = true;
}

void MatchingLobbyEggsObject::PlayerInfo::CreateEgg() {
    m_objRootEgg = Util::CreateGameObject(&gameObject(), "RootEgg");
    m_spEgg = CommonSprite::Create(*m_objRootEgg, ATLAS, EGGS[m_index].sprite);
    // With the pivot at the bottom, tilting and flattening the egg leave it standing on its spot.
    m_spEgg->SetPivot(Pivot::BOTTOM);
    m_spEgg->transform().SetLocalPosition({});
    for (int32_t i = 0; i < static_cast<int32_t>(std::size(SHELLS)); ++i) {
        CommonSprite* shell = CommonSprite::Create(*m_objRootEgg, ATLAS,
                                                   std::string(EGGS[m_index].shells) + std::to_string(i + 1));
        shell->SetPivot(SHELLS[i].pivot);
        // Shell i of this list is entry i of SHELLS; CrackEgg, Burst and RefleshParts rely on it.
        m_spEggParts.push_back(shell);
    }
    const auto height = static_cast<float>(m_spEgg->height());
    for (float part : {0.25f, 0.5f, 0.75f})
        m_eggEffectAlls.push_back(
            CommonSprite::Create(*m_objRootEgg, ATLAS_LIGHT, "bowan_s", {0.0f, height * part}));

    for (Vec3 pos : LIGHTS) {
        EggOpenEffectLine line;
        line.root = Util::CreateGameObject(m_objRootEgg.get(), "Light");
        // The direction from the middle of the egg to the light, in degrees. The strips reach to
        // the left of their right-hand pivot, so half a turn is taken off to point them outward.
        // With an egg 100 high, the light at (16.2, 80.4) lies at about 62 degrees and its root is
        // turned to -118.
        const float outward = std::atan2(pos.y - height * 0.5f, pos.x) * 180.0f / PI;
        line.root->transform().SetLocalPosition(pos);
        line.root->transform().SetLocalAngles(Turned(outward - 180.0f));
        // The two strips start 1 above and 1 below the middle and are turned a degree apart from
        // it, so that they spread towards their outer ends.
        auto strip = [&](float side) {
            CommonSprite* one = CommonSprite::Create(*line.root, ATLAS_LIGHT, "eye_light");
            one->SetImageSize(LINE_WIDTH, LINE_HEIGHT);
            one->SetPivot(Pivot::RIGHT);
            one->transform().SetLocalPosition({0.0f, side});
            one->transform().SetLocalAngles(Turned(-side));
            return one;
        };
        line.m_spLine1 = strip(1.0f);
        line.m_spLine2 = strip(-1.0f);
        line.m_spLine2->SetFlip(Flip::VERTICALLY);
        line.m_spCircle = CommonSprite::Create(*line.root, ATLAS_LIGHT, "bowan_s");
        m_eggEffectLines.push_back(line);
    }
    // Gives the new parts their places and hides shells and lights; it needs all of them to exist.
    RefleshEgg();
}

Order MatchingLobbyEggsObject::PlayerInfo::SetDepthEgg(Order depth) {
    depth = SetDepths(depth, m_spEgg, m_spEggParts, m_eggEffectAlls);
    for (const auto& line : m_eggEffectLines)
        depth = SetDepths(depth, line.m_spLine1, line.m_spLine2, line.m_spCircle);
    return depth;
}
Order MatchingLobbyEggsObject::PlayerInfo::SetDepthTitle(Order depth) {
    return SetDepths(depth, m_spTwoNameBg, m_labelTwoName);
}
Order MatchingLobbyEggsObject::PlayerInfo::SetDepthName(Order depth) {
    return SetDepths(depth, m_spNameBgBack, m_spNameBgFront);
}
Order MatchingLobbyEggsObject::PlayerInfo::SetDepthText(Order depth) { return m_labelName->SetDepth(depth); }

Vec3 MatchingLobbyEggsObject::PlayerInfo::NameOutPos() const {
    const Name& name = NAMES[m_index];
    // Half of the width beyond 750, so that the board starts outside on wide views too. At 850 the
    // first seat gets -338 - 50 = -388 and the second 331 + 50 = 381.
    const auto wider = static_cast<float>((ViewArea::ViewWidth() - 750) / 2);
    return name.out + Vec3{name.isReversed ? wider : -wider, 0.0f};
}

// ---------------------------------------------------------------------------------------------------------
// An egg that waits

// What was under way when the seats were hidden has ended for good.
void MatchingLobbyEggsObject::PlayerInfo::OnEnabled() {
    if (!m_flgInit) return;
    RefleshEgg();
    m_spEgg->SetAlpha(m_isShown ? 0.0f : 1.0f);
    // Tweens left on these would go on to overwrite the values set below. The egg's own were
    // cleared by RefleshEgg.
    for (GameObject* moved :
         {m_objRootChikcen.get(), &m_kigurumi->gameObject(), &m_spNameBgBack->gameObject()})
        Util::ClearMyTween(moved);
    m_kigurumi->transform().SetLocalScale(Scale(KIGURUMI_SCALE));
    m_kigurumi->gameObject().SetActive(m_isShown);
    m_spNameBgBack->transform().SetLocalPosition(m_isShown ? NAMES[m_index].in : NameOutPos());
    m_objRootName->SetActive(m_isShown);
    if (m_isShown) {
        // Bob swings from where the root is now, so it must be back on its perch first.
        m_objRootChikcen->transform().SetLocalPosition(PERCHES[m_index].pos);
        m_objRootChikcen->transform().SetLocalScale(Scale(1.0f));
        Bob();
        ShowTitle();
    } else {
        // A random start keeps the eggs of several empty seats from shaking in step.
        m_routine = StartRoutine(ShakeEgg(Chance().Float(0.1f, 1.0f)));
    }
}

Routine MatchingLobbyEggsObject::PlayerInfo::ShakeEgg(float delay) {
    const Vec3 pos = EGGS[m_index].pos;
    // Has no end of its own: it runs until its routine is stopped. Left running during CrackEgg,
    // it would move the same root.
    while (true) {
        if (delay > 0.0f) co_await Seconds(delay);
        for (int32_t left = Chance().Int(4, 6); left > 0; --left) {
            // Each step is measured from the resting place, not from the last step, so the egg
            // cannot wander off.
            m_objRootEgg->transform().SetLocalPosition(pos +
                                                       Vec3{static_cast<float>(Chance().Int(-5, 5)), 0.0f});
            co_await Seconds(SHAKE_INTERVAL);
        }
        m_objRootEgg->transform().SetLocalPosition(pos);
        delay = Chance().Float(SHAKE_EGG_DELAY_MIN, SHAKE_EGG_DELAY_MAX);
    }
}

// Leaves the alpha of m_spEgg to the caller: Enter shows the egg at once, Leave fades it in and
// OnEnabled goes by m_isShown.
void MatchingLobbyEggsObject::PlayerInfo::RefleshEgg() {
    Util::ClearMyTween(m_objRootEgg.get());
    m_objRootEgg->transform().SetLocalPosition(EGGS[m_index].pos);
    m_objRootEgg->transform().SetLocalAngles(Turned(EGGS[m_index].tilt));
    m_objRootEgg->transform().SetLocalScale(Scale(1.0f));
    m_spEgg->ClearMyTween();
    for (const EggOpenEffectLine& line : m_eggEffectLines) line.Reflesh();
    for (const auto& glow : m_eggEffectAlls) {
        glow->ClearMyTween();
        glow->SetAlpha(0.0f);
        glow->transform().SetLocalScale(Scale(1.0f));
    }
    RefleshParts();
}

// Stands apart from RefleshEgg because Enter needs it alone, to bring the flown shells home after
// the landing.
void MatchingLobbyEggsObject::PlayerInfo::RefleshParts() {
    for (size_t i = 0; i < m_spEggParts.size(); ++i) {
        CommonSprite& shell = *m_spEggParts[i];
        shell.ClearMyTween();
        shell.SetAlpha(0.0f);
        shell.transform().SetLocalPosition(SHELLS[i].pos);
        shell.transform().SetLocalAngles({});
        shell.transform().SetLocalScale(Scale(1.0f));
    }
}

// ---------------------------------------------------------------------------------------------------------
// A player comes

Routine MatchingLobbyEggsObject::PlayerInfo::Enter() {
    RefleshEgg();
    m_spEgg->SetAlpha(1.0f);
    m_spNameBgBack->ClearMyTween();
    // The board is switched on while still outside; JumpOut slides it in.
    m_spNameBgBack->transform().SetLocalPosition(NameOutPos());
    m_objRootName->SetActive(true);
    co_await CrackEgg();
    Burst();
    JumpOut();
    co_await Seconds(LAND_DELAY);

    Sound(SeType::GIRI2_KOKE);
    GameObject* figure = &m_kigurumi->gameObject();
    // The landing takes over the figure's scale from the stretch of JumpOut.
    Util::ClearMyTween(figure);
    MyTween::Add(figure, LAND_TIME)->Scale(Scale(KIGURUMI_SCALE), &MyTween::EaseBackOut);
    co_await Seconds(LAND_TIME);
    // The shells have long finished flying by now: BURST_TIME is 0.3, and 0.45 + 0.35 seconds have
    // gone by since Burst.
    RefleshParts();
    ShowTitle();
}

Routine MatchingLobbyEggsObject::PlayerInfo::CrackEgg() {
    const Vec3 pos = EGGS[m_index].pos;
    for (const Round& round : ROUNDS) {
        for (int32_t i = 0; i < round.shakes; ++i) {
            const auto far = static_cast<float>(Chance().Int(5, 10));
            // Swings to the right on even steps and to the left on odd ones, 5 to 10 wide, with a
            // slight jitter in height.
            m_objRootEgg->transform().SetLocalPosition(
                pos + Vec3{i % 2 == 0 ? far : -far, static_cast<float>(Chance().Int(-1, 1))});
            co_await Seconds(round.wait);
        }
        Sound(SeType::CHOCO_PORI);
        for (int32_t shell : round.loose) m_spEggParts[static_cast<size_t>(shell)]->SetAlpha(1.0f);
    }
    Sound(SeType::BRAKE_EGG_1);
    for (const auto& glow : m_eggEffectAlls)
        MyTween::Add(&glow->gameObject(), GLOW_TIME)->FadeUIWidget(0.0f, 1.0f)->Scale(Scale(GLOW_SCALE));
    for (size_t i = 0; i < m_eggEffectLines.size(); ++i) {
        m_eggEffectLines[i].Show();
        // Also waits after the last light, so the six take 0.3 seconds and the burst follows them.
        co_await Seconds(LINE_INTERVAL);
    }
}

void MatchingLobbyEggsObject::PlayerInfo::Burst() {
    // The shells lie over the egg and are visible since the last round, so they take its place
    // without a gap.
    m_spEgg->SetAlpha(0.0f);
    for (size_t i = 0; i < m_spEggParts.size(); ++i) {
        const Shell& shell = SHELLS[i];
        // Flies to the shell's flight point along a curve pulled 300 higher. The first shell ends
        // at (-218, 160) and is drawn towards (-218, 460).
        MyTween::MoveBezier(&m_spEggParts[i]->gameObject(), shell.flight, shell.flight + SHELL_ARC,
                            BURST_TIME)
            ->Rotate(shell.turn)
            ->Scale(Scale(0.5f))
            ->FadeUIWidget(0.0f);
    }
    for (const EggOpenEffectLine& line : m_eggEffectLines) line.Hide(LINE_HIDE_TIME);
    for (const auto& glow : m_eggEffectAlls) {
        // The glow from CrackEgg is still far from this size, so the flash sets it at once and
        // then shrinks it to nothing.
        glow->transform().SetLocalScale(Scale(GLOW_SCALE));
        MyTween::Add(&glow->gameObject(), FLASH_TIME)->FadeUIWidget(1.0f, 0.0f)->Scale({});
    }
}

void MatchingLobbyEggsObject::PlayerInfo::JumpOut() {
    m_objRootChikcen->transform().SetLocalPosition(EGGS[m_index].pos);
    m_objRootChikcen->transform().SetLocalScale(Scale(0.1f));
    // The point that bends the jump: on the perch's side, and lifted more for the lower seats,
    // whose perches lie below their eggs. The first seat gets (-100, 182 + 300 = 482), the third
    // (-100, -270 + 500 = 230).
    const Vec3 arc{PERCHES[m_index].pos.x > 0.0f ? JUMP_ARC_X : -JUMP_ARC_X,
                   PERCHES[m_index].pos.y + (PERCHES[m_index].pos.y > 0.0f ? JUMP_ARC_TOP : JUMP_ARC_BOTTOM)};
    MyTween* jump = MyTween::Add(m_objRootChikcen.get(), JUMP_TIME);
    jump->MoveBezier(PERCHES[m_index].pos, arc, &MyTween::EaseExpoOut)
        ->Scale(Scale(1.0f), &MyTween::EaseQuadOut);
    // Bobbing moves the same root as the jump, so it must wait until the jump is over.
    jump->OnFinish = Bind(this, &PlayerInfo::Bob);

    GameObject* figure = &m_kigurumi->gameObject();
    figure->SetActive(true);
    // Squash and stretch act on the figure while the jump enlarges its root from 0.1 to 1; the two
    // scales multiply.
    figure->transform().SetLocalScale(SQUASHED);
    MyTween::Add(figure, STRETCH_TIME, STRETCH_DELAY, MyTween::Loop::PING_PONG_ONCE)
        ->Scale(STRETCHED, &MyTween::EaseSineInOut);
    MyTween::Add(&m_spNameBgBack->gameObject(), NAME_TIME, NAME_TIME)
        ->Move(NAMES[m_index].in, &MyTween::EaseBackOut);
    Sound(SeType::BRAKE_EGG_2);
    Sound(SeType::DENSHA_JUMP);
}

void MatchingLobbyEggsObject::PlayerInfo::Bob() {
    MyTween* bob = MyTween::Add(m_objRootChikcen.get(), BOB_TIME, 0.0f, MyTween::Loop::PING_PONG_LOOP);
    // Swings between the place where it starts and 30 above the perch. Both callers have the root
    // on the perch by then.
    bob->Move(PERCHES[m_index].pos + BOB_HEIGHT, &MyTween::EaseSineInOut);
    bob->SetPingPongDelay(BOB_PAUSE);
}

// ---------------------------------------------------------------------------------------------------------
// A player leaves

Routine MatchingLobbyEggsObject::PlayerInfo::Leave() {
    HideTitle();
    // The egg is put in order while still invisible; it comes back only after the figure has gone.
    RefleshEgg();
    const auto outside = static_cast<float>((ViewArea::ViewWidth() + FIGURE_MARGIN) / 2);
    Util::ClearMyTween(&m_kigurumi->gameObject());
    // A player can leave in the middle of a landing, so the figure may still be squashed.
    m_kigurumi->transform().SetLocalScale(Scale(KIGURUMI_SCALE));
    // Ends the bobbing, or a jump with its call to Bob, before the root slides away.
    Util::ClearMyTween(m_objRootChikcen.get());
    // Leaves at its own height, to the nearer side. A view 750 wide gives (750 + 420) / 2 = 585,
    // which is 210 beyond the edge.
    MyTween::Move(m_objRootChikcen.get(),
                  {PERCHES[m_index].pos.x > 0.0f ? outside : -outside, PERCHES[m_index].pos.y}, LEAVE_TIME);
    m_spNameBgBack->ClearMyTween();
    MyTween::Move(&m_spNameBgBack->gameObject(), NameOutPos(), LEAVE_TIME);
    co_await Seconds(LEAVE_TIME);

    // Waits for the slide to end; sooner, figure and name would vanish in full view.
    TakeOff();
    m_objRootName->SetActive(false);
    m_spEgg->Fade(0.0f, 1.0f, RETURN_TIME);
    m_objRootEgg->transform().SetLocalScale(FLAT_EGG);
    MyTween::Add(m_objRootEgg.get(), RETURN_TIME)->Scale(Scale(1.0f), &MyTween::EaseBackOut);
    // Longer than RETURN_TIME, so the egg has its full height before it starts to shake.
    co_await Seconds(RETURN_WAIT);
    // Keeps this routine going as the idle one of the empty seat; it does not come back from here.
    co_await ShakeEgg(0.0f);
}

// ---------------------------------------------------------------------------------------------------------
// Light

void MatchingLobbyEggsObject::PlayerInfo::EggOpenEffectLine::Reflesh() const {
    for (const auto& sprite : {m_spCircle, m_spLine1, m_spLine2}) {
        sprite->ClearMyTween();
        sprite->SetAlpha(0.0f);
    }
    for (const auto& strip : {m_spLine1, m_spLine2}) strip->transform().SetLocalScale(LINE_SHORT);
}

void MatchingLobbyEggsObject::PlayerInfo::EggOpenEffectLine::Show() const {
    // Starts the fades from clear and the strips from short, even if the light was on before.
    Reflesh();
    m_spCircle->Fade(1.0f, LINE_TIME);
    // Grows from a tenth to three times its width of 35, so from 3.5 to 105. The right-hand pivot
    // holds the inner end in place.
    m_spLine1->Fade(1.0f, LINE_TIME)->Scale(LINE_LONG);
    m_spLine2->Fade(0.9f, LINE_TIME)->Scale(LINE_LONG);
}

void MatchingLobbyEggsObject::PlayerInfo::EggOpenEffectLine::Hide(float time) const {
    // The strips keep their length while they fade; Reflesh shortens them before the next use.
    for (const auto& sprite : {m_spCircle, m_spLine1, m_spLine2}) sprite->Fade(0.0f, time);
}

}  // namespace game
