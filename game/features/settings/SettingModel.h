#pragma once
#include <cstdint>

#include "engine/core/Dict.h"

// The switches in the settings. The last three turn on notifications that the player gets while the game is closed.
enum class SettingLeftItemType {
    Music = 1,
    Sound,
    ConfirmClick,     // the game asks before some taps take effect
    MultifyMerge,     // things merge only when one is dropped onto another
    ConstantlyMerge,  // chain merges: the result of a merge can merge again at once
    AutomaticalyCollection,
    LevelBox,
    DailyBox,
    Activities,
};

struct SettingLeftItemData {
    static constexpr int32_t on = 27800004, off = 27800005;

    int32_t titleContext = 0, onNameContex = on, offNameContex = off, helpContext = 0;  // ids of texts
    bool isOn = true;
    bool isHelp = true;        // the row has a button that explains the setting
    int32_t fromVipLevel = 0;  // the lowest VIP level that may change the setting
};

// Stores the player's settings and applies them.
class SettingModel {
public:
    static void LoadGameDataFromLocaCache();  // called at each login: each player has settings of their own
    static void SaveSettingData();            // a step of the full save

    static const engine::Dict<SettingLeftItemType, SettingLeftItemData>& SettingItemDict();
    static bool IsOn(SettingLeftItemType type);
    static void SetOn(SettingLeftItemType type, bool on);

    static constexpr const char* Setting_Table_Name = "notification_setting";
};
