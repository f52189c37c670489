// Hands the messages of a channel to the receivers of their keys. One whose receiver is off stays queued, in
// its place, until the receiver is on.
//
//     m_messages.Add(STOP, Bind(this, &Game::OnStop), false, {.numbers = 2, .senderField = 0});
//     m_messages.SetActive(STOP, true);
//     m_messages.Dispatch(m_minigameId);  // once a frame
#pragma once
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <span>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Text.h"
#include "engine/kernel/Action.h"
#include "game/Game.h"

namespace game {

// The number of a kind of message: an int or an enumerator.
struct MessageKey {
    MessageKey(int32_t key) : number(key) {}
    template <Enumeration Key>
    MessageKey(Key key) : number(static_cast<int32_t>(key)) {}

    int32_t number;
};

// A field of a text to send: a number, a text, or nothing (null), which adds no field.
class MessageItem {
public:
    MessageItem(std::nullptr_t) {}
    MessageItem(const char* text) : MessageItem(text ? std::optional<std::string>(text) : std::nullopt) {}
    MessageItem(std::string text) : m_text(std::move(text)) {}
    MessageItem(std::optional<std::string> text) : m_text(std::move(text)) {}
    template <class T>
        requires std::is_arithmetic_v<T>
    MessageItem(T value) : m_text(ToText(value)) {}
    const std::optional<std::string>& Text() const { return m_text; }

private:
    std::optional<std::string> m_text;
};

std::string MessageText(std::span<const MessageItem> fields);  // joined by ","

// The fields of a message's text, and who sent it. They come from another phone: there may be too few, and
// they may say anything.
class MessageFields : public std::vector<std::string> {
public:
    static constexpr std::string_view DELIMITER = ",";

    MessageFields() = default;
    explicit MessageFields(std::string_view text) : std::vector<std::string>(Split(text, DELIMITER)) {}

    // The field as a number, "True" or "False" in any letter case, or text; `otherwise` when it is missing,
    // empty or none of that kind.
    template <class T>
    T Get(size_t index, T otherwise) const {
        if (index >= size() || (*this)[index].empty()) return otherwise;
        const std::string& field = (*this)[index];
        if constexpr (std::is_same_v<T, bool>) {
            std::string word = ToLower(Trim(field));
            return word == "true" || (word != "false" && otherwise);
        } else if constexpr (std::is_same_v<T, int32_t>) {
            return ParseInt(field).value_or(otherwise);
        } else if constexpr (std::is_same_v<T, float>) {
            return ParseFloat(field).value_or(otherwise);
        } else {
            return field;
        }
    }
    bool IsFrom(int32_t userId) const { return isOwn || (senderUserId == userId && userId != -1); }

    int32_t senderUserId = -1;  // as the room server vouches for it
    bool isOwn = false;
    bool isFromMaster = false;
};

// What must hold before a receiver hears of a message; others are dropped.
struct MessageCheck {
    int32_t numbers = 0;       // so many fields from the first on are there and finite numbers
    int32_t senderField = -1;  // this field names the sender; nobody speaks for others
};

class MessageTable {
public:
    using Receiver = Action<const MessageFields&>;

    static constexpr std::string_view DROPPED =
        "a message that can't be right was dropped, key ";  // a warning

    void Add(MessageKey key, Receiver receiver, bool active = true,
             MessageCheck check = {});            // or replaces it
    void SetActive(MessageKey key, bool active);  // nothing for a key without a receiver
    void SetAllActive(bool active);
    void Clear() { m_rows.Clear(); }
    void Dispatch(int32_t channel);

private:
    struct Row {
        Receiver receiver;
        bool active = true;
        MessageCheck check;
    };
    OrderedMap<int32_t, Row> m_rows;
};

}  // namespace game
