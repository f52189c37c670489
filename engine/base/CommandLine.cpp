/*
 * Walks the words behind a program's name with one index, which Next, Value and Size move forward.
 * Next has to run first, because the index starts on the program's name itself. A value that is
 * absent or malformed ends in Refuse, which never returns.
 */
#include "engine/base/CommandLine.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>

namespace engine {

bool CommandLine::Next() { return ++m_at < m_count; }

bool CommandLine::HasValue() const { return m_at + 1 < m_count && m_words[m_at + 1][0] != '-'; }

std::string CommandLine::Value() {
    if (m_at + 1 >= m_count) Refuse("needs a value");
    return m_words[++m_at];
}

std::pair<int, int> CommandLine::Size() {
    int width = 0, height = 0;
    if (std::sscanf(Value().c_str(), "%dx%d", &width, &height) != 2 || std::min(width, height) < 1 ||
        std::max(width, height) > 8000)
        Refuse("is no size like 750x1334");
    return {width, height};
}

void CommandLine::Refuse(std::string_view why) const {
    const std::string word = Word().empty() ? "\"\"" : Word();
    if (!why.empty()) {
        std::fprintf(stderr, "%s %s\n", word.c_str(), std::string(why).c_str());
        std::exit(2);
    }
    // Help comes here like an unknown option but is no mistake, so its usage goes to stdout with
    // exit code 0.
    const bool wantsHelp = Is("--help");
    std::fputs(m_usage, wantsHelp ? stdout : stderr);
    if (!wantsHelp) std::fprintf(stderr, "%s is unknown\n", word.c_str());
    std::exit(wantsHelp ? 0 : 2);
}

}  // namespace engine
