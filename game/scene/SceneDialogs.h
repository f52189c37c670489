// How every scene speaks with its player and the server: messages and questions over the darkened screen, and
// requests with the loading sign, one at a time.
//
//     m_dialogs = SceneDialogs::Create(*panelSystem);
//     depth = m_dialogs->SetDepth(depth);  // the scene's own dialogs follow
//
//     co_await m_dialogs->Send(ConnectType::FRIEND_APPLY, {{"targetid", userId}});
//     if (m_dialogs->HasFailed()) co_await m_dialogs->Tell("エラーが発生しました。");
//
// While a routine waits for one of these, the scene below has its touches off.
#pragma once
#include <string>

#include "engine/widget/UIPanel.h"
#include "game/net/ConnectWebRequestObject.h"
#include "game/ui/CommonDialog2.h"
#include "game/ui/LoadingObject2.h"

namespace game {

class SceneDialogs : public Component {
public:
    using ConnectType = ConnectWebRequestObject::ConnectType;
    using ResponseCode = ConnectWebRequestObject::ResponseCode;

    static constexpr float TIME = 0.3f;  // in which dialogs and the veil come and go

    static SceneDialogs* Create(UIPanel& panel);  // the one with the scene's dialogs, its layer and order set
    Order SetDepth(Order depth = 0);              // of the veil; gives the next free one
    Order SetSortingOrder(Order sortingOrder = 0);  // of the loading sign; messages stay above all

    void Dim() { Dim(m_veil); }  // the veil: behind what the player answers
    void Dim(float alpha, float time = TIME);

    // Until the player has tapped it. On a clear screen the veil comes along, and it ends when both have
    // gone, so that a second tap doesn't reach what lies behind.
    Routine Tell(std::string text, Vec2 size = DEFAULT_SIZE);
    Routine TellAndQuit(std::string text);                    // the tap ends the app
    Routine Ask(std::string text, Vec2 size = DEFAULT_SIZE);  // HasAccepted() tells "はい" or "いいえ"
    bool HasAccepted() const { return m_accepted; }

    Routine Send(ConnectType type, ConnectForm fields = {}, bool showsLoading = true);
    bool HasFailed() const { return m_connector->errorFlg; }
    ResponseCode Code() const { return m_connector->responseCode; }
    void SetLoading(std::string_view text) { m_loading2->SetLoading(text, false); }  // an empty one hides it

    float m_veil = 0.5f;  // how dark it is behind messages
    Ref<LoadingObject2> m_loading2;
    Ref<ConnectWebRequestObject> m_connector;
    Ref<CommonDialog2::WithButton> m_message;
    Ref<UIPanel> m_panelMessage;  // over all dialogs: the place for those that end everything, too

private:
    static constexpr Vec2 DEFAULT_SIZE{BaseCommonDialog::DEFAULT_WIDTH, BaseCommonDialog::DEFAULT_HEIGHT};

    Routine Show(std::string text, Vec2 size, bool asks);
    void Close(bool accepted);

    Ref<CommonSprite> m_spVeil, m_spOpenVeil;  // the second one lies over an open dialog
    float m_dimmed = 0.0f;                     // where the veil is or goes
    bool m_bringsVeil = false;                 // the message that is up
    bool m_accepted = false;
};

}  // namespace game
