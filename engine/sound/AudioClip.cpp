/*
 * Serves 16-bit samples from an Ogg Vorbis file held in memory or from samples given ready. A clip
 * is cut into pieces of equal length; Read finds the piece for each stretch, and Piece decodes it
 * if it is empty. Long clips keep a few decoded pieces and their decoder, while shorter ones keep
 * every piece and drop the decoder once all are there. Decoding changes this state behind const
 * methods, so Read holds the lock throughout.
 */
#include "engine/sound/AudioClip.h"

#include <vorbis/codec.h>
#include <cstring>
#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <cstdio>
#include <utility>

namespace engine {

namespace {

constexpr int64_t LONGEST_SECONDS = 15 * 60;
constexpr int64_t PIECE = 8192;    // samples of a channel that are decoded together
constexpr size_t LONG = 60;        // pieces, 11 seconds: what is longer is music
constexpr size_t KEPT_OF_LONG = 4;

// Rounds up: 8192 samples take one piece, 8193 take two.
size_t PiecesOf(int64_t samples) { return static_cast<size_t>((samples + PIECE - 1) / PIECE); }

}  // namespace

// The vorbisfile callbacks get this object's address, so it must stay where it is in memory while
// the file is open. It owns the bytes, which is why no close callback is passed.
struct AudioClip::Decoder {
    std::vector<uint8_t> bytes;
    size_t at = 0;
    OggVorbis_File file{};
    bool open = false;
    size_t next = 0;  // the piece that follows without a search

    ~Decoder() {
        if (open) ov_clear(&file);
    }

    // Behaves like fread: it returns whole items, fewer near the end and 0 at the end.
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
        // Compares without adding first, so a huge offset cannot overflow. With 100 bytes and the
        // place at 40, an offset of 60 reaches the end and is allowed, 61 is refused.
        if (offset < -from || offset > size - from) return -1;
        decoder.at = static_cast<size_t>(from + offset);
        return 0;
    }
    static long Tell(void* self) { return static_cast<long>(static_cast<Decoder*>(self)->at); }
};

AudioClip::~AudioClip() = default;

std::shared_ptr<AudioClip> AudioClip::FromFile(std::string name, std::vector<uint8_t> bytes) {
    auto decoder = std::make_unique<Decoder>();
    decoder->bytes = std::move(bytes);
    const ov_callbacks callbacks{Decoder::Read, Decoder::Seek, nullptr, Decoder::Tell};
    // When opening fails, vorbisfile has cleaned up by itself, so open stays false and the
    // destructor leaves the file alone.
    if (ov_open_callbacks(decoder.get(), &decoder->file, nullptr, 0, callbacks) != 0) return nullptr;
    decoder->open = true;
    const vorbis_info* info = ov_info(&decoder->file, -1);
    const int64_t samples = ov_pcm_total(&decoder->file, -1);
    // A file of several chained streams could change its rate or channels on the way, while a clip
    // has one of each.
    if (!info || ov_streams(&decoder->file) != 1 || info->channels < 1 || info->channels > 2 ||
        info->rate < 8000 || info->rate > 192000 || samples <= 0 || samples > LONGEST_SECONDS * info->rate) {
        return nullptr;
    }
    std::shared_ptr<AudioClip> clip(new AudioClip);
    clip->m_name = std::move(name);
    clip->m_sampleRate = static_cast<int>(info->rate);
    clip->m_channels = info->channels;
    clip->m_samples = samples;
    clip->m_pieces.resize(PiecesOf(samples));
    clip->m_decoder = std::move(decoder);
    return clip;
}

std::shared_ptr<AudioClip> AudioClip::FromSamples(std::string name, int sampleRate, int channels,
                                                  std::span<const int16_t> interleaved) {
    std::shared_ptr<AudioClip> clip(new AudioClip);
    clip->m_name = std::move(name);
    clip->m_sampleRate = sampleRate;
    clip->m_channels = channels;
    // Counts samples of one channel, so channels must not be 0.
    clip->m_samples = static_cast<int64_t>(interleaved.size()) / channels;
    clip->m_pieces.resize(PiecesOf(clip->m_samples));
    // Every piece is filled here, so Piece returns at once and never needs a decoder, which such a
    // clip doesn't have.
    for (std::vector<int16_t>& piece : clip->m_pieces) {
        const size_t count = std::min(interleaved.size(), static_cast<size_t>(PIECE * channels));
        piece.assign(interleaved.begin(), interleaved.begin() + static_cast<std::ptrdiff_t>(count));
        interleaved = interleaved.subspan(count);
    }
    return clip;
}

// The caller must hold the lock and be done with the result before the next call, which may take
// the piece's storage away.
const std::vector<int16_t>& AudioClip::Piece(size_t index) const {
    std::vector<int16_t>& piece = m_pieces[index];
    if (!piece.empty()) return piece;
    const bool isLong = m_pieces.size() > LONG;
    if (isLong && m_decoded.size() == KEPT_OF_LONG) {
        // Takes over the memory of the piece decoded longest ago and leaves that one empty, so it
        // is decoded again if it is wanted.
        piece = std::exchange(m_pieces[m_decoded.front()], {});
        m_decoded.erase(m_decoded.begin());
    }
    const int64_t first = static_cast<int64_t>(index) * PIECE;
    // Starts out as silence, which remains wherever decoding stops early. The last piece is
    // shorter: of 20000 samples, piece 2 starts at 16384 and has 3616.
    piece.assign(static_cast<size_t>(std::min(PIECE, m_samples - first) * m_channels), 0);
    Decoder& decoder = *m_decoder;
    // Playing forward meets the pieces in order and needs no search.
    if (decoder.next != index) ov_pcm_seek(&decoder.file, first);
    decoder.next = index + 1;
    for (size_t done = 0; done < piece.size();) {
        int section = 0;
        const long got = ov_read(&decoder.file, reinterpret_cast<char*>(piece.data() + done),
                                 static_cast<int>((piece.size() - done) * 2), 0, 2, 1, &section);
        // A gap in the data; reading goes on behind it.
        if (got == OV_HOLE) continue;
        if (got <= 0) break;  // a damaged end is silent
        // ov_read counts bytes, and a value has two.
        done += static_cast<size_t>(got) / 2;
    }
    m_decoded.push_back(index);
    // A long clip never gets here, as it keeps 4 of more than 60 pieces. The file's bytes are
    // freed along with the decoder.
    if (m_decoded.size() == m_pieces.size()) m_decoder.reset();
    return piece;
}

void AudioClip::Read(int64_t first, std::span<int16_t> interleaved) const {
    const std::lock_guard lock(m_mutex);
    while (!interleaved.empty()) {
        const std::vector<int16_t>& piece = Piece(static_cast<size_t>(first / PIECE));
        // Reading stereo from sample 8190 starts at value 16380 of piece 0, which has 4 values
        // left; the next round goes on at sample 8192, the start of piece 1.
        const auto from = static_cast<size_t>(first % PIECE * m_channels);
        const size_t count = std::min(interleaved.size(), piece.size() - from);
        std::copy_n(piece.begin() + static_cast<std::ptrdiff_t>(from), count, interleaved.begin());
        interleaved = interleaved.subspan(count);
        first += static_cast<int64_t>(count) / m_channels;
    }
}

std::vector<int16_t> AudioClip::ReadAll() const {
    std::vector<int16_t> samples(static_cast<size_t>(m_samples * m_channels));
    Read(0, samples);
    return samples;
}

}  // namespace engine
