#include "game/minigame/games/BurankoFly/BurankoFly.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/base/Text.h"
#include "engine/kernel/Phone.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/games/BurankoFly/Viewers.h"
#include "game/minigame/legacy/Draw.h"
#include "game/minigame/legacy/Motion.h"

namespace game::burankofly {
namespace {

using SeType = SoundManager::SeType;

constexpr float PI = std::numbers::pi_v<float>;
constexpr int32_t BOMB_SECONDS = 8;
constexpr Vec2 BOMB_AT{375, 534};
constexpr int32_t READ = 60;               // steps that "Watching" stands
constexpr int32_t THINKING = 45;           // steps that a computer takes
constexpr Vec2 SWING_ON_SCREEN{575, 517};  // its upper end while the camera waits there
constexpr float BALL_Y = 1170.0f;

void Sound(SeType sound) { SoundManager::instance().PlaySe(sound); }
auto Steps(int32_t steps) { return Seconds(static_cast<float>(steps) / 60.0f); }
float Eased(int32_t step, int32_t steps) {
    const float part = static_cast<float>(step) / static_cast<float>(steps);
    return part * part * (3.0f - 2.0f * part);
}

// What lies before the line when a developer asks for a grade. OVER has three endings: beyond the dog, beside
// him, and at the wall.
constexpr float CRAZY_GOAL = 50.0f, NICE_GOAL = 250.0f, CHICKEN_GOAL = 700.0f;
float OverPull(int32_t drawn, int32_t place) {
    return drawn % 3 == 0 ? MOST_PULL : PullFor(drawn % 3 == 1 ? -520.0f : -170.0f, place);
}

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Build

void BurankoFly::Init() {
    m_practiceEnabled = true;
    SetRecord(ValueType::CENTI_METER_F1, true);
    CreateViewers<BurankoStartCutinViewer, BurankoPlayOperationMonitor>();
}

std::vector<BurankoFly::FirstData> BurankoFly::getFirstData(int32_t players) const {
    Random& random = Phone::Current().GameRandom();
    const auto pull = [](int32_t way) {
        return static_cast<int32_t>((static_cast<float>(way) / 800.0f - 1.0f) * 20.0f);
    };
    std::vector<FirstData> data(static_cast<size_t>(players));
    for (FirstData& player : data) {
        player.dataMinig = NEAREST + 10 * random.Int(0, 111);
        player.substitute = pull(player.dataMinig - NEAREST + 2150 + random.Int(0, 400));
        player.productionSubstitute = pull(player.dataMinig + 80 + random.Int(0, 120));
    }
    return data;
}

void BurankoFly::Build() {
    m_phase = Phase::SCENE;
    m_swing = {};
    m_isFree = true;
    m_yard.Build(*m_stage, Place());
    m_yard.Look(m_yard.DogX() - 200.0f);
}

void BurankoFly::Idle() {
    if (m_isFree) {
        m_swing.Hang();
        m_yard.ShowSwing(m_swing);
    }
    m_yard.Idle();
}

// ---------------------------------------------------------------------------------------------------------
// The opening

Routine BurankoFly::Odem() {
    if (hitorime()) {
        co_await BallComes();
    } else {
        m_yard.ShowBall({m_yard.BallRest(), BALL_Y}, 0);
    }
    co_await Steps(30);
    m_swing.speed = -2.6f;
    co_await Sweep();
    if (hitorime())
        co_await BearSays(
            activePlayerInfo()->m_userName + "！^NPたのむよ、あの\nボールとって\nきてくれよー！", false);
    co_await waitCutin();
    OdemEnd();
}

void BurankoFly::OdemEnd() {
    m_yard.RemoveBall();  // it may have been kicked away in the practice
    m_yard.ShowBall({m_yard.BallRest(), BALL_Y}, 0);
    m_yard.Look(Yard::SWING_VIEW);
}

Routine BurankoFly::BallComes() {
    Sound(SeType::TSUPPARI_SE01);
    Vec2 at{m_yard.DogX() - 793.0f, -533}, speed{5, 5};
    for (int32_t bounces = 0; bounces < 10;) {
        at += speed;
        speed.y += 0.4f;
        if (speed.y > 0.0f && at.y > BALL_Y) {
            at.y = BALL_Y;
            speed = {speed.x * 0.7f, speed.y * -0.3f};
            if (++bounces <= 5) Sound(SeType::GPIN_SE10);
        }
        m_yard.ShowBall(at, speed.x * -3.0f);
        co_await NextFrame();
    }
    for (const float from = at.x; at.x != m_yard.BallRest();) {  // the last bit, up to his nose
        at.x = std::abs(m_yard.BallRest() - at.x) < 3.0f ? m_yard.BallRest()
                                                         : at.x + (m_yard.BallRest() > from ? 3.0f : -3.0f);
        m_yard.ShowBall(at, -4.0f);
        co_await NextFrame();
    }
}

// From the dog back to the swing, so that everybody sees how far it is.
Routine BurankoFly::Sweep() {
    const float from = m_yard.ViewX();
    for (int32_t step = 1; step <= 200; ++step) {
        const float size = step <= 40 ? Eased(step, 40) : step <= 160 ? 1.0f : Eased(200 - step, 40);
        const float way = step <= 40 ? 0.0f : Eased(std::min(step - 40, 140), 140);
        m_yard.Look(Lerp(from, Yard::SWING_VIEW, way), Lerp(Yard::NORMAL, Yard::WIDE, size));
        co_await NextFrame();
    }
}

// All phones have met after the practice: back to the swing.
Routine BurankoFly::WaitSyncForPractice() {
    co_await Videz1Controller::WaitSyncForPractice();
    if (m_yard.ViewX() != Yard::SWING_VIEW) co_await Sweep();
    m_yard.RemoveBoy();
    m_yard.SeatBoy(true);
    OdemEnd();
}

// ---------------------------------------------------------------------------------------------------------
// The play

void BurankoFly::TurnGame() {
    m_yard.RemoveBoy();
    m_yard.SeatBoy(true);
    m_yard.Look(Yard::SWING_VIEW);
    m_isFree = true;
    initTimeBomb(BOMB_SECONDS, BOMB_AT);
    m_step = m_thinking = 0;
    m_phase = Phase::WAIT;
    ShowHint(m_turn.isOwn && !PlaysSubstitute());
}

void BurankoFly::ShowHint(bool isShown) {
    if (m_hint) m_hint->Destroy();
    m_hint = nullptr;
    if (!isShown) return;
    m_hint = makeGameObject(m_stage->ui(), "hint");
    mountText(*m_hint, "ブランコを引け！",
              {.at = {375, 400},
               .size = 64,
               .box = {700, 128},
               .color = Color::Rgb(0xFF4040),
               .outline = 6.0f,
               .order = 10});
    drawZoomImage(*m_hint, "AtlasBurankoFly/arrow", {.at = {330, 1060}, .order = 10});
}

void BurankoFly::Run() {
    if (++m_step == READ) ShowWatching(false);  // it lies on the boy
    if (m_hint) setObjectPos(*m_hint, {std::sin(static_cast<float>(m_step) * 0.12f) * 14.0f, 0, 0});
    switch (m_phase) {
        case Phase::WAIT: return WaitForFinger();
        case Phase::DRAG: return Drag();
        case Phase::FOLLOW: return Follow();
        case Phase::FALL:
            if (m_jump.Fall()) {
                m_yard.ShowSwing(m_jump.swing);
                return;
            }
            Sound(SeType::ZUJULI_FLY);
            m_swing = {m_jump.swing.angle, m_jump.swing.speed * 0.3f};
            m_isFree = true;
            m_yard.SeatBoy(false);
            m_yard.ShowBoy("fly", m_jump.at);
            m_yard.FadeBoy(IsPractice() ? 0.5f : 1.0f);
            m_phase = Phase::FLY;
            return;
        case Phase::FLY: {
            const bool goesOn = m_jump.Fly();
            m_yard.MoveBoy(m_jump.at, std::clamp(-m_jump.speed.y * 2.0f, -40.0f, 40.0f));
            m_yard.Follow(m_jump.at.x + 200.0f, Yard::WIDE);
            if (!goesOn) Land();
            return;
        }
        case Phase::SCENE: return;
    }
}

void BurankoFly::WaitForFinger() {
    const bool follows = !m_turn.isOwn && HasGhost() && ghostat()[2] == GLIMPSE;
    if (follows) {
        m_swing = {chuPos(m_swing.angle, ghostat()[0] > 180.0f ? ghostat()[0] - 360.0f : ghostat()[0], 0.1f),
                   0.0f};
        m_yard.ShowSwing(m_swing);
    }
    m_isFree = !follows;
    if (MeasuresHere()) {
        const Vec2 boy = m_yard.OnScreen(m_swing.Seat());
        if (m_finger.Takes(gameObject(), {boy.x - 150, boy.y - 150, 300, 300})) {
            ShowHint(false);
            m_isFree = false;
            m_phase = Phase::DRAG;
            return;
        }
    }
    if (PlaysSubstitute() && !ContainPlayData() && ++m_thinking < THINKING) return;
    if (!IsPlayed(zeroTimeBomb())) return;
    ShowHint(false);
    m_isFree = false;
    if (ghostat()[0] < 0.0f) {
        m_phase = Phase::SCENE;
        return Perform(TimeIsUp());
    }
    closeTimeBomb();
    m_phase = Phase::FOLLOW;
}

void BurankoFly::Drag() {
    const auto play = [this](float code) {
        return Values{std::fmod(m_swing.angle + 360.0f, 360.0f), 0.0f, code};
    };
    if (!MeasuresHere()) {
        // The time ends a pull like a lifted finger.
        if (m_turn.isOwn && zeroTimeBomb() && !ContainPlayData() && !PlaysSubstitute() &&
            m_swing.angle >= LEAST_PULL)
            sndParam(play(PLAYED));
        m_phase = Phase::WAIT;
        return;
    }
    if (m_finger.Holds(gameObject())) {
        float goal = std::fmod(setDIR(SWING_ON_SCREEN, m_finger.At()) + 90.0f, 360.0f);
        goal = std::clamp(goal, 180.0f + MOST_FORWARD, 180.0f + MOST_PULL) - 180.0f;
        m_swing = {std::abs(goal - m_swing.angle) < 1.0f ? goal : chuPos(m_swing.angle, goal, 0.1f), 0.0f};
        m_yard.ShowSwing(m_swing);
        if (m_step % 10 == 0) sndParam(play(GLIMPSE));
        return;
    }
    if (m_swing.angle < LEAST_PULL) {
        sndParam(play(GIVEN_UP));
        ShowHint(true);
        m_phase = Phase::WAIT;
        return;
    }
    sndParam(play(PLAYED));
    closeTimeBomb();
    if (IsPlayed(false)) LetGo();
}

// What another phone has measured: the swing is pulled as far here.
void BurankoFly::Follow() {
    const float goal = ghostat()[0];
    const bool isThere = std::abs(goal - m_swing.angle) < 1.0f;
    m_swing = {isThere ? goal : chuPos(m_swing.angle, goal, 0.1f), 0.0f};
    m_yard.ShowSwing(m_swing);
    if (isThere) LetGo();
}

void BurankoFly::LetGo() {
    Sound(SeType::BURA_SE01_2);
    ShowWatching(false);
    m_jump = Jump(ghostat()[0], Place());
    m_phase = Phase::FALL;
}

void BurankoFly::Land() {
    m_phase = Phase::SCENE;
    m_yard.Shake();
    const Score score = Grade();
    if (!IsPractice()) StopMusic();
    Perform(Landed(score.inEva));
}

Score BurankoFly::createScore() {
    const Values play = ghostat();
    if (play[0] < 0.0f) return {.inEva = Eva::TIME};
    return ScoreOf(Jump::Whole(play[0], Place()));
}

BurankoFly::Values BurankoFly::ValuesFor(GameResusltType grade) const {
    const int32_t place = Place();
    const int32_t drawn = picNPCData(IsPractice() ? 33 : 29, IsPractice() ? 71 : 59);
    switch (grade) {
        case GameResusltType::NONE: return {static_cast<float>(drawn), 0.0f, PLAYED};
        case GameResusltType::CRAZY: return {PullFor(CRAZY_GOAL, place), 0.0f, PLAYED};
        case GameResusltType::NICE: return {PullFor(NICE_GOAL, place), 0.0f, PLAYED};
        case GameResusltType::CHICKEN: return {PullFor(CHICKEN_GOAL, place), 0.0f, PLAYED};
        case GameResusltType::OVER: return {OverPull(drawn, place), 0.0f, PLAYED};
        default: return {-2.0f, 0.0f, PLAYED};
    }
}

BurankoFly::Values BurankoFly::Kept(Values received) const {
    if (received[2] >= PLAYED) {
        if (received[0] < 0.0f) return {-2.0f, 0.0f, PLAYED};
        return {std::clamp(received[0], LEAST_PULL, MOST_PULL), 0.0f, PLAYED};
    }
    return {std::clamp(received[0], 0.0f, 360.0f), 0.0f, received[2] < 0.0f ? GIVEN_UP : GLIMPSE};
}

// ---------------------------------------------------------------------------------------------------------
// Endings

void BurankoFly::StopMusic() {
    LeaveMusicFor(SeType::ZUZUCURE_WIND);
    HidePlates(0.5f, false);
}

Routine BurankoFly::Landed(Eva grade) {
    Vec2 at = m_jump.at;
    if (m_jump.hasHitWall) {
        Sound(SeType::DEATHP_KICK);
        m_yard.ShowBoy("flat", at);
        if (at.y < Yard::WALL_TOP)
            m_yard.ShowCloud("barrier", at + Vec2{60, 0}, 1.0f);  // nobody flies over it
        co_await Steps(35);
        m_yard.RemoveCloud();
        for (; at.y < GROUND_Y; at.y = std::min(at.y + 14.0f, GROUND_Y)) {
            m_yard.MoveBoy(at);
            co_await NextFrame();
        }
        Sound(SeType::BURA_SE11);
        m_yard.Shake();
    } else {
        Sound(SeType::V3_SE04);
    }
    m_yard.ShowBoy("land", {at.x, GROUND_Y});
    if (m_jump.Left() < DOG - LIMIT && m_jump.Left() >= 51) m_yard.KickBall();
    for (int32_t step = 0; step < 36; ++step) {
        m_yard.ShowCloud("dust", {at.x, 1165}, 0.5f + 0.03f * static_cast<float>(step));
        m_yard.Follow(at.x + 120.0f, Yard::NORMAL);
        co_await NextFrame();
    }
    m_yard.RemoveCloud();
    m_yard.PoseBoy("stand");

    if (IsPractice()) {
        const std::string_view words = grade == Eva::CRAZY     ? "そこなら\nCOOLだね！\n"
                                       : grade == Eva::NICE    ? "そこだと\nGOODかな？\n"
                                       : grade == Eva::CHICKEN ? "そこじゃあ\nZUZUBELLだよ\n"
                                                               : "そこは\nOVERだね\n";
        co_await BearSays(std::string(words) + activePlayerInfo()->m_userName, true);
    } else if (grade == Eva::CRAZY) {
        co_await GetsBall();
    } else if (grade == Eva::NICE) {
        co_await BallIsBarkedBack();
    } else if (grade == Eva::CHICKEN) {
        co_await DogSleepsOn();
    } else if (m_jump.hasHitWall || m_jump.Left() < -130) {
        co_await Chase();
    } else {
        co_await Fight();
    }
    closeGame();
}

// Nose to nose: he takes the ball, the dog jumps at him, and the chain ends just there.
Routine BurankoFly::GetsBall() {
    const Vec2 boy = m_jump.at;
    m_yard.Follow((boy.x + m_yard.DogX()) * 0.5f, Yard::CLOSE);
    co_await Steps(50);
    m_yard.RemoveBall();
    m_yard.PoseBoy("ball");
    Sound(SeType::GPIN_SE11);
    co_await Steps(45);
    m_yard.PoseDog("peek");
    Sound(SeType::TSUPPARI_SE02);
    co_await Steps(30);
    m_yard.PoseBoy("scared");
    co_await Steps(25);
    const float reach = std::min(boy.x + 265.0f - m_yard.DogX(), 0.0f);
    for (int32_t jump = 0; jump < 3; ++jump) {
        m_yard.PoseDog("snap");
        Sound(SeType::BURA_SE10);
        for (int32_t step = 0; step <= 36; ++step) {
            const float way = step < 6    ? static_cast<float>(step) / 6.0f
                              : step < 20 ? 1.0f
                                          : Eased(36 - step, 16);
            m_yard.MoveDog(reach * way,
                           30.0f * std::sin(std::min(static_cast<float>(step) / 6.0f, 1.0f) * PI));
            m_yard.MoveBoy(boy + Vec2{step >= 6 && step < 20 ? (step % 4 < 2 ? -4.0f : 4.0f) : 0.0f, 0},
                           8.0f * way);
            if (step == 6) m_yard.Shake();
            co_await NextFrame();
        }
    }
    m_yard.MoveDog(0);
    m_yard.PoseDog("tired");
    Sound(SeType::BURA_SE02);
    co_await Steps(40);
    m_yard.PoseBoy("ball");
    Sound(SeType::BURA_SE07);
    for (int32_t step = 0; step < 96; ++step) {
        m_yard.MoveBoy(boy - Vec2{0, 60.0f * std::abs(std::sin(static_cast<float>(step) * PI / 24.0f))});
        co_await NextFrame();
    }
    m_yard.MoveBoy(boy);
    co_await Steps(20);
}

// The dog barks so loudly that the ball rolls to him, and he runs.
Routine BurankoFly::BallIsBarkedBack() {
    Vec2 boy = m_jump.at;
    m_yard.Follow((boy.x + m_yard.DogX()) * 0.5f, Yard::NORMAL);
    co_await Steps(25);
    m_yard.PoseDog("peek");
    Sound(SeType::TSUPPARI_SE02);
    co_await Steps(35);
    m_yard.PoseBoy("scared");
    m_yard.PoseDog("bark");
    Sound(SeType::BURA_SE10);
    Sound(SeType::BURA_SE03);
    m_yard.Shake();
    const float from = m_yard.BallRest(), to = boy.x + 90.0f;
    for (int32_t step = 0; step <= 80; ++step) {
        m_yard.ShowBall({Lerp(from, to, Eased(step, 80)), BALL_Y}, (from - to) / 25.0f);
        m_yard.MoveDog(step % 6 < 3 ? -5.0f : 5.0f);
        if (step == 40) Sound(SeType::BURA_SE10);
        co_await NextFrame();
    }
    m_yard.RemoveBall();
    m_yard.PoseBoy("ball");
    Sound(SeType::BURA_SE07);
    m_yard.PoseDog("peek");
    m_yard.MoveDog(0);
    co_await Steps(55);
    m_yard.PoseDog("bark");
    m_yard.PoseBoy("run");
    Sound(SeType::ZUJULI_FLY);
    float speed = 0.0f;
    for (int32_t step = 0; step < 70; ++step) {
        boy.x -= speed += 0.5f;
        m_yard.MoveBoy(boy - Vec2{0, 24.0f * std::abs(std::sin(static_cast<float>(step) * PI / 8.0f))});
        m_yard.MoveDog(step % 6 < 3 ? -5.0f : 5.0f);
        co_await NextFrame();
    }
    m_yard.MoveDog(0);
}

// So far away that the dog doesn't even get up.
Routine BurankoFly::DogSleepsOn() {
    m_yard.Follow(m_yard.DogX(), Yard::CLOSE);
    co_await Steps(60);
    m_yard.PoseDog("peek");
    Sound(SeType::TSUPPARI_SE02);
    co_await Steps(70);
    m_yard.PoseDog("yawn");
    Sound(SeType::BURA_SE02);
    co_await Steps(55);
    m_yard.PoseDog("sleep");
    co_await Steps(30);
    m_yard.Follow(m_jump.at.x, Yard::CLOSE);
    m_yard.PoseBoy("sad");
    co_await Steps(40);
    Sound(SeType::SETTAI_NG);
    co_await BearSays("ピッチャー\nビビってる！\nヘイヘイヘイ！", true);
}

// Right beside the dog: a cloud of dust, and then the dog has his trousers.
Routine BurankoFly::Fight() {
    const Vec2 boy = m_jump.at;
    const float middle = m_yard.DogX() - 60.0f;
    m_yard.Follow(middle, Yard::NORMAL);
    co_await Steps(20);
    m_yard.PoseDog("peek");
    Sound(SeType::TSUPPARI_SE02);
    co_await Steps(35);
    m_yard.PoseBoy("scared");
    Sound(SeType::BURA_SE08);
    for (int32_t step = 0; step < 45; ++step) {
        m_yard.MoveBoy(boy + Vec2{step % 4 < 2 ? -5.0f : 5.0f, 0});
        co_await NextFrame();
    }
    m_yard.PoseDog("bark");
    Sound(SeType::BURA_SE10);
    co_await Steps(25);
    Sound(SeType::DEATHP_PICO);
    DeviceVibration();
    for (int32_t step = 0; step < 110; ++step) {
        const auto now = static_cast<float>(step);
        m_yard.ShowCloud("fight", {middle + std::sin(now * 0.9f) * 22.0f, 960 + std::cos(now * 1.3f) * 18.0f},
                         std::min(1.0f, 0.3f + now * 0.1f) + 0.06f * std::sin(now * 0.7f),
                         std::sin(now * 0.5f) * 12.0f);
        if (step % 30 == 10) {
            m_yard.Shake();
            Sound(SeType::DEATHP_KICK);
        }
        if (step == 20) {
            m_yard.PoseDog("proud");
            m_yard.ShowBoy("bare", {m_yard.DogX() - 320.0f, GROUND_Y});
        }
        co_await NextFrame();
    }
    m_yard.RemoveCloud();
    Sound(SeType::BURA_SE09);
    co_await Steps(50);
    Sound(SeType::MINIGAME_RESULT_GONG);
    co_await Steps(60);
}

// Far behind the dog, who tears himself loose.
Routine BurankoFly::Chase() {
    constexpr float DOG_SPEED = 12.0f, MOUTH = 225.0f, SHORTEST_WAY = 520.0f;
    const float from = m_jump.at.x, way = std::max(from - MOUTH - m_yard.DogX(), SHORTEST_WAY);
    const float x = m_yard.DogX() + way + MOUTH;
    m_yard.Follow(m_yard.DogX() + 130.0f, Yard::NORMAL);
    co_await Steps(35);
    m_yard.PoseDog("peek");
    Sound(SeType::TSUPPARI_SE02);
    co_await Steps(45);
    m_yard.BreakLoose();
    m_yard.PoseDog("run");
    m_yard.PoseBoy("flee");
    Sound(SeType::BURA_SE10);
    for (float shift = 0.0f; shift < way; shift += DOG_SPEED) {
        const float boy = Lerp(from, x, shift / way);
        m_yard.MoveDog(shift, 40.0f * std::abs(std::sin(shift * 0.02f)));
        m_yard.MoveBoy({boy, GROUND_Y - 30.0f * std::abs(std::sin(shift * 0.03f))});
        m_yard.Follow(m_yard.DogX() + shift + 170.0f, Yard::NORMAL);
        co_await NextFrame();
    }
    Sound(SeType::DEATHP_PICO);
    Sound(SeType::BURA_SE09);
    DeviceVibration();
    m_yard.Shake();
    m_yard.PoseDog("bite");
    m_yard.PoseBoy("bitten");
    m_yard.Follow(x - 100.0f, Yard::CLOSE + 70.0f);
    for (int32_t step = 0; step < 90; ++step) {
        const float lift = 70.0f * Eased(std::min(step, 20), 20);
        m_yard.MoveDog(way, 0);
        m_yard.MoveBoy({x + 20.0f, GROUND_Y - 40.0f - lift},
                       14.0f * std::sin(static_cast<float>(step) * 0.35f));
        co_await NextFrame();
    }
    Sound(SeType::SETTAI_NG);
    const std::string& name = activePlayerInfo()->m_userName;
    co_await BearSays(Utf16Prefix(name, 1) + "、\n" + name + "ー！", true);
}

Routine BurankoFly::TimeIsUp() {
    if (!IsPractice()) StopMusic();
    enableTimeBomb();
    co_await Until([this] { return zeroTimeBomb() || endTimeBomb(); });
    co_await Steps(14);
    m_yard.SeatBoy(false);
    m_yard.ShowBoy("burnt", {m_swing.Seat().x, GROUND_Y});
    m_isFree = true;
    co_await Steps(45);
    co_await Until([this] { return endTimeBomb(); });
    co_await Steps(30);
    Grade();
    closeGame();
}

Routine BurankoFly::BearSays(std::string words, bool isAbove) {
    m_bear = BearStrip::cutinZovuve(
        m_stage->ui(),
        {.figure = "boy_zovuve", .at = {575, 92}, .scale = {0.8f, 0.8f}, .isAbove = isAbove, .isCut = true});
    co_await Steps(20);
    // In the practice the others still have their list in the upper left corner.
    const float above = IsPractice() && !m_turn.isOwn ? 590.0f : 367.0f;
    m_fuki.migAllFuki(m_stage->ui(), std::move(words),
                      {.at = {205, isAbove ? above : 1267.0f},
                       .steps = 80,
                       .scale = 1.1f,
                       .size = 42,
                       .isTyped = true,
                       .voice = BalloonVoice::BEAR});
    co_await Steps(80);
    co_await Until([this] { return !m_fuki.IsOpen(0); });
    m_bear->Close();
    co_await Steps(21);
}

// ---------------------------------------------------------------------------------------------------------
// Somebody who plays it well, for tests

std::optional<Vec2> BurankoFly::Finger() {
    constexpr int32_t REACTION = 30;
    constexpr float REACH = 430.0f;
    auto* game = dynamic_cast<BurankoFly*>(BaseSceneController::GetGameSceneController());
    if (!game || !game->MeasuresHere() || game->m_step < REACTION) return {};
    // A finger is counted from the lower edge.
    const auto touch = [](Vec2 at) { return Vec2{at.x, Stage::HEIGHT - at.y}; };
    if (game->m_phase == Phase::WAIT) return touch(game->m_yard.OnScreen(game->m_swing.Seat()));
    const float pull = PullFor(CRAZY_GOAL, game->Place());
    if (game->m_phase != Phase::DRAG || std::abs(game->m_swing.angle - pull) < 0.5f) return {};
    const float angle = pull * PI / 180.0f;
    return touch(SWING_ON_SCREEN + Vec2{-std::sin(angle), std::cos(angle)} * REACH);
}

}  // namespace game::burankofly

namespace game {
extern constinit const MiniGame BurankoFlyGame{.scene = {"BurankoFly", MakeMiniGame<burankofly::BurankoFly>},
                                               .finger = &burankofly::BurankoFly::Finger};
}  // namespace game
