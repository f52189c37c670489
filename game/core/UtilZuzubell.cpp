/*
 * Sets up hit boxes, cameras, a swinging title and avatar textures, and turns a total score into
 * points. The functions keep no state of their own and build on Util, MyTween and ViewArea.
 */
#include "game/core/UtilZuzubell.h"

#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Texture.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/TouchEvents.h"
#include "game/core/Constants.h"
#include "game/core/MyTween.h"
#include "game/core/Util.h"
#include "game/core/ViewArea.h"

namespace game {

// Only a HitBox on the object itself is switched, not those of its children.
void UtilZuzubell::SetHitEnable(GameObject* go, bool enabled) {
    if (HitBox* box = go ? go->GetComponent<HitBox>() : nullptr) box->SetEnabled(enabled);
}

Camera* UtilZuzubell::CreateCamera(GameObject* parent, float depth, std::string name, uint32_t mask) {
    auto* camera = Util::CreateObject<Camera>(parent, std::move(name));
    // Clearing only the depth keeps the picture that cameras drawn earlier have left.
    camera->SetClear(Camera::Clear::DEPTH);
    camera->SetOrthographic(1.0f);
    camera->SetPlanes(-10.0f, 10.0f);
    camera->SetLayers(mask);
    camera->SetDepth(depth);
    camera->gameObject().AddComponent<EventCamera>();
    return camera;
}

Vec2 UtilZuzubell::ViewSize() {
    return {static_cast<float>(ViewArea::ViewWidth()), static_cast<float>(ViewArea::ViewHeight())};
}

void UtilZuzubell::SetMoveTweenTitle(GameObject* goTitle, Vec3 moveVal) {
    MyTween* tween = MyTween::Add(goTitle, 2.0f, 0.0f, MyTween::Loop::PING_PONG_LOOP);
    // The end point is relative to where the title stands at the call, so a call in mid-swing
    // shifts the path.
    tween->Move(goTitle->transform().LocalPosition() + moveVal, &MyTween::EaseSineInOut);
    tween->SetLoopDelay(0.2f);
    tween->SetPingPongDelay(0.2f);
}

// Falls evenly as the score rises: 0 gives 99, 2000 gives 99 - 33 = 66, 6000 gives 0 and 12000
// gives -99.
int32_t UtilZuzubell::CalcZodadoPt(int32_t totalScore) {
    float scaled = static_cast<float>(totalScore) * 99.0f / 6000.0f;
    return 99 - RoundToInt(static_cast<double>(scaled));
}

std::shared_ptr<Texture> UtilZuzubell::CreateNewAvatarTextur() {
    const auto texture = Texture::Create(Constants::AVATAR_ICON_SIZE, Constants::AVATAR_ICON_SIZE);
    // The copy is made for its mipmaps; the first texture is released on return.
    return Util::CopyTexture2D(texture.get(), true);  // most screens show it far smaller
}

}  // namespace game
