// Refreshes what the server knows when the player comes back to the game after a while: ten minutes after the
// last exchange at the earliest.
#pragma once
#include "engine/base/DateTime.h"
#include "game/ui/UIRootSystem.h"

namespace game {

class ConnectWebRequestObject;

class ResumeConnector : public SystemComponent<ResumeConnector> {
public:
    static constexpr std::string_view OBJECT_NAME = "ResumeConnector";

    // The menu turns it on; scenes with exchanges of their own turn it off, which ends a check that runs.
    void SetConnectingFlg(bool flag);
    bool GetConnectingFlg() const { return m_flgConnecting; }
    bool CanConnecting() const;
    bool IsConnecting() const;
    void UpdateConnectTime();  // the ten minutes begin anew
    void ForceResumeConnecting() { OnResumed(); }

protected:
    void OnPaused() override;
    void OnResumed() override;

private:
    void OnMade() override;
    Routine ConnectResume();

    bool m_flgInitFinish = false;
    Ref<ConnectWebRequestObject> m_connector;
    RoutineHandle m_coroutine;
    DateTime m_connectTime;  // server time
    bool m_flgConnecting = false;
};

}  // namespace game
