// The bubble on the sleeping lord's nose tells what comes of the door if it is let go now. Within the ring it
// shuts without a noise; beyond it he opens an eye.
#pragma once
#include "game/minigame/framework/toolbox/Pictures.h"
#include "game/minigame/games/SlideDoor/Rules.h"

namespace game::slidedoor {

class Snore : public Component {
public:
    static Snore* Create(GameObject& panel, GameObject& lord);  // at his nose
    void Reset();

    void ShowRing(bool on) { m_isAwaited = on; }
    void Begin();                      // a finger lies on the door
    void Add(float way, float doorX);  // and goes so many design pixels in a step
    void End();                        // one can still see how hard it was, for a moment
    bool HearsPush() const { return m_isHeld; }
    float Size() const { return m_size; }  // 1 is right

protected:
    void OnFrame() override;

private:
    void Draw();

    Ref<GameObject> m_breath, m_eye, m_bubble;
    Ref<CommonSprite> m_ring;
    PushSpeed m_speed;
    float m_size = 0.0f, m_rest = 0.0f;
    bool m_isAwaited = false, m_isHeld = false;
};

}  // namespace game::slidedoor
