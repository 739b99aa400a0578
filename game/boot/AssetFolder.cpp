#include "game/boot/AssetFolder.h"

#include <set>

#include "engine/assets/Files.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "game/core/HashUtil.h"
#include "game/core/ResMgr.h"

using engine::Files;

namespace {

constexpr const char* listName = "versionInfo.txt";

bool IsPlainName(const std::string& name)
{
    return !name.empty() && name[0] != '.' && name.find_first_of("/\\:?#%") == name.npos;
}

}  // namespace

bool UpdateFileInfo::IsWhole(const std::string& path) const
{
    return Files::Exists(path) && Files::Size(path) == fileSize && HashUtil::ComputeMD5(path) == fileHash;
}

std::optional<VersionInfo> VersionInfo::Parse(std::string_view content)
{
    VersionInfo list;
    std::set<std::string> names;
    for (const std::string& line : engine::text::Split(engine::text::Replace(content, "\r", "\n"), '\n')) {
        if (line.empty()) continue;
        if (list.version.empty()) {
            list.version = line;
            continue;
        }
        auto fields = engine::text::Split(line, '|');
        auto size = fields.size() == 3 ? engine::text::ToInt64(fields[2]) : std::nullopt;
        if (!size || *size < 0 || !IsPlainName(fields[0]) || !names.insert(fields[0]).second) return {};
        list.files.push_back({fields[0], fields[1], *size});
    }
    return list;
}

std::optional<VersionInfo> VersionInfo::Read(const std::string& path)
{
    auto text = Files::ReadText(path);
    return text ? Parse(*text) : std::nullopt;
}

std::string VersionInfo::ToText() const
{
    std::string text = version;
    for (const UpdateFileInfo& file : files) {
        text += Format("\r\n{0}|{1}|{2}", file.filePath, file.fileHash, file.fileSize);
    }
    return text;
}

void VersionInfo::Set(const UpdateFileInfo& file)
{
    auto known = std::ranges::find(files, file.filePath, &UpdateFileInfo::filePath);
    if (known == files.end()) {
        files.push_back(file);
    } else {
        *known = file;
    }
}

void VersionInfo::Remove(const std::string& name)
{
    std::erase_if(files, [&](const UpdateFileInfo& file) { return file.filePath == name; });
}

std::string AssetFolder::PathOf(const std::string& file)
{
    return Files::Persistent(Format("{0}/{1}", ResMgr::ASSET_BUNDLE_FOLDER, file));
}

std::optional<VersionInfo> AssetFolder::List() { return VersionInfo::Read(PathOf(listName)); }

bool AssetFolder::SaveList(const VersionInfo& list) { return Files::WriteText(PathOf(listName), list.ToText()); }
