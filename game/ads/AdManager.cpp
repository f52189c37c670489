/*
 * Keeps the lists of ad networks and drives what they show. _GetAdNetwork fetches the lists,
 * Update merges them into the existing ones, and a weighted lot picks the current banner network.
 * Banners then run in a circle: a timer calls Reload, the plug-in answers through
 * OnFinishReloadBanner, and that starts the timer again. Interstitials and films are loaded ahead
 * and pass through Show, where m_fillsScreen lets one at a time have the screen and holds back a
 * new list meanwhile.
 */
#include "game/ads/AdManager.h"

#include <algorithm>
#include <numeric>

#include "engine/base/DateTime.h"
#include "engine/device/Device.h"
#include "engine/kernel/Scene.h"
#include "engine/kernel/Time.h"
#include "engine/sound/AudioSource.h"
#include "engine/store/Preferences.h"
#include "game/ads/AdResult.h"
#include "game/core/Util.h"

namespace game {
namespace {

constexpr std::string_view OBJECT_NAME = "OrvaneAdManager";
constexpr std::string_view KEY_LAST_MEDIATION = "WGXTp46rCEm9";  // stands in for a list that can't be had
// Three hours, 10,800 seconds, in the ticks of the wall clock.
constexpr int64_t LIST_AGE = 3 * 3600 * DateTime::SECOND;
constexpr int READY_ATTEMPTS = 10;
constexpr double INTERSTITIAL_WAIT = 30.0, MOVIE_WAIT = 10.0;

// Takes the list's order as the order of preference, which for films is by falling priority.
template <class Network>
std::shared_ptr<Network> FirstReady(const AdManager::List<Network>& networks) {
    for (const auto& network : networks)
        if (network->IsReady()) return network;
    return nullptr;
}

}  // namespace

// --- One candidate's banner ---

void AdNetwork::CreateBanner(AdPlugin::Position where) {
    // Kept even if nothing is created now, since SetVisible and Reload create the banner later at
    // this place.
    position = where;
    if (createdBanner || !plugin) return;
    // Set before the call: a plug-in that reports back at once leads to SetVisible, which would
    // otherwise create the banner a second time.
    createdBanner = true;
    plugin->CreateBanner(where);
}
void AdNetwork::DestroyBanner() {
    createdBanner = false;
    if (plugin) plugin->DestroyBanner();
}
void AdNetwork::SetVisible(bool visible) {
    // Showing creates a missing banner, while hiding one that doesn't exist creates nothing.
    if (visible && !createdBanner) {
        CreateBanner(position);
    } else if (plugin) {
        plugin->SetVisible(visible);
    }
}
void AdNetwork::Reload() {
    if (!createdBanner) {
        CreateBanner(position);
    } else if (plugin) {
        plugin->Reload();
    }
}

// --- Networks ---

AdManager* AdManager::GetInstance(const std::string& adType) {
    // One manager for each ad type, found by a linear search; references that have become null are
    // passed over.
    for (const Ref<AdManager>& one : *instanceList)
        if (one && one->m_adType == adType) return one.get();
    Phone& phone = Phone::Current();
    // Managers that exist are still returned while the phone ends, but no new object is made then,
    // so callers must expect null.
    if (phone.IsEnding()) return nullptr;
    GameObject* object =
        GameObject::Create(std::string(OBJECT_NAME) + (adType.empty() ? std::string() : "_" + adType));
    Scenes::MakePersistent(*object);
    auto* manager = object->AddComponent<AdManager>();
    manager->m_adType = adType;
    manager->m_random.Seed(phone.DecorationRandom().Next());
    instanceList->push_back(manager);
    return manager;
}

void AdManager::GetAdNetwork() {
    if (!m_connecting) StartRoutine(_GetAdNetwork());
}

// A second caller returns at once without waiting for the list that is under way. The check is
// repeated here because the routine is also awaited directly, not just through GetAdNetwork.
Routine AdManager::_GetAdNetwork() {
    if (m_connecting) co_return;
    m_connecting = true;
    const Screen& screen = Phone::Current().GetScreen();
    auto reply = std::make_shared<AdReply>();
    PackMap fields{{"os_detail", Device::instance().System()},
                   {"device_model", Device::instance().Model()},
                   {"ad_type", m_adType},
                   {"screen_width", screen.width},
                   {"screen_height", screen.height}};
    co_await AskAdServer("get_adnetwork", std::move(fields), reply);
    co_await Until([this] { return !m_fillsScreen; });  // what is shown belongs to the old list
    m_connecting = false;

    Preferences& preferences = Preferences::instance();
    // A failed or unreadable reply leaves the present lists as they are.
    if (auto list = reply->success ? AdNetworkList::Parse(reply->fields) : std::nullopt) {
        Update(adNetworks, list->banners);
        SetAdNetworkCurrent();
        reloadTime = list->reloadTime;
        Update(movies, list->movies);
        // Highest priority first; equal ones keep the server's order, so 1, 5a, 5b becomes 5a, 5b,
        // 1.
        std::ranges::stable_sort(movies, std::greater(), [](const auto& movie) { return movie->priority; });
        Update(interstitials, list->interstitials);
        // Remembers the mediation id for a later run without a list, and writes to storage just
        // when it has changed.
        for (const auto& network : adNetworks) {
            if (network->id != AdNetworkId::NorthMediation ||
                preferences.Get(KEY_LAST_MEDIATION) == network->parameter.texts[0])
                continue;
            preferences.Set(KEY_LAST_MEDIATION, network->parameter.texts[0]);
            preferences.Flush();
        }
    }
    // With no banner network at all, the remembered id makes a list of one. Its weight of 0 does
    // no harm, as a single candidate is chosen without a draw.
    if (const std::string last = preferences.Get(KEY_LAST_MEDIATION); adNetworks.empty() && !last.empty()) {
        Update<AdNetwork, AdNetworkId>(adNetworks, {{AdNetworkId::NorthMediation, {{last}, {}}, 0}});
        SetAdNetworkCurrent();
    }
    // Set after a failure too, so OnResumed counts its three hours from the last attempt, not the
    // last success.
    m_lastTimeGetAdNetwork = Time::WallTicks();
    m_isInitialized = true;
    if (m_visible && !m_reload.IsRunning()) SetVisible(true);  // there was nothing to show until now
}

// Who is named again keeps what it has loaded and shows.
template <class Network, class Id>
void AdManager::Update(List<Network>& networks, const std::vector<AdInfo<Id>>& infos) {
    // Matched entries move from `old` to the new list, and what remains in `old` at the end is
    // destroyed. With South and North before and North and East now, North keeps its plug-in, East
    // gets a new one and South's object goes.
    List<Network> old = std::exchange(networks, {});
    for (const AdInfo<Id>& info : infos) {
        std::shared_ptr<Network> network;
        const auto known = std::ranges::find(old, info.id, [](const auto& one) { return one->id; });
        if (known != old.end()) {
            network = *known;
            old.erase(known);
        } else {
            network = std::make_shared<Network>();
            network->id = info.id;
            using Plugin = Network::Plugin;
            network->plugin = Util::CreateObject<Plugin>(&gameObject(), std::string(EnumName(info.id)));
            // Banner plug-ins get the manager so that they can report to it; those that fill the
            // screen are awaited and asked for their state instead.
            if constexpr (std::is_same_v<Network, AdNetwork>) {
                network->plugin->Init(this, info.id);
            } else {
                network->plugin->Init(info.id);
            }
        }
        // Applies to kept networks too, so a banner network whose weight fell to 0 after a failure
        // gets the server's weight back.
        network->SetParameter(info.parameter, info.priority);
        networks.push_back(std::move(network));
    }
    for (const auto& gone : old)
        if (gone->plugin) gone->plugin->gameObject().Destroy();
}

void AdManager::OnResumed() {
    const bool isOld = Time::WallTicks() - m_lastTimeGetAdNetwork >= LIST_AGE;
    if (m_isInitialized && !m_fillsScreen && isOld) GetAdNetwork();
}

// --- Lots ---

int32_t AdManager::ChoiceRandomIndex(std::span<const int32_t> priorities) {
    // Negative weights count as 0. With weights 3, 0, 1 the total is 4: draws 0 to 2 give index 0
    // and draw 3 gives index 2. A weight of 0 can't win while another is positive, because
    // subtracting it never takes `drawn` below zero.
    const auto count = static_cast<int32_t>(priorities.size());
    if (count < 2) return count - 1;
    int64_t total = 0;
    for (int32_t priority : priorities) total += std::max(priority, 0);
    if (total == 0) return m_random.Int(0, count);
    int64_t drawn = m_random.Int(0, static_cast<int32_t>(std::min<int64_t>(total, INT32_MAX)));
    for (int32_t i = 0; i < count; ++i) {
        drawn -= std::max(priorities[static_cast<size_t>(i)], 0);
        if (drawn < 0) return i;
    }
    return count - 1;
}

template <class Network>
std::shared_ptr<Network> AdManager::ChoiceRandom(const List<Network>& networks) {
    std::vector<int32_t> priorities;
    for (const auto& network : networks) priorities.push_back(network->priority);
    const int32_t index = ChoiceRandomIndex(priorities);
    return index < 0 ? nullptr : networks[static_cast<size_t>(index)];
}

// --- The banner ---

void AdManager::CreateBanner(AdPlugin::Position position) {
    // Remembered even without a network, so that _GetAdNetwork can show the banner once a list has
    // come.
    m_visible = true;
    if (adNetworkCurrent) adNetworkCurrent->CreateBanner(position);
}

void AdManager::DestroyBanner() {
    m_visible = false;
    StopReloadAuto();
    // All networks, not just the current one: an earlier choice may still have its banner.
    for (const auto& network : adNetworks) network->DestroyBanner();
}

void AdManager::SetVisible(bool visible) {
    m_visible = visible;
    if (!adNetworkCurrent) return;
    StopReloadAuto();
    if (visible) StartReloadAuto();
    // Hides every banner but the current one. The loop runs over a copy, so a plug-in call that
    // leads back here and changes the list can't upset it.
    for (const auto& network : List<AdNetwork>(adNetworks))
        network->SetVisible(visible && network == adNetworkCurrent);
}

// Starts no timer itself; the next one comes from OnFinishReloadBanner. A hidden banner is not
// reloaded.
void AdManager::Reload() {
    StopReloadAuto();
    if (adNetworkCurrent && m_visible) adNetworkCurrent->Reload();
}

void AdManager::StartReloadAuto() {
    StopReloadAuto();
    if (reloadTime > 0) m_reload = StartRoutine(ReloadLater(static_cast<float>(reloadTime)));
}
Routine AdManager::ReloadLater(float seconds) {
    co_await Seconds(seconds);
    // Must stay the last step, since Reload begins by stopping m_reload, which is this routine.
    Reload();
}

AdNetworkId AdManager::GetAdNetworkIdCurrent() const {
    return adNetworkCurrent ? adNetworkCurrent->id : AdNetworkId::None;
}

void AdManager::OnFinishCreateBanner() {
    // The player may have hidden the banner while it was being created, and a former network's
    // banner has to make way for the new one.
    SetVisible(m_visible);
    Reload();
}

void AdManager::OnFinishReloadBanner(bool isLoaded) {
    // Logged before the new draw below, or the result would go to the wrong network.
    AdResult::instance().AddResult(isLoaded ? AdConfig::ResultType::Success : AdConfig::ResultType::Failed,
                                   GetAdNetworkIdCurrent());
    if (!isLoaded && adNetworkCurrent) {  // another one may take over at the next reload
        // Weight 0 leaves the draw to the others. If all are at 0 they are equal again, so the
        // same network may return.
        adNetworkCurrent->priority = 0;
        SetAdNetworkCurrent();
    }
    StartReloadAuto();
}

void AdManager::OnClickBanner() {
    AdResult::instance().AddResult(AdConfig::ResultType::Click, GetAdNetworkIdCurrent());
}

Vec2 AdManager::GetBannerSize() {
    const Screen& screen = Phone::Current().GetScreen();
    const auto shorter = static_cast<float>(std::min(screen.width, screen.height)),
               longer = static_cast<float>(std::max(screen.width, screen.height));
    const float ratio = longer / shorter;
    // Screens of about 4:3 take the wide form, scaled to the shorter side: 1536 by 2048 gives 1536
    // by 180, while 1080 by 1920 gives 1080 by 168.75.
    const Vec2 base = ratio > 1.3f && ratio < 1.4166667f ? Vec2{768, 90} : Vec2{320, 50};
    return base * (shorter / base.x);
}

// --- What fills the screen ---

bool AdManager::IsReadyInterstitial() const { return FirstReady(interstitials) != nullptr; }
bool AdManager::IsReadyMovie() const { return FirstReady(movies) != nullptr; }

void AdManager::ReadyInterstitial(Action<bool> onFinish) {
    StartRoutine(_ReadyInterstitial(std::move(onFinish)));
}

// Tries one network, drawn by lot, up to ten times. The answer covers the whole list, so it can be
// true though the drawn one failed, and it comes without delay when there is none.
Routine AdManager::_ReadyInterstitial(Action<bool> onFinish) {
    const std::shared_ptr<AdNetworkInterstitial> network = ChoiceRandom(interstitials);
    for (int attempt = 0; network && !network->IsReady() && attempt < READY_ATTEMPTS; ++attempt) {
        if (attempt > 0) co_await NextFrame();
        co_await LoadAd(network, INTERSTITIAL_WAIT);
    }
    onFinish(IsReadyInterstitial());
}

void AdManager::ReadyMovie() {
    if (!m_readyMovie.IsRunning()) m_readyMovie = StartRoutine(_ReadyMovie());
}

Routine AdManager::_ReadyMovie() {
    // A copy, because a new list may replace or reorder `movies` during the waits. Loading stops
    // at the first film that is ready.
    const List<AdNetworkMovie> all = movies;
    for (const auto& network : all) {
        co_await LoadAd(network, MOVIE_WAIT);
        if (network->IsReady()) co_return;
    }
}

// The game is silent and without its banner meanwhile.
Routine AdManager::Show(Ref<AdPluginFullScreen> plugin) {
    co_await Until([this] { return !m_fillsScreen; });
    // Nothing suspends between the end of the wait and this line, so two waiting shows can't both
    // go on.
    m_fillsScreen = true;
    // Read before hiding, as SetVisible(false) clears m_visible.
    const bool hadBanner = m_visible;
    const float volume = AudioListener::volume();
    if (hadBanner) SetVisible(false);
    AudioListener::SetVolume(0.0f);
    if (plugin) co_await plugin->Show();
    co_await NextFrame();
    if (hadBanner) SetVisible(true);
    AudioListener::SetVolume(volume);
    // Last of all: the next show saves the volume as it finds it, and if let in earlier it would
    // save 0 and leave the game silent.
    m_fillsScreen = false;
}

Routine AdManager::_ShowInterstitial() {
    const std::shared_ptr<AdNetworkInterstitial> network = FirstReady(interstitials);
    co_await Show(network ? network->plugin : nullptr);
    if (!network) co_return;
    AdResult& log = AdResult::instance();
    if (network->IsClick()) log.AddResultInterstitial(AdConfig::ResultType::Click, network->id);
    // A network that failed is out until a later list names it again. The local pointer keeps it
    // alive for the log.
    if (network->IsError()) std::erase(interstitials, network);
    log.AddResultInterstitial(
        network->IsError() ? AdConfig::ResultType::Failed : AdConfig::ResultType::Success, network->id);
}

void AdManager::ShowMovie(Action<bool> onFinish) { StartRoutine(_ShowMovie(std::move(onFinish))); }

Routine AdManager::_ShowMovie(Action<bool> onFinish) {
    const std::shared_ptr<AdNetworkMovie> network = FirstReady(movies);
    AdResult& log = AdResult::instance();
    // Counted before the film starts; Success or Failed follows as a second entry.
    if (network) log.AddResult(AdConfig::ResultTypeMovie::Show, network->id);
    co_await Show(network ? network->plugin : nullptr);
    const bool isComplete = network && network->IsComplete();
    if (network) {
        if (network->IsError()) std::erase(movies, network);
        log.AddResult(isComplete ? AdConfig::ResultTypeMovie::Success : AdConfig::ResultTypeMovie::Failed,
                      network->id);
    }
    // Called in every case, with false if no film was ready, and after Show has brought back sound
    // and banner.
    onFinish(isComplete);
}

}  // namespace game
