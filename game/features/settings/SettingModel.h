#pragma once
#include <cstdint>

#include "engine/core/Dict.h"

// The player's switches. The last three choose what they are told about while they are away.
enum class SettingLeftItemType {
    Music = 1,
    Sound,
    ConfirmClick,     // some taps are asked about first
    MultifyMerge,     // things merge only when one is dropped onto another
    ConstantlyMerge,  // what a merge made goes on merging
    AutomaticalyCollection,
    LevelBox,
    DailyBox,
    Activities,
};

struct SettingLeftItemData {
    int32_t titleContext = 0, onNameContex = 27800004, offNameContex = 27800005, helpContext = 0;  // texts
    bool isOn = true;
    bool isHelp = true;  // there is something to explain
};

// Keeps the switches and sees to it that everybody follows them.
class SettingModel {
public:
    static void LoadGameDataFromLocaCache();  // at every login, for whoever logs in
    static void SaveSettingData();            // a step of the full save

    static const engine::Dict<SettingLeftItemType, SettingLeftItemData>& SettingItemDict();
    static bool IsOn(SettingLeftItemType type);
    static void SetOn(SettingLeftItemType type, bool on);

    static constexpr const char* Setting_Table_Name = "notification_setting";
};
