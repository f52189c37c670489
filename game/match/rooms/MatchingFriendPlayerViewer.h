// All friends of the player, to choose who may enter his room.
#pragma once
#include <vector>

#include "engine/base/OrderedMap.h"
#include "game/match/rooms/MatchingFriendPlayerContainer.h"
#include "game/social/UserWall.h"

namespace game {

class MatchingFriendPlayerViewer : public UserWall {
public:
    using OtherUserObject = MatchingFriendPlayerContainer::OtherUserObject;

    // Public because the wall's look in the source file is built from it.
    static constexpr int32_t HEIGHT = 650;

    using BaseScrollOnlyViewer::Init;
    void Init(Order scrollPanelDepth, int32_t addHeight, OtherUserObject::EventListner* listner);

    void SelectAll() { SelectAll(true); }
    void DeselectAll() { SelectAll(false); }
    std::vector<int32_t> GetSelectUserId() const;
    // Builds the id list and takes its length, so it can't disagree with GetSelectUserId.
    int32_t GetSelectNum() const { return static_cast<int32_t>(GetSelectUserId().size()); }
    // The number of boxes on the wall, chosen or not.
    int32_t GetSelectMaxNum() const { return static_cast<int32_t>(m_userObjects.Size()); }

private:
    std::vector<UserBox*> Boxes() const override;
    // Does the work for the two public methods; the boxes change without a sound.
    void SelectAll(bool select);

    OrderedMap<int32_t, Ref<OtherUserObject>> m_userObjects;  // by user id
};

}  // namespace game
