/*
 * Builds a jointed figure and poses it by turning joints about z. `Create` nests the joints from
 * the left foot up to the hip, and from there to the body and down the right leg, so turning one
 * carries everything hung on it. The pose methods mostly go through `Turn`, which covers a share
 * of the remaining angle per call, while bows and shadow moves run as tweens. `JointReset` ends
 * both and restores the upright stance.
 */
#include "game/minigame/games/Zovazudov/Fighter.h"

#include <cmath>

#include "engine/asset/Atlas.h"
#include "game/core/Assets.h"
#include "game/core/Util.h"
#include "game/minigame/framework/toolbox/Heads.h"
#include "game/minigame/games/Zovazudov/Aim.h"

namespace game::zovazudov {
namespace {

using Pose = Fighter::Pose;
// Angles stand in the order of `PARTS_INDEX`; those left out, from Body on, are 0.
constexpr Pose CLOUCH{0, CROUCH_SHIN, CROUCH_THIGH, 75, 15, 60, 30};
// Angles add up along the chain: the body hangs from the hip, so it ends at 0 + 5.3 - 40 + 64 =
// 29.3 degrees.
constexpr Pose BEND_OVER{0, 5.3f, -40, 64, -60, 40, -5.3f};

// His own face, under the cap and never before his brow.
constexpr int32_t FACE_WIDTH = 82, FACE_HEIGHT = 100;
constexpr Vec3 FACE{0, 54};
constexpr float LOOK = 5.0f;

// Brings an angle of 0 to 360 into -180 to 180: 350 becomes -10, so easing to 0 goes 10 degrees
// and not 350 the other way round. It takes off one turn at most.
float Signed(float angle) { return angle > 180.0f ? angle - 360.0f : angle; }

struct Bone {
    Fighter::PARTS_INDEX part, parent;
    std::string_view name;
    Vec3 pos;
};
// A parent must stand before its children, because `Create` looks it up among the joints already
// made. PARTS as parent means the root. The left leg is climbed from the foot, with positive
// offsets, and the right one descended from the hip, with negative ones.
constexpr Bone BONES[] = {
    {Fighter::Foot_L, Fighter::PARTS, "Foot_L", {}},
    {Fighter::Leg_LB, Fighter::Foot_L, "Leg_LB", {}},
    {Fighter::Leg_LU, Fighter::Leg_LB, "Leg_LU", {0, SHIN}},
    {Fighter::Hip, Fighter::Leg_LU, "Hip", {0, THIGH}},
    {Fighter::Leg_RU, Fighter::Hip, "Leg_RU", {}},
    {Fighter::Leg_RB, Fighter::Leg_RU, "Leg_RB", {0, -THIGH}},
    {Fighter::Foot_R, Fighter::Leg_RB, "Foot_R", {0, -SHIN}},
    {Fighter::Body, Fighter::Hip, "Body", {}},
    {Fighter::Head, Fighter::Body, "Head", {0, NECK}},
    {Fighter::Arm_L, Fighter::Body, "Arm_L", {0, SHOULDER}},
    {Fighter::Arm_R, Fighter::Body, "Arm_R", {0, SHOULDER}},
    {Fighter::Hem, Fighter::Body, "Hem", {0, 24}},
};

// From the back to the front.
struct Part {
    Fighter::PARTS_INDEX joint;
    std::string_view picture;
    bool isHand = false;
};
// `isHand` hangs the picture on the arm's hand object, which can turn apart from the arm. The
// order of a hand and its arm decides which covers the other.
constexpr Part DRAWN[] = {
    {Fighter::Arm_R, "hand", true}, {Fighter::Arm_R, "arm"},      {Fighter::Foot_R, "foot"},
    {Fighter::Leg_RB, "shin_r"},    {Fighter::Leg_RU, "thigh_r"}, {Fighter::Hem, "hem"},
    {Fighter::Foot_L, "foot"},      {Fighter::Leg_LB, "shin"},    {Fighter::Leg_LU, "thigh"},
    {Fighter::Hip, "hip"},          {Fighter::Body, "body"},      {Fighter::Arm_L, "hand", true},
    {Fighter::Arm_L, "arm"},        {Fighter::Head, "head"},
};

}  // namespace

// The picture is placed by its middle, so it is shifted by the way from pivot to middle: a size of
// 100 x 60 with the pivot at 20, 30 gives 30, 0. A picture that the atlas lacks gets no shift.
CommonSprite* AddByPivot(Pictures& pictures, GameObject& joint, std::string name, std::string_view picture) {
    const AtlasSprite* sprite = Assets::LoadResAtlas(pictures.atlas)->Find(picture);
    return pictures.Add(joint, std::move(name), picture,
                        sprite ? Vec3(sprite->size * 0.5f - sprite->pivot) : Vec3());
}

// Just the arms leave zero here: Arm_L goes to -60 and Arm_R to -100.
constexpr Pose Fighter::FINISH{0, 0, 0, 0, 0, 0, 0, 0, 0, -60, -100};
// The two hits share legs and arms; they differ in Body and Head, which go to -15 and -30 here but
// to 30 and 30 in the lower one.
constexpr Pose Fighter::HIT_UPPER{35, -50, -15, -15, -10, 15, 60, -15, -30, 15, 30};
constexpr Pose Fighter::HIT_LOWER{35, -50, -15, -15, -10, 15, 60, 30, 30, 15, 30};

// The steps build on each other: joints before hands, hands before pictures, and the face after
// the head's picture. `JointReset` comes last because it needs every joint and hand, and it sets
// the first `m_height`.
Fighter* Fighter::Create(GameObject& parent, std::string name, std::string_view who, Pictures& pictures) {
    auto* fighter = Util::CreateObject<Fighter>(&parent, std::move(name));
    GameObject& root = fighter->gameObject();
    const std::string prefix = std::string(who) + "_";
    CommonSprite* shadow = pictures.Add(root, "Shadow", "shadow", SHADOW_POS);
    fighter->m_joints[Shadow] = &shadow->gameObject();
    for (const Bone& bone : BONES) {
        GameObject* joint = Util::CreateGameObject(
            bone.parent == PARTS ? &root : fighter->m_joints[bone.parent].get(), std::string(bone.name));
        joint->transform().SetLocalPosition(bone.pos);
        fighter->m_joints[bone.part] = joint;
    }
    for (PARTS_INDEX arm : {Arm_L, Arm_R}) {
        GameObject* hand = Util::CreateGameObject(fighter->m_joints[arm].get(), "Hand");
        // At angle 0 the arm reaches along negative x, the way he faces.
        hand->transform().SetLocalPosition({-ARM, 0});
        fighter->m_hands[arm - Arm_L] = hand;
    }
    for (const Part& part : DRAWN) {
        GameObject& joint =
            part.isHand ? *fighter->m_hands[part.joint - Arm_L] : *fighter->m_joints[part.joint];
        CommonSprite* sprite = AddByPivot(pictures, joint, "Sprite", prefix + std::string(part.picture));
        if (part.joint == Head) fighter->m_head = sprite;
        // Kept apart from the list so that `SetArmAlpha` can fade the far arm and its hand alone.
        if (part.joint == Arm_R) (part.isHand ? fighter->m_handBehind : fighter->m_armBehind) = sprite;
        fighter->m_sprites.push_back(sprite);
    }
    if (who == "player") fighter->AddFace(pictures);
    fighter->m_crown = Util::CreateGameObject(fighter->m_joints[Head].get(), "Crown");
    fighter->m_crown->transform().SetLocalPosition({0, HEAD});
    fighter->JointReset();
    return fighter;
}

// Before the head, which is drawn last.
void Fighter::AddFace(Pictures& pictures) {
    // The face takes a depth of its own between head and cap. It is no `CommonSprite`, so it stays
    // out of `m_sprites` and `ChangeBrightness` colours it separately.
    m_face = Util::CreateObject<TextureWidget>(m_joints[Head].get(), "Face");
    m_face->SetSize(FACE_WIDTH, FACE_HEIGHT);
    m_face->SetDepth(pictures.depth++);
    m_cap = AddByPivot(pictures, *m_joints[Head], "Cap", "player_cap");
    m_sprites.push_back(m_cap);
    Look(0.0f);
}

// ---------------------------------------------------------------------------------------------------------
// Joints

void Fighter::Turn(GameObject& joint, float angle, float part) {
    const float now = Signed(joint.transform().LocalAngles().z);
    joint.transform().SetLocalAngles({0, 0, now + (angle - now) * part});
}

void Fighter::JointReset() {
    // Stopped before the tweens are cleared, otherwise a waiting bow would wake later and start
    // new ones on the reset joints.
    StopRoutines();
    for (const Ref<GameObject>& joint : m_joints) {
        Util::ClearMyTween(joint.get());
        joint->transform().SetLocalAngles({});
    }
    // The loop above left the arms at 0, pointing forward; 90 lets them hang.
    for (PARTS_INDEX arm : {Arm_L, Arm_R}) m_joints[arm]->transform().SetLocalAngles({0, 0, 90});
    for (const Ref<GameObject>& hand : m_hands) hand->transform().SetLocalAngles({});
    shadow().transform().SetLocalPosition(SHADOW_POS);
    shadow().transform().SetLocalScale({1, 1, 1});
    m_height = CROWN_HEIGHT;
}

// He leans from his knees, and his arms whirl.
void Fighter::Dodge(float height) {
    // Remembered for `KeepBalance`, which builds the same lean again each time.
    m_height = height;
    const float ratio = DodgeRatioOf(height);
    // The ratio is the cosine of the lean and must lie within -1 to 1. At 0.5 the lean is 60
    // degrees: the left thigh turns -60, the right thigh 9 and the right shin 51. These add up to
    // 0, so with the other leg joints at 0 the right foot stays flat.
    const float lean = std::acos(ratio), degrees = lean * 57.29578f;
    Turn(*m_joints[Leg_LU], -degrees, 1.0f);
    Turn(*m_joints[Leg_RU], 0.15f * degrees, 1.0f);
    Turn(*m_joints[Leg_RB], 0.85f * degrees, 1.0f);
    m_joints[Arm_L]->transform().SetLocalAngles({0, 0, 90.0f - 630.0f * (1.0f - ratio)});
    m_joints[Arm_R]->transform().SetLocalAngles({0, 0, 90.0f - 450.0f * (1.0f - ratio)});
    shadow().transform().SetLocalScale({1.0f + 1.5f * std::sin(lean), 1, 1});
    shadow().transform().SetLocalPosition({115.0f * std::sin(lean), SHADOW_POS.y});
}

void Fighter::KeepBalance(float time) {
    // Sets the arms and the right leg afresh, so that the sway below is added to the plain lean
    // and does not pile up from call to call. The hem is not part of the lean and is therefore set
    // outright.
    Dodge(m_height);
    // Grows with the lean: 0 when upright, so nothing sways; at a ratio of 0.5 the left arm swings
    // by up to 12 degrees.
    const float fear = 1.0f - DodgeRatioOf(m_height);
    const auto sway = [&](PARTS_INDEX part, float degrees, float pace) {
        Transform& joint = m_joints[part]->transform();
        joint.SetLocalAngles(joint.LocalAngles() + Vec3(0, 0, fear * degrees * std::sin(time * pace)));
    };
    sway(Arm_L, 24, 7);
    sway(Arm_R, -20, 6);
    sway(Leg_RU, 3, 40);
    sway(Leg_RB, -4, 40);
    m_joints[Hem]->transform().SetLocalAngles({0, 0, fear * 7.0f * std::sin(time * 5.0f)});
}

// The hands turn against the arms by the same angle, so once both arrive the hands are level with
// the body whatever the ratio.
void Fighter::GunReady(float ratio, float part) {
    for (PARTS_INDEX arm : {Arm_L, Arm_R}) {
        Turn(*m_joints[arm], STANCE_ANGLE * ratio, part);
        Turn(*m_hands[arm - Arm_L], -STANCE_ANGLE * ratio, part);
    }
}

// Leaves the arms alone, so it can run in the same frame as `GunReady` without pulling against it.
void Fighter::Clouch(float ratio, float part) {
    for (int i = 0; i < PARTS; ++i)
        if (i != Arm_L && i != Arm_R) Turn(*m_joints[i], CLOUCH[i] * ratio, part);
}

void Fighter::BendOver(float ratio, float part) {
    for (int i = 0; i < PARTS; ++i)
        if (i != Arm_L && i != Arm_R) Turn(*m_joints[i], BEND_OVER[i] * ratio, part);
}

// Each call goes a quarter of the way to -40: from 0 to -10, then -17.5. Body, arm and hand are
// nested, so their turns add up on the hand.
void Fighter::Recoil() {
    for (GameObject* joint : {m_joints[Body].get(), m_joints[Arm_L].get(), m_joints[Arm_R].get(),
                              m_hands[0].get(), m_hands[1].get()})
        Turn(*joint, -40.0f, 0.25f);
}

void Fighter::ChangePose(const Pose& pose, float part) {
    for (int i = 0; i < PARTS; ++i) Turn(*m_joints[i], pose[i], part);
    // Told by address, so a copy of `FINISH` would not count. With the finish the shadow also
    // glides home, undoing the shift and stretch of a dodge.
    if (&pose != &FINISH) return;
    const Vec3 place = shadow().transform().LocalPosition();
    shadow().transform().SetLocalPosition(Lerp(place, SHADOW_POS, part));
    shadow().transform().SetLocalScale(Lerp(shadow().transform().LocalScale(), {1, 1, 1}, part));
}

// ---------------------------------------------------------------------------------------------------------
// Looks

void Fighter::ChangeBrightness(float level) {
    // The list holds the head too, so its skin tint must be put on after this loop.
    for (const Ref<CommonSprite>& sprite : m_sprites) sprite->SetColor({level, level, level});
    if (!m_face) return;
    m_face->SetColor({level, level, level});
    m_head->SetColor({level * m_skin.r, level * m_skin.g, level * m_skin.b});
}

void Fighter::SetFace(std::shared_ptr<const Texture> face) {
    // Read before the pointer is moved away on the next line. `face` must not be null.
    m_skin = SkinOf(*face);
    m_face->SetTexture(std::move(face));
    ChangeBrightness(1.0f);
}

void Fighter::Look(float up) { m_face->transform().SetLocalPosition(FACE + Vec3(0, LOOK * up)); }

void Fighter::SetShorn(bool isShorn) { m_cap->SetImage(isShorn ? "player_cap_shorn" : "player_cap"); }

void Fighter::SetArmAlpha(float alpha) {
    m_armBehind->SetAlpha(alpha);
    m_handBehind->SetAlpha(alpha);
}

// Targets are relative to where the shadow is now, so repeated calls add up. A ratio of 2 moves it
// 100 to the right and widens it by 1.
void Fighter::ShadowMove(float time, float ratio) {
    Transform& place = shadow().transform();
    MyTween::Add(&shadow(), time)
        ->Move(place.LocalPosition() + Vec3(50.0f * ratio, 0))
        ->Scale(place.LocalScale() + Vec3(0.5f * ratio, 0));
}

void Fighter::Bow(float wait) { StartRoutine(BowAndRise(wait)); }

Routine Fighter::BowAndRise(float wait) {
    constexpr float TIME = 0.5f;
    constexpr Vec3 FORWARD{-75, 0};
    MyTween::Add(m_joints[Body].get(), TIME)->Rotate({0, 0, 90}, &MyTween::EaseBackIn);
    MyTween::Add(&shadow(), TIME)
        ->Scale({2, 1, 1}, &MyTween::EaseBackIn)
        ->Move(SHADOW_POS + FORWARD, &MyTween::EaseBackIn);
    // The wait includes the way down, so he stays bent for `wait` seconds before rising. The
    // shadow returns to its fixed place, not to where it was before the bow.
    co_await Seconds(TIME + wait);
    MyTween::Add(m_joints[Body].get(), TIME)->Rotate({}, &MyTween::EaseBackOut);
    MyTween::Add(&shadow(), TIME)
        ->Scale({1, 1, 1}, &MyTween::EaseBackOut)
        ->Move(SHADOW_POS, &MyTween::EaseBackOut);
}

// ---------------------------------------------------------------------------------------------------------
// Places

Vec3 Fighter::PlaceOf(const GameObject& object) const {
    // Goes through world space, so the turns of the joints and any mirroring of the fighter are
    // already in the result, and places of two fighters with the same parent can be compared.
    return gameObject().Parent()->transform().ToLocal(object.transform().Position());
}

Vec3 Fighter::PlaceOf(PARTS_INDEX part) const { return PlaceOf(*m_joints[part]); }
Vec3 Fighter::HandPlace() const { return PlaceOf(*m_hands[1]); }
float Fighter::ArmAngle() const { return Signed(m_joints[Arm_R]->transform().LocalAngles().z); }

}  // namespace game::zovazudov
