/*
 * Lets a camera and a widget take turns with two textures. Init makes both and has to run first;
 * Exec then counts its calls, and when enough have passed Flip hands one texture to the camera and
 * the other to the widget.
 */
#include "game/effect/BlurScreen.h"

#include "engine/kernel/Members.h"

namespace game {

void BlurScreen::Init(int32_t screenWidth, int32_t screenHeight) {
    if (captureCamera) {
        captureCamera->transform().SetLocalPosition({});
        captureCamera->transform().SetLocalAngles({});
        captureCamera->transform().SetLocalScale({1.0f, 1.0f, 1.0f});
    }
    for (auto& picture : m_pictures)
        picture = Texture::CreateTarget(screenWidth, screenHeight, {.smooth = false});
    m_flip = false;
    m_counter = 0;
}

void BlurScreen::Exec() {
    // A rate of 0 or less gives 0 instead of a division by zero; the pictures then change places
    // at each call, as they do above 60.
    const int32_t calls = frameRate > 0 ? 60 / frameRate : 0;
    if (++m_counter > calls) {
        Flip(m_flip);
        m_counter = 0;
        m_flip = !m_flip;
    }
    if (captureCamera) captureCamera->SetEnabled(m_counter == calls);  // only what will be shown is drawn
}

void BlurScreen::Flip(bool flip) {
    const std::shared_ptr<Texture>& drawn = m_pictures[flip ? 0 : 1];
    const std::shared_ptr<Texture>& shown = m_pictures[flip ? 1 : 0];
    if (captureCamera) captureCamera->SetTarget(drawn);
    if (!blurScreen || !shown) return;
    blurScreen->SetTexture(shown);
    blurScreen->SetWidth(shown->Width());
    blurScreen->SetHeight(shown->Height());
}

void BlurScreen::Members(MemberTable& table) const {
    Component::Members(table);
    table.Field("blurScreen", &BlurScreen::blurScreen);
    table.Field("captureCamera", &BlurScreen::captureCamera);
    table.Field("frameRate", &BlurScreen::frameRate);
}

}  // namespace game
