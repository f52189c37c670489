// The player's lives in a small television that is let down from the upper edge of the screen.
#pragma once
#include <string_view>
#include <vector>

#include "engine/draw/Order.h"
#include "engine/kernel/Action.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace game {

class CommonLabel;
class CommonNumberLabel;
class CommonSprite;

class MenuMainLifeViewer : public Component {
public:
    static constexpr std::string_view SP_LIFE_NORMAL = "menu_life_heart";
    static constexpr std::string_view SP_LIFE_EMPTY = "menu_life_empty";
    static constexpr std::string_view SP_LIFE_LOCK = "menu_life_lock";
    static constexpr float SP_LIFE_SCALE = 0.75f;  // of a full heart
    static constexpr Vec3 SP_LIFE_BASE_POS{-80, 55};
    static constexpr float SP_LIFE_OFFSET_X = 40.0f;
    static constexpr float SP_LIFE_OFFSET_Y = 37.0f;
    static constexpr int32_t SP_MONITOR_FRAME_OFFSET_POS_X = 60;
    static constexpr Color SHADOW_COLOR = Color::Rgb(0x47002F);
    static constexpr int32_t LIFE_CASE_MAX = 10;

    void Init(Action<> onClick);
    Order SetDepth(Order depth = 0);  // gives the next free one
    void Show(float time);            // at once when the time is 0
    void Hide(float time);
    void SetHitEnable(bool enabled);
    void UpdateViewTime() { m_viewUpdate = true; }  // the lives may have changed

protected:
    void OnFrame() override;

private:
    void InitText();
    void UpdateLife();
    void MoveTo(float y, float time);

    Ref<CommonSprite> m_spLifeTvMonitorFrame, m_spLifeTvMonitor;
    Ref<GameObject> m_rootLife;
    std::vector<Ref<CommonSprite>> m_spLifeObjects;
    Ref<CommonSprite> m_spLifeTextAto;
    Ref<CommonSprite> m_spLifeOver;  // with the number of lives beyond the places for them
    Ref<CommonLabel> m_labelLifeOver;
    Ref<CommonNumberLabel> m_numberLifeTime;
    bool m_viewUpdate = false;
    int32_t m_localLifeNum = 0;
};

}  // namespace game
