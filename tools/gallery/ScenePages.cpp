// What scenes share: wipes, and the dialogs that any scene may show.
#include "engine/base/Text.h"
#include "engine/widget/UIPanel.h"
#include "game/backstage/scene/CommonSceneBg.h"
#include "game/backstage/scene/MenuCommonNextButton.h"
#include "game/backstage/scene/MenuCommonTitleObjectPrev.h"
#include "game/net/dialogs/ConnectErrorDialog.h"
#include "game/net/dialogs/UIRealtimeErrorDialog.h"
#include "game/scene/BaseSceneController.h"
#include "game/scene/CommonDebugInfoDialog.h"
#include "game/scene/CommonSceneBg2.h"
#include "game/scene/DebugSafeAriaViewer.h"
#include "game/scene/MenuCommonBackButton.h"
#include "game/scene/MenuCommonLeaveButton.h"
#include "game/scene/MenuCommonMenuButton.h"
#include "game/scene/MenuCommonOkButton.h"
#include "game/scene/MenuCommonRematchButton.h"
#include "game/scene/MenuCommonStartButton.h"
#include "game/scene/MenuMonitorObject.h"
#include "game/scene/SceneObjects.h"
#include "game/scene/ScreenWipeEffect.h"
#include "game/scene/UISceneFrameMonitor.h"
#include "game/ui/CommonLabel.h"
#include "tools/gallery/Pages.h"
#include "tools/gallery/PanelPage.h"

using namespace game;

namespace gallery {
namespace {

// Shows what scenes have in common: wipes, error dialogs, monitors, backgrounds and buttons, one
// to a page. Stage is the scene beneath them all: it lays a label on its panel, then calls
// onBuilt, where the page adds its own part. The page functions set onBuilt on the controller that
// OpenScreen returns, so OnAwake must not run before that. Most of them read the subject setting
// inside the callback to choose a variant, and fall back to a default when there is none.
class Stage : public BaseSceneController {
public:
    Action<Stage*> onBuilt;
    GameObject* panel() { return &GetUIPanel()->gameObject(); }
    Routine WipeThereAndBack(ScreenWipeEffect::WipeType type, bool reverse) {
        co_await ScreenWipeEffect::instance()->Show(type, reverse);
        co_await Seconds(1.5f);
        co_await ScreenWipeEffect::instance()->Hide();
    }

protected:
    void OnAwake() override {
        CommonLabel::Create(*panel(), CommonLabel::Look{60, 700, 200, WHITE}, "どきょうだめし");
        GetComponent<Stage>()->onBuilt(this);
    }
};

// "wipe/ROCKET_UP", "wipe/-CHICKEN_LINE_HUE": covers for about a second, rests, and uncovers from 2.5 s on.
void Wipe(GameObject& root) {
    OpenScreen<Stage>(root)->onBuilt = Bind([](Stage* stage) {
        std::string name = Phone::Current().Setting("subject", "CHICKEN_LINE_BRIGHT");
        bool reverse = name.starts_with("-");
        // For "-CHICKEN_LINE_HUE" the minus sets reverse and is cut off before the name is looked
        // up. A name that isn't a wipe plays ROCKET, while a missing subject plays
        // CHICKEN_LINE_BRIGHT.
        auto type = EnumParse<ScreenWipeEffect::WipeType>(reverse ? name.substr(1) : name);
        // Runs on the stage, which is there for the whole wipe: cover, 1.5 seconds' rest, uncover.
        stage->StartRoutine(
            stage->WipeThereAndBack(type.value_or(ScreenWipeEffect::WipeType::ROCKET), reverse));
    });
}

// "connect_error/0" to "3": its layouts.
void ConnectError(GameObject& root) {
    OpenScreen<Stage>(root)->onBuilt = Bind([](Stage* stage) {
        int layout = std::atoi(Phone::Current().Setting("subject", "0").c_str());
        // The mask keeps any number within 0 to 3, so 5 shows layout 1; text that is no number
        // counts as 0.
        stage->m_dialogConnectError->SetActionType(static_cast<ConnectErrorDialog::ActionType>(layout & 3));
        stage->m_dialogConnectError->Show();
    });
}

// "realtime_error/0" offers to come back, "/1" leads to the menu.
void RealtimeError(GameObject& root) {
    OpenScreen<Stage>(root)->onBuilt = Bind([](Stage* stage) {
        auto* dialog =
            Util::CreateObject<UIRealtimeErrorDialog>(stage->panel(), "Dialog RealtimeError", false);
        dialog->Init();
        dialog->SetDepth(100);
        // Only exactly "0" offers the way back; any other text shows the one that confirms.
        bool returns = Phone::Current().Setting("subject", "0") == "0";
        dialog->ChangeType(returns ? UIRealtimeErrorDialog::Type::RECONNECT
                                   : UIRealtimeErrorDialog::Type::CONFIRM);
        dialog->Show();
    });
}

// "frame_monitor/1000": the large television with a window of this height.
void FrameMonitor(GameObject& root) {
    OpenScreen<Stage>(root)->onBuilt = Bind([](Stage* stage) {
        auto* monitor = Util::CreateObject<UISceneFrameMonitor>(stage->panel(), "Monitor");
        monitor->Init();
        // Text that is no number gives a height of 0.
        monitor->SetMonitorHeight(std::atoi(Phone::Current().Setting("subject", "1000").c_str()));
        monitor->SetDepth(10);
        monitor->SetSortingOrder(10);
    });
}

// "monitor/0" and "/1" spin their loudspeakers, "/beat" only beats, "/still" stands still.
void Monitor(GameObject& root) {
    OpenScreen<Stage>(root)->onBuilt = Bind([](Stage* stage) {
        auto* monitor = Util::CreateObject<MenuMonitorObject>(stage->panel(), "Monitor");
        monitor->Init();
        monitor->SetDepth(10);
        monitor->SetPanelDepth(10);
        monitor->SetSortingOrder(10);
        std::string subject = Phone::Current().Setting("subject", "beat");
        // Has to leave before StartAnime(), which sets off the beat that the other variants have.
        if (subject == "still") return;
        monitor->StartAnime();
        // "beat" is no number and so gets no trigger: the animation runs but the loudspeakers
        // aren't spun.
        if (auto trigger = ParseInt(subject))
            monitor->SetAnimeTrigger(static_cast<MenuMonitorObject::AnimeTrigger>(*trigger));
    });
}

// "background/2" is what the menu's screens have, "/BLUE" and "/ORANGE" are the older ones.
void Background(GameObject& root) {
    OpenScreen<Stage>(root)->onBuilt = Bind([](Stage* stage) {
        std::string subject = Phone::Current().Setting("subject", "2");
        // A colour's name brings the older background, which needs nothing more. Other text, "2"
        // among it, goes on to the newer one below.
        if (auto color = EnumParse<CommonSceneBg::ColorType>(subject)) {
            Util::CreateObject<CommonSceneBg>(stage->panel(), "Bg")->Init(*color);
            return;
        }
        auto* background = Util::CreateObject<CommonSceneBg2>(stage->panel(), "Bg");
        background->Init({0, -200});
        stage->GetUIPanel()->SetSortingOrder(-1);  // under the star's sparks
        // Far behind everything, with the star at -500 between it and the rest. The star is a
        // child of the background, so its position counts from there.
        background->SetDepth(-1000);
        background->StartAnime();
        auto* star = Util::CreateObject<CommonSceneBg2::ShootingStar>(&background->gameObject(), "Star");
        star->Init();
        star->SetDepth(-500);
        star->transform().SetLocalPosition({-200, 400});
    });
}

// Builds any of the menu's buttons in the same way and returns it, so that a page can change its
// look afterwards.
template <class Button>
Button* AddButton(Stage* stage) {
    auto* button = CommonButtonBase::CreateObject<Button>(stage->panel());
    button->Init();
    button->SetDepth(10);
    // An empty action, so that a tap on the button has something to call and leads nowhere.
    button->SetClickAction(Bind([] {}));
    // Puts the button a screen's width away first, so that Show() has a way to bring it back over.
    // Both get the same distance, and the half second is the wait before it moves.
    button->Hide(BaseSceneController::ViewWidth());
    button->Show(BaseSceneController::ViewWidth(), MenuCommonButton::DEFAULT_SHOW_TIME, 0.5f);
    return button;
}

// "button/back", "leave", "menu", "next", "ok", "rematch", "start", "gray", "emphasis": flies in after half a
// second.
void Button(GameObject& root) {
    OpenScreen<Stage>(root)->onBuilt = Bind([](Stage* stage) {
        std::string name = Phone::Current().Setting("subject", "back");
        if (name == "leave") {
            AddButton<MenuCommonLeaveButton>(stage);
        } else if (name == "menu") {
            AddButton<MenuCommonMenuButton>(stage);
        } else if (name == "next") {
            AddButton<MenuCommonNextButton>(stage);
        } else if (name == "ok") {
            AddButton<MenuCommonOkButton>(stage);
        } else if (name == "rematch") {
            AddButton<MenuCommonRematchButton>(stage);
        } else if (name == "start") {
            AddButton<MenuCommonStartButton>(stage);
        } else if (name == "gray") {
            // Turns gray over 0.3 seconds, which is done before the button's half second of
            // waiting is over.
            AddButton<MenuCommonStartButton>(stage)->SetGray(true, 0.3f);
        } else if (name == "emphasis") {
            AddButton<MenuCommonStartButton>(stage)->SetButtonEmphasis(true);
        } else {
            // Unknown names end up here too, so a misspelt subject shows the back button.
            AddButton<MenuCommonBackButton>(stage);
        }
    });
}

void TitlePlate(GameObject& root) {
    OpenScreen<Stage>(root)->onBuilt = Bind([](Stage* stage) {
        auto* title = Util::CreateObject<MenuCommonTitleObjectPrev>(stage->panel(), "Title");
        title->Init(MenuCommonTitleObjectPrev::Type::CHIKEN_BATTLE);
        title->SetDepth(10);
        title->transform().SetLocalPosition({0, 400});
        // The title runs its own routine, so the entrance belongs to the title object and not to
        // the stage.
        title->StartRoutine(title->ShowTitle());
    });
}

void DebugInfo(GameObject& root) {
    OpenScreen<Stage>(root)->onBuilt = Bind([](Stage* stage) {
        DebugSafeAriaViewer::instance();
        auto* dialog = Util::CreateObject<CommonDebugInfoDialog>(stage->panel(), "Dialog", false);
        dialog->Init(Order{20});
        dialog->SetDepth(10);
        dialog->SetSortingOrder(20);
        // Forty lines, to have a long text in the dialog. The keys "0" to "39" differ, so no line
        // is set twice.
        for (int i = 0; i < 40; ++i)
            dialog->SetText(std::to_string(i),
                            "行 " + std::to_string(i) + " width:" + std::to_string(stage->width()));
        dialog->Show();
    });
}

// The last two names have no "/" because their functions don't read the subject.
constexpr SceneEntry PAGES[] = {{"wipe/", Wipe},
                                {"connect_error/", ConnectError},
                                {"realtime_error/", RealtimeError},
                                {"frame_monitor/", FrameMonitor},
                                {"monitor/", Monitor},
                                {"background/", Background},
                                {"button/", Button},
                                {"title_plate", TitlePlate},
                                {"debug_info", DebugInfo}};

}  // namespace

std::span<const SceneEntry> ScenePages() { return PAGES; }

}  // namespace gallery
