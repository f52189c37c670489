// He comes down: on target with a cat on his helmet, in the forest, among the
// enemy, or through the ground.
#include "engine/draw/Camera.h"
#include "game/core/Util.h"
#include "game/minigame/framework/effects/ConcentrationLineObject.h"
#include "game/minigame/games/SkyDiving/SkyDiving.h"

namespace game::skydiving {
namespace {

using Place = Landing::Place;

}  // namespace

// Plays the end of the jump, from the last moments in the sky to the final words. LeaveSky
// branches on m_eval and ends in ShowDirection, which swaps the sky for the landing scene and its
// camera. The three endings he survives go through Land, while OverAnimation calls LeaveSky itself
// and lets him crash. IsToBase picks the place throughout, and progress is handed on to the
// landing. The Reconnecting routines set up the same state at once for a player who comes back.
Routine SkyDivingController::LeaveSky() {
    if (m_eval == Evaluation::OVER) {
        // He falls on, and the pointer runs past the skull.
        m_arms->LetCatGo(0.6f);
        // Time runs on beyond borderTime for 1.8 seconds, which carries the pointer past its end
        // mark.
        for (float time = 0.0f; time < 1.8f; time += Time::Delta()) {
            ShowMoment(borderTime + time);
            co_await NextFrame();
        }
    } else {
        _playSeCloth.Stop();
        // Silences what is still playing before the new sounds start, since afterwards it would
        // cut them off too.
        SoundManager::instance().StopSe();
        Sound(SeType::ACTION);
        Sound(SeType::DIVING_PARACHUTE, 0.9f, 0.35f);
        m_arms->PullCord();
        m_arms->LetCatGo(1.0f);
        m_sky->RiseAgain(1.7f);
        // Runs alongside the wait below, which must stay longer than 0.4 seconds so that the jerk
        // is seen before the scene changes.
        ExecDelay(0.4f, Bind(this, [this] { Brake(); }));
        co_await Seconds(1.8f);
    }
    _playSeCloth.Stop();
    SoundManager::instance().StopSe();
    ShowDirection();
    Sound(SeType::GPIN_SE06, 1.0f, 0.1f);
}

// The canopy opens above him, and there is no more wind.
void SkyDivingController::Brake() {
    concentrationLine->gameObject().SetActive(false);
    m_arms->Jerk();
    Vibration();
}

void SkyDivingController::ShowDirection() {
    // The landing is switched on before it is told what to show, and its camera before the main
    // one goes off.
    m_landing->gameObject().SetActive(true);
    m_landing->Show(IsToBase() ? Place::BASE : Place::FOREST);
    m_landing->CameraObject().SetActive(true);
    mainCamera->gameObject().SetActive(false);
    m_sky->gameObject().SetActive(false);
    m_arms->gameObject().SetActive(false);
    // Brake has done this already if the parachute opened, but a fatal fall and a return to the
    // result don't pass through it.
    concentrationLine->gameObject().SetActive(false);
}

Routine SkyDivingController::Land() {
    co_await LeaveSky();
    // The music changes a second into the landing, without holding it up.
    ExecDelay(1.0f, Bind(this, [this] { LeaveMusicFor(SeType::ZUZUCURE_WIND, 2.0f); }));
    co_await m_landing->Land(IsToBase() ? Place::BASE : Place::FOREST, progress);
}

Routine SkyDivingController::CoolAnimation() {
    co_await Land();
    m_landing->MoveIn();
    // Not awaited, so the guard is on his way while the cat lands.
    StartRoutine(m_landing->SendGuard());
    co_await m_landing->CatLands();
    Sound(SeType::PPAP_COOL, 1.0f, 0.45f);
    co_await m_landing->ShowZadedConnect("潜入成功だ!\n健闘を祈る!");
    co_await m_landing->HideFukidashi();
}

Routine SkyDivingController::GoodAnimation() {
    co_await Land();
    m_landing->MoveIn();
    co_await Seconds(0.2f);
    m_landing->HideInBush();
    co_await m_landing->ShowZadedConnect("目標から\n離れてしまったが\n潜入は成功だ!");
    co_await m_landing->HideFukidashi();
}

Routine SkyDivingController::ZuzubellAnimation() {
    co_await Land();
    co_await Seconds(0.5f);
    co_await m_landing->EnemiesAppear();
    co_await m_landing->ShowZadedConnect("敵に気づかれたぞ!\n健闘を祈る!");
    m_landing->HideZadedConnect();
    co_await m_landing->HideFukidashi();
    co_await Seconds(0.4f);
}

Routine SkyDivingController::OverAnimation() {
    co_await LeaveSky();
    co_await m_landing->Crash();
    // The main camera is off since ShowDirection, so the shaking has to go to the landing's own.
    const Ref<GameObject> camera = &m_landing->CameraObject();
    StartRoutine(ObjVibration(camera, {0, 1, 0}, 0.8f, 2.0f));
    Vibration();
    LeaveMusicFor(SeType::ZUZUCURE_WIND, 0.0f);
    // Must come before PlayClimax, or it would stop the sound of the impact.
    SoundManager::instance().StopSe();
    PlayClimax(SeType::DIVING_HIT_GROUND, SeType::CLIMAX_SLAM);
    m_landing->ShowHole();
    co_await Seconds(1.5f);
    m_landing->RiseAngel();
    Sound(SeType::PPAP_COOL, 1.0f, 0.45f);
    co_await m_landing->ShowZadedConnect("おめでとう!\n二階級特進だ!");
    co_await m_landing->HideFukidashi();
}

// ---------------------------------------------------------------------------------------------------------
// Coming back

Routine SkyDivingController::ReconnectingViewCutin() {
    m_arms->ShowLeft(0.0f);
    co_await ReturnToCutin(SoundManager::BgmType::PPAP);
    co_await Jump();
}

Routine SkyDivingController::ReconnectingPlayProduction() {
    m_arms->ShowLeft(0.0f);
    // Puts the arm in place without a slide and also starts the flutter, which Reset leaves off.
    m_arms->ShowRight(0.0f);
    m_sky->FallFreely();
    BeginFall();
    co_await ReturnToPlay(SoundManager::BgmType::PPAP);
}

Routine SkyDivingController::ReconnectingViewResult() {
    // Without play data the result is worked out from a progress of 0.
    progress = ContainPlayData() ? ActivePlayerPlayData().m_progress : 0.0f;
    m_eval = CalcEvaluation(progress);
    // A timeout is shown as a fatal fall, hole included, because the check for the hole below
    // knows only OVER.
    if (m_eval == Evaluation::TIMEOUT) m_eval = Evaluation::OVER;
    ShowDirection();
    m_landing->ShowLanded(IsToBase() ? Place::BASE : Place::FOREST, progress);
    if (m_eval == Evaluation::OVER) m_landing->ShowHole();
    co_await FadeOutForReconnecting();
    co_await NextFrame();
}

}  // namespace game::skydiving
