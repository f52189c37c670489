/*
 * Draws speech balloons and takes them through opening, typing, staying and closing, one step per
 * OnFrame. Init draws the frame at scale 0, Open brings it up, and its last step mounts the text.
 * Typing follows if it is wanted, and only then does the time to stay begin. SpeechBalloons keeps
 * the newest balloon of each hand; one that has been replaced shrinks and destroys itself.
 */
#include "game/minigame/legacy/SpeechBalloons.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "game/core/Chance.h"
#include "game/minigame/legacy/Draw.h"
#include "game/sound/SoundManager.h"
#include "game/ui/CommonLabel.h"

namespace game {
namespace {

// All in steps. With LETTER_WAIT 2 a letter comes every second step.
constexpr int32_t OPENING = 20, CLOSING = 6, PAGE_WAIT = 40, LETTER_WAIT = 2;
constexpr std::u32string_view NEXT_PAGE = U"^NP";
constexpr SeType ZUZU_VOICE[] = {SeType::TALK_DIROVU_1, SeType::TALK_DIROVU_2, SeType::TALK_DIROVU_3};
constexpr SeType BEAR_VOICE[] = {SeType::TALK_ZOVUVE_1, SeType::TALK_ZOVUVE_2, SeType::TALK_ZOVUVE_3};

struct FrameRow {
    std::string_view sprite;
    Vec2 size;
    float wide;    // its width when it is wide
    float middle;  // above the speaker
    float lift;    // of the text
    Vec2 tail;     // from the middle; 0, 0: none
};
// Init picks a row by the number of the BalloonFrame, so the rows must stand in the order of that
// enum.
constexpr FrameRow FRAME_ROWS[] = {
    {"Legacy/bubble", {477, 318}, 477, 159, 160, {}},
    {"Legacy/window_toge", {380, 240}, 500, 180, 180, {80, 91}},
    {"Legacy/window_maru", {340, 220}, 500, 180, 180, {80, 95}},
    {"Legacy/window_maru", {340, 140}, 500, 180, 150, {80, 55}},
    {"", {380, 280}, 500, 180, 180, {}},
    {"", {}, 0, 0, 0, {}},
};

}  // namespace

void SpeechBalloon::Init(std::string text, const Fuki& look) {
    m_look = look;
    m_text = std::move(text);
    // DecodeUtf8 moves `at` on. Typing counts in these letters, as cutting the UTF-8 text could
    // split one.
    for (size_t at = 0; at < m_text.size();) m_letters += DecodeUtf8(m_text, at);
    const FrameRow& row = FRAME_ROWS[static_cast<size_t>(look.frame)];
    const Vec2 size = Vec2{look.isWide ? row.wide : row.size.x, row.size.y} * look.scale;
    // The pivot at the lower edge puts the tail's tip right at the mouth, so neither the row's
    // sizes nor a tail are needed.
    if (look.frame == BalloonFrame::PICTURE) {
        m_place = Vec3(look.at);
        m_frame =
            drawZoomImage(gameObject(), look.picture,
                          {.at = m_place, .pivot = Pivot::BOTTOM, .scale = {0, 0}, .order = look.order});
        return;
    }
    // Up is less y: a MARU at 1267 with scale 1 has its middle at 1087.
    m_place = Vec3(look.at.x, look.at.y - row.middle * look.scale);
    const Drawn how{
        .at = m_place, .pivot = Pivot::CENTER, .size = size, .scale = {0, 0}, .order = look.order};
    if (look.frame == BalloonFrame::CUT) {
        m_frame = drawZoomImage(gameObject(), row.sprite, how);
        return;
    }
    // CUT and PICTURE have returned by now: PICTURE keeps the lift it was given, and Say looks up
    // that of CUT.
    m_look.lift = look.frame == BalloonFrame::WINDOW ? look.lift : row.lift;
    m_frame = makeFreeWindow(gameObject(), row.sprite.empty() ? look.picture : row.sprite, how);
    // A child of the frame, so it opens, breathes and flips with it.
    if (row.tail != Vec2())
        drawZoomImage(m_frame->gameObject(), "Legacy/tail",
                      {.at = row.tail * look.scale,
                       .pivot = Pivot::TOP,
                       .size = Vec2{103, 68} * look.scale,
                       .order = look.order + 1});
}

void SpeechBalloon::Close() {
    // Closing twice must not start the shrinking again.
    if (!IsClosing()) m_closing = CLOSING;
}

void SpeechBalloon::OnFrame() {
    // Asked first, so a balloon can also be closed while it opens or types.
    if (IsClosing()) return Shrink();
    if (m_step < OPENING) return Open();
    ++m_step;
    const float flip = m_look.isFlipped ? -1.0f : 1.0f;
    if (m_look.breathes) {
        // A breath takes 20 steps and goes from 0.98 to 1.02. The flip must be set again here, as
        // the whole scale is replaced.
        const float breath = 1.0f + 0.02f * std::sin(static_cast<float>(m_step % 20) * PI / 10.0f);
        m_frame->transform().SetLocalScale({breath * flip, breath, 1.0f});
    } else if (m_look.shakes) {
        // Four steps up, four steps down. A balloon that breathes doesn't shake, even if both are
        // set.
        setObjectPos(m_frame->gameObject(), m_place + Vec3(0.0f, (m_step & 4) != 0 ? 5.0f : -5.0f));
    }
    if (!m_isWritten) return Type();
    // Counted only once all is written. With 0 at the start it never closes by itself.
    if (m_look.steps > 0 && --m_look.steps == 0) Close();
}

// Towards its middle, text and all.
void SpeechBalloon::Shrink() {
    if (--m_closing == 0) return gameObject().Destroy();
    const float size = static_cast<float>(m_closing) / CLOSING;
    // Moving by what the scale takes away keeps the frame's middle in its place: at size 0.5 half
    // its position comes from here, half from the scaled child.
    transform().SetLocalPosition(m_frame->transform().LocalPosition() * (1.0f - size));
    transform().SetLocalScale({size, size, 1.0f});
}

void SpeechBalloon::Open() {
    const auto rest = static_cast<float>(std::max(OPENING - 1 - m_step, 0));
    const float flip = m_look.isFlipped ? -1.0f : 1.0f;
    // `rest` runs from 19 to 0. `pop` starts at 0.145, overshoots to 1.125 at 5 and ends at 1;
    // `rise` grows from about 0.1 to 1 without overshooting.
    const float pop = 1.0f + rest / 20.0f - rest * rest / 200.0f, rise = 1.0f - rest * rest / 400.0f;
    m_frame->transform().SetLocalScale(m_look.frame == BalloonFrame::CUT ? Vec3(pop * flip, pop, 1.0f)
                                                                         : Vec3(flip, rise, 1.0f));
    if (++m_step == OPENING) Say();
}

void SpeechBalloon::Say() {
    m_isWritten = !m_look.isTyped;
    const float lift = m_look.frame == BalloonFrame::CUT ? FRAME_ROWS[0].lift : m_look.lift;
    // It hangs on the balloon, not on its frame, so flipping and breathing leave the letters
    // alone, while shrinking takes them along.
    m_label = mountText(gameObject(), m_isWritten ? m_text : std::string(),
                        {.at = {m_look.at.x + m_look.offset.x, m_look.at.y - lift + m_look.offset.y},
                         .size = m_look.size,
                         .box = m_look.box,
                         .color = m_look.color,
                         .outlineColor = m_look.outlineColor,
                         .outline = m_look.outline,
                         .order = m_look.order + 2});
}

void SpeechBalloon::Type() {
    if (--m_wait > 0) return;
    const size_t shown = std::min(++m_next, m_letters.size());
    m_wait = LETTER_WAIT;
    // The whole page so far is set anew each time, from its first letter to the newest.
    m_label->textLabel->SetText(ToUtf8(std::u32string_view(m_letters).substr(m_page, shown - m_page)));
    if (shown == m_letters.size()) {
        m_isWritten = true;
    } else if (m_letters.compare(shown, NEXT_PAGE.size(), NEXT_PAGE) == 0) {
        // In "ab^NPcd" the mark is found after the b, at 2, and both go to 5. The old page stays
        // for 40 steps, then "c" replaces it. A mark counts only behind a shown letter, so one at
        // the very beginning is typed as it is.
        m_next = m_page = shown + NEXT_PAGE.size();
        m_wait = PAGE_WAIT;
    } else if (m_look.voice != BalloonVoice::NONE) {
        const char32_t next = m_letters[shown];
        // The letter still to come decides: before a space or a new line there is no sound.
        if (next == U'\n' || next == U' ' || next == U'\u3000') return;
        const int32_t blip = Chance().Int(0, 3);
        Sound((m_look.voice == BalloonVoice::ZUZU ? ZUZU_VOICE : BEAR_VOICE)[blip]);
    }
}

void SpeechBalloons::migAllFuki(GameObject& ui, std::string text, const Fuki& look) {
    // Only the lowest bit counts, so any number means one of the two hands.
    const int32_t hand = look.hand & 1;
    Close(hand);
    if (!look.isMute) Sound(SeType::COMMON_TALK_2);
    auto* balloon = makeGameObject(ui, "balloon")->AddComponent<SpeechBalloon>();
    balloon->Init(std::move(text), look);
    m_hands[static_cast<size_t>(hand)] = balloon;
}

void SpeechBalloons::Close(int32_t hand) {
    if (IsOpen(hand)) m_hands[static_cast<size_t>(hand & 1)]->Close();
}

bool SpeechBalloons::IsOpen(int32_t hand) const {
    const Ref<SpeechBalloon>& balloon = m_hands[static_cast<size_t>(hand & 1)];
    // False as soon as the shrinking begins, so whoever waits for it goes on before the balloon is
    // gone.
    return balloon && !balloon->gameObject().IsLeaving() && !balloon->IsClosing();
}

}  // namespace game
