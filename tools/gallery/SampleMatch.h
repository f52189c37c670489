// A friends' match without anybody: four seats, and a room in which onlookers may tease. What is sent to the
// other phones is kept.
#pragma once
#include <algorithm>
#include <vector>

#include "engine/net/Realtime.h"
#include "game/core/Constants.h"
#include "game/minigame/framework/MatchingLink.h"
#include "game/net/IconDataManager.h"
#include "game/net/RealtimeConnectManager.h"

namespace gallery {

// Stands in for the link between phones, so that a controller for a friends' match can run alone.
// It is the controller and its MatchingLink in one: what the game sends lands in sent, and
// Receive() plays a message to the listeners as if another phone had sent it. Nothing passes from
// sent to the listeners by itself; the caller decides what comes back. OpenRoom() sets up the
// shared realtime state.
template <class Controller>
class SampleMatch : public Controller, public game::MatchingLink {
public:
    struct Sent {
        int32_t key, index;
        engine::Vec3 pos;
    };
    // Only tell the three kinds of message apart between the Send methods and Receive().
    static constexpr int32_t START = 100, DRAG = 101, RELEASE = 102;
    std::vector<Sent> sent;
    // Not owned: a listener has to be taken off before it is destroyed.
    std::vector<JammingListner*> listeners;
    game::Constants::GameMode mode = game::Constants::GameMode::FRIEND;

    static void OpenRoom(int32_t torimakiIndex) {
        game::FriendRoomData settings;
        settings.m_joiunMaxNum = game::Constants::REALTIME_MATCHING_FRIEND_MAX;
        settings.m_torimakiIndex = torimakiIndex;
        engine::RealtimeProperties properties;
        game::RealtimeConnectManager::SetRoomCustomPropertiesFriendRoomData(properties, settings);
        // Offline mode is switched on before the room gets its properties, so no connection is
        // needed for them.
        engine::Realtime::instance().SetOfflineMode(true);
        engine::Realtime::instance().SetRoomProperties(properties);
    }

    game::Constants::GameMode GetGameMode() const override { return mode; }
    // User ids count from 1 and seats from 0: user 4 has seat 3. An id of 0 or less gives seat 0.
    int32_t GetPlayerIndexFromUserId(int32_t userId) const override { return std::max(0, userId - 1); }
    std::shared_ptr<const engine::Texture> GetDunnyAvatar(int32_t userId) const override {
        return game::IconDataManager::instance().TemplateIcon(-userId);
    }
    void EntoryJammingListner(JammingListner* listner) override { listeners.push_back(listner); }
    void RemoveJammingListner(JammingListner* listner) override { std::erase(listeners, listner); }
    void SendJammingDragStart(int32_t index, engine::Vec3 pos) override {
        sent.push_back({START, index, pos});
    }
    void SendJammingUpdateDrag(int32_t index, engine::Vec3 pos) override {
        sent.push_back({DRAG, index, pos});
    }
    void SendJammingDragRelease(int32_t index, engine::Vec3 pos) override {
        sent.push_back({RELEASE, index, pos});
    }
    void Receive(const Sent& message) {
        // Walks through a copy, because a listener may add or remove listeners while it handles
        // the message. One removed on the way still gets this message.
        for (JammingListner* listener : std::vector(listeners)) {
            if (message.key == START) listener->ReceiveJammingStart(message.index, message.pos);
            if (message.key == DRAG) listener->ReceiveJammingDrag(message.index, message.pos);
            if (message.key == RELEASE) listener->ReceiveJammingRelease(message.index, message.pos);
        }
    }
};

}  // namespace gallery
