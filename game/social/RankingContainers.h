// The rows of a ranking: players or whole groups with their places and points, the gap before the player's
// own place, and the button for more.
#pragma once
#include "game/record/ServerRankingDataManager.h"
#include "game/social/FriendFigure.h"
#include "game/ui/BaseScrollContainer.h"
#include "game/ui/CommonButton3.h"
#include "game/ui/CommonNumberLabel.h"

namespace engine {
class UIPanel;
}

namespace game {

// What players and groups have in common. The list sorts its rows by their names.
class RankingScrollContainer : public BaseScrollContainer {
public:
    // The button row and the gap row use the same measures, and so do the margins of the viewer,
    // which keeps all slots of the list alike.
    static constexpr int32_t WIDTH = 688;
    static constexpr int32_t HEIGHT = 150;

    int32_t width() const override { return WIDTH; }
    int32_t height() const override { return HEIGHT; }

    // Each of these takes the first free depth and returns the one to go on with, so that calls
    // can be chained over parts and rows.
    Order SetDepthBgSp(Order depth = 0) override { return SetDepths(depth, m_spBg, m_spBgSelf); }
    Order SetDepthSp(Order depth = 0) override {
        return SetDepths(depth, m_spRank, m_spRankAdd, m_spPointUnit);
    }
    Order SetDepthNumlabel(Order depth = 0) override {
        // m_spTh is a sprite but goes with the numbers, so the sprite pass above leaves it out.
        return SetDepths(depth, m_numlabelRank, m_spTh, m_numlabelPoint);
    }
    virtual void SetSortingOrder(Order order);  // the place lies over the figure

protected:
    using BaseScrollContainer::Init;
    // Builds m_panelRank, which SetSortingOrder uses unchecked. The using line above keeps the
    // base's one-argument Init visible, which this overload would otherwise hide.
    void Init(ScrollView* scrollView, int32_t rank, int32_t score, bool isMySelf);
    CommonLabel* CreateLabel(GameObject& parent, const CommonLabel::Look& look, std::string_view text,
                             Vec3 pos, float angle = 0.0f);

private:
    void SetNumLabelPoint(int32_t score, int32_t rank);

    Ref<CommonSprite> m_spBgSelf, m_spTh, m_spPointUnit, m_spRank, m_spRankAdd;
    Ref<CommonNumberLabel> m_numlabelRank, m_numlabelPoint;
    Ref<UIPanel> m_panelRank;
};

// A player's row. Figure and touch area are neither sprites nor labels, so they get their order
// and depth in the overrides of SetSortingOrder and SetDepthNumlabel.
class RankingPlayerContainer : public RankingScrollContainer {
public:
    using PlayerData = Row<ServerRankingDataManager::PlayerData>;
    void Init(ScrollView* scrollView, PlayerData data, Action<int32_t> onClickUser);

    // Goes on from where the shared sprites end, so no depth is given twice.
    Order SetDepthSp(Order depth = 0) override {
        return SetDepths(RankingScrollContainer::SetDepthSp(depth), m_spArea);
    }
    Order SetDepthLabel(Order depth = 0) override {
        return SetDepths(depth, m_labelUserName, m_labelTwoName, m_labelArea);
    }
    Order SetDepthNumlabel(Order depth = 0) override;
    void SetSortingOrder(Order order) override;
    void SetHitEnable(bool enabled) override;

private:
    Ref<CommonSprite> m_spArea;
    Ref<CommonLabel> m_labelArea, m_labelUserName, m_labelTwoName;
    Ref<FriendFigure> m_kigurumi;
    Ref<Widget> m_kigurumiWd;  // where he can be touched
};

// A group's row. It has no figure and nothing to tap, so sorting and hit states stay those of the
// base class.
class RankingPleasureContainer : public RankingScrollContainer {
public:
    using PleasureData = Row<ServerRankingDataManager::PleasureData>;
    void Init(ScrollView* scrollView, PleasureData data);

    Order SetDepthSp(Order depth = 0) override {
        return SetDepths(RankingScrollContainer::SetDepthSp(depth), m_spIconBg, m_spIcon);
    }
    Order SetDepthLabel(Order depth = 0) override {
        return SetDepths(depth, m_labelPeopleNum, m_labelGroupGenre, m_labelGroupName);
    }

private:
    Ref<CommonSprite> m_spIconBg, m_spIcon;
    Ref<CommonLabel> m_labelGroupName, m_labelPeopleNum, m_labelGroupGenre;
};

// "更に表示"
class RankingButtonContainer : public BaseScrollContainer {
public:
    int32_t width() const override { return RankingScrollContainer::WIDTH; }
    int32_t height() const override { return RankingScrollContainer::HEIGHT; }
    using BaseScrollContainer::Init;
    // Only this overload makes m_buttonMore, which SetDepthButtonSp and SetHitEnable need; the
    // inherited one-argument Init alone isn't enough.
    void Init(ScrollView* scrollView, Action<> onClickAction);
    Order SetDepthButtonSp(Order depth = 0) override { return m_buttonMore->SetDepth(depth); }
    void SetHitEnable(bool enabled) override;

private:
    Ref<CommonButton3::Ver2> m_buttonMore;
};

// "…"
class RankingMiddleContainer : public BaseScrollContainer {
public:
    int32_t width() const override { return RankingScrollContainer::WIDTH; }
    int32_t height() const override { return RankingScrollContainer::HEIGHT; }
    // Leaves the name to the viewer, which sets it to the place just before the player's own each
    // time the gap is shown.
    void Init(ScrollView* scrollView) override;
    Order SetDepthSp(Order depth = 0) override { return SetDepths(depth, m_spCircles); }

private:
    std::vector<Ref<CommonSprite>> m_spCircles;
};

}  // namespace game
