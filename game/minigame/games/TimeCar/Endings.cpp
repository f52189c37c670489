// What comes after the wire: the way through time, where it ends, and who waits there.
#include <algorithm>
#include <cmath>

#include "engine/base/DateTime.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/figure/Animator.h"
#include "engine/kernel/Time.h"
#include "game/minigame/games/TimeCar/TimeCar.h"
#include "game/minigame/legacy/Motion.h"

namespace game::timecar {
namespace {

// Where an invited figure comes to rest. Invite negates GUIDE_SIZE for the width, so the figure is
// mirrored.
constexpr float GUIDE_X = 175, GUIDE_Y = 800, GUIDE_SIZE = 1.25f;

// 0 to 1 over so many steps, slow at both ends.
float Eased(int32_t step, int32_t steps) {
    // Half a cosine wave: step 0 gives 0, step 60 of 120 gives 0.5, step 120 gives 1. The count of
    // steps must not be 0.
    return 0.5f - 0.5f * std::cos(static_cast<float>(step) / static_cast<float>(steps) * PI);
}

// Overtakes the car, once that stands.
class Snail : public Actor {
public:
    // Calls Run once itself, so place and scale are set before the first regular step.
    void Init() {
        drawZoomImage(gameObject(), Picture("snail"), {.order = SOMEBODY - 1});
        Run();
    }
    void Run() override {
        const auto step = static_cast<float>(++m_step);
        // Shrinks like a thing moving away at constant speed: at step 220 the size is one half,
        // which puts the snail 95 right of the middle. The same sine stretches it and lifts it, so
        // both stay in time.
        const float size = 1 / (1 + step / 220), crawl = std::sin(step * 0.2f);  // the farther, the smaller
        setObjectPos(gameObject(), {375 + 190 * size, HORIZON + (370 + 5 * crawl) * size});
        transform().SetLocalScale({1.5f * size * (1 + 0.08f * crawl), 1.5f * size, 1});
    }

private:
    int32_t m_step = 0;
};

}  // namespace

// Calls each with 0 to steps - 1, before the wait of that frame. The function is taken by value
// because the coroutine outlives the call, and a temporary lambda must live as long as it runs.
Routine TimeCar::Pass(int32_t steps, std::function<void(int32_t)> each) {
    for (int32_t n = 0; n < steps; ++n) {
        if (each) each(n);
        co_await NextFrame();
    }
}

Routine TimeCar::Silence() {
    co_await Until([this] { return !m_fuki.IsOpen(0); });
}

// Only opens the balloon and returns. A story that must not go on before it is read awaits Silence
// afterwards.
void TimeCar::Say(std::string words, Vec2 at, int32_t steps, bool shouts) {
    m_fuki.migAllFuki(m_stage->ui(), std::move(words),
                      {.at = at,
                       .frame = shouts ? BalloonFrame::TOGE : BalloonFrame::MARU,
                       .steps = steps,
                       .scale = 1.1f,
                       .size = 42,
                       .isTyped = true,
                       .isFlipped = true,
                       .shakes = shouts,
                       .voice = BalloonVoice::BEAR,
                       .order = BALLOON});
}

// An invited guide takes precedence over the bear on the strip; with neither, nothing happens. The
// number stays set in the animator until the next call, hence the calls with 0 after a speech.
void TimeCar::Act(int32_t act) {
    GameObject* figure = m_guide ? m_guide.get() : m_strip ? m_strip->Bear() : nullptr;
    if (figure) figure->GetComponent<Animator>()->SetInteger("act", act);
}

// ---------------------------------------------------------------------------------------------------------
// The story: what the professor wants

Routine TimeCar::Story() {
    // A top margin of 40 gives -100, one of 140 or more gives 0. Strip, balloon and speed label
    // all add it and so keep their distances; the label at the wire doesn't.
    const float up = std::min(m_stage->margins().y - 140, 0.0f);  // on short screens he stands higher
    co_await Pass(79);
    Sound(SeType::TOKAKE_SE03);
    m_road.Strike();
    co_await Pass(5);
    m_flash = makeShadow(m_stage->ui(), {1, 1, 1, 0}, FLASH);
    co_await Pass(55, [this](int32_t n) {
        // Dark until step 5, then up by a twentieth each step to full white at 25, held to 35, and
        // down to a twentieth at 54, so removing it right after leaves no visible jump.
        const int32_t bright = std::min({n - 5, 55 - n, 20});
        m_flash->SetColor({1, 1, 1, static_cast<float>(std::max(bright, 0)) / 20});
    });
    m_flash->gameObject().Destroy();
    co_await Pass(40);
    m_strip = BearStrip::cutinZovuve(m_stage->ui(), {.figure = "doc_zovuve",
                                                     .at = {175, 70},
                                                     .scale = {-0.8f, 0.8f},
                                                     .isLeft = true,
                                                     .isCut = true,
                                                     .order = HINT});
    // Keeps the x the strip has and replaces only its height.
    setObjectPos(m_strip->gameObject(), {objectPos(m_strip->gameObject()).x, 1167 + up});
    co_await Pass(30);

    const Vec2 mouth{545, 1267 + up};
    // The blanks take their time: the label below comes with the third page.
    Say("いいか！君の\nいた時代に\n帰るためには^NP"
        "雷が落ちた\nあの電線を  \n     \n     \n    ^NP"
        "　　　　　\nでくぐる\n必要がある！",
        mouth, 80);
    Act(1);
    // The labels are timed by counting steps, not by asking the balloon for its page. Whoever
    // changes the text above must adjust this wait and the next one of 80.
    co_await Pass(120);
    const auto label = [this](std::string words, Vec3 at, int32_t size) -> Ref<GameObject> {
        return &mountText(m_stage->ui(), words,
                          {.at = at,
                           .size = size,
                           .box = {420, 128},
                           .color = Color::Rgb(0xFF4040),
                           .outlineColor = {1, 1, 1},
                           .outline = 5,
                           .order = BALLOON + 5})
                    ->gameObject();
    };
    const Ref<GameObject> wire = label("「あの電線」", {375, 345, 0}, 60);
    Sound(SeType::TOKAKE_SE04);
    co_await Pass(80);
    const Ref<GameObject> speed = label("時速" + ToText(Target()) + "Km", {555, 1032 + up, 0}, 52);
    co_await Silence();
    if (wire) wire->Destroy();
    if (speed) speed->Destroy();
    Act(0);
    co_await Pass(19);
    Say("速度は超えては\nならん、何が起こ\nるか判らんぞ！", mouth, 120);
    Act(1);
    // Runs the distance back from BEFORE_WIRE to 0. With n + 1 the last step gives exactly 0, so
    // the drive begins at the start and not a little beyond it.
    co_await Pass(120, [this](int32_t n) { m_car.distance = Road::BEFORE_WIRE * (1 - Eased(n + 1, 120)); });
    co_await Silence();
    Act(0);
    m_strip->Close();
    TakeSeat();
    co_await Pass(60);
}

// ---------------------------------------------------------------------------------------------------------
// Through time

void TimeCar::Roll() {
    // From the 2 that Travel sets, the car stands after about 20 steps; the lower limit keeps it
    // from rolling backwards.
    m_car.speed = std::max(m_car.speed - 0.1f, 0.0f);
    m_era.Glide(WayAt(m_car.speed));
}

// Expects m_flash to be there already, fully white, since the first steps only fade it. Then comes
// the warp, then either a new era or the old road, and at last the ending that belongs to the
// grade. The game closes only when that ending has finished.
Routine TimeCar::Travel(Eva grade) {
    const bool isStranded = grade == Eva::CHICKEN;
    co_await Pass(30, [this](int32_t n) {
        m_car.Roll();
        m_flash->SetColor({1, 1, 1, static_cast<float>(29 - n) / 30});
    });
    m_flash->gameObject().Destroy();
    Sound(SeType::GATTAI_SE09);
    if (!isStranded) Sound(SeType::TOKAKE_SE08);
    m_cockpit.Feel("dizzy");
    Ref<GameObject> warp = makeModel(m_stage->game(), isStranded ? "TimeCar/warp_fails" : "TimeCar/warp",
                                     {.at = {375, 527}, .order = WARP});
    co_await Pass(120, [=, this](int32_t n) {
        if (n == 59) m_cockpit.HideCat();
        if (n == 59 && isStranded) Sound(SeType::CHOCO_SE12);  // that was all
        // Loses a twentieth each step and snaps to 0 once below 1, which the factor alone wouldn't
        // reach. From 100 it drops below 1 after 90 steps, well within the 120.
        if (isStranded) m_car.speed = m_car.speed < 1 ? 0 : m_car.speed * 0.95f;
        m_car.Roll();
    });
    SoundManager::instance().StopBgm(0.5f);
    if (!isStranded) {
        m_car.speed = 2;
        // The road goes before the era is built; afterwards its Place and Idle return at once, so
        // calling them still does no harm.
        m_road.Remove();
        m_era.Build(*m_stage, grade);
        Sound(SeType::TOKAKE_SE05);
        if (grade == Eva::CRAZY) Loop(SeType::GIRI2_CRAZY_APPLAUSE_2);
        if (grade == Eva::NICE) Loop(SeType::TOKAKE_SE06);
        if (grade == Eva::OVER) Loop(SeType::ZUZUCURE_WIND);
        m_flash = makeShadow(m_stage->game(), {1, 1, 1}, SOMEBODY + 5);  // out of the light
        co_await Pass(79, [=, this](int32_t n) {
            // The warp vanishes at step 1, when the white is still 29/30 opaque and hides the
            // change. The street starts to glide at step 39, after the white has cleared at 30.
            if (n == 1 && warp) warp->Destroy();
            if (n <= 30) m_flash->SetColor({1, 1, 1, static_cast<float>(30 - n) / 30});
            if (n >= 39) m_era.Glide(WayAt(m_car.speed));
        });
        m_flash->gameObject().Destroy();
    } else {
        if (warp) warp->Destroy();
        m_car.speed = 0;
    }
    m_cockpit.Feel(grade == Eva::CRAZY ? "glad" : grade == Eva::CHICKEN ? "cry" : "sweat");
    switch (grade) {
        case Eva::CRAZY: co_await Today(); break;
        case Eva::NICE: co_await Future(); break;
        case Eva::CHICKEN: co_await Stranded(); break;
        // Takes every grade not named above, just as Era::Build falls back to the past. The two
        // must agree, because LongAgo moves the houses only the past has.
        default: co_await LongAgo();
    }
    Loop(SeType::NONE);
    closeGame();
}

void TimeCar::Invite(std::string_view figure) {
    m_guide = makeModel(m_stage->game(), figure,
                        {.at = {-725, GUIDE_Y}, .scale = {-GUIDE_SIZE, GUIDE_SIZE}, .order = SOMEBODY});
}

// Needs Invite first. The offset is a square, so the figure slows down as it arrives: step 0 gives
// -725, exactly where Invite puts it, step 30 gives -50, and from step 60 on it stands at 175. The
// car rolls out meanwhile.
void TimeCar::ComeIn(int32_t step) {
    const auto rest = static_cast<float>(std::max(60 - step, 0));
    setObjectPos(*m_guide, {GUIDE_X - rest * rest / 4, GUIDE_Y});
    Roll();
}

// ---------------------------------------------------------------------------------------------------------
// Arrivals

Routine TimeCar::Today() {
    const auto rocket = [this](float x) {
        makeModel(m_stage->game(), "Legacy/firework",
                  {.at = {x, 360}, .scale = {2, 2}, .order = SOMEBODY - 1});
        Sound(SeType::ZUJULI_HANABI1);
    };
    Sound(SeType::GIRI2_CRAZY_APPLAUSE_1);
    m_era.StartPlane();
    rocket(375);
    co_await Pass(39, [this](int32_t) { Roll(); });
    Invite("doc_zovuve");
    co_await Pass(70, [=, this](int32_t n) {
        ComeIn(n);
        if (n == 30) rocket(175);
        if (n == 31) Sound(SeType::ZUJULI_HANABI2);
    });
    const DateTime today{Time::WallTicks()};  // whatever the server says: his own day
    Say("今日は" + ToText(today.Year()) + "年\n" + ToText(today.Month()) + "月" + ToText(today.Day()) +
            "日。^NP成功だ！\n君は現代に\n帰ってきた！",
        {525, 567}, 100);
    Act(1);
    co_await Pass(90, [=](int32_t n) {
        if (n == 10) rocket(575);
        if (n == 30 || n == 80) Sound(SeType::ZUJULI_HANABI2);
    });
    Act(2);
    // Used in place of Silence because something happens while the balloon is open: a rocket every
    // 50 steps, at 175 for n = 0, 100, 200 and at 590 in between.
    for (int32_t n = 0; m_fuki.IsOpen(0); ++n) {
        if (n % 50 == 0) rocket(n % 100 == 0 ? 175.0f : 590.0f);
        co_await NextFrame();
    }
    co_await Pass(70);
}

Routine TimeCar::Future() {
    co_await Pass(39, [this](int32_t) { Roll(); });
    Invite("TimeCar/descendant");
    co_await Pass(70, [this](int32_t n) { ComeIn(n); });
    Say("ここは君がいた\n時代より\nずうっと未来だよ", {525, 617}, 120);
    Act(1);
    co_await Silence();
    Act(0);
    co_await Pass(59);
    Say("そうだ、僕の\n道具を使うと\nいいよ^NPどーこーでーもー", {525, 617}, 1);
    Act(2);
    co_await Silence();
}

Routine TimeCar::Stranded() {
    Loop(SeType::TOKAKE_SE02);
    makeAct<Snail>(m_stage->game(), "snail")->Init();
    co_await Pass(39);
    Invite("TimeCar/scolding");
    // ComeIn also rolls the car, but the speed is already 0 here and no era was built, so Glide
    // finds no street to enlarge.
    co_await Pass(70, [this](int32_t n) { ComeIn(n); });
    Say("タイムトラベル\nできてねーよ！^NPスピードが\n足りないんだよ\nチキン野郎！", {525, 567}, 120, true);
    Act(1);
    co_await Silence();
    Act(0);
    co_await Pass(60);
}

Routine TimeCar::LongAgo() {
    Ref<GameObject> outlaw = makeModel(m_stage->game(), "TimeCar/outlaw",
                                       {.at = {375, 1867}, .scale = {1.5f, 1.5f}, .order = SOMEBODY});
    co_await Pass(29, [this](int32_t) { Roll(); });
    co_await Pass(50, [=, this](int32_t n) {
        // One square drives both the outlaw and the houses. At n = 0 he is at 1600 and the houses
        // are fully apart, at 15 he is at 1000 with a quarter of the gap left, at 30 all are in
        // place.
        const auto rest = static_cast<float>(std::max(30 - n, 0));
        setObjectPos(*outlaw, {375, GUIDE_Y + 800 * rest * rest / 900});
        m_era.CloseIn(rest * rest / 900);
        if (n == 10) Sound(SeType::PPAP_PIN4);
        Roll();
    });
    Say("その馬車から\nおりな！\nチキン野郎！", {525, 417}, 20, true);
    Sound(SeType::KDON_SE06);
    co_await Silence();
    Loop(SeType::NONE);  // nobody breathes
    co_await Pass(9);
    outlaw->GetComponent<Animator>()->SetTrigger("go");
    co_await Pass(10);
    Sound(SeType::GIRI2_CUTIN_GUILLOTIN);
    drawZoomImage(m_stage->game(), Picture("shot"), {.at = {600, 640}, .order = SOMEBODY + 5});
    DeviceVibration();
    m_cockpit.DropWheel();
    m_cockpit.LoosenMirror();
    co_await Pass(41, [this](int32_t n) {
        if (n == 10) Sound(SeType::PPAP_CRACK);
        const auto rest = static_cast<float>(std::max(29 - n, 0));
        // A shake that dies away: one swing takes 12 steps and the reach is twice the rest, for
        // example 54 at n = 2, where rest is 27. From n = 29 on the camera is still.
        m_stage->setCamera({0, rest * std::sin(rest * PI / 6) * 2});
    });
    m_stage->setCamera({});
}

Routine TimeCar::TimeIsUp() {
    HideHint();
    // Time can run out at a moment when there is no flash, hence the test.
    if (m_flash) m_flash->gameObject().Destroy();
    Loop(SeType::NONE);
    LeaveMusicFor(SeType::ZUZUCURE_WIND);
    HidePlates(0.0f, false);
    enableTimeBomb();
    // Either condition will do, so the routine also goes on if the bomb has ended without the zero
    // being noticed. The second wait below asks for the end alone.
    co_await Until([this] { return zeroTimeBomb() || endTimeBomb(); });
    m_road.Calm();  // the storm is over, too
    co_await Pass(15);
    m_cockpit.DropPlate();
    m_cockpit.ShowCat();  // what was that?
    co_await Pass(45);
    co_await Until([this] { return endTimeBomb(); });
    Grade();
    closeGame();
}

}  // namespace game::timecar
