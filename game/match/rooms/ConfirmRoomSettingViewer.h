// The page that shows all of a room's settings, to whoever is about to make it, to enter it, or waits in it.
#pragma once
#include "game/match/rooms/MatchingGameTileViewer.h"
#include "game/match/rooms/MathingFriendSettingRoomMonitor.h"

namespace game {

class ListSheet;

class MathingFriendSettingRoomMonitor::ConfirmRoomSettingViewer : public Component {
public:
    class MiniGameViewer;

    void Init(int32_t height, int32_t addHeight);
    Order SetDepth(Order depth = 0);
    Order SetSortingOrder(Order sortingOrder = 0);
    void SetHitEnable(bool enabled);
    void ResetPositionWithScroll();

    void SetRoomData(const FriendRoomData& data, MsgType type);
    FriendRoomData GetRoomData() const;
    void SetMessageType(MsgType type);
    int32_t GetRoomSettingRoundIndex() const;

private:
    ListSheet* CreateSheet(std::string name, std::string_view title, std::vector<std::string> texts,
                           int32_t index, int32_t place, int32_t y);

    Ref<CommonSprite> m_spTitle;
    Ref<ListSheet> m_sheetRoundSelect, m_sheetGameSelect, m_sheetJoinNumSelect, m_sheetTorimakiSelect;
    Ref<MiniGameViewer> m_viewer;
    Ref<CommonLabel> m_labelMsg;
};

// The room's games, and a question mark for each that chance will choose.
class MathingFriendSettingRoomMonitor::ConfirmRoomSettingViewer::MiniGameViewer
    : public MatchingGameTileViewer {
public:
    static constexpr int32_t HEIGHT = 420;

    using BaseScrollOnlyViewer::Init;
    void Init(Order scrollPanelDepth, int32_t addHeight);
    void SetData(const std::vector<int32_t>& ids, int32_t rounds);
    std::vector<int32_t> GetData() const { return m_gameViewObjects.Keys(); }  // of all tiles
};

}  // namespace game
