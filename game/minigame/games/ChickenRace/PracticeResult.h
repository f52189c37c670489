// The rival driver in the corner, who comments on what he saw; after a crash he cries streams.
#pragma once
#include <array>
#include <string>

#include "game/minigame/games/ChickenRace/WaterFlow.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace game::chickenrace {

class PracticeResult : public Component {
public:
    ENUM(ReciteType, NORMAL = 0, CRASH = 1);

    void Init();
    void Recite(ReciteType type, std::string text, bool showFukidashi = true);
    void ReciteClose();
    void HideBalloon() { m_balloon->gameObject().SetActive(false); }
    bool isReciting() const { return _isReciting; }

private:
    Routine Talk();
    Routine Cry();
    Routine Shake();

    Ref<CommonSprite> m_balloon, m_character;
    Ref<CommonLabel> m_text;
    std::array<Ref<WaterFlow>, 2> m_tears;
    RoutineHandle m_motion, m_shake;
    bool _isReciting = false;
};

}  // namespace game::chickenrace
