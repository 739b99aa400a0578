#pragma once
#include <optional>
#include <string>
#include <string_view>

// Encrypts texts, so that the stored settings cannot be read outside the game. Equal texts give equal results, so a
// setting can be found by its encrypted key.
class SecurityTool {
public:
    static std::string EncryptString(std::string_view stringToEncrypt);
    // Returns nullopt if the text cannot be decrypted.
    static std::optional<std::string> DecryptString(std::string_view stringToDecrypt);
};
