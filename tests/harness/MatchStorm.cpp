/*
 * Plans a handful of troubles from a random source and plays them against one running match. Each
 * step of the loop first strikes and heals phones, then lets their players tap and restart, passes
 * a little world time, and last looks at what state the phones are in. The next step's troubles
 * are timed by those recorded states, so the order matters. When nobody is in trouble and the
 * phones are done, or time is up, the end is judged from the same records: who was hit, who
 * played, who went elsewhere.
 */
#include "tests/harness/MatchStorm.h"

#include <algorithm>
#include <map>
#include <optional>
#include <set>

#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/kernel/Log.h"
#include "engine/net/Realtime.h"
#include "tests/harness/MatchWorld.h"

using namespace engine;

namespace {

using State = MatchWorld::State;

constexpr float STEP = 0.1f;
constexpr double LONGEST_MATCH = 900.0;
constexpr int STARTS_MAX = 4;  // after that the player gives up

// The values index TROUBLES, so both must keep the same order. COUNT is no trouble but the bound
// for drawing one.
enum class Trouble { KILL, SLEEP, CUT, OFFLINE, ERROR, COUNT };
constexpr std::string_view TROUBLES[] = {"dies", "sleeps", "loses the rooms", "loses its network",
                                         "makes a mistake"};

// Rare moments are the dangerous ones: half of the troubles wait for one of these.
constexpr State MOMENTS[] = {State::SET_GAME, State::START_GAME, State::END_MINI_GAME,
                             State::END_GAME, State::RECONNECT,  State::WAIT_RE_MINIGAME};

// Without a moment, `at` counts from the beginning of the storm.
struct Event {
    double at;
    std::optional<State> moment;  // of the phone that it hits, `at` seconds after this begins
    Trouble trouble;
    // Looked up when the event strikes, not when it is planned; `phone` is ignored then.
    bool hitsMaster;
    int phone;
    double lasts;  // a dead phone may stay dead
    // Matters for KILL alone; the other troubles pass after `lasts` in any case.
    bool ends;
};

// Good for one Play(), since the records are never reset. It keeps references to the random source
// and the match, which must both outlive it.
class Storm {
public:
    Storm(Random& random, MatchWorld& match,
          const std::function<void(MatchWorld&, const std::string&)>& onEvent)
        : m_random(random),
          m_match(match),
          m_onEvent(onEvent),
          m_starts(static_cast<size_t>(m_match.options.phones)) {}

    StormReport Play() {
        // The upper bound of Int() is left out, as the array indices below need it, so this is one
        // storm in three.
        if (m_random.Int(0, 3) == 0) {
            float worst = m_random.Float(0.1f, 2.0f);
            m_match.served.roomNet.SetWeather({.delay = 0.02, .jitter = worst, .loss = 0.05});
            Tell("everything comes up to " + ToText(worst) + " s late");
        }
        Plan();
        m_since = Now();
        m_match.RequestStart();  // without waiting for its end: the storm has begun
        while (Now() - m_since < LONGEST_MATCH && !IsOver()) {
            Happen();
            ActAsPlayers();
            m_match.world().Pass(STEP);
            Watch();
        }
        Judge();
        return m_report;
    }

private:
    double Now() { return m_match.world().clock().RealSeconds(); }

    // The time is the world's clock, not the time since the storm began. At 12.3 seconds a line
    // starts with "   12.3 ".
    void Tell(const std::string& what) {
        char time[32];
        std::snprintf(time, sizeof time, "%7.1f ", Now());
        std::string line = time + what;
        m_report.story += line + "\n";
        if (m_onEvent) m_onEvent(m_match, line);
    }

    // One to five events. Members in braces are evaluated in order, so the draws come in the same
    // order for the same seed.
    void Plan() {
        const int count = m_random.Int(1, 6);
        for (int i = 0; i < count; ++i)
            m_events.push_back(
                {.at = static_cast<double>(m_random.Float(0.0f, 120.0f)),
                 .moment = {},
                 .trouble = static_cast<Trouble>(m_random.Int(0, static_cast<int>(Trouble::COUNT))),
                 .hitsMaster = m_random.Bool(),
                 .phone = m_random.Int(0, m_match.options.phones),
                 .lasts = static_cast<double>(m_random.Float(0.5f, 25.0f)),
                 .ends = m_random.Int(0, 4) != 0});
        // About half of them get a moment, and `at` is drawn anew as a short delay after it: 87
        // seconds into the storm may become 1.2 seconds into START_GAME.
        for (Event& event : m_events)
            if (m_random.Bool()) {
                event.moment = MOMENTS[m_random.Int(0, static_cast<int>(std::size(MOMENTS)))];
                event.at = static_cast<double>(m_random.Float(0.0f, 2.0f));
            }
    }

    // Goes by what Watch() saw last. If the phone leaves the state before the delay is over, the
    // event stays and waits for the state to begin again: with 1.5 seconds after SET_GAME, a
    // SET_GAME of one second doesn't trigger it.
    bool IsDue(const Event& event, int phone) {
        if (!event.moment) return Now() - m_since >= event.at;
        return m_states[phone] == *event.moment && Now() - m_stateSince[phone] >= event.at;
    }

    void Happen() {
        for (size_t i = 0; i < m_events.size(); ++i) {
            // A copy, because the event is erased from the list before it is used.
            Event event = m_events[i];
            int phone = event.hitsMaster ? m_match.Master() : event.phone;
            // An event that can't strike now is kept for later: there is no master (-1), the phone
            // is off or still has another trouble, or the time hasn't come. IsOver() doesn't wait
            // for such events.
            if (phone < 0 || !m_match.world().IsOn(phone) || m_troubled.contains(phone) ||
                !IsDue(event, phone))
                continue;
            // Stepping back makes the loop look at the event that moved into this place. At 0 the
            // index wraps around, and the ++i brings it back to 0.
            m_events.erase(m_events.begin() + static_cast<std::ptrdiff_t>(i--));
            m_hit.insert(phone);
            // Told before the trouble begins, because a phone that is off can no longer be asked
            // for its state or whether it is master.
            Tell("phone " + ToText(phone) + (phone == m_match.Master() ? " (master) " : " ") +
                 std::string(TROUBLES[static_cast<int>(event.trouble)]) + " in " +
                 std::string(EnumName(m_match.StateOf(phone))));
            Set(phone, event.trouble, true);
            // Who stays dead isn't entered as troubled, or IsOver() would wait for him until the
            // time is up.
            if (event.trouble == Trouble::KILL && !event.ends) continue;
            m_troubled[phone] = {event.trouble, Now() + event.lasts};
        }
        for (auto it = m_troubled.begin(); it != m_troubled.end();) {
            auto [phone, trouble] = *it;
            if (Now() < trouble.second) {
                ++it;
                continue;
            }
            // Phone and trouble were copied above, so they outlast the entry.
            it = m_troubled.erase(it);
            Set(phone, trouble.first, false);
            Tell("phone " + ToText(phone) + " is well again");
        }
    }

    void Set(int phone, Trouble trouble, bool begins) {
        switch (trouble) {
            case Trouble::KILL: begins ? m_match.Kill(phone) : Restart(phone); break;
            case Trouble::SLEEP: begins ? m_match.world().Sleep(phone) : m_match.world().Wake(phone); break;
            // Without a network both the server and the rooms are gone, so this goes on into CUT,
            // when it begins and when it ends.
            case Trouble::OFFLINE: m_match.served.line(phone).SetConnected(!begins); [[fallthrough]];
            case Trouble::CUT: m_match.served.CutRooms(phone, begins); break;
            case Trouble::ERROR:
                if (begins) m_match.world().Do([] { LogError(std::string(STORM_MISTAKE)); }, phone);
                break;
            case Trouble::COUNT: break;
        }
    }

    void Restart(int phone) {
        ++m_starts[static_cast<size_t>(phone)];
        m_match.Restart(phone);
        // Taken after the login, so the seconds in `returns` don't include it.
        m_restarted[phone] = Now();
    }

    // They tap now and then, and who is asked to start the game again does so.
    void ActAsPlayers() {
        // One draw a step for all phones: with four of them, 0 to 3 out of 40 values hit one, so
        // each is tapped about every 40 steps, or four seconds.
        int taps = m_random.Int(0, 40);
        if (taps < m_match.options.phones && m_match.world().IsOn(taps) && !m_troubled.contains(taps))
            m_match.world().Tap({375, 500}, taps);
        for (int phone = 0; phone < m_match.options.phones; ++phone) {
            if (!m_match.world().IsOn(phone) || m_troubled.contains(phone)) continue;
            std::string dialog = m_match.Dialog(phone);
            // A dialog is told once, when it appears or changes, and with its first line only.
            if (dialog != m_dialogs[phone] && !dialog.empty())
                Tell("phone " + ToText(phone) + " says: " + dialog.substr(0, dialog.find('\n')));
            m_dialogs[phone] = dialog;
            if (dialog.find("再起動") == std::string::npos ||
                m_starts[static_cast<size_t>(phone)] >= STARTS_MAX)
                continue;
            Tell("phone " + ToText(phone) + " is started again by its player");
            m_match.Kill(phone);
            // Entered like a planned death, so Happen() starts the phone again two seconds later.
            // It isn't put into m_hit: a phone that had to be restarted without a planned trouble
            // still counts as one that was well.
            m_troubled[phone] = {Trouble::KILL, Now() + 2.0};
        }
    }

    void Watch() {
        for (int phone = 0; phone < m_match.options.phones; ++phone) {
            if (!m_match.world().IsOn(phone)) continue;
            State state = m_match.StateOf(phone);
            if (state == State::SET_GAME) m_playing.insert(phone);
            // Its old match is over, and it looks for another one.
            if (m_starts[static_cast<size_t>(phone)] > 0 &&
                (state == State::IN_LOBBY || state == State::IN_ROOM || state == State::WAIT_MATCHING))
                m_elsewhere.insert(phone);
            if (std::exchange(m_states[phone], state) != state) {
                Tell("phone " + ToText(phone) + ": " + std::string(EnumName(state)));
                m_stateSince[phone] = Now();
            }
            auto restarted = m_restarted.find(phone);
            // The wait after a restart ends in play or in front of a dialog, but only play counts
            // as a return.
            if (restarted == m_restarted.end()) continue;
            if (state == State::SET_GAME || state == State::START_GAME)
                m_report.returns.push_back(Now() - restarted->second);
            if (state == State::SET_GAME || state == State::START_GAME || !m_match.Dialog(phone).empty())
                m_restarted.erase(restarted);
        }
    }

    bool IsOver() {
        // While a trouble lasts the storm goes on, even if the phones look finished, so that each
        // gets the chance to recover.
        if (!m_troubled.empty()) return false;
        for (int phone = 0; phone < m_match.options.phones; ++phone)
            if (!m_match.IsOver(phone) && !m_elsewhere.contains(phone)) return false;
        return true;
    }

    // In an open lobby, for others to come: his match never began.
    bool WaitsAlone(int phone) {
        const State state = m_match.StateOf(phone);
        bool isAlone = false;
        m_match.world().Do([&] { isAlone = Realtime::instance().Players().size() < 2; }, phone);
        return isAlone && (state == State::IN_ROOM || state == State::WAIT_MATCHING);
    }

    void Judge() {
        std::string standing;
        for (int phone = 0; phone < m_match.options.phones; ++phone) {
            // Phones that are dead at the end or have moved on to another match are not judged at
            // all.
            if (!m_match.world().IsOn(phone) || m_elsewhere.contains(phone)) continue;
            if (!m_match.IsOver(phone) && !WaitsAlone(phone)) {
                Tell("phone " + ToText(phone) + " is stuck in " +
                     std::string(EnumName(m_match.StateOf(phone))));
                ++m_report.stuck;
            }
            if (m_match.StateOf(phone) != State::VIEW_RESULT) {
                // Robbed is only who had come as far as SET_GAME and was never struck. Such a
                // phone may count as stuck as well.
                if (!m_hit.contains(phone) && m_playing.contains(phone)) {
                    ++m_report.robbed;
                    Tell("phone " + ToText(phone) + " was well all the time and has no results");
                }
                continue;
            }
            ++m_report.finished;
            std::string own = m_match.Standing(phone);
            Tell("phone " + ToText(phone) + " sees " + own);
            // Comparing with the phone before is enough: if the second agrees with the first and
            // the third with the second, all three agree.
            if (!standing.empty() && own != standing) m_report.disagree = true;
            standing = own;
        }
    }

    Random& m_random;
    MatchWorld& m_match;
    std::function<void(MatchWorld&, const std::string&)> m_onEvent;
    StormReport m_report;
    std::vector<Event> m_events;
    std::vector<int> m_starts;
    std::map<int, std::pair<Trouble, double>> m_troubled;  // until when
    std::map<int, double> m_restarted;
    std::map<int, State> m_states;
    std::map<int, double> m_stateSince;
    std::set<int> m_hit, m_playing, m_elsewhere;
    std::map<int, std::string> m_dialogs;
    double m_since = 0.0;
};

}  // namespace

StormReport PlayStorm(uint64_t seed, const std::vector<std::string>& games,
                      const std::function<void(MatchWorld&, const std::string&)>& onEvent) {
    // The same source first makes the match, with two to four phones, and then the storm, so the
    // seed settles both.
    Random random(seed);
    MatchWorld match(
        {.phones = random.Int(2, 5), .seed = seed, .turnSeconds = random.Float(1.0f, 8.0f), .games = games});
    if (match.EnterLobby()) return PlayStorm(random, match, onEvent);
    // A match that never came about counts every phone as stuck, so that it can't pass for a good
    // run.
    return {.stuck = match.options.phones, .story = "the lobby didn't fill\n"};
}

StormReport PlayStorm(Random& random, MatchWorld& match,
                      const std::function<void(MatchWorld&, const std::string&)>& onEvent) {
    return Storm(random, match, onEvent).Play();
}
