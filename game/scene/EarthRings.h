// The radio rings that the earth sends out, wave after wave.
//
//     auto* rings = Util::CreateObject<EarthRings>(parent, "Root Ring");
//     rings->Init(BaseSceneController::LoadResSpriteAtlas("Textures/Sprites/UI/", "SpaceSprites"));
//     rings->Wave();
#pragma once
#include <memory>
#include <vector>

#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace engine {
class Atlas;
class SpriteRenderer;
enum class MaskInteraction : uint8_t;
}  // namespace engine

namespace game {

class EarthRings : public Component {
public:
    static constexpr int32_t SP_RING_NUM = 20;
    static constexpr float SP_RING_SCALE = 1.5f;
    static constexpr float SP_RING_SCALE_UP = 9.0f;
    static constexpr float SP_RING_SCALE_UP_2 = 9.3f;  // faded out
    static constexpr Color SP_RING_COLOR_1{0.5f, 0.8f, 1.0f, 0.3f};
    static constexpr Color SP_RING_COLOR_2{0.16f, 0.35f, 0.833f, 0.3f};

    void Init(const std::shared_ptr<const Atlas>& space);
    void Init(const std::shared_ptr<const Atlas>& space, MaskInteraction interaction);
    Order SetSortingOrder(Order sortingOrder = 0);  // gives the next free one
    void Wave();                                    // the next ones follow by themselves
    void Stop();

    // Before Init().
    int32_t m_ringNum = SP_RING_NUM;
    float m_scaleStart = SP_RING_SCALE;
    Color m_colors[2] = {SP_RING_COLOR_1, SP_RING_COLOR_2};

private:
    std::vector<Ref<SpriteRenderer>> m_sprRings;
    int32_t m_indexRing = 0;  // the next one
};

}  // namespace game
