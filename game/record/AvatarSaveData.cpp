/*
 * Keeps the player's avatar picture, the photo behind it and a small map of keyed values, and
 * turns them into bytes and back. The pictures live in their own members and the rest in
 * m_saveData, with Set as the common way in for single values. OnWrite stores the avatar, the
 * photo and then the map, and ReadAll has to take them in exactly that order. OnRead wraps ReadAll
 * and falls back to OnSetDefault when the body doesn't hold together.
 */
#include "game/record/AvatarSaveData.h"

#include "engine/base/Text.h"
#include "engine/draw/Texture.h"
#include "engine/kernel/Log.h"
#include "game/core/Constants.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"
#include "game/master/ServerData.h"

namespace game {

namespace {

using Genre = ServerAvatarMstData::PARTS_GENRE;

// Limits each side of a stored photo when it is read. At the limit 4096 * 4096 * 4 is 67,108,864,
// so the byte count still fits in int32_t.
constexpr int32_t PHOTO_SIDE_MAX = 4096;

// Alpha, red, green, blue, from the bottom row upwards.
void WritePixels(ByteWriter& w, const Texture& texture) {
    const std::vector<uint8_t>& rgba = texture.Pixels();
    Bytes argb(rgba.size());
    // Moves alpha to the front of each pixel: 10 20 30 255 becomes 255 10 20 30. ReadPixels does
    // the reverse, so the two must change together.
    for (size_t i = 0; i + 3 < rgba.size(); i += 4) {
        argb[i] = rgba[i + 3];
        std::copy_n(rgba.begin() + static_cast<std::ptrdiff_t>(i), 3,
                    argb.begin() + static_cast<std::ptrdiff_t>(i) + 1);
    }
    w.Add(argb);
}

// The texture must have room for all of argb, since the loop goes by the data's length. ReadAll
// compares the stored size with the texture's dimensions before it calls this.
void ReadPixels(std::span<const uint8_t> argb, Texture& texture) {
    uint8_t* rgba = texture.EditPixels();
    for (size_t i = 0; i + 3 < argb.size(); i += 4) {
        std::copy_n(argb.begin() + static_cast<std::ptrdiff_t>(i) + 1, 3, rgba + i);
        rgba[i + 3] = argb[i];
    }
}

int32_t ByteCount(const Texture& texture) { return texture.Width() * texture.Height() * 4; }

}  // namespace

// One set with one position gives, for example, "setId:7 pos cnt:1 (1.0, 2.5, 0.0)".
std::string AvatarSaveData::AvatarPartsSaveInfoData::ToString() const {
    std::string text = Format("setId:{0} pos cnt:{1}", m_setId, m_listPos.size());
    for (Vec3 pos : m_listPos) text += Format(" ({0:0.0}, {1:0.0}, {2:0.0})", pos.x, pos.y, pos.z);
    return text;
}

std::string AvatarSaveData::CaptureNowDateFormat() { return GetCaptureDateFormat(ServerData::Now()); }

std::string AvatarSaveData::GetCaptureDateFormat(DateTime date) {
    return date.Format(Constants::SERVER_TIME_FORMAT);
}

// The value's type must be the one that OnWrite expects for the key: bool for the two flags, text
// for the date, PartsInfo for the parts. Passing false for withSave lets a caller group several
// changes into one Save.
void AvatarSaveData::Set(AVATAR_DATA_TYPE type, Value value, bool withSave) {
    m_saveData.Set(type, std::move(value));
    if (withSave) Save();
}

std::shared_ptr<Texture> AvatarSaveData::GetAvatarTex() const {
    return Util::CopyTexture2D(m_tex2dAvatar.get(), true);
}

void AvatarSaveData::SetAvatarTex(const Texture* tex2d, bool withSave) {
    m_tex2dAvatar = nullptr;
    if (tex2d) {
        // A picture of another size would not be read back.
        m_tex2dAvatar = UtilZuzubell::CreateNewAvatarTextur();
        int32_t side = Constants::AVATAR_ICON_SIZE;
        for (int32_t y = 0; y < side; ++y)
            for (int32_t x = 0; x < side; ++x)
                m_tex2dAvatar->SetPixel(
                    x, y, tex2d->GetPixel(x * tex2d->Width() / side, y * tex2d->Height() / side));
    }
    if (withSave) Save();
}

std::shared_ptr<Texture> AvatarSaveData::GetCaptureTex() const {
    return Util::CopyTexture2D(m_tex2dCapture.get());
}

void AvatarSaveData::SetCaptureTex(const Texture* tex2d, bool withSave) {
    m_tex2dCapture = Util::CopyTexture2D(tex2d);
    Set(AVATAR_DATA_TYPE::UPDATE_CAPTURE, true, false);
    // Only this last call passes withSave on, so the picture, the flag and the date go into a
    // single save.
    Set(AVATAR_DATA_TYPE::CAPTURE_DATE, CaptureNowDateFormat(), withSave);
}

void AvatarSaveData::ClearCaptureTex(bool withSave) {
    m_tex2dCapture = nullptr;
    // Removing the photo counts as a change as well, so the flag goes up here too. The capture
    // date is left as it was.
    Set(AVATAR_DATA_TYPE::UPDATE_CAPTURE, true, false);
    Set(AVATAR_DATA_TYPE::USE_PHOTO, false, withSave);
}

std::optional<AvatarSaveData::PartsInfo> AvatarSaveData::GetAvatarPartsInfo() const {
    // A missing key gives nullopt, which differs from the empty PartsInfo that the defaults put
    // in.
    if (!m_saveData.Contains(AVATAR_DATA_TYPE::AVATAR_PARTS_INFO)) return std::nullopt;
    return ValueAs<PartsInfo>(m_saveData, AVATAR_DATA_TYPE::AVATAR_PARTS_INFO);
}

void AvatarSaveData::SetAvatarPartsInfo(PartsInfo info, bool withSave) {
    Set(AVATAR_DATA_TYPE::AVATAR_PARTS_INFO, std::move(info), withSave);
}

void AvatarSaveData::DebChangeCaptureDate(bool withSave) {
    if constexpr (!DEVELOPMENT) return;
    if (!m_saveData.Contains(AVATAR_DATA_TYPE::CAPTURE_DATE)) return;
    // Moves the stored date back one day on the server's clock, so that the last photo no longer
    // counts as today's.
    DateTime yesterday = ServerData::Now().AddDays(-1);
    Set(AVATAR_DATA_TYPE::CAPTURE_DATE, GetCaptureDateFormat(yesterday), withSave);
}

void AvatarSaveData::OnSetDefault() {
    m_tex2dAvatar = nullptr;
    m_tex2dCapture = nullptr;
    m_saveData = {{AVATAR_DATA_TYPE::AVATAR_PARTS_INFO, PartsInfo()},
                  {AVATAR_DATA_TYPE::UPDATE_CAPTURE, false},
                  {AVATAR_DATA_TYPE::CAPTURE_DATE, std::string()},
                  {AVATAR_DATA_TYPE::USE_PHOTO, false}};
}

void AvatarSaveData::OnWrite(ByteWriter& w) {
    // A length of 0 stands for no picture. The avatar is stored without its sides because they are
    // fixed; the photo needs both, so one of 640 by 480 is written as 1228800, 640, 480 and then
    // its pixels.
    w.Int32(m_tex2dAvatar ? ByteCount(*m_tex2dAvatar) : 0);
    if (m_tex2dAvatar) WritePixels(w, *m_tex2dAvatar);
    w.Int32(m_tex2dCapture ? ByteCount(*m_tex2dCapture) : 0);
    if (m_tex2dCapture) {
        w.Int32(m_tex2dCapture->Width());
        w.Int32(m_tex2dCapture->Height());
        WritePixels(w, *m_tex2dCapture);
    }
    w.Int32(static_cast<int32_t>(m_saveData.Size()));
    for (const auto& [type, value] : m_saveData) {
        w.Int32(static_cast<int32_t>(type));
        // No type or length is stored with a value, so the key alone tells ReadAll what follows. A
        // new key needs a case in both switches.
        switch (type) {
            case AVATAR_DATA_TYPE::UPDATE_CAPTURE:
            case AVATAR_DATA_TYPE::USE_PHOTO: w.Bool(ValueAs<bool>(m_saveData, type)); break;
            case AVATAR_DATA_TYPE::CAPTURE_DATE: w.Text(ValueAs<std::string>(m_saveData, type)); break;
            case AVATAR_DATA_TYPE::AVATAR_PARTS_INFO: {
                PartsInfo info = ValueAs<PartsInfo>(m_saveData, type);
                w.Int32(static_cast<int32_t>(info.Size()));
                for (const auto& [genre, sets] : info) {
                    w.Int32(static_cast<int32_t>(sets.size()));
                    for (const AvatarPartsSaveInfoData& set : sets) {
                        // The genre is repeated in each set, though the loop is already grouped by
                        // it. A genre without sets therefore has no entry after reading.
                        w.Int32(static_cast<int32_t>(genre));
                        w.Int32(set.m_setId);
                        w.Int32(static_cast<int32_t>(set.m_listPos.size()));
                        for (Vec3 pos : set.m_listPos) w.Float(pos.x), w.Float(pos.y);
                    }
                }
            }
        }
    }
}

void AvatarSaveData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (!IsReadable(readVersion)) return;
    // With a reader of its own: a body that can't be read gives the defaults, and the store keeps the body.
    ByteReader body(r.Take(r.Left()));
    // Both checks are needed, as ReadAll can return true although the reader ran out of bytes.
    // ReadAll fills the members directly, so after a failure they may be half new, and the
    // defaults replace them all.
    if (ReadAll(body) && body.Ok()) return;
    LogWarning("the saved avatar can't be read");
    OnSetDefault();
}

bool AvatarSaveData::ReadAll(ByteReader& r) {
    m_tex2dAvatar = nullptr;
    if (int32_t size = r.Int32(); size > 0) {
        m_tex2dAvatar = UtilZuzubell::CreateNewAvatarTextur();
        // The avatar's texture has a fixed size, so any other length means that the body doesn't
        // match.
        if (size != ByteCount(*m_tex2dAvatar)) return false;
        ReadPixels(r.Take(static_cast<size_t>(size)), *m_tex2dAvatar);
    }
    m_tex2dCapture = nullptr;
    if (int32_t size = r.Int32(); size > 0) {
        int32_t width = r.Int32(), height = r.Int32();
        if (width < 1 || height < 1 || width > PHOTO_SIDE_MAX || height > PHOTO_SIDE_MAX) return false;
        // The sides were limited above, so this product can't overflow. Comparing with the bytes
        // left comes before Create, so no texture is made for pixels that aren't there.
        if (size != width * height * 4 || static_cast<size_t>(size) > r.Left()) return false;
        m_tex2dCapture = Texture::Create(width, height);
        ReadPixels(r.Take(static_cast<size_t>(size)), *m_tex2dCapture);
    }

    m_saveData.Clear();
    for (int32_t left = r.Count(4); left > 0 && r.Ok(); --left) {
        auto type = EnumFrom<AVATAR_DATA_TYPE>(r.Int32());
        if (!type) continue;
        // A key that comes twice makes the whole body unreadable, rather than letting the later
        // value win.
        if (m_saveData.Contains(*type)) return false;
        switch (*type) {
            case AVATAR_DATA_TYPE::UPDATE_CAPTURE:
            case AVATAR_DATA_TYPE::USE_PHOTO: m_saveData.Set(*type, r.Bool()); break;
            case AVATAR_DATA_TYPE::CAPTURE_DATE: m_saveData.Set(*type, r.Text()); break;
            case AVATAR_DATA_TYPE::AVATAR_PARTS_INFO: {
                PartsInfo info;
                for (int32_t genres = r.Count(4); genres > 0; --genres) {
                    // The 12 matches the three Int32 that begin each set: genre, set id and number
                    // of positions. The 8 below matches the two floats of a position.
                    for (int32_t sets = r.Count(12); sets > 0; --sets) {
                        auto genre = EnumFrom<Genre>(r.Int32());
                        AvatarPartsSaveInfoData set{r.Int32(), {}};
                        for (int32_t positions = r.Count(8); positions > 0; --positions) {
                            // Read into a local first, because C++ doesn't fix the order in which
                            // two arguments of one call are evaluated, and x and y could change
                            // places.
                            float x = r.Float();
                            set.m_listPos.emplace_back(x, r.Float());
                        }
                        // A set of an unknown genre is dropped only here, after all its bytes have
                        // been read, so the next set starts in the right place.
                        if (genre) info[*genre].push_back(std::move(set));
                    }
                }
                m_saveData.Set(*type, std::move(info));
            }
        }
    }
    return true;
}

}  // namespace game
