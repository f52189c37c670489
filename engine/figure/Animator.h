// Plays a figure's states: one clip a layer, changed by code or by the figure's own rules.
//
// A state that is set now is current from the next evaluation on, which comes once a step after the routines.
// The normalised time of a state is 0 at its start, 1 at its end, and counts on past 1, also where the clip
// doesn't loop. Speed 0 and a switched-off animator freeze the figure; hiding its object takes it back to the
// first states.
#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/figure/Animation.h"
#include "engine/figure/ClipTargets.h"
#include "engine/figure/StateMachine.h"

namespace engine {

class Animator : public Animated {
public:
    struct StateInfo {
        std::string name, tag;
        float length = 0.0f;  // seconds at speed 1
        float normalizedTime = 0.0f;
        bool loop = false;
    };

    void SetStates(std::shared_ptr<const StateMachine> states);
    const std::shared_ptr<const StateMachine>& States() const { return m_states; }

    // An empty name means the layer's current state. Layer -1 is the first that knows the name. An unknown
    // name is a warning, and nothing happens.
    void Play(std::string_view state, int layer = -1, float normalizedTime = 0.0f);
    StateInfo CurrentState(int layer = 0) const;

    void SetSpeed(float speed) { m_speed = speed; }
    float Speed() const { return m_speed; }
    void SetLayerWeight(int layer, float weight);
    int LayerCount() const { return static_cast<int>(m_layers.size()); }

    // Requests: the change of state that they cause uses them up. Setting one again asks again.
    void SetBool(std::string_view name, bool on = true);
    void SetTrigger(std::string_view name) { SetBool(name, true); }
    bool GetBool(std::string_view name) const { return GetInteger(name) != 0; }
    void SetInteger(std::string_view name, int32_t value);
    int32_t GetInteger(std::string_view name) const;

    // Lets time pass for this figure alone, now. 0 shows a state that was just set.
    void Advance(float seconds) { Animate(seconds); }

    void Members(MemberTable& table) const override;
    void AddToHash(StateHash& hash) const override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void Animate(float seconds) override;

private:
    struct LayerState {
        int state = 0;
        double time = 0.0;  // seconds of the clip since the state began
        int asked = -1;     // by Play
        float askedTime = 0.0f;
        bool isNew = true;  // events at its very start are still to come
        float weight = 1.0f;
        float fade = 0.0f, fadeLength = 0.0f;  // seconds since the change; 0: no fade
        std::vector<ClipTargets::Value> from;  // what was shown when the fade began
        std::vector<int> leaving;              // moved by the last state and not by this one
    };
    const AnimationState& StateOf(int layer) const;
    void Start(int layer, int state, double normalizedTime, float fade);
    bool Holds(const StateCondition& condition) const;
    const StateChange* FindChange(int layer) const;
    void ShowPose();
    void Reset();
    void TakeRest(const ClipTargets& original);

    std::shared_ptr<const StateMachine> m_states;
    std::vector<LayerState> m_layers;
    std::map<std::string, int32_t, std::less<>> m_parameters;
    std::map<const AnimationClip*, std::vector<int>> m_clipTargets;  // one a track
    ClipTargets m_targets;
    std::vector<ClipTargets::Value> m_shown;
    std::vector<char> m_isShown;
    float m_speed = 1.0f;
    bool m_isReset = true;  // the next activation begins in the first states
};

}  // namespace engine
