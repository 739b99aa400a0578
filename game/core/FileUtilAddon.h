#pragma once
#include <cstdint>
#include <string>

// Formats file sizes as text. For reading, copying and deleting files see engine::Files.
class FileUtilAddon {
public:
    static std::string GetFileSizeString(int64_t fileSize);  // "3MB", rounded down
};
