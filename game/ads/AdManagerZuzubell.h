// The game's only way to advertisements, with the game's rules: one banner, at the top, and nothing while the
// player has switched advertisements off. There are no networks yet: everything answers at once that it has
// none.
//
//     AdManagerZuzubell* ads = AdManagerZuzubell::instance();
//     co_await ads->StartRoutine(ads->ReadyInterstitial(AdManagerZuzubell::INTERSTITIAL_READY_WAIT_MAX));
//     co_await ads->StartRoutine(ads->ShowInterstitial());
//
// Its routines run on itself, so they outlive the scene that starts them.
#pragma once
#include "engine/kernel/Action.h"
#include "engine/kernel/Component.h"
#include "engine/kernel/PerPhone.h"
#include "game/Game.h"
#include "game/core/PersistentComponent.h"

namespace game {

class AdManagerZuzubell : public PersistentComponent<AdManagerZuzubell> {
public:
    static constexpr std::string_view OBJECT_NAME = "AdManagerZuzubell";
    static constexpr float INTERSTITIAL_READY_WAIT_MAX = 10.0f;

    static AdManagerZuzubell* instance() { return instanceOrNull(); }  // null while the phone ends

    Routine Init();  // once, at the start of the game

    void SetVisibleBunner(bool visible);
    bool GetVisibleBunner() const { return flgCreateBunner; }
    void ReloadBunner() {}

    bool IsReadyMovie() const { return false; }
    void ShowMovie(Action<bool> onFinish);  // told whether it was watched to the end

    bool IsReadyInterstitial() const { return false; }
    Routine ReadyInterstitial(float maxWait);  // waits no longer than this
    Routine ShowInterstitial();

private:
    bool flgCreateBunner = false;  // a place for the banner is taken
};

}  // namespace game
