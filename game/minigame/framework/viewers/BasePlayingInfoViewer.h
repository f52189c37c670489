// The announcement that slides over the middle of the screen when a run starts: a host walks onto a board in
// a crooked frame and shouts the run's word. PerformancePlayingInfoViewer is the counted run's,
// PracticePlayingInfoViewer the practice's.
//
//     viewer->Init();
//     co_await viewer->Show();
//     co_await Seconds(0.8f);
//     co_await viewer->Hide();
#pragma once
#include "game/ui/CommonSprite.h"

namespace engine {
class SpriteMask;
class UIPanel;
}  // namespace engine

namespace game {

class BasePlayingInfoViewer : public Component {
public:
    // Drawn by hand: four sides, each a little askew, and the corners that hide where they meet.
    class Frame : public Component {
    public:
        void Init();
        Order SetDepth(Order depth = 0);  // gives the next free one
        Ref<CommonSprite> m_spLineL, m_spLineR, m_spLineT, m_spLineD;
        Ref<CommonSprite> m_spLT, m_spRT, m_spLD, m_spRD;
    };

    virtual Vec3 GetCharctorPos() const { return {}; }
    virtual Vec3 GetFukidashiPos() const { return {}; }
    virtual Vec3 GetFukidashiTextPos() const { return {}; }

    virtual void Init();
    virtual Order SetPanelDepth(Order depth = 0);  // each gives the next free one
    virtual Order SetDepth(Order depth = 0);
    virtual Order SetDepthMask(Order depth = 0);
    virtual Order SetDepthOnMask(Order depth = 0);
    virtual Order SetDepthOnChara(Order depth = 0);
    virtual Order SetSortingOrder(Order sortingOrder = 0);

    virtual Routine Show();
    virtual Routine Hide();
    bool m_flgAnnime() const { return m_isAnimating; }

protected:
    static constexpr std::string_view ATLAS = "UIMiniGame";
    void SetLooks(Color board, std::string_view balloon, std::string_view word);
    // Everything folded up, the host outside the left edge; then the board unfolds.
    void PrepareShow(Component& character, int32_t outside);

    Ref<UIPanel> m_panelMask, m_panelMaskOn, m_panelCharaOn;
    Ref<Frame> m_frame;
    Ref<CommonSprite> m_spBg, m_spFukidashi, m_spFukidashiText;
    Ref<SpriteMask> m_smChara;
    bool m_isAnimating = false;
};

}  // namespace game
