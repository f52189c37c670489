// Challenges and what they bring.
#include "engine/draw/Camera.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"
#include "game/master/ServerMstData.h"
#include "game/scene/BaseSceneController.h"
#include "game/scene/SceneObjects.h"
#include "game/social/CharengeScrollContainer.h"
#include "game/social/MenuGetRewardDialog.h"
#include "services/game/master/MasterTables.h"
#include "tools/gallery/Pages.h"

using namespace game;

namespace gallery {
namespace {

constexpr int32_t NO_REWARD = 99;

void ReadTables() {
    const services::PackRow pack{1, 2, "common_a", 1, 1, 0};
    std::string tables =
        "{\"ver_mst\":1," + services::WriteMasterTables(DateTime::Of(2024, 1, 10), {&pack, 1});
    const std::string_view list = "\"mst_charenge\":[";
    tables.insert(tables.find(list) + list.size(), R"({"id":99,"charenge_type":11,"param_1":3},)");
    const MyJsonObject json(tables + "}");
    ServerMstData::instance().ReadResponse(&json);
}

class Stage : public BaseSceneController {
protected:
    void OnAwake() override {
        ReadTables();
        GameObject* panel = &GetUIPanel("PanelDefault")->gameObject();
        const std::string subject = Phone::Current().Setting("subject", "avatar");
        if (subject == "rows") return ShowRows(panel);

        auto* dialog = Util::CreateObject<MenuGetRewardDialog>(panel, "Dialog", false);
        dialog->Init();
        dialog->SetDepth(0);
        if (subject == "frame") {
            dialog->SetAvatarSetData(ServerAvatarMstData::instance().GetAvatarSetDataFromId(7005));
            dialog->ShowMsgDialog("チャレンジで獲得", "アバター\n「ビンタのあと」", {});
        } else {
            const int32_t challenge = subject == "title"  ? 8
                                      : subject == "pair" ? 6
                                      : subject == "none" ? NO_REWARD
                                                          : 4;
            StartRoutine(dialog->Show(std::vector{challenge}));
        }
    }

private:
    void ShowRows(GameObject* panel) {
        Order depth = 0;
        float y = 560.0f;
        for (const auto& challenge : ServerCharengeMstData::instance().GetDataList()) {
            auto* row = CharengeScrollContainer::CreateContainer(challenge->m_rewardType, panel);
            auto data = std::make_shared<ServerCharengeMstData::Data>(*challenge);
            if (data->m_id == 6 || data->m_id == 5) data->m_param1 = 0;  // done
            row->Init(nullptr, data);
            row->transform().SetLocalPosition({0.0f, y});
            depth = row->SetDepth(depth);
            y -= 140.0f;
        }
    }
};

// "reward/avatar", "pair", "title" and "none": what a met challenge brings; "frame": an avatar set beside a
// message; "rows": the challenges in a list.
void Reward(GameObject& root) {
    MakeScene<Stage>(root);
    root.Find("UI Root/Camera")->GetComponent<Camera>()->SetClear(Camera::Clear::COLOR, Color::Rgb(0x5B1FB8));
}

constexpr SceneEntry PAGES[] = {{"reward/", Reward}};

}  // namespace

std::span<const SceneEntry> SocialPages() { return PAGES; }

}  // namespace gallery
