// Who is friends with whom, who has asked whom, who blocks whom.
#pragma once
#include "services/game/Desk.h"

namespace services {

void WriteFriends(Call& call);  // "friend", also when it is empty

int ApplyForFriendship(Call& call);  // to somebody who has applied already: friends at once
int CancelApplication(Call& call);   // one's own, or a received one
int RemoveFriend(Call& call);
int BlockPlayer(Call& call);
int UnblockPlayer(Call& call);

}  // namespace services
