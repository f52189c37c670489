// The television that shows a match's results, a page at a time: the rankings of the games and of the match,
// and the newspaper. Arrows and quick swipes turn the pages; a tap on a player opens his card.
#pragma once
#include <string_view>
#include <vector>

#include "game/match/result/MatchingResultScrollViewer.h"
#include "game/scene/UISceneFrameMonitor.h"
#include "game/ui/CommonButtonCursor.h"

namespace game {

class SwipeDetector;

class MatchingResultScrollMonitor : public UISceneFrameMonitor {
public:
    ENUM(MoveType, LEFT = 0, RIGHT = 1);  // where pages move: LEFT brings the next one
    using Scores = MatchingResultScrollViewer::Scores;
    using SeatMap = MatchingResultScrollViewer::SeatMap;

    using UISceneFrameMonitor::Init;
    void Init(const std::vector<int32_t>& userIds, const SeatMap& matchingIndexMap, Order depthPanel);
    Order SetDepth(Order depth = 0) override;
    Order SetSortingOrder(Order sortingOrder = 0) override;

    void Show();
    void SetTitleVisible(bool visible, bool viewArrow);

    // --- Pages ---

    void SetNews();
    void SetPunishmentAd();  // only its title
    void SetResultTotal(const Scores& userTotalScore, int32_t biriNum);
    void SetResultMiniGame(std::string_view mgName, const GameResults& playUserGameData);
    Routine MoveOutPage(MoveType moveType, bool isNews);
    Routine MoveInPage(MoveType moveType, bool isNews);
    GameObject* NewsPage() const { return m_objNewsPage.get(); }  // the newspaper hangs here

    void SetClickActionEnableAll(bool enabled);

    Action<> m_onPageLeft, m_onPageRight;  // the page before, the next one
    Action<> m_onNewsZoom;
    Action<int32_t> m_onContainerClick;  // another player
    bool m_viewPage = false;             // a page stands there

    const MatchingResultScrollViewer& List() const { return *m_viewerScroll; }

private:
    void InitTitle();
    void InitNews();
    void InitList(const std::vector<int32_t>& userIds, const SeatMap& matchingIndexMap, Order depthPanel);
    CommonButtonCursor* CreateArrow(Vec3 pos, float side, bool isToRight);
    void SetPage(std::string_view title, bool isNews);
    void TurnPage(bool isToPrevious);
    void OnContainerClick(int32_t userId);
    GameObject& Page(bool isNews) const;

    Ref<CommonSprite> m_spTitle, m_spTitleBg;
    Ref<CommonLabel> m_labelMiniGameTitle;
    Ref<CommonButtonCursor> m_buttonLeft, m_buttonRight;
    Ref<CommonSprite> m_spScrollBg;
    Ref<MatchingResultScrollViewer> m_viewerScroll;
    Ref<UIPanel> panelNews;
    Ref<GameObject> m_objNewsPage;
    Ref<SwipeDetector> m_swipes;
};

}  // namespace game
