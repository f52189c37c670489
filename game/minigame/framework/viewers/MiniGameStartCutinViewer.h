// The cut-in that opens every turn: the screen darkens, a band shoots in, the game's own character slides
// onto it, and a board tells whose turn it is. MiniGameTalkCutinViewer makes it from a game's facts.
//
//     m_cutin->Init();
//     order = m_cutin->SetSortingOrder(order);
//     m_cutin->SetDepth(0);
//     m_cutin->SetInfo(isOwnTurn, playerName, hasPractice);
//     m_cutin->SetAvatar(avatar, seat);
//     co_await m_cutin->ShowCutin();
//     co_await m_cutin->ShowUserInfo();
//     co_await Seconds(1.5f);
//     co_await m_cutin->Hide();
#pragma once
#include <memory>
#include <string>

#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace engine {
class SpriteRenderer;
class Texture;
class UIPanel;
class Widget;
}  // namespace engine

namespace game {

class MiniGameStartCutinViewer : public Component {
public:
    static constexpr float LINE_EDGE_SIZE = 100.0f;  // of a line's picture lies outside the screen
    static constexpr Vec3 LINE_TOP_POS{0, 90};
    static constexpr Vec3 LINE_BOTTOM_POS{0, -135};
    static constexpr Vec3 CHARA_POS{155, 0};
    static constexpr int32_t LABEL_USER_NAME_SIZE = 52;
    static constexpr Vec3 SP_USER_INFO_BG{0, -160};
    static constexpr Vec3 DEFAULT_PRACTICE_POS{248, -280};
    static constexpr float PRACTICE_SCALE_MIN = 0.8f;

    // Of what a subclass has built; each gives the next free one.
    virtual Order SetDepthCharacter(Order depth = 0) { return depth; }
    virtual Order SetSortingOrderCharacter(Order sortingOrder = 0) { return sortingOrder; }

    virtual void Init();
    virtual Order SetDepth(Order depth = 0);  // each gives the next free one
    virtual Order SetSortingOrder(Order sortingOrder = 0);

    virtual Routine ShowCutin();
    virtual Routine ShowUserInfo();
    virtual Routine Hide();

    virtual void SetInfo(bool self, std::string userName, bool showPractice);
    virtual void SetAvatar(std::shared_ptr<const Texture> avatar, int32_t seat) {}
    virtual void SetPos(Vec3 pos);  // the darkness stays in the middle of the screen

protected:
    Ref<UIPanel> m_panelOnBg, m_panelOnChara, m_panelForeground;
    Ref<SpriteRenderer> m_sprFade;
    Ref<GameObject> m_root, m_rootBg;
    Ref<SpriteRenderer> m_sprBgShadow, m_sprBg, m_sprBgLineTop, m_sprBgLineBottom;
    Ref<CommonSprite> m_spUserInfoBg, m_spUserInfoAnatanoban, m_spUserInfoChallenger;
    Ref<CommonLabel> m_labelUserName;
    Ref<Widget> m_practiceObj;
    Ref<CommonSprite> m_spPracticeBg, m_spPracticeTxt;
    Ref<GameObject> m_rootCharactor;  // the game's character stands below it
    float m_charactorWidth = 0.0f;    // so wide is it: it starts and ends just outside the screen
    bool m_self = false;
    bool m_activePractice = false;

private:
    SpriteRenderer* CreateLine(UIPanel& panel, std::string_view name, std::string_view sprite, float angle);
    void FitView();
    void ClearTweens();
    float OutsideX() const;
    void DropBoard();
    void PulsePractice();
};

}  // namespace game
