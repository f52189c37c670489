// The sliding door with fingers that really push.
#include <gtest/gtest.h>

#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/figure/Animator.h"
#include "engine/kernel/Time.h"
#include "game/minigame/games/SlideDoor/ShownPush.h"
#include "game/minigame/games/SlideDoor/SlideDoor.h"
#include "tests/harness/GameStage.h"

using namespace engine;
using namespace game;
using namespace game::slidedoor;

namespace {

// Everybody pushes by so many pixels a step.
auto Push(std::vector<float> speeds) {
    // The speeds are copied into the function because it outlives this call. There must be one for
    // each phone that plays, as the index isn't checked.
    return [speeds](int phone) { return SlideDoorController::Finger(speeds[static_cast<size_t>(phone)]); };
}

}  // namespace

// The factor of the last game raises CRAZY and leaves the other grades alone. It is applied before
// the points are cut: 74 gives 962 and then 1925, not 1924.
TEST(SlideDoor, MillimetresOfDraughtArePoints) {
    const struct {
        int32_t gap;
        GameResusltType grade;
        int32_t point, pointInLastGame;
    } table[] = {
        {10, GameResusltType::CRAZY, 1200, 2400},  {20, GameResusltType::CRAZY, 1120, 2240},
        {50, GameResusltType::CRAZY, 1020, 2040},  {74, GameResusltType::CRAZY, 962, 1925},
        {75, GameResusltType::NICE, 799, 799},     {100, GameResusltType::NICE, 739, 739},
        {200, GameResusltType::CHICKEN, 249, 249}, {300, GameResusltType::CHICKEN, 197, 197},
        {675, GameResusltType::CHICKEN, 1, 1},     {JUDGE_OVERSCORE, GameResusltType::OVER, 0, 0},
    };
    for (const auto& row : table) {
        SCOPED_TRACE(row.gap);
        GamePlayData play(1);
        // Gap and grade are set by hand, so the points are tested without the slide that normally
        // leads to them.
        play.m_endRecord = row.gap;
        play.m_gameResType = row.grade;
        EXPECT_EQ(play.Point(1.0f), row.point);
        EXPECT_EQ(play.Point(2.0f), row.pointInLastGame);
    }
}

// The start shifts the end: with speed 800, a start of -10 leaves 5 cm more than a start of 0,
// 19.7 instead of 14.7, and a start of 40 carries the door too far. A gap of -1 goes with OVER.
TEST(SlideDoor, ADoorSlidesAsFarAsItWasPushed) {
    const struct {
        int32_t speed, start;  // hundredths
        GameResusltType grade;
        float gap;  // centimetres
    } table[] = {
        {800, 0, GameResusltType::NICE, 14.7f},      {950, 0, GameResusltType::CRAZY, 2.6f},
        {985, 0, GameResusltType::OVER, -1.0f},      {800, -1000, GameResusltType::NICE, 19.7f},
        {1055, -1000, GameResusltType::OVER, -1.0f}, {800, 4000, GameResusltType::OVER, -1.0f},
    };
    for (const auto& row : table) {
        const GamePlayData play(1, row.speed, row.start, false);
        EXPECT_EQ(play.m_gameResType, row.grade) << row.speed;
        EXPECT_NEAR(play.Gap(), row.gap, 0.21f) << row.speed;
    }
}

TEST(SlideDoor, OnlyARealPushCounts) {
    // Without a single step there is no mean to speak of, and that mustn't count as a push.
    PushSpeed finger;
    EXPECT_FALSE(finger.IsFlick());
    finger.Add(0.0f);
    EXPECT_FALSE(finger.IsFlick());  // gone in the next step
    // Eight steps go in, so the 100 at the front has dropped out before the mean is taken.
    for (float way : {100.0f, 8.0f, 8.0f, 8.0f, 8.0f, 8.0f, 8.0f, 8.0f}) finger.Add(way);
    EXPECT_EQ(finger.Mean(), 8.0f);  // of the last seven
    EXPECT_TRUE(finger.IsFlick());
    // The border lies at 8: six steps of 8 and one of 7.9 make 7.99, which is already too slow.
    finger.Add(7.9f);
    EXPECT_FALSE(finger.IsFlick());
    finger.Clear();
    // The plain mean would be -100; the -75 shows that so large a step doesn't count in full.
    // However fast it is, a pull backwards is no push.
    for (float way : {0.0f, -200.0f}) finger.Add(way);
    EXPECT_EQ(finger.Mean(), -75.0f);
    EXPECT_FALSE(finger.IsFlick());
}

// A door that was dragged along has less of its way before it.
TEST(SlideDoor, WhatAPushPromisesComesTrue) {
    for (float speed = 7.5f; speed < 11.0f; speed += 0.25f) {
        for (float start : {-10.0f, 0.0f, 10.0f, 20.0f, 40.0f}) {
            PushSpeed finger;
            // More steps than the mean looks back on, so it equals the speed exactly.
            for (int step = 0; step < 8; ++step) finger.Add(speed);
            // Negative means that there was no push, and above 1 that the door will go too far.
            const float promise = finger.Promise(start);
            EXPECT_EQ(promise >= 0.0f, finger.IsFlick()) << speed;
            // The play gets its values rounded to hundredths, which may tip a promise close to 1
            // to the other side. Such cases are left out, and so are those without a push.
            if (std::abs(promise - 1.0f) < 0.03f || !finger.IsFlick()) continue;
            const GamePlayData play(1, RoundToInt(speed * 100.0f), RoundToInt(start * 100.0f), false);
            // The promise is made before the slide is worked out, so both have to draw the border
            // to OVER at the same place.
            EXPECT_EQ(promise > 1.0f, play.m_gameResType == GameResusltType::OVER) << speed << " " << start;
        }
    }
}

// Even somebody who is a tenth slower or faster than the hand.
TEST(SlideDoor, WhoDoesWhatTheHandShowsWins) {
    using namespace shownpush;
    for (float pace : {0.9f, 1.0f, 1.1f}) {
        PushSpeed finger;
        float way = 0.0f;
        // A pace of 0.9 reads the shown movement in smaller steps of time, so the hand covers less
        // way in each.
        for (float time = DOWN; time < UP; time += Time::STEP * pace) {
            // The hand gives its place, but the finger wants the way of one step; hence the
            // difference from the place before.
            finger.Add(HandAt(time) - way);
            way = HandAt(time);
        }
        ASSERT_TRUE(finger.IsFlick()) << pace;
        // The door has come along with the hand, and the push starts from there, but not from
        // below the lower limit.
        const float start = std::max(way * DRAG_GAIN, MOVE_LIMIT_L);
        const GamePlayData play(1, RoundToInt(finger.Mean() * 100.0f), RoundToInt(start * 100.0f), false);
        // Rests on the order of the grades: what stands before CHICKEN passes.
        EXPECT_LT(play.m_gameResType, GameResusltType::CHICKEN) << pace << ": " << play.Gap();
    }
}

// The last one only ever touches the door: it slides back each time, until his time is up.
TEST(SlideDoor, EverybodySeesTheSameGap) {
    GameStage stage(*FindMiniGame("SlideDoor"), 4, {.weather = {.jitter = 0.3}});
    ASSERT_TRUE(stage.PlayToEnd({.finger = Push({8.5f, 8.02f, 20.0f, 4.0f})}));
    // Taken from the last phone, whose own player runs out of time; the others are compared with
    // it below.
    const std::vector<UserGameData> records = stage.Records(3);
    ASSERT_EQ(records.size(), 4u);
    const GameResusltType grades[] = {GameResusltType::CRAZY, GameResusltType::NICE, GameResusltType::OVER,
                                      GameResusltType::TIME_OVER};
    for (size_t i = 0; i < records.size(); ++i)
        EXPECT_EQ(records[i].resusltType, grades[i]) << records[i].record;
    for (int phone = 0; phone < 3; ++phone) EXPECT_EQ(stage.Results(phone), stage.Results(3));
    EXPECT_EQ(testing::PrintToString(stage.errors), "{}");
}

// What came from his phone counts, even when it is gone before the door has stopped.
TEST(SlideDoor, WhoIsLostAfterHisPushKeepsIt) {
    GameStage stage(*FindMiniGame("SlideDoor"), 3);
    ASSERT_TRUE(stage.PlayToEnd(
        {.finger = Push({8.5f, 8.5f, 8.5f}), .lost = 1, .lostAt = {1, GameStage::Point::PLAY_PRODUCTION}}));
    // Read on a phone that stays to the end. The grade has to come from the push, and the missing
    // flag shows that no substitute played for him.
    const UserGameData lost = stage.Records(0)[1];
    EXPECT_EQ(lost.resusltType, GameResusltType::CRAZY);
    EXPECT_FALSE(lost.npcFlg);
    EXPECT_EQ(stage.Results(2), stage.Results(0));
}

// Too gentle for a push: the door comes along, and slides back when he lets go. The other one never touches
// his own.
TEST(SlideDoor, OnlookersSeeTheDoorInHisHand) {
    GameStage stage(*FindMiniGame("SlideDoor"), 2);
    float farthest = 0.0f;
    // Counts the looks at which the door stands at zero after it has been away from there.
    int backAtStart = 0;
    ASSERT_TRUE(stage.PlayToEnd({.finger = [&](int phone) -> std::optional<Vec2> {
        // Half of the 8 that a push needs, so the door is just dragged.
        if (phone == 0) return SlideDoorController::Finger(4.0f);
        auto* game = BaseSceneController::GetGameSceneController();
        if (!game) return {};
        for (const Doors* doors : game->gameObject().GetComponentsBelow<Doors>()) {
            // Asks first whether the door has moved before, or the time ahead of the first touch
            // would count as a return.
            if (farthest > 0.0f && doors->X() == 0.0f) ++backAtStart;
            farthest = std::max(farthest, doors->X());
        }
        return {};
    }}));
    EXPECT_NEAR(farthest, 28.0f * 0.231f, 0.1f);
    EXPECT_GT(backAtStart, 10);
}

// Whatever a push has woken, the next player finds him asleep.
TEST(SlideDoor, TheNextPlayerFindsTheLordAsleep) {
    GameStage stage(*FindMiniGame("SlideDoor"), 2);
    std::vector<std::string> seen;
    // A scale of zero is what is expected, so the start value must be another one; it would remain
    // if the second phone had never looked.
    float snoring = -1.0f;
    ASSERT_TRUE(stage.PlayToEnd({.finger = [&](int phone) -> std::optional<Vec2> {
        auto* game = BaseSceneController::GetGameSceneController();
        if (!game) return {};
        for (Room* room : game->gameObject().GetComponentsBelow<Room>()) {
            const auto* lord = room->gameObject().Find("PanelTobemaru/Tobemaru")->GetComponent<Animator>();
            // The first one's push leaves a wide gap.
            if (phone == 0 && seen.empty()) {
                // Wakes him once, on the first phone, before a push is seen there. The state noted
                // next is the first entry, which keeps this from happening again.
                room->ShowLastPicture(GameResusltType::CHICKEN, 30.0f);
                seen.push_back(lord->CurrentState().name);
            }
            // Outside of a push there is no finger, and what is shown then isn't noted. So the
            // last entry comes from the latest push that this phone has seen.
            if (!SlideDoorController::Finger(8.5f)) continue;
            if (phone == 0) seen.push_back(lord->CurrentState().name);
            const GameObject* zzz = room->gameObject().Find("PanelTobemaruSerif/zzz");
            if (phone == 1) snoring = zzz->transform().LocalScale().x;
        }
        return SlideDoorController::Finger(8.5f);
    }}));
    // The first entry is the woken lord himself, so at least one more is needed to show what came
    // after.
    ASSERT_GT(seen.size(), 1u);
    EXPECT_EQ(seen.back(), "tobemaru_sleep");
    EXPECT_EQ(snoring, 0.0f);  // the last turn's words are gone
}
