#include "game/match/news/MatchingNews.h"

#include "engine/base/Text.h"
#include "engine/kernel/Phone.h"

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

std::array<std::string, 2> SplitLines(std::string_view text) {
    const size_t end = text.find('\n');
    if (end == text.npos) return {std::string(text), {}};
    return {std::string(text.substr(0, end)), std::string(text.substr(end + 1))};
}

// Its three parts, drawn one after the other.
std::string Article(const auto& textOf) {
    std::string text = textOf(TextType::BEGIN);
    for (TextType part : {TextType::CENTER, TextType::END}) text += "\n" + textOf(part);
    return text;
}

class Names {
public:
    explicit Names(const MatchingNews::Match& match) : m(match) {}
    std::string operator()(std::string text) const {
        return Paper::ConvertMacro(std::move(text), OrNobody(m.first), m.second, m.third, OrNobody(m.last),
                                   m.dif1_2, m.dif1_w, m.hs_index_1, m.ls_index_1, m.hs_index_biri,
                                   m.ls_index_biri);
    }

private:
    const UserInfoData* OrNobody(const UserInfoData* info) const { return info ? info : &m_nobody; }
    const MatchingNews::Match& m;
    const UserInfoData m_nobody{-1, {}, nullptr};
};

}  // namespace

// The order of the draws is what makes all phones agree: add none in between.
MatchingNews MatchingNews::Write(const Match& match, int32_t roomId) {
    Random& dice = Phone::Current().GameRandom();
    dice.Seed(static_cast<uint64_t>(roomId));
    const Paper& paper = Paper::instance();
    const Names names(match);
    const UserInfoData::Record newcomer;
    auto recordOf = [&](const UserInfoData* info) -> const UserInfoData::Record& {
        return info && info->m_gameModeRecordData ? *info->m_gameModeRecordData : newcomer;
    };
    const UserInfoData::Record& winner = recordOf(match.first);
    const UserInfoData::Record& loser = recordOf(match.last);
    const auto copyType = Paper::GetNo1CopyType(match.all1st, match.lastRev, match.dif1_2);
    const auto headingType = Paper::GetNo1HeadingType(!winner.m_first_1, winner.m_conWin + 1,
                                                      winner.m_prevPlay, winner.m_prevRank);
    const auto loserType =
        Paper::GetBiriCopyType(!loser.m_first_w, loser.m_conLose + 1, loser.m_prevPlay, loser.m_prevRank);

    MatchingNews news;
    news.winnerCopy = TextOf(paper.GetNo1CopyData(copyType));
    news.headline = TextsOf(paper.GetNo1HeadingData(headingType));
    news.winnerText =
        Article([&](TextType part) { return names(TextOf(paper.GetNo1TextData(headingType, part))); });
    news.runnersCaption = TextOf(paper.GetNo2_3HeadingData(Paper::GetNo2_3HeadingType(!match.hasSecond)));
    auto runner = [&](Paper::No2_3TextType type) { return names(TextOf(paper.GetNo2_3TextData(type))); };
    if (match.hasSecond) {
        news.runnersText = runner(Paper::No2_3TextType::NO2) + "\n";
        news.runnersText += runner(match.hasThird ? Paper::No2_3TextType::NO3 : Paper::No2_3TextType::NONE_3);
    } else {
        news.runnersText = runner(Paper::No2_3TextType::NONE_2_3);
    }
    news.loserCopy = TextsOf(paper.GetBiriCopyData(loserType));
    news.loserCaption = TextOf(paper.GetBiriHeadingData());
    news.loserText =
        Article([&](TextType part) { return names(TextOf(paper.GetBiriTextData(loserType, part))); });
    dice.Seed(static_cast<uint64_t>(DateTime{Time::WallTicks()}.Millisecond()));
    return news;
}

MatchingNews MatchingNews::WriteTie(int32_t roomId) {
    Random& dice = Phone::Current().GameRandom();
    const uint64_t state = dice.State();
    dice.Seed(static_cast<uint64_t>(roomId));
    const Paper& paper = Paper::instance();
    MatchingNews news;
    news.winnerCopy = TextOf(paper.GetNo1CopyData(Paper::No1CopyType::SAME_RATE));
    news.headline = TextsOf(paper.GetNo1HeadingData(Paper::No1HeadingType::SAME_RATE));
    news.winnerText = Article(
        [&](TextType part) { return TextOf(paper.GetNo1TextData(Paper::No1HeadingType::SAME_RATE, part)); });
    news.runnersCaption = TextOf(paper.GetNo2_3HeadingData(Paper::No2_3HeadingType::SAME_RATE));
    news.runnersText = TextOf(paper.GetNo2_3TextData(Paper::No2_3TextType::SAME_RATE));
    news.loserCopy = TextsOf(paper.GetBiriCopyData(Paper::BiriCopyType::SAME_RATE));
    news.loserText = Article(
        [&](TextType part) { return TextOf(paper.GetBiriTextData(Paper::BiriCopyType::SAME_RATE, part)); });
    news.loserCaption = TextOf(paper.GetBiriHeadingData(Paper::BIRI_HEADING_SAME_RATE_ID));
    dice.SetState(state);
    return news;
}

MatchingNews MatchingNews::FromTopics(const Match& match, const Topics& topics) {
    const Names names(match);
    auto text = [&](Topic topic) { return names(topics.Get(topic)); };
    auto article = [&](Topic begin, Topic center, Topic end) {
        return text(begin) + "\n" + text(center) + "\n" + text(end);
    };
    MatchingNews news;
    news.winnerCopy = topics.Get(Topic::Copy1st);
    news.headline = SplitLines(topics.Get(Topic::Head1st));
    news.winnerText = article(Topic::BeginText1st, Topic::CenterText1st, Topic::EndText1st);
    news.runnersCaption = topics.Get(Topic::Head2nd3rd);
    news.runnersText = match.hasSecond ? text(Topic::Text2nd) + "\n" +
                                             text(match.hasThird ? Topic::Text3rd : Topic::TextNo3rd)
                                       : text(Topic::TextNo2nd3rd);
    news.loserCopy = SplitLines(topics.Get(Topic::CopyBiri));
    news.loserCaption = topics.Get(Topic::HeadBiri);
    news.loserText = article(Topic::BeginTextBiri, Topic::CenterTextBiri, Topic::EndTextBiri);
    return news;
}

}  // namespace game
