// The scenes that only developers reach, on a phone that has been started before.
#include "engine/base/Text.h"
#include "game/core/MyJsonObject.h"
#include "game/master/ServerMstData.h"
#include "game/scene/BaseSceneController.h"
#include "game/scene/SceneObjects.h"
#include "services/game/master/MasterTables.h"
#include "tools/gallery/Pages.h"

using namespace game;

namespace gallery {
namespace {

class DevtestStage : public BaseSceneController {
protected:
    void OnAwake() override {
        const services::PackRow pack{1, 2, "common_a", 1, 1, 0};
        const MyJsonObject json("{\"ver_mst\":1," +
                                services::WriteMasterTables(DateTime::Of(2024, 1, 10), {&pack, 1}) + "}");
        ServerMstData::instance().ReadResponse(&json);
        LoadScene(Phone::Current().Setting("subject", "NewsGenerator"));
    }
};

constexpr SceneEntry PAGES[] = {{"devtest/", [](GameObject& root) { MakeScene<DevtestStage>(root); }}};

}  // namespace

std::span<const SceneEntry> DevtestPages() { return PAGES; }

}  // namespace gallery
