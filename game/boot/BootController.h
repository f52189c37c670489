// The first scene: the maker's logo, while the phone talks to the server; then new asset packs, the title,
// and the way to wherever the player belongs. A phone without a user is offered a new one or that of another
// phone.
//
// The whole of it is one chain of routines: ShowOrvane, CheckDownLoadAssetBundle, (DownLoadAssetBundles,)
// LoadAssetBundle, EndBoot. One that meets an end without a way back shows its dialog and just ends.
#pragma once
#include <optional>
#include <string>

#include "engine/draw/Order.h"
#include "game/core/CaptureScreen.h"
#include "game/scene/BaseSceneController.h"
#include "game/scene/SceneDialogs.h"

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
class CommonLabel;
class ConnectBinaryObject;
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
    using ConnectType = SceneDialogs::ConnectType;
    using ResponseCode = SceneDialogs::ResponseCode;

    // --- Building ---
    Order InitDialogs(UIPanel& panel, Order depth);
    Order InitInheritDialogs(UIPanel& panel, Order depth);

    // --- Logo and server ---
    Routine ShowOrvane();
    Routine FindUser();  // asks the server who plays on this phone
    Routine ShowLoadingObject(float delay);
    Routine Connect(ConnectType type, ConnectForm fields, bool withDialog);  // which asks to try again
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

    // --- The account of another phone: BootInherit.cpp ---
    Routine OfferUser();  // a new one, or
    Routine TakeOverUser();
    Routine ShowCodes();
    Routine WaitForChoice(Ref<CommonDialog2> dialog);

    Ref<SceneDialogs> m_dialogs;
    Ref<ConnectBinaryObject> m_connectorIcon;
    Ref<ConnectErrorDialog> m_dialogError;  // from which there is no way on
    Ref<CommonSprite> m_spBg;
    Ref<CommonDialog2> m_dialogReturn;  // offers the match that was interrupted
    Ref<CommonDialog2> m_dialogDl;
    Ref<Inherit::BootDialog> m_dialogInheritBoot;  // these three only without a user
    Ref<Inherit::InputDialog> m_dialogInheritInput;
    Ref<Inherit::ConfirmDialog> m_dialogInheritConfirm;
    std::optional<bool> m_goesOn;  // what the player has chosen in one of them: on, or the other way
    std::string m_inheritName, m_inheritCode;
    Ref<UIScreenTapObject> m_objScreenTap;
    Ref<BootTitle> m_title;
    Ref<BootDownloadBar> m_downloadBar;
    RoutineHandle m_showTitle;
    RoutineHandle m_showLoading;
    Ref<CommonLabel> m_labelAppInfo;
    bool m_isRestored = false;  // the server knew the phone, which had no user
    bool m_tapped = false;      // the title
};

}  // namespace game
