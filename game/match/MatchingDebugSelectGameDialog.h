// Which mini-games a match gets, how often, and with which grade. Development builds only.
//
//     dialog->Init(panelDepth, Bind(this, &Lobby::OnSelect), Bind(this, &Lobby::OnClose));
//     dialog->SetDepth(depth);
//     dialog->Show();
//     dialog->SaveSelectData();      // matches of this phone's rooms follow it from now on
#pragma once
#include <vector>

#include "game/core/ConstantsType.h"
#include "game/master/ServerMiniGameMstData.h"
#include "game/ui/BaseScrollContainer.h"
#include "game/ui/BaseScrollOnlyViewer.h"
#include "game/ui/CommonDialog.h"

namespace game {

class CommonButton;

// One mini-game.
class MatchingDebugSelectGameContainer : public BaseScrollContainer {
public:
    static constexpr int32_t SP_BG_HEIGHT = 120;
    static constexpr int32_t NUM_RANGE = 100;
    using GameRow = Row<ServerMiniGameMstData::Data>;

    int32_t height() const override { return SP_BG_HEIGHT; }
    using BaseScrollContainer::Init;
    void Init(ScrollView* scrollView, GameRow game);
    Order SetDepthLabel(Order depth = 0) override;
    Order SetDepthButtonSp(Order depth = 0) override;
    void SetLayer(int32_t layer) override;
    void SetHitEnable(bool enabled) override;

    void AddNum(int32_t step);  // 99 is followed by 0
    void SetNum(int32_t num);
    void SetResultControl(ConstantsType::GameResusltType type);  // NONE: as played
    void NextResultControl();

    GameRow m_mgData;
    int32_t m_num = 0;
    ConstantsType::GameResusltType m_typeResultControl = ConstantsType::GameResusltType::NONE;

private:
    CommonLabel* CreateArrow(std::string_view text, Vec3 pos, int32_t step);

    Ref<CommonLabel> m_labelName, m_labelNum, m_labelLeft1, m_labelRight1;
    Ref<CommonButton> m_buttonResultControlType;
};

class MatchingDebugSelectGameViewer : public BaseScrollOnlyViewer {
public:
    using Container = MatchingDebugSelectGameContainer;

    void Init(Order scrollPanelDepth) override;
    Order SetDepthContainer(Order depth = 0) override;
    using BaseScrollOnlyViewer::SetGridSize;
    void SetGridSize() override { SetGridSize(SP_BG_DEFAULT_WIDTH, Container::SP_BG_HEIGHT); }
    void Show() { ResetPositionWithScroll(); }

    std::vector<Container::GameRow> GetGameList() const;  // each as often as it is to be played
    void SaveSelectData() const;                          // of hidden rows, too
    void SetCanSelectNoneOpen(bool canSelect);            // shows games that aren't open
    void SetAll0();                                       // these are for the rows that are shown
    void SetAll1();
    void SetClear();
    void SetHiteEnable(bool enabled);

    std::vector<Ref<Container>> containers;

private:
    template <class Work>
    void ForEachShown(Work work) const;
};

class MatchingDebugSelectGameDialog : public CommonDialog {
public:
    using CommonDialog::Init;
    void Init(Order scrollPanelDepth, Action<> onSelect, Action<> onClose);
    Order SetDepth(Order depth = 0) override;
    void Show(float time = 0.3f, ViewAnimeType animeType = ViewAnimeType::SCALE) override;

    std::vector<MatchingDebugSelectGameContainer::GameRow> GetGameList() const {
        return m_viewer->GetGameList();
    }
    void SaveSelectData() const { m_viewer->SaveSelectData(); }
    void SetCanSelectNoneOpen(bool canSelect) { m_viewer->SetCanSelectNoneOpen(canSelect); }

    Ref<MatchingDebugSelectGameViewer> m_viewer;
};

}  // namespace game
