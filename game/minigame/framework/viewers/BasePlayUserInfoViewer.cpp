/*
 * Shows a player as a figure with a name board and a caption, and lets it fly in from below. Build
 * makes the parts and has to run first, as SetDepth, SetSortingOrder and SetUserInfo reach through
 * its pointers. SetUserInfo fills in face, name and seat colors. ShowAt places the figure, at rest
 * or at the start of a flight, which FlyTo carries out; both get the resting place from RestPos.
 */
#include "game/minigame/framework/viewers/BasePlayUserInfoViewer.h"

#include <algorithm>

#include "game/core/Constants.h"
#include "game/minigame/framework/MatchingLink.h"
#include "game/minigame/framework/viewers/ViewerParts.h"
#include "game/ui/Kigurumi.h"

namespace game {
namespace {

constexpr float FLY_TIME = 0.3f;
constexpr float NAME_REACH = 225.0f;  // from the figure's middle down to its board's lowest corner

CommonSprite* CreateBand(GameObject& parent, int32_t width, int32_t height, Vec3 pos, float tilt) {
    CommonSprite* band = CommonSprite::CreatePlate(parent, "UI", "common_solid", width, height, pos);
    band->SetVertexAdjust({0.5f, 1.0f}, {1.0f, 1.0f}, {0.2f, 0.7f}, {1.0f, 0.8f});
    Tilt(*band, tilt);
    return band;
}

}  // namespace

void BasePlayUserInfoViewer::Build(std::string_view captionNext) {
    m_panelOnPlayer = Util::CreateObject<UIPanel>(&gameObject(), "PanelOnPlayer");
    GameObject& panel = m_panelOnPlayer->gameObject();
    m_spPlayerNameBgBack = CommonSprite::Create(panel, "UI", "name_board_1", {0, -130});
    Tilt(*m_spPlayerNameBgBack, 8.0f);
    GameObject& board = m_spPlayerNameBgBack->gameObject();
    // Front and name hang on the back board, so they share its tilt and move with it.
    m_spPlayerNameBgFront = CommonSprite::Create(board, "UI", "name_board_2", {0, -4});
    m_spPlayerNameBgFront->SetGradientApply(true);
    m_labelPlayerName = CreateNameOnBoard(board);

    m_spPlayerCaptionBg = CreateBand(panel, 360, 80, {-58, -85}, -0.5f);
    m_spPlayerCaptionBg->SetColor({0.0f, 0.0f, 0.0f});
    GameObject& caption = m_spPlayerCaptionBg->gameObject();
    // 20 narrower and 15 lower than the black band behind it, it leaves a dark rim of about 10 at
    // the sides and 7.5 above and below.
    m_spPlayerCaptionBgFronot = CreateBand(caption, 340, 65, {}, -1.0f);
    m_spPlayerCaption = CommonSprite::Create(caption, "UI", "txt_player", {15, -12});
    m_spPlayerCaption->transform().SetLocalScale(Scale(0.8f));
    Tilt(*m_spPlayerCaption, -4.0f);
    m_spPlayerCaptionNext = CommonSprite::Create(caption, "UI", captionNext, {-87, 37});
    Tilt(*m_spPlayerCaptionNext, -3.0f);

    m_kigurumi = Kigurumi::CreateObject(&gameObject());
    m_kigurumi->Init();
    m_kigurumi->Play(Kigurumi::AnimeState::WINGS_2, 0.0f);
    transform().SetLocalScale(Scale(PLAYER_DEFAULT_SCALE));
    SetDepth(0);
    SetSortingOrder(0);
}

Order BasePlayUserInfoViewer::SetDepth(Order depth) {
    return SetDepths(depth, m_spPlayerCaptionBg, m_spPlayerNameBgBack, m_spPlayerNameBgFront,
                     m_labelPlayerName, m_spPlayerCaptionBgFronot, m_spPlayerCaption, m_spPlayerCaptionNext);
}

Order BasePlayUserInfoViewer::SetSortingOrder(Order sortingOrder) {
    // The inner call runs first: the figure gets sortingOrder and the panel the order it returns,
    // so name and caption come after the figure.
    return m_panelOnPlayer->SetSortingOrder(m_kigurumi->SetBaseSortingOrder(sortingOrder));
}

void BasePlayUserInfoViewer::SetUserInfo(std::shared_ptr<const Texture> avatar, std::string userName,
                                         int32_t playerUserId) {
    const int32_t seat = MatchingLink::SeatOf(playerUserId);
    // Used for both the board's gradient and the caption's band, so that they match.
    const Color top = ConstantsColor::GetMatchingPlayerInfoBgColorTop(seat);
    m_labelPlayerName->SetParam(CommonLabel::ParamType::TEXT, userName);
    m_kigurumi->SetAvatar(std::move(avatar));
    m_kigurumi->SetColor(ConstantsColor::GetMatchingSkinColor(seat));
    m_spPlayerNameBgBack->SetColor(ConstantsColor::GetMatchingNameBgBackColor(seat));
    m_spPlayerNameBgFront->SetGradientionColor(top, ConstantsColor::GetMatchingPlayerInfoBgColorBottom(seat));
    m_spPlayerCaptionBgFronot->SetColor(top);
}

// A large figure stands higher: its name is never cut off.
Vec3 BasePlayUserInfoViewer::RestPos(float x, float scale) {
    // A scale of 2 needs 225 * 2 = 450, which counts if it is above PLAYER_POS_Y; the safe area's
    // height is then taken off, 34 of it leaving 416.
    return {x, std::max<float>(PLAYER_POS_Y, NAME_REACH * scale) -
                   BaseSceneController::SafeAreaBottomHeight(0.0f)};
}

void BasePlayUserInfoViewer::ShowAt(float x, float scale, bool tweenFlg) {
    gameObject().SetActive(true);
    // A flight still under way would go on moving the figure away from the place set below.
    ClearTween(*this);
    const float edge = -BaseSceneController::SafeAreaBottomHeight(0.0f);
    // The flight starts at x = 0, as far below the edge as a small figure stands above it at rest.
    transform().SetLocalPosition(tweenFlg ? Vec3(0.0f, edge - PLAYER_POS_Y) : RestPos(x, scale));
    transform().SetLocalScale(Scale(tweenFlg ? PLAYER_IN_SCALE : scale));
    if (tweenFlg) FlyTo(x, 0.0f, scale);
}

// Past its resting height and back down onto it.
void BasePlayUserInfoViewer::FlyTo(float x, float controlX, float scale) {
    const float edge = -BaseSceneController::SafeAreaBottomHeight(0.0f);
    // Move and scale share the 0.3 seconds and start from wherever the figure is now. The second
    // point bends the path and is not a stop on it.
    MyTween::Add(&gameObject(), FLY_TIME)
        ->MoveBezier(RestPos(x, scale), {controlX, edge + PLAYER_POS_OFFSET_Y})
        ->Scale(Scale(scale));
}

void BasePlayUserInfoViewer::Hide(bool tweenFlg) { gameObject().SetActive(false); }

}  // namespace game
