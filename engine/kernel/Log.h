// The current phone's log. Errors have consequences (they are reported, and one outside the network code ends
// a running match), so a missing asset or a malformed message is a warning.
#pragma once
#include <source_location>
#include <string>

#include "engine/kernel/Action.h"

namespace engine {

enum class LogType { ERROR, WARNING, LOG, EXCEPTION };

struct LogMessage {
    LogType type;
    std::string text;
    std::string stack;  // where it was written or thrown
};

void LogInfo(std::string text);  // development builds only
void LogWarning(std::string text, std::source_location where = std::source_location::current());
void LogError(std::string text, std::source_location where = std::source_location::current());
void LogException(std::string text, std::string stack = {},  // without one: where this was called
                  std::source_location where = std::source_location::current());

// Every message reaches these listeners on the phone's own thread.
Action<const LogMessage&>& LogListeners();

}  // namespace engine
