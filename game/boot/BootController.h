// The first scene: the maker's logo, while the phone talks to the server; then new asset packs, the title,
// and the way to wherever the player belongs. A phone without a user is offered a new one or that of another
// phone.
//
// The whole of it is one chain of routines: ShowOrvane, CheckDownLoadAssetBundle, (DownLoadAssetBundles,)
// LoadAssetBundle, EndBoot. One that meets an end without a way back shows its dialog and just ends.
#pragma once
#include <string>

#include "engine/draw/Order.h"
#include "game/core/CaptureScreen.h"
#include "game/net/ConnectWebRequestObject.h"
#include "game/scene/BaseSceneController.h"

namespace engine {
class Camera;
}

namespace game {

namespace Inherit {
class BootDialog;
class ConfirmDialog;
class InputDialog;
}  // namespace Inherit

class BootDownloadBar;
class BootTitle;
class CommonDialog2;
class CommonLabel;
class ConnectBinaryObject;
class LoadingObject2;
class UIScreenTapObject;

class BootController : public BaseSceneController {
public:
    static constexpr float LOADING_OBJECT_DELAY_TIME = 2.0f;

    // Stand in the scene.
    Ref<CommonSprite> m_spOrvane;
    Ref<Camera> m_cam;

protected:
    void OnAwake() override;

private:
    using ConnectType = ConnectWebRequestObject::ConnectType;
    using ResponseCode = ConnectWebRequestObject::ResponseCode;

    // --- Building ---
    Order InitDialogs(UIPanel& panel, Order depth);
    Order InitInheritDialogs(UIPanel& panel, Order depth);

    // --- Logo and server ---
    Routine ShowOrvane();
    Routine FindUser();  // asks the server who plays on this phone
    Routine ShowLoadingObject(float delay);
    Routine Connect(bool withDialog);  // sends what m_connector holds, until it is answered
    Routine LoadIcon(int32_t iconVersion);
    Routine SendDailyResults();
    Routine SendMatchReports();
    Routine SendRecords();
    Routine SendErrorLog(std::string text);
    void KeepRestoredUser();  // after the account of another phone or an earlier one has come
    void ShowFatalError();

    // --- Asset packs ---
    void CheckDownLoadAssetBundle();
    Routine DownLoadAssetBundles();
    Routine LoadAssetBundle();
    Routine ClearAssetBundles();

    // --- Title ---
    Routine ShowTitle();
    Routine EndBoot();
    Routine LeaveTo(std::string scene);  // from the title's sky through its white
    void ReturnToMatch();

    // --- The account of another phone ---
    using Then = Action<>;
    Routine ShowInheritBootDialog();
    Routine ShowInheritInputDialog();
    Routine ShowInheritConfirmDialog();
    Routine HideInheritBootDialog(Then then);
    Routine HideInheritInputDialog(Then then);
    Routine HideInheritConfirmDialog(Then then);
    Routine ShowMsgDialog(std::string text, Then onTap, Then onShown);
    Routine HideMsgDialog(Then then);
    // A message of this size, and what follows its tap.
    void ShowMessage(int32_t width, int32_t height, std::string text, Then then);
    void NewStart();
    void ExecInherit(std::string name, std::string code);
    Routine ConnectInherit(std::string name, std::string code, Action<ResponseCode> onFinish);
    void EndInherit(ResponseCode result);
    void LeaveInherit();
    Routine CaptureScreenShot();
    void EndFlash();

    // The routine as something that can follow later.
    template <class Method>
    Then Later(Method method) {
        return Bind(this, [this, method] { StartRoutine((this->*method)()); });
    }

    Ref<ConnectWebRequestObject> m_connector;  // for every request in turn
    Ref<ConnectBinaryObject> m_connectorIcon;
    Ref<ConnectErrorDialog> m_dialogError;  // from which there is no way on
    Ref<CommonSprite> m_spBg;
    Ref<CommonDialog2> m_dialogReturn;  // offers the match that was interrupted
    Ref<CommonDialog2> m_dialogDl;
    Ref<Inherit::BootDialog> m_dialogInheritBoot;  // these three only without a user
    Ref<Inherit::InputDialog> m_dialogInheritInput;
    Ref<Inherit::ConfirmDialog> m_dialogInheritConfirm;
    Ref<CommonDialog2> m_dialogMsg;
    Ref<LoadingObject2> m_loading2;
    Ref<UIScreenTapObject> m_objScreenTap;
    Ref<BootTitle> m_title;
    Ref<BootDownloadBar> m_downloadBar;
    RoutineHandle m_showTitle;
    RoutineHandle m_showLoading;
    Ref<CommonSprite> m_spCaptureFlash;
    Ref<CommonLabel> m_labelAppInfo;
    bool m_isRestored = false;  // the server knew the phone, which had no user
    bool m_tapped = false;      // the title
};

}  // namespace game
