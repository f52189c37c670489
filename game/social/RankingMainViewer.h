// The body of the rankings: the season, four buttons, and the list that is up. It shows what has been
// fetched, and keeps the rows of every list it has shown.
#pragma once
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "game/master/ServerSeasonMstData.h"
#include "game/social/RankingContainers.h"
#include "game/social/RankingSelectButton.h"
#include "game/ui/BaseScrollOnlyViewer.h"

namespace game {

// Which ranking, and how much of it.
struct RankingList {
    using Data = ServerRankingDataManager;
    Data::RankingType rtype = Data::RankingType::ONLINE;
    Data::RankingCategory stype = Data::RankingCategory::SCORE;
    Data::RankingViewType vtype = Data::RankingViewType::ALL;
    Data::GetNumType rnum = Data::GetNumType::GET_5;

    std::string Key() const { return Data::GetKey(rtype, stype, vtype, rnum); }
    RankingSelectButton::PosType Tab() const;
};

class RankingMainViewer : public Component {
public:
    class ScrollViewer;
    using PosType = RankingSelectButton::PosType;

    struct Actions {
        Action<> onClickMore;
        Action<PosType> onActionTopButton;
        Action<int32_t> onClickUser;
    };
    // The season may be null.
    void Init(Order scrollPanelDepth, int32_t addHeight, Row<ServerSeasonMstData::Data> season, DateTime now,
              Actions actions);
    void ChangeViewList(const RankingList& list);
    void SetHitEnable(bool enabled);
    Order SetDepth(Order depth = 0);
    Order SetSortingOrder(Order order);

private:
    Ref<CommonSprite> m_spTitleBg;
    Ref<CommonLabel> m_labelTitle;
    std::vector<Ref<RankingSelectButton>> m_buttonSelects;  // by PosType
    Ref<ScrollViewer> m_viewer;
};

class RankingMainViewer::ScrollViewer : public BaseScrollOnlyViewer {
public:
    static constexpr int32_t WIDTH = 708;
    static constexpr int32_t HEIGHT = 800;  // the television's window

    using BaseScrollOnlyViewer::Init;
    void Init(Order scrollPanelDepth, int32_t addHeight, Action<> onClickMore, Action<int32_t> onClickUser);
    void ChangeViewList(const RankingList& list);
    void SetHitEnable(bool enabled);

    Order SetDepthContainer(Order depth = 0) override;
    Order SetSortingOrder(Order order = 0) override;
    using BaseScrollOnlyViewer::SetGridSize;
    void SetGridSize() override {
        SetGridSize(RankingScrollContainer::WIDTH, RankingScrollContainer::HEIGHT);
    }

private:
    using Rows = std::vector<Ref<RankingScrollContainer>>;
    Rows CreateRows(const RankingList& list);

    OrderedMap<std::string, Rows> m_containers;  // by the list's key
    std::string m_activeKey;
    Ref<RankingButtonContainer> m_containerButtonMore;
    Ref<RankingMiddleContainer> m_containerMiddle;
    Action<int32_t> m_onClickUser;
};

}  // namespace game
