#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

// Small values that are kept from one start of the game to the next, each under a key. A value that was set can be read
// at once, but only Save writes it to the disk. What Save cannot write, for example on a full disk, the next Save tries
// again.
class Settings {
public:
    static void Set(std::string_view key, std::string_view text);
    static void Set(std::string_view key, const char* text) { Set(key, std::string_view(text)); }
    static void Set(std::string_view key, int32_t number);
    static void Set(std::string_view key, float number);

    // These return `otherwise` if the key is missing or its value has another type.
    static std::string GetText(std::string_view key, std::string_view otherwise = {});
    static int32_t GetInt(std::string_view key, int32_t otherwise = 0);
    static float GetFloat(std::string_view key, float otherwise = 0);

    static bool Has(std::string_view key);
    static void Delete(std::string_view key);
    static void DeleteAll();
    static bool Save();  // false when some values still wait for the next Save

    // False when there are settings but the program cannot read them. The game then does not know which player uses
    // this device.
    static bool IsReadable();
};

}  // namespace engine
