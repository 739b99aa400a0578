#include "game/devtools/LogUtil.h"

#include <cstdlib>
#include <mutex>

#include "engine/assets/Files.h"
#include "engine/core/Text.h"
#include "game/analytics/UploadLog.h"

using engine::Files;

namespace {

// Shared by the whole process instead of part of the running game's state, because every thread logs.
struct Output {
    std::mutex lock;
    std::string workingLogFile;
    std::string waiting;
    bool isWriting = false;
} output;

}  // namespace

void LogUtil::Init()
{
    std::string file = Files::Persistent("Log/gamelog.txt");
    Files::MakeFolderOf(file);
    if (Files::Exists(file)) Files::Move(file, BackupLogFile());
    std::lock_guard guard(output.lock);
    output.workingLogFile = file;
}

void LogUtil::LogToFile(std::string_view message)
{
    // Players send their logs to others, and the name of the home folder is often their own.
    const char* set = std::getenv("HOME");
    std::string home = set ? set : "";
    while (home.ends_with('/')) home.pop_back();  // in a container, the home folder may be "/"
    const std::string line = engine::text::Replace(message, home.empty() ? "" : home + '/', "~/");
    std::unique_lock guard(output.lock);
    output.waiting += line + '\n';
    if (std::exchange(output.isWriting, true)) return;
    while (!output.waiting.empty()) {
        std::string lines = std::exchange(output.waiting, {}) + "\r\n";
        std::string file = output.workingLogFile;
        guard.unlock();
        Files::Append(file, lines);  // on a full disk these lines are lost, and later ones are still tried
        guard.lock();
    }
    output.isWriting = false;
}

std::string LogUtil::BackupLogFile() { return Files::Persistent("Log/gamelog_pre.txt"); }

void LogUtil::UploadBackupLog() { UploadLog::DoUpload(BackupLogFile(), "Log"); }

void LogUtil::LogBuildFile(const std::string& message) { Files::Append(BuildLogFile, message + "\r\n"); }
void LogUtil::Clear() { Files::Write(BuildLogFile, ""); }
