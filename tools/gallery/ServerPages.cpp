// What the server has to tell the player: notices, and the dialogs that end a game.
#include "engine/widget/UIPanel.h"
#include "game/net/dialogs/ForceUpdateAppDialog.h"
#include "game/net/dialogs/MaintenanceDialog.h"
#include "game/net/dialogs/NewsDialog.h"
#include "game/scene/BaseSceneController.h"
#include "game/scene/SceneObjects.h"
#include "tools/gallery/Pages.h"
#include "tools/gallery/PanelPage.h"

using namespace game;

namespace gallery {
namespace {

// Shows one message from the server per visit, chosen by the "subject" setting, which is "news"
// when nothing is set. The stage does all its work in OnAwake: it makes one sample notice, picks a
// branch, fills that branch's dialog and shows it last. The maintenance and update dialogs come
// from their instance() and the ban dialog from its own factory, while the news dialog is created
// here, under the stage's panel.
constexpr std::string_view LONG_TEXT =
    "全宇宙のビビリども 待たせたな！\n\n度胸だめし番組『ズズベル』が\n今日からオマエの手の中で生放送だ！\n\n"
    "ルールはひとつ。\nギリギリまで行って ギリギリで止まれ！\n早すぎればチキン 行きすぎればドカンだ！\n\n"
    "毎日のビビリチェックで度胸をみがいたら\n全国のビビリ野郎を 泣かせてこい！\n\n司会 ズズ ＆ クマ\n\n追伸 "
    "ひざは笑っても\n番組は笑えません。";

class ServerStage : public BaseSceneController {
protected:
    void OnAwake() override {
        const std::string subject = Phone::Current().Setting("subject", "news");
        // Made before the branch because the ban dialog and the news dialog take the same notice.
        const auto notice = std::make_shared<ServerNewsData::Data>(
            1, DateTime::Of(2020, 3, 5), "放送開始のお知らせ", std::string(LONG_TEXT));
        if (subject == "maintenance") {
            MaintenanceDialog* dialog = MaintenanceDialog::instance();
            dialog->SetInfo(
                ServerData::MaintenanceType::PERIODICAL,
                "ただいまスタジオのそうじ中です。\n\nクマが床をみがいているので\nしばらくお待ちください。",
                {}, {});
            dialog->Show();
        } else if (subject == "update") {
            ForceUpdateAppDialog::instance()->Show();
        } else if (subject == "ban") {
            NewsDialog::BanDialog* dialog = NewsDialog::BanDialog::CreateSystemBanDialog();
            dialog->SetData(notice);
            dialog->Show();
        } else {
            // Every other subject ends here too, so a misspelt name shows the news and not an
            // empty page.
            UIPanel* panel = GetUIPanel();
            auto* dialog = Util::CreateObject<NewsDialog>(&panel->gameObject(), "NewsDialog", false);
            // One more than the panel's own depth, and below the same for the sorting order, so
            // the dialog stands in front of the panel it hangs under.
            dialog->Init(panel->Depth() + 1);
            dialog->SetSortingOrder(panel->SortingOrder() + 1);
            dialog->SetData(notice);
            dialog->Show();
        }
    }
};

// "server/news", "server/maintenance", "server/update", "server/ban"
constexpr SceneEntry PAGES[] = {{"server/", [](GameObject& root) { OpenScreen<ServerStage>(root); }}};

}  // namespace

std::span<const SceneEntry> ServerPages() { return PAGES; }

}  // namespace gallery
