// The holder of everything that travels between the phones of a match; outlives every scene.
//
//     RPCManager::instance().pcm->...   connects, lobbies and rooms
//     RPCManager::instance().pgm->...   messages
#pragma once
#include "engine/kernel/Component.h"
#include "engine/kernel/PerPhone.h"
#include "engine/net/RealtimeClient.h"
#include "game/Game.h"
#include "game/core/PersistentComponent.h"
#include "game/net/RealtimeConnectManager.h"
#include "game/net/RealtimeGameManager.h"

namespace game {

class RPCManager : public PersistentComponent<RPCManager> {
public:
    static constexpr std::string_view OBJECT_NAME = "RPCManager";
    static void DestroyInstance();

    Ref<RealtimeConnectManager> pcm;
    Ref<RealtimeGameManager> pgm;

    // What an observed component writes on the room master's phone reaches the same component of the others.
    void AddObservedCompornents(RealtimeObserved& component);
    void RemoveObservedCompornents(RealtimeObserved& component);

private:
    void OnMade() override;
};

}  // namespace game
