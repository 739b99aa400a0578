#include "game/boot/FullSave.h"

#include "engine/assets/Settings.h"
#include "game/features/activities/ActivityTaskUIModel.h"
#include "game/features/boss-war/LeagueBossReadyModel.h"
#include "game/features/chapters/ChapterChestModel.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/features/festivals/MajorFestivalsChapterModel.h"
#include "game/features/handbook/HandbookModel.h"
#include "game/features/raids/PlunderBattleCombatRecordModel.h"
#include "game/features/raids/PlunderUIModel.h"
#include "game/features/settings/SettingModel.h"
#include "game/features/shop/ShopUIModel.h"
#include "game/features/social/LeaderboardModel.h"
#include "game/features/social/UserInforModel.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/features/vip-tasks/DailyRewardModel.h"
#include "game/features/vip-tasks/TaskModel.h"
#include "game/map/loot/LeafMgr.h"
#include "game/storage/LocalCache.h"

void FullSave::Write()
{
    LocalCache::SaveUserData();
    TutorialModel::SaveTutorialData();
    ShopUIModel::SaveAllShopData();
    LeafMgr::SaveWindOutputData();
    LocalCache::SaveMapObjectData();
    PlunderUIModel::SavePlunderCacheData();
    PlunderBattleCombatRecordModel::SavePlunderHistoryArmyData();
    TaskModel::SaveTaskData();
    DailyRewardModel::SaveDailyRewardData();
    UserInforModel::SaveAvatarData();
    LocalCache::SaveChapterTrophyball();
    LocalCache::SaveCampTrophyBall();
    HandbookModel::SaveHandbookData();
    ChapterChestModel::SaveChestData();
    ChapterModel::SaveChapterData(true);
    MajorFestivalsChapterModel::SaveMajorFestivalsData();
    SettingModel::SaveSettingData();
    LocalCache::SaveBatterballData();
    LeaderboardModel::SaveRankData();
    ActivityTaskUIModel::SaveActivityData();
    LeagueBossReadyModel::SaveLeagueData();
    LocalCache::SaveBaseCamp();
    LocalCache::SaveTrophyballPosition();
    engine::Settings::Save();
}
