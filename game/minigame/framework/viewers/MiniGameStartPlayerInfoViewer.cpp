/*
 * Announces whose turn it is with two boards that slide across the view and a text on them. Init()
 * builds the parts, SetInfo() chooses between one's own turn and a challenger's, and Show() moves
 * the parts to their starting places before it plays the matching routine. The practice balloon
 * runs beside that routine on its own delays. Hide() reads the same choice again to pick the way
 * out, so SetInfo() for the next turn has to wait until Hide() is done.
 */
#include "game/minigame/framework/viewers/MiniGameStartPlayerInfoViewer.h"

#include <algorithm>

#include "engine/base/Numbers.h"
#include "game/core/Chance.h"
#include "game/minigame/framework/viewers/ViewerParts.h"
#include "game/scene/BaseSceneController.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

constexpr std::string_view ATLAS = "UIMiniGame";
constexpr float SLIDE_TIME = 0.2f;
constexpr float NAME_ANGLE = 10.0f, GLITTER_ANGLE = -10.0f;
constexpr Color SPARK_RED{1.0f, 0.23f, 0.42f, 0.45f}, SPARK_GREEN{0.24f, 0.9f, 0.55f, 0.3f};
constexpr Vec3 SPARK_LOW{0, -15}, SPARK_HIGH{0, 15};
constexpr float SHAKE_STEP = 0.015f, SHAKE_TIME = 0.22f, SHAKE_SIZE = 30.0f;

using ParamType = CommonLabel::ParamType;
constexpr auto LABEL_PARAM_USER_NAME = CommonLabel::Look{52, 330, 55, WHITE}.Outlined(BLACK, 6).Heavy();

float HalfView() { return static_cast<float>(BaseSceneController::ViewWidth()) * 0.5f; }

void Slide(Component& part, Vec3 pos, float delay = 0.0f) {
    MyTween::Move(&part.gameObject(), pos, SLIDE_TIME, delay);
}

}  // namespace

void MiniGameStartPlayerInfoViewer::Init() {
    m_spBgLeft = CommonSprite::Create(gameObject(), ATLAS, SP_TYOUSENSYA_BG_1_L);
    // The pivots are the inner edges, so the position of the left board is that of its right edge,
    // and the other way round for the right board. The In and Out positions count on this.
    m_spBgLeft->SetPivot(Pivot::RIGHT);
    m_spBgRight = CommonSprite::Create(gameObject(), ATLAS, SP_TYOUSENSYA_BG_1_R);
    m_spBgRight->SetPivot(Pivot::LEFT);
    m_spText = CommonSprite::Create(gameObject(), ATLAS, "");
    m_spText->SetSpriteType(UIBasicSprite::Type::FILLED);
    m_spText->SetFillDirection(UIBasicSprite::FillDirection::RADIAL_180);

    auto spark = [](GameObject& parent, std::string_view sprite, int32_t wide, int32_t high) {
        CommonSprite* created = CommonSprite::Create(parent, "MyEffect", sprite);
        created->SetImageSize(created->width() * wide, created->height() * high);
        return created;
    };
    m_spEffect1 = spark(m_spText->gameObject(), "kiran_m", 2, 3);
    m_spEffect1->SetAlpha(0.0f);
    Tilt(*m_spEffect1, GLITTER_ANGLE);
    // Both sparks hang below the glitter and travel with it, so their own sweep only has to move
    // them up and down. Only the glitter's alpha is switched later.
    m_spEffect2 = spark(m_spEffect1->gameObject(), "bowan_s", 2, 2);
    m_spEffect2->SetColor(SPARK_RED);
    Tilt(*m_spEffect2, 15.0f);
    m_spEffect3 = spark(m_spEffect1->gameObject(), "bowan_s", 2, 2);
    m_spEffect3->SetColor(SPARK_GREEN);

    m_practiceObj = Util::CreateGameObject(&gameObject(), "Practice");
    m_practiceObj->SetActive(false);
    m_spPracticeBg = CommonSprite::Create(*m_practiceObj, ATLAS, "fukidasi_honban");
    m_spPracticeBg->SetImageSize(m_spPracticeBg->width(),
                                 RoundToInt(static_cast<double>(m_spPracticeBg->height()) * 1.1));
    m_spPracticeBg->gameObject().SetName("bg");
    m_spPracticeTxt = CommonSprite::Create(*m_practiceObj, ATLAS, "txt_rensyu", {-16, 5});
    m_spPracticeTxt->gameObject().SetName("txt");

    m_labelUserName = CommonLabel::Create(gameObject(), LABEL_PARAM_USER_NAME);
    m_labelUserName->textLabel->SetMarkUp(false);  // a name shows its brackets
    Tilt(*m_labelUserName, NAME_ANGLE);
    // Has to come last, since it numbers the parts made above.
    SetDepth(0);
}

Order MiniGameStartPlayerInfoViewer::SetDepth(Order depth) {
    return SetDepths(depth, m_spBgLeft, m_spBgRight, m_spText, m_spEffect1, m_spEffect2, m_spEffect3,
                     m_labelUserName, m_spPracticeBg, m_spPracticeTxt);
}

void MiniGameStartPlayerInfoViewer::SetInfo(bool self, std::string userName, bool showPractice) {
    m_flgSelf = self;
    m_activePractice = showPractice;
    m_spText->SetImage(self ? SP_TEXT_NAME_ANATA_NO_BAN : SP_TEXT_NAME_TYOUSENSYA);
    m_spText->transform().SetLocalPosition(self ? SP_TEXT_ANATA_NO_BAN_POS : SP_TEXT_TYOUSENSYA_IN_POS);
    m_labelUserName->SetParam(ParamType::TEXT, self ? "" : userName);
}

// Both reach out of the screen, however wide it is.
void MiniGameStartPlayerInfoViewer::SetBoards(std::string_view left, std::string_view right) {
    m_spBgLeft->SetImage(left);
    m_spBgRight->SetImage(right);
    // With a view of 1200 a board is at least 1240 wide. The left one, with its right edge at 615,
    // then reaches from -625 to 615 and covers the whole view.
    for (const auto& board : {m_spBgLeft, m_spBgRight})
        board->SetImageSize(std::max(board->width(), BaseSceneController::ViewWidth() + 40), board->height());
}
Vec3 MiniGameStartPlayerInfoViewer::GetInPosSpBgLeft() const {
    return {std::max(SP_BG_LEFT_IN_POS.x, HalfView() + 15.0f), SP_BG_LEFT_IN_POS.y};
}
Vec3 MiniGameStartPlayerInfoViewer::GetOutPosSpBgLeft() const {
    return {-(HalfView() + 10.0f), SP_BG_LEFT_IN_POS.y};
}
Vec3 MiniGameStartPlayerInfoViewer::GetOutPosSpBgRight() const {
    return {HalfView() + 10.0f, SP_BG_RIGHT_IN_POS.y};
}
Vec3 MiniGameStartPlayerInfoViewer::GetOutPosSpTextTyousensya() const {
    // The text is placed by its middle, so half its width is added: 300 wide in a view of 1200
    // gives -760, with its right edge at -610. It comes from 20 below its place, while the name
    // leaves to 20 above its own, along the slant.
    return {-(HalfView() + static_cast<float>(m_spText->width()) * 0.5f + 10.0f),
            SP_TEXT_TYOUSENSYA_IN_POS.y - 20.0f};
}
Vec3 MiniGameStartPlayerInfoViewer::GetOutPosLabelUserName() const {
    return {HalfView() + m_labelUserName->GetStringWidth() * 0.5f + 10.0f, LABEL_USER_NAME_IN_POS.y + 20.0f};
}

void MiniGameStartPlayerInfoViewer::Prepare() {
    gameObject().SetActive(true);
    // Tweens left from an earlier showing would move the parts away from the starting values set
    // below.
    for (const auto& sprite :
         {m_spBgLeft, m_spBgRight, m_spText, m_spEffect1, m_spPracticeBg, m_spPracticeTxt})
        sprite->ClearMyTween();
    m_labelUserName->ClearMyTween();
    Util::ClearMyTween(m_practiceObj.get());

    m_spBgLeft->transform().SetLocalPosition(GetOutPosSpBgLeft());
    m_spBgRight->transform().SetLocalPosition(GetOutPosSpBgRight());
    m_practiceObj->transform().SetLocalPosition(m_practicePos);
    m_practiceObj->transform().SetLocalScale(Scale(PRACTICE_SCALE_MAX));
    for (const auto& sprite : {m_spText, m_spEffect1, m_spPracticeBg, m_spPracticeTxt})
        sprite->SetAlpha(0.0f);
    m_labelUserName->transform().SetLocalPosition(LABEL_USER_NAME_IN_POS);
    m_labelUserName->SetAlpha(0.0f);
    m_practiceObj->SetActive(m_activePractice);
}

Routine MiniGameStartPlayerInfoViewer::Show() {
    Prepare();
    // Not waited for. The balloon lands after 0.6 + 0.3 = 0.9 seconds, while ShowSelf() lasts 1.2
    // and ShowChallenger() 1.1.
    if (m_activePractice) ShowPractice();
    if (m_flgSelf) {
        co_await ShowSelf();
    } else {
        co_await ShowChallenger();
    }
}

void MiniGameStartPlayerInfoViewer::ShowPractice() {
    constexpr float DELAY = 0.6f;
    MyTween::Add(m_practiceObj.get(), 0.3f, DELAY)->Scale(Scale(PRACTICE_SCALE_MIN), &MyTween::EaseExpoIn);
    m_spPracticeBg->Fade(0.0f, 1.0f, 0.3f, DELAY, &MyTween::EaseExpoIn);
    // Only this one of the three tweens carries the callback, so the shake and the sound come
    // once, at the moment the balloon lands.
    m_spPracticeTxt->Fade(0.0f, 1.0f, 0.3f, DELAY, &MyTween::EaseExpoIn)->OnFinish = Bind(this, [this] {
        FukidashiVibration();
        Sound(SeType::GIRI2_CUTIN_GUILLOTIN);
    });
}

Routine MiniGameStartPlayerInfoViewer::ShowSelf() {
    SetBoards(SP_TYOUSENSYA_BG_1_L, SP_TYOUSENSYA_BG_1_R);
    m_spText->transform().SetLocalPosition(SP_TEXT_ANATA_NO_BAN_POS);
    m_spText->transform().SetLocalScale(Scale(1.0f));
    m_spText->SetFillAmount(0.0f);
    m_spText->SetAlpha(1.0f);
    Slide(*m_spBgLeft, GetInPosSpBgLeft());
    Slide(*m_spBgRight, SP_BG_RIGHT_IN_POS, 0.1f);
    co_await Seconds(0.3f);

    // The text is uncovered in the same 0.3 seconds in which the glitter crosses it. The two
    // sparks move against each other, from -15 to 15 and back, and meet halfway.
    m_spText->TweenFill(0.3f);
    auto sweep = [](CommonSprite& sprite, Vec3 from, Vec3 to) {
        sprite.transform().SetLocalPosition(from);
        MyTween::Add(&sprite.gameObject(), 0.3f)->Move(to, &MyTween::EaseLiner);
    };
    m_spEffect1->SetAlpha(1.0f);
    sweep(*m_spEffect1, SP_EFFECT_1_START_POS, SP_EFFECT_1_END_POS);
    sweep(*m_spEffect2, SPARK_LOW, SPARK_HIGH);
    sweep(*m_spEffect3, SPARK_HIGH, SPARK_LOW);
    co_await Seconds(0.3f);
    m_spEffect1->SetAlpha(0.0f);
    co_await Seconds(0.6f);
}

Routine MiniGameStartPlayerInfoViewer::ShowChallenger() {
    SetBoards(SP_TYOUSENSYA_BG_2_L, SP_TYOUSENSYA_BG_2_R);
    // ShowSelf() starts the fill at 0; here the text slides in whole.
    m_spText->SetFillAmount(1.0f);
    m_spText->transform().SetLocalPosition(GetOutPosSpTextTyousensya());
    m_labelUserName->transform().SetLocalScale(Scale(2.0f));
    Tilt(*m_labelUserName, NAME_ANGLE);
    Slide(*m_spBgLeft, GetInPosSpBgLeft());
    MyTween::Add(&m_spText->gameObject(), 0.3f, 0.1f)
        ->Move(SP_TEXT_TYOUSENSYA_IN_POS, &MyTween::EaseBackOut)
        ->FadeInUIWidget();
    co_await Seconds(0.6f);

    Slide(*m_spBgRight, SP_BG_RIGHT_IN_POS);
    // The delay of 0.2 is the time the board needs to slide in, so the name shrinks from double
    // size onto a board at rest. With the 0.3 of the tween this makes the wait of 0.5.
    MyTween::Add(&m_labelUserName->gameObject(), 0.3f, 0.2f)
        ->Scale(Scale(1.0f), &MyTween::EaseBackIn)
        ->FadeInUIWidget();
    co_await Seconds(0.5f);
}

Routine MiniGameStartPlayerInfoViewer::Hide() {
    // A call without a showing, or a second one after the first has finished, ends here.
    if (!gameObject().ActiveSelf()) co_return;
    constexpr float PRACTICE_DELAY = 0.06f, PRACTICE_TIME = 0.25f;
    if (m_practiceObj->ActiveSelf()) {
        Util::ClearMyTween(m_practiceObj.get());
        MyTween::Add(m_practiceObj.get(), PRACTICE_TIME, PRACTICE_DELAY)->Scale({}, &MyTween::EaseBackIn);
    }
    if (m_flgSelf) {
        m_spText->Fade(0.0f, 0.05f, &MyTween::EaseExpoOut);
    } else {
        Slide(*m_spText, GetOutPosSpTextTyousensya());
        Slide(*m_labelUserName, GetOutPosLabelUserName());
    }
    Slide(*m_spBgLeft, GetOutPosSpBgLeft());
    Slide(*m_spBgRight, GetOutPosSpBgRight());
    co_await Seconds(SLIDE_TIME);
    // The balloon needs 0.06 + 0.25 = 0.31 seconds, longer than the boards. After the 0.2 already
    // waited this adds 0.21, which leaves 0.1 to spare before everything is switched off.
    if (m_practiceObj->ActiveSelf()) co_await Seconds(PRACTICE_DELAY + PRACTICE_TIME - SLIDE_TIME + 0.1f);
    gameObject().SetActive(false);
}

// A tween's callback can't wait for a routine, so the shake is started as one of its own.
void MiniGameStartPlayerInfoViewer::FukidashiVibration() { StartRoutine(Shake()); }

Routine MiniGameStartPlayerInfoViewer::Shake() {
    // Read once and restored at the end, so the balloon has to stand still when the shake begins.
    const Vec3 rest = m_practiceObj->transform().LocalPosition();
    // Makes 14 steps, as 14 * 0.015 = 0.21 still fits into 0.22. The size falls along a quarter of
    // a cosine, from 29.8 at the first step to about 2.1 at the last, and each axis moves by up to
    // half of it either way. Each offset starts from rest, so the steps don't add up.
    for (float t = SHAKE_STEP; t <= SHAKE_TIME; t += SHAKE_STEP) {
        float size = SHAKE_SIZE * CosDegrees(90.0f * t / SHAKE_TIME);
        auto away = [size] { return Chance().Float(-0.5f, 0.5f) * size; };
        m_practiceObj->transform().SetLocalPosition(rest + Vec3(away(), away()));
        co_await Seconds(SHAKE_STEP);
    }
    m_practiceObj->transform().SetLocalPosition(rest);
}

}  // namespace game
