/*
 * Builds an arrow button from the Look that a subclass supplies and moves it between a place
 * beside the screen and one inside it. Init() comes first, as it makes the caption that the other
 * methods use. Show() flies the button in and ends in Land(), which squashes button and caption
 * and then calls m_onLanded. OnLateFrame() places the button again when the view differs from the
 * one it was placed for.
 */
#include "game/scene/MenuCommonButton.h"

#include "engine/widget/HitBox.h"
#include "game/scene/BaseSceneController.h"

namespace game {
namespace {

constexpr Vec3 NORMAL{1, 1, 1};
constexpr Vec3 PRESSED{1.1f, 1.1f, 1.1f};
constexpr Vec3 CAPTION_PRESSED{1, 1.1f, 0};
constexpr Vec3 SQUASHED{0.85f, 1.05f, 0};
constexpr float LAND_TIME = 0.15f;  // there, and as long back
constexpr float CAPTION_LAND_TIME = 0.16f;
constexpr float RELEASE_TIME = 0.2f;

Vec2 View() {
    return {static_cast<float>(BaseSceneController::ViewWidth()),
            static_cast<float>(BaseSceneController::ViewHeight())};
}

}  // namespace

void MenuCommonButton::Init() {
    CommonButtonBase::Init();
    const Look& look = GetLook();
    SetSeType(look.click);
    m_spBg->SetImage(look.background);
    m_spBg->SetPivot(look.pivot);
    m_spText = CommonSprite::Create(*CaptionParent(), "Button", look.caption);
    m_spText->SetPivot(look.pivot);
    m_spText->transform().SetLocalPosition(look.captionPos);
    float half = static_cast<float>(width()) * 0.5f;
    // The pivot lies on the picture's edge, so its middle is half a width away: for a width of
    // 200, +100 with LEFT and -100 with RIGHT. The image must be set before this.
    SetColliderCenter({look.pivot == Pivot::LEFT ? half : -half, 0.0f});
    SetPressAction(Bind(this, [this] {
        m_spBg->transform().SetLocalScale(PRESSED);
        m_spText->transform().SetLocalScale(CAPTION_PRESSED);
    }));
    SetColliderSize();
    SetDepth(0);
}

Order MenuCommonButton::SetDepth(Order depth) {
    return m_spText->SetDepth(CommonButtonBase::SetDepth(depth));
}

Vec3 MenuCommonButton::PosAt(float x) const {
    // The halving drops the fraction: a height of 81 and a bottom of 20 give 40 + 20 = 60, less
    // the safe area's height.
    return {x, static_cast<float>(height() / 2 + GetLook().bottom) -
                   BaseSceneController::SafeAreaBottomHeight(1)};
}

Vec3 MenuCommonButton::GetOutPos(int32_t screenWidth) const {
    const Look& look = GetLook();
    // Only the saucer, which waits further out, counts from whole units.
    float x = look.outside > 0.0f ? static_cast<float>(screenWidth / 2) + look.outside
                                  : static_cast<float>(screenWidth) * 0.5f;
    // The far side: with a width of 1000 and no outside, a LEFT button waits at +500 and, with an
    // inside of 10, rests at -490.
    return PosAt(look.pivot == Pivot::LEFT ? x : -x);
}

Vec3 MenuCommonButton::GetInPos(int32_t screenWidth) const {
    float x = static_cast<float>(screenWidth / 2) - GetLook().inside;
    return PosAt(GetLook().pivot == Pivot::LEFT ? -x : x);
}

void MenuCommonButton::Show(int32_t screenWidth, float time, float delay) {
    gameObject().SetActive(true);
    m_isShown = true;
    m_view = View();
    // An earlier Show() may have left a callback that never ran; it must not fire on this landing.
    m_onLanded.Clear();
    transform().SetLocalPosition(GetOutPos(screenWidth));
    transform().SetLocalScale(NORMAL);  // it may have been landing
    Vec3 pos = GetInPos(screenWidth);
    MyTween* tween = MyTween::Add(&gameObject(), time, delay);
    tween->Move(pos, &MyTween::EaseQuadIn);
    tween->OnFinish = Bind(this, [this, pos] { Land(pos); });
}

void MenuCommonButton::Land(Vec3 pos) {
    transform().SetLocalPosition(pos);
    MyTween* tween = MyTween::Add(&gameObject(), LAND_TIME, 0.0f, MyTween::Loop::PING_PONG_ONCE);
    tween->Scale(SQUASHED);
    tween->OnFinish = Bind(this, [this] { transform().SetLocalScale(NORMAL); });

    Vec3 captionPos = GetLook().captionPos;
    MyTween* caption =
        MyTween::Add(&m_spText->gameObject(), CAPTION_LAND_TIME, 0.0f, MyTween::Loop::PING_PONG_ONCE);
    caption->Scale(SQUASHED)->Move(captionPos + Vec3{-2, 0});
    // The caption takes 0.16 each way against the button's 0.15, so its end marks the end of the
    // landing.
    caption->OnFinish = Bind(this, [this, captionPos] {
        m_spText->transform().SetLocalPosition(captionPos);
        m_spText->transform().SetLocalScale(NORMAL);
        // Emptied before the call, so it runs once and the callback may set a new one.
        std::exchange(m_onLanded, {})();
    });
}

void MenuCommonButton::Hide(int32_t screenWidth) {
    m_isShown = false;
    m_view = View();
    // Otherwise a flight under way would carry the button back in.
    Util::ClearMyTween(&gameObject());
    transform().SetLocalPosition(GetOutPos(screenWidth));
}

void MenuCommonButton::OnLateFrame() {
    // An empty m_view means that neither Show() nor Hide() has placed the button yet.
    if (m_view == Vec2() || m_view == View()) return;
    const int32_t width = BaseSceneController::ViewWidth();
    if (!m_isShown) return Hide(width);
    m_view = View();
    Land(GetInPos(width));
}

void MenuCommonButton::OnButtonRelease(GameObject*) {
    for (const Ref<CommonSprite>& part : {m_spBg, m_spText})
        MyTween::Add(&part->gameObject(), RELEASE_TIME)->Scale(NORMAL, &MyTween::EaseBackOut);
}

}  // namespace game
