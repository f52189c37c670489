/*
 * Shows a menu title that flickers like an old television. Init stacks the title, two grey copies
 * as noise and two black ones at one place below the frame; the black one in front hides the title
 * until it fades. ShowTitle and HideTitle are routines that fade this cover, while Hide does it at
 * once. While the title is shown, OnFrame switches between quiet and flicker whenever a span of
 * real time has passed, and m_flgEffectEnd tells which of the two is on.
 */
#include "game/backstage/scene/MenuCommonTitleObjectPrev.h"

#include "engine/kernel/Time.h"
#include "game/scene/BaseSceneController.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace game {
namespace {

constexpr Vec3 TITLE_POS{45, 15};
constexpr float NOISE_X = 40.0f;
constexpr float NOISE_TIME = 0.1f;  // one way
constexpr float NOISE_FADE_TIME = 0.3f;
constexpr float SHOW_TIME = 0.5f;
constexpr float HIDE_TIME = 0.1f;
constexpr float EFFECT_SPAN = 5.0f;

constexpr Color GRAY{0.5f, 0.5f, 0.5f};

struct Images {
    std::string_view atlas, title, frame;
};
constexpr Images IMAGES[] = {{"AtlasMenuOnline", "battle_title", "battle_title_frame"}};  // by Type

}  // namespace

void MenuCommonTitleObjectPrev::Init(Type type) {
    const Images& images = IMAGES[static_cast<std::size_t>(type)];
    auto atlas = BaseSceneController::LoadResAtlas(images.atlas);
    m_spFrame = CommonSprite::Create(gameObject(), atlas, images.frame);
    auto create = [&](Color color) {
        CommonSprite* sprite = CommonSprite::Create(m_spFrame->gameObject(), atlas, images.title);
        sprite->SetColor(color);
        sprite->transform().SetLocalPosition(TITLE_POS);
        return sprite;
    };
    m_spBlackBg = create(BLACK);
    m_spTitle = create({});
    m_spTitleNoise1 = create(GRAY);
    m_spTitleNoise2 = create(GRAY);
    m_spBlackFront = create(BLACK);
    SetDepth(0);
}

Order MenuCommonTitleObjectPrev::SetDepth(Order depth) {
    // From back to front. The frame comes last and so lies over the title, although it is the
    // parent of the others.
    return SetDepths(depth, m_spBlackBg, m_spTitle, m_spTitleNoise1, m_spTitleNoise2, m_spBlackFront,
                     m_spFrame);
}

void MenuCommonTitleObjectPrev::RestartSpan() {
    // Real time, so the span does not depend on the speed of the game's clock.
    m_sw = Time::Real();
    m_timeDeltaEffect = 0.0f;
    m_timeSpanEffect = EFFECT_SPAN;
}

void MenuCommonTitleObjectPrev::StartEffectTv(float offset, float alpha, bool setSpan) {
    auto sway = [&](CommonSprite& noise, float way) {
        // The two copies sway against each other around the title's height of 15: with an offset
        // of 4 one goes from 13 to 17 and the other from 17 to 13.
        Vec3 start{NOISE_X, TITLE_POS.y - way * offset * 0.5f};
        noise.transform().SetLocalPosition(start);
        noise.SetAlpha(alpha);
        MyTween::Add(&noise.gameObject(), NOISE_TIME, 0.0f, MyTween::Loop::PING_PONG_LOOP)
            ->Move(start + Vec3{0, way * offset}, &MyTween::EaseLiner);
    };
    sway(*m_spTitleNoise1, 1.0f);
    sway(*m_spTitleNoise2, -1.0f);
    if (setSpan) RestartSpan();
    m_flgEffectEnd = false;
}

void MenuCommonTitleObjectPrev::EndEffectTv() {
    for (const auto& noise : {m_spTitleNoise1, m_spTitleNoise2}) {
        // The endless sway has to be stopped before the fade is added, as it would not end by
        // itself.
        noise->ClearMyTween();
        noise->Fade(0.0f, NOISE_FADE_TIME);
    }
    RestartSpan();
    m_flgEffectEnd = true;
}

void MenuCommonTitleObjectPrev::OnFrame() {
    if (!m_flgShow) return;
    m_timeDeltaEffect = static_cast<float>(Time::Real() - m_sw);
    if (m_timeDeltaEffect < m_timeSpanEffect) return;
    // Five seconds of quiet and five of weak flicker take turns; both calls start the span anew.
    if (m_flgEffectEnd) {
        StartEffectTv(0.3f, 0.2f, true);
    } else {
        EndEffectTv();
    }
}

Routine MenuCommonTitleObjectPrev::ShowTitle() {
    // Stronger than the flicker in OnFrame. It sets no span, because EndEffectTv does so when the
    // cover has faded.
    StartEffectTv(4.0f, 0.3f, false);
    m_spBlackFront->ClearMyTween();
    m_spBlackFront->Fade(1.0f, 0.0f, SHOW_TIME, &MyTween::EaseBounceOut)->OnFinish =
        Bind(this, &MenuCommonTitleObjectPrev::EndEffectTv);
    co_await Seconds(SHOW_TIME);
    // OnFrame stays idle until here, so it cannot cut into the opening flicker.
    m_flgShow = true;
}

Routine MenuCommonTitleObjectPrev::HideTitle() {
    // Cleared first, so that OnFrame does not start the noise again while the title is going.
    m_flgShow = false;
    m_spBlackFront->ClearMyTween();
    // The cover is closed after 0.1 seconds, so the rest of the noise's fade of 0.3 goes on unseen
    // behind it.
    m_spBlackFront->Fade(1.0f, HIDE_TIME);
    EndEffectTv();
    co_await Seconds(HIDE_TIME);
}

void MenuCommonTitleObjectPrev::Hide() {
    m_flgShow = false;
    m_spBlackFront->ClearMyTween();
    m_spBlackFront->SetAlpha(1.0f);
    for (const auto& noise : {m_spTitleNoise1, m_spTitleNoise2}) {
        // A sway or fade still running would go on changing the copy after its alpha is set.
        noise->ClearMyTween();
        noise->SetAlpha(0.0f);
    }
    // Leaves the same state as EndEffectTv, quiet with a new span, but without a fade.
    RestartSpan();
    m_flgEffectEnd = true;
}

}  // namespace game
