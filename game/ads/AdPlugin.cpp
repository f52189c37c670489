/*
 * Picks a house banner by weighted lot, loads it into an AdView and passes the view's reports on
 * to the ad manager. Init must come before SetParameter, which chooses the list by network id.
 * Reload then draws from that list, and the entry drawn stays current so that the next draw can
 * avoid it.
 */
#include "game/ads/AdPlugin.h"

#include <algorithm>
#include <limits>

#include "game/ads/AdManager.h"
#include "game/core/PluginUtility.h"

namespace game {
namespace {

// One network's library says nothing of what it does; its banner shows itself.
bool IsSilent(AdNetworkId id) { return id == AdNetworkId::South; }

bool IsInstalledApp(const std::string& scheme) {
    return PluginUtility::instance().CheckInstalledApp(scheme + "://");
}

}  // namespace

void WeighHouseAds(std::vector<HouseAd>& ads, bool (*isInstalled)(const std::string& scheme)) {
    int32_t least = std::numeric_limits<int32_t>::max();
    for (const HouseAd& ad : ads) least = std::min(least, ad.priority);
    int32_t half = least / 2;
    // Whole numbers can't halve a 1, so all weights are doubled first, which keeps their
    // proportions. Weights 1 and 3 become 2 and 6, and an installed app's entry then gets 1. With
    // 4 and 10 nothing is doubled, and it gets 2.
    if (half == 0) {
        for (HouseAd& ad : ads) ad.priority *= 2;
        half = 1;
    }
    for (HouseAd& ad : ads)
        if (isInstalled(ad.urlScheme)) ad.priority = half;
}

void AdPlugin::Init(AdManager* manager, AdNetworkId id) {
    m_adManager = manager;
    m_id = id;
}

void AdPlugin::SetParameter(const AdParameters& parameter) {
    m_adInfos = parameter.houseAds;
    if (m_id != AdNetworkId::Orvane)
        m_adInfos = {{AdConfig::instance().AD_SERVER_URL() + "/banners/1.png", {}, {}, 1}};
    WeighHouseAds(m_adInfos, &IsInstalledApp);
}

void AdPlugin::CreateBanner(Position position) {
    if (!m_adView) {
        m_adView = AdView::Create();
        if (!m_adView) return;
        m_adView->onClick = Bind(this, [this] {
            if (!IsSilent(m_id)) m_adManager->OnClickBanner();
        });
    }
    m_adView->SetPosition(position);
    // The silent network's banner is shown and loaded at once; for the others the manager is told
    // and decides what follows.
    if (IsSilent(m_id)) {
        m_adView->SetVisible(true);
        Reload();
    } else {
        m_adManager->OnFinishCreateBanner();
    }
}

void AdPlugin::DestroyBanner() {
    if (m_adView) m_adView->gameObject().Destroy();
    m_adView = nullptr;
}

void AdPlugin::SetVisible(bool visible) {
    if (m_adView) m_adView->SetVisible(visible);
}

void AdPlugin::Reload() {
    SetAdInfoCurrent();
    if (!m_adView || !m_hasCurrent) return;
    const bool isAsked =
        m_adView->LoadAd(m_current.bannerUrl, m_current.clickUrl, Bind(this, [this](bool isLoaded) {
                             if (!IsSilent(m_id)) m_adManager->OnFinishReloadBanner(isLoaded);
                         }));
    // Only a report brings about the next reload, and a picture that is there already gives none.
    if (!isAsked && !m_adView->IsLoading()) m_adManager->StartReloadAuto();
}

// Never the same one twice in a row while there is a choice.
void AdPlugin::SetAdInfoCurrent() {
    // The first draw takes in the whole list, and a list of one entry may repeat it. Otherwise
    // entries with the current picture's address are left out.
    std::vector<HouseAd> choice;
    for (const HouseAd& ad : m_adInfos)
        if (!m_hasCurrent || m_adInfos.size() == 1 || ad.bannerUrl != m_current.bannerUrl)
            choice.push_back(ad);
    std::vector<int32_t> priorities;
    for (const HouseAd& ad : choice) priorities.push_back(ad.priority);
    // The index counts within `choice`, which runs parallel to `priorities`, not within m_adInfos.
    // A negative one means nothing was drawn, and Reload then loads nothing.
    const int32_t index = m_adManager->ChoiceRandomIndex(priorities);
    m_hasCurrent = index >= 0;
    if (m_hasCurrent) m_current = choice[static_cast<size_t>(index)];
}

}  // namespace game
