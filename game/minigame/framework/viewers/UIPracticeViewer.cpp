/*
 * Shows a balloon with a word in the upper right corner, fading in and then pulsing while it is
 * up. SetState() swaps both pictures, Show() starts the pulse on the pivot and the fades on the
 * sprites, and Hide() fades them out before it switches the object off. OnFrame() places the
 * object and not the pivot, so place and pulse don't disturb each other.
 */
#include "game/minigame/framework/viewers/UIPracticeViewer.h"

#include "game/minigame/framework/viewers/ViewerParts.h"
#include "game/scene/BaseSceneController.h"

namespace game {
namespace {

constexpr std::string_view ATLAS = "UIMiniGame";
constexpr float FROM_RIGHT = 22.0f, FROM_TOP = 45.0f;
constexpr float TILT = -8.4f;
constexpr float WORD_SCALE = 0.85f;
constexpr float PULSE_SCALE = 0.96f, PULSE_TIME = 0.2f;

}  // namespace

UIPracticeViewer* UIPracticeViewer::CreateObject(GameObject* parent, bool activeFlg) {
    return Util::CreateObject<UIPracticeViewer>(parent, "UIPracticeViewer", activeFlg);
}

void UIPracticeViewer::Init() {
    m_pivotObj = Util::CreateGameObject(&gameObject(), "pivot");
    m_spBg = CommonSprite::Create(*m_pivotObj, ATLAS, SP_BG_NAME[State::PRACTICE]);
    m_spTxt = CommonSprite::Create(*m_pivotObj, ATLAS, SP_TXT_NAME[State::PRACTICE]);
    m_spTxt->transform().SetLocalScale(Scale(WORD_SCALE));
    for (const auto& sprite : {m_spBg, m_spTxt}) sprite->SetAlpha(0.0f);
    // A word of 200 x 100 gives (-100, -50): the balloon is drawn left and down, away from the
    // corner.
    m_pivotObj->transform().SetLocalPosition(
        {static_cast<float>(-(m_spTxt->width() / 2)), static_cast<float>(-(m_spTxt->height() / 2))});

    transform().SetLocalScale(Scale(SCALE));
    Tilt(*this, TILT);
    SetDepth(0);
    SetState(State::PRACTICE);
}

Order UIPracticeViewer::SetDepth(Order depth) { return SetDepths(depth, m_spBg, m_spTxt); }

void UIPracticeViewer::SetState(State state) {
    m_state = state;
    m_spBg->SetImage(SP_BG_NAME[state]);
    m_spTxt->SetImage(SP_TXT_NAME[state]);
}

void UIPracticeViewer::Show() {
    // Returns before anything is touched, so a balloon already up stays up.
    if (m_state == State::PRODUCTION) return;
    gameObject().SetActive(true);
    OnFrame();
    ClearTween(*this);
    m_pivotObj->transform().SetLocalScale(Scale(1.0f));
    MyTween::Add(m_pivotObj.get(), PULSE_TIME, 0.0f, MyTween::Loop::PING_PONG_LOOP)
        ->Scale(Scale(PULSE_SCALE), &MyTween::EaseLiner);
    for (const auto& sprite : {m_spBg, m_spTxt}) {
        // Drops a fade left by Hide(), whose finish would switch the object off.
        sprite->ClearMyTween();
        sprite->Fade(0.0f, 1.0f, 0.12f);
    }
}

void UIPracticeViewer::Hide(bool immediate) {
    if (immediate) {
        gameObject().SetActive(false);
        return;
    }
    m_spBg->Fade(0.0f, 0.1f);
    // Both fades take 0.1 s, so the finish of one serves for both.
    m_spTxt->Fade(0.0f, 0.1f)->OnFinish = Bind(this, [this] { gameObject().SetActive(false); });
}

void UIPracticeViewer::OnFrame() {
    const Vec3 corner{BaseSceneController::SafeAreaRightWidth(0.0f) - FROM_RIGHT,
                      BaseSceneController::SafeAreaTopHeight(0.0f) - FROM_TOP};
    transform().SetLocalPosition(corner + showPosOffset);
}

}  // namespace game
