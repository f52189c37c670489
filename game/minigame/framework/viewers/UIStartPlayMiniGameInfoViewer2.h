// What the hosts show between two mini-games: a board with the first player and the number of the game, and a
// television that springs out of it and switches on to the game's picture and title. Before the last game of
// a match a badge promises double points and knocks the chicken off the title.
//
//     m_info->Init(false, 0);
//     m_info->SetInfo(playerId, seat, gameMode, avatar, name, 0, 3, gameId, false);
//     co_await m_info->Show();
//     ...                       // it stays while the mini-game loads
//     m_info->Hide();
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/core/ConstantsType.h"
#include "game/scene/MenuMonitorObject.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/CommonSprite.h"

namespace engine {
class LineRenderer;
class Texture;
class TextureWidget;
class UIPanel;
}  // namespace engine

namespace game {

class CommonNumberLabel;
class Kigurumi;

class UIStartPlayMiniGameInfoViewer2 : public Component {
public:
    static constexpr Vec3 TITLE_BG_POS{25, 247};
    static constexpr float TITLE_BG_SCALE = 0.9f;
    static constexpr float TITLE_BG_ROT = 1.73f;
    static constexpr Vec3 TITLE_CHICKEN_POS{-275, -74};
    static constexpr Vec3 TITLE_TEXT_DEFAULT_POS{30, 4};
    static constexpr Vec3 MONITOR_IN_POS{0, 130};
    static constexpr Vec3 MONITOR_OUT_SCALE{0, 0, 0};
    static constexpr Vec3 MONITOR_IN_SCALE{1.1f, 1.1f, 1.1f};
    static constexpr Vec3 CRAYZY_BG_IN_POS{-263, 42};

    class MonitorObject : public MenuMonitorObject {
    public:
        static constexpr Color MONITOR_LIGHT_COLOR{1.0f, 1.0f, 1.0f, 0.3f};
        static constexpr Color COLOR_SP_MONITOR_MULTI{0.0f, 0.6348052f, 1.0f};

        void Init() override;
        Order SetDepthBg(Order depth = 0) override;  // each gives the next free one
        Order SetDepthMonitor(Order depth = 0) override;
        void SetMiniGameThumbnail(std::string_view spName);
        void SetNoise(bool on);  // it hides the picture

    private:
        Ref<CommonSprite> m_spMonitorSpotLight, m_spChicken, m_spMonitorThumbnail, m_spFrameBgEffect,
            m_spMonitorMultiEffect;
        Ref<TextureWidget> m_uitexNoise;
    };

    // A jagged line that runs to the left for ever.
    class InfoLineRenderer : public Component {
    public:
        static constexpr float POS_Y[] = {0,  10, 14, 22, -10, 0, 0, 20, 50,  10,  0, 0,  0, -26, 0,
                                          10, 0,  0,  28, 20,  0, 0, 0,  -20, -50, 0, 10, 0, 20,  0};
        static constexpr int32_t LINE_NUM = std::size(POS_Y);
        static constexpr float LINE_ROUND_TIME = LINE_NUM * 0.01f;

        void Init(float width, float lineWidth);
        Order SetSortingOrder(Order sortingOrder = 0);

    protected:
        void OnLateFrame() override;

    private:
        Ref<LineRenderer> m_lr;
        std::vector<Vec3> m_points;
        float m_time = 0.0f;
    };

    void Init(bool flgLocalPlay, Order depthPanel);
    Order SetPanelDepth(Order depth = 0);  // each gives the next free one
    Order SetDepth(Order depth = 0);
    Order SetSortingOrder(Order sortingOrder = 0);
    void SetInfo(int32_t playerId, int32_t playerIndex, ConstantsType::GameMode gameMode,
                 std::shared_ptr<const Texture> texAvatar, std::string playerName, int32_t gameIndex,
                 int32_t gameMax, int32_t gameId, bool canCrazyUp);

    Routine Show();
    void Hide() { gameObject().SetActive(false); }
    void Refresh();  // everything at its start

private:
    void CreateTitle();
    void CreateInfo();
    void CreateInfoWords();
    void CrazyUp();

    Ref<MonitorObject> m_monitor;
    Ref<UIPanel> m_panelOnMonitor, m_panelOnInfo;
    Ref<CommonSprite> m_spTitleBg, m_spTitleChicken, m_spCrazyUp;
    Ref<CommonLabel> m_labelTitle;
    Ref<CommonSprite> m_spInfoBgBack, m_spInfoBgFront, m_spInfoBgUni, m_spInfoBgBubble;
    Ref<CommonSprite> m_spInfoBgEffectTop, m_spInfoBgEffectBottom;
    std::vector<Ref<CommonSprite>> m_spInfoBgStar;
    Ref<Kigurumi> m_kigurumi;
    Ref<CommonSprite> m_spFirstPlayer, m_spGameCnt;
    Ref<CommonNumberLabel> m_numlabelGameCnt;
    Ref<CommonSprite> m_spNameBgBack, m_spNameBgFront;
    Ref<CommonLabel> m_labelName;
    Ref<InfoLineRenderer> m_lineRenderer;
    bool m_canCrazyUp = false;
};

}  // namespace game
