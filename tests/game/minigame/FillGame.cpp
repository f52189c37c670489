#include "tests/game/minigame/FillGame.h"

#include "engine/kernel/Phone.h"

using namespace engine;
using namespace game;

const MiniGame FillGame::GAME{{"FillGame", MakeMiniGame<FillGame>}, {}};

void FillGame::SetStateInit() {
    CommonMinigTempleteY::SetStateInit();
    m_practiceEnabled = true;
    RecvCallBack_Add(SendKey::TAP, Bind(this, [this](const MessageFields&) { m_opened = true; }));
}

void FillGame::SetShareData() {
    for (size_t i = 0; i < m_userIds.size(); ++i)
        SharePlayerValues({Phone::Current().GameRandom().Float(0.5f, 0.95f)});
}

void FillGame::GetShareData() {
    disconnectProg.clear();
    for (int32_t i = 0; i < static_cast<int32_t>(m_userIds.size()); ++i)
        disconnectProg.push_back(PlayerValue(i, 0, 0.5f, 0.95f));
    disconnectProgPractice = disconnectProg;
}

void FillGame::ResetParam() {
    CommonMinigTempleteY::ResetParam();
    _m_playMode = PlayMode::PRACTICE;
}

Routine FillGame::StartSetAnime() {
    co_await OpenTurn(SoundManager::BgmType::SETTAI, true);
    co_await ShowPlayerCutin(true);
    ChangeState(State::START_GAME);
}

Routine FillGame::StartGame() {
    co_await AnnounceRun();
    m_opened = false;
    timeoutSec = isActivePlayer() ? 6 : 8;
    onInoperableAction = Bind(this, [this] { EndStateStartGame(true); });
    StartCountDown(true);
    RecvCallBack_SetActive(SendKey::TAP, !isActivePlayer());
    co_await AwaitPlayer([this] { return m_opened = m_opened || (isOperable() && isTouchDown()); });
    StopCountDown();
    if (isActivePlayer()) SendRPC(SendKey::TAP, "");
    ResetWaitSync();
    co_await NextFrame();  // the tap that opens doesn't close
    const double start = Time::Game();
    while (MeasuresHere() ? !isTouchDown() && progress <= PROGRESS_MAX : !FollowPlay()) {
        progress = static_cast<float>(Time::Game() - start) / FILL_TIME;
        co_await NextFrame();
    }
    GradePlay();
    if (m_playMode() == PlayMode::PRACTICE) {
        co_await FinishPractice();
        co_return;
    }
    ChangeState(State::EVALUATION_ANIME);
}

Routine FillGame::Ending() { co_await Seconds(1.0f); }
