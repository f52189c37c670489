#include "game/master/MasterTable.h"

#include "engine/base/Text.h"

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

std::string ReadLines(const MyJsonObject& row, std::string_view key) {
    return Replace(Replace(row.GetFieldString(key), "\\r", "\r"), "\\n", "\n");
}

std::string ReadPlainLines(const MyJsonObject& row, std::string_view key) {
    return Replace(Replace(row.GetFieldString(key), "\\r\\n", "\n"), "\\n", "\n");
}

}  // namespace game
