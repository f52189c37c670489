/*
 * Runs one player's figure as a small state machine. OnFrame() lets the current state set a target
 * through MoveTo(), then UpdateMove() brings the figure there; reaching the end of a release puts
 * it back into its row. A finger leads through DragStart(), UpdateDrag() and Release(), which also
 * send messages where the player may control the figure, and the Receive methods enter the same
 * states from outside. Init() has to run first, as it makes the figure that the rest moves.
 */
#include "game/minigame/framework/viewers/Torimaki.h"

#include <algorithm>

#include "engine/kernel/Phone.h"
#include "engine/kernel/Time.h"
#include "game/core/Constants.h"
#include "game/minigame/framework/viewers/PlayInfoRow.h"
#include "game/minigame/framework/viewers/ViewerParts.h"
#include "game/net/IconDataManager.h"
#include "game/ui/Kigurumi.h"

namespace game {
namespace {

using Torimaki = MiniGamePlayInfoListViewer::Torimaki;
constexpr float ABOVE_SCREEN = 100.0f;
constexpr float LATEST_RELEASE = 1.0f;  // after the longest drag
constexpr float WIGGLE_ANGLE = 10.0f, WIGGLE_TIME = 0.05f;

// From the middle of the screen, in design pixels.
Vec3 OnScreen(Vec2 finger) {
    const Screen& screen = Phone::Current().GetScreen();
    // A finger at three quarters of the screen's width gives (0.75 - 0.5) * 1000 = 250 on a view
    // 1000 wide; the middle gives 0.
    auto across = [](float pixel, int screenSize, int32_t view) {
        return (pixel / static_cast<float>(screenSize) - 0.5f) * static_cast<float>(view);
    };
    return {across(finger.x, screen.width, BaseSceneController::ViewWidth()),
            across(finger.y, screen.height, BaseSceneController::ViewHeight())};
}

}  // namespace

void Torimaki::Init(int32_t userId, PlayerInfo* playerInfo, bool canControll, int32_t torimakiScaleIndex) {
    m_userId = userId;
    m_playerInfo = playerInfo;
    m_canControll = canControll;
    m_torimakiScaleIndex = torimakiScaleIndex;
    m_kigurumi = Kigurumi::CreateObject(&gameObject());
    m_kigurumi->Init();
    Util::SetLayer(&m_kigurumi->gameObject(), gameObject().Parent()->Layer());
    if (MatchingLink* match = MatchingLink::Current()) {
        if (match->GetGameMode() == Constants::GameMode::CHIKIN ||
            match->GetGameMode() == Constants::GameMode::ONLINE)
            m_canControll = false;
        m_kigurumi->SetColor(Constants::GetMatchingSkinColor(match->GetPlayerIndexFromUserId(userId)));
        m_waitsForAvatar = true;
        UpdateAvatar();
    }
    ChangeState(State::INFO);
}

Order Torimaki::SetSortingOrder(Order sortingOrder) { return m_kigurumi->SetBaseSortingOrder(sortingOrder); }

double Torimaki::StateTime() const { return Time::Real() - m_stateSince; }

void Torimaki::ChangeState(State state) {
    m_state = state;
    m_stateSince = Time::Real();
    switch (state) {
        // Coming back to the row works m_canInput out anew. PLAYER leaves it as it is, which is
        // why SetStatePlaying() clears it itself.
        case State::INFO: m_canInput = CanInput(); [[fallthrough]];
        case State::PLAYER:
            // Ends a flight under way, so that it can't pull the figure out of the row it is
            // handed back to.
            m_flgMoveUpdate = false;
            m_playerInfo->SetKigurumiInfo(*m_kigurumi);
            break;
        case State::DRAG: m_sendTime = 0.0f; break;
        case State::RELEASE: m_canInput = false; break;
    }
}

void Torimaki::Show() {
    m_isShow = true;
    ChangeState(State::INFO);
}
void Torimaki::Hide() {
    // Cleared first, since ChangeState(State::INFO) asks CanInput(), which reads it.
    m_isShow = false;
    if (m_state == State::DRAG) {
        Release();
    } else {
        ChangeState(State::INFO);
    }
}
// Can take input away, but can't grant it to a figure that isn't shown, is playing or isn't
// controllable.
void Torimaki::SetHitEnable(bool enabled) { m_canInput = enabled && CanInput(); }

void Torimaki::SetStatePlaying() {
    m_playing = true;
    m_canInput = false;
    ChangeState(State::PLAYER);
    StartWiggle();
}
void Torimaki::StopPlaying() {
    m_playing = false;
    m_wiggle.Stop();
    ClearTween(*m_kigurumi);
}

void Torimaki::OnEnabled() {
    if (m_playing) StartWiggle();
}

void Torimaki::StartWiggle() {
    m_wiggle.Stop();
    if (gameObject().IsActive()) m_wiggle = StartRoutine(Wiggle());
}

// Rocks by 10 degrees from the current tilt for 0.5 s, then rests 0.3 s at KIGURUMI_ROT. Without
// that reset the next round would take a half-way angle as its base, and the lean would drift.
Routine Torimaki::Wiggle() {
    for (;;) {
        ClearTween(*m_kigurumi);
        const float tilt = m_kigurumi->transform().LocalAngles().z;
        MyTween::Add(&m_kigurumi->gameObject(), WIGGLE_TIME, 0.0f, MyTween::Loop::PING_PONG_LOOP)
            ->Rotate(tilt + WIGGLE_ANGLE);
        co_await Seconds(0.5f);
        ClearTween(*m_kigurumi);
        Tilt(*m_kigurumi, KIGURUMI_ROT);
        co_await Seconds(0.3f);
    }
}

void Torimaki::OnFrame() {
    UpdateAvatar();
    switch (m_state) {
        case State::INFO:
            if (m_canInput) WaitForFinger();
            break;
        case State::PLAYER: break;
        case State::DRAG: UpdateDrag(); break;
        case State::RELEASE: UpdateRelease(); break;
    }
    if (m_flgMoveUpdate) UpdateMove();
}

// The face may still be on its way here. Until then a face that loads looks out of the costume.
void Torimaki::UpdateAvatar() {
    // Asks about once a second at most. m_nextAvatarTime starts at 0, so the call in Init() isn't
    // held back.
    if (!m_waitsForAvatar || m_userId == -1 || Time::Real() < m_nextAvatarTime) return;
    IconDataManager& icons = IconDataManager::instance();
    std::shared_ptr<const Texture> face = icons.GetTexture(m_userId);
    if (!face && m_userId < -1)
        if (MatchingLink* match = MatchingLink::Current()) face = match->GetDunnyAvatar(m_userId);
    m_waitsForAvatar = !face;
    m_nextAvatarTime = Time::Real() + INIT_WAIT_AVATAR_TIME;
    m_kigurumi->SetAvatar(face ? face : icons.LoadingIcon());
}

void Torimaki::Detach(Vec3 pos) {
    ClearTween(*m_kigurumi);
    m_kigurumi->gameObject().SetParent(&gameObject(), Keep::LOCAL);
    m_kigurumi->transform().SetLocalScale(
        Scale(KIGURUMI_SCALE * Constants::GAME_SELECT_TORIMAKI_MODE_SCALE[m_torimakiScaleIndex]));
    m_kigurumi->transform().SetLocalPosition(pos);
    Tilt(*m_kigurumi, 0.0f);
    // Target and place agree, so a flight left from an earlier release ends in the next
    // UpdateMove() instead of pulling the figure away.
    m_posMoveTarget = pos;
    m_kigurumi->SetAnimeState(Kigurumi::AnimeState::IDLE_1, false);
}

// Whichever goes down next; others may rest on the glass meanwhile.
void Torimaki::WaitForFinger() {
    for (const engine::Touch& finger : Touches::All()) {
        if (finger.phase != TouchPhase::BEGAN) continue;
        m_finger = finger.id;
        return DragStart(OnScreen(finger.position));
    }
}

void Torimaki::DragStart(Vec3 pos) {
    Detach(pos);
    if (m_canControll) m_onSendJammingStart(m_posMoveTarget);
    ChangeState(State::DRAG);
}

void Torimaki::UpdateDrag() {
    const auto time = static_cast<float>(StateTime());
    // Whoever loses his line while he teases can't tell that he lets go.
    if (time > CAN_DRAGING_TIME + LATEST_RELEASE) return Release();
    // A figure that takes no input here has no finger to follow. ReceiveJammingDrag() moves it,
    // and ReceiveJammingRelease() or the limit of 2 + 1 = 3 s above ends the drag.
    if (!m_canInput) return;
    const auto finger = std::ranges::find(Touches::All(), m_finger, &engine::Touch::id);
    const bool isHeld = finger != Touches::All().end() && finger->phase != TouchPhase::ENDED &&
                        finger->phase != TouchPhase::CANCELLED;
    if (!isHeld || time > CAN_DRAGING_TIME) {
        Release();
        return;
    }
    // More than 2 / 15 = 0.133 s lie between two messages. They carry the place shown now, which
    // may lag behind the finger.
    if (time > m_sendTime + DRAG_SEND_RATE) {
        m_sendTime = time;
        m_onSendJammingDrag(m_kigurumi->transform().LocalPosition());
    }
    MoveTo(OnScreen(finger->position));
}

void Torimaki::Release() {
    // Has to set m_flgMoveUpdate, since UpdateRelease() takes a cleared one as the end of the
    // flight. On a view 1000 high the target's y is 500 + 100 = 600.
    MoveTo({m_posMoveTarget.x, static_cast<float>(BaseSceneController::ViewHeight() / 2) + ABOVE_SCREEN});
    if (m_canControll) m_onSendJammingRelease(m_posMoveTarget);
    ChangeState(State::RELEASE);
    m_kigurumi->SetAnimeState(Kigurumi::AnimeState::WINGS_2, false);
}

void Torimaki::UpdateRelease() {
    if (!m_flgMoveUpdate) {
        ChangeState(State::INFO);
        return;
    }
    // After one second the figure can be caught again in mid-flight, which starts a new drag.
    if (StateTime() > CAN_DRAG_START_TIME) m_canInput = CanInput();
    if (m_canInput) WaitForFinger();
}

void Torimaki::MoveTo(Vec3 pos) {
    m_posMoveTarget = pos;
    m_flgMoveUpdate = true;
}

// Goes at most 50 a frame, times a rate that grows from 0 to 1 by the frame's seconds. At a
// distance of 200 and a rate of 0.5 the step is 25; closer than 50 it is a share of what is left.
void Torimaki::UpdateMove() {
    const Vec3 pos = m_kigurumi->transform().LocalPosition();
    const Vec3 way = m_posMoveTarget - pos;
    const float length = Length(way), step = std::min(length, MAGNITUDE_MAX);
    // Also keeps a length of 0 away from the division below.
    if (step < MAGNITUDE_MIN) {
        m_kigurumi->transform().SetLocalPosition(m_posMoveTarget);
        m_flgMoveUpdate = false;
        m_acceleRate = 0.0f;
        return;
    }
    m_kigurumi->transform().SetLocalPosition(pos + way * (step / length * m_acceleRate));
    m_acceleRate = std::min(m_acceleRate + Time::Delta(), ACCEL_RATE_MAX);
}

// Sends nothing on, unlike DragStart(), so a message doesn't echo between phones.
void Torimaki::ReceiveJammingStart(Vec3 pos) {
    Detach(pos);
    ChangeState(State::DRAG);
}
void Torimaki::ReceiveJammingDrag(Vec3 pos) { MoveTo(pos); }
void Torimaki::ReceiveJammingRelease(Vec3 pos) {
    MoveTo(pos);
    ChangeState(State::RELEASE);
    m_kigurumi->SetAnimeState(Kigurumi::AnimeState::WINGS_2, false);
}

}  // namespace game
