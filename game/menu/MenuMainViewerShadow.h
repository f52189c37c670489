// Dark shapes under the menu's buttons, whose points stretch and shrink.
#pragma once
#include <memory>
#include <span>

#include "engine/kernel/PerPhone.h"
#include "game/menu/MenuMainViewer.h"
#include "game/ui/CommonMeshRenderer.h"

namespace game {

// A subclass brings a table of points and a list of those that move, and passes both to InitShape.
// The tables are static, which matters because only views of them are kept.
class MenuMainViewer::ButtonShadowMeshRenderer : public CommonMeshRenderer {
public:
    static constexpr Color COLOR_BUTTON_SHADOW = Color::Rgb(0x0E1431);

    Routine Show();  // grows out of its middle
    void Hide();
    bool m_flgShow = false;  // fully grown

protected:
    void InitShape(std::span<const Vec3> vertexInfos, std::span<const int32_t> controlVertexIndexs);
    void OnFrame() override;

private:
    static constexpr PerPhone<std::weak_ptr<Material>> MaterialButtonShadow;  // of all such shapes

    // Not a copy: the array behind it has to outlive the shape. OnFrame reads the resting points
    // from here in every frame.
    std::span<const Vec3> m_vertexInfos;
    std::span<const int32_t> m_controlIndexs;  // the points that move
    // Runs parallel to m_controlIndexs, with entry i holding the angle of the point
    // m_controlIndexs[i].
    std::vector<float> m_verRots;              // where each is in its breath, in degrees
};

class MenuMainViewer::MainButtonShadowMeshRenderer : public ButtonShadowMeshRenderer {
public:
    static constexpr Vec3 VERTEX_INFOS[] = {
        {150, 250, 1},   {50, -200, 1},   {160, -530, 1},  {60, -400, 1},  {-180, -290, 1}, {-380, -380, 1},
        {-100, -220, 1}, {-450, -100, 1}, {-100, -130, 1}, {-520, 300, 1}, {10, 110, 1}};
    // Indices into VERTEX_INFOS, so each has to stay below its 11 points. These are tips of the
    // outline; the points not named here stay still.
    static constexpr int32_t CONTROL_VERTEX_INDEXS[] = {0, 2, 5, 7, 9};
    using CommonMeshRenderer::Init;
    // Declaring Init here would hide the inherited ones of that name, which the using line keeps
    // within reach.
    void Init() { InitShape(VERTEX_INFOS, CONTROL_VERTEX_INDEXS); }
};

class MenuMainViewer::IconButtonShadowMeshRenderer : public ButtonShadowMeshRenderer {
public:
    static constexpr Vec3 VERTEX_INFOS[] = {{0, 50, 1},   {70, 70, 1},   {40, 25, 1},   {90, -10, 1},
                                            {30, -30, 1}, {45, -80, 1},  {-10, -35, 1}, {-60, -90, 1},
                                            {-50, -5, 1}, {-100, 30, 1}, {-40, 30, 1},  {-70, 80, 1}};
    // Every second point of the twelve, the outer tips of the star. At half reach the tip (70, 70)
    // comes in to (35, 35), while its neighbours (0, 50) and (40, 25) stay.
    static constexpr int32_t CONTROL_VERTEX_INDEXS[] = {1, 3, 5, 7, 9, 11};
    using CommonMeshRenderer::Init;
    void Init() { InitShape(VERTEX_INFOS, CONTROL_VERTEX_INDEXS); }
};

}  // namespace game
