#include "game/core/FileUtilAddon.h"

#include <filesystem>

#include "engine/core/Format.h"
#include "game/core/Debug.h"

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

bool FileUtilAddon::CopyFolder(const std::string& sourceFolder, const std::string& destFolder)
{
    using enum std::filesystem::copy_options;
    std::error_code error;
    std::filesystem::create_directories(destFolder, error);
    if (!error) std::filesystem::copy(sourceFolder, destFolder, recursive | overwrite_existing, error);
    if (error) Debug::LogErrorFormat("Cannot copy the folder {0}: {1}", sourceFolder, error.message());
    return !error;
}
