/*
 * Keeps three textures as a ring, made in the first pass. Each pass copies the source over the
 * oldest one before it blends, so the current picture is already among the three.
 */
#include "game/backstage/effect/Tex4BlendOnRenderImage.h"

namespace game {

void Tex4BlendOnRenderImage::OnRenderImage(ImagePass& pass) {
    if (!FindMaterial()) return;
    constexpr std::string_view NAMES[] = {"_Tex0", "_Tex1", "_Tex2"};
    for (size_t i = 0; i < m_pictures.size(); ++i) {
        if (m_pictures[i]) continue;
        m_pictures[i] = Texture::CreateTarget(pass.source->Width(), pass.source->Height(), {.depth = false});
        _material->SetTexture(NAMES[i], m_pictures[i]);
    }
    pass.Draw(pass.source, m_pictures[m_next]);
    m_next = (m_next + 1) % m_pictures.size();
    pass.Draw(pass.source, pass.destination, _material);
}

}  // namespace game
