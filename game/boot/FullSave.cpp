#include "game/boot/FullSave.h"

#include <chrono>

#include "engine/assets/Settings.h"
#include "engine/core/Numbers.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/features/activities/ActivityTaskUIModel.h"
#include "game/features/activities/DailyRewardModel.h"
#include "game/features/boss-war/LeagueBossReadyModel.h"
#include "game/features/chapters/ChapterChestModel.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/features/festivals/MajorFestivalsChapterModel.h"
#include "game/features/handbook/HandbookModel.h"
#include "game/features/profile/UserInforModel.h"
#include "game/features/raids/PlunderBattleCombatRecordModel.h"
#include "game/features/raids/PlunderUIModel.h"
#include "game/features/rankings/LeaderboardModel.h"
#include "game/features/settings/SettingModel.h"
#include "game/features/shop/ShopUIModel.h"
#include "game/features/tasks/TaskModel.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/map/entities/MapObjectTimerControl.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/loot/LeafMgr.h"
#include "game/map/MapMgr.h"
#include "game/map/saves/IslandSaves.h"
#include "game/map/saves/TrophyBallRows.h"
#include "game/purse/PlayerModel.h"
#include "game/storage/LocalCache.h"
#include "game/storage/PlayerProfile.h"

namespace {

void KeepCameraSize()
{
    const CameraGestureMgr* camera = CameraGestureMgr::Instance();
    if (!camera || !OnIsland()) return;
    PlayerProfile::SaveGameCameraOrthographicSize(engine::Trunc32(camera->OrthographicSize() * 10));
}

// The server sends the data marked "copy" at each login. Only InitFromLocalCache and developers read these rows.
void SaveAllFeatures()
{
    PlayerModel::SaveUserData();        // copy
    TutorialModel::SaveTutorialData();  // copy
    ShopUIModel::SaveAllShopData();     // copy
    LeafMgr::SaveWindOutputData();
    IslandSaves::SaveMapObjectData();                              // copy
    PlunderUIModel::SavePlunderCacheData();                        // copy
    PlunderBattleCombatRecordModel::SavePlunderHistoryArmyData();  // copy
    TaskModel::SaveTaskData();                                     // copy
    DailyRewardModel::SaveDailyRewardData();                       // copy
    UserInforModel::SaveAvatarData();                              // copy
    TrophyBallRows::SaveChapterTrophyball();
    TrophyBallRows::SaveCampTrophyBall();
    HandbookModel::SaveHandbookData();   // copy
    ChapterChestModel::SaveChestData();  // copy
    ChapterModel::SaveChapterData(true);
    MajorFestivalsChapterModel::SaveMajorFestivalsData();
    SettingModel::SaveSettingData();
    TrophyBallRows::SaveBatterballData();
    LeaderboardModel::SaveRankData();
    ActivityTaskUIModel::SaveActivityData();
    LeagueBossReadyModel::SaveLeagueData();
    IslandSaves::SaveBaseCamp();
    TrophyBallRows::SaveTrophyballPosition();
    engine::Settings::Save();
}

}  // namespace

void FullSave::SaveAllData()
{
    bool isBeingBuilt = OnIsland() && MapMgr::IsMapInitialzeLoading();
    if (!LocalCache::HasStore() || GlobalVariable::GameState() == GameState::LoginModel || isBeingBuilt) {
        return Debug::Log("LocalCache未初始化，不保存任何数据");
    }
    MapObjectTimerControl::SaveRemainTime();
    KeepCameraSize();

    auto start = std::chrono::steady_clock::now();
    engine::Database::Transaction all(LocalCache::Store());
    SaveAllFeatures();
    all.Commit();
    auto taken = std::chrono::steady_clock::now() - start;
    Debug::LogFormat("保存数据成功 ，用时:{0}毫秒", taken / std::chrono::milliseconds(1));
}
