/*
 * Renders timed MIDI events into a stereo buffer with FluidSynth and a General MIDI sound font.
 * PlayBand sorts the events, sets up a synth of its own for the call, then takes turns: it renders
 * up to the time of the next event and applies that event. At the end it renders what is left.
 */
#include "tools/assets/SoundBand.h"

#include <fluidsynth.h>

#include <algorithm>
#include <memory>
#include <stdexcept>

namespace workshop {

namespace {

constexpr const char* SOUND_FONT = "/usr/share/sounds/sf2/FluidR3_GM.sf2";

struct Closer {
    void operator()(fluid_settings_t* settings) const { delete_fluid_settings(settings); }
    void operator()(fluid_synth_t* synth) const { delete_fluid_synth(synth); }
};

}  // namespace

SoundBuffer PlayBand(std::vector<BandEvent> events, int64_t samples, const BandRoom& room) {
    // At one time the order of Kind counts: a channel has its program and bend before a note
    // starts, and an OFF comes before an ON of the same key, which would otherwise be cut at once.
    // Events alike in both keep the caller's order.
    std::stable_sort(events.begin(), events.end(), [](const BandEvent& a, const BandEvent& b) {
        return a.at != b.at ? a.at < b.at : a.kind < b.kind;
    });
    fluid_set_log_function(FLUID_INFO, nullptr, nullptr);
    fluid_set_log_function(FLUID_WARN, nullptr, nullptr);
    const std::unique_ptr<fluid_settings_t, Closer> settings(new_fluid_settings());
    // Event times are counted in samples, so the synth has to run at the buffer's own rate.
    fluid_settings_setnum(settings.get(), "synth.sample-rate", SOUND_RATE);
    fluid_settings_setnum(settings.get(), "synth.gain", 0.5);
    fluid_settings_setint(settings.get(), "synth.midi-channels", 32);
    fluid_settings_setint(settings.get(), "synth.polyphony", 512);
    fluid_settings_setint(settings.get(), "synth.dynamic-sample-loading", 1);
    fluid_settings_setnum(settings.get(), "synth.reverb.room-size", room.size);
    fluid_settings_setnum(settings.get(), "synth.reverb.damp", room.damping);
    fluid_settings_setnum(settings.get(), "synth.reverb.width", 0.9);
    fluid_settings_setnum(settings.get(), "synth.reverb.level", room.level);
    // Declared after the settings it was made from, so that it is deleted before them.
    const std::unique_ptr<fluid_synth_t, Closer> synth(new_fluid_synth(settings.get()));
    if (!synth || fluid_synth_sfload(synth.get(), SOUND_FONT, 1) == FLUID_FAILED) {
        throw std::runtime_error(std::string("no sound font at ") + SOUND_FONT);
    }

    SoundBuffer sound(static_cast<size_t>(samples));
    int64_t done = 0;
    const auto play = [&](int64_t until) {
        until = std::min(until, samples);
        // Nothing to render for a second event at the same time, nor for one beyond the end.
        if (until <= done) return;
        fluid_synth_write_float(synth.get(), static_cast<int>(until - done), sound.left.data() + done, 0, 1,
                                sound.right.data() + done, 0, 1);
        done = until;
    };
    for (const BandEvent& event : events) {
        play(event.at);
        fluid_synth_t* s = synth.get();
        switch (event.kind) {
            case BandEvent::PROGRAM:
                // The type comes first, because the program is looked up among melodic or drum
                // presets according to it.
                fluid_synth_set_channel_type(s, event.channel, CHANNEL_TYPE_MELODIC);
                fluid_synth_program_change(s, event.channel, event.a);
                break;
            case BandEvent::DRUMS:
                fluid_synth_set_channel_type(s, event.channel, CHANNEL_TYPE_DRUM);
                fluid_synth_program_change(s, event.channel, event.a);
                break;
            case BandEvent::CONTROL: fluid_synth_cc(s, event.channel, event.a, event.b); break;
            case BandEvent::BEND: fluid_synth_pitch_bend(s, event.channel, event.a); break;
            case BandEvent::BEND_RANGE: fluid_synth_pitch_wheel_sens(s, event.channel, event.a); break;
            case BandEvent::OFF: fluid_synth_noteoff(s, event.channel, event.a); break;
            case BandEvent::ON: fluid_synth_noteon(s, event.channel, event.a, event.b); break;
        }
    }
    play(samples);
    return sound;
}

}  // namespace workshop
