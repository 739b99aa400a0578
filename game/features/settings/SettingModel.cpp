#include "game/features/settings/SettingModel.h"

#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/audio/SoundMgr.h"
#include "game/core/GlobalVariable.h"
#include "game/map/merge/MergeMgr.h"
#include "game/storage/LocalCache.h"
#include "game/storage/PlayerProfile.h"

using Type = SettingLeftItemType;

namespace {

struct Default {
    Type type;
    int32_t title, help;
    bool isOn;
    int32_t fromVipLevel = 0;
};
constexpr int32_t music = 27800002, sounds = 27800003;
constexpr int32_t tapToConfirm = 27800007;
constexpr int32_t dropOnTopToMerge = 27800008, dropOnTopToMergeHelp = 27800009;
constexpr int32_t chainMerges = 27800010, chainMergesHelp = 27800011;
constexpr int32_t autoHarvest = 27800012, autoHarvestHelp = 27800013;
constexpr int32_t chestCanBeOpened = 27800101, dailyGiftIsReady = 27800102, festivalEndsSoon = 27800103;
constexpr Default defaults[] = {
    {Type::Music, music, 0, true},
    {Type::Sound, sounds, 0, true},
    {Type::ConfirmClick, tapToConfirm, 0, false},
    {Type::MultifyMerge, dropOnTopToMerge, dropOnTopToMergeHelp, false},
    {Type::ConstantlyMerge, chainMerges, chainMergesHelp, true},
    {Type::AutomaticalyCollection, autoHarvest, autoHarvestHelp, true, 1},
    {Type::LevelBox, chestCanBeOpened, 0, true},
    {Type::DailyBox, dailyGiftIsReady, 0, true},
    {Type::Activities, festivalEndsSoon, 0, true},
};

struct Reported {
    Type type;
    SelfEvent on, off;
};
// Analytics events for music and sounds are about muting: SET_MUSIC_OFF means that muting is off, so music is on.
constexpr Reported reported[] = {
    {Type::Music, SelfEvent::SET_MUSIC_OFF, SelfEvent::SET_MUSIC_ON},
    {Type::Sound, SelfEvent::SET_SFX_OFF, SelfEvent::SET_SFX_ON},
    {Type::ConfirmClick, SelfEvent::SET_ENSURE_CLICK_ON, SelfEvent::SET_ENSURE_CLICK_OFF},
    {Type::MultifyMerge, SelfEvent::SET_OVERLAPPING_ON, SelfEvent::SET_OVERLAPPING_OFF},
    {Type::ConstantlyMerge, SelfEvent::SET_CONTINUE_MERGE_ON, SelfEvent::SET_CONTINUE_MERGE_OFF},
    {Type::AutomaticalyCollection, SelfEvent::SET_AUTO_COLLECT_ON, SelfEvent::SET_AUTO_COLLECT_OFF},
};

engine::Dict<Type, SettingLeftItemData> Defaults()
{
    engine::Dict<Type, SettingLeftItemData> items;
    for (const Default& one : defaults) {
        items[one.type] = {.titleContext = one.title,
                           .helpContext = one.help,
                           .isOn = one.isOn,
                           .isHelp = one.help != 0,
                           .fromVipLevel = one.fromVipLevel};
    }
    return items;
}

struct State {
    engine::Dict<Type, SettingLeftItemData> settingItemDict = Defaults();
};
engine::PerGame<State> S;

void Apply(Type type, bool on)
{
    switch (type) {
        case Type::Music:
            SoundMgr::SetMusicMute(!on);
            PlayerProfile::SaveMusicMuteBoolValue(!on);  // for the title at the next start
            break;
        case Type::Sound:
            SoundMgr::SetSoundMute(!on);
            break;
        case Type::ConfirmClick:
            GlobalVariable::SetIsConfirmClick(on);
            break;
        case Type::MultifyMerge:
            MergeMgr::SetIsOverlappingMerge(on);
            break;
        case Type::ConstantlyMerge:
            MergeMgr::SetIsContinuousMerge(on);
            break;
        case Type::AutomaticalyCollection:
            GlobalVariable::SetAutoCollect(on);
            break;
        case Type::LevelBox:
        case Type::DailyBox:
        case Type::Activities:
            break;  // these settings are read with IsOn when a notification is planned
    }
}

}  // namespace

void SettingModel::LoadGameDataFromLocaCache()
{
    auto& items = S().settingItemDict;
    items = Defaults();
    // Reads only whether each setting is on. The stored text ids may be from an older version of the game.
    for (auto row : LocalCache::LoadTable(Setting_Table_Name)) {
        if (SettingLeftItemData* item = items.Find(Type(row["index"].Int()))) item->isOn = row["isNo"].Int() != 0;
    }
    for (const auto& [type, item] : items) Apply(type, item.isOn);
}

void SettingModel::SaveSettingData()
{
    for (const auto& [type, item] : SettingItemDict()) {
        LocalCache::Store().Run("REPLACE INTO notification_setting VALUES (?, ?, ?, ?, ?, ?, ?)", type,
                                item.titleContext, item.onNameContex, item.offNameContex, item.helpContext, item.isOn,
                                item.isHelp);
    }
}

const engine::Dict<Type, SettingLeftItemData>& SettingModel::SettingItemDict() { return S().settingItemDict; }

bool SettingModel::IsOn(Type type) { return SettingItemDict().At(type).isOn; }

void SettingModel::SetOn(Type type, bool on)
{
    S().settingItemDict.At(type).isOn = on;
    Apply(type, on);
    if (LocalCache::HasStore()) engine::Guard("the settings", SaveSettingData);
    for (const Reported& one : reported) {
        if (one.type == type) AnalyticsModel::UserDefineEvent(on ? one.on : one.off);
    }
}
