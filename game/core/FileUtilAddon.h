#pragma once
#include <cstdint>
#include <string>

// Writes sizes of files for players. For reading, copying and deleting files see engine::Files.
class FileUtilAddon {
public:
    static std::string GetFileSizeString(int64_t fileSize);  // "3MB", rounded down
};
