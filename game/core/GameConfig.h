#pragma once
#include <string>

// What kind of build this is: assets/config/config.json. Each running game has its own copy.
struct GameConfig {
    std::string Version;      // a.b.c
    std::string PackageName;  // under which servers and stores know the program
    std::string BuildTimestamp;
    std::string AnalyticsAppKey, AnalyticsChannelID;
    std::string LogServer;             // takes the logs that players send; they are private, so it speaks HTTPS
    std::string Language = "Chinese";  // of the texts; makers may choose English
    bool DebugEnabled = false;
    bool IsPublish = true;
    bool InternationalVersion = false;
    bool IsTestFlight = false;

    bool IsSandbox() const { return !IsPublish || DebugEnabled || IsTestFlight; }

    static GameConfig& Get();
};
