/*
 * Shows an error message with a choice of buttons that depends on the action type. Init makes all
 * four buttons once, and SetObjPos then shows, moves and tilts them by a fixed table, so changing
 * the type creates nothing new. Clicks go to the actions the owner has set, except for support,
 * which opens the mail directly.
 */
#include "game/net/dialogs/ConnectErrorDialog.h"

#include "game/ui/DialogParts.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;

struct Place {
    Vec3 position;
    float angle = 0.0f;
    bool shown = false;
};
// One row of the table below; a button left as {} is hidden.
struct Layout {
    Vec3 message;
    Place retry, quit, support, clearCache;
};

constexpr Place RIGHT{{160, -160}, -9.2f, true};
constexpr Place LEFT{{-145, -170}, 5.6f, true};
// Indexed by the number of the ActionType, so the rows must keep the enum's order and a new type
// needs a row here. RESOURSE_DL is 3 and takes the fourth row: quit on the left, clearing the
// cache on the right.
constexpr Layout LAYOUTS[] = {
    {{0, 60}, RIGHT, LEFT, {{0, -40}, 0.0f, true}, {}},  // CAN_RETRY
    {{0, 10}, {}, LEFT, RIGHT, {}},                      // QUIT
    {{0, 10}, {}, {{0, -170}, -5.0f, true}, {}, {}},     // ONLY_QUIT
    {{0, 10}, {}, LEFT, {}, RIGHT},                      // RESOURSE_DL
};

void Put(CommonButton2& button, const Place& place) {
    button.gameObject().SetActive(place.shown);
    button.transform().SetLocalPosition(place.position);
    button.transform().SetLocalAngles({0.0f, 0.0f, place.angle});
}

}  // namespace

// Passes true whatever the caller asks for, because the message is written into the default label.
void ConnectErrorDialog::Init(bool) {
    CommonDialog2::Init(true);
    SetSize(DIALOG_WIDTH, DIALOG_HEIGHT);
    GetLabel(DEFAULT_MSG_LABEL_KEY)
        ->SetParam({{ParamType::SIZE, 32},
                    {ParamType::WIDTH, 660},
                    {ParamType::HEIGHT, 320},
                    {ParamType::TEXT, ERROR_MSG_DEFAULT}});

    auto make = [&](const char* key, std::string_view text, void (ConnectErrorDialog::*onClick)()) {
        return AddTextButton(key, text, {}, 0.0f, Bind(this, onClick));  // SetObjPos places it
    };
    m_buttonRetry = make("retry", "リトライ", &ConnectErrorDialog::OnClickButtonRetry);
    m_buttonQuit = make("quit", "終了", &ConnectErrorDialog::OnClickButtonQuit);
    m_buttonSupport = make("support", "お問い合わせ", &ConnectErrorDialog::OnClickButtonSupport);
    m_buttonClearCache = make("res_re_dl", "キャッシュ\nクリア", &ConnectErrorDialog::OnClickButtonResReDl);
    m_buttonClearCache->SetSize(225, 80);
    SetObjPos();
    SetDepth(0);
}

// Call it after Init, as it moves the label and buttons made there. It may be called again at any
// time after that.
void ConnectErrorDialog::SetActionType(ActionType actionType) {
    m_actionType = actionType;
    SetObjPos();
}

void ConnectErrorDialog::SetObjPos() {
    const Layout& layout = LAYOUTS[static_cast<int32_t>(m_actionType)];
    GetLabel(DEFAULT_MSG_LABEL_KEY)->SetParam(ParamType::POS, layout.message);
    Put(*m_buttonRetry, layout.retry);
    Put(*m_buttonQuit, layout.quit);
    Put(*m_buttonSupport, layout.support);
    Put(*m_buttonClearCache, layout.clearCache);
}

void ConnectErrorDialog::OnClickButtonRetry() { m_onRetry(); }

void ConnectErrorDialog::OnClickButtonQuit() {
    if (m_onQuit) {
        m_onQuit();
    } else {
        QuitApplication();
    }
}

void ConnectErrorDialog::OnClickButtonSupport() { OpenSupportMail(); }

void ConnectErrorDialog::OnClickButtonResReDl() { m_onResReDl(); }

}  // namespace game
