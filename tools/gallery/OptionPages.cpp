// The shop: "shop/movie" as after a match, "shop/plain" as from the menu's button, "shop/paid" with a
// catalogue. "shop/monitor" is the same catalogue in a monitor, with its help.
#include "engine/base/Bytes.h"
#include "engine/widget/UIPanel.h"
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
    w.Int32(static_cast<int32_t>(std::size(PACKS)));
    int32_t id = 1;
    for (const Pack& pack : PACKS) {
        w.Int32(id++);
        w.Int32(static_cast<int32_t>(ServerShopData::Data::ItemType::LIFE_PAID));
        w.Int32(pack.lives);
        w.Int32(pack.price);
    }
    ByteReader r(w.Written());
    ServerShopData::instance().OnRead(r, std::string(ServerShopData::SAVE_DATA_VERSION));
}

class ShopStage : public BaseSceneController {
protected:
    void OnAwake() override {
        const std::string subject = Phone::Current().Setting("subject", "movie");
        if (subject == "paid" || subject == "monitor") FillCatalogue();
        auto* shop = ShopScreenViewer::Create(*GetUIPanel("PanelDefault"), 1);
        shop->Show(subject != "plain");
    }
};

constexpr SceneEntry PAGES[] = {{"shop/", [](GameObject& root) { MakeScene<ShopStage>(root); }}};

}  // namespace

std::span<const SceneEntry> OptionPages() { return PAGES; }

}  // namespace gallery
