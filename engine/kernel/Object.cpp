/*
 * Manages the small record that tells holders whether an object still stands; the object counts as
 * one holder itself, and whoever leaves last deletes the record.
 */
#include "engine/kernel/Object.h"

#include <stdexcept>

#include "engine/kernel/Ref.h"

namespace engine {

Object::Life* Object::life() const {
    if (!m_life) m_life = new Life{true, 1};
    return m_life;
}

void Object::EndLife() { life()->alive = false; }

Object::~Object() {
    if (!m_life) return;
    m_life->alive = false;
    if (--m_life->holders == 0) delete m_life;
}

void ThrowDeadReference() { throw std::logic_error("a reference to an object that is gone was used"); }

}  // namespace engine
