/*
 * Builds a single dialog with two sides, one to buy a set for diamonds and one that tells which
 * challenge earns it, and shows whichever fits the set. Init makes both sides once and hides them;
 * SetAvatarSetData stores the set, fills the icon, name and title they share, and turns on one
 * side. The challenge message comes separately through SetChallengeContentsLabel, and Show
 * refreshes the owned diamonds, so the set has to be given before Show. Icon sprites are made only
 * when a set needs them, above a base depth that SetDepth leaves behind.
 */
#include "game/user/avatar/CreateAvatarUnlockAvatarDialog.h"

#include "engine/base/Text.h"
#include "game/core/Util.h"
#include "game/master/ServerCharengeMstData.h"
#include "game/record/ServerUserAvatarData.h"
#include "game/record/UserSaveData.h"
#include "game/social/AvatarPartIcon.h"

namespace game {
namespace {

using GetType = ServerAvatarMstData::SET_GET_TYPE;
using ParamType = CommonLabel::ParamType;

constexpr Vec3 ICON_POS{0, -60}, ICON_POS_DIA{-135, 10};  // beside the captions of the plates
// ShowParts adds sprites without running SetDepth again. After Init, parts 0 to 19 can take base +
// 0 to base + 19 and still stay below the depth that SetDepth returned.
constexpr Order PARTS_ROOM = 20;                          // depths for parts that come later
constexpr auto DIA_LABEL_PARAM = CommonLabel::Look{28, 280, 32}.Outlined(WHITE, 3).Spaced(0);

}  // namespace

// --- A plate ---

void CreateAvatarUnlockAvatarDialog::DiaViewer::Init(std::string_view tagName) {
    constexpr int32_t WIDTH = 350, HEIGHT = 70;
    m_spDiaBg = CommonSprite::CreatePlate(gameObject(), "UI", "common_solid", WIDTH, HEIGHT);
    m_spDiaBg->SetColor(CommonButton2::SP_BG_COLOR_NORMAL);
    m_spDiaBg->SetVertexAdjust({1, 0.85f}, {0.7f, 0.85f}, {1, 1}, {0.95f, 0.98f});
    m_spDia = CommonSprite::Create(m_spDiaBg->gameObject(), "UI", "dia", {-20, 2});
    m_spDia->transform().SetLocalScale(Scale(0.4f));
    m_spDia->transform().SetLocalAngles({0, 0, 25});
    m_labelDiaNum = CommonLabel::Create(m_spDiaBg->gameObject(),
                                        DIA_LABEL_PARAM.Pinned(Pivot::RIGHT).At({WIDTH / 2 - 10, 0}));
    m_labelDiaTag = CommonLabel::Create(m_spDiaBg->gameObject(), DIA_LABEL_PARAM.At({-90, 0}), tagName);
    SetNum(0);
}

void CreateAvatarUnlockAvatarDialog::DiaViewer::SetNum(int32_t num) {
    m_labelDiaNum->SetParam(ParamType::TEXT, Format("{0}個", num));
}
void CreateAvatarUnlockAvatarDialog::DiaViewer::SetColorDiaNum(Color color) {
    m_labelDiaNum->SetParam(ParamType::COLOR, color);
}
// Sprites and labels take their depths in separate calls, so the dialog can lay the sprites of
// both plates first and put the texts of both above them.
Order CreateAvatarUnlockAvatarDialog::DiaViewer::SetDepthSp(Order depth) {
    return SetDepths(depth, m_spDiaBg, m_spDia);
}
Order CreateAvatarUnlockAvatarDialog::DiaViewer::SetDepthLabel(Order depth) {
    return SetDepths(depth, m_labelDiaNum, m_labelDiaTag);
}

// --- The dialog ---

void CreateAvatarUnlockAvatarDialog::Init(bool createDefaultLabelFlg) {
    CommonDialog2::Init(false);
    m_spTitleBg = CommonSprite::Create(gameObject(), "UI", "tape_5");
    m_spTitleBg->gameObject().SetName("Title");
    m_spTitleBg->SetImageSize(400, m_spTitleBg->height());
    m_labelTitle = CommonLabel::Create(m_spTitleBg->gameObject(), LABEL_TITLE_PARAM);
    m_spAvatarIconBg = CommonSprite::Create(gameObject(), "AtlasCreateAvatar", "waku_blue", ICON_POS);
    m_spAvatarIconBg->gameObject().SetName("Icon");
    m_spAvatarIconBg->SetImageSize(170, 170);
    m_spAvatarIconBg->transform().SetLocalScale(Scale(0.85f));
    m_labelAvatarName = CommonLabel::Create(m_spAvatarIconBg->gameObject(),
                                            DEFAULT_MESSAGE_LABEL_PARAM.Sized(24, 540, 350).At({0, -130}));
    InitDia();
    InitChallenge();
    // Has to come last: it touches the plates, message and buttons that InitDia and InitChallenge
    // have just made.
    SetDepth(0);
}

void CreateAvatarUnlockAvatarDialog::InitDia() {
    m_objRootDia = Util::CreateGameObject(&gameObject(), "Root Dia");
    const auto addPlate = [&](std::string name, std::string_view tag, Vec3 pos, float angle) {
        auto* plate = Util::CreateObject<DiaViewer>(m_objRootDia.get(), std::move(name));
        plate->Init(tag);
        plate->transform().SetLocalPosition(pos);
        plate->transform().SetLocalAngles({0, 0, angle});
        return plate;
    };
    m_diaViewerUse = addPlate("Dia Use", "お値段", {120, 60}, 1.0f);
    m_diaViewerHas = addPlate("Dia Has", "所持", {80, -40}, -2.0f);
    // The set is looked up at the click, not when the button is made, so one button serves
    // whichever set was given last; before any set it does nothing.
    m_buttonDiaBuy = AddTextButton("buy", "購入", {160, -270}, TILT_RIGHT, Bind(this, [this] {
                                       if (m_setData) m_onClickActionBuy(m_setData->m_id);
                                   }));
    m_buttonDiaBuy->transform().SetLocalScale(Scale(1.1f));
    m_buttonDiaCancel = AddTextButton("cancel", "キャンセル", {-160, -260}, TILT_LEFT);
    for (const auto& button : {m_buttonDiaBuy, m_buttonDiaCancel})
        button->gameObject().SetParent(m_objRootDia.get(), Keep::LOCAL);
    m_objRootDia->SetActive(false);
}

void CreateAvatarUnlockAvatarDialog::InitChallenge() {
    m_objRootChallenge = Util::CreateGameObject(&gameObject(), "Root Challenge");
    m_labelChallengeMsg =
        CommonLabel::Create(*m_objRootChallenge, DEFAULT_MESSAGE_LABEL_PARAM.Sized(30, 700, 400).At({0, 90}));
    m_labelChallengeMsg->gameObject().SetName("message");
    m_buttonChallengeBack = AddTextButton("back", "戻る", {15, -270}, 0.0f);
    m_buttonChallengeBack->gameObject().SetParent(m_objRootChallenge.get(), Keep::LOCAL);
    m_objRootChallenge->SetActive(false);
}

// Both sides close the same way, so one action goes to both buttons. The first gets a copy and the
// last takes the original; moving it earlier would leave the second button with nothing.
void CreateAvatarUnlockAvatarDialog::SetClickActionCancel(Action<> onCancel) {
    m_buttonDiaCancel->SetClickAction(onCancel);
    m_buttonChallengeBack->SetClickAction(std::move(onCancel));
}

void CreateAvatarUnlockAvatarDialog::SetAvatarSetData(const SetData& setData) {
    if (!setData || setData->m_getType == GetType::FREE ||
        ServerUserAvatarData::instance().HasSetData(setData->m_id))
        return;
    // Stored first, since ShowParts reads the set from here.
    m_setData = setData;
    ShowParts();
    m_labelAvatarName->SetParam(ParamType::TEXT, Format("アバター「{0}」", m_setData->m_setName));
    // Whatever is not for diamonds is treated as a challenge; free sets have been turned away
    // above.
    const bool isDia = m_setData->m_getType == GetType::DIA;
    SetSize(isDia ? DIALOG_DIA_WIDTH : DIALOG_CHALLENGE_WIDTH,
            isDia ? DIALOG_DIA_HEIGHT : DIALOG_CHALLENGE_HEIGHT);
    m_spTitleBg->transform().SetLocalPosition({0.0f, isDia ? 200.0f : 190.0f});
    m_spAvatarIconBg->transform().SetLocalPosition(isDia ? ICON_POS_DIA : ICON_POS);
    m_labelTitle->SetParam(ParamType::TEXT, isDia ? "アバター購入" : "チャレンジで獲得");
    m_objRootDia->SetActive(isDia);
    m_objRootChallenge->SetActive(!isDia);
    // The same field has two meanings: the price for a diamond set, the id of the challenge for
    // the others.
    if (isDia) m_diaViewerUse->SetNum(m_setData->m_getTypeParam);
}

// Sprites are kept and reused: the list only grows, and what the set doesn't need is switched off.
// After a set of 5 parts, one of 3 hides sprites 3 and 4; a later one of 6 shows them again and
// makes one more.
void CreateAvatarUnlockAvatarDialog::ShowParts() {
    const std::size_t count = m_setData->m_partsInfos.size();
    while (m_spAvatarParts.size() < count) {
        CommonSprite* part = CommonSprite::Create(m_spAvatarIconBg->gameObject(), "AtlasCreateAvatar", "");
        part->SetDepth(m_depthAvatarBase + static_cast<Order>(m_spAvatarParts.size()));
        m_spAvatarParts.push_back(part);
    }
    for (std::size_t i = 0; i < m_spAvatarParts.size(); ++i) {
        m_spAvatarParts[i]->gameObject().SetActive(i < count);
        if (i < count)
            ShowAvatarPartIcon(*m_spAvatarParts[i], *m_setData, static_cast<int32_t>(i), ICON_SIZE);
    }
}

// Works on the set it is given, not on the stored one, so the caller passes the same set to both.
// If no challenge has this id, the former message stays.
void CreateAvatarUnlockAvatarDialog::SetChallengeContentsLabel(const SetData& setData) {
    if (!setData) return;
    if (const auto challenge = ServerCharengeMstData::instance().GetData(setData->m_getTypeParam))
        m_labelChallengeMsg->SetParam(
            ParamType::TEXT, ServerCharengeMstData::instance().GetCharengeTypeInfoLine(
                                 challenge->m_charengeType, challenge->m_param1, challenge->m_param2));
}

void CreateAvatarUnlockAvatarDialog::Show(float time, ViewAnimeType animeType) {
    if (m_setData && m_setData->m_getType == GetType::DIA) {
        // Read at each opening, as the number may have changed since. With a price of 100, owning
        // 99 turns the number red and owning 100 leaves it black.
        const int32_t has = UserSaveData::instance().m_hasDiamondNum;
        m_diaViewerHas->SetNum(has);
        m_diaViewerHas->SetColorDiaNum(has < m_setData->m_getTypeParam ? Color{1, 0, 0} : Color{0, 0, 0});
    }
    CommonDialog2::Show(time, animeType);
}

Order CreateAvatarUnlockAvatarDialog::SetDepth(Order depth) {
    depth = SetDepthDialog(depth);
    depth = m_diaViewerHas->SetDepthSp(m_diaViewerUse->SetDepthSp(depth));
    depth = SetDepths(depth, m_spTitleBg, m_labelChallengeMsg);
    depth = m_diaViewerHas->SetDepthLabel(m_diaViewerUse->SetDepthLabel(depth));
    depth = SetDepths(depth, m_labelAvatarName, m_labelTitle, m_buttonDiaBuy, m_buttonDiaCancel,
                      m_buttonChallengeBack);
    // Remembered for parts that ShowParts makes later; it is the first depth above the icon frame.
    depth = m_depthAvatarBase = m_spAvatarIconBg->SetDepth(depth);
    for (const auto& part : m_spAvatarParts) depth = part->SetDepth(depth);
    return depth + PARTS_ROOM;
}

}  // namespace game
