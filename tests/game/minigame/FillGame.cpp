/*
 * Fills a glass between two taps and grades the moment of the second; a practice run ends in
 * FinishPractice, a real one goes on to the evaluation.
 */
#include "tests/game/minigame/FillGame.h"

using namespace engine;
using namespace game;

const MiniGame FillGame::GAME{{"FillGame", MakeMiniGame<FillGame>}};

void FillGame::SetStateInit() { m_practiceEnabled = true; }

void FillGame::SetShareData() {
    // Each player gets an own substitute level from 0.5 to 0.95.
    for (size_t i = 0; i < m_userIds.size(); ++i) SharePlayerValues({DrawSubstitute(0.5f, 0.95f)});
}

void FillGame::GetShareData() { disconnectProg = disconnectProgPractice = PlayerValues(0, 0.5f, 0.95f); }

Routine FillGame::StartSetAnime() {
    co_await OpenTurn(SoundManager::BgmType::SETTAI, true);
    co_await ShowPlayerCutin(true);
    ChangeState(State::START_GAME);
}

Routine FillGame::StartGame() {
    co_await AnnounceRun();
    GiveTime(6);
    co_await AwaitPlayer([this] { return isTouchDown(); });
    StopCountDown();
    co_await NextFrame();  // the tap that opens doesn't close
    const double start = Time::Game();
    // The measuring phone stops at the tap or once progress exceeds PROGRESS_MAX, others when
    // FollowPlay is done. With FILL_TIME 3, 1.5 seconds give 0.5.
    while (MeasuresHere() ? !isTouchDown() && progress <= PROGRESS_MAX : !FollowPlay()) {
        progress = static_cast<float>(Time::Game() - start) / FILL_TIME;
        co_await NextFrame();
    }
    GradePlay();
    if (IsPractice()) {
        co_await FinishPractice();
        co_return;
    }
    ChangeState(State::EVALUATION_ANIME);
}

Routine FillGame::Ending() { co_await Seconds(1.0f); }
