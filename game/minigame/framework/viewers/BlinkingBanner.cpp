/*
 * Shows a picture that either blinks at full size or rests small and steady, and that follows the
 * finger within the view. ShowAt and RestAt both go through Place, which ends whatever ran before,
 * so blinking and resting can't overlap. Blink is an endless routine held in _spectatorFade; it
 * ends when OnSeen says so, or when Place or Hide stops it. Build must have run first, since the
 * other methods use the renderer it creates.
 */
#include "game/minigame/framework/viewers/BlinkingBanner.h"

#include <algorithm>

#include "engine/kernel/Phone.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/TouchEvents.h"
#include "game/core/ConstantsColor.h"
#include "game/core/ConstantsResource.h"
#include "game/minigame/framework/viewers/ViewerParts.h"
#include "game/scene/BaseSceneController.h"

namespace game {
namespace {

constexpr float HIT_MARGIN = 100.0f;
constexpr float REST_SCALE = 0.6f;

// The whole of it stays on the screen; what is too long shows its beginning.
float Within(float pos, float size, float view) {
    // The middle may move this far either way: a view of 1000 and a size of 200 give 400. For a
    // size of 1200 it is -100, and the outer max then yields 100 for every `pos`, which puts the
    // left edge at -500, just on the view's own. Swapping min and max would show the end instead.
    const float limit = (view - size) * 0.5f;
    return std::max(std::min(pos, limit), -limit);
}

}  // namespace

void BlinkingBanner::Build(std::string objectName, std::string_view sprite) {
    m_spSpectator = CreateRenderer(&gameObject(), std::move(objectName),
                                   ConstantsResource::RES_SPRITE_ATLAS_UI_MINIGAME_UI_NAME, sprite);
    m_spSpectator->SetColor(ConstantsColor::COLOR_SKELETON);
    m_colider = gameObject().AddComponent<HitBox>();
    const Vec2 size = m_spSpectator->Size();
    // The margin is shared by both sides, so the finger may miss the picture by 50.
    m_colider->SetSize({size.x + HIT_MARGIN, size.y + HIT_MARGIN});
    TouchListener::Get(gameObject())->onDrag = Bind(this, &BlinkingBanner::OnDrag);
    SetSortingOrder(0);
}

Order BlinkingBanner::SetSortingOrder(Order sortingOrder) {
    return m_spSpectator->SetSortingOrder(sortingOrder);
}

void BlinkingBanner::Place(Vec3 pos, float scale) {
    gameObject().SetActive(true);
    // Both must stop before the colour is reset: the routine would start new fades, and a fade-out
    // begun by Hide would work against the new one.
    _spectatorFade.Stop();
    ClearTween(*m_spSpectator);
    transform().SetLocalPosition(pos);
    transform().SetLocalScale(Scale(scale));
    m_spSpectator->SetColor(ConstantsColor::COLOR_SKELETON);
}

void BlinkingBanner::ShowAt(Vec3 pos) {
    Place(pos, 1.0f);
    _spectatorFade = StartRoutine(Blink());
}

void BlinkingBanner::RestAt(Vec3 pos) {
    Place(pos, REST_SCALE);
    MyTween::Add(&m_spSpectator->gameObject(), 0.4f)->FadeIn();
}

Vec2 BlinkingBanner::RestSize() const { return m_spSpectator->Size() * REST_SCALE; }

void BlinkingBanner::Hide() {
    if (!gameObject().ActiveSelf()) return;
    _spectatorFade.Stop();
    ClearTween(*m_spSpectator);
    // Switched off only after the fade, as an inactive object would vanish at once.
    MyTween::Add(&m_spSpectator->gameObject(), 0.2f)->FadeOut()->OnFinish =
        Bind(this, [this] { gameObject().SetActive(false); });
}

Routine BlinkingBanner::Blink() {
    MyTween::Add(&m_spSpectator->gameObject(), 0.4f)->FadeIn();
    co_await Seconds(0.4f);
    while (true) {
        // Asked while the words are fully visible, but acted on only after they have faded and the
        // dark pause is over. One round takes 2.1 seconds for fading out and pausing and 1.4 for
        // coming back and standing.
        const bool isRead = OnSeen();
        MyTween::Add(&m_spSpectator->gameObject(), 1.0f)->FadeOut(&MyTween::EaseSineIn);
        co_await Seconds(1.0f + 1.1f);
        if (isRead) co_return Rest();
        MyTween::Add(&m_spSpectator->gameObject(), 1.0f)->FadeIn(&MyTween::EaseQuadOut);
        co_await Seconds(1.0f + 0.4f);
    }
}

void BlinkingBanner::OnDrag(GameObject* object, Vec2 delta) {
    const Screen& screen = Phone::Current().GetScreen();
    auto width = static_cast<float>(BaseSceneController::ViewWidth());
    auto height = static_cast<float>(BaseSceneController::ViewHeight());
    const Vec2 size = m_spSpectator->Size();
    Vec3 pos = transform().LocalPosition();
    // The finger's way is in screen pixels and the position in view units: 10 pixels on a screen
    // 2000 wide are 5 units in a view of 1000.
    pos.x = Within(pos.x + delta.x * width / static_cast<float>(screen.width), size.x, width);
    pos.y = Within(pos.y + delta.y * height / static_cast<float>(screen.height), size.y, height);
    transform().SetLocalPosition(pos);
    OnDragged();
}

}  // namespace game
