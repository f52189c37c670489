/*
 * Lays out the nest, its seats and the sliding count-down, and decides when the match begins.
 * EntryUser fills a seat and tells the timer once none is free, while CanStartGame slides the
 * timer in or out and starts or stops it. OnLateFrame watches the outcome: when the timer allows
 * it, the master alone ends the count-down and calls m_onStart. m_flgCanStartGame says that a
 * count-down is wanted, m_isTimerIn that the timer has arrived and is counting. Init has to come
 * first, since the other methods use what it creates.
 */
#include "game/match/lobby/MatchingLobbyEggsObject.h"

#include <algorithm>

#include "engine/net/Realtime.h"
#include "game/core/Constants.h"
#include "game/core/ViewArea.h"
#include "game/match/lobby/MatchingLobbyEgg.h"
#include "game/match/lobby/MatchingLobbySynchroTimer.h"

namespace game {
namespace {

constexpr std::string_view ATLAS = "LobbyOnline";
constexpr Vec3 NEST_POS{0, -20};
constexpr Vec3 NEST_FRONT_POS = NEST_POS - Vec3{0, 45};

constexpr Vec3 ALONE_ABOVE_TIMER{0, 62};
constexpr auto ALONE_LOOK = CommonLabel::Look{44, 600, 60, WHITE}.Outlined(Color::Rgb(0x2E1650), 4).Heavy();

constexpr float TIMER_BOTTOM = 80.0f, TIMER_BELOW = 150.0f;
constexpr float TIMER_MOVE_TIME = 0.1f, TIMER_DELAY = 1.0f;

}  // namespace

void MatchingLobbyEggsObject::Init(Action<> onStart) {
    m_onStart = std::move(onStart);
    CreatePanel();
    m_spNest = CommonSprite::Create(gameObject(), ATLAS, "nest_1", NEST_POS);
    CreateSeats<PlayerInfo>(Constants::REALTIME_MATCHING_ONLINE_MAX);
    m_spNestFront = CommonSprite::Create(m_panelOnKigurumi->gameObject(), ATLAS, "nest_2", NEST_FRONT_POS);
    m_synchroTimer = Util::CreateObject<MatchingLobbySynchroTimer>(&gameObject(), "Synchro Timer", false);
    m_synchroTimer->Init();
    m_synchroTimer->transform().SetLocalPosition(SynchroTimerPosOut());
    m_labelAlone = CommonLabel::Create(gameObject(), ALONE_LOOK, "あと1人でスタート！");
    m_labelAlone->gameObject().SetActive(false);
    // Last, because it goes through the nest, the seats, the timer and the label, which must all
    // exist by now.
    SetDepth(0);
}

// Numbers layer by layer and not seat by seat: back of the nest, eggs, front of the nest, titles,
// names, texts. So the front of the nest comes after every egg, and no egg comes after a
// neighbour's name.
Order MatchingLobbyEggsObject::SetDepth(Order depth) {
    depth = m_spNest->SetDepth(depth);
    auto each = [&](Order (PlayerInfo::*setDepth)(Order)) {
        for (const auto& seat : m_playerInfos)
            depth = (static_cast<PlayerInfo*>(seat.get())->*setDepth)(depth);
    };
    each(&PlayerInfo::SetDepthEgg);
    depth = m_spNestFront->SetDepth(depth);
    each(&PlayerInfo::SetDepthTitle);
    each(&PlayerInfo::SetDepthName);
    each(&PlayerInfo::SetDepthText);
    return SetDepths(depth, m_synchroTimer, m_labelAlone);
}

void MatchingLobbyEggsObject::EntryUser(int32_t index, int32_t userId, const std::string& nickName) {
    if (index < 0 || index >= static_cast<int32_t>(m_playerInfos.size())) return;
    PlayerInfoListner::EntryUser(index, userId, nickName);
    if (IsFull()) m_synchroTimer->SetFullPlayer();
}

void MatchingLobbyEggsObject::Clear() {
    PlayerInfoListner::Clear();
    CanStartGame(false);
    // CanStartGame(false) may just have begun a slide out, or done nothing if no count-down was
    // on. Either way the timer is outside at once.
    Util::ClearMyTween(&m_synchroTimer->gameObject());
    m_synchroTimer->transform().SetLocalPosition(SynchroTimerPosOut());
}

bool MatchingLobbyEggsObject::IsFull() const {
    return std::ranges::all_of(m_playerInfos, [](const auto& seat) { return seat->IsEntory(); });
}

void MatchingLobbyEggsObject::SetActive(bool active) {
    PlayerInfoListner::SetActive(active);
    m_synchroTimer->gameObject().SetActive(active);
}

void MatchingLobbyEggsObject::HideTimer() { m_synchroTimer->gameObject().SetActive(false); }

// ---------------------------------------------------------------------------------------------------------
// The count-down

Vec3 MatchingLobbyEggsObject::SynchroTimerPosIn() const {
    return {0.0f, TIMER_BOTTOM - ViewArea::SafeAreaBottomHeight(1.0f)};
}
Vec3 MatchingLobbyEggsObject::SynchroTimerPosOut() const {
    return {0.0f, static_cast<float>(-(ViewArea::ViewHeight() / 2)) - TIMER_BELOW};
}

// It counts from the beginning once it has arrived on the screen.
void MatchingLobbyEggsObject::CanStartGame(bool can) {
    // A repeated call must not send the timer back to its start and count anew.
    if (can == m_flgCanStartGame) return;
    m_flgCanStartGame = can;
    // Otherwise OnLateFrame would hold the timer in place against the slide.
    m_isTimerIn = false;
    GameObject* timer = &m_synchroTimer->gameObject();
    Util::ClearMyTween(timer);
    timer->transform().SetLocalPosition(can ? SynchroTimerPosOut() : SynchroTimerPosIn());
    MyTween* tween = MyTween::Move(timer, can ? SynchroTimerPosIn() : SynchroTimerPosOut(), TIMER_MOVE_TIME,
                                   can ? TIMER_DELAY : 0.0f);
    if (can) {
        m_synchroTimer->RefreshTime(IsFull(), true);
        tween->OnFinish = Bind(this, [this] {
            m_synchroTimer->StartTime(IsFull());
            m_isTimerIn = true;
        });
    } else {
        m_synchroTimer->StopTime();
    }
}

void MatchingLobbyEggsObject::OnLateFrame() {
    m_labelAlone->gameObject().SetActive(
        std::ranges::count_if(m_playerInfos, [](const auto& seat) { return seat->IsEntory(); }) == 1);
    m_labelAlone->transform().SetLocalPosition(SynchroTimerPosIn() + ALONE_ABOVE_TIMER);
    if (m_isTimerIn) m_synchroTimer->transform().SetLocalPosition(SynchroTimerPosIn());  // in any window
    if (!m_flgCanStartGame || !m_synchroTimer->CanStart() || !Realtime::instance().IsMaster()) return;
    // Comes before m_onStart: the flag is down by the next frame, so one count-down starts one
    // match.
    CanStartGame(false);
    m_onStart();
}

}  // namespace game
