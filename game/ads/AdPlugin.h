// What stands between the ad manager and a network, one for each candidate of its lists. Here the banners:
// the house's own, drawn by lot from the ad server's list, and those of outside networks, whose place is held
// by one of the house's.
#pragma once
#include "game/ads/AdView.h"
#include "game/ads/Connector.h"

namespace game {

class AdManager;

class AdPlugin : public Component {
public:
    using Position = AdView::Position;

    void Init(AdManager* manager, AdNetworkId id);
    void SetParameter(const AdParameters& parameter);
    void CreateBanner(Position position);  // tells the manager
    void DestroyBanner();
    void SetVisible(bool visible);
    void Reload();  // the next picture; tells the manager how it went

    const HouseAd* Current() const { return m_hasCurrent ? &m_current : nullptr; }

private:
    void OnDestroyed() override { DestroyBanner(); }
    void SetAdInfoCurrent();

    Ref<AdManager> m_adManager;
    AdNetworkId m_id = AdNetworkId::None;
    std::vector<HouseAd> m_adInfos;
    HouseAd m_current;  // shown or on its way
    bool m_hasCurrent = false;
    Ref<AdView> m_adView;
};

// Lowers the weight of what speaks of an installed app to half the least weight; no weight becomes 0.
void WeighHouseAds(std::vector<HouseAd>& ads, bool (*isInstalled)(const std::string& scheme));

}  // namespace game
