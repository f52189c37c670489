// The ad library's own test screen, for developers: every banner, interstitial and film, network by network.
#pragma once
#include <string>

#include "game/ads/AdManager.h"

namespace game {

class OrvaneAdSample : public Component {
private:
    ENUM(State, Top = 0, Banner = 1, Interstitial = 2, Movie = 3);

    void OnCreated() override;
    void OnFrame() override;
    void OnGui();
    void DrawTop();
    void DrawBanner();
    void DrawInterstitial();
    void DrawMovie();

    void Open(State state, AdManager* manager, AdPlugin::Position position = AdPlugin::Position::Top);
    Routine LoadAdNetwork(Ref<AdManager> manager);
    Routine ShowReady();
    template <class Network>
    Routine ShowOne(std::shared_ptr<Network> network);
    template <class Network>
    void ReadyOne(std::shared_ptr<Network> network);

    State m_state = State::Top;
    Ref<AdManager> m_adCurrent;
    AdPlugin::Position m_position = AdPlugin::Position::Top;
    bool m_initialized = false;
    bool m_waitReadyMovie = false;
    std::string m_message;  // how the last one went
};

}  // namespace game
