/*
 * Shows the device's camera, takes a square photo through a mask and checks it for a face. Init()
 * builds two viewers of one camera picture, one for the user and a hidden one that m_camCapture
 * draws into a texture, and starts InitCamera(), which goes on over several frames. OnFrame()
 * keeps the picture fresh. Capture() reads the hidden drawing, sends it through the mask for one
 * frame and reads it again into m_tex2dCapture, where CaputureTex() copies it. While m_isCapturing
 * is set, the hidden viewer shows the photo, so the other methods leave it alone.
 */
#include "game/user/avatar/CreateAvatarCaptureCamera.h"

#include <algorithm>
#include <cmath>

#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Drawing.h"
#include "engine/widget/UIPanel.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/Util.h"
#include "game/scene/BaseSceneController.h"

namespace game {
namespace {

// One bit per layer: m_camCapture draws only objects on the webcam layer, which is why the capture
// panel is put on it.
constexpr uint32_t LAYERS = 1u << ConstantsLayerName::L_WEBCAM_ID;
constexpr Vec3 HIDDEN_POS{0, 2000};
constexpr float CAMERA_DEPTH = 501.0f;
constexpr int OVERHANG = 100;       // very long screens show more than the view
constexpr Vec3 UPRIGHT{0, 0, -90};  // frames lie on their side

}  // namespace

CreateAvatarCaptureCamera* CreateAvatarCaptureCamera::CreateObject(GameObject* parent) {
    return Util::CreateObject<CreateAvatarCaptureCamera>(parent, "CreateAvatarCaptureCamera");
}

void CreateAvatarCaptureCamera::Init(BaseSceneController* controller,
                                     std::shared_ptr<const Material> material) {
    m_matStancilMask = std::move(material);
    const int32_t width = controller->ViewWidth(), height = controller->ViewHeight();
    // Two targets, because Capture() needs both: m_rtClip takes the live picture, m_rtCapture the
    // masked photo.
    m_rtClip = Texture::CreateTarget(width, height);
    m_rtCapture = Texture::CreateTarget(width, height);

    auto* panel = Util::CreateObject<UIPanel>(&gameObject(), "PanelCapture");
    panel->gameObject().SetLayer(ConstantsLayerName::L_WEBCAM_ID);
    panel->SetDepth(controller->GetUIPanel()->Depth() + 1);
    controller->AddUIPanel(panel);
    panel->transform().SetLocalPosition(HIDDEN_POS);
    m_camCapture = Util::CreateObject<Camera>(&panel->gameObject(), "CameraCapture");
    m_camCapture->SetOrthographic(1.0f);
    m_camCapture->SetPlanes(-10.0f, 10.0f);
    // Clears to full transparency, so what the mask leaves out stays transparent in the photo.
    m_camCapture->SetClear(Camera::Clear::COLOR, Color{0, 0, 0, 0});
    m_camCapture->SetLayers(LAYERS);
    m_camCapture->SetDepth(CAMERA_DEPTH);
    m_camCapture->SetTarget(m_rtClip);

    m_uitexWebCamTexViewerUser = Util::CreateObject<TextureWidget>(&gameObject(), "WebCamTexUser");
    m_uitexWebCamTexViewerUser->SetSize(width, height);
    m_uitexWebCamTexViewerCapture =
        Util::CreateObject<TextureWidget>(&panel->gameObject(), "WebCamTexCapture");
    m_uitexWebCamTexViewerCapture->SetSize(width, height);
    // The frame on screen is enlarged by this factor, so the hidden picture is shrunk by it. What
    // the user sees inside the frame thus comes out at the photo's own scale.
    m_uitexWebCamTexViewerCapture->transform().SetLocalScale(Scale(1.0f / SP_CAPTURE_FRAME_SCALE));
    m_spCaptureArea = CommonSprite::Create(gameObject(), "AtlasCreateAvatar", "face_frame_2");
    m_spCaptureArea->transform().SetLocalScale(Scale(SP_CAPTURE_FRAME_SCALE));

    m_tex2dCapture = Texture::Create(PHOTO_SIZE, PHOTO_SIZE);
    m_faceCheckCascade = FaceFinder::Load();
    // Returns before the camera is ready; the rest follows in the routine.
    StartRoutine(InitCamera());
}

Order CreateAvatarCaptureCamera::SetDepth(Order depth) {
    m_uitexWebCamTexViewerCapture->SetDepth(depth);
    m_uitexWebCamTexViewerUser->SetDepth(depth + 1);
    return m_spCaptureArea->SetDepth(depth + 2);
}

// --- The camera ---

Routine CreateAvatarCaptureCamera::InitCamera() {
    if (!Device::instance().HasPermission(PERMISSION)) {
        Device::instance().RequestPermission(PERMISSION);
        // The request returns at once, so the routine waits until the question is answered and
        // then looks at the permission again.
        co_await Until([] { return !Device::instance().IsAskingPermission(PERMISSION); });
        if (!Device::instance().HasPermission(PERMISSION)) {
            SetError();
            co_return;
        }
    }
    m_devices = CameraCapture::Devices();
    const auto front = std::ranges::find_if(m_devices, &CameraCapture::Info::isFront);
    // Without a front camera the index stays as it was.
    if (front != m_devices.end()) m_webCamDeviceIndex = static_cast<std::size_t>(front - m_devices.begin());
    CreateWebCamTex();
    co_await NextFrame();
    // Still null when the device has no camera at all.
    if (!m_webCamTex) {
        SetError();
        co_return;
    }
    m_webCamTex->Play();
    const double end = Time::Real() + WEB_CAMERA_TEXTURE_INIT_TIME_OUT_TIME;
    const auto hasFrame = [this] {
        return m_webCamTex->Width() > CameraCapture::NO_FRAME_SIZE &&
               m_webCamTex->Height() > CameraCapture::NO_FRAME_SIZE;
    };
    // Ends with a real frame or at the time limit. The check below goes by the frame and not by
    // the clock, so one that arrives at the last moment still counts.
    co_await Until([end, hasFrame] { return hasFrame() || Time::Real() >= end; });
    if (!hasFrame()) {
        SetError();
        co_return;
    }
    ShowWebCamTex();
    FitToView();
    m_webCamInit = true;
}

// Sets both flags: m_webCamInit says that starting up is over, not that it worked, so whoever
// waits for it must look at m_webCamError as well.
void CreateAvatarCaptureCamera::SetError() { m_webCamInit = m_webCamError = true; }

void CreateAvatarCaptureCamera::CreateWebCamTex() {
    // Lets go of the old capture before another is opened, and leaves null if there is no device,
    // which InitCamera() takes as a failure.
    m_webCamTex = nullptr;
    if (m_devices.empty()) return;
    const CameraCapture::Info& device = m_devices[m_webCamDeviceIndex];
    m_webCamTex = std::make_unique<CameraCapture>(device);
    for (const auto& viewer : {m_uitexWebCamTexViewerUser, m_uitexWebCamTexViewerCapture}) {
        // The front camera is shown mirrored, as a user expects of his own image.
        viewer->SetFlip(device.isFront ? UIBasicSprite::Flip::HORIZONTALLY : UIBasicSprite::Flip::NOTHING);
        viewer->transform().SetLocalAngles(UPRIGHT);
    }
}

void CreateAvatarCaptureCamera::ShowWebCamTex() {
    m_uitexWebCamTexViewerUser->SetTexture(m_webCamTex->GetTexture());
    // During a capture this viewer holds the photo; Capture() puts the live texture back itself.
    if (!m_isCapturing) m_uitexWebCamTexViewerCapture->SetTexture(m_webCamTex->GetTexture());
}

// Large enough to cover the view, with its width along the screen's height; never made smaller.
void CreateAvatarCaptureCamera::FitToView() {
    const auto width = static_cast<float>(m_webCamTex->Width()),
               height = static_cast<float>(m_webCamTex->Height());
    const auto viewWidth = static_cast<float>(m_rtClip->Width()),
               viewHeight = static_cast<float>(m_rtClip->Height() + OVERHANG);
    // The smaller ratio is the side that falls short most, and its inverse becomes the scale. For
    // a 640 x 480 frame and a view of 720 x 1380, overhang included, the ratios are 0.46 and 0.67.
    // The scale is 1380 / 640 = 2.16, and the frame becomes 1380 x 1035, which covers the 720 as
    // well.
    const float alongHeight = width / viewHeight, alongWidth = height / viewWidth;
    float scale = 1.0f;
    if (alongHeight > alongWidth && alongWidth < 1.0f) scale = viewWidth / height;
    if (alongHeight <= alongWidth && alongHeight < 1.0f) scale = viewHeight / width;
    for (const auto& viewer : {m_uitexWebCamTexViewerUser, m_uitexWebCamTexViewerCapture})
        viewer->SetSize(static_cast<int>(width * scale), static_cast<int>(height * scale));
}

void CreateAvatarCaptureCamera::OnFrame() {
    if (!m_webCamTex) return;
    m_webCamTex->Update();
    // The capture may hand out another texture than the one shown. Until InitCamera() is through,
    // it does the showing itself.
    if (m_webCamInit && !m_webCamError &&
        m_uitexWebCamTexViewerUser->GetTexture() != m_webCamTex->GetTexture())
        ShowWebCamTex();
}

void CreateAvatarCaptureCamera::PlayWebCamTex() {
    if (m_webCamTex) m_webCamTex->Play();
}
void CreateAvatarCaptureCamera::StopWebCamTex() {
    if (m_webCamTex) m_webCamTex->Stop();
}

void CreateAvatarCaptureCamera::ChangeWebCamTextDevice() {
    // Not during a capture: Capture() puts back the flip it saved before its wait, which would be
    // wrong for another camera.
    if (m_devices.empty() || !m_webCamTex || m_isCapturing) return;
    const bool wasPlaying = m_webCamTex->IsPlaying();
    m_webCamTex->Stop();
    // Goes round: with two devices, 1 is followed by 0.
    m_webCamDeviceIndex = (m_webCamDeviceIndex + 1) % m_devices.size();
    CreateWebCamTex();
    ShowWebCamTex();
    // A stopped picture stays stopped on the new camera.
    if (wasPlaying) m_webCamTex->Play();
}

// --- The photo ---

std::shared_ptr<Texture> CreateAvatarCaptureCamera::CaputureTex() const {
    // A copy, so the next Capture() does not change the picture the caller holds.
    return Util::CopyTexture2D(m_tex2dCapture.get());
}

// The square in the middle.
void CreateAvatarCaptureCamera::ReadPhoto(const std::shared_ptr<Texture>& target) {
    // Fetches what was drawn into the texture's own pixels; without it Pixels() would not have the
    // current drawing.
    Drawing::instance().ReadBack(*target);
    const std::vector<uint8_t>& pixels = target->Pixels();
    // The target must be at least PHOTO_SIZE in both directions, or these become negative. For a
    // width of 720 and a photo of 400, left would be 160.
    const int left = (target->Width() - PHOTO_SIZE) / 2, bottom = (target->Height() - PHOTO_SIZE) / 2;
    uint8_t* to = m_tex2dCapture->EditPixels();
    for (int y = 0; y < PHOTO_SIZE; ++y) {
        // Four bytes per pixel. std::copy gives the end of what it wrote, so the photo's rows
        // follow one another without a gap.
        const auto from = pixels.begin() + (std::ptrdiff_t{bottom + y} * target->Width() + left) * 4;
        to = std::copy(from, from + PHOTO_SIZE * 4, to);
    }
}

Routine CreateAvatarCaptureCamera::Capture(Action<> onFinish) {
    // In these cases onFinish is not called, so the caller must not count on it.
    if (!m_webCamTex || m_isCapturing) co_return;
    m_faceOk = false;
    m_isCapturing = true;
    ReadPhoto(m_rtClip);

    // Drawn once more, through the mask.
    TextureWidget* viewer = m_uitexWebCamTexViewerCapture.get();
    const UIBasicSprite::Flip flip = viewer->GetFlip();
    const Vec3 scale = viewer->transform().LocalScale();
    // The first photo already contains the camera's turn and flip as drawn, so the viewer shows it
    // without either and unscaled; otherwise they would be applied twice.
    viewer->SetMaterial(m_matStancilMask);
    viewer->SetTexture(m_tex2dCapture);
    viewer->SetSize(PHOTO_SIZE, PHOTO_SIZE);
    viewer->SetFlip(UIBasicSprite::Flip::NOTHING);
    viewer->transform().SetLocalScale(Scale(1.0f));
    viewer->transform().SetLocalAngles({});
    m_camCapture->SetTarget(m_rtCapture);
    // Gives m_camCapture a frame to draw the masked photo into m_rtCapture before it is read.
    co_await NextFrame();

    ReadPhoto(m_rtCapture);
    m_isCapturing = false;
    viewer = m_uitexWebCamTexViewerCapture.get();
    viewer->SetMaterial(nullptr);
    viewer->SetTexture(m_webCamTex->GetTexture());
    // The user's viewer kept its fitted size all along, so the hidden one takes it back from
    // there.
    viewer->SetSize(m_uitexWebCamTexViewerUser->Width(), m_uitexWebCamTexViewerUser->Height());
    viewer->SetFlip(flip);
    viewer->transform().SetLocalScale(scale);
    viewer->transform().SetLocalAngles(UPRIGHT);
    m_camCapture->SetTarget(m_rtClip);
    // Lets the live view return before the face search.
    co_await NextFrame();

    m_faceOk = CheckFace(*m_tex2dCapture);
    onFinish();
}

// What the camera has seen is nothing that a replay could see again.
bool CreateAvatarCaptureCamera::CheckFace(const Texture& tex2d) const {
    // The answer travels as a string: "face" when one fits, empty for any failure, including a
    // finder that did not load.
    return !Phone::Current()
                .FromOutside("camera.face",
                             [&]() -> std::string {
                                 if (!m_faceCheckCascade) return {};
                                 const auto faces = m_faceCheckCascade->Find(
                                     tex2d.ToImage(), static_cast<float>(tex2d.Width()) * 0.05f);
                                 if (faces.empty()) return {};
                                 const Vec3 frame = m_spCaptureArea->transform().LocalPosition();
                                 // From the frame's position, with zero in the middle and y
                                 // upwards, to pixels with y downwards. For a photo of 400, a
                                 // frame at (10, 30) has its centre at (210, 170).
                                 const Vec2 center{frame.x + PHOTO_SIZE / 2, PHOTO_SIZE / 2 - frame.y};
                                 const auto& face = faces.front();
                                 // Only the first face found counts, and both eyes and the nose
                                 // must lie within the oval; a single point outside refuses the
                                 // photo.
                                 for (const Vec2 point : {face.LeftEye(), face.RightEye(), face.Nose()})
                                     if (!Util::CheckCollisionOvalAndPoint(
                                             FACE_COLLISION_SIZE.x / 2, FACE_COLLISION_SIZE.y / 2,
                                             point.x - center.x, point.y - center.y))
                                         return {};
                                 return "face";
                             })
                .empty();
}

}  // namespace game
