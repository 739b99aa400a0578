#include "game/core/HashUtil.h"

#include <algorithm>

#include "engine/assets/Bytes.h"
#include "engine/assets/Files.h"
#include "engine/core/Date.h"
#include "engine/core/Format.h"
#include "engine/core/Time.h"

using engine::Files;

std::string HashUtil::ComputeMD5(const std::string& path)
{
    auto bytes = Files::Read(path);
    return bytes ? engine::Md5(*bytes) : "";
}

std::string HashUtil::ComputeMD5WithString(std::string_view text) { return text.empty() ? "" : engine::Md5(text); }

std::string HashUtil::ComputeSHA1(const std::string& path)
{
    auto bytes = Files::Read(path);
    return bytes ? engine::Sha1(*bytes) : "";
}

std::string HashUtil::VersionList(const std::string& folder, const std::vector<std::string>& names, HashType type)
{
    const int64_t now = engine::Time::LocalMilliseconds();
    std::string list = engine::FormatDate("yyyyMMddHHmmss", now, engine::Time::ZoneMinutes(now));
    for (const std::string& name : names) {
        const std::string path = folder + "/" + name;
        list += engine::Format("\r\n{0}|{1}|{2}", name, type == HashType::MD5 ? ComputeMD5(path) : ComputeSHA1(path),
                               Files::Size(path));
    }
    return list;
}

std::string HashUtil::ComputeVersionAndHash(const std::string& sourceFolder, const std::string& outputFileName,
                                            HashType type)
{
    auto fileName = [](const std::string& name) { return name.substr(name.rfind('/') + 1); };
    auto names = Files::List(sourceFolder, "*", true);
    std::erase_if(names, [&](const std::string& name) {
        return name.ends_with(".manifest") || name.ends_with(".meta") || fileName(name) == outputFileName;
    });
    std::ranges::stable_sort(names, {}, fileName);
    std::string list = VersionList(sourceFolder, names, type);
    Files::Write(sourceFolder + "/" + outputFileName, list);
    return list;
}
