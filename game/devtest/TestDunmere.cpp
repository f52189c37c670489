/*
 * Turns a pinwheel by the loudness of a sound. MakeScene lays out the source and the wheel, and
 * SetStateInit looks them up by name, moves them under the main panel and starts the sound. From
 * then on MicVolumeSample measures the source each frame, and OnStep turns its decibels into a
 * label and a turn of the wheel.
 */
#include "game/devtest/TestDunmere.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Text.h"
#include "engine/draw/Camera.h"
#include "engine/widget/UIRoot.h"
#include "game/devtest/ToyShapes.h"
#include "game/scene/SceneObjects.h"
#include "game/sound/SoundManager.h"
#include "game/ui/CommonLabel.h"

namespace game {
namespace {

constexpr float DB_LOWER = -80.0f;                // what silence reads
constexpr float DB_MIN = -55.0f, DB_MAX = -5.0f;  // the pinwheel stands, and runs as fast as it can
constexpr float ROT_SPEED_MAX = 15.0f;
constexpr Color PAPER{0.8627451f, 0.8627451f, 1.0f};
constexpr Color BLADES[] = {
    {0.95f, 0.3f, 0.35f}, {1.0f, 0.8f, 0.2f}, {0.3f, 0.75f, 0.5f}, {0.3f, 0.5f, 0.95f}};

}  // namespace

// Squares are averaged, not plain samples, because those swing around zero and would cancel out.
// Empty data gives 0 instead of a division by zero.
float MicVolumeSample::CalVolume(std::span<const float> data) {
    float sum = 0.0f;
    for (float sample : data) sum += sample * sample;
    return data.empty() ? 0.0f : sum / static_cast<float>(data.size());
}

// The factor is 10, not 20, because the volume is already a square: samples of 0.1 throughout give
// 0.01, which is -20 dB.
float MicVolumeSample::CalDecibel(float volume) { return 10.0f * std::log10(volume); }

void MicVolumeSample::OnFrame() {
    auto* source = GetComponent<AudioSource>();
    if (!source) return;
    source->Listen(waveData, 1);
    volume = CalVolume(waveData);
    decibel = CalDecibel(volume);
}

// The engine can't hear a microphone yet: the source plays the menu's music in its place.
void TestDunmere::MakeScene(GameObject& root) {
    GameObject* ui = MakeUIRoot(root);
    auto* source = Util::CreateObject<AudioSource>(ui, "MicVolume");
    source->SetClip(SoundManager::instance().GetAudioClip(SoundTable::Category::BGM,
                                                          static_cast<int32_t>(SoundTable::BgmType::MENU)));
    source->SetLoop(true);
    GameObject* wheel = Util::CreateGameObject(ui, "Pinwheel");
    for (int32_t i = 0; i < 4; ++i) {
        GameObject* blade = Util::CreateGameObject(wheel, "Blade");
        blade->transform().SetLocalAngles({0.0f, 0.0f, 90.0f * static_cast<float>(i)});
        toys::Plate(*blade, "Paper", {50.0f, 110.0f}, 100, 220, BLADES[i]);
    }
    root.AddComponent<TestDunmere>();
}

// Maps -55 to -5 dB onto 0 to 15: -30 dB lies halfway and gives 7.5. The clamp keeps the wheel
// from turning backwards in quiet passages or past the limit in loud ones.
float TestDunmere::RotSpeed(float decibel) {
    return std::clamp((decibel - DB_MIN) / (DB_MAX - DB_MIN), 0.0f, 1.0f) * ROT_SPEED_MAX;
}

void TestDunmere::SetStateInit() {
    m_debButtonEnabled = true;
    mainCamera->SetClear(Camera::Clear::COLOR, PAPER);
    GameObject& main = panelMain->gameObject();
    GameObject* microphone = m_uiRoot->gameObject().Find("MicVolume");
    microphone->SetParent(&main, Keep::LOCAL);
    _volSample = microphone->AddComponent<MicVolumeSample>();
    microphone->GetComponent<AudioSource>()->Play();

    _volDisplay = CommonLabel::Create(main, CommonLabel::Look{60, 750, 1334}.Pinned(Pivot::RIGHT));
    _volDisplay->transform().SetLocalPosition({160.0f, 550.0f});
    _pinwheel = m_uiRoot->gameObject().Find("Pinwheel");
    _pinwheel->SetParent(&main, Keep::LOCAL);
    _pinwheel->transform().SetLocalPosition({0.0f, -100.0f});
    Util::SetLayer(&main, main.Layer());
    if (controllerCount() == 1) m_reEntryFade->SetAlpha(0.0f);  // alone no turn ever begins
}

Routine TestDunmere::StartSetAnime() {
    // Not awaited: the fade runs on by itself while this routine ends after one frame.
    StartRoutine(GameStartFadeOut());
    co_await NextFrame();
}

void TestDunmere::OnStep() {
    if (!_volSample) return;
    // Silence measures as minus infinity, which can't be cast to an integer for the label; -80
    // stands in for it and still gives a speed of 0.
    const float decibel = std::isinf(_volSample->decibel) ? DB_LOWER : _volSample->decibel;
    _volDisplay->SetParam(CommonLabel::ParamType::TEXT, ToText(static_cast<int32_t>(decibel)) + "dB");
    _pinwheel->transform().SetLocalAngles(_pinwheel->transform().LocalAngles() -
                                          Vec3{0.0f, 0.0f, RotSpeed(decibel)});
}

}  // namespace game
