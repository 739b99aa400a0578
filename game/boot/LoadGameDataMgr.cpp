#include "game/boot/LoadGameDataMgr.h"

#include <network.pb.h>

#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/boot/GameMgr.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/Timer.h"
#include "game/core/TimerMgr.h"
#include "game/features/activities/ActivityTaskUIModel.h"
#include "game/features/activities/CheckActivityModel.h"
#include "game/features/activities/DailyRewardModel.h"
#include "game/features/activities/QitianleModel.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/boss-war/LeagueBossReadyModel.h"
#include "game/features/boss-war/WorldWarMgr.h"
#include "game/features/chapters/ChapterChestModel.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/features/festivals/EasterEggsModel.h"
#include "game/features/festivals/MajorFestivalsLotteryModel.h"
#include "game/features/festivals/MonthlyActivityModel.h"
#include "game/features/handbook/HandbookModel.h"
#include "game/features/mail/MailModel.h"
#include "game/features/payments/PurchaseMgr.h"
#include "game/features/profile/UserInforModel.h"
#include "game/features/raids/PlunderArenaUIModel.h"
#include "game/features/raids/PlunderBattleCombatRecordModel.h"
#include "game/features/raids/PlunderInitialPromptUIModel.h"
#include "game/features/raids/PlunderUIModel.h"
#include "game/features/raids/RaidPrivileges.h"
#include "game/features/raids/RaidVerdict.h"
#include "game/features/settings/SettingModel.h"
#include "game/features/shop/LimitedTimePackageModel.h"
#include "game/features/shop/ShopUIModel.h"
#include "game/features/tasks/TaskModel.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/features/vip/VIPModel.h"
#include "game/map/entities/MapObjectTimerControl.h"
#include "game/map/loot/BatterballMgr.h"
#include "game/map/loot/LeafMgr.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/net/panels/NetErrorUICtrl.h"
#include "game/purse/BackpackModel.h"
#include "game/purse/PlayerModel.h"
#include "game/storage/AccountData.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/L10NMgr.h"

using namespace GameProto;

namespace {

constexpr float reportAfter = 60;  // seconds without the saved game, after which the delay is reported
constexpr int32_t noIslandTitle = 22900024, noIslandText = 31500003;

struct State {
    LoadModeEnum loadMode = LoadModeEnum::Cache;
    bool dataLoadOver = false;
    DelayAction timeoutReport;  // reports an error if the saved game does not arrive
};
engine::PerGame<State> S;

// Loads the rest from this device, and asks the server for what is not part of the saved game. Its replies come later.
void LoadExtraGameData()
{
    MapObjectTimerControl::LoadTimerValue();
    BackpackModel::LoadGameDataFromServer();
    LimitedTimePackageModel::LoadGameDataFromServer();
    MonthlyActivityModel::LoadGameDataFromServer();
    SettingModel::LoadGameDataFromLocaCache();
    VIPModel::RegistrationEvent();
    // Tells the server the player's language, in which later answers name other players and alliances.
    LeagueModel::LoadGameDataFromServer();
    // A damaged record on this device must not prevent the login, so its exceptions are only logged.
    engine::Guard("the raid that was cut off", RaidVerdict::SettleEndedFights);
    PlunderArenaUIModel::InitDataFormServer();
    ActivityTaskUIModel::Init();
    CheckActivityModel::Requset_CheckActivityData();
    VIPModel::InitDataFromServer();
    engine::Guard("the fights with bosses", LeagueBossReadyModel::LoadPlunderFromLocalCache);
    if (TutorialModel::CheckPlunderTutorialOver() && PlayerProfile::LoadFristTutorialOver() == 0) {
        AnalyticsModel::UserDefineEvent(SelfEvent::FRIST_TUTORIAL_OVER);
        PlayerProfile::SaveFristTutorialOver(1);
    }
}

void LoadGameDataOver()
{
    S().dataLoadOver = true;
    LoadGameDataMgr::Event_LoadGameDataOver().Raise();
}

void LoadServerGameData(const Login_data& data)
{
    S().loadMode = LoadModeEnum::Server;
    NetMgr::MarkReloaded();
    const Game_data& game = data.game_data();
    PlayerModel::LoadGameDataFromServer(int32_t(game.limit_money()), int32_t(game.limit_stone()), data.player_data(),
                                        data.essential_data(), game.ap_data(), game.camp_data().star());
    HandbookModel::LoadGameDataFromServer(game.sign_data());
    MapMgr::LoadDataFromServer(game);
    PlunderUIModel::LoadDataFromServer(data.has_army_data() ? &data.army_data() : nullptr);
    PlunderBattleCombatRecordModel::LoadDataFromServer(game.has_attack_data() ? &game.attack_data() : nullptr);
    ShopUIModel::LoadGameDataFromServer(game.shop_data());
    TrophyBallMgr::InitDataFromServer(game.camp_data());
    BatterballMgr::InitFromCache();
    ChapterModel::LoadDataFromServer(game.chapter_data());
    ChapterChestModel::InitDataFromServer(game.treasure_data().level_box());
    DailyRewardModel::InitializeLoadServerData(game.treasure_data());
    TaskModel::LoadGameDataFromServer(game.camp_data());
    TutorialModel::InitTutorialData(game.tutorial_data());
    // After the data above, because some avatars are unlocked by the player's progress.
    UserInforModel::LoadGameDataFromServer(game.avatar_data());
    LeafMgr::InitDataFromCache();

    LoadExtraGameData();
    ChapterModel::SettleWonRun(game.chapter_data());
    LoadGameDataOver();
}

// If no progress is saved, the player has no lessons.
void LoadTutorial()
{
    const std::string saved = TutorialModel::LoadCacheData();
    TutorialModel::InitTutorialData(saved);
    Debug::LogFormat("TutorialLog:{0}cacheValue:{1}", UserAccount().userID, saved);
    if (!saved.empty()) return;
    Debug::LogError("异常跳过引导");
    TutorialModel::SkipAllTutorial();
}

void RequestSavedGame()
{
    NetMgr::Send(NetAPIDef::eCTS_GAMESER_GET_GAME_INFO, nullptr, [](int32_t, const NetMgr::Message* message, bool) {
        const auto* reply = dynamic_cast<const Login_data*>(message);
        if (!reply || !reply->game_data().has_camp_data()) {
            return NetErrorUICtrl::ShowError(L10NMgr::GetText(noIslandTitle), L10NMgr::GetText(noIslandText),
                                             RequestSavedGame);
        }
        Timer::Remove(S().timeoutReport);
        GameMgr::TryOrShowError("LoadServerGameData", [reply] { LoadServerGameData(*reply); });
    });
}

}  // namespace

void LoadGameDataMgr::InitFromGameServer()
{
    S().loadMode = LoadModeEnum::Server;
    Timer::Remove(S().timeoutReport);
    S().timeoutReport = Timer::AddDelayFunc(reportAfter, [] {
        Debug::Log("获取GameData超时（超过60s)，自动上传日志");
        AnalyticsModel::UserErrorEvent(SelfEvent::GAME_DATA_GET_TIME_OUT_60S, Format("{0}", UserAccount().userID));
    });
    RequestSavedGame();
}

void LoadGameDataMgr::InitFromLocalCache()
{
    S().loadMode = LoadModeEnum::Cache;
    NetMgr::ReloadAfterBreak();  // the server's copy may be newer
    PlayerModel::LoadGameDataFromCache();
    HandbookModel::LoadGameDataFromCache();
    MapMgr::LoadGameDataFromLocalCache();
    ShopUIModel::LoadGameDataFromCache();
    PlunderUIModel::LoadPlunderFromLocalCache();
    PlunderBattleCombatRecordModel::LoadPlunderBattleCombatFromLocalCache();
    TaskModel::LoadGameDataFromCache();
    TrophyBallMgr::InitDataFromCache();
    ChapterChestModel::InitDataFromCache();
    ChapterModel::LoadGameDataFromLocalCache();
    BatterballMgr::InitFromCache();
    DailyRewardModel::InitializeLocalCacheData();
    LoadTutorial();
    UserInforModel::LoadGameDataFromCache();  // after the data above, as in LoadServerGameData
    LeafMgr::InitDataFromCache();
    LoadExtraGameData();
    LoadGameDataOver();
}

void LoadGameDataMgr::RefreshAfterReconnect()
{
    TutorialModel::CheckToShowTutorial();
    ActivityTaskUIModel::SendServerToGetAllActivityData();
    MonthlyActivityModel::LoadGameDataFromServer();
    QitianleModel::RequestQitianleTaskData();
    if (OnIsland()) EasterEggsModel::RequestEggAvicityInfo();
    LeagueModel::RequestMissedNews();
    BackpackModel::LoadIfMissing();
    PurchaseMgr::BeginRestore(false);
    ZendraGameCallNative::RestorePurchase();
    // The game's timers stood still during the break, but the days went on.
    ChapterChestModel::RestartUnlockTimer();
    // Others may have raided the player meanwhile, and the island is not built anew.
    if (OnIsland()) MapMgr::PlunderSealLand(PlunderInitialPromptUIModel::PointList());
    if (!WorldWarMgr::IsOpen()) PlunderInitialPromptUIModel::TellOfRaids();
}

// Asks for all that a new day brings besides the check-ins.
static void RefreshTheRest()
{
    BackpackModel::LoadGameDataFromServer();
    MajorFestivalsLotteryModel::RequestRemainMount();
    RaidPrivileges::LoadNewDay();
    MailModel::RequestMailList();  // the gems of monthly cards come each day
    ActivityTaskUIModel::SendServerToGetAllActivityData();
    QitianleModel::RequestQitianleTaskData();
    if (OnIsland()) EasterEggsModel::RequestEggAvicityInfo();
    // The server also opens festivals a little late.
    TimerMgr::OpenOneTimerWithSecond(90, [] {
        if (!MonthlyActivityModel::HaveActivityIsOpen()) MonthlyActivityModel::LoadGameDataFromServer();
    });
}

void LoadGameDataMgr::RefreshOnNewDay()
{
    CheckActivityModel::Requset_CheckActivityData();  // also sets the timer for the next midnight
    // At a random moment, so that not every client asks for all this in the same second.
    TimerMgr::OpenOneTimerWithSecond(engine::Random::Shared().Float(1, 20), RefreshTheRest);
}

void LoadGameDataMgr::LoadServerEveryUpdateGameData(const Login_data& data)
{
    PlunderInitialPromptUIModel::LoadDataFromServer(data.plunder_data());
    RaidPrivileges::LoadDataFromServer(data.plunder_data());
    if (!data.has_essential_data()) return Debug::LogError("缺少必要数据：掠夺奖杯数");
    PlayerModel::UpdateTrophyMount(int32_t(data.essential_data().trophy()));
}

LoadModeEnum LoadGameDataMgr::LoadMode() { return S().loadMode; }
bool LoadGameDataMgr::DataLoadOver() { return S().dataLoadOver; }
void LoadGameDataMgr::SetDataLoadOver(bool over) { S().dataLoadOver = over; }
