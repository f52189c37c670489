// Somebody's speech balloon: round, spiky for a shout, or a dark box for a caption.
#pragma once
#include "game/minigame/framework/viewers/TalkBalloon.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace game::biribiricharge {

class Balloon : public Component {
public:
    ENUM(FukidashiType, INIT = -1, NORMAL = 0, TOGE = 1, TELOP = 2);

    static Balloon* Create(GameObject& parent, std::string name, Color textColor = {0, 0, 0});
    void SetVoice(std::vector<SeType> voice) { m_talk->look.voice = std::move(voice); }
    void SetBodySize(int32_t width, int32_t height);  // of the round one
    void SetLookScale(float scale);                   // of all but the words
    void PointAt(Vec3 arrowPos, Vec3 angles);         // where its arrow hangs
    void SwitchFukidashi(FukidashiType type);
    void Reset(Vec3 pos);

    // Words that type themselves and stay so long; open, it waits for the next ones.
    Routine ShowFukidashi(FukidashiType type, std::string text, float standing, float openTime = 0.25f,
                          Vec3 offset = {});
    void ShowAtOnce(std::string text, int32_t textSize);
    void HideFukidashi(float time = 0.4f, MyTween::Easing easing = &MyTween::EaseBackIn);

    Action<>& onTalk() { return m_talk->onTalk; }
    Action<>& onSilent() { return m_talk->onSilent; }

private:
    Ref<GameObject> m_looks[3];
    Ref<CommonSprite> m_body, m_arrow;
    Ref<CommonLabel> m_label;
    Ref<TalkBalloon> m_talk;
};

}  // namespace game::biribiricharge
