/*
 * Connects the mixer to a phone's life. PhoneSound owns it and passes on the real time gone by in
 * each events phase; sources join the same mixer as they are made, and the listener hands on
 * volume and pauses.
 */
#include "engine/sound/AudioSource.h"

#include "engine/kernel/Log.h"
#include "engine/kernel/Members.h"
#include "engine/kernel/Time.h"

namespace engine {

PhoneSound::PhoneSound() : m_mixer(std::make_shared<Mixer>()), m_last(Time::Real()) {
    Phone& phone = Phone::Current();
    phone.On(Phase::EVENTS) += Bind(this, &PhoneSound::Tick);
    if (phone.Setting("sound") == "device" && !m_mixer->OpenDevice()) LogWarning("no sound device");
}

void PhoneSound::Tick() {
    const double now = Time::Real();
    m_mixer->Tick(now - m_last);
    m_last = now;
}

void PhoneSound::SetPaused(bool paused) {
    // Restarts the measuring on pause and resume alike, so the time spent in the background isn't
    // played after at the next tick.
    m_last = Time::Real();
    m_mixer->SetPaused(paused);
}

// Shares ownership, so the mixer lives as long as a source needs it.
AudioSource::AudioSource() : MixerSource(PhoneSound::instance().sharedMixer()) {}

void AudioSource::Members(MemberTable& table) const {
    Component::Members(table);
    // These go through the setters, so loaded values are limited and locked like those set by
    // code.
    table.Property(
        "gain", +[](const AudioSource& s) { return s.gain(); },
        +[](AudioSource& s, float gain) { s.SetGain(gain); });
    table.Property(
        "pitch", +[](const AudioSource& s) { return s.pitch(); },
        +[](AudioSource& s, float pitch) { s.SetPitch(pitch); });
    table.Property(
        "loop", +[](const AudioSource& s) { return s.loop(); },
        +[](AudioSource& s, bool loop) { s.SetLoop(loop); });
    table.Property(
        "clip", +[](const AudioSource& s) { return s.clip(); },
        +[](AudioSource& s, std::shared_ptr<const AudioClip> clip) { s.SetClip(std::move(clip)); });
}

float AudioListener::volume() { return PhoneSound::instance().mixer().volume(); }
void AudioListener::SetVolume(float volume) { PhoneSound::instance().mixer().SetVolume(volume); }
void AudioListener::OnPaused() { PhoneSound::instance().SetPaused(true); }
void AudioListener::OnResumed() { PhoneSound::instance().SetPaused(false); }

}  // namespace engine
