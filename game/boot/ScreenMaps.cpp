#include "game/audio/SoundMgr.h"
#include "game/boot/FullSave.h"
#include "game/core/GlobalVariable.h"
#include "game/features/chapters/ChapterAnalytics.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/features/chapters/ChapterRules.h"
#include "game/features/chapters/LandKeeper.h"
#include "game/features/chapters/MainAndChapterSwichUICtrl.h"
#include "game/features/festivals/EasterEggsModel.h"
#include "game/features/festivals/FestivalRules.h"
#include "game/features/festivals/MajorFestivalsChapterModel.h"
#include "game/features/festivals/MajorFestivalsModel.h"
#include "game/features/festivals/MonsterMergeActivityModel.h"
#include "game/features/festivals/MonthlyActivityModel.h"
#include "game/features/mail/MailModel.h"
#include "game/features/raids/PlunderInitialPromptUIModel.h"
#include "game/features/raids/RaidMapRules.h"
#include "game/features/tasks/TaskModel.h"
#include "game/features/tutorial/TutorialMgr.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/loot/LeafMgr.h"
#include "game/map/MapMgr.h"
#include "game/map/MapPicture.h"
#include "game/map/MapRules.h"
#include "game/map/saves/CellRows.h"
#include "game/net/NetMgr.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/ChapterRows.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

// Builds the map that belongs to a screen when the screen is shown, and removes it when the screen is hidden: the
// island's, a chapter's, the festival's. Also sets the rules of these maps, and stops a raid or a chapter while the
// player is away.
class ScreenMaps : public Component {
public:
    void Created() override;
    void Update() override;

private:
    void OnScreenShown(const UIBase& screen);
    void OnScreenHidden(const UIBase& screen);

    uint32_t standstill = 0;  // holds the time scale while WaitsForPlayer()
};
COMPONENT(ScreenMaps)

namespace {

// The island belongs to no single feature, so its rules are here.
struct IslandRules : MapRules {
    bool CanDrag(Point cell) const override { return TutorialMgr::CanDrag(cell); }
    Point DragTarget(Point cell) const override { return TutorialMgr::DragTarget(cell); }
    int32_t ExtraOfMerge(int32_t merged) const override
    {
        return MonsterMergeActivityModel::MergeActivityOutPut(merged);
    }
    std::vector<Point> DarkenedCells() const override { return PlunderInitialPromptUIModel::PointList(); }
};

// The screens with a map.
constexpr std::string_view screens[] = {UIDef::MainUI, UIDef::ChapterSceneUI, UIDef::TestChapter,
                                        UIDef::PlunderInProgressUI, UIDef::MajorFestivalsUI};
bool HasMap(const UIBase& screen) { return std::ranges::find(screens, screen.Name()) != std::end(screens); }

// Screens that stay hidden behind another one until their map is built, each with the state of the game that it belongs
// to.
constexpr std::pair<GameState, std::string_view> scenes[] = {{GameState::LevelModel, UIDef::ChapterSceneUI},
                                                             {GameState::EventTemplate, UIDef::MajorFestivalsUI}};

// Sets the tasks of the new map. Raids and challenges have none.
void ShowTasks()
{
    using Festival = MajorFestivalsChapterModel;
    if (OnIsland()) return TaskModel::ShowIslandTasks();
    const LevelData* chapter = ChapterModel::CurrentLevelData();
    if (InChapter() && chapter && !ChapterModel::IsChallengeChaper()) {
        return TaskModel::ShowLevelTasks(chapter->taskList, ChapterModel::IsCache());
    }
    const EventLevelData* land = Festival::CurrentLevelData();
    if (InFestival() && land && MajorFestivalsModel::MayBeOn()) {
        return TaskModel::ShowLevelTasks(land->taskList, Festival::IsCache(), Festival::ServerRecordTask());
    }
    TaskModel::ShowLevelTasks({}, false);
}

void BeginScene()
{
    if (InChapter()) ChapterAnalytics::ChapterAutoGuideEvent("GUIDE_Player_Load_Chapter_{0}_Finish");
    // Show the screen that CoverWhileLoading has hidden.
    for (const auto& [mode, panel] : scenes) {
        if (mode == GlobalVariable::GameState() && UIMgr::IsOpen(panel)) UIMgr::SetActive(panel, true, true);
    }
}

void CoverWhileLoading(const UIBase& screen)
{
    bool isScene = std::ranges::any_of(scenes, [&](const auto& scene) { return scene.second == screen.Name(); });
    // IsMapInitialzeLoading is also true until the first map is built; without cells no build has begun.
    bool isBeingBuilt = MapMgr::IsMapInitialzeLoading() && !MapMgr::MapGrids().empty();
    if (!isBeingBuilt || !HasMap(screen)) return;
    if (isScene) UIMgr::SetActive(screen.Name(), false, false);
    MainAndChapterSwichUICtrl::Cover();
}

// Builds the map of the current chapter, new or as the player left it.
void OpenChapter()
{
    const ChapterModel::Record chapter = ChapterModel::CurrentChapterInfo();
    if (!chapter) return;
    NetMgr::SetStatusWhenDisconnected(DisconnectStatus::LoadingMap);
    MapMgr::LeaveMapFor(GameState::LevelModel);
    MapMgr::LoadMapInitialzeData(chapter->Map());
}

// Builds the developers' test map. It belongs to no chapter.
void OpenTestChapter()
{
    constexpr int32_t testChapter = 900;
    NetMgr::SetStatusWhenDisconnected(DisconnectStatus::LoadingMap);
    MapMgr::LeaveMapFor(GameState::TestChapter);
    MapMgr::SetCurrentChapterIndex(testChapter);
    MapMgr::LoadMapInitialzeData(MapPicture::Packaged(std::to_string(testChapter)));
}

void OpenIsland()
{
    NetMgr::SetStatusWhenDisconnected(DisconnectStatus::LoadingMap);
    MapMgr::OpenBaseCamp();
    SoundMgr::PlayLoginAndBaseCampBGM();
    MailModel::RequestMailList();
    MapMgr::RequestCostDiamondTotal();
}

}  // namespace

void ScreenMaps::Created()
{
    MapRules::Set(GameState::MainSceneMode, std::make_unique<IslandRules>());
    MapRules::Set(GameState::LevelModel, std::make_unique<ChapterRules>());
    MapRules::Set(GameState::EventTemplate, std::make_unique<FestivalRules>());
    MapRules::Set(GameState::PlunderMode, std::make_unique<RaidMapRules>());
    UIMgr::Event_UIShow().Add(this, [this](UIBase* screen) { OnScreenShown(*screen); });
    UIMgr::Event_UIHide().Add(this, [this](UIBase* screen) { OnScreenHidden(*screen); });
    ChapterModel::Event_ChapterStateChangeNotice().Add(this, [](ChapterState state) {
        if (state == ChapterState::ChapterRun) MapMgr::AllEntityTimerRecovery();
        if (state == ChapterState::ChapterPause) MapMgr::AllEntityTimerPause();
    });
    ChapterModel::Event_ChapterEventNotice().Add(this, [](ChapterEventType event) {
        if (event != ChapterEventType::InChpater) TaskModel::LeaveLevel(event == ChapterEventType::CacheChapter);
    });
    LandKeeper::Event_SaveAllData().Add(this, FullSave::SaveAllData);
    // Two handlers, because the screen has to appear even if the tasks fail.
    MapMgr::Event_MapInitialzeLoadFinish().Add(this, ShowTasks);
    MapMgr::Event_MapInitialzeLoadFinish().Add(this, BeginScene);
}

// Whether the map stands still, because the player could lose a raid or a chapter while he is away. "The dragons will
// wait for you", says the question whether to quit.
static bool WaitsForPlayer()
{
    const bool isAway = Scene::IsPaused() || UIMgr::IsOpen(UIDef::QuitGameUI);
    return isAway && (InRaid() || (InChapter() && ChapterModel::CanBeLost()));
}

void ScreenMaps::Update()
{
    // Asked anew in each frame, so that time goes on however the raid, the chapter or the question has ended.
    engine::TimeScale::Release(std::exchange(standstill, 0));
    if (WaitsForPlayer()) standstill = engine::TimeScale::Hold(this, 0);
    TaskModel::Update();
    // Tasks come first, because the merge that wins a chapter may also finish a task there. The win has to wait for a
    // connection, or its rewards would reach the server before the win itself.
    if (InChapter() && !MapMgr::IsMapInitialzeLoading() && NetMgr::IsOnline()) ChapterModel::CheckGameSucceed();
    CellRows::Update(FullSave::SaveAllData);
    LandKeeper::Update();
}

void ScreenMaps::OnScreenShown(const UIBase& screen)
{
    if (screen.Name() == UIDef::ChapterSceneUI) OpenChapter();
    if (screen.Name() == UIDef::TestChapter) OpenTestChapter();
    if (screen.Name() == UIDef::MajorFestivalsUI) MajorFestivalsChapterModel::OpenMap();
    if (screen.Name() == UIDef::MainUI) OpenIsland();
    CoverWhileLoading(screen);
}

void ScreenMaps::OnScreenHidden(const UIBase& screen)
{
    // Another festival may have begun while the player was on one of these screens.
    constexpr std::string_view elsewhere[] = {UIDef::ChapterSelectUI, UIDef::ChapterSceneUI, UIDef::TestChapter,
                                              UIDef::PlunderInProgressUI};
    if (std::ranges::find(elsewhere, screen.Name()) != std::end(elsewhere)) {
        MonthlyActivityModel::AgainRequestServerGameData();
    }
    // A wave of wind that was under way begins anew.
    const bool isReconnected = screen.Name() == UIDef::AutoReconnectUI;
    if (isReconnected && (InChapter() || InFestival())) LeafMgr::MapMgrInitializeLoadFinishHandler();
    if (!HasMap(screen)) return;
    auto zoom = int32_t(CameraGestureMgr::Instance()->OrthographicSize() * 10);
    if (screen.Name() == UIDef::MainUI) {
        LandKeeper::Settle();
        EasterEggsModel::SaveWaterEasterEggsPoint();
        MapMgr::BaseCampLocaCacheChange();
        PlayerProfile::SaveGameCameraOrthographicSize(zoom);
    }
    if (screen.Name() == UIDef::MajorFestivalsUI) PlayerProfile::SaveMDCameraOrthographicSize(zoom);
    MapMgr::ClearMap();
}
