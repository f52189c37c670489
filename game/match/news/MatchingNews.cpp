/*
 * Turns the result of a match into the texts of a newspaper page. Write picks a situation for the
 * winner and one for the loser from their records, draws table rows for them with dice seeded by
 * the room, and fills the players' facts into the articles. WriteTie draws the SAME_RATE rows
 * without looking at any player, and FromTopics draws nothing but arranges texts it is given. They
 * share no state: each returns a finished MatchingNews.
 */
#include "game/match/news/MatchingNews.h"

#include "engine/base/Text.h"
#include "game/record/UserInfoData.h"

namespace game {
namespace {

using Paper = ServerNewspaperMstData;
using TextType = Paper::TextType;
using Topic = MatchingNews::TopicType;

// A row that the table lacks prints nothing.
template <class Data>
std::string TextOf(const Row<Data>& row) {
    return row ? row->m_text : std::string();
}
template <class Data>
std::array<std::string, 2> TextsOf(const Row<Data>& row) {
    return row ? std::array{row->m_text1, row->m_text2} : std::array<std::string, 2>();
}

// Cuts at the first line break only: A, B and C on three lines give A, and then B and C together.
// Without a break the second part stays empty.
std::array<std::string, 2> SplitLines(std::string_view text) {
    const size_t end = text.find('\n');
    if (end == text.npos) return {std::string(text), {}};
    return {std::string(text.substr(0, end)), std::string(text.substr(end + 1))};
}

// Its three parts, drawn one after the other.
std::string Article(const auto& textOf) {
    std::string text = textOf(TextType::BEGIN);
    // One call per step keeps the draws in the order BEGIN, CENTER, END. A part without a row
    // still gets its line break, so A, nothing and C print as A, a blank line and C.
    for (TextType part : {TextType::CENTER, TextType::END}) text += "\n" + textOf(part);
    return text;
}

std::shared_ptr<const UserInfoData> InfoOf(int32_t userId) {
    return UserInfoList::instance().GetUserInfoData(userId);
}

std::optional<Paper::Player> PlayerOf(int32_t userId) {
    const auto info = InfoOf(userId);
    if (!info) return std::nullopt;
    Paper::Player player{info->m_userName, {}};
    for (const auto& [question, answer] : info->m_questionData)
        player.answers.Set(static_cast<ServerQuestionMstData::ID>(question), answer);
    return player;
}

// A first or last player without info becomes an empty Player, because these two places are always
// filled. Second and third stay nullopt, which tells ConvertMacro that there is no such player.
Paper::Facts FactsOf(const MatchingNews::Match& match) {
    return {.first = PlayerOf(match.first).value_or(Paper::Player()),
            .second = PlayerOf(match.second),
            .third = PlayerOf(match.third),
            .last = PlayerOf(match.last).value_or(Paper::Player()),
            .numbers = match.numbers};
}

}  // namespace

// The order of the draws is what makes all phones agree: add none in between.
MatchingNews MatchingNews::Write(const Match& match, int32_t roomId) {
    Random dice(static_cast<uint64_t>(roomId));
    const Paper& paper = Paper::instance();
    const Paper::Facts facts = FactsOf(match);
    auto names = [&](const auto& row) { return Paper::ConvertMacro(TextOf(row), facts); };
    // A player without info or without a record is judged by a default Record, so the choices
    // below always have values to work with.
    auto recordOf = [](int32_t userId) {
        const auto info = InfoOf(userId);
        return info && info->m_gameModeRecordData ? *info->m_gameModeRecordData : UserInfoData::Record();
    };
    const UserInfoData::Record winner = recordOf(match.first), loser = recordOf(match.last);
    const auto copyType = Paper::GetNo1CopyType(match.all1st, match.lastRev, match.numbers.dif1_2);
    // The + 1 adds this match to the stored streak: two wins in a row before it are judged as 3.
    // The loser's streak below is counted the same way.
    const auto headingType = Paper::GetNo1HeadingType(!winner.m_first_1, winner.m_conWin + 1,
                                                      winner.m_prevPlay, winner.m_prevRank);
    const auto loserType =
        Paper::GetBiriCopyType(!loser.m_first_w, loser.m_conLose + 1, loser.m_prevPlay, loser.m_prevRank);

    MatchingNews news;
    news.winnerCopy = TextOf(paper.GetNo1CopyData(copyType, dice));
    news.headline = TextsOf(paper.GetNo1HeadingData(headingType, dice));
    news.winnerText =
        Article([&](TextType part) { return names(paper.GetNo1TextData(headingType, part, dice)); });
    news.runnersCaption =
        TextOf(paper.GetNo2_3HeadingData(Paper::GetNo2_3HeadingType(!match.HasSecond()), dice));
    auto runner = [&](Paper::No2_3TextType type) { return names(paper.GetNo2_3TextData(type, dice)); };
    if (match.HasSecond()) {
        // Two statements on purpose: C++ does not fix which operand of a + is evaluated first, so
        // a single expression could draw the two texts in a different order on another phone.
        news.runnersText = runner(Paper::No2_3TextType::NO2) + "\n";
        news.runnersText +=
            runner(match.HasThird() ? Paper::No2_3TextType::NO3 : Paper::No2_3TextType::NONE_3);
    } else {
        news.runnersText = runner(Paper::No2_3TextType::NONE_2_3);
    }
    news.loserCopy = TextsOf(paper.GetBiriCopyData(loserType, dice));
    news.loserCaption = TextOf(paper.GetBiriHeadingData(dice));
    news.loserText =
        Article([&](TextType part) { return names(paper.GetBiriTextData(loserType, part, dice)); });
    return news;
}

MatchingNews MatchingNews::WriteTie(int32_t roomId) {
    Random dice(static_cast<uint64_t>(roomId));
    const Paper& paper = Paper::instance();
    MatchingNews news;
    news.winnerCopy = TextOf(paper.GetNo1CopyData(Paper::No1CopyType::SAME_RATE, dice));
    news.headline = TextsOf(paper.GetNo1HeadingData(Paper::No1HeadingType::SAME_RATE, dice));
    news.winnerText = Article([&](TextType part) {
        return TextOf(paper.GetNo1TextData(Paper::No1HeadingType::SAME_RATE, part, dice));
    });
    news.runnersCaption = TextOf(paper.GetNo2_3HeadingData(Paper::No2_3HeadingType::SAME_RATE, dice));
    news.runnersText = TextOf(paper.GetNo2_3TextData(Paper::No2_3TextType::SAME_RATE, dice));
    news.loserCopy = TextsOf(paper.GetBiriCopyData(Paper::BiriCopyType::SAME_RATE, dice));
    // Drawn before the caption, the other way round than in Write. The order of the statements is
    // the order of the draws, so swapping them changes what a room gets to read.
    news.loserText = Article([&](TextType part) {
        return TextOf(paper.GetBiriTextData(Paper::BiriCopyType::SAME_RATE, part, dice));
    });
    news.loserCaption = TextOf(paper.GetBiriHeadingData(Paper::BIRI_HEADING_SAME_RATE_ID, dice));
    return news;
}

MatchingNews MatchingNews::FromTopics(const Match& match, const Topics& topics) {
    const Paper::Facts facts = FactsOf(match);
    // Only texts that go through here get their macros replaced. Copies, headlines and captions
    // are printed just as the topics hold them.
    auto text = [&](Topic topic) { return Paper::ConvertMacro(topics.Get(topic), facts); };
    auto article = [&](Topic begin, Topic center, Topic end) {
        return text(begin) + "\n" + text(center) + "\n" + text(end);
    };
    MatchingNews news;
    news.winnerCopy = topics.Get(Topic::Copy1st);
    news.headline = SplitLines(topics.Get(Topic::Head1st));
    news.winnerText = article(Topic::BeginText1st, Topic::CenterText1st, Topic::EndText1st);
    news.runnersCaption = topics.Get(Topic::Head2nd3rd);
    // With two places taken behind the winner this prints Text2nd and Text3rd, with one Text2nd
    // and TextNo3rd, and with none TextNo2nd3rd alone.
    news.runnersText = match.HasSecond() ? text(Topic::Text2nd) + "\n" +
                                               text(match.HasThird() ? Topic::Text3rd : Topic::TextNo3rd)
                                         : text(Topic::TextNo2nd3rd);
    news.loserCopy = SplitLines(topics.Get(Topic::CopyBiri));
    news.loserCaption = topics.Get(Topic::HeadBiri);
    news.loserText = article(Topic::BeginTextBiri, Topic::CenterTextBiri, Topic::EndTextBiri);
    return news;
}

}  // namespace game
