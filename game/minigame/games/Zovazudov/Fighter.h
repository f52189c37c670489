// A duellist: thirteen joints that bend, bow, crouch, whirl and fall. Drawn facing left; the gunman is
// mirrored. His root stands on the ground; while he leaps only what is below `body()` moves.
#pragma once
#include <array>
#include <string>
#include <string_view>

#include "game/core/MyTween.h"
#include "game/minigame/framework/toolbox/Pictures.h"

namespace game::zovazudov {

// With the pivot that the sheet gives the picture on the joint.
CommonSprite* AddByPivot(Pictures& pictures, GameObject& joint, std::string name, std::string_view picture);

class Fighter : public Component {
public:
    enum PARTS_INDEX {
        Foot_L,
        Leg_LB,
        Leg_LU,
        Hip,
        Leg_RU,
        Leg_RB,
        Foot_R,
        Body,
        Head,
        Arm_L,
        Arm_R,
        Hem,
        Shadow,
        PARTS
    };
    using Pose = std::array<float, PARTS>;  // of each joint, degrees
    static const Pose FINISH, HIT_UPPER, HIT_LOWER;

    // `who` is what his pictures' names begin with.
    static Fighter* Create(GameObject& parent, std::string name, std::string_view who, Pictures& pictures);

    void JointReset();
    void Dodge(float height);
    void KeepBalance(float time);  // as he stands since then: arms paddle and a knee knocks, his head rests

    // Each takes him a part of the way, so that he glides when called every frame. 1: at once.
    void GunReady(float ratio, float part = 0.1f);
    void Clouch(float ratio, float part = 0.1f);
    void BendOver(float ratio, float part);
    void Recoil();
    void ChangePose(const Pose& pose, float part = 0.1f);

    void ChangeBrightness(float level);
    // Of the one who has a face of his own.
    void SetFace(std::shared_ptr<const Texture> face);
    void Look(float up);            // with all of it: 1 to his crown, -1 to his chin
    void SetShorn(bool isShorn);    // of his headband's ends
    void SetArmAlpha(float alpha);  // of the arm behind
    void ShadowMove(float time, float ratio);
    void Bow(float wait);

    // Places in what he stands in.
    Vec3 PlaceOf(PARTS_INDEX part) const;
    Vec3 HeadPlace() const { return PlaceOf(m_head->gameObject()); }  // its middle
    Vec3 HandPlace() const;
    float ArmAngle() const;  // -180 to 180; 90 hangs down, 0 points forward
    GameObject& Joint(PARTS_INDEX part) { return *m_joints[part]; }
    GameObject& crown() { return *m_crown; }
    GameObject& hand() { return *m_hands[1]; }
    GameObject& body() { return *m_joints[Foot_L]; }
    GameObject& shadow() { return *m_joints[Shadow]; }

    static constexpr Vec3 SHADOW_POS{0, -19};

private:
    void AddFace(Pictures& pictures);
    void Turn(GameObject& joint, float angle, float part);
    Routine BowAndRise(float wait);
    Vec3 PlaceOf(const GameObject& object) const;

    std::array<Ref<GameObject>, PARTS> m_joints;
    std::array<Ref<GameObject>, 2> m_hands;
    Ref<GameObject> m_crown;
    std::vector<Ref<CommonSprite>> m_sprites;
    Ref<CommonSprite> m_head, m_armBehind, m_handBehind;
    Ref<TextureWidget> m_face;
    Ref<CommonSprite> m_cap;
    Color m_skin;
    float m_height = 0.0f;
};

}  // namespace game::zovazudov
