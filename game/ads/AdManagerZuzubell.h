// The game's only way to advertisements, with the game's rules: one banner, at the top, and no banner or
// interstitial while the player has switched advertisements off.
//
//     AdManagerZuzubell::instance().SetVisibleBunner(true);
//     co_await AdManagerZuzubell::ShowInterstitials(2);
//
// Its routines run on itself, so they outlive the scene that starts them.
#pragma once
#include "engine/kernel/Action.h"
#include "engine/kernel/Component.h"
#include "engine/kernel/PerPhone.h"
#include "game/Game.h"
#include "game/ads/AdConfig.h"
#include "game/core/PersistentComponent.h"

namespace game {

class AdManager;
struct AdNetwork;

class AdManagerZuzubell : public PersistentComponent<AdManagerZuzubell> {
public:
    static constexpr std::string_view OBJECT_NAME = "AdManagerZuzubell";
    static constexpr float INTERSTITIAL_READY_WAIT_MAX = 10.0f;

    Routine Init();  // once, at the start of the game

    void SetVisibleBunner(bool visible);
    bool GetVisibleBunner() const;
    void ReloadBunner();

    bool IsReadyMovie() const;
    // Told whether it was watched to the end. False when there was none; one is then looked for.
    void ShowMovie(Action<bool> onFinish);

    bool IsReadyInterstitial() const;
    Routine ReadyInterstitial(float maxWait);  // waits no longer than this
    Routine ShowInterstitial();
    static Routine ShowInterstitials(int32_t count);  // one after the other, as they come

    // --- Single networks, for developers. False: the ad server names none such, or it has nothing to show.

    bool DebugCreateBunner(AdNetworkId id);
    bool DebugSetAdNetwork(AdNetworkId id);
    void DebugSetTestParamSouth();  // one network's places for trials
    Routine DebugShowInterstitial(AdNetworkInterstitialId id, Action<bool> onFinish);
    Routine DebugShowMovie(AdNetworkMovieId id, Action<bool> onFinish);

private:
    void OnMade() override;
    void CreateBunner();
    Routine PrepareMovie();

    Ref<AdManager> adManager;
    RoutineHandle m_prepareMovie;
    bool flgCreateBunner = false;
};

}  // namespace game
