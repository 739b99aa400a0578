#include "game/boot/NotificationMgr.h"

#include "engine/scene/Fields.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/features/activities/DailyRewardModel.h"
#include "game/features/chapters/ChapterChestModel.h"
#include "game/features/festivals/MonthlyActivityModel.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/tables/L10NMgr.h"

COMPONENT(NotificationMgr)

constexpr int32_t chapterChestText = 28000001, dailyGiftText = 28000002, festivalEndsText = 28000005;

void NotificationMgr::Focused(bool focused)
{
    ZendraGameCallNative::CancelLocalNotications();
    if (focused || GlobalVariable::GameState() == GameState::LoginModel) return;
    int32_t chapterChest = ChapterChestModel::SecondsLeft();
    int32_t dailyChest = DailyRewardModel::SecondsLeft();
    int32_t festivalEnds = MonthlyActivityModel::GetAcitivtyOverSec();
    if (chapterChest > soon) ScheduleNotice(SettingLeftItemType::LevelBox, chapterChestText, chapterChest);
    if (dailyChest > soon) ScheduleNotice(SettingLeftItemType::DailyBox, dailyGiftText, dailyChest);
    constexpr int32_t lastChance = 3 * 3600;  // the notice comes this many seconds before the festival's end
    Debug::LogFormat("Notices of festivals: {0}, the next in {1} s",
                     SettingModel::IsOn(SettingLeftItemType::Activities), festivalEnds - lastChance);
    if (festivalEnds > lastChance) {
        const int32_t due = festivalEnds - lastChance;
        ScheduleNotice(SettingLeftItemType::Activities, festivalEndsText, due, due + soon);
    }
}

void NotificationMgr::ScheduleNotice(SettingLeftItemType kind, int32_t text, int32_t seconds, int32_t latest)
{
    if (SettingModel::IsOn(kind)) ZendraGameCallNative::AddLocalNotication(L10NMgr::GetText(text), seconds, latest);
}
