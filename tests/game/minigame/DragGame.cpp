/*
 * Plays a turn in which a finger's last height, measured against LINE, becomes the score. Run
 * counts the steps; the measuring phone sends heights flagged 0 on the way and 1 at the end, and
 * elsewhere the steps with a height but no finished play are counted. Once IsPlayed agrees, the
 * turn is graded and closed.
 */
#include "tests/game/minigame/DragGame.h"

#include <algorithm>

using namespace engine;
using namespace game;

const MiniGame DragGame::GAME{.scene = {"DragGame", MakeMiniGame<DragGame>}, .finger = &DragGame::Finger};

void DragGame::Init() {
    m_practiceEnabled = true;
    SetRecord(ValueType::CENTI_METER, true);
}

std::vector<DragGame::FirstData> DragGame::getFirstData(int32_t players) const {
    std::vector<FirstData> data;
    for (int32_t i = 0; i < players; ++i) {
        Random& random = Phone::Current().GameRandom();
        data.push_back({LINE, random.Int(300, 900), random.Int(300, 900)});
    }
    return data;
}

void DragGame::Run() {
    ++m_steps;
    if (MeasuresHere() && touch().isDown && m_steps % 10 == 0) sndParam({m_nonsense, touch().at.y, 0.0f});
    // A finger that is gone after a height was sent also ends the play, even if its release was
    // neither a tap nor a flick.
    if (MeasuresHere() && (touch().hasTapped || touch().hasFlicked || (HasGhost() && !touch().isDown)))
        sndParam({m_nonsense, touch().at.y, 1.0f});
    if (!m_turn.isOwn && !ContainPlayData() && HasGhost()) ++glimpses;
    if (!IsPlayed(m_steps > 240)) return;
    Grade();
    closeGame();
}

Score DragGame::ScoreOf(int32_t left) {
    static constexpr PointBand BANDS[] = {{100, 960, 240, 100}, {400, 500, 299, 299}, {LINE, 1, 248, 599}};
    if (left < 0) return {.inEva = Eva::OVER};
    // Only negative distances are OVER, so exactly 0 is still CRAZY; 100 and 400 belong to the
    // better grade.
    return {.inEva = left <= 100   ? Eva::CRAZY
                     : left <= 400 ? Eva::NICE
                                   : Eva::CHICKEN,
            .inRecord = left,
            .inScore = PointsOf(left, BANDS),
            .inDetail = left};
}

Score DragGame::createScore() { return ScoreOf(dataMinig(LINE, LINE) - static_cast<int32_t>(ghostat()[1])); }

DragGame::Values DragGame::ValuesFor(GameResusltType grade) const {
    switch (grade) {
        case GameResusltType::NONE: return {0.0f, static_cast<float>(picNPCData(300, 900)), 1.0f};
        // Heights that ScoreOf turns back into the grade asked for: 950 leaves 50, 800 leaves 200,
        // 300 leaves 700, and 1100 leaves -100.
        case GameResusltType::CRAZY: return {0.0f, LINE - 50.0f, 1.0f};
        case GameResusltType::NICE: return {0.0f, LINE - 200.0f, 1.0f};
        case GameResusltType::CHICKEN: return {0.0f, LINE - 700.0f, 1.0f};
        default: return {0.0f, LINE + 100.0f, 1.0f};
    }
}

DragGame::Values DragGame::Kept(Values received) const {
    return {0.0f, std::clamp(received[1], 0.0f, 1334.0f), received[2] > 0.0f ? 1.0f : 0.0f};
}

// Down in a second, and away.
std::optional<Vec2> DragGame::Finger() {
    auto* game = BaseSceneController::GetSceneController<DragGame>();
    if (!game || !game->MeasuresHere() || game->m_steps < 30 || game->m_steps > 90) return {};
    // From step 30 to 90 the height falls from 1034 to 434, which is 300 to 900 below 1334.
    return Vec2{375.0f, 1334.0f - 300.0f - static_cast<float>(game->m_steps - 30) * 10.0f};
}
