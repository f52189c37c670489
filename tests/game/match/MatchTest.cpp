// Four phones play a whole match against each other, and whatever happens to one of them, the others get
// their results.
#include <gtest/gtest.h>

#include "tests/harness/MatchWorld.h"

using State = MatchWorld::State;

TEST(Match, FourPlayersSeeTheSameStanding) {
    MatchWorld match(4);
    ASSERT_TRUE(match.EnterLobby());
    ASSERT_TRUE(match.Start());
    ASSERT_TRUE(match.PassUntil(
        [&] { return match.IsOver(0) && match.IsOver(1) && match.IsOver(2) && match.IsOver(3); }, 300.0f));
    for (int phone = 0; phone < 4; ++phone) {
        EXPECT_EQ(match.StateOf(phone), State::VIEW_RESULT);
        EXPECT_EQ(match.Standing(phone), match.Standing(0));
    }
    EXPECT_NE(match.Standing(0), "");
}
