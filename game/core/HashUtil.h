#pragma once
#include <string>
#include <string_view>

// MD5 sums as 32 lower-case hexadecimal digits, for lists of files and names of cached pictures. The sum of an empty
// text or of a missing file is an empty text.
class HashUtil {
public:
    static std::string ComputeMD5(const std::string& path);
    static std::string ComputeMD5WithString(std::string_view text);
};
