// What every mini-game keeps to, whoever is slow, lost or back: everybody gets to the end, with the same
// results.
#include <gtest/gtest.h>

#include <array>
#include <map>
#include <random>
#include <set>
#include <utility>

#include "engine/sound/AudioSource.h"
#include "engine/widget/UIBasicSprite.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/MiniGameTurns.h"
#include "game/minigame/framework/viewers/MiniGamePlayInfoListViewer.h"
#include "game/sound/SoundManager.h"
#include "tests/game/minigame/BrakeGame.h"
#include "tests/game/minigame/DragGame.h"
#include "tests/game/minigame/FillGame.h"
#include "tests/game/minigame/StopGame.h"
#include "tests/harness/GameStage.h"

using namespace game;
using Point = GameStage::Point;
using Grade = ConstantsType::GameResusltType;

namespace {

std::vector<std::string> AllGames() {
    std::vector<std::string> names{"BrakeGame", "FillGame", "StopGame", "DragGame"};
    for (const MiniGame* one : MiniGames()) names.emplace_back(one->scene.name);
    return names;
}

class MiniGameContract : public testing::TestWithParam<std::string> {
protected:
    static const MiniGame& Game() {
        const MiniGame* game = FindMiniGame(GetParam());
        if (game) return *game;
        return GetParam() == "FillGame"   ? FillGame::GAME
               : GetParam() == "StopGame" ? StopGame::GAME
               : GetParam() == "DragGame" ? DragGame::GAME
                                          : BrakeGame::GAME;
    }
    void ExpectSameEnd(GameStage& stage, const GameStage::Script& script, bool missesTurns = false) {
        ASSERT_TRUE(stage.PlayToEnd(script));
        std::string results;
        for (int phone = 0; phone < stage.world.PhoneCount(); ++phone) {
            if (!stage.world.IsOn(phone) || stage.IsWaiting(phone)) continue;
            if (results.empty()) results = stage.Results(phone);
            EXPECT_EQ(stage.Results(phone), results) << "phone " << phone;
            EXPECT_EQ(stage.Leftovers(phone), "") << "phone " << phone;
        }
        EXPECT_NE(results, "");
        EXPECT_EQ(testing::PrintToString(stage.errors), "{}");
        EXPECT_EQ(stage.missedTurns > 0, missesTurns) << stage.missedTurns;
    }
    // Tells whenever a phone's game comes to another point; without a game it is at none.
    static void WatchPoints(GameStage& stage, std::function<void(MiniGameTurns*, Point, Point)> seen) {
        stage.world.onStep = [&stage, seen = std::move(seen), serve = stage.world.onStep,
                              points = std::array<Point, 2>()]() mutable {
            serve();
            for (int phone = 0; phone < 2; ++phone)
                if (stage.world.IsOn(phone))
                    stage.world.Do(
                        [&] {
                            auto* game = BaseSceneController::GetSceneController<MiniGameTurns>();
                            const Point now = game ? game->m_reconnectingPoint : Point::NONE;
                            const Point before = std::exchange(points[static_cast<size_t>(phone)], now);
                            if (now != before) seen(game, before, now);
                        },
                        phone);
        };
    }
};

std::string Loops() {
    std::string names;
    for (const GameObject* child : SoundManager::instance().gameObject().Children())
        if (const auto* source = child->GetComponent<AudioSource>();
            source && source->IsPlaying() && source->loop())
            names += child->Name() + " ";
    return names;
}

}  // namespace

INSTANTIATE_TEST_SUITE_P(All, MiniGameContract, testing::ValuesIn(AllGames()),
                         [](const auto& info) { return info.param; });

// Who plays well is measured, and as well on every phone.
TEST_P(MiniGameContract, Alone) {
    for (const auto& [width, height] : {std::pair{750, 1334}, {375, 667}, {1125, 2436}, {1536, 2048}}) {
        SCOPED_TRACE(std::to_string(width) + " pixels wide");
        GameStage stage(Game(), 1, {.screen = {.width = width, .height = height}});
        ExpectSameEnd(stage, {.tapEvery = 1.7f});
        if (!Game().finger) return;
        const UserGameData record = stage.Records(0).at(0);
        EXPECT_TRUE(record.resusltType == Grade::CRAZY || record.resusltType == Grade::NICE) << record.record;
        EXPECT_GT(record.score, 0);
    }
}

TEST_P(MiniGameContract, FourPhonesAndAComputer) {
    GameStage stage(Game(), 4, {.computers = 1});
    ExpectSameEnd(stage, {.tapEvery = 1.7f});
}

// What the master draws for them lies on both sides of NICE. Without it a play reads as the lower end of its
// numbers, mostly the perfect one.
TEST_P(MiniGameContract, ComputersAreNeverCrazy) {
    for (uint64_t seed : {1, 2}) {
        SCOPED_TRACE("seed " + std::to_string(seed));
        GameStage stage(Game(), 1, {.computers = 4, .seed = seed});
        ASSERT_TRUE(stage.PlayToEnd());
        const std::vector<UserGameData> records = stage.Records(0);
        ASSERT_EQ(records.size(), 5u);
        for (size_t i = 1; i < records.size(); ++i) EXPECT_NE(records[i].resusltType, Grade::CRAZY) << i;
    }
}

// An ending leaves nothing behind. Eyes may blink, but a picture that stays from the cut-in on in the second
// turn was also there in the first.
TEST_P(MiniGameContract, EveryTurnBeginsWithTheSamePictures) {
    constexpr int LOOKS = 20;  // steps
    struct Opening {
        int steps = 0;
        std::map<std::string, int> shown;  // in so many of them, by name without its number
    };
    for (Grade ending : {Grade::CRAZY, Grade::NICE, Grade::CHICKEN, Grade::OVER}) {
        SCOPED_TRACE(std::string(EnumName(ending)));
        GameStage stage(Game(), 1, {.computers = 1, .forced = ending});
        std::array<Opening, 2> openings;
        stage.world.onStep = [&, serve = stage.world.onStep] {
            serve();
            stage.world.Do([&] {
                auto* game = BaseSceneController::GetSceneController<MiniGameTurns>();
                if (!game || game->m_reconnectingPoint != Point::VIEW_CUTIN) return;
                const bool isOwn = game->activePlayerInfo()->m_userId == MiniGameTurns::myUserId();
                Opening& opening = openings[isOwn ? 0 : 1];
                if (opening.steps >= LOOKS) return;
                ++opening.steps;
                std::set<std::string> names;
                for (const GameObject* root : Scenes::Roots())
                    for (const SpriteWidget* sprite : root->GetComponentsBelow<SpriteWidget>()) {
                        const std::string& name = sprite->gameObject().Name();
                        if (sprite->FinalAlpha() > 0.0f && !name.starts_with("info_"))
                            names.insert(name.substr(0, name.find_last_not_of("0123456789") + 1));
                    }
                for (const std::string& name : names) ++opening.shown[name];
            });
        };
        ASSERT_TRUE(stage.PlayToEnd({.tapEvery = 1.7f}));
        ASSERT_GT(openings[1].steps, 0);
        for (const auto& [name, steps] : openings[1].shown)
            if (steps == openings[1].steps) EXPECT_TRUE(openings[0].shown.contains(name)) << name;
    }
}

TEST_P(MiniGameContract, NobodyTouchesAnything) {
    for (uint64_t seed : {1, 2, 3}) {
        SCOPED_TRACE("seed " + std::to_string(seed));
        GameStage stage(Game(), 3, {.seed = seed});
        ExpectSameEnd(stage, {});
    }
}

TEST_P(MiniGameContract, ReplaysToTheSameFrames) {
    auto play = [&](std::shared_ptr<Journal> journal) {
        GameStage stage(Game(), 1, {.computers = 1, .journal = std::move(journal)});
        EXPECT_TRUE(stage.PlayToEnd({.tapEvery = 1.7f}));
        return stage.hashes;
    };
    auto journal = std::make_shared<Journal>();
    std::vector<uint64_t> seen = play(journal);
    EXPECT_GT(seen.size(), 50u);
    EXPECT_EQ(play(std::make_shared<Journal>(*Journal::Parse(journal->Save()))), seen);
}

TEST_P(MiniGameContract, WhoeverIsLost) {
    struct Row {
        const char* who;
        int phone;
        GameStage::Moment at;
    } table[] = {
        {"the active player, before his play", 1, {1, Point::VIEW_CUTIN}},
        {"the active player, before his turn", 1, {1, Point::END_PLAY}},
        {"the master, while another plays", 0, {1, Point::VIEW_CUTIN}},
        {"the master, before the start", 0, {0, Point::END_PLAY}},
        {"an onlooker, after his turn", 0, {2, Point::VIEW_RESULT}},
    };
    for (const Row& row : table) {
        SCOPED_TRACE(row.who);
        GameStage stage(Game(), 3);
        ExpectSameEnd(stage, {.tapEvery = 1.7f, .lost = row.phone, .lostAt = row.at});
        EXPECT_FALSE(stage.world.IsOn(row.phone));
    }
}

// In his own turn and in another's.
TEST_P(MiniGameContract, WhoeverComesBack) {
    for (Point point : EnumValues<Point>())
        for (int turn : {1, 2}) {
            if (point == Point::NONE) continue;
            SCOPED_TRACE(std::string(EnumName(point)) + " in turn " + std::to_string(turn));
            GameStage stage(Game(), 3);
            ExpectSameEnd(
                stage,
                {.tapEvery = 1.7f, .lost = 1, .lostAt = {0, Point::VIEW_CUTIN}, .returnsAt = {turn, point}});
            // Not every game has all points, but these are the templates' own.
            if (point == Point::END_PLAY || point == Point::VIEW_CUTIN || point == Point::VIEW_RESULT)
                EXPECT_FALSE(stage.IsWaiting(1));
        }
}

// In games that tell when somebody left, nobody is saved by leaving his turn.
TEST(MiniGamesThatTellWhenSomebodyLeft, WhoLeavesHisTurnHasLostIt) {
    for (const char* game : {"ChickenRace", "Densyado", "FirstPenguin", "Giri2Chop", "SkyDiving",
                             "TenbinDraw", "ZazavuzOredu"}) {
        SCOPED_TRACE(game);
        GameStage stage(*FindMiniGame(game), 2);
        ASSERT_TRUE(stage.PlayToEnd({.tapEvery = 1.7f, .lost = 1, .lostAt = {1, Point::VIEW_CUTIN}}));
        EXPECT_EQ(stage.Records(0).at(1).score, 0);
    }
}

// Somebody who never came gets the play that was drawn for him, also on a phone that has missed his absence.
TEST_P(MiniGameContract, WhoeverComesBackSeesTheSameOfWhoNeverCame) {
    GameStage stage(Game(), 2, {.computers = 1});
    ExpectSameEnd(
        stage,
        {.tapEvery = 1.7f, .lost = 1, .lostAt = {0, Point::VIEW_CUTIN}, .returnsAt = {1, Point::END_PLAY}});
    EXPECT_FALSE(stage.IsWaiting(1));
}

TEST_P(MiniGameContract, MessagesAreLate) {
    for (uint64_t seed : {1, 2, 3}) {
        GameStage stage(Game(), 4, {.seed = seed, .weather = {.jitter = 2.0}});
        ExpectSameEnd(stage, {.tapEvery = 1.7f});
    }
}

// When a play is decided, the list of players goes, so that its ending can be seen. Who comes back into such
// a play has it just for a moment.
TEST(MiniGameEndings, NoListCoversThemForWhoComesBack) {
    constexpr size_t SECOND = 60;  // steps
    GameStage stage(*FindMiniGame("SpaceShip"), 3);
    std::array<std::vector<bool>, 2> hasList;  // step by step, until the verdict of the third turn
    std::array<bool, 2> isOver{};
    stage.world.onStep = [&, serve = stage.world.onStep] {
        serve();
        for (int phone = 0; phone < 2; ++phone)
            stage.world.Do(
                [&] {
                    auto* game = BaseSceneController::GetSceneController<MiniGameTurns>();
                    const auto at = static_cast<size_t>(phone);
                    if (!game || isOver[at]) return;
                    isOver[at] = game->m_reconnectingPoint == Point::VIEW_RESULT &&
                                 game->activePlayerInfo()->m_userId == game->userIds()[2];
                    const GameObject* rows = stage.world.Find("Root PlayerInfo", phone);
                    hasList[at].push_back(rows && rows->transform().LocalPosition().x > -500.0f);
                },
                phone);
    };
    ASSERT_TRUE(stage.PlayToEnd({.tapEvery = 1.7f,
                                 .lost = 1,
                                 .lostAt = {0, Point::VIEW_CUTIN},
                                 .returnsAt = {2, Point::PLAY_PRODUCTION}}));
    for (const std::vector<bool>& steps : hasList) {
        ASSERT_GT(steps.size(), SECOND);
        EXPECT_FALSE(steps[steps.size() - SECOND]);
        EXPECT_GT(std::ranges::count(steps, true), 0);
    }
}

// The first phone shows the others' turns at a part of their speed, or everything. It leaves them when they
// do, wherever it is, has the same results, also of who is away and whose play nobody sends, and takes no
// sound that loops into the next turn.
TEST_P(MiniGameContract, ASlowPhoneFollowsTheOthers) {
    struct Row {
        const char* how;
        int part;
        GameStage::Options options;
        GameStage::Script script;
        bool isAlwaysSlow = false;
    } table[] = {
        {"others' turns at a third", 3, {}, {}},
        {"and the computer's", 3, {.computers = 1}, {}},
        {"and those of somebody who has left", 3, {}, {.lost = 1, .lostAt = {0, Point::VIEW_CUTIN}}},
        {"everything at half the speed", 2, {}, {}, true},
    };
    for (Row& row : table) {
        SCOPED_TRACE(row.how);
        GameStage stage(Game(), 3, row.options);
        int steps = 0;
        stage.world.stepPhone = [&](Phone& phone) {
            bool isSlow = false;
            if (&phone == &stage.world.phone(0))
                phone.Do([&] {
                    auto* game = dynamic_cast<MiniGameTurns*>(BaseSceneController::GetGameSceneController());
                    isSlow = game && (row.isAlwaysSlow ||
                                      game->activePlayerInfo()->m_userId != MiniGameTurns::myUserId());
                });
            if (!isSlow || ++steps % row.part == 0) phone.Step();
        };
        std::array<std::map<int32_t, std::string>, 2> loops;  // by player, at the end of his cut-in
        WatchPoints(stage, [&](MiniGameTurns* game, Point, Point now) {
            if (now != Point::VIEW_CUTIN) return;
            const bool isFirst = &Phone::Current() == &stage.world.phone(0);
            loops[isFirst ? 0 : 1][game->activePlayerInfo()->m_userId] = Loops();
        });
        row.script.tapEvery = 1.7f;
        ExpectSameEnd(stage, row.script, true);
        for (const auto& [player, names] : loops[0])
            if (loops[1].contains(player)) EXPECT_EQ(names, loops[1][player]) << "in the turn of " << player;
    }
}

// Fingers that rest, twitch, leave the window and come in pairs, from the first moment on.
TEST_P(MiniGameContract, RoughFingers) {
    struct Hand {
        std::minstd_rand chance;
        std::optional<Vec2> first, second;
        PlayingFinger other{1};
        int steps = 0;
    };
    std::array<Hand, 3> hands;
    for (uint32_t seed = 1; Hand & hand : hands) hand.chance.seed(seed++);
    const auto touch = [&hands](int phone) {
        Hand& hand = hands[static_cast<size_t>(phone)];
        const auto draw = [&hand](int below) { return static_cast<int>(hand.chance() >> 8) % below; };
        const auto place = [&draw]() -> std::optional<Vec2> {
            if (draw(3) == 0) return {};
            return Vec2{static_cast<float>(draw(1000) - 125), static_cast<float>(draw(1600) - 133)};
        };
        if (--hand.steps <= 0) {
            hand.steps = 1 + draw(draw(4) == 0 ? 200 : 12);
            hand.first = place();
            hand.second = draw(3) == 0 ? place() : std::nullopt;
        }
        hand.other.Move(hand.second);
        return hand.first;
    };
    GameStage stage(Game(), 3);
    ExpectSameEnd(stage, {.finger = touch});
}

// Who holds the phone in one hand rests its thumb on the edge of the glass and plays with the other hand.
TEST_P(MiniGameContract, AThumbMayRestOnTheGlass) {
    const auto play = [](std::optional<Vec2> thumb) {
        GameStage stage(Game(), 1);
        if (thumb) stage.world.phone(0).Finger(5, TouchPhase::BEGAN, *thumb);
        EXPECT_TRUE(stage.PlayToEnd({.tapEvery = 1.7f}));
        return stage.Results(0);
    };
    const std::string alone = play({});
    EXPECT_EQ(play(Vec2{20, 300}), alone);
    EXPECT_EQ(play(Vec2{735, 420}), alone);
}

// Dark and silent, a wait looks like a game that has stopped.
TEST_P(MiniGameContract, MusicFillsTheWaitForTheNextTurn) {
    if (!FindMiniGame(GetParam())) return;  // the tests' own have none
    GameStage stage(Game(), 2);
    int waits = 0, withMusic = 0;
    WatchPoints(stage, [&](MiniGameTurns*, Point before, Point now) {
        if (before != Point::VIEW_RESULT || now != Point::END_PLAY) return;
        ++waits;
        withMusic += SoundManager::instance().isBgmPlaying();
    });
    ASSERT_TRUE(stage.PlayToEnd({.tapEvery = 1.7f}));
    EXPECT_EQ(waits, 2);
    EXPECT_EQ(withMusic, 2);
}

// His list of players takes the onlookers' figures, also in games that show him no list.
TEST_P(MiniGameContract, WhoeverPlaysCanBeTeased) {
    GameStage stage(Game(), 2);
    int turns = 0, withList = 0;
    WatchPoints(stage, [&](MiniGameTurns* game, Point, Point now) {
        if (now != Point::VIEW_RESULT) return;
        if (game->activePlayerInfo()->m_userId != MiniGameTurns::myUserId()) return;
        ++turns;
        for (const GameObject* root : Scenes::Roots())
            withList += !root->GetComponentsBelow<MiniGamePlayInfoListViewer>().empty();
    });
    ASSERT_TRUE(stage.PlayToEnd({.tapEvery = 1.7f}));
    EXPECT_EQ(turns, 2);
    EXPECT_EQ(withList, 2);
}
