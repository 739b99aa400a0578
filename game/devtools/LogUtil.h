#pragma once
#include <string>
#include <string_view>

// Keeps what the game logs in a file in the player's folder: gamelog.txt for this run, gamelog_pre.txt for the one
// before. The latter goes to the makers when they ask for the log of this player.
class LogUtil {
public:
    static void Init();                               // begins a new file
    static void LogToFile(std::string_view message);  // from any thread, none of which waits for another's writing

    static std::string BackupLogFile();
    static void UploadBackupLog();

    // For tools that build something: a log of their own, beside the folder in which they run.
    static constexpr const char* BuildLogFile = "../../output/build_log.txt";
    static void LogBuildFile(const std::string& message);
    static void Clear();
};
