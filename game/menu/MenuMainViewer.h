// The menu's main page: the hosts at their desk, the television with the player's lives, the galaxy, and the
// nine buttons that lead everywhere. Its loudspeakers and its heartbeat follow the menu's music.
//
//     auto* page = Util::CreateObject<MenuMainViewer>(panel, "MenuMainViewer", false);
//     page->Init(Bind(this, &MenuController::OnClickMainButton));
//     page->gameObject().SetActive(true);
//     co_await page->Show();
//     page->SetHitEnable(true);
#pragma once
#include <array>
#include <optional>
#include <vector>

#include "game/core/Constants.h"
#include "game/menu/MenuMainButtonBase.h"
#include "game/menu/MenuMainMonitorObject.h"

namespace engine {
class UIPanel;
}

namespace game {

class CommonSceneBg2;
class MenuCharaDeskObject;
class MenuMainGalaxyObject;

class MenuMainViewer : public Component {
public:
    class ButtonShadowMeshRenderer;  // MenuMainViewerShadow.h
    class MainButtonShadowMeshRenderer;
    class IconButtonShadowMeshRenderer;

    // Places in the music, in seconds; the last one is the loop's end.
    static constexpr auto& BGM_TIMING = Constants::SOUND_BGM_AMINATION_TIMING_MENU_3;
    // What the monitor does at each.
    struct Beat {
        std::optional<MenuMonitorObject::AnimeTrigger> speaker;
        std::optional<MenuMainMonitorObject::WavePowType> wave;
    };
    static const std::array<Beat, BGM_TIMING.size()> BEATS;

    void Init(Action<MenuMainButtonBase::Type> onButtonClick);
    Order SetDepth(Order depth = 0);  // each gives the next free one
    Order SetSortingOrder(Order sortingOrder = 0);

    Routine Show();
    void Hide();  // at once
    void SetHitEnable(bool enabled);
    void Refresh();
    void UpdateLifeViewer();  // the lives may have changed

protected:
    void OnFrame() override;

private:
    void InitDesk();
    void FitView();
    void UpdateBgmAnimation();
    MenuMainButtonBase* GetButton(MenuMainButtonBase::Type type) const {
        return m_buttons[static_cast<std::size_t>(type)].get();
    }

    Ref<CommonSceneBg2> m_bg;
    Ref<CommonSprite> m_spChair;
    Ref<MenuCharaDeskObject> m_objCharaDesk;
    Ref<MenuMainGalaxyObject> m_galaxy;
    Ref<MenuMainMonitorObject> m_monitor;
    std::vector<Ref<MenuMainButtonBase>> m_buttons;  // by type
    Ref<MainButtonShadowMeshRenderer> m_mrMainButtonShadow;
    Ref<UIPanel> m_panelOnCharacter;
    int32_t m_width = 0;  // of the view
    bool m_flgBgmAnimation = false;
    int32_t m_indexBgmAnimation = 0;  // the next beat
};

}  // namespace game
