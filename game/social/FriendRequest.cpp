/*
 * Works out how two players stand after a request, stores that, and puts it into words.
 * TakeOutcome() weighs the request type and the earlier relation against the entry in the friend
 * list, then writes the result to the list and to the other player's profile. OutcomeText()
 * compares the two relations rather than looking at the request, so a caller must keep the earlier
 * one until the text is made.
 */
#include "game/social/FriendRequest.h"

#include "Build.h"
#include "engine/base/Enum.h"
#include "game/record/FriendDataManager.h"
#include "game/record/UserDataManager.h"

namespace game {
namespace {

using FriendState = ConstantsType::FriendState;
using BlockState = ConstantsType::BlockState;
using ConnectType = ConnectWebRequestObject::ConnectType;
using ResponseCode = ConnectWebRequestObject::ResponseCode;
using Relation = FriendRequest::Relation;

bool IsBlocking(BlockState state) { return FriendDataManager::FriendData::IsBlocking(state); }

// What has come of a request. The server's word holds where it has one: the other player may have answered
// meanwhile. Where its list says nothing, the request did what it asked for.
Relation OutcomeOf(ConnectType type, Relation before, int32_t userId) {
    const auto entry = FriendDataManager::instance().GetFriendData(userId);
    // Without an entry this is the default relation, NONE for both parts, which looks the same as
    // an entry that says so. Where the difference matters, `entry` itself is tested.
    const Relation now = entry ? Relation{entry->m_friendStatus, entry->m_friendBlock} : Relation{};
    const bool blocking = IsBlocking(now.block);
    switch (type) {
        case ConnectType::FRIEND_APPLY:
            if (now.friendState == FriendState::SUCCESS || now.friendState == FriendState::APPLY) return now;
            // Asking someone who has already asked, or whose request was put off, is an
            // acceptance: APPLIED or HOLD becomes SUCCESS. From any other state the request is
            // merely sent, which is APPLY.
            return {before.friendState == FriendState::APPLIED || before.friendState == FriendState::HOLD
                        ? FriendState::SUCCESS
                        : FriendState::APPLY,
                    before.block};
        case ConnectType::FRIEND_CANCEL:
            // If the list already says SUCCESS, the other player accepted before the request could
            // be withdrawn, and the friendship stands.
            return now.friendState == FriendState::SUCCESS ? now
                                                           : Relation{FriendState::CANCEL, before.block};
        case ConnectType::FRIEND_REMOVE: return {FriendState::NONE, before.block};
        case ConnectType::BLOCK:
            if (blocking) return {before.friendState, now.block};
            // Each side's block is kept apart: BLOCKED becomes BLOCK_EACHE_OTHER, so that the
            // other player's block isn't forgotten. Lifting one's own block below goes the same
            // way back.
            return {before.friendState,
                    before.block == BlockState::BLOCKED ? BlockState::BLOCK_EACHE_OTHER : BlockState::BLOK};
        case ConnectType::BLOCK_REMOVE:
            // A missing entry would also count as not blocking, and its NONE would wipe out the
            // other player's block. So only a real entry is believed here.
            if (entry && !blocking) return {before.friendState, now.block};
            return {before.friendState,
                    before.block == BlockState::BLOCK_EACHE_OTHER ? BlockState::BLOCKED : BlockState::NONE};
        default: return before;
    }
}

// Both places that know the relation, as every reply keeps them.
void Remember(int32_t userId, Relation relation) {
    if (const auto entry = FriendDataManager::instance().GetFriendData(userId))
        entry->SetFriendState(relation.friendState, relation.block);
    if (const auto profile = UserDataManager::instance().GetUserDataOther(userId))
        profile->SetUserDataFriendState(relation.friendState, relation.block);
}

}  // namespace

Relation FriendRequest::TakeOutcome(ConnectType type, Relation before, int32_t userId) {
    // The outcome has to be read before Remember() overwrites the entry that it is read from.
    const Relation now = OutcomeOf(type, before, userId);
    Remember(userId, now);
    return now;
}

std::string_view FriendRequest::OutcomeText(Relation before, Relation now) {
    const bool blocked = IsBlocking(before.block);
    const bool blocks = IsBlocking(now.block);
    // A change of the block is reported ahead of any change in friendship, so one request yields
    // one text.
    if (blocked != blocks) return blocks ? "ブロックしました。" : "解除しました。";
    if (before.friendState == now.friendState) return "";
    switch (now.friendState) {
        case FriendState::NONE: return "解除しました。";
        case FriendState::CANCEL:
            // CANCEL is reached from three sides: from SUCCESS a friendship has ended, from APPLY
            // the player has withdrawn his request, and from anything else he has turned down
            // somebody else's.
            if (before.friendState == FriendState::SUCCESS) return "解除しました。";
            return before.friendState == FriendState::APPLY ? "取り消しました。" : "削除しました。";
        case FriendState::APPLY: return "申請しました。";
        case FriendState::SUCCESS: return "フレンドになりました。";
        default: return "";
    }
}

std::string FriendRequest::ErrorText(ResponseCode code, std::string_view otherwise) {
    std::string text(otherwise);
    if (code == ResponseCode::ERROR_OVER_FRIEND_NUM)
        text = "フレンド数が上限に\n達しているため\n申請できません";
    if (code == ResponseCode::ERROR_OVER_TARGET_FRIEND_NUM)
        text = "相手のフレンド数が上限に\n達しているため\n申請できません";
    return DEVELOPMENT ? text + "\n[" + std::string(EnumName(code)) + "]" : text;
}

}  // namespace game
