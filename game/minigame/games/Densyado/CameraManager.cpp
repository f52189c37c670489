/*
 * Moves, shakes and narrows the view of one camera. The routines only write _pos and
 * _offset_Shake, and LookClosely only sets a rate; nothing of it reaches the transform or the lens
 * until Exec puts it together, so Exec has to run every frame. Init comes first, since Reset and
 * Exec use what it stores.
 */
#include "game/minigame/games/Densyado/CameraManager.h"

#include <algorithm>

#include "engine/base/Numbers.h"
#include "engine/kernel/Time.h"
#include "game/core/Chance.h"
#include "game/core/MyTween.h"

namespace game::densyado {
namespace {

constexpr float CLOSE = 14.5f, DOWN = 6.0f;  // degrees: somebody fills a third of the picture

}  // namespace

void CameraManager::Init() {
    _defaultPos = transform().LocalPosition();
    m_camera = GetComponent<Camera>();
    m_wide = m_camera->FieldOfView();
    Reset();
}

void CameraManager::Reset() {
    m_move.Stop();
    m_shake.Stop();
    _pos = _defaultPos;
    _offset_Shake = {};
    m_closeness = m_closing = 0.0f;
}

void CameraManager::Exec() {
    m_closeness = std::min(m_closeness + m_closing * Time::Delta(), 1.0f);
    const float part = MyTween::EaseCubicInOut(0.0f, 1.0f, m_closeness);
    m_camera->SetPerspective(Lerp(m_wide, CLOSE, part));
    transform().SetLocalAngles({DOWN * part, transform().LocalAngles().y});
    // In a narrow view the same shift looks larger, so at full closeness only 0.4 of the shake is
    // left.
    transform().SetLocalPosition(_pos + _offset_Shake * (1.0f - 0.6f * part));
}

void CameraManager::LookClosely(float time) { m_closing = 1.0f / time; }

void CameraManager::Move(float z, float time) {
    m_move.Stop();
    // Without time there is nothing to divide by, so the place is set directly.
    if (time > 0.0f && IsActiveAndEnabled())
        m_move = StartRoutine(_Move(z, Time::STEP / time));
    else
        _pos.z = z;
}

// Each step eases from where it is by now, so most of the way lies in the middle of the time.
Routine CameraManager::_Move(float z, float step) {
    for (float ratio = step; ratio <= 1.0f; ratio += step) {
        _pos.z = MyTween::EaseCubicInOut(_pos.z, z, ratio);
        co_await NextFrame();
    }
}

void CameraManager::Shake(float strength, float time) {
    gameObject().SetActive(true);
    m_shake.Stop();
    m_shake = StartRoutine(_Shake(strength, Time::STEP / time));
}

Routine CameraManager::_Shake(float strength, float step) {
    Random& dice = Chance();
    for (float ratio = step; ratio <= 1.0f; ratio += step) {
        // This compounds: in four steps of 0.25 a strength of 1 becomes 0.75, 0.375, 0.094 and 0,
        // so the shake dies away quickly and its last offset is none.
        strength *= 1.0f - ratio;
        const float x = dice.Float(-0.5f, 0.5f);
        _offset_Shake = {x * strength, dice.Float(-0.5f, 0.5f) * strength};
        co_await NextFrame();
    }
}

}  // namespace game::densyado
