// Where a call meets the player: asking him to try again, and the ends without a way back.
#include "engine/kernel/Log.h"
#include "game/net/ConnectWebRequestObject.h"
#include "game/net/ServerData.h"

namespace game {

void ConnectWebRequestObject::SetConnectErrorDialog(ConnectErrorDialog*) {}
void ConnectWebRequestObject::AskForRetry(ResponseCode) {}

bool ConnectWebRequestObject::EndsForGood() {
    const ServerData& server = ServerData::instance();
    return server.maintenanceType != ServerData::MaintenanceType::NONE || server.forceVerUp || m_banFlag ||
           m_appEndFlag;
}

}  // namespace game
