// A sound, decoded piece by piece while it plays, so that opening one costs nothing. Short ones stay decoded;
// of music only the pieces around the place that is heard do.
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

    // Fills `interleaved` with those from `first` on, all of which the sound must have. Any thread.
    void Read(int64_t first, std::span<int16_t> interleaved) const;
    std::vector<int16_t> ReadAll() const;

private:
    struct Decoder;
    AudioClip() = default;
    const std::vector<int16_t>& Piece(size_t index) const;

    std::string m_name;
    int m_sampleRate = 0, m_channels = 0;
    int64_t m_samples = 0;
    mutable std::mutex m_mutex;
    mutable std::vector<std::vector<int16_t>> m_pieces;  // empty: to be decoded
    mutable std::vector<size_t> m_decoded;               // numbers of the others, oldest first
    mutable std::unique_ptr<Decoder> m_decoder;          // gone once everything stays decoded
};

}  // namespace engine
