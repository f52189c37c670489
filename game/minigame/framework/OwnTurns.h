// The base of games that measure something of their own, in states of their own. Turns, plates, cut-in,
// meetings, re-entry and the wait for a result are MiniGameTurns'.
//
//     class StopGame : public OwnTurns<StopPlay> {
//         StopGame() : OwnTurns({.readyGame = 1, .record = 2}) {}
//
//     Init         m_practiceEnabled, when turns begin with one; the scene; BuildOverlay(); AddReceivers()
//     ResetParam   as the scene is before each turn. Then, one after the other:
//     SetStateStartSetAnime
//                  intro, ShowStartCutin(), SetReconnectingPoint(VIEW_CUTIN); then Enter(Step::PLAY)
//     StartGame    the play; SendRecord() where MeasuresHere(), the others wait for ContainPlayData();
//                  SetRunReconnectingPoint(); after a practice co_await FinishPractice(), else
//                  Enter(Step::RESULT)
//     ViewResult   FillResult(), the ending; co_await CloseTurn()
//     VerdictOf    what a play is worth, for the panel and the match
//
// `Play` is the record of one run. It is made from a user's id, with m_gameResType NONE until there is a
// record, and m_npcFlg when the computer has played for him. It goes to the others as text (GetSendData;
// ReadSendData is false for what can't be), which begins with the id, and to a returning phone as bytes
// (WriteData, static ReadData).
//
// Whoever is away, is the computer or has come back in his own turn doesn't measure: PlaysSubstitute() tells
// it on every phone, and all of them take what the master has drawn for him.
#pragma once
#include <algorithm>
#include <memory>
#include <string>
#include <string_view>
#include <utility>

#include "engine/widget/UIPanel.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"
#include "game/minigame/framework/MiniGamePlays.h"
#include "game/minigame/framework/VerdictPanel.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/framework/viewers/PerformancePlayingInfoViewer.h"
#include "game/minigame/framework/viewers/ViewerParts.h"

namespace game {

template <class Play>
class OwnTurns : public MiniGamePlays<Play> {
public:
    using typename MiniGameTurns::PlayMode;
    using typename MiniGameTurns::Step;

    // This phone's player decides how the run at hand ends.
    bool MeasuresHere() const { return this->m_turn.isOwn && !this->isPlayerReconnected(); }

protected:
    // The numbers of the game's messages. Those of a practice only where there is one.
    struct Keys {
        int32_t readyGame, practiceFinish = -1, record, practiceRecord = -1;
    };
    explicit OwnTurns(Keys keys)
        : MiniGamePlays<Play>({.start = keys.readyGame,
                               .practice = keys.practiceFinish,
                               .end = keys.readyGame,
                               .returned = PLAYER_RECONNECTED}),
          m_keys(keys) {}

    // What lies over the game's own pictures: plates, cut-in, the television that tells how to play, the
    // result's panel, what tells that a practice is over, and m_reEntryFade, which is black until the first
    // turn begins or a returning phone has rebuilt all. The game adds its own and then closes with
    // SetLayerChildren(ui, L_UI_ID).
    struct Overlay {
        std::string_view atlas;  // has "common_solid"
        float cameraDepth = 400.0f;
        Order ui = 700, cutin = 600, monitor = 701, result = 750, plates = 800, fade = 1000;
    };
    GameObject& BuildOverlay(const CutinFacts& cutin, const MonitorFacts& monitor, const Overlay& overlay);
    void BuildResult(GameObject& ui, Order order);  // part of it

    // Once, when the scene stands. A record is only taken from the player whom it names, and only when so
    // many of its fields are numbers.
    void AddReceivers(int32_t recordNumbers);
    // The end of the active player's run, on his phone.
    void SendRecord(Play play);
    // What a phone decides by itself about somebody who can't tell it.
    void SaveRecord(Play play) { this->m_plays.Set(RunMode(), std::move(play)); }

    virtual void Init() = 0;
    virtual Routine SetStateStartSetAnime() = 0;
    virtual Routine StartGame() = 0;
    virtual Routine ViewResult() = 0;
    virtual Verdict VerdictOf(const Play& play) const = 0;
    // The panel for 3 s, and in the dark on to the next player.
    Routine CloseTurn(float pause = 0.0f, float fade = 0.3f);

    void Enter(Step step) override;

private:
    void OnAwake() override {
        MiniGameTurns::OnAwake();
        Init();
        Enter(Step::IDLE);
    }
    void OnFrame() override {
        if (!this->m_finishInit) return;
        this->m_messages.Dispatch(this->m_minigameId);
        this->OnStep();
    }
    Routine StartGameWait() {
        co_await this->BeginTurn();
        Enter(Step::OPENING);
    }
    static constexpr int32_t PLAYER_RECONNECTED = 5002;  // above all keys of a game
    PlayMode RunMode() const { return this->TableMode(this->m_playMode()); }
    int32_t RecordKey(PlayMode mode) const {
        return mode == PlayMode::PRACTICE ? m_keys.practiceRecord : m_keys.record;
    }
    void AddRecordReceiver(PlayMode mode, int32_t recordNumbers);

    // What the common part asks. Shared values are whole numbers.
    int32_t ToWhole(float value) const override { return static_cast<int32_t>(value); }
    float FromWhole(int32_t value) const override { return static_cast<float>(value); }
    Routine ShowCutinAgain() override { return this->ShowStartCutin(); }
    void WriteRecord(int32_t playerIndex) override;
    void ReceiveLatePlays() override {
        for (PlayMode mode : EnumValues<PlayMode>()) this->m_messages.SetActive(RecordKey(mode), true);
    }
    void OnReEntry() override {
        MiniGameTurns::OnReEntry();
        ReceiveLatePlays();
    }

    const Keys m_keys;
    Ref<VerdictPanel> m_verdict;
};

// ---------------------------------------------------------------------------------------------------------

template <class Play>
GameObject& OwnTurns<Play>::BuildOverlay(const CutinFacts& cutin, const MonitorFacts& monitor,
                                         const Overlay& overlay) {
    UIPanel* panel = this->CreateUIPanel("PanelUI");
    panel->SetOrder(overlay.ui);
    GameObject& ui = panel->gameObject();
    UtilZuzubell::CreateCamera(&ui, overlay.cameraDepth, "UIcamera",
                               UtilZuzubell::CreateCameraMask(ConstantsLayerName::L_UI_ID) |
                                   UtilZuzubell::CreateCameraMask(ConstantsLayerName::L_UISCROLL_ID));
    this->BuildPlates(ui, ui, ui, overlay.plates, overlay.plates + 2);
    this->AddCutin(ui, cutin, overlay.cutin);
    this->AddMonitor(ui, monitor, overlay.monitor);
    if (this->m_practiceEnabled) {
        this->m_productionInfo =
            Util::CreateObject<PerformancePlayingInfoViewer>(&ui, "Info_Performance", false);
        this->m_productionInfo->Init();
        this->m_productionInfo->transform().SetLocalPosition({0, -80});
    }
    BuildResult(ui, overlay.result);
    this->m_reEntryFade =
        CreateBackdrop(AddPanel(ui, "PanelFade", overlay.fade)->gameObject(), overlay.atlas);
    this->m_reEntryFade->SetAlpha(1.0f);
    return ui;
}

template <class Play>
void OwnTurns<Play>::BuildResult(GameObject& ui, Order order) {
    m_verdict = Util::CreateObject<VerdictPanel>(&ui, "CommonResult", false);
    m_verdict->Init(*this);
    m_verdict->SetSortingOrder(order);
    this->m_resultStage = m_verdict;
}

template <class Play>
Routine OwnTurns<Play>::CloseTurn(float pause, float fade) {
    co_await m_verdict->Show(pause);
    co_await Seconds(3.0f);
    this->m_reEntryFade->Fade(1.0f, fade);
    co_await Seconds(fade);
    co_await m_verdict->Hide();
    this->EndTurn();
}

// Of everybody again at the end of the game.
template <class Play>
void OwnTurns<Play>::WriteRecord(int32_t playerIndex) {
    const int32_t userId = this->m_userIds[static_cast<size_t>(playerIndex)];
    const Play play = this->GetGamePlayDataCopy(userId, PlayMode::PRODUCTION);
    UserGameData record = m_verdict->Write(VerdictOf(play));
    record.npcFlg = play.m_npcFlg;
    this->StoreRecord(userId, std::move(record));
}

template <class Play>
void OwnTurns<Play>::Enter(Step step) {
    const auto change = [this](Routine state) { this->m_stateRoutine.Change(*this, std::move(state)); };
    switch (step) {
        case Step::IDLE: return change(this->Wait());
        case Step::TURN: return change(StartGameWait());
        case Step::OPENING: return change(SetStateStartSetAnime());
        case Step::PLAY: return change(StartGame());
        case Step::RESULT: return change(ViewResult());
        case Step::END: return change(this->EndGameWait());
        case Step::RE_ENTRY: return change(this->RefreshReconnecting());
    }
}

template <class Play>
void OwnTurns<Play>::SendRecord(Play play) {
    this->SendRPC(RecordKey(RunMode()), play.GetSendData());
    SaveRecord(std::move(play));
}

template <class Play>
void OwnTurns<Play>::AddReceivers(int32_t recordNumbers) {
    AddRecordReceiver(PlayMode::PRODUCTION, recordNumbers);
    if (m_keys.practiceRecord >= 0) AddRecordReceiver(PlayMode::PRACTICE, recordNumbers);
}

template <class Play>
void OwnTurns<Play>::AddRecordReceiver(PlayMode mode, int32_t recordNumbers) {
    this->m_messages.Add(RecordKey(mode),
                         Bind(this,
                              [this, mode](const MessageFields& fields) {
                                  Play play(fields.Get(0, -1));
                                  if (!this->IsPlayer(play.m_userId)) return;
                                  if (!play.ReadSendData(fields)) return;
                                  this->OnPlayArrived(play.m_userId, mode);
                                  this->m_plays.Set(mode, std::move(play));
                              }),
                         false, {.numbers = recordNumbers, .senderField = 0});
}

}  // namespace game
