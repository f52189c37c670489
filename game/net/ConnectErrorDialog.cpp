/*
 * Builds an error dialog with one message and four buttons, of which the action type decides the
 * visible ones. Init creates them all once; SetActionType then goes through SetObjPos, which looks
 * up a row of the layout table and moves, tilts, shows or hides each button. Init therefore has to
 * run before SetActionType.
 */
#include "game/net/ConnectErrorDialog.h"

#include <optional>

#include "game/net/DialogParts.h"

namespace game {

namespace {

struct Place {
    Vec3 pos;
    float angle;
};
constexpr Place RIGHT{{160.0f, -160.0f}, -9.2f};
constexpr Place LEFT{{-145.0f, -170.0f}, 5.6f};

struct LayoutRow {
    Vec3 message;
    std::optional<Place> retry, quit, support, clearCache;
};
// The rows follow the numbers of ActionType, and the columns are message, retry, quit, support and
// clear cache. RESOURSE_DL is 3 and so takes the last row: quit on the left, clear cache on the
// right. A new type needs its row at the matching index.
constexpr LayoutRow LAYOUTS[] = {
    {{0.0f, 60.0f}, RIGHT, LEFT, Place{{0.0f, -40.0f}, 0.0f}, {}},
    {{0.0f, 10.0f}, {}, LEFT, RIGHT, {}},
    {{0.0f, 10.0f}, {}, Place{{0.0f, -170.0f}, -5.0f}, {}, {}},
    {{0.0f, 10.0f}, {}, LEFT, {}, RIGHT},
};

void Put(CommonButton2& button, const std::optional<Place>& place) {
    // A button without a place is only hidden, so a later type can bring it back.
    button.gameObject().SetActive(place.has_value());
    if (!place) return;
    button.transform().SetLocalPosition(place->pos);
    button.transform().SetLocalAngles({0.0f, 0.0f, place->angle});
}

}  // namespace

void ConnectErrorDialog::Init(bool) {
    using P = CommonLabel::ParamType;
    // The argument of Init is ignored, because the message below goes into the default label.
    CommonDialog2::Init(true);
    SetSize(DIALOG_WIDTH, DIALOG_HEIGHT);
    m_labelMsg = GetLabel(DEFAULT_MSG_LABEL_KEY);
    m_labelMsg->SetParam({{P::SIZE, 32}, {P::WIDTH, 660}, {P::HEIGHT, 320}, {P::TEXT, ERROR_MSG_DEFAULT}});
    const auto button = [&](std::string_view key, std::string_view text,
                            void (ConnectErrorDialog::*onClick)()) {
        return AddTextButton(*this, key, text, {}, 0.0f, Bind(this, onClick));
    };
    m_buttonRetry = button("retry", "リトライ", &ConnectErrorDialog::OnClickButtonRetry);
    m_buttonQuit = button("quit", "終了", &ConnectErrorDialog::OnClickButtonQuit);
    m_buttonSupport = button("support", "お問い合わせ", &ConnectErrorDialog::OnClickButtonSupport);
    m_buttonClearCache = button("res_re_dl", "キャッシュ\nクリア", &ConnectErrorDialog::OnClickButtonResReDl);
    m_buttonClearCache->SetSize(225, 80);
    // The buttons were made without a position; this places them, and it needs all four to exist.
    SetObjPos();
    SetDepth(0);
}

void ConnectErrorDialog::SetActionType(ActionType type) {
    m_actionType = type;
    SetObjPos();
}

void ConnectErrorDialog::SetObjPos() {
    const LayoutRow& layout = LAYOUTS[static_cast<int32_t>(m_actionType)];
    m_labelMsg->SetParam(CommonLabel::ParamType::POS, layout.message);
    Put(*m_buttonRetry, layout.retry);
    Put(*m_buttonQuit, layout.quit);
    Put(*m_buttonSupport, layout.support);
    Put(*m_buttonClearCache, layout.clearCache);
}

void ConnectErrorDialog::OnClickButtonQuit() {
    if (m_onQuit) {
        m_onQuit();
    } else {
        QuitApplication();
    }
}

void ConnectErrorDialog::OnClickButtonSupport() { OpenSupportMail(); }

}  // namespace game
