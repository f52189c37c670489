// He checks, drinks, compares, and then does too much: a trophy, tears, or a flash that makes you forget him.
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/draw/Camera.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/effect/PostEffect.h"
#include "game/minigame/framework/viewers/TalkBalloon.h"
#include "game/minigame/games/CafeAuLait/CafeAuLait.h"

namespace game::cafeaulait {
namespace {

using Pose = Customer::CustomerState;

// Plays out what follows a finished cup. CoolAnimation, GoodAnimation, ZuzubellAnimation and
// OverAnimation are the four endings, and each awaits its steps in turn, while routines passed to
// StartRoutine run alongside. They share CommonAnimation, which shows the sketchbook, zooms in,
// and lets him drink and compare; OverAnimation skips it when the coffee has spilled over. All of
// them act on the one customer, clerk and cup in m_cafe, so a pose, face or camera position left
// by one step is where the next begins.
constexpr Color FLASH{1.0f, 68.0f / 255, 68.0f / 255};

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// The answer

Routine CafeAuLaitController::CommonAnimation() {
    SoundManager::instance().StopSe();
    Sound(SeType::ACTION);
    co_await Seconds(0.5f);
    // Not awaited, so he speaks while the sketchbook pose is still fading in. Close below ends the
    // speech.
    StartRoutine(Say("[000000]さて\n答え合わせをしよう[-]", 0.0f));
    co_await m_cafe->customer->SwitchCustomerState(Pose::SKETCHBOOK);
    LeaveMusicFor(SeType::GIRISIEN_SE01, 1.0f, 0.35f);  // the other guests
    co_await Seconds(1.8f);
    co_await Close();
    co_await Seconds(0.1f);
    co_await CameraZoomAnim(0.45f);
    co_await Drink();
    co_await Compare();
    // The balloon is placed for the zoomed camera, so this has to come after CameraZoomAnim and
    // before an ending speaks.
    SetFukidashiPosAfterZoom();
}

// The cup fades out, changes its pose unseen and fades in again, while the customer's own change
// of pose runs beside it. Only then does the level sink.
Routine CafeAuLaitController::Drink() {
    const Ref<GameObject> cup = &m_cafe->cup->gameObject();
    co_await MyTween::Add(cup.get(), 0.25f)->FadeUIWidget(0.0f, &MyTween::EaseSineOut)->waitForTweenFinish;
    co_await Seconds(0.05f);
    StartRoutine(m_cafe->customer->SwitchCustomerState(Pose::DRINK));
    m_cafe->DrinkPose();
    co_await MyTween::Add(cup.get(), 0.1f)->FadeUIWidget(1.0f, &MyTween::EaseSineInOut)->waitForTweenFinish;
    co_await Seconds(0.8f);

    m_cafe->clerk->Peek();
    Sound(SeType::SETTAI_NOMU, 1.1f);
    // What is left is the amount added since startBulk, plus 30: with a start of 60 and a full cup
    // of 150, he drinks down to 120.
    const float full = playerCafeBulk, rest = playerCafeBulk - m_recipe.startBulk + 30.0f;
    // A fuller cup takes longer, within limits: 0.8 s up to a bulk of 60, 1.15 s at 119, and 1.5 s
    // from 178 on.
    const float time = 0.8f + 0.7f * std::clamp((full - 60.0f) / 118.0f, 0.0f, 1.0f);
    const Ref<Customer> customer = m_cafe->customer;
    customer->Sip(true);
    for (float passed = 0.0f; passed < time; passed += Time::Delta()) {
        m_cafe->SetCafeBulk(MyTween::EaseSineInOut(full, rest, passed / time));
        co_await NextFrame();
    }
    // The loop stops before passed / time reaches 1, so the exact end level is set here.
    m_cafe->SetCafeBulk(rest);
    customer->Sip(false);
    customer->SetFace(TASTES);
    co_await Seconds(0.35f);
    customer->SetFace(WINKS);
    co_await Seconds(0.25f);
}

// Puts the target beside the result, lets him look from one to the other, then clears both
// sketchbook and cup out of the way.
Routine CafeAuLaitController::Compare() {
    static constexpr Face LOOKS[] = {AT_CUP, AT_ORDER, AT_CUP, STONE};
    const Recipe::Percentage shown = m_recipe.CalcParcentage(progress);
    const std::string poured = m_recipe.isMilk ? "ミルク" : "コーヒー";
    // The shares come in thousandths: 453 is written as 45.3%.
    const auto text = [poured](float perMille) { return Format("{0}\n{1:0.0}%", poured, perMille * 0.1f); };
    const Ref<Customer> customer = m_cafe->customer;
    m_cafe->ShowAnswer(text(shown.target));
    customer->SetFace(AT_ORDER);
    Sound(SeType::MINUT_WATCH);
    co_await Seconds(0.6f);
    m_cafe->ShowMade(text(shown.result));
    Sound(SeType::MINUT_WATCH);
    // Nearer and nearer, until he knows.
    StartRoutine(
        GlideCamera(mainCamera, Cafe::ZOOM_POS + Vec3(28, -36), Cafe::ZOOM_CAMERA_SIZE * 0.77f, 1.8f));
    // Four looks of 0.5 s take 2 s, longer than the 1.8 s glide started above. Shorter looks would
    // let that glide and the one back pull at the camera together.
    for (const Face& look : LOOKS) {
        customer->SetFace(look);
        co_await Seconds(0.5f);
    }
    m_cafe->ShowAnswer("");
    co_await GlideCamera(mainCamera, Cafe::ZOOM_POS, Cafe::ZOOM_CAMERA_SIZE, 0.2f);

    constexpr float FLIGHT = 0.35f;
    m_cafe->customer->ThrowSketchbook(FLIGHT);
    m_cafe->ThrowCup(FLIGHT);
    Sound(SeType::CAFE_FLY);
    co_await Seconds(FLIGHT + 0.15f);
}

Routine CafeAuLaitController::CameraZoomAnim(float time) {
    co_await GlideCamera(mainCamera, Cafe::ZOOM_POS, Cafe::ZOOM_CAMERA_SIZE, time);
    co_await Seconds(0.1f);
}

// ---------------------------------------------------------------------------------------------------------
// What he makes of it

Routine CafeAuLaitController::CoolAnimation() {
    const Ref<Customer> customer = m_cafe->customer;
    co_await CommonAnimation();
    m_cafe->clerk->Sink();
    m_cafe->cup->SetAlpha(0.0f);
    co_await customer->SwitchCustomerState(Pose::COOL1);
    // Awaited, so that the slam and the shaking fall on the moment the trophy is down.
    co_await customer->SetDownTrophy();
    PlayClimax(SeType::CAFE_DON, SeType::CLIMAX_SLAM);
    Vibration();
    co_await CameraVibration(0.217f, 0.5f);
    // FukidashiVibration moves the TOGE balloon, so the switch to it comes first.
    SwitchFukidashi(FukidashiType::TOGE);
    co_await Seconds(0.55f);

    m_cafe->ShowLines(true);
    Vibration();
    StartRoutine(CameraVibration(0.5f));
    StartRoutine(FukidashiVibration(0.8f, 0.45f));
    Sound(SeType::MINUT_SE13_2);
    co_await Say("[000000]うまたにえん！", 1.3f);
    m_cafe->ShowLines(false);
    Sound(SeType::ACHIRA_HEROINE);
    co_await customer->SwitchCustomerState(Pose::COOL2);
    customer->StartTears();
    customer->ThumbsUp(0.15f);
    co_await Say("[000000]三ツ星だ！", 1.5f);
    co_await Close();
    co_await Seconds(0.2f);
}

Routine CafeAuLaitController::GoodAnimation() {
    co_await CommonAnimation();
    m_cafe->cup->SetAlpha(0.0f);
    m_cafe->customer->SetFace(BORED);
    co_await m_cafe->customer->SwitchCustomerState(Pose::GOOD);
    m_cafe->clerk->Rise();
    // Runs by itself 1.1 s from now, while the line below is being spoken.
    ExecDelay(1.1f, Bind(this, [this] { m_cafe->clerk->Award(); }));
    co_await Say("[000000]この星のカフェオレは\nなんか普通だ...", 1.4f);
    co_await Close();
    co_await Seconds(0.2f);
}

Routine CafeAuLaitController::ZuzubellAnimation() {
    // Only milk replaces the message; for coffee the dialog keeps the one it has.
    if (m_recipe.isMilk) m_resultDialog->messageId = MILK_MESSAGE;
    co_await CommonAnimation();
    co_await EmitCoffeeAnim();
    m_cafe->cup->SetAlpha(0.0f);
    m_cafe->customer->SetState(Pose::ZUZUBELL);
    co_await Seconds(0.4f);
    Sound(SeType::SETTAI_NG, 1.0f, 0.05f);
    co_await Say(m_recipe.isMilk ? "[3D8CD4]ミルク[-][000000]が薄いよ...[-]"
                                 : "[D41A1A]コーヒー[-][000000]が薄いよ...[-]",
                 1.3f);
    co_await Close();
    co_await Seconds(0.2f);
}

// The shocked face and the spray get the same TIME, so they run together, though only the spray is
// awaited. SetState changes the pose at once, without a fade.
Routine CafeAuLaitController::EmitCoffeeAnim() {
    constexpr float TIME = 0.4f;
    m_cafe->clerk->Rise();
    m_cafe->customer->SetState(Pose::DEF);
    Sound(SeType::CAFE_SPLASH);
    StartRoutine(m_cafe->customer->ShockFaceAnim(TIME));
    co_await m_cafe->EmitCafeAnim(TIME);
    co_await Seconds(0.2f);
}

Routine CafeAuLaitController::OverAnimation() {
    const Ref<Customer> customer = m_cafe->customer;
    // Spilled coffee is neither drunk nor compared, so this branch does the zoom and the balloon
    // placing that CommonAnimation does for the other.
    if (playerCafeBulk >= Recipe::SPILLED_CAFE_BULK) {
        LeaveMusicFor(SeType::GIRISIEN_SE01, 0.3f, 0.35f);
        m_cafe->SetPouring(true);
        Sound(SeType::CAFE_SPILLED);
        co_await m_cafe->SpilledCafeAnim(2.0f);
        co_await Seconds(0.2f);
        co_await CameraZoomAnim(0.45f);
        SetFukidashiPosAfterZoom();
        m_cafe->clerk->Rise();
        co_await Seconds(0.15f);
    } else {
        co_await CommonAnimation();
        m_cafe->cup->SetAlpha(0.0f);
        co_await EmitCoffeeAnim();
    }

    customer->SetFace(STONE);
    // Spoken over the changes of pose below, and left open until Close after the flash.
    StartRoutine(Say("[000000]キミはもう\nカフェオレを\n作るべきじゃない", 1.7f));
    co_await customer->SwitchCustomerState(Pose::OVER1);
    co_await Seconds(0.35f);
    Sound(SeType::CAFE_SUCHA);
    co_await customer->SwitchCustomerState(Pose::OVER2);
    co_await Seconds(0.35f);
    co_await customer->SwitchCustomerState(Pose::OVER3);
    co_await Seconds(0.35f);
    co_await customer->NeuralyzerAnim();
    co_await Forget();
    co_await Seconds(1.6f);
    co_await Close();
    co_await Seconds(0.2f);
    // Ends the jingle that Forget started, which has played on through the wait and the closing.
    SoundManager::instance().StopJingle();
}

// The flash, after which the world looks as if one had forgotten something.
Routine CafeAuLaitController::Forget() {
    Sound(SeType::TV_ON, 1.0f, 0.1f);
    Sound(SeType::MATRIX_SE02, 1.0f, 0.1f);
    SoundManager::instance().PlayJingle(SoundManager::JingleType::CAFE_BGM, 1.0f, 0.1f);
    co_await m_cafe->FlashRed();
    spFade->gameObject().SetActive(true);
    spFade->SetColor(FLASH);
    co_await spFade->Fade(0.0f, 1.0f, 0.05f, &MyTween::EaseSineOut)->waitForTweenFinish;
    // Done while the fade is at full strength, so that nobody sees the light and the clerk change.
    postEffectRaster->SetEnabled(true);
    m_cafe->HideLight();
    m_cafe->clerk->Forget();
    co_await spFade->Fade(0.0f, 0.3f, &MyTween::EaseSineOut)->waitForTweenFinish;
    spFade->gameObject().SetActive(false);
}

// Shakes the balloon at random, less and less. The time must be above 0, as it divides.
Routine CafeAuLaitController::FukidashiVibration(float power, float time) {
    constexpr float STEP = 0.025f, SWING = 55.0f, TURN = 13.0f;
    Random& dice = Chance();
    float side = 1.0f;
    for (float passed = 0.0f; passed <= time; passed += STEP, side = -side) {
        // The cosine falls from 1 to 0 over the time. With a power of 0.8 the swing is 44 at
        // first, about 31 halfway and 0 at the end.
        const float rest = power * CosDegrees(passed / time * 90.0f), swing = SWING * rest;
        fukidashiToge->transform().SetLocalPosition({dice.Float(-swing, swing), dice.Float(-swing, swing)});
        fukidashiToge->transform().SetLocalAngles({0, 0, side * dice.Float() * rest * TURN});
        co_await Seconds(STEP);
    }
    // The last step leaves some random offset or turn, so the balloon is put back exactly.
    fukidashiToge->transform().SetLocalPosition({});
    fukidashiToge->transform().SetLocalAngles({});
}

}  // namespace game::cafeaulait
