/*
 * Repeats the RESUME request when the game returns to the foreground, provided it is switched on,
 * ready, idle and silent for long enough. OnResumed asks CanConnecting and starts ConnectResume,
 * which waits for the connector and then notes the server time for the next decision.
 */
#include "game/net/ResumeConnector.h"

#include "engine/base/Text.h"
#include "engine/kernel/Log.h"
#include "game/master/ServerData.h"
#include "game/net/ConnectWebRequestObject.h"

namespace game {

namespace {

constexpr int64_t SILENCE = 10 * DateTime::MINUTE;

}  // namespace

void ResumeConnector::OnMade() {
    m_connector = ConnectWebRequestObject::CreateObject(&gameObject());
    m_connector->Init(ConnectWebRequestObject::ConnectType::RESUME);
    m_flgInitFinish = true;
}

void ResumeConnector::SetConnectingFlg(bool flag) {
    m_flgConnecting = flag;
    // A stopped routine never reaches UpdateConnectTime, so a check cut short doesn't begin the
    // wait anew.
    if (!flag) m_coroutine.Stop();
}

bool ResumeConnector::CanConnecting() const {
    return m_flgInitFinish && m_flgConnecting && !IsConnecting() &&
           m_connectTime.ticks + SILENCE < ServerData::Now().ticks;
}

bool ResumeConnector::IsConnecting() const {
    // A missing connector counts as busy, which keeps CanConnecting from allowing a start.
    return !m_connector || !m_connector->isDone || m_coroutine.IsRunning();
}

void ResumeConnector::UpdateConnectTime() { m_connectTime = ServerData::Now(); }

void ResumeConnector::OnPaused() { LogInfo("ResumeConnector pause"); }

void ResumeConnector::OnResumed() {
    LogInfo(Format("ResumeConnector resume connecting:{0} can:{1}", m_flgConnecting, CanConnecting()));
    if (CanConnecting()) m_coroutine = StartRoutine(ConnectResume());
}

Routine ResumeConnector::ConnectResume() {
    m_connector->Init(ConnectWebRequestObject::ConnectType::RESUME);
    m_connector->Connect(false, 1, 10.0f);
    co_await Until([this] { return !m_connector || m_connector->isDone; });
    // Noted whatever the result, so a failed check isn't repeated at once either.
    UpdateConnectTime();
}

}  // namespace game
