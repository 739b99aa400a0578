#include "game/core/HashUtil.h"

#include "engine/assets/Bytes.h"
#include "engine/assets/Files.h"

std::string HashUtil::ComputeMD5(const std::string& path)
{
    auto bytes = engine::Files::Read(path);
    return bytes ? engine::Md5(*bytes) : "";
}

std::string HashUtil::ComputeMD5WithString(std::string_view text) { return text.empty() ? "" : engine::Md5(text); }
