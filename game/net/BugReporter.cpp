/*
 * Listens to the log and keeps one error at a time until it is mailed or dropped. OnCreated
 * subscribes HandleLog, which writes the text to logBuffer and to the file; OnStarted takes up
 * what an earlier run left in that file. While logBuffer holds text, further errors are ignored,
 * so ClearBugReport is what makes room for the next one. In development builds the view polls
 * logBuffer on each draw and offers both ways out.
 */
#include "game/net/BugReporter.h"

#include <fstream>

#include "Build.h"
#include "engine/device/Device.h"
#include "engine/kernel/Phone.h"
#include "engine/store/WholeFile.h"
#include "engine/widget/DebugGui.h"
#include "game/core/Util.h"
#include "game/master/ServerAssetBundleData.h"
#include "game/master/ServerMstData.h"

namespace game {
namespace {

constexpr std::string_view FILE_NAME = "/bugReport.txt";
constexpr std::string_view SEND_SUBJECT = "[zuzubell]バグレポ";
constexpr std::string_view MAIL_HEAD =
    "\n可能であれば、ここに詳細を書いてください。\n可能であれば、スクリーンショットを添付してください。\n"
    "===========================\n";

// Set once the view exists, so that calling Start again doesn't make a second one.
constexpr PerPhone<bool> VIEW_STANDS;

}  // namespace

void BugReporter::Start() {
    if (!DEVELOPMENT) {
        instance();
        return;
    }
    if (*VIEW_STANDS) return;
    *VIEW_STANDS = true;
    GameObject* object = GameObject::Create("BugReporterView");
    // The view has to survive a change of scene, because VIEW_STANDS keeps later calls from making
    // a new one.
    Scenes::MakePersistent(*object);
    object->AddComponent<BugReporterView>();
}

void BugReporter::OnCreated() { LogListeners() += Bind(this, &BugReporter::HandleLog); }

void BugReporter::OnStarted() {
    std::string kept = Load();
    if (!kept.empty()) logBuffer = kept;
}

void BugReporter::HandleLog(const LogMessage& message) {
    bool isError = message.type == LogType::ERROR || message.type == LogType::EXCEPTION;
    if (!isError || !logBuffer.empty() || !IsActiveAndEnabled()) return;
    // An error "x" is kept as "Error:x" and a line break, then the stack in development builds,
    // then another line break.
    logBuffer =
        std::string(message.type == LogType::ERROR ? "Error" : "Exception") + ":" + message.text + "\n";
    if (DEVELOPMENT) logBuffer += message.stack;
    logBuffer += "\n";
    Save(logBuffer);
}

std::string BugReporter::SavePath() const { return Device::instance().DataFolder() + std::string(FILE_NAME); }

std::string BugReporter::Load() const { return ReadFile(SavePath()).value_or(""); }

void BugReporter::Save(const std::string& text) const {
    // Without a data folder the path would shrink to "/bugReport.txt", at the root of the file
    // system.
    if (Device::instance().DataFolder().empty()) return;
    std::ofstream(SavePath(), std::ios::binary | std::ios::trunc) << text;
}

void BugReporter::ClearBugReport() {
    logBuffer.clear();
    // Writing an empty text truncates the file, so the next OnStarted finds nothing to take up.
    Save({});
}

void BugReporter::SendBugReport() {
    if (logBuffer.empty()) return;
    Device& device = Device::instance();
    std::string body = std::string(MAIL_HEAD) + "Ver App:" + device.Version() +
                       " Mst:" + std::to_string(ServerMstData::instance().verMst()) +
                       " Res:" + std::to_string(ServerAssetBundleData::instance().m_resVer) + "\n" +
                       device.Model() + " " + Phone::Current().Setting("device.graphics") + "\n" + logBuffer;
    Util::MailTo(Phone::Current().Setting("mail.bugs"), SEND_SUBJECT, body);
}

void BugReporterView::OnCreated() {
    if constexpr (DEVELOPMENT) {
        DebugGui::instance().onDraw += Bind(this, &BugReporterView::OnGui);
    } else {
        SetEnabled(false);
    }
}

void BugReporterView::OnStarted() { m_bugReporter = BugReporter::instanceOrNull(); }

void BugReporterView::OnGui() {
    if (!m_bugReporter || m_bugReporter->logBuffer.empty()) return;
    const Screen& screen = Phone::Current().GetScreen();
    // The height scales with the screen: 1334 pixels give 150, 2668 give 300.
    Vec2 size{static_cast<float>(screen.width) * 0.45f, static_cast<float>(screen.height) * 150.0f / 1334.0f};
    DebugGui::Space(140.0f);
    bool send = DebugGui::Button("送信", size);
    DebugGui::SameLine();
    bool cancel = DebugGui::Button("キャンセル", size);
    DebugGui::ScrolledText(m_bugReporter->logBuffer);
    if (send) m_bugReporter->SendBugReport();
    // Clearing comes after sending, since SendBugReport reads logBuffer and does nothing once it
    // is empty.
    if (send || cancel) m_bugReporter->ClearBugReport();
}

}  // namespace game
