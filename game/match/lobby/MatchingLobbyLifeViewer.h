// The number of lives on a small flying saucer, beside the titles of everything that costs one.
#pragma once
#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace game {

class CommonNumberLabel;
class CommonSprite;

class MatchingLobbyLifeViewer : public Component {
public:
    static constexpr float USE_ANIME_TIME = 0.8f;

    void Init();
    Order SetDepth(Order depth = 0);                // gives the next free one
    void UpdateViewTime() { m_viewUpdate = true; }  // follows the lives from now on
    void UpdateViewOff() { m_viewUpdate = false; }
    void UpdateLife();  // once
    Routine UseLife();  // a heart flies away, and the number stays one lower

protected:
    void OnFrame() override;

private:
    Ref<CommonSprite> m_spBg, m_spLife;
    Ref<CommonSprite> m_spLifeEffect;  // the heart that flies away
    Ref<CommonNumberLabel> m_numlabelLife;
    bool m_viewUpdate = false;
    int32_t m_lifeNum = 0;
};

}  // namespace game
