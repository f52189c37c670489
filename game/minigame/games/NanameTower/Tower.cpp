/*
 * Builds the tower as a stack of held physics blocks under one object, tilts that object while the
 * player leans it, and on collapse lets the blocks go and turns their contacts into dust and
 * callbacks. Create builds everything but does not place it; Reset does that, and also takes the
 * physics back after a fall. Lean sizes the mound of earth to the angle. After Collapse, OnFrame
 * runs the timers and OnCollision picks the contacts that count, the first of which sets m_hasHit
 * and stretches the mound.
 */
#include "game/minigame/games/NanameTower/Tower.h"

#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/kernel/Phone.h"
#include "engine/physics/Body.h"
#include "engine/physics/BoxShape.h"
#include "engine/physics/FallingBody.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"
#include "game/minigame/framework/effects/Effect_Smork.h"
#include "game/minigame/framework/toolbox/CommonCollisionY.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/games/NanameTower/Scenery.h"

namespace game::nanametower {
namespace {

constexpr int CENTER_NUM = 5;
// The feet of the centre blocks come to lie at 104, 248, 392, 536 and 680, and that of the top at
// 838.
constexpr float FIRST_OFFSET = 104.0f, CENTER_OFFSET = 144.0f, TOP_OFFSET = 158.0f;  // of the blocks' feet
constexpr Vec3 TOWER_COLLIDER_OFFSET{230, 680}, TOWER_COLLIDER_SIZE{400, 900, 0};
// The lower edge is 188 - 600 = -412, two units under the foot of the tower at -410.
constexpr Vec2 CLIP_CENTER{300, 188},
    CLIP_SIZE{2000, 1200};  // the lower edge hides what sinks into the earth

constexpr int HUMP_NUM = 40, FALLEN_HUMP_NUM = 35;
constexpr float HUMP_WIDTH_OFFSET = 16.0f;  // overlap

// The upper edge is at -450 + 30 = -420, a little under the clip edge, so fallen blocks lie
// slightly sunk in the meadow.
constexpr Vec3 GROUND_COLLIDER_SIZE{3200, 60}, GROUND_COLLIDER_CENTER{0, -450};
// That is -450, 30 units below the upper edge of the ground's collider; a block gets there only by
// pressing through it.
constexpr float GROUND_BORDER = Tower::TOWER_POS.y - 40.0f;  // whose foot sinks below it lies still

constexpr float WEAKEST_SPEED = 0.01f;      // that raises dust
constexpr float RELEASE_TIME = 0.4f;        // one sees them fly before the dust rises
constexpr float STOP_SMOKE_TIME = 1.5f;     // after the first impact
constexpr int SMORK_GENERATE_INTERVAL = 5;  // frames
constexpr float RUIN_RED = 0.45f;           // the ruins stand out from the red meadow
constexpr Color SMOKE_COLOR = Color::Rgb(0xFF7460);
constexpr Vec3 RISING[] = {{0, 50}, {-200, 100}, {-400, -100}, {-600, -200}};
constexpr Vec3 SINKING[] = {{0, -250}, {-250, -300}, {200, -100}};
constexpr Vec3 EVERYWHERE[] = {{128, -540}, {652, -360}, {812, -615},  {600, -760},
                               {410, -660}, {425, -450}, {-160, -540}, {300, -370}};

Random& Dice() { return Phone::Current().GameRandom(); }
Vec3 Direction(float degrees) { return {CosDegrees(degrees), SinDegrees(degrees)}; }

// A tower that leans little falls flat to the right, one that leans far is thrown up.
Vec3 PushOf(float towerAngle) {
    const Vec3 steep = Direction(55.0f + 10.0f * Dice().Float()) * (18.0f + 5.0f * Dice().Float());
    const Vec3 flat = Direction(14.0f + 10.0f * Dice().Float()) * (10.0f + 5.0f * Dice().Float());
    // 28 degrees gives the flat push alone, 60 the steep one alone, and 44 half of each.
    return Lerp(flat, steep, (towerAngle - 28.0f) / 32.0f);
}

}  // namespace

Tower* Tower::Create(GameObject& parent, Pictures& pictures) {
    auto* tower = Util::CreateObject<Tower>(&parent, "TowerField");
    UIPanel* panel = AddPanel(tower->gameObject(), "Tower", TOWER_SORTING_ORDER);
    panel->SetSoftClip(CLIP_CENTER, CLIP_SIZE);
    tower->BuildBlocks(panel->gameObject(), pictures);
    // Must be set before BuildHumps, which hangs the mound in this panel. The panel has no clip,
    // so the earth may reach below the edge at which the tower is cut off.
    tower->m_frontPanel =
        &AddPanel(tower->gameObject(), "TowerFront", TOWER_FRONT_SORTING_ORDER)->gameObject();
    tower->BuildHumps(pictures);
    tower->BuildSmoke(AddPanel(tower->gameObject(), "ChibiFront", SMOKE_SORTING_ORDER)->gameObject());
    return tower;
}

// Stacks the blocks from the base up, all with their pivot at the foot. Colliders stay off and
// bodies held until Collapse, so that until then the blocks simply follow their parent as it
// turns.
void Tower::BuildBlocks(GameObject& panel, Pictures& pictures) {
    m_towerObj = Util::CreateGameObject(&panel, "Tower");
    HitBox* touch = m_towerObj->AddComponent<HitBox>();
    touch->SetCenter(TOWER_COLLIDER_OFFSET);
    touch->SetSize(TOWER_COLLIDER_SIZE);

    Vec3 pos;
    const auto add = [&](std::string name, std::string_view picture) {
        CommonSprite* sprite =
            pictures.Redden(pictures.Add(*m_towerObj, std::move(name), picture, {}, Pivot::BOTTOM), RUIN_RED);
        // Half the base's width to the right, once, for the whole stack: the parent's origin,
        // round which Lean turns, thereby becomes the lower left corner of the base.
        if (m_blocks.empty()) pos.x = static_cast<float>(sprite->width()) * 0.5f;
        GameObject& object = sprite->gameObject();
        object.transform().SetLocalPosition(pos);
        BoxShape* box = object.AddComponent<BoxShape>();
        box->size = {static_cast<float>(sprite->width()), static_cast<float>(sprite->height())};
        box->center = {0, box->size.y * 0.5f};
        box->SetEnabled(false);
        Body* rigid = object.AddComponent<Body>();
        rigid->mass = 6.0f;
        rigid->drag = 1.0f;
        rigid->spinDrag = 0.02f;
        rigid->SetHeld(true);
        auto* touches = object.AddComponent<CommonCollisionY>();
        // The callbacks keep the index and not the address of the Block, because m_blocks still
        // grows and may move its elements.
        const size_t index = m_blocks.size();
        touches->CollisionEnterProcess =
            Bind(this, [this, index](const Contact& contact) { OnCollision(index, contact); });
        // A contact that began before RELEASE_TIME was turned down by OnCollision and does not
        // begin again. Until the first hit, lasting contacts are therefore offered too; otherwise
        // a block that lay down early could leave m_hasHit unset.
        touches->CollisionStayProcess = Bind(this, [this, index](const Contact& contact) {
            if (!m_hasHit) OnCollision(index, contact);  // who lay there before it counted
        });
        m_blocks.push_back({&object, box, rigid});
    };
    add("bottom", "tower_01");
    for (int i = 0; i < CENTER_NUM; ++i) {
        pos.y += i == 0 ? FIRST_OFFSET : CENTER_OFFSET;
        add("center" + std::to_string(i + 1), "tower_02");
    }
    pos.y += TOP_OFFSET;
    add("top", "tower_03");

    GameObject* ground = Util::CreateGameObject(&panel, "GroundCollider");
    groundCollider1 = ground->AddComponent<BoxShape>();
    groundCollider1->size = GROUND_COLLIDER_SIZE;
    groundCollider1->center = GROUND_COLLIDER_CENTER;
    groundCollider1->SetEnabled(false);
}

void Tower::BuildHumps(Pictures& pictures) {
    humpContainer = Util::CreateGameObject(m_frontPanel.get(), "Humps");
    // A fixed seed, so the mound has the same shape in each game.
    Random dice(5);
    for (int i = 0; i < HUMP_NUM; ++i) {
        CommonSprite* hump = pictures.Redden(pictures.Add(
            *humpContainer, "hump_block" + std::to_string(i + 1), "hump_block", {}, Pivot::BOTTOM));
        // Earth below the clod, twice as wide so that neighbours overlap, and set one unit up into
        // it so that no gap shows.
        pictures.Redden(pictures.Solid(hump->gameObject(), "solid", Scenery::GROUND_COLOR, hump->width() * 2,
                                       48, {0, 1}, Pivot::TOP));
        hump_block.push_back(hump);
        tmpHumpBlockAngle.push_back(i == 0 ? -12.0f : dice.Float(-8.0f, 8.0f));
    }
}

// Makes one puff as the pattern for the manager and switches it off. The negative gravity lets the
// smoke rise slowly, and the high drag soon uses up its first push.
void Tower::BuildSmoke(GameObject& parent) {
    smokeContainer = Util::CreateGameObject(&parent, "Smokes");
    Pictures pictures;
    CommonSprite* puff = pictures.Add(*smokeContainer, "smoke", "smog_01");
    puff->SetColor(SMOKE_COLOR);
    FallingBody* drift = puff->gameObject().AddComponent<FallingBody>();
    drift->drag = 3.0f;
    drift->spinDrag = 0.1f;
    drift->gravityScale = -0.025f;
    puff->gameObject().SetActive(false);
    _smorkM = SmorkManager(*puff->gameObject().AddComponent<Effect_Smork>());
}

// Both widths are read from the boxes, which have the size of the sprites, so the blocks must have
// been built.
float Tower::BaseWidth() const { return m_blocks.front().box->size.x; }
float Tower::CenterWidth() const { return m_blocks[1].box->size.x; }

void Tower::Reset() {
    m_hasFallen = m_hasHit = false;
    m_fallTime = m_sinceHit = 0.0f;
    _smorkM.active = false;
    groundCollider1->SetEnabled(false);
    for (Block& block : m_blocks) {
        block.box->SetEnabled(false);
        block.rigid->SetHeld(true);
        block.pause = 0;
    }
    // TOWER_POS is the middle of the foot but the object's origin is its left corner, hence the
    // half width. The mound starts at the same x.
    m_towerObj->transform().SetLocalPosition(TOWER_POS - Vec3(BaseWidth() * 0.5f, 0));
    humpContainer->transform().SetLocalPosition({m_towerObj->transform().LocalPosition().x, 0});
    // Also lays the mound again, which a fall has stretched to FALLEN_HUMP_NUM.
    Lean(0.0f);
}

// ---------------------------------------------------------------------------------------------------------
// Leaning

void Tower::Lean(float towerAngle) {
    m_towerObj->transform().SetLocalAngles({0, 0, -towerAngle});
    const float hump = static_cast<float>(hump_block.front()->width()) - HUMP_WIDTH_OFFSET;
    // A tilted base cuts a wider strip from the ground: at 60 degrees the cosine is 0.5 and the
    // strip twice the base. One hump more than fits keeps the end covered.
    const float covered = BaseWidth() / CosDegrees(towerAngle);  // of the ground
    SetHump(ToInt(std::ceil(covered / hump)) + 1);
}

// Shows the first num humps and lays all of them anew, since the raised clod at the end moves with
// num and the former last one must go back to its own angle. The number is held between 1 and
// HUMP_NUM.
void Tower::SetHump(int num) {
    const float width = static_cast<float>(hump_block.front()->width()) - HUMP_WIDTH_OFFSET;
    num = std::clamp(num, 1, HUMP_NUM);
    for (int i = 0; i < HUMP_NUM; ++i) {
        GameObject& hump = hump_block[static_cast<size_t>(i)]->gameObject();
        hump.SetActive(i < num);
        Vec3 pos{static_cast<float>(i) * width, TOWER_POS.y - 8.0f};
        float angle = tmpHumpBlockAngle[static_cast<size_t>(i)];
        if (i == 0) pos += Vec3(2, 15);
        if (i == num - 1) pos += Vec3(-12, 18), angle = 8.0f;  // the mound ends in a clod that is turned up
        hump.transform().SetLocalPosition(pos);
        hump.transform().SetLocalAngles({0, 0, angle});
    }
}

// ---------------------------------------------------------------------------------------------------------
// Falling

void Tower::Collapse(float towerAngle) {
    m_hasFallen = true;
    groundCollider1->SetEnabled(true);
    _smorkM.active = true;
    for (Block& block : m_blocks) {
        block.box->SetEnabled(true);
        block.rigid->SetHeld(false);
        block.rigid->Push(PushOf(towerAngle));
    }
}

void Tower::OnFrame() {
    if (m_hasFallen) {
        m_fallTime += Time::Delta();
        if (m_hasHit) m_sinceHit += Time::Delta();
        // The border is given in the panel's space. The tower's own space is turned by the lean
        // and would give a wrong height.
        const Transform& panel = m_towerObj->Parent()->transform();
        for (Block& block : m_blocks) {
            // Runs on below zero, which does no harm, as OnCollision only asks whether it is above
            // zero.
            --block.pause;
            if (panel.ToLocal(block.object->transform().Position()).y < GROUND_BORDER)
                block.rigid->SetHeld(true);
        }
    }
    _smorkM.Exec();
}

// Contacts pass only after RELEASE_TIME, above WEAKEST_SPEED, with at least one point, not within
// a block's pause, and until STOP_SMOKE_TIME after the first hit. One that passes raises seven
// puffs; the first adds eight across the meadow. What is turned down here does not reach onHit
// either.
void Tower::OnCollision(size_t index, const Contact& contact) {
    Block& block = m_blocks[index];
    if (!m_hasFallen || m_fallTime < RELEASE_TIME || contact.speed <= WEAKEST_SPEED) return;
    if (block.pause > 0 || m_sinceHit >= STOP_SMOKE_TIME || contact.points.empty()) return;
    block.pause = SMORK_GENERATE_INTERVAL;
    const Vec3 place = smokeContainer->transform().ToLocal(contact.points.front());
    const Vec3 up{Dice().Float(-0.3f, 0.3f), 0.25f}, down{Dice().Float(-0.3f, 0.3f), -0.25f};
    for (Vec3 offset : RISING) Puff(place + offset, up);
    for (Vec3 offset : SINKING) Puff(place + offset, down);
    // For the first contact both callbacks run, this one first, while HasHitGround() is still
    // false; in onFirstHit it is true.
    onHit(contact.speed);
    if (m_hasHit) return;
    m_hasHit = true;
    for (Vec3 pos : EVERYWHERE) Puff(pos, down);
    SetHump(FALLEN_HUMP_NUM);
    onFirstHit(contact.speed);
}

void Tower::Puff(Vec3 pos, Vec3 push) {
    _smorkM.Generate({.startPos = {pos.x, pos.y},
                      .startAccel = push,
                      .parent = smokeContainer,
                      .startScale = 8.0f,
                      .scaleupRate = 0.055f,
                      .alphaRate = 0.015f});
}

}  // namespace game::nanametower
