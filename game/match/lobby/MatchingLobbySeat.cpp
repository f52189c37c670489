/*
 * Follows one seat from a player's entry to his leaving. EntryUser notes who he is, OnFrame then
 * asks for his face until SetAvatar finds one or gives up waiting, and SetAvatar starts the
 * derived lobby's Enter. LeaveUser resets the flags and starts Leave. Both routines share
 * m_routine, so one replaces the other. CreateFigure and CreateNameBoard must have run before the
 * first entry, since the figure and its labels are used without a test.
 */
#include "game/match/lobby/MatchingLobbySeat.h"

#include "game/core/Chance.h"
#include "game/core/ConstantsColor.h"
#include "game/core/Util.h"
#include "game/match/lobby/MatchingDummyPlayerDataManager.h"
#include "game/net/IconDataManager.h"
#include "game/net/RPCManager.h"
#include "game/record/UserSaveData.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"
#include "game/ui/Kigurumi.h"

namespace game {
namespace {

using Dummies = MatchingDummyPlayerDataManager;
using LabelParam = CommonLabel::ParamType;

constexpr Vec3 FRONT_BOARD_POS{0, -4};
constexpr auto LABEL_PARAM = CommonLabel::Look{42, 252, 45}.Outlined(WHITE, 2);
constexpr auto LABEL_PARAM_TWO_NAME = CommonLabel::Look{32, 256, 70, WHITE}.Heavy();
constexpr Vec3 LABEL_PARAM_TWO_NAME_SCALE{0.85f, 1.0f, 1.0f};

constexpr float TWO_NAME_SCALE_MAX = 1.5f;
constexpr float TWO_NAME_TIME = 0.2f, TWO_NAME_SHOW_TIME = 3.0f;
constexpr float TWO_NAME_DELAY_MIN = 0.5f, TWO_NAME_DELAY_MAX = 1.0f;
constexpr float TWO_NAME_HIDE_TIME_MIN = 5.0f, TWO_NAME_HIDE_TIME_MAX = 7.0f;

}  // namespace

// m_index must be set before this and before CreateNameBoard, because the colours are picked by it
// here and not looked up again.
void MatchingLobbySeat::CreateFigure(GameObject& parent, float scale) {
    m_kigurumi = Kigurumi::CreateObject(&parent);
    m_kigurumi->Init();
    m_kigurumi->SetColor(ConstantsColor::GetMatchingSkinColor(m_index));
    m_kigurumi->transform().SetLocalScale(Scale(scale));
    m_kigurumi->Play(Kigurumi::AnimeState::WINGS_2, 0.0f);
    m_kigurumi->gameObject().SetActive(false);

    m_spTwoNameBg = CommonSprite::Create(m_kigurumi->gameObject(), "UI", "futatuna_fukidasi");
    // At scale zero the balloon can't be seen, and ShowTitle's tween grows it from there.
    m_spTwoNameBg->transform().SetLocalScale({});
    m_labelTwoName = CommonLabel::Create(m_spTwoNameBg->gameObject(), LABEL_PARAM_TWO_NAME);
    m_labelTwoName->transform().SetLocalScale(LABEL_PARAM_TWO_NAME_SCALE);
}

void MatchingLobbySeat::CreateNameBoard(GameObject& parent) {
    m_spNameBgBack = CommonSprite::Create(parent, "UI", "name_board_1");
    m_spNameBgBack->SetColor(ConstantsColor::GetMatchingNameBgBackColor(m_index));
    m_spNameBgFront =
        CommonSprite::Create(m_spNameBgBack->gameObject(), "UI", "name_board_2", FRONT_BOARD_POS);
    m_spNameBgFront->SetColor(ConstantsColor::GetMatchingNameBgFrontColor(m_index));
    m_labelName = CommonLabel::Create(m_spNameBgBack->gameObject(), LABEL_PARAM);
    m_labelName->textLabel->SetMarkUp(false);  // a name shows its brackets
}

Order MatchingLobbySeat::SetSortingOrder(Order order) { return m_kigurumi->SetBaseSortingOrder(order); }

// ---------------------------------------------------------------------------------------------------------
// Who has the seat

void MatchingLobbySeat::EntryUser(int32_t userId, std::string name) {
    // Another player's figure is sent off first. The same player entering again keeps his figure
    // and flags and only gets the new name noted.
    if (m_flgEntry && m_userId != userId) LeaveUser();
    m_userId = userId;
    m_userName = std::move(name);
    m_flgEntry = true;
    HideTitle();
    if (Dummies::IsDummy(userId)) {
        SetAvatar();
    } else {
        // The wait counts from the entry, so a face that is loaded within the first second still
        // appears only after it.
        m_sw.Restart();
    }
}

void MatchingLobbySeat::LeaveUser() {
    // The seat is free from here on, even while the figure is still on its way out.
    SetUser(NOBODY);
    m_setAvatar = m_isShown = false;
    m_sw.Stop();
    m_routine.Stop();
    if (gameObject().IsActive()) {
        m_routine = StartRoutine(Leave());
    } else {
        // An inactive seat has no farewell to show, so the figure is cleared at once.
        TakeOff();
    }
}

void MatchingLobbySeat::SetUser(int32_t userId) {
    m_userId = userId;
    m_flgEntry = userId != NOBODY;
}

void MatchingLobbySeat::OnFrame() {
    if (m_flgEntry && m_userId != NOBODY && !m_setAvatar && m_sw.Seconds() >= INIT_WAIT_TIME) SetAvatar();
}

// A real player whose face is there at 1.4 seconds comes with it then. If there is none, he comes
// just after 2.0 seconds with the loading icon, and m_setAvatar stays false because that icon
// isn't his.
void MatchingLobbySeat::SetAvatar() {
    std::shared_ptr<const Texture> face = IconDataManager::instance().GetTexture(m_userId);
    if (!face && Dummies::IsDummy(m_userId)) face = Dummies::GetDunnyAvatar(m_userId);
    m_setAvatar = face != nullptr;
    if (!face) {
        // Once the figure stands, a search without result changes nothing, so the icon isn't set
        // again.
        if (m_isShown || m_sw.Seconds() <= VIEW_WAIT_TIME) return;
        face = IconDataManager::instance().LoadingIcon();
    }
    m_sw.Stop();
    m_kigurumi->SetAvatar(std::move(face));
    m_labelName->SetParam(LabelParam::TEXT, m_userName);
    // A face found later only replaces the icon; Enter must not run twice for one player.
    if (m_isShown) return;
    m_isShown = true;
    // A Leave still under way would end with TakeOff and strip the newcomer of his face. Enter may
    // therefore find the figure anywhere on its way out.
    m_routine.Stop();
    m_routine = StartRoutine(Enter());
}

void MatchingLobbySeat::TakeOff() {
    m_kigurumi->gameObject().SetActive(false);
    m_kigurumi->SetAvatar(nullptr);
}

// ---------------------------------------------------------------------------------------------------------
// What he is called

void MatchingLobbySeat::ShowTitle() {
    std::string data, left, right;
    RealtimeConnectManager::GetPlayerCustomProperties(
        RPCManager::instance().pcm->GetRealtimePlayerFromUserId(m_userId),
        RealtimeConnectManager::PlayerCustomPropertyKey::PLAYER_TWO_NAME, data);
    UserSaveData::GetTwoNameDataFromPlayerPropertie(data, left, right);
    // A title needs both halves; with one missing the balloon stays at scale zero.
    if (left.empty() || right.empty()) return;

    m_labelTwoName->SetParam(LabelParam::TEXT, left + "\n" + right);
    Random& random = Chance();
    // The balloon opens in 0.2 seconds, stays for 3, closes in 0.2 and rests for 5 to 7. The
    // random times are drawn once per call, which keeps the balloons of several seats out of step.
    MyTween* tween =
        MyTween::Add(&m_spTwoNameBg->gameObject(), TWO_NAME_TIME,
                     random.Float(TWO_NAME_DELAY_MIN, TWO_NAME_DELAY_MAX), MyTween::Loop::PING_PONG_LOOP);
    tween->Scale(Scale(TWO_NAME_SCALE_MAX), &MyTween::EaseBackOut);
    tween->SetPingPongDelay(TWO_NAME_SHOW_TIME);
    tween->SetLoopDelay(random.Float(TWO_NAME_HIDE_TIME_MIN, TWO_NAME_HIDE_TIME_MAX));
}

void MatchingLobbySeat::HideTitle() {
    // The tween goes first, or it would scale the balloon up again after the reset.
    m_spTwoNameBg->ClearMyTween();
    m_spTwoNameBg->transform().SetLocalScale({});
    m_labelTwoName->SetParam(LabelParam::TEXT, "");
}

}  // namespace game
