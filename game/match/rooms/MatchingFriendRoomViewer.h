// The rooms of friends that this player may enter now. Changes show when somebody asks for them.
#pragma once
#include <vector>

#include "engine/net/RealtimeData.h"
#include "game/match/rooms/MatchingFriendRoomContainer.h"
#include "game/ui/BaseScrollOnlyViewer.h"

namespace engine {
class SpriteMask;
}

namespace game {

class MatchingFriendRoomViewer : public BaseScrollOnlyViewer {
public:
    static constexpr int32_t WIDTH = 730;
    static constexpr int32_t HEIGHT = 600;

    using BaseScrollOnlyViewer::Init;
    void Init(Order scrollPanelDepth, int32_t addHeight);
    void ForceUpdate();
    void UpdateContainer(const std::vector<RealtimeRoomInfo>& rooms);
    int32_t GetActiveContainerNum() const;

    Order SetSortingOrder(Order sortingOrder = 0) override;
    using BaseScrollOnlyViewer::SetGridSize;
    void SetGridSize() override { SetGridSize(700, 125); }
    void SetHitEnable(bool enabled);

    Action<std::string, FriendRoomData> m_onEnter;  // a room, by its name
    bool m_flgUpdateRoom = false;                   // the next frame takes what has changed

private:
    static int32_t VIEW_CONTAINER_MAX();
    void OnFrame() override { Update(); }
    void Update();
    void CreateContainers(size_t count);

    std::vector<Ref<MatchingFriendRoomContainer>> m_containers;
    Ref<SpriteMask> m_smContainer;
};

}  // namespace game
