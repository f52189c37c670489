/*
 * Plays sounds by the numbers that clips send and makes the object's scale swell and return in a
 * rhythm. A number goes through PlayNumber and a table to the SoundManager. A bounce begins with
 * Bounce or as soon as scaleBounce_Strength rises above 0, and OnLateFrame keeps it going until
 * the strength is back at 0.
 */
#include "game/backstage/minigame/AnimationEvent_Common.h"

#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/kernel/Members.h"
#include "engine/kernel/Time.h"
#include "game/core/ConstantTable.h"
#include "game/sound/SoundManager.h"

namespace game {

namespace {

using Event = AnimationEvent_Common::SeType;
using Se = SoundManager::SeType;

constexpr auto EFFECTS = MakeTable<Event, Se>({
    {Event::KIRAN, Se::GIRI2_KIRAN},
    {Event::IYOU, Se::MINUT_VS_1A},
    {Event::SOIYA, Se::MINUT_RES_WORST},
    {Event::COUNT, Se::MINUT_WATCH},
    {Event::ATFIELD, Se::SETTAI_VS_1},
    {Event::DODON, Se::GIRI2_CUTIN_CHARENGER},
    {Event::BOM, Se::ACHIRA_BOMB_3},
    {Event::WOW, Se::ACHIRA_OTHER},
    {Event::CRUSH, Se::ZUJULI_NG_WALL},
    {Event::BOUND, Se::GIRI2_GUILUTTIN_STOP},
    {Event::PUN2, Se::DENSHA_VO01},
    {Event::SHOBON, Se::STAMP_05},
    {Event::JUMP, Se::DENSHA_JUMP},
    {Event::DOOR_OPEN, Se::DENSHA_DOOROPEN},
    {Event::MAIRU, Se::SAMURAI_MAIRU},
    {Event::SHUBA, Se::CHOROCAR_SHUBA},
    {Event::DAN, Se::CHOROCAR_DAN},
    {Event::FUKIDASHI, Se::COMMON_TALK},
});

}  // namespace

void AnimationEvent_Common::PlaySe(SeType se) {
    // An event without an entry in the table is silent.
    if (EFFECTS.Contains(se)) SoundManager::instance().PlaySe(EFFECTS[se]);
}

// The cast checks nothing; a number such as 40 is dropped by the table lookup in PlaySe.
void AnimationEvent_Common::PlayNumber(int32_t se) { PlaySe(static_cast<SeType>(se)); }

void AnimationEvent_Common::Bounce() {
    m_restScale = transform().LocalScale();
    m_clock = 0.0f;
    m_bouncing = true;
}

void AnimationEvent_Common::OnLateFrame() {
    if (!m_bouncing) {
        if (scaleBounce_Strength <= 0.0f) return;
        // Taken before any growth is added: each step starts again from this scale, so the growth
        // does not pile up.
        m_restScale = transform().LocalScale();
        m_bouncing = true;
    }
    if (scaleBounce_Strength <= 0.0f) {
        scaleBounce_Strength = 0.0f;
        m_bouncing = false;  // this step still brings the scale back
    }
    // A rate of 2 gives a period of 0.5 seconds. The lower bound keeps a rate of 0 from dividing
    // by zero.
    float period = 1.0f / std::max(scaleBounce_FrameRate, 0.001f);
    float grown =
        std::abs(static_cast<float>(Sin(static_cast<double>(m_clock / period))) * scaleBounce_Strength);
    transform().SetLocalScale(m_restScale + Vec3(grown, grown, grown));
    m_clock += Time::Delta();
    // Keeps the remainder, so the rhythm does not slip: 0.6 in a period of 0.5 goes on at 0.1.
    if (m_clock > period) m_clock = std::fmod(m_clock, period);
}

void AnimationEvent_Common::Members(MemberTable& table) const {
    Component::Members(table);
    table.Field("scaleBounce_Strength", &AnimationEvent_Common::scaleBounce_Strength);
    table.Field("scaleBounce_FrameRate", &AnimationEvent_Common::scaleBounce_FrameRate);
    table.Field("checkPoint", &AnimationEvent_Common::checkPoint);
    table.Operation("PlaySe", &AnimationEvent_Common::PlayNumber);
    table.Operation("Bounce", &AnimationEvent_Common::Bounce);
}

}  // namespace game
