// How near to Miki's face a slap is, and whom it meets.
#include <gtest/gtest.h>

#include <set>

#include "game/minigame/games/Kabedon/Rules.h"

using namespace game;
using namespace game::kabedon;

TEST(Kabedon, TheNearerToHerFaceTheBraverUntilItIsHit) {
    // The same seed gives each player dice of his own, so this covers eight different queues.
    for (int32_t player = 0; player < 8; ++player) {
        Dice dice(123, player);
        const Queue queue = MakeQueue(dice);
        const Walker& miki = queue[MIKI];
        // She is hit from the step at which she reaches 0, so the one before is the best there is.
        // It can't be asked to be worth the full 1200, because she may still be almost a whole
        // step away.
        const int32_t last = StepAt(miki, 0) - 1;
        EXPECT_EQ(ScoreOf(queue, last).inEva, Eva::CRAZY);
        EXPECT_GE(ScoreOf(queue, last).inScore, 1140) << miki.At(last);  // a step is 5.7 at most
        EXPECT_EQ(ScoreOf(queue, last - 10).inEva, Eva::NICE);
        EXPECT_EQ(ScoreOf(queue, last + 1).inEva, Eva::OVER);
        const Score missed = ScoreOf(queue, StepAt(miki, 20001) - 1);
        EXPECT_EQ(missed.inEva, Eva::CHICKEN);
        EXPECT_LT(missed.inScore, 250);  // also just beside her
        // A step of -1 means that there was no slap.
        EXPECT_EQ(ScoreOf(queue, -1).inEva, Eva::TIME);
        // She must be gone by the last step, or a round could end while she is still on her way.
        EXPECT_LE(StepAt(miki, GONE), LAST_STEP);
    }
}

TEST(Kabedon, NobodyLooksQuiteLikeMiki) {
    for (int32_t seed = 0; seed < 500; ++seed) {
        Dice dice(seed, 0);
        Looks looks = FirstLooks(dice);
        DressLookAlikes(looks, dice);
        // The loop leaves out girl 0, so it relies on MIKI being the first.
        for (size_t girl = 1; girl < GIRLS; ++girl)
            EXPECT_NE(looks[girl], looks[MIKI]) << seed << ' ' << girl;
    }
}

TEST(Kabedon, AnEarlySlapMeetsTheNearestOfTheOthers) {
    Queue queue;
    // All start so late that nobody is near at first. Then 3 and 5 set out early, and 5 is faster
    // and thus ahead at step 130. The answer must be 5, not 3, which a search in order would find
    // first.
    for (Walker& girl : queue) girl = {1000, 550};
    EXPECT_EQ(Judge(queue, 1).slap, Slap::NOBODY);
    queue[3].delay = queue[5].delay = 1;
    queue[5].speed = 560;
    const Outcome outcome = Judge(queue, 130);
    EXPECT_EQ(outcome.slap, Slap::WRONG_GIRL);
    EXPECT_EQ(outcome.girl, 5u);
}

TEST(Kabedon, WhoHidesWhomDoesntTellWhoMikiIs) {
    std::set<int32_t> rows;
    for (int32_t seed = 0; seed < 200; ++seed) {
        Dice dice(seed, 0);
        rows.insert(MakeQueue(dice)[MIKI].nearness);
    }
    // Over 200 seeds Miki takes as many different rows as there are girls, so her row gives
    // nothing away.
    EXPECT_EQ(rows.size(), GIRLS);
}
