#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// What a versionInfo.txt says of one file.
struct UpdateFileInfo {
    std::string filePath;  // a plain name in the folder of the archives
    std::string fileHash;  // MD5
    int64_t fileSize = 0;

    bool IsWhole(const std::string& path) const;
};

// The content of a versionInfo.txt: the version in its first line, then a line "name|MD5|bytes" for each file.
struct VersionInfo {
    std::string version;
    std::vector<UpdateFileInfo> files;

    // Null when a line cannot be read, when a name leads into another folder, or when a name comes twice.
    static std::optional<VersionInfo> Parse(std::string_view content);
    static std::optional<VersionInfo> Read(const std::string& path);  // null also when there is no such file
    std::string ToText() const;

    void Set(const UpdateFileInfo& file);  // adds the file, or replaces the entry with its name
    void Remove(const std::string& name);
};

// The folder with the archives that the player's game reads: tables, texts and maps. The launcher (SceneMgr) copies
// them from the program, and updates (ResUpdateMgr) replace single ones. The versionInfo.txt in the folder always lists
// what must lie there.
class AssetFolder {
public:
    static std::string PathOf(const std::string& file);
    static std::optional<VersionInfo> List();
    static bool SaveList(const VersionInfo& list);
};
