// Refreshes what the server knows when the player comes back to the game after a while: ten minutes after the
// last exchange at the earliest.
#pragma once
#include "engine/base/DateTime.h"
#include "engine/kernel/Component.h"
#include "engine/kernel/PerPhone.h"
#include "game/Game.h"

namespace game {

class ConnectWebRequestObject;

class ResumeConnector : public Component {
public:
    static ResumeConnector* instance();  // made at first use; null while the phone ends

    void Init();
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
    Routine ConnectResume();

    static constexpr PerPhone<Ref<ResumeConnector>> s_instance;

    bool m_flgInitFinish = false;
    Ref<ConnectWebRequestObject> m_connector;
    RoutineHandle m_coroutine;
    DateTime m_connectTime;  // server time
    bool m_flgConnecting = false;
};

}  // namespace game
