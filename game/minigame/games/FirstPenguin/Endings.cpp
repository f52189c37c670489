// How a jump ends: a verdict after the practice, and after the slide that counts what the lady has to say.
#include "engine/draw/Camera.h"
#include "engine/figure/Animator.h"
#include "engine/kernel/Phone.h"
#include "game/core/Util.h"
#include "game/minigame/games/FirstPenguin/FirstPenguin.h"

namespace game::firstpenguin {
namespace {

constexpr float PRACTICE_JUMP = 5.0f;  // slowly: he is to be seen in the air
// The side view takes over 0.5 seconds into the 2 seconds of the 3D jump, a quarter of the way.
// SEEN_FROM in CommonAnimation is that quarter, so these times belong together.
constexpr float PRACTICE_FALL = 0.45f, JUMP_TIME_3D = 2.0f, JUMP_TIME_2D = 1.1f;
constexpr Vec3 CENTER_OFFSET{10, -30}, COOL_CENTER_OFFSET{110, 0};  // of the camera from the penguin
constexpr float OVER_DEPTH = -150.0f;  // below the water, where the camera stops then
constexpr Vec3 BALLOON_M{50, 280}, BALLOON_F{0, 290};
// Places in the whale's clip. SeekWhale divides them by the total, so frame 35 becomes 0.106 of
// the clip.
constexpr int32_t WHALE_ANIME_TOTAL_FRAME = 330, WHALE_ANIME_FRAME_DOWN = 35, WHALE_ANIME_FRAME_FLIP = 140,
                  WHALE_ANIME_FRAME_SURPRIZED = 236;
constexpr float WHALE_DIVES = 1.0f;

Vec3 Between(Vec3 from, Vec3 to, float part) { return from + (to - from) * part; }
Vec3 PlaceOf(const GameObject& object) { return object.transform().LocalPosition(); }

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// After the practice

void FirstPenguinController::TakeOff() {
    Sound(SeType::PENGUIN_JUMP2, 0.8f);
    Vibration();
    m_ramp->TakeOff();
}

Routine FirstPenguinController::PracticeAnimation() {
    // Beyond PROGRESS_MAX he has waited too long and drops off the ramp instead of jumping.
    const bool isOver = progress > PROGRESS_MAX;
    RoutineHandle jump;
    if (isOver) {
        Vibration();
        jump = StartRoutine(m_ramp->FallOff(30.0f, PRACTICE_FALL));
        co_await Seconds(PRACTICE_FALL * 0.5f);
        // Cut off halfway through the fall, while he fades out.
        jump.Stop();
        m_ramp->FadePenguin(0.0f, 0.1f);
    } else {
        TakeOff();
        jump = StartRoutine(m_ramp->JumpToIce(320.0f, PRACTICE_JUMP));
        co_await Seconds(0.8f);
        // Only 0.8 of the 5 seconds are played: he stays hanging in the air while the verdict is
        // given.
        jump.Stop();
    }
    co_await Seconds(0.3f);
    ShowWatching(false);
    // Tested from the highest grade down; a cool jump also passes the test for good, so the order
    // counts.
    fukidashiEval3d.Write(isOver                       ? "飛べてないよこれ…\nもっと早く飛ばないと！"
                          : progress >= THRESHOLD_COOL ? "完璧なジャンプだ！\nこの感覚を忘れるな！"
                          : progress >= THRESHOLD_GOOD ? "グッドだぜ！まあまあだな\nもう少し攻められそうだ"
                                                       : "全然だめだ…\nもっと根性見せないと！",
                          26);
    // Above the place where he fell, or below him in the air.
    GameObject& balloon = *fukidashiEval3d.object;
    // The penguin lives in the ramp camera's world. His place goes through the screen to the UI
    // camera and from there into the balloon's space.
    const Vec3 place = CalInverseTransformPoint(
        balloon, WorldToScreenPoint(m_ramp->GetCamera(), *camera_UI, m_ramp->Penguin()));
    balloon.transform().SetLocalPosition(place + (isOver ? Vec3(-60, 300) : Vec3(100, -190)));
    fukidashiEval3d.PointAt(isOver ? 40.0f : -60.0f, !isOver);
    MyTween::Add(&balloon, 0.2f)->Scale(Scale(1.0f), &MyTween::EaseSineInOut);
    Sound(SeType::COMMON_TALK, 1.5f);
    co_await Seconds(2.2f);
}

// ---------------------------------------------------------------------------------------------------------
// Out of the ramp's picture, into the side view

Vec3 FirstPenguinController::LandingPoint() const {
    // Spreads the progress within a grade evenly over that grade's stretch of ice. COOL goes from
    // 280 to 230 before the girl, so halfway between its thresholds he lands at 255. Between
    // doesn't clamp: progress above THRESHOLD_COOL_PERFECT would bring him closer still. OVER has
    // no stretch here; OverAnimation uses its own point in the water.
    const Vec3 girl = SideView::GIRL + Vec3(0, 3);
    if (m_eval == Evaluation::COOL)
        return Between(girl - Vec3(280, 0), girl - Vec3(230, 0),
                       (progress - THRESHOLD_COOL) / (THRESHOLD_COOL_PERFECT - THRESHOLD_COOL));
    if (m_eval == Evaluation::GOOD) {
        // GOOD lies round the middle between the ice's reference point and the girl, from 200
        // before it to 150 beyond.
        const Vec3 middle((SideView::ICE.x + girl.x) * 0.5f, girl.y);
        return Between(middle - Vec3(200, 0), middle + Vec3(150, 0),
                       (progress - THRESHOLD_GOOD) / (THRESHOLD_COOL - THRESHOLD_GOOD));
    }
    const Vec3 edge(SideView::ICE.x - 0.65f * SideView::ICE_EDGE_WIDTH, girl.y);
    // Negative progress counts as 0, so he lands at the edge at worst and not before it.
    return Between(edge, edge + Vec3(450, 0), std::max(progress, 0.0f) / THRESHOLD_GOOD);
}

void FirstPenguinController::PlacePenguin(Vec3 start, Vec3 end, float height, float part) {
    m_side->playerPenguin2d->transform().SetLocalPosition(Between(start, end, part) +
                                                          Vec3(0, height * SinDegrees(part * 180.0f)));
}

// Down to the water, and there it stays.
void FirstPenguinController::FollowPenguin() {
    Vec3 pos = PlaceOf(*m_side->playerPenguin2d) + CENTER_OFFSET;
    if (m_eval == Evaluation::COOL) pos += COOL_CENTER_OFFSET;
    // A penguin on the ice at y = 20 would pull the camera to -10; it stops at 0, or at OVER_DEPTH
    // when he falls into the water.
    pos.y = std::max(pos.y, m_eval == Evaluation::OVER ? OVER_DEPTH : 0.0f);
    mainCamera->transform().SetLocalPosition(pos);
}

Routine FirstPenguinController::SwitchToSideView() {
    isChaseCam = true;
    // The camera is set and given a frame before the ramp's picture is taken from the front, so
    // the side view doesn't appear with the camera elsewhere.
    FollowPenguin();
    co_await NextFrame();
    m_ramp->SetInFront(false);
}

// The flight shared by the grades that land on the ice. m_eval and progress must be settled
// before, since LandingPoint and the height depend on them. It ends with the penguin landed and
// upright; what follows is up to the grade.
Routine FirstPenguinController::CommonAnimation() {
    TakeOff();
    RoutineHandle jump = StartRoutine(m_ramp->JumpToIce(300.0f, JUMP_TIME_3D));
    AskFigure(*m_side->girlPenguin, "wait");
    AskFigure(*m_side->penguinRotObj, "glide_squat");
    Sound(SeType::ZUJULI_HANABI1, 1.0f, 0.35f);
    co_await Seconds(0.5f);

    // Read before the arc starts, because the arc moves the very object that gives the start.
    const Vec3 start = PlaceOf(*m_side->playerPenguin2d), end = LandingPoint();
    const float height = m_eval == Evaluation::COOL ? 1300.0f : 1200.0f;
    constexpr float SEEN_FROM = 0.25f;  // of the jump
    RoutineHandle arc = StartRoutine(
        DuringAction(JUMP_TIME_2D, Bind(this, [=, this](float part) {
                         // Begins a quarter into the curve, where the 3D jump has got to, and
                         // covers the remaining three quarters. At the same time he tips from 30
                         // degrees to -40.
                         PlacePenguin(start, end, height, SEEN_FROM + (1.0f - SEEN_FROM) * part);
                         m_side->penguinRotObj->transform().SetLocalAngles({0, 0, 30.0f - 70.0f * part});
                     })));
    // Lets the arc place him once before the camera goes to him.
    co_await NextFrame();
    co_await SwitchToSideView();
    // Kept running until the side view covers it, so he isn't seen to stop in the air.
    jump.Stop();
    co_await arc;
    // Puts him exactly on the spot, whatever the arc's last step was.
    m_side->playerPenguin2d->transform().SetLocalPosition(end);
    m_side->penguinRotObj->transform().SetLocalAngles({});
    co_await NextFrame();
    Land();
}

void FirstPenguinController::Land() {
    // The chase ends before the camera is shaken here and moved by the grades.
    isChaseCam = false;
    AskFigure(*m_side->penguinRotObj, "def");
    // Silences the flight. It must come before the landing sound, or that would be cut as well.
    SoundManager::instance().StopSe();
    Sound(SeType::PENGUIN_LANDING);
    Vibration();
    m_side->ShowLanding(PlaceOf(*m_side->playerPenguin2d) + Vec3(5, -90));
    StartRoutine(CameraVibration(0.3f, 0.5f));
    StartRoutine(Squash(m_side->penguinRotObj, 0.25f));
}

// Flat, then tall, then normal: an amount of 0.25 gives 1.25 by 0.75, then 0.8 by 1.25. It returns
// when the last tween has just begun, so the shape settles 0.08 seconds later.
Routine FirstPenguinController::Squash(Ref<GameObject> object, float amount) {
    MyTween::Add(object.get(), 0.12f)->Scale({1 + amount, 1 - amount, 1}, &MyTween::EaseSineOut);
    co_await Seconds(0.12f);
    MyTween::Add(object.get(), 0.12f)->Scale({1 - amount * 0.8f, 1 + amount, 1}, &MyTween::EaseSineOut);
    co_await Seconds(0.12f);
    MyTween::Add(object.get(), 0.08f)->Scale(Scale(1.0f), &MyTween::EaseSineOut);
}

// Opens, stands, closes. The caller goes on after openTime + standing + 0.3, which leaves 0.1 of
// quiet once the balloon is shut. The lines of CoolAnimation take 1.6 and 2.0 seconds.
Routine FirstPenguinController::Talk(SpeechPlate balloon, Vec3 pos, float size, float openTime,
                                     float standing) {
    balloon.object->transform().SetLocalPosition(pos);
    Sound(SeType::COMMON_TALK, 1.5f);
    MyTween::Add(balloon.object.get(), openTime)->Scale(Scale(size), &MyTween::EaseSineIn);
    co_await Seconds(openTime + standing);
    MyTween::Add(balloon.object.get(), 0.2f)->Scale({}, &MyTween::EaseSineOut);
    co_await Seconds(0.3f);
}

// ---------------------------------------------------------------------------------------------------------
// The grades

Routine FirstPenguinController::CoolAnimation() {
    GameObject& whale = *m_side->whale;
    // Runs from 50 down to 0 over the same progress that moves the landing point from 280 to 230
    // before the girl, so the whale keeps the same distance to where he lands.
    const float left =
        50.0f * (1.0f - (progress - THRESHOLD_COOL) / (THRESHOLD_COOL_PERFECT - THRESHOLD_COOL));
    whale.transform().SetLocalPosition(SideView::WHALE - Vec3(left + 220.0f, 0));
    m_side->fukidashiF.Write("Oh!\nMy hero!", 48);
    m_side->fukidashiM.Write("I LOVE YOU!", 45);
    co_await CommonAnimation();
    co_await Seconds(0.7f);
    AskFigure(*m_side->whale, "cool");
    Sound(SeType::PENGUIN_SURFACING);
    AskFigure(*m_side->penguinRotObj, "good");
    co_await Seconds(0.25f);
    co_await Talk(m_side->fukidashiM, PlaceOf(*m_side->playerPenguin2d) + BALLOON_M, 0.9f, 0.2f, 1.1f);
    AskFigure(*m_side->girlPenguin, "cool_heart");
    co_await Talk(m_side->fukidashiF, PlaceOf(*m_side->girlPenguin) + BALLOON_F, 0.9f, 0.2f, 1.5f);

    AskFigure(*m_side->girlPenguin, "cool_walk");
    // ReconnectingViewResult puts her at the same 145 beside him; change both together.
    const Vec3 beside(PlaceOf(*m_side->playerPenguin2d).x + 145.0f, PlaceOf(*m_side->girlPenguin).y);
    MyTween::Add(m_side->girlPenguin.get(), 0.7f)->Move(beside, &MyTween::EaseSineInOut);
    co_await Seconds(0.7f);
    AskFigure(*m_side->girlPenguin, "cool_kiss");
    AskFigure(*m_side->penguinRotObj, "cool2");
    StartRoutine(Squash(m_side->playerPenguin2d, 0.35f));
    for (int kiss = 0; kiss < 4; ++kiss) {
        // Cuts the previous kiss, so the four don't overlap.
        SoundManager::instance().StopSe();
        Sound(SeType::PENGUIN_KISS);
        co_await Seconds(0.5f);
    }
}

void FirstPenguinController::SeekWhale(int32_t frame) {
    // The whale may have been halted at speed 0, so it is set going before the jump to the frame.
    SetFigureSpeed(*m_side->whale, 1.0f);
    PlayPosAnimator(m_side->whale->GetComponent<Animator>(),
                    static_cast<float>(frame) / static_cast<float>(WHALE_ANIME_TOTAL_FRAME));
}

// Serves GOOD and the weaker jump that still reaches the ice; isGood picks words, whale position
// and zoom. part has a meaning for GOOD only and is used only there.
Routine FirstPenguinController::GoodAnimation() {
    const bool isGood = m_eval == Evaluation::GOOD;
    const float part = (progress - THRESHOLD_GOOD) / (THRESHOLD_COOL - THRESHOLD_GOOD);
    m_side->fukidashiF.Write(isGood ? "お友達からで" : "ビビってるくせに…\nいい度胸ね！", isGood ? 48 : 34);
    m_side->fukidashiM.Write("I LOVE YOU!", 45);
    m_side->whale->transform().SetLocalPosition(SideView::WHALE +
                                                Vec3(isGood ? part * 310.0f - 940.0f : -840.0f, -40));
    AskFigure(*m_side->whale, "good", 0.0f);  // she waits, and sees him land
    co_await CommonAnimation();
    SeekWhale(WHALE_ANIME_FRAME_DOWN);  // she has seen enough, and dives
    // Halts the whale one second after landing. The next SeekWhale comes after about 2.75 seconds;
    // if the talk before it were cut to less than this delay, the halt would hit that scene
    // instead.
    ExecDelay(WHALE_DIVES, Bind(this, [this] { SetFigureSpeed(*m_side->whale, 0.0f); }));
    co_await Seconds(0.7f);
    AskFigure(*m_side->penguinRotObj, "good");
    co_await Seconds(0.25f);
    co_await Talk(m_side->fukidashiM, PlaceOf(*m_side->playerPenguin2d) + BALLOON_M, 1.0f, 0.3f, 1.2f);

    // Between the two lies a lot of ice.
    SeekWhale(WHALE_ANIME_FRAME_FLIP);
    const Vec3 penguin = PlaceOf(*m_side->playerPenguin2d), girl = PlaceOf(*m_side->girlPenguin);
    const float half = (girl.x - penguin.x) * 0.5f;
    // Widens the view with the distance between the two. With half = 400 and a view 1000 wide it
    // is 0.6 * 2.2 = 1.32, or 1.56 for the weaker jump; it doesn't go below 1, so the camera never
    // moves in.
    const float size =
        std::max((half + 200.0f) / static_cast<float>(ViewWidth()) * (isGood ? 2.2f : 2.6f), 1.0f);
    MyTween::Add(&mainCamera->gameObject(), 0.45f)
        ->Move({penguin.x + half, PlaceOf(mainCamera->gameObject()).y}, &MyTween::EaseSineOut);
    co_await ChangeCameraSize(size, 0.45f);
    co_await Seconds(0.18f);
    AskFigure(*m_side->girlPenguin, "good_over");
    if (!isGood) Sound(SeType::SETTAI_NG, 1.2f, 0.15f);
    // Falls into the girl's line, which starts right after this.
    ExecDelay(0.7f, Bind(this, [this] { SeekWhale(WHALE_ANIME_FRAME_SURPRIZED); }));
    // Scaled with the view, so the balloon looks equally large however far the camera has drawn
    // back. At size 1.32 it is scaled to 1.12 and shifted by -79 and 22.
    co_await Talk(m_side->fukidashiF, girl + BALLOON_F + Vec3(-60.0f * size, (size - 1.0f) * 70.0f),
                  size * 0.85f, 0.25f, 1.65f);
}

Routine FirstPenguinController::OverAnimation() {
    m_side->fukidashiF.Write("ないわ～", 48);
    m_side->whale->transform().SetLocalPosition(SideView::WHALE + Vec3(-700, -100));
    AskFigure(*m_side->girlPenguin, "wait");
    // The fall on the ramp only fills the time until the side view takes over. There he comes down
    // from 1100 above the water in 0.45 seconds, nearly straight, with an arch of just 10.
    RoutineHandle fall = StartRoutine(m_ramp->FallOff(50.0f, PRACTICE_FALL));
    co_await Seconds(0.18f);
    const Vec3 water(m_side->CliffEnd().x + 2500.0f, -70);
    AskFigure(*m_side->penguinRotObj, "glide_squat");
    m_side->penguinRotObj->transform().SetLocalAngles({0, 0, -110});
    RoutineHandle arc = StartRoutine(DuringAction(
        0.45f,
        Bind(this, [=, this](float part) { PlacePenguin(water + Vec3(-260, 1100), water, 10.0f, part); })));
    co_await NextFrame();
    co_await SwitchToSideView();
    // Stopped only when the side view is in front.
    fall.Stop();
    co_await arc;

    isChaseCam = false;
    PlayClimax(SeType::PENGUIN_SPLASH, SeType::CLIMAX_SLAM);
    Vibration();
    m_side->ShowSplash(water);
    // Hidden behind the splash for 0.9 seconds; meanwhile he can be turned upright and moved to
    // the place where he sticks out.
    m_side->playerPenguin2d->SetActive(false);
    co_await Seconds(0.9f);
    m_side->playerPenguin2d->SetActive(true);
    m_side->penguinRotObj->transform().SetLocalAngles({});
    m_side->playerPenguin2d->transform().SetLocalPosition(water + Vec3(0, 70));
    AskFigure(*m_side->penguinRotObj, "stickout");
    Sound(SeType::FLYMOON_SWIMMING, 1.2f);
    MyTween::Add(&mainCamera->gameObject(), 0.5f)->Move(water + Vec3(0, 90), &MyTween::EaseCubicInOut);
    StartRoutine(ChangeCameraSize(0.55f, 0.5f));
    co_await Seconds(1.5f);

    // The lady has seen it all.
    const Vec3 girl = PlaceOf(*m_side->girlPenguin);
    // ReconnectingViewResult repeats this camera place and the size 1.35, so the two must stay the
    // same.
    MyTween::Add(&mainCamera->gameObject(), 0.7f)->Move({girl.x - 250.0f, 200}, &MyTween::EaseCubicInOut);
    StartRoutine(ChangeCameraSize(1.35f, 0.4f));
    co_await Seconds(0.5f);
    AskFigure(*m_side->whale, "over");
    Sound(SeType::PENGUIN_SPLASH);
    m_side->ShowSplash(PlaceOf(*m_side->whale) + Vec3(0, 140));
    co_await Seconds(0.5f);
    AskFigure(*m_side->girlPenguin, "good_over");
    Sound(SeType::SETTAI_NG, 2.0f, 0.15f);
    co_await Talk(m_side->fukidashiF, girl + BALLOON_F, 1.0f, 0.25f, 1.6f);
}

// ---------------------------------------------------------------------------------------------------------
// The last picture, for a phone that comes back now

Routine FirstPenguinController::ReconnectingViewResult() {
    // Nothing has been played on this phone, so progress and grade are worked out from the active
    // player's stored result. LandingPoint needs both below.
    progress = ActivePlayerPlayData2(PlayMode::PRODUCTION).m_progress;
    m_eval = CalcEvaluation(progress);
    m_ramp->SetInFront(false);
    AskFigure(*m_side->girlPenguin, m_eval == Evaluation::COOL ? "cool_kiss" : "good_over");
    const Vec3 girl = PlaceOf(*m_side->girlPenguin);
    // A timeout gets the same picture as a fall: the girl alone, without the penguin.
    if (m_eval == Evaluation::OVER || m_eval == Evaluation::TIMEOUT) {
        m_side->playerPenguin2d->SetActive(false);
        mainCamera->SetOrthographic(1.35f);
        mainCamera->transform().SetLocalPosition({girl.x - 250.0f, 200});
    } else {
        const Vec3 penguin = LandingPoint();
        m_side->playerPenguin2d->transform().SetLocalPosition(penguin);
        AskFigure(*m_side->penguinRotObj, m_eval == Evaluation::COOL ? "cool2" : "good");
        if (m_eval == Evaluation::COOL)
            m_side->girlPenguin->transform().SetLocalPosition({penguin.x + 145.0f, girl.y});
        // girl was read before she was moved beside him, so for COOL this still measures to her
        // first place.
        const float half = (girl.x - penguin.x) * 0.5f;
        mainCamera->transform().SetLocalPosition({penguin.x + half, penguin.y - 30.0f});
        mainCamera->SetOrthographic(std::max((half + 200.0f) / static_cast<float>(ViewWidth()) * 2.2f, 1.0f));
    }
    co_await FadeOutForReconnecting();
}

}  // namespace game::firstpenguin
