/*
 * Chooses the texts of a newspaper about a match and fills them in. Static functions first turn
 * the facts of a match into a situation, then a row written for that situation is drawn, and
 * ConvertMacro puts names, answers and numbers into its text. The rows lie in a tuple with one map
 * per kind, and reading, loading and saving walk through it with EachKind. Draws use the caller's
 * dice, so the order of the calls affects which rows come out.
 */
#include "game/master/ServerNewspaperMstData.h"

#include "engine/base/Text.h"
#include "engine/kernel/Log.h"
#include "game/core/ConstantTable.h"
#include "game/master/ServerData.h"

namespace game {

using Newspaper = ServerNewspaperMstData;
using ID = ServerQuestionMstData::ID;

namespace {

// The common fields have keys; those that the kind adds stand in one text.
class ReplyRow {
public:
    // The param text is split once; every PARAM field then takes the next piece, so the order of
    // the calls in a Fields method decides which piece goes where.
    explicit ReplyRow(const MyJsonObject& row)
        : m_keyed(row), m_param(Split(row.GetFieldString("param"), Newspaper::Data::SEPARATOR)) {}

    template <class T>
    ReplyRow& operator()(std::string_view key, T& value) {
        if (key != Newspaper::Data::PARAM) {
            m_keyed(key, value);
        } else if constexpr (Enumeration<T>) {
            value = EnumOr(ReadNumber(Next()), value);  // an unknown situation's row is never drawn
        } else if constexpr (std::is_same_v<T, std::string>) {
            value = Next();
        }
        return *this;
    }
    ReplyRow& Lines(std::string_view, std::string& value) {
        // The reply writes a line break as the two characters backslash and n; here they become a
        // real one.
        value = Replace(Next(), "\\n", "\n");
        return *this;
    }

private:
    const std::string& Next() {
        // A first place copy row needs two pieces, its type and its text, so a param of "3" alone
        // throws at the second. Surplus pieces are ignored.
        if (m_next == m_param.size()) throw JsonFormatError("a newspaper row is too short");
        return m_param[m_next++];
    }
    ReplyFields m_keyed;
    std::vector<std::string> m_param;
    std::size_t m_next = 0;
};

// Visits the maps in the order of the Tables tuple. Saved data follows that order too, so
// rearranging the tuple changes the saved format.
void EachKind(auto& tables, auto visit) {
    std::apply([&](auto&... rows) { (visit(rows), ...); }, tables);
}

// Exactly seven days is not enough: after a match on the 1st at 10:00 this turns true only past
// 10:00 on the 8th.
bool IsOverAWeekAgo(DateTime prevPlay) { return prevPlay.AddDays(7) < ServerData::Now(); }

// Marks an answer that is not known. AnswerText falls back to it, and ConvertDefaultForNewsPaper
// swaps it for a general word.
constexpr std::string_view UNDISCLOSED = "？？？";

struct PronounRow {
    std::string_view answer, pronoun;
};
// The undisclosed entry maps to itself so that ConvertDefaultForNewsPaper still recognises it and
// picks the word.
constexpr PronounRow genderConvertList[] = {
    {"オス", "彼"}, {"メス", "彼女"}, {UNDISCLOSED, UNDISCLOSED}, {"どちらでもない", "ヤツ"}};

// Covers every question used in ANSWER_MACROS; a question added there needs a default here as
// well.
constexpr auto DefaultAnswerConvertList = MakeTable<ID, std::string_view>({
    {ID::GENDER, "ヤツ"},
    {ID::AGE, "㊙歳"},
    {ID::BIRTH_PLACE, "地球"},
    {ID::FAVORITE_FOOD, "食べ物"},
    {ID::FAVORITE_ANIMAL, "動物"},
});

// The braces belong to the names, because ConvertMacro compares the whole span from the opening to
// the closing brace.
constexpr std::string_view CONVERT_MACRO_UN_1 = "{1un}";
constexpr std::string_view CONVERT_MACRO_UN_2 = "{2un}";
constexpr std::string_view CONVERT_MACRO_UN_3 = "{3un}";
constexpr std::string_view CONVERT_MACRO_UN_BIRI = "{wun}";
constexpr std::string_view CONVERT_MACRO_DIF_1_2 = "{d1-2}";
constexpr std::string_view CONVERT_MACRO_DIF_1_W = "{d1-w}";
constexpr std::string_view CONVERT_MACRO_HEIGH_SCORE_INDEX_1 = "{1sh}";
constexpr std::string_view CONVERT_MACRO_LOW_SCORE_INDEX_1 = "{1sl}";
constexpr std::string_view CONVERT_MACRO_HEIGH_SCORE_INDEX_W = "{wsh}";
constexpr std::string_view CONVERT_MACRO_LOW_SCORE_INDEX_W = "{wsl}";

struct AnswerMacroRow {
    std::string_view macro;
    ID question;
    bool ofLastPlace;
};
// Answers can be quoted for the first and the last place only; the second and third have just
// their name macros.
constexpr AnswerMacroRow ANSWER_MACROS[] = {
    {"{1s}", ID::GENDER, false},
    {"{1ag}", ID::AGE, false},
    {"{1t}", ID::BIRTH_PLACE, false},
    {"{1f}", ID::FAVORITE_FOOD, false},
    {"{1a}", ID::FAVORITE_ANIMAL, false},
    {"{ws}", ID::GENDER, true},
    {"{wag}", ID::AGE, true},
    {"{wt}", ID::BIRTH_PLACE, true},
    {"{wf}", ID::FAVORITE_FOOD, true},
    {"{wa}", ID::FAVORITE_ANIMAL, true},
};

// Takes the player's own answer, or the question's default when the player has none, and the
// undisclosed mark when no data is found. A gender for which no data is found thus stays the mark
// through the pronoun step and ends as "ヤツ".
std::string AnswerText(const Newspaper::Player& player, ID question) {
    const ServerQuestionMstData& questions = ServerQuestionMstData::instance();
    const int32_t* answer = player.answers.Find(question);
    const auto data = answer ? questions.GetAnswerData(question, *answer)
                             : questions.GetAnswerDataQuestionDefault(question);
    std::string name = data ? data->m_name : std::string(UNDISCLOSED);
    if (question == ID::GENDER) name = Newspaper::ConvertGenderForNewsPaper(name);
    return Newspaper::ConvertDefaultForNewsPaper(question, name);
}

}  // namespace

Newspaper::No1CopyType Newspaper::GetNo1CopyType(bool all1st, bool lastRev, int32_t dif1_2) {
    // The first condition that holds wins, so a lead of 1000 is still ALL_1 when all1st is set.
    // Otherwise 1000 and up is GREAT, 201 to 999 is OTHER and 200 or less is NEAR.
    if (all1st) return No1CopyType::ALL_1;
    if (lastRev) return No1CopyType::REVERSE;
    if (dif1_2 > 999) return No1CopyType::GREAT;
    return dif1_2 < 201 ? No1CopyType::NEAR : No1CopyType::OTHER;
}

Newspaper::No1HeadingType Newspaper::GetNo1HeadingType(bool firstTime, int32_t conWin, DateTime prevPlay,
                                                       int32_t prevRank) {
    if (firstTime) return No1HeadingType::FIRST_TIME;
    // Tested before the break, so a second win in a row counts as a streak even when more than a
    // week lies between. A count of 1 is no streak.
    if (conWin > 1) return No1HeadingType::CON_WIN;
    if (IsOverAWeekAgo(prevPlay)) return No1HeadingType::ONE_WEEK_OVER;
    return prevRank == 2 || prevRank == 3 ? No1HeadingType::PREV_2_3 : No1HeadingType::PREV_UNDER_4;
}

Newspaper::No2_3HeadingType Newspaper::GetNo2_3HeadingType(bool none2_3) {
    return none2_3 ? No2_3HeadingType::NONE_2_3 : No2_3HeadingType::NORMAL;
}

Newspaper::BiriCopyType Newspaper::GetBiriCopyType(bool firstTime, int32_t conLose, DateTime prevPlay,
                                                   int32_t prevRank) {
    if (firstTime) return BiriCopyType::FFIRST_TIME;
    // As with the winner, a streak goes before a long break, and both go before the previous rank:
    // two losses in a row after an earlier win give CON_LOSE, not PREV_1.
    if (conLose > 1) return BiriCopyType::CON_LOSE;
    if (IsOverAWeekAgo(prevPlay)) return BiriCopyType::ONE_WEEK_OVER;
    if (prevRank == 1) return BiriCopyType::PREV_1;
    return prevRank == 2 || prevRank == 3 ? BiriCopyType::PREV_2_3 : BiriCopyType::OTHER;
}

// One of the rows that fit, else the kind's first.
template <class T>
Row<T> Newspaper::Draw(Random& dice, std::string_view complaint, auto fits) const {
    const std::vector<Row<T>> rows = List<T>();
    std::vector<Row<T>> candidates;
    for (const Row<T>& row : rows)
        if (fits(*row)) candidates.push_back(row);
    if (candidates.empty()) {
        LogInfo(std::string(complaint));
        if (rows.empty()) return nullptr;
        // The substitute still goes through the dice below, so a situation without rows uses up a
        // draw like any other and later draws are not shifted. Only a kind with no rows at all
        // returns without one.
        candidates.push_back(rows.front());
    }
    // The upper bound is exclusive: three candidates give an index from 0 to 2.
    return candidates[static_cast<std::size_t>(dice.Int(0, static_cast<int32_t>(candidates.size())))];
}

Row<Newspaper::No1CopyData> Newspaper::GetNo1CopyData(No1CopyType type, Random& dice) const {
    return Draw<No1CopyData>(dice, Format("GetNo1CopyData Error not found type:{0}", EnumName(type)),
                             [&](const No1CopyData& row) { return row.m_copyType == type; });
}

Row<Newspaper::No1HeadingData> Newspaper::GetNo1HeadingData(No1HeadingType type, Random& dice) const {
    return Draw<No1HeadingData>(dice, Format("GetNo1HeadingData Error not found type:{0}", EnumName(type)),
                                [&](const No1HeadingData& row) { return row.m_headingType == type; });
}

Row<Newspaper::No1TextData> Newspaper::GetNo1TextData(No1HeadingType headingType, TextType textType,
                                                      Random& dice) const {
    return Draw<No1TextData>(dice,
                             Format("GetNo1TextData Error not found headingType:{0} textType:{1}",
                                    EnumName(headingType), EnumName(textType)),
                             [&](const No1TextData& row) {
                                 // Both must match. When none does, Draw falls back to the kind's
                                 // first row, which may be written for another heading or part of
                                 // the text.
                                 return row.m_headingType == headingType && row.m_textType == textType;
                             });
}

Row<Newspaper::No2_3HeadingData> Newspaper::GetNo2_3HeadingData(No2_3HeadingType type, Random& dice) const {
    return Draw<No2_3HeadingData>(dice, Format("GetNo2_3HeadingData Error not found t:{0}", EnumName(type)),
                                  [&](const No2_3HeadingData& row) { return row.m_headingType == type; });
}

Row<Newspaper::No2_3TextData> Newspaper::GetNo2_3TextData(No2_3TextType type, Random& dice) const {
    return Draw<No2_3TextData>(dice, Format("GetNo2_3TextData Error not found t:{0}", EnumName(type)),
                               [&](const No2_3TextData& row) { return row.m_textType == type; });
}

Row<Newspaper::BiriCopyData> Newspaper::GetBiriCopyData(BiriCopyType type, Random& dice) const {
    return Draw<BiriCopyData>(dice, Format("GetBiriCopyData Error not found t:{0}", EnumName(type)),
                              [&](const BiriCopyData& row) { return row.m_copyType == type; });
}

Row<Newspaper::BiriHeadingData> Newspaper::GetBiriHeadingData(Random& dice) const {
    return Draw<BiriHeadingData>(dice, "GetBiriHeadingData Error not found", [](const BiriHeadingData& row) {
        // Keeps the headline for ties out of the ordinary candidates; the overload with a type id
        // can fetch it.
        return row.m_typeId != BIRI_HEADING_SAME_RATE_ID;
    });
}

Row<Newspaper::BiriHeadingData> Newspaper::GetBiriHeadingData(int32_t typeId, Random& dice) const {
    // A row found by its number is returned without touching the dice; only a missing one costs a
    // draw.
    const Row<BiriHeadingData> row = std::get<Rows<BiriHeadingData>>(m_tables).Get(typeId);
    return row ? row : GetBiriHeadingData(dice);
}

Row<Newspaper::BiriTextData> Newspaper::GetBiriTextData(BiriCopyType copyType, TextType textType,
                                                        Random& dice) const {
    return Draw<BiriTextData>(
        dice,
        Format("GetBiriTextData Error not found coppyType:{0} textType:{1}", EnumName(copyType),
               EnumName(textType)),
        [&](const BiriTextData& row) { return row.m_copyType == copyType && row.m_textType == textType; });
}

std::string Newspaper::ConvertGenderForNewsPaper(std::string_view answerName) {
    // Compares with the answer's displayed name, so a name reworded in the question data no longer
    // matches and gets the neutral word below.
    for (const PronounRow& row : genderConvertList) {
        if (row.answer == answerName) return std::string(row.pronoun);
    }
    return "ヤツ";
}

std::string Newspaper::ConvertDefaultForNewsPaper(ID question, std::string_view answerName) {
    return std::string(answerName == UNDISCLOSED ? DefaultAnswerConvertList[question] : answerName);
}

// In one pass: a name that looks like a macro stays a name.
std::string Newspaper::ConvertMacro(std::string text, const Facts& facts) {
    // Binds by position, so these names must follow the order of the fields in Facts.
    const auto& [first, second, third, last, numbers] = facts;
    // Game indexes count from 0 but are printed from 1, so index 0 appears as game 1; the leads
    // are printed as they are.
    const std::pair<std::string_view, int32_t> counts[] = {
        {CONVERT_MACRO_DIF_1_2, numbers.dif1_2},
        {CONVERT_MACRO_DIF_1_W, numbers.dif1_w},
        {CONVERT_MACRO_HEIGH_SCORE_INDEX_1, numbers.hs_index_1 + 1},
        {CONVERT_MACRO_LOW_SCORE_INDEX_1, numbers.ls_index_1 + 1},
        {CONVERT_MACRO_HEIGH_SCORE_INDEX_W, numbers.hs_index_biri + 1},
        {CONVERT_MACRO_LOW_SCORE_INDEX_W, numbers.ls_index_biri + 1}};
    // Gives nothing for an unknown macro, and also for the second or third name when there is no
    // such player; the macro then stays in the text.
    const auto valueOf = [&](std::string_view macro) -> std::optional<std::string> {
        if (macro == CONVERT_MACRO_UN_1) return first.name;
        if (macro == CONVERT_MACRO_UN_2 && second) return second->name;
        if (macro == CONVERT_MACRO_UN_3 && third) return third->name;
        if (macro == CONVERT_MACRO_UN_BIRI) return last.name;
        for (const AnswerMacroRow& row : ANSWER_MACROS)
            if (macro == row.macro) return AnswerText(row.ofLastPlace ? last : first, row.question);
        for (const auto& [name, count] : counts)
            if (macro == name) return ToText(count);
        return std::nullopt;
    };
    for (size_t start = text.find('{'); start != text.npos; start = text.find('{', start)) {
        const size_t end = text.find('}', start);
        // Without a closing brace no later macro can be complete either, so the rest is left as it
        // is.
        if (end == text.npos) break;
        const auto value = valueOf(std::string_view(text).substr(start, end + 1 - start));
        if (value) text.replace(start, end + 1 - start, *value);
        // Goes on behind the inserted value. After an unknown macro only its opening brace is
        // passed, so in "{x{1un}" the inner macro is still found.
        start += value ? value->size() : 1;
    }
    return text;
}

void Newspaper::SetTables(Tables tables) {
    m_tables = std::move(tables);
    _exists = true;
    // A single empty kind is enough to make the whole record count as missing.
    EachKind(m_tables, [&](const auto& rows) { _exists = _exists && !rows.Empty(); });
}

void Newspaper::ReadResponseData(const MyJsonObject* responseData) {
    if (!responseData) return;
    // Filled aside, so a row that throws leaves m_tables unchanged; on success the reply replaces
    // all kinds, including those it has no rows for.
    Tables tables;
    EachRow(responseData, [&](const MyJsonObject& row) {
        const int32_t type = row.GetFieldInt("type");
        EachKind(tables, [&]<class T>(Rows<T>& rows) {
            // Every row is offered to each kind, and the one with the same TYPE takes it: type 3
            // becomes a No1TextData. A type that no kind has is dropped.
            if (type != static_cast<int32_t>(T::TYPE)) return;
            ReplyRow fields(row);
            auto data = std::make_shared<T>();
            data->Fields(fields);
            rows.Set(data->m_typeId, data);
        });
    });
    SetTables(std::move(tables));
}

// Empty tables also turn _exists off, through SetTables.
void Newspaper::OnSetDefault() { SetTables({}); }

void Newspaper::OnWrite(ByteWriter& w) {
    EachKind(m_tables, [&](const auto& rows) { WriteRows(w, rows); });
}

void Newspaper::OnRead(ByteReader& r, const std::string& readVersion) {
    if (!IsReadable(readVersion)) return;
    Tables tables;
    EachKind(tables, [&]<class T>(Rows<T>& rows) {
        // Rows are keyed by m_typeId as in a reply, so the lookup by type id works the same after
        // loading.
        for (const auto& row : LoadRows<T>(r)) rows.Set(row->m_typeId, row);
    });
    SetTables(std::move(tables));
}

}  // namespace game
