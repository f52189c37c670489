/*
 * Builds the panels, dialogs and tap cover of the first scene, then works through the server
 * requests one after another in a routine. Each request leaves its outcome in m_dialogs, where it
 * is read right after the wait, so two of them must not overlap. What the answers change in the
 * save data decides the later steps: which reports are sent, whether the picture is fetched anew
 * and to which scene the boot leads.
 */
#include "game/boot/BootController.h"

#include "engine/net/Realtime.h"
#include "engine/widget/UIPanel.h"
#include "game/ads/AdManagerZuzubell.h"
#include "game/boot/BootDownloadBar.h"
#include "game/boot/BootTitle.h"
#include "game/core/Constants.h"
#include "game/core/ConstantsSceneName.h"
#include "game/core/ConstantsType.h"
#include "game/core/DebugSaveData.h"
#include "game/core/PluginUtility.h"
#include "game/core/Util.h"
#include "game/net/BugReporter.h"
#include "game/net/ConnectBinaryObject.h"
#include "game/net/DailyResultForm.h"
#include "game/net/MatchReportSaveData.h"
#include "game/net/ResumeConnector.h"
#include "game/net/dialogs/ConnectErrorDialog.h"
#include "game/options/InheritDialogs.h"
#include "game/record/AvatarSaveData.h"
#include "game/record/BattlePlayerSaveData.h"
#include "game/record/ReturnSaveData.h"
#include "game/record/ServerUserCheckZodadoData.h"
#include "game/record/UserCharangeInfoSaveData.h"
#include "game/record/UserRecordCommonData.h"
#include "game/record/UserSaveData.h"
#include "game/sound/SoundManager.h"
#include "game/ui/CommonButton2.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"
#include "game/ui/DialogParts.h"
#include "game/ui/TouchRipple.h"
#include "game/ui/UIScreenTapObject.h"
#include "game/user/create/CreateUserController.h"

namespace game {
namespace {

constexpr int32_t TITLE_LINE_NUM = 30;
constexpr Color SP_BG_COLOR{0.0f, 0.6901961f, 0.9411765f, 0.0f};

// Halves as an integer first, so 101 gives 50.0 and positions stay on whole units.
float Half(int32_t size) { return static_cast<float>(size / 2); }

CommonSprite* AddPlate(UIPanel& panel, int32_t width, int32_t height, Color color) {
    CommonSprite* plate = CommonSprite::CreatePlate(panel.gameObject(), "UI", "common_solid", width, height);
    plate->SetColor(color);
    return plate;
}

// Developers go straight from here to a game.
bool IsGameWished() { return DEVELOPMENT && !Phone::Current().Setting("game").empty(); }

}  // namespace

// --- Building ---

void BootController::OnAwake() {
    ResumeConnector::instance()->SetConnectingFlg(false);
    m_spFade->SetColor({1.0f, 1.0f, 1.0f, 0.0f});
    m_spOrvane->SetAlpha(0.0f);
    m_spOrvane->SetDepth(0);
    m_connectorIcon = ConnectBinaryObject::CreateObject();

    UIPanel& panel = *GetUIPanel();
    UIPanel& panelSystem = *CreateUIPanel(Constants::PANEL_NAME_SYSTEM);
    panelSystem.SetOrder(Constants::PANEL_DEPTH_SYSTEM);
    m_dialogs = SceneDialogs::Create(panelSystem);
    m_dialogs->m_veil = 0.0f;  // here they stand in a clear sky

    // On the upper panel, since it may have to cover the title.
    m_dialogError =
        Util::CreateObject<ConnectErrorDialog>(&panelSystem.gameObject(), "Dialog ConnectError", false);
    m_dialogError->Init();
    m_dialogError->SetActionType(ConnectErrorDialog::ActionType::QUIT);
    // From here on each part takes the first free order and gives back the next, so the order of
    // building is the order of drawing. A part put in between moves all later ones up.
    Order depth = m_dialogError->SetDepth(1);

    // One unit wider than the screen on each side, so that rounding leaves no gap at the edge.
    m_spBg = AddPlate(panel, width() + 2, height() + 2, SP_BG_COLOR);
    depth = m_spBg->SetDepth(depth);

    // Title and bar have panels of their own, one and two steps above this one.
    const auto panelDepth = static_cast<int32_t>(panel.Depth());
    m_title = Util::CreateObject<BootTitle>(&panel.gameObject(), "BootTitle", false);
    m_title->Init(panelDepth + 1, TITLE_LINE_NUM);
    m_title->SetSortingOrder(panel.SortingOrder() + 1);
    depth = m_title->SetDepth(depth);

    m_downloadBar = Util::CreateObject<BootDownloadBar>(&panel.gameObject(), "BootDownloadBar", false);
    m_downloadBar->Init(panelDepth + 2);
    // Counted from the middle of the screen: a height of 1136 gives -(568 - 100) = -468, which is
    // 100 above the lower edge.
    m_downloadBar->transform().SetLocalPosition({0.0f, -(Half(height()) - 100.0f)});
    depth = m_downloadBar->SetDepth(depth);

    depth = InitDialogs(panelSystem, depth);

    m_objScreenTap = UIScreenTapObject::CreateObject(&panel.gameObject(), false);
    m_objScreenTap->gameObject().SetName("UIScreenTapObject");
    m_objScreenTap->Init({}, COVER_SIZE, COVER_SIZE);
    depth = m_objScreenTap->SetDepth(depth);

    m_labelAppInfo = CommonLabel::Create(panelSystem.gameObject(),
                                         CommonLabel::Look{32, width(), 175}
                                             .Outlined(WHITE, 2)
                                             .In(CommonLabel::FontType::MONOSPACED)
                                             .Pinned(Pivot::LEFT)
                                             .At({-(Half(width()) - 40.0f), -(Half(height()) - 50.0f)}));
    m_labelAppInfo->SetDepth(depth);

    TouchRipple::instance()->active =
        DebugSaveData::instance().GetBoolFlg(DebugSaveData::SaveType::TAP_EFFECT, true);
    // Started last, because the routine uses the dialogs, the icon connector and the title built
    // above.
    StartRoutine(ShowOrvane());
}

Order BootController::InitDialogs(UIPanel& panel, Order depth) {
    auto addDialog = [&](std::string name) {
        auto* dialog = Util::CreateObject<CommonDialog2>(&panel.gameObject(), std::move(name), false);
        dialog->Init(true);
        return dialog;
    };
    m_dialogReturn = addDialog("Dialog Return");
    m_dialogReturn->SetMessage("切断データがあるため\n再接続を行います。");
    m_dialogReturn->AddTextButton("confirm", "再接続", {0, -160}, CommonDialog2::TILT_MIDDLE,
                                  Bind(this, &BootController::ReturnToMatch));
    depth = m_dialogReturn->SetDepth(depth);

    m_dialogDl = addDialog("Dialog DL");
    m_dialogDl->SetSize(700, 460);
    m_dialogDl->AddTextButton("start", "開　始", {160, -175}, CommonDialog2::TILT_RIGHT,
                              Bind(this, [this] { StartRoutine(DownLoadAssetBundles()); }));
    m_dialogDl->AddTextButton("quit", "アプリ終了", {-150, -195}, CommonDialog2::TILT_LEFT,
                              Bind([] { QuitApplication(); }));
    depth = m_dialogDl->SetDepth(depth);

    return InitInheritDialogs(panel, depth);
}

// --- Logo and server ---

Routine BootController::ShowOrvane() {
    UserSaveData& user = UserSaveData::instance();
    m_spOrvane->Fade(1.0f, 1.0f);
    if (!IsGameWished()) co_await Seconds(1.5f);
    // The text waits out its delay first. If the server is done within those 2 s, the routine is
    // stopped before it shows anything.
    m_showLoading = StartRoutine(ShowLoadingObject(LOADING_OBJECT_DELAY_TIME));

    co_await FindUser();
    if (user.m_id() != -1 && m_dialogs->Code() == ResponseCode::ERROR_NONE_MY_USER) {
        user.Clear();  // the number is from another server; this one knows the phone, or makes a new user
        co_await FindUser();
    }
    // A server that knows no user is no failure here: the boot goes on with id -1, and EndBoot
    // offers a user after the title. Any other error ends it.
    if (m_dialogs->HasFailed() && m_dialogs->Code() != ResponseCode::ERROR_NONE_MY_USER) {
        ShowFatalError();
        co_return;
    }
    if (m_isRestored) {
        // Must come before the picture is loaded, since it clears the avatar data. The -1 tells
        // the server that this phone has no picture yet.
        KeepRestoredUser();
        co_await LoadIcon(-1);
        if (m_connectorIcon->errorFlg) co_return;
    }

    Realtime::instance().protocolName = "Udp";
    Realtime::instance().fixedRegion = "JP";

    // Without a user there is nobody to whom results, records or a picture could belong.
    if (user.m_id() != -1) {
        co_await SendDailyResults();
        co_await SendMatchReports();
        co_await SendRecords();
        if (!BugReporter::instance().logBuffer.empty()) {
            co_await SendErrorLog(BugReporter::instance().logBuffer);
            // Cleared whether or not the log arrived, so the same text isn't sent again at the
            // next boot.
            BugReporter::instance().ClearBugReport();
        }
        // Where the picture was lost, the server must not think that this phone has it.
        const bool hasIcon = user.m_iconExist && AvatarSaveData::instance().ExistAvatarTex();
        co_await LoadIcon(hasIcon ? user.m_iconVer : -1);
        if (m_connectorIcon->errorFlg) co_return;
    }

    const Ref<AdManagerZuzubell> ads = &AdManagerZuzubell::instance();
    // Both run as routines of the ads object, not of this scene. Only Init is waited for; the
    // interstitial is made ready while the boot goes on.
    co_await ads->StartRoutine(ads->Init());
    ads->StartRoutine(ads->ReadyInterstitial(AdManagerZuzubell::INTERSTITIAL_READY_WAIT_MAX));
    // Stopped before the text is emptied; a routine still in its delay would put the text up again
    // later.
    m_showLoading.Stop();
    m_dialogs->SetLoading("");
    ResumeConnector::instance()->UpdateConnectTime();

    m_spOrvane->Fade(0.0f, 2.0f);
    // As long as the fade above, so the logo is gone before the next step.
    if (!IsGameWished()) co_await Seconds(2.0f);
    CheckDownLoadAssetBundle();
}

// Sends one or two requests. Without an id it first tries RESTORE, and an id that appears through
// it sets m_isRestored; BOOT follows in either case, with two more fields for a restored user. The
// caller therefore reads the result code of BOOT, not of RESTORE. The flag is reset first, because
// ShowOrvane may call this twice.
Routine BootController::FindUser() {
    m_isRestored = false;
    if (UserSaveData::instance().m_id() == -1) {
        co_await Connect(ConnectType::RESTORE, {}, true);
        m_isRestored = UserSaveData::instance().m_id() != -1;
    }
    ConnectForm fields;
    if (m_isRestored) fields = {{"svflg", "1"}, {"dailyflg", "1"}};
    co_await Connect(ConnectType::BOOT, std::move(fields), true);
}

Routine BootController::ShowLoadingObject(float delay) {
    co_await Seconds(delay);
    m_dialogs->SetLoading(LoadingObject2::TEXT_LOADING);
}

// The connector holds on to its error dialog, so it is set anew for each request; null lets a
// request fail without a word. This is a plain function that passes on the routine of Send, so the
// dialog is already set when the caller begins to wait.
Routine BootController::Connect(ConnectType type, ConnectForm fields, bool withDialog) {
    m_dialogs->m_connector->SetConnectErrorDialog(withDialog ? m_dialogConnectError.get() : nullptr);
    return m_dialogs->Send(type, std::move(fields), false);
}

// A failure ends the boot.
Routine BootController::LoadIcon(int32_t iconVersion) {
    m_connectorIcon->Init(ConnectBinaryObject::ConnectType::GET_ICON);
    m_connectorIcon->SetTypeFormData("targetid", UserSaveData::instance().m_id());
    m_connectorIcon->SetTypeFormData("iconver", iconVersion);
    m_connectorIcon->Connect(3);
    // The connector works on its own and reports through flags: isDone ends the wait, and errorFlg
    // stays readable for the caller, who must end his routine on it. The dialog is shown here
    // already.
    co_await Until([this] { return m_connectorIcon->isDone; });
    if (m_connectorIcon->errorFlg) ShowFatalError();
}

Routine BootController::SendDailyResults() {
    ServerUserCheckZodadoData& days = ServerUserCheckZodadoData::instance();
    const auto unsent = days.GetDontSendDataList();
    if (unsent.empty()) co_return;
    for (const auto& day : unsent) {
        co_await Connect(ConnectType::DAILY_RESULT, DailyResultForm(*day), false);
        // Only a day that got through is marked. With three days and a failure on the second, the
        // first and third are marked and the second stays for another boot.
        if (!m_dialogs->HasFailed()) days.UpdateSendConnectedFlg(day->m_dateTime, false);
    }
    // One save for the whole list, after the last request.
    days.Save();
}

Routine BootController::SendMatchReports() {
    MatchReportSaveData& reports = MatchReportSaveData::instance();
    for (const auto& [roomId, result] : MatchReportSaveData::Reports(reports.GetReports())) {
        co_await Connect(ConnectType::ROOM_END, {{"roomid", roomId}, {"result", result}}, false);
        // The code is handed over after a failure too, so the store can tell the outcomes apart.
        reports.Take(roomId, m_dialogs->Code());
    }
}

Routine BootController::SendRecords() {
    UserRecordCommonData& records = UserRecordCommonData::instance();
    if (!records.m_flgUpdate) co_return;
    co_await Connect(ConnectType::SAVE_RECORD_DATA,
                     {{ConnectWebRequestObject::CSK_SAVEDATA, records.GetSendJsonData().ToString()}}, false);
    // The update flag stays set, so the same records are sent at the next boot.
    if (m_dialogs->HasFailed()) co_return;
    records.m_flgUpdate = false;
    records.Save();
}

// Whatever comes of it.
Routine BootController::SendErrorLog(std::string text) {
    m_dialogs->m_connector->SetConnectErrorDialog(nullptr);
    co_await m_dialogs->m_connector->Send(ConnectType::ERROR_LOG, {{"error", std::move(text)}}, false, 0,
                                          3.0f);
}

// Writes down the user and the days that came from the server, and empties the stores for battle
// players and avatars, so that nothing of an earlier user is mixed in. The challenges are cleared
// before they are filled again, for the same reason.
void BootController::KeepRestoredUser() {
    UserSaveData::instance().Save();
    ServerUserCheckZodadoData::instance().Save();
    BattlePlayerSaveData::instance().Clear();
    AvatarSaveData::instance().Clear();
    UserCharangeInfoSaveData& challenges = UserCharangeInfoSaveData::instance();
    challenges.Clear();
    challenges.AddNewData(challenges.GetNewComplateChallengeIds(true));
    challenges.Save();
}

// Takes the loading text away, so that only the dialog stands there. It doesn't stop the routine
// that called it; that one has to return by itself.
void BootController::ShowFatalError() {
    m_showLoading.Stop();
    m_dialogs->SetLoading("");
    m_dialogError->Show();
}

// --- Title ---

Routine BootController::ShowTitle() {
    using Bgm = SoundManager::BgmType;
    SoundManager::instance().PlayIntroBgm(Bgm::TITLE_INTORO, Bgm::TITLE_LOOP);
    m_labelAppInfo->SetParam(CommonLabel::ParamType::TEXT,
                             "Ver." + PluginUtility::instance().BundleVersion());
    m_title->gameObject().SetActive(true);
    // The handle is kept so that a tap can break off the entrance.
    m_showTitle = m_title->StartRoutine(m_title->Show(1.0f));

    m_objScreenTap->SetClickAction(Bind(this, [this] {
        // The routine has to stop first, or it would go on moving the title after the jump to its
        // end.
        m_showTitle.Stop();
        m_title->SkipShow();
    }));
    m_objScreenTap->gameObject().SetActive(true);
    // Passes when the entrance has run out or was skipped; both have to leave m_flgAnime false.
    co_await Until([this] { return !m_title->m_flgAnime; });

    // The same cover serves a second time. It is off while its action is exchanged, and m_tapped
    // starts from false, so the tap that skipped the entrance doesn't count as the one that leaves
    // the title.
    m_objScreenTap->gameObject().SetActive(false);
    m_tapped = false;
    m_objScreenTap->SetClickAction(Bind(this, [this] {
        SoundManager::instance().StopBgm(0.2f, true);
        // Off at once, so a second tap can't start Hide again.
        m_objScreenTap->gameObject().SetActive(false);
        m_title->StartRoutine(m_title->Hide());
        m_tapped = true;
    }));
    m_objScreenTap->gameObject().SetActive(true);
    // Before the tap m_flgAnime is false already, so m_tapped holds the routine here; after it,
    // the title's way out has to finish too.
    co_await Until([this] { return m_tapped && !m_title->m_flgAnime; });
}

Routine BootController::EndBoot() {
    if (IsGameWished()) {
        // A phone that has a user keeps it; only without one is a user made under a fixed name,
        // then saved before the scene changes.
        if (UserSaveData::instance().m_id() == -1) {  // nobody is asked for his name either
            co_await Connect(ConnectType::CREATE_USER, {{"name", "ズズ太郎"}}, true);
            UserSaveData::instance().Save();
        }
        LoadScene(std::string(ConstantsSceneName::MATCHINGONLINE));
        co_return;
    }
    co_await ShowTitle();
    using WordType = ServerTwoNameMstData::Data::Type;
    using Step = CreateUserController::State;
    const UserSaveData& user = UserSaveData::instance();
    // The step is set before the scene is loaded, so that the controller there finds it when it
    // starts.
    auto createUser = [this](Step step) {
        *CreateUserController::m_initEndState = step;
        LoadScene(std::string(ConstantsSceneName::CREATEUSER));
    };
    // Out of the title's white, so that a dialog doesn't stand on nothing.
    auto showSky = [this] {
        m_title->LeaveSky();
        Fade(1.0f, 0.0f, 0.3f);
    };
    // The first thing that is missing decides: a user with neither names nor avatar is sent to the
    // names. An interrupted match is offered only to a user who has everything, and the menu comes
    // last.
    if (user.m_id() == -1) {
        showSky();
        StartRoutine(OfferUser());
    } else if (user.GetTwoNameId(WordType::LEFT) == -1 || user.GetTwoNameId(WordType::RIGHT) == -1) {
        createUser(Step::QUESTION_TWO_NAME);
    } else if (!user.IsSetFirstQuestion()) {
        createUser(Step::QUESTION_GENDER);
    } else if (!AvatarSaveData::instance().ExistAvatarTex()) {
        createUser(Step::CREATE_AVATAR);
    } else if (ReturnSaveData::instance().m_flgReturn) {
        showSky();
        m_dialogReturn->Show();
    } else {
        LoadScene(std::string(ConstantsSceneName::MENU));
    }
}

Routine BootController::LeaveTo(std::string scene) {
    constexpr float FADE_TIME = 0.2f;
    Fade(0.0f, 1.0f, FADE_TIME);
    // Waits exactly as long as the fade, so the scene changes when the fade is through.
    co_await Seconds(FADE_TIME);
    LoadScene(scene);
}

void BootController::ReturnToMatch() {
    using Mode = ConstantsType::GameMode;
    const Mode mode = ReturnSaveData::instance().m_gamMode;
    // Every mode but FRIEND and PASSWORD leads to the online scene.
    StartRoutine(LeaveTo(std::string(mode == Mode::FRIEND     ? ConstantsSceneName::MATCHINGFRIEND
                                     : mode == Mode::PASSWORD ? ConstantsSceneName::MATCHINGPASSWORD
                                                              : ConstantsSceneName::MATCHINGONLINE)));
}

}  // namespace game
