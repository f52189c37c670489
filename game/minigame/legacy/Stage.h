// Where an older game stands: four views, one over the other, each with a camera of its own.
//
//     battle   in perspective: z is the depth in space
//     game     flat
//     clipped  flat, seen only through the window of an extra view
//     ui       flat, over everything of the game; the plates and cut-ins of the framework lie above it
//
// A place is always x, y, z with x to the right and y DOWN, as on paper: on a view from the upper left corner
// of the design screen (750 x 1334), below any other object from that object's own place. Draw.h puts
// pictures there.
#pragma once
#include <array>

#include "engine/draw/Camera.h"
#include "engine/widget/UIRoot.h"
#include "game/Game.h"

namespace game {

class Stage : public Component {
public:
    static constexpr float WIDTH = UIRoot::DESIGN_WIDTH, HEIGHT = UIRoot::DESIGN_HEIGHT;

    // Below the scene's root. The scene's own camera then leaves what the stage has drawn.
    static Stage* Create(GameObject& sceneRoot);
    // Everything drawn on it goes, and all cameras stand as in the beginning: for the next turn.
    void Clear();

    GameObject& battle() const { return *m_views[0]; }
    GameObject& game() const { return *m_views[1]; }
    GameObject& clipped() const { return *m_views[2]; }
    GameObject& ui() const { return *m_views[3]; }

    void setBackColor(Color color);
    static Vec2 FromPixels(const GameObject& sceneRoot, Vec2 pixels);  // the place that a finger touches
    // Of the whole screen in design units: more than 750 x 1334 on wide or long ones.
    Vec2 fullSize() const;
    Vec2 margins() const;  // what of it lies beyond the design screen on each side

    // --- The battle camera: off until it is placed ---

    // Its base: it stands 500 before it and looks ahead. Here x and y are a shift, y down.
    void SetBase(Vec3 base);
    Vec3 Base() const { return m_base; }
    void btCamZoom(float halfHeight);  // what it shows at its base; 667 at first
    void setObliq(float horizontal,
                  float vertical);  // moves the vanishing point by this part of half the view
    Vec2 transUIPos(const GameObject& inBattle) const;  // where on the screen it is seen
    Vec2 transUIPos(Vec3 place) const;                  // the same for a place in the battle view

    // --- The game's camera ---

    void setCamera(Vec2 shift);       // y down
    void setOrtho(float halfHeight);  // 667 shows the whole screen, less of it is larger

    // --- Two extra views of the flat game, 0 and 1 ---

    enum Depth { BACKGROUND = -55, CLIPPED = -39, ZOOMED = -35 };
    void scamOn(int32_t view, Depth depth);
    void scamScale(int32_t view, Depth depth, Vec2 shift, float size);  // size 0.5 shows all twice as large
    // Through a window on the screen, which shows what lies beneath it, moved by `shift`. Outside the screen
    // the view is off.
    void scamClip(int32_t view, Rect window, Vec2 shift = {}, Depth depth = CLIPPED);
    void scamOff(int32_t view);

protected:
    void OnFrame() override;

private:
    static constexpr int32_t VIEWS = 4, EXTRA_VIEWS = 2;
    Camera* AddCamera(std::string name, float depth, uint32_t layers);
    void HangCurtains();  // where windows are wider than the stage
    void Adjust();
    void PlaceBattleCamera();

    std::array<Ref<GameObject>, VIEWS> m_views;
    Ref<Camera> m_back, m_battle, m_game, m_ui;
    std::array<Ref<Camera>, EXTRA_VIEWS> m_extra;
    Vec3 m_base;
    float m_zoom = 0.0f, m_ortho = 0.0f;
    int32_t m_width = 0, m_height = 0;  // of the window that the cameras are fitted to
};

}  // namespace game
