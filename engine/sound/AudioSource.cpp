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
    m_last = Time::Real();
    m_mixer->SetPaused(paused);
}

AudioSource::AudioSource() : MixerSource(PhoneSound::instance().sharedMixer()) {}

void AudioSource::Members(MemberTable& table) const {
    Component::Members(table);
    using Number = float (AudioSource::*)() const;
    using SetNumber = void (AudioSource::*)(float);
    table.Property("gain", static_cast<Number>(&AudioSource::gain),
                   static_cast<SetNumber>(&AudioSource::SetGain));
    table.Property("pitch", static_cast<Number>(&AudioSource::pitch),
                   static_cast<SetNumber>(&AudioSource::SetPitch));
    table.Property("loop", static_cast<bool (AudioSource::*)() const>(&AudioSource::loop),
                   static_cast<void (AudioSource::*)(bool)>(&AudioSource::SetLoop));
    using Clip = std::shared_ptr<const AudioClip>;
    table.Property("clip", static_cast<const Clip& (AudioSource::*)() const>(&AudioSource::clip),
                   static_cast<void (AudioSource::*)(Clip)>(&AudioSource::SetClip));
}

float AudioListener::volume() { return PhoneSound::instance().mixer().volume(); }
void AudioListener::SetVolume(float volume) { PhoneSound::instance().mixer().SetVolume(volume); }
void AudioListener::OnPaused() { PhoneSound::instance().SetPaused(true); }
void AudioListener::OnResumed() { PhoneSound::instance().SetPaused(false); }

}  // namespace engine
