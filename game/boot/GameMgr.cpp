#include "game/boot/GameMgr.h"

#include "engine/assets/Settings.h"
#include "engine/core/Format.h"
#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/desktop/Device.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "game/account/AntiAddictionMgr.h"
#include "game/account/LoginUIModel.h"
#include "game/account/panels/LoginUI.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/analytics/GuideLogUpLoad.h"
#include "game/audio/SoundMgr.h"
#include "game/boot/FullSave.h"
#include "game/boot/GameControl.h"
#include "game/boot/LoadGameDataMgr.h"
#include "game/boot/ResUpdateMgr.h"
#include "game/core/Debug.h"
#include "game/core/GameConfig.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/ResMgr.h"
#include "game/core/ThreadUtil.h"
#include "game/core/TimerMgr.h"
#include "game/devtools/console/DeviceConsoleModel.h"
#include "game/devtools/LogUtil.h"
#include "game/features/activities/QitianleModel.h"
#include "game/features/boss-war/WorldWarMgr.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/features/chapters/LandKeeper.h"
#include "game/features/festivals/EasterEggsModel.h"
#include "game/features/festivals/ExchangeItem.h"
#include "game/features/festivals/MajorFestivalsChapterModel.h"
#include "game/features/festivals/MajorFestivalsModel.h"
#include "game/features/festivals/MonthlyActivityModel.h"
#include "game/features/help/AnnouncementModel.h"
#include "game/features/help/InGameAnnouncementUICtrl.h"
#include "game/features/payments/PurchaseMgr.h"
#include "game/features/raids/PlunderInitialPromptUIModel.h"
#include "game/features/raids/PlunderInProgressModel.h"
#include "game/features/rankings/LeaderboardModel.h"
#include "game/features/tutorial/TutorialMgr.h"
#include "game/map/MapMgr.h"
#include "game/map/saves/CellRows.h"
#include "game/map/saves/SaveInTime.h"
#include "game/map/widgets/MapSceneMgr.h"
#include "game/native/PushTokenClient.h"
#include "game/native/ZendraNativeCallGame.h"
#include "game/net/GameServers.h"
#include "game/net/NetAPI.h"
#include "game/net/NetMgr.h"
#include "game/net/panels/LinkServerUI.h"
#include "game/net/panels/NetErrorUICtrl.h"
#include "game/net/panels/ReConnectUI.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/TipFlyMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/storage/LocalCache.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/dialogs/InformUI.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"

using engine::Device, engine::Guard, engine::Log, engine::LogLevel, engine::Settings, engine::SocketState,
    engine::TimeScale;

// For the log.
ENUM_NAMES(DisconnectStatus, BeforeLogin, Login, LoginFailed, LoadingMap, NormalPlayGaming, SignOut, ErrorFlow,
           Rollback, AccountAlreadyInGame, AppStayTooLongInBackground, SocketClosedWhenSending)
ENUM_NAMES(GameState, LoginModel, MainSceneMode, PlunderMode, LevelModel, ChooseLevelMode, EventTemplate, TestChapter)
ENUM_NAMES(engine::Device::Reachability, None, Carrier, Local)

COMPONENT(GameMgr)

namespace {

constexpr double longestSleep = 30;    // seconds; after that the server has closed the connection
constexpr int reachabilityEvery = 32;  // frames between checks whether the kind of network has changed
constexpr int32_t accountInUseText = 20400013;

struct State : Owner {
    double pausedAt = 0;
    double clocksApart = 0;  // seconds by which the device's clock is ahead of Time::RealTime
    bool hasSlept = false;   // whether the machine has slept since it last connected; RealTime stands still meanwhile
    Device::Reachability previousNetworkReachability = Device::Reachability::None;
    bool hadNetwork = false;  // at the last check but one; on some machines, no network is ever found
    int frame = 0;
    bool isGameLoaded = false;  // the game's data has arrived, but the island is not built yet
    uint32_t standstill = 0;    // holds the time scale while StopGame's notice is open
};
PerGame<State> S;

template <class E>
const std::string& NameOf(E value)
{
    return *EnumNamesOf(value).Find(int64_t(value));
}

std::string LostText(const std::string& detail)
{
    return L10NMgr::GetText(Words::ServerDisagrees) + "\n" + L10NMgr::GetText(Words::ConnectAgain) + "\n" + detail;
}

// Ends movements on the land and saves everything, unless the server has taken back what the player did. Exceptions are
// only logged: a full disk must not stop the game.
void SaveGame()
{
    if (NetMgr::StatusWhenDisconnected() == DisconnectStatus::Rollback) return;
    Guard("what is still under way", LandKeeper::Settle);
    MajorFestivalsModel::SaveRunTime();
    Guard("the full save", FullSave::SaveAllData);
    Guard("the log of touches", GuideLogUpLoad::SaveFile);
}

bool IsServerHere() { return GameServers::Get().GameServerHost == "127.0.0.1"; }  // so that it needs no network

// The machine has slept, and the server has closed the connection meanwhile.
void ReconnectAfterSleep()
{
    Debug::Log("在后台时间超过了心跳间隔，自动重连");
    Device::RefreshReachability();  // the network comes back later than the picture
    NetMgr::SetStatusWhenDisconnected(DisconnectStatus::AppStayTooLongInBackground);
    ReConnectUI::SetErrorTextLocalizeKey(ReConnectUI::LongInBackground);
    NetMgr::CloseConnect("切到后台超时");
}

// Stops all that runs in the player's game. It stays in view behind the notice that opens next, until the player has
// confirmed it and EndGame runs.
void StopGame()
{
    // AutoReconnectUI would soon ask the player to reconnect, and a map that is still being built would go on.
    if (GameMgr::IsAutoReconnecting() || MapMgr::IsMapInitialzeLoading()) {
        return GameMgr::EndGame(NetMgr::StatusWhenDisconnected() != DisconnectStatus::Rollback);
    }
    GameMgr::PrepareBeforeReloadGameData();
    TimerMgr::ClearAllTimer();
    if (!S().standstill) S().standstill = TimeScale::Hold(&S(), 0);
}

// With --debug, exceptions are shown on the screen too, because they are easily overlooked in the log.
void ShowException(std::string_view condition, std::string_view stackTrace)
{
    ThreadUtil::QueueActionToMainThread(
        [content = std::string(condition) + "\n" + engine::text::Substring(stackTrace, 0, 280)] {
            NetErrorUICtrl::ShowError("Runtime exception", content);
        });
}

}  // namespace

bool GameMgr::IsPaused() { return engine::Scene::IsPaused(); }
bool GameMgr::IsAutoReconnecting() { return UIMgr::IsOpen(UIDef::AutoReconnectUI); }
bool GameMgr::HasLostNetwork()
{
    return !IsServerHere() && S().hadNetwork && Device::Get().reachability == Device::Reachability::None;
}
bool GameMgr::IsBindingThirdpartyAccount() { return ZendraNativeCallGame::LatestSignIn().isUnderWay; }

// ---- the steps from the start to the island

void GameMgr::Created()
{
    Device::KeepAwake(true);
    ResUpdateMgr::Event_DownloadFinish().Add(this, &GameMgr::VerifyGameAssetsFininshCallback);
    NetMgr::Event_CompleteConnect().Add(this, &GameMgr::GameServerConnected);
    LoginUIModel::Event_StartLoadGameData().Add(this, &GameMgr::RequestGameData);
    LoginUIModel::Event_GetAccountData().Add(this, &GameMgr::GetAccountDataHandler);
    LoadGameDataMgr::Event_LoadGameDataOver().Add(this, [] {
        Debug::Log("LoadGameDataOver", LogFontSize::Big, "green");
        LeaderboardModel::InitDataFromServer();
    });
    LoadGameDataMgr::Event_LoadGameDataOver().Add(this, PushTokenClient::SendNewToken);
    LoadGameDataMgr::Event_LoadGameDataOver().Add(this, [] {
        S().isGameLoaded = true;
        LoginUIModel::StartGame();
    });
    NetMgr::OnDisconnected().Add(this, &GameMgr::DisconnectHandle);
    NetMgr::Event_UnknownHost().Add(this, [](const std::string& host) {
        if (IsAutoReconnecting()) return GameControl::RequestAgainSoon();
        NetErrorUICtrl::ShowError("Network Error", "Can't resolve host:" + host, GameControl::RequestGameControl);
    });
    ReConnectUI::Event_ConnectAgain().Add(this, GameControl::RequestGameControl);
    MapMgr::Event_MapInitialzeLoadFinish().Add(this, &GameMgr::MapMgrMapInitialzeLoadFinish);
    PurchaseMgr::Init();
    NetMgr::Init();
    GlobalVariable::SetGameState(GameState::LoginModel);
    LogUtil::Init();
    Log::Hook console;
    if (GameConfig::Get().DebugEnabled) {
        console = DeviceConsoleModel::LogMessageReceivedThreadedCallBack();
        engine::Templates::Make("DeviceConsoleUI", engine::Scene::Root());
    }
    // The hook gets every line of the log, on the thread that wrote it.
    Log::SetHook([console](auto condition, auto stackTrace, LogLevel type) {
        LogUtil::LogToFile(condition);
        if (!console) return;
        console(condition, stackTrace, type);
        if (type == LogLevel::Exception) ShowException(condition, stackTrace);
    });
}

void GameMgr::Started()
{
    Debug::Log("设备语言：" + Device::Get().language);
    Debug::Log("设备国家：" + Device::Get().country);
    UIMgr::ShowUI(UIDef::LoginUI);
    const std::string& version = Device::Get().gameVersion;
    if (PlayerProfile::LoadVersionCache() != version) PlayerProfile::SaveVersionCache(version);
    GameControl::RequestGameControl();
}

void GameMgr::RequestAnnouncement()
{
    // While reconnecting there is no announcement: the island would have to wait until it has been read.
    if (IsAutoReconnecting() || !InGameAnnouncementUICtrl::FirstTimeShow()) return VerifyGameAssets();
    LoginUIModel::ChangeLoadingSliderTextType(LoadingSliderTextType::RequestAnnouncement);
    AnnouncementModel::Init([] {
        if (!AnnouncementModel::HasAnnouncement()) return VerifyGameAssets();
        auto* news = UIMgr::ShowUI<InGameAnnouncementUICtrl>(UIDef::InGameAnnouncementUI);
        if (news) news->SetCallback(VerifyGameAssets);
    });
}

void GameMgr::TryOrShowError(const std::string& step, const std::function<void()>& go)
{
    try {
        go();
    } catch (const std::exception& error) {
        Log::Exception(step);
        AnalyticsModel::UserErrorEvent(SelfEvent::GAME_ERROR_UI_SHOW, step + error.what());
        if (auto* panel = UIMgr::ShowUI<InformUI>(UIDef::InformUI)) {
            panel->SetDetail(step, error.what(), GameControl::RequestGameControl);
        }
    }
}

void GameMgr::VerifyGameAssets()
{
    if (!GameControl::IsGameControlPassed()) return;
    if (!PlayerProfile::LoadFristLoadInterface()) {
        AnalyticsModel::UserDefineEvent(SelfEvent::FRIST_LOAD_INTERFACE);
        PlayerProfile::SaveFristLoadInterface(1);
    }
    Debug::Log("VerifyGameAssets", LogFontSize::Big, "green");
    TryOrShowError("VerifyGameAssets", [] { ResUpdateMgr::Init(GameServers::Get().AssetServer); });
}

void GameMgr::VerifyGameAssetsFininshCallback()
{
    if (PlayerProfile::LoadFristLoadInterface() == 1) {
        AnalyticsModel::UserDefineEvent(SelfEvent::FIRST_END_LOAD_INTERFACE);
        PlayerProfile::SaveFristLoadInterface(2);
    }
    Debug::Log("GameResUpdateFinish", LogFontSize::Big, "green");
    LoginUIModel::ChangeLoadingSliderTextType(LoadingSliderTextType::Logining);
    if (!IsAutoReconnecting()) {
        ResMgr::ReInit();
        UISpriteAtlasMgr::ReloadSpriteAtlasIni();
        TableDataMgr::UnloadAllData();
        TableDataMgr::LoadAllData();
        L10NMgr::ReInit();
        ResMgr::SetGameAssetsReady();
    }
    LoginUIModel::Initialize();
}

void GameMgr::ConnectGameServer()
{
    Debug::Log("ConnectGameServer", LogFontSize::Big, "green");
    State& s = S();
    Device::RefreshReachability();  // what the device knew may be a second old
    s.previousNetworkReachability = Device::Get().reachability;
    s.hasSlept = false;
    LoadGameDataMgr::SetDataLoadOver(false);
    LoginUIModel::ChangeLoadingSliderTextType(LoadingSliderTextType::ConnectingGameSever);
    const GameServers& servers = GameServers::Get();
    TryOrShowError("ConnectGameServer", [&] { NetMgr::StartConnect(servers.GameServerHost, servers.GameServerPort); });
}

void GameMgr::GameServerConnected()
{
    Debug::Log("GameServerConnected", LogFontSize::Big, "green");
    LoginUIModel::ChangeLoadingSliderTextType(LoadingSliderTextType::FetchTimestamp);
    NetAPI::RequestTimeStamp([] {
        LoginUIModel::ChangeLoadingSliderTextType(LoadingSliderTextType::Logining);
        NetMgr::SetStatusWhenDisconnected(DisconnectStatus::Login);
        switch (LoginUIModel::ActionAfterConnectedType()) {
            case ActionAfterConnected::RegistGuestAccount:
                return LoginUIModel::RegisterGuestAccount();
            case ActionAfterConnected::GuestAccountLogin:
                return LoginUIModel::GuestAccountLogin();
            case ActionAfterConnected::RegistThirdpartyAccount:
            case ActionAfterConnected::ThirdpartyAccountLogin:
                return LoginUIModel::ThirdpartyAccountLogin();
            case ActionAfterConnected::None:
                return;
        }
    });
    GameServers::Get().UseCachedGameServer = true;
}

void GameMgr::GetAccountDataHandler(const AccountData& account)
{
    Settings::Set("CachedUID", account.userID);
    Settings::Save();
    bool needCollectLog = GameControl::CollectsLogOf(account.userID);
    Debug::Log(needCollectLog ? "该用户需要收集日志" : "该用户不需要收集日志");
    if (needCollectLog) LogUtil::UploadBackupLog();
    bool isOn = needCollectLog || GameConfig::Get().DebugEnabled;
    Debug::Log(std::string("日志开关：") + (isOn ? "True" : "False"));
    Debug::SetEnabled(isOn);
}

void GameMgr::RequestGameData(int32_t uid)
{
    Debug::Log(Format("RequestGameData:{0}", uid), LogFontSize::Big, "green");
    TryOrShowError(Format("RequestGameData{0}", uid), [uid] {
        CellRows::DropPending();  // these changes belong to the game that is replaced now
        LocalCache::Init(uid);
        SaveInTime::Init(uid);
        LoginUIModel::ChangeLoadingSliderTextType(LoadingSliderTextType::FetchGameDataFromServer);
        LoadGameDataMgr::InitFromGameServer();
    });
}

void GameMgr::LoadGameDataFromCache() { TryOrShowError("LoadGameDataFromCache", LoadGameDataMgr::InitFromLocalCache); }

void GameMgr::MapMgrMapInitialzeLoadFinish()
{
    LoginUI::FadeAway();  // only now, so that the player never sees half an island
    if (OnIsland()) ExchangeItem::RefreshAllActivityItem();
    const bool isLogin = std::exchange(S().isGameLoaded, false);
    MonthlyActivityModel::AnnounceWhatBegan();
    PlunderInitialPromptUIModel::TellOfRaids();
    if (isLogin) PurchaseMgr::EnterGame();
    QitianleModel::RequestQitianleTaskData();
    if (OnIsland()) EasterEggsModel::RequestEggAvicityInfo();
    LoginUIModel::SetIsFirstLogin(false);
    LoginUIModel::ReportIslandLoaded();
    AntiAddictionMgr::StartTiming();
    ZendraNativeCallGame::LatestSignIn().isUnderWay = false;
    NetMgr::SetStatusWhenDisconnected(DisconnectStatus::NormalPlayGaming);
    // If the connection ended while the island was loading, DisconnectHandle has ignored that, and the player is told
    // now. As long as reports can be made, DisconnectHandle has not run yet, and will reconnect.
    if (IsAutoReconnecting() || NetMgr::GetClientState() != SocketState::Closed || NetMgr::CanReport()) return;
    PrepareBeforeReloadGameData();
    ReConnectUI::SetErrorTextLocalizeKey(ReConnectUI::LostWhileLoading);
    UIMgr::ShowUI(UIDef::ReConnectUI);
}

// ---- every frame

void GameMgr::Update()
{
    State& s = S();
    NetMgr::Update(IsPaused());  // handles one message of the server; the second call below handles another one
    QitianleModel::Update();
    NetMgr::Update(IsPaused());

    double apart = double(Time::LocalMilliseconds()) / 1000 - Time::RealTime();
    s.hasSlept |= s.frame > 0 && std::abs(apart - s.clocksApart) >= longestSleep;
    s.clocksApart = apart;
    bool isPlaying = NetMgr::StatusWhenDisconnected() == DisconnectStatus::NormalPlayGaming;
    bool isElsewhere = IsBindingThirdpartyAccount() || PurchaseMgr::IsPurchasing();  // paying in a store, or signing in
    if (isPlaying && !isElsewhere && std::exchange(s.hasSlept, false)) ReconnectAfterSleep();
    if (++s.frame % reachabilityEvery != 0 || NetMgr::GetClientState() != SocketState::Connected) return;
    const Device::Reachability now = Device::Get().reachability;
    const Device::Reachability before = std::exchange(s.previousNetworkReachability, now);
    s.hadNetwork = before != Device::Reachability::None;
    if (now == before || IsServerHere()) return;
    ReConnectUI::SetErrorTextLocalizeKey(ReConnectUI::NetworkChanged);
    NetMgr::CloseConnect(Format("网络连接方式改变：{0} -> {1}", NameOf(before), NameOf(now)));
}

void GameMgr::Paused(bool paused)
{
    if (!paused) return Resume();
    SaveGame();
    S().pausedAt = double(Time::LocalMilliseconds()) / 1000;
    Debug::Log("游戏切到后台");
}

void GameMgr::Quit()
{
    PlunderInProgressModel::RefreshDataOnDropped();
    WorldWarMgr::AbnormalDisconnectionInit();
    SaveGame();
    if (MonthlyActivityModel::GetState(MonthlyActivityType::Exchange)) {
        PlayerProfile::SaveExchangeActivityCompleteTime(int32_t(Time::GameTime()));  // adds the length of this run
    }
}

void GameMgr::Resume()
{
    Debug::LogFormat("游戏在台后时长：{0}s", double(Time::LocalMilliseconds()) / 1000 - S().pausedAt);
    if (NetMgr::StatusWhenDisconnected() != DisconnectStatus::NormalPlayGaming) return;
    if (NetMgr::GetClientState() != SocketState::Closed) return;
    Debug::Log("游戏回到前台时发现已经断线，走断线处理逻辑");
    ReConnectUI::SetErrorTextLocalizeKey(ReConnectUI::LongInBackground);
}

// ---- a lost connection

void GameMgr::DisconnectHandle()
{
    const GameState mode = GlobalVariable::GameState();
    DisconnectStatus why = NetMgr::StatusWhenDisconnected();
    Debug::Log(Format("断网了，断线前的状态:{0} 游戏状态:{1}", NameOf(why), NameOf(mode)), LogFontSize::Big, "red");
    // PurchaseMgr has reset isPurchasing already, if it was waiting for an answer.
    Debug::Log(PurchaseMgr::IsPayBegin() ? "断线了，正在支付过程中，所以不能重置isPurchasing"
                                         : "断线了，不在支付过程中，所以重置isPurchasing为false");
    if (mode == GameState::ChooseLevelMode) {
        MapSceneMgr::CloseFullSceneMask();
        LinkServerUI::Close();
    }
    // After a failed attempt to reconnect, the game is still as it was saved at the break.
    if (!IsAutoReconnecting()) {
        MajorFestivalsChapterModel::SaveMajorFestivalsData();  // the festival's land is stored on this device only
        SaveGame();
    }
    switch (why) {
        case DisconnectStatus::BeforeLogin:
        case DisconnectStatus::Login:
        case DisconnectStatus::SocketClosedWhenSending:
            if (IsAutoReconnecting()) return GameControl::RequestAgainSoon();
            UIMgr::ShowUI(UIDef::ReConnectUI);
            return;
        case DisconnectStatus::AccountAlreadyInGame:
            if (IsAutoReconnecting()) return GameControl::RequestAgainSoon();
            return NetErrorUICtrl::ShowError("", L10NMgr::GetText(accountInUseText), GameControl::RequestGameControl);
        case DisconnectStatus::NormalPlayGaming:
        case DisconnectStatus::AppStayTooLongInBackground:
            return AutoReconnect();
        case DisconnectStatus::ErrorFlow:
            StopGame();
            return NetErrorUICtrl::ShowError(L10NMgr::GetText(Words::ConnectionLost),
                                             LostText(" Server skip some client message cause wrong flow value"),
                                             GameControl::RequestGameControl);
        case DisconnectStatus::Rollback:
            StopGame();
            // Delete the reports before the notice opens, because many players quit the program when they see it.
            NetMgr::ClearAllMessages(PlayerData::UserID());
            return NetErrorUICtrl::ShowError(L10NMgr::GetText(Words::ConnectionLost), LostText(NetAPI::ErrorText()),
                                             [this] { RollBack(); });
        case DisconnectStatus::SignOut:
        case DisconnectStatus::LoadingMap:
        case DisconnectStatus::LoginFailed:
            return;
    }
}

void GameMgr::AutoReconnect()
{
    UIMgr::ShowUI(UIDef::AutoReconnectUI);
    NetMgr::SetStatusWhenDisconnected(DisconnectStatus::BeforeLogin);
    GameControl::RequestAgainSoon();
}

void GameMgr::RollBack()
{
    Debug::Log("开始回滚", LogFontSize::Big, "red");
    EndGame(false);
    GameControl::RequestGameControl();
}

void GameMgr::EndGame(bool isWorthSaving)
{
    TimeScale::Release(std::exchange(S().standstill, 0));
    GameControl::CancelReqeustGameControl();
    AntiAddictionMgr::StopTiming();
    if (isWorthSaving) {
        SaveGame();
    } else {
        MapMgr::ClearMap();  // else the land would be saved when HideAllUI hides its screen
    }
    PrepareBeforeReloadGameData();
    UIMgr::HideAllUI();  // also removes the map, which belongs to its screen
    ChapterModel::SetChapterStatus(ChapterState::None);
    TimerMgr::ClearAllTimer();
    GlobalVariable::SetGameState(GameState::LoginModel);
    UIMgr::ShowUI(UIDef::LoginUI);
}

void GameMgr::StopReconnecting()
{
    if (IsAutoReconnecting()) EndGame();
}

void GameMgr::PrepareBeforeReloadGameData()
{
    VFXMgr::Clear();
    SoundMgr::StopAllSound();
    TipFlyMgr::ClearAllTipFly();
    CommonObjectMgr::ClearTip();
    TutorialMgr::RestInitValue();
    PlunderInProgressModel::RefreshDataOnDropped();
    WorldWarMgr::AbnormalDisconnectionInit();
    Tweens::KillFinite();
    AnimMgr::RecycleAllFightingTipList();
}
