/*
 * Runs the profile page: it shows the list, opens the dialogs for name, title and answers, and
 * saves the results. Title and answers go into the local record at once and to the server when the
 * page is left; a name is sent as soon as it is confirmed. m_prevUserData holds what the server is
 * known to have, so comparing it with the record tells what still has to be sent, and what to
 * restore after a failure. Input is switched off during a step and on again at its end.
 */
#include "game/user/profile/ProfileMode.h"

#include "engine/base/Text.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Constants.h"
#include "game/core/ViewArea.h"
#include "game/record/UserSaveData.h"
#include "game/scene/MenuCommonBackButton.h"
#include "game/ui/SlideList.h"
#include "game/user/profile/ProfileAnswers.h"
#include "game/user/profile/ProfileEditQuestionDialog.h"
#include "game/user/profile/ProfileEditTwoNameDialog.h"
#include "game/user/profile/ProfileMonitor.h"

namespace game {
namespace {

using Anime = BaseCommonDialog::ViewAnimeType;
using ButtonType = ProfileEditUserNameDialog::ButtonType;
using ConnectType = SceneDialogs::ConnectType;
using Side = ServerTwoNameMstData::Data::Type;
using ResponseCode = SceneDialogs::ResponseCode;
using UserData = UserDataManager::UserData;

constexpr float DIALOG_TIME = 0.3f;
constexpr float NOTICE_ALPHA = 0.5f;
constexpr Vec2 MSG_SIZE{600.0f, 300.0f};
constexpr int32_t LIST_HEIGHT = 1000;

// Title and answers are copied apart, because they are sent apart and one may succeed without the
// other.
void CopyTitle(const UserData& from, UserData& to) {
    to.m_twoNameLeft = from.m_twoNameLeft;
    to.m_twoNameRight = from.m_twoNameRight;
}
void CopyAnswers(const UserData& from, UserData& to) {
    for (const ProfileAnswer& answer : PROFILE_ANSWERS) to.*answer.id = from.*answer.id;
}

// In place of a word that is gone: one that everybody has.
int32_t KnownWord(Side side, int32_t id) {
    // GetData may give another word than the one asked for, and then that word's id is sent; with
    // no word at all the id goes out unchanged.
    const auto word = ServerTwoNameMstData::instance().GetData(side, id);
    return word ? word->m_id : id;
}

std::string Trim(std::string_view text) {
    // The last one is the full-width space, three bytes in UTF-8, which is why a cut takes the
    // entry's size and not one byte.
    constexpr std::string_view SPACES[] = {" ", "\t", "\r", "\n", "　"};
    auto cut = [&] {
        for (std::string_view space : SPACES) {
            if (text.starts_with(space)) return text.remove_prefix(space.size()), true;
            if (text.ends_with(space)) return text.remove_suffix(space.size()), true;
        }
        return false;
    };
    // One space goes per pass, so mixed runs at both ends disappear; text of nothing but spaces
    // ends empty, which CheckName reports.
    while (cut()) {
    }
    return std::string(text);
}

}  // namespace

// --- Building ---

void ProfileMode::Init(ProfileHost host) {
    m_host = std::move(host);
    // The starting point for the comparison; SendProfileData2Server and ConnectChangeName bring it
    // up to date.
    m_prevUserData = UserSaveData::instance().GetUserData();
    const int32_t addHeight = ViewArea::AddedHeight(0.0f) - m_host.bunnerHeight;
    const auto onBack = Bind(this, [this] { StartRoutine(_OnHideProfile()); });
    const auto onName = Bind(this, &ProfileMode::OnChangeName);
    const auto onTitle = Bind(this, &ProfileMode::OnChangeTwoName);
    const auto onAnswer = Bind(this, &ProfileMode::OnChangeAnswer);
    // With a panelList the list is put into the host's panel and uses the host's back button;
    // otherwise the page makes its own monitor, and a collider as large as the view.
    if (m_host.panelList) {
        m_viewer = BaseScrollOnlyViewer::CreateObject<ProfileEditScrollViewer>(
            &m_host.panelList->gameObject(), false);
        m_viewer->Init(-1, onName, onTitle, onAnswer, LIST_HEIGHT, addHeight);
        m_buttonBack = m_host.buttonBack;
    } else {
        panelScreen = gameObject().AddComponent<UIPanel>();
        widgetScreen = Util::CreateObject<Widget>(&gameObject(), "ScreenCollider", false);
        widgetScreen->gameObject().AddComponent<HitBox>()->SetSize(
            {static_cast<float>(ViewArea::ViewWidth()), static_cast<float>(ViewArea::ViewHeight())});
        m_monitor = Util::CreateObject<ProfileMonitor>(&gameObject(), "Monitor", false);
        m_monitor->Init(onBack, onName, onTitle, onAnswer);
        m_viewer = m_monitor->ScrollView();
        m_buttonBack = m_monitor->ButtonBack();
    }

    GameObject* parent = &m_host.dialogs->gameObject();
    const Order order = parent->GetComponent<UIPanel>()->Depth() + 1;
    m_dialogUserName = Util::CreateObject<ProfileEditUserNameDialog>(parent, "DialogChangeUserName", false);
    m_dialogUserName->Init(Bind(this, [this] {
        m_host.dialogs->Dim(0.0f, 0.1f);
        StartRoutine(HideEditName());
    }));
    m_dialogTwoName = Util::CreateObject<ProfileEditTwoNameDialog>(parent, "DialogChangeTwoName", false);
    m_dialogTwoName->Init(order, Bind(this, &ProfileMode::OnTwoNameDecided),
                          Bind(this, [this] { StartRoutine(HideEditTwoName(true)); }), addHeight);
    m_dialogTwoName->SetPos({0, static_cast<float>(m_host.bunnerHeight) * -0.5f});
    m_dialogQuestion = Util::CreateObject<ProfileEditQuestionDialog>(parent, "DialogChangeQuestion", false);
    m_dialogQuestion->Init(order, Bind(this, &ProfileMode::OnAnswerDecided), Bind(this, [this] {
                               m_host.dialogs->Dim(0.0f, 0.1f);
                               StartRoutine(HideEditQuestion());
                           }));
}

Order ProfileMode::SetDepth(Order depth) {
    return m_monitor ? SetDepths(depth, widgetScreen, m_monitor) : m_viewer->SetDepth(depth);
}
Order ProfileMode::SetDepthDialog(Order depth) {
    return SetDepths(depth, m_dialogUserName, m_dialogTwoName, m_dialogQuestion);
}
Order ProfileMode::SetMonitorSortingOrder(Order order) {
    if (!m_monitor) {
        m_viewer->SetScrollPanelDepth(order);
        return m_viewer->SetSortingOrder(order);
    }
    panelScreen->SetOrder(order);
    return m_monitor->SetSortingOrder(order + 1);
}
Order ProfileMode::SetSortingOrder(Order order) {
    // The inner call runs first: the title's lists take the first orders, and the question dialog
    // starts at the next free one.
    return m_dialogQuestion->SetSortingOrder(m_dialogTwoName->SetSortingOrder(order));
}

// --- Coming and going ---

void ProfileMode::OnShowProfile(Action<> onClose) {
    m_onClose = std::move(onClose);
    m_viewer->UpdateData();
    SetHitEnable(true);
    // A field left open for typing last time is closed again.
    SetNameInputEnable(false);
    if (m_monitor) {
        StartRoutine(m_monitor->Show(DIALOG_TIME));
    } else {
        // The button belongs to the host, so its action is set anew at each opening.
        m_buttonBack->SetClickAction(Bind(this, [this] { StartRoutine(_OnHideProfile()); }));
        m_buttonBack->SetClickActionEnable(true);
        StartRoutine(ShowList(false));
    }
}

void ProfileMode::SetHitEnable(bool enabled) {
    // Its collider covers the view while the page is open; switched off, it lets touches reach
    // what lies behind.
    if (widgetScreen) widgetScreen->gameObject().SetActive(enabled);
    m_viewer->SetHitEnable(enabled);
}

void ProfileMode::SetListEnable(bool enabled) {
    m_viewer->SetHitEnable(enabled);
    m_buttonBack->SetClickActionEnable(enabled);
}

void ProfileMode::SetNameInputEnable(bool enabled) { m_viewer->NameRow()->SetHitEnabledInput(enabled); }

Routine ProfileMode::_OnHideProfile() {
    m_viewer->SetHitEnable(false);  // what lies behind stays out of reach until the page has gone
    m_buttonBack->Hide(ViewArea::ViewWidth(), true);
    // Waits for the replies before the page goes, so that a failure can still correct the rows.
    co_await SendProfileData2Server();
    co_await (m_monitor ? m_monitor->Hide(0.1f) : SlideOut(m_viewer, true));
    SetHitEnable(false);
    // Set by UndoUnsent on a failure; the page reports itself closed after that message is done.
    co_await m_error;
    // Emptied before the call, so that the action runs once and may open the page again with a new
    // one.
    std::exchange(m_onClose, {})();
}

Routine ProfileMode::SendProfileData2Server() {
    // The replies bring the server's own values into the record, older ones among them.
    const std::shared_ptr<UserData> now = UserSaveData::instance().GetUserData();
    // Title and answers are separate requests, and each goes out if it differs from
    // m_prevUserData.
    if (!m_prevUserData->EqualTwoName(*now)) {
        co_await m_host.dialogs->Send(ConnectType::CHANGE_TWO_NAME,
                                      {{"param1", KnownWord(Side::LEFT, now->m_twoNameLeft)},
                                       {"param2", KnownWord(Side::RIGHT, now->m_twoNameRight)}});
        if (m_host.dialogs->HasFailed()) co_return UndoUnsent();
        // Marks the title as sent. Should the answers fail next, UndoUnsent takes back the answers
        // and keeps the title.
        CopyTitle(*now, *m_prevUserData);
    }
    if (!m_prevUserData->EqualProfile(*now)) {
        co_await m_host.dialogs->Send(ConnectType::CHANGE_PROFILE, ProfileForm(*now));
        if (m_host.dialogs->HasFailed()) co_return UndoUnsent();
        CopyAnswers(*now, *m_prevUserData);
    }
    UserSaveData::instance().SetUserData(now->GetCopy());
}

void ProfileMode::UndoUnsent() {
    auto user = UserSaveData::instance().GetUserData();
    // Back to the last accepted title and answers; the other fields keep what the record has now.
    CopyTitle(*m_prevUserData, *user);
    CopyAnswers(*m_prevUserData, *user);
    UserSaveData::instance().SetUserData(user);
    m_viewer->UpdateData();
    // Started but not awaited here: the page goes on closing meanwhile, and _OnHideProfile waits
    // for the message at the end.
    m_error = StartRoutine(m_host.dialogs->Tell("エラーが発生しました。", MSG_SIZE));
}

// --- Name ---

void ProfileMode::OnChangeName() {
    // First of the steps of a name change: the warning, typing, CheckName, the question, then
    // ConnectChangeName. The list stays off until one of them gives it back.
    SetListEnable(false);
    StartRoutine(ShowChangeNameConfirmPrev());
}

Routine ProfileMode::ShowChangeNameConfirmPrev() {
    m_dialogUserName->SetDialog(NameType::CONFIRM_PREV, "");
    // The same button later confirms the new name, so its action is set at each use.
    m_dialogUserName->SetClickActionButton(ButtonType::OK, Bind(this, &ProfileMode::OnNameWarningRead));
    m_dialogUserName->Show(DIALOG_TIME, Anime::LEFT_IN_OUT_EASE_BACK);
    m_host.dialogs->Dim(NOTICE_ALPHA, 0.1f);
    co_return;
}

void ProfileMode::OnNameWarningRead() {
    m_dialogUserName->Hide(DIALOG_TIME, Anime::RIGHT_IN_OUT_EASE_BACK);
    m_host.dialogs->Dim(0.0f, DIALOG_TIME);
    SetNameInputEnable(true);
    CommonInputObject2* input = m_viewer->NameRow()->Input();
    input->SetOnInputFinish(Bind(this, &ProfileMode::CheckName));
    if (Keyboard::instance().Driver().HasScreenKeyboard()) {
        input->SetOnShowKeyboard(Bind(this, [this] { m_host.dialogs->Dim(); }));
        input->ShowKeyBoard();
    } else {
        // Before the selection, because the viewer answers that by switching off the other rows;
        // done afterwards, this would bring them back.
        SetListEnable(true);
        TouchSystem::instance().Select(&input->gameObject());  // typed in place
    }
}

void ProfileMode::CheckName() {
    CommonInputObject2* input = m_viewer->NameRow()->Input();
    const std::string name = Trim(input->InputText());
    input->SetTextParam(CommonLabel::ParamType::TEXT, name);
    // The tests run from empty over too long to unchanged, and the first that fits decides. Length
    // counts UTF-16 units, so a character beyond the basic plane counts as two.
    NameType type = NameType::CONFIRM_CHANGED;
    if (name.empty()) {
        type = NameType::PLEASE_ENTER;
    } else if (Utf16Length(name) > Constants::USER_NAME_SIZE_MAX) {
        type = NameType::OVER_CHAR;
    } else if (name == UserSaveData::instance()._m_name()) {
        type = NameType::SAME_NAME;
    }
    SetListEnable(false);
    // Has to come before SetDialog, which removes it again when the new name is to be confirmed
    // and leaves it for the three notices.
    m_dialogUserName->SetClickAction(Bind(this, [this] {
        m_host.dialogs->Dim(0.0f, 0.1f);
        StartRoutine(HideEditName());
    }));
    m_dialogUserName->SetDialog(type, name);
    m_dialogUserName->SetClickActionButton(ButtonType::OK, Bind(this, [this] {
                                               // Keeps a second tap from sending the name twice.
                                               m_dialogUserName->SetClickActionEnableAll(false);
                                               StartRoutine(ConnectChangeName(m_dialogUserName->m_userName));
                                           }));
    m_dialogUserName->Show(DIALOG_TIME, Anime::LEFT_IN_OUT_EASE_BACK);
    m_host.dialogs->Dim();
}

Routine ProfileMode::HideEditName() {
    m_dialogUserName->Hide(DIALOG_TIME, Anime::RIGHT_IN_OUT_EASE_BACK);
    co_await Seconds(DIALOG_TIME);
    m_viewer->NameRow()->UpdateData();
    SetListEnable(true);
}

// Takes the name by value, since the routine is suspended while the caller's string may change or
// go.
Routine ProfileMode::ConnectChangeName(std::string newName) {
    SetNameInputEnable(false);
    // The reply brings the server's title and answers along, over those picked here and not sent yet.
    const std::shared_ptr<UserData> picked = UserSaveData::instance().GetUserData();
    co_await m_host.dialogs->Send(ConnectType::CHANGE_NAME, {{"name", newName}});
    UserSaveData& saved = UserSaveData::instance();
    auto user = saved.GetUserData();
    CopyTitle(*picked, *user);
    CopyAnswers(*picked, *user);
    saved.SetUserData(user);
    m_dialogUserName->Hide(0.2f, Anime::RIGHT_IN_OUT_EASE_EXPO);

    // The first reply may have been lost: then the name is there, and the day's change used up.
    const ResponseCode code = m_host.dialogs->Code();
    const bool isDone = !m_host.dialogs->HasFailed() ||
                        (code == ResponseCode::ERROR_OVER_CHANGE_NAME && saved._m_name() == newName);
    std::string text = "変更しました";
    if (isDone) {
        // Takes over the name alone. Picked title and answers still differ from m_prevUserData and
        // are sent when the page is left.
        m_prevUserData->_m_name = user->_m_name;
        m_prevUserData->m_nameState = user->m_nameState;
        m_prevUserData->m_nameVer = user->m_nameVer;
        saved.m_nameNgCheckVer = saved.m_nameVer();
        saved.m_showNgNameNotification = true;  // should this one be refused, too
    } else if (code == ResponseCode::ERROR_OVER_CHANGE_NAME) {
        text = "1日の変更制限回数を超えました\n日付が変わるまでお待ち下さい";
    } else if (code == ResponseCode::ERROR_NAME_NG) {
        text = "禁止文字が含まれています";
    } else {
        text = "エラーが発生しました";
    }
    // Shows the new name, or after a refusal the saved one again.
    m_viewer->UpdateData();
    co_await Seconds(0.2f);
    co_await m_host.dialogs->Tell(text, MSG_SIZE);
    m_host.dialogs->Dim(0.0f);
    SetListEnable(true);
}

// --- Title ---

void ProfileMode::OnChangeTwoName() {
    SetListEnable(false);
    SetNameInputEnable(false);
    StartRoutine(ShowEditTwoName());
}

Routine ProfileMode::ShowEditTwoName() {
    const int32_t width = ViewArea::ViewWidth();
    // The list leaves before the dialog enters, and each has its own back button: this one goes,
    // the dialog's comes when the dialog is in place.
    m_buttonBack->Hide(width);
    co_await SlideOut(m_viewer, false, 0.2f);
    m_dialogTwoName->Show(0.15f, Anime::RIGHT_IN_OUT_EASE_EXPO);
    co_await Seconds(0.15f);
    m_dialogTwoName->BackButton()->Show(width, DIALOG_TIME, 0.0f);
}

Routine ProfileMode::ShowList(bool reverse) {
    m_viewer->gameObject().SetActive(true);
    m_viewer->UpdateData();
    if (!m_viewer->m_flgResetPosition) m_viewer->ResetPositionWithScroll();
    co_await SlideIn(m_viewer, reverse);
    m_buttonBack->Show(ViewArea::ViewWidth(), DIALOG_TIME, 0.0f);
}

void ProfileMode::OnTwoNameDecided(int32_t left, int32_t right) {
    auto user = UserSaveData::instance().GetUserData();
    user->m_twoNameLeft = left;
    user->m_twoNameRight = right;
    // The record alone changes here; the server hears of it in SendProfileData2Server.
    UserSaveData::instance().SetUserData(user);
    StartRoutine(HideEditTwoName(false));
}

Routine ProfileMode::HideEditTwoName(bool reverse) {
    m_dialogTwoName->Hide(0.15f, Anime::RIGHT_IN_OUT_EASE_EXPO);
    co_await Seconds(0.15f);
    m_dialogTwoName->BackButton()->Hide(ViewArea::ViewWidth());
    co_await ShowList(reverse);
    SetListEnable(true);
}

// --- Answers ---

void ProfileMode::OnChangeAnswer(QuestionId question) {
    SetListEnable(false);
    // Before Show, since it picks the question and places the buttons to suit its list.
    m_dialogQuestion->SetQuestionId(question);
    m_dialogQuestion->Show(DIALOG_TIME, Anime::LEFT_IN_OUT_EASE_BACK);
    m_host.dialogs->Dim();
}

void ProfileMode::OnAnswerDecided() {
    auto user = UserSaveData::instance().GetUserData();
    // The dialog gives a place in the list; SetProfileAnswer turns it into the id that the record
    // keeps.
    SetProfileAnswer(*user, m_dialogQuestion->GetSelectQuestionId(),
                     m_dialogQuestion->GetSelectQuestionIndex());
    UserSaveData::instance().SetUserData(user);
    m_viewer->UpdateData();
    m_host.dialogs->Dim(0.0f, 0.1f);
    StartRoutine(HideEditQuestion());
}

Routine ProfileMode::HideEditQuestion() {
    m_dialogQuestion->Hide(0.1f, Anime::RIGHT_IN_OUT_EASE_BACK);
    // Longer than the 0.1 of the hiding, so the list takes taps again a moment after the dialog is
    // gone.
    co_await Seconds(0.4f);
    SetListEnable(true);
}

}  // namespace game
