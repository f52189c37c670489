/*
 * Shows a scene's messages and questions and sends its requests, as routines the caller awaits.
 * Create hangs a veil, a loading sign and the connector on the given panel, and puts the message
 * dialog on a second panel above. Tell and Ask both go through Show, which waits for the dialog to
 * be free, fills it and then sleeps until a tap reaches Close. Close keeps the answer and starts
 * the fading out. Send only wraps the loading sign around the connector's own routine.
 */
#include "game/scene/SceneDialogs.h"

#include "game/core/Util.h"
#include "game/ui/DialogParts.h"

namespace game {
namespace {

constexpr Order MESSAGE_ORDER = 100;  // over the panel: also over figures on its cards
constexpr float OPEN_VEIL = 0.25f;    // the dialog behind a question can still be read
constexpr float OPEN_VEIL_TIME = 0.1f;

CommonSprite* CreateVeil(UIPanel& panel, std::string name) {
    CommonSprite* veil = CreateCover(panel.gameObject(), Color{0.0f, 0.0f, 0.0f, 0.0f});
    veil->gameObject().SetName(std::move(name));
    return veil;
}

}  // namespace

// --- Building ---

SceneDialogs* SceneDialogs::Create(UIPanel& panel) {
    GameObject& parent = panel.gameObject();
    auto* dialogs = parent.AddComponent<SceneDialogs>();
    dialogs->m_spVeil = CreateVeil(panel, "Veil");
    dialogs->m_loading2 = Util::CreateObject<LoadingObject2>(&parent, "Loading", false);
    dialogs->m_loading2->Init();
    dialogs->m_loading2->PlaceInCorner();
    Util::SetLayer(&dialogs->m_loading2->gameObject(), parent.Layer());
    dialogs->m_connector = ConnectWebRequestObject::CreateObject(&parent);

    auto* over = Util::CreateObject<UIPanel>(&parent, "PanelMessage");
    dialogs->m_panelMessage = over;
    dialogs->m_spOpenVeil = CreateVeil(*over, "Open Veil");
    auto* message =
        Util::CreateObject<CommonDialog2::WithButton>(&over->gameObject(), "MessageDialog", false);
    message->Init();
    message->m_buttonOk->SetClickAction(Bind(dialogs, [dialogs] { dialogs->Close(true); }));
    message->m_buttonCancel->SetClickAction(Bind(dialogs, [dialogs] { dialogs->Close(false); }));
    message->SetDepth(dialogs->m_spOpenVeil->SetDepth(0));
    dialogs->m_message = message;
    Util::SetLayer(&over->gameObject(), parent.Layer());
    dialogs->SetSortingOrder(panel.SortingOrder() + 1);
    return dialogs;
}

Order SceneDialogs::SetDepth(Order depth) { return m_spVeil->SetDepth(depth); }

Order SceneDialogs::SetSortingOrder(Order sortingOrder) {
    // Create passes the panel's order plus one: a panel at 3 puts the sign at 4 and the messages
    // at 104.
    m_panelMessage->SetOrder(sortingOrder + MESSAGE_ORDER);
    return m_loading2->SetSortingOrder(sortingOrder);
}

// --- Messages and questions ---

void SceneDialogs::Dim(float alpha, float time) {
    // Holds the target from the start of the fade, so for Show a veil still fading out already
    // counts as clear.
    m_dimmed = alpha;
    m_spVeil->ClearMyTween();
    m_spVeil->Fade(alpha, time);
}

Routine SceneDialogs::Tell(std::string text, Vec2 size) { return Show(std::move(text), size, false); }
Routine SceneDialogs::Ask(std::string text, Vec2 size) { return Show(std::move(text), size, true); }

Routine SceneDialogs::Show(std::string text, Vec2 size, bool asks) {
    co_await Until([this] { return !m_message->gameObject().ActiveSelf(); });  // the one before
    // Read before Dim changes m_dimmed. Close needs the member; the local copy still holds for
    // this routine if a later message overwrites it.
    const bool bringsVeil = m_bringsVeil = m_dimmed == 0.0f;
    if (bringsVeil) {
        Dim(m_veil);
    } else if (asks) {
        m_spOpenVeil->Fade(OPEN_VEIL, OPEN_VEIL_TIME);
    }
    m_message->SetSize(size);
    m_message->SetMessage(text);
    // Set anew each time because the dialog is reused: a question must not keep the tap action of
    // the message before it.
    m_message->SetClickAction(asks ? Action<>() : Bind(this, [this] { Close(true); }));
    m_message->Show(asks, TIME);
    co_await Until([this] { return !m_message->showFlg; });
    if (bringsVeil) co_await Seconds(TIME);
}

Routine SceneDialogs::TellAndQuit(std::string text) {
    co_await Tell(std::move(text));
    QuitApplication();
}

// By the player's tap, whether somebody still waits for it or not.
void SceneDialogs::Close(bool accepted) {
    // Stored before Hide, since the waiting caller reads it once showFlg has fallen.
    m_accepted = accepted;
    m_message->Hide(TIME);
    m_spOpenVeil->Fade(0.0f, OPEN_VEIL_TIME);
    if (m_bringsVeil) Dim(0.0f);
}

// --- Requests ---

Routine SceneDialogs::Send(ConnectType type, ConnectForm fields, bool showsLoading) {
    if (showsLoading) SetLoading(LoadingObject2::TEXT_CONNECTING);
    co_await m_connector->Send(type, std::move(fields));
    if (showsLoading) SetLoading("");
}

}  // namespace game
