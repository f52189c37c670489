/*
 * Keeps friendships, requests and blocks as pairs of rows in relations, one for each direction,
 * and tells phones the result. A call's handler first finds its target, then checks states and
 * limits, then changes both rows of the pair. Reply ends a successful call with the target and the
 * caller's whole friend list. The handlers open no transaction of their own, so the two writes
 * hold together only inside the one that Handle in GameServer.cpp opens.
 */
#include "services/game/Friends.h"

#include "services/game/Users.h"

namespace services {

namespace {

// The numbers are stored in relations.state and go to phones as status, so changing one changes
// what existing rows mean. APPLY stands in the row of the player who asks, APPLIED in the row of
// the one who is asked.
enum State { NONE = 0, APPLY = 5, APPLIED = 6, FRIENDS = 10 };
enum Block { BLOCKS = 1, IS_BLOCKED = 2 };  // both: each other

State StateOf(Call& call, int user, int other) {
    const auto state =
        call.db.Number("SELECT state FROM relations WHERE user = ? AND other = ?", user, other);
    return static_cast<State>(state.value_or(NONE));
}

void SetState(Call& call, int other, State mine, State theirs) {
    // The upsert touches state alone, so a block already in the row survives a change of
    // friendship.
    constexpr std::string_view SQL =
        "INSERT INTO relations (user, other, state) VALUES (?, ?, ?)"
        " ON CONFLICT (user, other) DO UPDATE SET state = excluded.state";
    call.db.Run(SQL, call.user, other, mine);
    call.db.Run(SQL, other, call.user, theirs);
}

int CountFriends(Call& call, int user) {
    return static_cast<int>(
        *call.db.Number("SELECT count(*) FROM relations WHERE user = ? AND state = ?", user, FRIENDS));
}

// Strangers can't fill a player's list of requests for good: the newest account's makes room.
void LimitRequests(Call& call, int user) {
    const auto open =
        call.db.Number("SELECT count(*) FROM relations WHERE user = ? AND state = ?", user, APPLIED);
    // Below the limit nothing is dropped. At the limit the request with the highest user id goes,
    // in both rows, which leaves room for exactly one more.
    if (*open < FRIENDS_MAX) return;
    const auto newest =
        call.db.Number("SELECT max(other) FROM relations WHERE user = ? AND state = ?", user, APPLIED);
    call.db.Run(
        "UPDATE relations SET state = ?1 WHERE (user = ?2 AND other = ?3) OR (user = ?3 AND other = ?2)",
        NONE, user, *newest);
}

// The player that the call is about; 0 when there is none.
int Target(Call& call) {
    const int id = call.Int("targetid");
    return id != call.user && call.db.Number("SELECT 1 FROM users WHERE id = ?", id) ? id : 0;
}

int Reply(Call& call, int target) {
    WriteTargets(call, {target}, false);
    WriteFriends(call);
    return SUCCESS;
}

}  // namespace

void WriteFriends(Call& call) {
    call.blocks.Array("friend");
    // Rows set back to NONE stay in the table; state > 2 hides them unless a block still has to be
    // shown.
    call.AddObjects(
        R"(SELECT id, name, friend_code AS friend_id, name_status, name_ver, state AS status, block
                       FROM relations JOIN users ON users.id = other
                       WHERE relations.user = ? AND (state > 2 OR block > 0) ORDER BY id)",
        call.user);
    call.blocks.End(true);
}

int ApplyForFriendship(Call& call) {
    const int target = Target(call);
    if (target == 0) return NO_SUCH_PLAYER;
    const State state = StateOf(call, call.user, target);
    // Asking again changes nothing and still succeeds, even when the lists are full.
    if (state == FRIENDS || state == APPLY) return Reply(call, target);
    if (CountFriends(call, call.user) >= FRIENDS_MAX) return TOO_MANY_FRIENDS;
    const bool isBot = call.db.Number("SELECT bot FROM users WHERE id = ?", target).value_or(0) > 0;
    // The neighbours of the house have room for all.
    if (!isBot && CountFriends(call, target) >= FRIENDS_MAX) return TARGET_HAS_TOO_MANY_FRIENDS;
    // If 7 asks 9, row (7, 9) gets 5 and row (9, 7) gets 6. When 9 then asks 7, its state is 6 and
    // both rows become 10.
    if (state == APPLIED || isBot) {
        SetState(call, target, FRIENDS, FRIENDS);
    } else {
        // Runs before the new request is stored, so that one can't be the one dropped.
        LimitRequests(call, target);
        SetState(call, target, APPLY, APPLIED);
    }
    return Reply(call, target);
}

int CancelApplication(Call& call) {
    const int target = Target(call);
    if (target == 0) return NO_SUCH_PLAYER;
    const State state = StateOf(call, call.user, target);
    if (state == APPLY || state == APPLIED) SetState(call, target, NONE, NONE);
    return Reply(call, target);
}

int RemoveFriend(Call& call) {
    const int target = Target(call);
    if (target == 0) return NO_SUCH_PLAYER;
    if (StateOf(call, call.user, target) == FRIENDS) SetState(call, target, NONE, NONE);
    return Reply(call, target);
}

int BlockPlayer(Call& call) {
    const int target = Target(call);
    if (target == 0) return NO_SUCH_PLAYER;
    // The target itself isn't counted, so blocking the same player again works with a full list.
    const auto blocks = call.db.Number(
        "SELECT count(*) FROM relations WHERE user = ? AND block & 1 AND other <> ?", call.user, target);
    if (*blocks >= BLOCKS_MAX) return TOO_MANY_BLOCKS;
    // The OR keeps the other side's bit: a row with 2 becomes 3 when its user blocks back.
    constexpr std::string_view SQL =
        "INSERT INTO relations (user, other, block) VALUES (?, ?, ?)"
        " ON CONFLICT (user, other) DO UPDATE SET block = block | excluded.block";
    call.db.Run(SQL, call.user, target, BLOCKS);
    call.db.Run(SQL, target, call.user, IS_BLOCKED);
    return Reply(call, target);
}

int UnblockPlayer(Call& call) {
    const int target = Target(call);
    if (target == 0) return NO_SUCH_PLAYER;
    // Clears one bit in each row: 3 becomes 2 in the caller's row when the other player still
    // blocks the caller.
    constexpr std::string_view SQL = "UPDATE relations SET block = block & ~? WHERE user = ? AND other = ?";
    call.db.Run(SQL, BLOCKS, call.user, target);
    call.db.Run(SQL, IS_BLOCKED, target, call.user);
    return Reply(call, target);
}

}  // namespace services
