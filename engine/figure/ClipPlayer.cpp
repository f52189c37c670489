/*
 * Plays single clips by name on a figure, and holds the event handling that Animator uses as well.
 * Add collects the clips, Play picks one and sets the clock to 0, and Animate moves the clock,
 * writes the pose through ShowPose and then calls the events passed. m_playing being null is what
 * marks the player as idle. m_playingTargets runs parallel to the playing clip's tracks, so both
 * have to change together.
 */
#include "engine/figure/ClipPlayer.h"

#include <algorithm>
#include <cmath>

#include "engine/kernel/Log.h"
#include "engine/kernel/Members.h"

namespace engine {

// Gathers events later than `before` and up to `now`; `fromStart` lets in those exactly at
// `before`, which would otherwise be missed at time 0. In a 2 second loop going from 1.9 to 2.6,
// an event at 0.5 is due at 2.5 in round 1 and is taken.
void CollectEvents(const AnimationClip& clip, double before, double now, bool fromStart,
                   std::vector<ClipEvent>& events) {
    if (clip.events.empty()) return;
    const double length = clip.length;
    const double lastRound = clip.loop ? std::floor(now / length) : 0.0;
    // The loop below begins no earlier than one round before the last: with length 2, going from 0
    // to 21 looks at rounds 9 and 10 only.
    const double firstRound = clip.loop ? std::floor(before / length) : 0.0;
    // After a long stall only the events of the last round.
    for (double round = std::max(firstRound, lastRound - 1.0); round <= lastRound; round += 1.0) {
        for (const ClipEvent& event : clip.events) {
            const double time = round * length + static_cast<double>(event.time);
            if (time <= now && (time > before || (fromStart && time >= before))) events.push_back(event);
        }
    }
}

void CallEvents(Component& animated, const std::vector<ClipEvent>& events) {
    const Ref<Component> self(&animated);
    for (const ClipEvent& event : events) {
        // Held as references in a list of their own, because a called method may add or remove
        // components.
        std::vector<Ref<Component>> receivers;
        for (Component* component : animated.gameObject().Components()) receivers.emplace_back(component);
        for (const Ref<Component>& receiver : receivers) {
            if (!receiver) continue;
            const Member* member = MemberTable::Of(*receiver).Find(event.operation);
            if (member && member->call) member->call(*receiver, event.number);
            // Once the player is gone or switched off, the remaining receivers and events are
            // dropped.
            if (!self || !self->IsActiveAndEnabled()) return;
        }
    }
}

void ClipPlayer::Add(std::shared_ptr<const AnimationClip> clip) {
    if (!clip) return;
    for (const ClipTrack& track : clip->tracks) m_targets.Add(track, "");
    for (std::shared_ptr<const AnimationClip>& own : m_clips) {
        // A clip of the same name is replaced in its place, so the order, and with it the first
        // clip, stays. If the old one is playing, m_playing keeps it alive to its end.
        if (own->name != clip->name) continue;
        own = std::move(clip);
        return;
    }
    m_clips.push_back(std::move(clip));
}

const AnimationClip* ClipPlayer::Find(std::string_view name) const {
    for (const std::shared_ptr<const AnimationClip>& clip : m_clips)
        if (clip->name == name || name.empty()) return clip.get();
    return nullptr;
}

bool ClipPlayer::Play(std::string_view name) {
    const AnimationClip* found = Find(name);
    if (!found) {
        LogWarning(gameObject().Name() + " has no clip \"" + std::string(name) + "\"");
        return false;
    }
    // Shares ownership, so the clip outlives its replacement in m_clips.
    for (const std::shared_ptr<const AnimationClip>& clip : m_clips)
        if (clip.get() == found) m_playing = clip;
    m_playingTargets.clear();
    for (const ClipTrack& track : found->tracks) m_playingTargets.push_back(m_targets.Add(track, ""));
    m_time = 0.0;
    // Events at time 0 are not called here but by the next Animate.
    m_isNew = true;
    m_targets.RestWherePartsAre();
    m_targets.Find(gameObject());
    m_targets.ForgetWritten();
    if (IsActiveAndEnabled()) ShowPose();
    return true;
}

// The parts stay where the last pose put them.
void ClipPlayer::Stop() { m_playing = nullptr; }

bool ClipPlayer::IsPlaying(std::string_view name) const {
    return m_playing && (name.empty() || m_playing->name == name);
}

void ClipPlayer::OnEnabled() {
    Animated::OnEnabled();
    // A clip that was kept while only the component was off goes on instead of starting over.
    if (autoplay && !m_clips.empty() && !m_playing) Play();
}

void ClipPlayer::OnDisabled() {
    Animated::OnDisabled();
    if (!gameObject().IsActive()) Stop();
}

void ClipPlayer::Animate(float seconds) {
    if (!m_playing) return;
    const std::shared_ptr<const AnimationClip> clip = m_playing;
    const double before = m_time;
    m_time += static_cast<double>(seconds * m_speed);
    const double end = static_cast<double>(clip->length);
    const bool isOver = !clip->loop && m_time >= end;
    // Stopping exactly at the end makes the last pose and events at the end count: with length 1,
    // going from 0.99 by 0.02 gives 1, not 1.01.
    if (isOver) m_time = end;
    std::vector<ClipEvent> events;
    CollectEvents(*clip, before, m_time, m_isNew, events);
    m_isNew = false;
    ShowPose();
    // Cleared before the events are called, so that a Play made by one of them isn't undone.
    if (isOver) m_playing = nullptr;
    CallEvents(*this, events);
}

// Needs a playing clip; both callers see to that.
void ClipPlayer::ShowPose() {
    const std::shared_ptr<const AnimationClip> clip = m_playing;
    const float time = clip->Wrap(m_time);
    const std::vector<int> targets = m_playingTargets;  // what is written may start another clip
    for (size_t i = 0; i < targets.size(); ++i)
        m_targets.Write(targets[i], m_targets.Sample(targets[i], clip->tracks[i], time));
}

void ClipPlayer::Members(MemberTable& table) const {
    Component::Members(table);
    table.Property(
        "clip", +[](const ClipPlayer& p) { return p.m_clips.empty() ? nullptr : p.m_clips.front(); },
        &ClipPlayer::Add);
    table.Property(
        "clips", +[](const ClipPlayer& p) { return p.m_clips; },
        +[](ClipPlayer& p, const Clips& clips) {
            // Goes through Add, so clips already there stay unless a name is the same.
            for (const std::shared_ptr<const AnimationClip>& clip : clips) p.Add(clip);
        });
    table.Property(
        "rest", +[](const ClipPlayer& p) { return p.m_targets; },
        +[](ClipPlayer& p, const ClipTargets& original) { p.m_targets.TakeRest(original); });
    table.Field("autoplay", &ClipPlayer::autoplay);
    table.Property("speed", &ClipPlayer::Speed, &ClipPlayer::SetSpeed);
    table.Operation("Play", &ClipPlayer::PlayFirst);
    table.Operation("Stop", &ClipPlayer::Stop);
}

}  // namespace engine
