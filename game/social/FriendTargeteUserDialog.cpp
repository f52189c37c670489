/*
 * Shows another player's card and offers the buttons that fit the relation to him. SetViewData()
 * keeps the player, fills in the profile and lets ShowButtons() choose captions and places. A
 * click changes nothing here: it calls one of the owner's actions, and the new state appears once
 * the owner calls SetViewData() again. Init() must come before that, since it makes the buttons
 * and the record window.
 */
#include "game/social/FriendTargeteUserDialog.h"
#include "game/core/ConstantsType.h"

namespace game {
namespace {

using FriendState = ConstantsType::FriendState;

constexpr Vec3 BUTTON_FRIEND_BLOCK{272.0f, 254.0f};
constexpr Vec3 BUTTON_FRIEND_CANCEL{224.0f, 345.0f};
constexpr Vec3 BUTTON_COLOSE{0.0f, -240.0f};
constexpr Vec3 BUTTON_FRIEND_APPROVAL{210.0f, -280.0f};
constexpr Vec3 BUTTON_FRIEND_HOLD{0.0f, -280.0f};
constexpr Vec3 BUTTON_FRIEND_DELETE{-210.0f, -280.0f};

// Without a caption there is no button.
void SetButton(CommonButtonBase& button, std::string_view caption, Vec3 pos) {
    button.gameObject().SetActive(!caption.empty());
    button.SetTextParam(CommonLabel::ParamType::TEXT, caption);
    button.transform().SetLocalPosition(pos);
}

}  // namespace

void FriendTargeteUserDialog::Init(bool) {
    ProfileCardDialog::Init(true);
    CreateTwoName();
    // Takes a function instead of a fixed type, so that the request is chosen at the click. The
    // block button needs this, as its meaning turns with the player shown.
    auto ask = [this](auto type) { return Bind(this, [this, type] { m_onAction(type()); }); };
    m_buttonApply = AddCardButton<CommonButton3::Ver2>("ButtonApply", BUTTON_FRIEND_CANCEL,
                                                       ask([] { return ConnectType::FRIEND_APPLY; }));
    m_buttonCancel = AddCardButton<ButtonWarning>("ButtonCancel", BUTTON_FRIEND_CANCEL,
                                                  Bind(this, &FriendTargeteUserDialog::OnClickCancel));
    m_buttonBlock = AddCardButton<ButtonWarning>(
        "ButtonBlock", BUTTON_FRIEND_BLOCK,
        ask([this] { return m_viewData->IsBlocking() ? ConnectType::BLOCK_REMOVE : ConnectType::BLOCK; }));
    m_buttonHold = AddCardButton<CommonButton3::Ver2>("ButtonHold", BUTTON_FRIEND_HOLD,
                                                      Bind(this, [this] { m_onHold(); }));
    m_buttonClose =
        AddCardButton<CommonButton3::Ver2>("ButtonClose", BUTTON_COLOSE, Bind(this, [this] { m_onClose(); }));
    m_windowFriendRecord = CreateRecordWindow();
    SetDepth(0);
}

void FriendTargeteUserDialog::SetViewData(std::shared_ptr<ViewFriendData> viewData) {
    // A null player becomes an empty one, so the code below and the click handlers can read
    // m_viewData without a check.
    m_viewData = viewData ? std::move(viewData) : std::make_shared<ViewFriendData>();
    const ViewFriendData& user = *m_viewData;
    SetTwoName(user.m_twoNameLeft, user.m_twoNameRight);
    SetProfile(user.m_id, FriendCodeText(user.m_friendCode), user.m_name, user.m_areaId);
    ShowButtons();
    // A friend who is blocked keeps the state SUCCESS, but his record is hidden like a stranger's.
    const bool isFriend = user.m_friendStatus == FriendState::SUCCESS && !user.IsBlocking();
    m_windowFriendRecord->gameObject().SetActive(isFriend);
    if (isFriend) m_windowFriendRecord->SetData(UserRecordFriendData::instance().GetData(user.m_id).get());
    ShowFace(user.m_id);
}

void FriendTargeteUserDialog::ShowButtons() {
    // A block outranks a waiting request. For a blocked player both captions stay empty, which
    // leaves only the button that lifts the block and the one that closes the card.
    const bool blocked = m_viewData->IsBlocking(), waits = m_viewData->IsWaiting() && !blocked;
    const FriendState state = m_viewData->m_friendStatus;
    std::string_view apply, cancel;
    if (waits) {
        // Approval uses the apply button and so sends FRIEND_APPLY, which makes friends of two
        // players when the other one has asked first.
        apply = "承認", cancel = "削除";
    } else if (blocked) {
    } else if (state == FriendState::APPLY) {
        cancel = "申請取消";
    } else if (state == FriendState::SUCCESS) {
        cancel = "フレンド解除";
    } else {
        apply = "申請";
    }
    // While a request waits, approve, hold and delete stand in one row at the bottom, at 210, 0
    // and -210. Otherwise apply and cancel share one place at the upper right, which works because
    // never more than one of them has a caption.
    SetButton(*m_buttonApply, apply, waits ? BUTTON_FRIEND_APPROVAL : BUTTON_FRIEND_CANCEL);
    SetButton(*m_buttonCancel, cancel, waits ? BUTTON_FRIEND_DELETE : BUTTON_FRIEND_CANCEL);
    SetButton(*m_buttonBlock, waits ? "" : blocked ? "ブロック解除" : "ブロック", BUTTON_FRIEND_BLOCK);
    SetButton(*m_buttonHold, waits ? "保留" : "", BUTTON_FRIEND_HOLD);
    // Close lies just 40 above the place of hold, so the two are never shown together.
    SetButton(*m_buttonClose, waits ? "" : "閉じる", BUTTON_COLOSE);
    m_buttonCancel->m_isNormal = !waits;
    m_buttonCancel->SetColor(false);
}

void FriendTargeteUserDialog::OnClickCancel() {
    // Turning down a waiting request goes to the owner as an action of its own, not as a request
    // type. A blocked player needs no test, since this button is hidden for him.
    if (m_viewData->IsWaiting()) return m_onDelete();
    // Outside of waiting, the button is visible only for APPLY and SUCCESS, so whatever isn't
    // APPLY is a friendship to be ended.
    m_onAction(m_viewData->m_friendStatus == FriendState::APPLY ? ConnectType::FRIEND_CANCEL
                                                                : ConnectType::FRIEND_REMOVE);
}

Order FriendTargeteUserDialog::SetDepth(Order depth) {
    return ProfileCardDialog::SetDepth(SetDepths(depth, m_windowFriendRecord));
}

}  // namespace game
