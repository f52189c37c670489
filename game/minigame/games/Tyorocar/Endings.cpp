// What the others say: the gang to every run, and the senior to a car that wakes him.
#include "engine/draw/Camera.h"
#include "game/minigame/framework/effects/ConcentrationLineObject.h"
#include "game/minigame/framework/effects/TimeoutBomb.h"
#include "game/minigame/games/Tyorocar/Tyorocar.h"

namespace game::tyorocar {
namespace {

using GayaFace = Gang::GayaFace;

constexpr float BOAST_TIME = 2.1f;   // until the last of them says that he could do that, too
constexpr float LOUD_TIME = 1.7f;    // until somebody who boasts has been heard
constexpr float ERRAND_TIME = 2.1f;  // until he has been sent for a bun, and runs

}  // namespace

// How far away the line still was: from there to the car in one picture.
Routine TTyorocarController::LookBack() {
    // Left at 800 or less, the line is near enough for the present picture. Above that, part grows
    // to 1 over the next 10350 and sets both how long the camera takes and how far it draws back.
    constexpr float NEAR_ENOUGH = 800.0f, LONGEST = 10350.0f, GROWTH = 12.1f;
    // Off before the camera is moved by hand.
    m_follows = false;
    co_await Seconds(0.35f);
    const float left = m_course.GoalLine() - m_carX;
    if (left <= NEAR_ENOUGH) co_return;
    // With 5975 left, part is 0.5: the move takes 0.8 s and the size grows by 6.05.
    const float part = std::min((left - NEAR_ENOUGH) / LONGEST, 1.0f), time = 0.5f + 0.6f * part;
    Vec3 pos = mainCamera->transform().LocalPosition();
    pos.x = m_carX + left * 0.5f - 150.0f;
    MyTween::Add(&mainCamera->gameObject(), time)->Move(pos, &MyTween::EaseQuadInOut);
    co_await ChangeCameraSize(ZOOM_IN_CAMERA_SIZE * 1.2f + GROWTH * part, time);
    co_await Seconds(0.4f);
}

// Only the bubble bursts here, he doesn't wake: practice ends with the fall and the gang's words.
// Both kinds of COOL share one answer, and evaluations without a case get the default one.
Routine TTyorocarController::ShowPracticeResult() {
    const bool isOver = m_eval == Evaluation::OVER;
    if (isOver) {
        m_follows = false;
        StopSeControll(SNORE);
        Vibration();
        m_room->BurstBubble();
        co_await m_room->Fall();
    } else {
        co_await Seconds(0.5f);
    }
    goalDistanceViewer->gameObject().SetActive(false);
    switch (m_eval) {
        case Evaluation::COOL:
        case Evaluation::COOL_PERFECT:
            co_return co_await m_gang->Comment(GayaFace::RESPECT, {"ＣＯＯＬですぜぇ\nアニキ！！！"}, 1.35f);
        case Evaluation::GOOD:
            co_return co_await m_gang->Comment(GayaFace::DISAPPOINT, {"ＧＯＯＤ！\nまぁまぁっすね"}, 1.35f);
        case Evaluation::ZUZUBELL:
            co_return co_await m_gang->Comment(
                GayaFace::ANGER, {"ＺＵＺＵＢＥＬＬだ！", "ヘタレてんじゃねーぞ\nコラァ！"}, 1.35f);
        case Evaluation::OVER:
            co_return co_await m_gang->Comment(GayaFace::DISAPPOINT, {"ＯＶＥＲ…\n失望しましたぜ……"}, 1.35f);
        default: co_return co_await m_gang->Comment(GayaFace::ANGER, {"やる気あんのか\nあぁん？"}, 1.35f);
    }
}

// Returns at once. The distance goes 1.5 s later by itself, while the ending is already running.
void TTyorocarController::EndRun() {
    LeaveMusicFor(SeType::GIRISIEN_SE01, 0.8f, 0.35f);
    StopSeControll(SNORE);
    ExecDelay(1.5f, Bind(this, [this] { goalDistanceViewer->gameObject().SetActive(false); }));
}

Routine TTyorocarController::CoolAnimation() {
    EndRun();
    co_await Seconds(1.2f);
    co_await m_gang->Comment(
        GayaFace::RESPECT, {"す、すげぇ！\nさすが鳥高の狂犬と言われた\n" + activePlayerName() + "さんだー！"},
        2.0f);
    // Has to be set before the wait for Boast. That lasts 2.65 s with its words up from 0.4 s on,
    // so the fright at 1.7 s strikes while he still stands there.
    ExecDelay(LOUD_TIME, Bind(this, [this] { StartRoutine(HearBoaster()); }));
    co_await m_gang->Boast(PlayerHead(), "フッ\nわかりゃいんだよ\nシャバ僧共", 2.0f);
}

// Not quite as fearless as all that.
Routine TTyorocarController::HearBoaster() {
    m_gang->Freeze();
    co_await m_room->StirSenpai();
}

Routine TTyorocarController::GoodAnimation() {
    EndRun();
    co_await Seconds(1.2f);
    if (m_eval == Evaluation::GOOD) {
        // The third of the gang speaks 1.75 s into Comment, so the other car starts just after his
        // boast. It needs 0.8 s to the edge, and the strip stands until about 3.45 s, so his gasp
        // is still seen.
        ExecDelay(BOAST_TIME, Bind(this, [this] { StartRoutine(LetBoasterTry()); }));
        co_await m_gang->Comment(GayaFace::DISAPPOINT, {"まぁまぁだな", "まぁまぁだ", "俺でもできるぜ"},
                                 1.7f);
    } else {
        // The errand takes 1.7 s and ends just before Comment does, at 3.9 s. Comment hides the
        // errand only at its start, so it doesn't cut this one off.
        ExecDelay(ERRAND_TIME, Bind(this, [this] { StartRoutine(m_gang->RunErrand(PlayerHead())); }));
        co_await m_gang->Comment(
            GayaFace::ANGER,
            {"おい！\nビビッてんだろうが！", "引っ込めチキン野郎！", "焼きそばパン\n買ってこいや！"}, 1.7f);
    }
}

Routine TTyorocarController::LetBoasterTry() {
    co_await m_room->AnotherTries(m_carX);
    m_gang->Gasp();
}

Routine TTyorocarController::OverAnimation() {
    EndRun();
    m_follows = false;
    Vibration();
    MyTween::Add(&mainCamera->gameObject(), 0.3f)->Move(m_room->EndCameraPos(), &MyTween::EaseQuadOut);
    // Not awaited: the car falls for 1.5 s while he is woken after 0.45 s. It is in the water
    // before he lands at about 2.25 s.
    StartRoutine(m_room->Fall());
    co_await Seconds(0.45f);
    co_await m_room->WakeSenpai();
    // The row doesn't bear him.
    PlayClimax(SeType::SAMURAI_PUT_FLOOR, SeType::CLIMAX_SLAM);
    Vibration();
    m_room->BreakDesk();
    co_await CameraVibration(0.4f, 2.1f);
    concentrationLine->gameObject().SetActive(true);
    // Zoom and move both take 0.3 s side by side, and the wait below lets them finish before the
    // next shaking starts.
    StartRoutine(ChangeCameraSize(0.95f, 0.3f));
    MyTween::Add(&mainCamera->gameObject(), 0.3f)->Move(m_room->SenpaiPos(), &MyTween::EaseCubicInOut);
    Vibration();
    co_await Seconds(0.3f);
    StartRoutine(CameraVibration(0.5f, 1.6f));
    co_await m_gang->Roar("ヤんのがゴラァ！", 1.6f);
    concentrationLine->gameObject().SetActive(false);
}

}  // namespace game::tyorocar
