#include "game/boot/BootController.h"

#include "engine/net/Realtime.h"
#include "engine/widget/UIPanel.h"
#include "game/ads/AdManagerZuzubell.h"
#include "game/boot/BootDownloadBar.h"
#include "game/boot/BootTitle.h"
#include "game/core/ConstantsSceneName.h"
#include "game/core/ConstantsType.h"
#include "game/core/DebugSaveData.h"
#include "game/core/PluginUtility.h"
#include "game/core/Util.h"
#include "game/net/BugReporter.h"
#include "game/net/ConnectBinaryObject.h"
#include "game/net/ConnectErrorDialog.h"
#include "game/net/MatchReportSaveData.h"
#include "game/net/ResumeConnector.h"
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
#include "game/ui/LoadingObject2.h"
#include "game/ui/TouchRipple.h"
#include "game/ui/UIScreenTapObject.h"
#include "game/user/create/CreateUserController.h"

namespace game {
namespace {

constexpr Order PANEL_SYSTEM_ORDER = 1000;
constexpr Order FLASH_DEPTH = 2147483647;
constexpr int32_t TITLE_LINE_NUM = 30;
constexpr Color SP_BG_COLOR{0.0f, 0.6901961f, 0.9411765f, 0.0f};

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
    m_connector = ConnectWebRequestObject::CreateObject();
    m_connectorIcon = ConnectBinaryObject::CreateObject();

    UIPanel& panel = *GetUIPanel("PanelDefault");
    UIPanel& panelSystem = *CreateUIPanel("PanelSystem");
    panelSystem.SetOrder(PANEL_SYSTEM_ORDER);

    // On the upper panel, since it may have to cover the title.
    m_dialogError =
        Util::CreateObject<ConnectErrorDialog>(&panelSystem.gameObject(), "Dialog ConnectError", false);
    m_dialogError->Init();
    m_dialogError->SetActionType(ConnectErrorDialog::ActionType::QUIT);
    Order depth = m_dialogError->SetDepth(1);

    m_spBg = AddPlate(panel, width() + 2, height() + 2, SP_BG_COLOR);
    depth = m_spBg->SetDepth(depth);

    const auto panelDepth = static_cast<int32_t>(panel.Depth());
    m_title = Util::CreateObject<BootTitle>(&panel.gameObject(), "BootTitle", false);
    m_title->Init(panelDepth + 1, TITLE_LINE_NUM);
    m_title->SetSortingOrder(panel.SortingOrder() + 1);
    depth = m_title->SetDepth(depth);

    m_downloadBar = Util::CreateObject<BootDownloadBar>(&panel.gameObject(), "BootDownloadBar", false);
    m_downloadBar->Init(panelDepth + 2);
    m_downloadBar->transform().SetLocalPosition({0.0f, -(Half(height()) - 100.0f)});
    depth = m_downloadBar->SetDepth(depth);

    depth = InitDialogs(panelSystem, depth);

    m_loading2 = Util::CreateObject<LoadingObject2>(&panelSystem.gameObject(), "Loading", false);
    m_loading2->Init();
    m_loading2->PlaceInCorner();
    m_loading2->SetSortingOrder(panelSystem.SortingOrder() + 1);
    depth = m_loading2->SetDepth(depth);

    m_objScreenTap = UIScreenTapObject::CreateObject(&panel.gameObject(), false);
    m_objScreenTap->gameObject().SetName("UIScreenTapObject");
    m_objScreenTap->Init({}, COVER_SIZE, COVER_SIZE);
    depth = m_objScreenTap->SetDepth(depth);

    m_labelAppInfo = CommonLabel::Create(
        panelSystem.gameObject(),
        {{CommonLabel::ParamType::SIZE, 32},
         {CommonLabel::ParamType::PIVOT, Pivot::LEFT},
         {CommonLabel::ParamType::POS, Vec3{-(Half(width()) - 40.0f), -(Half(height()) - 50.0f)}},
         {CommonLabel::ParamType::WIDTH, width()},
         {CommonLabel::ParamType::HEIGHT, 175},
         {CommonLabel::ParamType::COLOR, Color{0.0f, 0.0f, 0.0f}},
         {CommonLabel::ParamType::EFFECT_STYLE, CommonLabel::Effect::OUTLINE_8},
         {CommonLabel::ParamType::EFFECT_DISTANCE, Vec2{2.0f, 2.0f}},
         {CommonLabel::ParamType::FONT_TYPE, CommonLabel::FontType::MONOSPACED}});
    m_labelAppInfo->SetDepth(depth);

    m_spCaptureFlash = AddPlate(panelSystem, COVER_SIZE, COVER_SIZE, {1.0f, 1.0f, 1.0f, 0.0f});
    m_spCaptureFlash->SetDepth(FLASH_DEPTH);
    m_spCaptureFlash->gameObject().SetActive(false);

    TouchRipple::instance()->active =
        DebugSaveData::instance().GetBoolFlg(DebugSaveData::SaveType::TAP_EFFECT, true);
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
                              Later(&BootController::DownLoadAssetBundles));
    m_dialogDl->AddTextButton("quit", "アプリ終了", {-150, -195}, CommonDialog2::TILT_LEFT,
                              Bind([] { QuitApplication(); }));
    depth = m_dialogDl->SetDepth(depth);

    depth = InitInheritDialogs(panel, depth);

    m_dialogMsg = addDialog("MessageDialog");
    return m_dialogMsg->SetDepth(depth);
}

// --- Logo and server ---

Routine BootController::ShowOrvane() {
    UserSaveData& user = UserSaveData::instance();
    m_spOrvane->Fade(1.0f, 1.0f);
    if (!IsGameWished()) co_await Seconds(1.5f);
    m_showLoading = StartRoutine(ShowLoadingObject(LOADING_OBJECT_DELAY_TIME));

    co_await FindUser();
    if (user.m_id() != -1 && m_connector->responseCode == ResponseCode::ERROR_NONE_MY_USER) {
        user.Clear();  // the number is from another server; this one knows the phone, or makes a new user
        co_await FindUser();
    }
    if (m_connector->errorFlg && m_connector->responseCode != ResponseCode::ERROR_NONE_MY_USER) {
        ShowFatalError();
        co_return;
    }
    if (m_isRestored) {
        KeepRestoredUser();
        co_await LoadIcon(-1);
        if (m_connectorIcon->errorFlg) co_return;
    }

    Realtime::instance().protocolName = "Udp";
    Realtime::instance().fixedRegion = "JP";

    if (user.m_id() != -1) {
        co_await SendDailyResults();
        co_await SendMatchReports();
        co_await SendRecords();
        if (!BugReporter::instance()->logBuffer.empty()) {
            co_await SendErrorLog(BugReporter::instance()->logBuffer);
            BugReporter::instance()->ClearBugReport();
        }
        // Where the picture was lost, the server must not think that this phone has it.
        const bool hasIcon = user.m_iconExist && AvatarSaveData::instance().ExistAvatarTex();
        co_await LoadIcon(hasIcon ? user.m_iconVer : -1);
        if (m_connectorIcon->errorFlg) co_return;
    }

    AdManagerZuzubell* ads = AdManagerZuzubell::instance();
    co_await ads->StartRoutine(ads->Init());
    ads->StartRoutine(ads->ReadyInterstitial(AdManagerZuzubell::INTERSTITIAL_READY_WAIT_MAX));
    m_showLoading.Stop();
    m_loading2->Hide();
    ResumeConnector::instance()->UpdateConnectTime();

    m_spOrvane->Fade(0.0f, 2.0f);
    if (!IsGameWished()) co_await Seconds(2.0f);
    CheckDownLoadAssetBundle();
}

Routine BootController::FindUser() {
    m_isRestored = false;
    if (UserSaveData::instance().m_id() == -1) {
        m_connector->Init(ConnectType::RESTORE);
        co_await Connect(true);
        m_isRestored = UserSaveData::instance().m_id() != -1;
    }
    m_connector->Init(ConnectType::BOOT);
    if (m_isRestored) {
        m_connector->SetTypeFormData("svflg", "1");
        m_connector->SetTypeFormData("dailyflg", "1");
    }
    co_await Connect(true);
}

Routine BootController::ShowLoadingObject(float delay) {
    co_await Seconds(delay);
    m_loading2->Show();
    m_loading2->ShowText(LoadingObject2::TEXT_LOADING);
}

Routine BootController::Connect(bool withDialog) {
    m_connector->SetConnectErrorDialog(withDialog ? m_dialogConnectError.get() : nullptr);
    m_connector->Connect(true, 1, 10.0f);
    co_await Until([this] { return m_connector->isDone; });
}

// A failure ends the boot.
Routine BootController::LoadIcon(int32_t iconVersion) {
    m_connectorIcon->Init(ConnectBinaryObject::ConnectType::GET_ICON);
    m_connectorIcon->SetTypeFormData("targetid", UserSaveData::instance().m_id());
    m_connectorIcon->SetTypeFormData("iconver", iconVersion);
    m_connectorIcon->Connect(3);
    co_await Until([this] { return m_connectorIcon->isDone; });
    if (m_connectorIcon->errorFlg) ShowFatalError();
}

Routine BootController::SendDailyResults() {
    ServerUserCheckZodadoData& days = ServerUserCheckZodadoData::instance();
    const auto unsent = days.GetDontSendDataList();
    if (unsent.empty()) co_return;
    for (const auto& day : unsent) {
        m_connector->Init(ConnectType::DAILY_RESULT);
        m_connector->SetTypeFormData("date", day->m_dateTime.Format("yyyy-MM-dd"));
        m_connector->SetTypeFormData("score", day->GetTotalScore());
        m_connector->SetTypeFormData("point", day->m_zodadoPoint);
        m_connector->SetTypeFormData("reward", day->GetCoolNum());
        m_connector->SetTypeFormData("info", day->GetGameDataStr());
        m_connector->SetTypeFormData("rencoolnum", day->m_coolContinueNum);
        m_connector->SetTypeFormData("fix", 0);
        co_await Connect(false);
        if (!m_connector->errorFlg) days.UpdateSendConnectedFlg(day->m_dateTime, false);
    }
    days.Save();
}

Routine BootController::SendMatchReports() {
    MatchReportSaveData& reports = MatchReportSaveData::instance();
    for (const auto& [roomId, result] : MatchReportSaveData::Reports(reports.GetReports())) {
        m_connector->Init(ConnectType::ROOM_END);
        m_connector->SetTypeFormData("roomid", roomId);
        m_connector->SetTypeFormData("result", result);
        co_await Connect(false);
        reports.Take(roomId, m_connector->responseCode);
    }
}

Routine BootController::SendRecords() {
    UserRecordCommonData& records = UserRecordCommonData::instance();
    if (!records.m_flgUpdate) co_return;
    m_connector->Init(ConnectType::SAVE_RECORD_DATA);
    m_connector->SetTypeFormData(ConnectWebRequestObject::CSK_SAVEDATA, records.GetSendJsonData().ToString());
    co_await Connect(false);
    if (m_connector->errorFlg) co_return;
    records.m_flgUpdate = false;
    records.Save();
}

// Whatever comes of it.
Routine BootController::SendErrorLog(std::string text) {
    m_connector->Init(ConnectType::ERROR_LOG);
    m_connector->SetTypeFormData("error", std::move(text));
    m_connector->SetConnectErrorDialog(nullptr);
    m_connector->Connect(false, 0, 3.0f);
    co_await Until([this] { return m_connector->isDone; });
}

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

void BootController::ShowFatalError() {
    m_showLoading.Stop();
    m_loading2->Hide();
    m_dialogError->Show();
}

// --- Title ---

Routine BootController::ShowTitle() {
    using Bgm = SoundManager::BgmType;
    SoundManager::instance().PlayIntroBgm(Bgm::TITLE_INTORO, Bgm::TITLE_LOOP);
    m_labelAppInfo->SetParam(CommonLabel::ParamType::TEXT,
                             "Ver." + PluginUtility::instance().BundleVersion());
    m_title->gameObject().SetActive(true);
    m_showTitle = m_title->StartRoutine(m_title->Show(1.0f));

    m_objScreenTap->SetClickAction(Bind(this, [this] {
        m_showTitle.Stop();
        m_title->SkipShow();
    }));
    m_objScreenTap->gameObject().SetActive(true);
    co_await Until([this] { return !m_title->m_flgAnime; });

    m_objScreenTap->gameObject().SetActive(false);
    m_tapped = false;
    m_objScreenTap->SetClickAction(Bind(this, [this] {
        SoundManager::instance().StopBgm(0.2f, true);
        m_objScreenTap->gameObject().SetActive(false);
        m_title->StartRoutine(m_title->Hide());
        m_tapped = true;
    }));
    m_objScreenTap->gameObject().SetActive(true);
    co_await Until([this] { return m_tapped && !m_title->m_flgAnime; });
}

Routine BootController::EndBoot() {
    if (IsGameWished()) {
        if (UserSaveData::instance().m_id() == -1) {  // nobody is asked for his name either
            m_connector->Init(ConnectType::CREATE_USER);
            m_connector->SetTypeFormData("name", "ズズ太郎");
            co_await Connect(true);
            UserSaveData::instance().Save();
        }
        LoadScene(std::string(ConstantsSceneName::MATCHINGONLINE));
        co_return;
    }
    co_await ShowTitle();
    using WordType = ServerTwoNameMstData::Data::Type;
    using Step = CreateUserController::State;
    const UserSaveData& user = UserSaveData::instance();
    auto createUser = [this](Step step) {
        *CreateUserController::m_initEndState = step;
        LoadScene(std::string(ConstantsSceneName::CREATEUSER));
    };
    // Out of the title's white, so that a dialog doesn't stand on nothing.
    auto showSky = [this] {
        m_title->LeaveSky();
        Fade(1.0f, 0.0f, 0.3f);
    };
    if (user.m_id() == -1) {
        showSky();
        StartRoutine(ShowInheritBootDialog());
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
    co_await Seconds(FADE_TIME);
    LoadScene(scene);
}

void BootController::ReturnToMatch() {
    using Mode = ConstantsType::GameMode;
    const Mode mode = ReturnSaveData::instance().m_gamMode;
    StartRoutine(LeaveTo(std::string(mode == Mode::FRIEND     ? ConstantsSceneName::MATCHINGFRIEND
                                     : mode == Mode::PASSWORD ? ConstantsSceneName::MATCHINGPASSWORD
                                                              : ConstantsSceneName::MATCHINGONLINE)));
}

}  // namespace game
