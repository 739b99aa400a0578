#include "game/devtools/LogUtil.h"

#include <mutex>

#include "engine/assets/Files.h"
#include "game/devtools/UploadLog.h"

using engine::Files;

namespace {

// Lines come from every thread, so this is the process's and not the game's.
struct Output {
    std::mutex lock;
    std::string file;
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
    output.file = file;
}

void LogUtil::LogToFile(std::string_view message)
{
    std::unique_lock guard(output.lock);
    output.waiting.append(message) += '\n';
    if (std::exchange(output.isWriting, true)) return;
    while (!output.waiting.empty()) {
        std::string lines = std::exchange(output.waiting, {}) + "\r\n";
        std::string file = output.file;
        guard.unlock();
        Files::Append(file, lines);  // on a full disk they are lost, and the next ones are tried again
        guard.lock();
    }
    output.isWriting = false;
}

std::string LogUtil::BackupLogFile() { return Files::Persistent("Log/gamelog_pre.txt"); }

void LogUtil::UploadBackupLog() { UploadLog::DoUpload(BackupLogFile(), "Log"); }

void LogUtil::LogBuildFile(const std::string& message) { Files::Append(BuildLogFile, message + "\r\n"); }
void LogUtil::Clear() { Files::Write(BuildLogFile, ""); }
