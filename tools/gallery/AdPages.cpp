// Full-screen advertisements, without networks.
#include "engine/kernel/Phone.h"
#include "game/ads/AdScreen.h"
#include "services/game/Ads.h"
#include "tools/gallery/Pages.h"
#include "tools/gallery/PanelPage.h"

using namespace game;

namespace gallery {
namespace {

// "ad/spray" and so on: by goods.
void Show(GameObject*) {
    // The setting names the goods to look for; without one the page falls back on "spray".
    std::string subject = Phone::Current().Setting("subject");
    if (subject.empty()) subject = "spray";
    // Films are read before pictures, and each matching entry opens a screen of its own, so goods
    // in both lists give several. Goods in neither list show nothing.
    for (const auto& [path, kind] :
         {std::pair{"ads/films", AdScreen::Kind::FILM}, std::pair{"ads/pictures", AdScreen::Kind::PICTURE}}) {
        for (const AdContent& one : AdContent::ReadList(*services::WriteAdContent(path, "")))
            if (one.goods == subject) AdScreen::Create()->Show(kind, one);
    }
}

constexpr SceneEntry PAGES[] = {{"ad/", &OpenPanel<Show, 0x5B1FB8>}};

}  // namespace

std::span<const SceneEntry> AdPages() { return PAGES; }

}  // namespace gallery
