#include "game/minigame/games/CafeAuLait/Customer.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/widget/UIBasicSprite.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"
#include "game/sound/SoundManager.h"

namespace game::cafeaulait {
namespace {

using Parts = Customer::CustomerParts;
using State = Customer::CustomerState;

constexpr Vec3 PIVOT_OFFSET{0, 350}, MIRRORED{0, 180, 0};
constexpr Vec3 ORDER_CAFE_OFFSET{0, -81};
// On his head, in his own coordinates.
constexpr Vec3 PUPILS_AT[] = {{-14, 236}, {48, 236}};
constexpr Vec3 LID_LEFT_AT{-17, 239}, LID_RIGHT_AT{51, 239}, BROWS_AT{17, 254}, TONGUE_AT{17, 146},
    FOAM_AT{17, 172}, SWEAT_AT{112, 300}, SIP_AT{18, 235};
constexpr Vec3 CLERK_AT{0, 22};  // on the trophy
constexpr int32_t CLERK_SIZE = 132;
constexpr float SWITCH_FADE_TIME = 0.1f;
constexpr Order HAND_PANEL_DEPTH = 30;  // in front of the cup

struct PartRow {
    Parts part;
    std::string_view picture;
    Vec3 pos;
    Pivot pivot = Pivot::CENTER;
    bool isMirrored = false;
};
constexpr PartRow PARTS[] = {
    {Parts::FANCY, "bg_fancy", {0, 155}},
    {Parts::NORMAL, "customer_normal_01", {0, 0}},
    {Parts::NORMAL_ARM, "customer_normal_arm_01", {17, -62}},
    {Parts::THUMBSUP_EFFECT, "good_effect_01", {250, 200}},
    {Parts::LFET, "customer_left_01", {113.5f, -64}},
    {Parts::FUMBLEPOCKET, "customer_fumblepocket_01", {-67.5f, -38}},
    {Parts::SUNGLASS, "sunglass_01", {17, 234}},
    {Parts::SUNGLASS_ARM, "customer_sunglass_arm_01", {-129, 63}},
    {Parts::NEURALYZER_2, "customer_neuralyzer_02", {-73.75f, 122.1f}, Pivot::BOTTOM},
    {Parts::NEURALYZER_1, "customer_neuralyzer_01", {-73.75f, 135.4f}, Pivot::BOTTOM},
    {Parts::NEURALYZER_ARM, "customer_neuralyzer_arm_01", {-129, -193.3f}, Pivot::BOTTOM},
    {Parts::SHOCK_FACE, "customer_shock_face_01", {18, 235}},
    {Parts::SHOCK_EFFECT, "customer_shock_effect_01", {85, 292}},
    {Parts::SKETCHBOOK_ARM_R, "sketchbook_arm_right_01", {-156.5f, -71}},
    {Parts::SKETCHBOOK_ARM_L, "sketchbook_arm_left_01", {188, -69.5f}},
    {Parts::SKETCHBOOK, "sketchbook_01", {17, -25}},
    {Parts::SKETCHBOOK_GLASS, "sketchbook_glass_01", {17, -45}},
    {Parts::SKETCHBOOK_HAND_R, "sketchbook_hand_01", {-107, -95}},
    {Parts::SKETCHBOOK_HAND_L, "sketchbook_hand_01", {141, -95}, Pivot::CENTER, true},
    {Parts::COFFEE_HAND_L, "coffee_hand_01", {144, -26}},
    {Parts::COFFEE_ARM_L, "coffee_arm_left_01", {168, -51.5f}},
    {Parts::COFFEE_STRAW, "straw_01", {-32, -90}, Pivot::BOTTOM},
    {Parts::TROPHY_ARM_L1, "trophy_parts_02", {200.5f, -37.5f}},
    {Parts::TROPHY_ARM_R, "trophy_parts_01", {-1, -69.5f}},
    {Parts::TROPHY_ARM_L2, "trophy_parts_03", {248, -130}, Pivot::TOP},
    {Parts::TROPHY_WRIST_L, "trophy_parts_04", {95, -112}},
    {Parts::TROPHY, "trophy_01", {25, -52}},
    {Parts::TROPHY_HAND_L, "trophy_parts_05", {61, -100}},
    {Parts::TROPHY_EFFECT_R, "trophy_effect_01", {-135, -400}},
    {Parts::TROPHY_EFFECT_L, "trophy_effect_01", {185, -400}, Pivot::CENTER, true},
    {Parts::CRY_FACE, "customer_cry_01", {18, 235}},
    {Parts::THUMBSUP, "customer_good_01", {154, -175}, Pivot::BOTTOM_LEFT},
    {Parts::CRY_EFFECT_R1, "cry_effect_01", {-17.5f, 239}},
    {Parts::CRY_EFFECT_L1, "cry_effect_01", {50.5f, 239}},
    {Parts::CRY_EFFECT_R2, "cry_effect_02", {-17.5f, 239}},
    {Parts::CRY_EFFECT_L2, "cry_effect_02", {50.5f, 239}},
    {Parts::CRY_R1, "cry_parts_01", {-16.5f, 229.5f}, Pivot::CENTER, true},
    {Parts::CRY_L1, "cry_parts_01", {52.3f, 229.5f}},
    {Parts::CRY_R2, "cry_parts_02", {-27, 254}, Pivot::TOP_RIGHT},
    {Parts::CRY_L2, "cry_parts_02", {61, 254}, Pivot::TOP_RIGHT, true},
};

constexpr Parts POSE_NORMAL[] = {Parts::NORMAL, Parts::NORMAL_ARM};
constexpr Parts POSE_SKETCHBOOK[] = {
    Parts::NORMAL,           Parts::SKETCHBOOK,        Parts::SKETCHBOOK_GLASS, Parts::SKETCHBOOK_ARM_L,
    Parts::SKETCHBOOK_ARM_R, Parts::SKETCHBOOK_HAND_L, Parts::SKETCHBOOK_HAND_R};
constexpr Parts POSE_DRINK[] = {Parts::NORMAL,           Parts::SKETCHBOOK,        Parts::SKETCHBOOK_GLASS,
                                Parts::SKETCHBOOK_ARM_R, Parts::SKETCHBOOK_HAND_R, Parts::COFFEE_ARM_L,
                                Parts::COFFEE_HAND_L,    Parts::COFFEE_STRAW};
constexpr Parts POSE_COOL1[] = {Parts::NORMAL,        Parts::TROPHY,        Parts::TROPHY_ARM_R,
                                Parts::TROPHY_ARM_L1, Parts::TROPHY_ARM_L2, Parts::TROPHY_WRIST_L,
                                Parts::TROPHY_HAND_L};
constexpr Parts POSE_COOL2[] = {
    Parts::FANCY,        Parts::NORMAL, Parts::THUMBSUP,      Parts::THUMBSUP_EFFECT, Parts::TROPHY_ARM_L1,
    Parts::TROPHY_ARM_R, Parts::TROPHY, Parts::CRY_FACE,      Parts::CRY_R1,          Parts::CRY_L1,
    Parts::CRY_R2,       Parts::CRY_L2, Parts::CRY_EFFECT_R1, Parts::CRY_EFFECT_L1};
constexpr Parts POSE_ZUZUBELL[] = {Parts::NORMAL, Parts::NORMAL_ARM, Parts::SHOCK_FACE, Parts::SHOCK_EFFECT};
constexpr Parts POSE_OVER1[] = {Parts::NORMAL, Parts::LFET, Parts::FUMBLEPOCKET};
constexpr Parts POSE_OVER2[] = {Parts::NORMAL, Parts::LFET, Parts::SUNGLASS, Parts::SUNGLASS_ARM};
constexpr Parts POSE_OVER3[] = {Parts::NORMAL,         Parts::LFET,         Parts::SUNGLASS,
                                Parts::NEURALYZER_ARM, Parts::NEURALYZER_1, Parts::NEURALYZER_2};

std::span<const Parts> PartsOf(State state) {
    switch (state) {
        case State::SKETCHBOOK: return POSE_SKETCHBOOK;
        case State::DRINK: return POSE_DRINK;
        case State::COOL1: return POSE_COOL1;
        case State::COOL2: return POSE_COOL2;
        case State::ZUZUBELL: return POSE_ZUZUBELL;
        case State::OVER1: return POSE_OVER1;
        case State::OVER2: return POSE_OVER2;
        case State::OVER3: return POSE_OVER3;
        default: return POSE_NORMAL;
    }
}

// The trophy goes down while its arm turns from the first angle to the second.
constexpr float TROPHY_ARM_L2_START_ANGLE = 260, TROPHY_ARM_L2_END_ANGLE = 320,
                TROPHY_ARM_L2_BASE_LENGTH = 180;
constexpr float TROPHY_PLACE_TIME = 0.35f;
struct TrophyRow {
    Parts part;
    Vec3 start, end;
};
constexpr TrophyRow TROPHY_WAY[] = {
    {Parts::TROPHY_ARM_L2, {248, -130}, {234, -99}},
    {Parts::TROPHY, {25, -52}, {25, -214}},
    {Parts::TROPHY_WRIST_L, {95, -112}, {95, -270}},
    {Parts::TROPHY_HAND_L, {61, -100}, {61, -273}},
};

constexpr Vec3 THUMBSUP_END_POS{161.8f, -180};
constexpr Vec3 THUMBSUP_ROT_START{0, 0, -359.99f}, THUMBSUP_ROT_END{0, 0, -10};
constexpr int32_t NEURALYZER_HEIGHT_MIN = 316, NEURALYZER_HEIGHT_MAX = 370;

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Building

Customer* Customer::Create(GameObject& parent, Pictures& pictures) {
    auto* self = Util::CreateObject<Customer>(&parent, "Customer");
    self->transform().SetLocalScale(Scale(CUSTOMER_SCALE));
    GameObject* pivot = Util::CreateGameObject(&self->gameObject(), "Pivot");
    pivot->transform().SetLocalPosition(PIVOT_OFFSET);
    self->customerPivotObj = pivot;
    for (const PartRow& row : PARTS) {
        CommonSprite* sprite =
            pictures.Add(*pivot, std::string(EnumName(row.part)), row.picture, row.pos, row.pivot);
        if (row.isMirrored) sprite->transform().SetLocalAngles(MIRRORED);
        self->customerParts[static_cast<size_t>(row.part)] = sprite;
        if (row.part == Parts::NORMAL) self->BuildFace(pictures);
    }
    self->Part(Parts::TROPHY_ARM_L2).SetSpriteType(UIBasicSprite::Type::SLICED);
    auto* hand = Util::CreateObject<UIPanel>(pivot, "COFFEE_HAND_L");
    hand->SetDepth(HAND_PANEL_DEPTH);
    self->Part(Parts::COFFEE_HAND_L).gameObject().SetParent(&hand->gameObject(), Keep::LOCAL);

    GameObject& glass = self->Part(Parts::SKETCHBOOK_GLASS).gameObject();
    self->orderMilk = pictures.Add(glass, "milk", "sketchbook_coffee_01", ORDER_CAFE_OFFSET, Pivot::BOTTOM);
    self->orderCoffee =
        pictures.Add(glass, "coffee", "sketchbook_coffee_01", ORDER_CAFE_OFFSET, Pivot::BOTTOM);
    glass.SetParent(&self->Part(Parts::SKETCHBOOK).gameObject(), Keep::WORLD);
    return self;
}

void Customer::LiftTrophy(Pictures& pictures) {
    for (Parts part : {Parts::TROPHY_ARM_L2, Parts::TROPHY_WRIST_L, Parts::TROPHY, Parts::TROPHY_HAND_L,
                       Parts::TROPHY_EFFECT_R, Parts::TROPHY_EFFECT_L}) {
        pictures.depth = Part(part).SetDepth(pictures.depth);
        if (part != Parts::TROPHY) continue;
        m_clerk = Util::CreateObject<TextureWidget>(&Part(part).gameObject(), "clerk");
        m_clerk->transform().SetLocalPosition(CLERK_AT);
        m_clerk->SetSize(CLERK_SIZE, CLERK_SIZE);
        m_clerk->SetDepth(pictures.depth++);
    }
}

// On the head, below the faces that cover all of it.
void Customer::BuildFace(Pictures& pictures) {
    GameObject& head = Part(Parts::NORMAL).gameObject();
    for (Ref<CommonSprite>& pupil : m_pupils) pupil = pictures.Add(head, "pupil", "customer_pupil_01");
    m_lidLeft = pictures.Add(head, "lidLeft", "customer_lid_01");
    m_lidRight = pictures.Add(head, "lidRight", "customer_lid_02");
    m_brows = pictures.Add(head, "brows", "customer_brows_01");
    m_tongue = pictures.Add(head, "tongue", "customer_tongue_01", TONGUE_AT, Pivot::TOP);
    m_foam = pictures.Add(head, "foam", "customer_foam_01", FOAM_AT);
    m_sweat = pictures.Add(head, "sweat", "sweat_01");
    m_sip = pictures.Add(head, "sip", "customer_sip_01", SIP_AT);
}

// ---------------------------------------------------------------------------------------------------------
// Poses

void Customer::Reset(bool isShown) {
    switchCryEffect.Stop();
    cryAnim.Stop();
    Util::ClearMyTween(&gameObject());
    transform().SetLocalPosition(isShown ? CUSTOMER_SHOW_POS : CUSTOMER_HIDE_POS);
    for (const PartRow& row : PARTS) {
        if (row.part == Parts::COFFEE_STRAW || row.part == Parts::SKETCHBOOK_GLASS) continue;  // they moved
        CommonSprite& part = Part(row.part);
        part.ClearMyTween();
        part.transform().SetLocalPosition(row.pos);
        part.transform().SetLocalAngles(row.isMirrored ? MIRRORED : Vec3());
    }
    Part(Parts::THUMBSUP).transform().SetLocalAngles(THUMBSUP_ROT_START);
    Part(Parts::TROPHY_ARM_L2).transform().SetLocalAngles({0, 0, TROPHY_ARM_L2_START_ANGLE});
    CommonSprite& arm = Part(Parts::NEURALYZER_ARM);
    arm.SetImageSize(arm.width(), NEURALYZER_HEIGHT_MIN);
    Part(Parts::NEURALYZER_2).SetImage("customer_neuralyzer_02");
    FitTrophyArm();
    m_face = m_wanted = STONE;
    Sip(false);
    m_foam->SetAlpha(0.0f);
    ShowFace();
    SetState(isShown ? State::SKETCHBOOK : State::INIT);
}

void Customer::SetState(CustomerState state) {
    for (const PartRow& row : PARTS) {
        Part(row.part).ClearMyTween();
        Part(row.part).SetAlpha(0.0f);
    }
    for (Parts part : PartsOf(state)) Part(part).SetAlpha(1.0f);
}

Routine Customer::SwitchCustomerState(CustomerState state) {
    const std::span<const Parts> pose = PartsOf(state);
    for (const PartRow& row : PARTS) {
        CommonSprite& part = Part(row.part);
        const bool isWanted = std::ranges::count(pose, row.part) != 0;
        if ((part.GetAlpha() > 0.0f) != isWanted)
            part.Fade(isWanted ? 1.0f : 0.0f, SWITCH_FADE_TIME, &MyTween::EaseSineInOut);
    }
    co_await Seconds(SWITCH_FADE_TIME);
}

void Customer::SetOrderConcentration(Color base, Color poured, float target) {
    orderMilk->SetColor(base);
    poured.a = target;
    orderCoffee->SetColor(poured);
}

// ---------------------------------------------------------------------------------------------------------
// His face

void Customer::WatchPour(float progress) {
    const float greed = std::clamp((progress - 0.6f) / 0.4f, 0.0f, 1.0f);
    const float fear = std::clamp((progress - 1.0f) / 0.06f, 0.0f, 1.0f);
    m_wanted = {.gaze = {6, -2 - 2 * greed},
                .brows = 4 * greed + 12 * fear,
                .pupils = 1 + 0.5f * greed - 1.0f * fear,
                .tongue = greed * greed * (1 - fear),
                .lean = greed - 1.6f * fear};
}

void Customer::Sip(bool on) {
    m_sip->SetAlpha(on ? 1.0f : 0.0f);
    if (on) m_foam->SetAlpha(1.0f);
}

void Customer::SetClerk(std::shared_ptr<const Texture> face) { m_clerk->SetTexture(std::move(face)); }

// It follows what is wanted of it; meanwhile he breathes and blinks.
void Customer::ShowFace() {
    constexpr float EASE = 0.2f, LID_WAY = 16, BLINK_EVERY = 2.9f, BLINK = 0.1f;
    const auto follow = [](auto& value, auto wanted) { value = value + (wanted - value) * EASE; };
    follow(m_face.gaze, m_wanted.gaze);
    for (float Face::* part :
         {&Face::lidLeft, &Face::lidRight, &Face::brows, &Face::pupils, &Face::tongue, &Face::lean})
        follow(m_face.*part, m_wanted.*part);

    const bool blinks = std::fmod(m_age, BLINK_EVERY) > BLINK_EVERY - BLINK;
    const auto lid = [blinks](CommonSprite& picture, Vec3 at, float shut) {
        if (blinks) shut = 1.0f;
        picture.SetAlpha(shut > 0.1f ? 1.0f : 0.0f);
        picture.transform().SetLocalPosition(at + Vec3(0, LID_WAY * (1.0f - shut)));
    };
    lid(*m_lidLeft, LID_LEFT_AT, m_face.lidLeft);
    lid(*m_lidRight, LID_RIGHT_AT, m_face.lidRight);
    for (size_t i = 0; i < m_pupils.size(); ++i) {
        m_pupils[i]->transform().SetLocalPosition(PUPILS_AT[i] + Vec3(m_face.gaze));
        m_pupils[i]->transform().SetLocalScale(Scale(m_face.pupils));
    }
    m_brows->transform().SetLocalPosition(BROWS_AT + Vec3(0, m_face.brows));
    m_tongue->SetAlpha(m_face.tongue > 0.05f ? 1.0f : 0.0f);
    m_tongue->transform().SetLocalPosition(TONGUE_AT + Vec3(14 * std::sin(m_age * 9.0f), 0));
    m_tongue->transform().SetLocalScale({1.0f, m_face.tongue, 1.0f});
    const float fear = std::clamp(-m_face.lean, 0.0f, 1.0f);
    m_sweat->SetAlpha(fear > 0.1f ? 1.0f : 0.0f);
    m_sweat->transform().SetLocalPosition(SWEAT_AT - Vec3(0, 50 * std::fmod(m_age, 0.7f)));

    const float breath = 0.005f * std::sin(m_age * 2.4f);
    const float sucks = m_sip->GetAlpha() * 0.02f * std::sin(m_age * 24.0f);
    m_sip->transform().SetLocalScale({1.0f - sucks, 1.0f + sucks, 1.0f});
    customerPivotObj->transform().SetLocalScale({1.0f, 1.0f + breath, 1.0f});
    customerPivotObj->transform().SetLocalPosition(PIVOT_OFFSET + Vec3(24 * m_face.lean, -6 * m_face.lean));
    customerPivotObj->transform().SetLocalAngles({0, 0, -2.5f * m_face.lean});
}

// ---------------------------------------------------------------------------------------------------------
// What he does

void Customer::ThrowSketchbook(float time) {
    CommonSprite& book = Part(Parts::SKETCHBOOK);
    const Vec3 end = book.transform().LocalPosition() + Vec3(-500, 300);
    MyTween::Add(&book.gameObject(), time)
        ->MoveBezier(end, end + Vec3(0, 200), &MyTween::EaseSineOut)
        ->Rotate({0, 0, 110}, &MyTween::EaseSineOut);
}

Routine Customer::ShockFaceAnim(float time) {
    constexpr float STEP = 0.035f, POWER = 15.0f;
    float side = -1.0f;
    for (float passed = 0.0f; passed <= time; passed += STEP, side = -side) {
        const float shift = side * POWER * CosDegrees(passed / time * 90.0f);
        for (const PartRow& row : PARTS)
            if (row.part == Parts::NORMAL || row.part == Parts::NORMAL_ARM)
                Part(row.part).transform().SetLocalPosition(row.pos + Vec3(0, shift));
        co_await Seconds(STEP);
    }
    for (const PartRow& row : PARTS)
        if (row.part == Parts::NORMAL || row.part == Parts::NORMAL_ARM)
            Part(row.part).transform().SetLocalPosition(row.pos);
}

Routine Customer::SetDownTrophy() {
    constexpr float EFFECT_TIME = 0.133f;  // it touches the table for the first time
    MyTween::Add(&Part(Parts::TROPHY_ARM_L2).gameObject(), TROPHY_PLACE_TIME)
        ->Rotate({0, 0, TROPHY_ARM_L2_END_ANGLE}, &MyTween::EaseBounceOut);
    co_await Seconds(EFFECT_TIME);
    for (Parts part : {Parts::TROPHY_EFFECT_R, Parts::TROPHY_EFFECT_L})
        Part(part).Fade(1.0f, 0.0f, 0.3f, &MyTween::EaseSineOut);
}

void Customer::SetTrophyDown() {
    Part(Parts::TROPHY_ARM_L2).transform().SetLocalAngles({0, 0, TROPHY_ARM_L2_END_ANGLE});
    FitTrophyArm();
}

void Customer::OnLateFrame() {
    if (Part(Parts::TROPHY).GetAlpha() > 0.0f) FitTrophyArm();
    m_age += Time::Delta();
    ShowFace();
}

// The forearm is as long as it must be for the hand to stay below the shoulder.
void Customer::FitTrophyArm() {
    CommonSprite& arm = Part(Parts::TROPHY_ARM_L2);
    const float angle = arm.transform().LocalAngles().z;
    const float bend = std::clamp(angle - 360.0f, -170.0f, -10.0f);
    arm.SetImageSize(arm.width(), ToInt(std::abs(TROPHY_ARM_L2_BASE_LENGTH / CosDegrees(bend + 90.0f))));
    const float way =
        (angle - TROPHY_ARM_L2_START_ANGLE) / (TROPHY_ARM_L2_END_ANGLE - TROPHY_ARM_L2_START_ANGLE);
    for (const TrophyRow& row : TROPHY_WAY)
        Part(row.part).transform().SetLocalPosition(row.start + (row.end - row.start) * way);
}

void Customer::StartTears() {
    switchCryEffect = StartRoutine(SwitchCryEffect());
    cryAnim = StartRoutine(CryAnim());
}

Routine Customer::SwitchCryEffect() {
    constexpr Parts EFFECTS[2][2] = {{Parts::CRY_EFFECT_R1, Parts::CRY_EFFECT_L1},
                                     {Parts::CRY_EFFECT_R2, Parts::CRY_EFFECT_L2}};
    for (size_t shown = 0;; shown = 1 - shown) {
        for (Parts part : EFFECTS[shown]) Part(part).SetAlpha(1.0f);
        for (Parts part : EFFECTS[1 - shown]) Part(part).SetAlpha(0.0f);
        co_await Seconds(0.08f);
    }
}

Routine Customer::CryAnim() {
    constexpr std::string_view CRY_2_PART_NAME[] = {"cry_parts_02", "cry_parts_03", "cry_parts_04"};
    for (size_t i = 0;; ++i) {
        for (Parts part : {Parts::CRY_R2, Parts::CRY_L2})
            Part(part).SetImage(CRY_2_PART_NAME[i % std::size(CRY_2_PART_NAME)]);
        co_await Seconds(0.08f);
    }
}

void Customer::ThumbsUp(float time) {
    GameObject& thumb = Part(Parts::THUMBSUP).gameObject();
    if (time <= 0.0f) {
        thumb.transform().SetLocalPosition(THUMBSUP_END_POS);
        thumb.transform().SetLocalAngles(THUMBSUP_ROT_END);
        Part(Parts::THUMBSUP_EFFECT).SetAlpha(0.0f);
        return;
    }
    Part(Parts::THUMBSUP_EFFECT).Fade(1.0f, 0.0f, 0.4f, 0.15f, &MyTween::EaseSineOut);
    MyTween::Add(&thumb, time)
        ->Move(THUMBSUP_END_POS, &MyTween::EaseBackOut)
        ->Rotate(THUMBSUP_ROT_END, &MyTween::EaseBackOut);
}

// The stick comes out of his hand, its lamp blinks.
Routine Customer::NeuralyzerAnim() {
    constexpr float RISE_TIME = 0.45f, BLINK = 0.0625f;
    constexpr float RISE = NEURALYZER_HEIGHT_MAX - NEURALYZER_HEIGHT_MIN;
    const Vec3 lampPos = Part(Parts::NEURALYZER_2).transform().LocalPosition();
    const Vec3 topPos = Part(Parts::NEURALYZER_1).transform().LocalPosition();
    Sound(SeType::CAFE_MACHINE);
    for (float passed = 0.0f; passed < RISE_TIME + Time::Delta(); passed += Time::Delta()) {
        const float risen = MyTween::EaseSineInOut(0.0f, RISE, std::min(passed / RISE_TIME, 1.0f));
        CommonSprite& arm = Part(Parts::NEURALYZER_ARM);
        arm.SetImageSize(arm.width(), NEURALYZER_HEIGHT_MIN + ToInt(risen));
        Part(Parts::NEURALYZER_2).transform().SetLocalPosition(lampPos + Vec3(0, risen));
        Part(Parts::NEURALYZER_1).transform().SetLocalPosition(topPos + Vec3(0, risen));
        co_await NextFrame();
    }
    co_await Seconds(0.3f);
    for (int i = 0; i < 4; ++i) {
        Part(Parts::NEURALYZER_2).SetImage(i % 2 == 0 ? "customer_neuralyzer_03" : "customer_neuralyzer_02");
        co_await Seconds(BLINK);
    }
    Part(Parts::NEURALYZER_2).SetImage("customer_neuralyzer_02");
    co_await Seconds(0.1f);
}

}  // namespace game::cafeaulait
