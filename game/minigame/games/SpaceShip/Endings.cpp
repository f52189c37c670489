// What comes after the finger is up: the captain's order, the beam, and what is left of whom.
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/draw/Material.h"
#include "engine/figure/Animator.h"
#include "game/minigame/games/SpaceShip/SpaceShip.h"
#include "game/minigame/legacy/Draw.h"
#include "game/minigame/legacy/Motion.h"
#include "game/minigame/legacy/Stage.h"

namespace game::spaceship {
namespace {

// AWAY lies above the beam, the melting and the blasts, so the enemy's sky covers the old scene,
// yet below the captain and the stamp. The stamp must also stay above WHITE to be seen in the
// endings that fade out.
constexpr Order BEAM = 34, MELT = 37, BLAST = 45, AWAY = 60, CAPTAIN = 90, WHITE = 120, STAMP = 125,
                BALLOON = 150;
constexpr Vec2 MUZZLE{495, 457};
constexpr float CAPTAIN_X = 175, CAPTAIN_Y = 1157, CAPTAIN_AWAY = -625;
constexpr float FEARED = 40;    // percent, by the comet
// Fits 30 steps: 0.889 * 30 * 30 is about 800, the distance from CAPTAIN_AWAY to CAPTAIN_X. Ten
// steps need 8 for the same way.
constexpr float BEND = 0.889f;  // of the captain's way in

// Takes null, so a line can be spoken without its figure on the stage.
void SetAct(GameObject* figure, int32_t act) {
    if (figure) figure->GetComponent<Animator>()->SetInteger("act", act);
}

}  // namespace

// Calls each with 1 up to steps, one call a frame, so a curve ends on its exact last value. An
// empty function just waits. It is taken by value because it must outlive the caller's expression
// while the routine sleeps.
Routine SpaceShip::Pass(int32_t steps, std::function<void(int32_t)> each) {
    for (int32_t n = 1; n <= steps; ++n) {
        if (each) each(n);
        co_await NextFrame();
    }
}

// The Says methods return at once; whoever needs the words finished awaits this.
Routine SpaceShip::Silence() {
    co_await Until([this] { return !m_fuki.IsOpen(0); });
}

// Replaces a captain who is still there. The distance left is bend times the square of the steps
// left, so he rushes in and brakes: with 30 steps and BEND he is 200 short of his place at half
// time.
Routine SpaceShip::CaptainComes(int32_t steps, float bend) {
    if (m_captain) m_captain->Destroy();
    m_captain = makeModel(m_stage->game(), "SpaceShip/captain",
                          {.at = {CAPTAIN_AWAY, CAPTAIN_Y}, .scale = {1.2f, 1.2f}, .order = CAPTAIN});
    co_await Pass(steps, [=, this](int32_t n) {
        const auto rest = static_cast<float>(steps - n);
        setObjectPos(*m_captain, {CAPTAIN_X - bend * rest * rest, CAPTAIN_Y});
    });
}

// The same curve backwards, gathering speed. It needs a captain on the stage and destroys him at
// the end, so he must come anew before he can act again.
Routine SpaceShip::CaptainGoes(int32_t steps, float bend) {
    co_await Pass(steps, [=, this](int32_t n) {
        const auto gone = static_cast<float>(n);
        setObjectPos(*m_captain, {CAPTAIN_X - bend * gone * gone, CAPTAIN_Y});
    });
    m_captain->Destroy();
}

// Opens the balloon and changes the pose in the same step, without waiting. Call it after
// CaptainComes, or the pose is skipped.
void SpaceShip::CaptainSays(std::string words, int32_t act, int32_t steps, int32_t size, bool shouts) {
    m_fuki.migAllFuki(m_stage->ui(), std::move(words),
                      {.at = {555, 1157},
                       .frame = shouts ? BalloonFrame::TOGE : BalloonFrame::MARU,
                       .steps = steps,
                       .scale = 1.1f,
                       .size = size,
                       .isTyped = true,
                       .isFlipped = true,
                       .voice = BalloonVoice::BEAR,
                       .order = BALLOON});
    SetAct(m_captain.get(), act);
}

void SpaceShip::PilotComes() {
    m_pilot = BearStrip::cutinZovuve(
        m_stage->ui(),
        {.figure = "pilot_dirovu", .at = {190, 60}, .isAbove = true, .isLeft = true, .isCut = true});
}

void SpaceShip::PilotSays(std::string words, int32_t steps, int32_t act) {
    m_fuki.migAllFuki(m_stage->ui(), std::move(words),
                      {.at = {555, 417},
                       .steps = steps,
                       .scale = 1.1f,
                       .size = 42,
                       .isTyped = true,
                       .isFlipped = true,
                       .voice = BalloonVoice::ZUZU,
                       .order = BALLOON});
    SetAct(m_pilot ? m_pilot->Bear() : nullptr, act);
}

// Only effect and sound: the callers remove what blew up some steps later, when the blast already
// covers it.
void SpaceShip::Explode(Vec2 at, float scale, Order order) {
    makeModel(m_stage->game(), "SpaceShip/explosion", {.at = at, .scale = {scale, scale}, .order = order});
    PlayClimax(SeType::ACHIRA_BOMB_3, SeType::CLIMAX_BLAST);
}

// Right of where the verdict's mascot stands.
void SpaceShip::Stamp(bool hasSucceeded) {
    // Success makes no sound here.
    if (!hasSucceeded) Sound(SeType::MINUT_RES_BAD);
    drawZoomImage(m_stage->game(), hasSucceeded ? "AtlasSpaceShip/stamp_good" : "AtlasSpaceShip/stamp_bad",
                  {.at = {608, 1137}, .order = STAMP});
}

Routine SpaceShip::White() {
    // The white sheet is left lying at full strength, so the stage below stays hidden for the rest
    // of the ending.
    Ref<SpriteRenderer> white = makeShadow(m_stage->game(), {1, 1, 1, 0}, WHITE);
    co_await Pass(120, [=](int32_t n) { white->SetColor({1, 1, 1, static_cast<float>(n) / 120}); });
    // Somebody has slept through it all.
    Ref<GameObject> cat = &drawZoomImage(m_stage->game(), "AtlasSpaceShip/cat",
                                         {.at = {375, 617}, .scale = {0, 0}, .order = WHITE + 1})
                               ->gameObject();
    co_await Pass(20, [=](int32_t n) {
        const auto rest = static_cast<float>(20 - n) / 20;
        // Pops up fast and settles: 0.465 after 10 steps, 0.62 after 20.
        const float scale = 0.62f * (1 - rest * rest);
        cat->transform().SetLocalScale({scale, scale, 1});
    });
}

// ---------------------------------------------------------------------------------------------------------

Routine SpaceShip::Fire() {
    m_catLeaves = true;
    StopSeControll(SeType::ZUZUTO_CHARGE, 0.2f);
    // The grade is taken once, before the plates go, and decides everything below. OVER never
    // fires: the ship itself blows up. Other grades share the captain's order and the beam, and
    // part only at the switch.
    const Score score = Grade();
    HidePlates(0.0f, false);
    if (score.inEva == Eva::OVER) {
        LeaveMusicFor(SeType::TOKAKE_SE06, 0.5f, 0.35f);
        RemoveDistance();
        co_await Overcharged();
    } else {
        Sound(SeType::GPIN_SE04);
        co_await Pass(50);  // one sees how much it was
        co_await CaptainComes(9, 8);
        Sound(SeType::ZUZUTO_SE03);
        co_await Pass(10);
        SetAct(m_captain.get(), 1);
        co_await Pass(20);
        CaptainSays("撃てえい！", 1, 60, 60, true);
        co_await Silence();
        // Raised before the captain leaves, so ten steps pass until the console is removed.
        m_isDropping = true;
        co_await CaptainGoes(10, 8);

        HushCannon();
        RemoveConsole();
        RemoveDistance();
        LeaveMusicFor(SeType::TOKAKE_SE06, 0.5f, 0.35f);
        m_isDrifting = false;
        m_isHit = true;
        m_beam = &drawZoomImage(m_stage->game(), "AtlasSpaceShip/beam", {.at = MUZZLE, .order = BEAM})
                      ->gameObject();
        m_melt = makeModel(m_stage->game(), "SpaceShip/melt", {.order = MELT});
        if (m_charge >= FEARED)  // it grins at a thread
            swapSRSprite(*m_comet->GetComponent<SpriteRenderer>(), "AtlasSpaceShip/comet_hit");
        m_shake = 16;
        Sound(SeType::ZUZUTO_SE04);
        // Starts fully white to cover the change to beam, melting and the new comet face, then
        // fades within 14 steps and is removed.
        Ref<SpriteRenderer> flash = makeShadow(m_stage->game(), {1, 1, 1, 1}, WHITE);
        co_await Pass(14, [=](int32_t n) { flash->SetColor({1, 1, 1, 0.9f * Brake(n, 0, 14)}); });
        flash->gameObject().Destroy();
        co_await Pass(75);
        // Anything but CRAZY and NICE, a weak shot included, splits the comet in two.
        switch (score.inEva) {
            case Eva::CRAZY: co_await Destroyed(); break;
            case Eva::NICE: co_await Crumbled(); break;
            default: co_await Split();
        }
    }
    // Every branch comes back here, so the endings called above must not close the game
    // themselves.
    StopSe(true);
    closeGame();
}

Routine SpaceShip::Destroyed() {
    // The comet stays 40 more steps under the blast before it is taken away.
    Explode(Comet() + Vec2{100, 80}, 2.4f, BLAST);
    DeviceVibration();
    co_await Pass(40);
    m_comet->Destroy();
    HushCannon();
    RabbitsLook("happy");
    swapSRSprite(*m_earth->GetComponent<SpriteRenderer>(), "AtlasSpaceShip/earth_happy");
    co_await Pass(40);
    Sound(SeType::ZUZUTO_SE05);
    for (const Vec2 at : {Vec2{150, 420}, Vec2{420, 250}, Vec2{230, 640}}) {
        makeModel(m_stage->game(), "Legacy/firework", {.at = at, .scale = {2, 2}, .order = BLAST});
        Sound(SeType::ZUJULI_HANABI1);
        co_await Pass(20);
    }
    co_await CaptainComes(30, BEND);
    co_await Pass(30);
    CaptainSays("彗星の迎撃に\n成功！^NPこれより本艦は\n敵の本拠地に\n向かう！", 2, 80);
    co_await Pass(80);
    // Shouts run as actors of their own, so the captain goes on talking while the words grow.
    makeAct<Shout>(m_stage->game(), "shout")->Init("AtlasSpaceShip/shout_3", {400, 230}, 8, 1);
    co_await Pass(40);
    Sound(SeType::GIRI2_CRAZY_APPLAUSE_1);
    co_await Silence();
    CaptainSays("ズズト\n発進！", 1, 80, 60, true);
    co_await Depart();
    co_await Pass(60);
    Stamp(true);
    co_await Pass(30);
}

Routine SpaceShip::Depart() {
    // The actor lights the engine while the captain still speaks; the ship itself moves only from
    // its 160th step.
    Ref<Departure> way = makeAct<Departure>(m_stage->game(), "departure");
    way->Init(*m_ship);
    co_await Silence();
    co_await Pass(20);
    co_await CaptainGoes(30, BEND);
    // A vanished actor also ends the wait, or the routine would hang here.
    co_await Until([way] { return !way || way->IsFar(); });
    Sound(SeType::ZUZUTO_SE07);
    co_await Headquarters();
}

// Another sky slides in, and somebody there who has slept until now.
Routine SpaceShip::Headquarters() {
    constexpr float WIDTH = 2048;
    Ref<GameObject> sky = makeGameObject(m_stage->game(), "headquarters");
    drawFlatPanel(*sky, "AtlasSpaceShip/stars",
                  {.size = {WIDTH, 2560}, .color = Color::Rgb(0xFF9FC0), .order = AWAY});
    // A dark strip on the sky's left edge, the side that comes in first, to set it off from the
    // old scene.
    drawZoomMono(*sky,
                 {.at = {-WIDTH / 2, 0}, .size = {16, 2560}, .color = Color::Rgb(0x2B1740), .order = AWAY});
    drawZoomImage(*sky, "AtlasSpaceShip/enemy", {.at = {-20, -40}, .order = AWAY + 1});
    Ref<SpriteRenderer> eyes =
        drawZoomImage(*sky, "AtlasSpaceShip/enemy_asleep", {.at = {-18, 10}, .order = AWAY + 2});
    drawZoomImage(*sky, "AtlasSpaceShip/enemy_name",
                  {.at = {0, -500}, .angles = {0, 0, 4}, .order = AWAY + 2});
    Ref<GameObject> ship =
        &drawZoomImage(*sky, "AtlasSpaceShip/ship", {.scale = {0.8f, 0.8f}, .order = AWAY + 4})->gameObject();
    // Hung on the ship, like the pilot, and so carried along; the ship in turn hangs on the sky.
    drawZoomImage(*ship, "AtlasSpaceShip/flame", {.at = {140, 20}, .scale = {0.7f, 0.6f}, .order = AWAY + 3});
    ShowPilot(*ship, AWAY + 5);
    constexpr int32_t SLIDES = 20, ARRIVES = 50, WAKES = 58;
    co_await Pass(WAKES, [=](int32_t n) {
        // The sky slides from x 1935 to 375 in 20 steps. The ship sets out at step 10, still
        // during the slide, and stops at 50 with -150 inside the sky, which is 225 on the stage.
        // Eight steps later the enemy wakes.
        setObjectPos(*sky, {375 + 1560 * Brake(n, 0, SLIDES), 667});
        setObjectPos(*ship, {-150 + 900 * Brake(n, SLIDES / 2, ARRIVES),
                             380 + 10 * std::sin(static_cast<float>(n) * 0.3f)});
    });
    swapSRSprite(*eyes, "AtlasSpaceShip/enemy_awake");
    Sound(SeType::MINUT_CAT_1);
    m_shake = 10;
}

Routine SpaceShip::Crumbled() {
    Explode(Comet() + Vec2{100, 130}, 2, BLAST);
    co_await Pass(30);
    // The pieces take their start from the comet's place, so they are made before it is destroyed.
    // They fall by themselves and report through m_hits.
    for (int32_t i = 0; i < 12; ++i)
        makeAct<Fragment>(m_stage->game(), "fragment")->Init(i, Comet(), &m_hits);
    m_comet->Destroy();
    HushCannon();
    RabbitsLook("scared");
    co_await Pass(10);
    PilotComes();
    co_await Pass(20);
    PilotSays("彗星を\n破壊しきれて\nいません！^NP破片が大量に\n残っています！", 30);
    co_await Silence();
    m_pilot->Close();
    // Four of twelve are enough, so the captain enters while others still fall. These are near
    // ones: the slowest needs about 340 steps with its wait, the quickest far one at least 375.
    co_await Until([this] { return m_hits >= 4; });
    co_await CaptainComes(30, BEND);
    co_await Pass(20);
    CaptainSays("多少の被害は\n出たが、\n地球は救われた。^NP救われたん\nだってば。", 2, 80);
    co_await Silence();
    SetAct(m_captain.get(), 0);
    co_await Pass(20);
    Stamp(false);
    co_await Pass(30);
}

Routine SpaceShip::Split() {
    // Two halves with four hits each; the loop below ends at the same number.
    m_damageFull = 8;
    Explode(Comet() + Vec2{200, 130}, CometScale() * 1.3f, BLAST);
    co_await Pass(10);
    std::array<Ref<Half>, 2> halves;
    for (int32_t i = 0; i < 2; ++i) {
        halves[static_cast<size_t>(i)] = makeAct<Half>(m_stage->game(), "half");
        halves[static_cast<size_t>(i)]->Init(i, Comet(), CometScale(), &m_hits);
    }
    m_comet->Destroy();
    RabbitsLook("scared");
    co_await Pass(30);
    HushCannon();
    co_await Pass(100);
    PilotComes();
    co_await Pass(20);
    PilotSays("彗星の\n完全破壊に\n失敗しました！^NP……地球に\n引きよせられて\nいます！", 30);
    bool wasOpen = true;
    int32_t since = 0;  // steps of alarm
    // Polls every frame instead of using Until, because three things run side by side: the pilot's
    // exit, the alarm and the impacts.
    while (m_hits < 8) {
        if (wasOpen && !m_fuki.IsOpen(0)) {
            m_pilot->Close();
            wasOpen = false;
        }
        // The count starts at 0 once her balloon has closed, so the alarm sounds at once and then
        // every 75 steps.
        if (!wasOpen && since++ % 75 == 0) Sound(SeType::ZUZUTO_SE13);
        for (const Ref<Half>& half : halves)
            if (half && half->HasHit()) {
                m_shake = 20;
                Sound(SeType::ACHIRA_BOMB_3);
                DeviceVibration();
            }
        co_await NextFrame();
    }
    co_await Pass(30);
    // The second shout waits 60 steps, by which time the captain has come in.
    makeAct<Shout>(m_stage->game(), "shout")->Init("AtlasSpaceShip/shout_1", {500, 190}, 12, 1);
    makeAct<Shout>(m_stage->game(), "shout")->Init("AtlasSpaceShip/shout_2", {300, 720}, -10, 60);
    Sound(SeType::ZUZUTO_SE10);
    co_await Pass(10);
    co_await CaptainComes(30, BEND);
    SetAct(m_captain.get(), 3);
    co_await Pass(20);
    CaptainSays("やべ！", 3, 80, 80);
    co_await Silence();
    co_await Pass(30);
    Stamp(false);
    co_await Pass(30);
}

Routine SpaceShip::Overcharged() {
    StopSe(true);
    PilotComes();
    co_await Pass(20);
    PilotSays("レーザー砲の\n充填が臨界を\n突破しました！^NPもう船がもち", 1);
    co_await Pass(20);
    auto* ship = m_ship->GetComponent<SpriteRenderer>();
    // Lasts at least 60 steps and then until the balloon closes. First the ship reddens, green and
    // blue falling to 0.25; after that it throbs.
    for (int32_t n = 1; n <= 60 || m_fuki.IsOpen(0); ++n) {
        const float hot = static_cast<float>(std::min(n, 60)) / 80;
        ship->SetColor({1, 1 - hot, 1 - hot});
        if (n > 60) {
            const auto more = static_cast<float>(n - 60);
            // One throb takes 8 steps and swings by 0.05, on top of a slow swelling: at n 140 the
            // ship is 0.2 larger.
            const float scale = 1 + std::sin(more * PI / 4) / 20 + more / 400;
            m_ship->transform().SetLocalScale({scale, scale, 1});
        }
        if (n == 140) Sound(SeType::GATTAI_SE09);
        co_await NextFrame();
    }
    m_pilot->gameObject().Destroy();  // in the middle of her sentence
    RemoveConsole();
    RabbitsLook("scared");
    Explode({575, 567}, 2.2f, BLAST);
    DeviceVibration();
    m_shake = 20;
    co_await Pass(40);
    HushCannon();
    // Only now, since the loop above used a plain pointer to the ship's renderer.
    m_ship->Destroy();
    co_await Pass(20);
    _PlaySe(SeType::ZUZUTO_SE13, 0, 1.0f, 1.0f);
    co_await White();
    co_await Pass(40);
    Stamp(false);
    co_await Pass(60);
}

Routine SpaceShip::TooLate() {
    // The result is not used, as this ending is the same for any grade. Like Fire, the routine
    // clears the controls first and closes the game itself at the end.
    Grade();
    // Either may already be gone, hence the tests.
    if (m_hint) m_hint->Destroy();
    if (m_mark) m_mark->Destroy();
    RemoveDistance();
    LeaveMusicFor(SeType::TOKAKE_SE06, 0.5f, 0.35f);
    StopSe(true);
    StopSeControll(SeType::ZUZUTO_CHARGE, 0.2f);
    HidePlates(0.0f, false);
    m_catLeaves = true;
    PilotComes();
    co_await Pass(17);
    PilotSays("もう迎撃が\nまにあいません！", 80);
    Sound(SeType::ZUZUTO_SE13);
    co_await Pass(152);
    co_await Silence();
    m_pilot->Close();
    Sound(SeType::ZUZUTO_SE13);
    // Raised 20 steps before RemoveConsole, in the same order as in Fire.
    m_isDropping = true;
    RabbitsLook("scared");
    co_await Pass(20);
    RemoveConsole();
    DeviceVibration();
    co_await CaptainComes(30, BEND);
    CaptainSays("いや、そこは\n撃てよ！", 3, 80);
    co_await Silence();
    Sound(SeType::ZUZUTO_SE13);
    co_await CaptainGoes(30, BEND);
    // The ship shows in the other material for ten steps before the blast, and is removed 40 steps
    // into it.
    m_ship->GetComponent<SpriteRenderer>()->SetMaterial(Material::Create("Custom/TransparentNega"));
    m_shake = 12;
    co_await Pass(10);
    Explode({515, 567}, 2.2f, BLAST);
    co_await Pass(40);
    m_ship->Destroy();
    HushCannon();
    co_await Pass(20);
    co_await White();
    co_await Pass(10);
    Stamp(false);
    co_await Pass(60);
    StopSe(true);
    closeGame();
}

}  // namespace game::spaceship
