/*
 * Turns text from a reply into dates, numbers and texts with real line breaks. A date or number
 * that can't be parsed throws JsonFormatError with the failing text in its message.
 */
#include "game/master/MasterTable.h"

#include "engine/base/Text.h"
#include "game/core/Util.h"

namespace game {

DateTime ReadDate(const MyJsonObject& row, std::string_view key) {
    const std::string text = row.GetFieldString(key);
    const std::optional<DateTime> date = DateTime::Parse(text);
    if (!date) throw JsonFormatError("no date in \"" + std::string(key) + "\": " + text);
    return *date;
}

int32_t ReadNumber(std::string_view text) {
    const std::optional<int32_t> number = ParseInt(text);
    if (!number) throw JsonFormatError("no number: " + std::string(text));
    return *number;
}

// The doubled backslashes match a written backslash and letter, two characters that become one
// control character.
std::string ToLines(std::string_view text) { return Replace(Replace(text, "\\r", "\r"), "\\n", "\n"); }

std::string ReadLines(const MyJsonObject& row, std::string_view key) {
    return ToLines(row.GetFieldString(key));
}

std::string ReadPlainLines(const MyJsonObject& row, std::string_view key) {
    return Util::ReplaceNewLineStr(row.GetFieldString(key));
}

}  // namespace game
