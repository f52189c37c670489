/*
 * Plays matches back to back on one MatchWorld and gathers what goes wrong into a report. Play
 * repeats two steps: Gather picks the games and brings the phones to the lobby, then PlayMatch
 * plays in calm or stormy weather and compares what the phones show. Meanwhile two hooks in the
 * world look on: Watch runs on the awake phones after a step of the world, and Step measures the
 * processor time a phone takes. They judge by m_seen and m_isStormy, which PlayMatch sets anew
 * before it starts a match.
 */
#include "tests/harness/Evening.h"

#include <malloc.h>

#include <algorithm>
#include <map>
#include <utility>

#include "engine/base/OrderedMap.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/draw/Display.h"
#include "engine/kernel/Log.h"
#include "engine/sound/AudioSource.h"
#include "game/core/DebugSaveData.h"
#include "game/match/result/MatchingResultViewer.h"
#include "game/record/ReturnSaveData.h"
#include "services/game/master/MasterTables.h"
#include "tests/harness/MatchStorm.h"
#include "tests/harness/MatchWorld.h"
#include "tests/harness/ProcessorTime.h"

using namespace engine;
using namespace game;

namespace {

using State = MatchWorld::State;

constexpr size_t GAMES = 3;              // a match
constexpr float LONGEST_MATCH = 900.0f;  // seconds
constexpr double LIFE_SECONDS = 900.0;
constexpr int SILENCE = 60;  // steps after a game, until when its last sounds may fade

MatchingResultViewer* Results() {
    GameObject* object = Scenes::FindObject("UI Root/PanelDefault/MatchingResultViewer");
    return object ? object->GetComponent<MatchingResultViewer>() : nullptr;
}

std::string Newspaper() {
    const MatchingResultViewer* results = Results();
    if (!results) return {};
    const MatchingNews& news = results->Newspaper().News();
    return Join({news.winnerCopy, news.headline[0], news.headline[1], news.winnerText, news.runnersCaption,
                 news.runnersText, news.loserCopy[0], news.loserCopy[1], news.loserCaption, news.loserText},
                "|");
}

// One for each phone, as a singleton belongs to the phone in whose Do it is asked for. A restarted
// phone begins with false again, and Listen hooks itself in anew.
struct Ear : Singleton<Ear> {
    bool listens = false;  // to what its phone logs
};

class Evening {
public:
    Evening(const EveningOptions& options, const std::function<void(const std::string&)>& onEvent)
        : m_options(options),
          m_onEvent(onEvent),
          m_random(options.seed),
          m_match({.phones = options.phones, .seed = options.seed}),
          m_seen(static_cast<size_t>(options.phones)) {
        // Names that aren't in the table are passed over. If no game is left, m_played stays
        // empty, Rounds returns the wanted number at once and Play ends without a match.
        for (const services::MiniGameRow& game : services::MiniGameRows())
            if (options.games.empty() ? game.open : std::ranges::count(options.games, game.sceneName) > 0)
                m_played.Set(std::string(game.sceneName), 0);
        m_match.PlayByHand();
        World& world = m_match.world();
        // The world's own handler has to go on running, so it is kept in the closure and called
        // first.
        world.onStep = [this, onStep = world.onStep] {
            onStep();
            for (int phone = 0; phone < m_options.phones; ++phone)
                if (m_match.world().IsAwake(phone)) m_match.world().Do([&] { Watch(phone); }, phone);
        };
        // Takes the place of the world's own stepping, so Step must call phone.Step() itself.
        world.stepPhone = [this](Phone& phone) { Step(phone); };
        if (options.isSeen) m_display = Display::Offscreen(750, 1334);
        if (m_display) m_display->LimitPixels(1);
        if (m_display) m_display->Attach(world.phone());
    }
    ~Evening() {
        // m_display is declared after m_match and so destroyed before it: the phone has to be rid
        // of the display while both still exist.
        if (m_display) m_display->Detach();
    }

    // Growth counts from the first match after which every game has had a round. With 100 MB after
    // match 4 and 112 MB after match 10 it is 12 / 6 = 2 MB a match. If one round is wanted, the
    // evening ends with that first match and growth stays 0. The report is moved out, so this can
    // be called once.
    EveningReport Play() {
        int first = 0;
        double megabytes = 0.0;
        for (bool isIn = true; isIn && Rounds() < m_options.rounds;) {
            ++m_report.matches;
            isIn = Gather();
            const double start = m_match.world().clock().RealSeconds();
            if (isIn) PlayMatch();
            Tell(Format("match {0}: {1}, {2:0} s, {3:0.0} MB", m_report.matches, Join(m_games, " "),
                        static_cast<float>(m_match.world().clock().RealSeconds() - start),
                        static_cast<float>(Megabytes())));
            if (first == 0 && Rounds() > 0) {
                first = m_report.matches;
                megabytes = Megabytes();
            }
        }
        if (m_report.matches > first)
            m_report.growth = (Megabytes() - megabytes) / static_cast<double>(m_report.matches - first);
        return std::move(m_report);
    }

private:
    void Tell(const std::string& line) {
        if (m_onEvent) m_onEvent(line);
    }
    void Complain(const std::string& what) {
        m_report.problems.push_back("match " + ToText(m_report.matches) + ", " + Join(m_games, " ") + ": " +
                                    what);
        Tell("PROBLEM " + m_report.problems.back());
    }
    // Of the textures on the first phone's display, or else of everything else.
    double Megabytes() {
        if (m_display) return static_cast<double>(m_display->TextureBytes()) / 1e6;
        const struct mallinfo2 heap = mallinfo2();
        return static_cast<double>(heap.uordblks + heap.hblkhd) / 1e6;
    }
    // The least played game decides: counts of 2, 1 and 1 make 1 round. Starting from the wanted
    // number keeps the result from going above it.
    int Rounds() {  // that every game has had
        int fewest = m_options.rounds;
        for (const auto& [game, count] : m_played) fewest = std::min(fewest, count);
        return fewest;
    }

    // Those that were played least, in any order. Now and then one comes twice.
    void ChooseGames() {
        m_games = m_played.Keys();
        // The sort below is stable, so games with equal counts stay in shuffled order. If A and D
        // had one round, B and C none, and the shuffle gives D C A B, the sort gives C B D A and
        // the match gets C B D.
        m_random.Shuffle(m_games);
        std::ranges::stable_sort(m_games, {}, [&](const std::string& game) { return m_played[game]; });
        m_games.resize(std::min(GAMES, m_games.size()));
        // One time in four the first game takes the last place too: C B C. It then counts twice,
        // and D waits for a later match.
        if (m_random.Int(0, 4) == 0) m_games.back() = m_games.front();
        for (const std::string& game : m_games) ++m_played[game];
        m_match.options.games = m_games;
    }
    void TellGames(int phone) {
        DebugSaveData::Numbers numbers;
        for (const services::MiniGameRow& game : services::MiniGameRows())
            if (const auto count = std::ranges::count(m_games, game.sceneName); count > 0)
                numbers.Set(game.id, static_cast<int32_t>(count));
        m_match.KnowGames(phone);
        m_match.world().Do(
            [&] {
                DebugSaveData::instance().m_params.Set(DebugSaveData::SaveType::SELECT_GAME_LIST_NUM,
                                                       numbers);
            },
            phone);
    }

    // Who reads his results wants another match; whoever has lost his way starts his phone again.
    bool Gather() {
        World& world = m_match.world();
        ChooseGames();
        world.clock().Pass(LIFE_SECONDS);
        // A storm may have left bad weather, dead lines or cut rooms behind, and nobody could
        // gather in that.
        m_match.served.roomNet.SetWeather({});
        for (int phone = 0; phone < m_options.phones; ++phone) {
            m_match.served.line(phone).SetConnected(true);
            m_match.served.CutRooms(phone, false);
            if (m_match.StateOf(phone) == State::VIEW_RESULT) {
                world.Do(
                    [] {
                        Results()->m_rematchi = true;
                        Results()->ChangeState(MatchingResultViewer::State::END);
                    },
                    phone);
            } else {
                // The dialog's own way out is tried, though the restart would remove the dialog
                // anyway. In the first match the phones are fresh and need no restart.
                LeaveDialog(phone);
                if (m_report.matches > 1) StartAgain(phone);
                m_match.Open(phone);
            }
            // The phones come in one after another. One that is stuck for 30 seconds ends the
            // whole evening, as Play stops when this returns false.
            if (!m_match.PassUntil([&] { return m_match.StateOf(phone) == State::WAIT_MATCHING; }, 30.0f)) {
                Complain("phone " + ToText(phone) + " doesn't reach the lobby: " + At(phone));
                return false;
            }
            TellGames(phone);
        }
        world.Pass(0.5f);
        return true;
    }
    // One that offers the way back to the menu; others end the game or come back by themselves.
    void LeaveDialog(int phone) {
        World& world = m_match.world();
        const std::string message = m_match.Dialog(phone);
        if (message.empty() || message.find("再起動") != message.npos) return;
        world.Pass(0.5f);
        const auto buttons = {"Dialog ConnectError/quit", "Dialog RealtimeError/confirm"};
        const auto button = std::ranges::find_if(buttons, [&](auto name) { return world.Find(name, phone); });
        if (button == buttons.end()) return;
        if (!world.Tap(*button, phone) ||
            !m_match.PassUntil([&] { return world.Find("MenuOnlineViewer", phone) != nullptr; }, 30.0f))
            Complain("phone " + ToText(phone) + " doesn't reach the menu: " + At(phone) + ", before " +
                     message);
    }
    void StartAgain(int phone) {
        // The display hangs on the phone that is about to go, so it is detached before Kill and
        // attached again once there is a new phone.
        if (phone == 0 && m_display) m_display->Detach();
        m_match.Kill(phone);
        m_match.served.Restart(phone);
        m_match.LogIn(phone);
        m_match.world().Do([] { ReturnSaveData::instance().Clear(true); }, phone);
        if (phone == 0 && m_display) m_display->Attach(m_match.world().phone());
    }

    // In the lobby. Another one takes over.
    void LoseMaster() {
        m_match.Kill(m_match.Master());
        if (!m_match.PassUntil([&] { return m_match.Master() >= 0; }, 30.0f))
            Complain("the lobby has no master");
    }

    void PlayMatch() {
        for (Seen& seen : m_seen) seen = {};
        // Has to be settled before the match starts, as Listen and Watch read it. It also holds
        // through the next Gather. With storms at 0.25 about one match in four is stormy, with 0
        // none.
        m_isStormy = m_random.Float(0.0f, 1.0f) < m_options.storms;
        if (m_isStormy) {
            if (m_random.Int(0, 4) == 0) LoseMaster();
            const StormReport storm = PlayStorm(m_random, m_match);
            if (storm.stuck > 0 || storm.disagree || storm.robbed > 0)
                Complain("a bad storm\n" + storm.story);
        } else {
            m_match.RequestStart();
            // Whether the time ran out isn't asked here: the loop below names the phones that have
            // no results.
            m_match.PassUntil(
                [&] {
                    for (int phone = 0; phone < m_options.phones; ++phone)
                        if (!m_match.IsOver(phone)) return false;
                    return true;
                },
                LONGEST_MATCH);
            for (int phone = 0; phone < m_options.phones; ++phone)
                if (m_match.StateOf(phone) != State::VIEW_RESULT)
                    Complain("phone " + ToText(phone) + " has no results: " + At(phone));
        }
        // From what is seen to the phones that see it. If phones 0, 1 and 3 agree and phone 2
        // doesn't, there are two keys, and the complaint lists both with their phones. Phones
        // without results are left out.
        std::map<std::string, std::string> seen;
        for (int phone = 0; phone < m_options.phones; ++phone) {
            if (m_match.StateOf(phone) != State::VIEW_RESULT) continue;
            std::string all = m_match.Standing(phone);
            all += m_match.Ask<std::string>(phone, {}, [] { return Newspaper(); });
            // Watch takes results down just on phones that are awake, so after a storm a phone may
            // lack a game it was away for.
            if (!m_isStormy) all += m_seen[static_cast<size_t>(phone)].results;
            seen[all] += "\nphone " + ToText(phone);
        }
        if (seen.size() < 2) return;
        std::string text = "they see";
        for (const auto& [what, who] : seen) text += who + " " + what;
        Complain(text);
    }

    std::string At(int phone) {
        return std::string(EnumName(m_match.StateOf(phone))) + " " + m_match.Dialog(phone);
    }

    // A storm makes mistakes of its own, and warnings are to be expected in it.
    void Listen(int phone) {
        // Sets the flag and tells what it was, so the listener is added once in the life of a
        // phone, though Watch calls this after each step.
        if (std::exchange(Ear::instance().listens, true)) return;
        LogListeners() += Bind([this, phone](const LogMessage& message) {
            if (message.type == LogType::LOG ||
                (m_isStormy && (message.type == LogType::WARNING || message.text == STORM_MISTAKE)))
                return;
            Complain("phone " + ToText(phone) + " logs " + message.text + "\n" + message.stack);
        });
    }

    void Watch(int phone) {
        Listen(phone);
        Seen& seen = m_seen[static_cast<size_t>(phone)];
        const BaseGameSceneController* game = BaseSceneController::GetGameSceneController();
        const MatchWorld::Controller* scene = MatchWorld::Scene();
        // The state may last for several steps. The silence set here stays at 60 as long as the
        // game is there, so its results are taken down once.
        if (game && scene && scene->GetState() == State::END_MINI_GAME && seen.silence == 0) {
            seen.game = game->gameObject().scene()->Name();
            seen.silence = SILENCE;
            for (const auto& [userId, result] : game->GetUserGameDatas()) {
                UserGameData record = *result;  // who was slow knows it better than the others
                if (record.resusltType == ConstantsType::GameResusltType::TIME_OVER)
                    record.resusltType = ConstantsType::GameResusltType::OVER;
                seen.results += "\n    " + record.GetSendVal();
            }
        }
        // After a storm the newspaper may come at once, and it has a jingle.
        if (m_isStormy && scene &&
            (scene->GetState() == State::END_GAME || scene->GetState() == State::VIEW_RESULT))
            seen.silence = 0;
        // Counts down while no game is there: at the 60th such step it reaches 0, and in that one
        // step pace and sounds are checked.
        if (game || seen.silence == 0 || --seen.silence > 0) return;
        if (Time::Scale() != 1.0f) Complain(seen.game + " leaves another pace");
        for (GameObject* root : Scenes::Roots())
            for (AudioSource* source : root->GetComponentsBelow<AudioSource>())
                if (source->IsPlaying() && source->gameObject().Name() != "AudioSourcebgm")
                    Complain(seen.game + " leaves a sound: " + source->gameObject().Name());
    }

    void Step(Phone& phone) {
        const bool isDrawn = m_display && m_match.world().IsOn(0) && &phone == &m_match.world().phone();
        // Counts the processor time of this thread, so a busy machine doesn't make a step look
        // long. Drawing the first phone is part of its step.
        const double before = ProcessorMilliseconds(CLOCK_THREAD_CPUTIME_ID);
        phone.Step();
        if (isDrawn) m_display->Draw();
        const double took = ProcessorMilliseconds(CLOCK_THREAD_CPUTIME_ID) - before;
        if (took <= 20.0) return;
        phone.Do([&] {
            const MatchWorld::Controller* scene = MatchWorld::Scene();
            // States are compared by their order: what comes before SET_GAME isn't play yet. Steps
            // of 20 ms or less have returned above, so longestStep stays 0 if none was longer.
            if (!scene || scene->GetState() < State::SET_GAME) return;
            const BaseGameSceneController* game = BaseSceneController::GetGameSceneController();
            std::string where(EnumName(scene->GetState()));
            if (game) where += " " + game->gameObject().scene()->Name();
            Tell(Format("LONG {0:0} ms ", static_cast<float>(took)) + where);
            if (took > m_report.longestStep) m_report.longestStep = took, m_report.longestIn = where;
        });
    }

    struct Seen {
        std::string results, game;
        int silence = 0;  // steps until nothing of the last game may sound
    };

    EveningOptions m_options;
    std::function<void(const std::string&)> m_onEvent;
    Random m_random;
    EveningReport m_report;
    OrderedMap<std::string, int> m_played;
    std::vector<std::string> m_games;
    bool m_isStormy = false;
    MatchWorld m_match;
    std::vector<Seen> m_seen;
    std::unique_ptr<Display> m_display;
};

}  // namespace

EveningReport PlayEvening(const EveningOptions& options,
                          const std::function<void(const std::string&)>& onEvent) {
    return Evening(options, onEvent).Play();
}
