/*
 * Runs a bomb that slides in from a corner, counts down, flies to its place of explosion and
 * bursts. Init builds the parts and must come first; StartAnimation then starts CountDown, which
 * drives digits and fuse and starts FlickerSpark and FlyToExplosion beside itself. These routines
 * talk through flags: timeoutFlg says that the bomb has arrived and waited, startExpFlg lets the
 * count end, isFinished stops the spark. Explode and PutAway, the two ways out, both end in Reset,
 * which switches the object off.
 */
#include "game/minigame/framework/effects/TimeoutBomb.h"

#include <algorithm>

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/draw/SortingGroup.h"
#include "engine/figure/ObjectTemplate.h"
#include "engine/kernel/Resources.h"
#include "engine/kernel/Time.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"
#include "game/scene/BaseSceneController.h"
#include "game/sound/SoundManager.h"
#include "game/sound/VibrationManager.h"
#include "game/ui/CommonSprite.h"

namespace game {

namespace {

constexpr SeType SE_IN = SeType::ACHIRA_BOMB_1, SE_TICK = SeType::ACHIRA_BOMB_2,
                 SE_BANG = SeType::ACHIRA_BOMB_3;

constexpr std::string_view ATLAS = "MiniGameCommon";
constexpr std::string_view BOOM = "Videz/mg_comm/boom";
constexpr int32_t LONGEST_COUNT = 9;  // there is one digit
constexpr int32_t RED_FROM = 3;
constexpr float DEFAULT_FUSE_SCALE = 20.0f;
constexpr float FUSE_AT = 0.4f;  // of the bomb's height above its middle
constexpr Color RED = Color::Rgb(0xFF4A3D);

// The bomb waits 150 outside one edge and 120 from the other, and slides in by 260, so it comes to
// rest 110 inside.
constexpr float OUTSIDE = 150.0f, FROM_EDGE = 120.0f, SLIDE = 260.0f;
// In counts before the end. The flight takes 0.5 / Speed(), so without expDelay it lands as the
// count runs out.
constexpr float LEAVE_BEFORE = 0.5f;
constexpr Vec3 BOOM_SHIFT{0.0f, 370.0f};  // the explosion hangs below its own place

// How far the container and, the other way, the digit are turned.
constexpr float ANGLES[] = {0.0f, 180.0f, 90.0f, 270.0f};

CommonSprite* AddPart(GameObject& parent, std::string name, std::string_view picture) {
    CommonSprite* part = CommonSprite::Create(parent, ATLAS, picture);
    part->gameObject().SetName(std::move(name));
    part->SetSpriteType(UIBasicSprite::Type::SLICED);
    return part;
}

// Stops a pulse and undoes its stretch; the next one would otherwise start from a size caught
// midway.
void Rest(CommonSprite& part) {
    part.ClearMyTween();
    part.transform().SetLocalScale({1.0f, 1.0f, 1.0f});
}

}  // namespace

TimeoutBomb* TimeoutBomb::CreateObject(GameObject* parent) {
    return Util::CreateObject<TimeoutBomb>(parent, "TimeoutBomb", false);
}

void TimeoutBomb::Init() {
    for (SeType se : {SE_IN, SE_TICK, SE_BANG}) SoundManager::instance().CreateControllSeCommon(se);
    // Before the setters below, since they work on the parts made here.
    Generate();
    countDown = 5;
    SetFuseLength(1.0f);
    SetBombPos(BombPos::BOTTOM_RIGHT);
    bombExpPos = {};
    SetLayer(5);
    SetDepth(0);
}

void TimeoutBomb::Generate() {
    gameObject().AddComponent<SortingGroup>();
    m_container = Util::CreateGameObject(&gameObject(), "BombContainer");
    m_container->AddComponent<UIPanel>()->SetSortingOrder(-1);
    m_bomb = AddPart(*m_container, "Bomb", "bomb");
    m_fuse = AddPart(*m_container, "fuse", "fuse");
    // With its pivot at the bottom the fuse burns down from the top while its foot stays on the
    // bomb.
    m_fuse->SetPivot(Pivot::BOTTOM);
    m_number = AddPart(*m_container, "number", "bomb_09");
    m_spark = AddPart(*m_container, "spark", "spark_01");
    SetDepths(0, m_bomb, m_fuse, m_number, m_spark);
    initFuseHeight = m_fuse->height();

    const auto boom = Resources::Load<ObjectTemplate>(BOOM);
    m_boom = boom ? boom->Instantiate(&gameObject()) : nullptr;
    // If the explosion can't be loaded, an empty object takes its place, so the later calls on
    // m_boom need no check.
    if (!m_boom) m_boom = Util::CreateGameObject(&gameObject(), "boom");
    m_boom->SetActive(false);
}

void TimeoutBomb::SetDepth(Order sortingOrder) {
    GetComponent<SortingGroup>()->SetSortingOrder(sortingOrder);
    m_container->GetComponent<UIPanel>()->SetSortingOrder(sortingOrder);
}
void TimeoutBomb::SetLayer(int32_t layer) { Util::SetLayer(&gameObject(), layer); }
void TimeoutBomb::SetCount(int32_t count) { countDown = std::min(count, LONGEST_COUNT); }

void TimeoutBomb::SetFuseLength(float scaleRate) {
    // The factor becomes a whole number before it multiplies: a rate of 1 makes the fuse 20
    // pictures high, 0.5 makes it 10.
    tmpFuseHeight = initFuseHeight * ToInt(static_cast<double>(scaleRate * DEFAULT_FUSE_SCALE));
    ShowFuse(1.0f);
}

void TimeoutBomb::SetBombDirection(BombDir dir) {
    const float angle = ANGLES[static_cast<size_t>(dir)];
    m_container->transform().SetLocalAngles({0.0f, 0.0f, -angle});
    // Turned against the container by the same angle, so the digit stays upright.
    m_number->transform().SetLocalAngles({0.0f, 0.0f, angle});
    _isVertical = dir == BombDir::RIGHT || dir == BombDir::LEFT;
    // A turn can change the edge from which the bomb comes, so its places are worked out again.
    SetBombPos(tmpBombPos);
}

// Works out the waiting place outside the view and the resting place inside, and puts the bomb at
// the first. In a view of 1000 x 600, BOTTOM_RIGHT has its corner at (500, -300): lying, the bomb
// waits at (650, -180) and rests at (390, -180); when _isVertical is set, it waits at (380, -450)
// and rests at (380, -190).
void TimeoutBomb::SetBombPos(BombPos pos) {
    tmpBombPos = pos;
    const float right = pos == BombPos::BOTTOM_RIGHT || pos == BombPos::TOP_RIGHT ? 1.0f : -1.0f;
    const float top = pos == BombPos::TOP_RIGHT || pos == BombPos::TOP_LEFT ? 1.0f : -1.0f;
    const Vec3 corner{right * static_cast<float>(BaseSceneController::ViewWidth()) * 0.5f,
                      top * static_cast<float>(BaseSceneController::ViewHeight()) * 0.5f};
    if (_isVertical) {
        waitBombPos = corner + Vec3(-right * FROM_EDGE, top * OUTSIDE);
        startBombPos = waitBombPos + Vec3(0.0f, -top * SLIDE);
    } else {
        waitBombPos = corner + Vec3(right * OUTSIDE, -top * FROM_EDGE);
        startBombPos = waitBombPos + Vec3(-right * SLIDE, 0.0f);
    }
    SetBombPos(waitBombPos);
}
void TimeoutBomb::SetBombPos(Vec3 position) { m_container->transform().SetLocalPosition(position); }

void TimeoutBomb::StartAnimation(float delay) {
    gameObject().SetActive(true);
    m_countDown.Stop();
    // Ends what the last round left running; an old FlyToExplosion would otherwise set timeoutFlg
    // in the middle of the new count. Callbacks waiting in ExecDelay run as routines of this
    // object too.
    StopRoutines();
    m_container->SetActive(false);
    m_boom->SetActive(false);
    // isStarted is left alone: if it is still set, the bomb was stopped on its way, and CountDown
    // puts it back to its corner.
    _isFinishing = isFinished = timeoutFlg = isPlayBoom = false;
    m_countDown = StartRoutine(CountDown(std::max(delay, 0.0f)));
}

Routine TimeoutBomb::CountDown(float delay) {
    co_await Seconds(delay);
    // The screen may have another size by now. A bomb that was put elsewhere comes from there.
    if (isStarted || m_container->transform().LocalPosition() == waitBombPos) SetBombPos(tmpBombPos);
    m_bomb->SetColor({});
    m_number->transform().SetLocalPosition(m_bomb->transform().LocalPosition());
    isStarted = true;
    Rest(*m_bomb);

    m_container->SetActive(true);
    Util::ClearMyTween(m_container.get());
    MyTween::Add(m_container.get(), 0.3f / Speed())->Move(startBombPos, &MyTween::EaseCubicOut);
    SoundManager::instance().PlaySeControllCommon(SE_IN);
    StartRoutine(FlickerSpark());

    float count = 0.0f, speed = Speed();
    const float all = static_cast<float>(countDown);
    int32_t number = countDown;
    bool isLeaving = false, isTimeUp = false;
    for (;; co_await NextFrame()) {
        // Counts, not seconds: at a speed of 2 five counts take 2.5 seconds. The speed is read
        // anew each frame, so it may change on the way.
        count += Time::Delta() * speed;
        if (!isLeaving && count >= all - LEAVE_BEFORE) {
            isLeaving = true;
            StartRoutine(FlyToExplosion());
        }
        speed = Speed();
        // When time is up the loop goes on with an empty fuse until startExpFlg is set.
        if (isTimeUp && startExpFlg) break;
        ShowFuse(1.0f - count / all);
        if (isTimeUp) continue;
        // With a count of 5, the 5 comes just after 0, the 4 after 1, and the 0 after 5, in the
        // same frame in which time is up. At most one digit comes a frame, so after a long frame
        // they catch up one by one.
        if (count > all - static_cast<float>(number)) {
            // After a delay others speak first: the first digit comes without its tick.
            if (number >= 0) ShowNumber(number, number == countDown, number != countDown || delay == 0.0f);
            --number;
        }
        isTimeUp = count > all && !_isFinishing;
    }
    if (isFinished || _isFinishing) co_return;
    // The count can end before the bomb has flown and paused, so the bang waits for
    // FlyToExplosion.
    co_await Until([this] { return timeoutFlg; });
    co_await Explode();
}

void TimeoutBomb::ShowFuse(float left) {
    const int32_t height =
        ToInt(static_cast<double>(std::clamp(left, 0.0f, 1.0f) * static_cast<float>(tmpFuseHeight)));
    const Transform& bomb = m_bomb->transform();
    // Follows the bomb's present scale, so the fuse stays on it while it pulses: at a height of
    // 200 its foot is 80 above the middle, and 100 when the bomb is stretched to 1.25.
    const float top = FUSE_AT * static_cast<float>(m_bomb->height()) * bomb.LocalScale().y;
    const Vec3 foot = bomb.LocalPosition() + Vec3(0.0f, top);
    // A burnt-down fuse is hidden and not sized to 0; the spark then sits at its foot.
    m_fuse->gameObject().SetActive(height > 0);
    if (height > 0) m_fuse->SetImageSize(m_fuse->width(), height);
    m_fuse->transform().SetLocalPosition(foot);
    m_spark->transform().SetLocalPosition(foot + Vec3(0.0f, static_cast<float>(height)));
}

// Shows a digit and lets bomb and digit pulse with it, except for the first, which comes while the
// bomb slides in. From 3 down the bomb is red; at 1 and 0 it pulses without end, at 0 a little
// faster, until Rest stops it.
void TimeoutBomb::ShowNumber(int32_t number, bool isFirst, bool withTick) {
    if (withTick) SoundManager::instance().PlaySeControllCommon(SE_TICK);
    m_number->SetImage(Format("bomb_{0:00}", number));
    if (number <= RED_FROM) m_bomb->SetColor(RED, false);
    if (isFirst) return;

    using Loop = MyTween::Loop;
    Rest(*m_number);
    MyTween::Add(&m_number->gameObject(), 0.1f, 0.0f, Loop::PING_PONG_ONCE)
        ->Scale({1.0f, 1.25f, 1.0f}, &MyTween::EaseSineOut);
    Rest(*m_bomb);
    MyTween::Add(&m_bomb->gameObject(), number == 0 ? 0.08f : 0.1f, 0.0f,
                 number < 2 ? Loop::PING_PONG_LOOP : Loop::PING_PONG_ONCE)
        ->Scale(Scale(1.25f), &MyTween::EaseSineOut);
}

Routine TimeoutBomb::FlickerSpark() {
    for (int32_t i = 0; !isFinished; ++i) {
        m_spark->SetImage(i % 2 == 0 ? "spark_01" : "spark_02");
        co_await Seconds(0.025f);
    }
}

Routine TimeoutBomb::FlyToExplosion() {
    if (expDelay > 0.0f) co_await Seconds(expDelay);
    const float time = 0.5f / Speed();
    MyTween::Add(m_container.get(), time)->Move(bombExpPos, &MyTween::EaseQuadInOut);
    co_await Seconds(time);
    // One more count at the place of explosion before the bang is allowed.
    co_await Seconds(1.0f / Speed());
    timeoutFlg = true;
}

Routine TimeoutBomb::Explode() {
    StopSe();
    SoundManager::instance().PlaySeControllCommon(SE_BANG);
    m_boom->transform().SetLocalPosition(bombExpPos + BOOM_SHIFT);
    m_boom->SetActive(true);
    isPlayBoom = true;
    m_container->SetActive(false);
    if (isVibration) VibrationManager::Vibration();
    // Leaves the explosion 1.2 seconds, since Reset switches it off with the whole object.
    co_await Seconds(1.2f);
    Reset();
}

void TimeoutBomb::FinishAnimation() {
    // Without a running count there is no bomb to put away, so only the sounds are stopped.
    if (!m_countDown.IsRunning() || !gameObject().IsActive()) return StopSe();
    m_countDown.Stop();
    StartRoutine(PutAway());
}

// Slides the bomb back to where it waited, without a bang, and clears up when the tween is
// through.
Routine TimeoutBomb::PutAway() {
    _isFinishing = true;
    StopSe();
    m_container->SetActive(true);
    Util::ClearMyTween(m_container.get());
    co_await MyTween::Add(m_container.get(), 0.4f)
        ->Move(waitBombPos, &MyTween::EaseCubicOut)
        ->waitForTweenFinish;
    Reset();
}

void TimeoutBomb::Reset() {
    Util::ClearMyTween(m_container.get());
    // Before ShowFuse, which places the fuse by the bomb's scale.
    Rest(*m_bomb);
    Rest(*m_number);
    m_bomb->SetColor({});
    // Standing exactly at waitBombPos tells the next CountDown that nobody has moved the bomb, so
    // it works out the corner again for the view of that time.
    SetBombPos(waitBombPos);
    ShowFuse(1.0f);
    _isFinishing = isStarted = timeoutFlg = isPlayBoom = forcedExpFlg = false;
    isFinished = true;
    m_container->SetActive(false);
    m_boom->SetActive(false);
    gameObject().SetActive(false);
}

void TimeoutBomb::StopSe() {
    for (SeType se : {SE_IN, SE_TICK, SE_BANG}) SoundManager::instance().StopSeControllCommon(se);
}

void TimeoutBomb::ExecDelay(float delay, Action<> callback) {
    StartRoutine(MiniGameToolbox::_ExecDelay(delay, std::move(callback)));
}

}  // namespace game
