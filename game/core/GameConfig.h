#pragma once
#include <string>

// What kind of build this is: assets/config/config.json. Each running game has its own copy.
struct GameConfig {
    std::string Version;      // a.b.c
    std::string PackageName;  // the name by which servers and stores know the program
    std::string BuildTimestamp;
    std::string AnalyticsAppKey, AnalyticsChannelID;
    std::string LogServer;             // receives players' logs unless it is empty; HTTPS, because those are private
    std::string Language = "Chinese";  // language of the game's texts: "Chinese" or "English"
    bool DebugEnabled = false;
    bool IsPublish = true;
    bool InternationalVersion = false;
    bool IsTestFlight = false;

    bool IsSandbox() const { return !IsPublish || DebugEnabled || IsTestFlight; }

    static GameConfig& Get();

    // Whether currentVersion is at least compareVersion. Also false when one of them does not have the form a.b.c.
    static bool VersionCompare(const std::string& currentVersion, const std::string& compareVersion);
    // For versions of any length: the one with fewer numbers is lower.
    static bool IsVersionLessThanTargetVersion(const std::string& compareVersion, const std::string& targetVersion);
};
