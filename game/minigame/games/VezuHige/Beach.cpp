/*
 * Builds a beach with a barrel on two ropes, a bear inside it, a sword and two chests, and puts
 * them into the poses a turn passes through. Build has to run first, then SetTurn, which keeps the
 * Thrust that the later places are worked out from. SetRaised and SetFallen set a whole pose at
 * once; the routines and tweens move things between poses. SetFear leaves a fear behind that
 * OnFrame reads in each frame, and while it is above 0 Sweat shakes the bear, lifts his hat and
 * throws drops.
 */
#include "game/minigame/games/VezuHige/Beach.h"

#include <algorithm>

#include "engine/base/Numbers.h"
#include "engine/draw/SortingGroup.h"
#include "engine/figure/Animator.h"
#include "engine/figure/ObjectTemplate.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/core/ViewArea.h"
#include "game/minigame/framework/effects/FlyMoonSmoke.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"
#include "game/minigame/framework/toolbox/TakeFree.h"

namespace game::vezuhige {
namespace {

using ScrPos = MiniGameToolbox::ScrPos;

constexpr Vec2 PANEL_GAME_SIZE{1500, 1950};
// These make a sandwich: the bear (10) sits behind the barrel's front (33), the sword's handle
// (34) passes before that front, and the front panel (35) lies over them.
constexpr Order ZADED_FRONT_ORDER = 35, HANDLE_ORDER = 34, BARREL_FRONT_ORDER = 33, ZADED_ORDER = 10;
constexpr float BARREL_SCALE = 0.85f, SWORD_SCALE = 1.05f, TREASURE_SCALE = 1.1f;
constexpr int32_t ROPE_PIECES = 35;
constexpr Vec3 MIRRORED{0, 180, 0};

// From these fears on his hat lifts off, and dances on what he sweats.
constexpr float HAT_LIFTS = 0.73f, HAT_DANCES = 0.91f;
constexpr float HAT_SCALE = 0.57f;  // of the bear
constexpr float HAT_BRIM = 62.0f;   // above its joint
constexpr Vec3 MAP_POS{215, -470};

// A part of the palm tree hangs from the one before it; `step` counts from that one's place and its own foot.
struct TreePart {
    std::string_view picture;
    Pivot pivot;
    Vec3 step;
};
constexpr TreePart TREE[] = {
    {"km_palmtree_parts_03", Pivot::BOTTOM, {215.5f, -187.5f + 7}},
    {"km_palmtree_parts_04", Pivot::BOTTOM, {-2.5f, 0.5f}},
    {"km_palmtree_parts_05", Pivot::BOTTOM, {32, 0.5f}},
    {"km_palmtree_parts_06", Pivot::BOTTOM_RIGHT, {66, 0.5f}},
    {"km_palmtree_parts_07", Pivot::BOTTOM_RIGHT, {0, 0.5f}},
};
// One place more than there are stars, so each shuffle leaves a different gap.
constexpr Vec3 KIRARI_POS_T[] = {{-180, 70}, {-50, 140}, {-30, 0}, {60, 35}, {-90, 60}, {90, 90}};
constexpr size_t KIRARI_NUM = 5;
// Indexed by ZadedState, so the order has to be that of the enum.
constexpr std::string_view ZADED_STATE_TRIGGER_NAME[] = {"default", "talk", "zodado", "surprized"};

Vec2 SizeOf(const CommonSprite& sprite) {
    return {static_cast<float>(sprite.width()), static_cast<float>(sprite.height())};
}
UIPanel* Panel(GameObject& parent, std::string name, Order depth, Order sortingOrder = 0) {
    auto* panel = Util::CreateObject<UIPanel>(&parent, std::move(name));
    panel->SetDepth(depth);
    // 0 stands for no sorting order of its own.
    if (sortingOrder != 0) panel->SetOrder(sortingOrder);
    return panel;
}
// Never narrower than the game's panel, so a narrow view still gets strips of 1500.
float Width() { return std::max(PANEL_GAME_SIZE.x, static_cast<float>(ViewArea::ViewWidth())); }
void PlaceAt(CommonSprite& sprite, Vec3 pos) { sprite.transform().SetLocalPosition(pos); }

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Building

void Beach::Build(UIPanel& main, const ObjectTemplate* bear) {
    // One depth counter goes by reference through the building steps, so each picture gets its own
    // depth in order of creation. The panels have to exist before the steps that hang pictures on
    // them.
    Pictures pictures{ATLAS};
    main.SetSoftClip({}, {ViewArea::COVER_SIZE, PANEL_GAME_SIZE.y});
    UIPanel* bg = Panel(main.gameObject(), "PanelBG", 2);
    panelObj = Panel(main.gameObject(), "PanelObj", 3);
    panelZadedFront = Panel(panelObj->gameObject(), "PanelZadedFront", ZADED_FRONT_ORDER, ZADED_FRONT_ORDER);

    BuildBackground(bg->gameObject(), pictures);
    BuildBarrel(bear, pictures);
    BuildSword(pictures);
    BuildTreasure(pictures);

    m_lostHat = CommonSprite::Create(panelZadedFront->gameObject(), "Host", "pirate_hat");
    m_lostHat->SetDepth(pictures.depth++);
    m_lostHat->transform().SetLocalScale(Scale(HAT_SCALE));
    m_map = pictures.Add(panelZadedFront->gameObject(), "map", "map");

    m_arrow = Util::CreateGameObject(&panelZadedFront->gameObject(), "Arrow");
    CommonSprite* arrow = pictures.Add(*m_arrow, "arrow", "km_arrow_01", {}, Pivot::LEFT);
    pictures.Mirror(*arrow, "arrowL", {0.5f, 0});
    m_arrow->SetActive(false);
}

void Beach::BuildBackground(GameObject& bg, Pictures& pictures) {
    const float top = PANEL_GAME_SIZE.y * 0.5f;
    const auto strip = [&](std::string name, std::string_view picture, float height, float y, Pivot pivot) {
        CommonSprite* sprite = pictures.Add(bg, std::move(name), picture, {0, y}, pivot);
        sprite->SetImageSize({Width(), height});
        m_strips.push_back(sprite);
    };
    constexpr float SKY = 741, SEA = 390;
    // The strips overlap so that no gap shows. The panel's top is 975, so the sea begins at 975 -
    // 0.86 * 741 = about 338 and covers the lowest 14% of the sky; the sand begins 0.95 * 390 =
    // 370.5 further down, under the sea's lower edge.
    const float seaY = top - 0.86f * SKY;
    strip("sky", "km_sky_01", SKY, top, Pivot::TOP);
    strip("sand", "km_sandy_beach_01", 253.5f, seaY - 0.95f * SEA, Pivot::TOP);
    strip("sea", "km_sea_01", SEA, seaY, Pivot::TOP);

    GameObject* tree = Util::CreateGameObject(&bg, "Palmtree");
    BuildPalmtree(*tree, pictures);
    // BuildPalmtree worked on a copy of the counter, so the depths of its 5 + 2 pictures are
    // skipped here by hand. A part added there outside TREE needs this 2 raised too.
    pictures.depth += static_cast<Order>(std::size(TREE)) + 2;
    tree->transform().SetLocalPosition({140, 560});
    tree->transform().SetLocalScale(Scale(1.2f));
    // The clone brings the first tree's place and scale along, so both are set anew.
    GameObject* other = tree->Clone(&bg);
    other->transform().SetLocalPosition({-170, 480});
    other->transform().SetLocalScale(Scale(1.1f));
    other->transform().SetLocalAngles(MIRRORED);
    strip("floor", "km_floorboard_01", 702, -top, Pivot::BOTTOM);

    GameObject& obj = panelObj->gameObject();
    CommonSprite* box = pictures.Add(obj, "woodBox", "km_box_01", {380, -240});
    // Stacked on the first box with an overlap of 8: a box 200 high puts this one at -240 + 192 =
    // -48.
    box->gameObject().Clone(&obj)->transform().SetLocalPosition(
        {380, -240.0f + static_cast<float>(box->height() - 8)});
    box->gameObject().Clone(&obj)->transform().SetLocalPosition({-520, -240});
}

void Beach::BuildPalmtree(GameObject& tree, Pictures pictures) {
    pictures.Add(tree, "palmtree01", "km_palmtree_parts_01", {}, Pivot::RIGHT);
    pictures.Add(tree, "palmtree02", "km_palmtree_parts_02", {-2, -187.5f}, Pivot::BOTTOM_LEFT);
    Vec3 pos;
    int number = 3;
    for (const TreePart& part : TREE) {
        CommonSprite* sprite =
            pictures.Add(tree, "palmtree0" + std::to_string(number++), part.picture, {}, part.pivot);
        // `pos` is the foot of the part before, and the part's height is taken off because
        // pictures stand on their foot. With a step of 0.5 upwards, a part 100 high has its foot
        // 99.5 below the last one, so its top overlaps that part by 0.5.
        pos += part.step - Vec3(0, static_cast<float>(sprite->height()));
        PlaceAt(*sprite, pos);
    }
}

void Beach::BuildBarrel(const ObjectTemplate* bear, Pictures& pictures) {
    GameObject& obj = panelObj->gameObject();
    barrelContainer = Util::CreateGameObject(&obj, "BarrelContainer");
    barrelContainer->SetSiblingIndex(0);
    // Both ropes get a copy of the same counter and so share one range of depths, which is skipped
    // once below.
    m_ropeR = BuildRope("R", pictures);
    m_ropeL = BuildRope("L", pictures);
    pictures.depth += ROPE_PIECES;

    m_shadow = Util::CreateGameObject(&obj, "Shadow");
    m_shadows[0] = pictures.Add(*m_shadow, "shadowR", "km_shadow_01", {}, Pivot::LEFT);
    m_shadows[1] = pictures.Mirror(*m_shadows[0], "shadowL", {0.5f, 0});

    GameObject* rear = Util::CreateGameObject(barrelContainer.get(), "Barrel_Rear");
    m_rear[0] = pictures.Add(*rear, "barrelRear1", "km_barrel_02", {}, Pivot::BOTTOM_LEFT);
    m_rear[1] = pictures.Mirror(*m_rear[0], "barrelRear2", {2.5f, 0});
    // The size of one half, not of the whole barrel. The halves meet at the container's middle,
    // and Thrust reckons with this size.
    m_barrelInitSize = SizeOf(*m_rear[0]) * BARREL_SCALE;

    UIPanel* front = Panel(*barrelContainer, "Panel_Barrel_Front", panelObj->Depth() + 1, BARREL_FRONT_ORDER);
    // Only the front halves hang on this widget, so FadeBarrel can open a view into the barrel
    // without fading the bear or the rear.
    m_barrelFade = Util::CreateObject<Widget>(&front->gameObject(), "Barrel_Fade");
    m_barrelFade->transform().SetLocalPosition({0, -21});
    m_front[0] =
        pictures.Add(m_barrelFade->gameObject(), "barrelFront1", "km_barrel_01", {}, Pivot::BOTTOM_LEFT);
    m_front[1] = pictures.Mirror(*m_front[0], "barrelFront2", {2.5f, 0});
    m_barrelCoverInitSize = SizeOf(*m_front[0]) * BARREL_SCALE;

    // Without a template an empty object takes his place. It has neither hat nor animator, which
    // is why both are tested before use further down.
    zaded = bear ? bear->Instantiate(barrelContainer.get())
                 : Util::CreateGameObject(barrelContainer.get(), "Zaded");
    zaded->SetName("Zaded");
    m_hat = zaded->FindBelow("hat");
    zaded->transform().SetLocalScale(Scale(1.0f));
    m_zadedAnimator = zaded->GetComponent<Animator>();
    if (auto* group = zaded->GetComponent<SortingGroup>()) group->SetSortingOrder(ZADED_ORDER);
}

GameObject* Beach::BuildRope(std::string side, Pictures pictures) {
    GameObject* rope = Util::CreateGameObject(barrelContainer.get(), "Rope_" + side);
    GameObject* pivot = Util::CreateGameObject(rope, "pivot_" + side);
    float height = 0.0f;
    for (int32_t i = 0; i < ROPE_PIECES; ++i) {
        CommonSprite* piece =
            pictures.Add(*pivot, "rope" + side + std::to_string(i + 1), "km_rope_01", {}, Pivot::BOTTOM);
        height = static_cast<float>(piece->height());
        // Pieces overlap by half a unit to hide the seams. If they are 40 high they stand at 0,
        // 39.5, 79 and so on.
        PlaceAt(*piece, {0, static_cast<float>(i) * (height - 0.5f)});
    }
    // Lowered by one piece, so the rope turns about the top of its first piece and a short end
    // stays behind the joint.
    pivot->transform().SetLocalPosition({0, -height});
    return rope;
}

void Beach::BuildSword(Pictures& pictures) {
    GameObject* container = Util::CreateGameObject(&panelZadedFront->gameObject(), "SmokeContainer");
    smoke = pictures.Add(*container, "smoke", "smog01");
    smoke->gameObject().SetActive(false);

    sword = pictures.Add(panelObj->gameObject(), "sword", "km_sword_01");
    sword->gameObject().SetSiblingIndex(1);
    sword->gameObject().AddComponent<HitBox>();
    m_swordInitSize = SizeOf(*sword) * SWORD_SCALE;
    // The blade stays in panelObj, where the barrel's front covers it; the handle needs a panel of
    // its own to be drawn before that front.
    UIPanel* handle = Panel(sword->gameObject(), "Handle", HANDLE_ORDER, HANDLE_ORDER);
    m_handle = &handle->gameObject();
    m_grip = pictures.Add(*m_handle, "sword_handle", "km_sword_02", {}, Pivot::BOTTOM);

    kirari = Util::CreateGameObject(&panelZadedFront->gameObject(), "Kirari");
    kirariPicture = pictures.Add(*kirari, "effect_kirari", "km_sword_light_01");
}

void Beach::BuildTreasure(Pictures& pictures) {
    GameObject& obj = panelObj->gameObject();
    CommonSprite* chest = pictures.Add(obj, "treasureR", "km_treasure_01");
    GameObject& chestObj = chest->gameObject();
    chestObj.transform().SetLocalScale(Scale(TREASURE_SCALE));
    pictures.Add(chestObj, "treasure_light", "km_treasure_02",
                 {-0.5f * static_cast<float>(chest->width()), 43.5f}, Pivot::LEFT);
    GameObject* stars = Util::CreateGameObject(&chestObj, "Kirari");
    for (size_t i = 0; i < KIRARI_NUM; ++i) {
        CommonSprite* star = pictures.Add(*stars, "treasure_kirari" + std::to_string(i + 1), "km_star_01");
        star->SetImageSize(SizeOf(*star) * 0.7f);
    }
    // Cloned only when light and stars are in, so the left chest has them too. The animation is
    // started afterwards for each chest, which gives each its own shuffle of the stars.
    GameObject* other = chestObj.Clone(&obj);
    other->SetName("treasureL");
    other->transform().SetLocalAngles(MIRRORED);
    treasure = {chest, other->GetComponent<CommonSprite>()};
    for (const Ref<CommonSprite>& one : treasure) TreasureAnimation(one->gameObject());
    ShowTreasure(false);
}

void Beach::TreasureAnimation(GameObject& chest) {
    using Loop = MyTween::Loop;
    GameObject* light = chest.Find("treasure_light");
    MyTween::Add(light, 0.8f, 0.0f, Loop::PING_PONG_LOOP)->FadeUIWidget(1.0f, 0.2f, &MyTween::EaseSineOut);
    std::vector<Vec3> places(std::begin(KIRARI_POS_T), std::end(KIRARI_POS_T));
    Chance().Shuffle(places);
    GameObject* stars = chest.Find("Kirari");
    for (size_t i = 0; i < KIRARI_NUM; ++i) {
        GameObject* star = stars->Child(static_cast<int>(i));
        star->transform().SetLocalPosition(places[i] + Vec3(0, static_cast<float>(Chance().Int(-10, 10))));
        constexpr float LOOP = 0.26f;
        // Half of LOOP out and half back. The starts are spread over one loop: with five stars the
        // fourth waits 3 / 5 * 0.26 = 0.156 seconds, so they don't twinkle together.
        MyTween::Add(star, LOOP * 0.5f, static_cast<float>(i) / KIRARI_NUM * LOOP, Loop::PING_PONG_LOOP)
            ->Scale(Scale(Chance().Float(0.18f, 0.22f)), &MyTween::EaseSineOut);
    }
}

// ---------------------------------------------------------------------------------------------------------
// A turn

void Beach::SetTurn(const Thrust& thrust) {
    // Has to come first: SetFear, BarrelRaised and the other poses read the kept copy, not the
    // argument.
    m_thrust = thrust;
    // The front is stretched in the same ratio as the rear. If the rear grows from 500 to 600, a
    // front of 400 becomes 480; its width stays as built.
    const float cover = m_barrelCoverInitSize.y * thrust.barrel.y / m_barrelInitSize.y;
    for (const Ref<CommonSprite>& half : m_rear) half->SetImageSize(thrust.barrel);
    for (const Ref<CommonSprite>& half : m_front) half->SetImageSize({m_barrelCoverInitSize.x, cover});
    sword->SetImageSize(thrust.sword);
    // Reads the width the sword has just been given, so it must follow the line above.
    m_grip->SetImageSize(sword->width(), m_grip->height());
    // The sword's origin is its middle, so half its length down is the lower end: -300 for a sword
    // of 600.
    PlaceAt(*m_grip, {0, thrust.sword.y * -0.5f});
    HitBox* box = sword->gameObject().GetComponent<HitBox>();
    // 80 wider than the blade and moved 50 towards the handle, so the sword is easier to take hold
    // of.
    box->SetSize({thrust.sword.x + 80, thrust.sword.y, 0});
    box->SetCenter({0, -50});

    // Tweens left from the last turn have to go before anything is placed, or they would carry the
    // things off again in the next frame.
    for (GameObject* one : {barrelContainer.get(), &sword->gameObject(), zaded.get(), kirari.get(),
                            &kirariPicture->gameObject(), m_ropeR.get(), m_ropeL.get()})
        Util::ClearMyTween(one);
    m_barrelFade->SetAlpha(1.0f);
    Util::ClearMyTween(&m_barrelFade->gameObject());
    barrelContainer->transform().SetLocalPosition(BARREL_BASE_POS);
    m_shadow->transform().SetLocalPosition(BARREL_BASE_POS);
    zaded->SetActive(true);
    zaded->transform().SetLocalPosition({0, thrust.BearY()});
    zaded->transform().SetLocalScale(Scale(1.0f));
    PlaceAt(*sword, SWORD_INIT_POS);
    sword->transform().SetLocalAngles(SWORD_INIT_ANGLE);
    // Scaled to nothing, so the glint stays unseen until it is given a size.
    kirari->transform().SetLocalScale({});
    // Where the ropes are tied, counted from the middle of the barrel's foot. A half of 200 by 400
    // gives (140, 320), and -140 on the left.
    const Vec3 rope(0.7f * thrust.barrel.x, 0.8f * thrust.barrel.y);
    m_ropeR->transform().SetLocalPosition(rope);
    m_ropeL->transform().SetLocalPosition({-rope.x, rope.y});
    SetRopes(ROPE_INIT_ANGLE);
    SetZaded(ZadedState::DEF);
    // Fear 0 also puts the bear back in the middle and his hat on its joint.
    SetFear(0.0f);
    HideLeftovers();
    ShowTreasure(false);
    ShowArrow(false);
}

void Beach::SetRaised() {
    // Sets only what raising changes. Sizes, the bear and the tweens are left alone, so SetTurn
    // has to come before.
    barrelContainer->transform().SetLocalPosition(BarrelRaised());
    sword->transform().SetLocalAngles(SWORD_UPRIGHT);
    SetSword(Thrust::START_Y);
    SetRopes(ROPE_RAISED_ANGLE);
}

// The barrel's foot comes to rest 154 above the lower end of the fallen sword. For a sword of 600
// that is -260 - 300 + 154 = -406.
Vec3 Beach::BarrelFallen() const { return {0, SWORD_FALLEN_Y - m_thrust.sword.y * 0.5f + 154.0f}; }

void Beach::SetFallen() {
    SetSword(SWORD_FALLEN_Y);
    barrelContainer->transform().SetLocalPosition(BarrelFallen());
    SetRopes(ROPE_FALLEN);
    zaded->SetActive(false);
    m_lostHat->gameObject().SetActive(true);
    // The brim rests on the sword's point: for a sword of 600, -260 + 300 - 62 = -22. Place and
    // angle are those DropHat ends with when the sword lies at SWORD_FALLEN_Y, so setting the pose
    // at once looks like having watched it.
    PlaceAt(*m_lostHat, {0, SWORD_FALLEN_Y + m_thrust.sword.y * 0.5f - HAT_BRIM});
    m_lostHat->transform().SetLocalAngles({0, 0, -12});
}

void Beach::SetRopes(Ropes angles) {
    m_ropeR->transform().SetLocalAngles({0, 0, angles.right});
    m_ropeL->transform().SetLocalAngles({0, 0, angles.left});
}

void Beach::TurnRopes(Ropes angles, float time, MyTween::Easing easing) {
    MyTween::Add(m_ropeR.get(), time)->Rotate({0, 0, angles.right}, easing);
    MyTween::Add(m_ropeL.get(), time)->Rotate({0, 0, angles.left}, easing);
}

MyTween* Beach::FadeBarrel(float alpha) {
    // The tween is handed back so that the caller can wait for it.
    return MyTween::Add(&m_barrelFade->gameObject(), 0.2f)->FadeUIWidget(alpha);
}

// The shadow is dark and large below a barrel that is near.
void Beach::OnFrame() {
    const float height = barrelContainer->transform().LocalPosition().y - BARREL_BASE_POS.y;
    // 1 on the ground, 0 at the hanging height, up to 1.3 below the ground's place. If the barrel
    // hangs at 200, the way is 580 long; halfway up, 290 above the base, the ratio is 0.5, which
    // gives scale 0.875 and alpha 0.8.
    const float ratio = std::clamp(1.0f - height / (m_thrust.hanging - BARREL_BASE_POS.y), 0.0f, 1.3f);
    m_shadow->transform().SetLocalScale(Scale(0.7f + 0.35f * ratio));
    for (const Ref<CommonSprite>& half : m_shadows) half->SetAlpha(0.65f + 0.3f * ratio);
    if (m_fear > 0.0f) Sweat();
    for (const Ref<CommonSprite>& strip : m_strips)  // the window may have another shape
        if (strip->width() != ToInt(Width())) strip->SetImageSize(ToInt(Width()), strip->height());
}

// ---------------------------------------------------------------------------------------------------------
// The bear

void Beach::SetZaded(ZadedState state) {
    // Asking again for the present state doesn't reach the animator.
    if (state == m_zadedState) return;
    m_zadedState = state;
    if (m_zadedAnimator) m_zadedAnimator->SetBool(ZADED_STATE_TRIGGER_NAME[static_cast<size_t>(state)]);
}

void Beach::SetFear(float progress) {
    const float near = std::clamp(progress, 0.0f, 1.0f);
    // The cube keeps him calm for long and frightens him late: progress 0.5 gives a fear of only
    // 0.125, 0.9 gives 0.729. HAT_LIFTS and HAT_DANCES are measured on this cubed value, so the
    // hat begins to lift at a progress of about 0.9 and to dance at about 0.97.
    m_fear = near * near * near;
    if (m_zadedAnimator) m_zadedAnimator->SetSpeed(1.0f + m_fear);
    // At 0 OnFrame stops calling Sweat, so the bear and his hat would stay wherever the last
    // tremble left them. They are put back here.
    if (m_fear > 0.0f) return;
    zaded->transform().SetLocalPosition({0, m_thrust.BearY()});
    SetHat(0.0f, 0.0f);
}

// The nearer the point, the faster he trembles and the thicker the drops fly.
void Beach::Sweat() {
    m_time += Time::Delta();
    // Up to 5 to either side at full fear, a little over eleven times a second. The place is
    // worked out anew from BearY, so the trembling doesn't add up.
    zaded->transform().SetLocalPosition({m_fear * 5.0f * SinDegrees(m_time * 4000.0f), m_thrust.BearY()});
    const bool dances = m_fear > HAT_DANCES;
    // Rises from 0 to 1 between the two limits: a fear of 0.82 gives 0.5, so the hat is 25 up and
    // swings by 4.5 degrees. Beyond 0.91 it jumps another 50 higher and bobs by 22, between 78 and
    // 122.
    const float lifted = std::clamp((m_fear - HAT_LIFTS) / (HAT_DANCES - HAT_LIFTS), 0.0f, 1.0f);
    SetHat(lifted * 50.0f + (dances ? 50.0f + 22.0f * SinDegrees(m_time * 1300.0f) : 0.0f),
           lifted * 9.0f * SinDegrees(m_time * 900.0f));
    m_nextDrop -= Time::Delta();
    if (m_nextDrop > 0.0f) return;
    // The pause shrinks from 0.45 to 0.06 seconds; at a fear of 0.5 it is 0.255. The timer is set
    // anew rather than added to, so a long frame still throws only one drop.
    m_nextDrop = Lerp(0.45f, 0.06f, m_fear);
    GameObject& front = panelZadedFront->gameObject();
    GameObject& drop = TakeFree(m_drops, [&] {
        CommonSprite* sprite = CommonSprite::Create(front, ATLAS, "km_sweat_01");
        return &sprite->gameObject();
    });
    const float side = Chance().Bool() ? 1.0f : -1.0f;
    // The drop hangs on the front panel and the bear on the barrel, so his place has to be brought
    // over into the drop's coordinates before the offset to one side of his head is added.
    const Vec3 head = MiniGameToolbox::CalInverseTransformPoint(drop, *zaded) + Vec3(side * 70, 60);
    // Usually the drops fly outwards. Once the hat dances they shoot up and inwards beneath it:
    // from 70 on the right to somewhere between -20 and 40, and 60 to 110 higher.
    const Vec3 target = head + (dances ? Vec3(side * -Chance().Float(30, 90), Chance().Float(60, 110))
                                       : Vec3(side * Chance().Float(60, 150), Chance().Float(-60, 30)));
    drop.SetActive(true);
    // A drop that has flown before ended transparent and switched off, so alpha, place, angle and
    // size are all given again.
    drop.GetComponent<CommonSprite>()->SetAlpha(1.0f);
    drop.transform().SetLocalPosition(head);
    drop.transform().SetLocalAngles({0, 0, side * -50.0f});
    drop.transform().SetLocalScale(Scale(Lerp(0.6f, 1.2f, m_fear)));
    // The curve's control point lies 90 above the middle of the way, which bends the flight into
    // an arc.
    const Vec3 over = (head + target) * 0.5f + Vec3(0, 90);
    MyTween* flight = MyTween::Add(&drop, 0.5f);
    flight->MoveBezier(target, over)->FadeUIWidget(1.0f, 0.0f, &MyTween::EaseCubicIn);
    flight->OnFinish = Bind(this, [one = Ref(&drop)] { one->SetActive(false); });
}

void Beach::SetHat(float up, float angle) {
    if (!m_hat) return;
    m_hat->transform().SetLocalPosition({0, up});
    m_hat->transform().SetLocalAngles({0, 0, angle});
}

void Beach::HideLeftovers() {
    for (const Ref<CommonSprite>& one : {m_lostHat, m_map}) {
        // A hat or map still moving would otherwise go on after it is hidden and be out of place
        // when next shown.
        Util::ClearMyTween(&one->gameObject());
        one->gameObject().SetActive(false);
    }
    if (m_hat) m_hat->SetActive(true);
}

Routine Beach::DropHat() {
    constexpr float TIME = 0.85f;
    // Worked out once at the start, so the sword has to keep still while the hat comes down. The
    // worn hat is swapped for the lost one right after.
    const Vec3 point = sword->transform().LocalPosition() + Vec3(0, m_thrust.sword.y * 0.5f - HAT_BRIM);
    if (m_hat) m_hat->SetActive(false);
    m_lostHat->gameObject().SetActive(true);
    for (float time = 0.0f; time < TIME; time += Time::Delta()) {
        // The hat falls ever faster while its swaying dies away. Halfway through, the sway is
        // sin(270) * 0.5 = -0.5, so it is 75 to the left, 520 * 0.75 = 390 above the point and
        // tilted by 14 - 6 = 8 degrees.
        const float part = time / TIME, sway = SinDegrees(part * 540.0f) * (1.0f - part);
        PlaceAt(*m_lostHat, point + Vec3(150 * sway, 520 * (1.0f - part * part)));
        m_lostHat->transform().SetLocalAngles({0, 0, -28 * sway - 12 * part});
        co_await NextFrame();
    }
    // The last frame of the loop falls short of the full time, so the end place is set exactly.
    PlaceAt(*m_lostHat, point);
}

Routine Beach::DropMap() {
    GameObject* map = &m_map->gameObject();
    map->SetActive(true);
    PlaceAt(*m_map, BarrelRaised() + Vec3(60, 20));
    // Folded to 12% of its width, the map flies out of the raised barrel like a roll and opens
    // only after it has landed.
    map->transform().SetLocalScale({0.12f, 1, 1});
    map->transform().SetLocalAngles({0, 0, 0});
    co_await MyTween::Add(map, 0.4f)
        ->MoveBezier(MAP_POS, {230, 160}, &MyTween::EaseQuadIn)
        ->waitForTweenFinish;
    Sound(SeType::CHOCO_DASU);
    co_await MyTween::Add(map, 0.3f)->Scale(Scale(1.0f), &MyTween::EaseBackOut)->waitForTweenFinish;
}

// ---------------------------------------------------------------------------------------------------------
// Chests and arrow

Vec3 Beach::treasureHidePosR() const {
    // Beyond the right edge of the screen, whatever the chest's size: drawn at scale 1.1 it
    // reaches 0.55 of its width to the left of its middle, and it stands 0.65 outside. A chest of
    // 400 by 300 is 260 to the right of the corner and 700 - 195 = 505 above it.
    return MiniGameToolbox::screenPos(ScrPos::BottomRight) + Vec3(0, 700) +
           Vec3(static_cast<float>(treasure[0]->width()), -static_cast<float>(treasure[0]->height())) * 0.65f;
}

void Beach::ShowTreasure(bool show) {
    const Vec3 hidden = treasureHidePosR();
    // `show` picks the row and the chest the column; the left chest hides at the mirrored place.
    // Chests are put there at once, so a caller who wants them to slide in has to move them
    // himself.
    const Vec3 places[2][2] = {{hidden, {-hidden.x, hidden.y}}, {TREASURE_POS_R, TREASURE_POS_L}};
    for (size_t i = 0; i < treasure.size(); ++i) {
        GameObject& chest = treasure[i]->gameObject();
        Util::ClearMyTween(&chest);
        PlaceAt(*treasure[i], places[show][i]);
        chest.transform().SetLocalScale(Scale(TREASURE_SCALE));
        chest.SetActive(show);
    }
}

void Beach::ShowArrow(bool show) {
    // Cleared first, so showing the arrow twice doesn't leave two loops pulling at it.
    Util::ClearMyTween(m_arrow.get());
    m_arrow->SetActive(show);
    if (!show) return;
    const Vec3 pos(5, Thrust::START_Y - 60);
    // Set before the tween is made, so each showing starts from the same place; the arrow then
    // glides 80 upwards and starts over.
    m_arrow->transform().SetLocalPosition(pos);
    MyTween::Add(m_arrow.get(), 0.65f, 0.0f, MyTween::Loop::LOOP)
        ->Move(pos + Vec3(0, 80), &MyTween::EaseSineOut);
}

}  // namespace game::vezuhige
