// The shop: "shop/movie" as after a match, "shop/plain" as from the menu's button, "shop/paid" with a
// catalogue. "shop/monitor" is the same catalogue in a monitor, "shop/help" with its help.
#include "engine/base/Bytes.h"
#include "engine/widget/UIPanel.h"
#include "game/backstage/shop/ShopHelpDialog.h"
#include "game/backstage/shop/ShopMonitor.h"
#include "game/core/ConstantsText.h"
#include "game/core/ConstantsType.h"
#include "game/core/Util.h"
#include "game/master/ServerShopData.h"
#include "game/options/shop/ShopScreenViewer.h"
#include "game/scene/BaseSceneController.h"
#include "game/scene/SceneObjects.h"
#include "tools/gallery/Pages.h"

using namespace game;

namespace gallery {
namespace {

// No server sells anything.
void FillCatalogue() {
    struct Pack {
        int32_t lives, price;
    };
    constexpr Pack PACKS[] = {{1, 120}, {5, 480}, {10, 840}, {30, 2200}};
    ByteWriter w;
    // Writes the bytes that OnRead takes: the count, then id, kind, lives and price for each pack.
    // Order and width must match what OnRead expects; the second pack goes out as 2, LIFE_PAID, 5,
    // 480.
    w.Int32(static_cast<int32_t>(std::size(PACKS)));
    int32_t id = 1;
    for (const Pack& pack : PACKS) {
        w.Int32(id++);
        w.Int32(static_cast<int32_t>(ServerShopData::Data::ItemType::LIFE_PAID));
        w.Int32(pack.lives);
        w.Int32(pack.price);
    }
    ByteReader r(w.Written());
    // The version goes along with the bytes, so that OnRead can take them for its current layout.
    ServerShopData::instance().OnRead(r, std::string(ServerShopData::SAVE_DATA_VERSION));
}

class ShopStage : public BaseSceneController {
protected:
    void OnAwake() override {
        const std::string subject = Phone::Current().Setting("subject", "movie");
        // The catalogue is filled before the monitor or the shop that shows it is made.
        if (subject == "paid" || subject == "monitor" || subject == "help") FillCatalogue();
        if (subject == "monitor" || subject == "help") return ShowMonitor(subject == "help");
        auto* shop = ShopScreenViewer::Create(*GetUIPanel(), 1);
        // Only "plain" passes false; "movie", "paid" and unknown subjects pass true.
        shop->Show(subject != "plain");
    }

private:
    void ShowMonitor(bool withHelp) {
        UIPanel* panel = GetUIPanel();
        auto* monitor = Util::CreateObject<ShopMonitor>(&panel->gameObject(), "Monitor");
        monitor->Init();
        monitor->SetDepth(0);
        monitor->SetSortingOrder(1);
        monitor->StartRoutine(monitor->Show(0.3f));

        // Help gets a panel of its own at order 1000, far over the monitor's 1, so the dialog
        // covers the catalogue.
        UIPanel* system = CreateUIPanel("PanelSystem");
        system->SetDepth(1000);
        system->SetSortingOrder(1000);
        auto* help = Util::CreateObject<ShopHelpDialog>(&system->gameObject(), "Help", false);
        help->Init(1001, Bind(help, [help] { help->Hide(); }));
        help->SetDepth(0);
        help->SetSortingOrder(1001);
        monitor->List().m_onClickHelp = Bind(help, [help](ConstantsType::HelpIndex index) {
            // The index picks both title and text, and they are set before the dialog appears.
            help->SetData(ConstantsText::HELP_DIALOG_TITLE[index], ConstantsText::HELP_TEXT[index]);
            help->Show();
        });
        // Opens help through the same callback a click uses, so this has to stay after its
        // assignment.
        if (withHelp) monitor->List().m_onClickHelp(ConstantsType::HelpIndex::LIFE);
    }
};

constexpr SceneEntry PAGES[] = {{"shop/", [](GameObject& root) { MakeScene<ShopStage>(root); }}};

}  // namespace

// The span points into a constant array that lives as long as the program, so callers may keep it.
std::span<const SceneEntry> OptionPages() { return PAGES; }

}  // namespace gallery
