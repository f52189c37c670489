// Takes the player's photo: what the camera sees fills the screen, a frame shows where the face belongs, and
// a photo counts only if there is a face in it.
//
// The photo is what a second, hidden picture shows at the size at which the frame is one photo large.
#pragma once
#include <memory>

#include "engine/device/CameraCapture.h"
#include "engine/device/FaceFinder.h"
#include "game/ui/CommonSprite.h"

namespace engine {
class Camera;
class TextureWidget;
}  // namespace engine

namespace game {

class BaseSceneController;

class CreateAvatarCaptureCamera : public Component {
public:
    static constexpr std::string_view PERMISSION = "android.permission.CAMERA";
    static constexpr float WEB_CAMERA_TEXTURE_INIT_TIME_OUT_TIME = 10.0f;
    static constexpr Vec2 FACE_COLLISION_SIZE{392, 512};  // the oval in which eyes and nose must lie
    static constexpr float SP_CAPTURE_FRAME_SCALE = 1.7f;
    static constexpr int32_t PHOTO_SIZE = 512;

    static CreateAvatarCaptureCamera* CreateObject(GameObject* parent);
    // Asks for the permission and starts the camera; the material gives the photo its shape.
    void Init(BaseSceneController* controller, std::shared_ptr<const Material> material);
    Order SetDepth(Order depth);  // gives the next free one

    void PlayWebCamTex();
    void StopWebCamTex();
    void ChangeWebCamTextDevice();  // the next one
    Routine Capture(Action<> onFinish);
    std::shared_ptr<Texture> CaputureTex() const;  // a copy
    bool CheckFace(const Texture& tex2d) const;

    bool m_webCamInit = false;   // it runs, or it won't
    bool m_webCamError = false;  // it won't
    bool m_faceOk = false;       // of the last photo

protected:
    void OnFrame() override;
    void OnDestroyed() override { StopWebCamTex(); }

private:
    Routine InitCamera();
    void SetError();
    void CreateWebCamTex();
    void ShowWebCamTex();
    void FitToView();
    void ReadPhoto(const std::shared_ptr<Texture>& target);

    Ref<Camera> m_camCapture;
    std::vector<CameraCapture::Info> m_devices;
    std::unique_ptr<CameraCapture> m_webCamTex;
    std::size_t m_webCamDeviceIndex = 0;
    std::shared_ptr<Texture> m_rtClip, m_rtCapture;
    Ref<TextureWidget> m_uitexWebCamTexViewerUser, m_uitexWebCamTexViewerCapture;
    Ref<CommonSprite> m_spCaptureArea;
    std::shared_ptr<const Material> m_matStancilMask;
    std::shared_ptr<Texture> m_tex2dCapture;
    std::shared_ptr<const FaceFinder> m_faceCheckCascade;
    bool m_isCapturing = false;
};

}  // namespace game
