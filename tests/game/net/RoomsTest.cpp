/*
 * Plays rooms with several phones against a room server in one process. RoomWorld joins the
 * phones, an in-memory network and the server on one clock, and steps the server along with the
 * world, so connecting, seating and losing a line happen only as a test lets time pass. Requests
 * run as routines on a phone's connection manager and end in a result. Messages wait in numbered
 * queues until they are taken, and the barrier tests build on those queues. Other tests cover a
 * login token, a recorded match, offline play and the text form of room settings.
 */
#include <gtest/gtest.h>

#include "engine/kernel/GameObject.h"
#include "engine/kernel/Journal.h"
#include "engine/kernel/Time.h"
#include "engine/net/Realtime.h"
#include "engine/net/RealtimeMemory.h"
#include "game/backstage/net/RealtimeGameManagerCommon.h"
#include "game/core/ConstantsType.h"
#include "game/net/RPCManager.h"
#include "game/record/UserInfoData.h"
#include "game/record/UserSaveData.h"
#include "services/room/RoomServer.h"
#include "tests/harness/ServedWorld.h"

using namespace game;

namespace {

using Manager = RealtimeConnectManager;
using Result = Manager::ConnectResultType;
using State = Manager::State;
using Common = RealtimeGameManagerCommon;

// Phones 0, 1, 2 ... belong to users 100, 101, 102 ...
struct RoomWorld {
    explicit RoomWorld(int phones) {
        for (int i = 0; i < phones; ++i) {
            // The world starts with one phone, so only the later ones are added.
            if (i > 0) world.AddPhone();
            Do(i, [&](Manager&) {
                // The phone's number is also its line's name on the network: Cut("0", true) cuts
                // phone 0.
                Realtime::instance().SetDialer(net.Dial(std::to_string(i)));
                MyJsonObject user("{\"user_id\":" + std::to_string(100 + i) + "}");
                UserSaveData::instance().ReadResponseRestore(user);
            });
        }
        results.resize(phones);
        // The server moves only here. It shares the phones' clock, so timeouts on both sides
        // follow simulated time. The lambda keeps this, so a RoomWorld must stay where it was
        // built.
        world.onStep = [this] { server.Step(world.clock().RealSeconds()); };
    }

    void Step() { world.Step(); }
    void Pass(double seconds) {
        // Sixty steps make a second. Adding 0.5 rounds to the nearest step instead of cutting off:
        // 0.1 seconds are 6 steps even if the product falls just short of 6.
        for (int i = 0; i < static_cast<int>(seconds * 60.0 + 0.5); ++i) Step();
    }
    void Do(int phone, const std::function<void(Manager&)>& work) {
        world.Do([&] { work(*RPCManager::instance().pcm); }, phone);
    }
    // Runs a request to its end and gives its result.
    Result Ask(int phone, const std::function<Routine(Manager&, Manager::OnResult)>& request) {
        // Clears the last answer first, or the loop below would end at once with an old result.
        results[phone].reset();
        Do(phone, [&](Manager& pcm) {
            // The callback runs in a later step, when this lambda has long returned, so it holds
            // the phone's number by value and writes into the member.
            pcm.StartRoutine(request(pcm, Bind([this, phone](Result result) { results[phone] = result; })));
        });
        // At most 1200 steps, 20 seconds. A request that never answers gives -1, which the tests
        // never expect, so it fails there instead of hanging.
        for (int i = 0; i < 1200 && !results[phone]; ++i) Step();
        return results[phone].value_or(static_cast<Result>(-1));
    }
    Result Lobby(int phone) {
        return Ask(phone, [](Manager& pcm, auto done) { return pcm.ConnectLobby("Rel_Pass_", done); });
    }
    Result Create(int phone, std::string name = "den", int players = 10) {
        return Ask(phone, [=](Manager& pcm, auto done) {
            return pcm.CreateRoom(
                name, Manager::CreateRoomOption(Manager::CreateRoomCustomProperties(), players), done);
        });
    }
    Result Join(int phone, std::string name = "den") {
        return Ask(phone, [=](Manager& pcm, auto done) { return pcm.JoinRoom(name, done); });
    }
    Result Leave(int phone) {
        return Ask(phone, [](Manager& pcm, auto done) { return pcm.DisconnectCoroutine(done); });
    }
    // Phone 0 has to come first: it creates the room the others join, and so becomes its master.
    // The short pass at the end lets the seats reach everybody.
    void MeetAll() {
        for (int i = 0; i < world.PhoneCount(); ++i) {
            ASSERT_EQ(Lobby(i), Result::SUCCESS);
            ASSERT_EQ(i == 0 ? Create(i) : Join(i), Result::SUCCESS);
        }
        Pass(0.1);
    }
    State StateOf(int phone) {
        State state{};
        Do(phone, [&](Manager& pcm) { state = pcm.state; });
        return state;
    }
    // "100:1 101:2": who sits where, as this phone sees it.
    std::string Seats(int phone) {
        std::string seats;
        Do(phone, [&](Manager&) {
            for (const RealtimePlayerPtr& player : Realtime::instance().Players()) {
                // Stays 0 when the player has no seat yet, so someone standing shows as "101:0".
                int32_t seat = 0;
                Manager::GetPlayerCustomProperties(player, Manager::PlayerCustomPropertyKey::PLAYER_STATE,
                                                   seat);
                seats += (seats.empty() ? "" : " ") + ToText(Manager::GetPlayerUserId(player)) + ":" +
                         ToText(seat);
            }
        });
        return seats;
    }

    World world;
    // Members are built in the order they are declared: the network reads the world's clock, and
    // the server needs a host of the network.
    RealtimeMemoryNet net{[this] { return world.clock().RealSeconds(); }};
    services::RoomServer server{{}, net.OpenHost()};
    std::vector<std::optional<Result>> results;
};

}  // namespace

TEST(Rooms, TheMasterGivesTheLowestFreeSeats) {
    RoomWorld world(5);
    for (int i = 0; i < 5; ++i) ASSERT_EQ(world.Lobby(i), Result::SUCCESS);
    ASSERT_EQ(world.Create(0), Result::SUCCESS);
    for (int i : {1, 2, 3}) ASSERT_EQ(world.Join(i), Result::SUCCESS);
    world.Pass(0.1);
    for (int i = 0; i < 4; ++i) EXPECT_EQ(world.Seats(i), "100:1 101:2 102:3 103:4");
    EXPECT_EQ(world.Leave(1), Result::SUCCESS);
    EXPECT_EQ(world.StateOf(1), State::DISCONNECT);
    ASSERT_EQ(world.Join(4), Result::SUCCESS);
    world.Pass(0.1);
    // User 101 left seat 2 free and 104 gets it, not seat 5. The list runs in order of arrival, so
    // 104 comes last although his seat is lower.
    for (int i : {0, 2, 3, 4}) EXPECT_EQ(world.Seats(i), "100:1 102:3 103:4 104:2");
}

// The master goes before he has given a seat: whoever stays, alone perhaps, must not stand for ever.
TEST(Rooms, TheNewMasterSeatsThoseWhoStand) {
    // One who stays is alone in the room when he becomes master and must seat himself; of two, the
    // new master also seats the other.
    for (int others : {1, 2}) {
        RoomWorld world(1 + others);
        for (int i = 0; i <= others; ++i) ASSERT_EQ(world.Lobby(i), Result::SUCCESS);
        ASSERT_EQ(world.Create(0), Result::SUCCESS);
        // The line is cut without a goodbye. For the server the master is still in the room, so
        // others can join but nobody gives them a seat, hence the zeros below.
        world.net.Cut("0", true);
        for (int i = 1; i <= others; ++i) ASSERT_EQ(world.Join(i), Result::SUCCESS);
        EXPECT_EQ(world.Seats(1), others == 1 ? "100:1 101:0" : "100:1 101:0 102:0");
        // Long enough for the silent master to be dropped and the next one to take over. Seat 1 is
        // free again then, so 101 gets it and 102 gets seat 2.
        world.Pass(11.0);
        for (int i = 1; i <= others; ++i) EXPECT_EQ(world.Seats(i), others == 1 ? "101:1" : "101:1 102:2");
        EXPECT_EQ(world.StateOf(0), State::DISCONNECT);
    }
}

// The room server asks the game server who somebody is.
TEST(Rooms, OnlyWithTheGameServersTokenAPhoneGetsIn) {
    ServedWorld served;
    auto connect = [&] {
        std::optional<Result> result;
        served.world.Do([&] {
            Manager& pcm = *RPCManager::instance().pcm;
            pcm.StartRoutine(pcm.ConnectLobby("Rel_Online_", Bind([&](Result got) { result = got; })));
        });
        // The callback writes to a local by reference, so the function has to wait here for the
        // answer before it returns.
        served.world.StepUntil([&] { return result.has_value(); });
        return result;
    };
    // The same call twice, with nothing but the login between: not logged in, the phone is turned
    // away.
    EXPECT_EQ(connect(), Result::ERROR_COMMON);
    served.LogIn();
    EXPECT_EQ(connect(), Result::SUCCESS);
}

TEST(Rooms, EveryRequestHasItsResult) {
    RoomWorld world(3);
    // Joining needs the lobby first. The same call from the lobby fails for another reason: there
    // is no such room.
    EXPECT_EQ(world.Join(0), Result::ERROR_PCM_STATE);
    ASSERT_EQ(world.Lobby(0), Result::SUCCESS);
    EXPECT_EQ(world.Join(0), Result::ERROR_DOES_NOT_EXIST);
    // A failed join leaves the phone in the lobby, so the next request can follow without
    // connecting again.
    EXPECT_EQ(world.StateOf(0), State::IN_LOBBY);
    EXPECT_EQ(world.Ask(0, [](Manager& pcm, auto done) { return pcm.JoinRoomRandom({}, done); }),
              Result::RANDOM_JOIN_FAILED);
    // A room for one is full with its creator. That makes the next phone's join fail on the number
    // of players and its creation on the name.
    EXPECT_EQ(world.Create(0, "den", 1), Result::SUCCESS);
    EXPECT_EQ(world.StateOf(0), State::IN_ROOM);

    ASSERT_EQ(world.Lobby(1), Result::SUCCESS);
    EXPECT_EQ(world.Join(1), Result::ERROR_ROOM_NUM_MAX);
    EXPECT_EQ(world.Create(1), Result::ERROR_EXISTS_ROOM);
    world.Do(1, [](Manager& pcm) {
        EXPECT_EQ(pcm.RoomInfoList().size(), 1u);
        // Reads the flag and clears it, so that finding it set further down proves a second
        // update, the one that took the room off the list.
        EXPECT_TRUE(std::exchange(pcm.flgUpdateRoomList, false));
    });
    EXPECT_EQ(world.Leave(0), Result::SUCCESS);
    // Leaving when already out is a success too.
    EXPECT_EQ(world.Leave(0), Result::SUCCESS);
    world.Pass(1.0);
    world.Do(1, [](Manager& pcm) {
        EXPECT_TRUE(pcm.RoomInfoList().empty());
        EXPECT_TRUE(pcm.flgUpdateRoomList);
    });
}

TEST(Rooms, AConnectionLeftOverFromAMistakeIsNotInTheWay) {
    RoomWorld world(1);
    ASSERT_EQ(world.Lobby(0), Result::SUCCESS);
    ASSERT_EQ(world.Create(0), Result::SUCCESS);
    // Asking for the lobby from inside a room is refused, and the refusal also drops the
    // connection. This is why the same call works right after it.
    EXPECT_EQ(world.Lobby(0), Result::ERROR_PCM_STATE);
    EXPECT_EQ(world.StateOf(0), State::DISCONNECT);
    EXPECT_EQ(world.Lobby(0), Result::SUCCESS);
    EXPECT_EQ(world.StateOf(0), State::IN_LOBBY);
    // The room went with its only player.
    EXPECT_EQ(world.Join(0), Result::ERROR_DOES_NOT_EXIST);
}

TEST(Rooms, TheConnectionLastsFiveSecondsInTheBackground) {
    for (auto [away, stays] : {std::pair{4.9, true}, {5.2, false}}) {
        RoomWorld world(1);
        ASSERT_EQ(world.Lobby(0), Result::SUCCESS);
        // The clock moves on while the phone is paused and takes no steps, as with an app in the
        // background. 4.9 and 5.2 seconds lie on either side of the limit; the short pass after
        // resuming gives the phone time to notice.
        world.world.phone().Pause();
        world.Step();
        world.world.clock().Pass(away);
        world.world.phone().Resume();
        world.Pass(0.2);
        EXPECT_EQ(world.StateOf(0), stays ? State::IN_LOBBY : State::DISCONNECT) << away;
    }
}

// A match can be seen again without the others.
TEST(Rooms, AJournalBringsTheOthersBack) {
    // Runs the same script for the recording and the replay. What the others do is passed in,
    // since in the replay they do nothing.
    auto play = [](World& world, const std::function<void()>& others) {
        std::string seen;
        auto pass = [&](int steps) {
            for (int i = 0; i < steps; ++i) {
                world.Step();
                world.Do([&] {
                    // Takes each message out of queue 5 and notes the step it came in, so a replay
                    // that delivers it one step late gives a different text.
                    while (RPCDataPtr data = RPCManager::instance().pgm->GetRPCData(5, true))
                        seen += ToText(Time::StepCount()) + " " + data->val + "\n";
                });
            }
        };
        auto ask = [&](auto request) {
            world.Do([&] {
                Manager& pcm = *RPCManager::instance().pcm;
                pcm.StartRoutine(request(pcm));
            });
            // A fixed number of steps, not a wait for the result: both runs must take the same
            // steps for their counts to match.
            pass(30);
        };
        ask([](Manager& pcm) { return pcm.ConnectLobby("L", {}); });
        ask([](Manager& pcm) { return pcm.CreateRoom("den", {}, {}); });
        others();
        pass(60);
        world.Do([&] { seen += ToText(static_cast<int32_t>(Realtime::instance().Players().size())); });
        return seen;
    };
    auto journal = std::make_shared<Journal>();
    std::string seen, again;
    {
        World world({.seed = 1, .journal = journal});
        RealtimeMemoryNet net([&] { return world.clock().RealSeconds(); });
        services::RoomServer server({}, net.OpenHost());
        world.AddPhone();
        for (int i : {0, 1}) world.Do([&] { Realtime::instance().SetDialer(net.Dial(ToText(i))); }, i);
        world.Do([] { UserSaveData::instance().ReadResponseRestore(MyJsonObject("{\"user_id\":5}")); }, 1);
        world.onStep = [&] {
            server.Step(world.clock().RealSeconds());
            // Phone 1 sends in every step, also before it is in the room. What arrives is whatever
            // the first phone finds in its queue.
            world.Do([] { RPCManager::instance().pgm->SendRPCData(5, 1, "hello", RealtimeTarget::OTHERS); },
                     1);
        };
        seen = play(world, [&] {
            world.Do(
                [] {
                    Manager& pcm = *RPCManager::instance().pcm;
                    // The join starts from the callback of the lobby request, as it needs the
                    // lobby. The manager is fetched again there, because the callback runs in a
                    // later step.
                    pcm.StartRoutine(pcm.ConnectLobby("L", Bind([](Result) {
                                                          Manager& pcm = *RPCManager::instance().pcm;
                                                          pcm.StartRoutine(pcm.JoinRoom("den", {}));
                                                      })));
                },
                1);
        });
        // Locals go in reverse order, so the server and the network would be gone before the
        // world. The phones are taken away while both still stand.
        world.RemovePhone(1);
        world.RemovePhone(0);
    }
    // The journal goes through its saved form, so saving and parsing are tested along with the
    // replay.
    auto replay = std::make_shared<Journal>(*Journal::Parse(journal->Save()));
    // No network, no server and no second phone here: messages and player count can come only from
    // the journal. The seed is the same as in the recording.
    World world({.seed = 1, .journal = replay});
    again = play(world, [] {});
    // Two empty runs would be equal as well. Without messages the text would hold little more than
    // the number of players.
    EXPECT_GT(seen.size(), 100u);
    EXPECT_EQ(seen, again);
}

TEST(Rooms, OfflineThereIsNoTraffic) {
    RoomWorld world(1);
    // With the line cut as well, success below can't come from the server.
    world.net.Cut("0", true);
    world.Do(0, [](Manager&) { Realtime::instance().SetOfflineMode(true); });
    EXPECT_EQ(world.Lobby(0), Result::SUCCESS);
    EXPECT_EQ(world.Create(0), Result::SUCCESS);
    world.Do(0, [](Manager&) {
        RealtimeGameManager& pgm = *RPCManager::instance().pgm;
        auto data = std::make_shared<RealtimeGameManager::RPCData>(1, "");
        // Offline there are no others, so this goes nowhere, while ALL includes the sender and
        // puts one message into his own queue.
        pgm.SendRPCData(5, data, RealtimeTarget::OTHERS);
        EXPECT_EQ(pgm.GetRPCDataCnt(5), 0);
        pgm.SendRPCData(5, data, RealtimeTarget::ALL);
        EXPECT_EQ(pgm.GetRPCDataCnt(5), 1);
        EXPECT_EQ(pgm.GetRPCData(5, true)->senderUserId, 100);
    });
    EXPECT_EQ(world.Leave(0), Result::SUCCESS);
    EXPECT_EQ(world.StateOf(0), State::DISCONNECT);
}

TEST(Rooms, MessagesWaitInTheirQueues) {
    RoomWorld world(2);
    world.MeetAll();
    world.Do(0, [](Manager&) {
        RealtimeGameManager& pgm = *RPCManager::instance().pgm;
        pgm.SendRPCData(7, 1, "a", RealtimeTarget::ALL);
        pgm.SendRPCData(7, 1, "a", RealtimeTarget::ALL);
        pgm.SendRPCData(7, 2, "", RealtimeTarget::OTHERS);
        // The sender's own copies are there without a step in between. The third message went to
        // the others only, so it doesn't count here.
        EXPECT_EQ(pgm.GetRPCDataCnt(7), 2);  // at once
    });
    world.Pass(0.1);
    world.Do(1, [](Manager&) {
        RealtimeGameManager& pgm = *RPCManager::instance().pgm;
        // With false the messages stay in the queue, with true they are taken out, as the calls
        // below show.
        std::vector<RPCDataPtr> list = pgm.GetRPCDataList(7, false);
        ASSERT_EQ(list.size(), 3u);
        EXPECT_EQ(list[2]->key, 2);
        EXPECT_EQ(list[0]->senderUserId, 100);
        EXPECT_TRUE(list[0]->isFromMaster);
        // The first two messages have the same content, but only the one given is removed: list[0]
        // stays.
        pgm.RemoveRPCData(7, list[1]);
        EXPECT_EQ(pgm.GetRPCDataList(7, false), (std::vector{list[0], list[2]}));
        // Removing what is already gone changes nothing.
        pgm.RemoveRPCData(7, list[1]);
        EXPECT_EQ(pgm.GetRPCDataList(7, true).size(), 2u);
        EXPECT_EQ(pgm.GetRPCDataCnt(7), 0);
        EXPECT_EQ(pgm.GetRPCData(8, false), nullptr);
    });
}

TEST(Rooms, CallbacksTakeOnlyWhatTheyAreReadyFor) {
    RoomWorld world(1);
    world.Do(0, [&](Manager&) {
        Realtime::instance().SetOfflineMode(true);
        Common& common = Common::Instance(nullptr);
        // This number is the queue the sent data ends up in: the count at the end of the test
        // looks into queue 3.
        common.send_MiniGameId = 3;
        EXPECT_EQ(common.AddSendData(1), "1");
        common.AddSendData(true);
        common.AddSendData(nullptr);
        // Items pile up over the calls and are joined by commas. A nullptr adds nothing, not even
        // an empty item: 1, true, nullptr, then 0.5, nullptr, "x" give four items.
        EXPECT_EQ(common.AddSendData({0.5f, nullptr, "x"}), "1,True,0.5,x");
        std::vector<std::string> heard;
        // Added as inactive: the first RecvUpdate must neither call it nor lose its message, which
        // is delivered once the callback is switched on.
        common.RecvCallBack_Add(5000, Bind([&](const std::vector<std::string>& items) { heard = items; }),
                                false);
        common.Send(5000, RealtimeTarget::ALL);
        common.Send(5001, RealtimeTarget::ALL);
        EXPECT_EQ(common.GetSendData(), "");
        common.RecvUpdate();
        EXPECT_TRUE(heard.empty());
        common.RecvCallBack_SetActive(5000, true);
        common.RecvUpdate();
        EXPECT_EQ(heard, (std::vector<std::string>{"1", "True", "0.5", "x"}));
        // 5001 has no callback, so its message is still waiting.
        EXPECT_EQ(RPCManager::instance().pgm->GetRPCDataCnt(3), 1);
    });
}

// Four phones at a barrier; what each test adds decides when it ends.
struct Barriers : testing::Test {
    Barriers() : world(4) {
        world.MeetAll();
        for (int i = 0; i < 4; ++i)
            world.Do(i, [&](Manager&) {
                Common& common = Common::Instance(nullptr);
                common.send_MiniGameId = 9;
                common.activePlayerUserId = 101;
                // Each phone needs all four users on its list, since a barrier stops waiting for
                // those marked there as gone.
                for (int id = 100; id < 104; ++id)
                    UserInfoList::instance().AddUserInfoData(std::make_shared<UserInfoData>(id, "", nullptr));
            });
    }
    void Start(int phone) {
        world.Do(phone, [](Manager&) {
            Common::Instance(nullptr).Sync_Start(Common::SyncCountType::START_GAME, 4, 10.0f);
        });
    }
    // Unlike the world's own Pass, this one also lets each phone take its messages after a step.
    // Reports are counted only there, so the barrier tests must use this one.
    void Pass(double seconds) {
        for (int i = 0; i < static_cast<int>(seconds * 60.0 + 0.5); ++i) {
            world.Step();
            for (int phone = 0; phone < 4; ++phone)
                world.Do(phone, [](Manager&) { Common::Instance(nullptr).RecvUpdate(); });
        }
    }
    // Looks only at this phone's own barrier: each phone counts for itself, and one may be done
    // while another waits. The tests ask only phones that have started.
    bool IsWaiting(int phone) {
        bool waits = false;
        world.Do(phone, [&](Manager&) { waits = !Common::Instance(nullptr).waitForSyncComplete->IsOver(); });
        return waits;
    }
    RoomWorld world;
};

TEST_F(Barriers, EndsWhenAllHaveReported) {
    for (int i : {0, 1, 2}) Start(i);
    Pass(1.0);
    for (int i : {0, 1, 2}) EXPECT_TRUE(IsWaiting(i));
    Start(3);  // the others' reports have waited for this
    Pass(0.1);
    for (int i : {0, 1, 2, 3}) EXPECT_FALSE(IsWaiting(i));
}

TEST_F(Barriers, WaitsNeitherForTheAbsentNorForEver) {
    for (int i : {0, 1}) Start(i);
    Pass(1.0);
    for (int i : {0, 1}) EXPECT_TRUE(IsWaiting(i));
    // Only phone 0 learns that 102 and 103 are gone. It is done with the reports of 100 and 101,
    // while phone 1 goes on waiting.
    world.Do(0, [](Manager&) {
        for (int id : {102, 103})
            UserInfoList::instance().SetDissconectUserInfoData(id, UserInfoData::DisconnectState::THIS_TIME);
    });
    Pass(0.1);
    EXPECT_FALSE(IsWaiting(0));
    // 1.0 + 0.1 + 8.5 = 9.6 seconds since the start, just short of the 10 the barrier allows. The
    // next 0.6 make it 10.2, and phone 1 gives up waiting.
    Pass(8.5);
    EXPECT_TRUE(IsWaiting(1));
    Pass(0.6);
    EXPECT_FALSE(IsWaiting(1));
}

TEST_F(Barriers, NobodyReportsForOthers) {
    for (int i : {0, 1}) Start(i);
    world.Do(2, [](Manager&) {
        // User 102 writes his reports by hand: the active player's id, then the reporter's. The
        // one naming 103 must not count because 102 sent it, the one naming himself does, and the
        // incomplete or unreadable ones are passed over. So 103 is missing below and phone 0 still
        // waits.
        for (const char* report : {"101,103", "101,102", "101,x", "101", ""})
            RPCManager::instance().pgm->SendRPCData(9, 10000, report, RealtimeTarget::OTHERS);
    });
    Pass(1.0);
    EXPECT_TRUE(IsWaiting(0));
    world.Do(0, [](Manager&) {
        auto reports = Common::Instance(nullptr).GetSyncCountDict(Common::SyncCountType::START_GAME);
        EXPECT_EQ(*reports.Get(101), (std::vector<int32_t>{100, 101, 102}));
    });
}

TEST(Rooms, RoomSettingsTravelAsText) {
    World world;
    world.Do([] {
        FriendRoomData data;
        EXPECT_EQ(data.GetSerializeData(), "/////wAAAAAAAAAAAAAAAAAAAAABAAAA");
        data = {77, 1, ConstantsType::GameSelectType::SELECT, {5, 7, 9}, 6, 2};
        std::string text = "TQAAAAEAAAABAAAAAwAAAAUAAAAHAAAACQAAAAYAAAACAAAA";
        EXPECT_EQ(data.GetSerializeData(), text);
        FriendRoomData read;
        // Reading must replace these, not add to them: left in, 1 and 2 would be games that data
        // doesn't have.
        read.m_minigameIds = {1, 2};
        EXPECT_TRUE(read.SetDesirialize(text));
        EXPECT_TRUE(read.IsEqual(data, true));
        read.m_minigameIds.push_back(11);
        // With true the comparison has a direction. All of data's games 5, 7, 9 are in read, so it
        // matches, but read's extra 11 is not in data, so the other way round fails.
        EXPECT_TRUE(data.IsEqual(read, true));
        EXPECT_FALSE(read.IsEqual(data, true));

        // Settings that would lead outside the game's lists are no settings.
        for (auto damage : std::vector<std::function<void(FriendRoomData&)>>{
                 [](FriendRoomData& room) { room.m_gameRoundListIndex = 3; },
                 [](FriendRoomData& room) { room.m_torimakiIndex = -1; },
                 [](FriendRoomData& room) { room.m_joiunMaxNum = 11; },
                 [](FriendRoomData& room) { room.m_joiunMaxNum = 1; },
                 [](FriendRoomData& room) {
                     room.m_gameSelectType = static_cast<ConstantsType::GameSelectType>(2);
                 }}) {
            // Each case starts from good settings and spoils a single field, so a refusal can only
            // come from that field.
            FriendRoomData damaged = data;
            damage(damaged);
            Manager::Table table;
            Manager::SetRoomCustomPropertiesFriendRoomData(table, damaged);
            EXPECT_FALSE(Manager::GetRoomCustomPropertiesFriendRoomData(table));
        }

        Manager::Table table = Manager::CreateRoomCustomProperties();
        EXPECT_FALSE(Manager::GetRoomCustomPropertiesFriendRoomData(table));
        Manager::SetRoomCustomPropertiesPermitionUserId(table, {77, 78});
        EXPECT_EQ(table.Text("2"), "AgAAAE0AAABOAAAA");
        EXPECT_EQ(Manager::GetRoomCustomPropertiesPermissonUserId(table), (std::vector<int32_t>{77, 78}));
        // A list cut short gives no ids at all, not the part that could still be read.
        table.Set("2", "AgAAAE0A");
        EXPECT_TRUE(Manager::GetRoomCustomPropertiesPermissonUserId(table).empty());
        // An empty table counts as a room that hasn't started.
        EXPECT_EQ(Manager::GetRoomCustomPropertiesGameStartState({}), Manager::GameStartState::READY);
        EXPECT_EQ(Manager::CreateRoomOption(table, 4).lobbyKeys, (std::vector<std::string>{"3", "2"}));
    });
}
