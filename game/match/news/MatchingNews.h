// What the sports paper prints about a match: which situation it was, and the texts drawn for it. With the
// same players, room and tables every phone prints the same.
//
//     MatchingNews news = MatchingNews::Write({.first = winner, .last = loser, .numbers = ...}, roomId);
//     news.headline[1];
#pragma once
#include <array>
#include <string>

#include "engine/base/Enum.h"
#include "engine/base/OrderedMap.h"
#include "game/master/ServerNewspaperMstData.h"

namespace game {

struct MatchingNews {
    // The page's slots for texts, and what else the newspaper's preview lets one choose.
    ENUM(TopicType, Copy1st = 0, Head1st = 1, BeginText1st = 2, CenterText1st = 3, EndText1st = 4,
         Head2nd3rd = 5, Text2nd = 6, Text3rd = 7, TextNo3rd = 8, TextNo2nd3rd = 9, CopyBiri = 10,
         HeadBiri = 11, BeginTextBiri = 12, CenterTextBiri = 13, EndTextBiri = 14, PlayerNum = 15,
         PlayerRank = 16, PlayerScore = 17);
    using Topics = OrderedMap<TopicType, std::string>;

    // Players by their ids: -1 for a second or third place that nobody took.
    struct Match {
        int32_t first = -1, second = -1, third = -1, last = -1;
        bool all1st = false;   // the winner won every game
        bool lastRev = false;  // and was behind before the last one
        ServerNewspaperMstData::Numbers numbers;

        bool HasSecond() const { return second != -1; }
        bool HasThird() const { return HasSecond() && third != -1; }
    };
    static MatchingNews Write(const Match& match, int32_t roomId);
    static MatchingNews WriteTie(int32_t roomId);  // names nobody
    static MatchingNews FromTopics(const Match& match, const Topics& topics);

    std::string winnerCopy;
    std::array<std::string, 2> headline;
    std::string winnerText;
    std::string runnersCaption, runnersText;
    std::array<std::string, 2> loserCopy;
    std::string loserCaption, loserText;
};

}  // namespace game
