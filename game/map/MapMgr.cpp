#include "game/map/MapMgr.h"
#include "game/map/MapPicture.h"

#include <network.pb.h>

#include <set>

#include "engine/core/Game.h"
#include "engine/scene/Fields.h"
#include "game/core/Debug.h"
#include "game/core/GameConfig.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/features/chapters/MainAndChapterSwichUICtrl.h"
#include "game/features/festivals/EasterEggsModel.h"
#include "game/features/festivals/MajorFestivalsChapterModel.h"
#include "game/features/festivals/MonthlyActivityModel.h"
#include "game/features/shop/PurchaseMgr.h"
#include "game/features/social/MailModel.h"
#include "game/features/vip-tasks/TaskModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/loot/BatterballMgr.h"
#include "game/map/loot/LeafMgr.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/net/GameServers.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/net/Request.h"
#include "game/presentation/SoundMgr.h"
#include "game/storage/LocalCache.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

FIELDS(MapMgr, Component)

namespace {

struct State : engine::Owner {
    int32_t costDiamondTotal = 0;
    bool ignoreHighArea = false;
    engine::Event<> costDiamondTotalChange;
    Request totalRequest;
};
engine::PerGame<State> S;

// Screens that begin once their map stands, and wait behind another one until then.
constexpr std::pair<GameState, std::string_view> scenes[] = {{GameState::LevelModel, UIDef::ChapterSceneUI},
                                                             {GameState::EventTemplate, UIDef::MajorFestivalsUI}};

void BeginScene()
{
    for (const auto& [mode, panel] : scenes) {
        if (mode == GlobalVariable::GameState() && UIMgr::IsOpen(panel)) UIMgr::SetActive(panel, true, true);
    }
}

void AwaitMap(const UIBase& screen)
{
    bool isScene = std::ranges::any_of(scenes, [&](const auto& scene) { return scene.second == screen.Name(); });
    bool isBeingBuilt = MapMgr::IsMapInitialzeLoading() && !MapMgr::MapGrids().empty();
    if (!isBeingBuilt || (!isScene && screen.Name() != UIDef::MainUI)) return;
    if (isScene) UIMgr::SetActive(screen.Name(), false, false);
    MainAndChapterSwichUICtrl::Cover();
}

// The island of the chapter in play, new or as it was left.
void OpenChapter()
{
    const ChapterModel::Record chapter = ChapterModel::CurrentChapterInfo();
    if (!chapter) return;
    MapMgr::ClearMap();  // by the rules of its own mode
    GlobalVariable::SetGameState(GameState::LevelModel);
    MapMgr::LoadMapInitialzeData(chapter->Map());
}

// Whatever its makers want to try, without a chapter around it.
void OpenTestChapter()
{
    constexpr int32_t testChapter = 900;
    NetMgr::SetStatusWhenDisconnected(DisconnectStatus::LoadingMap);
    MapMgr::ClearMap();  // by the rules of its own mode
    GlobalVariable::SetGameState(GameState::TestChapter);
    ChapterModel::SetCurrentChapterIndex(testChapter);
    MapMgr::LoadMapInitialzeData(MapPicture::Packaged(std::to_string(testChapter)));
}

void OpenIsland()
{
    NetMgr::SetStatusWhenDisconnected(DisconnectStatus::LoadingMap);
    MapMgr::OpenBaseCamp();
    SoundMgr::PlayLoginAndBaseCampBGM();
    MapMgr::RequestCostDiamondTotal();
    MailModel::RequestMailList();
}

}  // namespace

void MapMgr::Created()
{
    UIMgr::Event_UIShow().Add(this, &MapMgr::EventUIShow);
    UIMgr::Event_UIHide().Add(this, &MapMgr::EventUIHide);
    PlayerData::Event_DiamondChange().Add(this, &MapMgr::DiamondChange);
    Event_MapInitialzeLoadFinish().Add(this, &TrophyBallMgr::InitTrophyBalls);
    Event_MapInitialzeLoadFinish().Add(this, &BatterballMgr::GenerateBatterBalls);
    Event_MapInitialzeLoadFinish().Add(this, &LeafMgr::MapMgrInitializeLoadFinishHandler);
    TaskModel::BindEvent();
    ChapterModel::Event_ChapterStateChangeNotice().Add(this, [](ChapterState state) {
        if (state == ChapterState::ChapterRun) AllEntityTimerRecovery();
        if (state == ChapterState::ChapterPause) AllEntityTimerPause();
    });
    Event_MapInitialzeLoadFinish().Add(this, BeginScene);
    for (auto* change : {&Event_AddMonsterWhenGameProgress(), &Event_RemoveMonsterWhenGameProgress()}) {
        change->Add(this, [](MapObject*) { DelayTriggerControlMonsterLimit(); });
    }
}

void MapMgr::Update()
{
    ControlMonsterLimit();
    MonsterRelatedUpdate();
    UpdateMapObjects();
    TaskModel::Update();
    LocalCache::Update();
}

// ---- which map there is

void MapMgr::EventUIShow(UIBase* panel)
{
    if (panel->Name() == UIDef::ChapterSceneUI) OpenChapter();
    if (panel->Name() == UIDef::TestChapter) OpenTestChapter();
    if (panel->Name() == UIDef::MajorFestivalsUI) MajorFestivalsChapterModel::OpenMap();
    if (panel->Name() == UIDef::MainUI) OpenIsland();
    AwaitMap(*panel);
}

// Each map goes with the panel that belongs to it.
void MapMgr::EventUIHide(UIBase* panel)
{
    constexpr std::string_view mapPanels[] = {UIDef::MainUI, UIDef::ChapterSceneUI, UIDef::TestChapter,
                                              UIDef::PlunderInProgressUI, UIDef::MajorFestivalsUI};
    if (std::ranges::find(mapPanels, panel->Name()) == std::end(mapPanels)) return;
    auto zoom = int32_t(CameraGestureMgr::Instance()->OrthographicSize() * 10);
    if (panel->Name() == UIDef::MainUI) {
        EasterEggsModel::SaveWaterEasterEggsPoint();
        BaseCampLocaCacheChange();
        PlayerProfile::SaveGameCameraOrthographicSize(zoom);
    }
    if (panel->Name() == UIDef::MajorFestivalsUI) PlayerProfile::SaveMDCameraOrthographicSize(zoom);
    ClearMap();
    // Who comes back from elsewhere may find another festival.
    bool isFromElsewhere = panel->Name() != UIDef::MainUI && panel->Name() != UIDef::MajorFestivalsUI;
    if (isFromElsewhere) MonthlyActivityModel::AgainRequestServerGameData();
}

void MapMgr::OpenBaseCamp()
{
    ClearMap();  // by the rules of its own mode
    GlobalVariable::SetGameState(GameState::MainSceneMode);
    ChapterModel::SetCurrentChapterIndex(GlobalVariable::BASE_CAMP);
    LoadMapInitialzeData(Island());
}

void MapMgr::EnterGame()
{
    std::set<std::string> known{""};
    std::string products;
    for (const ProductIdData* row : TableDataMgr::GetAllProductIdDatas()) {
        if (!known.insert(row->productId).second) {
            Debug::LogError("充值码表数据填写有误，请检查");
            continue;
        }
        products += (products.empty() ? "" : ",") + row->productId;
    }
    Debug::LogFormat("这里打印的是所有的产品ID:{0}", products);
    PurchaseMgr::BeginRestore(false);
    ZendraGameCallNative::EnterGame(PlayerData::UserID(), PlayerData::Level(), PlayerData::UserName(),
                                    GameServers::Get().WebServer, products, GameConfig::Get().IsSandbox());
}

// ---- time on the map

void MapMgr::AllEntityTimerPause()
{
    Debug::Log("暂停所有物体的计时器");
    for (const auto* lists : {&EntityMapObjectDic(), &NoSaveEntityMapObjectDic()}) {
        for (const auto& [id, objects] : *lists) {
            for (MapObject* object : objects) object->MapObejctTimeout(true);
        }
    }
    LeafMgr::Pause();
}

void MapMgr::AllEntityTimerRecovery()
{
    Debug::Log("开始进行所有物体的计时器");
    for (const auto* lists : {&EntityMapObjectDic(), &NoSaveEntityMapObjectDic()}) {
        for (const auto& [id, objects] : *lists) {
            for (MapObject* object : objects) object->MapObejctTimeRecovery(true);
        }
    }
    LeafMgr::Resume();
}

// ---- spent gems

int32_t MapMgr::CostDiamondTotal() { return S().costDiamondTotal; }

void MapMgr::SetCostDiamondTotal(int32_t total)
{
    S().costDiamondTotal = total;
    S().costDiamondTotalChange.Raise();
}

engine::Event<>& MapMgr::Event_CostDiamondTotal() { return S().costDiamondTotalChange; }

void MapMgr::SetIgnoreHighArea(bool on) { S().ignoreHighArea = on; }

void MapMgr::RequestCostDiamondTotal(std::function<void()> answered)
{
    auto read = [answered](const GameProto::Response_cost_diamond_total& reply, Outcome outcome) {
        if (outcome == Outcome::Yes) SetCostDiamondTotal(int32_t(reply.total()));
        if (answered) answered();
    };
    S().totalRequest.Send<GameProto::Response_cost_diamond_total>(&S(), NetAPIDef::eCTS_GAMESER_COST_DIAMOND_TOTAL,
                                                                  nullptr, read);
}

void MapMgr::DiamondChange(int32_t change)
{
    if (change < 0 && !S().ignoreHighArea && OnIsland()) {
        SetCostDiamondTotal(CostDiamondTotal() - change);
    }
}
