// Focus lines that rush at the middle of the screen, as in a comic. They fit the camera; their clear middle
// can be widened until they have left the picture.
//
//     m_focus = ConcentrationLineObject::CreateObject(&field, camera.Size(), false);
//     m_focus->SetSortingOrder(20);
//     m_focus->gameObject().SetActive(true);
//     m_focus->SetCenterBlank(part);   // 0 to 1
#pragma once
#include <vector>

#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace engine {
class ParticleSystem;
}

namespace game {

class ConcentrationLineObject : public Component {
public:
    static constexpr float DEFAULT_CAM_SIZE = 667.0f;  // half the design's height

    static ConcentrationLineObject* CreateObject(GameObject* parent, float camSize, bool activeFlg);

    void SetCamSize(float size);
    void SetCenterBlank(float ratio);  // heard from the first activation on
    void SetSimulationSpeed(float speed);
    void SetSortingLayer(std::string_view sortingLayer);
    void SetSortingOrder(Order sortingOrder);
    void SetLayer(std::string_view layerName);
    void SetLayer(int32_t layer);

protected:
    void OnCreated() override;

private:
    std::vector<ParticleSystem*> Lines() const;

    float sizeCam = DEFAULT_CAM_SIZE;
    struct Authored {
        Ref<ParticleSystem> lines;
        Vec3 scale;
        Vec2 pivot;
    };
    std::vector<Authored> m_authored;  // known from the first activation on
};

}  // namespace game
