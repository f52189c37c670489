// One part of an avatar while it is being dressed: its picture, and the area in which the finger may drag it.
//
// The part stands at its place in the avatar; its picture moves within it, by the offset that is saved.
#pragma once
#include <memory>

#include "game/master/ServerAvatarMstData.h"
#include "game/ui/CommonSprite.h"

namespace engine {
class HitBox;
}

namespace game {

class CreateAvatarPartsBase : public Component {
public:
    using Genre = ServerAvatarMstData::PARTS_GENRE;

    static constexpr Color COLOR_MOVE_RANGE{1.0f, 1.0f, 1.0f, 0.3f};
    static constexpr float MOVE_RANGE_ACTIVE_ALPHA = 0.3f;
    static constexpr int32_t HIT_ADJUST_SIZE = 20;  // more than the picture
    static constexpr int32_t HIT_MINIMUM_SIZE = 100;

    static CreateAvatarPartsBase* CreateObject(Genre genre, GameObject* parent);
    // Where the mask is pure white, parts of some genres may go. A touch tells the slot.
    virtual void Init(Genre genre, int32_t genreIndex, int32_t setIndex, int32_t setPartsIndex,
                      std::shared_ptr<const Texture> tex2dHitcheckFace, Action<Genre, int32_t> onClickAction);

    virtual void SelectSetIndex(int32_t setIndex, bool withDefaultPos);
    int32_t GetSetIndex() const { return m_setIndex; }
    Vec3 PartsSpPos() const { return m_spParts->transform().LocalPosition(); }
    void SetPartsSpPos(Vec3 pos) { m_spParts->transform().SetLocalPosition(pos); }
    Action<> onMoved;  // by the player
    virtual void SetDefaultPos();
    virtual Vec3 GetCenterPos() const;

    // Each gives the next free one.
    virtual Order SetDepth(Order depth);
    Order GetBaseDepth() const { return m_depthBase; }
    virtual void SetEditActive(bool activeFlg, Order activeDepth);  // above all others, with its area
    virtual void ShowMoveRange(bool showFlg);                       // seen only while it is edited
    virtual void SetHitEnabled(bool enabled);

    // Where a drag by so many design pixels leads from there.
    Vec3 Dragged(Vec3 from, Vec3 delta) const;

protected:
    virtual void OnSpSelect(GameObject* go, bool state);
    virtual void OnSpDrag(GameObject* go, Vec2 delta);
    virtual void SetSpName(std::string_view spName, std::shared_ptr<const Atlas> atlas);

    Ref<CommonSprite> m_spParts, m_spMoveRange;
    Ref<HitBox> m_collider;

private:
    void SetPartsData(bool withDefaultPos);
    void SetMoveRange();
    bool HitCheckFace(Vec3 pos) const;
    Vec3 AdjustHitFacePos(Vec3 pos, Vec3 delta) const;
    bool IsWhite(int32_t x, int32_t y) const;

    Genre m_genre{};
    int32_t m_genreIndex = 0;
    int32_t m_setIndex = 0;
    int32_t m_setPartsIndex = 0;  // which of the set's parts this is
    Row<ServerAvatarMstData::AvatarGenreData> m_genreData;
    Row<ServerAvatarMstData::AvatarSetData> m_setData;
    const ServerAvatarMstData::AvatarSetData::PartsInfo* m_partsInfo = nullptr;  // of m_setData
    Order m_depthBase = 0;
    std::shared_ptr<const Texture> m_tex2dHitcheckFace;
    Action<Genre, int32_t> m_onClickAction;
};

// The face itself: as large as the avatar, and fixed.
class CreateAvatarPartsFace : public CreateAvatarPartsBase {
public:
    void Init(Genre genre, int32_t genreIndex, int32_t setIndex, int32_t setPartsIndex,
              std::shared_ptr<const Texture> tex2dHitcheckFace,
              Action<Genre, int32_t> onClickAction) override;
    void SetHitEnabled(bool enabled) override {}
    void SetEditActive(bool activeFlg, Order activeDepth) override {}

protected:
    void OnSpDrag(GameObject* go, Vec2 delta) override {}
    void SetSpName(std::string_view spName, std::shared_ptr<const Atlas> atlas) override;
};

}  // namespace game
