// Measures real time: it runs on while the game is slowed down, stands still or sleeps.
#pragma once
#include <cstdint>

#include "engine/kernel/Time.h"

namespace engine {

class Stopwatch {
public:
    void Start() {  // goes on from where it was stopped
        if (!m_running) m_start = Time::Real(), m_running = true;
    }
    void Stop() { m_seconds = Seconds(), m_running = false; }
    void Reset() { m_seconds = 0.0, m_running = false; }  // stopped, at 0
    void Restart() { Reset(), Start(); }

    bool IsRunning() const { return m_running; }
    int64_t Milliseconds() const { return static_cast<int64_t>(Seconds() * 1000.0 + 1e-6); }  // whole ones
    double Seconds() const { return m_seconds + (m_running ? Time::Real() - m_start : 0.0); }

private:
    double m_seconds = 0.0;
    double m_start = 0.0;
    bool m_running = false;
};

}  // namespace engine
