// A sound in memory. Long ones are decoded piece by piece while they play, so that opening one costs nothing.
#pragma once
#include <cstdint>
#include <memory>
#include <mutex>
#include <span>
#include <string>
#include <vector>

namespace engine {

class AudioClip {
public:
    // An Ogg Vorbis file; null when it is none, or none that we can play.
    static std::shared_ptr<AudioClip> FromFile(std::string name, std::vector<uint8_t> bytes);
    static std::shared_ptr<AudioClip> FromSamples(std::string name, int sampleRate, int channels,
                                                  std::span<const int16_t> interleaved);
    ~AudioClip();

    const std::string& name() const { return m_name; }
    int sampleRate() const { return m_sampleRate; }
    int channels() const { return m_channels; }    // 1 or 2
    int64_t samples() const { return m_samples; }  // of one channel
    float length() const { return static_cast<float>(m_samples) / static_cast<float>(m_sampleRate); }

    // The interleaved samples from the first one on; at least those before `end` (at most samples()) are
    // decoded. Any thread.
    const int16_t* Samples(int64_t end) const;

private:
    struct Decoder;
    AudioClip();

    std::string m_name;
    int m_sampleRate = 0, m_channels = 0;
    int64_t m_samples = 0;
    std::unique_ptr<int16_t[]> m_data;
    mutable std::mutex m_mutex;
    mutable int64_t m_decoded = 0;
    mutable std::unique_ptr<Decoder> m_decoder;  // gone once everything is decoded
};

}  // namespace engine
