// Text entries in one file. What was set since the last Flush() reaches the file all at once or not at all.
// Reading works on a full disk, too. When an entry can't be read all the same, its caller goes on with
// guesses: from then on this object writes nothing, and the file keeps what it has.
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class PreferenceStore {
public:
    // An empty path keeps everything in memory. A damaged file is put aside as "<file>.damaged"; one with all
    // that could still be read takes its place.
    explicit PreferenceStore(const std::string& file);
    ~PreferenceStore();  // what was not flushed is lost
    PreferenceStore(const PreferenceStore&) = delete;
    PreferenceStore& operator=(const PreferenceStore&) = delete;

    std::string Get(std::string_view key) const;  // empty when there is none
    void Set(std::string_view key, std::string text);
    void Delete(std::string_view key);
    bool Flush();  // false when the disk refuses; the changes then wait for the next one

    // Everything that `work` flushes is written as one change when it ends.
    bool Together(const std::function<void()>& work);

    std::vector<std::string> Keys() const;
    const std::string& Problem() const { return m_problem; }  // the last one, empty when all went well

private:
    struct File;
    std::unique_ptr<File> m_file;
    std::map<std::string, std::optional<std::string>, std::less<>> m_changes;  // without a text: deleted
    int m_together = 0;
    mutable bool m_isUnread = false;
    mutable std::string m_problem;
};

}  // namespace engine
