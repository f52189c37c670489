// Challenges and what they bring.
#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"
#include "game/net/IconDataManager.h"
#include "game/record/UserRecordCommonData.h"
#include "game/record/UserSaveData.h"
#include "game/scene/BaseSceneController.h"
#include "game/scene/SceneObjects.h"
#include "game/social/BaseTargetUserDialog.h"
#include "game/social/CharengeScrollContainer.h"
#include "game/social/MenuGetRewardDialog.h"
#include "tools/gallery/Pages.h"
#include "tools/gallery/PanelPage.h"
#include "tools/gallery/Tables.h"

using namespace game;

namespace gallery {
namespace {

// Shows what a met challenge brings, the challenges as a list, and the player card, with sample
// data and no server. Both entrances call ReadTables before they build anything, because the
// dialogs, rows and card draw on master data that has to be in place first. The "reward/" pages go
// through Stage, which chooses by the "subject" setting; "card" is a plain panel built by
// ShowCard.
constexpr int32_t NO_REWARD = 99;
// ReadTables puts this text right behind the opening bracket of the challenge list, so it needs
// the comma at its end. Its id has to stay equal to NO_REWARD, by which the "none" page asks for
// it.
constexpr std::string_view WITHOUT_REWARD = R"({"id":99,"charenge_type":11,"param_1":3},)";

class Stage : public BaseSceneController {
protected:
    void OnAwake() override {
        ReadTables(WITHOUT_REWARD);
        GameObject* panel = &GetUIPanel()->gameObject();
        const std::string subject = Phone::Current().Setting("subject", "avatar");
        if (subject == "rows") return ShowRows(panel);

        auto* dialog = Util::CreateObject<MenuGetRewardDialog>(panel, "Dialog", false);
        dialog->Init();
        dialog->SetDepth(0);
        if (subject == "frame") {
            dialog->SetAvatarSetData(ServerAvatarMstData::instance().GetAvatarSetDataFromId(7005));
            dialog->ShowMsgDialog("チャレンジで獲得", "アバター\n「ビンタのあと」", {});
        } else {
            // "avatar" and any unknown subject come out as challenge 4.
            const int32_t challenge = subject == "title"  ? 8
                                      : subject == "pair" ? 6
                                      : subject == "none" ? NO_REWARD
                                                          : 4;
            // This Show is a routine and does nothing visible until something runs it, unlike
            // ShowMsgDialog above, which is simply called.
            StartRoutine(dialog->Show(std::vector{challenge}));
        }
    }

private:
    void ShowRows(GameObject* panel) {
        Order depth = 0;
        float y = 560.0f;
        for (const auto& challenge : ServerCharengeMstData::instance().GetDataList()) {
            auto* row = CharengeScrollContainer::CreateContainer(challenge->m_rewardType, panel);
            // A copy, since the entry belongs to the shared table: setting m_param1 on the
            // original would change the challenge for everything that reads the table later.
            auto data = std::make_shared<ServerCharengeMstData::Data>(*challenge);
            if (data->m_id == 6 || data->m_id == 5) data->m_param1 = 0;  // done
            row->Init(nullptr, data);
            row->transform().SetLocalPosition({0.0f, y});
            // SetDepth gives back the depth at which the next row goes on, so the rows don't share
            // depths. They stand 140 apart: 560, 420, 280 and so on.
            depth = row->SetDepth(depth);
            y -= 140.0f;
        }
    }
};

// "reward/avatar", "pair", "title" and "none": what a met challenge brings; "frame": an avatar set beside a
// message; "rows": the challenges in a list.
void Reward(GameObject& root) { OpenScreen<Stage>(root); }

// The player card without the buttons that its users add.
void ShowCard(GameObject* panel) {
    ReadTables(WITHOUT_REWARD);
    const int32_t me = UserSaveData::instance().m_id();
    UserRecordCommonData::MiniGameRecords records;
    // Two games with five plays apiece: totals of 500 and 1000, which makes averages of 100 and
    // 200.
    for (int32_t id : {1, 2}) {
        auto record = std::make_shared<UserRecordCommonData::MiniGameRecordData>(id);
        record->m_playNum = 5;
        record->m_totalScore = 500 * id;
        records.Set(id, record);
    }
    UserRecordCommonData::instance().DebugSetMiniGameRecordData(records);

    auto* card = Util::CreateObject<BaseTargetUserDialog>(panel, "Card", false);
    card->Init(false);
    card->SetDepth(0);
    card->SetSortingOrder(10);
    card->SetTexts("ID 123 456 789", "ずずきち", "東京都");
    card->SetBattleRecord(me);
    // A card may have no costume figure; then the face is left out.
    if (card->m_kigurumi) card->m_kigurumi->SetAvatar(IconDataManager::instance().TemplateIcon(3));
    card->Show();
}

constexpr SceneEntry PAGES[] = {
    {"reward/", Reward},
    {"card", OpenPanel<ShowCard, 0x5B1FB8>},
};

}  // namespace

std::span<const SceneEntry> SocialPages() { return PAGES; }

}  // namespace gallery
