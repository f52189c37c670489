// The button that shows one of the four rankings.
#pragma once
#include "game/social/TabButton.h"

namespace game {

class RankingSelectButton : public TabButton {
public:
    ENUM(PosType, ZENKOKU = 0, FRIEND = 1, AREA = 2, SEPCIAL = 3);

    using CommonButtonBase::Init;
    void Init(PosType posType, Action<PosType> onActionTopButton);

private:
    static constexpr std::string_view BUTTON_TEXT_SP[] = {"zenkoku", "friend", "tiiki", "special"};
};

}  // namespace game
