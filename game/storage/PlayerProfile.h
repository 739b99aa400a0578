#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct AccountData;

// Small values that the game remembers from one start to the next: settings, counters, what has happened once, and the
// account to log in with. They are stored in engine::Settings with encrypted keys and values, and are on the disk when
// their Save function returns. Only the chapters' records, which are long, and the large festival's running time are
// stored unencrypted; the latter waits for the next save.
class PlayerProfile {
public:
    // A missing or damaged text reads as empty. A missing or damaged number or flag gets the default value, which is
    // stored.
    static void SaveStringValue(const std::string& key, std::string_view finalValue);
    static std::string LoadStringValue(const std::string& key);
    static void SaveIntValue(const std::string& key, int32_t finalValue);
    static int32_t LoadIntValue(const std::string& key, int32_t defaultValue = 0);
    // A moment is in seconds of the server's clock. A missing or damaged one reads as 0.
    static void SaveMoment(const std::string& key, int64_t value) { SaveStringValue(key, std::to_string(value)); }
    static int64_t LoadMoment(const std::string& key);
    static void SaveBoolValue(const std::string& key, bool finalValue);
    static bool LoadBoolValue(const std::string& key, bool defaultValue = false);
    static bool HasKey(const std::string& key);
    static void DeleteKey(const std::string& key);

    // ---- the account to log in with
    static constexpr const char* KeyThirdpartyAccount = "KeyThirdpartyAccount";
    static void SaveThirdpartyAccount(const AccountData& value);
    static std::optional<AccountData> LoadThirdpartyAccount();
    // Stores the guest in place of `before`, his old entry, whose password the server may have changed. If the server
    // has answered with another player, the old entry stays: only its password leads back to that guest's island.
    // False when the disk has no room.
    static bool SaveGuestAccountData(const AccountData& value, const AccountData& before);
    static std::optional<AccountData> LoadGuestAccountData();
    // The name of the last account whose name and password the player has typed.
    static void SaveTypedAccount(const std::string& value) { SaveStringValue("KeyTypedAccount", value); }
    static std::string LoadTypedAccount() { return LoadStringValue("KeyTypedAccount"); }
    // All guests of this device who have linked no outside account, oldest first. Without the stored name and password
    // a guest could never log in again, so a new guest never replaces another, and a file of their own keeps them even
    // when the settings are lost. `areAll` becomes false when that file cannot be read for the moment.
    static std::vector<AccountData> LoadGuests(bool* areAll = nullptr);
    // The id of this desktop's own account. It is random, because whoever knows it can log in. A file keeps it even
    // when the settings are lost. Null if the first login here was in a version without this file.
    static std::optional<std::string> LoadDesktopAccount();
    static constexpr const char* KeyDesktopAccount = "KeyDesktopAccount";  // the same id in the settings
    static void ClearAccountData();  // forgets both accounts and a new player's first steps, but not LoadGuests()

    // ---- for this device, whichever player is logged in
    static void SaveUserAgreement(bool value) { SaveBoolValue("PrivacyProtectionAgreement", value); }
    static bool LoadUserAgreement() { return LoadBoolValue("PrivacyProtectionAgreement"); }
    static void SaveGameLanguageType(int32_t value) { SaveIntValue("KeyGameLanguageType", value); }
    static void SaveMusicMuteBoolValue(bool value) { SaveBoolValue("KeyMusicMute", value); }
    static bool LoadMusicMuteBoolValue() { return LoadBoolValue("KeyMusicMute"); }
    static void SaveASTCNotSupportTip(bool value) { SaveBoolValue("ASTCNotSupportTip", value); }
    static bool LoadASTCNotSupportTip() { return LoadBoolValue("ASTCNotSupportTip", true); }
    static void SaveGameLaunchCount(int32_t value) { SaveIntValue("KeyGameLaunchCount", value); }
    static int32_t LoadGameLaunchCount() { return LoadIntValue("KeyGameLaunchCount"); }
    static void SaveVersionCache(const std::string& value) { SaveStringValue("KeyVersionCache", value); }
    static std::string LoadVersionCache() { return LoadStringValue("KeyVersionCache"); }
    static constexpr const char* KeyLeaderboardRefreshStamp = "KeyLeaderboardRefreshStamp";
    static void SaveLeaderboardStamp(int64_t value) { SaveMoment(KeyLeaderboardRefreshStamp, value); }
    static int64_t LoadLeaderboardStamp() { return LoadMoment(KeyLeaderboardRefreshStamp); }
    static void SaveKeyClickToCollect(const std::string& value) { SaveStringValue("KeyClickToCollect", value); }
    static std::string LoadKeyClickToCollect() { return LoadStringValue("KeyClickToCollect"); }
    static void SaveFristGetTrophyBall(int32_t value) { SaveIntValue("FristGetTrophyBall", value); }
    static int32_t LoadFristGetTrophyBall() { return LoadIntValue("FristGetTrophyBall"); }
    static void SaveFristClickHighArea(int32_t value) { SaveIntValue("FristClickHighArea", value); }
    static int32_t LoadFristClickHighArea() { return LoadIntValue("FristClickHighArea"); }

    // ---- for this device, until ClearAccountData
    static void SaveFristLoadInterface(int32_t value) { SaveIntValue("FristLoadInterface", value); }
    static int32_t LoadFristLoadInterface() { return LoadIntValue("FristLoadInterface"); }
    static void SaveFristRegisterInterface(int32_t value) { SaveIntValue("FristRegisterInterface", value); }
    static int32_t LoadFristRegisterInterface() { return LoadIntValue("FristRegisterInterface"); }
    static void SaveFristEnterLoginIn(int32_t value) { SaveIntValue("FristEnterLoginIn", value); }
    static int32_t LoadFristEnterLoginIn() { return LoadIntValue("FristEnterLoginIn"); }
    static void SaveFristLoadBaseCamp(int32_t value) { SaveIntValue("FristLoadBaseCamp", value); }
    static int32_t LoadFristLoadBaseCamp() { return LoadIntValue("FristLoadBaseCamp"); }
    static void SaveFristTutorial(int32_t value) { SaveIntValue("FristTutorial", value); }
    static int32_t LoadFristTutorial() { return LoadIntValue("FristTutorial"); }
    static void SaveFristTutorialUIOpen(int32_t value) { SaveIntValue("FristTutorialUIOPEN", value); }
    static int32_t LoadFristTutorialUIOpen() { return LoadIntValue("FristTutorialUIOPEN"); }
    static void SaveFristTutorialOver(int32_t value) { SaveIntValue("FristTutorialOver", value); }
    static int32_t LoadFristTutorialOver() { return LoadIntValue("FristTutorialOver"); }

    // ---- for the logged-in player: what has happened once
    static void SaveEvolutionarySystemStart(int32_t value) { SaveIntValue(Mine("KeyEvolutionarySystemStart"), value); }
    static int32_t LoadEvolutionarySystemStart() { return LoadIntValue(Mine("KeyEvolutionarySystemStart")); }
    static void SaveFristReviceDailyChest(int32_t value) { SaveIntValue(Mine("FristReviceDailyChest"), value); }
    static int32_t LoadFristReviceDailyChest() { return LoadIntValue(Mine("FristReviceDailyChest")); }
    static void SaveFristBattleNumber(int32_t value) { SaveIntValue(Mine("FristBattleNumber"), value); }
    static int32_t LoadFristBattleNumber() { return LoadIntValue(Mine("FristBattleNumber")); }
    static void SaveFristInMajorFestivalsScene(int32_t value)
    {
        SaveIntValue(Mine("FristInMajorFestivalsScene"), value);
    }
    static int32_t LoadFristInMajorFestivalsScene() { return LoadIntValue(Mine("FristInMajorFestivalsScene")); }
    static void SaveFristPlunderExit(int32_t value) { SaveIntValue(Mine("FristPlunderExit"), value); }
    static int32_t LoadFristPlunderExit() { return LoadIntValue(Mine("FristPlunderExit")); }
    static void SaveFristTipBall(int32_t value) { SaveIntValue(Mine("FristTipBall"), value); }
    static int32_t LoadFristTipBall() { return LoadIntValue(Mine("FristTipBall")); }
    // 1 while the daily chest still has to be explained.
    static void SaveDailyTreasureState(int32_t value) { SaveIntValue(Mine("DialyTreasureChest"), value); }
    static int32_t LoadDailyTreasureState() { return LoadIntValue(Mine("DialyTreasureChest"), 1); }

    // ---- for the logged-in player: counters, camera zoom and the easter egg
    static void SaveAllMonsterSleepCount(int32_t value) { SaveIntValue(Mine("AllMonsterSleepCount_"), value); }
    static int32_t LoadAllMonsterSleepCount() { return LoadIntValue(Mine("AllMonsterSleepCount_")); }
    static void SaveUseDiamondSkipSleepCount(int32_t value) { SaveIntValue(Mine("UseDiamondSkipSleepCount_"), value); }
    static int32_t LoadUseDiamondSkipSleepCount() { return LoadIntValue(Mine("UseDiamondSkipSleepCount_")); }
    static void SaveTimerControlValue(int32_t value) { SaveIntValue(Mine("TimerControl"), value); }
    static int32_t LoadTimerControlValue() { return LoadIntValue(Mine("TimerControl")); }
    // The camera's orthographic size times ten.
    static void SaveGameCameraOrthographicSize(int32_t value)
    {
        SaveIntValue(Mine("GameCameraOrthographicSize"), value);
    }
    static int32_t LoadGameCameraOrthographicSize() { return LoadIntValue(Mine("GameCameraOrthographicSize"), 65); }
    static void SaveMDCameraOrthographicSize(int32_t value)
    {
        SaveIntValue(Mine("GameMDCameraOrthographicSize"), value);
    }
    static void SaveEasterEggsConTextIndex(int32_t value) { SaveIntValue(Mine("EasterEggsConTextIndex_"), value); }
    static int32_t LoadEasterEggsConTextIndex() { return LoadIntValue(Mine("EasterEggsConTextIndex_")); }
    static void SaveHaveEasterEggsContainer(bool value) { SaveBoolValue(Mine("HaveEasterEggsContainer"), value); }
    static bool LoadHaveEasterEggsContainer() { return LoadBoolValue(Mine("HaveEasterEggsContainer")); }
    static void SaveHaveEasterEggsContainerPointX(int32_t value)
    {
        SaveIntValue(Mine("HaveEasterEggsContainerPointX"), value);
    }
    static int32_t LoadHaveEasterEggsContainerPointX() { return LoadIntValue(Mine("HaveEasterEggsContainerPointX")); }
    static void SaveHaveEasterEggsContainerPointY(int32_t value)
    {
        SaveIntValue(Mine("HaveEasterEggsContainerPointY"), value);
    }
    static int32_t LoadHaveEasterEggsContainerPointY() { return LoadIntValue(Mine("HaveEasterEggsContainerPointY")); }

    // ---- for the logged-in player: tasks, as JSON lists of LocallySaveTaskData
    static void SaveLevelTask(const std::string& value) { SaveStringValue(Mine("LevelTaskGameData_"), value); }
    static std::string LoadLevelTask() { return LoadStringValue(Mine("LevelTaskGameData_")); }
    static void SaveActivityTask(const std::string& value) { SaveStringValue(Mine("ActivityTaskGameData_"), value); }
    static std::string LoadActivityTask() { return LoadStringValue(Mine("ActivityTaskGameData_")); }

    // ---- for the logged-in player: push messages
    static void SavePushToken(const std::string& value) { SaveStringValue(Mine("PushToken_"), value); }
    static std::string LoadPushToken() { return LoadStringValue(Mine("PushToken_")); }
    static void SaveSendPushTokenStatus(bool value) { SaveBoolValue(Mine("SendPushTokenStatus_"), value); }
    static bool LoadSendPushTokenStatus() { return LoadBoolValue(Mine("SendPushTokenStatus_")); }

    // ---- mythic rewards and combat power
    // Whether the player may get another mythic reward: at most three in 24 hours, counted from the first check.
    // SaveTheDayBeforeTime stores the time 24 hours before that check.
    static bool CanGetEicpRewards();
    static void AddChapterGetDiamondBuyRawaredCount();
    static void SaveTheDayBeforeTime(int64_t value);
    static void SaveChapterCanGetDiamondBuyMythicRawaredCount(int32_t value);
    static void SaveChapterGetDiamondBuyRewaredCount(int32_t count)
    {
        SaveIntValue("KeyChapterGetDiamondBuyRawaredCount", count);
    }
    static int32_t LoadChapterGetDiamondBuyRewaredCount()
    {
        return LoadIntValue("KeyChapterGetDiamondBuyRawaredCount");
    }
    // The threshold of combat power (500, 1000 ... 100000) that the player reaches for the first time with this value,
    // or -1. The first value above 0 counts as 500 at least.
    static int32_t CombatPowerValueSectionChange(int32_t changeValue);

    // ---- festivals
    // Despite the name, this is the start of the large festival that the player has seen last.
    static void SaveActivityEndTime(int64_t value) { SaveMoment(Mine("ActivityEndTimestamp_"), value); }
    static int64_t LoadActivityEndTime() { return LoadMoment(Mine("ActivityEndTimestamp_")); }
    static void SaveKeyMajorFestivalsRunTime(float seconds);
    static float LoadKeyMajorFestivalsRunTime();
    static void DeleteMajorfestivalData();
    static void SaveExchangeActivityEndTime(int64_t value) { SaveMoment(Mine("ExchangeActivityEndTimestamp_"), value); }
    static int64_t LoadExchangeActivityEndTime() { return LoadMoment(Mine("ExchangeActivityEndTimestamp_")); }
    static void SaveExchangeActivityCompleteTime(int32_t seconds);  // adds to the stored seconds
    static int32_t LoadExchangeActivityCompleteTime() { return LoadIntValue(Mine("ExchangeActivityCompleteTime_")); }
    static void ClearExchangeActivityCompleteTime() { DeleteKey(Mine("ExchangeActivityCompleteTime_")); }

    // ---- keys under which engine::Settings has the chapters' records
    static std::string KeyOrdinaryChapterCacheData(int32_t chapter);
    static std::string KeyMajorFestivalsChapterCacheData1CacheData();
    static std::string KeyMajorFestivalsGoods();

private:
    static std::string Mine(std::string_view key);  // the key for the logged-in player
};
