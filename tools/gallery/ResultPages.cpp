// What comes after a match.
#include <algorithm>

#include "engine/base/Text.h"
#include "game/master/ServerMstData.h"
#include "game/master/ServerTwoNameMstData.h"
#include "game/match/news/MatchingResultNewsViewer.h"
#include "game/match/result/MatchingResultTargetUserDialog.h"
#include "game/net/IconDataManager.h"
#include "services/game/master/MasterTables.h"
#include "tools/gallery/Pages.h"
#include "tools/gallery/PanelPage.h"

using namespace game;

namespace gallery {
namespace {

void ShowCard(GameObject* panel) {
    auto* card = Util::CreateObject<MatchingResultTargetUserDialog>(panel, "Card", false);
    card->Init();
    card->SetSortingOrder(10);
    UserDataManager::UserDataOther profile(1002);
    profile.m_friendCode = 123456789;
    profile.SetUserDataFriendState(Constants::FriendState::APPLIED, Constants::BlockState::NONE);
    const UserInfoData player(1002, "びびりのケン", IconDataManager::instance().TemplateIcon(2));
    auto data = MatchingResultTargetUserDialog::UserInfoData::Create(&player);
    data->SetData(&profile);
    card->SetUserData(data);
    card->Show();
}

// A match of so many players that is over.
struct SampleResult {
    static constexpr std::string_view NAMES[] = {"ずずきち", "ビビリのケン", "はなこ", "ゴン太"};
    static constexpr int32_t FIRST_ID = 1001;
    std::vector<int32_t> userIds;
    OrderedMap<int32_t, int32_t> seats;

    explicit SampleResult(int32_t players) {
        const services::PackRow pack{1, 2, "common_a", 1, 1, 0};
        const MyJsonObject json("{\"ver_mst\":1," +
                                services::WriteMasterTables(DateTime::Of(2024, 1, 10), {&pack, 1}) + "}");
        ServerMstData::instance().ReadResponse(&json);
        for (int32_t i = 0; i < players; ++i) {
            const int32_t id = FIRST_ID + i;
            auto info = std::make_shared<UserInfoData>(id, std::string(NAMES[i]),
                                                       IconDataManager::instance().TemplateIcon(i + 1));
            for (int32_t question = 1; question <= 5; ++question) {
                auto id = static_cast<ServerQuestionMstData::ID>(question);
                auto answer = ServerQuestionMstData::instance().GetAnswerDataFromIndex(id, i + 1);
                if (answer) info->m_questionData.Set(question, answer->m_id);
            }
            info->m_twoName = ServerTwoNameMstData::instance().GetTwoNameString(
                ServerTwoNameMstData::GetInitSelectTwoName(id, 0, ServerTwoNameMstData::Data::Type::LEFT),
                ServerTwoNameMstData::GetInitSelectTwoName(id, 0, ServerTwoNameMstData::Data::Type::RIGHT),
                false);
            UserInfoList::instance().AddUserInfoData(info);
            userIds.push_back(id);
            seats.Set(id, i);
        }
    }
};

// "news/2", "3", "4" players, or "tie".
void ShowNews(GameObject* panel) {
    const std::string subject = Phone::Current().Setting("subject", "4");
    const bool isTie = subject == "tie";
    const int32_t players = isTie ? 4 : std::clamp(ParseInt(subject).value_or(4), 2, 4);
    const SampleResult match(players);
    auto* paper = Util::CreateObject<MatchingResultNewsViewer>(panel, "News", false);
    paper->Init(Constants::GameMode::ONLINE);
    paper->SetSortingOrder(10);
    MatchingResultNewsViewer::Scores scores;
    for (int32_t i = 0; i < players; ++i)
        scores.Set(match.userIds[i], {match.userIds[i], isTie ? 1200 : 1200 - 310 * i});
    const auto& ids = match.userIds;
    if (isTie) {
        paper->SetPlayerInfoSomeRank(ids[0], scores, match.seats);
    } else {
        paper->SetPlayerInfo(ids[0], players > 2 ? ids[1] : -1, players > 3 ? ids[2] : -1, ids.back(), scores,
                             false, false, 0, 1, 2, 0, match.seats);
    }
    paper->gameObject().SetActive(true);
    paper->StartRoutine(paper->Show());
}

constexpr SceneEntry PAGES[] = {{"result/card", OpenPanel<ShowCard, 0x5B1FB8>},
                                {"news/", OpenPanel<ShowNews, 0x5B1FB8>}};

}  // namespace

std::span<const SceneEntry> ResultPages() { return PAGES; }

}  // namespace gallery
