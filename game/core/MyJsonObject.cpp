/*
 * Turns compact JSON text into a tree of nodes, reads typed values out of it by key and prints it
 * again. Parsing takes two steps: Scan notes where the keys and children of the brackets lie, then
 * Value builds the nodes from those pieces, going down into the children. Escapes are left
 * undecoded, so a text keeps its backslashes from parsing to printing. The number and bool readers
 * look up the field, convert it and throw JsonFormatError through Mismatch when it doesn't fit. An
 * object's names and values sit in two parallel vectors, which must change together.
 */
#include "game/core/MyJsonObject.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Text.h"
#include "engine/kernel/Log.h"

namespace game {

// One scan finds where the containers' children lie; then every value is made from its own piece of the text.
class MyJsonObject::Parser {
public:
    explicit Parser(std::string_view text) : m_text(text) {}

    MyJsonObject Parse() {
        // A text that opens with anything but a bracket is taken as one plain value and needs no
        // scan.
        if (!m_text.empty() && (m_text[0] == '[' || m_text[0] == '{')) Scan();
        return Value(0, m_text.size(), 0);
    }

private:
    // A half-open range of m_text: from is included, to is not.
    struct Piece {
        size_t from, to;
    };
    // start is the position of the delimiter before the key or value: the opening bracket, a comma
    // or a colon.
    struct Container {
        size_t start;  // of the key or value at hand
        bool inValue = false;
        std::vector<Piece> keys, children;
    };

    // Brackets are matched whatever their kind, and those in quotes don't count.
    void Scan() {
        std::vector<size_t> open;
        bool inQuotes = false;
        for (size_t i = 0; i < m_text.size(); ++i) {
            char c = m_text[i];
            // The character after a backslash is skipped, so an escaped quote doesn't end the text
            // it stands in.
            if (c == '\\') {
                ++i;
            } else if (c == '"') {
                inQuotes = !inQuotes;
            } else if (inQuotes) {
                continue;
            } else if (c == '[' || c == '{') {
                // Indexes are kept instead of pointers because m_containers may move its elements
                // as it grows.
                open.push_back(m_containers.size());
                m_containers.emplace_back(i, Container{i});
            } else if (c == ':' || c == ',' || c == ']' || c == '}') {
                // open has an entry here: the text began with a bracket, and the scan returns as
                // soon as the last one closes.
                Container& container = m_containers[open.back()].second;
                if (c == ':') {
                    // Only a child's first colon ends its key; later ones outside quotes stay in
                    // the value.
                    if (!container.inValue) CutKey(container, i);
                    if (!container.inValue) container.start = i;
                    container.inValue = true;
                    continue;
                }
                // In {"a":1} the colon set start to 4 and the bracket is at 6, so the child is 5
                // to 6. Empty brackets also get one child, an empty piece that Value makes a NULL_
                // node.
                container.children.push_back({container.start + 1, i});
                container.start = i;
                container.inValue = false;
                if (c != ',') open.pop_back();
                // Text after the outermost bracket is ignored. If the text breaks off earlier, the
                // open containers keep the children finished so far.
                if (open.empty()) return;
            }
        }
    }

    void CutKey(Container& container, size_t colon) {
        // The key is taken without its quotes: in {"a":1}, start 0 and colon 4 give 2 to 3. Fewer
        // than three positions leave no room for two quotes.
        if (colon >= container.start + 3) {
            container.keys.push_back({container.start + 2, colon - 1});
        } else {
            // An empty one, so that later keys still name their own values.
            LogInfo(ToText(static_cast<uint64_t>(colon)) + " - " +
                    ToText(static_cast<uint64_t>(m_text.size())));
            container.keys.push_back({colon, colon});
        }
    }

    // Scan stored the containers by rising position and Value goes depth first from left to right,
    // so m_next only has to move forward.
    const Container* ContainerAt(size_t position) {
        // Values are asked for in the order in which their brackets open.
        while (m_next < m_containers.size() && m_containers[m_next].first < position) ++m_next;
        if (m_next >= m_containers.size() || m_containers[m_next].first != position) return nullptr;
        return &m_containers[m_next].second;
    }

    MyJsonObject Value(size_t from, size_t to, int32_t depth) {
        std::string_view text = m_text.substr(from, to - from);
        MyJsonObject node;
        if (text.empty() || text == "null") return node;
        // No longer text can be one of the two words, so long ones aren't copied to lower case.
        // True and FALSE are accepted too.
        if (std::string word = text.size() <= 5 ? ToLower(text) : ""; word == "true" || word == "false")
            return MyJsonObject(word == "true");
        // Drops the first and last character, which are the quotes; a lone quote gives an empty
        // text.
        if (text[0] == '"') return str_(text.size() > 1 ? text.substr(1, text.size() - 2) : "");
        if (text[0] != '[' && text[0] != '{') {
            if (auto number = ParseDouble(text)) return MyJsonObject(*number);
            LogWarning("improper JSON formatting:" + std::string(text.substr(0, 100)));
            return node;
        }
        const Container* container = ContainerAt(from);
        // Containers nested deeper than MAX_DEPTH become NULL_ nodes, which bounds the recursion.
        if (!container || depth > MAX_DEPTH) return node;
        node.type = text[0] == '{' ? Type::OBJECT : Type::ARRAY;
        if (node.type == Type::OBJECT)
            for (Piece key : container->keys)
                node.keys.emplace_back(m_text.substr(key.from, key.to - key.from));
        node.list.reserve(container->children.size());
        for (Piece child : container->children) node.list.push_back(Value(child.from, child.to, depth + 1));
        // A text that ends right after a colon has a key without a child; cutting it keeps key i
        // naming child i.
        if (node.keys.size() > node.list.size()) node.keys.resize(node.list.size());
        return node;
    }

    std::string_view m_text;
    std::vector<std::pair<size_t, Container>> m_containers;  // by the position of the bracket
    size_t m_next = 0;
};

MyJsonObject::MyJsonObject(std::string_view text) { *this = Parser(text).Parse(); }

MyJsonObject::MyJsonObject(const OrderedMap<std::string, std::string>& texts) : type(Type::OBJECT) {
    for (const auto& [key, text] : texts) AddField(key, text);
}

MyJsonObject MyJsonObject::str_(std::string_view contents) {
    MyJsonObject node(Type::STRING);
    node.str = contents;
    return node;
}

// Among duplicate names the first wins. The result points into list, so adding or erasing children
// can invalidate it.
MyJsonObject* MyJsonObject::Find(std::string_view key) {
    if (type != Type::OBJECT) return nullptr;
    for (size_t i = 0; i < keys.size() && i < list.size(); ++i)
        if (keys[i] == key) return &list[i];
    return nullptr;
}

const MyJsonObject* MyJsonObject::GetField(std::string_view key) const {
    // The cast only lets both share one search; Find changes nothing.
    return const_cast<MyJsonObject*>(this)->Find(key);
}

// The part between the first two quotes of the printed value, or all of it when it has none.
std::string MyJsonObject::Unquoted() const {
    if (type == Type::STRING) return str.substr(0, str.find('"'));
    // For the object {"a":1} the first pair of quotes belongs to the key, so the result is a.
    std::string printed = print();
    size_t quote = printed.find('"');
    if (quote == std::string::npos) return printed;
    return printed.substr(quote + 1, printed.find('"', quote + 1) - quote - 1);
}

namespace {

// As this never returns, the readers can end with it and need no value to give back.
[[noreturn]] void Mismatch(std::string_view key, std::string_view wanted) {
    throw JsonFormatError("the value of \"" + std::string(key) + "\" is no " + std::string(wanted));
}

}  // namespace

int64_t MyJsonObject::GetFieldLong(std::string_view key, int64_t defValue) const {
    const MyJsonObject* field = GetField(key);
    if (!field) return defValue;
    // A double holds whole numbers directly. The bound stays below 2^63, beyond which the cast
    // would be undefined.
    if (field->type == Type::NUMBER && field->n == std::trunc(field->n) && std::abs(field->n) < 9.2e18)
        return static_cast<int64_t>(field->n);
    std::string text = field->Unquoted();
    // An empty ARRAY prints as nothing and counts as 0; an empty text in quotes goes on to
    // ParseLong.
    if (text.empty() && field->type != Type::STRING) return 0;
    if (auto value = ParseLong(text)) return *value;
    Mismatch(key, "whole number");
}

int32_t MyJsonObject::GetFieldInt(std::string_view key, int32_t defValue) const {
    int64_t value = GetFieldLong(key, defValue);
    // Narrowing changes a value that doesn't fit: 3000000000 would become -1294967296, so it
    // throws instead.
    if (value != static_cast<int32_t>(value)) Mismatch(key, "32-bit number");
    return static_cast<int32_t>(value);
}

float MyJsonObject::GetFieldFloat(std::string_view key, float defValue) const {
    const MyJsonObject* field = GetField(key);
    if (!field) return defValue;
    if (field->type == Type::NUMBER) return static_cast<float>(field->n);
    std::string text = field->Unquoted();
    if (text.empty() && field->type != Type::STRING) return 0.0f;
    if (auto value = ParseFloat(text)) return *value;
    Mismatch(key, "number");
}

bool MyJsonObject::GetFieldBool(std::string_view key, bool defValue) const {
    const MyJsonObject* field = GetField(key);
    if (!field) return defValue;
    std::string text = ToLower(Trim(field->Unquoted()));
    // Unlike the number readers, a value that prints as nothing gives the default here.
    if (text.empty() && field->type != Type::STRING) return defValue;
    // The numbers 1 and 0 are not taken for true and false; they end in Mismatch.
    if (text == "true" || text == "false") return text == "true";
    Mismatch(key, "true or false");
}

// Takes a value of whatever kind: a number comes back as printed, and a JSON null as the word
// null.
std::string MyJsonObject::GetFieldString(std::string_view key, std::string_view defValue) const {
    const MyJsonObject* field = GetField(key);
    return field ? field->Unquoted() : std::string(defValue);
}

std::string MyJsonObject::GetFieldUrl(std::string_view key, std::string_view defValue) const {
    // JSON may write a slash as \/, and since escapes stay undecoded, it is put right here.
    return HasField(key) ? Replace(GetFieldString(key), "\\/", "/") : std::string(defValue);
}

void MyJsonObject::Add(MyJsonObject node) {
    type = Type::ARRAY;
    list.push_back(std::move(node));
}

// Appends without looking for the name. GetField would still find an older field of that name;
// SetField replaces it.
void MyJsonObject::AddField(std::string_view name, MyJsonObject node) {
    type = Type::OBJECT;
    keys.emplace_back(name);
    list.push_back(std::move(node));
}

void MyJsonObject::SetField(std::string_view name, MyJsonObject node) {
    if (MyJsonObject* old = Find(name)) {
        // The index must be worked out before the erase, which invalidates old; the same index
        // then removes the key.
        auto place = old - list.data();
        list.erase(list.begin() + place);
        keys.erase(keys.begin() + place);
    }
    AddField(name, std::move(node));
}

// Merging {"a":{"y":2}} into {"a":{"x":1}} gives {"a":{"x":1,"y":2}}. A plain value replaces the
// old one and moves to the end.
void MyJsonObject::Merge(const MyJsonObject& other) {
    if (other.type != Type::OBJECT) return;
    for (size_t i = 0; i < other.keys.size() && i < other.list.size(); ++i) {
        const MyJsonObject& child = other.list[i];
        MyJsonObject* mine = Find(other.keys[i]);
        if (mine && (child.type == Type::OBJECT || child.type == Type::ARRAY)) {
            mine->Merge(child);
        } else {
            SetField(other.keys[i], child);
        }
    }
}

std::string MyJsonObject::print(int32_t depth) const {
    std::string out;
    Print(out, depth);
    return out;
}

void MyJsonObject::Print(std::string& out, int32_t depth) const {
    if (depth > MAX_DEPTH) {
        LogInfo("reached max depth!");
        return;
    }
    switch (type) {
        case Type::NULL_: out += "null"; return;
        case Type::BOOL: out += b ? "true" : "false"; return;
        // str is written as it stands because it still holds the escapes it was read with.
        case Type::STRING: out += '"', out += str, out += '"'; return;
        case Type::NUMBER: out += ToText(n); return;
        case Type::ARRAY:
            if (list.empty()) return;
            out += '[';
            // A comma follows each child, and the closing bracket then overwrites the last one.
            // That needs at least one child, hence the check for an empty list before.
            for (const MyJsonObject& child : list) child.Print(out, depth + 1), out += ',';
            out.back() = ']';
            return;
        case Type::OBJECT:
            if (list.empty() || keys.empty()) {  // "{}" is read as one value without a key
                out += "null";
                return;
            }
            out += '{';
            for (size_t i = 0; i < list.size() && i < keys.size(); ++i) {
                out += '"', out += keys[i], out += "\":";
                list[i].Print(out, depth + 1);
                out += ',';
            }
            out.back() = '}';
            return;
    }
}

OrderedMap<std::string, std::string> MyJsonObject::ToDictionary() const {
    OrderedMap<std::string, std::string> texts;
    if (type != Type::OBJECT) {
        LogWarning("Tried to turn non-Object MyJsonObject into a dictionary");
        return texts;
    }
    for (size_t i = 0; i < list.size() && i < keys.size(); ++i) {
        const MyJsonObject& child = list[i];
        switch (child.type) {
            // With duplicate names the last one wins here, while GetField gives the first.
            case Type::BOOL: texts[keys[i]] = ToText(child.b); break;
            case Type::NUMBER: texts[keys[i]] = ToText(child.n); break;
            case Type::STRING: texts[keys[i]] = child.str; break;
            // Nulls are left out as well as arrays and objects.
            default: LogWarning("Omitting object: " + keys[i] + " in dictionary conversion");
        }
    }
    return texts;
}

}  // namespace game
