#include "game/storage/PlayerProfile.h"

#include <game_data.pb.h>

#include <filesystem>

#include "engine/assets/Files.h"
#include "engine/assets/Settings.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/storage/AccountData.h"
#include "game/storage/SecurityTool.h"

using engine::Files;
using engine::Settings;

namespace {

constexpr const char* KeyGuestAccount = "KeyUserAccount";
constexpr const char* CombatPowerValueSection = "CombatPowerValueSection";
constexpr const char* KeyTheDayBeforeTime = "KeyTheDayBeforeTime";
constexpr const char* MythicRewards = "KeyChapterCanGetDiamondBuyMythicRawaredCount";

constexpr int32_t Day = 24 * 60 * 60;
constexpr int32_t MythicRewardsOfPeriod = 3;

constexpr int32_t sectionValue[] = {500,   1000,  2500,  5000,  7500,  10000, 12500, 15000,
                                    17500, 20000, 25000, 30000, 40000, 50000, 75000, 100000};

// The index of the highest threshold in sectionValue that the value has reached; 0 also for a value below all of them.
size_t SectionOf(int32_t value)
{
    auto next = std::ranges::upper_bound(sectionValue, value);
    return next == std::begin(sectionValue) ? 0 : size_t(next - std::begin(sectionValue)) - 1;
}

std::string GuestFile() { return Files::Persistent("guest"); }
std::string DesktopFile() { return Files::Persistent("desktop"); }

// Compares the password too, because guests from different servers may have the same name.
bool IsSameGuest(const AccountData& one, const AccountData& other)
{
    return one.account == other.account && one.password == other.password;
}

// False when the disk has no room for the file.
bool WriteGuests(const std::vector<AccountData>& guests)
{
    // Closes the whole folder to other users of this machine. It also holds the database of the server, which knows all
    // passwords, and they could read a single file as long as it is written.
    std::error_code failed;
    std::filesystem::permissions(Files::Persistent(), std::filesystem::perms::owner_all, failed);
    const bool hadLogins = Files::Exists(GuestFile()) || Files::Exists(DesktopFile());
    if (!hadLogins) Files::Write(DesktopFile(), engine::Format("desktop-{0:X16}", engine::Random::FreshSeed()));
    std::string lines;
    for (const AccountData& guest : guests) lines += SecurityTool::EncryptString(engine::ToJson(guest)) + "\n";
    return Files::Write(GuestFile(), lines);
}

std::optional<AccountData> ReadAccount(const std::string& text)
{
    if (text.empty()) return {};
    try {
        return engine::FromJson<AccountData>(text);
    } catch (const engine::JsonError& error) {
        engine::Log::Error(engine::Format("The stored account cannot be read: {0}", error.what()));
        return {};
    }
}

}  // namespace

void PlayerProfile::SaveStringValue(const std::string& key, std::string_view finalValue)
{
    Settings::Set(SecurityTool::EncryptString(key), SecurityTool::EncryptString(key + "@" + std::string(finalValue)));
    Settings::Save();
}

std::string PlayerProfile::LoadStringValue(const std::string& key)
{
    // An entry that was copied from another key counts as damaged.
    auto entry = SecurityTool::DecryptString(Settings::GetText(SecurityTool::EncryptString(key)));
    if (!entry || !entry->starts_with(key + "@")) return {};
    return entry->substr(key.size() + 1);
}

void PlayerProfile::SaveIntValue(const std::string& key, int32_t finalValue)
{
    SaveStringValue(key, std::to_string(finalValue));
}

int32_t PlayerProfile::LoadIntValue(const std::string& key, int32_t defaultValue)
{
    if (auto value = engine::text::ToInt(LoadStringValue(key))) return *value;
    SaveIntValue(key, defaultValue);
    return defaultValue;
}

int64_t PlayerProfile::LoadMoment(const std::string& key)
{
    return engine::text::ToInt64(LoadStringValue(key)).value_or(0);
}

void PlayerProfile::SaveBoolValue(const std::string& key, bool finalValue) { SaveIntValue(key, finalValue); }

bool PlayerProfile::LoadBoolValue(const std::string& key, bool defaultValue)
{
    return LoadIntValue(key, defaultValue) == 1;
}

bool PlayerProfile::HasKey(const std::string& key) { return Settings::Has(SecurityTool::EncryptString(key)); }

void PlayerProfile::DeleteKey(const std::string& key)
{
    Settings::Delete(SecurityTool::EncryptString(key));
    Settings::Save();
}

void PlayerProfile::SaveThirdpartyAccount(const AccountData& value)
{
    SaveStringValue(KeyThirdpartyAccount, engine::ToJson(value));
}

std::optional<AccountData> PlayerProfile::LoadThirdpartyAccount()
{
    return ReadAccount(LoadStringValue(KeyThirdpartyAccount));
}

bool PlayerProfile::SaveGuestAccountData(const AccountData& value, const AccountData& before)
{
    bool areAll;
    std::vector<AccountData> guests = LoadGuests(&areAll);
    SaveStringValue(KeyGuestAccount, engine::ToJson(value));
    auto isThisGuest = [&](const AccountData& one) {
        return IsSameGuest(one, value) || (IsSameGuest(one, before) && one.userID == value.userID);
    };
    auto known = std::ranges::find_if(guests, isThisGuest);
    if (known == guests.end()) known = guests.insert(known, value);
    *known = value;
    if (!value.IsGuest()) guests.erase(known);                   // linked to an outside account, so no longer a guest
    return (areAll && WriteGuests(guests)) || Settings::Save();  // the settings have the guest, too
}

std::vector<AccountData> PlayerProfile::LoadGuests(bool* areAll)
{
    std::vector<AccountData> guests;
    auto lines = Files::Read(GuestFile());
    if (areAll) *areAll = lines || !Files::Exists(GuestFile());
    for (const std::string& line : engine::text::Split(lines.value_or(""), '\n')) {
        auto guest = ReadAccount(SecurityTool::DecryptString(line).value_or(""));
        if (guest) guests.push_back(std::move(*guest));
    }
    auto latest = LoadGuestAccountData();  // only in the settings if the disk had no room for the file
    auto isLatest = [&](const AccountData& guest) { return IsSameGuest(guest, *latest); };
    bool isNew = latest && latest->IsGuest() && std::ranges::none_of(guests, isLatest);
    if (isNew) guests.push_back(std::move(*latest));
    return guests;
}

std::optional<AccountData> PlayerProfile::LoadGuestAccountData()
{
    if (auto account = ReadAccount(LoadStringValue(KeyGuestAccount))) return account;
    // Earlier versions stored the account unencrypted.
    auto account = ReadAccount(Settings::GetText(KeyGuestAccount));
    if (!account) return {};
    Settings::Delete(KeyGuestAccount);
    SaveGuestAccountData(*account, *account);
    return account;
}

std::optional<std::string> PlayerProfile::LoadDesktopAccount()
{
    bool areAll;
    std::vector<AccountData> guests = LoadGuests(&areAll);
    if (areAll && !Files::Exists(GuestFile())) WriteGuests(guests);
    return Files::Read(DesktopFile());
}

void PlayerProfile::ClearAccountData()
{
    // If the file of guests cannot be written, this setting is the only copy of the guest's name and password, so it
    // stays.
    bool areAll;
    std::vector<AccountData> guests = LoadGuests(&areAll);
    if (areAll && WriteGuests(guests)) Settings::Delete(SecurityTool::EncryptString(KeyGuestAccount));
    Settings::Delete(KeyGuestAccount);
    for (const char* key :
         {KeyThirdpartyAccount, CombatPowerValueSection, "FristLoadInterface", "FristRegisterInterface",
          "FristEnterLoginIn", "FristLoadBaseCamp", "FristTutorialUIOPEN", "FristTutorial", "FristTutorialOver"}) {
        Settings::Delete(SecurityTool::EncryptString(key));
    }
    Settings::Delete("PlunderWinning");
    Settings::Delete("CachedUID");
    Settings::Save();
}

bool PlayerProfile::CanGetEicpRewards()
{
    int64_t dayBefore = LoadMoment(KeyTheDayBeforeTime), now = TimerMgr::GetSeconds();
    if (now - dayBefore > 2 * Day) {
        SaveTheDayBeforeTime(now - Day);
        SaveChapterCanGetDiamondBuyMythicRawaredCount(0);
    }
    return now - dayBefore > Day && LoadIntValue(MythicRewards) < MythicRewardsOfPeriod;
}

void PlayerProfile::AddChapterGetDiamondBuyRawaredCount()
{
    SaveIntValue(MythicRewards, LoadIntValue(MythicRewards) + 1);
}

void PlayerProfile::SaveTheDayBeforeTime(int64_t value) { SaveMoment(KeyTheDayBeforeTime, value); }

void PlayerProfile::SaveChapterCanGetDiamondBuyMythicRawaredCount(int32_t value) { SaveIntValue(MythicRewards, value); }

int32_t PlayerProfile::CombatPowerValueSectionChange(int32_t changeValue)
{
    int32_t stored = LoadIntValue(CombatPowerValueSection);
    size_t reached = SectionOf(changeValue);
    bool isFirst = stored == 0 && changeValue > 0;
    if (!isFirst && reached <= SectionOf(stored)) return -1;
    SaveIntValue(CombatPowerValueSection, sectionValue[reached]);
    return sectionValue[reached];
}

void PlayerProfile::SaveKeyMajorFestivalsRunTime(float seconds)
{
    Settings::Set(Mine("KeyMajorFestivalsRunTime"), seconds);
}

float PlayerProfile::LoadKeyMajorFestivalsRunTime() { return Settings::GetFloat(Mine("KeyMajorFestivalsRunTime")); }

void PlayerProfile::DeleteMajorfestivalData()
{
    SaveKeyMajorFestivalsRunTime(0);
    Settings::Delete(KeyMajorFestivalsChapterCacheData1CacheData());
    Settings::Delete(KeyMajorFestivalsGoods());
    DeleteKey(Mine("ActivityTaskGameData_"));
}

void PlayerProfile::SaveExchangeActivityCompleteTime(int32_t seconds)
{
    SaveIntValue(Mine("ExchangeActivityCompleteTime_"), LoadExchangeActivityCompleteTime() + seconds);
}

std::string PlayerProfile::KeyOrdinaryChapterCacheData(int32_t chapter)
{
    return engine::Format("KeyOrdinaryChapter{0}CacheData{1}1", PlayerData::UserID(), chapter);
}

std::string PlayerProfile::KeyMajorFestivalsChapterCacheData1CacheData()
{
    return Mine("KeyMajorFestivalsChapterCacheData1CacheData");
}

std::string PlayerProfile::KeyMajorFestivalsGoods() { return Mine("KeyMajorFestivalsGoods"); }

std::string PlayerProfile::Mine(std::string_view key)
{
    return std::string(key) + std::to_string(PlayerData::UserID());
}
