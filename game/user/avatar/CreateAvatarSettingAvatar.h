// Where the player dresses his avatar: the monitor with the parts, which can be dragged, the board with all
// sets, and the buttons around them.
//
// A slot is a genre and a number below it, since some genres are worn twice. Each slot has as many parts as
// its largest set so far; what is too many shows nothing.
#pragma once
#include <memory>
#include <vector>

#include "game/record/AvatarSaveData.h"
#include "game/user/avatar/CreateAvatarIconButton.h"
#include "game/user/avatar/CreateAvatarPartsBase.h"

namespace engine {
class Camera;
class UIPanel;
class TextureWidget;
}  // namespace engine

namespace game {

class CommonDialog2;
class CreateAvatarController;
class CreateAvatarMonitor;
class CreateAvatarSelectConfirmDialog;
class CreateAvatarSelectViewer;
class UIUneUneShadow;

class CreateAvatarSettingAvatar : public Component {
public:
    using Genre = ServerAvatarMstData::PARTS_GENRE;

    static constexpr int32_t DIALOG_SELECT_DEFAULT_WIDTH = 750;
    static constexpr int32_t DAILOG_SELECT_DEFAULT_HEIGHT = 640;
    static constexpr float AVATAR_SCALE_MAX = 0.9f;   // while it is dressed
    static constexpr float AVATAR_SCALE_MIN = 0.65f;  // when it slips into the costume
    static constexpr int32_t AVATAR_SIZE = 512;
    static constexpr Genre RANDAM_TARGET_GENRE[] = {Genre::FACE, Genre::EYE,   Genre::EYE_BROW,
                                                    Genre::NOSE, Genre::MOUTH, Genre::BANGS};

    static CreateAvatarSettingAvatar* CreateObject(GameObject* parent);
    void Init(CreateAvatarController* controller, Action<> onChangeCamera,
              std::shared_ptr<const Texture> tex2dHitcheckFace);
    void FitWindow();             // once all stands, and when the window has changed its shape
    Order SetDepth(Order depth);  // each gives the next free one
    Order SetSortingOrder(Order sortingOrder);

    void SetSaveAvatarData();                       // as it was saved last
    void SetTexture(std::shared_ptr<Texture> tex);  // the photo; null for none
    Routine Show();
    void SetHitEnable(bool enabled);
    void IconButtonActive(CreateAvatarIconButton::Type type, bool active);
    void UpdateView();  // after a purchase

    Routine CompleteAvatar(Action<> onComplete);     // takes the picture
    std::shared_ptr<Texture> AvatarTexture() const;  // a copy of it
    AvatarSaveData::PartsInfo GetAvatarPartsSaveData() const;
    Routine StartFitAvatar(Action<> onFit);

    bool m_usePhotoFlg = false;  // the photo is the face
    bool FlgFirstTime() const { return m_flgFirstTime; }

private:
    using Parts = std::vector<Ref<CreateAvatarPartsBase>>;

    void InitAvatar();
    void InitButtons(Action<> onChangeCamera);
    void InitDialogs();
    template <class Work>
    void ForEachSlot(Work work);
    Parts& PartsOf(Genre genre, int32_t genreIndex);
    bool AddMissingParts(Genre genre, int32_t genreIndex, int32_t setIndex);

    void SetGenre(Genre genre, int32_t genreIndex);
    void SelectSetIndex(Genre genre, int32_t genreIndex, int32_t setIndex, bool withDefaultPos,
                        bool showUnlockDialog);
    void OnSelectSet(Genre genre, int32_t genreIndex, int32_t setIndex);
    void FitPhotoToFace();
    void SetShowMoveRange(bool showFlg, bool setButtonInActive);
    void ShowChosenMoveRange();

    void ShowSelectConfirmDialogReset();
    void ResetSelectParts();
    void HideSelectConfirmDialog();
    void ShowSelectConfirmDialogRandom();
    void SetPartsRandom();
    void HideSelectConfirmDialogRandamCancel();
    Routine HideSelectRandomDialog(bool flgRandmExec);

    Ref<CreateAvatarController> controller;
    std::shared_ptr<const Texture> m_tex2dHitcheckFace;
    OrderedMap<Genre, std::vector<Parts>> m_avatarParts2;
    OrderedMap<Genre, Order> m_avatarPartsDepths;  // of parts that come later
    Order m_depthActive = 0;                       // above all genres
    Genre m_activeGenre = Genre::EYE;
    int32_t m_activeGenreIndex = 0;
    bool m_showMoveRange = true;
    CreateAvatarIconButton::Type m_buttonTypeMoveRange = CreateAvatarIconButton::Type::ARIA_ON;
    bool m_flgFirstTime = true;

    struct Worn {
        int32_t setIndex;
        std::vector<Vec3> places;
    };
    OrderedMap<Genre, std::vector<Worn>> m_avatarRandomPrev;  // before chance came

    Ref<UIPanel> m_panelClip, m_panleButtonm;
    Ref<GameObject> m_rootAvatar;
    Ref<Camera> m_camClip;
    std::shared_ptr<Texture> m_rtClip, m_tex2dClipAvatar;
    Ref<TextureWidget> m_uitexCapture;
    Ref<CreateAvatarMonitor> m_monitor;
    Ref<CreateAvatarSelectViewer> m_viewerAvatarSelect;
    Ref<CreateAvatarSelectConfirmDialog> m_dialogSelectConfirmRest;
    Ref<CommonDialog2> m_dialgFirstRandom;
    OrderedMap<CreateAvatarIconButton::Type, Ref<CreateAvatarIconButton>> m_iconButtonList;
    Ref<UIUneUneShadow> m_buttonCameraShadow;
};

}  // namespace game
