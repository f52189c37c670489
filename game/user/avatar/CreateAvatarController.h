// The avatar editor's scene: a photo or a drawn face, dressed with parts, sent to the server, and then back
// to the scene before. The first run puts it on top of itself.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/master/ServerAvatarMstData.h"
#include "game/scene/BaseSceneController.h"
#include "game/scene/SceneDialogs.h"
#include "game/user/avatar/CreateAvatarIconButton.h"
#include "game/user/profile/FirstRunGuest.h"

namespace engine {
class Camera;
class Material;
}  // namespace engine

namespace game {

class CommonSceneBg2;
class CreateAvatarCaptureCamera;
class CreateAvatarCaptureConfirmDialog;
class CreateAvatarComplateConfirmDialog;
class CreateAvatarSelectModeDialog;
class CreateAvatarSettingAvatar;
class CreateAvatarUnlockAvatarDialog;
class MenuCharaDeskObject;
class MenuCommonBackButton;
class ProfileMode;
class UIScreenTapObject;

class CreateAvatarController : public BaseSceneController, public FirstRunGuest {
public:
    ENUM(State, INIT = 0, SELECT_MODE = 1, CAPTURE_WEB_CAM = 2, SET_AVATAR_PARTS = 3, FIT_AVATAR = 4,
         BACK_SCENE = 5);
    using SetData = Row<ServerAvatarMstData::AvatarSetData>;

    // Given by the scene.
    Ref<Camera> m_cam;
    std::shared_ptr<const Material> m_matStancilMask;    // the photo's shape
    std::shared_ptr<const Texture> m_tex2dHitcheckFace;  // white where cheeks and paint may go

    bool m_flgInit = false;     // its screen stands
    bool isEditing = false;     // something was changed in this visit
    bool m_nowCapture = false;  // a photo was taken in this visit
    State GetState() const { return m_state; }

    void SetNoneBack(Action<> onBackScene);  // no way back but through the end
    void IconButtonActive(CreateAvatarIconButton::Type type, bool active);
    bool IsReady() const override { return m_flgInit; }
    void ServeFirstRun(Action<> onFinished) override;

    void SetHitEnable(bool enabled);
    Routine EnableHitsAfterDialog();  // so that a second tap on its button doesn't reach what lies behind
    Routine ShowUnlockDialog(SetData set);  // null: the one that it showed last
    void OnShowProfile();

protected:
    void OnAwake() override;
    void _OnDestroy() override;
    void OnLateFrame() override;

private:
    static constexpr Vec2 MSG_SIZE{600.0f, 300.0f};

    void ChangeState(State next);
    void EndState(State next);
    void StartState();

    Routine SetStateInit();
    void FitWindow();
    void InitSelectMode();
    void InitCapture();
    void InitAvatar();
    void InitDialogs();
    void InitProfile();
    void SetSortingOrder();
    void SetStateWebCamCapture();
    void SetStateAvatarParts();
    void HideDialogs();
    Routine HideWipeEffect(Action<> onEndAction);

    void OnSelectCamera(bool fromEditor);
    Routine CheckCaptureCount();
    void OnCaptured();
    void OnClickCapConfirmDialogCapOk();
    void OnClickCapConfirmDialogCancel();

    void OnClickDecision();
    Routine SendAvatarData2Server();
    Routine StartFitAvatar();
    Routine StartBackScene();
    Routine OnClickButtonToMenu();

    Routine HideUnlockDialog();
    Routine Buy(int32_t avatarSetDataId);

    Routine Tell(std::string text, Vec2 size = MSG_SIZE);  // then the player may go on

    State m_state = State::INIT;
    bool isCapturing = false;
    bool m_viewedCaptureDialog = false;
    std::shared_ptr<Texture>
        m_photo;  // the one accepted in this visit; the camera may have seen others since
    bool m_flgNoneBackButton = false;
    bool m_flgAdView = false;
    Action<> m_onBackScene;

    Ref<UIPanel> m_panelSystem, m_panelOnDefault;
    Ref<CommonSceneBg2> m_bg;
    Ref<CreateAvatarSelectModeDialog> m_dialogSelectMode;
    Ref<MenuCharaDeskObject> m_objCharaDesk;
    Ref<GameObject> m_rootCapture, m_rootAvatar;
    Ref<CreateAvatarCaptureCamera> m_captureCam;
    Ref<UIScreenTapObject> m_tapShuter;
    Ref<CreateAvatarIconButton> m_btnCapDeviceChange, m_btnCapChangeAvatar, m_btnAvtComplete, m_btnCancel;
    Ref<MenuCommonBackButton> m_btnMenuBack;
    Ref<CreateAvatarSettingAvatar> m_setAvatar;
    Ref<ProfileMode> m_profile;
    Ref<SceneDialogs> m_dialogs;
    Ref<CommonSprite> m_spFlashCapture;
    Ref<CreateAvatarUnlockAvatarDialog> m_dialogUnlockAvatar;
    Ref<CreateAvatarCaptureConfirmDialog> m_dialogCapConfirm;
    Ref<CreateAvatarComplateConfirmDialog> m_dialogCompleteAvatarConfirm;
    Ref<CommonDialog2::WithButton> m_dialogCapWarning;
    Order m_depth = 0;  // of the next widget while the screen is built
    Vec2 m_view;        // the window's size, for which all has its place
};

}  // namespace game
