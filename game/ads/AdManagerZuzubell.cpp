/*
 * The game's own entrance to the ad library, which adds the player's ad setting and a memory of
 * whether a banner was made. Init has to run first: it fills AdConfig, waits for the network list
 * and starts loading a film. After that the calls pass to the shared AdManager, with waits bounded
 * where the game can't stand still for long. The Debug methods pick a network by id instead of by
 * lot or readiness.
 */
#include "game/ads/AdManagerZuzubell.h"

#include <algorithm>

#include "engine/kernel/Time.h"
#include "game/ads/AdManager.h"
#include "game/core/Constants.h"
#include "game/record/OptionSaveData.h"

namespace game {
namespace {

constexpr double DEBUG_INTERSTITIAL_WAIT = 30.0, DEBUG_MOVIE_WAIT = 10.0;

// The first network with this id, or null if the present list doesn't name it.
template <class Network>
std::shared_ptr<Network> Find(const AdManager::List<Network>& networks, typename Network::Id id) {
    const auto found = std::ranges::find(networks, id, [](const auto& network) { return network->id; });
    return found == networks.end() ? nullptr : *found;
}

// As it is: with banner and sound, and without a word to the log of results.
template <class Network>
Routine DebugShow(std::shared_ptr<Network> network, double maxWait, Action<bool> onFinish) {
    // Loading may end by failure or by time running out, so readiness is asked for afterwards;
    // `onFinish` hears whether an ad was shown, not whether it was watched.
    if (network) co_await LoadAd(network, maxWait);
    const bool isReady = network && network->IsReady();
    if (isReady) co_await network->plugin->Show();
    onFinish(isReady);
}

}  // namespace

void AdManagerZuzubell::OnMade() { adManager = AdManager::instance(); }

Routine AdManagerZuzubell::Init() {
    AdConfig::instance().Init(std::string(Constants::AD_CONFIG_APP_CODE), "0.0.1");
    // Replaces the default that depends on the build. It must precede the request, since `env`
    // selects the ad server's address.
    AdConfig::instance().env = AdConfig::Env::Production;
    co_await adManager->_GetAdNetwork();
    // Needs the list awaited above; with an empty one it would load nothing.
    adManager->ReadyMovie();
}

// --- Banner ---

void AdManagerZuzubell::SetVisibleBunner(bool visible) {
    // Asking for the banner while the player's setting is off takes the other branch and removes a
    // banner that is there.
    if (visible && OptionSaveData::instance().GetAdViewSetting()) {
        CreateBunner();
    } else if (flgCreateBunner) {
        adManager->DestroyBanner();
        flgCreateBunner = false;
    }
}

void AdManagerZuzubell::CreateBunner() {
    if (flgCreateBunner) return;
    adManager->CreateBanner(AdPlugin::Position::Top);
    // Also starts the reload timer, which CreateBanner alone does not.
    adManager->SetVisible(true);
    flgCreateBunner = true;
}

bool AdManagerZuzubell::GetVisibleBunner() const { return adManager->IsVisible(); }
void AdManagerZuzubell::ReloadBunner() { adManager->Reload(); }

// --- Films ---

bool AdManagerZuzubell::IsReadyMovie() const { return adManager->IsReadyMovie(); }

void AdManagerZuzubell::ShowMovie(Action<bool> onFinish) {
    // Asked before the show, which may use up the film or drop its network. If none was ready, the
    // caller hears false and loading begins for the next time.
    const bool isReady = IsReadyMovie();
    adManager->ShowMovie(std::move(onFinish));
    if (!isReady && !m_prepareMovie.IsRunning()) m_prepareMovie = StartRoutine(PrepareMovie());
}

Routine AdManagerZuzubell::PrepareMovie() {
    // Networks that failed are taken off the list, so it can run empty and has to be fetched anew.
    if (adManager->movies.empty()) co_await adManager->_GetAdNetwork();
    adManager->ReadyMovie();
}

// --- Interstitials ---

bool AdManagerZuzubell::IsReadyInterstitial() const { return adManager->IsReadyInterstitial(); }

Routine AdManagerZuzubell::ReadyInterstitial(float maxWait) {
    if (IsReadyInterstitial()) co_return;
    // Shared with the callback, because loading may go on after this routine has given up at
    // `end`.
    auto isWaiting = std::make_shared<bool>(true);
    const double end = Time::Game() + static_cast<double>(maxWait);
    adManager->ReadyInterstitial(Bind([isWaiting](bool) { *isWaiting = false; }));
    co_await Until([isWaiting, end] { return !*isWaiting || Time::Game() >= end; });
}

Routine AdManagerZuzubell::ShowInterstitial() {
    if (OptionSaveData::instance().GetAdViewSetting()) co_await adManager->_ShowInterstitial();
}

// Rounds follow one another, each waiting for its ad and then showing it. A round whose ad isn't
// ready in time still counts, and a count of 0 or less does nothing.
Routine AdManagerZuzubell::ShowInterstitials(int32_t count) {
    const Ref<AdManagerZuzubell> ads = &instance();
    for (; count > 0; --count) {
        co_await ads->StartRoutine(ads->ReadyInterstitial(INTERSTITIAL_READY_WAIT_MAX));
        co_await ads->StartRoutine(ads->ShowInterstitial());
    }
}

// --- Single networks ---

bool AdManagerZuzubell::DebugCreateBunner(AdNetworkId id) {
    // The old banner goes before the network changes. If the id is unknown, no banner is left and
    // the flag says so.
    if (flgCreateBunner) adManager->DestroyBanner();
    flgCreateBunner = DebugSetAdNetwork(id);
    if (flgCreateBunner) adManager->CreateBanner(AdPlugin::Position::Top);
    return flgCreateBunner;
}

bool AdManagerZuzubell::DebugSetAdNetwork(AdNetworkId id) {
    const std::shared_ptr<AdNetwork> network = Find(adManager->adNetworks, id);
    // Holds until the next draw, which a failed reload or a new list brings about.
    if (network) adManager->SetAdNetworkCurrent(network);
    return network != nullptr;
}

void AdManagerZuzubell::DebugSetTestParamSouth() {
    const auto set = [](const auto& network, const char* spot) {
        // Networks missing from the present list are skipped. The texts follow the key order of
        // AdConfig's rows, api_key and then spot_id, and last until a new list sets them again.
        if (network)
            network->SetParameter({{Phone::Current().Setting("ads.south.key", "test"), spot}, {}}, 1);
    };
    using Interstitial = AdNetworkInterstitialId;
    set(Find(adManager->adNetworks, AdNetworkId::South), "3174");
    set(Find(adManager->interstitials, Interstitial::South), "213206");
    set(Find(adManager->interstitials, Interstitial::SouthVideo), "213208");
    set(Find(adManager->interstitials, Interstitial::SouthFullBoard), "485520");
    set(Find(adManager->movies, AdNetworkMovieId::South), "802558");
}

Routine AdManagerZuzubell::DebugShowInterstitial(AdNetworkInterstitialId id, Action<bool> onFinish) {
    co_await DebugShow(Find(adManager->interstitials, id), DEBUG_INTERSTITIAL_WAIT, std::move(onFinish));
}

Routine AdManagerZuzubell::DebugShowMovie(AdNetworkMovieId id, Action<bool> onFinish) {
    co_await DebugShow(Find(adManager->movies, id), DEBUG_MOVIE_WAIT, std::move(onFinish));
}

}  // namespace game
