// What stands between the ad manager and a network of interstitials or films. The networks differ in a few
// habits only: see the table in the .cpp file.
#pragma once
#include <atomic>
#include <variant>

#include "engine/kernel/Action.h"
#include "game/ads/AdSpot.h"
#include "game/ads/Connector.h"

namespace game {

class AdPluginFullScreen : public Component {
public:
    using Network = std::variant<AdNetworkInterstitialId, AdNetworkMovieId>;
    void Init(Network network);
    void SetParameter(const AdParameters& parameter) { m_parameters = parameter.texts; }

    void Ready();  // onFinishReady follows, whether there is something to show then or not
    bool IsReady() const { return m_spot && m_spot->IsLoaded(); }
    Routine Show();  // until it is over

    Action<> onFinishReady;  // each entry is called once

    // Set by the network's thread.
    std::atomic<bool> isShowing = false, isError = false;
    std::atomic<bool> isClick = false;     // the advertisement was tapped
    std::atomic<bool> isComplete = false;  // watched to the end

private:
    struct Habits;
    bool IsFilm() const;
    void OnReport(AdSpot::Report report);  // on the network's thread
    void OnFinishReady();

    const Habits* m_habits = nullptr;
    Phone* m_phone = nullptr;
    std::vector<std::string> m_parameters;
    Ref<AdSpot> m_spot;
};

}  // namespace game
