// The player's own arms: the left one with the altimeter, whose pointer runs
// towards a red skull, the right one at the rip cord. The cat that flies in
// clings to the left one.
#pragma once
#include "game/ui/CommonSprite.h"

namespace game::skydiving {

class Arms : public Component {
public:
    void Build(Vec3 bottomLeft, Vec3 bottomRight, Vec3 top);
    void Reset(bool isLeftShown);
    void ShowLeft(float time);  // the altimeter; 0: at once
    void ShowRight(float time);
    void SetPointerAngle(float part);  // 0 at the start of the fall, 1 at the skull, and on

    void FlyCat(float part);  // 0 to 1 of its way to the arm
    void StickCat();          // it holds on, and shakes the arm
    void Tug();               // at the cord, which doesn't give way yet
    void PullCord();
    void Jerk();  // both, and then they dangle
    void LetCatGo(float time);

protected:
    void OnFrame() override;  // sleeves and fur flutter

private:
    Ref<GameObject> armObjR, m_fist, armObjL, altimeter_pivot, cat, catAnim;
    Ref<CommonSprite> armR, armL, cord03;
    Vec3 m_leftShown, m_leftHidden, m_rightShown, m_rightHidden, m_top;
    int32_t m_steps = 0;
    bool m_isFluttering = false;
};

}  // namespace game::skydiving
