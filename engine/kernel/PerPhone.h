// A class-wide value that changes. Every phone has its own, which begins with the value given here:
//
//     class IconQueue { static constexpr PerPhone<float> s_delay{0.5f}; };      *s_delay = 1.0f;
//     static constexpr PerPhone<std::vector<int>> s_ids;                        s_ids->push_back(3);
#pragma once
#include <memory>
#include <type_traits>

namespace engine {

struct PerPhoneValue {
    virtual ~PerPhoneValue() = default;
};
// The current phone's value of this key; null until it is set.
std::unique_ptr<PerPhoneValue>& FindPerPhoneValue(const void* key);

template <class T>
class PerPhone {
    // Texts and containers can't be constants; they begin empty or with what a function makes.
    static constexpr bool SIMPLE = std::is_trivially_copyable_v<T>;
    using First = std::conditional_t<SIMPLE, T, T (*)()>;

public:
    constexpr PerPhone() : m_first{} {}
    constexpr explicit PerPhone(First first) : m_first(first) {}
    PerPhone(const PerPhone&) = delete;

    T& operator*() const {
        std::unique_ptr<PerPhoneValue>& slot = FindPerPhoneValue(this);
        if (!slot) slot = std::make_unique<Slot>(Make());
        return static_cast<Slot&>(*slot).value;
    }
    T* operator->() const { return &**this; }

private:
    struct Slot : PerPhoneValue {
        explicit Slot(T first) : value(std::move(first)) {}
        T value;
    };
    T Make() const {
        if constexpr (SIMPLE) {
            return m_first;
        } else {
            return m_first ? m_first() : T{};
        }
    }
    First m_first;
};

}  // namespace engine
