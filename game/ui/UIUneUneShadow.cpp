/*
 * Builds a halo from two rings of sprites and keeps them pulsing. Init() makes the parts from the
 * two tables through CreateParts(), which starts an endless tween on each sprite. Show() and
 * Hide() work on the object above them, so its scale multiplies with the pulses: with Show(0, 2),
 * a spike at 0.8 appears at 1.6. Init() appends to the lists, so a second call would double the
 * parts.
 */
#include "game/ui/UIUneUneShadow.h"

#include <span>

#include "game/core/Assets.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"

namespace game {
namespace {

constexpr float PAUSE = 0.1f;           // at each end of a pulse
constexpr int32_t MARU_JITTER = 5;      // design pixels
constexpr Vec3 TOGE_START{2.0f, 0.1f};  // a flat sliver
constexpr Vec3 SP_MARU_SCALAE_MIN{1.2f, 1.2f, 1.2f};
constexpr Vec3 SP_MARU_SCALAE_MAX{1.35f, 1.35f, 1.35f};

// Position, start scale, end scale, angle, easing. Angle and position belong together, so that the
// spikes point outwards: the one at (41, 17) is turned by -87 degrees and points right, the one at
// (-3, -36) by 171 and points down.
constexpr UIUneUneShadow::ViewData TOGE_DATA[] = {
    {{0, 36}, TOGE_START, {0.8f, 0.8f}, 0, &MyTween::EaseSineInOut},
    {{24, 25}, TOGE_START, {1.0f, 1.0f}, -46, &MyTween::EaseCircInOut},
    {{41, 17}, TOGE_START, {0.8f, 0.8f}, -87, &MyTween::EaseSineInOut},
    {{31, -9}, TOGE_START, {0.5f, 1.0f}, -126, &MyTween::EaseSineInOut},
    {{-3, -36}, TOGE_START, {0.8f, 1.1f}, 171, &MyTween::EaseSineInOut},
    {{-20, -33}, TOGE_START, {0.5f, 1.0f}, 151, &MyTween::EaseCircInOut},
    {{-39, -9}, TOGE_START, {0.8f, 0.8f}, 107, &MyTween::EaseExpoInOut},
    {{-35, 23}, TOGE_START, {1.0f, 1.1f}, 43, &MyTween::EaseSineInOut},
};
// These share one middle and lie 60 degrees apart; angle, easing, jitter and random timing are
// what tells them from one another.
constexpr UIUneUneShadow::ViewData MARU_DATA[] = {
    {{}, SP_MARU_SCALAE_MIN, SP_MARU_SCALAE_MAX, 0, &MyTween::EaseSineInOut},
    {{}, SP_MARU_SCALAE_MIN, SP_MARU_SCALAE_MAX, 60, &MyTween::EaseSineInOut},
    {{}, SP_MARU_SCALAE_MIN, SP_MARU_SCALAE_MAX, 120, &MyTween::EaseSineInOut},
    {{}, SP_MARU_SCALAE_MIN, SP_MARU_SCALAE_MAX, 180, &MyTween::EaseCubicInOut},
    {{}, SP_MARU_SCALAE_MIN, SP_MARU_SCALAE_MAX, 240, &MyTween::EaseSineInOut},
    {{}, SP_MARU_SCALAE_MIN, SP_MARU_SCALAE_MAX, 300, &MyTween::EaseExpoInOut},
};

}  // namespace

// What differs between spikes and dots. The spikes' pivot at the bottom keeps the foot in place
// while the tip grows; the dots swell around their centre.
struct UIUneUneShadow::Kind {
    std::string_view picture;
    std::span<const ViewData> data;
    Pivot pivot;
    float timeMin, timeMax;
    int32_t jitter;
};

void UIUneUneShadow::Init() {
    CreateParts(m_spToges, {"battle_fukidashi_shadow_toge", TOGE_DATA, Pivot::BOTTOM, 0.8f, 1.5f, 0});
    CreateParts(m_spMarus, {"togeicon_shadow_1", MARU_DATA, Pivot::CENTER, 0.4f, 1.0f, MARU_JITTER});
}

void UIUneUneShadow::CreateParts(std::vector<Ref<CommonSprite>>& list, const Kind& kind) {
    auto atlas = Assets::LoadResAtlas("UI");
    Random& random = Chance();
    for (const ViewData& data : kind.data) {
        CommonSprite* sprite = CommonSprite::Create(gameObject(), atlas, kind.picture);
        sprite->SetPivot(kind.pivot);
        // For the spikes the range is 0 to 0, which keeps them exactly where the table puts them.
        const auto jitterX = static_cast<float>(random.Int(-kind.jitter, kind.jitter));
        const auto jitterY = static_cast<float>(random.Int(-kind.jitter, kind.jitter));
        sprite->transform().SetLocalPosition(data.m_pos + Vec3(jitterX, jitterY));
        sprite->transform().SetLocalScale(data.m_scaleStart);
        sprite->transform().SetLocalAngles({0.0f, 0.0f, data.m_rot});
        list.push_back(sprite);

        const float duration = random.Float(kind.timeMin, kind.timeMax);
        // Runs from the start scale set above to m_scaleEnd and back without end. The duration is
        // drawn per part, so that neighbours drift apart instead of beating together.
        MyTween* pulse = MyTween::Add(&sprite->gameObject(), duration, 0.0f, MyTween::Loop::PING_PONG_LOOP);
        pulse->SetLoopDelay(PAUSE);
        pulse->SetPingPongDelay(PAUSE);
        pulse->Scale(data.m_scaleEnd, data.m_easeing);
        // Sets the tween some way into its first pass; a pulse of 1.2 seconds begins anywhere
        // between 0 and 1.2.
        pulse->time = random.Float(0.0f, duration);  // each begins at another moment
    }
}

Order UIUneUneShadow::SetDepth(Order depth) { return SetDepths(depth, m_spToges, m_spMarus); }

void UIUneUneShadow::Show(float time, float scale) {
    if (!gameObject().ActiveSelf()) gameObject().SetActive(true);
    // An earlier Show() may still be growing; its tween would go on pulling the scale towards the
    // old goal.
    Util::ClearMyTween(&gameObject());
    const Vec3 end{scale, scale, scale};
    if (time > 0.0f) {
        MyTween::Add(&gameObject(), time)->Scale(end);
    } else {
        transform().SetLocalScale(end);
    }
}

void UIUneUneShadow::Hide() {
    // The scale is not reset here; the next Show() leads it to the value it is given.
    Util::ClearMyTween(&gameObject());
    gameObject().SetActive(false);
}

}  // namespace game
