/*
 * Builds and moves what lies over the duel: shouting onlookers, balloons, the aim line, the board
 * with its clock and the drag hint. `Create` makes the pieces once, and `Reset` hides them or
 * moves them off screen and stops whatever still runs. The routines play the scenes before the
 * shot and can be awaited in turn. For the clock, `CountStart` sets the limit, then `Count` is
 * called once a frame until it returns false.
 */
#include "game/minigame/games/Zovazudov/Overlay.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "game/core/Util.h"
#include "game/minigame/framework/effects/Arrow.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"
#include "game/minigame/games/Zovazudov/Zovazudov.h"

namespace game::zovazudov {
namespace {

// The bullet runs from -230 to 250 on the board.
constexpr float BULLET_LEFT_POSX = -230.0f, BULLET_WAY = 480.0f;
constexpr float SHOWN_Y = -110.0f, HIDDEN_Y = 100.0f;  // from the screen's upper edge
// Relative to each onlooker's place at the lower screen edge; rising ends at zero there.
constexpr Vec3 GAYA_BELOW{0, -850};

}  // namespace

Overlay* Overlay::Create(GameObject& ui, float viewHeight) {
    auto* overlay = Util::CreateObject<Overlay>(&ui, "Overlay");
    GameObject& root = overlay->gameObject();
    Pictures pictures{ATLAS, 1};
    overlay->m_boardUp = 0.5f * viewHeight;

    constexpr std::string_view GAYA[] = {"gaya_l", "gaya_r"};
    for (size_t i = 0; i < std::size(GAYA); ++i) {
        GameObject* place = Util::CreateGameObject(&root, i == 0 ? "Gaya_L" : "Gaya_R");
        // Heights are measured from the middle of the screen: a view of 1600 puts this at -810, so
        // the lower edge of the risen picture lies 10 below the screen.
        place->transform().SetLocalPosition({i == 0 ? -150.0f : 160.0f, -0.5f * viewHeight - 10.0f});
        overlay->m_gaya[i] = pictures.Add(*place, "Sprite", GAYA[i], GAYA_BELOW, Pivot::BOTTOM);
    }

    overlay->m_indicateLine = pictures.Add(root, "IndicateLine", "aim_line");
    overlay->m_indicateLabel = pictures.Text(root, "IndicateLabel", 50, 5.0f, "この高さで撃つ！");
    overlay->m_hint = pictures.Text(root, "IndicateLabel2", 46, 5.0f, "下へドラッグして\nのけぞれ！");

    GameObject* board = Util::CreateGameObject(&root, "BulletPreview");
    overlay->m_board = board;
    pictures.Add(*board, "Board", "board");
    overlay->m_boardBullet = pictures.Add(*board, "Bullet", "board_bullet");
    // A child of the board, so it rides along when the board slides and needs just its own offset.
    overlay->m_timer = Util::CreateGameObject(board, "Timer");
    pictures.Add(*overlay->m_timer, "Plate", "board_timer");
    overlay->m_num1 =
        pictures.Digits(*overlay->m_timer, "num1", "clock_number_56x73", Pivot::CENTER, {-29, 0});
    overlay->m_num2 =
        pictures.Digits(*overlay->m_timer, "num2", "clock_number_56x73", Pivot::CENTER, {29, 0});

    overlay->m_balloon1 = pictures.Add(root, "Balloon_1", "balloon", {135, 130});
    overlay->m_words = pictures.Text(overlay->m_balloon1->gameObject(), "Text", 44, 0.0f, "");
    overlay->m_words->transform().SetLocalPosition({0, 14});
    overlay->m_balloon2 = pictures.Add(root, "Balloon_2", "start_burst", {0, 230});

    overlay->m_arrow = Arrow::CreateObject(&root, false);
    overlay->m_arrow->Init();
    overlay->m_arrow->SetDirection(Arrow::Dir::DOWN, true);
    overlay->m_arrow->SetSpeed(1.25f);
    overlay->m_arrow->SetSortingOrder(11);
    overlay->m_arrow->transform().SetLocalAngles({0, 0, 10});
    overlay->m_arrow->transform().SetLocalScale({0.9f, 0.5f, 1.0f});
    return overlay;
}

void Overlay::Reset() {
    // Comes first, since a routine still waiting in `ShowLine` or `StartSignal` would switch its
    // pieces on again after they are hidden.
    StopRoutines();
    for (const auto& sprite : {m_balloon1, m_balloon2, m_indicateLine}) {
        Util::ClearMyTween(&sprite->gameObject());
        sprite->gameObject().SetActive(false);
    }
    // `FadeLine` leaves the line transparent, and neither `ShowLine` nor `KeepLine` restores it.
    m_indicateLine->SetAlpha(1.0f);
    m_isLineKept = false;
    m_indicateLabel->gameObject().SetActive(false);
    for (const auto& gaya : m_gaya) {
        gaya->ClearMyTween();
        gaya->transform().SetLocalPosition(GAYA_BELOW);
        gaya->SetAlpha(0.0f);
    }
    ShowHint(false, {});
    // Cleared before the places are set, or a running slide would carry board and clock off again.
    for (GameObject* object : {m_board.get(), m_timer.get()}) Util::ClearMyTween(object);
    m_board->transform().SetLocalPosition({0, m_boardUp + HIDDEN_Y});
    m_timer->transform().SetLocalPosition({0, 40});
    m_boardBullet->gameObject().SetActive(false);
}

// ---------------------------------------------------------------------------------------------------------
// Before the shot

void Overlay::Announce(std::string_view words) {
    m_words->SetParam(CommonLabel::ParamType::TEXT, words);
    m_balloon1->gameObject().SetActive(true);
    MiniGameToolbox::Common_BalloonControl(&m_balloon1->gameObject(), 1.7f);
}

// The second onlooker starts a second after the first. The routine ends 0.1 seconds after that,
// while the second is still rising, so the caller goes on without waiting for the fades.
Routine Overlay::Gaya() {
    constexpr float RISE = 0.5f;
    constexpr SeType SHOUTS[] = {SeType::GIRI2_BOICE_START_YAJI_1, SeType::GIRI2_BOICE_START_YAJI_2};
    for (size_t i = 0; i < m_gaya.size(); ++i) {
        // The callback runs after this turn of the loop has ended, so it captures its own copy of
        // the reference.
        Ref<CommonSprite> gaya = m_gaya[i];
        gaya->SetAlpha(1.0f);
        gaya->transform().SetLocalPosition(GAYA_BELOW);
        Sound(SHOUTS[i]);
        MyTween::Add(&gaya->gameObject(), RISE)->Move({}, &MyTween::EaseCubicOut)->OnFinish +=
            Bind(this, [gaya] { MyTween::Add(&gaya->gameObject(), 0.5f, 1.0f)->FadeUIWidget(0.0f); });
        co_await Seconds(i == 0 ? 1.0f : 0.1f);
    }
}

Routine Overlay::StartSignal() {
    GameObject& balloon = m_balloon2->gameObject();
    balloon.SetActive(true);
    Sound(SeType::MINUT_RES_WORST);
    co_await MiniGameToolbox::Progress(0.5f, Bind(this, [this](float part) {
                                           // A swing that dies out: the scale starts at 1.5, is
                                           // 0.55 at a tenth of the way and settles at 1 after
                                           // five full swings.
                                           const float bounce =
                                               0.5f * (1.0f - part) * std::cos(10.0f * 3.1415927f * part);
                                           const float scale = 1.0f + bounce;
                                           m_balloon2->transform().SetLocalScale({scale, scale, 1});
                                       }));
    co_await Seconds(1.0f);
    MyTween::Add(&m_balloon2->gameObject(), 0.5f)->Scale({}, &MyTween::EaseBackIn);
    // A little longer than the shrinking, so the balloon is gone when the caller goes on.
    co_await Seconds(0.6f);
}

// Blinks twice, on for 0.18 and then 1.6 seconds with 0.18 off after each, 2.14 in all. It ends
// hidden, but the line keeps its position, which `ShowHint` reads.
Routine Overlay::ShowLine(float y) {
    m_indicateLine->transform().SetLocalPosition({0, y});
    m_indicateLabel->transform().SetLocalPosition({-2, y - 75.0f});
    for (float time : {0.18f, 1.6f}) {
        Sound(SeType::MINUT_WATCH);
        for (bool on : {true, false}) {
            m_indicateLine->gameObject().SetActive(on);
            m_indicateLabel->gameObject().SetActive(on);
            co_await Seconds(on ? time : 0.18f);
        }
    }
}

// Shows the line without its label until `FadeLine` or `Reset`.
void Overlay::KeepLine(float y) {
    m_isLineKept = true;
    m_indicateLine->transform().SetLocalPosition({0, y});
    m_indicateLine->gameObject().SetActive(true);
}

void Overlay::FadeLine() {
    // Clears the mark while testing it, so a second call, or one without `KeepLine`, starts no
    // fade.
    if (!std::exchange(m_isLineKept, false)) return;
    MyTween::Add(&m_indicateLine->gameObject(), 0.8f, 0.8f)->FadeUIWidget(0.0f);
}

// ---------------------------------------------------------------------------------------------------------
// The clock

void Overlay::SlideBoard(bool in, float time) {
    const MyTween::Easing easing = in ? &MyTween::EaseSineOut : &MyTween::EaseSineInOut;
    MyTween::Add(m_board.get(), time)->Move({0, m_boardUp + (in ? SHOWN_Y : HIDDEN_Y)}, easing);
    MyTween::Add(m_timer.get(), time + 0.05f)->Move({0, in ? -92.0f : 40.0f}, easing);
}

// `time` must be above 0, because `Count` divides by it.
void Overlay::CountStart(float time) {
    m_timeLeft = m_timeLimit = time;
    m_boardBullet->gameObject().SetActive(true);
    SetDigits();
}

bool Overlay::Count() {
    m_timeLeft = std::max(m_timeLeft - Time::Delta(), 0.0f);
    // A rest below a millisecond counts as none, or rounding up would show a 1 for it.
    if (m_timeLeft < 0.001f) m_timeLeft = 0.0f;
    // With 4 of 10 seconds left the bullet stands at 0.6 * 480 - 230 = 58.
    m_boardBullet->transform().SetLocalPosition(
        {(1.0f - m_timeLeft / m_timeLimit) * BULLET_WAY + BULLET_LEFT_POSX, 0});
    m_boardBullet->gameObject().SetActive(m_timeLeft > 0.0f);
    SetDigits();
    return m_timeLeft > 0.0f;
}

void Overlay::SetDigits() {
    // Rounded up, so 4.2 seconds read 05 and 00 appears just when time is over. The cap keeps the
    // number to two digits.
    const int32_t seconds = std::min(static_cast<int32_t>(std::ceil(m_timeLeft)), 99);
    m_num1->SetParam(CommonLabel::ParamType::TEXT, std::to_string(seconds / 10));
    m_num2->SetParam(CommonLabel::ParamType::TEXT, std::to_string(seconds % 10));
}

// `head` is a place in the world and is not read when switching off.
void Overlay::ShowHint(bool on, Vec3 head) {
    m_hint->gameObject().SetActive(on);
    m_arrow->gameObject().SetActive(on);
    if (!on) return;
    // Set in world space first, so that the local position read below is the head's place within
    // the overlay.
    m_arrow->transform().SetPosition(head);
    // The lowest the hint may go: 200 above the lower screen edge.
    const float above = 200.0f - m_boardUp;  // the plate that tells whose turn it is
    // Beside his body, but never over the line that crosses it.
    constexpr float HALF = 75.0f;
    const float line = m_indicateLine->transform().LocalPosition().y;
    float y = std::max(m_arrow->transform().LocalPosition().y - 250.0f, above);
    // Moves the hint 75 below the line, or above it where there is no room below. With a lower
    // limit of -600, a line at -300 and a hint at -320 give -375; a line at -550 gives -475, since
    // -625 would be too low.
    if (std::abs(y - line) < HALF) y = line - HALF >= above ? line - HALF : line + HALF;
    m_hint->transform().SetLocalPosition({-72, y});
}

}  // namespace game::zovazudov
