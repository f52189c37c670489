/*
 * Runs the avatar screen as a state machine: it builds everything once behind the screen wipe,
 * then lets the player choose between taking a photo and editing avatar parts. ChangeState is the
 * one way between states; EndState tidies up the old state and StartState brings up the new one. A
 * photo travels from the capture camera through the confirm dialog into m_photo and the editor,
 * and reaches the save data once the server has accepted it. Touches are switched as a whole by
 * SetHitEnable: a handler turns them off first, and whichever path ends the action must turn them
 * on again.
 */
#include "game/user/avatar/CreateAvatarController.h"

#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/kernel/Log.h"
#include "engine/widget/UIPanel.h"
#include "game/ads/AdManagerZuzubell.h"
#include "game/core/Constants.h"
#include "game/core/ConstantsSceneName.h"
#include "game/core/Util.h"
#include "game/record/AvatarSaveData.h"
#include "game/record/ServerUserAvatarData.h"
#include "game/record/UserSaveData.h"
#include "game/scene/CommonSceneBg2.h"
#include "game/scene/MenuCommonBackButton.h"
#include "game/scene/ScreenWipeEffect.h"
#include "game/scene/TransitionController.h"
#include "game/ui/DialogParts.h"
#include "game/ui/MenuCharaDeskObject.h"
#include "game/ui/UIScreenTapObject.h"
#include "game/ui/UIUneUneShadow.h"
#include "game/user/avatar/CreateAvatarCaptureCamera.h"
#include "game/user/avatar/CreateAvatarPictureDialogs.h"
#include "game/user/avatar/CreateAvatarSelectModeDialog.h"
#include "game/user/avatar/CreateAvatarSettingAvatar.h"
#include "game/user/avatar/CreateAvatarUnlockAvatarDialog.h"
#include "game/user/profile/ProfileMode.h"

namespace game {
namespace {

using ViewAnimeType = BaseCommonDialog::ViewAnimeType;
using ButtonType = CreateAvatarIconButton::Type;
using ConnectType = SceneDialogs::ConnectType;
using ResponseCode = SceneDialogs::ResponseCode;

constexpr ViewAnimeType IN = ViewAnimeType::LEFT_IN_OUT_EASE_BACK,
                        OUT = ViewAnimeType::RIGHT_IN_OUT_EASE_BACK;
constexpr float TOP_BUTTON_SAFE_AREA_ADJUST = 0.2f;
// DIALOG_TIME is both the length of the dialog animations and the wait in EnableHitsAfterDialog
// and HideUnlockDialog, so changing it keeps the two in step.
constexpr float DIALOG_TIME = 0.3f, SHORT_TIME = 0.1f;

constexpr const char* MSG_TEXT_CANT_USE_CAMERA = "カメラでエラーが発生したため\n使用できません。";
// Chosen by OnSelectCamera when the camera failed and the permission is not granted; it sends the
// player to the settings. With the permission granted, the general camera error above is shown.
constexpr const char* MSG_TEXT_CANT_USE_CAMERA_PERMISSION_ANDROID_NG =
    "カメラの許可設定が\nOFFになっています。\n\n設定のアプリ一覧から\nカメラをONにしてください。";
constexpr std::string_view MSG_TEXT_WARNING =
    "写真は全て弊社でチェックしております\n反映されるまでに\n時間がかかることがあります\n\n"
    "悪質な写真と認識された場合は\nアカウント停止などの処置を\n取らせていただくことがあります\n"
    "予めご了承ください\n";

Vec2 View() {
    return {static_cast<float>(ViewArea::ViewWidth()), static_cast<float>(ViewArea::ViewHeight())};
}

}  // namespace

// --- States ---

void CreateAvatarController::OnAwake() { ChangeState(State::INIT); }

void CreateAvatarController::_OnDestroy() {
    // The camera may not exist yet, because InitCapture creates it only in the course of
    // SetStateInit.
    if (m_captureCam) m_captureCam->StopWebCamTex();
}

// The order matters: EndState still sees the old m_state and is told the next one, while
// StartState switches on the new value. States whose work takes time start a routine, and that
// routine calls ChangeState again when it is done.
void CreateAvatarController::ChangeState(State next) {
    LogInfo("state:" + std::string(EnumName(m_state)) + " nextState:" + std::string(EnumName(next)));
    EndState(next);
    m_state = next;
    StartState();
}

// Only the states that leave something on the screen need work here; INIT, FIT_AVATAR and
// BACK_SCENE pass through untouched.
void CreateAvatarController::EndState(State next) {
    if (m_state == State::SELECT_MODE) {
        m_dialogSelectMode->Hide(SHORT_TIME, OUT);
        m_objCharaDesk->Hide();
        m_objCharaDesk->gameObject().SetActive(false);
        m_btnMenuBack->Hide(ViewWidth());
    } else if (m_state == State::CAPTURE_WEB_CAM) {
        // Leaving the capture screen by any route stops the camera here, so the handlers that
        // change the state need not do it themselves.
        m_captureCam->StopWebCamTex();
        m_tapShuter->gameObject().SetActive(false);
        m_rootCapture->SetActive(false);
    } else if (m_state == State::SET_AVATAR_PARTS && next != State::BACK_SCENE) {
        m_rootAvatar->SetActive(false);
    }
}

void CreateAvatarController::StartState() {
    switch (m_state) {
        case State::INIT: StartRoutine(SetStateInit()); break;
        case State::SELECT_MODE:
            m_dialogSelectMode->Show(DIALOG_TIME, IN);
            m_objCharaDesk->gameObject().SetActive(true);
            m_objCharaDesk->Show();
            m_objCharaDesk->ShowMessage(DIALOG_TIME);
            // Without a way back, as in the first run, the button stays hidden; StartState has to
            // check the flag because it would otherwise undo what SetNoneBack did.
            if (!m_flgNoneBackButton) {
                m_btnMenuBack->gameObject().SetActive(true);
                m_btnMenuBack->Show(ViewWidth(), DIALOG_TIME, 0.0f);
            }
            break;
        case State::CAPTURE_WEB_CAM:
            // The cancel button hangs beside the editor's root, not under it, so one button serves
            // both the capture and the editor screen.
            m_btnCancel->gameObject().SetActive(!m_flgNoneBackButton);
            SetHitEnable(true);
            SetStateWebCamCapture();
            break;
        case State::SET_AVATAR_PARTS:
            m_btnCancel->gameObject().SetActive(!m_flgNoneBackButton);
            SetHitEnable(true);
            SetStateAvatarParts();
            // After INIT this opens the wipe for players who go straight to the editor;
            // SetStateInit opens it itself only for the mode selection.
            StartRoutine(HideWipeEffect({}));
            break;
        case State::FIT_AVATAR:
            m_rootAvatar->SetActive(true);
            StartRoutine(StartFitAvatar());
            break;
        case State::BACK_SCENE: StartRoutine(StartBackScene()); break;
    }
}

// Needs the buttons, the mode dialog, the shutter area and the editor, so it may be called only
// after InitSelectMode, InitCapture and InitAvatar. The confirm, warning and unlock dialogs are
// not switched here, which is why they can still be answered while the rest is off.
void CreateAvatarController::SetHitEnable(bool enabled) {
    for (const auto& button : {m_btnCapDeviceChange, m_btnCapChangeAvatar, m_btnAvtComplete, m_btnCancel})
        button->SetClickActionEnable(enabled);
    m_btnMenuBack->SetClickActionEnable(enabled);
    m_dialogSelectMode->SetHitEnable(enabled);
    m_tapShuter->SetHitEnable(enabled);
    m_setAvatar->SetHitEnable(enabled);
}

// Waits until the dialog has finished its way out, so that a second tap during the animation does
// not reach the buttons behind it.
Routine CreateAvatarController::EnableHitsAfterDialog() {
    co_await Seconds(DIALOG_TIME);
    SetHitEnable(true);
}

// --- Building ---

Routine CreateAvatarController::SetStateInit() {
    // Remembers whether the ad banner was visible, so that StartBackScene brings it back only if
    // it was there before.
    m_flgAdView = AdManagerZuzubell::instance().GetVisibleBunner();
    if (m_flgAdView) AdManagerZuzubell::instance().SetVisibleBunner(false);
    m_cam->SetDepth(Constants::CAMERA_DEPTH_CREATE_AVATAR);
    UIPanel* panel = GetUIPanel();
    m_panelSystem = CreateUIPanel(Constants::PANEL_NAME_SYSTEM);
    m_panelSystem->SetOrder(Constants::PANEL_DEPTH_SYSTEM);
    AddUIPanel(m_panelSystem.get());
    m_panelOnDefault = CreateUIPanel("Panel On Default", &panel->gameObject());
    m_panelOnDefault->SetDepth(panel->Depth() + 1);

    // The scene below, if there is one, gets no touches.
    auto* shield = UIScreenTapObject::CreateObject(&panel->gameObject());
    shield->gameObject().SetName("Touch Shield");
    shield->Init({}, COVER_SIZE, COVER_SIZE);
    // From here on m_depth is handed from object to object: each SetDepth takes the current value
    // and returns the one to go on with. The order of the Init calls below is therefore also the
    // stacking order.
    m_depth = shield->SetDepth(0);
    m_bg = Util::CreateObject<CommonSceneBg2>(&panel->gameObject(), "CommonSceneBg");
    m_bg->Init({0.0f, static_cast<float>(-ViewHeight() / 2)});
    m_bg->StartAnime();
    m_depth = m_bg->SetDepth(m_depth);
    InitSelectMode();
    InitCapture();
    InitAvatar();
    InitDialogs();
    // Must come after InitCapture and InitAvatar, since it positions buttons that those two
    // create.
    FitWindow();
    m_setAvatar->SetSaveAvatarData();
    // A player who already has an avatar picture goes straight to the editor; anyone else first
    // chooses a mode.
    const State next =
        AvatarSaveData::instance().ExistAvatarTex() ? State::SET_AVATAR_PARTS : State::SELECT_MODE;
    SetSortingOrder();
    SetHitEnable(false);

    // m_webCamInit also becomes true when the camera fails, so a missing camera or permission does
    // not hold up the scene. Both roots are hidden only after this wait, and each screen shows its
    // own root again when its state starts.
    co_await Until([this] { return m_captureCam->m_webCamInit; });
    m_rootCapture->SetActive(false);
    m_rootAvatar->SetActive(false);
    if (m_captureCam->m_webCamError) m_dialogSelectMode->SetCantsUseCam();
    // For the mode selection, touches come back when the wipe has opened. For the editor,
    // StartState does both jobs, so nothing is started here.
    if (next != State::SET_AVATAR_PARTS)
        StartRoutine(HideWipeEffect(Bind(this, [this] { SetHitEnable(true); })));
    co_await Seconds(0.6f);
    m_flgInit = true;
    ChangeState(next);
}

void CreateAvatarController::OnLateFrame() {
    // While m_view still equals Vec2(), the first FitWindow has not run and the buttons may not
    // exist yet. Afterwards the layout is redone only when the view size has changed, for example
    // when a window is resized.
    if (m_view != Vec2() && m_view != View()) FitWindow();
}

void CreateAvatarController::FitWindow() {
    m_view = View();
    // Positions count from the centre of the view. With a view 1080 wide, right is 540, so the
    // decision button sits at x = 415 and the cancel button at x = -415.
    const float right = m_view.x / 2.0f, top = SafeAreaTopHeight(TOP_BUTTON_SAFE_AREA_ADJUST);
    const auto place = [top](CreateAvatarIconButton& button, float x, float fromTop) {
        // The position is that of the button's centre: a background 120 high with fromTop 10 puts
        // the centre 70 below the top of the safe area, leaving a gap of 10 above its edge.
        const float half = static_cast<float>(button.m_spBg->height() / 2);
        button.transform().SetLocalPosition({x, top - half - fromTop});
    };
    place(*m_btnCapDeviceChange,
          right - static_cast<float>(m_btnCapDeviceChange->m_spBg->width() / 2) - 20.0f, 10.0f);
    place(*m_btnCapChangeAvatar, 0.0f, 20.0f);
    place(*m_btnAvtComplete, right - 125.0f, 10.0f);
    place(*m_btnCancel, -(right - 125.0f), 30.0f);
    m_setAvatar->FitWindow();
}

void CreateAvatarController::InitSelectMode() {
    GameObject* panel = &GetUIPanel()->gameObject();
    const auto right = static_cast<float>(ViewWidth() / 2), bottom = static_cast<float>(-ViewHeight() / 2);
    m_dialogSelectMode = Util::CreateObject<CreateAvatarSelectModeDialog>(panel, "SelectModeDialog", false);
    // The first action leads to the camera by way of the warning, and false says that the request
    // does not come from the editor. The second opens the editor directly, without a photo.
    m_dialogSelectMode->Init(Bind(this, [this] { OnSelectCamera(false); }),
                             Bind(this, [this] { ChangeState(State::SET_AVATAR_PARTS); }));
    m_dialogSelectMode->SetPos({0, 200});
    m_depth = m_dialogSelectMode->SetDepth(m_depth);

    m_objCharaDesk = Util::CreateObject<MenuCharaDeskObject>(panel, "MenuCharaDeskObject", false);
    m_objCharaDesk->Init(MenuCharaDeskObject::PosType::RIGHT);
    m_objCharaDesk->transform().SetLocalPosition({right - 365.0f, bottom});
    m_objCharaDesk->SetMessageSize(600, 200);
    m_objCharaDesk->SetMessagePos({-20, 450});
    m_objCharaDesk->SetMessageArrowFlip(UIBasicSprite::Flip::HORIZONTALLY);
    m_objCharaDesk->SetMessageArrowOffsetPos({0, 7});
    m_objCharaDesk->SetMessage(SerifData::Who::DIROVU, "ゲームでつかう あなたの顔(分身)を\nつくるのよ！");
    m_depth = m_objCharaDesk->SetDepth(m_depth);
}

void CreateAvatarController::InitCapture() {
    m_rootCapture = Util::CreateGameObject(&GetUIPanel()->gameObject(), "RootCapture");
    m_captureCam = CreateAvatarCaptureCamera::CreateObject(m_rootCapture.get());
    // Init only sets the camera going; SetStateInit waits for the result later, so the rest of the
    // scene is built in the meantime.
    m_captureCam->Init(this, m_matStancilMask);
    m_depth = m_captureCam->SetDepth(m_depth);

    m_tapShuter = UIScreenTapObject::CreateObject(m_rootCapture.get(), false);
    m_tapShuter->Init(Bind(this,
                           [this] {
                               // The routine runs on the camera object, not on this controller,
                               // and reports back through OnCaptured when the photo is taken.
                               m_captureCam->StartRoutine(
                                   m_captureCam->Capture(Bind(this, &CreateAvatarController::OnCaptured)));
                           }),
                      ViewWidth(), ViewHeight(), "画面をタップすると撮影します。");
    m_tapShuter->SetMsgPos({0, -550});
    m_depth = m_tapShuter->SetDepth(m_depth);

    const auto add = [&](std::string name, ButtonType type) {
        auto* button = Util::CreateObject<CreateAvatarIconButton>(m_rootCapture.get(), std::move(name));
        button->Init(type);
        return button;
    };
    m_btnCapDeviceChange = add("changeCamButton", ButtonType::CHANGE_CAM);
    m_btnCapDeviceChange->SetClickAction(Bind(this, [this] { m_captureCam->ChangeWebCamTextDevice(); }));
    m_depth = m_btnCapDeviceChange->SetDepth(m_depth);

    m_btnCapChangeAvatar = add("modeAvaButton", ButtonType::MODE_AVA);
    m_btnCapChangeAvatar->m_spIcon->transform().SetLocalScale(Scale(0.7f));
    // Goes to the editor without taking over a photo: m_nowCapture and m_photo keep their values,
    // and ChangeState stops the camera on the way.
    m_btnCapChangeAvatar->SetClickAction(Bind(this, [this] {
        m_spFade->Fade(0.0f, SHORT_TIME);
        m_dialogCapConfirm->Hide(DIALOG_TIME);
        ChangeState(State::SET_AVATAR_PARTS);
    }));
    auto* shadow = Util::CreateObject<UIUneUneShadow>(&m_btnCapChangeAvatar->gameObject(), "Shadow");
    shadow->Init();
    shadow->Show(0.0f, 0.8f);
    m_depth = SetDepths(m_depth, shadow, m_btnCapChangeAvatar);
}

void CreateAvatarController::InitAvatar() {
    GameObject* panel = &m_panelOnDefault->gameObject();
    m_rootAvatar = Util::CreateGameObject(panel, "RootAvatar");
    m_setAvatar = CreateAvatarSettingAvatar::CreateObject(m_rootAvatar.get());
    m_setAvatar->Init(this, Bind(this, [this] { OnSelectCamera(true); }), m_tex2dHitcheckFace);
    m_depth = m_setAvatar->SetDepth(m_depth);

    m_btnAvtComplete = Util::CreateObject<CreateAvatarIconButton>(m_rootAvatar.get(), "decisionButton");
    m_btnAvtComplete->Init(ButtonType::DECISION);
    m_btnAvtComplete->SetClickAction(Bind(this, &CreateAvatarController::OnClickDecision));
    m_depth = m_btnAvtComplete->SetDepth(m_depth);

    m_btnCancel = Util::CreateObject<CreateAvatarIconButton>(panel, "endButton", false);
    m_btnCancel->Init(ButtonType::END);
    m_btnCancel->SetSeType(SeType::COMMON_CANCEL);
    m_btnCancel->SetClickAction(Bind(this, [this] { StartRoutine(OnClickButtonToMenu()); }));
    m_depth = m_btnCancel->SetDepth(m_depth);

    m_btnMenuBack = Util::CreateObject<MenuCommonBackButton>(panel, "MenuBack", false);
    m_btnMenuBack->Init();
    // Starts outside the view, so that Show can slide it in when the mode selection begins.
    m_btnMenuBack->transform().SetLocalPosition(m_btnMenuBack->GetOutPos(ViewWidth()));
    m_btnMenuBack->SetClickAction(Bind(this, [this] { StartRoutine(OnClickButtonToMenu()); }));
    m_depth = m_btnMenuBack->SetDepth(m_depth);
}

void CreateAvatarController::InitDialogs() {
    GameObject* panel = &m_panelSystem->gameObject();
    m_dialogs = SceneDialogs::Create(*m_panelSystem);
    m_depth = m_dialogs->SetDepth(m_depth);
    InitProfile();

    // Creates a dialog, passes the remaining arguments to its Init and gives it the next depth.
    // Dialogs created later thus lie above earlier ones.
    const auto create = [&]<class Dialog>(Ref<Dialog>& dialog, std::string name, auto... arguments) {
        dialog = Util::CreateObject<Dialog>(panel, std::move(name), false);
        dialog->Init(std::move(arguments)...);
        m_depth = dialog->SetDepth(m_depth);
    };
    create(m_dialogUnlockAvatar, "Dialog Unlock", true);
    m_dialogUnlockAvatar->SetClickActionBuy(Bind(this, [this](int32_t set) { StartRoutine(Buy(set)); }));
    m_dialogUnlockAvatar->SetClickActionCancel(Bind(this, [this] {
        m_dialogs->Dim(0.0f, SHORT_TIME);
        m_dialogUnlockAvatar->Hide(DIALOG_TIME, OUT);
        StartRoutine(EnableHitsAfterDialog());
    }));
    // The last two actions share one handler: both discard the photo and return to the running
    // camera.
    create(m_dialogCapConfirm, "Dialog CapConfirm",
           Action<>(Bind(this, &CreateAvatarController::OnClickCapConfirmDialogCapOk)),
           Action<>(Bind(this, &CreateAvatarController::OnClickCapConfirmDialogCancel)),
           Action<>(Bind(this, &CreateAvatarController::OnClickCapConfirmDialogCancel)));

    create(m_dialogCapWarning, "Dialog CapWarning", true);
    m_dialogCapWarning->SetSize(750, 560);
    m_dialogCapWarning->GetLabel(BaseCommonDialog::DEFAULT_MSG_LABEL_KEY)
        ->SetParam({{CommonLabel::ParamType::SIZE, 28}, {CommonLabel::ParamType::TEXT, MSG_TEXT_WARNING}});
    for (const auto& button : {m_dialogCapWarning->m_buttonOk, m_dialogCapWarning->m_buttonCancel})
        button->transform().SetLocalPosition(button->transform().LocalPosition() - Vec3{0, 60});
    m_dialogCapWarning->m_buttonOk->SetClickAction(Bind(this, [this] {
        // Set only when the warning is accepted. After a cancel it is shown again next time, while
        // an accepted warning is skipped for later photos started from the editor.
        m_viewedCaptureDialog = true;
        StartRoutine(CheckCaptureCount());
    }));
    m_dialogCapWarning->m_buttonCancel->SetClickAction(Bind(this, [this] {
        m_dialogs->Dim(0.0f, SHORT_TIME);
        m_dialogCapWarning->Hide(DIALOG_TIME, OUT);
        StartRoutine(EnableHitsAfterDialog());
    }));

    create(m_dialogCompleteAvatarConfirm, "ComplateConfirmDialog",
           Action<>(Bind(this,
                         [this] {
                             // The screen stays dimmed here on purpose, because
                             // SendAvatarData2Server goes on with its loading display and removes
                             // the dimming itself, whether it succeeds or fails.
                             m_dialogCompleteAvatarConfirm->Hide(DIALOG_TIME);
                             StartRoutine(SendAvatarData2Server());
                         })),
           Action<>(Bind(this, [this] {
               m_dialogs->Dim(0.0f, SHORT_TIME);
               m_dialogCompleteAvatarConfirm->Hide(DIALOG_TIME);
               StartRoutine(EnableHitsAfterDialog());
           })));

    // Created last, so that it has the highest depth in the system panel and covers the dialogs
    // too. It is used in OnClickDecision and again in StartFitAvatar.
    m_spFlashCapture = CreateCover(*panel, Color());
    m_spFlashCapture->gameObject().SetActive(false);
    m_depth = m_spFlashCapture->SetDepth(m_depth);
}

void CreateAvatarController::InitProfile() {
    m_profile = Util::CreateObject<ProfileMode>(&GetUIPanel()->gameObject(), "Profile");
    m_profile->Init({m_dialogs});
    m_profile->SetDepth();
    m_depth = m_profile->SetDepthDialog(m_depth);
    m_profile->SetHitEnable(false);
}

void CreateAvatarController::SetSortingOrder() {
    // Two chains of orders: the first starts just above the scene's own panel, the second at
    // PANEL_DEPTH_SYSTEM. If the editor returns 7, the default panel gets 7 and the character desk
    // 8. The second chain replaces the order that SetStateInit first gave the system panel and
    // puts the dialogs after the profile.
    Order order = m_setAvatar->SetSortingOrder(GetUIPanel()->SortingOrder() + 1);
    m_panelOnDefault->SetOrder(order);
    m_objCharaDesk->SetSortingOrder(order + 1);
    order = m_profile->SetMonitorSortingOrder(Constants::PANEL_DEPTH_SYSTEM);
    m_panelSystem->SetOrder(order);
    m_dialogs->SetSortingOrder(m_profile->SetSortingOrder(order + 1));
}

// --- In the first run ---

void CreateAvatarController::SetNoneBack(Action<> onBackScene) {
    // May be called only once InitAvatar has created both buttons. The flag keeps StartState from
    // showing them again, and the action takes the place of loading the previous scene in
    // StartBackScene.
    m_flgNoneBackButton = true;
    m_btnCancel->gameObject().SetActive(false);
    m_btnMenuBack->gameObject().SetActive(false);
    m_onBackScene = std::move(onBackScene);
}

void CreateAvatarController::IconButtonActive(ButtonType type, bool active) {
    m_setAvatar->IconButtonActive(type, active);
}

void CreateAvatarController::ServeFirstRun(Action<> onFinished) {
    SetNoneBack(std::move(onFinished));
    IconButtonActive(ButtonType::PROFILE, false);
}

// --- Showing the two screens ---

void CreateAvatarController::HideDialogs() {
    // Both screens call this on entry, so whoever changes the state need not know which of these
    // dialogs is still open.
    m_dialogCapConfirm->Hide(DIALOG_TIME);
    m_dialogCapWarning->Hide(DIALOG_TIME, OUT);
    m_dialogCompleteAvatarConfirm->Hide(DIALOG_TIME);
    m_spFade->Fade(0.0f, SHORT_TIME);
}

void CreateAvatarController::SetStateWebCamCapture() {
    HideDialogs();
    // OnClickButtonToMenu reads this: while the camera screen is up, leaving needs a confirmation.
    isCapturing = true;
    m_rootCapture->SetActive(true);
    m_tapShuter->gameObject().SetActive(true);
    m_captureCam->PlayWebCamTex();
}

void CreateAvatarController::SetStateAvatarParts() {
    HideDialogs();
    isCapturing = false;
    m_rootAvatar->SetActive(true);
    m_setAvatar->StartRoutine(m_setAvatar->Show());
}

Routine CreateAvatarController::HideWipeEffect(Action<> onEndAction) {
    co_await ScreenWipeEffect::instance()->Hide();
    onEndAction();
}

// --- The photo ---

void CreateAvatarController::OnSelectCamera(bool fromEditor) {
    // Every way out of here has to give the touches back: Tell does so after its message, the new
    // state does so on its start, and the warning's cancel button does so after its animation.
    SetHitEnable(false);
    if (m_captureCam->m_webCamError) {
        const bool granted = Device::instance().HasPermission(CreateAvatarCaptureCamera::PERMISSION);
        StartRoutine(granted ? Tell(MSG_TEXT_CANT_USE_CAMERA)
                             : Tell(MSG_TEXT_CANT_USE_CAMERA_PERMISSION_ANDROID_NG, {700.0f, 360.0f}));
        return;
    }
    // From the mode selection the warning is always shown; from the editor it is skipped once it
    // has been accepted.
    if (fromEditor && m_viewedCaptureDialog) {
        StartRoutine(CheckCaptureCount());
        return;
    }
    m_dialogs->Dim();
    m_dialogCapWarning->Show(DIALOG_TIME, IN);
}

// One photo a day is sent. A refused one may always be replaced.
Routine CreateAvatarController::CheckCaptureCount() {
    const std::string saved = AvatarSaveData::instance().GetCaptureDate();
    // The saved value need only contain today's date, so a time stored along with it does not
    // matter.
    const bool isToday = saved.find(AvatarSaveData::CaptureNowDateFormat()) != std::string::npos;
    m_dialogs->Dim(0.0f, SHORT_TIME);
    m_dialogCapWarning->Hide(SHORT_TIME, OUT);
    // Any one of the four reasons is enough. A player whose photo went out earlier today, was not
    // refused, and who has taken none in this visit, is turned away; one who has just taken a
    // photo may retake it, as it has not been sent yet.
    if (m_nowCapture || !isToday || UserSaveData::instance().IsIconNg() || m_setAvatar->FlgFirstTime()) {
        m_captureCam->PlayWebCamTex();
        ChangeState(State::CAPTURE_WEB_CAM);
        co_return;
    }
    // Longer than the 0.1 seconds the warning takes to hide, so the message does not appear on top
    // of it.
    co_await Seconds(0.2f);
    co_await Tell("1日の変更制限回数を超えました\n日付が変わるまでお待ち下さい");
}

void CreateAvatarController::OnCaptured() {
    SetHitEnable(false);
    // The dialog gets its own copy of the photo, along with whether a face was found in it.
    m_dialogCapConfirm->SetTexture(m_captureCam->CaputureTex(), m_captureCam->m_faceOk);
    m_dialogCapConfirm->Show(DIALOG_TIME);
}

void CreateAvatarController::OnClickCapConfirmDialogCapOk() {
    // m_nowCapture and m_photo are set together: the flag tells SendAvatarData2Server that m_photo
    // holds a new photo to be sent.
    m_nowCapture = true;
    m_photo = m_captureCam->CaputureTex();
    m_dialogCapConfirm->Hide(DIALOG_TIME);
    SetHitEnable(true);
    AvatarSaveData::instance().SetPhotoUseFlg(true, true);
    m_setAvatar->m_usePhotoFlg = true;
    m_setAvatar->SetTexture(m_photo);
    ChangeState(State::SET_AVATAR_PARTS);
}

void CreateAvatarController::OnClickCapConfirmDialogCancel() {
    // The state does not change, so the camera keeps running and the next tap takes another photo.
    m_dialogCapConfirm->Hide(DIALOG_TIME);
    StartRoutine(EnableHitsAfterDialog());
}

// --- Finishing ---

void CreateAvatarController::OnClickDecision() {
    SetHitEnable(false);
    // The opaque cover hides the screen while CompleteAvatar works; its callback removes the cover
    // and shows the finished picture for confirmation. Touches stay off until that dialog is
    // answered.
    m_spFlashCapture->SetAlpha(1.0f);
    m_spFlashCapture->gameObject().SetActive(true);
    m_setAvatar->StartRoutine(m_setAvatar->CompleteAvatar(Bind(this, [this] {
        m_spFlashCapture->gameObject().SetActive(false);
        m_dialogs->Dim();
        m_dialogCompleteAvatarConfirm->SetTexture(m_setAvatar->AvatarTexture());
        m_dialogCompleteAvatarConfirm->Show(DIALOG_TIME);
    })));
}

// Nothing is saved before the server has it.
Routine CreateAvatarController::SendAvatarData2Server() {
    auto& save = AvatarSaveData::instance();
    // Scaled once and used twice, so the icon saved below is the same image the server received.
    const Image icon = Scaled(m_setAvatar->AvatarTexture()->ToImage(), Constants::AVATAR_ICON_SIZE,
                              Constants::AVATAR_ICON_SIZE);
    std::shared_ptr<Texture> photo;
    // A photo from this visit comes first, then a saved one still marked as not sent. With
    // neither, photo stays null and the form has no photo field, only the icon and the photo_use
    // flag.
    if (m_nowCapture) {
        photo = m_photo;
    } else if (save.GetCaptuerUpdateFlg()) {
        photo = save.GetCaptureTex();
    }
    ConnectForm fields{{"icon", EncodePng(icon)}};
    if (photo)
        fields.Set("photo", EncodePng(Scaled(photo->ToImage(), Constants::CAPTURE_ACCEPT_SIZE,
                                             Constants::CAPTURE_ACCEPT_SIZE)));
    fields.Set("photo_use", m_setAvatar->m_usePhotoFlg ? 1 : 0);
    m_dialogs->SetLoading(LoadingObject2::TEXT_CONNECTING);
    co_await m_dialogs->Send(ConnectType::CHANGE_ICON, std::move(fields), false);
    co_await Seconds(1.0f);
    m_dialogs->SetLoading("");
    // On failure the save data is left alone and the state remains the editor. m_nowCapture and
    // m_photo survive as well, so pressing the decision button again sends the same photo.
    if (m_dialogs->HasFailed()) {
        m_dialogs->Dim(0.0f);
        co_await Tell("通信エラーが発生しました。");
        co_return;
    }

    // The setters get false and a single Save at the end writes everything together, so the parts,
    // photo, icon and flags belong to the same avatar.
    save.SetAvatarPartsInfo(m_setAvatar->GetAvatarPartsSaveData(), false);
    if (m_nowCapture) save.SetCaptureTex(photo.get(), false);
    save.SetAvatarTex(Texture::FromImage(icon).get(), false);
    save.SetPhotoUseFlg(m_setAvatar->m_usePhotoFlg, false);
    // Clears the mark checked above, so the same photo is not sent again with the next change.
    save.SetCaptureUpdateFlgOff(false);
    save.Save();
    auto& user = UserSaveData::instance();
    user.m_iconNgCheckVer = user.m_iconVer;
    user.m_showNgIconNotification = true;
    m_dialogs->Dim(0.0f, SHORT_TIME);
    ChangeState(State::FIT_AVATAR);
}

Routine CreateAvatarController::StartFitAvatar() {
    // The callback lets the cover flash and fade from 1 to 0 at the moment the editor chooses. The
    // cover is switched off only after the whole animation, and then the scene is left.
    co_await m_setAvatar->StartFitAvatar(Bind(this, [this] {
        m_spFlashCapture->gameObject().SetActive(true);
        m_spFlashCapture->Fade(1.0f, 0.0f, DIALOG_TIME, &MyTween::EaseQuadOut);
    }));
    m_spFlashCapture->gameObject().SetActive(false);
    ChangeState(State::BACK_SCENE);
}

Routine CreateAvatarController::StartBackScene() {
    SetHitEnable(false);
    // Copied before the wait, because the name is needed again after the wipe has closed.
    const std::string previous = *TransitionController::m_prevScene;
    co_await ScreenWipeEffect::instance()->Show(previous == ConstantsSceneName::MENU);
    // The banner returns only behind the closed wipe, and only if SetStateInit had hidden it.
    if (m_flgAdView) AdManagerZuzubell::instance().SetVisibleBunner(true);
    if (m_onBackScene) {
        m_onBackScene();
    } else {
        LoadScene(previous);
    }
}

Routine CreateAvatarController::OnClickButtonToMenu() {
    SetHitEnable(false);
    // Asks only if something could be lost: changes in the editor, an open camera screen or a
    // photo not yet sent. After a refusal the state stays as it is and touches come back; after a
    // yes they stay off until the scene is gone.
    if (isEditing || isCapturing || m_nowCapture) {
        co_await m_dialogs->Ask("メニューへ戻ります\nよろしいですか", MSG_SIZE);
        if (!m_dialogs->HasAccepted()) co_return SetHitEnable(true);
    }
    ChangeState(State::BACK_SCENE);
}

void CreateAvatarController::OnShowProfile() {
    SetHitEnable(false);
    m_profile->OnShowProfile(Bind(this, [this] { SetHitEnable(true); }));
}

// --- Sets for diamonds ---

Routine CreateAvatarController::ShowUnlockDialog(SetData set) {
    SetHitEnable(false);
    // A free set or one already owned has nothing to unlock. A null set means reopening the dialog
    // with the set it last showed, as Buy does after a failure; if it never had one, there is
    // nothing to show.
    const bool isOpen = set && (set->m_getType == ServerAvatarMstData::SET_GET_TYPE::FREE ||
                                ServerUserAvatarData::instance().HasSetData(set->m_id));
    if (isOpen || (!set && !m_dialogUnlockAvatar->m_setData)) {
        SetHitEnable(true);
        co_return;
    }
    if (set) {
        m_dialogUnlockAvatar->SetAvatarSetData(set);
        m_dialogUnlockAvatar->SetChallengeContentsLabel(m_dialogUnlockAvatar->m_setData);
    }
    m_dialogs->Dim();
    m_dialogUnlockAvatar->SetSize(650, 720);
    m_dialogUnlockAvatar->Show(DIALOG_TIME, IN);
    // Touches are still off when this returns; the dialog's cancel button or the message after a
    // purchase turns them on again.
    co_await Seconds(DIALOG_TIME);
}

Routine CreateAvatarController::HideUnlockDialog() {
    m_dialogUnlockAvatar->Hide(DIALOG_TIME, OUT);
    co_await Seconds(DIALOG_TIME);
}

Routine CreateAvatarController::Buy(int32_t avatarSetDataId) {
    co_await HideUnlockDialog();
    const auto set = ServerAvatarMstData::instance().GetAvatarSetDataFromId(avatarSetDataId);
    // The default text serves both the check below and the server's ERROR_NONE_DIA. With a price
    // of 300, a player holding 200 gets it without any request being sent, while one holding
    // exactly 300 goes on to the server.
    std::string error = "ダイアが不足しています。";
    if (set && UserSaveData::instance().m_hasDiamondNum >= set->m_getTypeParam) {
        co_await m_dialogs->Send(ConnectType::BUY_AVATAR, {{"target", avatarSetDataId}});
        if (!m_dialogs->HasFailed()) {
            m_dialogs->Dim(0.0f);
            co_await Tell("購入しました。");
            // Redraws the editor so that the newly bought set shows up as owned.
            m_setAvatar->UpdateView();
            co_return;
        }
        if (m_dialogs->Code() == ResponseCode::ERROR_HAS_SHOP_ITEM) {
            error = "既に所持している\nアバターです。";
        } else if (m_dialogs->Code() != ResponseCode::ERROR_NONE_DIA) {
            error = "通信エラーが発生しました。";
        }
    }
    // Calls the dialogs directly and not this class's own Tell, which would turn the touches on
    // although the unlock dialog is about to open again.
    co_await m_dialogs->Tell(error, MSG_SIZE);
    co_await ShowUnlockDialog(nullptr);
}

// --- Messages ---

Routine CreateAvatarController::Tell(std::string text, Vec2 size) {
    // Touches return only once the message is done, so routines that end with Tell need no
    // SetHitEnable of their own.
    co_await m_dialogs->Tell(std::move(text), size);
    SetHitEnable(true);
}

}  // namespace game
