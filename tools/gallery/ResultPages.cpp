// What comes after a match.
#include <algorithm>

#include "engine/base/Text.h"
#include "game/backstage/match/MatchingResultPlayerInfoDialog.h"
#include "game/backstage/match/MatchingSelectSecndNameViewer.h"
#include "game/core/ConstantsType.h"
#include "game/master/ServerTwoNameMstData.h"
#include "game/match/news/MatchingResultNewsViewer.h"
#include "game/match/result/MatchingResultTargetUserDialog.h"
#include "game/match/result/MatchingResultViewer.h"
#include "game/net/IconDataManager.h"
#include "game/record/UserSaveData.h"
#include "game/scene/SceneObjects.h"
#include "game/ui/UIScreenTapObject.h"
#include "tools/gallery/Pages.h"
#include "tools/gallery/PanelPage.h"
#include "tools/gallery/Tables.h"

using namespace game;

namespace gallery {
namespace {

// Shows the screens that follow a match, filled with made-up players and scores. SampleResult puts
// its players into the shared UserInfoList and hands out their ids and seats; the newspaper, the
// result viewer and the notebook then refer to players by those ids. The smaller pages are
// functions that build on a panel through OpenPanel, while ResultStage is a controller of its own,
// since it has to move through several states over time. The user card needs no match and builds
// its one player itself, with the same id in the profile and in the player's data.
void ShowCard(GameObject* panel) {
    auto* card = Util::CreateObject<MatchingResultTargetUserDialog>(panel, "Card", false);
    card->Init();
    card->SetSortingOrder(10);
    UserDataManager::UserDataOther profile(1002);
    profile.m_friendCode = 123456789;
    profile.SetUserDataFriendState(ConstantsType::FriendState::APPLIED, ConstantsType::BlockState::NONE);
    const UserInfoData player(1002, "びびりのケン", IconDataManager::instance().TemplateIcon(2));
    auto data = MatchingResultTargetUserDialog::UserInfoData::Create(&player);
    data->SetData(&profile);
    card->SetUserData(data);
    card->Show();
}

// A match of so many players that is over.
struct SampleResult {
    // One name for each seat, so a match can have four players at most; callers clamp the number
    // before they ask for one.
    static constexpr std::string_view NAMES[] = {"ずずきち", "ビビリのケン", "はなこ", "ゴン太"};
    static constexpr int32_t FIRST_ID = 1001;
    std::vector<int32_t> userIds;
    // From user id to seat, counted from 0: 1001 sits at 0 and 1004 at 3.
    OrderedMap<int32_t, int32_t> seats;

    explicit SampleResult(int32_t players) {
        // Comes first, because the answers and the two-part names below are looked up in master
        // tables.
        ReadTables();
        for (int32_t i = 0; i < players; ++i) {
            const int32_t id = FIRST_ID + i;
            auto info = std::make_shared<UserInfoData>(id, std::string(NAMES[i]),
                                                       IconDataManager::instance().TemplateIcon(i + 1));
            // Player i gives answer i + 1 to questions 1 to 5, so the profiles differ from each
            // other. A question without such an answer stays unset. The inner id is the question's
            // and hides the user's id only within this loop.
            for (int32_t question = 1; question <= 5; ++question) {
                auto id = static_cast<ServerQuestionMstData::ID>(question);
                auto answer = ServerQuestionMstData::instance().GetAnswerDataFromIndex(id, i + 1);
                if (answer) info->m_questionData.Set(question, answer->m_id);
            }
            info->m_twoName = ServerTwoNameMstData::instance().GetTwoNameString(
                ServerTwoNameMstData::GetInitSelectTwoName(id, 0, ServerTwoNameMstData::Data::Type::LEFT),
                ServerTwoNameMstData::GetInitSelectTwoName(id, 0, ServerTwoNameMstData::Data::Type::RIGHT),
                false);
            info->m_gameModeRecordData->m_conWin = 2;
            UserInfoList::instance().AddUserInfoData(info);
            userIds.push_back(id);
            seats.Set(id, i);
        }
    }
};

// "news/2", "3", "4" players, or "tie".
void ShowNews(GameObject* panel) {
    // A number gives that many players, held to 2 to 4, so "7" shows four. Text that is no number,
    // "tie" included, gives four as well.
    const std::string subject = Phone::Current().Setting("subject", "4");
    const bool isTie = subject == "tie";
    const int32_t players = isTie ? 4 : std::clamp(ParseInt(subject).value_or(4), 2, 4);
    const SampleResult match(players);
    auto* paper = Util::CreateObject<MatchingResultNewsViewer>(panel, "News", false);
    paper->Init(ConstantsType::GameMode::ONLINE);
    paper->SetSortingOrder(10);
    // Without a tie the scores fall by 310 a place: 1200, 890, 580, 270. With "tie" the first
    // player has 1200 and the other three share 0.
    MatchingResultNewsViewer::Scores scores;
    for (int32_t i = 0; i < players; ++i)
        scores.Set(match.userIds[i], {match.userIds[i], isTie && i > 0 ? 0 : 1200 - 310 * i});
    const auto& ids = match.userIds;
    if (isTie) {
        paper->SetPlayerInfoSomeRank(ids[0], scores, match.seats);
    } else {
        // A place that nobody holds is -1. The last player has a field of their own, so with two
        // players second and third are both -1, and with three only third is. The differences have
        // to agree with the scores above: among four players first and last are 310 * 3 = 930
        // apart, which is 1200 - 270.
        paper->SetPlayerInfo(
            {.first = ids[0],
             .second = players > 2 ? ids[1] : -1,
             .third = players > 3 ? ids[2] : -1,
             .last = ids.back(),
             .numbers = {.dif1_2 = 310, .dif1_w = 310 * (players - 1), .ls_index_1 = 1, .hs_index_biri = 2}},
            scores, match.seats);
    }
    // The paper is switched on only when its players and scores are set; then its entrance runs as
    // a routine.
    paper->gameObject().SetActive(true);
    paper->StartRoutine(paper->Show());
}

// "results/4" as the winner, "results/loser", "results/tie": from the newspaper on.
// "results/game" turns to the first game.
class ResultStage : public BaseSceneController {
protected:
    void OnAwake() override {
        subject = Phone::Current().Setting("subject", "4");
        const bool isLoser = subject == "loser";
        // "loser", "tie" and "game" are no numbers and so get four players; "1" is allowed here,
        // unlike in the newspaper.
        const SampleResult match(std::clamp(ParseInt(subject).value_or(4), 1, 4));
        const int32_t players = static_cast<int32_t>(match.userIds.size());
        // Decides whose phone this is: the last player's for "loser", 1004, and otherwise the
        // winner's, 1001.
        const MyJsonObject me("{\"id\":" + ToText(match.userIds[isLoser ? players - 1 : 0]) + "}");
        UserSaveData::instance().ReadResponse(me);
        std::vector<MatchingResultViewer::GameRow> games = ServerMiniGameMstData::instance().GetDataList();
        // Sorts a copy, longest title first, and keeps the table's order among titles of equal
        // length.
        std::ranges::stable_sort(games, std::greater(),
                                 [](const auto& game) { return Utf16Length(game->m_title); });
        // Expects at least three games in the table; a shorter list would be filled up with empty
        // rows.
        games.resize(3);  // the longest names
        std::vector<GameResults> results;
        for (int32_t i = 0; i < 3; ++i) {
            GameResults ranking;
            for (int32_t place = 0; place < players; ++place) {
                // Places are 90 points apart and each further game gives 7 fewer, so the games can
                // be told apart: 400, 310, 220, 130 in the first, 386, 296, 206, 116 in the third.
                // In a tie all have 300 and rank 1.
                const int32_t score = subject == "tie" ? 300 : 400 - 90 * place - 7 * i;
                UserGameData result;
                result.userId = match.userIds[place];
                result.score = score;
                result.rank = subject == "tie" ? 1 : place + 1;
                // Gives "3.50m", "7.75m", "12.00m" and "16.25m" for the four places.
                result.record = Format("{0:0.00}m", 3.5f + 4.25f * place);
                ranking.Set(result.userId, result);
            }
            results.push_back(ranking);
        }
        viewer = MatchingResultViewer::CreateObject(&GetUIPanel()->gameObject(), false);
        viewer->Init(ConstantsType::GameMode::ONLINE, match.userIds, match.seats);
        viewer->SetDepth(1201);
        viewer->SetSortingOrder(1201);
        viewer->gameObject().SetActive(true);
        // Kept for Run(), which starts only after this method and its local match are gone.
        this->games = games, this->results = results, seats = match.seats;
    }
    void OnStarted() override { StartRoutine(Run()); }

private:
    Routine Run() {
        using State = MatchingResultViewer::State;
        viewer->Show();
        viewer->SetPlayGameData(games, results, seats);
        co_await Seconds(0.5f);
        // A lone player has no newspaper to look at and goes straight to the total.
        viewer->ChangeState(seats.Size() == 1 ? State::VIEW_TOTAL_RESULT : State::VIEW_NEWS_FIRST);
        co_await Seconds(3.0f);
        // The tap that puts the newspaper away.
        GameObject* area = viewer->gameObject().Find("OnCharacterPanel/CommonScreenTap");
        // The tap area may be missing or switched off, as after "results/1"; then there is nothing
        // to put away.
        if (area && area->ActiveSelf()) area->GetComponent<UIScreenTapObject>()->OnClickAction(area);
        if (subject != "game") co_return;
        co_await Seconds(6.0f);
        // Some 9.5 seconds in, presses the arrow that lies right of the middle; the left one has a
        // negative x.
        for (auto* arrow : viewer->gameObject().GetComponentsBelow<CommonButtonCursor>())
            if (arrow->transform().LocalPosition().x > 0.0f) arrow->OnButtonClick();
    }

    std::string subject;
    Ref<MatchingResultViewer> viewer;
    std::vector<MatchingResultViewer::GameRow> games;
    std::vector<GameResults> results;
    OrderedMap<int32_t, int32_t> seats;
};

void ShowNotebook(GameObject* panel) {
    const SampleResult match(2);
    auto* dialog = CommonDialog::CreateObject<MatchingResultPlayerInfoDialog>(panel, false);
    dialog->Init();
    // Takes the second player, 1002. The lookup finds somebody only because SampleResult has just
    // added the players to the list.
    dialog->SetUser(*UserInfoList::instance().GetUserInfoData(match.userIds[1]));
    dialog->Show();
}

void ShowNames(GameObject* panel) {
    auto* list = BaseScrollOnlyViewer::CreateObject<MatchingSelectSecndNameViewer>(panel);
    list->Init(10);
    list->SetNames({"びびり野郎", "根性なし", "銀河の弱虫", "逃げ足の王"});
    list->SetSortingOrder(10);
    list->OnSelect(1);
    list->Show(0.3f);
}

// Rows that end in "/" read the subject setting; the others show one fixed thing. "results/" makes
// its scene directly, so its camera keeps its own clear colour instead of getting violet.
constexpr SceneEntry PAGES[] = {{"result/notebook", OpenPanel<ShowNotebook, 0x5B1FB8>},
                                {"result/names", OpenPanel<ShowNames, 0x5B1FB8>},
                                {"results/", [](GameObject& root) { MakeScene<ResultStage>(root); }},
                                {"result/card", OpenPanel<ShowCard, 0x5B1FB8>},
                                {"news/", OpenPanel<ShowNews, 0x5B1FB8>}};

}  // namespace

std::span<const SceneEntry> ResultPages() { return PAGES; }

}  // namespace gallery
