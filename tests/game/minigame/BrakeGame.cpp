#include "tests/game/minigame/BrakeGame.h"

#include "engine/kernel/Time.h"
#include "game/core/Util.h"
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/framework/viewers/MiniGameTalkCutinViewer.h"

using namespace engine;
using namespace game;

namespace {

class Cutin : public MiniGameTalkCutinViewer {
public:
    void Init() override {
        MiniGameTalkCutinViewer::Init();
        m_charactorWidth = 400.0f;
        CreateAvatar(*m_rootCharactor, {0, 40}, 1.0f);
        CreateFukidashi({340, 160}, 38, "止まれ!", {-130, 170}, 5.0f);
    }
};

class Monitor : public MiniGamePictureMonitor {
    Facts GetFacts() const override {
        return {.atlas = "UIMiniGame", .pictures = {"", ""}, .text = "タップで止まる!"};
    }
};

}  // namespace

const MiniGame BrakeGame::GAME{{"BrakeGame", MakeMiniGame<BrakeGame>}, {}};

void BrakeGame::OnStarted() {
    MiniGameBaseTemplete::OnStarted();
    _resultStatusList = {
        {0, 0, 0, State::RESULT_OVER, ResultDialog::Type::OVER},
        {2, 1200, 960.00006f, State::RESULT_PERFECT, ResultDialog::Type::CRAZY},
        {6.99f, 799, 500, State::RESULT_SUCCESS, ResultDialog::Type::NICE},
        {60, 249.5f, 1, State::RESULT_MISS, ResultDialog::Type::CHICKEN},
    };
}

void BrakeGame::SetStateInit() {
    m_practiceEnabled = true;
    CreateViewers<Cutin, Monitor>();
    MiniGameBaseTemplete::SetStateInit();
}

void BrakeGame::SetShareData() {
    for (size_t i = 0; i < m_userIds.size(); ++i)
        SharePlayerValues({Phone::Current().GameRandom().Float(0.0f, START)});
}

void BrakeGame::ResetParam() {
    MiniGameBaseTemplete::ResetParam();
    _m_playMode = PlayMode::PRACTICE;
}

Routine BrakeGame::Briefing() {
    visited.push_back(m_state());
    ShowStatusViewer(0.4f);
    co_await ShowCutin(true, true);
    ChangeState(State::PLAY);
}

Routine BrakeGame::Play() {
    visited.push_back(m_state());
    const double start = Time::Game();
    float left = START;
    while (!IsPlayOver(isTouchDown(), left, ActivePlayerValue(0, 0.0f, START))) {
        if (MeasuresHere() && left < START - SPEED * PLAY_TIME) {
            ChangeState(State::TIMEOUT);
            co_return;
        }
        co_await NextFrame();
        left = START - SPEED * static_cast<float>(Time::Game() - start);
    }
    ChangeState(State::RESULT);
}

Routine BrakeGame::Timeout() {
    visited.push_back(m_state());
    SendTimeout();
    co_await Seconds(0.5f);
    ChangeState(State::RESULT);
}

Routine BrakeGame::Result() {
    visited.push_back(m_state());
    co_await Seconds(0.2f);
    ChangeState(GetResult(ActivePlayerPlayData().m_playData));
}

Routine BrakeGame::Ending() {
    visited.push_back(m_state());
    if (m_playMode() == PlayMode::PRODUCTION) SetReconnectingPoint(ReConnectingPoint::VIEW_PRODUCTION);
    co_await Seconds(1.0f);
    ChangeState(State::RESULT_INFORMATION);
}
Routine BrakeGame::Result_Perfect() { return Ending(); }
Routine BrakeGame::Result_Success() { return Ending(); }
Routine BrakeGame::Result_Miss() { return Ending(); }
Routine BrakeGame::Result_Over() { return Ending(); }

Routine BrakeGame::Result_Information() {
    visited.push_back(m_state());
    return MiniGameBaseTemplete::Result_Information();
}
