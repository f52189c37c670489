/*
 * Adds a bear to the common button, with a grey state and a pulse. Caption and bear both hang from
 * m_rootEmphasis, so scaling that one node pulses them together while the arrow keeps still.
 */
#include "game/scene/MenuCommonStartButton.h"

namespace game {
namespace {

constexpr Vec3 ROOT_POS{-200, 0};
constexpr Color GRAY{0.5f, 0.5f, 0.5f};
constexpr Vec3 FOLDED{1, 0, 0};

}  // namespace

// The base Init() calls this for the caption, so the node exists when Init() below hangs the bear
// on it.
GameObject* MenuCommonStartButton::CaptionParent() {
    m_rootEmphasis = Util::CreateGameObject(&m_spBg->gameObject(), "Root Emphasis");
    m_rootEmphasis->transform().SetLocalPosition(ROOT_POS);
    return m_rootEmphasis.get();
}

void MenuCommonStartButton::Init() {
    MenuCommonButton::Init();
    m_spZovuve = CommonSprite::Create(*m_rootEmphasis, "Button", "start_zovuve");
    m_spZovuve->SetPivot(Pivot::BOTTOM);
    m_spZovuve->transform().SetLocalPosition(SP_ZOVUVE_POS);
    SetDepth(0);
}

Order MenuCommonStartButton::SetDepth(Order depth) {
    // Skips MenuCommonButton::SetDepth() so that the bear is numbered between background and
    // caption.
    return SetDepths(CommonButtonBase::SetDepth(depth), m_spZovuve, m_spText);
}

void MenuCommonStartButton::SetGray(bool grayFlg) {
    m_spBg->SetColor(grayFlg ? GRAY : Color());
    m_spText->SetColor(grayFlg ? GRAY : Color());
    m_spZovuve->SetAlpha(grayFlg ? 0.0f : 1.0f);
}

void MenuCommonStartButton::SetGray(bool grayFlg, float time) {
    // A negative time means at once, and greys the background too.
    if (time < 0.0f) {
        SetGray(grayFlg);
        return;
    }
    MyTween::Add(&m_spText->gameObject(), time)->ColorUIWidget(grayFlg ? GRAY : Color(), &MyTween::EaseLiner);
    GameObject* bear = &m_spZovuve->gameObject();
    // Starts flat so that it can pop up; its pivot is at the bottom, so it grows upwards.
    if (!grayFlg) bear->transform().SetLocalScale(FOLDED);
    MyTween::Add(bear, time)
        ->Scale(grayFlg ? FOLDED : Vec3{1, 1, 1}, grayFlg ? &MyTween::EaseExpoOut : &MyTween::EaseBackOut);
}

void MenuCommonStartButton::SetButtonEmphasis(bool flgEmphasis) {
    // Repeating the same value must not restart a running pulse.
    if (flgEmphasis == m_flgEmphasis) return;
    m_flgEmphasis = flgEmphasis;
    Util::ClearMyTween(m_rootEmphasis.get());
    // The pulse may have been stopped halfway, at 1.1 for example.
    m_rootEmphasis->transform().SetLocalScale({1, 1, 1});
    if (!flgEmphasis) return;
    MyTween* tween = MyTween::Add(m_rootEmphasis.get(), 0.3f, 0.0f, MyTween::Loop::PING_PONG_LOOP);
    tween->Scale({1.2f, 1.2f, 1.2f}, &MyTween::EaseSineInOut);
    tween->SetLoopDelay(0.01f);
    tween->SetPingPongDelay(0.05f);
}

}  // namespace game
