/*
 * Holds players' pictures in memory, keeps a limited number of them in save data and fetches
 * missing ones through a single connector. OnMade fills the memory from the save data; from then
 * on OnFrame works through the queue of user ids, one request at a time. Pictures enter through
 * SetTexture, which also passes them to the save data, or to the avatar record if the picture is
 * the player's own. GetTexture picks the picture, a template or null according to the stored
 * state.
 */
#include "game/net/IconDataManager.h"

#include <algorithm>

#include "engine/asset/PngSize.h"
#include "engine/base/Text.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/kernel/Log.h"
#include "engine/kernel/Scene.h"
#include "engine/kernel/Time.h"
#include "game/core/Constants.h"
#include "game/core/Util.h"
#include "game/net/ConnectBinaryObject.h"
#include "game/record/AvatarSaveData.h"
#include "game/record/UserSaveData.h"

namespace game {
namespace {

// With smaller copies, since most screens show it far smaller.
std::shared_ptr<const Texture> LoadFace(std::string_view path) {
    return Util::CopyTexture2D(LoadTexture(path).get(), true);
}

}  // namespace

void IconDataManager::IconData::SetTexture(Constants::IconState state, std::shared_ptr<Texture> tex,
                                           int32_t ver) {
    m_state = state;
    m_tex = std::move(tex);
    m_ver = ver;
}

void IconDataManager::IconData::SetTexture(Constants::IconState state, std::span<const uint8_t> png,
                                           int32_t ver) {
    std::string problem = "too large";
    // The side lengths are checked before decoding, so an oversized picture never gets its pixels
    // unpacked. The decoder doesn't run then, and the problem text keeps its first value.
    std::optional<Image> image = IsPngWithin(png, ICON_SIDE_MAX) ? DecodePng(png, &problem) : std::nullopt;
    if (!image) LogWarning("a user's picture can't be read: " + problem);
    // State and version are set even if the picture can't be read; the null texture marks the
    // failure for callers.
    SetTexture(state, image ? Util::CopyTexture2D(Texture::FromImage(*image).get(), true) : nullptr, ver);
}

std::shared_ptr<IconDataManager::IconData> IconDataManager::IconData::Coppy() const {
    auto copy = std::make_shared<IconData>(m_id);
    copy->SetTexture(m_state, Util::CopyTexture2D(m_tex.get(), true), m_ver);
    return copy;
}

// The time is that of construction, so an icon's age counts from when it was handed to the save
// data. OnRead puts the stored time in its place.
IconDataManager::SaveIconData::SaveIconData(int32_t id) : IconData(id), m_dateTime{Time::WallTicks()} {}

IconDataManager::SaveIconData::SaveIconData(const IconData& iconData) : SaveIconData(iconData.m_id) {
    SetTexture(iconData.m_state, Util::CopyTexture2D(iconData.m_tex.get(), true), iconData.m_ver);
}

constexpr int32_t IconDataManager::IconSaveDataManager::SAVE_ICON_MAX =
    Constants::REALTIME_MATCHING_FRIEND_MAX;

void IconDataManager::IconSaveDataManager::AddIcon(std::shared_ptr<SaveIconData> saveIconData) {
    int32_t id = saveIconData->m_id;
    if (!IsSaveIcon(id)) {
        if (m_iconData.Size() >= SAVE_ICON_MAX && !m_listRemoveOrder.empty())
            RemoveIcon(m_listRemoveOrder.front());
        m_iconData.Set(id, std::move(saveIconData));
    }
    // Erasing first keeps each id in the list once. An id that is added again moves to the back
    // and so is the last to make room.
    std::erase(m_listRemoveOrder, id);
    m_listRemoveOrder.push_back(id);
}

// The id must be taken by value: AddIcon passes the front element of the very list that is erased
// from here.
void IconDataManager::IconSaveDataManager::RemoveIcon(int32_t id) {
    m_iconData.Erase(id);
    std::erase(m_listRemoveOrder, id);
}

std::vector<std::shared_ptr<IconDataManager::IconData>> IconDataManager::IconSaveDataManager::GetIcons()
    const {
    std::vector<std::shared_ptr<IconData>> icons;
    for (const auto& [id, icon] : m_iconData) icons.push_back(icon->Coppy());
    return icons;
}

void IconDataManager::IconSaveDataManager::OnInit() {
    label = SAVE_DATA_LABEL;
    version = SAVE_DATA_VERSION;
    OnSetDefault();
}

void IconDataManager::IconSaveDataManager::OnSetDefault() {
    m_iconData.Clear();
    m_listRemoveOrder.clear();
}

void IconDataManager::IconSaveDataManager::OnWrite(ByteWriter& w) {
    w.Int32(static_cast<int32_t>(m_iconData.Size()));
    // A record is id, state, version, PNG length, PNG bytes and time. Without any PNG bytes that
    // makes 4 * 4 + 8 = 24 bytes, the number that OnRead gives to Count. Both must change
    // together.
    for (const auto& [id, icon] : m_iconData) {
        std::vector<uint8_t> png = icon->m_tex ? EncodePng(icon->m_tex->ToImage()) : std::vector<uint8_t>();
        w.Int32(id);
        w.Int32(static_cast<int32_t>(icon->m_state));
        w.Int32(icon->m_ver);
        w.Int32(static_cast<int32_t>(png.size()));
        w.Add(png);
        w.Int64(icon->m_dateTime.ticks);
    }
}

void IconDataManager::IconSaveDataManager::OnRead(ByteReader& r, const std::string& readVersion) {
    if (!IsReadable(readVersion)) return;
    OnSetDefault();
    // With a reader of its own: a body that can't be read gives the defaults, and the store keeps the body.
    ByteReader body(r.Take(r.Left()));
    // Icons stamped more than 3600 seconds ago are dropped on loading; one of exactly that age
    // stays.
    int64_t oldest = Time::WallTicks() - SAVE_KEEP_TIME * DateTime::SECOND;
    for (int32_t left = body.Count(24); left > 0 && body.Ok(); --left) {
        auto icon = std::make_shared<SaveIconData>(body.Int32());
        // An unknown state falls back to NONE_CHECK, for which GetTexture shows a template.
        auto state = EnumFrom<Constants::IconState>(body.Int32()).value_or(Constants::IconState::NONE_CHECK);
        int32_t ver = body.Int32();
        icon->SetTexture(state, body.Take(static_cast<size_t>(body.Count())), ver);
        icon->m_dateTime.ticks = body.Int64();
        // IconDataManager::SetTexture lets no icon without a texture through to the save data, so
        // a missing one here means a damaged body.
        if (!icon->m_tex) body.Fail();
        // Adding the icons one by one also rebuilds the removal order, which isn't stored itself.
        if (body.Ok() && icon->m_dateTime.ticks >= oldest) AddIcon(icon);
    }
    if (body.Ok()) return;
    LogWarning("IconDataManager.SaveData Load Error");
    // Icons that were read before the damage go too: the body counts as a whole or not at all.
    OnSetDefault();
}

void IconDataManager::OnMade() {
    // OnInit resets to the defaults, so after Load it would wipe what was just read.
    m_saveManager.OnInit();
    m_saveManager.Load();
    // These icons come from the save data, so they aren't added to it again, which would give them
    // a fresh time.
    for (auto& icon : m_saveManager.GetIcons()) SetTexture(icon, false);
    m_connector = ConnectBinaryObject::CreateObject();
    m_connector->gameObject().SetParent(&gameObject(), Keep::LOCAL);
    m_connector->Init(ConnectBinaryObject::ConnectType::NONE);
    m_connector->DontSetIconDataManager = false;
}

std::shared_ptr<const Texture> IconDataManager::GetTexture(int32_t userId, Constants::FriendState friendState,
                                                           Constants::GameMode gameMode) {
    if (userId == UserSaveData::instance().m_id()) return AvatarSaveData::instance().HeldAvatarTex();
    std::shared_ptr<IconData> icon = m_icons.Get(userId);
    if (!icon) return nullptr;
    switch (icon->m_state) {
        case Constants::IconState::OK: return icon->m_tex;
        case Constants::IconState::LITTLE_NG:
            // A LITTLE_NG picture is shown only for the friend state APPLY; otherwise it gets the
            // same template as NONE_CHECK and NG.
            if (friendState == Constants::FriendState::APPLY) return icon->m_tex;
            [[fallthrough]];
        case Constants::IconState::NONE_CHECK:
        case Constants::IconState::NG: return TemplateIcon(userId);
    }
    return nullptr;
}

bool IconDataManager::ExistTexture(int32_t userId) const {
    if (userId == UserSaveData::instance().m_id()) return AvatarSaveData::instance().ExistAvatarTex();
    return m_icons.Contains(userId);
}

std::shared_ptr<const Texture> IconDataManager::LoadingIcon() {
    if (!m_loadingIcon) m_loadingIcon = LoadFace(TEXTURE_2D_LOADING_AVATAR_PATH);
    return m_loadingIcon;
}

std::shared_ptr<const Texture> IconDataManager::TemplateIcon(int32_t index) {
    // For index -13 this gives 13 % 10 = 3, and so the picture face4. The absolute value is taken
    // in 64 bits because that of the lowest int32_t doesn't fit into 32.
    int32_t face = static_cast<int32_t>(std::abs(static_cast<int64_t>(index)) % TEMPLATE_MAX);
    std::shared_ptr<const Texture>& icon = m_templateIcons[face];
    if (!icon) icon = LoadFace(Format(TEXTURE_2D_TAMPLATE_AVATAR_PATH_FORMAT, face + 1));
    return icon;
}

void IconDataManager::AddConeectTargetUserId(int32_t userId) {
    // Negative ids stay out because -1 in m_targetUserId means that nothing is being fetched.
    if (userId < 0 || ExistConnectTargetUserId(userId) || ExistTexture(userId)) return;
    m_getTargetUserIds.push_back(userId);
}

bool IconDataManager::ExistConnectTargetUserId(int32_t userId) const {
    return std::find(m_getTargetUserIds.begin(), m_getTargetUserIds.end(), userId) !=
           m_getTargetUserIds.end();
}

void IconDataManager::RemoveConeectTargetUserId(int32_t userId) { std::erase(m_getTargetUserIds, userId); }

void IconDataManager::SetTexture(std::shared_ptr<IconData> iconData, bool addSave) {
    if (!iconData || !iconData->m_tex) return;  // nothing that could replace a face
    // The player's own picture never enters m_icons; GetTexture and ExistTexture ask
    // AvatarSaveData for it as well.
    if (iconData->m_id == UserSaveData::instance().m_id()) {
        AvatarSaveData::instance().SetAvatarTex(iconData->m_tex.get(), true);
        return;
    }
    m_icons.Set(iconData->m_id, iconData);
    if (addSave) m_saveManager.AddIcon(*iconData);
}

void IconDataManager::OnFrame() {
    if (!m_connector || !m_connector->isDone) return;
    if (m_targetUserId >= 0) {
        // The id leaves the queue whether or not a picture came, so a failed fetch isn't repeated
        // until the user is queued again. The next request starts in a later frame.
        RemoveConeectTargetUserId(m_targetUserId);
        m_targetUserId = -1;
        return;
    }
    if (m_getTargetUserIds.empty()) return;
    // The id stays in the queue during the fetch, so that AddConeectTargetUserId doesn't queue the
    // same user twice.
    m_targetUserId = m_getTargetUserIds.front();
    m_connector->Init(ConnectBinaryObject::ConnectType::GET_ICON);
    m_connector->SetTypeFormData("targetid", m_targetUserId);
    m_connector->SetTypeFormData("iconver", Constants::NONE_SET_ICON_VER);
    if (m_delayIconGet > 0.0f) {
        m_connector->ConnectDelay(m_delayIconGet, ConnectBinaryObject::DEFAULT_RETRY_CNT);
    } else {
        m_connector->Connect(ConnectBinaryObject::DEFAULT_RETRY_CNT);
    }
}

}  // namespace game
