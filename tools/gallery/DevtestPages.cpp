// The scenes that only developers reach, on a phone that has been started before. What stands behind a
// scene's name is tapped there: "devtest/NewsGenerator/CommonButton" prints the page.
#include "engine/base/Text.h"
#include "game/scene/SceneObjects.h"
#include "game/ui/CommonButtonBase.h"
#include "tools/gallery/Pages.h"
#include "tools/gallery/Press.h"
#include "tools/gallery/Tables.h"

using namespace game;

namespace gallery {
namespace {

class DevtestStage : public Component {
protected:
    void OnCreated() override {
        ReadTables();
        const std::vector<std::string> words =
            Split(Phone::Current().Setting("subject", "NewsGenerator"), "/");
        Scenes::MakePersistent(gameObject());
        Scenes::Load(words[0]);
        StartRoutine(Tap({words.begin() + 1, words.end()}));
    }

private:
    Routine Tap(std::vector<std::string> buttons) {
        for (const std::string& name : buttons) {
            co_await Seconds(1.0f);
            Press(name);
        }
    }
};

constexpr SceneEntry PAGES[] = {
    {"devtest/", [](GameObject& root) { Util::CreateObject<DevtestStage>(&root, "Stage"); }}};

}  // namespace

std::span<const SceneEntry> DevtestPages() { return PAGES; }

}  // namespace gallery
