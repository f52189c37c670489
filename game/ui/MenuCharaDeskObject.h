// The two hosts at their desk, with one speech balloon for both. Given a list of lines, they say one after
// the other by themselves, for as long as the desk is active; a tap on the balloon sends a line away.
//
//     auto* desk = Util::CreateObject<MenuCharaDeskObject>(panel, "MenuCharaDeskObject");
//     desk->Init(MenuCharaDeskObject::PosType::RIGHT);
//     desk->SetMessagePos({80, 435});
//     depth = desk->SetDepth(depth);
//     order = desk->SetSortingOrder(order);
//     desk->SetMessage(lines);
//     desk->Show();             // the hosts alone
//     desk->ShowMessage(0.3f);  // they start to talk
#pragma once
#include <string>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/draw/Order.h"
#include "engine/kernel/Action.h"
#include "engine/widget/UIBasicSprite.h"
#include "game/master/SerifData.h"
#include "game/ui/CharacterZovuve.h"
#include "game/ui/VudirivuzAduzur.h"

namespace engine {
class UIPanel;
}

namespace game {

class CommonLabel;
class CommonSprite;

class MenuCharaDeskObject : public Component {
public:
    ENUM(PosType, RIGHT = 0, LEFT = 1);  // which way the desk faces
    ENUM(Type, NORMAL = 0, AUTO = 1);
    ENUM(MessageState, ANIME_WAIT = 0, SHOW = 1, HIDE = 2);
    using SerifData = game::SerifData;

    static constexpr int32_t DEFAULT_MESSAGE_WIDTH = 430;
    static constexpr int32_t DEFAULT_MESSAGE_HEIGHT = 200;
    static constexpr float DEFAULT_SERIF_AUTO_SHOW_TIME = 2.0f;
    static constexpr float DEFAULT_SERIF_AUTO_HIDE_TIME = 2.0f;

    void Init(PosType posType);

    // Where and how the balloon is shown. The next line's speaker places its arrow anew.
    void SetMessageSize(int32_t width, int32_t height);
    void SetMessagePos(Vec3 pos);
    void SetMessageScale(float scale) { m_fukidashiScale = scale; }
    void SetMessageRot(Vec3 rot);  // the text stays upright
    void SetMessageArrowPos(Vec3 pos);
    Vec3 GetMessageArrowPos() const;
    void SetMessageArrowOffsetPos(Vec3 pos) { m_fukidashiArrowOffsetPos = pos; }
    void SetMessageArrowRot(float rot);
    void SetMessageArrowFlip(UIBasicSprite::Flip flip);

    // Each gives the next free one.
    Order SetDepth(Order depth = 0) { return SetDepthFukidashi(SetDepthDesk(depth)); }
    Order SetDepthDesk(Order depth = 0);
    Order SetDepthFukidashi(Order depth = 0);
    Order SetSortingOrder(Order order = 0);
    Order SetSortingOrderCharacter(Order order = 0);
    Order SetSortingOrderOnCharacter(Order order = 0);
    Order SetSortingOrderFukidashi(Order order = 0);
    void SetLayerFukidashi(int32_t layer);
    UIPanel* GetOnCharacterPanel() const { return m_panelOnCharacter.get(); }

    // What they say next. An empty list is ignored. Only the first line's parameters count.
    void SetMessage(SerifData line);
    void SetMessage(SerifData::Who who, std::string msg);
    void SetMessage(std::vector<SerifData> lines);
    void SetSerifAutoShowTime(float seconds);  // of a line; below 0 stands for the default
    void SetSerifAutoHideTime(float seconds);  // the pause after it

    void Show();  // without a balloon
    void Hide();
    void ShowMessage(float time);  // the balloon comes in with the next frame; set a message first
    void ShowMessegeAll();         // the rest of the line at once
    void HideMessege(float time);
    void SkipMessage();  // a line that is coming in or typing itself
    void ShowMessageOkuriIcon(float time, float delay);
    void SetHitEnable(bool enabled);
    float GetCurrentAutoMessageViewTime(bool withViewTime) const;  // how long the line takes to type itself

    void SetAnimeDirovu(VudirivuzAduzur::AnimeState idle, VudirivuzAduzur::AnimeState talk);
    void SetAnimeZovuve(CharacterZovuve::AnimeState idle, CharacterZovuve::AnimeState talk);
    void SetDirovuAnimeAction(Action<int32_t> action);  // hears the events of her clips
    void SetZovuveAnimeAction(Action<int32_t> action);

    bool m_flggOneSerifEnd = false;  // the only line stands there complete

protected:
    void OnFrame() override;

private:
    void InitDesk();
    void InitFukidashi();
    void OnClickFukidasi();
    void SetFukidashiArrow(SerifData::Who who);
    void SetSerifParam(const SerifData& line);
    const SerifData& CurrentLine() const { return m_serifDatas[static_cast<std::size_t>(m_indexSerifData)]; }
    void Talk();  // the line's speaker; the other one listens
    void Idle();
    void StartEntrance();
    void StartExit();
    void TypeLine();
    void OnTyped();
    void GoToNextLine();

    PosType m_posType = PosType::RIGHT;
    Type m_type = Type::NORMAL;
    std::vector<SerifData> m_serifDatas;
    int32_t m_indexSerifData = 0;
    float m_timeSerifAutoAnime = 0.0f;  // left of the line, or of the pause
    MessageState m_messageState = MessageState::ANIME_WAIT;
    Vec3 m_fukidashiStartPos, m_fukidashiEndPos;  // the speaker's mouth, and where the balloon rests
    float m_fukidashiScale = 1.0f;
    Vec3 m_fukidashiArrowOffsetPos;
    float _serifAutoShowTime = DEFAULT_SERIF_AUTO_SHOW_TIME;
    float _serifAutoHideTime = DEFAULT_SERIF_AUTO_HIDE_TIME;

    using DirovuState = VudirivuzAduzur::AnimeState;
    using ZovuveState = CharacterZovuve::AnimeState;
    DirovuState m_animeStateDirovuIdle = DirovuState::IDLE_3,
                m_animeStateDirovuTalk = DirovuState::IDLE_3_TALK;
    ZovuveState m_animeStateZovuveIdle = ZovuveState::IDLE_3,
                m_animeStateZovuveTalk = ZovuveState::IDLE_3_TALK;

    Ref<UIPanel> m_panelOnCharacter, m_panelFukidashi;
    Ref<CommonSprite> m_spDesk, m_spMikeLine;
    Ref<CommonLabel> m_labelCharaNameDirovu, m_labelCharaNameZovuve;
    Ref<VudirivuzAduzur> m_dirovu;
    Ref<CharacterZovuve> m_zovuve;
    Ref<Widget> m_widgetFukidashi;  // all of the balloon
    Ref<CommonSprite> m_spFukidashi, m_spFukidashiShadow1, m_spFukidashiShadow2, m_spFukidashiArrow;
    Ref<GameObject> m_objOkuriIconParent;
    Ref<CommonSprite> m_spOkuriIcon;  // there is more to read
    Ref<CommonLabel> m_labelMessage;
};

}  // namespace game
