// Where a phone's mixed sound goes.
#pragma once
#include <functional>
#include <memory>

namespace engine {

class SoundOutput {
public:
    // Fills `frames` pairs of left and right. Called from the device's own thread.
    using Render = std::function<void(float* stereo, int frames)>;

    // The system's loudspeaker; null when there is none.
    static std::unique_ptr<SoundOutput> OpenDevice(int sampleRate, int blockFrames, Render render);

    virtual ~SoundOutput() = default;
    virtual void SetPaused(bool paused) = 0;
};

}  // namespace engine
