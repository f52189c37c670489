// One place for a full-screen advertisement. It stands where the libraries of outside networks would, and
// behaves like them: it loads after a moment, can fail, and reports from a thread of its own. What it shows
// are the house's pictures and films.
#pragma once
#include <functional>

#include "engine/kernel/Component.h"
#include "game/ads/AdScreen.h"

namespace game {

class AdSpot : public Component {
public:
    enum class Report { LOADED, LOAD_FAILED, PLAY_FAILED, CLICKED, COMPLETED, CLOSED };

    // `onReport` is called on another thread.
    void Init(AdScreen::Kind kind, std::function<void(Report)> onReport);
    void Load();  // while it loads, and when it has loaded, nothing more happens
    bool IsLoaded() const { return m_isLoaded; }
    void Show(bool isMute);  // what is loaded, once

private:
    void Send(Report report);
    Routine LoadContent();

    AdScreen::Kind m_kind{};
    std::function<void(Report)> m_onReport;
    AdContent m_content;
    std::string m_lastGoods;
    bool m_isLoading = false;
    bool m_isLoaded = false;
};

}  // namespace game
