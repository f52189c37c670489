/*
 * Fetches the list of goods for one kind of screen, draws one at random and keeps it until Show
 * hands it to an AdScreen. Init has to come first, since Send calls the handler it stores. Each
 * Show uses up what is loaded, so another Load must succeed before the next one.
 */
#include "game/ads/AdSpot.h"

#include <thread>

#include "engine/net/Http.h"
#include "game/ads/AdConfig.h"
#include "game/core/Chance.h"

namespace game {
namespace {

constexpr float MOMENT = 0.7f;
constexpr float TIME_OUT = 8.0f;

}  // namespace

void AdSpot::Init(AdScreen::Kind kind, std::function<void(Report)> onReport) {
    m_kind = kind;
    m_onReport = std::move(onReport);
}

// Joined at once: a run that is replayed hears every report in the same step.
void AdSpot::Send(Report report) { std::thread(m_onReport, report).join(); }

void AdSpot::Load() {
    if (m_isLoading) return;
    if (m_isLoaded) {
        Send(Report::LOADED);
        return;
    }
    m_isLoading = true;
    StartRoutine(LoadContent());
}

Routine AdSpot::LoadContent() {
    const std::shared_ptr<HttpCall> call =
        Http::instance().Get(AdConfig::instance().AD_SERVER_URL() +
                             (m_kind == AdScreen::Kind::FILM ? "/ads/films" : "/ads/pictures"));
    // The request is already under way during this pause, so a quick answer costs no more than
    // MOMENT.
    co_await Seconds(MOMENT);
    co_await Answered(call, TIME_OUT);
    std::vector<AdContent> choice;
    if (call->IsDone() && !call->Reply().HasFailed()) choice = AdContent::ReadList(call->Reply().body);
    // The goods chosen last time are left out so that they don't come twice running; a list of one
    // is kept, or nothing would be left to show.
    if (choice.size() > 1)
        std::erase_if(choice, [this](const AdContent& one) { return one.goods == m_lastGoods; });
    m_isLoading = false;
    m_isLoaded = !choice.empty();
    if (m_isLoaded) {
        const int32_t index = Chance().Int(0, static_cast<int32_t>(choice.size()));
        m_content = choice[static_cast<size_t>(index)];
        m_lastGoods = m_content.goods;
    }
    Send(m_isLoaded ? Report::LOADED : Report::LOAD_FAILED);
}

void AdSpot::Show(bool isMute) {
    AdScreen* screen = m_isLoaded ? AdScreen::Create() : nullptr;
    // Cleared even if no screen can be made, so after PLAY_FAILED a new Load is needed as well.
    m_isLoaded = false;
    if (!screen) {
        Send(Report::PLAY_FAILED);
        return;
    }
    screen->onClick = Bind(this, [this] { Send(Report::CLICKED); });
    screen->onComplete = Bind(this, [this] { Send(Report::COMPLETED); });
    screen->onClose = Bind(this, [this] { Send(Report::CLOSED); });
    screen->Show(m_kind, m_content, isMute);
}

}  // namespace game
