#pragma once
#include <string>
#include <string_view>

// Writes the log into files in the player's folder: gamelog.txt for this run, gamelog_pre.txt for the run before. The
// latter is uploaded when the developers want this player's log.
class LogUtil {
public:
    static void Init();                               // begins a new file
    static void LogToFile(std::string_view message);  // for any thread; does not wait for a thread that is writing

    static std::string BackupLogFile();
    static void UploadBackupLog();

    // A separate log for tools that build something. Its path counts from the folder in which they run.
    static constexpr const char* BuildLogFile = "../../output/build_log.txt";
    static void LogBuildFile(const std::string& message);
    static void Clear();
};
