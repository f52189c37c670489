/*
 * Funnels the messages of the public functions through Write, which prints to stderr and then
 * tells the current phone's listeners; without a phone it can only print.
 */
#include "engine/kernel/Log.h"

#include <cstdio>

#include "Build.h"
#include "engine/kernel/PhoneState.h"

namespace engine {
namespace {

void Write(LogType type, std::string text, std::string stack) {
    // In the order of LogType, whose value is the index.
    constexpr const char* NAMES[] = {"error", "warning", "log", "exception"};
    bool wanted = DEVELOPMENT || type != LogType::LOG;
    Phone* phone = Phone::CurrentOrNull();
    if (wanted && (!phone || phone->Setting("quiet").empty()))
        std::fprintf(stderr, "%s: %s%s%s\n", NAMES[static_cast<int>(type)], text.c_str(),
                     stack.empty() ? "" : "  @ ", stack.c_str());
    // Listeners also hear what was not printed. The texts are moved away here, so printing has to
    // come first.
    if (phone) phone->state().logListeners({type, std::move(text), std::move(stack)});
}

std::string Place(const std::source_location& where) {
    std::string_view file = where.file_name();
    // Without a slash rfind gives npos, and npos + 1 is 0, which keeps the whole name.
    file = file.substr(file.rfind('/') + 1);
    return std::string(file) + ":" + std::to_string(where.line());
}

}  // namespace

void LogInfo(std::string text) {
    if constexpr (DEVELOPMENT) Write(LogType::LOG, std::move(text), {});
}
void LogWarning(std::string text, std::source_location where) {
    Write(LogType::WARNING, std::move(text), Place(where));
}
void LogError(std::string text, std::source_location where) {
    Write(LogType::ERROR, std::move(text), Place(where));
}
void LogException(std::string text, std::string stack, std::source_location where) {
    Write(LogType::EXCEPTION, std::move(text), stack.empty() ? Place(where) : std::move(stack));
}

Action<const LogMessage&>& LogListeners() { return State().logListeners; }

}  // namespace engine
