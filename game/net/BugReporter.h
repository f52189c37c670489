// Keeps the first error of a run for the developers, in memory and in a file that outlasts a crash. The next
// start sends it.
#pragma once
#include <string>

#include "engine/kernel/Log.h"
#include "game/core/PersistentComponent.h"

namespace game {

class BugReporter : public PersistentComponent<BugReporter> {
public:
    static constexpr std::string_view OBJECT_NAME = "BugReporter";
    static void Start();  // every scene makes sure that errors are kept; development builds show them, too

    std::string logBuffer;  // "Error:text" with its stack in development builds; empty when there was none

    void HandleLog(const LogMessage& message);
    std::string Load() const;
    void Save(const std::string& text) const;
    void ClearBugReport();
    void SendBugReport();  // as a mail

protected:
    void OnCreated() override;
    void OnStarted() override;

private:
    std::string SavePath() const;
};

// Shows the kept error over the game, with a button that mails it and one that drops it. Development builds
// only.
class BugReporterView : public Component {
protected:
    void OnCreated() override;
    void OnStarted() override;

private:
    void OnGui();
    Ref<BugReporter> m_bugReporter;
};

}  // namespace game
