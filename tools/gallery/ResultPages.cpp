// What comes after a match.
#include "game/match/result/MatchingResultTargetUserDialog.h"
#include "game/net/IconDataManager.h"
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

constexpr SceneEntry PAGES[] = {{"result/card", OpenPanel<ShowCard, 0x5B1FB8>}};

}  // namespace

std::span<const SceneEntry> ResultPages() { return PAGES; }

}  // namespace gallery
