/*
 * Plays clips of known sample values through a Mixer and compares the result with sums worked out
 * by hand. The tests that listen use a Recording, which collects the left channel as integers
 * while Steps moves the mixer on by sixtieths of a second. Delays and lengths therefore turn into
 * numbers of steps, and a level is read from the last sample written.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "engine/sound/AudioClip.h"
#include "engine/sound/Mixer.h"

using namespace engine;

namespace {

constexpr int RATE = Mixer::SAMPLE_RATE;

// Every sample says where it stands: `first`, first + 1, ...
std::shared_ptr<AudioClip> Counting(int first, int count) {
    std::vector<int16_t> samples;
    for (int i = 0; i < count; ++i) samples.push_back(static_cast<int16_t>(first + i));
    return AudioClip::FromSamples("counting", RATE, 1, samples);
}

std::shared_ptr<AudioClip> Steady(float seconds, int16_t level = 8000) {
    return AudioClip::FromSamples("steady", RATE, 1,
                                  std::vector<int16_t>(static_cast<size_t>(seconds * RATE), level));
}

struct Recording {
    std::shared_ptr<Mixer> mixer = std::make_shared<Mixer>();
    std::vector<int> left;  // in 16-bit steps

    Recording() {
        // The recorder holds `this`: a copy of a Recording would share the mixer, while new
        // samples still went into the first object's list.
        mixer->SetRecorder([this](std::span<const float> stereo) {
            for (size_t i = 0; i < stereo.size(); i += 2) {
                // Left and right alternate, hence the step of two. Scaling by 32768 restores a
                // clip's own values: 8000 arrives as about 0.244 and is written down as 8000
                // again.
                left.push_back(static_cast<int>(std::lround(stereo[i] * 32768.0f)));
            }
        });
    }
    void Steps(int count) {
        for (int i = 0; i < count; ++i) mixer->Tick(1.0 / 60.0);
    }
};

}  // namespace

TEST(Mixer, LoopFollowsItsIntroOnTheNextSample) {
    Recording recording;
    recording.Steps(3);
    MixerSource intro(recording.mixer), loop(recording.mixer);
    intro.SetClip(Counting(1, 1000));
    loop.SetClip(Counting(1001, 700));
    loop.SetLoop(true);
    {
        const auto hold = recording.mixer->Hold();
        const double now = recording.mixer->Clock();
        intro.PlayAt(now);
        // The intro has 1000 samples, so 1000 / RATE seconds later is the very next sample. Both
        // starts come from one reading of the clock; two readings could leave a gap or an overlap.
        loop.PlayAt(now + 1000.0 / RATE);
    }
    EXPECT_TRUE(loop.IsPlaying());  // though it has yet to start
    // The steps taken before the start are already in the list and have to be skipped.
    const size_t start = recording.left.size();
    recording.Steps(6);
    for (size_t i = 0; i < 3000; ++i) {
        // The loop counts from 1001 to 1700 and wraps: i = 1699 expects 1700, i = 1700 expects
        // 1001 again.
        const int expected = i < 1000 ? static_cast<int>(i) + 1 : 1001 + static_cast<int>(i - 1000) % 700;
        ASSERT_EQ(recording.left[start + i], expected) << "sample " << i;
    }
    EXPECT_FALSE(intro.IsPlaying());
}

TEST(Mixer, OneShotsFollowTheirSourcesGain) {
    Recording recording;
    MixerSource source(recording.mixer);
    source.SetGain(0.5f);
    source.PlayOneShot(Steady(1.0f), 0.5f);
    recording.Steps(2);
    // 8000 * 0.5 for the source * 0.5 for the shot.
    EXPECT_EQ(recording.left.back(), 2000);
    source.SetGain(1.35f);  // a source has an end, a shot has none
    source.PlayOneShot(Steady(1.0f), 2.0f);
    recording.Steps(2);
    // The source's gain ends at 1, and it also reaches the shot that is already playing: 8000 *
    // 0.5 gives 4000. The new shot keeps its factor of 2 and gives 16000.
    EXPECT_EQ(recording.left.back(), 4000 + 16000);
    source.Stop();
    EXPECT_FALSE(source.IsPlaying());
    recording.Steps(1);
    EXPECT_EQ(recording.left.back(), 0);
}

TEST(Mixer, NeverClips) {
    Recording recording;
    MixerSource source(recording.mixer);
    // Added up plainly, these would reach 128000, about four times what 16 bits hold.
    for (int i = 0; i < 8; ++i) source.PlayOneShot(Steady(0.5f, 16000));
    recording.Steps(10);
    EXPECT_LT(*std::max_element(recording.left.begin(), recording.left.end()), 32500);
    EXPECT_GT(recording.left.back(), 30000);
}

TEST(Mixer, EverythingDucksBeforeTheGreatSound) {
    Recording recording;
    MixerSource music(recording.mixer), great(recording.mixer);
    great.SetAbove(true);
    music.PlayOneShot(Steady(5.0f));
    recording.Steps(1);
    recording.mixer->Duck(0.25f, 0.3);
    great.PlayOneShot(Steady(1.0f, 20000), 1.0f, 0.2);
    // After 0.1 s the music is down to a quarter, 2000, and the great sound is still waiting out
    // its 0.2 s. Eight steps later it plays at its full 20000, untouched by the ducking.
    recording.Steps(6);
    EXPECT_EQ(recording.left.back(), 2000);
    recording.Steps(8);
    EXPECT_EQ(recording.left.back(), 2000 + 20000);
    recording.Steps(120);
    EXPECT_EQ(recording.left.back(), 8000);
}

TEST(Mixer, SoundsTakeTheirTimeWithoutADevice) {
    const auto mixer = std::make_shared<Mixer>();
    MixerSource music(mixer), effects(mixer);
    music.SetClip(Steady(2.0f));
    music.SetLoop(true);
    music.Play();
    effects.PlayOneShot(Steady(0.5f));
    const auto pass = [&](int steps) {
        for (int i = 0; i < steps; ++i) mixer->Tick(1.0 / 60.0);
    };
    // Half a second is 30 steps; checking at 29 and 31 keeps rounding at the border out of it.
    pass(29);
    EXPECT_TRUE(effects.IsPlaying());
    pass(2);
    EXPECT_FALSE(effects.IsPlaying());
    music.SetPitch(2.0f);
    pass(60);
    // Sixty steps at double pitch advance the music by 2 s, exactly one turn of its clip, so it
    // stands where it was after 31 steps.
    EXPECT_NEAR(music.Time(), 31.0 / 60.0 + 2.0 - 2.0, 0.001);
    mixer->SetPaused(true);
    pass(60);
    EXPECT_NEAR(music.Time(), 31.0 / 60.0, 0.001);
    music.Stop();
    EXPECT_EQ(music.Time(), 0.0);
}

TEST(AudioClip, RefusesWhatIsNoSound) {
    EXPECT_EQ(AudioClip::FromFile("empty", {}), nullptr);
    EXPECT_EQ(AudioClip::FromFile("noise", std::vector<uint8_t>(5000, 0x4f)), nullptr);
}
