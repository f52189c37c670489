// A speaker's balloon: it pops open, its words type themselves with his voice, and it stays for the next
// words or closes. Pictures and label are the game's own; closed, the balloon's scale is 0.
//
//     m_talk = balloon.AddComponent<TalkBalloon>();
//     m_talk->Init(balloon, *label, {.textSize = 40, .lineDown = 24});
//     m_talk->onTalk += Bind(this, [this] { ChangeBearState(BearState::TALK); });
//     co_await m_talk->Say("さて\n答え合わせをしよう", 1.5f, TXT_OFFSET);
//
// Colour marks in the text take no time. A Say() that is stopped midway leaves the balloon open: Reset() or
// the next Say() tidies up. Who wants a pause between the steps awaits Open(), Type() and Close() himself.
#pragma once
#include <string>
#include <vector>

#include "engine/kernel/Action.h"
#include "engine/kernel/Component.h"
#include "game/core/MyTween.h"

namespace game {

enum class SeType : int32_t;  // SoundTable.h

class CommonLabel;

class TalkBalloon : public Component {
public:
    struct Look {
        int32_t textSize = 36;
        // Half a line with its spacing. The text begins so far up, and comes down at each break, that it
        // always has its middle at its place. 0 is for labels that hang by their upper edge.
        float lineDown = 22.0f;
        float lineChars = 0.0f;  // full-width characters in a full line, shorter blocks are centred; 0: never
        float charTime = 0.03f;  // seconds a character
        float voiceEvery = 0.03f;                 // seconds; 0: whenever no other effect sounds
        float volume = 1.2f;                      // of the voice
        std::vector<SeType> voice = BearVoice();  // one of them by chance
        float popVolume = 1.05f;
        float openTime = 0.25f, closeTime = 0.15f;
        MyTween::Easing openEase = &MyTween::EaseSineOut, closeEase = &MyTween::EaseSineOut;
        Vec3 closedScale;
    };

    void Init(GameObject& balloon, CommonLabel& label, const Look& look);
    void Reset();  // closed, silent and without words, at once
    void Clear();  // without words

    // `standing` counts from the last character. `textPos` is the label's place for a text of one line.
    Routine Say(std::string text, float standing, Vec3 textPos, bool close = true);
    Routine Open();  // a balloon that is open stays so, without a sound
    Routine Type(std::string text, Vec3 textPos);
    Routine Close();

    Action<> onTalk, onSilent;  // the speaker's figure: as the first character comes, and after the last one

    Look look;  // may change between two texts

private:
    static std::vector<SeType> BearVoice();
    Routine Speak(float time);

    Ref<GameObject> m_balloon;
    Ref<CommonLabel> m_label;
    RoutineHandle m_voice;
};

}  // namespace game
