// What becomes of a shot: the kick itself, and ten ways in which it can end.
#include <algorithm>

#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/physics/BoxShape.h"
#include "game/core/Chance.h"
#include "game/minigame/framework/effects/ConcentrationLineObject.h"
#include "game/minigame/framework/viewers/LastMetreViewer.h"
#include "game/minigame/games/FreeKick/FreeKick.h"
#include "game/minigame/games/FreeKick/GoalCaption.h"

namespace game::freekick {
namespace {

using ZadedState = Commentator::ZadedState;

// What the commentator says: to the opening, a CRAZY goal, a NICE one, a catch, a hit in the face, a wide
// shot, the post, and a ball beside it.
constexpr std::string_view USER_NAME = "user_name";
// The first index is the group, in the order given above, the second the sentence. Groups of two
// leave the third entry empty. Line and its callers use these numbers directly, so a new group
// belongs at the end.
constexpr std::string_view FUKIDASHI_SENTENCE[][3] = {
    {"さぁ、決勝戦最後の\nシュートチャンス！", "ここは左ゴールポスト\nギリギリを狙って\nいきたいところ！"},
    {"ゴーール!!!", "user_nameが\n逆転ゴールを\n決めましたー！", "まさに\nイナズマシュートです！"},
    {"ゴール!!", "キーパー\n弾こうとしましたが\nボールの勢いを\n殺しきれなかったー！",
     "危ないところでしたが\nなんとか入りました\nまずまずの結果です"},
    {"しかしキーパー\nガッチリキャッチ！", "ヘタレがビビったのか\n得点ならずー！"},
    {"しかしこれは\nディフェンダーの\n顔面に直撃！", "流石にビビりすぎだぞ\nuser_name！"},
    {"ボールは\n大きくそれました", "勝負から逃げたのか\nuser_name", "……これはとんでもない\nヘタレですね"},
    {"しかしこれは\nポストに直撃!", "ポストに当てる\n競技ではない事を\n知っているのか心配です"},
    {"ボールは\n大きくそれました", "ビビるビビらないの前に\nヘタクソですね"},
};

}  // namespace

std::string FreeKickController::Line(size_t group, size_t index) {
    std::string line(FUKIDASHI_SENTENCE[group][index]);
    // Replaces the first place only, which is enough as long as no sentence holds the name twice.
    // The text is a copy, so the table keeps its placeholder for the next player.
    if (const size_t at = line.find(USER_NAME); at != std::string::npos)
        line.replace(at, USER_NAME.size(), activePlayerName());
    return line;
}

Routine FreeKickController::Comment(size_t group, float firstWait, float secondWait, MyTween::Easing easing) {
    // Shows sentences 0 and 1 only; a third one is up to the caller. The easing goes to the first,
    // since the balloon is still open when the second begins.
    co_await m_commentator->ShowFukidashi(Line(group, 0), firstWait, std::move(easing));
    co_await m_commentator->ShowFukidashi(Line(group, 1), secondWait);
}

void FreeKickController::ShowEffectHit(Vec3 pos) {
    effect_hit->transform().SetLocalPosition(pos);
    effect_hit->Fade(1.0f, 0.0f, 0.5f, &MyTween::EaseSineIn);
}

void FreeKickController::StopMusic(float fade) { LeaveMusicFor(SeType::GIRISIEN_SE01, fade, 0.35f); }

// ---------------------------------------------------------------------------------------------------------
// The kick

Routine FreeKickController::CommonAnimation() {
    // The part that the endings share. It returns when the ball has arrived, so what follows it in
    // an ending starts from the ball's final place.
    concentrationLine->gameObject().SetActive(true);
    if (isShootFailure) {
        Sound(SeType::PENGUIN_JUMP1);
        StopMusic(0.15f);
    } else {
        Sound(SeType::CHANBA_KICK, 1.2f);
    }
    Vibration();
    m_commentator->Slide(true, 0.3f, 0.3f, &MyTween::EaseBackOut);
    // The booth starts to slide after 0.3 s and arrives at 0.6 s, so the call begins while he is
    // still coming in.
    ExecDelay(0.4f, Bind(this, [this] { m_commentator->CallShot(); }));
    m_delayed = StartRoutine(CloseShotCall());
    co_await KickAnimation();
}

// A goal needs the room for its own word.
Routine FreeKickController::CloseShotCall() {
    co_await Seconds(2.1f);
    // Leaves the balloon alone if another line has replaced the call, or if the shot is no goal.
    // Goals run from THRESHOLD_GOOD up to and including PROGRESS_MAX.
    if (!m_commentator->CallsShot() || progress < THRESHOLD_GOOD || progress > PROGRESS_MAX) co_return;
    // Stopped before the balloon closes, or the call could go on in it.
    m_commentator->StopShot();
    m_commentator->HideFukidashi(0.2f, &MyTween::EaseSineOut);
}

Routine FreeKickController::KickAnimation() {
    const Vec3 from = m_ball->KickPos();
    const Flight flight = PlanFlight(from, playerFlickDirection, progress, isShootFailure, Chance().Float(),
                                     m_wall->MiddlePos(), Wall::FaceHeight());
    // Off while the ball follows its planned way, and on again at the end of this routine. An
    // ending that needs them off for longer must switch them off after CommonAnimation, as
    // GoodAnimation and HitsWall do.
    m_wall->SetCollides(false);
    m_keeper->Collider().SetEnabled(false);
    // Started here and awaited further down, so that camera, keeper and wall act during the
    // flight.
    RoutineHandle kick = m_ball->StartRoutine(m_ball->Fly(flight));
    if (progress >= THRESHOLD_ZUZUBELL1) {
        // 90 degrees is straight ahead, 135 is half way to the left; the camera doesn't follow to
        // the right.
        const float angle = std::clamp(AngleOf(playerFlickDirection), 90.0f, 135.0f);
        // The camera goes 65% of the flight within limits: 1300 for a length of 2000, but at least
        // 200 and at most 1800.
        const float way = std::clamp(flight.length * 0.65f, 200.0f, 1800.0f);
        // Takes 1.9 times as long as the flight, so the camera is still gliding when the ball
        // arrives, with about 74% of its way behind it.
        MyTween::Add(&mainCamera->gameObject(), 1.9f * flight.time)
            ->Move(CAMERA_INIT_POS + Vec3(CosDegrees(angle), 0, SinDegrees(angle)) * way,
                   &MyTween::EaseSineOut);
        if (progress < THRESHOLD_GOOD) m_wallFade = StartRoutine(FadeWallOut());
        const float wait = progress >= THRESHOLD_COOL ? 0.34f : progress >= THRESHOLD_GOOD ? 0.355f : 0.453f;
        co_await Seconds(wait);
        // He gets the time that is left after the wait, so that his dive is timed to the ball's
        // arrival.
        m_keeper->Dive(progress, flight.time - wait);
        if (progress >= THRESHOLD_GOOD && progress < THRESHOLD_OVER)
            m_nearing = StartRoutine(ShowLastMetre(flight.time - wait));
    } else if (OutcomeOf(progress, isShootFailure) != Outcome::WALL) {
        m_wall->LookAfter();
    }
    co_await kick;
    // A GOOD goal and a failed kick get no cheers here.
    if (m_eval == Evaluation::COOL) {
        Sound(SeType::CHANBA_CHEERS1, 0.9f);
    } else if (m_eval != Evaluation::GOOD && !isShootFailure) {
        Sound(SeType::CHANBA_CHEERS2);
    }
    m_wall->SetCollides(true);
    m_keeper->Collider().SetEnabled(true);
}

// How near the ball comes to the post. Off the post's inside is as good as exactly there.
Routine FreeKickController::ShowLastMetre(float time) {
    // The distance in units of the record. From THRESHOLD_COOL_POST on it is 0, which also keeps
    // it from turning negative beyond PROGRESS_MAX.
    const float gap =
        static_cast<float>(MAX_RECORD) * (progress >= THRESHOLD_COOL_POST ? 0.0f : PROGRESS_MAX - progress);
    m_lastMetre->Show(AvatarOf(activePlayerInfo()));
    for (float t = 0.0f; t < time; t += Time::Delta()) {
        // Begins 400 above the real gap and closes in evenly: 200 above it at half time, and
        // nearly exact when the ball arrives.
        m_lastMetre->SetGap(gap + 400.0f * (1.0f - t / time));
        co_await NextFrame();
    }
    if (progress > PROGRESS_MAX) {
        m_lastMetre->Wreck();
    } else {
        m_lastMetre->Rest(gap);
    }
    co_await Seconds(1.6f);
    m_lastMetre->Hide();
}

void FreeKickController::MoveIn(Vec3 place, float distance) {
    constexpr float LOWEST = 80.0f;
    // The direction in which the camera looks at its starting angle. Going back along it from the
    // place puts that place in the middle of the picture, provided the camera still has this
    // angle.
    const Vec3 ahead =
        CamDirParallel * CosDegrees(CAMERA_INIT_ANGLE.x) - Vec3(0, SinDegrees(CAMERA_INIT_ANGLE.x), 0);
    Vec3 from = place - ahead * distance;
    // Lowers the camera so that the place appears above the middle: by 104 for a distance of 400.
    // It doesn't sink below LOWEST.
    from.y = std::max(from.y - 0.26f * distance, LOWEST);
    MyTween::Add(&mainCamera->gameObject(), 0.7f)->Move(from, &MyTween::EaseSineInOut);
}

// The camera flies past them.
Routine FreeKickController::FadeWallOut() {
    constexpr float BEFORE = 500.0f;
    // Depends on the camera move in KickAnimation; the wait ends only when the camera gets this
    // near.
    co_await Until(
        [this] { return mainCamera->transform().LocalPosition().z > m_wall->MiddlePos().z - BEFORE; });
    m_wall->FadeOut();
}

// ---------------------------------------------------------------------------------------------------------
// Goals

Routine FreeKickController::CoolAnimation() {
    co_await CommonAnimation();
    // Off so that this side can't throw the ball back as it leaves. It comes on again 0.35 s after
    // the bounce has begun.
    m_net->Wall(GoalNet::LEFT).SetEnabled(false);
    m_keeper->Land();
    const bool isPost = progress >= THRESHOLD_COOL_POST;
    if (isPost) {
        concentrationLine->gameObject().SetActive(false);
        ShowEffectHit({m_ball->Pos().x - 10.0f, m_ball->Pos().y, POST_Z});
        Sound(SeType::CHANBA_KAN, 1.35f);
        StopMusic(0.15f);
        // To the right and further in, away from the post it has hit.
        m_ball->Bounce(Normalized(Vec3(Chance().Float(0.6f, 1.2f), 0, Chance().Float(1.2f, 2.2f))), 8, 7);
    } else {
        constexpr float SPIN_TIME = 1.3f, NET_ROT_SPEED = 45.0f;
        Sound(SeType::CHANBA_GOAL1);
        StopMusic(0.3f);
        for (float t = 0.0f; t < SPIN_TIME; t += Time::Delta()) {
            // The ball spins on the spot, 45 degrees a frame at first, about 32 at half time and
            // almost 0 at the end.
            m_ball->SpinInNet(NET_ROT_SPEED * CosDegrees(90.0f * t / SPIN_TIME));
            co_await NextFrame();
        }
        concentrationLine->gameObject().SetActive(false);
        // The negative rise lets it drop at once instead of hopping up.
        m_ball->Bounce(Normalized(Vec3(Chance().Float(1.2f, 1.3f), 0, Chance().Float(1.0f, 1.3f))), 6, -2.5f);
    }
    ExecDelay(0.35f, Bind(this, [this] { m_net->Wall(GoalNet::LEFT).SetEnabled(true); }));
    m_keeper->Regret();
    co_await Seconds(isPost ? 1.25f : 0.7f);
    Sound(SeType::CHANBA_CHEERS1, 1.2f);
    confettiObj->SetActive(true);
    m_stadium->Cheer();
    // Awaited, so the commentator shouts only when the caption has had its turn.
    co_await m_caption->Show();
    Vibration();
    co_await m_commentator->Cry(Line(1, 0), 1.2f, 1.02f);
    m_commentator->ChangeZadedState(ZadedState::TALK2);
    co_await m_commentator->ShowFukidashi(Line(1, 1), 0.95f);
    co_await m_commentator->ShowFukidashi(Line(1, 2), 1.4f);
    m_commentator->HideFukidashi(0.4f);
}

Routine FreeKickController::GoodAnimation() {
    co_await CommonAnimation();
    // CommonAnimation has just switched it on. For the first 0.3 s of the bounce the ball must be
    // able to get past the keeper.
    m_keeper->Collider().SetEnabled(false);
    ExecDelay(0.3f, Bind(this, [this] { m_keeper->Collider().SetEnabled(true); }));
    m_keeper->Land();
    ShowEffectHit({m_ball->Pos().x, m_ball->Pos().y, GOAL_LINE - BALL_RADIUS});
    m_ball->Bounce(Normalized(Vec3(Chance().Float(-1.2f, -0.9f), 0, Chance().Float(1.4f, 1.6f))), 13, 11);
    Sound(SeType::CHANBA_GOAL2);
    StopMusic(0.5f);
    // Waits for the call at most 5 s; CloseShotCall may end it sooner.
    co_await m_commentator->AwaitShotCall(5.0f);
    concentrationLine->gameObject().SetActive(false);
    co_await Seconds(1.4f);
    co_await m_caption->Show();
    Vibration();
    co_await m_commentator->Cry(Line(2, 0), 0.95f, 1.02f);
    m_commentator->ChangeZadedState(ZadedState::TALK1);
    co_await m_commentator->ShowFukidashi(Line(2, 1), 1.1f);
    co_await m_commentator->ShowFukidashi(Line(2, 2), 1.5f);
    m_commentator->HideFukidashi(0.4f);
}

// ---------------------------------------------------------------------------------------------------------
// Too far from the post

Routine FreeKickController::ZuzubellAnimation() {
    co_await CommonAnimation();
    // A failed kick and a wide shot share the default branch. None of the three closes the
    // balloon, which is done once below.
    switch (OutcomeOf(progress, isShootFailure)) {
        case Outcome::CAUGHT: co_await KeeperCatches(); break;
        case Outcome::WALL: co_await HitsWall(); break;
        default: co_await GoesWide(); break;
    }
    m_commentator->HideFukidashi(0.4f);
}

Routine FreeKickController::KeeperCatches() {
    co_await NextFrame();
    // Before the ball is hung on him, so that it isn't dragged along by this last move.
    m_keeper->ReachTarget();
    // From here on the ball moves with the keeper. Keep::WORLD lets it stay where it is seen, but
    // Pos() is now relative to him and no longer to the pitch.
    m_ball->gameObject().SetParent(&m_keeper->gameObject(), Keep::WORLD);
    // OnFrame would place the shadow by Pos(), which no longer fits the pitch.
    m_ball->hasShadow = false;
    co_await Seconds(0.05f);
    const bool stands = IsMiddleCatch(progress);
    m_keeper->SwitchKeeperImage(stands ? Keeper::State::GUARD_MIDDLE : Keeper::State::CATCH);
    if (stands) {
        m_keeper->StepBack();
    } else {
        m_keeper->Land();
    }
    m_keeper->ShowEffectCatch(stands);
    Sound(SeType::PENGUIN_LANDING, 1.5f);
    concentrationLine->gameObject().SetActive(false);
    co_await Seconds(0.4f);
    StopMusic(0.3f);
    // Goes through the world position, because the ball's local one belongs to the keeper now. A
    // standing catch is shown from nearer than one in a dive.
    MoveIn(m_pitch->transform().ToLocal(m_ball->transform().Position()), stands ? 400.0f : 560.0f);
    m_keeper->Cuddle(stands);
    co_await Seconds(0.6f);
    m_commentator->ChangeZadedState(ZadedState::TALK1);
    co_await Comment(3, 1.05f, 1.3f, &MyTween::EaseBounceOut);
}

Routine FreeKickController::HitsWall() {
    // Works out from the kick and not from the ball's place who is hit, so it gives the player
    // that Crash needs.
    const size_t hit = m_wall->FindHit(m_ball->KickPos(), playerFlickDirection);
    // Two radii towards the camera, so that the ball doesn't cover the effect.
    ShowEffectHit(m_ball->Pos() - CamDirParallel * (2.0f * BALL_RADIUS));
    Sound(SeType::DEATHP_KICK, 1.6f);
    StopMusic(0.1f);
    concentrationLine->gameObject().SetActive(false);
    // CommonAnimation switched it on again; the ball leaves from right at the wall and would touch
    // it.
    m_wall->SetCollides(false);
    m_wall->Crash(hit);
    // Not normalized: the length of about 3 multiplies the speed, which makes some 10.5 units a
    // step back towards the camera.
    m_ball->Bounce({Chance().Float(-0.2f, 0.2f), 0, 0.2f * Chance().Float() - 3.0f}, 3.5f, 4.5f);
    m_wall->Fall();
    co_await Seconds(2.05f);
    m_commentator->StopShot();
    m_commentator->ChangeZadedState(ZadedState::TALK4);
    co_await Comment(4, 0.8f, 1.4f, &MyTween::EaseBounceOut);
}

Routine FreeKickController::GoesWide() {
    if (isShootFailure) {
        // A failed kick just goes on the way it was flicked, without an effect or a knock.
        m_ball->Bounce(playerFlickDirection, 3.5f, 9);
    } else {
        m_ball->Bounce(Normalized(Vec3(Chance().Float(0.6f, 0.8f), 0, -0.9f)), 10, 12);
        ShowEffectHit({m_ball->Pos().x + 20.0f, m_ball->Pos().y, -10});
        Sound(SeType::CHANBA_DON, 1.2f);
        StopMusic(0.1f);
        // Silences the late small hops while the commentator talks.
        ExecDelay(2.0f, Bind(this, [this] { m_ball->playsBounceSe = false; }));
    }
    concentrationLine->gameObject().SetActive(false);
    co_await Seconds(0.5f);
    MoveIn(m_wall->MiddlePos() + Vec3(0, 130, 0), 520.0f);
    co_await Seconds(0.5f);
    m_delayed = m_wall->StartRoutine(m_wall->Stare());
    // ShowFukidashi doesn't stop the call, which might otherwise still write into the same
    // balloon.
    m_commentator->StopShot();
    m_commentator->ChangeZadedState(ZadedState::TALK4);
    if (isShootFailure) {
        co_await Seconds(0.3f);
        // A failed kick gets only the third sentence of the group; a wide shot gets the first two.
        co_await m_commentator->ShowFukidashi(Line(5, 2), 1.2f, &MyTween::EaseBounceOut);
    } else {
        co_await Comment(5, 0.8f, 1.3f, &MyTween::EaseBounceOut);
    }
}

// ---------------------------------------------------------------------------------------------------------
// Beyond the limit

Routine FreeKickController::OverAnimation() {
    // Set before the kick and not set back here. The ground isn't one of the obstacles, so the
    // ball still bounces on it.
    m_ball->collides = false;  // it leaves round the goal
    co_await CommonAnimation();
    m_keeper->Land();
    const bool isPost = OutcomeOf(progress, false) == Outcome::POST;
    if (isPost) {
        m_ball->Bounce(Normalized(Vec3(-1, 0, -0.5f)), 9, 8);
        ShowEffectHit({m_ball->Pos().x - 10.0f, m_ball->Pos().y, GOAL_LINE - BALL_RADIUS});
        Sound(SeType::CHANBA_KAN, 1.35f);
        // Runs beside the comment, so the goal falls while he is talking.
        m_delayed = StartRoutine(GoalComesDown());
    } else {
        m_ball->Bounce(Normalized(Vec3(Chance().Float(-1.3f, -0.5f), 0, Chance().Float(-1.8f, -1.5f))), 9, 7);
        ShowEffectHit({m_ball->Pos().x + 20.0f, m_ball->Pos().y, -10});
        Sound(SeType::CHANBA_DON, 1.2f);
    }
    StopMusic(0.1f);
    concentrationLine->gameObject().SetActive(false);
    co_await Seconds(1.0f);
    m_commentator->ChangeZadedState(ZadedState::TALK4);
    co_await Comment(isPost ? 6 : 7, isPost ? 0.9f : 0.8f, isPost ? 1.45f : 1.3f, &MyTween::EaseBounceOut);
    m_commentator->HideFukidashi(0.4f);
}

// That post was hit once too often, and the keeper sits in a cage.
Routine FreeKickController::GoalComesDown() {
    constexpr float HUSH = 0.2f;
    co_await Seconds(1.1f);
    Sound(SeType::PENGUIN_JUMP1);
    // Counted from the same moment as Topple below, so the sound begins 0.2 s before TOPPLES is
    // over.
    ExecDelay(GoalNet::TOPPLES - HUSH,
              Bind(this, [this] { PlayClimax(SeType::CHANBA_DON, SeType::CLIMAX_SLAM, HUSH); }));
    co_await m_net->Topple();
    Vibration();
    m_keeper->Regret();
    MoveIn(m_keeper->transform().LocalPosition() + Vec3(0, 60, 0), 620.0f);
}

// ---------------------------------------------------------------------------------------------------------
// The result

Routine FreeKickController::ViewResult() {
    constexpr int32_t WIDE_MESSAGE = 6;
    // Only for shots from 0 up to THRESHOLD_ZUZUBELL2; a negative progress keeps the usual
    // message. It has to be set before the base class shows the result.
    if (m_eval == Evaluation::ZUZUBELL && progress >= 0.0f && progress < THRESHOLD_ZUZUBELL2)
        m_resultDialog->messageId = WIDE_MESSAGE;
    m_caption->Hide();
    // The ball may still be hopping behind the dialog.
    m_ball->playsBounceSe = false;
    co_await CommonMinigTempleteY::ViewResult();
}

// Off the inside of the post is as good as exactly on the line.
void FreeKickController::OverrideRecord(int32_t playerIndex, float progress_) {
    // Both ends count. It is the range in which ShowLastMetre comes to rest at a gap of 0, so the
    // two must change together.
    if (progress_ >= THRESHOLD_COOL_POST && progress_ <= PROGRESS_MAX) m_resultDialog->OverrideRecord(0);
}

}  // namespace game::freekick
