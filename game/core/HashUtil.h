#pragma once
#include <string>
#include <string_view>
#include <vector>

// Digests in lower-case hexadecimal digits, for lists of files and names of cached pictures. The digest of an empty
// text or of a missing file is an empty text.
class HashUtil {
public:
    enum class HashType { MD5, SHA1 };

    static std::string ComputeMD5(const std::string& path);
    static std::string ComputeMD5WithString(std::string_view text);
    static std::string ComputeSHA1(const std::string& path);

    // The text of a versionInfo.txt for some files of a folder: the present date and time as the version, then a line
    // "name|digest|bytes" for each file.
    static std::string VersionList(const std::string& folder, const std::vector<std::string>& names,
                                   HashType type = HashType::MD5);
    // Writes this list for all files in a folder and its subfolders into that folder, and returns it.
    static std::string ComputeVersionAndHash(const std::string& sourceFolder, const std::string& outputFileName,
                                             HashType type);
};
