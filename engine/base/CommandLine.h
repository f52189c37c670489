// The words behind a program's name.
//
//     for (CommandLine line(count, words, USAGE); line.Next();) {
//         if (line.Is("--folder")) {
//             folder = line.Value();
//         } else {
//             line.Refuse();
//         }
//     }
#pragma once
#include <string>
#include <string_view>
#include <utility>

namespace engine {

class CommandLine {
public:
    CommandLine(int count, char** words, const char* usage)
        : m_count(count), m_words(words), m_usage(usage) {}

    bool Next();
    std::string Word() const { return m_words[m_at]; }
    bool Is(std::string_view option) const { return m_words[m_at] == option; }

    bool HasValue() const;  // no option follows
    std::string Value();
    std::pair<int, int> Size();  // "750x1334"

    // Ends the program: with the usage, or with what is wrong about this option. One that is unknown is both.
    [[noreturn]] void Refuse(std::string_view why = {}) const;

private:
    int m_count, m_at = 0;
    char** m_words;
    const char* m_usage;
};

}  // namespace engine
