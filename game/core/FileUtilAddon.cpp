#include "game/core/FileUtilAddon.h"

#include "engine/core/Format.h"

std::string FileUtilAddon::GetFileSizeString(int64_t fileSize)
{
    static constexpr const char* units[] = {"Bytes", "KB", "MB", "GB", "TB"};
    size_t unit = 0;
    while (fileSize > 1024 && unit + 1 < std::size(units)) {
        fileSize /= 1024;
        unit++;
    }
    return engine::Format("{0}{1}", fileSize, units[unit]);
}
