// What the server has to tell a player: gifts, notices, warnings, and whether it may ask for a review.
#pragma once
#include "services/game/Desk.h"

namespace services {

void WriteMail(Call& call);      // "gift", "news_all", "news_user", "warning"
void WriteTriggers(Call& call);  // "trigger_data"

int ReceiveGifts(Call& call);
int ReadNotices(Call& call, std::string_view idsField);
int ReadWarnings(Call& call);
int AnswerSurvey(Call& call);
int AnswerReview(Call& call);

}  // namespace services
