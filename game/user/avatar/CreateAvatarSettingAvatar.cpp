/*
 * Runs the screen on which the avatar is dressed: it holds the part objects of each genre and
 * slot, reacts to the board, the buttons and the dialogs, and at the end turns the result into a
 * texture. The board's list keeps the chosen set index of each slot and the parts keep their
 * places, so both must be changed together; SelectSetIndex does this for taps and random picks.
 * Whatever may change the face is followed by FitPhotoToFace, which settles whether the photo is
 * seen. Init builds everything, SetSaveAvatarData then lays the saved avatar over it, and
 * CompleteAvatar takes the picture before StartFitAvatar shrinks the avatar away.
 */
#include "game/user/avatar/CreateAvatarSettingAvatar.h"

#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/draw/Drawing.h"
#include "engine/kernel/Log.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Chance.h"
#include "game/core/Constants.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/Util.h"
#include "game/record/ServerUserAvatarData.h"
#include "game/sound/SoundManager.h"
#include "game/ui/CommonDialog2.h"
#include "game/ui/UIUneUneShadow.h"
#include "game/user/avatar/CreateAvatarController.h"
#include "game/user/avatar/CreateAvatarMonitor.h"
#include "game/user/avatar/CreateAvatarSelectConfirmDialog.h"
#include "game/user/avatar/CreateAvatarSelectViewer.h"

namespace game {
namespace {

using ViewAnimeType = BaseCommonDialog::ViewAnimeType;
using ButtonType = CreateAvatarIconButton::Type;

constexpr float DIALOG_TIME = 0.3f;
constexpr float TOP_ADJUST = 0.2f;
// These are places in the genre's list, as the parts and the board use them. Saved layouts hold
// m_genreSetId instead, which is what PHOTO_SET_ID below is compared with.
constexpr int32_t PHOTO_SET = 0, DRAWN_SET = 1;  // of the genre FACE
constexpr int32_t PHOTO_SET_ID = 1;
constexpr Order GENRE_ROOM = 50;  // depths for parts that come later
constexpr Vec3 FIRST_RANDOM_POS{0, -240};

constexpr float MONITOR_FROM_TOP = 417.0f;

}  // namespace

CreateAvatarSettingAvatar* CreateAvatarSettingAvatar::CreateObject(GameObject* parent) {
    return Util::CreateObject<CreateAvatarSettingAvatar>(parent, "CreateAvatarSettingAvatar");
}

// --- Building ---

void CreateAvatarSettingAvatar::Init(CreateAvatarController* controller_, Action<> onChangeCamera,
                                     std::shared_ptr<const Texture> tex2dHitcheckFace) {
    controller = controller_;
    m_tex2dHitcheckFace = std::move(tex2dHitcheckFace);
    const Order depth = controller->GetUIPanel()->Depth() + 1;
    m_panelClip = Util::CreateObject<UIPanel>(&gameObject(), "PanelClip");
    m_panelClip->gameObject().SetLayer(ConstantsLayerName::L_WEBCAM_ID);
    m_panleButtonm = Util::CreateObject<UIPanel>(&gameObject(), "PanelButton");
    for (const auto& panel : {m_panelClip, m_panleButtonm}) {
        panel->SetDepth(depth);
        controller->AddUIPanel(panel.get());
    }
    // Holds the saved wish until SetTexture runs, which puts the photo on only if this is set.
    m_usePhotoFlg = AvatarSaveData::instance().GetPhotoUseFlg();
    InitDialogs();

    m_viewerAvatarSelect =
        Util::CreateObject<CreateAvatarSelectViewer>(&gameObject(), "CreateAvatarSelectViewer", false);
    m_viewerAvatarSelect->Init(Bind(this, &CreateAvatarSettingAvatar::SetGenre),
                               Bind(this, &CreateAvatarSettingAvatar::OnSelectSet));

    m_monitor = Util::CreateObject<CreateAvatarMonitor>(&gameObject(), "Monitor");
    m_monitor->Init();
    m_monitor->transform().SetLocalScale(Scale(1.45f));
    m_monitor->SwingKigurumiSilhouette();

    // The order matters: SetGenre walks the parts that InitAvatar makes, and SetShowMoveRange at
    // the end needs the area button from InitButtons.
    InitAvatar();
    InitButtons(std::move(onChangeCamera));
    SetGenre(Genre::EYE, 0);
    // InitAvatar built each slot with set 0, which for the face is the photo. The drawn face is
    // put on here, before the loop below reports each slot's set to the list.
    for (const auto& part : PartsOf(Genre::FACE, 0)) part->SelectSetIndex(DRAWN_SET, true);
    ForEachSlot([&](Genre genre, int32_t slot, Parts& parts) {
        if (!parts.empty())
            m_viewerAvatarSelect->m_scrollViewerSelectParts->SetSelectPartsIndex(genre, slot,
                                                                                 parts[0]->GetSetIndex());
    });
    SetShowMoveRange(true, true);
}

void CreateAvatarSettingAvatar::InitDialogs() {
    GameObject* system = &controller->GetUIPanel(Constants::PANEL_NAME_SYSTEM)->gameObject();
    m_dialogSelectConfirmRest =
        Util::CreateObject<CreateAvatarSelectConfirmDialog>(system, "CreateAvatarSelectConfirmDialog", false);
    m_dialogSelectConfirmRest->Init(true);

    m_dialgFirstRandom = Util::CreateObject<CommonDialog2>(system, "SelectFirstRandomConfirmDialog", false);
    m_dialgFirstRandom->Init(true);
    m_dialgFirstRandom->SetSize(700, 400);
    m_dialgFirstRandom->GetLabel(BaseCommonDialog::DEFAULT_MSG_LABEL_KEY)
        ->SetParam({{CommonLabel::ParamType::POS, Vec3{0, 30}},
                    {CommonLabel::ParamType::SIZE, 38},
                    {CommonLabel::ParamType::SPACING_Y, 0},
                    {CommonLabel::ParamType::TEXT, "パーツをランダムで\n設定しますか？"}});
    // Both answers start the same routine. The inner function takes yes by value, since it is
    // called long after this lambda is gone.
    const auto answer = [&](bool yes) {
        return Bind(this, [this, yes] { StartRoutine(HideSelectRandomDialog(yes)); });
    };
    m_dialgFirstRandom->AddTextButton("yes", "はい", {160, -135}, CommonDialog2::TILT_RIGHT, answer(true));
    m_dialgFirstRandom->AddTextButton("no", "いいえ", {-150, -160}, CommonDialog2::TILT_LEFT, answer(false));
    m_dialgFirstRandom->SetDepth(0);
    m_dialgFirstRandom->SetPos(FIRST_RANDOM_POS);
}

// The camera sees the square of the avatar's own units, a pixel each.
void CreateAvatarSettingAvatar::InitAvatar() {
    m_rootAvatar = Util::CreateGameObject(&m_panelClip->gameObject(), "RootAvatar");
    m_rootAvatar->transform().SetLocalScale(Scale(AVATAR_SCALE_MAX));
    // CompleteAvatar copies the bytes of the target straight into the second texture, so the two
    // must keep the same size.
    m_rtClip = Texture::CreateTarget(AVATAR_SIZE, AVATAR_SIZE);
    m_tex2dClipAvatar = Texture::Create(AVATAR_SIZE, AVATAR_SIZE);
    m_camClip = Util::CreateObject<Camera>(m_rootAvatar.get(), "CameraClip");
    m_camClip->SetPlanes(-10.0f, 10.0f);
    // Clearing to alpha 0 leaves everything around the avatar transparent in the finished picture.
    m_camClip->SetClear(Camera::Clear::COLOR, Color{0, 0, 0, 0});
    m_camClip->SetLayers(1u << ConstantsLayerName::L_WEBCAM_ID);
    m_camClip->SetDepth(1.0f);
    m_camClip->SetTarget(m_rtClip);
    m_uitexCapture = Util::CreateObject<TextureWidget>(m_rootAvatar.get(), "TexCapture", false);

    auto& master = ServerAvatarMstData::instance();
    for (const Genre genre : EnumValues<Genre>()) {
        auto& slots = m_avatarParts2[genre];
        m_avatarPartsDepths[genre] = 0;
        const auto data = master.GetAvatarGenreData(genre);
        // One slot for each of the genre's m_viewNum places; a genre without data keeps an empty
        // list. The slot has to be added before AddMissingParts, which looks it up with at().
        for (int32_t slot = 0; data && slot < data->m_viewNum; ++slot) {
            slots.emplace_back();
            AddMissingParts(genre, slot, 0);
        }
    }
}

void CreateAvatarSettingAvatar::InitButtons(Action<> onChangeCamera) {
    const auto add = [&](std::string name, ButtonType type, Action<> onClick) {
        auto* button = Util::CreateObject<CreateAvatarIconButton>(&m_panleButtonm->gameObject(), name);
        button->Init(type);
        button->SetClickAction(std::move(onClick));
        // The type given here stays the key for good. The area button is found under ARIA_ON even
        // while it displays ARIA_OFF.
        m_iconButtonList[type] = button;
        return button;
    };
    auto* camera = add("modeCamButton", ButtonType::MODE_CAM, std::move(onChangeCamera));
    m_buttonCameraShadow = Util::CreateObject<UIUneUneShadow>(&camera->gameObject(), "Shadow");
    m_buttonCameraShadow->Init();
    m_buttonCameraShadow->Show(0.0f, 0.8f);
    add("resetButton", ButtonType::RESET,
        Bind(this, &CreateAvatarSettingAvatar::ShowSelectConfirmDialogReset));
    add("areaButton", ButtonType::ARIA_ON, Bind(this, [this] { SetShowMoveRange(!m_showMoveRange, true); }));
    add("randomButton", ButtonType::RANDAM,
        Bind(this, &CreateAvatarSettingAvatar::ShowSelectConfirmDialogRandom));
    auto* profile =
        add("profileButton", ButtonType::PROFILE, Bind(this, [this] { controller->OnShowProfile(); }));
    profile->m_spBg->transform().SetLocalScale(Scale(1.1f));
}

void CreateAvatarSettingAvatar::FitWindow() {
    const int32_t width = ViewArea::ViewWidth(), height = ViewArea::ViewHeight();
    const int32_t addHeight = ViewArea::AddedHeight() / 2;
    m_viewerAvatarSelect->SetSize(DIALOG_SELECT_DEFAULT_WIDTH, DAILOG_SELECT_DEFAULT_HEIGHT,
                                  width - DIALOG_SELECT_DEFAULT_WIDTH, addHeight);
    // Sets the board on the window's bottom edge. In a window 1400 high, with a default board
    // height of 640 and 60 added, the board is 700 high and its centre goes to -350, so it ends at
    // -700.
    m_viewerAvatarSelect->transform().SetLocalPosition(
        {0.0f, static_cast<float>(-(height - addHeight - DAILOG_SELECT_DEFAULT_HEIGHT) / 2)});
    const auto side = static_cast<float>(width / 2 - 95);
    const float top = ViewArea::SafeAreaTopHeight(TOP_ADJUST), y = top - MONITOR_FROM_TOP;
    // Monitor and avatar share one y, and the buttons at the sides are placed from it too, so they
    // move as a group when the safe area changes.
    m_monitor->transform().SetLocalPosition({0.0f, y});
    m_rootAvatar->transform().SetLocalPosition({0.0f, y});
    // The share of the window's height that the avatar covers at full scale: 500 units at scale
    // 1.2 in a window 1200 high give 0.5. It depends on the height, so it has to be worked out
    // again whenever the window changes.
    m_camClip->SetOrthographic(static_cast<float>(AVATAR_SIZE) / static_cast<float>(height) *
                               AVATAR_SCALE_MAX);
    const auto place = [this](ButtonType type, Vec3 pos) {
        m_iconButtonList[type]->transform().SetLocalPosition(pos);
    };
    const CommonSprite& camera = *m_iconButtonList[ButtonType::MODE_CAM]->m_spBg;
    // Measured to the button's middle: a button 100 high has its centre 70 below the safe top,
    // which leaves a gap of 20.
    place(ButtonType::MODE_CAM, {0.0f, top - static_cast<float>(camera.height() / 2) - 20.0f});
    place(ButtonType::RESET, {side, y - 120.0f});
    place(ButtonType::ARIA_ON, {side, y + 80.0f});
    place(ButtonType::RANDAM, {-side, y - 120.0f});
    place(ButtonType::PROFILE, {-side, y + 80.0f});
}

Order CreateAvatarSettingAvatar::SetDepth(Order depth) {
    // Monitor and photo take the lowest depths, so that the parts lie over the photo.
    depth = SetDepths(depth, m_monitor, m_uitexCapture);
    for (const Genre genre : ServerAvatarMstData::instance().GetOrderAscGenre()) {
        m_avatarPartsDepths[genre] = depth;
        for (const Parts& parts : m_avatarParts2[genre])
            for (const auto& part : parts) depth = part->SetDepth(depth);
        // Parts are also made later, when a set needs more of them than the slot has. If a genre
        // ends at depth 112, the next one starts at 162.
        depth += GENRE_ROOM;
    }
    // The slot being edited is lifted above all genres to this depth. SetGenre is called again
    // because the parts were just given their ordinary depths, and the active ones must be raised
    // anew.
    m_depthActive = depth;
    SetGenre(m_activeGenre, m_activeGenreIndex);
    depth = SetDepths(depth + 2, m_viewerAvatarSelect, m_dialogSelectConfirmRest, m_dialgFirstRandom);
    for (const ButtonType type :
         {ButtonType::RESET, ButtonType::ARIA_ON, ButtonType::RANDAM, ButtonType::PROFILE})
        depth = m_iconButtonList[type]->SetDepth(depth);
    // The inner call runs first, so the shadow gets the lower depth and the camera button lies
    // over it.
    return m_iconButtonList[ButtonType::MODE_CAM]->SetDepth(m_buttonCameraShadow->SetDepth(depth));
}

Order CreateAvatarSettingAvatar::SetSortingOrder(Order sortingOrder) {
    sortingOrder = m_viewerAvatarSelect->SetSortingOrder(m_monitor->SetSortingOrder(sortingOrder));
    // The clip panel comes after the button panel and so gets the higher order.
    for (const auto& panel : {m_panleButtonm, m_panelClip}) {
        panel->SetOrder(sortingOrder++);
    }
    return sortingOrder;
}

// --- Slots and sets ---

template <class Work>
void CreateAvatarSettingAvatar::ForEachSlot(Work work) {
    for (auto& [genre, slots] : m_avatarParts2)
        for (std::size_t slot = 0; slot < slots.size(); ++slot)
            work(genre, static_cast<int32_t>(slot), slots[slot]);
}

CreateAvatarSettingAvatar::Parts& CreateAvatarSettingAvatar::PartsOf(Genre genre, int32_t genreIndex) {
    // The slot must be one that InitAvatar made; at() throws for an index beyond them.
    return m_avatarParts2[genre].at(static_cast<std::size_t>(genreIndex));
}

bool CreateAvatarSettingAvatar::AddMissingParts(Genre genre, int32_t genreIndex, int32_t setIndex) {
    const auto set = ServerAvatarMstData::instance().GetAvatarSetData(genre, setIndex);
    Parts& parts = PartsOf(genre, genreIndex);
    bool added = false;
    // Only ever adds. A slot with one part that gets a set of three is given parts 1 and 2, and
    // going back to a smaller set leaves all three in place. An unknown set adds nothing and
    // returns false.
    while (set && parts.size() < set->m_partsInfos.size()) {
        CreateAvatarPartsBase* part = CreateAvatarPartsBase::CreateObject(genre, m_rootAvatar.get());
        // The current size is the index of the new part, as it is appended only further down.
        // Touching a part makes its slot the active one; the check spares a full SetGenre when it
        // already is.
        part->Init(genre, genreIndex, setIndex, static_cast<int32_t>(parts.size()), m_tex2dHitcheckFace,
                   Bind(this, [this](Genre touched, int32_t slot) {
                       if (touched != m_activeGenre || slot != m_activeGenreIndex) SetGenre(touched, slot);
                   }));
        part->onMoved = Bind(this, [this] { controller->isEditing = true; });
        // A part made late has missed earlier calls of SetShowMoveRange, so it takes over the
        // present state here.
        part->ShowMoveRange(m_showMoveRange);
        m_avatarPartsDepths[genre] = part->SetDepth(m_avatarPartsDepths[genre]);
        parts.push_back(part);
        added = true;
    }
    return added;
}

void CreateAvatarSettingAvatar::SetGenre(Genre genre, int32_t genreIndex) {
    m_activeGenre = genre;
    m_activeGenreIndex = genreIndex;
    m_viewerAvatarSelect->m_scrollViewerSelectGenre->SetSelectGenre(genre, genreIndex);
    m_viewerAvatarSelect->m_scrollViewerSelectParts->ChangeGenre(genre, genreIndex);
    // Goes through all parts, not just the new slot's, so the slot edited before is switched off
    // in the same pass.
    ForEachSlot([&](Genre one, int32_t slot, Parts& parts) {
        for (const auto& part : parts) part->SetEditActive(one == genre && slot == genreIndex, m_depthActive);
    });
}

void CreateAvatarSettingAvatar::SelectSetIndex(Genre genre, int32_t genreIndex, int32_t setIndex,
                                               bool withDefaultPos, bool showUnlockDialog) {
    LogInfo("SelectSetIndex genre:" + std::string(EnumName(genre)) + " setIndex:" + std::to_string(setIndex));
    const auto set = ServerAvatarMstData::instance().GetAvatarSetData(genre, setIndex);
    if (!set) {
        LogInfo("SelectSetIndex ERROR Not Found SetData genre:" + std::string(EnumName(genre)));
        return;
    }
    // A set the player doesn't own is never put on here. A tap offers to unlock it, while random
    // picks and undoing them pass false and leave the slot quietly as it is.
    if (!ServerUserAvatarData::instance().HasSetData(set->m_id)) {
        if (showUnlockDialog) controller->StartRoutine(controller->ShowUnlockDialog(set));
        return;
    }
    // Parts already there are switched to the set; those still lacking are then made with it from
    // the start.
    for (const auto& part : PartsOf(genre, genreIndex)) part->SelectSetIndex(setIndex, withDefaultPos);
    const bool added = AddMissingParts(genre, genreIndex, setIndex);
    m_viewerAvatarSelect->m_scrollViewerSelectParts->SetSelectPartsIndex(genre, genreIndex, setIndex);
    // Looks at the index alone. FitPhotoToFace later also asks whether there is a picture.
    if (genre == Genre::FACE) m_usePhotoFlg = setIndex == PHOTO_SET;
    // New parts don't know yet whether they are being edited, and SetGenre tells them. It also
    // makes this slot the active one, so a caller that changes several slots has to put the old
    // choice back, as SetPartsRandom does.
    if (added) SetGenre(genre, genreIndex);
}

void CreateAvatarSettingAvatar::OnSelectSet(Genre genre, int32_t genreIndex, int32_t setIndex) {
    SelectSetIndex(genre, genreIndex, setIndex, true, true);
    // Has to follow the selection, because it reads the face's index back from the list.
    FitPhotoToFace();
    controller->isEditing = true;
}

// The photo shows, and the server is told so, exactly when it is the face.
void CreateAvatarSettingAvatar::FitPhotoToFace() {
    const int32_t face = m_viewerAvatarSelect->m_scrollViewerSelectParts->GetSelectIndex(Genre::FACE, 0);
    // Both are needed: with face index 0 but no texture the flag becomes false and the widget is
    // hidden. Slot 0 alone decides.
    m_usePhotoFlg = face == PHOTO_SET && m_uitexCapture->GetTexture();
    m_uitexCapture->gameObject().SetActive(m_usePhotoFlg);
}

void CreateAvatarSettingAvatar::SetTexture(std::shared_ptr<Texture> tex) {
    m_uitexCapture->SetTexture(tex);
    if (tex) m_uitexCapture->MakePixelPerfect();
    auto& list = *m_viewerAvatarSelect->m_scrollViewerSelectParts;
    const auto slots = static_cast<int32_t>(m_avatarParts2[Genre::FACE].size());
    for (int32_t slot = 0; slot < slots; ++slot) {
        // Without a picture the face falls back to the drawn one. With one, it is put on only if
        // the photo was in use; otherwise the face stays and the photo is merely on offer in the
        // list.
        if (!tex || m_usePhotoFlg) SelectSetIndex(Genre::FACE, slot, tex ? PHOTO_SET : DRAWN_SET, true, true);
        list.SetUseParts(Genre::FACE, slot, PHOTO_SET, tex != nullptr);
    }
    // Set before the list is told to work out again which icons it shows.
    list.m_hasPhoto = tex != nullptr;
    list.SetActiveParts();
    list.ResetPositionWithScroll();
    FitPhotoToFace();
}

// --- Saving ---

AvatarSaveData::PartsInfo CreateAvatarSettingAvatar::GetAvatarPartsSaveData() const {
    AvatarSaveData::PartsInfo info;
    for (const auto& [genre, indexes] : m_viewerAvatarSelect->m_scrollViewerSelectParts->SelectIndexs()) {
        auto& entries = info[genre];
        for (std::size_t slot = 0; slot < indexes.size(); ++slot) {
            const auto set = ServerAvatarMstData::instance().GetAvatarSetData(genre, indexes[slot]);
            if (!set) continue;
            auto& entry = entries.emplace_back();
            // Stores the id and not the place in the list, since loading looks the set up by this
            // id and then finds its current place.
            entry.m_setId = set->m_genreSetId;
            // Places go out in part order, the order in which they are read back. A slot may hold
            // more parts than its set uses, and their places are written as well.
            for (const auto& part : m_avatarParts2.Find(genre)->at(slot))
                entry.m_listPos.push_back(part->PartsSpPos());
        }
    }
    return info;
}

void CreateAvatarSettingAvatar::SetSaveAvatarData() {
    auto& save = AvatarSaveData::instance();
    auto& master = ServerAvatarMstData::instance();
    // Comes before the layout, so that a face saved there has the last word over the one
    // SetTexture picks.
    SetTexture(save.GetCaptureTex());
    // With nothing saved the layout is empty, the loop does nothing and the starting set of each
    // slot remains.
    const auto layout = save.GetAvatarPartsInfo().value_or(AvatarSaveData::PartsInfo());
    for (const auto& [genre, entries] : layout) {
        // The saved layout and the present master data may differ in their number of slots. With 3
        // saved and 2 existing, the first 2 are restored.
        const std::size_t slots = std::min(entries.size(), m_avatarParts2[genre].size());
        for (std::size_t i = 0; i < slots; ++i) {
            const auto set = master.GetAvatarSetDataFromSetId(genre, entries[i].m_setId);
            // A set that is no longer known or not open is passed over, and the slot keeps what it
            // wears.
            if (!set || !master.IsOpenSetData(*set)) continue;
            const auto slot = static_cast<int32_t>(i);
            const int32_t setIndex = master.GetAvatarSetDataIndex(genre, *set);
            // Does the work of SelectSetIndex by hand, so no unlock dialog can open during
            // loading.
            m_viewerAvatarSelect->m_scrollViewerSelectParts->SetSelectPartsIndex(genre, slot, setIndex);
            Parts& parts = PartsOf(genre, slot);
            for (const auto& part : parts) part->SelectSetIndex(setIndex, true);
            AddMissingParts(genre, slot, setIndex);
            const auto& places = entries[i].m_listPos;
            // Must come after the set is chosen, as that puts the parts at their default places.
            // The smaller count rules, so parts without a saved place stay at the default.
            for (std::size_t p = 0; p < std::min(parts.size(), places.size()); ++p)
                parts[p]->SetPartsSpPos(places[p]);
        }
    }
    // The layout may name the photo although the picture itself is gone; the drawn face then takes
    // its place.
    const auto* faces = layout.Find(Genre::FACE);
    if (faces && !faces->empty() && faces->front().m_setId == PHOTO_SET_ID && !save.ExistCaptureTex())
        SelectSetIndex(Genre::FACE, 0, DRAWN_SET, true, true);
    // Besides choosing the first tab of work, this tells the parts made in the loop above whether
    // they are being edited.
    SetGenre(Genre::EYE, 0);
    FitPhotoToFace();
}

// --- Showing ---

Routine CreateAvatarSettingAvatar::Show() {
    m_viewerAvatarSelect->Show(DIALOG_TIME);
    // The offer of a random start comes at most once for this object, and only while no finished
    // avatar exists. The flag is cleared before the wait, so a second Show in the meantime doesn't
    // ask again.
    const bool isFirst = m_flgFirstTime && !AvatarSaveData::instance().ExistAvatarTex();
    m_flgFirstTime = false;
    if (!isFirst) co_return;
    controller->SetHitEnable(false);
    co_await Seconds(DIALOG_TIME);
    controller->SetHitEnable(false);  // the wipe may have gone meanwhile
    m_dialgFirstRandom->Show(DIALOG_TIME, ViewAnimeType::LEFT_IN_OUT_EASE_BACK);
}

void CreateAvatarSettingAvatar::SetHitEnable(bool enabled) {
    for (const auto& [type, button] : m_iconButtonList) button->SetClickActionEnable(enabled);
    m_viewerAvatarSelect->SetHitEnable(enabled);
}

void CreateAvatarSettingAvatar::IconButtonActive(ButtonType type, bool active) {
    if (const auto* button = m_iconButtonList.Find(type)) (*button)->gameObject().SetActive(active);
}

void CreateAvatarSettingAvatar::UpdateView() {
    m_viewerAvatarSelect->m_scrollViewerSelectParts->UpdateView();
}

void CreateAvatarSettingAvatar::SetShowMoveRange(bool showFlg, bool setButtonInActive) {
    m_showMoveRange = showFlg;
    ForEachSlot([&](Genre, int32_t, Parts& parts) {
        for (const auto& part : parts) part->ShowMoveRange(showFlg);
    });
    // The button shows ARIA_OFF only for a hiding that the player is meant to see as a choice.
    // Hiding with false as second argument leaves it at ARIA_ON, which is how ShowChosenMoveRange
    // recognises a passing one.
    m_buttonTypeMoveRange = setButtonInActive && !showFlg ? ButtonType::ARIA_OFF : ButtonType::ARIA_ON;
    m_iconButtonList[ButtonType::ARIA_ON]->SetType(m_buttonTypeMoveRange);
}

// As the player wants it, after they were hidden for a while.
void CreateAvatarSettingAvatar::ShowChosenMoveRange() {
    if (m_buttonTypeMoveRange == ButtonType::ARIA_ON && !m_showMoveRange) SetShowMoveRange(true, true);
}

// --- Taking everything off ---

void CreateAvatarSettingAvatar::ShowSelectConfirmDialogReset() {
    controller->SetHitEnable(false);
    // The same dialog also serves the random pick, so mode, texts and handlers are set afresh each
    // time it opens.
    auto& dialog = *m_dialogSelectConfirmRest;
    dialog.SetReset();
    dialog.SetMessage("選択しているパーツを\nすべてはずします\nよろしいでしょうか？");
    dialog.ButtonTextOk("リセット");
    dialog.OnClickOk(Bind(this, &CreateAvatarSettingAvatar::ResetSelectParts));
    dialog.ButtonTextCancel("やめる");
    dialog.OnClickCancel(Bind(this, &CreateAvatarSettingAvatar::HideSelectConfirmDialog));
    dialog.Show(DIALOG_TIME, ViewAnimeType::LEFT_IN_OUT_EASE_BACK);
}

void CreateAvatarSettingAvatar::ResetSelectParts() {
    HideSelectConfirmDialog();
    const bool hasPhoto = m_uitexCapture->GetTexture() != nullptr;
    ForEachSlot([&](Genre genre, int32_t slot, Parts& parts) {
        // Set 0 is the bare state, except that for the face it is the photo. Without a picture the
        // face therefore goes to 1 while the other genres go to 0.
        const int32_t setIndex = genre == Genre::FACE && !hasPhoto ? DRAWN_SET : 0;
        for (const auto& part : parts) part->SelectSetIndex(setIndex, true);
        m_viewerAvatarSelect->m_scrollViewerSelectParts->SetSelectPartsIndex(genre, slot, setIndex);
    });
    FitPhotoToFace();
}

void CreateAvatarSettingAvatar::HideSelectConfirmDialog() {
    // Shared by cancelling the reset, carrying it out and accepting a random pick. Touches come
    // back through the controller's routine and not at once.
    controller->isEditing = true;
    m_dialogSelectConfirmRest->Hide(DIALOG_TIME, ViewAnimeType::RIGHT_IN_OUT_EASE_BACK);
    controller->StartRoutine(controller->EnableHitsAfterDialog());
    ShowChosenMoveRange();
}

// --- Chance ---

void CreateAvatarSettingAvatar::ShowSelectConfirmDialogRandom() {
    controller->SetHitEnable(false);
    // Emptied first, because the loop appends one entry per slot and the position in the list
    // stands for the slot number when it is undone.
    m_avatarRandomPrev.Clear();
    ForEachSlot([&](Genre genre, int32_t slot, Parts& parts) {
        Worn& worn = m_avatarRandomPrev[genre].emplace_back();
        worn.setIndex = m_viewerAvatarSelect->m_scrollViewerSelectParts->GetSelectIndex(genre, slot);
        for (const auto& part : parts) worn.places.push_back(part->PartsSpPos());
    });
    // The first pick is on the avatar before the dialog asks about it. The dialog's random button
    // picks again without a new snapshot, so going back leads to the state before the first pick.
    SetPartsRandom();
    if (m_showMoveRange) SetShowMoveRange(false, false);
    auto& dialog = *m_dialogSelectConfirmRest;
    dialog.SetRandom();
    dialog.SetMessage("ランダムでパーツを変更しました。\nこれでよろしいでしょうか？");
    dialog.ButtonTextOk("決定");
    dialog.OnClickOk(Bind(this, &CreateAvatarSettingAvatar::HideSelectConfirmDialog));
    dialog.ButtonTextCancel("戻す");
    dialog.OnClickCancel(Bind(this, &CreateAvatarSettingAvatar::HideSelectConfirmDialogRandamCancel));
    dialog.OnClickRandom(Bind(this, &CreateAvatarSettingAvatar::SetPartsRandom));
    dialog.Show(DIALOG_TIME, ViewAnimeType::LEFT_IN_OUT_EASE_BACK);
}

void CreateAvatarSettingAvatar::SetPartsRandom() {
    auto& master = ServerAvatarMstData::instance();
    // Remembered because SelectSetIndex makes a slot active whenever it has to add parts to it.
    const Genre genreBefore = m_activeGenre;
    const int32_t slotBefore = m_activeGenreIndex;
    for (const Genre genre : RANDAM_TARGET_GENRE) {
        const auto candidates = master.GetAvatarSetDataListRandom(genre);
        if (candidates.empty()) continue;
        const auto slots = static_cast<int32_t>(m_avatarParts2[genre].size());
        for (int32_t slot = 0; slot < slots; ++slot) {
            const auto& set = candidates[static_cast<std::size_t>(
                Chance().Int(0, static_cast<int32_t>(candidates.size())))];
            // There is no second draw: if the set drawn is not owned or not open, the slot keeps
            // what it wears.
            if (!ServerUserAvatarData::instance().HasSetData(set->m_id) || !master.IsOpenSetData(*set))
                continue;
            // A face that shows the photo keeps it, and so does a genre with fewer than two sets,
            // where there is no drawn face to switch to.
            const bool keepsPhoto =
                genre == Genre::FACE &&
                (m_viewerAvatarSelect->m_scrollViewerSelectParts->GetSelectIndex(genre, slot) == PHOTO_SET ||
                 master.GetAvatarSetDataList(genre).size() < 2);
            SelectSetIndex(genre, slot, keepsPhoto ? PHOTO_SET : master.GetAvatarSetDataIndex(genre, *set),
                           true, false);
        }
    }
    SetGenre(genreBefore, slotBefore);
    FitPhotoToFace();
}

void CreateAvatarSettingAvatar::HideSelectConfirmDialogRandamCancel() {
    controller->StartRoutine(controller->EnableHitsAfterDialog());
    for (const auto& [genre, slots] : m_avatarRandomPrev) {
        for (std::size_t i = 0; i < slots.size(); ++i) {
            const auto slot = static_cast<int32_t>(i);
            // Puts the parts at their default places, so the remembered ones are set afterwards.
            // The pick may have added parts: with 1 place remembered and 3 parts now, only the
            // first is moved back.
            SelectSetIndex(genre, slot, slots[i].setIndex, true, false);
            const Parts& parts = PartsOf(genre, slot);
            for (std::size_t p = 0; p < std::min(parts.size(), slots[i].places.size()); ++p)
                parts[p]->SetPartsSpPos(slots[i].places[p]);
        }
    }
    m_avatarRandomPrev.Clear();
    FitPhotoToFace();
    ShowChosenMoveRange();
    m_dialogSelectConfirmRest->Hide(DIALOG_TIME, ViewAnimeType::RIGHT_IN_OUT_EASE_BACK);
}

Routine CreateAvatarSettingAvatar::HideSelectRandomDialog(bool flgRandmExec) {
    m_dialgFirstRandom->Hide(DIALOG_TIME, ViewAnimeType::RIGHT_IN_OUT_EASE_BACK);
    if (!flgRandmExec) {
        controller->StartRoutine(controller->EnableHitsAfterDialog());
        co_return;
    }
    // Touches stay off through the slide, and the random dialog opens only when this one has left.
    controller->SetHitEnable(false);
    co_await Seconds(DIALOG_TIME);
    ShowSelectConfirmDialogRandom();
}

// --- The finished avatar ---

std::shared_ptr<Texture> CreateAvatarSettingAvatar::AvatarTexture() const {
    // Hands out a copy, since the next CompleteAvatar writes over the texture kept here.
    return Util::CopyTexture2D(m_tex2dClipAvatar.get());
}

Routine CreateAvatarSettingAvatar::CompleteAvatar(Action<> onComplete) {
    // The active slot is enough, as SetGenre has switched editing off for all others.
    const auto setEdited = [this](bool edited) {
        for (const auto& part : PartsOf(m_activeGenre, m_activeGenreIndex))
            part->SetEditActive(edited, m_depthActive);
    };
    setEdited(false);
    const bool showedRange = m_showMoveRange;
    if (showedRange) SetShowMoveRange(false, true);
    co_await NextFrame();
    co_await NextFrame();  // the camera has drawn it without its outlines, whenever the tap came

    // Pixels() is read only after this has fetched what the camera drew.
    Drawing::instance().ReadBack(*m_rtClip);
    const std::vector<uint8_t>& pixels = m_rtClip->Pixels();
    uint8_t* to = m_tex2dClipAvatar->EditPixels();
    std::copy(pixels.begin(), pixels.end(), to);
    // Starts at 3 and steps by 4 to touch the alpha bytes alone. An alpha of 200 becomes 255, one
    // of 100 stays 100, so mostly solid pixels turn fully opaque and faint edges stay soft.
    for (std::size_t i = 3; i < pixels.size(); i += 4)
        if (to[i] >= 128) to[i] = 255;
    co_await NextFrame();

    setEdited(true);
    if (showedRange) SetShowMoveRange(true, true);
    // Called last, when the texture is filled and the editing view is back, so the callback can
    // fetch AvatarTexture.
    onComplete();
}

Routine CreateAvatarSettingAvatar::StartFitAvatar(Action<> onFit) {
    m_monitor->SetAvatar();
    co_await m_monitor->RotZeroKigurumiSilhouette();
    MyTween::Add(m_rootAvatar.get(), 0.3f)->Scale(Scale(AVATAR_SCALE_MIN), &MyTween::EaseExpoIn);
    Sound(SeType::YOUR_TURN, 1.0f, 0.1f);
    // Matches the length of the tween above; a shorter wait would cut the shrinking off when the
    // tween is cleared.
    co_await Seconds(0.3f);
    Util::ClearMyTween(m_rootAvatar.get());
    // The clip camera hangs below this object, so the picture has to be taken before this point.
    m_rootAvatar->SetActive(false);
    onFit();
    m_monitor->ChangeKigurumiSikhouette();
    Sound(SeType::GIRI2_KOKE, 1.0f, 0.3f);
    co_await Seconds(1.0f);
}

}  // namespace game
