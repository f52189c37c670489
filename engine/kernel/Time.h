// The current phone's three clocks. All are read once, when a step begins, and stand still during it.
#pragma once
#include <cstdint>
#include <memory>

namespace engine {

// Where real time and the wall clock come from. Tests give one that they turn themselves.
class Clock {
public:
    virtual ~Clock() = default;
    virtual double RealSeconds() = 0;  // monotonic, runs on while the phone sleeps
    virtual int64_t WallTicks() = 0;   // local wall clock: 100 ns since the year 1, no zone
};

std::shared_ptr<Clock> MakeSystemClock();

// Stands still until it is told how much time has passed.
class SteppedClock : public Clock {
public:
    explicit SteppedClock(int64_t wallTicks = 638'400'000'000'000'000) : m_wallStart(wallTicks) {}
    double RealSeconds() override { return m_seconds; }
    int64_t WallTicks() override { return m_wallStart + static_cast<int64_t>(m_seconds * 1e7); }
    void Pass(double seconds) { m_seconds += seconds; }
    void SetWall(int64_t ticks) { m_wallStart = ticks - static_cast<int64_t>(m_seconds * 1e7); }

private:
    double m_seconds = 0.0;
    int64_t m_wallStart;
};

class Time {
public:
    static constexpr float STEP = 1.0f / 60.0f;

    static double Game();          // seconds, scaled; what waits and tweens count
    static float Delta();          // game time of this step
    static double Real();          // monotonic seconds; stopwatches, tap guards, barriers
    static int64_t WallTicks();    // 100 ns since the year 1
    static int64_t ServerTicks();  // wall clock plus the offset of the last reply
    static void SetServerOffset(int64_t ticks);
    static int64_t StepCount();
    static float Scale();
    static void SetScale(float scale);
};

}  // namespace engine
