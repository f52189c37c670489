/*
 * Slides a name board with a text in from the left edge for the player's turn, or switches to a
 * second label for a spectator. The board hangs on a pivot that moves, while OnFrame() keeps the
 * object itself at the window's edge. SetState() picks the text and has to come before Show() and
 * Hide(), because both choose their way by m_state.
 */
#include "game/minigame/framework/viewers/UIPlayStatusViewer.h"

#include "game/core/ConstantsColor.h"
#include "game/minigame/framework/viewers/ViewerParts.h"
#include "game/scene/BaseSceneController.h"

namespace game {
namespace {

constexpr float OVERSHOOT = 5.0f;
constexpr Vec3 FRONT_POS{-12, 17};
constexpr float TEXT_TILT = -2.0f;

using ParamType = CommonLabel::ParamType;
constexpr auto TEXT_PARAM = CommonLabel::Look{44, 220, 44}.Outlined(WHITE, 4).Heavy().Spaced(0);
constexpr auto SPECTATOR_PARAM =
    CommonLabel::Look{UIPlayStatusViewer::LABEL_TXT2_SIZE, 500, 100, Color{0.83f, 0.075f, 0.075f, 0.0f}}
        .Outlined(WHITE, 6)
        .Spaced(0)
        .At({-2, -6.8f});

}  // namespace

UIPlayStatusViewer* UIPlayStatusViewer::CreateObject(GameObject* parent, bool activeFlg) {
    return Util::CreateObject<UIPlayStatusViewer>(parent, "UIPlayStatusViewer", activeFlg);
}

void UIPlayStatusViewer::Init() {
    m_pivotObj = Util::CreateGameObject(&gameObject(), "pivot");
    m_spBg = CommonSprite::Create(*m_pivotObj, "UI", "name_board_1");
    m_spBg->SetPivot(Pivot::BOTTOM_RIGHT);
    m_spBg->SetColor(ConstantsColor::GetMatchingNameBgBackColor(0));
    m_spFg = CommonSprite::Create(m_spBg->gameObject(), "UI", "name_board_2", FRONT_POS);
    m_spFg->SetPivot(Pivot::BOTTOM_RIGHT);
    m_spFg->SetColor(ConstantsColor::GetMatchingNameBgFrontColor(0));

    m_labelText = CommonLabel::Create(m_spBg->gameObject(), TEXT_PARAM);
    // The board's origin is its lower right corner, so half its width to the left and half its
    // height up is its middle; the text sits 19 below that.
    m_labelText->transform().SetLocalPosition(
        {-0.5f * static_cast<float>(m_spBg->width()), 0.5f * static_cast<float>(m_spBg->height()) - 19.0f});
    Tilt(*m_labelText, TEXT_TILT);
    m_labelText2 = CommonLabel::Create(gameObject(), SPECTATOR_PARAM, TXT_STATE_RES_NAME[State::SPECTATOR]);

    OnFrame();
    m_spBg->SetAlpha(0.0f);  // a window that grows must not find it there
    SetDepth(0);
    SetState(State::PLAYER);
}

void UIPlayStatusViewer::OnFrame() {
    // On a view 640 wide the origin lies at x = -320, the left edge.
    transform().SetLocalPosition({static_cast<float>(BaseSceneController::ViewWidth()) * -0.5f,
                                  -(BaseSceneController::SafeAreaBottomHeight(0.5f) - 32.0f)});
}

Order UIPlayStatusViewer::SetDepth(Order depth) { return SetDepths(depth, m_spBg, m_spFg, m_labelText); }

void UIPlayStatusViewer::SetState(State state) {
    m_state = state;
    m_labelText->SetParam(ParamType::TEXT, TXT_STATE_RES_NAME[state]);
    m_labelText2->gameObject().SetActive(state == State::SPECTATOR);
}

void UIPlayStatusViewer::Show() {
    gameObject().SetActive(true);
    if (m_state == State::SPECTATOR) return;
    OnFrame();
    // A Hide() still under way would switch the object off when its tween finishes, so that tween
    // goes first.
    Util::ClearMyTween(m_pivotObj.get());
    m_labelText2->ClearMyTween();
    m_spBg->SetAlpha(1.0f);
    m_pivotObj->transform().SetLocalPosition({});
    // Slides 5 too far, to 336 + 5 = 341, and then back to 336.
    MyTween::Add(m_pivotObj.get(), 0.6f)
        ->Move({SHOW_POS_X_OFFSET + OVERSHOOT, 0.0f}, &MyTween::EaseSineOut)
        ->OnFinish = Bind(this, [this] {
        MyTween::Add(m_pivotObj.get(), 0.1f)->Move({SHOW_POS_X_OFFSET * SCALE, 0.0f}, &MyTween::EaseSineIn);
    });
}

void UIPlayStatusViewer::Hide(float time) {
    if (!gameObject().ActiveSelf()) return;
    Util::ClearMyTween(m_pivotObj.get());
    // A spectator's label fades in a fixed 0.2 s; `time` counts for the board alone. Either way
    // the object goes off when the tween has finished.
    MyTween* end = m_state == State::SPECTATOR
                       ? m_labelText2->Fade(0.0f, 0.2f)
                       : MyTween::Add(m_pivotObj.get(), time)->Move({}, &MyTween::EaseLiner);
    if (end) end->OnFinish = Bind(this, [this] { gameObject().SetActive(false); });
}

}  // namespace game
