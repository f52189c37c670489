// A row of up to four friends to choose from, and the figure that stands for one: coloured when he is chosen.
#pragma once
#include "game/match/rooms/FriendFigure.h"
#include "game/record/FriendDataManager.h"
#include "game/ui/BaseScrollContainer.h"
#include "game/ui/UIUserNameObject.h"

namespace engine {
class SpriteRenderer;
}

namespace game {

class MatchingFriendPlayerContainer : public BaseScrollContainer {
public:
    class OtherUserObject;

    static constexpr int32_t WIDTH = 680;
    static constexpr int32_t HEIGHT = 200;
    static constexpr int32_t VIEW_NUM = 4;

    int32_t width() const override { return WIDTH; }
    int32_t height() const override { return HEIGHT; }
    void Init(ScrollView* scrollView) override;  // the row itself can't be seen
};

class MatchingFriendPlayerContainer::OtherUserObject : public Component {
public:
    // Counts who is chosen.
    class EventListner {
    public:
        virtual ~EventListner() = default;
        virtual void AddSelect() = 0;
        virtual void SubSelect() = 0;
    };

    static constexpr int32_t WIDTH = 160;
    static constexpr int32_t HEIGHT = 150;

    void Init(EventListner* listner);
    void SetViewFriendData(FriendDataManager::Entry friendData);
    int32_t GetUserId() const { return m_friendData->m_id; }
    void SetSelect(bool select, bool playSe);
    bool IsSelect() const { return m_flgSelect; }
    void SetHitEnable(bool enabled);
    Order SetDepth(Order depth);  // these two give the next free one
    Order SetSortingOrder(Order order);
    Order SetDepthWidget(Order depth);
    Order SetDepthNameSp(Order depth) { return m_objUsername->SetDepthSp(depth); }
    Order SetDepthNameLabel(Order depth) { return m_objUsername->SetDepthLabel(depth); }

private:
    Ref<Widget> m_uIWidget;
    Ref<SpriteRenderer> m_srKigurumiBg;
    Ref<FriendFigure> m_kigurumi;
    Ref<UIUserNameObject> m_objUsername;
    FriendDataManager::Entry m_friendData;
    bool m_flgSelect = false;
    EventListner* m_listner = nullptr;  // the page that it lies on
};

}  // namespace game
