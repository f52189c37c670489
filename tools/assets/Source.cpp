/*
 * Reads size sheets and fills SVG templates with the values they give. ReadSheet() turns a
 * drawing's line into a SheetLine; ReadSvg() adds size and name to its values and hands the
 * template to FillIn(). FillIn() calls back for included parts, and the callback runs FillIn() on
 * them with the same values. Wrong sheet lines are reported on the spot, whereas FillIn() only
 * leaves a message in error, which ReadSvg() reports.
 */
#include "tools/assets/Source.h"

#include <charconv>
#include <cmath>
#include <cstdio>
#include <optional>
#include <utility>

namespace workshop {
namespace {

namespace fs = std::filesystem;

// Eight levels, counting pictures, are let through; the ninth is an error.
constexpr int DEEPEST_INCLUDE = 8;

// Whole numbers come out without a decimal point: 36.0 gives "36".
std::string Text(double number) {
    char text[32];
    std::snprintf(text, sizeof text, "%.6g", number);
    return text;
}

// The whole text has to be a number: "12px" and " 12" give nothing. "inf" and "nan" do pass, which
// is why Value() and ReadSheet() check further.
std::optional<double> ToNumber(std::string_view text) {
    double number = 0.0;
    const auto result = std::from_chars(text.data(), text.data() + text.size(), number);
    if (text.empty() || result.ec != std::errc() || result.ptr != text.data() + text.size())
        return std::nullopt;
    return number;
}

// Sums of numbers and keys: + - * / ( ).
class Sum {
public:
    // Text and values are only referred to and must outlive the sum. Terms() calls Factors(),
    // which calls Single(), so * and / bind before + and -.
    Sum(std::string_view text, const Values& values) : m_text(text), m_values(values) {}
    // Leftover text as in "2 3" fails, and so does 1/0. Nothing rewinds m_at, so a Sum can give
    // its value only once.
    std::optional<double> Value() {
        const double value = Terms();
        if (!m_good || Next() != '\0' || !std::isfinite(value)) return std::nullopt;
        return value;
    }

private:
    char Next() {
        while (m_at < m_text.size() && m_text[m_at] == ' ') ++m_at;
        return m_at < m_text.size() ? m_text[m_at] : '\0';
    }
    double Terms() {
        double value = Factors();
        for (char sign = Next(); sign == '+' || sign == '-'; sign = Next()) {
            ++m_at;
            const double other = Factors();
            value = sign == '+' ? value + other : value - other;
        }
        return value;
    }
    double Factors() {
        double value = Single();
        for (char sign = Next(); sign == '*' || sign == '/'; sign = Next()) {
            ++m_at;
            const double other = Single();
            value = sign == '*' ? value * other : value / other;
        }
        return value;
    }
    double Single() {
        const char first = Next();
        if (first == '-') {
            ++m_at;
            return -Single();
        }
        if (first == '(') {
            ++m_at;
            const double value = Terms();
            if (Next() != ')') m_good = false;
            ++m_at;
            return value;
        }
        // A dash ends the word, so "my-key" reads as my minus key.
        const size_t begin = m_at;
        while (m_at < m_text.size() && (std::isalnum(static_cast<unsigned char>(m_text[m_at])) ||
                                        m_text[m_at] == '_' || m_text[m_at] == '.'))
            ++m_at;
        const std::string word(m_text.substr(begin, m_at - begin));
        const auto known = m_values.find(word);
        // A key wins over a number spelled alike. Its value has to be a plain number, since a sum
        // in it isn't worked out. On failure 0 stands in and m_good remembers it, so parsing can
        // run on.
        const std::optional<double> number = ToNumber(known == m_values.end() ? word : known->second);
        if (!number) m_good = false;
        return number.value_or(0.0);
    }

    std::string_view m_text;
    const Values& m_values;
    size_t m_at = 0;
    bool m_good = true;
};

// Blanks part words; quotes keep them together: text="GO !".
std::vector<std::string> Words(std::string_view line) {
    std::vector<std::string> words;
    std::string word;
    // any tells an empty quoted word, which counts, from no word at all.
    bool quoted = false, any = false;
    for (size_t i = 0; i < line.size(); ++i) {
        const char c = line[i];
        if (c == '"') {
            quoted = !quoted;
            any = true;
        } else if (!quoted && (c == ' ' || c == '\t' || c == '\r')) {
            if (any) words.push_back(std::move(word));
            word.clear();
            any = false;
        } else if (!quoted && c == '#' && !any &&
                   (words.empty() || i + 1 == line.size() || line[i + 1] == ' ')) {
            // A # in first place comments out the line; later it needs a space or the line's end
            // behind it. In fill=#fff it belongs to the word.
            return words;
        } else {
            word += c;
            any = true;
        }
    }
    if (any) words.push_back(std::move(word));
    return words;
}

}  // namespace

// Falls back without a report, also when the key is there but its value isn't a plain number.
float SheetLine::Number(const std::string& key, float otherwise) const {
    const auto found = values.find(key);
    if (found == values.end()) return otherwise;
    return static_cast<float>(ToNumber(found->second).value_or(otherwise));
}

Sheet ReadSheet(Workshop& workshop, const fs::path& folder) {
    Sheet sheet;
    sheet.file = folder / "sheet.txt";
    const std::string text = ReadText(workshop, sheet.file);
    // What @set gives is copied into the lines below it, where a line's own keys replace it. Lines
    // above don't get it.
    Values common;
    int number = 0;
    for (size_t begin = 0; begin < text.size();) {
        const size_t end = std::min(text.find('\n', begin), text.size());
        const std::vector<std::string> words = Words(std::string_view(text).substr(begin, end - begin));
        begin = end + 1;
        // Blank lines count too, so the number in a message matches the file.
        ++number;
        if (words.empty()) continue;
        const auto fail = [&](const std::string& message) {
            workshop.Fail(sheet.file.string() + ":" + std::to_string(number), message);
        };
        SheetLine line;
        line.name = words[0];
        size_t first = 3;
        if (words[0] == "@set") {
            first = 1;
        } else {
            const std::optional<double> width = words.size() > 1 ? ToNumber(words[1]) : std::nullopt;
            const std::optional<double> height = words.size() > 2 ? ToNumber(words[2]) : std::nullopt;
            // Written as !(x >= 1.0), the test also catches nan, for which >= is false.
            if (!width || !height || !(*width >= 1.0) || !(*height >= 1.0) || *width > 8192.0 ||
                *height > 8192.0) {
                fail("a line is: name width height [key=value ...]");
                continue;
            }
            line.width = static_cast<float>(*width);
            line.height = static_cast<float>(*height);
            line.values = common;
        }
        if (words[0] == "@font") {
            sheet.fontSize = line.width;
            sheet.fontHeight = line.height;
            continue;
        }
        Values& values = words[0] == "@set" ? common : line.values;
        for (size_t i = first; i < words.size(); ++i) {
            const size_t equals = words[i].find('=');
            if (equals == std::string::npos) {
                fail("\"" + words[i] + "\" is no key=value");
                continue;
            }
            // Only the first = parts key and value: a=b=c gives a the value b=c. A key that comes
            // again replaces the earlier one.
            values[words[i].substr(0, equals)] = words[i].substr(equals + 1);
        }
        if (words[0] != "@set") sheet.lines.push_back(std::move(line));
    }
    return sheet;
}

std::string FillIn(const std::string& text, const Values& values,
                   const std::function<std::string(const std::string&)>& include, std::string& error) {
    std::string result;
    size_t at = 0;
    while (true) {
        const size_t open = text.find('{', at);
        const size_t close = open == std::string::npos ? open : text.find('}', open);
        if (close == std::string::npos) break;
        result.append(text, at, open - at);
        const std::string inner = text.substr(open + 1, close - open - 1);
        at = close + 1;
        // Names with a colon have to be caught before the test for style sheets below. A picture
        // keeps its prefix, by which ReadSvg() tells it from a part.
        if (inner == "palette" || inner.starts_with("picture:")) {
            result += include(inner);
            continue;
        }
        if (inner.starts_with("include:")) {
            result += include(inner.substr(8));
            continue;
        }
        // Braces of a style sheet hold colons.
        if (inner.find_first_of(":;\n{") != std::string::npos || inner.empty()) {
            // Only the brace itself is passed over, so keys inside a rule still get filled:
            // .a{fill:{color}} yields ".a{", then "fill:" and the colour, and the last brace is
            // copied as text.
            result += "{";
            at = open + 1;
            continue;
        }
        // The whole name is looked up first, then worked out as a sum, then replaced by what
        // follows the bar. With w at 50, {w-14} gives 36. Inserted values aren't searched for
        // braces again.
        const size_t bar = inner.find('|');
        const std::string wanted = inner.substr(0, bar);
        if (const auto known = values.find(wanted); known != values.end()) {
            result += known->second;
        } else if (const std::optional<double> sum = Sum(wanted, values).Value()) {
            result += Text(*sum);
        } else if (bar != std::string::npos) {
            result += inner.substr(bar + 1);
        } else {
            error = "nobody gives {" + inner + "} a value";
        }
    }
    return result.append(text, at);
}

// What stands between <svg> and </svg>.
static std::string WithoutFrame(const std::string& svg) {
    const size_t begin = svg.find('>', svg.find("<svg")), end = svg.rfind("</svg>");
    // Text without an opening or closing svg tag is returned whole.
    return begin < end && end != std::string::npos ? svg.substr(begin + 1, end - begin - 1) : svg;
}

std::string ReadSvg(Workshop& workshop, const fs::path& folder, const SheetLine& line,
                    const std::string& file, bool& isMissing) {
    const fs::path shared = workshop.sources() / "atlas" / "shared";
    // find() reads this anew on each call, so parts that a picture includes are looked for beside
    // that picture first. include() puts the old folder back afterwards.
    fs::path here = folder;  // inside a picture, its own
    const auto find = [&](const std::string& name) {
        const fs::path own = here / name;
        return fs::exists(own) ? own : shared / name;
    };
    const auto from = line.values.find("from");
    const fs::path path = from != line.values.end() ? find(from->second + ".svg") : folder / (file + ".svg");
    // Tells the caller an absent drawing from a failed one, since both return an empty text.
    isMissing = !fs::exists(path);
    if (isMissing) return {};
    Values values = line.values;
    // Set after the copy, so these three win over keys of the same name in the sheet.
    values["w"] = Text(line.width);
    values["h"] = Text(line.height);
    values["name"] = line.name;

    int depth = 0;
    std::string error;
    std::function<std::string(const std::string&)> include = [&](const std::string& name) -> std::string {
        if (depth >= DEEPEST_INCLUDE) {
            error = name + ".svg.inc includes itself";
            return {};
        }
        const bool isPicture = name.starts_with("picture:");
        const fs::path part =
            isPicture ? workshop.sources() / "atlas" / (name.substr(8) + ".svg") : find(name + ".svg.inc");
        if (!fs::exists(part)) {
            error = part.string() + " is missing";
            return {};
        }
        ++depth;
        const fs::path outside = std::exchange(here, isPicture ? part.parent_path() : here);
        // A picture is filled with the values of the outer line, including its w and h.
        std::string text = FillIn(ReadText(workshop, part), values, include, error);
        if (isPicture) text = WithoutFrame(text);
        here = outside;
        --depth;
        return text;
    };
    std::string svg = FillIn(ReadText(workshop, path), values, include, error);
    if (error.empty()) return svg;
    workshop.Fail(path, "for \"" + line.name + "\": " + error);
    return {};
}

}  // namespace workshop
