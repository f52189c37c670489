// Two hosts bow in a field of flowers. A scene that has to apologise carries this on an object with a panel
// and the sprites "Text", "Chara01", "Chara02", "Grass" and the flowers "Frower_01" to "Frower_03" below it.
#pragma once
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace engine {
class SpriteWidget;
class UIPanel;
}  // namespace engine

namespace game {

class ApologyAnnounce : public Component {
public:
    void Reset();  // nothing is seen
    void Play();
    bool isPlaing() const { return m_isPlaing; }

protected:
    void OnCreated() override;

private:
    SpriteWidget* Part(const char* name) const;
    void ScatterFlowers();
    void ShowBow(int32_t depth);  // 1 upright, 2 all the way down
    Routine PlayAnime();

    Ref<UIPanel> m_panel;
    Ref<SpriteWidget> m_spText, m_spChara01, m_spChara02;
    bool m_isPlaing = false;
};

}  // namespace game
