// Draws what its layers hold, in the order of its depth among the cameras; equal depths by age.
//
// Two scenes can stand in the same place on the same layers. So what lies below a UI root (any ViewRoot) is
// seen by the cameras below the same root, and by those of the same scene that have no root; the rest by all.
#pragma once
#include <memory>
#include <vector>

#include "engine/draw/Geometry.h"
#include "engine/draw/ImagePass.h"
#include "engine/draw/Material.h"
#include "engine/kernel/Action.h"
#include "engine/kernel/Component.h"

namespace engine {

// The UI root at or above an object, if any, and its scene.
struct Whereabouts {
    const GameObject* root = nullptr;
    const Scene* scene = nullptr;
    static Whereabouts Of(const GameObject& object);
};

// From where and how a picture is seen, for things that turn to the viewer.
struct Eye {
    Vec3 right{1.0f, 0.0f, 0.0f}, up{0.0f, 1.0f, 0.0f}, forward{0.0f, 0.0f, 1.0f};
    bool perspective = false;
    Vec3 position;  // 0 without perspective, where it makes no difference

    Vec3 Toward(Vec3 point) const { return perspective ? point - position : forward; }
    friend bool operator==(const Eye&, const Eye&) = default;
};

class Camera : public Component {
public:
    enum class Clear { NOTHING, DEPTH, COLOR, SKY };

    void SetDepth(float depth) { m_depth = depth; }
    float Depth() const { return m_depth; }
    void SetClear(Clear clear, Color background = {0.0f, 0.0f, 0.0f, 1.0f});
    Clear GetClear() const { return m_clear; }
    Color Background() const { return m_background; }
    void SetLayers(uint32_t mask) { m_layers = mask; }  // a bit a layer
    uint32_t Layers() const { return m_layers; }
    // What is drawn can also be touched. `own` is where the camera itself stands.
    bool Shows(int layer, Whereabouts thing, Whereabouts own) const {
        if (!(m_layers >> (layer & 31) & 1)) return false;
        return !thing.root || thing.root == own.root || (!own.root && thing.scene == own.scene);
    }

    // Orthographic at first: half the visible height, near -10, far 10. Perspective: the vertical angle;
    // planes that suit only the other become 0.3 and 1000.
    void SetOrthographic(float size);
    void SetPerspective(float fieldOfView);
    bool IsOrthographic() const { return m_orthographic; }
    float Size() const { return m_size; }
    float FieldOfView() const { return m_fieldOfView; }
    void SetPlanes(float nearPlane, float farPlane);
    float Far() const { return m_far; }
    void SetViewport(Rect partOfScreen) { m_viewport = partOfScreen; }  // in parts of the target, 0..1
    Rect Viewport() const { return m_viewport; }
    void SetAspect(float aspect) { m_aspect = aspect; }  // width to height; 0: that of the viewport
    float Aspect() const;
    // Overrides one element of the projection until ResetProjection(). As matrices are mostly written down:
    // the view looks along -z, -1..1 is left to right. So (1, 2) = -0.6 lifts the vanishing point by 0.6 of
    // half the view.
    void SetProjectionElement(int row, int column, float value);
    void ResetProjection() { m_overrides.clear(); }
    Mat4 Projection() const;
    Mat4 View() const;  // from world to camera space, z away from the viewer
    Eye GetEye() const;

    // Null: the screen.
    void SetTarget(std::shared_ptr<Texture> target) { m_target = std::move(target); }
    const std::shared_ptr<Texture>& Target() const { return m_target; }
    // Copied over everything at the very end of this camera's frame; null: nothing.
    void SetFinalCopy(std::shared_ptr<const Texture> picture) { m_finalCopy = std::move(picture); }
    const std::shared_ptr<const Texture>& FinalCopy() const { return m_finalCopy; }
    Action<> onDrawn;  // after each frame that this camera took part in

    // Screen points are pixels from the lower left corner of the target, z is the distance along the view.
    Vec2 TargetSize() const;
    Vec3 WorldToScreen(Vec3 point) const;
    Vec3 ScreenToWorld(Vec3 point) const;
    Vec3 WorldToViewport(Vec3 point) const;  // 0..1 within the viewport
    Vec3 ViewportToWorld(Vec3 point) const;
    Ray ScreenToRay(Vec2 point) const;

    static std::vector<Camera*> All();                // those that draw, by depth
    static Camera* FindTagged(std::string_view tag);  // "MainCamera"; null when there is none

    void CopyFrom(const Camera& other);  // everything but the place
    void Members(MemberTable& table) const override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Drawing;
    struct Override {
        int row, column;
        float value;
    };

    float m_depth = 0.0f, m_size = 1.0f, m_fieldOfView = 60.0f, m_near = -10.0f, m_far = 10.0f;
    float m_aspect = 0.0f;
    bool m_orthographic = true;
    Clear m_clear = Clear::DEPTH;
    Color m_background{0.0f, 0.0f, 0.0f, 1.0f};
    uint32_t m_layers = ~uint32_t{0};
    Rect m_viewport{0.0f, 0.0f, 1.0f, 1.0f};
    std::vector<Override> m_overrides;
    std::shared_ptr<Texture> m_target;
    std::shared_ptr<const Texture> m_finalCopy;
    uint64_t m_age = 0;
    Geometry m_sky;
    std::shared_ptr<Texture> m_pictures[2];  // for image hooks
};

// Marks the object below which a camera sees its own things. The widget toolkit's UI root derives from it.
class ViewRoot : public Component {
public:
    ViewRoot();
    ~ViewRoot() override;
};

}  // namespace engine
