// What matches show over their lobby and their games.
#include "engine/draw/Camera.h"
#include "engine/widget/UIPanel.h"
#include "game/core/MyJsonObject.h"
#include "game/match/MatchingDebugSelectGameDialog.h"
#include "game/match/WaitSyncScreenViewer.h"
#include "game/scene/SceneObjects.h"
#include "tools/gallery/Pages.h"

using namespace game;

namespace gallery {
namespace {

constexpr std::string_view GAMES =
    R"([{"id":1,"title":"崖っぷちレース","open":1,"view_no":1},{"id":2,"title":"ぴったり停車","open":1,"view_no":2},)"
    R"({"id":4,"title":"スパイ宙づり","open":1,"view_no":4},{"id":5,"title":"いちばん乗りペンギン","open":1,"view_no":5},)"
    R"({"id":6,"title":"殿がお休みです","open":1,"view_no":6},{"id":8,"title":"月まで風船","open":1,"view_no":8},)"
    R"({"id":9,"title":"つくえ爆走カー","open":0,"view_no":9}])";

// "match/wait": the hostess comes after three seconds. "match/debug": the developers' choice of games.
class MatchStage : public BaseSceneController {
protected:
    void OnAwake() override {
        gameObject().Find("UI Root/Camera")->GetComponent<Camera>()->SetClear(Camera::Clear::COLOR, Color{0.0f, 0.0f, 0.0f});
        UIPanel* panel = GetUIPanel("PanelDefault");
        if (Phone::Current().Setting("subject", "wait") == "debug") {
            MyJsonObject games{std::string(GAMES)};
            ServerMiniGameMstData::instance().ReadResponse(&games);
            auto* dialog = CommonDialog::CreateObject<MatchingDebugSelectGameDialog>(&panel->gameObject());
            dialog->Init(panel->Depth() + 1, {}, {});
            dialog->m_viewer->SetSortingOrder(panel->SortingOrder() + 1);
            dialog->Show();
        } else {
            using Viewer = MatchingBaseController::WaitSyncScreenViewer;
            auto* viewer = Util::CreateObject<Viewer>(&panel->gameObject(), "WaitSyncScreenViewer", false);
            viewer->Init();
            Util::SetLayer(&viewer->gameObject(), panel->gameObject().Layer());
            viewer->SetSortingOrder(panel->SortingOrder() + 1);
            viewer->Show();
        }
    }
};

constexpr SceneEntry PAGES[] = {{"match/", [](GameObject& root) { MakeScene<MatchStage>(root); }}};

}  // namespace

std::span<const SceneEntry> MatchPages() { return PAGES; }

}  // namespace gallery
