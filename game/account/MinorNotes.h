#pragma once
#include "game/storage/PlayerProfile.h"

// What this device stores about a minor, for the account that is logging in: how long he has played, and how often he
// has failed to prove his identity.
class MinorNotes : PlayerProfile {
public:
    static void SaveAddictedTime(int32_t seconds);  // the time played today in Beijing
    static int32_t LoadAddictedTime() { return LoadIntValue(OfAccount("Key_AddictedTime_")); }
    static void SaveAddictedDate(const std::string& value) { SaveStringValue(OfAccount("Key_AddictedDate_"), value); }
    static std::string LoadAddictedDate() { return LoadStringValue(OfAccount("Key_AddictedDate_")); }
    static void SaveExperienceTime(int32_t value) { SaveIntValue(OfAccount("Key_ExperienceTime_"), value); }
    static int32_t LoadExperienceTime() { return LoadIntValue(OfAccount("Key_ExperienceTime_")); }
    static void SaveRealNameCount(int32_t value) { SaveIntValue(OfAccount("Key_VerifyRealNameFailedCount_"), value); }
    static int32_t LoadRealNameCount() { return LoadIntValue(OfAccount("Key_VerifyRealNameFailedCount_")); }
    static void SaveRealNameDate(const std::string& value)
    {
        SaveStringValue(OfAccount("Key_VerifyRealNameDate_"), value);
    }
    static std::string LoadRealNameDate() { return LoadStringValue(OfAccount("Key_VerifyRealNameDate_")); }

private:
    static std::string OfAccount(std::string_view key);
};
