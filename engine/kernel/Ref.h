// How an object or component is held for longer than a call: reads as null once the object is freed.
#pragma once
#include <concepts>
#include <cstddef>
#include <utility>

#include "engine/kernel/Object.h"

namespace engine {

[[noreturn]] void ThrowDeadReference();

template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : m_life(object), m_object(object) {}
    template <class U>
        requires std::convertible_to<U*, T*>
    Ref(const Ref<U>& other) : Ref(static_cast<T*>(other.get())) {}

    T* get() const { return m_life.alive() ? m_object : nullptr; }
    explicit operator bool() const { return m_life.alive(); }
    // On an object that is gone these throw, which ends the hook or routine and not the game.
    T* operator->() const {
        if (!m_life.alive()) ThrowDeadReference();
        return m_object;
    }
    T& operator*() const { return *operator->(); }

    friend bool operator==(const Ref& a, const Ref& b) { return a.get() == b.get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.get() == b; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }

private:
    LifeRef m_life;
    T* m_object = nullptr;
};

}  // namespace engine
