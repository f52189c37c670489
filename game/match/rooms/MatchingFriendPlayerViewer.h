// All friends of the player, to choose who may enter his room.
#pragma once
#include <vector>

#include "engine/base/OrderedMap.h"
#include "game/match/rooms/MatchingFriendPlayerContainer.h"
#include "game/ui/BaseScrollOnlyViewer.h"

namespace engine {
class SpriteMask;
}

namespace game {

class MatchingFriendPlayerViewer : public BaseScrollOnlyViewer {
public:
    using OtherUserObject = MatchingFriendPlayerContainer::OtherUserObject;

    static constexpr int32_t WIDTH = 700;
    static constexpr int32_t HEIGHT = 650;

    using BaseScrollOnlyViewer::Init;
    void Init(Order scrollPanelDepth, int32_t addHeight, OtherUserObject::EventListner* listner);
    virtual void SetActiveObject();  // four to a row, without those that are switched off

    void SelectAll() { SelectAll(true); }
    void DeselectAll() { SelectAll(false); }
    std::vector<int32_t> GetSelectUserId() const;
    int32_t GetSelectNum() const { return static_cast<int32_t>(GetSelectUserId().size()); }
    int32_t GetSelectMaxNum() const { return static_cast<int32_t>(m_userObjects.Size()); }

    Order SetDepth(Order depth = 0) override;
    Order SetDepthContainer(Order depth = 0) override;
    Order SetSortingOrder(Order sortingOrder = 0) override;
    using BaseScrollOnlyViewer::SetGridSize;
    void SetGridSize() override { SetGridSize(680, 200); }
    void SetHitEnable(bool enabled);

private:
    void SelectAll(bool select);

    Ref<CommonSprite> m_spBg;
    Ref<SpriteMask> m_smContainer;
    OrderedMap<int32_t, Ref<OtherUserObject>> m_userObjects;  // by user id
    std::vector<Ref<MatchingFriendPlayerContainer>> m_containers;
};

}  // namespace game
