// A player's row in the results: place, costume, names and points. There is one for the whole match, and one
// for a single game, which shows what he has reached there and his points in turn.
#pragma once
#include "engine/kernel/Action.h"
#include "game/ui/BaseScrollContainer.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonNumberLabel.h"
#include "game/ui/Kigurumi.h"

namespace engine {
class UIPanel;
}

namespace game {

class SwipeDetector;

class MatchingResultScrollBaseContainer : public BaseScrollContainer {
public:
    int32_t width() const override { return 730; }
    int32_t height() const override { return 188; }

    using BaseScrollContainer::Init;
    virtual void Init(int32_t userId, int32_t matchingIndex, ScrollView* scrollView, SwipeDetector* swipes,
                      Action<int32_t> onContainerClick);
    // `rankMax` is the place of the last ones.
    virtual void SetRank(int32_t rank, int32_t rankMax);
    virtual void SetPoint(int32_t point) { m_numlabelPoint->SetValue(point); }

    Order SetDepthSp(Order depth = 0) override;
    Order SetDepthLabel(Order depth = 0) override;
    Order SetDepthNumlabel(Order depth = 0) override;
    Order SetSortingOrder(Order sortingOrder = 0);  // of the costume and what lies over it

    // "1" to "3" and "biri" are pictures, others a number.
    std::string RankSign() const;
    bool HasCrown() const { return m_spRankAdd->gameObject().ActiveSelf(); }

protected:
    int32_t m_userId = -1;
    Ref<CommonLabel> m_labelUserName, m_labelUserNameAnother;
    Ref<CommonSprite> m_spBgMyself;
    Ref<CommonSprite> m_spRank, m_spRankAdd;
    Ref<CommonNumberLabel> m_numlabelRank;
    Ref<CommonSprite> m_spPointBg, m_spPointUnit;
    Ref<CommonNumberLabel> m_numlabelPoint;
    Ref<UIPanel> m_panelSpriteRendererOver;
    Ref<Kigurumi> m_kigurumi;
    Action<int32_t> m_onClickContainer;
};

class ScrollContainerResultTotal : public MatchingResultScrollBaseContainer {
public:
    using MatchingResultScrollBaseContainer::Init;
    void Init(int32_t userId, int32_t matchingIndex, ScrollView* scrollView, SwipeDetector* swipes,
              Action<int32_t> onContainerClick) override;
    void SetRank(int32_t rank, int32_t rankMax) override;
    Order SetDepthLabel(Order depth = 0) override;

private:
    Ref<Widget> m_widgetConWin;  // how often in a row he has won; all of it blinks
    Ref<CommonSprite> m_spConWin;
    Ref<CommonNumberLabel> m_numlabelConWin;
};

class ScrollContainerResultMiniGame : public MatchingResultScrollBaseContainer {
public:
    static constexpr float CHANGE_TIMING = 2.0f;
    static constexpr float CHANGE_FADE_TIME = 0.75f;

    using MatchingResultScrollBaseContainer::Init;
    void Init(int32_t userId, int32_t matchingIndex, ScrollView* scrollView, SwipeDetector* swipes,
              Action<int32_t> onContainerClick, Action<> onClickScore);
    void SetRank(int32_t rank, int32_t rankMax) override;
    void SetRecord(std::string_view record) { m_labelValue->SetParam(CommonLabel::ParamType::TEXT, record); }
    Order SetDepthLabel(Order depth = 0) override;

    void ResetViewData();                                 // the record first
    void ChangePointRecord() { m_time = CHANGE_TIMING; }  // with the next step

protected:
    void OnEnabled() override;
    void OnPhysicsStep() override;

private:
    Ref<CommonLabel> m_labelValue;
    int32_t m_index = 0;  // 0: the record is seen, 1: the points
    float m_time = 0.0f;
};

}  // namespace game
