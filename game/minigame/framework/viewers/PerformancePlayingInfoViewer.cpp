/*
 * Plays the announcement in timed steps: the bear slides in while the speed lines fade in, he
 * changes his pose, then the balloon flies out of him. Init creates the pulsing words, the lines
 * and the bear on top of what the base class builds, so it must run before the rest. The alpha of
 * the lines doubles as a switch: Show raises it from zero, OnLateFrame swaps their pictures while
 * it is not zero, and Hide sets it back.
 */
#include "game/minigame/framework/viewers/PerformancePlayingInfoViewer.h"

#include "engine/draw/SpriteMask.h"
#include "game/minigame/framework/viewers/ViewerParts.h"
#include "game/sound/SoundManager.h"
#include "game/ui/CharacterZovuve.h"

namespace game {
namespace {

struct Noise {
    std::string_view sprite;
    Vec3 pos;
};
constexpr Noise NOISES[] = {{"gion_1", {-275, -17}}, {"gion_2", {71, -56}}, {"gion_3", {364, 20}}};
constexpr float NOISE_SCALE = 1.1f, NOISE_TIME = 0.3f, NOISE_REST = 0.15f;
constexpr int32_t START_OUTSIDE = 600;
constexpr float BALLOON_BURST = 1.5f;
constexpr Vec3 WORD_JUMP{-8, 5};

}  // namespace

void PerformancePlayingInfoViewer::Init() {
    BasePlayingInfoViewer::Init();
    for (const Noise& noise : NOISES) {
        CommonSprite* word = CommonSprite::Create(m_panelMask->gameObject(), ATLAS, noise.sprite, noise.pos);
        // The pulse starts here and loops without end; Show and Hide do not touch it.
        MyTween* pulse = MyTween::Add(&word->gameObject(), NOISE_TIME, 0.0f, MyTween::Loop::PING_PONG_LOOP);
        pulse->Scale(Scale(NOISE_SCALE), &MyTween::EaseExpoOut);
        pulse->SetLoopDelay(NOISE_REST);
        m_spEffectTexts.push_back(word);
    }
    m_spEffectLine = CommonSprite::Create(m_panelMask->gameObject(), ATLAS, SP_LINE_FILE_NAME[0]);
    m_spEffectLine->SetImageSize(m_spEffectLine->width() * 2, m_spEffectLine->height() * 2);
    m_spEffectLine->SetAlpha(0.0f);
    m_zovuve = CharacterZovuve::CreateObject(&gameObject());
    m_zovuve->MaskMode(true);
    SetLooks(COLOR_BG, "fukidasi_honban", "txt_honban");
}

Order PerformancePlayingInfoViewer::SetDepthMask(Order depth) {
    return SetDepths(BasePlayingInfoViewer::SetDepthMask(depth), m_spEffectTexts, m_spEffectLine);
}

// Each call returns the next free order, which the next one takes. The mask's back order uses up
// one number: if it gets 7, the bear starts at 8, and the front order follows him, so the mask
// range encloses his drawing.
Order PerformancePlayingInfoViewer::SetSortingOrder(Order sortingOrder) {
    sortingOrder = m_panelMask->SetSortingOrder(sortingOrder);
    sortingOrder = m_panelMaskOn->SetSortingOrder(sortingOrder);
    m_smChara->SetBackOrder(sortingOrder++);
    sortingOrder = m_zovuve->SetBaseSortingOrder(sortingOrder);
    sortingOrder = m_smChara->SetSortingOrder(sortingOrder);
    return m_panelCharaOn->SetSortingOrder(sortingOrder);
}

Routine PerformancePlayingInfoViewer::Show() {
    PrepareShow(*m_zovuve, START_OUTSIDE);
    // Puts the balloon on the bear, so that the move in ShowBalloon seems to come out of him.
    m_spFukidashi->transform().SetLocalPosition(GetCharctorPos());
    co_await Seconds(0.5f);

    MyTween::Add(&m_zovuve->gameObject(), 0.3f)->Move(GetCharctorPos(), &MyTween::EaseBackOut);
    m_spEffectLine->Fade(0.0f, 1.0f, 0.15f, 0.15f);
    Sound(SeType::PRODUCTION_CUTIN);
    // As long as the bear's slide, so he stands still before the pose changes.
    co_await Seconds(0.3f);

    m_zovuve->SetAnimeState(CharacterZovuve::AnimeState::HONBAN, true);
    co_await Seconds(0.2f);

    ShowBalloon();
    co_await Seconds(0.85f);
    // Cleared about 1.85 seconds after the start, when the balloon's two tweens of 0.2 seconds are
    // over.
    m_isAnimating = false;
}

// It bursts out of the bear and settles, while the word jumps.
void PerformancePlayingInfoViewer::ShowBalloon() {
    MyTween::Add(&m_spFukidashi->gameObject(), 0.2f)
        ->Scale(Scale(BALLOON_BURST), &MyTween::EaseCubicOut)
        ->Move(FUKIDASHI_POS, &MyTween::EaseCubicOut)
        ->FadeInUIWidget()
        ->OnFinish = Bind(this, [this] {
        // Started from OnFinish so that the two scalings do not overlap: first up to 1.5, then
        // down to the resting 0.9.
        MyTween::Add(&m_spFukidashi->gameObject(), 0.2f)
            ->Scale(Scale(FUKIDASHI_SCALE), &MyTween::EaseCubicOut);
        Sound(SeType::PRODUCTION);
    });
    // Move takes a target, not an offset, so the jump is added to the resting place: (-19, 8)
    // becomes (-27, 13), and the word returns from there.
    MyTween::Add(&m_spFukidashiText->gameObject(), 0.1f, 0.1f, MyTween::Loop::PING_PONG_ONCE)
        ->Scale(Scale(1.1f), &MyTween::EaseCubicOut)
        ->Move(GetFukidashiTextPos() + WORD_JUMP, &MyTween::EaseCubicOut);
}

Routine PerformancePlayingInfoViewer::Hide() {
    if (!gameObject().ActiveSelf()) co_return;
    m_zovuve->SetAnimeState(CharacterZovuve::AnimeState::IDLE_1, true);
    // The fade has to go first, or one still running could raise the alpha again and restart the
    // swapping.
    m_spEffectLine->ClearMyTween();
    m_spEffectLine->SetAlpha(0.0f);
    co_await BasePlayingInfoViewer::Hide();
}

void PerformancePlayingInfoViewer::OnLateFrame() {
    // While the lines are invisible the counter stands still. Otherwise four calls return here and
    // the fifth swaps the picture.
    if (m_spEffectLine->GetAlpha() == 0.0f || ++cntAnime < ANIME_CHANGE_CNT) return;
    cntAnime = 0;
    indexAnime = (indexAnime + 1) % static_cast<int32_t>(std::size(SP_LINE_FILE_NAME));
    m_spEffectLine->SetImage(SP_LINE_FILE_NAME[indexAnime], false);
}

}  // namespace game
