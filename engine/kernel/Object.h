// What can be held by a Ref: objects, components, and everything else that may be gone before its holder.
#pragma once
#include <cstdint>

namespace engine {

class Object {
public:
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    // One small record per held object says whether it still stands. It lives as long as anybody looks at it.
    struct Life {
        bool alive = true;
        uint32_t holders = 0;
    };
    Life* life() const;

protected:
    Object() = default;
    ~Object();
    void EndLife();  // every Ref to this object reads as null from now on

private:
    mutable Life* m_life = nullptr;
};

// Keeps a Life record; the type-free half of Ref, for lists of callbacks.
class LifeRef {
public:
    LifeRef() = default;
    explicit LifeRef(const Object* object) : LifeRef(object ? object->life() : nullptr) {}
    LifeRef(const LifeRef& other) : LifeRef(other.m_life) {}
    LifeRef(LifeRef&& other) noexcept : m_life(other.m_life) { other.m_life = nullptr; }
    LifeRef& operator=(LifeRef other) noexcept {
        Object::Life* mine = m_life;
        m_life = other.m_life;
        other.m_life = mine;
        return *this;
    }
    ~LifeRef() {
        if (m_life && --m_life->holders == 0) delete m_life;
    }
    bool alive() const { return m_life && m_life->alive; }
    bool empty() const { return !m_life; }

private:
    explicit LifeRef(Object::Life* life) : m_life(life) {
        if (m_life) ++m_life->holders;
    }
    Object::Life* m_life = nullptr;
};

}  // namespace engine
