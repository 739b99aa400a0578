#pragma once
#include <optional>
#include <string>
#include <string_view>

// Makes texts unreadable for whoever looks into the stored settings. Equal texts give equal results, so an entry is
// found again by its enciphered key.
class SecurityTool {
public:
    static std::string EncryptString(std::string_view stringToEncrypt);
    static std::optional<std::string> DecryptString(std::string_view stringToDecrypt);  // nothing when it is not ours
};
