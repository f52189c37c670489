/*
 * Supplies the system's clocks and gives access to the time kept in the phone's state. The Time
 * functions read no clock themselves: they return stored values, so calls agree until the state is
 * changed.
 */
#include "engine/kernel/Time.h"

#include <chrono>
#include <ctime>

#include "engine/base/DateTime.h"
#include "engine/kernel/PhoneState.h"

namespace engine {
namespace {

class SystemClock : public Clock {
public:
    double RealSeconds() override {
        timespec now{};
        clock_gettime(CLOCK_BOOTTIME, &now);  // runs on while the device sleeps
        return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
    }
    // The zone's offset is added before scaling: one hour east of UTC adds 3600 * SECOND.
    // Nanoseconds are cut to whole ticks, so 250 ns count as 2.
    int64_t WallTicks() override {
        timespec now{};
        clock_gettime(CLOCK_REALTIME, &now);
        tm local{};
        localtime_r(&now.tv_sec, &local);
        return DateTime::UNIX_EPOCH + (now.tv_sec + local.tm_gmtoff) * DateTime::SECOND + now.tv_nsec / 100;
    }
};

}  // namespace

std::shared_ptr<Clock> MakeSystemClock() { return std::make_shared<SystemClock>(); }

double Time::Game() { return State().gameTime; }
float Time::Delta() { return State().delta; }
double Time::Real() { return State().real; }
int64_t Time::WallTicks() { return State().wall; }
int64_t Time::ServerTicks() { return State().wall + State().serverOffset; }
void Time::SetServerOffset(int64_t ticks) { State().serverOffset = ticks; }
int64_t Time::StepCount() { return State().step; }
float Time::Scale() { return State().scale; }
// Negative scales and NaN both fail the comparison and become 0.
void Time::SetScale(float scale) { State().scale = scale > 0.0f ? scale : 0.0f; }

}  // namespace engine
