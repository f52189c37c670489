// What the spy does where he has stopped: one scene a grade, and its last picture for phones that come back.
#include "engine/draw/Camera.h"
#include "engine/kernel/Time.h"
#include "game/minigame/games/VuzOder/VuzOder.h"
#include "game/sound/SoundManager.h"

namespace game::vuzoder {
namespace {

constexpr Vec3 TYPING_POS{38, 10};          // he lies over the keys
constexpr Vec3 UPSIDE_DOWN_POS{-54, 117};   // he hangs by his legs
constexpr float UPSIDE_DOWN_HEIGHT = -300;  // so his hands reach the keys

}  // namespace

Routine VuzOderController::SceneOf(Result result) {
    switch (result) {
        case Result::PERFECT_COOL: return StartVuzOderPerfectCoolAnime();
        case Result::COOL: return StartVuzOderCoolAnime();
        case Result::GOOD: return StartVuzOderGoodAnime();
        case Result::ZUZUBELL: return StartVuzOderZuzubellAnime();
        // OVER leaves the switch, so the line below also answers for a value outside the list.
        case Result::OVER: break;
    }
    return StartVuzOderOverAnime();
}

// Nose on the floor, he types right where he stopped.
Routine VuzOderController::StartVuzOderPerfectCoolAnime() {
    const Ref<Spy> spy = m_room->spy;
    const Ref<Computer> computer = m_room->computer;
    spy->MoveFigureBy(TYPING_POS, 0.1f);
    co_await spy->Request("PCool_1");
    spy->HoldKeys(true);
    co_await computer->StartDownload();
    computer->Clatter(true);
    // The loop sound needs its own stop: Clatter(false) silences nothing, it just ends the shaking
    // and the words. Keep both pairs together when steps are moved.
    PlayLoopSeControll(SeType::SPY_KATAKATA);
    co_await computer->FastFill();
    computer->Clatter(false);
    StopSeControll(SeType::SPY_KATAKATA);
    // He is frozen while the stamp appears. Freeze and HoldKeys are both taken back before the
    // next pose is requested.
    spy->Freeze(true);
    co_await Seconds(0.1f);
    co_await computer->DownloadFinish();
    co_await Seconds(0.5f);
    spy->Freeze(false);
    spy->HoldKeys(false);
    co_await spy->Request("PCool_2");
    co_await FlashGlasses();
}

// He swings down, hangs by his legs and reaches the keys from above.
Routine VuzOderController::StartVuzOderCoolAnime() {
    const Ref<Spy> spy = m_room->spy;
    const Ref<Computer> computer = m_room->computer;
    Sound(SeType::ZUJULI_PULL);
    co_await spy->Request("Cool_1");
    spy->MoveFigureBy(UPSIDE_DOWN_POS, 0.6f);
    // This wait outlasts the 0.6 s move, so FigurePos below is read when he has arrived and not on
    // the way.
    co_await Seconds(0.7f);
    co_await spy->Request("Cool_2");
    // The distance still missing to -300: from a height of 100 it would be -400. It is kept
    // because the same way, negated, lifts him back after the download.
    const float way = UPSIDE_DOWN_HEIGHT - spy->FigurePos().y;
    spy->MoveFigureBy({0, way}, 0.333f);
    co_await Seconds(0.35f);
    spy->Play("spy_leg_operation02");
    spy->HoldKeys(true);
    PlayLoopSeControll(SeType::SPY_KATAKATA);
    co_await computer->StartDownload();
    computer->Clatter(true);
    co_await computer->FastFill();
    computer->Clatter(false);
    StopSeControll(SeType::SPY_KATAKATA);
    spy->HoldKeys(false);
    co_await spy->Request("Cool_2_finish");
    co_await computer->DownloadFinish();
    co_await Seconds(0.2f);
    spy->MoveFigureBy({0, -way}, 0.333f);
    co_await Seconds(0.4f);
    spy->Play("spy_cool_pose_02");
    co_await FlashGlasses();
}

Routine VuzOderController::FlashGlasses() {
    Sound(SeType::ZUZUCURE_SHUZA);
    co_await Seconds(0.75f);
    Sound(SeType::GIRI2_KIRAN);
    co_await Seconds(0.55f);
}

// Too high for his arms: he types with telescopic pointers, and they pull him up too early.
Routine VuzOderController::StartVuzOderGoodAnime() {
    const Ref<Spy> spy = m_room->spy;
    const Ref<Computer> computer = m_room->computer;
    Sound(SeType::CAFE_SUCHA);
    co_await spy->Request("Good_1");
    Sound(SeType::ACHIRA_KASHIKOMARI, 1.0f, 0.6f);
    co_await spy->DrawSticks();
    co_await Seconds(0.2f);
    PlayLoopSeControll(SeType::SPY_KATAKATA);
    computer->Clatter(true);
    spy->Play("spy_stick_operation");
    co_await computer->StartDownload();
    co_await computer->SlowFill(0.22f);
    // The second routine runs beside this one and outlives it: its fixed waits alone take 1.6 s,
    // against 1.2 s here. It takes over with the noise and the loop sound still on, and has to end
    // both.
    m_afterScene = StartRoutine(StartVuzOderGoodAnimeAfter());
    co_await Seconds(1.2f);  // the grade comes while he flies away
}

Routine VuzOderController::StartVuzOderGoodAnimeAfter() {
    Ref<Spy> spy = m_room->spy;
    // The bar isn't started anew; it creeps on from where the call with 0.22 left it.
    co_await m_room->computer->SlowFill(0.25f);
    m_room->computer->Clatter(false);
    StopSeControll(SeType::SPY_KATAKATA);
    spy->Cry();
    co_await spy->Request("Batabata");
    spy->MoveBy({0, 16}, 0.4f, &MyTween::EaseSineIn);
    co_await Seconds(0.6f);
    spy->FlyUp(2500.0f, 1.0f);
    // The flight takes this whole second, so the sticks are dropped when he is already up.
    co_await Seconds(1.0f);
    co_await spy->DropSticks();
}

// So high up there is only a guard, who opens a door and wonders.
Routine VuzOderController::StartVuzOderZuzubellAnime() {
    const Ref<Spy> spy = m_room->spy;
    const Ref<Guard> guard = m_room->guard;
    // Nothing in this scene places the guard, so StandAt has to come before it. The loop sound
    // lasts just as long as the door takes to open.
    co_await spy->Request("Batabata");
    PlayLoopSeControll(SeType::FLYMOON_SWIMMING);
    co_await guard->OpenDoor();
    StopSeControll(SeType::FLYMOON_SWIMMING);
    co_await spy->Request("Chicken_1");
    co_await guard->Ask();
}

Routine VuzOderController::StartVuzOderOverAnime() {
    Ref<Alarm> alarm = m_room->alarm;
    PlayLoopSeControll(SeType::SPY_BUZZER);
    // Started on the alarm and not awaited, so it runs along with GunAnime. The buzzer follows
    // GunAnime alone and stops when that ends.
    alarm->StartRoutine(alarm->LumpAnime());
    co_await alarm->GunAnime();
    StopSeControll(SeType::SPY_BUZZER);
    co_await Seconds(0.2f);
}

void VuzOderController::ShowLastPicture(Result result) {
    Spy& spy = *m_room->spy;
    Computer& computer = *m_room->computer;
    // This case leaves before HangAt, as he lies below and doesn't hang. The keyboard is hidden
    // because KeyboardFlies would have carried it off by now.
    if (result == Result::OVER) {
        spy.Crash();
        computer.keyboard->gameObject().SetActive(false);
        computer.ShowWarning();
        return m_room->alarm->ShowAll();
    }
    // The figure's offsets below are added to this place, so it has to be set first. With a time
    // of 0 they are jumps, not moves.
    spy.HangAt(EndDist());
    switch (result) {
        case Result::PERFECT_COOL:
            spy.MoveFigureBy(TYPING_POS, 0.0f);
            spy.Play("spy_cool_pose_01", 1.0f);
            return computer.ShowDownload("txt_Complete_01", 1.0f);
        case Result::COOL:
            spy.MoveFigureBy(UPSIDE_DOWN_POS, 0.0f);
            spy.Play("spy_cool_pose_02", 1.0f);
            return computer.ShowDownload("txt_Complete_01", 1.0f);
        case Result::GOOD:
            // The scene ends with him flown away, so he is put far above the picture. The bar
            // stands at 0.25, where the second SlowFill stops.
            spy.MoveFigureBy({0, 5000}, 0.0f);
            spy.ShowSticks();
            return computer.ShowDownload("txt_Download_01", 0.25f);
        default: {
            // ZUZUBELL is what is left here. The camera is set 200 above him and the guard is
            // placed from the camera. StandAt puts back the first seam picture, so ShowOpen has to
            // follow it.
            const Vec3 camera = spy.Pos() + Vec3(0, 200);
            MoveCamera(camera);
            m_room->guard->StandAt(camera + GUARD_POS);
            m_room->guard->ShowOpen();
            spy.Play("spy_doumo", 1.0f);
        }
    }
}

}  // namespace game::vuzoder
