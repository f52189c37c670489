/*
 * Builds one row of the player list and switches it between waiting, playing and finished. Init
 * creates the board, name and icon and has to come before the other calls. The states all end in
 * ShowIcon, which sets the icon together with the scale and x of the whole row, while Refresh and
 * Slide move the same x to show or hide it; all of them leave y alone.
 */
#include "game/minigame/framework/viewers/PlayInfoRow.h"

#include "game/core/Constants.h"
#include "game/minigame/framework/viewers/ViewerParts.h"
#include "game/record/UserInfoData.h"
#include "game/ui/Kigurumi.h"

namespace game {
namespace {

using Row = MiniGamePlayInfoListViewer::PlayerInfo;
using ParamType = CommonLabel::ParamType;

constexpr float PLAYING_SCALE = 1.1f, PLAYING_X = 20.0f;
constexpr auto LABEL_PARAM = CommonLabel::Look{42, 252, 45}.Outlined(WHITE, 5).Heavy().Italic().At({-3, -14});

std::string NameOf(int32_t userId) {
    const auto user = UserInfoList::instance().GetUserInfoData(userId);
    // A user missing from the list gets a default name made from the id.
    return user ? user->m_userName : Constants::DEFAULT_USER_NAME(userId, true);
}

}  // namespace

void Row::Init(int32_t userId) {
    m_id = userId;
    m_spStateBgBack = CommonSprite::Create(gameObject(), "UI", "name_board_1", STATE_POS);
    m_spStateBgBack->transform().SetLocalScale(Scale(STATE_SCALE));
    Tilt(*m_spStateBgBack, STATE_ROT);
    // Front and name hang on the back board and so share its half size and tilt. The icon hangs on
    // the row itself and does not.
    GameObject& board = m_spStateBgBack->gameObject();
    m_spStateBgFront = CommonSprite::Create(board, "UI", "name_board_2", {0, -4});
    m_labelName = CommonLabel::Create(board, LABEL_PARAM);
    m_labelName->textLabel->SetMarkUp(false);  // a name shows its brackets
    Tilt(*m_labelName, BOARD_SLANT);
    m_labelName->SetParam(ParamType::TEXT, NameOf(userId));
    m_spStateIcon = CommonSprite::Create(gameObject(), "UIMiniGame", "");
    // Without a current match there is no seat, and the boards keep the colours they were created
    // with.
    if (MatchingLink* match = MatchingLink::Current()) {
        const int32_t seat = match->GetPlayerIndexFromUserId(userId);
        m_spStateBgBack->SetColor(Constants::GetMatchingNameBgBackColor(seat));
        m_spStateBgFront->SetColor(Constants::GetMatchingNameBgFrontColor(seat));
    }
    SetStateDontPlaying();
}

Order Row::SetDepth(Order depth) {
    return SetDepths(depth, m_spStateBgBack, m_spStateBgFront, m_labelName, m_spStateIcon);
}

void Row::ShowIcon(std::string_view sprite, Vec3 pos, float scale, float x) {
    m_spStateIcon->SetImage(sprite);
    m_spStateIcon->transform().SetLocalPosition(pos);
    transform().SetLocalScale(Scale(scale));
    // Only x is set; y is the row's place in the list and has to survive a change of state.
    transform().SetLocalPosition({x, transform().LocalPosition().y});
}

// Waiting counts as the result NONE, which also takes back the enlargement and shift of a playing
// row.
void Row::SetStateDontPlaying() { SetStateResult(ResultType::NONE); }
void Row::SetStatePlaying() {
    ShowIcon(SP_STATE_ICON_PLAYING, SP_STATE_ICON_PLAYING_POS, PLAYING_SCALE, PLAYING_X);
}
void Row::SetStateResult(ResultType resultType) {
    // A result without an entry in the table changes nothing: icon, scale and x stay as they were.
    if (SP_STATE_ICON_NAME.Contains(resultType))
        ShowIcon(SP_STATE_ICON_NAME[resultType], SP_STATE_ICON_POS, 1.0f, 0.0f);
}

Vec3 Row::Place(bool show) const {
    return {static_cast<float>(show ? INOF_SHOW_POS_X : INOF_HIDE_POS_X), transform().LocalPosition().y};
}

void Row::Refresh(bool show) {
    // A slide still under way would pull the row off the place set here.
    ClearTween(*this);
    transform().SetLocalPosition(Place(show));
}

// The target is worked out at the call, not after the delay, so a y changed in between is not
// picked up.
void Row::Slide(bool show, float delay) {
    MyTween::Add(&gameObject(), 0.1f, delay)
        ->Move(Place(show), show ? &MyTween::EaseExpoOut : &MyTween::EaseExpoIn);
}

// Takes the figure over from wherever it stood. Its place, scale and tilt are relative to the row,
// so it grows along: 0.2 becomes 0.22 while the row is playing.
void Row::SetKigurumiInfo(Kigurumi& kigurumi) {
    ClearTween(kigurumi);
    kigurumi.gameObject().SetParent(&gameObject(), Keep::LOCAL);
    kigurumi.transform().SetLocalPosition(KIGURUMI_POS);
    kigurumi.transform().SetLocalScale(Scale(KIGURUMI_SCALE));
    Tilt(kigurumi, KIGURUMI_ROT);
    kigurumi.SetAnimeState(Kigurumi::AnimeState::IDLE_1, false);
}

}  // namespace game
