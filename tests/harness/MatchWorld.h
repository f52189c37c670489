// Whole matches on one fast clock: phones with players of their own, a game server, a room server, and small
// mini-games that are over in seconds.
//
//     MatchWorld match(4);
//     match.EnterLobby();                          // all meet in one room
//     match.Start();                               // its master starts
//     match.Kill(2); match.Restart(2);             // and whatever else may happen
//     EXPECT_TRUE(match.PassUntil([&] { return match.IsOver(0) && match.IsOver(1); }, 300.0f));
//     EXPECT_EQ(match.Standing(0), match.Standing(1));
#pragma once
#include <string>
#include <vector>

#include "game/match/MatchingOnlineController.h"
#include "game/minigame/framework/MiniGame.h"
#include "tests/harness/ServedWorld.h"
#include "tests/harness/TempFolder.h"

class MatchWorld {
public:
    struct Options {
        int phones = 4;
        uint64_t seed = 1;
        float turnSeconds = 2.0f;
        std::map<std::string, std::string> settings = {};
        std::vector<std::string> games = {};  // scenes of real ones, to be played instead
    };
    explicit MatchWorld(Options options);
    explicit MatchWorld(int phones) : MatchWorld(Options{.phones = phones}) {}

    using Controller = game::MatchingOnlineController;
    using State = Controller::State;

    void LogIn(int phone);      // as the start of the game does
    void KnowGames(int phone);  // only those that are to be played
    static void KnowGames(
        const std::vector<std::string>& scenes);  // the current phone's; none: the tests' own
    void Open(int phone);                         // the matching scene
    bool EnterLobby();                            // one after the other
    bool RequestStart();                          // as its master would
    bool Start();                                 // and waits for the first game
    void PlayByHand();  // from now on everybody plays mini-games like one who knows them
    void Kill(int phone) { served.Kill(phone); }
    void Restart(int phone);  // it comes back into its match

    static Controller* Scene();  // the current phone's; null in other scenes
    State StateOf(int phone);
    int Master();                     // -1 when nobody is in a room
    std::string Standing(int phone);  // "1001:240 1002:180 ...": what its player sees
    static std::string Standing();    // the current phone's
    std::string Dialog(int phone);    // the text of the one that is up, or nothing
    // In the results, in the menu, or in front of a dialog that leads on.
    bool IsOver(int phone);
    bool PassUntil(const std::function<bool()>& condition, float seconds);

    World& world() { return served.world; }
    // What `question` finds on the phone; `whenOff` while that is off.
    template <class Answer>
    Answer Ask(int phone, Answer whenOff, const std::function<Answer()>& question) {
        if (world().IsOn(phone)) world().Do([&] { whenOff = question(); }, phone);
        return whenOff;
    }
    static engine::PhoneOptions PhoneOptionsFor(const Options& options, int phone, const std::string& folder);

    Options options;
    TempFolder folder;
    ServedWorld served;

private:
    std::vector<game::PlayingFinger> m_fingers;
};
