// What a mini-game asks of the match around it: who sits where, and the way of the onlookers' teasing to the
// other phones. The controller of a match is one; the daily check has none.
//
//     MatchingLink* match = MatchingLink::Current();
//     Color skin = ConstantsColor::GetMatchingSkinColor(match ? match->GetPlayerIndexFromUserId(userId) : 0);
#pragma once
#include <memory>

#include "game/core/ConstantsType.h"
#include "game/scene/BaseSceneController.h"

namespace game {

class MatchingLink {
public:
    // Positions count from the middle of the screen, in design pixels.
    class JammingListner {
    public:
        virtual ~JammingListner() = default;
        virtual void ReceiveJammingStart(int32_t playerIndex, Vec3 pos) = 0;
        virtual void ReceiveJammingDrag(int32_t playerIndex, Vec3 pos) = 0;
        virtual void ReceiveJammingRelease(int32_t playerIndex, Vec3 pos) = 0;
    };

    virtual ~MatchingLink() = default;
    static MatchingLink* Current() { return BaseSceneController::GetSceneController<MatchingLink>(); }
    static int32_t SeatOf(int32_t userId) {  // 0 without a match
        MatchingLink* match = Current();
        return match ? match->GetPlayerIndexFromUserId(userId) : 0;
    }

    virtual ConstantsType::GameMode GetGameMode() const = 0;
    virtual int32_t GetPlayerIndexFromUserId(int32_t userId) const = 0;  // 0 for one it doesn't know
    virtual std::shared_ptr<const Texture> GetDunnyAvatar(int32_t userId) const = 0;  // of a computer player

    virtual void EntoryJammingListner(JammingListner* listner) = 0;
    virtual void RemoveJammingListner(JammingListner* listner) = 0;
    virtual void SendJammingDragStart(int32_t playerIndex, Vec3 pos) = 0;
    virtual void SendJammingUpdateDrag(int32_t playerIndex, Vec3 pos) = 0;
    virtual void SendJammingDragRelease(int32_t playerIndex, Vec3 pos) = 0;
};

}  // namespace game
