#include "engine/sound/AudioClip.h"

#include <vorbis/codec.h>
#include <cstring>
#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

#include <cstdio>

namespace engine {

namespace {

constexpr int64_t LONGEST_SECONDS = 15 * 60;
constexpr int64_t AHEAD = 8192;  // samples decoded beyond those asked for

}  // namespace

struct AudioClip::Decoder {
    std::vector<uint8_t> bytes;
    size_t at = 0;
    OggVorbis_File file{};
    bool open = false;

    ~Decoder() {
        if (open) ov_clear(&file);
    }

    static size_t Read(void* target, size_t size, size_t count, void* self) {
        auto& decoder = *static_cast<Decoder*>(self);
        const size_t length = std::min(size * count, decoder.bytes.size() - decoder.at);
        if (length > 0) std::memcpy(target, decoder.bytes.data() + decoder.at, length);
        decoder.at += length;
        return size ? length / size : 0;
    }
    static int Seek(void* self, ogg_int64_t offset, int whence) {
        auto& decoder = *static_cast<Decoder*>(self);
        const auto size = static_cast<ogg_int64_t>(decoder.bytes.size());
        const ogg_int64_t from = whence == SEEK_SET   ? 0
                                 : whence == SEEK_CUR ? static_cast<ogg_int64_t>(decoder.at)
                                                      : size;
        if (offset < -from || offset > size - from) return -1;
        decoder.at = static_cast<size_t>(from + offset);
        return 0;
    }
    static long Tell(void* self) { return static_cast<long>(static_cast<Decoder*>(self)->at); }
};

AudioClip::AudioClip() = default;
AudioClip::~AudioClip() = default;

std::shared_ptr<AudioClip> AudioClip::FromFile(std::string name, std::vector<uint8_t> bytes) {
    auto decoder = std::make_unique<Decoder>();
    decoder->bytes = std::move(bytes);
    const ov_callbacks callbacks{Decoder::Read, Decoder::Seek, nullptr, Decoder::Tell};
    if (ov_open_callbacks(decoder.get(), &decoder->file, nullptr, 0, callbacks) != 0) return nullptr;
    decoder->open = true;
    const vorbis_info* info = ov_info(&decoder->file, -1);
    const int64_t samples = ov_pcm_total(&decoder->file, -1);
    if (!info || ov_streams(&decoder->file) != 1 || info->channels < 1 || info->channels > 2 ||
        info->rate < 8000 || info->rate > 192000 || samples <= 0 || samples > LONGEST_SECONDS * info->rate) {
        return nullptr;
    }
    std::shared_ptr<AudioClip> clip(new AudioClip);
    clip->m_name = std::move(name);
    clip->m_sampleRate = static_cast<int>(info->rate);
    clip->m_channels = info->channels;
    clip->m_samples = samples;
    clip->m_data.reset(new int16_t[static_cast<size_t>(samples * info->channels)]);
    clip->m_decoder = std::move(decoder);
    return clip;
}

std::shared_ptr<AudioClip> AudioClip::FromSamples(std::string name, int sampleRate, int channels,
                                                  std::span<const int16_t> interleaved) {
    std::shared_ptr<AudioClip> clip(new AudioClip);
    clip->m_name = std::move(name);
    clip->m_sampleRate = sampleRate;
    clip->m_channels = channels;
    clip->m_samples = clip->m_decoded = static_cast<int64_t>(interleaved.size()) / channels;
    clip->m_data.reset(new int16_t[interleaved.size()]);
    std::copy(interleaved.begin(), interleaved.end(), clip->m_data.get());
    return clip;
}

const int16_t* AudioClip::Samples(int64_t end) const {
    const std::lock_guard lock(m_mutex);
    if (end > m_decoded && m_decoder) {
        const int64_t goal = std::min(end + AHEAD, m_samples);
        while (m_decoded < goal) {
            int16_t* target = m_data.get() + m_decoded * m_channels;
            const int64_t room = std::min<int64_t>((m_samples - m_decoded) * m_channels * 2, 1 << 16);
            int section = 0;
            const long got = ov_read(&m_decoder->file, reinterpret_cast<char*>(target),
                                     static_cast<int>(room), 0, 2, 1, &section);
            if (got == OV_HOLE) continue;
            if (got <= 0) {  // a damaged end is silent
                std::fill(target, m_data.get() + m_samples * m_channels, int16_t{0});
                m_decoded = m_samples;
                break;
            }
            m_decoded += got / (2 * m_channels);
        }
        if (m_decoded >= m_samples) m_decoder.reset();
    }
    return m_data.get();
}

}  // namespace engine
