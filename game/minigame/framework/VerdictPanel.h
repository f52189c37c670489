// What a play that counts is worth, and the panel that shows it, for games on OwnTurns.
#pragma once
#include "game/minigame/framework/ResultStage.h"
#include "game/record/UserGameData.h"

namespace game {

struct Verdict {
    ConstantsType::GameResusltType type;
    int32_t record;  // as the panel reads it, in parts of its unit
    ResultStage::ValueType unit;
    int32_t point;   // with the match's factor for CRAZY
    int32_t detail;  // decides between equal points
};

class VerdictPanel : public ResultStage {
public:
    void Init(MiniGameTurns& game);
    UserGameData Write(const Verdict& verdict);                   // gives what the host keeps of it
    Routine Show(float pause) { return ShowAll(m_type, pause); }  // after the grade's animation
    Routine Hide() { return HideAll(0.3f); }

private:
    GameResusltType m_type = GameResusltType::OVER;
};

}  // namespace game
