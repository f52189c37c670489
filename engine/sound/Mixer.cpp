/*
 * Mixes the voices of all channels into stereo and keeps a clock in samples. With a device its
 * thread calls Render; otherwise Tick does so for a recorder, or merely moves the voices on
 * through Advance when nobody hears them. A MixerSource controls one channel, whose voices are its
 * own clip, its one-shots and stopped ones fading out. The device's thread and the game's share
 * this state, so whoever touches it holds the mixer's lock.
 */
#include "engine/sound/Mixer.h"

#include <cmath>
#include <optional>

#include "engine/base/Changes.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/SoundOutput.h"

namespace engine {

namespace {

constexpr int BLOCK = 512;        // of the device
constexpr int RAMP = 256;         // a change of gain takes this long, so that it doesn't click
constexpr float CEILING = 0.98f;  // the sum never gets louder
// Steps for a single sample: a full recovery from 0 to 1 takes 0.25 seconds, a full duck 0.02 and
// the way back 0.8.
constexpr float RECOVERY = 1.0f / (0.25f * Mixer::SAMPLE_RATE);
constexpr float DUCK = 1.0f / (0.02f * Mixer::SAMPLE_RATE);
constexpr float DUCK_RETURN = 1.0f / (0.8f * Mixer::SAMPLE_RATE);
constexpr size_t LISTENED = 4096;

}  // namespace

struct Mixer::Voice {
    std::shared_ptr<const AudioClip> clip;
    int64_t start = 0;      // on the mixer's clock
    double position = 0.0;  // in the clip's samples, at the mixer's clock
    float gain = 1.0f;
    bool loop = false;
    bool wrapped = false;  // has come to its start again
    int fading = 0;        // samples that a stopped voice still has

    // Clip samples for each sample of the mixer: a clip at half the mixer's rate advances by 0.5
    // at pitch 1.
    double Step(double pitch) const { return pitch * clip->sampleRate() / SAMPLE_RATE; }
    bool Ended() const { return !loop && position >= static_cast<double>(clip->samples()); }
    void Wrap() {
        const auto length = static_cast<double>(clip->samples());
        if (loop && position >= length) {
            // Handles more than one round at a time: with a length of 100, 250.5 becomes 50.5.
            // That it wrapped is kept because MixVoice and Time then look back to the clip's end.
            position = std::fmod(position, length);
            wrapped = true;
        }
    }
};

struct Mixer::Channel {
    std::optional<Voice> own;
    std::vector<Voice> shots;
    std::vector<Voice> stopped;  // fading out over a few milliseconds, their gain is final
    float gain = 1.0f, shownGain = 1.0f;
    float pitch = 1.0f;
    bool loop = false, isAbove = false;
    std::vector<float> listened;  // stereo, a ring; empty until somebody listens
    size_t listenedAt = 0;

    bool Sounds() const { return own || !shots.empty(); }
    // Must run before the new voice is added. On a silent channel the gain applies at once, since
    // there is nothing to ramp from.
    void Started() {
        if (!Sounds()) shownGain = gain;
    }
};

Mixer::Mixer() = default;
// The output's callback uses the lock and the channels, so it goes before them.
Mixer::~Mixer() { m_output.reset(); }

bool Mixer::OpenDevice() {
    auto output = SoundOutput::OpenDevice(SAMPLE_RATE, BLOCK, [this](float* stereo, int frames) {
        const std::lock_guard lock(m_mutex);
        // The clock stands still too, as only Render and Advance move it.
        if (m_paused) {
            std::fill(stereo, stereo + 2 * frames, 0.0f);
        } else {
            Render(stereo, frames);
        }
    });
    // Taken after opening, since the callback wants the same lock.
    const std::lock_guard lock(m_mutex);
    m_output = std::move(output);
    return m_output != nullptr;
}

void Mixer::Tick(double seconds) {
    const std::lock_guard lock(m_mutex);
    // Also turns away a time that is not a number.
    if (m_paused || !(seconds > 0.0)) return;
    if (m_output) {
        // Runs with the step's clock and is drawn gently toward the middle of the block that is playing.
        m_heard += seconds * SAMPLE_RATE;
        // The clock jumps by a block at a time, so the place heard is estimated. With the clock at
        // 51200 and m_heard at 50000, the aim is 50944 and the error 944; a twentieth of it, 47.2,
        // is added. Beyond a tenth of a second it jumps there at once.
        const double error = static_cast<double>(m_clock) - 0.5 * BLOCK - m_heard;
        m_heard += std::abs(error) > 0.1 * SAMPLE_RATE ? error : 0.05 * error;
        m_heard = std::min(m_heard, static_cast<double>(m_clock));
        return;
    }
    m_owed += std::min(seconds, 3600.0) * SAMPLE_RATE;
    // Whole samples are played and the fraction is kept, so short ticks lose no time: 100.6 gives
    // 100 now and leaves 0.6 for the next.
    auto frames = static_cast<int64_t>(m_owed);
    m_owed -= static_cast<double>(frames);
    if (m_recorder) {
        while (frames > 0) {
            // Long ticks are cut up so that the block stays small.
            const int part = static_cast<int>(std::min<int64_t>(frames, 4096));
            m_block.resize(2 * static_cast<size_t>(part));
            Render(m_block.data(), part);
            // Runs with the lock held, so a slow recorder holds up everyone who uses the mixer.
            m_recorder(m_block);
            frames -= part;
        }
    } else {
        Advance(static_cast<int>(frames));
    }
    m_heard = static_cast<double>(m_clock);
}

void Mixer::SetRecorder(std::function<void(std::span<const float>)> recorder) {
    const std::lock_guard lock(m_mutex);
    m_recorder = std::move(recorder);
}

void Mixer::SetPaused(bool paused) {
    {
        const std::lock_guard lock(m_mutex);
        if (!Changes(m_paused, paused)) return;
    }
    if (m_output) m_output->SetPaused(paused);  // waits for the device's thread, which may wait for the lock
}

float Mixer::volume() const {
    const std::lock_guard lock(m_mutex);
    return m_volume;
}

void Mixer::SetVolume(float volume) {
    const std::lock_guard lock(m_mutex);
    // Written so that a value that is not a number becomes 0, as negative ones do.
    m_volume = volume > 0.0f ? std::min(volume, 1.0f) : 0.0f;
}

void Mixer::Duck(float level, double seconds) {
    const std::lock_guard lock(m_mutex);
    m_duckLevel = level;
    // A later call replaces level and end, even if it ends sooner than the one before.
    m_duckUntil = m_clock + std::llround(seconds * SAMPLE_RATE);
}

double Mixer::Clock() const {
    const std::lock_guard lock(m_mutex);
    return static_cast<double>(m_clock) / SAMPLE_RATE;
}

// The mutex is recursive, so its holder can go on calling methods that lock it again.
std::unique_lock<std::recursive_mutex> Mixer::Hold() const { return std::unique_lock(m_mutex); }

// The caller holds the lock. Ducking is worked out before the channels use it, and the clock moves
// after them because voices are placed against the block's start.
void Mixer::Render(float* stereo, int frames) {
    std::fill(stereo, stereo + 2 * frames, 0.0f);
    FillDucked(frames);
    for (const auto& channel : m_channels) MixChannel(*channel, stereo, frames);
    m_clock += frames;
    for (int i = 0; i < frames; ++i) {
        float& left = stereo[2 * i];
        float& right = stereo[2 * i + 1];
        left *= m_volume;
        right *= m_volume;
        m_limit = std::min(1.0f, m_limit + RECOVERY);
        const float peak = std::max(std::abs(left), std::abs(right));
        // Falls at once and recovers slowly: a peak of 1.96 brings the factor to 0.5, so the
        // sample comes out at 0.98. Both sides get the same factor, which keeps their balance.
        if (peak * m_limit > CEILING) m_limit = CEILING / peak;
        left *= m_limit;
        right *= m_limit;
    }
}

void Mixer::Advance(int frames) {
    for (const auto& channel : m_channels) {
        const auto advance = [&](Voice& voice) {
            // How much of this stretch the voice plays. From clock 1000 for 500 frames, a voice
            // starting at 1200 gets 300, one from 900 gets all 500, and one starting at 1600 gets
            // none.
            const int64_t sounding = m_clock + frames - std::max(voice.start, m_clock);
            if (sounding <= 0) return;
            voice.position += static_cast<double>(sounding) * voice.Step(channel->pitch);
            voice.Wrap();
        };
        if (channel->own) advance(*channel->own);
        for (Voice& shot : channel->shots) advance(shot);
        if (channel->own && channel->own->Ended()) channel->own.reset();
        std::erase_if(channel->shots, [](const Voice& shot) { return shot.Ended(); });
        // Nobody hears this, so fades and gain ramps are finished at once.
        channel->stopped.clear();
        channel->shownGain = channel->gain;
    }
    m_clock += frames;
}

// What is left of each sample of those that duck.
void Mixer::FillDucked(int frames) {
    m_ducked.clear();
    for (int i = 0; i < frames; ++i) {
        // Carries on from the last block. Going from 1 to a level of 0.3 takes 0.014 seconds, and
        // the return 0.56.
        m_duck = m_clock + i < m_duckUntil ? std::max(m_duckLevel, m_duck - DUCK)
                                           : std::min(1.0f, m_duck + DUCK_RETURN);
        m_ducked.push_back(m_duck);
    }
}

void Mixer::MixChannel(Channel& channel, float* stereo, int frames) {
    // A channel that is listened to goes on while silent, so that its ring fills with silence
    // rather than keeping old sound.
    if (!channel.Sounds() && channel.stopped.empty() && channel.listened.empty()) return;
    m_scratch.assign(2 * static_cast<size_t>(frames), 0.0f);
    if (channel.own) {
        MixVoice(*channel.own, channel.pitch, m_scratch.data(), frames);
        if (channel.own->Ended()) channel.own.reset();
    }
    for (Voice& shot : channel.shots) MixVoice(shot, channel.pitch, m_scratch.data(), frames);
    std::erase_if(channel.shots, [](const Voice& shot) { return shot.Ended(); });
    const float change = (channel.gain - channel.shownGain) / RAMP;
    for (int i = 0; i < frames; ++i) {
        // From 0 to 1 this adds 1/256 a sample, and the 256th sets the exact gain so that no
        // rounding remains. A shorter block covers a part of the way and the next starts from
        // there.
        channel.shownGain = i < RAMP - 1 ? channel.shownGain + change : channel.gain;
        m_scratch[2 * static_cast<size_t>(i)] *= channel.shownGain;
        m_scratch[2 * static_cast<size_t>(i) + 1] *= channel.shownGain;
    }
    // Mixed in after the ramp because Stop has already worked the channel's gain into theirs.
    for (Voice& voice : channel.stopped) {
        const int rest = std::min(frames, voice.fading);
        std::vector<float> tail(2 * static_cast<size_t>(rest), 0.0f);
        MixVoice(voice, channel.pitch, tail.data(), rest);
        for (int i = 0; i < rest; ++i) {
            // Runs from 1 down to 1/256, continuing over several blocks if they are short.
            const float fade = static_cast<float>(voice.fading - i) / RAMP;
            m_scratch[2 * static_cast<size_t>(i)] += tail[2 * static_cast<size_t>(i)] * fade;
            m_scratch[2 * static_cast<size_t>(i) + 1] += tail[2 * static_cast<size_t>(i) + 1] * fade;
        }
        voice.fading -= rest;
    }
    std::erase_if(channel.stopped, [](const Voice& voice) { return voice.fading <= 0 || voice.Ended(); });
    for (size_t i = 0; i < m_scratch.size(); ++i)
        stereo[i] += m_scratch[i] * (channel.isAbove ? 1.0f : m_ducked[i / 2]);
    // Listeners get the channel with its gain, but before ducking, volume and the limit.
    for (size_t i = 0; i < m_scratch.size() && !channel.listened.empty(); ++i) {
        channel.listened[channel.listenedAt++ % channel.listened.size()] = m_scratch[i];
    }
}

void Mixer::MixVoice(Voice& voice, double pitch, float* stereo, int frames) {
    // A voice may begin within the block: if it starts 100 samples after the clock, the first 100
    // stay silent.
    const int first = static_cast<int>(std::clamp<int64_t>(voice.start - m_clock, 0, frames));
    const double step = voice.Step(pitch);
    const AudioClip& clip = *voice.clip;
    const int64_t length = clip.samples();
    const int channels = clip.channels();
    // What this block needs, with the sample before and two after it. Loops are laid out as if they never
    // came to their end.
    const int64_t from = static_cast<int64_t>(voice.position) - 1;
    // At position 10.5 with a step of 0.5, 512 frames need 9 up to 269: the last frame stands at
    // 266 and the cubic may reach two further.
    const int64_t until = static_cast<int64_t>(voice.position + step * (frames - first)) + 4;
    m_samples.assign(static_cast<size_t>((until - from) * channels), 0);
    for (int64_t i = from, count = 1; i < until; i += count) {
        int64_t place = i;
        // The sample before the start is the clip's last one if the loop has come round, else a
        // repeat of its first. Without a loop it stays 0.
        if (voice.loop) place = i >= 0 ? i % length : voice.wrapped ? length - 1 : 0;
        // Each read ends at the clip's end. For a loop of 100, the range 99 to 204 is read as 1,
        // 100 and 5 samples.
        count = i < 0 ? 1 : std::min(until - i, length - place);
        // Past the end of a clip that doesn't loop, the rest stays silent.
        if (count <= 0) break;
        if (place >= 0)
            clip.Read(place, std::span(m_samples).subspan(static_cast<size_t>((i - from) * channels),
                                                          static_cast<size_t>(count * channels)));
    }
    const float scale = voice.gain / 32768.0f;
    int64_t rounds = 0;  // samples of the loop's rounds that this block has finished
    const auto at = [&](int64_t i, int channel) {
        // The position wraps while the samples are laid out straight on, so the finished rounds
        // are added back. After a wrap from 100.25 to 0.25 in a loop of 100, sample 0 is looked up
        // as 100.
        return static_cast<float>(m_samples[static_cast<size_t>((i + rounds - from) * channels + channel)]);
    };
    for (int i = first; i < frames; ++i) {
        const auto whole = static_cast<int64_t>(voice.position);
        const auto part = static_cast<float>(voice.position - static_cast<double>(whole));
        for (int side = 0; side < 2; ++side) {
            const int channel = channels == 2 ? side : 0;
            float value = at(whole, channel);
            // On a whole position the sample is taken as it is.
            if (part != 0.0f) {  // a cubic through the four samples around the place
                const float before = at(whole - 1, channel), next = at(whole + 1, channel);
                const float after = at(whole + 2, channel);
                const float a = 0.5f * (after - before) + 1.5f * (value - next);
                const float b = before - 2.5f * value + 2.0f * next - 0.5f * after;
                // Gives value at part 0 and reaches next at part 1. For 0, 10, 20, 30 both a and b
                // are 0, so halfway it yields 10 + 0.5 * 10 = 15: straight lines stay straight.
                value += part * (0.5f * (next - before) + part * (b + part * a));
            }
            stereo[2 * i + side] += value * scale;
        }
        voice.position += step;
        const double end = voice.position;
        voice.Wrap();
        if (voice.position != end) rounds += std::llround(end - voice.position);
        // The position stays at or past the end, by which MixChannel knows to remove the voice.
        if (voice.Ended()) return;
    }
}

MixerSource::MixerSource(std::shared_ptr<Mixer> mixer)
    : m_mixer(std::move(mixer)), m_channel(std::make_shared<Mixer::Channel>()) {
    const auto hold = m_mixer->Hold();
    m_mixer->m_channels.push_back(m_channel);
}

MixerSource::~MixerSource() {
    const auto hold = m_mixer->Hold();
    // Without its channel nothing of this source is mixed any more, so its fades are cut off as
    // well.
    std::erase(m_mixer->m_channels, m_channel);
}

void MixerSource::SetClip(std::shared_ptr<const AudioClip> clip) {
    const auto hold = m_mixer->Hold();
    // Another clip cuts the old one off without a fade; one-shots play on.
    if (Changes(m_clip, std::move(clip))) m_channel->own.reset();
}

bool MixerSource::loop() const {
    const auto hold = m_mixer->Hold();
    return m_channel->loop;
}

void MixerSource::SetLoop(bool loop) {
    const auto hold = m_mixer->Hold();
    m_channel->loop = loop;
    // A voice has its own copy of the flag, so one that is playing must be told too. One-shots
    // keep theirs at false and never loop.
    if (m_channel->own) m_channel->own->loop = loop;
}

float MixerSource::gain() const {
    const auto hold = m_mixer->Hold();
    return m_channel->gain;
}

void MixerSource::SetGain(float gain) {
    const auto hold = m_mixer->Hold();
    m_channel->gain = gain > 0.0f ? std::min(gain, 1.0f) : 0.0f;
    // While something plays, MixChannel ramps to the new gain; a silent channel takes it at once.
    if (!m_channel->Sounds()) m_channel->shownGain = m_channel->gain;
}

float MixerSource::pitch() const {
    const auto hold = m_mixer->Hold();
    return m_channel->pitch;
}

void MixerSource::SetPitch(float pitch) {
    const auto hold = m_mixer->Hold();
    // At 0 a voice stands still and doesn't end, so it still counts as playing.
    m_channel->pitch = pitch > 0.0f ? std::min(pitch, 16.0f) : 0.0f;
}

void MixerSource::SetAbove(bool above) {
    const auto hold = m_mixer->Hold();
    m_channel->isAbove = above;
}

void MixerSource::PlayAt(double clock) {
    const auto hold = m_mixer->Hold();
    // Dropped before Started, which then ramps the gain only if one-shots are still sounding.
    // Without a clip this is all that happens.
    m_channel->own.reset();
    if (!m_clip) return;
    m_channel->Started();
    // A time already past means now, and the clip still plays from its beginning.
    const int64_t start = std::max<int64_t>(std::llround(clock * Mixer::SAMPLE_RATE), m_mixer->m_clock);
    m_channel->own = Mixer::Voice{.clip = m_clip, .start = start, .loop = m_channel->loop};
}

// One-shots overlap each other and the source's own clip, and each follows the channel's gain and
// pitch. A negative delay counts as none.
void MixerSource::PlayOneShot(std::shared_ptr<const AudioClip> clip, float gain, double delay) {
    const auto hold = m_mixer->Hold();
    if (!clip) return;
    m_channel->Started();
    m_channel->shots.push_back(
        {.clip = std::move(clip),
         .start = m_mixer->m_clock + std::llround(std::max(delay, 0.0) * Mixer::SAMPLE_RATE),
         .gain = std::max(gain, 0.0f)});
}

void MixerSource::Stop() {
    const auto hold = m_mixer->Hold();
    const auto retire = [&](Mixer::Voice& voice) {
        // A voice that hasn't begun has nothing to fade, and without a device or recorder nobody
        // would hear it.
        if (voice.start >= m_mixer->m_clock || (!m_mixer->m_output && !m_mixer->m_recorder)) return;
        // Fixes the loudness at this moment, so a later SetGain doesn't alter the fade: 0.8 on a
        // channel at 0.5 goes on at 0.4.
        voice.gain *= m_channel->shownGain;
        voice.fading = RAMP;
        m_channel->stopped.push_back(std::move(voice));
    };
    if (m_channel->own) retire(*m_channel->own);
    for (Mixer::Voice& shot : m_channel->shots) retire(shot);
    m_channel->own.reset();
    m_channel->shots.clear();
}

// Voices still waiting for their start count; those fading out don't.
bool MixerSource::IsPlaying() const {
    const auto hold = m_mixer->Hold();
    return m_channel->Sounds();
}

double MixerSource::Time() const {
    const auto hold = m_mixer->Hold();
    if (!m_channel->own) return 0.0;
    const Mixer::Voice& voice = *m_channel->own;
    if (m_mixer->m_heard <= static_cast<double>(voice.start)) return 0.0;
    // The voice is mixed ahead of what is heard, so the lead is taken off: at position 1000, 256
    // samples ahead with a step of 0.5, the place heard is 872.
    double position = voice.position - (static_cast<double>(m_mixer->m_clock) - m_mixer->m_heard) *
                                           voice.Step(m_channel->pitch);
    if (position < 0.0)
        position = voice.wrapped ? position + static_cast<double>(voice.clip->samples()) : 0.0;
    return std::max(position, 0.0) / voice.clip->sampleRate();
}

int64_t MixerSource::TimeSamples() const {
    return m_clip ? static_cast<int64_t>(Time() * m_clip->sampleRate()) : 0;
}

void MixerSource::Listen(std::span<float> samples, int channel) {
    const auto hold = m_mixer->Hold();
    auto& ring = m_channel->listened;
    // Recording starts with the first call, which therefore returns silence.
    if (ring.empty()) ring.assign(2 * LISTENED, 0.0f);
    const size_t count = std::min(samples.size(), LISTENED);
    std::fill(samples.begin(), samples.end(), 0.0f);
    for (size_t i = 0; i < count; ++i) {
        const size_t back = 2 * (count - i);
        // The newest sample goes last; if more than 4096 are asked for, the front stays 0. The
        // ring holds left and right in turn, so the newest pair lies 2 values back, and channel 1
        // takes its right one. Adding the size first keeps the unsigned index from falling below
        // 0.
        samples[samples.size() - count + i] =
            ring[(m_channel->listenedAt + ring.size() - back + static_cast<size_t>(channel & 1)) %
                 ring.size()];
    }
}

}  // namespace engine
