#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

// Small values that outlast the running game, each under its name. What is set can be read at once, but only Save makes
// it last. What a full disk refuses is tried again by the next one.
class Settings {
public:
    static void Set(std::string_view key, std::string_view text);
    static void Set(std::string_view key, const char* text) { Set(key, std::string_view(text)); }
    static void Set(std::string_view key, int32_t number);
    static void Set(std::string_view key, float number);

    // `otherwise` where there is nothing under the key, or a value of another type.
    static std::string GetText(std::string_view key, std::string_view otherwise = {});
    static int32_t GetInt(std::string_view key, int32_t otherwise = 0);
    static float GetFloat(std::string_view key, float otherwise = 0);

    static bool Has(std::string_view key);
    static void Delete(std::string_view key);
    static void DeleteAll();
    static bool Save();  // false when something waits for the next one

    // False when there are settings that nobody may read: the game knows nothing of who plays here.
    static bool IsReadable();
};

}  // namespace engine
