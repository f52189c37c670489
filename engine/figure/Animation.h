// What moves objects by clips: it is called once a step, after routines and before OnLateFrame.
#pragma once
#include <vector>

#include "engine/kernel/Component.h"
#include "engine/kernel/Phone.h"

namespace engine {

class Animated : public Component {
public:
    ~Animated() override;

protected:
    // `seconds` of game time have passed.
    virtual void Animate(float seconds) = 0;

    // Overriders call these.
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class AnimationRunner;
    bool m_listed = false;
};

// Calls all that are enabled, the oldest first.
class AnimationRunner : public Singleton<AnimationRunner> {
public:
    void OnInit();

private:
    friend class Animated;
    void Run();
    std::vector<Ref<Animated>> m_list;
};

}  // namespace engine
