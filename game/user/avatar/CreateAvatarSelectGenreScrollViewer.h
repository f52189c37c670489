// The strip of genre icons below the list of parts, with a button at each end that jumps there.
#pragma once
#include <vector>

#include "game/master/ServerAvatarMstData.h"
#include "game/ui/CommonButtonBase.h"

namespace engine {
class HitBox;
class UIPanel;
}  // namespace engine

namespace game {

// One icon: a genre's slot. Its cursor shakes when it is chosen.
class CreateAvatarSelectGenreScrollContainer : public Component {
public:
    using Genre = ServerAvatarMstData::PARTS_GENRE;

    static constexpr std::string_view ICON_FILE_FORMAT = "{0}_{1}";
    static constexpr int32_t ICON_SIZE = 64;
    static constexpr int32_t WIDTH = 85;
    static constexpr int32_t HEIGHT = 100;
    static constexpr float SELECT_POW = 2.0f;
    static constexpr float SELECT_POW_DOWN_RATE = 0.9f;
    static constexpr Color SP_BG_NONE_SELECT_COLOR{1.0f, 1.0f, 1.0f, 0.01f};

    static CreateAvatarSelectGenreScrollContainer* CreateObject(GameObject* parent);
    void Init(ScrollView* scrollView, Genre genre, int32_t index, Action<Genre, int32_t> onIcon);
    void SetSelect(bool select, bool selectPow);
    Order SetDepth(Order depth);  // gives the next free one
    void SetHitEnable(bool enable);

    int32_t m_genreIndex = 0;

protected:
    void OnFrame() override;

private:
    Ref<CommonSprite> m_spBg, m_spIcon;
    float m_pow = 0.0f;  // how far the cursor is from its place
};

class CreateAvatarGenreSideButton : public CommonButtonBase {
public:
    ENUM(Side, LEFT = 0, RIGHT = 1);
    using CommonButtonBase::Init;
    void Init() override { Init(Side::LEFT); }
    void Init(Side side);
    void OnButtonRelease(GameObject* go) override;
};

class CreateAvatarSelectGenreScrollViewer : public Component {
public:
    using Genre = ServerAvatarMstData::PARTS_GENRE;
    static constexpr Genre CREATE_ORDER[] = {Genre::FACE,     Genre::EYE,   Genre::EYE_BROW, Genre::NOSE,
                                             Genre::MOUTH,    Genre::BEARD, Genre::SKIN,     Genre::BANGS,
                                             Genre::EYE_WEAR, Genre::MASK,  Genre::PAINT,    Genre::EFFECT};

    static CreateAvatarSelectGenreScrollViewer* CreateObject(GameObject* parent);
    void Init(Order scrollPanelDepth, Action<Genre, int32_t> onIcon);
    void SetWidth(int32_t width);
    void SetSelectGenre(Genre genre, int32_t index);
    void SetHitEnable(bool enable);
    void ResetPositionWithScroll();

    // Each gives the next free one.
    Order SetDepth(Order depth);
    Order SetSortingOrder(Order order);

private:
    using Containers = OrderedMap<Genre, std::vector<Ref<CreateAvatarSelectGenreScrollContainer>>>;

    Ref<GameObject> objScroll;
    Ref<UIPanel> m_panelBg, m_panelScroll;
    Ref<ScrollView> scrollView;
    Ref<Grid> grid;
    Ref<CreateAvatarGenreSideButton> m_buttonLeft, m_buttonRight;
    Ref<CommonSprite> m_spBg;
    Containers m_containers2;
};

}  // namespace game
