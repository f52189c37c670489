// Whatever is called later: an ordered list of callbacks that can be set, appended to and cleared, also while
// it runs (the run at hand goes through the list as it was when it began).
//
//     Action<int> onSelect;
//     onSelect = Bind(this, [this](int row) { Open(row); });   // set
//     onSelect += Bind(this, &Screen::PlayClick);              // append
//     onSelect(3);                                             // call; nothing happens on an empty list
//
// Entries are dropped silently once their owner is destroyed; an inactive owner is still called. Bind()
// without an owner is for functions that capture values and Refs only.
#pragma once
#include <cstddef>
#include <exception>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/kernel/Object.h"

namespace engine {

template <class F>
struct Bound {
    LifeRef owner;
    bool owned;
    F function;
};

// A method may take fewer arguments than the list gives: all or none.
template <class T, class F, class... Arguments>
void CallMethod(T* owner, F method, Arguments&&... arguments) {
    if constexpr (std::is_invocable_v<F, T*, Arguments...>) {
        (owner->*method)(std::forward<Arguments>(arguments)...);
    } else {
        (owner->*method)();
    }
}

template <class T, class F>
    requires std::is_base_of_v<Object, T>
auto Bind(T* owner, F function) {
    if constexpr (std::is_member_function_pointer_v<F>) {
        auto call = [owner, function](auto&&... arguments) {
            CallMethod(owner, function, std::forward<decltype(arguments)>(arguments)...);
        };
        return Bound<decltype(call)>{LifeRef(owner), true, std::move(call)};
    } else {
        return Bound<F>{LifeRef(owner), true, std::move(function)};
    }
}

template <class F>
    requires(!std::is_pointer_v<F> || std::is_function_v<std::remove_pointer_t<F>>)
Bound<F> Bind(F function) {
    return {LifeRef(), false, std::move(function)};
}

template <class... Arguments>
class Action {
public:
    Action() = default;
    Action(std::nullptr_t) {}
    template <class F>
    Action(Bound<F> bound) {
        *this += std::move(bound);
    }

    template <class F>
    Action& operator+=(Bound<F> bound) {
        auto list = m_list ? std::make_shared<List>(*m_list) : std::make_shared<List>();
        if constexpr (std::is_invocable_v<F&, Arguments...>) {
            list->push_back({std::move(bound.owner), bound.owned, std::move(bound.function)});
        } else {
            list->push_back({std::move(bound.owner), bound.owned,
                             [f = std::move(bound.function)](Arguments...) mutable { f(); }});
        }
        m_list = std::move(list);
        return *this;
    }
    Action& operator+=(const Action& other) {
        if (!other.m_list) return *this;
        auto list = m_list ? std::make_shared<List>(*m_list) : std::make_shared<List>();
        list->insert(list->end(), other.m_list->begin(), other.m_list->end());
        m_list = std::move(list);
        return *this;
    }

    void operator()(Arguments... arguments) const {
        std::shared_ptr<const List> list = m_list;  // the callbacks may change or even free this object
        if (!list) return;
        for (const Entry& entry : *list)
            if (!entry.owned || entry.owner.alive()) entry.function(arguments...);
    }

    // The same, but an entry that throws ends alone: `onFailure` gets its exception, and the others go on.
    template <class OnFailure>
    void CallEach(OnFailure onFailure, Arguments... arguments) const {
        std::shared_ptr<const List> list = m_list;
        if (!list) return;
        for (const Entry& entry : *list) {
            try {
                if (!entry.owned || entry.owner.alive()) entry.function(arguments...);
            } catch (const std::exception& failure) {
                onFailure(failure);
            }
        }
    }

    void Clear() { m_list = nullptr; }
    // True while somebody is there to be called.
    explicit operator bool() const {
        if (m_list)
            for (const Entry& entry : *m_list)
                if (!entry.owned || entry.owner.alive()) return true;
        return false;
    }

private:
    struct Entry {
        LifeRef owner;
        bool owned;
        std::function<void(Arguments...)> function;
    };
    using List = std::vector<Entry>;
    std::shared_ptr<const List> m_list;
};

}  // namespace engine
