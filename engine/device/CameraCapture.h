// What a camera of the device sees, as a texture that changes.
//
//     m_camera = std::make_unique<CameraCapture>(CameraCapture::Devices().front());
//     m_camera->Play();
//     m_camera->Update();                       // every step: takes the newest frame
//     m_picture->SetTexture(m_camera->GetTexture());   // another one once the first frame is there
//
// As on a phone that is held upright, frames lie on their side: those of a front camera are turned clockwise,
// all others counter-clockwise. The setting "camera.pictures" names PNG files, with commas between them, that
// stand in for the device's cameras; the first one faces the user.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/draw/Texture.h"

namespace engine {

class CameraCapture {
public:
    static constexpr int NO_FRAME_SIZE = 16;  // the texture is no larger until the first frame comes
    struct Info {
        std::string name;
        bool isFront = false;  // it faces the user
    };
    // Where frames come from; upright.
    class Source {
    public:
        virtual ~Source() = default;
        virtual bool Start() = 0;
        virtual void Stop() = 0;
        virtual bool Take(Image& frame) = 0;  // the newest one; false when there is no new one
    };

    static std::vector<Info> Devices();  // always in the same order

    explicit CameraCapture(const Info& device);
    ~CameraCapture();
    void Play();
    void Stop();
    bool IsPlaying() const { return m_playing; }
    void Update();
    const std::shared_ptr<Texture>& GetTexture() const { return m_texture; }
    int Width() const { return m_texture->Width(); }
    int Height() const { return m_texture->Height(); }

private:
    Info m_device;
    std::unique_ptr<Source> m_source;
    std::shared_ptr<Texture> m_texture;
    bool m_playing = false;
};

}  // namespace engine
