/*
 * Puts the connection and message managers on one object, so that they live and die together, and
 * passes observed components on to the realtime service.
 */
#include "game/net/RPCManager.h"

#include "engine/kernel/GameObject.h"
#include "engine/kernel/Scene.h"
#include "engine/net/Realtime.h"

namespace game {

void RPCManager::DestroyInstance() {
    if (*s_instance) (*s_instance)->gameObject().Destroy();
    *s_instance = nullptr;
}

void RPCManager::OnMade() {
    pcm = gameObject().AddComponent<RealtimeConnectManager>();
    pgm = gameObject().AddComponent<RealtimeGameManager>();
}

void RPCManager::AddObservedCompornents(RealtimeObserved& component) {
    Realtime::instance().Observe(component);
}

void RPCManager::RemoveObservedCompornents(RealtimeObserved& component) {
    // The service may be gone already; then nothing is left to stop.
    if (Realtime* realtime = Realtime::instanceOrNull()) realtime->StopObserving(component);
}

}  // namespace game
