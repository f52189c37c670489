// The faces of players by user id. Unknown ones are fetched one at a time; callers ask for a face, queue the
// user when there is none, show LoadingIcon() meanwhile and ask again later.
#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/OrderedMap.h"
#include "engine/kernel/Component.h"
#include "game/core/BaseSaveData.h"
#include "game/core/ConstantsType.h"
#include "game/core/PersistentComponent.h"

namespace engine {
class Texture;
}

namespace game {

class ConnectBinaryObject;

class IconDataManager : public PersistentComponent<IconDataManager> {
public:
    static constexpr std::string_view OBJECT_NAME = "IconDataManager";
    static constexpr std::string_view TEXTURE_2D_LOADING_AVATAR_PATH = "Textures/AvatarTemplate/face_load";
    static constexpr std::string_view TEXTURE_2D_TAMPLATE_AVATAR_PATH_FORMAT =
        "Textures/AvatarTemplate/face{0}";
    static constexpr int32_t TEMPLATE_MAX = 10;
    static constexpr float DEFAULT_ICON_GET_DELAY = 0.5f;
    static constexpr int32_t ICON_SIDE_MAX = 1024;  // a larger picture counts as none

    class IconData {
    public:
        explicit IconData(int32_t id) : m_id(id) {}
        void SetTexture(ConstantsType::IconState state, std::shared_ptr<Texture> tex, int32_t ver = 0);
        void SetTexture(ConstantsType::IconState state, std::span<const uint8_t> png, int32_t ver = 0);
        std::shared_ptr<IconData> Coppy() const;  // with a texture of its own

        int32_t m_id;
        ConstantsType::IconState m_state = ConstantsType::IconState::NONE_CHECK;
        int32_t m_ver = 0;
        std::shared_ptr<Texture> m_tex;  // null when the picture could not be read
    };

    class SaveIconData : public IconData {
    public:
        explicit SaveIconData(int32_t id);
        explicit SaveIconData(const IconData& iconData);
        DateTime m_dateTime;  // when it was made, by the phone's clock
    };

    class IconSaveDataManager : public BaseSaveData {
    public:
        static constexpr std::string_view SAVE_DATA_LABEL = "IconSaveDataManager";
        static constexpr std::string_view SAVE_DATA_VERSION = "2";
        static const int32_t SAVE_ICON_MAX;              // the players of a full room
        static constexpr int32_t SAVE_KEEP_TIME = 3600;  // seconds

        void AddIcon(const IconData& iconData) { AddIcon(std::make_shared<SaveIconData>(iconData)); }
        void AddIcon(std::shared_ptr<SaveIconData> saveIconData);  // the one added earliest makes room
        void RemoveIcon(int32_t id);
        std::vector<std::shared_ptr<IconData>> GetIcons() const;  // copies
        bool IsSaveIcon(int32_t id) const { return m_iconData.Contains(id); }

        void OnInit() override;
        void OnSetDefault() override;
        void OnWrite(ByteWriter& w) override;
        void OnRead(ByteReader& r, const std::string& readVersion) override;

    private:
        OrderedMap<int32_t, std::shared_ptr<SaveIconData>> m_iconData;
        std::vector<int32_t> m_listRemoveOrder;  // the next to go comes first
    };

    // Null when the face isn't known yet. One that the server's review has not passed is replaced by a
    // template.
    std::shared_ptr<const Texture> GetTexture(
        int32_t userId, ConstantsType::FriendState friendState = ConstantsType::FriendState::NONE,
        ConstantsType::GameMode gameMode = ConstantsType::GameMode::ONLINE);
    bool ExistTexture(int32_t userId) const;
    std::shared_ptr<const Texture> LoadingIcon();
    std::shared_ptr<const Texture> TemplateIcon(int32_t index);  // any index has one

    void AddConeectTargetUserId(int32_t userId);
    bool ExistConnectTargetUserId(int32_t userId) const;
    void RemoveConeectTargetUserId(int32_t userId);
    void ClearTargetUserIds() { m_getTargetUserIds.clear(); }  // what is being fetched still arrives

    // The player's own becomes his saved avatar.
    void SetTexture(std::shared_ptr<IconData> iconData, bool addSave = true);
    void RemoveTexture(int32_t userId) { m_icons.Erase(userId); }
    void RemoveTexture() { m_icons.Clear(); }

    float m_delayIconGet = DEFAULT_ICON_GET_DELAY;  // seconds before each request

protected:
    void OnFrame() override;

private:
    void OnMade() override;

    OrderedMap<int32_t, std::shared_ptr<IconData>> m_icons;
    OrderedMap<int32_t, std::shared_ptr<const Texture>> m_templateIcons;
    std::shared_ptr<const Texture> m_loadingIcon;
    std::vector<int32_t> m_getTargetUserIds;
    int32_t m_targetUserId = -1;  // being fetched
    IconSaveDataManager m_saveManager;
    Ref<ConnectBinaryObject> m_connector;
};

}  // namespace game
