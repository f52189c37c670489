// What figures of the older games say: two balloons at once, one a hand.
//
//     SpeechBalloons m_fuki;                                       // a member of the game
//     m_fuki.migAllFuki(m_stage->ui(), "いくぞー！",
//                       {.at = {205, 1267}, .frame = BalloonFrame::MARU, .steps = 80, .isTyped = true});
//     co_await Until([this] { return !m_fuki.IsOpen(0); });
//
// A new one closes the old one of its hand. "^NP" begins a new page of a typed text.
#pragma once
#include <array>
#include <string>
#include <string_view>

#include "engine/draw/SpriteRenderer.h"
#include "game/Game.h"

namespace game {

class CommonLabel;

enum class BalloonFrame {
    CUT,      // a shout, popping up
    TOGE,     // a window with thorns: anger
    MARU,     // a round window
    MARU_W,   // the same, for one line
    WINDOW,   // the game's own: a sprite with borders
    PICTURE,  // the game's own: a sprite with its tail's tip at the middle of its lower edge
};
enum class BalloonVoice { NONE, ZUZU, BEAR };  // at each typed letter: the hostess's or the bear's

struct Fuki {
    Vec2 at;  // the speaker's mouth: the balloon hangs above it
    BalloonFrame frame = BalloonFrame::MARU;
    int32_t hand = 0;
    int32_t steps = 0;   // that it stays, once all of it is written; 0: until it is closed
    float scale = 1.0f;  // of the frame; the text keeps its size
    int32_t size = 36;   // of the letters
    float outline = 3.0f;
    Vec2 box{512.0f, 256.0f};  // for the text
    Vec2 offset;               // of the text
    Color color{0.0f, 0.0f, 0.0f};
    Color outlineColor{1.0f, 1.0f, 1.0f};
    bool isTyped = false, isFlipped = false, isWide = false, isMute = false;
    bool breathes = false, shakes = false;
    BalloonVoice voice = BalloonVoice::NONE;
    std::string_view picture = {};  // of WINDOW and PICTURE
    float lift = 180.0f;            // and how far above `at` their text stands
    Order order = 100;
};

class SpeechBalloon : public Component {
public:
    void Init(std::string text, const Fuki& look);
    void Close();  // it shrinks and goes
    bool IsClosing() const { return m_closing > 0; }

protected:
    void OnFrame() override;

private:
    void Open();
    void Shrink();
    void Say();
    void Type();

    Fuki m_look;
    std::string m_text;
    std::u32string m_letters;
    Ref<SpriteRenderer> m_frame;
    Ref<CommonLabel> m_label;
    Vec3 m_place;
    int32_t m_step = 0, m_wait = 1;
    int32_t m_closing = 0;  // steps that are left
    size_t m_next = 0, m_page = 0;
    bool m_isWritten = false;
};

class SpeechBalloons {
public:
    void migAllFuki(GameObject& ui, std::string text, const Fuki& look);
    void Close(int32_t hand);
    bool IsOpen(int32_t hand) const;

private:
    std::array<Ref<SpeechBalloon>, 2> m_hands;
};

}  // namespace game
