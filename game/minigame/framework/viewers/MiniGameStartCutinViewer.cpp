/*
 * Plays the opening of a turn as timed stages on objects that Init() builds once, so Init() has to
 * come first. SetInfo() picks the words on the board, ShowCutin() brings in band, lines and
 * character, ShowUserInfo() drops the board, and Hide() sends it away and resets the state for the
 * next turn. The tweens run beside the routines, which wait out fixed times; where a later step
 * depends on a tween's result, the tween is cleared and its value set outright. A subclass hangs
 * its character below m_rootCharactor and joins the drawing order through two hooks.
 */
#include "game/minigame/framework/viewers/MiniGameStartCutinViewer.h"

#include <algorithm>

#include "game/core/ConstantsColor.h"
#include "game/core/ConstantsResource.h"
#include "game/minigame/framework/viewers/ViewerParts.h"
#include "game/scene/BaseSceneController.h"
#include "game/sound/SoundManager.h"
#include "game/sound/VibrationManager.h"

namespace game {
namespace {

constexpr std::string_view ATLAS = "UIMiniGame";
constexpr std::string_view BAND_ATLAS = ConstantsResource::RES_SPRITE_ATLAS_UI_MINIGAME_UI_NAME;
// Relative to the band: one 200 high gets a shadow 214 high, and the extra 14 show as a dark rim.
constexpr float SHADOW_HEIGHT = 1.07f;
constexpr float OUTSIDE = 60.0f;  // beyond a view's width, where the lines start and end
// FROM is an offset from a line's resting place, so the top line starts at y 90 + 60 = 150. TO
// below is a position in itself: the same line leaves towards y 10.
constexpr Vec3 LINE_TOP_FROM{0, 60}, LINE_BOTTOM_FROM{0, -10};
constexpr Vec3 LINE_TOP_TO{0, 10}, LINE_BOTTOM_TO{0, -10};
constexpr Vec3 CLOSED{1, 0, 0}, STREAK{1, 0.02f, 1}, OPEN{1, 1, 1};
constexpr Vec3 DRIFT{100, 0};
constexpr float DRIFT_TIME = 60.0f;
constexpr float DARKNESS = 0.5f;
constexpr float BOARD_DROP_SCALE = 5.0f;
constexpr Vec3 BOARD_SHAKE{5, 3};
constexpr float PRACTICE_POP_SCALE = 1.4f, PRACTICE_SMALLEST = 0.77f;

using ParamType = CommonLabel::ParamType;
constexpr auto LABEL_PARAM_USER_NAME =
    CommonLabel::Look{MiniGameStartCutinViewer::LABEL_USER_NAME_SIZE, 312, 52, WHITE}
        .Outlined(BLACK, 5)
        .Heavy()
        .At({68, -5});

Vec3 Sideways(float x) { return {x, 0.0f}; }

}  // namespace

void MiniGameStartCutinViewer::Init() {
    m_root = Util::CreateGameObject(&gameObject(), "Root");
    m_rootBg = Util::CreateGameObject(m_root.get(), "Root Bg");
    m_rootBg->transform().SetLocalScale(CLOSED);
    m_panelOnBg = Util::CreateObject<UIPanel>(m_root.get(), "Panel On Bg");
    m_panelOnChara = Util::CreateObject<UIPanel>(m_root.get(), "Panel On Chara");
    m_panelForeground = Util::CreateObject<UIPanel>(m_root.get(), "Panel Foreground");

    // A child of this object and not of m_root, so that SetPos() can shift it against the rest.
    m_sprFade = CreateRenderer(&gameObject(), "Fade", BAND_ATLAS, "common_solid");
    m_sprFade->SetFill(SpriteFill::SLICED);
    m_sprFade->SetSize({BaseSceneController::COVER_SIZE, BaseSceneController::COVER_SIZE});
    m_sprFade->SetColor({0.0f, 0.0f, 0.0f, 0.0f});

    m_sprBg = CreateRenderer(m_rootBg.get(), "Bg", BAND_ATLAS, "cutin_bg");
    m_sprBg->gameObject().SetActive(false);
    m_sprBgShadow = CreateRenderer(m_rootBg.get(), "Bg Shadow", BAND_ATLAS, "cutin_bg");
    m_sprBgShadow->SetColor({0.0f, 0.0f, 0.0f});
    m_sprBgLineTop = CreateLine(*m_panelOnBg, "Line Top", "cmm_line_top", -5.0f);
    m_sprBgLineBottom = CreateLine(*m_panelOnChara, "Line Bottom", "cmm_line_bottom", 1.6f);
    m_rootCharactor = Util::CreateGameObject(&m_panelOnBg->gameObject(), "Root Character");

    m_spUserInfoBg =
        CommonSprite::Create(m_panelForeground->gameObject(), ATLAS, "username", SP_USER_INFO_BG);
    Tilt(*m_spUserInfoBg, 2.0f);
    m_spUserInfoBg->SetAlpha(0.0f);
    GameObject& board = m_spUserInfoBg->gameObject();
    m_spUserInfoAnatanoban = CommonSprite::Create(board, ATLAS, "anatanobandesu", {0, 10});
    m_spUserInfoChallenger = CommonSprite::Create(board, ATLAS, "tyousensya_", {-200, 30});
    Tilt(*m_spUserInfoChallenger, 12.0f);
    m_labelUserName = CommonLabel::Create(board, LABEL_PARAM_USER_NAME);
    m_labelUserName->textLabel->SetMarkUp(false);  // a name shows its brackets
    Tilt(*m_labelUserName, 1.0f);
    for (GameObject* words : board.Children()) words->SetActive(false);  // until SetInfo()

    m_practiceObj = Util::CreateObject<Widget>(&m_panelForeground->gameObject(), "Practice");
    m_practiceObj->transform().SetLocalPosition(DEFAULT_PRACTICE_POS);
    m_practiceObj->SetAlpha(0.0f);
    m_spPracticeBg = CommonSprite::Create(m_practiceObj->gameObject(), ATLAS, "fukidasi_rensyu");
    m_spPracticeTxt = CommonSprite::Create(m_practiceObj->gameObject(), ATLAS, "txt_rensyu");
}

SpriteRenderer* MiniGameStartCutinViewer::CreateLine(UIPanel& panel, std::string_view name,
                                                     std::string_view sprite, float angle) {
    SpriteRenderer* line = CreateRenderer(&panel.gameObject(), std::string(name), BAND_ATLAS, sprite);
    Tilt(*line, angle);
    line->SetColor(ConstantsColor::COLOR_SKELETON);
    return line;
}

// The band covers every phone; a wider window stretches it. The lines' ends lie outside the screen.
void MiniGameStartCutinViewer::FitView() {
    const auto width = static_cast<float>(BaseSceneController::ViewWidth());
    // Never below 1, so a band wider than the view keeps its size; the inner max() prevents a
    // division by zero.
    const float stretch = std::max(1.0f, width / std::max(1.0f, m_sprBg->Size().x));
    m_sprBg->transform().SetLocalScale({stretch, 1.0f, 1.0f});
    m_sprBgShadow->transform().SetLocalScale({stretch, SHADOW_HEIGHT, 1.0f});
    for (const auto& line : {m_sprBgLineTop, m_sprBgLineBottom}) {
        // Only the part without the edge has to fill the view: a picture 900 wide leaves 800, a
        // view of 1200 gives 1.5, and the line is drawn 1350 wide. A picture no wider than the
        // edge keeps scale 1.
        const float inner = line->Size().x - LINE_EDGE_SIZE;
        line->transform().SetLocalScale({inner > 0.0f ? width / inner : 1.0f, 1.0f, 1.0f});
    }
}

Order MiniGameStartCutinViewer::SetDepth(Order depth) {
    return SetDepths(SetDepthCharacter(depth), m_spUserInfoBg, m_spUserInfoAnatanoban, m_spUserInfoChallenger,
                     m_labelUserName, m_spPracticeBg, m_spPracticeTxt);
}

Order MiniGameStartCutinViewer::SetSortingOrder(Order sortingOrder) {
    // From back to front. The character comes between the two lines, so the top line passes behind
    // it and the bottom one in front. Each call starts from the order the last one returned, so a
    // new layer has to join the chain at its place in the picture.
    for (const auto& sprite : {m_sprFade, m_sprBgShadow, m_sprBg, m_sprBgLineTop})
        sortingOrder = sprite->SetSortingOrder(sortingOrder);
    sortingOrder = m_panelOnBg->SetOrder(sortingOrder);
    sortingOrder = SetSortingOrderCharacter(sortingOrder);
    sortingOrder = m_sprBgLineBottom->SetSortingOrder(sortingOrder);
    sortingOrder = m_panelOnChara->SetOrder(sortingOrder);
    return m_panelForeground->SetOrder(sortingOrder);
}

void MiniGameStartCutinViewer::SetInfo(bool self, std::string userName, bool showPractice) {
    // ShowCutin() reads m_self and ShowUserInfo() reads m_activePractice, so this has to be called
    // before them. On one's own turn the label keeps its former text but is switched off.
    m_self = self;
    m_activePractice = showPractice;
    m_spUserInfoAnatanoban->gameObject().SetActive(self);
    m_spUserInfoChallenger->gameObject().SetActive(!self);
    m_labelUserName->gameObject().SetActive(!self);
    if (!self) m_labelUserName->SetParam(ParamType::TEXT, userName);
}

void MiniGameStartCutinViewer::SetPos(Vec3 pos) {
    transform().SetLocalPosition(pos);
    // Cancels the move for the darkness: with pos (0, 50) it goes to (0, -50) below this object
    // and so stays where it was.
    m_sprFade->transform().SetLocalPosition(-pos);
}

void MiniGameStartCutinViewer::ClearTweens() {
    // The objects this class tweens. Another one that gets a tween has to be added here, or a
    // leftover could write over the values ShowCutin() and Hide() set.
    for (GameObject* object : {m_rootBg.get(), m_rootCharactor.get(), &m_sprBgLineTop->gameObject(),
                               &m_sprBgLineBottom->gameObject(), &m_sprFade->gameObject(),
                               &m_spUserInfoBg->gameObject(), &m_practiceObj->gameObject()})
        Util::ClearMyTween(object);
}

// Where the character just can't be seen.
float MiniGameStartCutinViewer::OutsideX() const {
    // For a character 400 wide and a view of 1200 this is 810: its near edge lies at 610, the view
    // ends at 600. A subclass has to set m_charactorWidth, which starts at 0, or part of the
    // character would show.
    return (m_charactorWidth + static_cast<float>(BaseSceneController::ViewWidth())) / 2.0f + 10.0f;
}

Routine MiniGameStartCutinViewer::ShowCutin() {
    gameObject().SetActive(true);
    ClearTweens();
    FitView();
    auto width = static_cast<float>(BaseSceneController::ViewWidth());
    m_rootBg->transform().SetLocalPosition(Sideways(-((m_sprBg->Size().x + width) / 2.0f + 10.0f)));
    m_rootBg->transform().SetLocalScale(CLOSED);
    // With the band off only the black shadow is drawn, and that is the streak.
    m_sprBg->gameObject().SetActive(false);
    m_rootCharactor->transform().SetLocalPosition(Sideways(-OutsideX()));
    m_sprBgLineTop->transform().SetLocalPosition(LINE_TOP_POS + LINE_TOP_FROM - Sideways(width + OUTSIDE));
    m_sprBgLineBottom->transform().SetLocalPosition(LINE_BOTTOM_POS + LINE_BOTTOM_FROM -
                                                    Sideways(width + OUTSIDE));
    for (const auto& line : {m_sprBgLineTop, m_sprBgLineBottom}) line->SetColor({});

    // A thin streak shoots in...
    MyTween::Add(m_rootBg.get(), 0.1f)->Scale(STREAK, &MyTween::EaseSineOut)->Move({}, &MyTween::EaseSineIn);
    co_await Seconds(0.1f);

    // ...and opens to a band.
    Util::ClearMyTween(m_rootBg.get());
    m_rootBg->transform().SetLocalPosition({});
    m_sprBg->gameObject().SetActive(true);
    MyTween::Add(&m_sprFade->gameObject(), 0.2f)->Fade(DARKNESS);
    MyTween::Add(m_rootBg.get(), 0.2f)->Scale(OPEN);
    co_await Seconds(0.2f);

    MyTween::Move(m_rootCharactor.get(), CHARA_POS, 0.3f);
    Sound(SeType::CHARA_CUTIN);
    if (m_self) VibrationManager::Vibration();
    // The lines follow the character by 0.02 and 0.04 seconds; the wait of 0.34 is the later delay
    // plus the 0.3 of the move.
    MyTween::Move(&m_sprBgLineBottom->gameObject(), LINE_BOTTOM_POS, 0.3f, 0.02f);
    MyTween::Move(&m_sprBgLineTop->gameObject(), LINE_TOP_POS, 0.3f, 0.04f);
    co_await Seconds(0.34f);

    // Not waited for: the character creeps on by 100 within a minute while the board is shown,
    // until Hide() stops it.
    MyTween::Add(m_rootCharactor.get(), DRIFT_TIME)->Move(CHARA_POS + DRIFT, &MyTween::EaseCubicOut);
}

void MiniGameStartCutinViewer::DropBoard() {
    m_spUserInfoBg->ClearMyTween();
    ClearTween(*m_practiceObj);
    m_spUserInfoBg->SetAlpha(0.0f);
    m_spUserInfoBg->transform().SetLocalScale(Scale(BOARD_DROP_SCALE));
    m_spUserInfoBg->transform().SetLocalPosition(SP_USER_INFO_BG);
    // Hidden by its zero scale and not by its alpha, so ShowUserInfo() has only to scale it up.
    // Without practice it stays at zero.
    m_practiceObj->transform().SetLocalScale({});
    m_practiceObj->SetAlpha(1.0f);
    MyTween::Add(&m_spUserInfoBg->gameObject(), 0.3f)
        ->Scale(Scale(1.0f), &MyTween::EaseExpoIn)
        ->FadeInUIWidget(&MyTween::EaseExpoIn);
}

Routine MiniGameStartCutinViewer::ShowUserInfo() {
    DropBoard();
    co_await Seconds(0.3f);

    ClearTween(*m_spUserInfoBg);
    m_spUserInfoBg->transform().SetLocalScale(Scale(1.0f));
    m_spUserInfoBg->SetAlpha(1.0f);
    Sound(SeType::YOUR_TURN);
    // Swings between the resting place and a point (5, 3) away. The loop has no end of its own, so
    // it is cleared after 0.1 seconds, and the position is put back because it can stop anywhere
    // on the way.
    MyTween::Add(&m_spUserInfoBg->gameObject(), 0.01f, 0.0f, MyTween::Loop::PING_PONG_LOOP)
        ->Move(SP_USER_INFO_BG + BOARD_SHAKE, &MyTween::EaseLiner);
    co_await Seconds(0.1f);

    ClearTween(*m_spUserInfoBg);
    m_spUserInfoBg->transform().SetLocalPosition(SP_USER_INFO_BG);
    if (!m_activePractice) co_return;
    co_await Seconds(0.1f);

    m_practiceObj->transform().SetLocalScale(Scale(0.2f));
    MyTween::Add(&m_practiceObj->gameObject(), 0.2f)
        ->Scale(Scale(PRACTICE_POP_SCALE), &MyTween::EaseCubicOut)
        ->OnFinish = Bind(this, &MiniGameStartCutinViewer::PulsePractice);
    co_await Seconds(0.2f);
}

void MiniGameStartCutinViewer::PulsePractice() {
    Sound(SeType::PRACTICE, 1.0f, 0.2f);
    GameObject* practice = &m_practiceObj->gameObject();
    // Shrinks from 1.4 to 0.77, then swings between 0.77 and 0.8. The loop has to wait for
    // OnFinish because it begins at the scale it finds. It outlives ShowUserInfo() and ends with
    // ClearTweens().
    MyTween::Add(practice, 0.28f)->Scale(Scale(PRACTICE_SMALLEST), &MyTween::EaseQuadInOut)->OnFinish =
        Bind(this, [this] {
            MyTween::Add(&m_practiceObj->gameObject(), 0.25f, 0.0f, MyTween::Loop::PING_PONG_LOOP)
                ->Scale(Scale(PRACTICE_SCALE_MIN), &MyTween::EaseSineInOut);
        });
}

Routine MiniGameStartCutinViewer::Hide() {
    float width = static_cast<float>(BaseSceneController::ViewWidth()) + OUTSIDE;
    // Ends the drift, which would otherwise pull against the way out.
    Util::ClearMyTween(m_rootCharactor.get());
    MyTween::Add(&m_sprBgLineTop->gameObject(), 0.15f)
        ->Move(Sideways(width) + LINE_TOP_TO, &MyTween::EaseSineIn)
        ->FadeOut();
    MyTween::Add(&m_sprBgLineBottom->gameObject(), 0.15f)
        ->Move(Sideways(width), &MyTween::EaseSineIn)
        ->FadeOut();
    MyTween::Add(m_rootCharactor.get(), 0.15f)->Move(Sideways(OutsideX()), &MyTween::EaseBackIn);
    m_spUserInfoBg->Fade(0.0f, 0.15f);
    MyTween::Add(&m_practiceObj->gameObject(), 0.15f)->FadeOutUIWidget();
    // Darkness and band go once the rest has left: 0.15 of delay plus 0.3 makes 0.45 seconds, so
    // the wait of 0.55 leaves 0.1 to spare.
    MyTween::Add(&m_sprFade->gameObject(), 0.3f, 0.15f)->FadeOut();
    MyTween::Add(m_rootBg.get(), 0.3f, 0.15f)->Scale(CLOSED, &MyTween::EaseSineOut);
    co_await Seconds(0.55f);

    // The clearing comes first, or a tween still at work could overwrite the end state set below.
    // The object is switched off last.
    ClearTweens();
    m_rootCharactor->transform().SetLocalPosition(Sideways(OutsideX()));
    m_sprBgLineTop->transform().SetLocalPosition(Sideways(width) + LINE_TOP_TO);
    m_sprBgLineBottom->transform().SetLocalPosition(Sideways(width) + LINE_BOTTOM_TO);
    for (const auto& line : {m_sprBgLineTop, m_sprBgLineBottom})
        line->SetColor(ConstantsColor::COLOR_SKELETON);
    m_sprFade->SetColor({0.0f, 0.0f, 0.0f, 0.0f});
    m_rootBg->transform().SetLocalScale(CLOSED);
    m_spUserInfoBg->SetAlpha(0.0f);
    m_practiceObj->SetAlpha(0.0f);
    gameObject().SetActive(false);
}

}  // namespace game
