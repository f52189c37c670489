// A friend who may be let into the room: coloured when he is chosen.
#pragma once
#include "game/record/FriendDataManager.h"
#include "game/social/UserBox.h"

namespace game {

struct MatchingFriendPlayerContainer {
    class OtherUserObject;
};

class MatchingFriendPlayerContainer::OtherUserObject : public UserBox {
public:
    // Counts who is chosen.
    class EventListner {
    public:
        virtual ~EventListner() = default;
        virtual void AddSelect() = 0;
        virtual void SubSelect() = 0;
    };

    void Init(EventListner* listner);
    void SetViewFriendData(const FriendDataManager::Entry& friendData);
    void SetSelect(bool select, bool playSe);
    bool IsSelect() const { return m_flgSelect; }

private:
    void OnClickAction() override { SetSelect(!m_flgSelect, true); }

    bool m_flgSelect = false;
    EventListner* m_listner = nullptr;  // the page that it lies on
};

}  // namespace game
