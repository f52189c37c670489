// The explorer who calls everybody junior. He looks in from the right, says what he thinks, and is gone.
#pragma once
#include <string_view>

#include "engine/base/Enum.h"
#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace engine {
class Animator;
}

namespace game {
class TalkBalloon;
}

namespace game::tenbindraw {

class ZovuveController : public Component {
public:
    ENUM(ZovuveState, before = 0, before2 = 1, practice_cool = 2, practice_good = 3, practice_zuzubell = 4,
         practice_over = 5, practice_timeover = 6, cool = 7, good = 8, over = 10, disconnect = 12);

    static ZovuveController* Create(GameObject& ui, Order order);
    void Refresh();

    Routine ZovuveAnime(ZovuveState mode);  // a whole appearance; `before` has two lines
    void Shake(float fadeTime);             // he trembles more and more, until Refresh()

private:
    void Build(Order order);
    Routine Talk(ZovuveState mode, float displayTime);
    Routine _Shake(float fadeTime);
    void Play(std::string_view pose);

    Ref<GameObject> zovuveParent, panelZovuve;
    Ref<Animator> zovuve;
    Ref<TalkBalloon> m_talk;
};

}  // namespace game::tenbindraw
