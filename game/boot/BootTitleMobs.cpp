/*
 * Moves the stars, planets, rocket and player's figure around the title. SetMove() chooses a
 * start, a target and a delay, and OnFrame() turns the time passed into a position until the trip
 * is over. m_flgUpdate is the switch between them: SetMove() raises it, the end of a trip or
 * SetMoveOff() lowers it. The derived mobs fix their own ViewType and add a pulse, except the
 * figure, which spins and begins a new trip whenever one ends.
 */
#include "game/boot/BootTitleMobs.h"

#include "engine/base/Numbers.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/scene/BaseSceneController.h"
#include "game/ui/CommonSprite.h"
#include "game/ui/Kigurumi.h"

namespace game {
namespace {

// A parked mob stays active and is merely out of sight, so this has to lie well beyond half the
// view's width.
constexpr Vec3 POS_OFF{5000, 0};
constexpr float EDGE_MARGIN = 10.0f;
constexpr float SIDE_Y_MIN = 100.0f;  // keeps clear of the television's middle
constexpr float SPIN_TIME = 2.0f;

}  // namespace

// The view type is the index into SP_NAMES, so both must keep the same order. An empty name leaves
// m_sp null, which SetDepth() and the GetMoveAdd...() methods allow for.
void BootTitle::ScreenMobObject::Init(ViewType viewType, MoveType moveType) {
    m_viewType = viewType;
    m_moveType = moveType;
    std::string_view spName = SP_NAMES[static_cast<std::size_t>(viewType)];
    if (spName.empty()) return;
    m_sp = CommonSprite::Create(gameObject(), "Boot", spName);
}

Order BootTitle::ScreenMobObject::SetDepth(Order depth) { return m_sp ? m_sp->SetDepth(depth) : depth; }

// Needs a sprite, so call it only after an Init() that made one. It scales the sprite's object and
// leaves the mob's own transform free for moving.
void BootTitle::ScreenMobObject::StartPulse(float scale, float loopDelay) {
    MyTween* pulse = MyTween::Add(&m_sp->gameObject(), 1.0f, 0.0f, MyTween::Loop::PING_PONG_LOOP);
    pulse->Scale(Scale(scale), &MyTween::EaseSineInOut);
    pulse->SetPingPongDelay(0.1f);
    pulse->SetLoopDelay(loopDelay);
}

// Half the sprite plus the margin, so that a mob starts and ends fully past the edge: 110 for a
// sprite 200 wide.
float BootTitle::ScreenMobObject::GetMoveAddWidth() const {
    return static_cast<float>(m_sp ? m_sp->width() / 2 : 0) + EDGE_MARGIN;
}
float BootTitle::ScreenMobObject::GetMoveAddHeight() const {
    return static_cast<float>(m_sp ? m_sp->height() / 2 : 0) + EDGE_MARGIN;
}

void BootTitle::ScreenMobObject::SetMove(float duration, float delay) {
    m_duration = duration;
    m_delay = delay;
    m_t = 0.0f;
    m_flgUpdate = true;

    float halfHeight = static_cast<float>(BaseSceneController::ViewHeight()) * 0.5f;
    float w = static_cast<float>(BaseSceneController::ViewWidth()) * 0.5f + GetMoveAddWidth();
    float h = halfHeight + GetMoveAddHeight();
    if (m_moveType == MoveType::LEFT_RIGHT) {
        float y = Chance().Float(SIDE_Y_MIN, halfHeight);
        if (Chance().Bool()) y = -y;
        m_posStart = {-w, y};
        m_posTarget = {w, y};
    } else {
        // CENTOR_BOTTOM sends the mob upwards and the other type downwards. The angles stay 20
        // degrees off the horizontal: 90 leads to (0, h), 20 to about (0.94 w, 0.34 h).
        bool up = m_moveType == MoveType::CENTOR_BOTTOM;
        float angle = static_cast<float>(up ? Chance().Int(20, 160) : Chance().Int(200, 340));
        m_posStart = {};
        m_posTarget = {w * CosDegrees(angle), h * SinDegrees(angle)};
    }
    // A trip without duration puts the mob at its target at once.
    transform().SetLocalPosition(duration > 0.0f ? m_posStart : m_posTarget);
}

void BootTitle::ScreenMobObject::SetMoveOff() {
    m_flgUpdate = false;
    transform().SetLocalPosition(POS_OFF);
}

void BootTitle::ScreenMobObject::OnFrame() {
    if (!m_flgUpdate) return;
    float passed = Time::Delta();
    if (m_delay > 0.0f) {
        m_delay -= passed;
        if (m_delay > 0.0f) return;
        // What the frame has left after the delay counts for the trip: with 0.01 to wait and a
        // frame of 0.016, it begins 0.006 in.
        passed = -m_delay;
    }
    m_t += passed;
    // The division happens only while m_t is below m_duration, so a duration of 0 is never divided
    // by. The last frame uses exactly 1 and lands on the target.
    m_flgUpdate = m_t < m_duration;
    float rate = m_flgUpdate ? m_t / m_duration : 1.0f;
    if (m_moveType == MoveType::LEFT_RIGHT) {
        UpdateSideMove(rate);
    } else {
        UpdateCentrorMove(rate);
    }
}

void BootTitle::ScreenMobObject::UpdateCentrorMove(float rate) {
    transform().SetLocalPosition({MyTween::EaseExpoIn(m_posStart.x, m_posTarget.x, rate),
                                  MyTween::EaseExpoIn(m_posStart.y, m_posTarget.y, rate)});
}

void BootTitle::ScreenMobObject::UpdateSideMove(float rate) {
    transform().SetLocalPosition(m_posStart + (m_posTarget - m_posStart) * rate);
}

void BootTitle::ScreebMobStar::Init(ViewType, MoveType moveType) {
    ScreenMobObject::Init(ViewType::STAR, moveType);
    StartPulse(0.4f);
    // Each star starts at a random point of its one-second pulse, so they don't all beat together.
    // The tween looked up here is the one StartPulse() has just added.
    m_sp->gameObject().GetComponent<MyTween>()->time = Chance().Float(0.0f, 1.0f);
}

void BootTitle::ScreenMobPlant1::Init(ViewType, MoveType moveType) {
    ScreenMobObject::Init(ViewType::PLANT_1, moveType);
    StartPulse(1.3f);
}

void BootTitle::ScreenMobPlant2::Init(ViewType, MoveType moveType) {
    ScreenMobObject::Init(ViewType::PLANT_2, moveType);
    StartPulse(1.3f);
}

void BootTitle::ScreenMobRocket::Init(ViewType, MoveType moveType) {
    ScreenMobObject::Init(ViewType::ROCKET, moveType);
    StartPulse(1.1f);
}

void BootTitle::ScreenMobKigurumi::Init(ViewType, MoveType moveType) {
    ScreenMobObject::Init(ViewType::PLAYER, moveType);
    m_kigurumi = Kigurumi::CreateObject(&gameObject());
    // Without a Kigurumi the mob still moves; SetAvatar() and SetSortingOrder() check for it too,
    // the latter handing the order on unchanged.
    if (!m_kigurumi) return;
    m_kigurumi->Init();
    m_kigurumi->transform().SetLocalScale(Scale(KIGURUMI_SCALE));
    MyTween::Add(&m_kigurumi->gameObject(), SPIN_TIME, 0.0f, MyTween::Loop::LOOP)
        ->Rotate({0.0f, 0.0f, -359.0f}, &MyTween::EaseLiner);
}

void BootTitle::ScreenMobKigurumi::SetAvatar(std::shared_ptr<const Texture> texAvatar) {
    if (m_kigurumi) m_kigurumi->SetAvatar(std::move(texAvatar));
}

Order BootTitle::ScreenMobKigurumi::SetSortingOrder(Order sortingOrder) {
    return m_kigurumi ? m_kigurumi->SetBaseSortingOrder(sortingOrder) : sortingOrder;
}

void BootTitle::ScreenMobKigurumi::OnFrame() {
    // Without this check a figure parked by SetMoveOff() would look like one whose trip has just
    // ended, and would set off again at once.
    if (!m_flgUpdate) return;
    ScreenMobObject::OnFrame();
    if (!m_flgUpdate)
        SetMove(Chance().Float(MOVE_TIME_MIN, MOVE_TIME_MAX), Chance().Float(MOVE_DELAY_MIN, MOVE_DELAY_MAX));
}

}  // namespace game
