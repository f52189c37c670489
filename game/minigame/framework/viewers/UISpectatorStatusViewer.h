// Tells those who watch that they watch. Once read, it rests small at the lower left, where a player reads
// that it is his turn. It stays where it was dragged for the whole match.
#pragma once
#include <optional>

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
    bool OnSeen() override;
    void Rest() override;
    void OnLateFrame() override;

private:
    static constexpr int BLINKS = 2;  // of a match
    Vec3 Corner() const;

    static constexpr PerPhone<std::optional<Vec3>> m_gViewPos{std::nullopt};  // where it was dragged
    static constexpr PerPhone<int> m_gBlinks{0};
    bool m_isResting = false;
};

}  // namespace game
