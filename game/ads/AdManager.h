// The middle of the ad library. It asks the ad server which networks there are, draws the banner's by lot,
// reloads it every minute, readies interstitials and films in advance, shows them while banner and sound of
// the game are off, and has every result written down. The game talks to AdManagerZuzubell instead.
#pragma once
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/base/Random.h"
#include "engine/kernel/PerPhone.h"
#include "engine/kernel/Time.h"
#include "game/ads/AdPlugin.h"
#include "game/ads/AdPluginFullScreen.h"

namespace game {

// A network that advertisements of a kind may come from.
template <class IdType, class PluginType>
struct AdCandidate {
    using Id = IdType;
    using Plugin = PluginType;
    Id id = Id::None;
    AdParameters parameter;
    int32_t priority = 0;
    Ref<Plugin> plugin;

    void SetParameter(AdParameters values, int32_t weight) {
        parameter = std::move(values);
        priority = weight;
        if (plugin) plugin->SetParameter(parameter);
    }
};

struct AdNetwork : AdCandidate<AdNetworkId, AdPlugin> {
    bool createdBanner = false;
    AdPlugin::Position position = AdPlugin::Position::Top;

    void CreateBanner(AdPlugin::Position where);
    void DestroyBanner();
    void SetVisible(bool visible);
    void Reload();
};

template <class IdType>
struct AdNetworkFullScreen : AdCandidate<IdType, AdPluginFullScreen> {
    bool IsReady() const { return this->plugin && this->plugin->IsReady(); }
    void Ready(Action<> onFinish) {  // called when loading has ended, well or not
        if (IsReady() || !this->plugin) {
            onFinish();
            return;
        }
        this->plugin->onFinishReady += onFinish;
        this->plugin->Ready();
    }
    bool IsError() const { return this->plugin && this->plugin->isError; }
    bool IsClick() const { return this->plugin && this->plugin->isClick; }
    bool IsComplete() const { return this->plugin && this->plugin->isComplete; }
};
using AdNetworkInterstitial = AdNetworkFullScreen<AdNetworkInterstitialId>;
using AdNetworkMovie = AdNetworkFullScreen<AdNetworkMovieId>;

// Until the network has loaded or failed, or time is up.
template <class Network>
Routine LoadAd(std::shared_ptr<Network> network, double seconds) {
    auto isLoading = std::make_shared<bool>(true);
    const double end = Time::Game() + seconds;
    network->Ready(Bind([isLoading] { *isLoading = false; }));
    co_await Until([isLoading, end] { return !*isLoading || Time::Game() >= end; });
}

class AdManager : public Component {
public:
    template <class Network>
    using List = std::vector<std::shared_ptr<Network>>;

    static AdManager* instance() { return GetInstance({}); }   // null while the phone ends
    static AdManager* GetInstance(const std::string& adType);  // made at first use, for the whole run

    // --- Networks ---

    void GetAdNetwork();  // asks for a new list, unless that goes on already
    Routine _GetAdNetwork();
    bool isInitialized() const { return m_isInitialized; }  // the first list has come, or won't

    // --- The banner ---

    void CreateBanner(AdPlugin::Position position);
    void DestroyBanner();
    void SetVisible(bool visible);
    bool IsVisible() const { return m_visible; }
    void Reload();
    void StartReloadAuto();  // the next reload after `reloadTime`
    void StopReloadAuto() { m_reload.Stop(); }
    bool isCreatedBanner() const { return adNetworkCurrent && adNetworkCurrent->createdBanner; }
    AdNetworkId GetAdNetworkIdCurrent() const;
    void SetAdNetworkCurrent() { adNetworkCurrent = ChoiceRandom(adNetworks); }
    void SetAdNetworkCurrent(std::shared_ptr<AdNetwork> network) { adNetworkCurrent = std::move(network); }

    // --- What fills the screen ---

    void ReadyInterstitial(Action<bool> onFinish);  // told whether any is ready
    bool IsReadyInterstitial() const;
    Routine _ShowInterstitial();  // the first that is ready, if any
    void ReadyMovie();
    bool IsReadyMovie() const;
    void ShowMovie(Action<bool> onFinish);  // told whether it was watched to the end

    // --- Lots, by weight. Without any weight all are equal; -1 or null when there is nothing. ---

    int32_t ChoiceRandomIndex(std::span<const int32_t> priorities);
    template <class Network>
    std::shared_ptr<Network> ChoiceRandom(const List<Network>& networks);

    // --- For plug-ins ---

    void OnFinishCreateBanner();
    void OnFinishReloadBanner(bool isLoaded);
    void OnClickBanner();

    static Vec2 GetBannerSize();  // in pixels, of outside networks' banners

    List<AdNetwork> adNetworks;
    std::shared_ptr<AdNetwork> adNetworkCurrent;  // null without any
    List<AdNetworkMovie> movies;                  // the most important first
    List<AdNetworkInterstitial> interstitials;
    int32_t reloadTime = 0;  // seconds; 0: never
    bool isMute = false;     // for developers: advertisements without sound

private:
    static constexpr PerPhone<std::vector<Ref<AdManager>>> instanceList;

    void OnResumed() override;
    template <class Network, class Id>
    void Update(List<Network>& networks, const std::vector<AdInfo<Id>>& infos);
    Routine ReloadLater(float seconds);
    Routine _ReadyInterstitial(Action<bool> onFinish);
    Routine _ReadyMovie();
    Routine _ShowMovie(Action<bool> onFinish);
    Routine Show(Ref<AdPluginFullScreen> plugin);  // null: nothing but the silence around it

    std::string m_adType;
    Random m_random;
    RoutineHandle m_reload, m_readyMovie;
    int64_t m_lastTimeGetAdNetwork = 0;  // wall clock
    bool m_isInitialized = false;
    bool m_connecting = false;
    bool m_visible = false;
    bool m_fillsScreen = false;
};

}  // namespace game
