/*
 * Plays the practice announcement: the hostess slides in from outside, changes her pose, and the
 * balloon opens beside her. Init scatters the bubbles and lights at random over the background and
 * has to run first, since the other methods use what it creates. The lights blink by their own
 * endless tweens, while OnLateFrame moves the bubbles, independent of how far Show has got.
 */
#include "game/minigame/framework/viewers/PracticePlayingInfoViewer.h"

#include "engine/draw/SpriteMask.h"
#include "game/core/Chance.h"
#include "game/minigame/framework/viewers/ViewerParts.h"
#include "game/ui/VudirivuzAduzur.h"

namespace game {
namespace {

constexpr int32_t START_OUTSIDE = 400;
constexpr Vec3 WORD_JUMP{-2, 5};

}  // namespace

void PracticePlayingInfoViewer::Init() {
    BasePlayingInfoViewer::Init();
    Random& random = Chance();
    // Columns are evenly spaced by the caller's x; only height and size are random. Full size is
    // the upper limit, smallest the lower one.
    auto scatter = [&](std::string_view sprite, int32_t x, int32_t low, int32_t high, float smallest) {
        CommonSprite* created =
            CommonSprite::Create(m_panelMask->gameObject(), ATLAS, sprite,
                                 {static_cast<float>(x), static_cast<float>(random.Int(low, high))});
        created->transform().SetLocalScale(Scale(random.Float(smallest, 1.0f)));
        return created;
    };
    for (int32_t i = 0; i < EFFECT_BUBBLE_CREATE_NUM; ++i)
        m_spEffectBubbles.push_back(scatter("rensyu_maru",
                                            EFFECT_BUBBLE_OFFSET_X * i - EFFECT_BUBBLE_BASE_POS_X,
                                            EFFECT_BUBBLE_POS_Y_MIN, EFFECT_BUBBLE_POS_Y_MAX, 0.7f));
    for (int32_t i = 0; i < EFFECT_LIGHT_CREATE_NUM; ++i) {
        CommonSprite* light =
            scatter("rensyu_kirakira_1", EFFECT_LIGHT_OFFSET_X * i - EFFECT_LIGHT_BASE_POS_X,
                    EFFECT_LIGHT_POS_Y_MIN, EFFECT_LIGHT_POS_Y_MAX, 0.6f);
        // Each light gets its own duration and delay, so they do not blink in step.
        MyTween::Add(&light->gameObject(), random.Float(1.0f, 2.0f), random.Float(0.0f, 0.2f),
                     MyTween::Loop::PING_PONG_LOOP)
            ->FadeOutUIWidget();
        m_spEffectLights.push_back(light);
    }
    m_dirovu = VudirivuzAduzur::CreateObject(&gameObject());
    m_dirovu->MaskMode(true);
    SetLooks(COLOR_BG, "fukidasi_rensyu", "txt_rensyu");
}

Order PracticePlayingInfoViewer::SetDepthMask(Order depth) {
    // The base layers take their depths first; bubbles and lights continue from the number it
    // returns.
    return SetDepths(BasePlayingInfoViewer::SetDepthMask(depth), m_spEffectBubbles, m_spEffectLights);
}

Order PracticePlayingInfoViewer::SetSortingOrder(Order sortingOrder) {
    // The mask's back order is set before the hostess gets hers and the front order after, so the
    // mask range encloses her. The base panels follow last and lie above.
    m_smChara->SetBackOrder(sortingOrder);
    sortingOrder = m_dirovu->SetBaseSortingOrder(sortingOrder);
    sortingOrder = m_smChara->SetSortingOrder(sortingOrder);
    return BasePlayingInfoViewer::SetSortingOrder(sortingOrder);
}

Routine PracticePlayingInfoViewer::Show() {
    PrepareShow(*m_dirovu, START_OUTSIDE);
    co_await Seconds(0.5f);

    MyTween::Add(&m_dirovu->gameObject(), 0.3f)->Move(GetCharctorPos(), &MyTween::EaseBackOut);
    // Matches the slide, so she has arrived before the pose changes.
    co_await Seconds(0.3f);

    m_dirovu->SetAnimeState(VudirivuzAduzur::AnimeState::RENSYU, true);
    co_await Seconds(0.2f);

    MyTween::Add(&m_spFukidashi->gameObject(), 0.3f)
        ->Scale(Scale(1.0f), &MyTween::EaseBackOut)
        ->FadeInUIWidget();
    MyTween::Add(&m_spFukidashiText->gameObject(), 0.15f, 0.0f, MyTween::Loop::PING_PONG_ONCE)
        ->Scale(Scale(1.1f))
        ->Move(WORD_JUMP);
    // Covers the 0.3 seconds in which the balloon opens. The flag then falls about 1.5 seconds
    // after the start.
    co_await Seconds(0.5f);
    m_isAnimating = false;
}

Routine PracticePlayingInfoViewer::Hide() {
    // Already hidden, so neither the pose nor the base exit is run again.
    if (!gameObject().ActiveSelf()) co_return;
    m_dirovu->SetAnimeState(VudirivuzAduzur::AnimeState::IDLE_1, true);
    co_await BasePlayingInfoViewer::Hide();
}

void PracticePlayingInfoViewer::OnLateFrame() {
    for (const auto& bubble : m_spEffectBubbles) {
        Vec3 pos = bubble->transform().LocalPosition();
        // One unit a call, not scaled by time. From 149 a bubble goes to 150; the next step would
        // be 151, so it starts again at -150. A full round takes 301 calls.
        pos.y = pos.y + 1.0f > EFFECT_BUBBLE_POS_Y_MAX ? EFFECT_BUBBLE_POS_Y_MIN : pos.y + 1.0f;
        bubble->transform().SetLocalPosition(pos);
    }
}

}  // namespace game
