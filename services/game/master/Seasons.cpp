/*
 * Works out the season of a calendar month from a moment in it, and writes the seasons with their
 * questions and answers as JSON. Nothing is stored: SeasonAt() derives the dates and the question
 * from year and month alone. WriteSeasons() calls it for the given time and again for the second
 * after that season is off, then lists the questions and answers in full, whatever the month.
 */
#include "services/base/JsonWriter.h"
#include "services/game/master/MasterTables.h"

namespace services {

using engine::DateTime;

namespace {

// The question of a month splits all players into groups that compete.
struct SeasonQuestionRow {
    int id;
    std::string_view title;
};
constexpr SeasonQuestionRow SEASON_QUESTIONS[] = {
    {1, "ビビったとき まず出るものは？"},
    {2, "宇宙船に ひとつだけ積むなら？"},
    {3, "オバケが出た！ さあどうする？"},
};
constexpr SeasonAnswerRow SEASON_ANSWERS[] = {
    {11, 1, 0, "悲鳴"},   {12, 1, 1, "笑い"},       {13, 1, 2, "冷や汗"},   {14, 1, 3, "言いわけ"},
    {21, 2, 0, "おやつ"}, {22, 2, 1, "まくら"},     {23, 2, 2, "燃料"},     {24, 2, 3, "勇気"},
    {31, 3, 0, "逃げる"}, {32, 3, 1, "写真をとる"}, {33, 3, 2, "寝たふり"}, {34, 3, 3, "友だちになる"},
};

}  // namespace

Season SeasonAt(DateTime time) {
    const int year = time.Year();
    const int month = time.Month();
    // December has to roll over into January of the next year.
    const DateTime next = month == 12 ? DateTime::Of(year + 1, 1, 1) : DateTime::Of(year, month + 1, 1);
    const DateTime off = next.AddSeconds(-1);
    const int questions = static_cast<int>(std::size(SEASON_QUESTIONS));
    // For December 2024 this gives the id 202412, off on the 31st at 23:59:59, the end two days
    // earlier at the same time, and question 1 + 12 % 3 = 1. The remainder runs from 0 to 2, so
    // the question ids must be 1 to 3 without a gap.
    return {year * 100 + month, DateTime::Of(year, month, 1), off.AddDays(-2), off, 1 + month % questions};
}

std::span<const SeasonAnswerRow> SeasonAnswerRows() { return SEASON_ANSWERS; }

void WriteSeasons(JsonWriter& json, DateTime time) {
    json.Array("mst_seasons");
    const Season now = SeasonAt(time);
    // The next one too, for phones that stay on over midnight.
    for (const Season& season : {now, SeasonAt(now.off.AddSeconds(1))}) {
        // The last two digits of the id are the month, without a leading zero: 202403 gives 3.
        const std::string month = std::to_string(season.id % 100);
        json.Object()
            .Add("season_id", season.id)
            .Add("start_date", season.start.Format())
            .Add("end_date", season.end.Format())
            .Add("off_date", season.off.Format())
            .Add("type", 0)
            .Add("param_1", season.questionId)
            .Add("param_2", 0)
            .Add("param_3", 0)
            .Add("param_4", 0)
            .Add("param_5", 0)
            .Add("title", month + "月の度胸くらべ")
            .Add("body", month + "月に一番ビビらなかったヤツを決めるぞ！\n全国バトルのポイントが順位になる！")
            .End();
    }
    json.End();

    json.Array("mst_seasons_question");
    for (const SeasonQuestionRow& row : SEASON_QUESTIONS) {
        json.Object().Add("id", row.id).Add("title", row.title).End();
    }
    json.End();

    json.Array("mst_seasons_answer");
    for (const SeasonAnswerRow& row : SEASON_ANSWERS) {
        json.Object()
            .Add("id", row.id)
            .Add("type", 0)
            .Add("param", row.questionId)
            .Add("answer_id", row.icon)
            .Add("answer_name", row.name)
            .End();
    }
    json.End();
}

}  // namespace services
