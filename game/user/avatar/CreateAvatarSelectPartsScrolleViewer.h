// The list of part sets: five icons a row, of the slot that is being dressed and the tab on show. All icons
// of all slots are made at once; later they are only moved and switched.
#pragma once
#include <vector>

#include "game/master/ServerAvatarMstData.h"
#include "game/ui/CommonSprite.h"

namespace engine {
class Grid;
class HitBox;
class ScrollView;
class UIPanel;
class Widget;
}  // namespace engine

namespace game {

class CommonLabel;
class CommonNumberLabel;
class ScrollBar;

ENUM(CreateAvatarTabType, ALL = 0, HAS = 1, HASNT = 2);

struct CreateAvatarSelectPartsScrollContainer {
    static constexpr std::string_view SP_BG_SELECTED = "avatar_display_board_3";
    static constexpr std::string_view SP_BG_NONE_SELECTED = "avatar_display_board_1";
    static constexpr std::string_view SP_BG_CANT_USED = "avatar_display_board_2";
    static constexpr std::string_view SP_BG_SHADOW = "avatar_display_board_3_shadow";
    static constexpr float SP_BG_ROT_RANGE_MIN = 2.5f;
    static constexpr float SP_BG_ROT_RANGE_MAX = 6.0f;
    static constexpr int32_t VIEW_NUM = 5;  // icons a row
    static constexpr int32_t ICON_SIZE = 80;
    static constexpr int32_t SP_WIDTH = 120, SP_HEIGHT = 128;
    static constexpr int32_t MARGIN_W = 12, MARGIN_H = 50;
    static constexpr int32_t PITCH = SP_WIDTH + MARGIN_W;
    static constexpr int32_t WIDTH = PITCH * VIEW_NUM, HEIGHT = SP_HEIGHT + MARGIN_H;

    class AvatarIcon;
};

// One set: its parts on a small board, which tells whether it is owned, worn or locked.
class CreateAvatarSelectPartsScrollContainer::AvatarIcon : public Component {
public:
    using Genre = ServerAvatarMstData::PARTS_GENRE;
    using OnIcon = Action<Genre, int32_t, int32_t>;

    void Init(ScrollView* scrollView, Genre genre, int32_t genreIndex, int32_t setIndex, OnIcon onIcon,
              bool open);
    void SetMargin(int32_t addMargin);  // between two icons
    void UpdateView();                  // whether it is owned
    void SetSelected(bool selected);
    void SetUseParts(bool use);
    void SetHitEnable(bool enable);

    // Each gives the next free one.
    Order SetDepthSp(Order depth);
    Order SetDepthSpIcons(Order depth);
    Order SetDepthNumlabel(Order depth);

    int32_t m_setIndex = 0;
    bool m_selectFlg = false;
    bool m_open = false;  // offered at all
    Row<ServerAvatarMstData::AvatarSetData> m_setData;

private:
    void ViewHas();
    void ViewHasntDia();
    void ViewHasntChallenge();
    void ShowBoard(std::string_view spName, bool tilted);

    Ref<CommonSprite> m_spBg, m_spBgShadow, m_spDiaIcon;
    std::vector<Ref<CommonSprite>> m_spIcons;
    Ref<CommonNumberLabel> m_numlabelPrice;
    Ref<CommonLabel> m_labelChallenge;
    Ref<HitBox> m_collider;
};

class CreateAvatarSelectPartsScrolleViewer : public Component {
public:
    using Genre = ServerAvatarMstData::PARTS_GENRE;
    using AvatarIcon = CreateAvatarSelectPartsScrollContainer::AvatarIcon;
    using TabType = CreateAvatarTabType;
    static constexpr int32_t HEIGHT = 340;

    static CreateAvatarSelectPartsScrolleViewer* CreateObject(GameObject* parent);
    void Init(Order scrollPanelDepth, AvatarIcon::OnIcon onIcon, TabType tabType);
    void SetSize(int32_t width, int32_t addWidth, int32_t dialogAddH);

    // What it shows; the photo's face only to those who have one.
    void ChangeGenre(Genre genre, int32_t genreIndex);
    void ChangeTabType(TabType tabType);
    void SetActiveParts();
    void ResetPositionWithScroll();
    void UpdateView();        // after a purchase
    bool m_hasPhoto = false;  // one that isn't saved yet

    // The worn set of each slot, by its place in the genre's list.
    void SetSelectPartsIndex(Genre genre, int32_t genreIndex, int32_t index);
    void SetSelectPartsSetId(Genre genre, int32_t genreIndex, int32_t setId);
    int32_t GetSelectIndex(Genre genre, int32_t genreIndex) const;
    OrderedMap<Genre, std::vector<int32_t>> SelectIndexs() const { return m_dicSelectIndex2; }

    void SetUseParts(Genre genre, int32_t genreIndex, int32_t index, bool use);
    void SetHitEnable(bool enable);

    // Each gives the next free one.
    Order SetDepth(Order depth);
    Order SetSortingOrder(Order order);

private:
    using Icons = std::vector<Ref<AvatarIcon>>;
    using Rows = std::vector<Ref<GameObject>>;
    template <class Work>
    void ForEachSlot(Work work);
    void Select(Genre genre, int32_t genreIndex, int32_t index);
    bool IsShown(const AvatarIcon& icon, bool photo) const;

    Ref<GameObject> m_objScroll;
    Ref<UIPanel> m_panelBg, m_panelScroll;
    Ref<ScrollView> m_scrollView;
    Ref<Grid> m_grid;
    Ref<ScrollBar> m_scrollbar;
    Ref<CommonSprite> m_spBg;
    OrderedMap<Genre, std::vector<Icons>> m_containerIcons;
    OrderedMap<Genre, std::vector<Rows>> m_containers;
    OrderedMap<Genre, std::vector<int32_t>> m_dicSelectIndex2;
    int32_t m_addMargin = 0;
    Genre m_genre = Genre::EYE;
    int32_t m_genreIndex = 0;
    TabType m_tabType = TabType::ALL;
};

}  // namespace game
