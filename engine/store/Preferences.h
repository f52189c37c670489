// The current phone's preference store: "preferences.db" in its data folder.
#pragma once
#include <optional>

#include "engine/kernel/Phone.h"
#include "engine/store/PreferenceStore.h"

namespace engine {

class Preferences : public Singleton<Preferences> {
public:
    static constexpr std::string_view FILE_NAME = "preferences.db";

    Preferences();
    ~Preferences();

    std::string Get(std::string_view key);
    void Set(std::string_view key, std::string text) { m_store.Set(key, std::move(text)); }
    void Delete(std::string_view key) { m_store.Delete(key); }
    std::vector<std::string> Keys() const { return m_store.Keys(); }
    void Flush();  // what the disk refuses is written as soon as it has room again

    // Records that must change together: Preferences::instance().Together([&] { a.Save(); b.Save(); });
    void Together(const std::function<void()>& work);

private:
    void Report(bool written);
    PreferenceStore m_store;
    std::optional<double> m_nextTry;  // in real time; none while all is written
};

}  // namespace engine
