// A row of up to three mini-games to choose from, and the tile that stands for one.
//
//     auto* tile = Util::CreateObject<MatchingSelectGameScrollContainer::GameViewObject>(parent, "game_1");
//     tile->Init();
//     tile->SetData(game);        // or SetDataViewOnly(), where nobody chooses
//     tile->SetListner(this);     // hears of every choice
#pragma once
#include "game/master/ServerMiniGameMstData.h"
#include "game/ui/BaseScrollContainer.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonNumberLabel.h"

namespace game {

class MatchingSelectGameScrollContainer : public BaseScrollContainer {
public:
    class GameViewObject;

    static constexpr int32_t GAME_VIEW_OBJ_MAX = 3;
    static constexpr int32_t CONTAINER_WIDTH = 670;
    static constexpr int32_t CONTAINER_HEIGHT = 210;

    int32_t width() const override { return CONTAINER_WIDTH; }
    int32_t height() const override { return CONTAINER_HEIGHT; }
    void Init(ScrollView* scrollView) override;  // the row itself can't be seen
};

class MatchingSelectGameScrollContainer::GameViewObject : public Component {
public:
    using GameRow = Row<ServerMiniGameMstData::Data>;

    // Counts what is chosen.
    class EventListner {
    public:
        virtual ~EventListner() = default;
        virtual bool CanSelect() = 0;
        virtual void AddSelect() = 0;
        virtual void SubSelect() = 0;
    };

    static constexpr int32_t WIDTH = 210;
    static constexpr int32_t HEIGHT = 180;

    void Init();
    // No game stands for one that chance will choose.
    void SetData(GameRow mstData);
    void SetDataViewOnly(GameRow mstData, bool overRandam);  // more games than rounds: it may not come
    void SetListner(EventListner* listner) { m_listner = listner; }
    void SetSelect(bool select, bool playSe);
    void SetHitEnable(bool enabled);

    // Each gives the next free depth.
    Order SetDepth(Order depth = 0);
    Order SetDepthBg(Order depth) { return m_spBg->SetDepth(depth); }
    Order SetDepthThumbnail(Order depth) { return m_spThumbnail->SetDepth(depth); }
    Order SetDepthEffect(Order depth) { return SetDepths(depth, m_spSelectEffect, m_spNo, m_spRandam); }
    Order SetDepthNumlabel(Order depth) { return m_numlabelNo->SetDepth(depth); }
    Order SetDepthLabel(Order depth) { return m_labelName->SetDepth(depth); }

    GameRow m_mstData;
    bool m_flgSelect = false;

private:
    static constexpr std::string_view THUMBNAIL_FILE_NAME_FORMAT = "game_{0}";
    static constexpr std::string_view THUMBNAIL_FILE_NAME_NONE = "game_none";
    static constexpr float THUMBNAIL_SCALE = 0.7f;

    void OnClickAction(GameObject*) { SetSelect(!m_flgSelect, true); }
    void ShowGame();

    Ref<CommonSprite> m_spBg, m_spThumbnail, m_spSelectEffect, m_spRandam, m_spNo;
    Ref<CommonNumberLabel> m_numlabelNo;
    Ref<CommonLabel> m_labelName;
    EventListner* m_listner = nullptr;  // the page that it lies on
};

}  // namespace game
