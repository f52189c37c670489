// Before he bends: bows, a leap apart, hecklers, the line, and the shot that stops the time.
#include <cmath>

#include "engine/draw/Camera.h"
#include "game/core/Util.h"
#include "game/minigame/games/Zovazudov/Arena.h"
#include "game/minigame/games/Zovazudov/Overlay.h"
#include "game/minigame/games/Zovazudov/Places.h"
#include "game/minigame/games/Zovazudov/Zovazudov.h"

namespace game::zovazudov {
// The old music is stopped first, then BGM_TYPE starts through the calls by which its pitch and
// its end are governed later on.
void Zovazudov::StartMusic() {
    SoundManager::instance().StopBgm();
    SoundManager::instance().PlayBgmControll(BGM_TYPE);
    m_music = BGM_TYPE;
}

// The bows and the announcement belong to the first play. The bows are started and not awaited, so
// they go on into the cut-in. Duel() does the rest, and it leaves the change of state to its
// caller.
Routine Zovazudov::Briefing() {
    constexpr float BOW = 5.9f;  // as long as the cut-in
    StartMusic();
    ShowStatusViewer(0.3f);
    co_await Seconds(0.8f);
    if (isFirstPlay()) {
        Sound(SeType::MINUT_VS_2);
        m_overlay->Announce("これより\n決闘をはじめる！");
        co_await Seconds(0.9f);
        m_player->Bow(BOW);
        m_opponent->Bow(BOW);
        Sound(SeType::MATRIX_SE01);
        co_await Seconds(1.9f);
    }
    co_await ShowCutin(false, true);
    co_await Duel();
    ChangeState(State::PLAY);
}

// Each step waits for the one before. The gun must be raised before the line is shown, and the
// camera must have come to rest, for the line is placed once by the muzzle's place on the screen.
// The shot comes last.
Routine Zovazudov::Duel() {
    co_await AgentBackAnim();
    co_await m_overlay->Gaya();
    co_await HoldGumAnim();
    m_arena->Signal(1);
    co_await m_overlay->StartSignal();
    co_await BriefingCamMove();
    co_await ShowLineAnim();
    co_await ShootGumAnim();
}

// ---------------------------------------------------------------------------------------------------------
// Apart

Routine Zovazudov::BendBoth(float time, float ratio, float part) {
    // Hands the routine back without waiting, so the caller can await it or let it run beside
    // other things. The values are copied into the callback, because it is called long after this
    // method has returned.
    return Progress(time, Bind(this, [this, ratio, part](float) {
                        m_player->BendOver(ratio, part);
                        m_opponent->BendOver(ratio, part);
                    }));
}

// They crouch, leap, and bend again as they come down. The upward stretch takes 0.175 seconds and
// the next bend begins after 0.25, so the two never pull at the same joints.
Routine Zovazudov::AgentBackAnim() {
    constexpr float TIME = 0.35f;
    // On while the bodies leave their places, until Land() switches it off.
    _adjustShadow = true;
    co_await BendBoth(0.3f, 1.2f, 0.1f);
    StartRoutine(BendBoth(0.175f, 0.0f, 0.2f));
    for (Fighter* fighter : {m_player.get(), m_opponent.get()}) {
        MyTween* leap = MyTween::Add(&fighter->body(), TIME)
                            ->MoveBezier({LEAP, 0}, {0.5f * LEAP, 220}, &MyTween::EaseCubicInOut);
        // Both leaps take equally long, so one of them is enough to call Land(), which sets down
        // both.
        if (fighter == m_opponent.get()) leap->OnFinish = Bind(this, &Zovazudov::Land);
    }
    Sound(SeType::MATRIX_SE01);
    StartRoutine(ChangeCameraFOV(TIME, VIEW_LEAP, {}, &MyTween::EaseQuadInOut));
    co_await Seconds(0.25f);
    co_await BendBoth(0.25f, 1.0f, 0.2f);
    co_await BendBoth(0.3f, 0.0f, 0.15f);
    m_player->JointReset();
}

// During the leap the bodies move and their parents stay. Here the parents take over the distance
// and the bodies go back to zero. The places are absolute, so it also works without a leap before
// it, as on a return to the result.
void Zovazudov::Land() {
    _adjustShadow = false;
    m_player->transform().SetLocalPosition(PLAYER_POS + Vec3(LEAP, 0));
    m_opponent->transform().SetLocalPosition(OPPONENT_POS - Vec3(LEAP, 0));
    for (Fighter* fighter : {m_player.get(), m_opponent.get()}) {
        Util::ClearMyTween(&fighter->body());
        fighter->body().transform().SetLocalPosition({});
        fighter->shadow().transform().SetLocalPosition(Fighter::SHADOW_POS);
        fighter->shadow().transform().SetLocalScale({1, 1, 1});
    }
}

// ---------------------------------------------------------------------------------------------------------
// The shot

Routine Zovazudov::HoldGumAnim() {
    Sound(SeType::DIVING_ENEMY_GUN);
    m_opponent->ShadowMove(0.5f, 0.5f);
    m_gun->SetActive(true);
    const Stance stance = OpponentStance();
    co_await Progress(1.8f, Bind(this, [this, stance](float) {
                          m_opponent->GunReady(stance.arm);
                          m_opponent->Clouch(stance.crouch);
                      }));
    // The loop draws him towards the stance; this sets him in it exactly. TargetHeight() is
    // reckoned from the same stance, and the muzzle on the screen has to agree with it.
    m_opponent->GunReady(stance.arm, 1.0f);
    m_opponent->Clouch(stance.crouch, 1.0f);
    co_await Seconds(0.45f);
}

Routine Zovazudov::BriefingCamMove() {
    co_await ChangeCameraFOV(0.65f, VIEW_PLAY, Vec3(-445, CAMERA_POS.y), &MyTween::EaseQuadInOut);
    co_await Seconds(0.5f);
}

Routine Zovazudov::ShowLineAnim() {
    const Camera& overlay = *GetPanelUI()->Find("UICamera")->GetComponent<Camera>();
    // From the world through the main camera into the overlay's picture, and from there into its
    // own coordinates. Just the height is used.
    const Vec3 place = WorldToScreenPoint(*mainCamera, overlay, *m_muzzle);
    co_await m_overlay->ShowLine(m_overlay->transform().ToLocal(place).y);
}

Routine Zovazudov::ShootGumAnim() {
    SoundManager& sounds = SoundManager::instance();
    const Vec3 muzzle = m_world->transform().ToLocal(m_muzzle->transform().Position());
    // The x is taken from the figure, the height from the formula, so that small differences in
    // the picture don't change how high the bullet flies.
    m_bullet->transform().SetLocalPosition({muzzle.x, PLAYER_POS.y + MuzzleHeight(OpponentStance())});
    m_bullet->gameObject().SetActive(true);
    Sound(SeType::GIRI2_CUTIN_GUILLOTIN);
    Sound(SeType::GIRI2_GUILUTTIN_STOP);
    PlayLoopSeControll(SeType::MATRIX_SE02);
    sounds.SetPitchBgmControll(BGM_TYPE, 0.15f, 1.2f);
    DeviceVibration();
    StartRoutine(MiniGameToolbox::ObjVibration(&mainCamera->gameObject(), 0.25f));
    co_await Progress(
        1.5f, Bind(this, [this](float part) {
            // Begins after 0.075 of the 1.5 seconds, when the flash is already there.
            if (part > 0.05f) m_opponent->Recoil();
            // The time slows to 0.28 and doesn't come back here: he plays in slow motion.
            _timeScale = MyTween::EaseCubicOut(1.0f, 0.28f, part);
            for (const auto& rain : _rains)
                rain->timeScaleRateForDropScale = MyTween::EaseCubicOut(1.0f, 0.1f, part);
            // The angle goes from 0 to a quarter turn. The flash widens all the way, while its
            // height, from the double angle, is greatest half way and zero at the end. With the
            // easing, half way comes after about 0.3 seconds.
            const float angle = 3.1415927f * MyTween::EaseCubicOut(0.0f, 0.5f, part);
            for (const auto& fire : m_fire) {
                const float width = fire == m_fire[0] ? 0.75f : 0.4f;
                fire->transform().SetLocalScale({width * std::sin(angle), 1.5f * std::sin(2.0f * angle), 1});
                fire->SetAlpha(MyTween::EaseExpoIn(1.0f, 0.0f, part));
            }
        }));
}

// ---------------------------------------------------------------------------------------------------------
// Coming back

Routine Zovazudov::ReconnectingViewCutin() {
    // The music is started here, so ReturnToCutin() is given NONE.
    StartMusic();
    co_await ReturnToCutin(SoundManager::BgmType::NONE);
    co_await Duel();
}

// The short way back into play: no hecklers, no flag and no line, but the leap, the gun, the
// camera and the shot, because they set the places and speeds the play starts from.
Routine Zovazudov::ReconnectingPlayProduction() {
    isReconnectedPlayProduction = true;
    StartMusic();
    co_await ReturnToPlay(SoundManager::BgmType::NONE);
    co_await AgentBackAnim();
    co_await HoldGumAnim();
    co_await BriefingCamMove();
    co_await ShootGumAnim();
}

}  // namespace game::zovazudov
