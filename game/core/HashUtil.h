#pragma once
#include <string>
#include <string_view>

// MD5 sums as lists of files and names of cached pictures carry them: 32 lower-case hexadecimal digits, and no text at
// all where there is nothing to sum up.
class HashUtil {
public:
    static std::string ComputeMD5(const std::string& path);
    static std::string ComputeMD5WithString(std::string_view text);
};
