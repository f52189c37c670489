// The tower: seven blocks that lean round their lower left corner, the earth that this throws up, and the
// collapse, in which each block falls by itself.
#pragma once
#include <vector>

#include "game/minigame/framework/effects/SmorkManager.h"
#include "game/minigame/games/NanameTower/Pictures.h"

namespace engine {
class Body;
class BoxShape;
struct Contact;
class UIPanel;
}  // namespace engine

namespace game::nanametower {

class Tower : public Component {
public:
    static constexpr Vec3 TOWER_POS{-135, -410};  // the middle of its foot
    static constexpr Order TOWER_SORTING_ORDER = 5, TOWER_FRONT_SORTING_ORDER = 10, SMOKE_SORTING_ORDER = 12;

    static Tower* Create(GameObject& parent, Pictures& pictures);
    void Reset();  // the blocks' places are the rewinder's

    void Lean(float towerAngle);
    void Collapse(float towerAngle);
    bool HasHitGround() const { return m_hasHit; }

    GameObject& towerObj() const { return *m_towerObj; }      // turns; has the touch area
    GameObject& frontPanel() const { return *m_frontPanel; }  // before the tower, behind the front crowd
    float BaseWidth() const;
    float CenterWidth() const;

    Action<float> onHit;       // a block has hit something so hard that it raises dust
    Action<float> onFirstHit;  // the first of them; the speed in world units a second

private:
    struct Block {
        Ref<GameObject> object;
        Ref<BoxShape> box;
        Ref<Body> rigid;
        int pause = 0;  // frames until it may raise dust again
    };
    void BuildBlocks(GameObject& panel, Pictures& pictures);
    void BuildHumps(Pictures& pictures);
    void BuildSmoke(GameObject& parent);
    void SetHump(int num);
    void OnFrame() override;
    void OnCollision(size_t index, const Contact& contact);
    void Puff(Vec3 pos, Vec3 push);

    Ref<GameObject> m_towerObj, m_frontPanel, humpContainer, smokeContainer;
    Ref<BoxShape> groundCollider1;
    std::vector<Block> m_blocks;  // the base first
    std::vector<Ref<CommonSprite>> hump_block;
    std::vector<float> tmpHumpBlockAngle;
    SmorkManager _smorkM;
    bool m_hasFallen = false, m_hasHit = false;
    float m_fallTime = 0.0f, m_sinceHit = 0.0f;
};

}  // namespace game::nanametower
