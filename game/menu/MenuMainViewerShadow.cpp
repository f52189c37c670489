/*
 * Draws a dark shape whose chosen points move in and out while the whole can grow from nothing or
 * vanish at once. InitShape takes the points from a subclass and has to run before the first
 * frame, OnFrame moves them, and Show and Hide only change the scale, the active state and
 * m_flgShow.
 */
#include "game/menu/MenuMainViewerShadow.h"

#include <cmath>

#include "engine/base/Numbers.h"
#include "game/core/Chance.h"
#include "game/core/MyTween.h"
#include "game/core/Util.h"

namespace game {
namespace {

constexpr float SHOW_TIME = 0.5f;
constexpr float BREATH_STEP = 2.0f;  // degrees a frame

}  // namespace

void MenuMainViewer::ButtonShadowMeshRenderer::InitShape(std::span<const Vec3> vertexInfos,
                                                         std::span<const int32_t> controlVertexIndexs) {
    m_vertexInfos = vertexInfos;
    m_controlIndexs = controlVertexIndexs;
    m_verRots.clear();
    // Random starting angles keep the points from pulsing in step.
    for (std::size_t i = 0; i < m_controlIndexs.size(); ++i)
        m_verRots.push_back(Chance().Float(0.0f, 360.0f));
    // The shared slot is weak and keeps no material alive by itself; once it has expired, the next
    // shape makes a new one.
    std::shared_ptr<Material> material = MaterialButtonShadow->lock();
    if (!material) *MaterialButtonShadow = material = Material::Create("UI/Default");
    Init({vertexInfos.begin(), vertexInfos.end()}, material);
    SetColor(COLOR_BUTTON_SHADOW);
    m_flgShow = false;
}

void MenuMainViewer::ButtonShadowMeshRenderer::OnFrame() {
    CommonMeshRenderer::OnFrame();
    for (std::size_t i = 0; i < m_verRots.size(); ++i) {
        int32_t index = m_controlIndexs[i];
        // Runs between 0.5 and 1: at 30 degrees it is 0.75, and a point at (150, 250) is drawn at
        // (112.5, 187.5). Starting from the stored point each time keeps errors from adding up. At
        // 2 degrees a frame a pulse lasts 90 frames.
        float reach = 0.5f + 0.5f * std::abs(SinDegrees(m_verRots[i]));
        UpdateVertex(index, m_vertexInfos[static_cast<std::size_t>(index)] * reach);
        m_verRots[i] = std::fmod(m_verRots[i] + BREATH_STEP, 360.0f);
    }
}

Routine MenuMainViewer::ButtonShadowMeshRenderer::Show() {
    gameObject().SetActive(true);
    Util::ClearMyTween(&gameObject());
    transform().SetLocalScale({});
    MyTween::Add(&gameObject(), SHOW_TIME)->Scale({1.0f, 1.0f, 1.0f}, &MyTween::EaseSineIn);
    co_await Seconds(SHOW_TIME);
    m_flgShow = true;
}

void MenuMainViewer::ButtonShadowMeshRenderer::Hide() {
    Util::ClearMyTween(&gameObject());
    transform().SetLocalScale({});
    m_flgShow = false;
    gameObject().SetActive(false);
}

}  // namespace game
