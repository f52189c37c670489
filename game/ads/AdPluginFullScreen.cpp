/*
 * Runs one network's interstitials or films through an AdSpot and turns its reports into flags
 * that the manager can read. Init picks the network's row of habits, Ready loads, and Show waits
 * until a report lowers isShowing. Reports come on the network's thread, so they touch only atomic
 * flags there and post the rest to the phone.
 */
#include "game/ads/AdPluginFullScreen.h"

#include "engine/kernel/Phone.h"
#include "game/ads/AdManager.h"
#include "game/core/Util.h"

namespace game {

struct AdPluginFullScreen::Habits {
    Network network;
    size_t parameters;    // without so many it loads nothing
    bool reportsNothing;  // and says even then that loading has ended
    bool tellsTaps;
    bool countsAnyEnd;  // a film closed early is as good as a whole one
    bool tellsErrors;   // otherwise a film that fails was just not watched
    bool canMute;       // when developers have switched the sound of advertisements off
};

void AdPluginFullScreen::Init(Network network) {
    using Picture = AdNetworkInterstitialId;
    using Film = AdNetworkMovieId;
    static constexpr Habits TABLE[] = {
        {Picture::South, 2, false, true, false, true, false},
        {Picture::North, 1, false, false, false, true, false},
        {Picture::East, 0, false, true, false, true, true},
        {Picture::SouthVideo, 2, false, true, false, true, false},
        {Picture::SouthFullBoard, 2, false, true, false, true, false},
        {Film::West, 1, false, false, false, false, false},
        {Film::East, 0, false, false, true, true, true},
        {Film::South, 2, true, false, false, true, false},
    };
    // Comparing variants also compares which enum they hold, so Picture::South never matches
    // Film::South. A network without a row leaves m_habits null, and Ready then does nothing.
    for (const Habits& row : TABLE)
        if (row.network == network) m_habits = &row;
    m_phone = &Phone::Current();
}

bool AdPluginFullScreen::IsFilm() const {
    return std::holds_alternative<AdNetworkMovieId>(m_habits->network);
}

void AdPluginFullScreen::Ready() {
    if (!m_habits) return;
    if (m_parameters.size() < m_habits->parameters) {
        if (m_habits->reportsNothing) OnFinishReady();
        return;
    }
    // Made only once there are enough parameters, then reused for every later load.
    if (!m_spot) {
        m_spot = Util::CreateObject<AdSpot>(&gameObject(), "AdSpot");
        m_spot->Init(IsFilm() ? AdScreen::Kind::FILM : AdScreen::Kind::PICTURE,
                     [this](AdSpot::Report report) { OnReport(report); });
    }
    m_spot->Load();
}

Routine AdPluginFullScreen::Show() {
    // All flags are set before the spot starts, since a report may come from the other thread at
    // once and would otherwise be overwritten.
    isError = isClick = isComplete = false;
    isShowing = true;
    if (m_spot) {
        m_spot->Show(m_habits->canMute && AdManager::instance()->isMute);
    } else {
        // Nothing was ever loaded, so the wait below ends at once with an error.
        isError = true;
        isShowing = false;
    }
    co_await Until([this] { return !isShowing; });
}

void AdPluginFullScreen::OnReport(AdSpot::Report report) {
    using Report = AdSpot::Report;
    switch (report) {
        case Report::LOADED:
        // Both outcomes end the loading alike; IsReady tells which it was.
        case Report::LOAD_FAILED: m_phone->Post([self = Ref(this)] { self->OnFinishReady(); }); break;
        case Report::CLICKED: isClick = m_habits->tellsTaps; break;
        case Report::COMPLETED: isComplete = true; break;
        case Report::PLAY_FAILED:
            // Set before isShowing falls, because Show may return as soon as it does and its
            // caller then reads the flags. The same order holds for isComplete on CLOSED.
            isError = m_habits->tellsErrors;
            isShowing = false;
            break;
        case Report::CLOSED:
            if (m_habits->countsAnyEnd) isComplete = true;
            isShowing = false;
            // Films see to the next one by themselves.
            if (IsFilm()) m_phone->Post([self = Ref(this)] { self->Ready(); });
            break;
    }
}

void AdPluginFullScreen::OnFinishReady() {
    // The handlers are taken out before they run, so each is called once, and one added during the
    // call waits for the next load.
    const Action<> handlers = std::exchange(onFinishReady, {});
    handlers();
}

}  // namespace game
