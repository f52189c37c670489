// A player in his costume, in a list. His face may still be on its way from the server.
#pragma once
#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "game/core/ConstantsType.h"

namespace game {

class Kigurumi;

class FriendFigure : public Component {
public:
    void Init(int32_t layer);  // it is seen only inside sprite masks
    void SetUser(int32_t userId, ConstantsType::FriendState friendState, ConstantsType::GameMode gameMode);
    void SetColor(Color color);
    Order SetSortingOrder(Order order);  // gives the next free one

private:
    void OnFrame() override;
    bool ShowFace();

    Ref<Kigurumi> m_kigurumi;
    int32_t m_userId = -1;
    ConstantsType::FriendState m_friendState{};
    ConstantsType::GameMode m_gameMode{};
    bool m_checkAvatar = false;  // the face has yet to come; another screen may fetch it
};

}  // namespace game
