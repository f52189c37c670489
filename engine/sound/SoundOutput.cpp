/*
 * Plays stereo float samples through SDL's default audio device. OpenDevice wraps the caller's
 * render function in a DeviceOutput and hands that out only once the device has opened. From then
 * on SDL's audio thread pulls block after block through the callback until the destructor closes
 * the device.
 */
#include "engine/sound/SoundOutput.h"

#include <SDL.h>
#include <dlfcn.h>

namespace engine {

namespace {

void SayNothing(const char* file, int line, const char* function, int error, const char* text, ...) {}

// It writes eight lines about its configuration where there is no device; the game says so in one.
void SilenceAlsa() {
    using Handler =
        void (*)(const char* file, int line, const char* function, int error, const char* text, ...);
    void* library = dlopen("libasound.so.2", RTLD_LAZY);  // stays open: the handler is its own
    if (!library) return;
    auto set = reinterpret_cast<int (*)(Handler)>(dlsym(library, "snd_lib_error_set_handler"));
    if (set) set(&SayNothing);
}

class DeviceOutput : public SoundOutput {
public:
    explicit DeviceOutput(Render render) : m_render(std::move(render)) {}

    bool Open(int sampleRate, int blockFrames) {
        SilenceAlsa();
        if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
        m_started = true;
        SDL_AudioSpec wanted{};
        wanted.freq = sampleRate;
        wanted.format = AUDIO_F32SYS;
        wanted.channels = 2;
        wanted.samples = static_cast<Uint16>(blockFrames);
        wanted.userdata = this;
        wanted.callback = [](void* self, Uint8* bytes, int length) {
            // The length comes in bytes and a pair takes 8 of them, so 4096 bytes ask for 512
            // frames.
            static_cast<DeviceOutput*>(self)->m_render(reinterpret_cast<float*>(bytes),
                                                       length / static_cast<int>(2 * sizeof(float)));
        };
        // No obtained format is asked for, so SDL converts for the hardware and the callback gets
        // exactly what was wanted.
        m_device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
        if (!m_device) return false;
        // SDL opens a device paused; without this the callback would not run.
        SDL_PauseAudioDevice(m_device, 0);
        return true;
    }

    ~DeviceOutput() override {
        // Closing waits for a running callback, so m_render is not called once the members go.
        if (m_device) SDL_CloseAudioDevice(m_device);
        if (m_started) SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }

    void SetPaused(bool paused) override { SDL_PauseAudioDevice(m_device, paused ? 1 : 0); }

private:
    Render m_render;
    SDL_AudioDeviceID m_device = 0;
    bool m_started = false;
};

}  // namespace

std::unique_ptr<SoundOutput> SoundOutput::OpenDevice(int sampleRate, int blockFrames, Render render) {
    auto output = std::make_unique<DeviceOutput>(std::move(render));
    if (!output->Open(sampleRate, blockFrames)) return nullptr;
    return output;
}

}  // namespace engine
