// The game's own dice: the same seed gives the same draws on every phone.
#pragma once
#include <cstddef>
#include <cstdint>
#include <utility>

namespace engine {

// PCG32 (64 bits of state, XSH-RR output, increment 1442695040888963407). Each draw takes one step.
class Random {
public:
    explicit Random(uint64_t seed = 0) { Seed(seed); }

    void Seed(uint64_t seed);
    uint64_t State() const { return m_state; }
    void SetState(uint64_t state) { m_state = state; }

    uint32_t Next();
    int32_t Int(int32_t min, int32_t maxExclusive);  // an empty range gives `min`
    float Float(float min, float max);               // both ends included
    float Float() { return Float(0.0f, 1.0f); }
    bool Bool() { return Int(0, 2) == 1; }

    template <class List>
    void Shuffle(List& list) {
        for (int32_t i = static_cast<int32_t>(list.size()) - 1; i > 0; --i) {
            using std::swap;
            swap(list[static_cast<size_t>(i)], list[static_cast<size_t>(Int(0, i + 1))]);
        }
    }

private:
    uint64_t m_state = 0;
};

}  // namespace engine
