// MessagePack, a compact form of lists and named values:
//
//     std::string bytes = EncodePack(PackMap{{"os_code", 1}, {"result", PackList{"a", "b"}}});
//     std::optional<PackValue> reply = DecodePack(bytes);
//     const PackValue* mode = reply->Find("result_send_mode");
//
// Nothing is decoded from bytes that aren't whole, go too deep or name a value by anything but a text.
#pragma once
#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace engine {

struct PackValue;
using PackList = std::vector<PackValue>;
using PackMap = std::vector<std::pair<std::string, PackValue>>;  // in the order in which it is written

struct PackValue {
    std::variant<std::monostate, bool, std::int64_t, double, std::string, PackList, PackMap> value;

    PackValue() = default;  // nil
    PackValue(const char* text) : value(std::string(text)) {}
    PackValue(std::string text) : value(std::move(text)) {}
    PackValue(std::integral auto number) : value(static_cast<std::int64_t>(number)) {}
    PackValue(bool flag) : value(flag) {}
    PackValue(double number) : value(number) {}
    PackValue(PackList list) : value(std::move(list)) {}
    PackValue(PackMap map) : value(std::move(map)) {}

    const std::string* Text() const { return std::get_if<std::string>(&value); }  // null: something else
    const std::int64_t* Number() const { return std::get_if<std::int64_t>(&value); }
    const PackList* List() const { return std::get_if<PackList>(&value); }
    const PackMap* Map() const { return std::get_if<PackMap>(&value); }
    const PackValue* Find(std::string_view key) const;  // of a map; null when absent
    bool operator==(const PackValue& other) const { return value == other.value; }
};

std::string EncodePack(const PackValue& value);
std::optional<PackValue> DecodePack(std::string_view bytes);

}  // namespace engine
