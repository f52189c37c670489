// The television on the menu's main page: a chicken's heartbeat in time with the music, and the player's
// lives.
#pragma once
#include <string_view>
#include <vector>

#include "game/scene/MenuMonitorObject.h"

namespace engine {
class LineRenderer;
}

namespace game {

class CommonLabel;
class CommonNumberLabel;

class MenuMainMonitorObject : public MenuMonitorObject {
public:
    ENUM(WavePowType, STRONG_1 = 0, STRONG_2_1 = 1, STRONG_2_2 = 2, NORMAL = 3);
    static constexpr float WAVE_POW_TYPE_VALUE[] = {300, 270, 220, 150};
    static constexpr float WAVE_POW_RANDOM_DOWN = 40.0f;
    static constexpr Color COLOR_LABEL_OVER_LIFE = Color::Rgb(0xF82378);
    static constexpr Color COLOR_SP_MONITOR_MULTI{0.0f, 0.6348052f, 1.0f};
    static constexpr std::string_view SP_LIFE_NORMAL = "life_heart";
    static constexpr std::string_view SP_LIFE_EMPTY = "life_heartEmpty";

    // A line that a pulse throws into waves, which die down by themselves.
    class MonitorLineRenderer : public Component {
    public:
        static constexpr int32_t LINE_NUM = 47;
        static constexpr int32_t LINE_FIX_LEFT_NUM = 1;  // ends that never move
        static constexpr int32_t LINE_FIX_RIGHT_NUM = 1;
        static constexpr int32_t LINE_NUM_STRONG_POINT = 32;
        static constexpr float WAVE_DECAY = 0.9f;  // a frame
        static constexpr float WAVE_END_POW = 0.1f;
        static constexpr Color LINE_COLOR = Color::Rgb(0xF1DA2F);

        void Init(int32_t width, float lineWidth);
        void AddWavePow(float pow, int32_t strongPoint);
        void SetSortingOrder(Order order);

        float m_wavePow = 0.0f;  // changes its sign with every frame

    protected:
        void OnFrame() override;

    private:
        Vec3 PointAt(int32_t index, float y) const;

        Ref<LineRenderer> m_lr;
        float m_wavePowPrev = 0.0f;
        int32_t m_strongPoint = LINE_NUM_STRONG_POINT;
        float m_width = 0.0f;
    };

    void Init() override;
    Order SetDepthMonitor(Order depth = 0) override;  // each gives the next free one
    Order SetSortingOrder(Order sortingOrder = 0) override;

    void AddWavePow(WavePowType type);
    void UpdateViewTime() { m_viewUpdate = true; }  // the lives may have changed

protected:
    void OnFrame() override;

private:
    void InitLife();
    void UpdateLife();

    Ref<CommonSprite> m_spChicken, m_spFrameBgEffect, m_spMonitorMultiEffect;
    Ref<MonitorLineRenderer> m_lineWave;
    Ref<UIPanel> m_panelLife;
    Ref<GameObject> m_rootLife;
    std::vector<Ref<CommonSprite>> m_spLifeObjects;
    Ref<CommonSprite> m_spLifeTextAto;
    Ref<CommonNumberLabel> m_numberLifeTime;
    Ref<CommonLabel> m_labelLifeOver;
    bool m_viewUpdate = false;  // until all lives are back
    int32_t m_localLifeNum = 0;
};

}  // namespace game
