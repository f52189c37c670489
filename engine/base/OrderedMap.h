// A map that is walked in the order in which its keys came in.
#pragma once
#include <cstddef>
#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <utility>
#include <vector>

namespace engine {

// Overwriting a value keeps the key's place; a key that was erased comes back at the end. Entries are pairs:
// `for (auto& [key, value] : map)`. Adding or erasing makes pointers to values invalid.
template <class Key, class Value>
class OrderedMap {
public:
    using Entry = std::pair<Key, Value>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<Entry> entries) {
        // When a key is listed twice, the later value wins but the first place stays.
        for (const Entry& entry : entries) Set(entry.first, entry.second);
    }

    template <class K>
    Value* Find(const K& key) {
        auto found = m_places.find(Lookup(key));
        return found == m_places.end() ? nullptr : &m_entries[found->second].second;
    }
    template <class K>
    const Value* Find(const K& key) const {
        // The cast only reuses the lookup above, which changes nothing; the result is const again.
        return const_cast<OrderedMap*>(this)->Find(key);
    }
    template <class K>
    bool Contains(const K& key) const {
        return Find(key) != nullptr;
    }
    template <class K>
    Value Get(const K& key, Value missing = Value()) const {
        const Value* value = Find(key);
        return value ? *value : missing;
    }

    Value& operator[](const Key& key) {
        // The size before the append is the index that the new entry gets on the next line. For a
        // known key try_emplace changes nothing and `place` leads to the old entry.
        auto [place, isNew] = m_places.try_emplace(key, m_entries.size());
        if (isNew) m_entries.emplace_back(key, Value());
        return m_entries[place->second].second;
    }
    void Set(const Key& key, Value value) { (*this)[key] = std::move(value); }

    template <class K>
    bool Erase(const K& key) {
        auto found = m_places.find(Lookup(key));
        if (found == m_places.end()) return false;
        // Copied out first, since erasing makes `found` invalid.
        size_t place = found->second;
        m_places.erase(found);
        m_entries.erase(m_entries.begin() + static_cast<std::ptrdiff_t>(place));
        // All entries behind the gap moved down by one: when b goes from a, b, c, the place of c
        // must change from 2 to 1. Erasing therefore takes time in proportion to the entries
        // behind.
        for (size_t i = place; i < m_entries.size(); ++i) m_places.find(m_entries[i].first)->second = i;
        return true;
    }
    void Clear() {
        m_entries.clear();
        m_places.clear();
    }

    size_t Size() const { return m_entries.size(); }
    bool Empty() const { return m_entries.empty(); }
    // Throws std::out_of_range for a bad place. Change only the value through this reference or an
    // iterator: m_places would still know the old key.
    Entry& At(size_t place) { return m_entries.at(place); }
    const Entry& At(size_t place) const { return m_entries.at(place); }
    std::vector<Key> Keys() const {
        std::vector<Key> keys;
        for (const Entry& entry : m_entries) keys.push_back(entry.first);
        return keys;
    }

    auto begin() { return m_entries.begin(); }
    auto end() { return m_entries.end(); }
    auto begin() const { return m_entries.begin(); }
    auto end() const { return m_entries.end(); }

    // Order counts: the same pairs in another order aren't equal.
    friend bool operator==(const OrderedMap& a, const OrderedMap& b) { return a.m_entries == b.m_entries; }

private:
    static constexpr bool IS_TEXT = std::is_same_v<Key, std::string>;
    // Together with std::equal_to<> this lets a std::string key be found by a string_view, without
    // building a string for each lookup.
    struct TextHash {
        using is_transparent = void;
        size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
    };
    using Hash = std::conditional_t<IS_TEXT, TextHash, std::hash<Key>>;
    using Equal = std::conditional_t<IS_TEXT, std::equal_to<>, std::equal_to<Key>>;

    template <class K>
    static auto Lookup(const K& key) {
        if constexpr (IS_TEXT) {
            return std::string_view(key);
        } else {
            return Key(key);
        }
    }

    std::vector<Entry> m_entries;
    // Maps each key to its index in m_entries. Both hold the same keys at all times.
    std::unordered_map<Key, size_t, Hash, Equal> m_places;
};

}  // namespace engine
