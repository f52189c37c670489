// The player's own face: the finished picture, the photo behind it, and how its parts lie.
#pragma once
#include <memory>
#include <optional>
#include <variant>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Vector.h"
#include "game/core/BaseSaveData.h"
#include "game/core/KeyedValues.h"
#include "game/master/ServerAvatarMstData.h"

namespace engine {
class Texture;
}

namespace game {

class AvatarSaveData : public Record<AvatarSaveData> {
public:
    static constexpr std::string_view SAVE_DATA_LABEL = "AvatarSaveData";
    static constexpr std::string_view SAVE_DATA_VERSION = "8";
    // The parts; three facts about the photo: changed since the last upload, its day, in use.
    ENUM(AVATAR_DATA_TYPE, AVATAR_PARTS_INFO = 0, UPDATE_CAPTURE = 1, CAPTURE_DATE = 2, USE_PHOTO = 3);

    struct AvatarPartsSaveInfoData {
        std::string ToString() const;
        int32_t m_setId = 0;
        std::vector<Vec3> m_listPos;  // z is not kept
    };
    using PartsInfo = OrderedMap<ServerAvatarMstData::PARTS_GENRE, std::vector<AvatarPartsSaveInfoData>>;

    static std::string CaptureNowDateFormat();  // today by the server's clock
    static std::string GetCaptureDateFormat(DateTime date);

    // Pictures are copied in and out; null is none.
    std::shared_ptr<Texture> GetAvatarTex() const;
    std::shared_ptr<const Texture> HeldAvatarTex() const { return m_tex2dAvatar; }  // to show; no copy
    void SetAvatarTex(const Texture* tex2d, bool withSave);
    bool ExistAvatarTex() const { return m_tex2dAvatar != nullptr; }
    std::shared_ptr<Texture> GetCaptureTex() const;
    void SetCaptureTex(const Texture* tex2d, bool withSave);
    void ClearCaptureTex(bool withSave);
    bool ExistCaptureTex() const { return m_tex2dCapture != nullptr; }
    std::string GetCaptureDate() const {
        return ValueAs<std::string>(m_saveData, AVATAR_DATA_TYPE::CAPTURE_DATE);
    }

    std::optional<PartsInfo> GetAvatarPartsInfo() const;
    void SetAvatarPartsInfo(PartsInfo info, bool withSave);
    void SetCaptureUpdateFlgOn(bool withSave) { Set(AVATAR_DATA_TYPE::UPDATE_CAPTURE, true, withSave); }
    void SetCaptureUpdateFlgOff(bool withSave) { Set(AVATAR_DATA_TYPE::UPDATE_CAPTURE, false, withSave); }
    bool GetCaptuerUpdateFlg() const { return ValueAs<bool>(m_saveData, AVATAR_DATA_TYPE::UPDATE_CAPTURE); }
    void SetPhotoUseFlg(bool use, bool withSave) { Set(AVATAR_DATA_TYPE::USE_PHOTO, use, withSave); }
    bool GetPhotoUseFlg() const { return ValueAs<bool>(m_saveData, AVATAR_DATA_TYPE::USE_PHOTO); }
    void DebChangeCaptureDate(bool withSave);  // development: another photo today

    void OnSetDefault() override;
    void OnWrite(ByteWriter& w) override;
    void OnRead(ByteReader& r, const std::string& readVersion) override;

private:
    using Value = std::variant<bool, std::string, PartsInfo>;
    void Set(AVATAR_DATA_TYPE type, Value value, bool withSave);
    bool ReadAll(ByteReader& r);

    std::shared_ptr<Texture> m_tex2dAvatar;
    std::shared_ptr<Texture> m_tex2dCapture;
    OrderedMap<AVATAR_DATA_TYPE, Value> m_saveData;
};

}  // namespace game
