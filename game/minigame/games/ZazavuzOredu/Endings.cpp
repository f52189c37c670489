// What becomes of the pillar: the crane brings it, the roof comes down, and somebody moves in or nobody ever
// will.
#include <cmath>

#include "engine/draw/Camera.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/minigame/framework/toolbox/GameObjectRewinder.h"
#include "game/minigame/games/ZazavuzOredu/Crane.h"
#include "game/minigame/games/ZazavuzOredu/House.h"
#include "game/minigame/games/ZazavuzOredu/Lift.h"
#include "game/minigame/games/ZazavuzOredu/Places.h"
#include "game/minigame/games/ZazavuzOredu/ZazavuzOredu.h"

namespace game::zazavuzoredu {
namespace {

using enum ResultDialog::Type;

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// The camera

Routine ZazavuzOredu::CameraZoom(float size, float time, float delay) {
    co_await Seconds(delay);
    // Read only after the delay, so that the zoom starts from the size the camera has by then.
    const float start = mainCamera->Size();
    co_await Progress(time, Bind(this, [this, start, size](float part) {
                          mainCamera->SetOrthographic(MyTween::EaseSineOut(start, size, part));
                      }));
}

Routine ZazavuzOredu::CameraShake() {
    constexpr float STRENGTH = 100.0f;
    // The strength falls evenly, from 100 at the start to 75 after a quarter of the time and
    // towards 0 at the end. Each offset is taken from CAM_BRIEFING1 and not from the last
    // position, so the camera doesn't wander off and settles there.
    return Progress(1.0f, Bind(this, [this](float part) {
                        Random& dice = Chance();
                        const float power = (1.0f - part) * STRENGTH;
                        mainCamera->transform().SetLocalPosition(
                            CAM_BRIEFING1 + Vec3(dice.Float() * power, dice.Float() * power));
                    }));
}

// ---------------------------------------------------------------------------------------------------------
// The crane

void ZazavuzOredu::HangPillar() {
    CommonSprite& pillar = m_lift->KeptSprite();
    // The pillar keeps its place in the world and with it its offset from the clamp, so the clamp
    // has to be at the pillar before this is called. From here on it follows each Reach and Drive.
    pillar.gameObject().SetParent(&m_crane->objCramp(), Keep::WORLD);
    pillar.SetDepth(Depths::KEPT_PILLAR);
}

Routine ZazavuzOredu::Result() {
    const State next = GradeRun();
    // Not awaited, so the clamp gets ready on the way: the hands are open after 0.45 seconds, and
    // the clamp is down after 1.15, just after the cart has stopped at 1.0.
    StartRoutine(m_crane->Drive(CRANE_AT_PILLAR, 1.0f));
    co_await Seconds(0.3f);
    co_await m_crane->HandOpen(0.15f);
    co_await m_crane->Reach(CLAMP_AT_PILLAR, 0.7f, &MyTween::EaseCubicInOut);
    HangPillar();
    co_await m_crane->HandClose(0.15f, 0.15f);
    co_await m_crane->Reach(CLAMP_LIFTED, 0.8f, &MyTween::EaseCubicInOut);

    m_house->TakeModelAway();
    StartRoutine(CameraTo(CAM_BRIEFING2, 1.0f, &MyTween::EaseCubicInOut));
    StartRoutine(m_crane->Reach(CLAMP_CARRYING, 1.0f, &MyTween::EaseCubicInOut));
    // Camera and clamp need 1 second each and run beside the drive, which takes 2; so waiting for
    // the drive covers all three.
    co_await m_crane->Drive(CRANE_AT_HOUSE, 2.0f);
    ChangeState(next);
}

// The pillar must hang in the clamp already. All times are divided by speed: the awaited steps
// take 0.25, 0.35 and 0.9 seconds, 1.5 in all, or 0.3 at a speed of 5.
Routine ZazavuzOredu::PutPillar(float speed) {
    co_await m_crane->Reach(CLAMP_IN_HOUSE, 0.25f / speed, &MyTween::EaseBackIn);
    Sound(SeType::MINUT_VS_1B);
    Sound(SeType::SAMURAI_PUT_PILLAR);
    DeviceVibration();
    co_await m_crane->HandOpen(0.15f / speed, 0.2f / speed);
    CommonSprite& pillar = m_lift->KeptSprite();
    // It must change its parent before the crane drives off, or it would leave with the clamp.
    pillar.gameObject().SetParent(&m_house->gameObject(), Keep::WORLD);
    pillar.SetDepth(Depths::PILLARS + 1);
    StartRoutine(CameraTo(CAM_BRIEFING1, 1.0f / speed, &MyTween::EaseCubicInOut));
    co_await m_crane->Drive(CRANE_GONE, 0.7f / speed, 0.2f / speed);
    m_crane->Place(CRANE_AWAY, CLAMP_WAITING);  // wide windows would see it wait, and the samurai
    m_lift->transform().SetLocalPosition(CRANE_AWAY);
    // The handle is kept because the zoom outlasts this routine, and StartFamily may have to stop
    // it.
    m_zoom = StartRoutine(CameraZoom(1.2f, 1.0f / speed, 0.0f));
}

// ---------------------------------------------------------------------------------------------------------
// It fits, more or less

Routine ZazavuzOredu::Result_Success() {
    co_await PutPillar(1.0f);
    LeaveMusicFor(SeType::ZUZUCURE_WIND, 1.0f);
    Sound(SeType::MINUT_VS_1B);
    co_await m_house->Say("よーし、\n屋根をのせるぞ！", {}, 1.0f);
    co_await m_house->DrawAside(false);
    m_house->Announce("オーライ、オーライ");
    co_await Seconds(0.7f);
    co_await m_house->Swing();
    // Swing has brought the roof back to the middle and holds it there, so it comes down straight.
    // Only for CHICKEN does everything break apart.
    m_house->DropRoof(_result_Grade == CHICKEN, m_lift->Kept());
    co_await Seconds(1.5f);
    if (_result_Grade == CRAZY) {
        StartFamily();
        // Long enough for the family to walk in and for House::LampOn, which is through after 3
        // seconds.
        co_await Seconds(4.5f);
    } else {
        const bool isNice = _result_Grade == NICE;
        if (!isNice) StartApology(0.2f);
        co_await m_house->Say(isNice ? "…まぁ、\n住めなくはない" : "短けぇよ！！", FOREMAN_POS, 1.0f);
    }
    ChangeState(State::RESULT_INFORMATION);
}

void ZazavuzOredu::StartApology(float delay) {
    // It runs as a routine of the house, not of this class, since the apology loops without end
    // and is stopped by the StopRoutines in House::Reset.
    ExecDelay(delay, Bind(this, [this] { m_house->StartRoutine(m_house->Apologise()); }));
}

void ZazavuzOredu::StartFamily() {
    m_house->MoveIn();
    // Two zooms at once would both set the camera's size. After a quick PutPillar the first one is
    // still under way when this is called.
    m_zoom.Stop();
    m_zoom = StartRoutine(CameraZoom(1.45f, 8.0f, 0.0f));
    StartRoutine(CameraTo(CAM_PERFECT, 8.0f, &MyTween::EaseSineOut));
}

// ---------------------------------------------------------------------------------------------------------
// It's too long: the roof comes in low, and takes the house along

Routine ZazavuzOredu::Result_Over() {
    LeaveMusicFor(SeType::ZUZUCURE_WIND, 1.0f);
    co_await PutPillar(1.0f);
    Sound(SeType::MINUT_VS_1B);
    co_await m_house->Say("…なんか\n長くねぇか？", FOREMAN_POS, 0.8f);
    co_await m_house->DrawAside(true);
    m_house->Announce("待て待て待て！");
    co_await Seconds(0.7f);
    // It returns at once and leaves the rest to physics, so the time to watch is waited for below:
    // the apology starts after 2 seconds and has 2 more.
    m_house->SwingLow(m_lift->Kept());
    StartApology(2.0f);
    co_await Seconds(4.0f);
    ChangeState(State::RESULT_INFORMATION);
}

Routine ZazavuzOredu::Result_Information() {
    co_await NextFrame();
    m_isLoud = false;
    co_await MiniGameBaseTemplete::Result_Information();
}

// ---------------------------------------------------------------------------------------------------------
// Coming back

Routine ZazavuzOredu::ReconnectingViewCutin() {
    mainCamera->transform().SetLocalPosition(CAM_BRIEFING1);
    co_await ReturnToCutin(SoundManager::BgmType::MINUT);
    co_await CameraTo(CAM_BRIEFING2, 0.5f, &MyTween::EaseCubicInOut);
    co_await m_house->PillerAnimation();
    co_await CameraTo(CAM_PLAY, 0.5f, &MyTween::EaseSineInOut);
}

Routine ZazavuzOredu::ReconnectingPlayProduction() {
    mainCamera->transform().SetLocalPosition(CAM_PLAY);
    return ReturnToPlay(SoundManager::BgmType::MINUT);
}

// The same, in a hurry.
Routine ZazavuzOredu::ReconnectingViewResult() {
    const float value = PlayedValue();
    GetResult(value);
    SetCutSize(TargetRatio() - value);
    m_isLoud = false;
    // The crane jumps to the pillar, takes it and jumps to the house. HangPillar needs the first
    // stop to get the same offset between clamp and pillar as in Result.
    m_crane->Place(CRANE_AT_PILLAR, CLAMP_AT_PILLAR);
    HangPillar();
    m_crane->Place(CRANE_AT_HOUSE, CLAMP_CARRYING);
    m_house->TakeModelAway();
    co_await PutPillar(5.0f);
    if (_result_Grade == OVER) {
        co_await m_house->DrawAside(true);
        m_house->SwingLow(m_lift->Kept());
        co_await Seconds(1.5f);
    } else {
        // No swing is needed first: the roof still hangs straight above the house.
        m_house->DropRoof(_result_Grade == CHICKEN, m_lift->Kept());
        if (_result_Grade == CRAZY) StartFamily();
    }
    co_await FadeOutForReconnecting();
}

}  // namespace game::zazavuzoredu
