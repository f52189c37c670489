#include "game/master/ServerNewspaperMstData.h"

#include "engine/base/Text.h"
#include "engine/kernel/Log.h"
#include "game/core/ConstantTable.h"
#include "game/master/ServerData.h"

namespace game {

using Newspaper = ServerNewspaperMstData;
using ID = ServerQuestionMstData::ID;

// Goes through the fields that a kind of row adds: to parse, to write or to read them.
class Newspaper::Fields {
public:
    virtual ~Fields() = default;
    virtual void Number(int32_t& value) = 0;  // a situation
    virtual void Text(std::string& text) = 0;
    virtual void Article(std::string& text) { Text(text); }  // may have line breaks

    template <Enumeration E>
    Fields& operator()(E& value) {
        auto number = static_cast<int32_t>(value);
        Number(number);
        value =
            static_cast<E>(number);  // a row for a situation that this version doesn't know is never picked
        return *this;
    }
    Fields& operator()(std::string& text) {
        Text(text);
        return *this;
    }
};

namespace {

class Parser : public Newspaper::Fields {
public:
    explicit Parser(const std::vector<std::string>& fields) : m_fields(fields) {}
    void Number(int32_t& value) override { value = ReadNumber(Next()); }
    void Text(std::string& text) override { text = Next(); }
    void Article(std::string& text) override { text = Newspaper::Data::IndentConvert(Next()); }

private:
    const std::string& Next() {
        if (m_next == m_fields.size()) throw JsonFormatError("a newspaper row is too short");
        return m_fields[m_next++];
    }
    const std::vector<std::string>& m_fields;
    std::size_t m_next = 0;
};

class Writer : public Newspaper::Fields {
public:
    explicit Writer(ByteWriter& w) : m_w(w) {}
    void Number(int32_t& value) override { m_w.Int32(value); }
    void Text(std::string& text) override { m_w.Text(text); }

private:
    ByteWriter& m_w;
};

class Reader : public Newspaper::Fields {
public:
    explicit Reader(ByteReader& r) : m_r(r) {}
    void Number(int32_t& value) override { value = m_r.Int32(); }
    void Text(std::string& text) override { text = m_r.Text(); }
    void Article(std::string& text) override { text = Newspaper::Data::IndentConvert(m_r.Text()); }

private:
    ByteReader& m_r;
};

// One of the rows that fit, else the kind's first.
template <class T, class Fits>
Row<T> Draw(const OrderedMap<int32_t, Row<T>>& rows, std::string_view complaint, Fits fits) {
    std::vector<Row<T>> candidates;
    for (const auto& [typeId, row] : rows) {
        if (fits(*row)) candidates.push_back(row);
    }
    if (candidates.empty()) {
        LogInfo(std::string(complaint));
        if (rows.Empty()) return nullptr;
        candidates.push_back(rows.At(0).second);
    }
    const int32_t index = Phone::Current().GameRandom().Int(0, static_cast<int32_t>(candidates.size()));
    return candidates[static_cast<std::size_t>(index)];
}

bool IsOverAWeekAgo(DateTime prevPlay) { return prevPlay.AddDays(7) < ServerData::Now(); }

constexpr std::string_view UNDISCLOSED = "？？？";

struct PronounRow {
    std::string_view answer, pronoun;
};
constexpr PronounRow genderConvertList[] = {
    {"オス", "彼"}, {"メス", "彼女"}, {UNDISCLOSED, UNDISCLOSED}, {"どちらでもない", "ヤツ"}};

constexpr auto DefaultAnswerConvertList = MakeTable<ID, std::string_view>({
    {ID::GENDER, "ヤツ"},
    {ID::AGE, "㊙歳"},
    {ID::BIRTH_PLACE, "地球"},
    {ID::FAVORITE_FOOD, "食べ物"},
    {ID::FAVORITE_ANIMAL, "動物"},
});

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

void Newspaper::No1CopyData::Visit(Fields& fields) { fields(m_copyType)(m_text); }
void Newspaper::No1HeadingData::Visit(Fields& fields) { fields(m_headingType)(m_text1)(m_text2); }
void Newspaper::No1TextData::Visit(Fields& fields) { fields(m_headingType)(m_textType).Article(m_text); }
void Newspaper::No2_3HeadingData::Visit(Fields& fields) { fields(m_headingType)(m_text); }
void Newspaper::No2_3TextData::Visit(Fields& fields) { fields(m_textType).Article(m_text); }
void Newspaper::BiriCopyData::Visit(Fields& fields) { fields(m_copyType)(m_text1)(m_text2); }
void Newspaper::BiriHeadingData::Visit(Fields& fields) { fields(m_text); }
void Newspaper::BiriTextData::Visit(Fields& fields) { fields(m_copyType)(m_textType).Article(m_text); }

std::shared_ptr<Newspaper::Data> Newspaper::Data::GetData(int32_t id, int32_t type, int32_t typeId,
                                                          std::string_view param) {
    std::shared_ptr<Data> data = Make(id, type, typeId);
    if (data) data->Parse(Split(param, std::string_view(&SEPARATOR_CHAR, 1)));
    return data;
}

std::shared_ptr<Newspaper::Data> Newspaper::Data::Make(int32_t id, int32_t type, int32_t typeId) {
    const std::optional<Type> known = EnumFrom<Type>(type);
    if (!known) return nullptr;
    std::shared_ptr<Data> data;
    switch (*known) {
        case Type::NO1_COPY: data = std::make_shared<No1CopyData>(); break;
        case Type::NO1_HEADING: data = std::make_shared<No1HeadingData>(); break;
        case Type::NO1_TEXT: data = std::make_shared<No1TextData>(); break;
        case Type::NO2_3_HEADING: data = std::make_shared<No2_3HeadingData>(); break;
        case Type::NO2_3_TEXT: data = std::make_shared<No2_3TextData>(); break;
        case Type::BIRI_COPY: data = std::make_shared<BiriCopyData>(); break;
        case Type::BIRI_HEADING: data = std::make_shared<BiriHeadingData>(); break;
        case Type::BIRI_TEXT: data = std::make_shared<BiriTextData>(); break;
    }
    data->m_id = id;
    data->m_type = *known;
    data->m_typeId = typeId;
    return data;
}

std::string Newspaper::Data::IndentConvert(std::string_view text) { return Replace(text, "\\n", "\n"); }

void Newspaper::Data::Parse(const std::vector<std::string>& fields) {
    Parser parser(fields);
    Visit(parser);
}

void Newspaper::Data::OnWrite(ByteWriter& w) const {
    w.Int32(m_id);
    w.Int32(static_cast<int32_t>(m_type));
    w.Int32(m_typeId);
    Writer writer(w);
    const_cast<Data*>(this)->Visit(writer);  // which changes nothing
}

void Newspaper::Data::OnRead(ByteReader& r) {
    Reader reader(r);
    Visit(reader);
}

Newspaper::No1CopyType Newspaper::GetNo1CopyType(bool all1st, bool lastRev, int32_t dif1_2) {
    if (all1st) return No1CopyType::ALL_1;
    if (lastRev) return No1CopyType::REVERSE;
    if (dif1_2 > 999) return No1CopyType::GREAT;
    return dif1_2 < 201 ? No1CopyType::NEAR : No1CopyType::OTHER;
}

Newspaper::No1HeadingType Newspaper::GetNo1HeadingType(bool firstTime, int32_t conWin, DateTime prevPlay,
                                                       int32_t prevRank) {
    if (firstTime) return No1HeadingType::FIRST_TIME;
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
    if (conLose > 1) return BiriCopyType::CON_LOSE;
    if (IsOverAWeekAgo(prevPlay)) return BiriCopyType::ONE_WEEK_OVER;
    if (prevRank == 1) return BiriCopyType::PREV_1;
    return prevRank == 2 || prevRank == 3 ? BiriCopyType::PREV_2_3 : BiriCopyType::OTHER;
}

Row<Newspaper::No1CopyData> Newspaper::GetNo1CopyData(No1CopyType type) const {
    return Draw(m_no1CopyDatas, Format("GetNo1CopyData Error not found type:{0}", EnumName(type)),
                [&](const No1CopyData& row) { return row.m_copyType == type; });
}

Row<Newspaper::No1HeadingData> Newspaper::GetNo1HeadingData(No1HeadingType type) const {
    return Draw(m_no1HeadingDatas, Format("GetNo1HeadingData Error not found type:{0}", EnumName(type)),
                [&](const No1HeadingData& row) { return row.m_headingType == type; });
}

Row<Newspaper::No1TextData> Newspaper::GetNo1TextData(No1HeadingType headingType, TextType textType) const {
    return Draw(m_no1TextDatas,
                Format("GetNo1TextData Error not found headingType:{0} textType:{1}", EnumName(headingType),
                       EnumName(textType)),
                [&](const No1TextData& row) {
                    return row.m_headingType == headingType && row.m_textType == textType;
                });
}

Row<Newspaper::No2_3HeadingData> Newspaper::GetNo2_3HeadingData(No2_3HeadingType type) const {
    return Draw(m_no2_3HeadingDatas, Format("GetNo2_3HeadingData Error not found t:{0}", EnumName(type)),
                [&](const No2_3HeadingData& row) { return row.m_headingType == type; });
}

Row<Newspaper::No2_3TextData> Newspaper::GetNo2_3TextData(No2_3TextType type) const {
    return Draw(m_no2_3TextDatas, Format("GetNo2_3TextData Error not found t:{0}", EnumName(type)),
                [&](const No2_3TextData& row) { return row.m_textType == type; });
}

Row<Newspaper::BiriCopyData> Newspaper::GetBiriCopyData(BiriCopyType type) const {
    return Draw(m_biriCopyDatas, Format("GetBiriCopyData Error not found t:{0}", EnumName(type)),
                [&](const BiriCopyData& row) { return row.m_copyType == type; });
}

Row<Newspaper::BiriHeadingData> Newspaper::GetBiriHeadingData() const {
    return Draw(m_biriHeadingDatas, "GetBiriHeadingData Error not found",
                [](const BiriHeadingData& row) { return row.m_typeId != BIRI_HEADING_SAME_RATE_ID; });
}

Row<Newspaper::BiriHeadingData> Newspaper::GetBiriHeadingData(int32_t typeId) const {
    const Row<BiriHeadingData> row = m_biriHeadingDatas.Get(typeId);
    return row ? row : GetBiriHeadingData();
}

Row<Newspaper::BiriTextData> Newspaper::GetBiriTextData(BiriCopyType copyType, TextType textType) const {
    return Draw(
        m_biriTextDatas,
        Format("GetBiriTextData Error not found coppyType:{0} textType:{1}", EnumName(copyType),
               EnumName(textType)),
        [&](const BiriTextData& row) { return row.m_copyType == copyType && row.m_textType == textType; });
}

std::string Newspaper::ConvertGenderForNewsPaper(std::string_view answerName) {
    for (const PronounRow& row : genderConvertList) {
        if (row.answer == answerName) return std::string(row.pronoun);
    }
    return "ヤツ";
}

std::string Newspaper::ConvertDefaultForNewsPaper(ID question, std::string_view answerName) {
    return std::string(answerName == UNDISCLOSED ? DefaultAnswerConvertList[question] : answerName);
}

// In one pass: a name that looks like a macro stays a name.
std::string Newspaper::ConvertMacro(std::string text, const Player& first,
                                    const std::optional<Player>& second, const std::optional<Player>& third,
                                    const Player& last, const Numbers& numbers) {
    const std::pair<std::string_view, int32_t> counts[] = {
        {CONVERT_MACRO_DIF_1_2, numbers.dif1_2},
        {CONVERT_MACRO_DIF_1_W, numbers.dif1_w},
        {CONVERT_MACRO_HEIGH_SCORE_INDEX_1, numbers.hs_index_1 + 1},
        {CONVERT_MACRO_LOW_SCORE_INDEX_1, numbers.ls_index_1 + 1},
        {CONVERT_MACRO_HEIGH_SCORE_INDEX_W, numbers.hs_index_biri + 1},
        {CONVERT_MACRO_LOW_SCORE_INDEX_W, numbers.ls_index_biri + 1}};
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
        if (end == text.npos) break;
        const auto value = valueOf(std::string_view(text).substr(start, end + 1 - start));
        if (value) text.replace(start, end + 1 - start, *value);
        start += value ? value->size() : 1;
    }
    return text;
}

template <class Self, class Visit>
void Newspaper::EachKind(Self& self, Visit visit) {
    visit(self.m_no1CopyDatas);
    visit(self.m_no1HeadingDatas);
    visit(self.m_no1TextDatas);
    visit(self.m_no2_3HeadingDatas);
    visit(self.m_no2_3TextDatas);
    visit(self.m_biriCopyDatas);
    visit(self.m_biriHeadingDatas);
    visit(self.m_biriTextDatas);
}

void Newspaper::Add(const std::shared_ptr<Data>& data) {
    EachKind(*this, [&]<class T>(Rows<T>& rows) {
        if (auto row = std::dynamic_pointer_cast<T>(data)) rows.Set(data->m_typeId, row);
    });
}

void Newspaper::SetExists() {
    _exists = true;
    EachKind(*this, [&](const auto& rows) { _exists = _exists && !rows.Empty(); });
}

void Newspaper::ReadResponseData(const MyJsonObject* responseData) {
    if (!responseData) return;
    NewRows<Data> all;
    EachRow(responseData, [&](const MyJsonObject& row) {
        const auto data = Data::GetData(row.GetFieldInt("id"), row.GetFieldInt("type"),
                                        row.GetFieldInt("type_id"), row.GetFieldString("param"));
        if (data) all.push_back(data);
    });
    OnSetDefault();
    for (const auto& data : all) Add(data);
    SetExists();
}

void Newspaper::OnSetDefault() {
    EachKind(*this, [](auto& rows) { rows.Clear(); });
    _exists = false;
}

void Newspaper::OnWrite(ByteWriter& w) {
    EachKind(*this, [&](const auto& rows) {
        w.Int32(static_cast<int32_t>(rows.Size()));
        for (const auto& [typeId, row] : rows) row->OnWrite(w);
    });
}

void Newspaper::OnRead(ByteReader& r, const std::string& readVersion) {
    if (!IsReadable(readVersion)) return;
    OnSetDefault();
    for (std::size_t kind = 0; kind < EnumValues<Data::Type>().size(); ++kind) {
        for (int32_t left = r.Count(13); left > 0 && r.Ok(); --left) {
            const int32_t id = r.Int32();
            const int32_t type = r.Int32();
            const int32_t typeId = r.Int32();
            const auto data = Data::Make(id, type, typeId);
            if (!data) return r.Fail();
            data->OnRead(r);
            Add(data);
        }
    }
    SetExists();
}

}  // namespace game
