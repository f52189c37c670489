#include "services/game/Mail.h"

#include "engine/base/Text.h"
#include "services/game/Matches.h"
#include "services/game/Users.h"

namespace services {

using engine::DateTime;

namespace {

enum Trigger { REVIEW = 1, SURVEY = 4 };
enum GiftKind { GIFT_LIVES = 1, GIFT_DIAMONDS = 2 };  // the left sides of a gift's "1=3,2=10"

void WriteNotices(Call& call, const char* block, std::string_view sql) {
    call.blocks.Array(block);
    call.db.Each(
        sql,
        [&](const Row& row) {
            call.blocks.Object()
                .Add("id", row.Int(0))
                .Add("date", DateTime{row.Long(1)}.Format())
                .Add("title", row.Text(2))
                .Add("body", row.Text(3))
                .End();
        },
        call.user);
    call.blocks.End();
}

// False when it was off already.
bool TurnOff(Call& call, Trigger trigger, int result) {
    return call.db.Run(
               "UPDATE triggers SET enable = 0, result = ?, date = ? WHERE user = ? AND id = ? AND enable = "
               "1",
               result, call.desk.Now().ticks, call.user, trigger) > 0;
}

}  // namespace

void WriteMail(Call& call) {
    call.blocks.Array("gift");
    call.db.Each(
        "SELECT id, date, body, param FROM gifts WHERE user = ? ORDER BY id",
        [&](const Row& row) {
            call.blocks.Object()
                .Add("id", row.Int(0))
                .Add("date", DateTime{row.Long(1)}.Format())
                .Add("body", row.Text(2))
                .Add("param", row.Text(3))
                .End();
        },
        call.user);
    call.blocks.End();
    WriteNotices(call, "news_all",
                 "SELECT id, date, title, body FROM notices WHERE user IS NULL AND id NOT IN"
                 " (SELECT notice FROM notices_read WHERE user = ?) ORDER BY id");
    WriteNotices(call, "news_user",
                 "SELECT id, date, title, body FROM notices WHERE user = ?1 AND id NOT IN"
                 " (SELECT notice FROM notices_read WHERE user = ?1) ORDER BY id");
    call.blocks.Array("warning");
    call.db.Each(
        "SELECT id, body FROM warnings WHERE user = ? ORDER BY id",
        [&](const Row& row) { call.blocks.Object().Add("id", row.Int(0)).Add("body", row.Text(1)).End(); },
        call.user);
    call.blocks.End();
}

void WriteTriggers(Call& call) {
    call.blocks.Array("trigger_data");
    call.db.Each(
        "SELECT id, enable, result, date FROM triggers WHERE user = ? ORDER BY id",
        [&](const Row& row) {
            call.blocks.Object().Add("id", row.Int(0)).Add("enable", row.Int(1)).Add("result", row.Int(2));
            if (row.Long(3) > 0) call.blocks.Add("lastdate", DateTime{row.Long(3)}.Format());
            call.blocks.End();
        },
        call.user);
    call.blocks.End();
}

int ReceiveGifts(Call& call) {
    int lives = 0;
    int diamonds = 0;
    call.db.Each(
        "SELECT param FROM gifts WHERE user = ?",
        [&](const Row& row) {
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
    if (TurnOff(call, SURVEY, call.Int("result"))) AddLives(call, SURVEY_LIVES);
    WriteLives(call);
    WriteTriggers(call);
    return SUCCESS;
}

int AnswerReview(Call& call) {
    TurnOff(call, call.Int("trgid") == SURVEY ? SURVEY : REVIEW, call.Int("result"));
    WriteLives(call);
    WriteTriggers(call);
    return SUCCESS;
}

}  // namespace services
