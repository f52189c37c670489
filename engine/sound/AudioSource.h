// Sound in the scene: sources that play, and the listener that hears them.
#pragma once
#include "engine/kernel/Component.h"
#include "engine/kernel/Phone.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/Mixer.h"

namespace engine {

// The phone's mixer. It opens the loudspeaker when the setting "sound" is "device"; else sounds only take
// their time.
class PhoneSound : public Singleton<PhoneSound> {
public:
    PhoneSound();
    Mixer& mixer() const { return *m_mixer; }
    const std::shared_ptr<Mixer>& sharedMixer() const { return m_mixer; }
    void SetPaused(bool paused);

private:
    void Tick();

    std::shared_ptr<Mixer> m_mixer;
    double m_last = 0.0;
};

// Plays a clip of its own and one-shots over it; what it can do stands in MixerSource. It falls silent with
// its object.
class AudioSource : public Component, public MixerSource {
public:
    AudioSource();
    void Members(MemberTable& table) const override;  // gain, pitch, loop, clip

private:
    void OnDisabled() override { Stop(); }
};

// Where sound is heard; a phone has one. While the app is in the background nothing plays on.
class AudioListener : public Component {
public:
    static float volume();  // of everything, 0 to 1
    static void SetVolume(float volume);

private:
    void OnPaused() override;
    void OnResumed() override;
};

}  // namespace engine
