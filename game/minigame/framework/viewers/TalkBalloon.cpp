/*
 * Pops a balloon open, types a text into its label character by character and closes it again.
 * Say() awaits Open(), Type() and Close() in turn, while the voice runs beside them as a routine
 * of its own, held in m_voice. Init() has to come first, since it binds the balloon, the label and
 * the look that the other steps read.
 */
#include "game/minigame/framework/viewers/TalkBalloon.h"

#include "engine/text/MarkUp.h"
#include "engine/text/TextLayout.h"
#include "game/core/Util.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"
#include "game/ui/CharacterZovuve.h"
#include "game/ui/CommonLabel.h"

namespace game {

std::vector<SeType> TalkBalloon::BearVoice() {
    return {CharacterZovuve::TALK_SE_TYPE_LIST.begin(), CharacterZovuve::TALK_SE_TYPE_LIST.end()};
}

void TalkBalloon::Init(GameObject& balloon, CommonLabel& label, const Look& wanted) {
    m_balloon = &balloon;
    m_label = &label;
    look = wanted;
    Reset();
}

void TalkBalloon::Reset() {
    m_voice.Stop();
    Util::ClearMyTween(&*m_balloon);
    m_balloon->transform().SetLocalScale(look.closedScale);
    Clear();
}

void TalkBalloon::Clear() { m_label->SetParam(CommonLabel::ParamType::TEXT, ""); }

Routine TalkBalloon::Say(std::string text, float standing, Vec3 textPos, bool close) {
    Clear();
    co_await Open();
    co_await Type(std::move(text), textPos);
    co_await Seconds(standing);
    if (close) co_await Close();
}

Routine TalkBalloon::Open() {
    if (m_balloon->transform().LocalScale() == Vec3(1, 1, 1)) co_return;
    Sound(SeType::COMMON_TALK, look.popVolume);
    MyTween::Add(&*m_balloon, look.openTime)->Scale({1, 1, 1}, look.openEase);
    co_await Seconds(look.openTime);
    // The tween may still be a little short when the wait ends. Setting the scale to exactly 1
    // lets the comparison at the top recognise an open balloon next time.
    Util::ClearMyTween(&*m_balloon);
    m_balloon->transform().SetLocalScale({1, 1, 1});
}

Routine TalkBalloon::Type(std::string text, Vec3 textPos) {
    const int32_t length = VisibleLength(text);
    const std::string plain = WithoutMarkUp(text);
    // With lineDown 22 a text of three lines starts 44 up; its breaks then bring it to 22 and to
    // 0.
    textPos.y += look.lineDown * static_cast<float>(MiniGameToolbox::GetLine(plain) - 1);
    // With lineChars 10, size 40 and a measured length of 6 the text moves 0.5 * 40 * (10 - 6) =
    // 80 to the right.
    if (look.lineChars > 0.0f)
        textPos.x += 0.5f * static_cast<float>(look.textSize) *
                     (look.lineChars - MiniGameToolbox::GetStrLength(plain));
    m_label->SetParam(CommonLabel::ParamType::SIZE, look.textSize);
    // A Type() stopped midway doesn't get to its own Stop(), so an old voice is ended before the
    // handle is overwritten.
    m_voice.Stop();
    m_voice = StartRoutine(Speak(static_cast<float>(length) * look.charTime));
    onTalk();
    int32_t breaks = 0;
    for (int32_t shown = 1; shown <= length; ++shown) {
        std::string beginning = VisibleBeginning(text, shown);
        breaks = MiniGameToolbox::GetLine(beginning) - 1;
        m_label->transform().SetLocalPosition(textPos - Vec3(0, look.lineDown * static_cast<float>(breaks)));
        m_label->SetParam(CommonLabel::ParamType::TEXT, beginning);
        co_await Seconds(look.charTime);
    }
    m_voice.Stop();
    if (look.voiceEvery <= 0.0f) SoundManager::instance().StopSe(0.1f);  // a long one
    onSilent();
}

Routine TalkBalloon::Close() {
    MyTween::Add(&*m_balloon, look.closeTime)->Scale(look.closedScale, look.closeEase);
    co_await Seconds(look.closeTime);
    Reset();
}

Routine TalkBalloon::Speak(float time) {
    if (look.voiceEvery > 0.0f) {
        co_await MiniGameToolbox::PlaySeList(look.voice, time + look.voiceEvery, look.voiceEvery,
                                             look.volume);
        co_return;
    }
    // This loop has no way out of its own: it lasts until Type() or Reset() stops m_voice. The
    // first sound starts at once, even over another effect.
    for (bool isFirst = true;; isFirst = false) {
        if (isFirst || !SoundManager::instance().isSePlaying())
            MiniGameToolbox::_PlaySeList(look.voice, look.volume);
        co_await NextFrame();
    }
}

}  // namespace game
