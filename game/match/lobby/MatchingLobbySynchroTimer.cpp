/*
 * Keeps one countdown in step across a room. OnFrame counts down on the master alone and puts the
 * value into the digits on every phone, while OnRealtimeStream sends the master's time and takes
 * it over elsewhere. Being enabled is what ties the component to the stream. Init builds the
 * digits that OnFrame needs.
 */
#include "game/match/lobby/MatchingLobbySynchroTimer.h"

#include "engine/base/Numbers.h"
#include "engine/kernel/Time.h"
#include "engine/net/Realtime.h"
#include "game/core/Util.h"
#include "game/net/RPCManager.h"
#include "game/ui/CommonNumberLabel.h"
#include "game/ui/CommonSprite.h"
#include "game/ui/UIUneUneShadow.h"

namespace game {
namespace {

constexpr float SHADOW_SCALE = 0.7f;
constexpr Vec3 CLOCK_POS{9, 35};
constexpr float CLOCK_SCALE = 0.8f;
constexpr Vec3 NUMBER_POS{0, -12};
constexpr float NUMBER_SCALE = 1.25f;
constexpr int32_t NUMBER_SPACING = -8;

}  // namespace

void MatchingLobbySynchroTimer::Init() {
    m_shadow = Util::CreateObject<UIUneUneShadow>(&gameObject(), "Shadow");
    m_shadow->Init();
    m_shadow->transform().SetLocalScale(Scale(SHADOW_SCALE));
    m_spTime = CommonSprite::Create(gameObject(), "LobbyOnline", "time", CLOCK_POS);
    m_spTime->transform().SetLocalScale(Scale(CLOCK_SCALE));
    m_numlabelTimer = CommonNumberLabel::CreateObject(&gameObject());
    m_numlabelTimer->Init(Pivot::CENTER, COUNT_DOWN_INIT, CommonNumberLabel::FontType::RANK_W);
    m_numlabelTimer->SetSpacingX(NUMBER_SPACING);
    m_numlabelTimer->transform().SetLocalPosition(NUMBER_POS);
    m_numlabelTimer->transform().SetLocalScale(Scale(NUMBER_SCALE));
    RefreshTime(false, false);
    SetDepth(0);
}

Order MatchingLobbySynchroTimer::SetDepth(Order depth) {
    return SetDepths(depth, m_shadow, m_spTime, m_numlabelTimer);
}

void MatchingLobbySynchroTimer::OnEnabled() { RPCManager::instance().AddObservedCompornents(*this); }
void MatchingLobbySynchroTimer::OnDisabled() { RPCManager::instance().RemoveObservedCompornents(*this); }

void MatchingLobbySynchroTimer::RefreshTime(bool full, bool withUpdateStart) {
    const int32_t seconds = full ? COUNT_DOWN_FULL_PLAYER : COUNT_DOWN_INIT;
    m_time = static_cast<float>(seconds);
    // One more than the clock can show, so the starting value counts as new and is sent: after a
    // reset to 30 this is 31.
    m_prevSendTime = seconds + 1;
    m_isHeard = false;
    // Without the flag a running clock runs on and a stopped one stays stopped, so SetFullPlayer
    // on a running clock goes on from 6.
    if (withUpdateStart) m_flgUpdate = true;
}

// Who comes into a lobby whose clock runs already keeps what he has heard.
void MatchingLobbySynchroTimer::StartTime(bool full) {
    // A value can arrive before the clock is started, since the stream is taken in even while it
    // stands. A guest keeps it; the master begins anew.
    if (!m_isHeard || Realtime::instance().IsMaster()) RefreshTime(full, false);
    m_flgUpdate = true;
}

void MatchingLobbySynchroTimer::SetFullPlayer() { RefreshTime(true, false); }

void MatchingLobbySynchroTimer::OnFrame() {
    if (!m_flgUpdate) return;
    // The stop at zero is what CanStart waits for.
    if (Realtime::instance().IsMaster()) m_time = std::max(m_time - Time::Delta(), 0.0f);
    if (const int32_t seconds = ToInt(m_time); seconds != m_numlabelTimer->GetValue())
        m_numlabelTimer->SetValue(seconds);
}

// Each whole second once, and the beginning.
void MatchingLobbySynchroTimer::OnRealtimeStream(RealtimeStream& stream) {
    const bool isMaster = Realtime::instance().IsMaster();
    if (stream.IsWriting()) {
        const int32_t seconds = ToInt(m_time);
        // Sending 0 leaves m_prevSendTime at 0, which ends the sending until the next reset. A
        // guest who becomes master has not counted his own sends down, so his first value goes out
        // at once.
        if (!isMaster || m_prevSendTime <= 0 || seconds == m_prevSendTime) return;
        stream.Write(m_time);
        m_prevSendTime = seconds;
    } else if (const float time = stream.Read();
               !isMaster && time >= 0.0f && time <= static_cast<float>(COUNT_DOWN_INIT)) {
        m_time = time;
        m_isHeard = true;
    }
}

}  // namespace game
