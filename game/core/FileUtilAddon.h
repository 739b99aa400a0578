#pragma once
#include <cstdint>
#include <string>

// Formats file sizes as text, and copies folders. For reading, writing and deleting files see engine::Files.
class FileUtilAddon {
public:
    static std::string GetFileSizeString(int64_t fileSize);  // "3MB", rounded down
    // Copies all files and subfolders into another folder, which must not lie in the first one. Files of the same name
    // are replaced. False, with a line in the log, when something could not be copied.
    static bool CopyFolder(const std::string& sourceFolder, const std::string& destFolder);
};
