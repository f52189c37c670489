/*
 * Runs a state machine over a figure's layers and writes the resulting pose to its parts. In a
 * step, Animate moves the layers' clocks, gathers the events passed, and begins another state
 * where Play asked for one or a rule's conditions hold; ShowPose then blends and writes the pose,
 * and the events are called last. Play and the parameter setters only leave a note for that step.
 * The target numbers from SetStates index m_shown, m_isShown and a layer's `from` alike, so these
 * have to keep the same size.
 */
#include "engine/figure/Animator.h"

#include <algorithm>
#include <cmath>

#include "engine/figure/ClipPlayer.h"
#include "engine/kernel/Journal.h"
#include "engine/kernel/Log.h"
#include "engine/kernel/Members.h"

namespace engine {

// Replaces the whole machine: clocks, fades and pending Play requests go, while parameters and
// speed stay. The first states are shown at once if the animator is active, otherwise at the next
// OnEnabled.
void Animator::SetStates(std::shared_ptr<const StateMachine> states) {
    m_states = std::move(states);
    m_layers.clear();
    m_clipTargets.clear();
    m_targets = {};
    if (m_states) {
        for (const AnimationLayer& layer : m_states->layers) {
            m_layers.emplace_back().weight = layer.weight;
            for (const AnimationState& state : layer.states) {
                std::vector<int>& targets = m_clipTargets[state.clip.get()];
                // Several states may share a clip; its targets are listed once, in the order of
                // its tracks, as ShowPose needs.
                if (!targets.empty()) continue;
                for (const ClipTrack& track : state.clip->tracks)
                    targets.push_back(m_targets.Add(track, m_states->atlas));
            }
        }
    }
    m_shown.assign(m_targets.Count(), {});
    m_isShown.assign(m_targets.Count(), 0);
    m_isReset = true;
    if (m_states && IsActiveAndEnabled()) Reset();
}

const AnimationState& Animator::StateOf(int layer) const {
    return m_states->layers[static_cast<size_t>(layer)]
        .states[static_cast<size_t>(m_layers[static_cast<size_t>(layer)].state)];
}

void Animator::Play(std::string_view state, int layer, float normalizedTime) {
    for (int i = 0; i < LayerCount(); ++i) {
        if (layer >= 0 && i != layer) continue;
        LayerState& at = m_layers[static_cast<size_t>(i)];
        const int index = state.empty() ? at.state : m_states->layers[static_cast<size_t>(i)].Find(state);
        if (index < 0) continue;
        // Only noted here; the next Animate calls Start. Another Play on the same layer before
        // then replaces this one.
        at.asked = index;
        at.askedTime = std::isfinite(normalizedTime) ? std::max(0.0f, normalizedTime) : 0.0f;
        return;
    }
    LogWarning(gameObject().Name() + " has no state \"" + std::string(state) + "\"");
}

Animator::StateInfo Animator::CurrentState(int layer) const {
    if (layer < 0 || layer >= LayerCount()) return {};
    const AnimationState& state = StateOf(layer);
    const float length = state.clip->length;
    const double time = m_layers[static_cast<size_t>(layer)].time;
    // A clip of 2 seconds at state speed 2 lasts 1 second; with 3 seconds on its clock the
    // normalised time is 1.5. At speed 0 the clip's own length stands in, which avoids dividing by
    // zero.
    return {state.name, state.tag, state.speed > 0.0f ? length / state.speed : length,
            static_cast<float>(time / static_cast<double>(length)), state.clip->loop};
}

void Animator::SetLayerWeight(int layer, float weight) {
    if (layer >= 0 && layer < LayerCount())
        m_layers[static_cast<size_t>(layer)].weight = std::clamp(weight, 0.0f, 1.0f);
}

void Animator::SetBool(std::string_view name, bool on) { SetInteger(name, on ? 1 : 0); }

void Animator::SetInteger(std::string_view name, int32_t value) {
    const auto found = m_parameters.find(name);
    if (found != m_parameters.end()) {
        found->second = value;
    } else {
        m_parameters.emplace(name, value);
    }
}

int32_t Animator::GetInteger(std::string_view name) const {
    const auto found = m_parameters.find(name);
    return found == m_parameters.end() ? 0 : found->second;
}

void Animator::OnEnabled() {
    Animated::OnEnabled();
    if (m_states && m_isReset) Reset();
}

void Animator::OnDisabled() {
    Animated::OnDisabled();
    // Only a hidden object starts over; with the component alone switched off, the clocks stay and
    // go on later.
    if (!gameObject().IsActive()) m_isReset = true;
}

void Animator::Reset() {
    m_isReset = false;
    m_targets.Find(gameObject());
    m_targets.ForgetWritten();
    // Puts back what was shown since the last reset, so it has to come before m_isShown is
    // cleared.
    for (size_t i = 0; i < m_targets.Count(); ++i)
        if (m_isShown[i]) m_targets.Write(static_cast<int>(i), m_targets.AtRest(static_cast<int>(i)));
    m_isShown.assign(m_targets.Count(), 0);
    // Requests by Play, layer weights and parameters are left alone, so a Play made while hidden
    // still counts.
    for (size_t i = 0; i < m_layers.size(); ++i) {
        LayerState& layer = m_layers[i];
        layer.state = m_states->layers[i].start;
        layer.time = 0.0;
        layer.isNew = true;
        layer.fade = layer.fadeLength = 0.0f;
        layer.leaving.clear();
    }
    ShowPose();
}

// A copy of a figure in motion: whatever the original has moved goes back to its place first.
void Animator::TakeRest(const ClipTargets& original) {
    m_targets.TakeRest(original);
    // Marks what the original had moved as shown here too, so that Reset writes the rest values
    // over it.
    for (size_t i = 0; i < m_targets.Count(); ++i) m_isShown[i] = m_targets.WasWritten(static_cast<int>(i));
}

void Animator::Start(int index, int state, double normalizedTime, float fade) {
    LayerState& layer = m_layers[static_cast<size_t>(index)];
    const std::vector<int>& before = m_clipTargets[StateOf(index).clip.get()];
    // Copied before layer.state changes, since it belongs to the old clip. Targets still on their
    // way back from an earlier change are carried along, and those that the new clip moves are
    // dropped: old 1, 2, 3 and new 2, 4 leave 1 and 3.
    std::vector<int> leaving = before;
    leaving.insert(leaving.end(), layer.leaving.begin(), layer.leaving.end());
    layer.state = state;
    layer.isNew = true;
    const AnimationClip& clip = *StateOf(index).clip;
    const std::vector<int>& now = m_clipTargets[&clip];
    std::erase_if(leaving, [&](int target) { return std::ranges::count(now, target) > 0; });
    layer.leaving = std::move(leaving);
    layer.time = normalizedTime * static_cast<double>(clip.length);
    layer.fade = 0.0f;
    layer.fadeLength = fade;
    layer.from = m_shown;
    // A target that has not been shown has no value in m_shown, so its fade begins at rest.
    for (size_t i = 0; i < layer.from.size(); ++i)
        if (!m_isShown[i]) layer.from[i] = m_targets.AtRest(static_cast<int>(i));
    m_targets.Find(gameObject());  // code may have added parts
    m_targets.ForgetWritten();
}

// A parameter that was never set reads as 0, so OFF holds for it.
bool Animator::Holds(const StateCondition& condition) const {
    const int32_t value = GetInteger(condition.parameter);
    switch (condition.test) {
        case StateCondition::Test::ON: return value != 0;
        case StateCondition::Test::OFF: return value == 0;
        case StateCondition::Test::EQUAL: return value == condition.number;
        case StateCondition::Test::LESS: return value < condition.number;
        case StateCondition::Test::MORE: return value > condition.number;
    }
    return false;
}

const StateChange* Animator::FindChange(int index) const {
    const LayerState& layer = m_layers[static_cast<size_t>(index)];
    const AnimationState& state = StateOf(index);
    const double normalized = layer.time / static_cast<double>(state.clip->length);
    const std::vector<StateChange>& any = m_states->layers[static_cast<size_t>(index)].any;
    // A number stays as it is and would start the same state over and over; a request is used up.
    auto startsOver = [&](const std::vector<StateChange>& list, const StateChange& change) {
        // Concerns only the list for any state: a change listed by the state itself may lead back
        // to it.
        return &list == &any && change.to == layer.state &&
               std::ranges::none_of(change.when, [](const StateCondition& condition) {
                   return condition.test == StateCondition::Test::ON;
               });
    };
    // The list for any state goes first, then the state's own, and the first change that fits
    // wins, so order is priority. The tolerance makes up for rounding in the summed time: in a 2
    // second clip, at = 1 fires from 1.9998 seconds.
    for (const std::vector<StateChange>* list : {&any, &state.next})
        for (const StateChange& change : *list)
            if (!startsOver(*list, change) && normalized >= static_cast<double>(change.at) - 1e-4 &&
                std::ranges::all_of(change.when, [this](const StateCondition& c) { return Holds(c); }))
                return &change;
    return nullptr;
}

void Animator::Animate(float seconds) {
    if (!m_states) return;
    std::vector<ClipEvent> events;
    // Cleared only after the loop, so that one request can change several layers in the same step.
    std::vector<std::string> used;
    for (int i = 0; i < LayerCount(); ++i) {
        LayerState& layer = m_layers[static_cast<size_t>(i)];
        if (layer.asked >= 0) {
            Start(i, layer.asked, static_cast<double>(layer.askedTime), 0.0f);
            layer.asked = -1;
            // No time passes for this layer in this step: with before and now equal, only events
            // exactly at the asked time are gathered.
            CollectEvents(*StateOf(i).clip, layer.time, layer.time, true, events);
            layer.isNew = false;
            continue;
        }
        const double before = layer.time;
        layer.time += static_cast<double>(seconds * m_speed * StateOf(i).speed);
        layer.fade += seconds * m_speed;
        // Comes before the change is looked for, so the old state's last events aren't lost. Those
        // at the new state's start follow in the next step, as Start sets isNew.
        CollectEvents(*StateOf(i).clip, before, layer.time, layer.isNew, events);
        layer.isNew = false;
        if (const StateChange* change = FindChange(i)) {
            for (const StateCondition& condition : change->when)
                if (condition.test == StateCondition::Test::ON) used.push_back(condition.parameter);
            Start(i, change->to, 0.0, change->fade);
        }
    }
    for (const std::string& parameter : used) SetBool(parameter, false);
    ShowPose();

    CallEvents(*this, events);
}

// Works out all values before writing, from the first layer to the last, so a target gets only its
// final value.
void Animator::ShowPose() {
    std::vector<char> isMoved(m_targets.Count(), 0);
    std::vector<ClipTargets::Value> values(m_targets.Count());
    for (int i = 0; i < LayerCount(); ++i) {
        LayerState& layer = m_layers[static_cast<size_t>(i)];
        // 0.1 seconds into a fade of 0.4 gives 0.25; without a fade the length is 0 and the share
        // is 1, with no division.
        const float share = layer.fade < layer.fadeLength ? layer.fade / layer.fadeLength : 1.0f;
        for (int target : layer.leaving) {
            const auto at = static_cast<size_t>(target);
            // An earlier layer has set it, and that value wins over going back to rest.
            if (isMoved[at]) continue;
            values[at] = m_targets.AtRest(target);
            if (share < 1.0f) values[at] = m_targets.Mix(target, layer.from[at], values[at], share);
            isMoved[at] = 1;
        }
        const AnimationClip& clip = *StateOf(i).clip;
        const float time = clip.Wrap(layer.time);
        const std::vector<int>& targets = m_clipTargets[&clip];
        for (size_t k = 0; k < targets.size(); ++k) {
            const auto at = static_cast<size_t>(targets[k]);
            ClipTargets::Value value = m_targets.Sample(targets[k], clip.tracks[k], time);
            if (share < 1.0f) value = m_targets.Mix(targets[k], layer.from[at], value, share);
            // A partial weight blends over what earlier layers gave, or over rest if none moved
            // it; full weight replaces it.
            if (layer.weight < 1.0f)
                value = m_targets.Mix(targets[k], isMoved[at] ? values[at] : m_targets.AtRest(targets[k]),
                                      value, layer.weight);
            values[at] = value;
            isMoved[at] = 1;
        }
        if (share >= 1.0f) layer.leaving.clear();  // back at rest: from now on they are code's
    }
    // A write may end this animator, after which its members must not be touched.
    const Ref<Animator> self(this);
    for (size_t i = 0; i < values.size() && self; ++i) {
        // Stays set after the clip that moved it is left, until Reset has put the target back.
        m_isShown[i] |= isMoved[i];
        if (!isMoved[i]) continue;
        m_shown[i] = values[i];
        m_targets.Write(static_cast<int>(i), values[i]);
    }
}

void Animator::Members(MemberTable& table) const {
    Component::Members(table);
    table.Property("states", &Animator::States, &Animator::SetStates);
    table.Property("rest", +[](const Animator& a) { return a.m_targets; }, &Animator::TakeRest);
    table.Property("speed", &Animator::Speed, &Animator::SetSpeed);
}

void Animator::AddToHash(StateHash& hash) const {
    for (const LayerState& layer : m_layers) {
        hash.Add(static_cast<int64_t>(layer.state));
        hash.Add(static_cast<float>(layer.time));
    }
}

}  // namespace engine
