/*
 * Lets a number run down from START until a touch stops it, and rewards what is left the less it
 * is. StartGame waits until the turn has a play, be it from a touch, a substitute or the end of
 * the time, and then leads to the end of the practice or to the result. A play carries just the
 * player and what was left; its grade is worked out anew whenever one is built, so the two can't
 * disagree.
 */
#include "tests/game/minigame/StopGame.h"

#include "engine/kernel/Time.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"
#include "game/minigame/framework/viewers/BasePlayingInfoViewer.h"
#include "game/minigame/framework/viewers/PerformancePlayingInfoViewer.h"
#include "game/minigame/framework/viewers/ViewerParts.h"

using namespace engine;
using namespace game;

const MiniGame StopGame::GAME{{"StopGame", MakeMiniGame<StopGame>}};

// 299 is still CRAZY, 300 and 999 are NICE, and from 1000 on it is CHICKEN. Below zero the number
// has run through.
StopPlay::StopPlay(int32_t userId, int32_t left)
    : m_userId(userId),
      m_left(left),
      m_gameResType(left < 0      ? GameResusltType::OVER
                    : left < 300  ? GameResusltType::CRAZY
                    : left < 1000 ? GameResusltType::NICE
                                  : GameResusltType::CHICKEN) {}

std::string StopPlay::GetSendData() const { return ToText(m_userId) + "," + ToText(m_left); }

// Keeps the player's id that is already here and doesn't look at the one in the message. A missing
// number becomes -1, which means OVER. The play is overwritten even when the answer is false.
bool StopPlay::ReadSendData(const MessageFields& fields) {
    *this = StopPlay(m_userId, fields.Get(1, -1));
    return m_left <= StopGame::START;
}

void StopPlay::WriteData(ByteWriter& w) const {
    w.Int32(m_userId);
    w.Int32(m_left);
}

StopPlay StopPlay::ReadData(ByteReader& r) {
    // Read in the order in which WriteData writes. As arguments of one call the two reads could
    // happen in either order.
    const int32_t userId = r.Int32(), left = r.Int32();
    return StopPlay(userId, left);
}

void StopGame::Init() {
    m_practiceEnabled = true;
    GameObject& ui = CreateUIPanel("UI")->gameObject();
    BuildPlates(ui, ui, ui, 919, 920);
    m_productionInfo = Util::CreateObject<PerformancePlayingInfoViewer>(&ui, "Production", false);
    m_productionInfo->Init();
    m_reEntryFade = CreateBackdrop(ui, "UI");
    BuildResult(ui, 750);
    AddReceivers(2);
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
    // Taken after the announcement, so that its length costs the player nothing.
    const double start = Time::Game();
    auto left = [start] { return START - static_cast<int32_t>((Time::Game() - start) * SPEED); };
    while (!ContainPlayData()) {
        co_await NextFrame();
        const int32_t substitute = static_cast<int32_t>(ActivePlayerValue(0, 500, 1200));
        if (PlaysSubstitute()) {
            // Saves the substitute's number and not the one just reached, which depends on the
            // length of a frame.
            if (left() <= substitute) SaveRecord(StopPlay(m_turn.userId, substitute));
        } else if (MeasuresHere()) {
            // Running below zero ends the play without a touch. Whatever the overshoot, it is
            // written as -1.
            if (isTouchDown() || left() < 0) SendRecord(StopPlay(m_turn.userId, std::max(left(), -1)));
        } else if (left() < -10 * SPEED) {
            // Ten seconds after the number has passed zero the wait is given up, and the play
            // counts as OVER.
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
    co_await CloseTurn();
}

// 300 left gives 900 points, and from 1200 on there are none. A negative number gives none either,
// instead of more than 1200.
Verdict StopGame::VerdictOf(const StopPlay& play) const {
    const bool isStopped = play.m_left >= 0;
    return {.type = isStopped ? play.m_gameResType : GameResusltType::OVER,
            .record = play.m_left,
            .unit = ResultStage::ValueType::METER_F2,
            .point = isStopped ? std::max(0, 1200 - play.m_left) : 0,
            .detail = play.m_left};
}
