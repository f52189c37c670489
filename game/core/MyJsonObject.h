// The JSON of the server link: compact text in, values read by key, compact text out. Texts stay as they
// stood between their quotes; a number may also come as a text.
//
//     MyJsonObject reply(text);
//     if (const MyJsonObject* life = reply["life_data"]) m_max = life->GetFieldInt("life_max", 0);
#pragma once
#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/base/OrderedMap.h"
#include "game/Game.h"

namespace game {

// A value is not of the kind that its reader asked for. Whoever applies a reply catches it and counts the
// reply as failed.
struct JsonFormatError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

class MyJsonObject {
public:
    ENUM(Type, NULL_ = 0, STRING = 1, NUMBER = 2, OBJECT = 3, ARRAY = 4, BOOL = 5);
    static constexpr int32_t MAX_DEPTH = 1000;

    MyJsonObject() = default;
    explicit MyJsonObject(Type type_) : type(type_) {}
    explicit MyJsonObject(bool value) : type(Type::BOOL), b(value) {}
    explicit MyJsonObject(float value) : MyJsonObject(static_cast<double>(value)) {}
    explicit MyJsonObject(double value) : type(Type::NUMBER), n(value) {}
    explicit MyJsonObject(int32_t value) : MyJsonObject(static_cast<double>(value)) {}
    explicit MyJsonObject(int64_t value) : MyJsonObject(static_cast<double>(value)) {}
    explicit MyJsonObject(const OrderedMap<std::string, std::string>& texts);
    explicit MyJsonObject(std::string_view text);  // parses it; what can't be read is NULL_ and a warning
    explicit MyJsonObject(const char* text) : MyJsonObject(std::string_view(text)) {}
    explicit MyJsonObject(const std::string& text) : MyJsonObject(std::string_view(text)) {}

    static MyJsonObject nullJO() { return {}; }
    static MyJsonObject obj() { return MyJsonObject(Type::OBJECT); }
    static MyJsonObject arr() { return MyJsonObject(Type::ARRAY); }
    static MyJsonObject str_(std::string_view contents);  // a text, stored as given

    bool HasField(std::string_view key) const { return GetField(key) != nullptr; }
    const MyJsonObject* GetField(
        std::string_view key) const;  // the first of this key; null when there is none
    const MyJsonObject* operator[](std::string_view key) const { return GetField(key); }
    const MyJsonObject* operator[](const char* key) const { return GetField(key); }
    const MyJsonObject& operator[](int32_t position) const { return list.at(static_cast<size_t>(position)); }
    int32_t GetSize() const { return static_cast<int32_t>(list.size()); }

    // The default stands for an absent key only. A value of another kind throws JsonFormatError.
    int32_t GetFieldInt(std::string_view key, int32_t defValue = 0) const;
    int64_t GetFieldLong(std::string_view key, int64_t defValue = 0) const;
    float GetFieldFloat(std::string_view key, float defValue = 0.0f) const;
    bool GetFieldBool(std::string_view key, bool defValue = false) const;
    std::string GetFieldString(std::string_view key, std::string_view defValue = {}) const;
    std::string GetFieldUrl(std::string_view key, std::string_view defValue = {}) const;

    void Add(MyJsonObject node);  // makes this an ARRAY
    void AddField(bool value) { Add(MyJsonObject(value)); }
    void AddField(float value) { Add(MyJsonObject(value)); }
    void AddField(int32_t value) { Add(MyJsonObject(value)); }
    void AddField(std::string_view name, MyJsonObject node);  // makes this an OBJECT
    void AddField(std::string_view name, bool value) { AddField(name, MyJsonObject(value)); }
    void AddField(std::string_view name, float value) { AddField(name, MyJsonObject(value)); }
    void AddField(std::string_view name, int32_t value) { AddField(name, MyJsonObject(value)); }
    void AddField(std::string_view name, int64_t value) { AddField(name, MyJsonObject(value)); }
    void AddField(std::string_view name, std::string_view text) { AddField(name, str_(text)); }
    void AddField(std::string_view name, const std::string& text) { AddField(name, str_(text)); }
    void AddField(std::string_view name, const char* text) { AddField(name, str_(text)); }
    void SetField(std::string_view name, MyJsonObject node);  // a key that exists moves to the end
    void Merge(const MyJsonObject& other);
    void Clear() { *this = {}; }
    MyJsonObject Copy() const { return MyJsonObject(ToString()); }

    std::string print(int32_t depth = 0) const;
    std::string ToString() const { return print(); }
    OrderedMap<std::string, std::string> ToDictionary() const;

    Type type = Type::NULL_;
    std::vector<MyJsonObject> list;
    std::vector<std::string> keys;  // key i names child i of an OBJECT
    std::string str;                // the text between the quotes; escapes are not decoded
    double n = 0.0;
    bool b = false;

private:
    class Parser;
    void Print(std::string& out, int32_t depth) const;
    MyJsonObject* Find(std::string_view key);
    std::string Unquoted() const;
};

}  // namespace game
