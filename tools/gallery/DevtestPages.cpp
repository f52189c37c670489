// The scenes that only developers reach, on a phone that has been started before. What stands behind a
// scene's name is tapped there: "devtest/NewsGenerator/CommonButton" prints the page.
#include "engine/base/Text.h"
#include "game/core/MyJsonObject.h"
#include "game/master/ServerMstData.h"
#include "game/scene/SceneObjects.h"
#include "game/ui/CommonButtonBase.h"
#include "services/game/master/MasterTables.h"
#include "tools/gallery/Pages.h"

using namespace game;

namespace gallery {
namespace {

class DevtestStage : public Component {
protected:
    void OnCreated() override {
        const services::PackRow pack{1, 2, "common_a", 1, 1, 0};
        const MyJsonObject json("{\"ver_mst\":1," +
                                services::WriteMasterTables(DateTime::Of(2024, 1, 10), {&pack, 1}) + "}");
        ServerMstData::instance().ReadResponse(&json);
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
            for (GameObject* root : Scenes::Roots())
                for (auto* button : root->GetComponentsBelow<CommonButtonBase>())
                    if (button->gameObject().Name() == name && button->gameObject().IsActive())
                        button->OnButtonClick();
        }
    }
};

constexpr SceneEntry PAGES[] = {
    {"devtest/", [](GameObject& root) { Util::CreateObject<DevtestStage>(&root, "Stage"); }}};

}  // namespace

std::span<const SceneEntry> DevtestPages() { return PAGES; }

}  // namespace gallery
