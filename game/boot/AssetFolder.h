#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// A file as it must be.
struct UpdateFileInfo {
    std::string filePath;  // a plain name in the folder of the archives
    std::string fileHash;  // MD5
    int64_t fileSize = 0;

    bool IsWhole(const std::string& path) const;
};

// A list of files: a version, then lines "name|MD5|bytes".
struct VersionInfo {
    std::string version;
    std::vector<UpdateFileInfo> files;

    // Nothing when a line makes no sense, leads into another folder or comes twice.
    static std::optional<VersionInfo> Parse(std::string_view content);
    static std::optional<VersionInfo> Read(const std::string& path);  // nor when there is no such file
    std::string ToText() const;

    void Set(const UpdateFileInfo& file);  // in place of the one of that name
    void Remove(const std::string& name);
};

// The folder of the player's archives. The launcher fills it from the program, updates replace parts of it, and its
// list always says what must lie there.
class AssetFolder {
public:
    static std::string PathOf(const std::string& file);
    static std::optional<VersionInfo> List();
    static bool SaveList(const VersionInfo& list);
};
