// What scenes share: wipes, and the dialogs that any scene may show.
#include "engine/draw/Camera.h"
#include "engine/widget/UIPanel.h"
#include "game/net/ConnectErrorDialog.h"
#include "game/net/UIRealtimeErrorDialog.h"
#include "game/scene/BaseSceneController.h"
#include "game/scene/SceneObjects.h"
#include "game/scene/ScreenWipeEffect.h"
#include "game/ui/CommonLabel.h"
#include "tools/gallery/Pages.h"

using namespace game;

namespace gallery {
namespace {

class Stage : public BaseSceneController {
public:
    Action<Stage*> onBuilt;
    GameObject* panel() { return &GetUIPanel("PanelDefault")->gameObject(); }
    Routine WipeThereAndBack(ScreenWipeEffect::WipeType type, bool reverse) {
        co_await ScreenWipeEffect::instance()->Show(type, reverse);
        co_await Seconds(1.5f);
        co_await ScreenWipeEffect::instance()->Hide();
    }

protected:
    void OnAwake() override {
        auto* label = CommonLabel::CreateObject(panel());
        label->SetParam({{CommonLabel::ParamType::SIZE, 60},
                         {CommonLabel::ParamType::WIDTH, 700},
                         {CommonLabel::ParamType::HEIGHT, 200},
                         {CommonLabel::ParamType::COLOR, Color{1, 1, 1}},
                         {CommonLabel::ParamType::TEXT, "どきょうだめし"}});
        GetComponent<Stage>()->onBuilt(this);
    }
};

Stage* MakeStage(GameObject& root) {
    Stage* stage = MakeScene<Stage>(root);
    root.Find("UI Root/Camera")->GetComponent<Camera>()->SetClear(Camera::Clear::COLOR, Color::Rgb(0x5B1FB8));
    return stage;
}

// "wipe/ROCKET_UP", "wipe/-CHICKEN_LINE_HUE": covers for about a second, rests, and uncovers from 2.5 s on.
void Wipe(GameObject& root) {
    MakeStage(root)->onBuilt = Bind([](Stage* stage) {
        std::string name = Phone::Current().Setting("subject", "CHICKEN_LINE_BRIGHT");
        bool reverse = name.starts_with("-");
        auto type = EnumParse<ScreenWipeEffect::WipeType>(reverse ? name.substr(1) : name);
        stage->StartRoutine(
            stage->WipeThereAndBack(type.value_or(ScreenWipeEffect::WipeType::ROCKET), reverse));
    });
}

// "connect_error/0" to "3": its layouts.
void ConnectError(GameObject& root) {
    MakeStage(root)->onBuilt = Bind([](Stage* stage) {
        int layout = std::atoi(Phone::Current().Setting("subject", "0").c_str());
        stage->m_dialogConnectError->SetActionType(static_cast<ConnectErrorDialog::ActionType>(layout & 3));
        stage->m_dialogConnectError->Show();
    });
}

// "realtime_error/0" offers to come back, "/1" leads to the menu.
void RealtimeError(GameObject& root) {
    MakeStage(root)->onBuilt = Bind([](Stage* stage) {
        auto* dialog =
            Util::CreateObject<UIRealtimeErrorDialog>(stage->panel(), "Dialog RealtimeError", false);
        dialog->Init();
        dialog->SetDepth(100);
        bool returns = Phone::Current().Setting("subject", "0") == "0";
        dialog->ChangeType(returns ? UIRealtimeErrorDialog::Type::RECONNECT
                                   : UIRealtimeErrorDialog::Type::CONFIRM);
        dialog->Show();
    });
}

constexpr SceneEntry PAGES[] = {
    {"wipe/", Wipe}, {"connect_error/", ConnectError}, {"realtime_error/", RealtimeError}};

}  // namespace

std::span<const SceneEntry> ScenePages() { return PAGES; }

}  // namespace gallery
