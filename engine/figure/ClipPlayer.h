// Plays single clips on an object, one at a time, without states. Nothing starts by itself unless `autoplay`
// is set: then the first clip begins whenever the object becomes active.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/figure/Animation.h"
#include "engine/figure/ClipTargets.h"

namespace engine {

class ClipPlayer : public Animated {
public:
    void Add(std::shared_ptr<const AnimationClip> clip);  // one of the same name is replaced
    const AnimationClip* Find(std::string_view clip) const;
    bool autoplay = false;

    // From its start; an empty name means the first. An unknown one is a warning, and gives false.
    bool Play(std::string_view clip = {});
    void Stop();                                       // parts stay where they are
    bool IsPlaying(std::string_view clip = {}) const;  // ends with the clip, unless it loops
    void SetSpeed(float speed) { m_speed = speed; }
    float Speed() const { return m_speed; }
    float Seconds() const { return static_cast<float>(m_time); }  // since the start

    void Members(MemberTable& table) const override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void Animate(float seconds) override;

private:
    void PlayFirst() { Play(); }
    using Clips = std::vector<std::shared_ptr<const AnimationClip>>;
    void ShowPose();

    Clips m_clips;
    std::shared_ptr<const AnimationClip> m_playing;
    std::vector<int> m_playingTargets;  // one a track
    ClipTargets m_targets;
    double m_time = 0.0;
    float m_speed = 1.0f;
    bool m_isNew = false;
};

// Calls the operations that a clip's events name, on all components of the object, until one frees or hides
// it.
void CallEvents(Component& animated, const std::vector<ClipEvent>& events);
// The events of a clip from `before` to `now`, both in seconds since its start.
void CollectEvents(const AnimationClip& clip, double before, double now, bool fromStart,
                   std::vector<ClipEvent>& events);

}  // namespace engine
