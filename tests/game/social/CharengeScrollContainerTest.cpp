/*
 * Builds a challenge's row for player numbers around its goal and reads back the progress text,
 * the done mark and the shade of the background. Each case first writes its number into the
 * player's records, has the finished challenges counted again and then creates the row from the
 * master tables. That order matters, because the row is judged by what the records held when it
 * was set up.
 */
#include "game/social/CharengeScrollContainer.h"

#include <gtest/gtest.h>

#include "engine/widget/UIPanel.h"
#include "game/record/UserCharangeInfoSaveData.h"
#include "game/record/UserRecordCommonData.h"
#include "game/record/UserSaveData.h"
#include "tests/harness/World.h"
#include "tools/gallery/Tables.h"

using namespace game;

// What the row of a challenge says, for players at the edges of its goal.
TEST(CharengeScrollContainer, TellsHowFarThePlayerIs) {
    constexpr int32_t PLAYS = 6, PLACE = 1;  // ten plays of a game; a place among the first ten
    struct Case {
        int32_t challenge, value;
        std::string progress;  // none: it is done, or has no steps
        bool done;
    };
    // A place of -1 is below ten and still isn't done, so comparing with the upper bound alone
    // would fail here. Places 10 and 11 stand on either side of that bound.
    const Case cases[] = {{PLAYS, 0, "0/10", false}, {PLAYS, 9, "9/10", false}, {PLAYS, 10, "", true},
                          {PLAYS, 25, "", true},     {PLACE, -1, "", false},    {PLACE, 1, "", true},
                          {PLACE, 10, "", true},     {PLACE, 11, "", false}};
    World world;
    world.Do([&] {
        gallery::ReadTables();
        GameObject* panel = &Util::CreateObject<UIPanel>(nullptr, "Panel")->gameObject();
        for (const Case& c : cases) {
            SCOPED_TRACE(std::to_string(c.challenge) + " at " + std::to_string(c.value));
            auto played = std::make_shared<UserRecordCommonData::MiniGameRecordData>(1);
            played->m_playNum = c.value;
            // The same number goes in as plays and as rank, so one loop serves both kinds of
            // challenge.
            UserRecordCommonData::MiniGameRecords games;
            games.Set(1, played);
            UserRecordCommonData::instance().DebugSetMiniGameRecordData(std::move(games));
            UserSaveData::instance().ReadResponse(
                MyJsonObject("{\"id\":5,\"rankmax_all\":{\"rank\":" + std::to_string(c.value) + "}}"));
            UserCharangeInfoSaveData::instance().GetNewComplateChallengeIds(true);  // counts anew

            const auto challenge = ServerCharengeMstData::instance().GetData(c.challenge);
            auto* row = CharengeScrollContainer::CreateContainer(challenge->m_rewardType, panel);
            row->Init(nullptr, challenge);
            EXPECT_EQ(row->m_complete, c.done);
            GameObject& object = row->gameObject();
            CommonLabel* progress = object.Find("labelProgress")->GetComponent<CommonLabel>();
            // A hidden label counts as empty text, whatever it still holds.
            EXPECT_EQ(progress->gameObject().IsActive() ? progress->GetText() : "", c.progress);
            EXPECT_EQ(object.Find("__complete_sp")->IsActive(), c.done);
            // The mark keeps its full colour while the background behind it is dimmed to 0.6.
            EXPECT_EQ(object.Find("__complete_sp")->GetComponent<CommonSprite>()->GetColor().r, 1.0f);
            EXPECT_FLOAT_EQ(object.Find("bg")->GetComponent<CommonSprite>()->GetColor().r,
                            c.done ? 0.6f : 1.0f);
            object.Destroy();
        }
    });
}
