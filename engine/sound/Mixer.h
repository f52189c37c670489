// Mixes what a phone plays, exact to the sample, for a loudspeaker or for a buffer. Without a loudspeaker
// nothing is mixed, but everything takes its time: sounds end, music has a position.
#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <mutex>
#include <span>
#include <vector>

namespace engine {

class AudioClip;
class SoundOutput;
class MixerSource;

class Mixer {
public:
    static constexpr int SAMPLE_RATE = 44100;

    Mixer();
    ~Mixer();
    Mixer(const Mixer&) = delete;
    Mixer& operator=(const Mixer&) = delete;

    bool OpenDevice();  // false: the system has none, and the mixer stays silent
    // Once a step, with the real time since the last one. Without a device this moves the sounds on; with one
    // it smooths the positions, which jump from block to block otherwise.
    void Tick(double seconds);
    // What Tick mixes without a device goes there, in blocks of left and right pairs; for tests and
    // recordings.
    void SetRecorder(std::function<void(std::span<const float> stereo)> recorder);
    void SetPaused(bool paused);  // nothing sounds, and all positions stand still

    float volume() const;
    void SetVolume(float volume);  // of everything, 0 to 1
    // Room for one great sound: all sources but those that stay above sink to `level` for so many seconds.
    void Duck(float level, double seconds);

    // When a sound started now would begin, in seconds. It stands still while the result of Hold() lives,
    // so that several starts can be set against each other.
    double Clock() const;
    [[nodiscard]] std::unique_lock<std::recursive_mutex> Hold() const;

private:
    friend class MixerSource;
    struct Voice;
    struct Channel;

    void Render(float* stereo, int frames);
    void Advance(int frames);
    void FillDucked(int frames);
    void MixChannel(Channel& channel, float* stereo, int frames);
    void MixVoice(Voice& voice, double pitch, float* stereo, int frames);

    mutable std::recursive_mutex m_mutex;
    std::vector<std::shared_ptr<Channel>> m_channels;
    std::function<void(std::span<const float>)> m_recorder;
    std::vector<float> m_scratch, m_block, m_ducked;
    std::vector<int16_t> m_samples;
    int64_t m_clock = 0;   // samples mixed so far
    double m_heard = 0.0;  // the sample that is being heard in this step
    double m_owed = 0.0;   // a part of a sample left over from the last tick
    float m_volume = 1.0f, m_limit = 1.0f;
    float m_duck = 1.0f, m_duckLevel = 1.0f;
    int64_t m_duckUntil = 0;
    bool m_paused = false;
    std::unique_ptr<SoundOutput> m_output;  // last: closed before the rest goes
};

// One channel of the mixer: a clip of its own, and any number of one-shots over it.
class MixerSource {
public:
    explicit MixerSource(std::shared_ptr<Mixer> mixer);
    ~MixerSource();
    MixerSource(const MixerSource&) = delete;
    MixerSource& operator=(const MixerSource&) = delete;

    const std::shared_ptr<const AudioClip>& clip() const { return m_clip; }
    void SetClip(std::shared_ptr<const AudioClip> clip);  // another one ends what the old one played
    bool loop() const;
    void SetLoop(bool loop);
    float gain() const;
    void SetGain(float gain);  // 0 to 1, of the clip and of all one-shots, those that sound already included
    float pitch() const;
    void SetPitch(float pitch);  // 1 as recorded, 2 an octave higher and twice as fast

    void SetAbove(bool above);  // others duck, this one doesn't

    void Play() { PlayAt(0.0); }  // from the start
    void PlayAt(double clock);    // the clip's first sample comes exactly then
    // May be louder than 1.
    void PlayOneShot(std::shared_ptr<const AudioClip> clip, float gain = 1.0f, double delay = 0.0);
    void Stop();  // the clip and the one-shots

    bool IsPlaying() const;  // one-shots and a start to come count
    double Time() const;     // the clip's position in seconds; 0 when it doesn't play
    int64_t TimeSamples() const;

    // The newest output of this source alone, oldest first; silence until the second call.
    void Listen(std::span<float> samples, int channel);

private:
    std::shared_ptr<Mixer> m_mixer;
    std::shared_ptr<Mixer::Channel> m_channel;
    std::shared_ptr<const AudioClip> m_clip;
};

}  // namespace engine
