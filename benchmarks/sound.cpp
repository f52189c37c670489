// What a second of a loud moment costs: music and two dozen effects, some of them bent.
#include <chrono>
#include <cstdio>

#include "benchmarks/Measure.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/Mixer.h"

using namespace engine;

BENCHMARK(sound) {
    // Thirty seconds in two channels. The runs below mix ten seconds in all, so the effects, which
    // don't loop, still sound in the last run.
    std::vector<int16_t> wave(2 * 30 * Mixer::SAMPLE_RATE);
    for (size_t i = 0; i < wave.size(); ++i) wave[i] = static_cast<int16_t>(i * 37 % 6000);
    const auto clip = AudioClip::FromSamples("wave", Mixer::SAMPLE_RATE, 2, wave);
    const auto mixer = std::make_shared<Mixer>();
    mixer->SetRecorder([](std::span<const float>) {});
    MixerSource music(mixer), effects(mixer), bent(mixer);
    music.SetClip(clip);
    music.SetLoop(true);
    music.Play();
    bent.SetPitch(1.3f);
    // Sixteen plain and eight bent effects make 25 voices with the music.
    for (int i = 0; i < 16; ++i) effects.PlayOneShot(clip, 0.1f);
    for (int i = 0; i < 8; ++i) bent.PlayOneShot(clip, 0.1f);
    double best = 1e9;
    // Sixty ticks of 1/60 s are one second of sound. The fastest of ten runs counts, as other work
    // on the machine can only slow a run down.
    for (int run = 0; run < 10; ++run) {
        const auto start = std::chrono::steady_clock::now();
        for (int step = 0; step < 60; ++step) mixer->Tick(1.0 / 60.0);
        best =
            std::min(best, std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    }
    std::printf("sound.mix_25_voices %.2f ms per second\n", best * 1000.0);
    return 0;
}
