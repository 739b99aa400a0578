#pragma once
#include <cstdint>
#include <string>

// How files are shown to players. Folders and copies are engine::Files' matter.
class FileUtilAddon {
public:
    static std::string GetFileSizeString(int64_t fileSize);  // "3MB", never rounded up
};
