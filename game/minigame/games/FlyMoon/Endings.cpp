// Where the balloon takes the astronaut: to the moon, just below it, into space, into the clouds, or nowhere.
#include "engine/draw/Camera.h"
#include "engine/figure/Animator.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/minigame/games/FlyMoon/FlyMoon.h"

namespace game::flymoon {
namespace {

// GoodAnimation() lets the hook wait until his angles equal this value. AstrRotate() ends by
// setting exactly this constant, and a changed copy in either place would break the comparison.
constexpr Vec3 ASTR_HOOKSHOT_DIR{0, 180, 270};  // on his back, the gun on his belly points up
constexpr Vec3 ON_ROPE_DIR{0, 180, 335}, ON_ROPE_OFFSET{8, -5};
// The text opens with the particle that follows a subject, so it reads as a sentence once the
// player's name stands directly before it.
constexpr std::string_view THINKING = "は\n考えるのをやめた";
constexpr float FRAME_TIME = 0.09f;
constexpr float PADDLING_SIZE = 2.0f;
constexpr float LOST_SIZE = 2.4f;  // of who drifts alone in space, and of the rock that finds him

// The astronaut's pictures after a grade: some once, then the others again and again.
struct Frames {
    std::vector<std::string_view> once, loop;
};

// The tween is returned so that a caller can wait for it or chain a scale or turn onto the same
// movement.
MyTween* Glide(GameObject& object, Vec3 pos, float time, MyTween::Easing easing, float delay = 0.0f) {
    return MyTween::Add(&object, time, delay)->Move(pos, easing);
}
Vec3 PlaceOf(const GameObject& object) { return object.transform().LocalPosition(); }

}  // namespace

Vec3 FlyMoonController::CameraPos() const { return mainCamera->transform().LocalPosition(); }

// ---------------------------------------------------------------------------------------------------------
// Lift-off, and the way up

Vec3 FlyMoonController::RiseTarget() const {
    // This is where the balloon shall arrive, not the container. Callers subtract BalloonPos()
    // because they move the container. For a moon landing the target lies 1600 beyond, and
    // ArriveAtMoon() breaks the flight off. Just below the moon the gap shrinks with the progress
    // from 380 to 100; halfway between the two thresholds it is 240.
    const Vec3 landing = m_world->landingPos();
    if (m_eval == Evaluation::COOL) return landing + Vec3(0, 1600);  // the moon stops him
    if (m_eval == Evaluation::GOOD)
        return landing -
               Vec3(0, 380.0f - 280.0f * (progress - THRESHOLD_GOOD) / (THRESHOLD_COOL - THRESHOLD_GOOD));
    if (progress < THRESHOLD_ZUZUBELL) return m_world->SkyTarget(progress, THRESHOLD_ZUZUBELL);
    return m_world->GalaxyTarget((progress - THRESHOLD_ZUZUBELL) / (THRESHOLD_GOOD - THRESHOLD_ZUZUBELL));
}

Routine FlyMoonController::CommonAnimation(float riseTime) {
    Ref<GameObject> container = &m_balloon->gameObject();
    SoundManager::instance().StopSe();
    m_world->ShowSpace(progress >= THRESHOLD_ZUZUBELL);
    Sound(SeType::GPIN_SE04);
    Sound(SeType::GATTAI_SE02, 1.25f);
    // StopSwing() clears the tweens of container and mouth, so it has to come before the glides
    // below, which would be lost otherwise. He is centred before ScaleDown(), whose steps compute
    // his seat from the pivot.
    m_balloon->StopSwing(progress);
    m_balloon->CenterAstronaut();
    m_balloon->SmokeGenerate(progress);
    Glide(*container, PlaceOf(*container) + Vec3(0, 120), 0.6f, &MyTween::EaseSineOut);
    // The bobbing may have left the mouth off its place; this brings it back to the group's origin
    // while the group rises.
    Glide(*m_balloon->balloonMouthObj, {}, 0.6f, &MyTween::EaseSineOut);
    co_await Seconds(0.6f);
    m_balloon->StopSmoke();
    Glide(*container, PlaceOf(*container) - Vec3(0, 100), 0.6f, &MyTween::EaseSineOut);
    co_await Seconds(0.6f);

    const bool isToMoon = m_eval == Evaluation::COOL;
    // BalloonPos() is read before the shrinking starts, since that lowers the balloon's middle
    // inside the container.
    MyTween* rise =
        Glide(*container, RiseTarget() - m_balloon->BalloonPos(), riseTime, &MyTween::EaseSineInOut);
    // The wait is taken from the tween right away, as it is used after several other pauses.
    auto risen = rise->waitForTweenFinish;
    // On the way to the moon a tenth of the scale remains at most, as the flight is cut short.
    // Elsewhere the balloon shrinks to nothing by the end of the rise.
    m_balloon->ScaleDown(riseTime, isToMoon ? 0.1f : 0.0f);
    ExecDelay(0.25f, Bind(this, [] {
                  SoundManager::instance().StopSe();
                  Sound(SeType::GATTAI_SE01);
              }));
    cameraAnimation = StartRoutine(CameraAnimation());
    // The better the result, the denser the smoke: a progress of 0.8 gives a pause of 0.2 * 0.045
    // + 0.065 = 0.074 seconds.
    m_balloon->SmokeGenerate2(progress, (1.0f - progress) * 0.045f + 0.065f);
    if (isToMoon) {
        co_await ArriveAtMoon();
        co_return;
    }

    // The rise has to last longer than 1.6 seconds. The endings pass between 4 and 9.4. In the
    // last stretch the smoke ends, and whoever got beyond the clouds starts to turn.
    co_await Seconds(riseTime - 1.6f);
    m_balloon->StopSmoke();
    if (progress >= THRESHOLD_ZUZUBELL) astrRotate = StartRoutine(AstrRotate());
    co_await risen;
    SoundManager::instance().StopSe();
    // The camera routine may still be waiting for its threshold, so it is stopped as well as the
    // tracking it switches on.
    cameraAnimation.Stop();
    isCameraTracking = false;
}

Routine FlyMoonController::ArriveAtMoon() {
    const float landing = m_world->landingPos().y;
    const auto height = [this] {
        // This sum leaves out his pivot node, which hangs 200 lower. When it reaches landing +
        // 200, his own origin is level with the landing place; at landing + 100 he still has 100
        // to go.
        return PlaceOf(m_balloon->gameObject()).y + PlaceOf(m_balloon->astronaut->gameObject()).y;
    };
    co_await Until([=] { return height() >= landing + 100.0f; });
    // The camera stands still for the last stretch, so he is seen moving on towards the moon.
    cameraAnimation.Stop();
    isCameraTracking = false;
    co_await Until([=] { return height() >= landing + 200.0f; });
    m_balloon->StopSmoke();
    HitMoon(m_balloon->astronaut->gameObject(), {6, 0}, 2.4f, 1.0f);
    // Both have to end here. The rise would carry him on to its target far above the moon, and a
    // further step of the shrinking would overwrite the place CoolAnimation() gives him.
    m_balloon->StopScaleDown();
    Util::ClearMyTween(&m_balloon->gameObject());
    SoundManager::instance().StopSe();
}

// The camera stands until the balloon has left its middle, then keeps that distance.
Routine FlyMoonController::CameraAnimation() {
    const bool isSpace = progress >= THRESHOLD_ZUZUBELL && progress < THRESHOLD_GOOD;
    const float threshold = CameraPos().y + (isSpace ? 120.0f : 50.0f);
    const auto balloonPos = [this] {
        return CalInverseTransformPoint(mainCamera->gameObject(), m_balloon->balloon->gameObject());
    };
    co_await Until([=] { return balloonPos().y > threshold; });
    // The distance is stored before the flag is set, so that tracking starts with a valid value.
    // If the balloon has just passed 50 above the camera, the camera stays about 50 below it from
    // then on.
    tmpCameraCenter = CameraPos() - balloonPos();
    isCameraTracking = true;
}

// Faster and faster, clockwise. Below the moon he stops where his gun points up.
Routine FlyMoonController::AstrRotate() {
    co_await Seconds(0.2f);
    Ref<GameObject> astronaut = &m_balloon->astronaut->gameObject();
    // The speed is in degrees per frame and nears 3: it goes 0, 0.075, 0.148 and so on. In space
    // the loop has no end of its own and runs until someone stops astrRotate.
    for (float speed = 0.0f;; speed += (3.0f - speed) * 0.025f) {
        const Vec3 angles = astronaut->transform().LocalAngles();
        // From his 90 degrees on the balloon he turns down through 0, which reads as 360, and
        // stops at 270 or just below. Steps of less than 3 degrees cannot leap over a window of
        // 90. The line after the loop sets the exact angle.
        if (progress >= THRESHOLD_GOOD && angles.z > 180.0f && angles.z <= 270.0f) break;
        astronaut->transform().SetLocalAngles(angles - Vec3(0, 0, speed));
        co_await NextFrame();
    }
    astronaut->transform().SetLocalAngles(ASTR_HOOKSHOT_DIR);
}

// ---------------------------------------------------------------------------------------------------------
// The astronaut's pictures

void FlyMoonController::StartAstrAnimation(bool playSound) {
    // The old routine never ends by itself. If it were not stopped, two of them would change his
    // picture in turn.
    astrAni.Stop();
    astrAni = StartRoutine(AstrAnimation(m_eval, playSound));
}

Routine FlyMoonController::AstrAnimation(Evaluation grade, bool playSound) {
    Frames frames;
    float frameTime = FRAME_TIME;
    if (grade == Evaluation::COOL) {
        frames = {{"astronaut_flag_01", "astronaut_flag_02", "astronaut_flag_03", "astronaut_flag_04",
                   "astronaut_flag_05"},
                  {"astronaut_flag_06", "astronaut_flag_07", "astronaut_flag_08"}};
    } else if (grade == Evaluation::GOOD) {
        // GoodAnimation() waits for this handle at its end, so it needs the animation to be
        // started with sound.
        if (playSound) _playSeFlag = StartRoutine(PlaySe(SeType::FLYMOON_FLAG, 4, 3.0f, 0.26f, 0.025f));
        m_balloon->hook->ShowHand(true);
        frames = {{"astronaut_cling_flag_01"}, {"astronaut_cling_flag_02", "astronaut_cling_flag_03"}};
    } else if (grade == Evaluation::ZUZUBELL) {
        frames.loop = {"astronaut_swim_01", "astronaut_swim_02", "astronaut_swim_03"};
    } else {
        // This flag mutes the twitching while the pictures go on. It is set when the animation
        // starts, so it has to be cleared after that.
        isPlaySeAstr = true;
        frameTime = 0.1f;
        frames.loop = {"astronaut_fracture_01", "astronaut_fracture_02", "astronaut_fracture_01",
                       "astronaut_fracture_02"};
    }
    // For the moon these are five pictures of 0.09 seconds, so the sound after them comes about
    // 0.45 seconds after the start, when the opening pictures are through.
    for (std::string_view picture : frames.once) {
        m_balloon->SetAstronaut(picture);
        co_await Seconds(frameTime);
    }
    if (grade == Evaluation::COOL && playSound) Sound(SeType::GPIN_SE08, 2.0f);
    while (true) {
        for (std::string_view picture : frames.loop) {
            m_balloon->SetAstronaut(picture);
            if (picture == "astronaut_fracture_02" && playSound && isPlaySeAstr) Sound(SeType::FLYMOON_PIKU);
            co_await Seconds(frameTime);
        }
        if (grade == Evaluation::OVER) co_await Seconds(0.45f);  // one last twitch, and another
    }
}

// ---------------------------------------------------------------------------------------------------------
// On the moon

Routine FlyMoonController::MoveIn(float size, Vec3 offset) {
    // His place is measured once, at the call. The camera does not follow him, so he should have
    // come to rest before.
    const Vec3 astronaut =
        CalInverseTransformPoint(mainCamera->gameObject(), m_balloon->astronaut->gameObject());
    return GlideCamera(mainCamera, astronaut + offset, size, 1.1f);
}

void FlyMoonController::HitMoon(const GameObject& place, Vec3 offset, float scale, float speed) {
    effect_collision->SetActive(true);
    Transform& effect = effect_collision->transform();
    // The effect belongs to another camera, so the place is carried over by way of the screen. The
    // offset is added afterwards in the local units of the effect's parent.
    effect.SetPosition(WorldToScreenPoint(*mainCamera, *cameraParticle, place));
    effect.SetLocalPosition(effect.LocalPosition() + offset);
    effect.SetLocalAngles({0, 0, 180});
    effect.SetLocalScale(Scale(scale));
    if (Animator* animator = effect_collision->GetComponent<Animator>()) {
        animator->SetSpeed(speed);
        animator->Play("");
    }
}

float FlyMoonController::ImpactLength() const {
    Animator* animator = effect_collision->GetComponent<Animator>();
    // Without an animator the length is 0. Callers subtract time already spent and clamp at 0, so
    // no negative wait comes out.
    return animator ? animator->CurrentState().length : 0.0f;
}

Routine FlyMoonController::CoolAnimation() {
    m_world->ShowMoon(true);
    co_await CommonAnimation(9.4f);
    SoundManager::instance().StopBgm(0.5f);
    PlayClimax(SeType::ZUJULI_NG_WALL, SeType::CLIMAX_SLAM);
    PlayNoise(SeType::FLYMOON_HELMET, 1.0f);
    Vibration();
    StartRoutine(CameraVibration(0.6f, 2.2f));
    // The particle camera shakes with the same two numbers as the main one, so the impact shakes
    // along with the scene.
    StartRoutine(ObjVibration(&cameraParticle->gameObject(), {0, 1, 0}, 0.6f, 2.2f));
    co_await Seconds(0.3f);
    m_balloon->SetAstronaut("astronaut_normal_01");
    // He is set upside down against the world. Once the camera has turned by 180 degrees below, he
    // stands upright in the picture.
    m_balloon->astronaut->transform().SetLocalAngles({0, 0, 180});
    m_balloon->MoveAstronaut({0, -150});
    m_balloon->ShowBalloon(false);
    // Of the effect's length 0.3 seconds have passed already, and 0.2 are added as a pause. A
    // length of 1.0 leaves 0.9 to wait.
    co_await Seconds(std::max(ImpactLength() - 0.3f, 0.0f) + 0.2f);
    // The picture turns over: he stands on the moon, and the earth is in the sky.
    MyTween::Add(&mainCamera->gameObject(), 1.0f)->Rotate({0, 0, 180}, &MyTween::EaseQuadOut);
    co_await Seconds(1.0f);
    ShowZaded();
    // With the camera upside down, a negative y offset moves it upwards on the screen, and a
    // negative x offset to the right.
    StartRoutine(MoveIn(0.46f, {-36, -30}));
    co_await Seconds(0.2f);
    StartAstrAnimation(true);
    co_await Seconds(1.6f);
}

void FlyMoonController::ShowZaded() {
    GameObject& zaded = m_world->zaded->gameObject();
    const Vec3 pos = PlaceOf(m_balloon->gameObject());
    zaded.SetActive(true);
    // It starts 400 below the balloon's place and ends 800 below. Seen through the turned camera
    // that is the sky above him, crossed from right to left and rising, with 270 degrees of
    // turning in 14 seconds.
    zaded.transform().SetLocalPosition(pos + Vec3(-700, -400));
    zaded.transform().SetLocalAngles({0, 0, 150});
    MyTween::Add(&zaded, 14.0f)
        ->Move(pos + Vec3(700, -800), &MyTween::EaseLiner)
        ->Rotate({0, 0, 420}, &MyTween::EaseLiner);
}

// ---------------------------------------------------------------------------------------------------------
// Below the moon, on a rope

Routine FlyMoonController::GoodAnimation() {
    m_world->ShowMoon(true);
    co_await CommonAnimation(8.5f);
    m_balloon->ShowBalloon(false);
    const Vec3 target = PlaceOf(*m_world->landingPosObj) - Vec3(0, 450);
    // The camera is moved just when it stands lower than 450 below the landing place. At the lower
    // threshold this takes 0.8 seconds, close to the upper one 0.5.
    if (target.y > CameraPos().y) {
        const float left = 1.0f - (progress - THRESHOLD_GOOD) / (THRESHOLD_COOL - THRESHOLD_GOOD);
        const float time = left * 0.3f + 0.5f;
        Glide(mainCamera->gameObject(), target, time, &MyTween::EaseSineInOut);
        co_await Seconds(time + 0.2f);
    } else {
        co_await Seconds(0.5f);
    }
    Ref<GameObject> astronaut = &m_balloon->astronaut->gameObject();
    co_await m_balloon->hook->HookAnimation(
        0.9f, m_world->landingPosObj->transform().Position(),
        [astronaut] { return astronaut->transform().LocalAngles() == ASTR_HOOKSHOT_DIR; });

    SoundManager::instance().StopBgm(0.5f);
    SoundManager::instance().StopSe();
    Sound(SeType::GIRI2_CUTIN_GUILLOTIN_HIT_TOP);
    Vibration();
    HitMoon(*m_balloon->hook->HookObject(), {0, -80}, 1.0f, 1.2f);
    co_await Seconds(0.2f);
    m_balloon->hook->HoldOn();
    co_await Seconds(std::max(ImpactLength() - 0.5f, 0.0f));
    // From here he turns about the left edge of his picture instead of his middle, so the next
    // tween swings him like something that hangs.
    m_balloon->astronaut->SetPivot(Pivot::LEFT, false);
    MyTween::Add(astronaut.get(), 0.4f)
        ->Rotate(ON_ROPE_DIR, &MyTween::EaseSineInOut)
        ->Move(PlaceOf(*astronaut) + ON_ROPE_OFFSET, &MyTween::EaseSineInOut);
    // This is slightly longer than the tween of 0.4, so that he hangs still when MoveIn() measures
    // his place.
    co_await Seconds(0.41f);
    PlayNoise(SeType::FLYMOON_HELMET, 1.0f);
    StartRoutine(MoveIn(0.6f, {-50, 60}));
    StartAstrAnimation(true);
    co_await Seconds(1.6f);
    co_await _playSeFlag;
    co_await Seconds(0.2f);
}

// ---------------------------------------------------------------------------------------------------------
// Into space, or only into the clouds

Routine FlyMoonController::ZuzubellAnimation() {
    // One grade covers two endings, and the progress decides between them. The rise takes 7 to 8
    // seconds into space and 4 to 6 into the clouds; half of the lower threshold gives 5.
    if (progress >= THRESHOLD_ZUZUBELL) {
        co_await ZuzubellAnim1(7.0f +
                               (progress - THRESHOLD_ZUZUBELL) / (THRESHOLD_GOOD - THRESHOLD_ZUZUBELL));
    } else {
        co_await ZuzubellAnim2(4.0f + 2.0f * progress / THRESHOLD_ZUZUBELL);
    }
}

void FlyMoonController::ShowThinking(Vec3 pos, float alpha) {
    stopThinkingTxt->SetParam(CommonLabel::ParamType::TEXT, activePlayerName() + std::string(THINKING));
    stopThinkingTxt->transform().SetLocalPosition(pos);
    stopThinkingTxt->SetAlpha(alpha);
}

Routine FlyMoonController::ZuzubellAnim1(float time) {
    // The delay counts from before the lift-off, which takes 1.2 seconds ahead of the rise. The
    // sound therefore comes about 1.9 seconds before the rise ends.
    ExecDelay(time - 0.7f, Bind(this, [this] { LeaveMusicFor(SeType::FLYMOON_HELMET, 1.2f, 1.0f); }));
    co_await CommonAnimation(time);
    m_balloon->ShowBalloon(false);
    m_world->LeaveEarthBehind(CameraPos());
    MyTween::Add(&m_balloon->astronaut->gameObject(), 0.9f)->Scale(Scale(LOST_SIZE), &MyTween::EaseBackOut);
    SoundManager::instance().PlayJingle(SoundManager::JingleType::FLYMOON_THINKING, 1.35f);
    // The text starts invisible at 450 below the camera and fades in while it climbs by 100. It
    // ends at 350, where ReconnectingViewResult() puts it directly.
    ShowThinking(CameraPos() - Vec3(0, 450), 0.0f);
    GameObject& text = stopThinkingTxt->gameObject();
    MyTween::Add(&text, 1.2f, 0.4f)
        ->FadeUIWidget(1.0f, &MyTween::EaseLiner)
        ->Move(PlaceOf(text) + Vec3(0, 100), &MyTween::EaseSineOut);
    co_await Seconds(1.6f);
    asteroidCollision = StartRoutine(AsteroidCollision(0.35f));
    co_await Seconds(1.2f);
    co_await Until([] { return !SoundManager::instance().isSePlaying(); });
}

Routine FlyMoonController::AsteroidCollision(float delay) {
    co_await Seconds(delay);
    CommonSprite& asteroid = *m_balloon->asteroid;
    Ref<GameObject> astronaut = &m_balloon->astronaut->gameObject();
    Ref<GameObject> rock = &asteroid.gameObject();
    // The width is that of the unscaled picture, so the enlargement has to be multiplied in to get
    // half the rock as seen.
    const float edge = static_cast<float>(asteroid.width()) * 0.5f * LOST_SIZE;
    const auto astronautPos = [=] { return CalInverseTransformPoint(*rock, *astronaut); };
    rock->SetActive(true);
    rock->transform().SetLocalScale(Scale(LOST_SIZE));
    // The rock starts 1200 to his right and covers 2400 in 5 seconds, that is 480 a second. With
    // an edge of 240 it touches his middle after (1200 - 240) / 480 = 2 seconds. The check below
    // compares x alone, so the 200 of height do not matter.
    rock->transform().SetLocalPosition(astronautPos() + Vec3(1200, -200));
    Glide(*rock, PlaceOf(*rock) - Vec3(2400, 0), 5.0f, &MyTween::EaseLiner);
    co_await Until([=] { return astronautPos().x >= PlaceOf(*rock).x - edge; });

    Sound(SeType::ZUJULI_NG_WALL, 1.3f);
    Vibration();
    // His own turning is stopped first, as it would keep writing his angles against the tween. He
    // then flies off at 1000 a second, faster than the rock.
    astrRotate.Stop();
    const Vec3 away(-5500, Chance().Float(-1000, 1000));
    MyTween::Add(astronaut.get(), 5.5f)
        ->Rotate(astronaut->transform().LocalAngles() + Vec3(0, 0, 150), &MyTween::EaseExpoOut)
        ->Move(PlaceOf(*astronaut) + away, &MyTween::EaseLiner);
}

Routine FlyMoonController::ZuzubellAnim2(float time) {
    const float ratio = progress / THRESHOLD_ZUZUBELL;
    co_await CommonAnimation(time);
    SoundManager::instance().StopBgm(0.5f);
    m_balloon->ShowBalloon(false);
    Ref<GameObject> astronaut = &m_balloon->astronaut->gameObject();
    astronaut->transform().SetLocalAngles({});
    m_world->FlyBeside(CameraPos());
    StartAstrAnimation(true);
    for (int stroke = 0; stroke < 5; ++stroke) {
        SoundManager::instance().StopSe();
        Sound(SeType::FLYMOON_SWIMMING, 1.5f);
        // A stroke lifts him by 60 and lets him sink by 30. Five of them take about 2 seconds and
        // gain 150. His place is read anew for each movement, so the next one starts where he is.
        MyTween* up = Glide(*astronaut, PlaceOf(*astronaut) + Vec3(0, 60), 0.26f, &MyTween::EaseCubicOut);
        if (stroke == 0) up->Scale(Scale(PADDLING_SIZE), &MyTween::EaseBackOut);
        co_await Seconds(0.26f);
        Glide(*astronaut, PlaceOf(*astronaut) - Vec3(0, 30), 0.13f, &MyTween::EaseLiner);
        co_await Seconds(0.13f);
    }
    // He looks down, and only then he falls.
    co_await Until([this] { return m_balloon->astronaut->GetSpName() == "astronaut_swim_03"; });
    astrAni.Stop();
    Sound(SeType::ZUJULI_FLY, 1.0f, 0.15f);
    Glide(*astronaut, PlaceOf(*astronaut) - Vec3(0, 0.9f * static_cast<float>(height())), 0.6f,
          &MyTween::EaseCubicIn, 0.1f);
    // The higher he got, the longer it takes until he is heard hitting the ground: 0.65 seconds
    // for a ratio of 0, 0.85 for 0.5.
    co_await Seconds(ratio * 0.4f + 0.65f);
    SoundManager::instance().StopSe();
    Sound(SeType::DIVING_HIT_GROUND);
    PlayNoise(SeType::ZUZUCURE_WIND);
    m_world->RaiseDust(CameraPos() - Vec3(0, 0.5f * static_cast<float>(height())));
    Vibration();
    // This runs beside the shaking below, and its own pause of 0.65 seconds lets him reappear
    // while the ground still trembles.
    StartRoutine(ClaimTheGround());
    co_await CameraVibration(1.2f, ratio + 1.5f, 1.3f);
    co_await Seconds(0.3f);
}

// A small step, and the flag is planted all the same.
Routine FlyMoonController::ClaimTheGround() {
    co_await Seconds(0.65f);
    GameObject& astronaut = m_balloon->astronaut->gameObject();
    m_balloon->SetAstronaut("astronaut_flag_07");
    astronaut.transform().SetLocalAngles({});
    const Vec3 edge = CameraPos() - Vec3(0, 0.5f * static_cast<float>(height()));
    // The wanted place is known in the camera's coordinates, his position in those of his parent.
    // The difference between wanted and present place, both measured for the camera, is added to
    // his local position. It has to be measured before he is moved.
    const Vec3 place = PlaceOf(astronaut) + edge + Vec3(-170, 66) -
                       CalInverseTransformPoint(mainCamera->gameObject(), astronaut);
    astronaut.transform().SetLocalPosition(place - Vec3(0, 420));
    Glide(astronaut, place, 0.4f, &MyTween::EaseBackOut);
    Sound(SeType::FLYMOON_FLAG, 1.2f, 0.3f);
    astrAni = StartRoutine(Salute());
}

Routine FlyMoonController::Salute() {
    for (int32_t frame = 0;; ++frame) {
        // The names run through 06, 07 and 08 and begin again: frames 0 to 3 give 06, 07, 08, 06.
        m_balloon->SetAstronaut("astronaut_flag_0" + std::to_string(6 + frame % 3));
        co_await Seconds(FRAME_TIME);
    }
}

// ---------------------------------------------------------------------------------------------------------
// Nowhere

// On the pump, whose size is that of the pipes.
Vec3 FlyMoonController::FallTarget() const {
    GameObject& panel = m_balloon->astrPanel->gameObject();
    const float pump = CalInverseTransformPoint(panel, *m_world->airPipeObj).y;
    const float astronaut = CalInverseTransformPoint(panel, m_balloon->astronaut->gameObject()).y;
    // The panel is moved, not the astronaut. With the pump at -400, him at 200 and the panel at 0,
    // the panel goes to -710 and takes him to -510, which is 110 below the pump's origin. His
    // pivot has to be final before this, as changing it moves him.
    return {PlaceOf(panel).x, pump - 110.0f + PlaceOf(panel).y - astronaut};
}

Routine FlyMoonController::OverAnimation() {
    // The swing stops where it is, so his pivot may stay tilted. The fall moves the panel above
    // that pivot and therefore goes straight down.
    m_balloon->HaltSwing();
    SoundManager::instance().StopBgm();
    m_balloon->Burst(0.75f, &MyTween::EaseSineIn);
    PlayClimax(SeType::FLYMOON_BROKEN, SeType::CLIMAX_BLAST);
    PlayNoise(SeType::ZUZUCURE_WIND);
    Sound(SeType::SPY_FALLING, 1.0f, 0.75f);
    Vibration();
    StartRoutine(CameraVibration(0.35f, 0.9f));
    co_await Seconds(0.75f);

    Ref<GameObject> panel = &m_balloon->astrPanel->gameObject();
    Ref<GameObject> astronaut = &m_balloon->astronaut->gameObject();
    astronaut->transform().SetLocalAngles({0, 0, -90});
    m_balloon->CenterAstronaut();
    const Vec3 ground = FallTarget();
    const auto bounce = [panel, ground](float height, float time, MyTween::Easing easing) {
        Glide(*panel, ground + Vec3(0, height), time, easing);
        return Seconds(time);
    };
    co_await bounce(0, 0.9f, &MyTween::EaseQuadIn);
    m_balloon->SetAstronaut("astronaut_fracture_01");
    // The opposite of the tilt left by the swing, so that he lies level on the pump.
    astronaut->transform().SetLocalAngles({0, 0, -m_balloon->astrPivotObj->transform().LocalAngles().z});
    Sound(SeType::ZUJULI_NG_ROMIO);
    ExecDelay(0.19f, Bind([] { SoundManager::instance().StopSe(); }));
    Vibration();
    const float size = BalloonSize();
    // A larger balloon shakes harder: 1.0 for the smallest size, 1.3 for 1.2 and 1.6 for the
    // largest.
    StartRoutine(CameraVibration(0.5f, 1.0f + size - Balloon::BALLOON_SIZE_VALUE_MIN, 1.5f));
    m_world->ScareCow();
    co_await bounce(120, 0.35f, &MyTween::EaseSineOut);
    co_await bounce(0, 0.25f, &MyTween::EaseSineIn);
    co_await bounce(30, 0.2f, &MyTween::EaseSineOut);
    co_await bounce(0, 0.2f, &MyTween::EaseSineOut);
    StartAstrAnimation(true);
    StartRoutine(MoveIn(0.62f, {40, 70}));
    // The mark is placed where he is now, so it has to wait for the last bounce. It then grows
    // from nothing to 0.9.
    m_balloon->ShowDeathMark();
    m_balloon->deathMarkObj->transform().SetLocalScale({});
    MyTween::Add(m_balloon->deathMarkObj.get(), 0.4f, 0.01f)->Scale(Scale(0.9f), &MyTween::EaseBackOut);
    co_await Seconds(1.51f);
    // He keeps twitching, but without a sound.
    isPlaySeAstr = false;
}

// ---------------------------------------------------------------------------------------------------------
// The last picture, for a phone that comes back now

void FlyMoonController::ReconnectingResultCommon() {
    m_balloon->CenterAstronaut();
    m_balloon->balloonMouthObj->transform().SetLocalPosition({});
    const bool isToMoon = m_eval == Evaluation::COOL;
    // BalloonPos() has to be read while the balloon still has the scale the caller gave it for
    // this progress, as in the real flight. The shrinking two lines below moves it.
    const Vec3 pos = isToMoon ? m_world->landingPos() + Vec3(0, 200) : RiseTarget() - m_balloon->BalloonPos();
    m_balloon->transform().SetLocalPosition(pos);
    m_balloon->SetBalloonScale(isToMoon ? 0.12f : 0.0f, true);
    m_balloon->ShowBalloon(false);
}

Routine FlyMoonController::ReconnectingViewResult() {
    // The quick, silent boarding sets up pivot, picture and seat, on which the branches below
    // build.
    co_await m_balloon->EmbarkAnim(0.0f, 0.1f, false);
    progress = ActivePlayerPlayData2(PlayMode::PRODUCTION).m_progress;
    m_eval = CalcEvaluation(progress);
    m_balloon->SetBalloonScale01(progress);
    m_world->ShowSpace(progress >= THRESHOLD_ZUZUBELL);
    Ref<GameObject> camera = &mainCamera->gameObject();
    Ref<GameObject> astronaut = &m_balloon->astronaut->gameObject();
    if (m_eval == Evaluation::COOL) {
        ReconnectingResultCommon();
        m_world->ShowMoon(true);
        m_balloon->SetAstronaut("astronaut_normal_01");
        astronaut->transform().SetLocalAngles({0, 0, 180});
        m_balloon->MoveAstronaut({0, -150});
        camera->transform().SetLocalPosition(PlaceOf(*m_world->moonObj) - Vec3(0, 540));
        camera->transform().SetLocalAngles({0, 0, 180});
        ShowZaded();
        StartAstrAnimation(true);
    } else if (m_eval == Evaluation::GOOD) {
        ReconnectingResultCommon();
        m_world->ShowMoon(true);
        camera->transform().SetLocalPosition(PlaceOf(*m_world->landingPosObj) - Vec3(0, 450));
        astronaut->transform().SetLocalAngles(ASTR_HOOKSHOT_DIR);
        // He already has the angle for the shot, so there is nothing to wait for. The hook has to
        // be shot before he is turned to his place on the rope, as in GoodAnimation().
        co_await m_balloon->hook->HookAnimation(0.1f, m_world->landingPosObj->transform().Position(),
                                                [] { return true; });
        m_balloon->hook->HoldOn();
        m_balloon->astronaut->SetPivot(Pivot::LEFT, false);
        m_balloon->MoveAstronaut(ON_ROPE_OFFSET);
        astronaut->transform().SetLocalAngles(ON_ROPE_DIR);
        StartAstrAnimation(true);
    } else if (m_eval == Evaluation::ZUZUBELL) {
        ReconnectingResultCommon();
        const Vec3 pos = CalInverseTransformPoint(mainCamera->gameObject(), *astronaut);
        // The camera goes 160 below him, so he is seen above the middle.
        camera->transform().SetLocalPosition({0, pos.y - 160.0f});
        if (progress >= THRESHOLD_ZUZUBELL) {
            astrRotate = StartRoutine(AstrRotate());
            ShowThinking(CameraPos() - Vec3(0, 350), 1.0f);
            astronaut->transform().SetLocalScale(Scale(LOST_SIZE));
            asteroidCollision = StartRoutine(AsteroidCollision(0.35f));
        } else {
            // From the clouds he has long fallen, so he is left out. ShowAstronaut() makes him
            // visible again for the next turn.
            astronaut->SetActive(false);
        }
    } else if (m_eval == Evaluation::OVER) {
        m_mechanic->gameObject().SetActive(false);
        m_balloon->ShowBalloon(false);
        m_balloon->CenterAstronaut();
        m_balloon->SetAstronaut("astronaut_fracture_01");
        // The swing has not run here, so his pivot is upright and needs no opposite angle.
        astronaut->transform().SetLocalAngles({});
        m_balloon->astrPanel->transform().SetLocalPosition(FallTarget());
        m_balloon->ShowDeathMark();
        m_balloon->deathMarkObj->transform().SetLocalScale(Scale(0.9f));
        StartAstrAnimation(false);
    }
    // This comes after the branches because starting the twitching sets the flag.
    isPlaySeAstr = false;
    co_await FadeOutForReconnecting();
}

}  // namespace game::flymoon
