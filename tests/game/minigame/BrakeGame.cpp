/*
 * Runs the braking game as a chain of coroutines, each of which ends by changing to the next
 * state. Play() works out m_left from the game clock and leaves for RESULT or, on the measuring
 * phone, for TIMEOUT, which reports itself and then joins RESULT. There GradeRun() picks the
 * ending, and all four endings share Ending(). Finger() reads the same m_left to time its tap.
 */
#include "tests/game/minigame/BrakeGame.h"

#include "engine/kernel/Time.h"
#include "game/core/Util.h"

using namespace engine;
using namespace game;

namespace {

constexpr CutinFacts CUTIN{
    .width = 400, .layers = {{.picture = CutinFacts::FACE, .at = {0, 40}}}, .balloon = {.words = "止まれ!"}};
constexpr MonitorFacts MONITOR{.atlas = "UIMiniGame", .text = "タップで止まる!"};

using State = MiniGameBaseTemplete::State;
constexpr MiniGameBaseTemplete::ResultStatus RESULTS[] = {
    {0, 0, 0, State::RESULT_OVER, ResultDialog::Type::OVER},
    {2, 1200, 960.00006f, State::RESULT_PERFECT, ResultDialog::Type::CRAZY},
    {6.99f, 799, 500, State::RESULT_SUCCESS, ResultDialog::Type::NICE},
    {60, 249.5f, 1, State::RESULT_MISS, ResultDialog::Type::CHICKEN},
};

}  // namespace

const MiniGame BrakeGame::GAME{.scene = {"BrakeGame", MakeMiniGame<BrakeGame>}, .finger = &BrakeGame::Finger};

void BrakeGame::SetStateInit() {
    _resultStatusList = RESULTS;
    m_practiceEnabled = true;
    CreateViewers(CUTIN, MONITOR);
}

// Never CRAZY: what the computer plays for those who are away.
void BrakeGame::SetShareData() {
    // The draw starts at 2.5, beyond the 2 in the CRAZY row of RESULTS, so it lands among NICE or
    // CHICKEN.
    for (size_t i = 0; i < m_userIds.size(); ++i)
        SharePlayerValues({Phone::Current().GameRandom().Float(2.5f, START)});
}

Routine BrakeGame::Briefing() {
    ShowStatusViewer(0.4f);
    co_await ShowCutin(true, true);
    ChangeState(State::PLAY);
}

Routine BrakeGame::Play() {
    const double start = Time::Game();
    m_left = START;
    while (!IsPlayOver(isTouchDown(), m_left, ActivePlayerValue(0, 0.0f, START))) {
        // The limit is 10 - 4 * 2.4 = 0.4 metres. Phones that merely look on don't declare the
        // time-out themselves.
        if (MeasuresHere() && m_left < START - SPEED * PLAY_TIME) {
            ChangeState(State::TIMEOUT);
            co_return;
        }
        co_await NextFrame();
        m_left = START - SPEED * static_cast<float>(Time::Game() - start);
    }
    ChangeState(State::RESULT);
}

std::optional<Vec2> BrakeGame::Finger() {
    const auto* game = GetSceneController<BrakeGame>();
    // No finger is down until a metre is left, about 2.25 seconds into the run: inside the 2
    // metres of CRAZY and before the time-out.
    if (!game || !game->MeasuresHere() || game->m_state() != State::PLAY || game->m_left > 1.0f) return {};
    return Vec2{375, 667};
}

Routine BrakeGame::Timeout() {
    SendTimeout();
    co_await Seconds(0.5f);
    ChangeState(State::RESULT);
}

Routine BrakeGame::Result() {
    co_await Seconds(0.2f);
    ChangeState(GradeRun());
}

Routine BrakeGame::Ending() {
    if (m_playMode() == PlayMode::PRODUCTION) SetReconnectingPoint(ReConnectingPoint::VIEW_PRODUCTION);
    co_await Seconds(1.0f);
    ChangeState(State::RESULT_INFORMATION);
}
