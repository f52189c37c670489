// The menu's pages, and what stands on them.
#include "engine/base/Text.h"
#include "engine/widget/UIPanel.h"
#include "game/backstage/menu/MenuMainAdMovieObject.h"
#include "game/backstage/menu/MenuMainLifeViewer.h"
#include "game/core/Util.h"
#include "game/master/ServerData.h"
#include "game/menu/MenuMainGalaxyObject.h"
#include "game/menu/MenuMainMonitorObject.h"
#include "game/menu/MenuMainViewer.h"
#include "game/menu/MenuMainViewerShadow.h"
#include "game/menu/MenuOnlineViewer.h"
#include "game/record/UserLifeData.h"
#include "game/scene/BaseSceneController.h"
#include "game/scene/SceneObjects.h"
#include "game/sound/SoundManager.h"
#include "tools/gallery/Pages.h"
#include "tools/gallery/PanelPage.h"

using namespace game;

namespace gallery {
namespace {

class Stage : public BaseSceneController {
protected:
    void OnAwake() override {
        // "monitor 3" and so on: with as many lives.
        std::string subject = Phone::Current().Setting("subject", "main");
        // "monitor 3" gives three lives and the subject "monitor"; without a number, or with one
        // that cannot be read, there are five.
        std::size_t space = subject.find(' ');
        UserLifeData& lives = UserLifeData::instance();
        lives.m_max = 5;
        lives.m_current = 5;
        if (space != std::string::npos) {
            lives.m_current = ParseInt(std::string_view(subject).substr(space + 1)).value_or(5);
            // Cut only now, because the number above was read out of the same string.
            subject.resize(space);
        }
        lives.m_lifeTime = ServerData::Now();
        // Puts the lives' time two minutes into the past; SECOND turns the seconds into ticks.
        lives.m_lifeTime.ticks -= 120 * DateTime::SECOND;
        ServerData::instance().life_limit = 5;

        GameObject* panel = &GetUIPanel()->gameObject();
        SoundManager::instance().PlayBgm(SoundManager::BgmType::MENU, 0.3f);
        // A subject that none of the branches knows leaves an empty panel with the music playing.
        if (subject == "main") {
            StartRoutine(
                ShowPage<MenuMainViewer>(Open<MenuMainViewer>(panel, Action<MenuMainButtonBase::Type>())));
        } else if (subject == "online") {
            StartRoutine(ShowPage<MenuOnlineViewer>(
                Open<MenuOnlineViewer>(panel, Action<MenuOnlineButton::Type>(), Bind([] {}))));
        } else if (subject == "monitor") {
            auto* monitor = Open<MenuMainMonitorObject>(panel);
            monitor->SetDepth(0);
            monitor->SetSortingOrder(1);
            monitor->StartAnime();
            StartRoutine(Pulse(monitor));
        } else if (subject == "galaxy") {
            Open<MenuMainGalaxyObject>(panel)->SetDepth(0);
        } else if (subject == "card") {
            Open<MenuMainAdMovieObject>(panel, Action<>())->Show(0.5f);
        } else if (subject == "lives") {
            Open<MenuMainLifeViewer>(panel, Action<>())->Show(0.5f);
        } else if (subject == "shadow") {
            // This routine runs on the shadow itself, whereas the pages and the monitor's pulse
            // are driven by routines of the stage.
            auto* shadow = Open<MenuMainViewer::IconButtonShadowMeshRenderer>(panel);
            shadow->StartRoutine(shadow->Show());
        }
    }

private:
    template <class T, class... Arguments>
    T* Open(GameObject* panel, Arguments... arguments) {
        // Init comes straight after creation, so the callers get an object that is ready for its
        // depth, order and Show. Arguments are taken by value and moved on, which also suits
        // callbacks made in the call.
        T* object = Util::CreateObject<T>(panel, "Subject");
        object->Init(std::move(arguments)...);
        return object;
    }
    template <class Page>
    Routine ShowPage(Ref<Page> page) {
        // The page is taken as a Ref by value, so the routine holds its own while it waits. Hits
        // are enabled only once Show has ended, not while the page is still coming in.
        page->SetSortingOrder(1);
        co_await page->Show();
        page->SetHitEnable(true);
    }
    Routine Pulse(Ref<MenuMainMonitorObject> monitor) {
        // Never ends by itself; the first pulse comes after one second.
        for (;;) {
            co_await Seconds(1.0f);
            monitor->AddWavePow(MenuMainMonitorObject::WavePowType::STRONG_1);
            monitor->SetAnimeTrigger(MenuMonitorObject::AnimeTrigger::SPEAKER_ROTATION_3);
        }
    }
};

// "menu/main" and "menu/online" are the pages; "monitor", "galaxy", "card", "lives" and "shadow" their parts.
void Menu(GameObject& root) { OpenScreen<Stage>(root); }

constexpr SceneEntry PAGES[] = {{"menu/", Menu}};

}  // namespace

std::span<const SceneEntry> MenuPages() { return PAGES; }

}  // namespace gallery
