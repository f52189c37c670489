/*
 * Tries written finger paths on a mini-game and prints the grade each gets on each screen.
 * PrintResults sorts the paths by their first touch and plays one game per screen forward, sixty
 * steps to the second. Where a path begins, an Answer forks the process: the child goes on from
 * that very step with Touch and sends its result through a pipe, while the parent's game stays as
 * it was for the next path. A game cannot go back, so the sorting must come first.
 */
#include "tools/gallery/Fingers.h"

#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <stdexcept>
#include <utility>

#include "engine/base/Text.h"
#include "engine/widget/UIRoot.h"
#include "game/minigame/framework/BaseGameSceneController.h"
#include "game/minigame/framework/CommonMinigTempleteY.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/MiniGameBaseTemplete.h"
#include "game/minigame/framework/viewers/PerformancePlayingInfoViewer.h"

namespace gallery {
namespace {

constexpr int STEPS = 60;               // a second
constexpr int LONGEST = 180 * STEPS;    // from the first finger to the grade
constexpr size_t PROCESSES = 4;         // at once
constexpr unsigned REAL_SECONDS = 120;  // after which one is given up
constexpr size_t RESULT_COLUMNS = 24;

// Drops the fraction: second 0.99 is step 59. Touch and PrintResults both come here, so a finger's
// first step and the step of the fork agree.
int StepAt(float second) { return static_cast<int>(second * static_cast<float>(STEPS)); }

Vec2 At(const Finger& finger, int step) {
    const int down = StepAt(finger.from), up = StepAt(finger.to);
    const int legs = static_cast<int>(finger.way.size()) - 1;
    // There is nothing to glide along here, and with up equal to down the division below would be
    // by zero.
    if (legs == 0 || up == down) return finger.way.back();
    const float place = static_cast<float>((step - down) * legs) / static_cast<float>(up - down);
    // With three points from step 0 to 120, step 90 gives place 1.5: leg 1, half done. At the last
    // step place equals legs, and the clamp keeps the last leg, done in full, instead of reading
    // past the end of way.
    const int leg = std::clamp(static_cast<int>(place), 0, legs - 1);
    const Vec2 from = finger.way[static_cast<size_t>(leg)], to = finger.way[static_cast<size_t>(leg) + 1];
    return from + (to - from) * (place - static_cast<float>(leg));
}

// The same fingers on another screen: they stay where they are on the picture.
Fingers Fitted(Fingers fingers, const Screen& from, const Screen& to) {
    const auto size = [](const Screen& screen) {
        return Vec2{static_cast<float>(screen.width), static_cast<float>(screen.height)};
    };
    const auto unit = [&size](const Screen& screen) {
        return std::min(size(screen).x / UIRoot::DESIGN_WIDTH, size(screen).y / UIRoot::DESIGN_HEIGHT);
    };
    // The picture is centred and scaled by the tighter of width and height, so a point keeps its
    // direction from the middle: 100 pixels right of it become 200 when the unit doubles.
    for (Finger& finger : fingers)
        for (Vec2& at : finger.way) at = size(to) * 0.5f + (at - size(from) * 0.5f) * (unit(to) / unit(from));
    return fingers;
}

// "NICE 350 (16.0cm)" once the player has his grade.
std::string Result(Phone& phone) {
    std::string text;
    phone.Do([&text] {
        const Ref<game::BaseGameSceneController> game = game::BaseSceneController::GetGameSceneController();
        if (!game) return;
        for (const auto& [id, data] : game->GetUserGameDatas()) {
            if (data->npcFlg || data->resusltType == game::ConstantsType::GameResusltType::NONE) continue;
            text = std::string(EnumName(data->resusltType)) + " " + ToText(data->score);
            if (!data->record.empty()) text += " (" + data->record + ")";
        }
    });
    return text;
}

// The first player's run is one that counts, and its announcement, if there is one, is over.
bool HasBegun(Phone& phone) {
    using Point = game::MiniGameTurns::ReConnectingPoint;
    bool hasBegun = false;
    phone.Do([&hasBegun] {
        auto* game = dynamic_cast<game::MiniGameTurns*>(game::BaseSceneController::GetGameSceneController());
        if (!game || game->IsPractice()) return;
        const auto* distance = dynamic_cast<game::MiniGameBaseTemplete*>(game);
        // Each of the two templates has a state of its own that must be reached; a game built on
        // neither is judged by the checks below alone.
        if (distance && distance->m_state() != game::MiniGameBaseTemplete::State::PLAY) return;
        const auto* progress = dynamic_cast<game::CommonMinigTempleteY*>(game);
        if (progress && progress->m_state() != game::CommonMinigTempleteY::State::START_GAME) return;
        const Point point = game->m_reconnectingPoint;
        hasBegun = (point == Point::VIEW_CUTIN || point == Point::VIEW_PRODUCTION) &&
                   game->gameObject().GetComponentsBelow<game::PerformancePlayingInfoViewer>().empty();
    });
    return hasBegun;
}

class TriedGame {
public:
    TriedGame(const Trial& trial, const Screen& screen) : m_player(trial.player) {
        PhoneOptions options = trial.options;
        options.clock = m_clock;
        options.seed = 1;
        options.screen = screen;
        options.settings["quiet"] = "yes";
        m_phone = std::make_unique<Phone>(options);
        trial.open(*m_phone);
    }

    // Stops with that step still to be played, so that Follow's first Touch comes exactly at the
    // finger's first step. Once the step is reached it does nothing: two paths with the same start
    // fork from the same moment.
    void PlayUntil(int step) {
        while (m_step < step) PlayStep();
    }

    std::string BeginningOfRun() {
        while (m_step < LONGEST && !HasBegun(*m_phone)) PlayStep();
        return m_step < LONGEST ? Format("{0:0.00}", static_cast<float>(m_step) / STEPS) : "none";
    }

    std::string Follow(const Fingers& fingers) {
        m_knowing.Move(*m_phone, [] { return std::optional<Vec2>(); });
        for (const int end = m_step + LONGEST; m_step < end;) {
            Touch(*m_phone, fingers, m_step);
            Step();
            if (std::string result = Result(*m_phone); !result.empty()) return result;
        }
        return "no grade";
    }

private:
    void PlayStep() {
        if (m_player) m_knowing.Move(*m_phone, m_player);
        Step();
    }
    void Step() {
        // The clock moves first, so the phone's step already sees the new time.
        m_clock->Pass(1.0 / STEPS);
        m_phone->Step();
        ++m_step;
    }

    std::optional<Vec2> (*m_player)();
    game::PlayingFinger m_knowing;
    const std::shared_ptr<SteppedClock> m_clock = std::make_shared<SteppedClock>();
    std::unique_ptr<Phone> m_phone;
    int m_step = 0;
};

// A text that a process of its own finds out.
class Answer {
public:
    explicit Answer(const std::function<std::string()>& find) {
        int ends[2];
        // The child inherits whatever stdio has not written yet and could print it a second time.
        std::fflush(nullptr);
        if (pipe(ends) != 0 || (m_process = fork()) < 0) throw std::runtime_error("no more processes");
        m_file = ends[0];
        if (m_process == 0) {
            // The alarm's signal ends a child that hangs; nothing is written then, and Wait finds
            // the pipe at its end.
            alarm(REAL_SECONDS);
            const std::string text = find();
            [[maybe_unused]] const auto written = write(ends[1], text.data(), text.size());
            // Leaves without unwinding or exit handlers, so the child does not return into
            // PrintResults to fork and print on its own.
            _exit(0);
        }
        // While the parent held this end, read would wait forever on a child that died, and
        // children forked later would hold it too.
        close(ends[1]);
    }

    const std::string& Wait() {
        if (m_process == 0) return m_text;
        char text[200];
        const ssize_t size = read(m_file, text, sizeof text);
        m_text = size > 0 ? std::string(text, static_cast<size_t>(size)) : "crashed or hangs";
        close(m_file);
        waitpid(std::exchange(m_process, 0), nullptr, 0);
        return m_text;
    }

private:
    // Zero once answered. No destructor closes the pipe or collects the child, so a growing vector
    // can move an Answer without harm, but each needs its Wait.
    pid_t m_process = 0;
    int m_file = -1;
    std::string m_text;
};

// A cell of a table; Japanese letters are two columns wide.
void PrintCell(const std::string& text, size_t columns) {
    size_t width = 0;
    for (const char32_t character : ToUtf32(text)) width += character < 0x2E80 ? 1 : 2;
    // Two blanks always follow, and a text that is too wide gets just those: without the min the
    // unsigned difference would wrap around. A text of 17 columns in 24 gets 9.
    std::printf("%s%*s", text.c_str(), static_cast<int>(columns - std::min(width, columns)) + 2, "");
}

}  // namespace

Fingers ReadFingers(std::string_view text) {
    Fingers fingers;
    for (const std::string& one : Split(text, "+")) {
        const std::vector<std::string> words = Split(one, ",");
        Finger finger;
        int read = 0;
        // A time and then pairs make an odd count, at least three, so way is never empty, as At
        // needs. The %n count must cover the whole first word, which turns away 30-35.8x.
        bool isGood = words.size() >= 3 && words.size() % 2 == 1 &&
                      std::sscanf(words[0].c_str(), "%f-%f%n", &finger.from, &finger.to, &read) == 2 &&
                      read == static_cast<int>(words[0].size()) && finger.from <= finger.to;
        for (size_t i = 1; isGood && i < words.size(); i += 2) {
            const std::optional<float> x = ParseFloat(words[i]), y = ParseFloat(words[i + 1]);
            isGood = x && y;
            if (isGood) finger.way.push_back({*x, *y});
        }
        if (!isGood)
            throw std::runtime_error(
                "a finger looks like 30-35.8,375,1160 or, when it moves, "
                "30-35.8,375,1160,375,900; not like " +
                one);
        fingers.push_back(std::move(finger));
    }
    return fingers;
}

void Touch(Phone& phone, const Fingers& fingers, int step) {
    for (size_t i = 0; i < fingers.size(); ++i) {
        const int down = StepAt(fingers[i].from), up = StepAt(fingers[i].to);
        if (step < down || step > up) continue;
        const Vec2 at = At(fingers[i], step);
        // Paths count from the top, the phone from the bottom: on a screen 1334 high, 1160 becomes
        // 174.
        const Vec2 onGlass{at.x, static_cast<float>(phone.GetScreen().height) - at.y};
        const int id = static_cast<int>(i);
        if (step == down) phone.Finger(id, TouchPhase::BEGAN, onGlass);
        // A finger at rest sends nothing between its first and last step. When both fall together,
        // BEGAN and ENDED go out in the same step.
        if (step > down && step < up && at != At(fingers[i], step - 1))
            phone.Finger(id, TouchPhase::MOVED, onGlass);
        if (step == up) phone.Finger(id, TouchPhase::ENDED, onGlass);
    }
}

void PrintResults(const Trial& trial) {
    struct Row {
        std::string text;
        Fingers fingers;
        float start;
    };
    std::vector<Row> rows;
    for (const std::string& text : trial.fingers) {
        const Fingers fingers = ReadFingers(text);
        rows.push_back({text, fingers, std::ranges::min(fingers, {}, &Finger::from).from});
    }
    // PlayUntil only goes forward. The rows of the table keep this order too.
    std::ranges::stable_sort(rows, {}, &Row::start);

    // Before any finger that is tried.
    Answer beginning([&trial] { return TriedGame(trial, trial.screens.front()).BeginningOfRun(); });
    std::vector<Answer> answers;  // a screen after the other
    for (const Screen& screen : trial.screens) {
        TriedGame game(trial, screen);
        for (const Row& row : rows) {
            game.PlayUntil(StepAt(row.start));
            // Before the fifth process starts, the first must have answered, and so on; the one
            // for beginning runs besides these.
            if (answers.size() >= PROCESSES) answers[answers.size() - PROCESSES].Wait();
            const Fingers fingers = Fitted(row.fingers, trial.screens.front(), screen);
            // Capturing by reference works because the child calls this inside the constructor, on
            // its own copy of game.
            answers.emplace_back([&] { return game.Follow(fingers); });
        }
    }

    std::printf("the run that counts begins at second %s\n", beginning.Wait().c_str());
    size_t widest = 0;
    for (const Row& row : rows) widest = std::max(widest, row.text.size());
    PrintCell("", widest);
    for (const Screen& screen : trial.screens)
        PrintCell(ToText(screen.width) + "x" + ToText(screen.height), RESULT_COLUMNS);
    for (size_t i = 0; i < rows.size(); ++i) {
        std::printf("\n");
        PrintCell(rows[i].text, widest);
        // Answers lie screen by screen: with three rows, row 0 of the second screen is answers[3].
        for (size_t answer = i; answer < answers.size(); answer += rows.size())
            PrintCell(answers[answer].Wait(), RESULT_COLUMNS);
    }
    std::printf("\n");
}

}  // namespace gallery
