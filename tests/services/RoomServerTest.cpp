/*
 * Runs phones and a room server against each other over a simulated network and checks what each
 * phone is told. A phone's callbacks end up as short texts in its event list, so most tests clear
 * the list, make a request, let time pass with Pass, Step or Until, and compare the texts that
 * came. Phones from InLobby and Meet belong to the table and are moved along with it; those built
 * by hand on a dialled line must call Dispatch themselves. Some tests skip the client and write
 * packed wire messages on a bare link, to reach the server with things a client would not send.
 */
#include <gtest/gtest.h>

#include <random>

#include "engine/net/RealtimeWire.h"
#include "tests/services/RoomTable.h"

using namespace engine;

using Events = std::vector<std::string>;

// The bad line shared by RoomWeather and the test of cut lines. Harsher values also eat into the
// waiting times of both, which leave room for lost messages to be sent again.
static constexpr RealtimeMemoryNet::Weather STORM{.delay = 0.15, .jitter = 0.1, .loss = 0.05};

TEST(RoomServer, TellsEachPhoneInTheExpectedOrder) {
    MemoryTable table;
    RoomPlayer& first = table.InLobby(7);
    // The whole list is compared, so a missing, doubled or misplaced event fails alike. "room
    // list" stands before "lobby": whoever acts on "lobby" can already look at the rooms.
    EXPECT_EQ(first.events, (Events{"connected", "master server", "room list", "lobby"}));
    first.events.clear();
    first.client.CreateRoom("den", RoomFor(4, Table({{"3", 0}})));
    table.Pass(0.1);
    EXPECT_EQ(first.events, (Events{"created", "joined"}));

    RoomPlayer& second = table.InLobby(8);
    // This phone came to the lobby after the room was made, so it knows the room from the list it
    // got on entering and not from a later change.
    EXPECT_EQ(second.rooms["den"].playerCount, 1);
    second.events.clear();
    // Key "0" is written as 99 here but reaches the first phone as 8, the id the phone signed in
    // with. A phone can't pass for another user this way, while key "2" goes through as written.
    second.client.SetLocalProperties(Table({{"0", 99}, {"2", "profile"}}));
    std::size_t seen = 0;  // whole before "joined" is told
    // The players are counted inside the callback. After Pass the count would be 2 even if the
    // list had been filled too late for an app that reads it on "joined".
    second.onEvent = [&](const std::string& event) {
        if (event == "joined") seen = second.client.Players().size();
    };
    second.client.JoinRoom("den");
    table.Pass(0.1);
    EXPECT_EQ(second.events, Events{"joined"});
    EXPECT_EQ(seen, 2u);
    EXPECT_EQ(first.client.FindPlayer(2)->properties, Table({{"0", 8}, {"2", "profile"}}));
    EXPECT_EQ(second.client.Room()->properties, Table({{"3", 0}}));

    second.events.clear();
    EXPECT_TRUE(second.client.LeaveRoom());
    table.Pass(0.2);
    // One LeaveRoom leads all the way back to the lobby; the test makes no further request between
    // these four events.
    EXPECT_EQ(second.events, (Events{"left room", "master server", "room list", "lobby"}));
    // A player is written as number in the room and nickname: user 8 was number 2, and user 7
    // stays master as number 1.
    EXPECT_EQ(first.events.back(), "out 2:P8 master 1:P7");
}

// Four phones talk while the master goes in every way that a phone can go.
class RoomWeather : public testing::TestWithParam<RealtimeMemoryNet::Weather> {};

TEST_P(RoomWeather, AllPhonesSeeTheSameEvents) {
    // Way 0 leaves the room, way 1 closes the connection, and way 2 cuts the line without a word,
    // so the server has to notice the silence itself. The others must be told the same in all
    // three.
    for (int way = 0; way < 3; ++way) {
        MemoryTable table(GetParam());
        // Each phone is awaited before the next one starts, so the numbers in the room equal the
        // ids: "3:P3" below is players[2]. Between them they use all three ways in: creating, by
        // name and at random.
        for (int id : {1, 2, 3, 4}) {
            RoomPlayer& player = table.InLobby(id);
            if (id == 1) player.client.CreateRoom("den", RoomFor(4));
            if (id == 2) player.client.JoinRoom("den");
            if (id > 2) player.client.JoinRandomRoom({}, 4);
            ASSERT_TRUE(table.Until([&] { return player.Has("joined"); }));
        }
        // Lets the news of the last arrivals reach everybody before the lists are cleared. A
        // straggling "in" event would otherwise sit in one list and not in another.
        table.Pass(1.0);
        for (auto& player : table.players) player->events.clear();
        for (int round = 0; round < 60; ++round) {
            for (auto& player : table.players) {
                // The texts grow from nothing in round 0 to 5700 characters in round 57, so long
                // messages share the line with the short ones sent in each round.
                if (round % 3 == 0)
                    player->client.SendCall(RealtimeTarget::ALL_VIA_SERVER, -2, round,
                                            std::string(round * 100, 'x'));
                player->client.SendCall(RealtimeTarget::OTHERS, 5, round, "o");
            }
            table.Step();
            // The loops go on calling SendCall for the master after he has gone. His own list is
            // not looked at afterwards, only those of the three who stay.
            RoomPlayer& master = *table.players[0];
            if (round == 30 && way == 0) master.client.LeaveRoom();
            if (round == 30 && way == 1) master.client.Disconnect();
            if (round == 30 && way == 2) table.Cut(1, true);
        }
        // A cut line counts as lost only after some ten seconds, so way 2 needs this long until
        // the others have heard of it.
        table.Pass(15.0);
        // Leaving out what only the others of a pair can hear, each sees the same.
        auto heard = [&](int who, int other) {
            // A sender doesn't hear his own OTHERS calls. For heard(1, 2) the " o from 2" and " o
            // from 3" lines are dropped, since each of those two phones has only the other's.
            // Indices start at 0 and numbers at 1, hence the + 1. The search is for a part of the
            // text, so with ten players "from 1" would also match "from 10".
            Events events;
            for (const std::string& event : table.players[who]->events)
                if (event.find(" o from " + std::to_string(who + 1)) == std::string::npos &&
                    event.find(" o from " + std::to_string(other + 1)) == std::string::npos)
                    events.push_back(event);
            return events;
        };
        EXPECT_EQ(heard(1, 2), heard(2, 1));
        EXPECT_EQ(heard(2, 3), heard(3, 2));
        // Two empty lists would be equal too. Player 4 alone accounts for 60 short calls and 20
        // through the server, so more than 100 events must be there.
        EXPECT_GT(heard(1, 2).size(), 100u);
        // However the master went, his going and the new master are told once each, and the lead
        // passes to number 2.
        EXPECT_EQ(table.players[3]->Count("out 1:P1 master 2:P2"), 1);
        EXPECT_EQ(table.players[3]->Count("new master 2:P2"), 1);
        EXPECT_TRUE(table.players[1]->client.IsMaster());
        for (int round = 0; round < 60; ++round)  // nothing of those who stay is lost or comes twice
            EXPECT_EQ(table.players[3]->Count("call 5 " + std::to_string(round) + " o from 3:P3"), 1);
    }
}
// The same test runs with the default weather and in the storm, so a failure in both points to the
// room's rules rather than to the resending of lost messages.
INSTANTIATE_TEST_SUITE_P(Lines, RoomWeather, testing::Values(RealtimeMemoryNet::Weather{}, STORM));

TEST(RoomServer, ShortCutsHealAndLongOnesFreeThePlace) {
    MemoryTable table(STORM);
    table.Meet(3);
    RoomPlayer& one = *table.players[0];
    RoomPlayer& three = *table.players[2];
    // Three players now fill the room, so coming back at the end needs a place that has been
    // freed. Being hidden doesn't stand in the way, because the return is by name.
    one.client.SetRoomMaxPlayers(3);
    one.client.SetRoomVisible(false);

    table.Cut(3, true);
    // Both directions are tried: one call towards the phone that is cut off and one from it. Each
    // has to be kept by its side and delivered once the line is back.
    one.client.SendCall(RealtimeTarget::OTHERS, 1, 1, "while away");
    three.client.SendCall(RealtimeTarget::OTHERS, 1, 2, "from away");
    table.Pass(3.0);
    // Makes sure that the cut really holds messages up; otherwise the checks after the healing
    // would prove nothing.
    EXPECT_FALSE(three.Has("call 1 1 while away from 1:P1 master"));
    table.Cut(3, false);
    table.Pass(2.0);
    EXPECT_TRUE(three.Has("call 1 1 while away from 1:P1 master"));
    EXPECT_TRUE(one.Has("call 1 2 from away from 3:P3"));
    // Three seconds of silence are not enough to lose the place, and the others aren't even told
    // of them.
    EXPECT_FALSE(one.Has("out 3:P3 master 1:P1"));

    table.Cut(3, true);
    // Nine seconds after the cut the player still counts as present, after eleven he is out. The
    // limit lies between, and the two waits would have to move with it. The phone comes to the
    // same conclusion on its own side.
    table.Pass(9.0);
    EXPECT_FALSE(one.Has("out 3:P3 master 1:P1"));
    table.Pass(2.0);
    EXPECT_TRUE(one.Has("out 3:P3 master 1:P1"));
    EXPECT_TRUE(three.Has("disconnected 1"));
    table.Pass(9.0);
    table.Cut(3, false);
    three.events.clear();
    three.Connect();
    ASSERT_TRUE(table.Until([&] { return three.Has("lobby"); }));
    three.client.JoinRoom("den");
    ASSERT_TRUE(table.Until([&] { return three.Has("joined"); }));
    // Numbers are not given out again within a room: the place of number 3 is free, but the same
    // user returns as 4.
    EXPECT_EQ(three.client.LocalPlayer()->number, 4);
}

// The app was killed and starts again before the server has missed it.
TEST(RoomServer, AReturningPlayerTakesTheGhostsPlace) {
    MemoryTable table;
    // The room is full with these two, which is what turns the stranger away below.
    table.Meet(2, 2);
    table.Cut(2, true);
    table.players[0]->events.clear();

    RoomPlayer stranger(3, table.net.Dial("3"), [&] { return table.Now(); });
    // The same user id as the phone that was cut off, but on a line of its own, since the old line
    // stays cut. To the server he is still in the room at this moment.
    RoomPlayer again(2, table.net.Dial("2 again"), [&] { return table.Now(); });
    // The stranger goes first, while the ghost still holds the place. The other way round his
    // refusal would not show that the place is kept for its owner alone.
    for (RoomPlayer* player : {&stranger, &again}) {
        player->Connect();
        // The comma runs Dispatch and then gives the value of the check. Without it this phone
        // would never take in its answers, as the table doesn't know it.
        table.Until([&] { return player->client.Dispatch(), player->Has("lobby"); });
        player->client.JoinRoom("den");
        table.Until([&] { return player->client.Dispatch(), player->events.back() != "lobby"; });
    }
    EXPECT_EQ(stranger.events.back(), "join failed 32765");
    EXPECT_EQ(again.events.back(), "joined");
    // The ghost goes out before the new one comes in, so the room never holds three. He gets a new
    // number, and the stranger's attempt leaves no trace with the others.
    EXPECT_EQ(table.players[0]->events, (Events{"out 2:P2 master 1:P1", "in 3:P2"}));
}

TEST(RoomServer, NobodyMeetsHimselfInARandomRoom) {
    MemoryTable table;
    RealtimeRoomOptions options = RoomFor(4, Table({{"3", 0}}));
    table.InLobby(1).client.CreateRoom("", options);
    table.Pass(0.1);
    table.Cut(1, true);
    RoomPlayer again(1, table.net.Dial("1 again"), [&] { return table.Now(); });
    again.Connect();
    table.Until([&] { return again.client.Dispatch(), again.Has("lobby"); });
    again.client.JoinRandomRoom(options.properties, 4);
    table.Until([&] { return again.client.Dispatch(), again.events.back() != "lobby"; });
    // The room has the wanted properties and three free places, but the one player in it is the
    // same user, still held there after his line was cut. Joining it would leave him alone with
    // himself.
    EXPECT_EQ(again.events.back(), "random failed");
}

TEST(RoomServer, PhonesThatSearchTogetherMeet) {
    for (int count : {2, 4}) {
        // Taking 0.15 as the time one way, the first search arrives at 0.15, its refusal at 0.30
        // and the new room at 0.45. A second search sent at 0.25 arrives at 0.40, still before
        // there is any room to find.
        for (double apart : {0.0, 0.1, 0.25}) {
            MemoryTable table({.delay = 0.15});
            RealtimeRoomOptions options = RoomFor(4, Table({{"3", 0}}));
            for (int id = 1; id <= count; ++id) {
                RoomPlayer& player = table.InLobby(id);
                // Does what an app does: who finds nothing makes a room. If the server refused all
                // who search at once, each would sit alone in his own. The reference stays good
                // while more players are added, because the table holds them by pointer.
                player.onEvent = [&player, options](const std::string& event) {
                    if (event == "random failed") player.client.CreateRoom("", options);
                };
            }
            for (auto& player : table.players) {
                player->client.JoinRandomRoom(options.properties, 4);
                table.Pass(apart);
            }
            table.Pass(4.0);
            for (auto& player : table.players)
                EXPECT_EQ(static_cast<int>(player->client.Players().size()), count) << count << " " << apart;
        }
    }
}

TEST(RoomServer, NobodyWaitsForARoomThatNeverComes) {
    MemoryTable table;
    for (int id : {1, 2, 3}) table.InLobby(id);
    for (auto& player : table.players) player->client.JoinRandomRoom({}, 4);
    // The first is refused soon and might now make a room, so the second is kept waiting for it.
    // No room comes here, since nobody reacts to the refusal.
    table.Pass(1.0);
    EXPECT_TRUE(table.players[0]->Has("random failed"));
    EXPECT_FALSE(table.players[1]->Has("random failed"));
    table.Pass(7.0);
    // Count and not Has: the waiting must end, and end with a single answer for each phone.
    for (auto& player : table.players) EXPECT_EQ(player->Count("random failed"), 1);
}

TEST(RoomServer, AnswersEveryWayInByItsRules) {
    MemoryTable table;
    RoomPlayer& host = table.InLobby(1);
    // The host takes one of two places, so one visitor at a time fits in. The cases below differ
    // from this room in one point or another: name, version, lobby, size, "3" or "1".
    host.client.CreateRoom("den", RoomFor(2, Table({{"3", 0}, {"1", "rules"}})));
    table.Pass(0.1);

    struct Case {
        std::function<void(RealtimeClient&)> enter;
        std::string answer;
        // Left out, version and lobby are the same as the host's, so a case names them only where
        // they differ.
        std::string version = "v";
        std::string lobby = "L";
    };
    auto join = [](RealtimeClient& client) { client.JoinRoom("den"); };
    auto random = [](int players, int start) {
        // Captures by value, because the returned function is called after the arguments of this
        // one are gone.
        return [=](RealtimeClient& client) { client.JoinRandomRoom(Table({{"3", start}}), players); };
    };
    auto create = [](std::string settings) {
        return
            [=](RealtimeClient& client) { client.CreateRoom("den", RoomFor(4, Table({{"1", settings}}))); };
    };
    int id = 10;
    auto check = [&](const Case& test) {
        // Each case has a user id of its own, counted from 11, so that no case meets what an
        // earlier user left behind. The same number names the case when it fails.
        RoomPlayer& player = table.InLobby(++id, test.lobby, test.version);
        test.enter(player.client);
        // News of the rooms can still come in after "lobby", so both texts are passed over until
        // the real answer stands last.
        table.Until([&] { return player.events.back() != "lobby" && player.events.back() != "room list"; });
        EXPECT_EQ(player.events.back(), test.answer) << "case " << id;
        // Gives the second place back. Otherwise the next case that expects "joined" would find
        // the room full.
        player.client.Disconnect();
        table.Pass(0.1);
    };
    // The version separates completely: the same name is unknown there and can be created anew.
    // The lobby separates random searches only, for by name the room is found from another lobby
    // too. A random search must match both the size and "3".
    check({[](RealtimeClient& client) { client.JoinRoom("nowhere"); }, "join failed 32758"});
    check({join, "join failed 32758", "another version"});
    check({join, "joined", "v", "another lobby"});
    check({create("other rules"), "create failed 32766"});
    check({create("rules"), "create failed 1"});  // the same room made twice: the second phone looks again
    check({create("rules"), "joined", "another version"});
    check({random(2, 0), "joined"});
    check({random(4, 0), "random failed"});
    check({random(2, 1), "random failed"});
    check({random(2, 0), "random failed", "v", "another lobby"});
    host.client.SetRoomVisible(false);
    table.Pass(3.0);
    check({random(2, 0), "random failed"});
    check({join, "joined"});  // hidden rooms are entered by name
    // This visitor stays, unlike those of the cases, so the room is full for the last one.
    table.InLobby(2).client.JoinRoom("den");
    table.Pass(0.1);
    check({join, "join failed 32765"});
}

TEST(RoomServer, OnlyInvitedFriendsFindTheRoom) {
    MemoryTable table;
    RoomPlayer& host = table.InLobby(77);
    host.client.CreateRoom("den", RoomFor(4, Table({{"2", "AgAAAE0AAABOAAAA"}})));  // for 77 and 78
    table.Pass(0.1);
    RoomPlayer& stranger = table.InLobby(79);
    stranger.client.JoinRoom("den");
    // The same answer as for a room that doesn't exist, so the stranger can't learn from it that
    // the room is there.
    ASSERT_TRUE(table.Until([&] { return stranger.Has("join failed 32758"); }));
    stranger.client.JoinRandomRoom({}, 4);
    ASSERT_TRUE(table.Until([&] { return stranger.Has("random failed"); }));
    RoomPlayer& guest = table.InLobby(78);
    // Asks for no properties, just as the stranger did. What differs is the user id, and that
    // decides whether the search sees the room.
    guest.client.JoinRandomRoom({}, 4);
    EXPECT_TRUE(table.Until([&] { return guest.Has("joined"); }));
}

// The guest must never lead a match, nor turn up where only friends are wanted.
TEST(RoomServer, SomebodyOfTheHouseKeepsALonePlayerCompany) {
    MemoryTable table({}, {.guests = {{101, {"guest", {}}}}});
    RoomPlayer& alone = table.InLobby(7);
    RoomPlayer& friends = table.InLobby(8);
    // The "1" in this room's properties marks the difference to the "den" below. Its player must
    // still be alone at the very end.
    friends.client.CreateRoom("friends", RoomFor(4, Table({{"1", "settings"}})));
    alone.client.CreateRoom("den", RoomFor(4, Table({{"3", 0}})));
    ASSERT_TRUE(table.Until([&] { return alone.Has("in 2:guest"); }));
    // The guest carries its id under "0" as the phones do, so an app can treat it like any other
    // player.
    EXPECT_EQ(*alone.client.FindPlayer(2)->properties.Find("0"), RealtimeValue(101));

    RoomPlayer& late = table.InLobby(9);
    late.client.JoinRandomRoom({}, 4);
    ASSERT_TRUE(table.Until([&] { return late.Has("joined"); }));
    // Going by numbers the guest, number 2, would become master before the late one, number 3. It
    // leaves instead, and the one who remains leads.
    alone.client.LeaveRoom();
    ASSERT_TRUE(table.Until([&] { return late.client.Players().size() == 1; }));
    EXPECT_TRUE(late.client.IsMaster());

    ASSERT_TRUE(table.Until([&] { return late.client.Players().size() == 2; }));
    late.client.SetRoomVisible(false);  // the match begins
    table.Pass(5.0);
    // Hiding the room doesn't send the guest away at once: it is still there five seconds later,
    // goes some time after that, and doesn't come back to a hidden room.
    EXPECT_EQ(late.client.Players().size(), 2u);
    ASSERT_TRUE(table.Until([&] { return late.client.Players().size() == 1; }));
    table.Pass(10.0);
    EXPECT_EQ(late.client.Players().size(), 1u);
    EXPECT_EQ(friends.client.Players().size(), 1u);
}

TEST(RoomServer, PropertiesSetOnTheWayInReachEverybody) {
    MemoryTable table({.delay = 0.1});
    RoomPlayer& host = table.InLobby(1);
    host.client.CreateRoom("den", RoomFor(4));
    ASSERT_TRUE(table.Until([&] { return host.Has("joined"); }));
    RoomPlayer& guest = table.InLobby(2);
    guest.client.SetLocalProperties(Table({{"2", "old"}, {"4", "kept"}}));
    guest.client.JoinRoom("den");
    // No time has passed since JoinRoom, so the answer is still on its way and these changes have
    // to follow the request. "2" must end up new, and "4", which isn't named again, must survive.
    guest.client.SetLocalProperties(Table({{"2", "new"}}));
    guest.client.SetNickname("Q");
    ASSERT_TRUE(table.Until([&] { return guest.Has("joined"); }));
    table.Pass(0.5);
    for (RoomPlayer* player : {&host, &guest}) {
        RealtimePlayerPtr seen = player->client.FindPlayer(2);
        EXPECT_EQ(seen->nickname, "Q");
        EXPECT_EQ(*seen->properties.Find("2"), RealtimeValue("new"));
        EXPECT_EQ(*seen->properties.Find("4"), RealtimeValue("kept"));
    }
}

TEST(RoomServer, TheLobbyHearsOfChangesAtMostTwiceASecond) {
    MemoryTable table;
    RoomPlayer& watcher = table.InLobby(1);
    RoomPlayer& host = table.InLobby(2);
    host.client.CreateRoom("den", RoomFor(4, Table({{"3", 0}})));
    table.Pass(1.0);
    ASSERT_TRUE(watcher.rooms.contains("den"));
    watcher.events.clear();
    for (int i = 1; i <= 120; ++i) {
        host.client.SetRoomProperties(Table({{"3", i}}));
        table.Step();
    }
    // The upper bound shows that 120 changes are gathered into a few messages, the lower one that
    // they aren't held back until the changes stop.
    EXPECT_LE(watcher.Count("room list"), 5);
    EXPECT_GE(watcher.Count("room list"), 3);
    // A little longer than the half second between two messages, so the last change must be
    // through. Values in between may be skipped, but not the 120.
    table.Pass(0.6);
    EXPECT_EQ(watcher.rooms["den"].properties, Table({{"3", 120}}));
    host.client.SetRoomMaxPlayers(1);
    table.Pass(0.6);
    EXPECT_EQ(watcher.rooms["den"].maxPlayers, 1);  // full rooms stay listed
    host.client.SetRoomVisible(false);
    table.Pass(0.6);
    EXPECT_FALSE(watcher.rooms.contains("den"));

    // A room that goes while somebody is in another one is news when he is back.
    host.client.SetRoomVisible(true);
    table.Pass(0.6);
    // Takes the watcher out of the lobby, so he doesn't hear that "den" goes while he is away.
    watcher.client.CreateRoom("other", RoomFor(2));
    table.Pass(0.1);
    host.client.LeaveRoom();
    table.Pass(1.0);
    watcher.client.LeaveRoom();
    table.Pass(0.1);
    // The list he gets on his return has to replace the old one. If it were only added to what he
    // knew, "den" would stay in it for good.
    EXPECT_FALSE(watcher.rooms.contains("den"));
}

TEST(RoomServer, PropertiesBelongToTheirPlayers) {
    MemoryTable table;
    table.Meet(3);
    // Gives the properties of player number as the phone of player by has them; both count from 1.
    auto seen = [&](int by, int number) {
        return table.players[by - 1]->client.FindPlayer(number)->properties;
    };
    RealtimeClient& master = table.players[0]->client;
    RealtimeClient& other = table.players[1]->client;
    other.SetLocalProperties(Table({{"0", 1}, {"1", 0}, {"2", "mine"}}));
    EXPECT_EQ(seen(2, 2), Table({{"0", 2}, {"1", 0}, {"2", "mine"}}));  // at once on the setter's phone
    table.Pass(0.1);
    // The two changes are one step apart, so the server's answer to "first" can arrive when "mine"
    // already stands on the phone.
    for (const char* text : {"first", "mine"}) {
        other.SetLocalProperties(Table({{"2", text}}));
        table.Step();
    }
    for (int step = 0; step < 6; ++step, table.Step())
        EXPECT_EQ(seen(2, 2).Text("2"), "mine");  // an echo of "first" doesn't bring it back
    // The master may change another player's "1", but neither his "0" nor his "2": of 5, 2 and
    // "yours" only the 2 is taken over.
    master.SetPlayerProperties(2, Table({{"0", 5}, {"1", 2}, {"2", "yours"}}));
    // Player 2 isn't the master, so neither this nor the new room size takes effect. His own phone
    // is checked as well and must not show them either.
    other.SetPlayerProperties(3, Table({{"1", 9}}));
    other.SetRoomMaxPlayers(9);
    table.Pass(0.1);
    for (int by : {1, 2, 3}) {
        EXPECT_EQ(seen(by, 2), Table({{"0", 2}, {"1", 2}, {"2", "mine"}})) << by;
        EXPECT_EQ(seen(by, 3), Table({{"0", 3}})) << by;
        EXPECT_EQ(table.players[by - 1]->client.Room()->maxPlayers, 4);
    }
}

TEST(RoomServer, CallsReachTheirTargets) {
    MemoryTable table;
    table.Meet(3);
    struct Case {
        RealtimeTarget target;
        int from;
        int atOnce;  // own copies inside the call
        std::vector<int> copies;
    };
    // Read {ALL, 2, 1, {1, 1, 1}} as: player 2 sends, has one copy before SendCall returns, and in
    // the end each phone has one. The server must therefore not send him a second. With
    // ALL_VIA_SERVER his copy comes only by way of the server. The buffered call stands in the
    // table for the sake of the late player below.
    for (const Case& test : std::vector<Case>{{RealtimeTarget::ALL, 2, 1, {1, 1, 1}},
                                              {RealtimeTarget::OTHERS, 2, 0, {1, 0, 1}},
                                              {RealtimeTarget::MASTER_CLIENT, 2, 0, {1, 0, 0}},
                                              {RealtimeTarget::MASTER_CLIENT, 1, 1, {1, 0, 0}},
                                              {RealtimeTarget::ALL_VIA_SERVER, 2, 0, {1, 1, 1}},
                                              {RealtimeTarget::OTHERS_BUFFERED, 1, 0, {0, 1, 1}}}) {
        for (auto& player : table.players) player->events.clear();
        RoomPlayer& sender = *table.players[test.from - 1];
        sender.client.SendCall(test.target, 3, 4, "");
        EXPECT_EQ(static_cast<int>(sender.events.size()), test.atOnce);
        table.Pass(0.1);
        for (int i = 0; i < 3; ++i)
            EXPECT_EQ(static_cast<int>(table.players[i]->events.size()), test.copies[i])
                << int(test.target) << " " << i;
    }
    RoomPlayer& late = table.InLobby(4);
    late.client.JoinRoom("den");
    table.Pass(0.1);
    // The call was made before he came, so it was kept and given to him after "joined". The two
    // blanks surround the empty text.
    EXPECT_EQ(late.events.back(), "call 3 4  from 1:P1 master");
    late.client.LeaveRoom();
    // Player 2 clears what player 1 had sent, without being master; the next to enter gets nothing
    // after "joined".
    table.players[1]->client.ClearCallBuffer();
    table.Pass(0.1);
    late.client.JoinRoom("den");
    table.Pass(0.1);
    EXPECT_EQ(late.events.back(), "joined");
}

namespace {
// Serves as both ends of a stream: the master's copy is asked to write, the others' to read. The
// name goes over the wire beside the values, and what is read must match what is written in number
// and order.
struct CountDown : RealtimeObserved {
    float value = 0.0f;
    std::vector<float> heard;
    std::string_view StreamName() const override { return "count-down"; }
    void OnRealtimeStream(RealtimeStream& stream) override {
        if (stream.IsWriting()) {
            stream.Write(value);
        } else {
            heard.push_back(stream.Read());
        }
    }
};
}  // namespace

TEST(RoomServer, TheMastersStreamArrivesNewestLast) {
    // The jitter is far larger than the delay, so later messages often overtake earlier ones. A
    // value that comes in after a newer one has to be dropped, or the list would not be sorted.
    MemoryTable table({.delay = 0.05, .jitter = 0.4, .loss = 0.05});
    table.Meet(2);
    CountDown clocks[2];
    // A mark that can't be missed: if this phone wrote too, 1000 would turn up in the master's
    // list, which must stay empty.
    clocks[1].value = 1000.0f;  // isn't the master's
    for (int i : {0, 1}) table.players[i]->client.Observe(clocks[i]);
    for (int i = 0; i < 600; ++i) {
        // Whole-number division: each value stays for twelve steps, so 600 steps give the 50
        // values from 0 to 49. That is where the bounds of 51 and 50.0 below come from; lost
        // values make the number heard smaller.
        clocks[0].value = static_cast<float>(i / 12);
        table.Step();
    }
    EXPECT_TRUE(clocks[0].heard.empty());
    EXPECT_GT(clocks[1].heard.size(), 15u);
    EXPECT_LE(clocks[1].heard.size(), 51u);  // a value that stays is not sent again
    EXPECT_TRUE(std::ranges::is_sorted(clocks[1].heard));
    EXPECT_LT(clocks[1].heard.back(), 50.0f);
}

TEST(RealtimeClient, EveryRequestEnds) {
    double now = 0.0;
    RealtimeMemoryNet net([&] { return now; });
    auto pass = [&](RoomPlayer& player, double seconds) {
        // Network and phones read the same variable, so time moves only here, a tenth of a second
        // after each Dispatch.
        for (double end = now + seconds; now < end; now += 0.1) player.client.Dispatch();
    };
    RoomPlayer nobodyThere(1, net.Dial("1"), [&] { return now; });
    nobodyThere.Connect();
    pass(nobodyThere, 1.0);
    EXPECT_EQ(nobodyThere.events, Events{"disconnected 1"});

    // Kept in a variable so that the host exists until the end of the test; a dropped pointer
    // would take it down, and nobody would be there again.
    std::unique_ptr<RealtimeLinkHost> silent = net.OpenHost();  // takes calls and never answers
    RoomPlayer player(2, net.Dial("2"), [&] { return now; });
    player.Connect();
    // The phone is patient for 9.5 seconds and has given up after 11. An unanswered call ends with
    // 2, a line that reaches nobody with 1.
    pass(player, 9.5);
    EXPECT_TRUE(player.events.empty());
    pass(player, 1.5);
    EXPECT_EQ(player.events, Events{"disconnected 2"});
}

TEST(RealtimeClient, ADisconnectionIsReportedLater) {
    MemoryTable table;
    RoomPlayer& player = table.InLobby(1);
    player.client.CreateRoom("den", RoomFor(2));
    // Is true just while Disconnect runs. An event told in that span would call the app back in
    // the middle of its own call, so it has to wait for a later Dispatch.
    bool inside = false;
    player.onEvent = [&](const std::string& event) {
        EXPECT_FALSE(inside) << event;
        if (event != "created") return;
        inside = true;
        player.client.Disconnect();
        inside = false;
    };
    table.Pass(0.5);
    // 0 stands for an end the app asked for, and nothing such as "joined" may follow it.
    EXPECT_EQ(player.events.back(), "disconnected 0");
    EXPECT_EQ(player.client.GetState(), RealtimeClient::State::DISCONNECTED);
}

TEST(RealtimeClient, OfflineAPhoneIsAloneAndItsMaster) {
    MemoryTable table;
    RoomPlayer& player = table.InLobby(1);
    player.client.SetOfflineMode(true);
    table.Pass(0.1);
    EXPECT_EQ(player.events.back(), "disconnected 0");
    EXPECT_TRUE(player.client.IsMaster());
    player.events.clear();
    // Nobody else is there to hear OTHERS, while ALL comes back within the call itself, without
    // any time passing. The sender is "nobody" because there is no room to give him a number.
    player.client.SendCall(RealtimeTarget::OTHERS, 1, 1, "");
    player.client.SendCall(RealtimeTarget::ALL, 1, 2, "");
    EXPECT_EQ(player.events, Events{"call 1 2  from nobody master"});
    player.client.SetOfflineMode(false);
    EXPECT_FALSE(player.client.IsMaster());
    player.Connect();
    table.Pass(0.1);
    EXPECT_EQ(player.events.back(), "lobby");
}

TEST(RealtimeClient, InTheBackgroundTheLineLivesAsLongAsItMay) {
    // The phone keeps the line up for 5 seconds, and the server bears about ten more of silence,
    // which makes some 15: an absence of 12 is survived, one of 18 is not.
    for (auto [away, lives] : {std::pair{12.0, true}, {18.0, false}}) {
        MemoryTable table;
        RoomPlayer& player = table.InLobby(1);
        player.client.SetKeepAliveInBackground(5.0);
        player.client.EnterBackground();
        double back = table.Now() + away;
        while (table.Now() < back) table.Step();
        player.client.LeaveBackground();
        table.Pass(0.5);
        EXPECT_EQ(player.client.IsConnected(), lives) << away;
    }
}

TEST(RoomServer, LetsInOnlyWhoIsWelcome) {
    MemoryTable table({}, {.maxUsers = 2, .checkToken = [](int userId, std::string_view token) {
                               return userId != 66 && token == "token";
                           }});
    // InLobby also returns when the phone is turned away, and the last event then tells why. The
    // refused user takes up none of the two places, as both following users get in.
    EXPECT_EQ(table.InLobby(66).events.back(), "disconnected 6");
    table.InLobby(1);
    table.InLobby(2);
    EXPECT_EQ(table.InLobby(3).events.back(), "disconnected 3");
    table.players[1]->client.Disconnect();
    table.Pass(0.1);
    // Who leaves makes room for another user, so the limit counts those present and not all who
    // ever came.
    EXPECT_EQ(table.InLobby(4).events.back(), "lobby");
}

// The first message and its answer keep their bytes in every protocol.
TEST(RoomServer, WhoSpeaksAnotherProtocolIsToldSo) {
    using namespace std::string_literals;
    std::string hello = wire::Pack(wire::Hello{.gameVersion = "v", .userId = 500, .token = "token"});
    // The suffix s is needed: the text has zero bytes in it, and without the suffix it would end
    // at the first. Numbers lie with the lowest byte first, so 500, which is 0x1F4, reads F4 01 00
    // 00, and each text has its length before it.
    EXPECT_EQ(hello, "\x01\x02\0\0\0\x01\0\0\0v\xF4\x01\0\0\x05\0\0\0token"s);
    MemoryTable table;
    for (const char protocol : {1, 3}) {
        // The second byte is the protocol, 2 at present. An older and a newer one get the same
        // answer, which both must be able to read.
        hello[1] = protocol;
        std::unique_ptr<RealtimeLink> line = table.net.Dial("other")();
        line->Open();
        line->Send(hello, true);
        table.Pass(0.5);
        std::string answer;
        for (const RealtimeLinkEvent& event : line->Receive()) answer += event.data;
        EXPECT_EQ(answer, "\x21\x04\0\0\0"s);
    }
}

TEST(RoomServer, APhoneThatLoadsWhileItConnectsIsLetIn) {
    MemoryTable table;
    RoomPlayer player(1, table.net.Dial("1"), [&] { return table.Now(); });
    player.Connect();
    // The phone isn't dispatched in these eight seconds, as the table doesn't know it. Both sides
    // must bear the silence, and the connection must then be ready within one second.
    table.Pass(8.0);
    EXPECT_TRUE(table.Until([&] { return player.client.Dispatch(), player.Has("lobby"); }, 1.0));
}

// Broken, forged and endless messages cost their sender the connection and nobody else anything.
TEST(RoomServer, AMatchDoesNotNoticeHostileNeighbours) {
    MemoryTable table;
    table.Meet(2, 3);
    wire::ChangePlayer steal;
    steal.number = 1;
    steal.changes = Table({{"1", 10}, {"2", "stolen"}});
    wire::ChangeRoom shrink;
    shrink.maxPlayers = 0;
    shrink.changes = Table({{"3", 7}});
    // In the order of a proper visit, since the first few are sent as they are before the broken
    // ones. The Hello must stay in front, or none of the later messages would be reached in its
    // proper state.
    std::vector<std::string> valid{
        wire::Pack(wire::Hello{.gameVersion = "v", .userId = 500, .token = "token"}),
        wire::Pack(wire::JoinLobby{.name = "L"}),
        wire::Pack(wire::JoinRoom{.name = "den", .visitor = {"x", Table({{"0", 1}, {"5", "y"}})}}),
        wire::Pack(steal),
        wire::Pack(shrink),
        wire::Pack(wire::Stream{.parts = {{"count-down", {1.0f, 2.0f}}}}),
        wire::Pack(wire::CreateRoom{.name = "trap", .options = RoomFor(3, Table({{"1", "z"}}))}),
        wire::Pack(wire::JoinRandom{.maxPlayers = 3, .expected = Table({{"3", 0}})}),
        wire::Pack(wire::Call{.target = static_cast<RealtimeTarget>(77), .text = "hello"}),
        wire::Pack(wire::LeaveRoom{}),
    };
    // A fixed seed: each run sends the same messages, so a failure can be repeated.
    std::mt19937 random(5);
    int calls = 0;
    for (int attack = 0; attack < 1500; ++attack) {
        std::unique_ptr<RealtimeLink> line = table.net.Dial("bad")();
        line->Open();
        std::size_t polite = random() % valid.size();
        for (std::size_t i = 0; i < polite; ++i) line->Send(valid[i], true);
        for (int i = 0; i < 4; ++i) {
            std::string bytes = valid[random() % valid.size()];
            // Up to three bytes are overwritten before the length is changed. The other way round
            // the text could already be empty, and the remainder by its size would divide by zero.
            // The new length runs from 0 to eight more than the old one, with zero bytes at the
            // end.
            for (int flips = random() % 4; flips > 0; --flips)
                bytes[random() % bytes.size()] = static_cast<char>(random());
            if (random() % 3 == 0) bytes.resize(random() % (bytes.size() + 9));
            line->Send(bytes, true);
        }
        // Fifteen of the 1500 lines also send a flood: 30 calls of 200,000 characters, six million
        // in all, and then 3000 small requests.
        if (attack % 100 == 0) {
            for (int i = 0; i < 30; ++i)
                line->Send(wire::Pack(wire::Call{.text = std::string(200'000, 'a')}), true);
            for (int i = 0; i < 3000; ++i)
                line->Send(wire::Pack(wire::JoinLobby{.name = std::to_string(i)}), true);
        }
        table.players[0]->client.SendCall(RealtimeTarget::OTHERS, 9, ++calls, "");
        table.Step();
        table.Step();
    }
    // Longer than the ten seconds or so after which a silent line is given up, so the last
    // visitors are gone before players and rooms are counted.
    table.Pass(12.0);
    // Each of the 1500 calls must have come exactly once. ASSERT stops at the first that didn't,
    // instead of reporting hundreds.
    for (int call = 1; call <= calls; ++call)
        ASSERT_EQ(table.players[1]->Count("call 9 " + std::to_string(call) + "  from 1:P1 master"), 1);
    EXPECT_EQ(table.players[1]->client.Players().size(), 2u);
    EXPECT_EQ(table.players[1]->client.FindPlayer(1)->properties, Table({{"0", 1}}));
    EXPECT_TRUE(table.players[1]->client.Room()->properties.empty());
    EXPECT_EQ(table.InLobby(3).rooms.size(), 1u);  // none of the attackers' rooms is left
}

// One who owns many lines fills no lobby.
TEST(RoomServer, AUserHasNoMoreThanTwoConnections) {
    MemoryTable table;
    RoomPlayer& watcher = table.InLobby(1);
    // Holds the links open. Kept only inside the loop, each would be gone before the next was
    // dialled, and there would never be many at once.
    std::vector<std::unique_ptr<RealtimeLink>> lines;
    for (int i = 0; i < 1000; ++i) {
        lines.push_back(table.net.Dial("bad")());
        lines.back()->Open();
        lines.back()->Send(wire::Pack(wire::Hello{.gameVersion = "v", .userId = 66}), true);
        lines.back()->Send(wire::Pack(wire::JoinLobby{.name = "L"}), true);
        lines.back()->Send(wire::Pack(wire::CreateRoom{.options = RoomFor(4)}), true);
    }
    table.Pass(1.0);
    // Each line asks for a room of its own, all for user 66. Two connections can hold two rooms,
    // so the other 998 must have left nothing in the lobby.
    EXPECT_EQ(watcher.rooms.size(), 2u);
}
