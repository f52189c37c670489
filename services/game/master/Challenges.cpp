#include "services/base/JsonWriter.h"
#include "services/game/master/MasterTables.h"

namespace services {

namespace {

using enum ChallengeRow::Reward;

constexpr ChallengeRow CHALLENGES[] = {
    // id, type, goal, mini-game, reward
    {1, 1, 10, 0, TITLE_WORD, 122},       // place in the national ranking
    {2, 2, 3, 0, TITLE_WORD, 123},        // place in the area's ranking
    {3, 3, 1, 0, TITLE_WORD, 222},        // place of the player's group in the special ranking
    {4, 11, 10, 0, AVATAR_SET, 8005},     // online matches
    {5, 12, 7, 0, TITLE_WORD, 223},       // daily checks
    {6, 13, 10, 1, AVATAR_SET, 7005},     // plays of a mini-game
    {7, 21, 20, 0, AVATAR_SET, 10005},    // crazy results
    {8, 22, 5, 1, TITLE_WORD, 121},       // crazy results in a mini-game
    {9, 31, 50000, 0, AVATAR_SET, 6005},  // points in all
    {10, 38, 4500, 0, TITLE_WORD, 221},   // points in one daily check
    {11, 41, 8, 0, AVATAR_SET, 11005},    // challenges cleared
};

}  // namespace

std::span<const ChallengeRow> ChallengeRows() { return CHALLENGES; }

void WriteChallenges(JsonWriter& json) {
    json.Array("mst_charenge");
    for (const ChallengeRow& row : CHALLENGES) {
        json.Object()
            .Add("id", row.id)
            .Add("view_index", row.id)
            .Add("charenge_type", row.type)
            .Add("param_1", row.goal)
            .Add("param_2", row.miniGameId)
            .Add("reword_type", row.reward)
            .Add("reword_id", row.rewardId)
            .End();
    }
    json.End();
}

}  // namespace services
