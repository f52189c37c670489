// Accounts: who a phone belongs to, names, titles, answers, icons, moving to another phone, and what a player
// owns.
#pragma once
#include <string>
#include <vector>

#include "services/game/Desk.h"

namespace services {

// Who calls: sets `call.user`, or tells why not. A number without a user makes that user again.
int Identify(Call& call);
bool IsDeviceId(std::string_view appid);  // some ids are known to be shared by many phones

void WriteUser(Call& call, bool withSaveData);  // "user_data"
void WriteItems(Call& call);                    // "user_item"
void WriteOwned(Call& call);                    // "user_avatar", "user_twoname", "user_challenge"
void WriteTransferCode(Call& call);             // "transcode"
void WriteTargets(Call& call, const std::vector<int>& ids, bool withSaveData);  // "target_user"

int Restore(Call& call);
int CreateUser(Call& call);
int ChangeName(Call& call);
int ChangeTitle(Call& call);
int ChangeProfile(Call& call);
int ChangeIcon(Call& call);
int GetUsers(Call& call);
int SearchUser(Call& call);
int SaveRecords(Call& call);
int BuyAvatarSet(Call& call);
int ClearChallenges(Call& call);
int AnswerSeasonQuestion(Call& call);
int Transfer(Call& call);  // to the phone that calls

}  // namespace services
