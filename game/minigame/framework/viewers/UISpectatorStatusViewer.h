// Tells those who watch that they watch. It stays where it was dragged for the whole match.
#pragma once
#include "engine/kernel/PerPhone.h"
#include "game/minigame/framework/viewers/BlinkingBanner.h"

namespace game {

class UISpectatorStatusViewer : public BlinkingBanner {
public:
    static constexpr Vec3 INIT_POS{};

    static UISpectatorStatusViewer* CreateObject(GameObject* parent);  // inactive
    void Init();
    void Show();
    static void ViewPosReset();  // when a match starts

protected:
    void OnDragged() override;

private:
    static constexpr PerPhone<Vec3> m_gViewPos{INIT_POS};
};

}  // namespace game
