// The louder it is, the faster the pinwheel turns.
#pragma once
#include <array>
#include <span>

#include "engine/sound/AudioSource.h"
#include "game/minigame/framework/CommonMinigTempleteY.h"

namespace game {

// Measures what the source on its object plays.
class MicVolumeSample : public Component {
public:
    static float CalVolume(std::span<const float> data);  // the mean square
    static float CalDecibel(float volume);                // 0 at full scale, minus infinity for silence

    float volume = 0.0f, decibel = 0.0f;

protected:
    void OnFrame() override;

private:
    std::array<float, 1024> waveData{};
};

class TestDunmere : public CommonMinigTempleteY {
public:
    static void MakeScene(GameObject& root);
    static float RotSpeed(float decibel);  // degrees a frame

protected:
    void SetStateInit() override;
    Routine StartSetAnime() override;
    void OnStep() override;

private:
    Ref<MicVolumeSample> _volSample;
    Ref<CommonLabel> _volDisplay;
    Ref<GameObject> _pinwheel;
};

}  // namespace game
