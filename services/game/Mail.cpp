/*
 * Reads a player's gifts, notices, warnings and triggers from the database into the reply, and
 * records what the player has received, read or answered. The writers add lists to the reply; the
 * other functions change rows and return a result code. Ids from the request are matched against
 * call.user in the statement itself, so an id that isn't the player's changes nothing and is no
 * error.
 */
#include "services/game/Mail.h"

#include "engine/base/Text.h"
#include "services/game/Matches.h"
#include "services/game/Users.h"

namespace services {

namespace {

enum Trigger { REVIEW = 1, SURVEY = 4 };
enum GiftKind { GIFT_LIVES = 1, GIFT_DIAMONDS = 2 };  // the left sides of a gift's "1=3,2=10"

// False when it was off already.
bool TurnOff(Call& call, Trigger trigger, int result) {
    constexpr std::string_view SQL =
        "UPDATE triggers SET enable = 0, result = ?, date = ? WHERE user = ? AND id = ? AND enable = 1";
    return call.db.Run(SQL, result, call.desk.Now().ticks, call.user, trigger) > 0;
}

}  // namespace

void WriteMail(Call& call) {
    call.WriteList("gift",
                   "SELECT id, date_text(date) AS date, body, param FROM gifts WHERE user = ? ORDER BY id",
                   call.user);
    // A notice for all has no user and is one row for everybody, so who has read it is kept apart
    // in notices_read.
    call.WriteList("news_all", R"(SELECT id, date_text(date) AS date, title, body FROM notices
                                  WHERE user IS NULL
                                  AND id NOT IN (SELECT notice FROM notices_read WHERE user = ?) ORDER BY id)",
                   call.user);
    call.WriteList("news_user", R"(SELECT id, date_text(date) AS date, title, body FROM notices
                                   WHERE user = ?1
                                   AND id NOT IN (SELECT notice FROM notices_read WHERE user = ?1) ORDER BY id)",
                   call.user);
    call.WriteList("warning", "SELECT id, body FROM warnings WHERE user = ? ORDER BY id", call.user);
}

void WriteTriggers(Call& call) {
    call.WriteList("trigger_data", R"(SELECT id, enable, result,
                                             CASE WHEN date > 0 THEN date_text(date) END AS lastdate
                                      FROM triggers WHERE user = ? ORDER BY id)",
                   call.user);
}

int ReceiveGifts(Call& call) {
    int lives = 0;
    int diamonds = 0;
    call.db.Each(
        "SELECT param FROM gifts WHERE user = ?",
        [&](const Row& row) {
            // "1=3,2=10" adds 3 lives and 10 diamonds, summed over all gifts. A piece that isn't a
            // pair counts 0, and an unknown kind adds nothing, though its gift is deleted too.
            for (const std::string& piece : engine::Split(row.Text(0), ",")) {
                const std::vector<std::string> pair = engine::Split(piece, "=");
                const int amount = pair.size() == 2 ? engine::ParseInt(pair[1]).value_or(0) : 0;
                const int kind = engine::ParseInt(pair[0]).value_or(0);
                if (kind == GIFT_LIVES) lives += amount;
                if (kind == GIFT_DIAMONDS) diamonds += amount;
            }
        },
        call.user);
    call.db.Run("DELETE FROM gifts WHERE user = ?", call.user);
    AddLives(call, lives);
    call.db.Run("UPDATE users SET diamond = diamond + ? WHERE id = ?", diamonds, call.user);
    WriteLives(call);
    WriteItems(call);
    return SUCCESS;
}

int ReadNotices(Call& call, std::string_view idsField) {
    for (const int id : call.Ids(idsField)) {
        // Selecting from notices makes sure that the notice exists and is meant for all or for
        // this player; otherwise no row is inserted.
        call.db.Run(
            "INSERT OR IGNORE INTO notices_read (user, notice) SELECT ?1, id FROM notices"
            " WHERE id = ?2 AND (user IS NULL OR user = ?1)",
            call.user, id);
    }
    return SUCCESS;
}

int ReadWarnings(Call& call) {
    for (const int id : call.Ids("warningid")) {
        call.db.Run("DELETE FROM warnings WHERE id = ? AND user = ?", id, call.user);
    }
    return SUCCESS;
}

int AnswerSurvey(Call& call) {
    // Lives are given only by the answer that switched the trigger off, so sending it twice pays
    // once.
    if (TurnOff(call, SURVEY, call.Int("result"))) AddLives(call, SURVEY_LIVES);
    WriteLives(call);
    WriteTriggers(call);
    return SUCCESS;
}

int AnswerReview(Call& call) {
    // Any trgid but the survey's counts as the review. No lives are given here, and a survey
    // switched off this way earns none in AnswerSurvey() later.
    TurnOff(call, call.Int("trgid") == SURVEY ? SURVEY : REVIEW, call.Int("result"));
    WriteLives(call);
    WriteTriggers(call);
    return SUCCESS;
}

}  // namespace services
