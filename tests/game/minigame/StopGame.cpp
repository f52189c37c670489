#include "tests/game/minigame/StopGame.h"

#include "engine/kernel/Time.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"
#include "game/minigame/framework/ResultStage.h"
#include "game/minigame/framework/viewers/BasePlayingInfoViewer.h"
#include "game/minigame/framework/viewers/PerformancePlayingInfoViewer.h"
#include "game/minigame/framework/viewers/ViewerParts.h"

using namespace engine;
using namespace game;

const MiniGame StopGame::GAME{{"StopGame", MakeMiniGame<StopGame>}};

namespace {

class StopResult : public ResultStage {
public:
    void Init(MiniGameTurns& game) {
        auto* panel = Util::CreateObject<UIPanel>(&gameObject(), "PanelScore");
        Build(&game, *panel, *Util::CreateGameObject(&gameObject(), "Evaluation"), "Record", "Next");
    }
    void Write(const StopPlay& play, int32_t point) {
        m_type = play.m_gameResType;
        WriteRecord(m_type, play.m_left, ValueType::METER_F2, point, 0);
    }
    Routine Show() { return ShowAll(m_type); }
    Routine Hide() { return HideAll(0.2f); }

private:
    GameResusltType m_type = GameResusltType::OVER;
};

}  // namespace

StopPlay::StopPlay(int32_t userId, int32_t left)
    : m_userId(userId),
      m_left(left),
      m_gameResType(left < 0      ? GameResusltType::OVER
                    : left < 300  ? GameResusltType::CRAZY
                    : left < 1000 ? GameResusltType::NICE
                                  : GameResusltType::CHICKEN) {}

std::string StopPlay::GetSendData() const { return ToText(m_userId) + "," + ToText(m_left); }

bool StopPlay::ReadSendData(const MessageFields& fields) {
    *this = StopPlay(m_userId, fields.Get(1, -1));
    return m_left <= StopGame::START;
}

void StopPlay::WriteData(ByteWriter& w) const {
    w.Int32(m_userId);
    w.Int32(m_left);
    w.Text("stop");
}

StopPlay StopPlay::ReadData(ByteReader& r) {
    const int32_t userId = r.Int32(), left = r.Int32();
    r.Text();
    return StopPlay(userId, left);
}

void StopGame::OnAwake() {
    OwnTurns::OnAwake();
    m_practiceEnabled = true;
    GameObject& ui = CreateUIPanel("UI")->gameObject();
    BuildPlates(ui, ui, ui, 919, 920);
    m_productionInfo = Util::CreateObject<PerformancePlayingInfoViewer>(&ui, "Production", false);
    m_productionInfo->Init();
    m_reEntryFade = CreateBackdrop(ui, "UI");
    auto* result = Util::CreateObject<StopResult>(&ui, "Result", false);
    result->Init(*this);
    m_resultStage = result;
    AddReceivers(2);
    Enter(Step::IDLE);
}

void StopGame::SetShareData() {
    for (size_t i = 0; i < m_userIds.size(); ++i)
        SharePlayerValues({static_cast<float>(Phone::Current().GameRandom().Int(500, 1200))});
}

Routine StopGame::SetStateStartSetAnime() {
    co_await Seconds(0.5f);
    SetReconnectingPoint(ReConnectingPoint::VIEW_CUTIN);
    Enter(Step::PLAY);
}

Routine StopGame::StartGame() {
    co_await AnnounceRun();
    const double start = Time::Game();
    auto left = [start] { return START - static_cast<int32_t>((Time::Game() - start) * SPEED); };
    while (!ContainPlayData()) {
        co_await NextFrame();
        const int32_t substitute = static_cast<int32_t>(ActivePlayerValue(0, 500, 1200));
        if (PlaysSubstitute()) {
            if (left() <= substitute) SaveRecord(StopPlay(m_turn.userId, substitute));
        } else if (MeasuresHere()) {
            if (isTouchDown() || left() < 0) SendRecord(StopPlay(m_turn.userId, std::max(left(), -1)));
        } else if (left() < -10 * SPEED) {
            SaveRecord(StopPlay(m_turn.userId, -1));
        }
    }
    SetRunReconnectingPoint();
    if (IsPractice()) {
        co_await FinishPractice();
    } else {
        Enter(Step::RESULT);
    }
}

Routine StopGame::ViewResult() {
    FillResult();
    auto* result = static_cast<StopResult*>(m_resultStage.get());
    co_await result->Show();
    co_await Seconds(1.0f);
    co_await result->Hide();
    EndTurn();
}

void StopGame::WriteRecord(int32_t playerIndex) {
    const int32_t userId = m_userIds[static_cast<size_t>(playerIndex)];
    const StopPlay play = m_plays.production.Get(userId, StopPlay(userId, -1));
    const int32_t point = play.m_left < 0 ? 0 : std::max(0, 1200 - play.m_left);
    static_cast<StopResult*>(m_resultStage.get())->Write(play, point);
    StoreRecord(userId, {.score = point,
                         .record = ToText(play.m_left),
                         .scoreDetail = play.m_left,
                         .resusltType = play.m_gameResType});
}
