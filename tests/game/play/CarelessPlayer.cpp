#include "tests/game/play/CarelessPlayer.h"

#include <gtest/gtest.h>
#include <network.pb.h>

#include <deque>

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/desktop/Device.h"
#include "engine/Names.h"
#include "engine/ui/Pointer.h"
#include "game/account/AntiAddictionMgr.h"
#include "game/boot/GameMgr.h"
#include "game/boot/LoadGameDataMgr.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/RandomMgr.h"
#include "game/features/activities/ActivityTaskUIModel.h"
#include "game/features/activities/CheckActivityModel.h"
#include "game/features/activities/QitianleModel.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/boss-war/LeagueWarModel.h"
#include "game/features/chapters/ChapterChestModel.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/features/festivals/MonthlyActivityModel.h"
#include "game/features/mail/MailModel.h"
#include "game/features/payments/PurchaseMgr.h"
#include "game/features/shop/LimitedTimePackageModel.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/features/vip/VIPModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/input/DragObjectMgr.h"
#include "game/map/MapMgr.h"
#include "game/native/DesktopNative.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/storage/LocalCache.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/game/map/ServerCopy.h"
#include "tests/game/play/Belongings.h"
#include "tests/game/play/LateStart.h"
#include "tests/game/play/Ledger.h"
#include "tests/TestLog.h"

using engine::Format;

namespace {

constexpr int64_t minute = 60000, hour = 60 * minute, day = 24 * hour;  // ms

// Each seed gets one of these. Players on the last island have already played for a year.
constexpr const char* islands[] = {"Map_BaseCamp", "Map_Nest@10", "Map_BaseCamp@25", "Map_BaseCamp@59"};

Vec2 MiddleOf(const Node& element)
{
    return Canvas::Of(element)->GetCamera()->WorldToScreen(element.ToWorld(element.area->Local().Middle()));
}

}  // namespace

std::vector<uint32_t> CarelessPlayer::Numbers(uint32_t usualCount)
{
    const char* wanted = std::getenv("PLAYERS");
    auto numbers = engine::text::Split(wanted ? wanted : std::to_string(usualCount), '-');
    uint32_t last = uint32_t(engine::text::ToInt(numbers.back()).value_or(usualCount));
    uint32_t first = numbers.size() > 1 ? uint32_t(engine::text::ToInt(numbers[0]).value_or(1)) : 1;
    std::vector<uint32_t> all;
    while (first <= last) all.push_back(first++);
    return all;
}

CarelessPlayer::CarelessPlayer(uint32_t seed, bool isNew) : hands(seed), seed(seed), isNew(isNew)
{
    constexpr int64_t newYear = 1798761600000;
    firstDay = newYear + day * (seed * 7 % 365);
    LetHoursPass();
    OpenServer();
    StartAgain();
    ComeHome();
    if (isNew) return;
    if (seed % 3 == 0) HaveComeAMonthAgo(*server);
    logRead = TestLog::Lines().size();  // the server may have refused a part of that
    if (seed % std::size(islands) + 1 < std::size(islands)) return;
    PlayForAYear(*server, seed);
    StartAgain();
    ComeHome();
}

void CarelessPlayer::OpenServer()
{
    const char* ledOn[] = {"Map_BaseCamp@0", "Map_BaseCamp@25"};
    server.emplace(disk.Path("server.db"), isNew ? ledOn[seed % 2] : islands[seed % std::size(islands)]);
    server->Now = [this] { return Now(); };
    server->Heard = [this](const MsgData& report) { noticed += FaultsOfReport(report); };
}

void CarelessPlayer::StartProgram()
{
    played += engine::Time::Milliseconds();
    Start();
    startedOn = (Now() - 2000) / day;  // the server's clock may be two seconds behind
    engine::Time::SetLocal(Now(), int32_t(seed % 24) * 60 - 600);
    engine::Random::Shared().Seed(hands.random());
    RandomMgr::SetSetPrevious(int32_t(hands.random()));
}

void CarelessPlayer::StartAgain()
{
    StartProgram();
    Arrive();
}

void CarelessPlayer::StartFromDevice()
{
    const std::string lessons = TutorialModel::SavedText();
    engine::Device::Quit();
    // Only earlier versions of the game have saved the island, too.
    const MapSnapshot& island = MapMgr::Island();
    LocalCache::Store().Run("REPLACE INTO base_camp_map_data VALUES (0, ?, ?, ?)", engine::ToJson(island.map),
                            engine::ToJson(island.objects), engine::ToJson(island.purification));
    driver->Step(0.1);
    auto heard = std::exchange(server->Heard, [this](const MsgData& request) {
        if (request.cmd == NetAPIDef::eCTS_GAMESER_GET_GAME_INFO) server->Reply(GameProto::Login_data());
    });
    StartProgram();
    Until([this] {
        ReadTheNews();
        return UIMgr::IsOpen(UIDef::NetErrorUI);
    });
    server->Heard = heard;
    UIMgr::HideUI(UIDef::NetErrorUI);
    GameMgr::LoadGameDataFromCache();
    if (TutorialModel::SavedText() != lessons)
        noticed += Format("lessons before the restart: {0}, after it: {1}\n", lessons, TutorialModel::SavedText());
    Arrive();
    EXPECT_EQ(LoadGameDataMgr::LoadMode(), LoadModeEnum::Cache) << "the server has sent the game after all";
}

void CarelessPlayer::Arrive()
{
    UntilTheIslandStands();
    MakeSpecialBallsCommon();
    AntiAddictionMgr::Initialize(true, true);
    if (isNew) return;
    TutorialModel::SkipAllTutorial();  // otherwise the tutorial decides what the player can do
    // Wait for the news of a festival, which appears over the island soon, even over a slow line. A paid pass that
    // arrives at the login loads the game anew, which may close the news at once; they do not open again.
    auto isUnannounced = [] {
        const bool isTold = engine::Scene::Root()->FindBelow(UIDef::InGameMajorFestivalsAccouncementUI);
        return IsAtHome() && !isTold &&
               (MonthlyActivityModel::IsLoading() || MonthlyActivityModel::HaveActivityIsOpen());
    };
    for (int second = 0; second < 20 && isUnannounced(); second++) Wait(1);
    if (isUnannounced())
        noticed += "the panel with the festival's news has not opened within 20 seconds after the login\n";
}

void CarelessPlayer::MakeSpecialBallsCommon()
{
    static std::deque<MergeEventData> kept;
    Table<MergeEventData> table = TableDataMgr::Get<MergeEventData>();
    for (const MergeEventData* row : std::vector(table.All())) {
        const MapObjectData* target = TableDataMgr::GetSingleMapObjectData(row->targetID);
        if (!target || target->detachGrid) continue;
        MergeEventData& common = kept.emplace_back(*row);
        common.specialTriggerRate = InFestival() ? 10000 : 2000;
        common.specialNeedDiamond = std::max(row->specialNeedDiamond, 1);
        table.Replace(row->id, &common);
    }
    TableDataMgr::Set(std::make_shared<const Table<MergeEventData>>(std::move(table)));
}

int64_t CarelessPlayer::Now() const { return firstDay + played + engine::Time::Milliseconds(); }

int64_t CarelessPlayer::LetHoursPass()
{
    int64_t hours = Dice(30) * hour, lastMinutes = Dice(4) * minute;
    int64_t left = day - (Now() + hours) % day;
    if (Dice(2) && left > lastMinutes) hours += left - lastMinutes;
    played += hours;
    return hours;
}

std::string CarelessPlayer::HowToRepeat() const
{
    return Format("To repeat this: PLAYERS={0}-{0} ./test {1}\nWhat the player did:\n{2}", seed,
                  isNew ? "Newcomers" : "CarelessPlayers", story);
}

std::string CarelessPlayer::TopPanel() { return UIMgr::CurrentUI() ? UIMgr::CurrentUI()->Name() : "no panel"; }

bool CarelessPlayer::IsAtHome()
{
    return TopPanel() == UIDef::MainUI && OnIsland() && !MapMgr::IsMapInitialzeLoading();
}

// ---- acts

void CarelessPlayer::Play(int acts)
{
    for (; acts > 0 && !engine::Device::IsQuitting(); acts--) {
        uint32_t all = 0;
        for (const CarelessAct& act : carelessActs) all += act.isPossible() ? act.weight : 0;
        uint32_t drawn = Dice(all);
        for (const CarelessAct& act : carelessActs) {
            uint32_t weight = act.isPossible() ? act.weight : 0;
            if (drawn >= weight) {
                drawn -= weight;
                continue;
            }
            story += Format("{0} ({1})\n", act.name, TopPanel());
            act.play(*this);
            // Sometimes the player repeats the act before the server has answered.
            if (Dice(8) == 0 && act.isPossible()) act.play(*this);
            break;
        }
        Wait(0.1 * Dice(10));
    }
}

std::vector<Button*> CarelessPlayer::ButtonsWithinReach() const
{
    std::vector<Button*> all;
    for (Button* one : Scene::Root()->GetAllWithin<Button>(Node::Hidden::Skip)) {
        if (one->IsWithinReach()) all.push_back(one);
    }
    return all;
}

void CarelessPlayer::Tap(Vec2 place)
{
    auto tremble = [this] { return float(Dice(7)) - 3; };
    driver->Hold(place, place + Vec2{tremble(), tremble()}, 0.05 + 0.01 * Dice(26));
    driver->Release();
}

void CarelessPlayer::Tap(const Button& button) { Tap(*button.node); }

void CarelessPlayer::Tap(const Node& element)
{
    story += Format("    {0} on {1}\n", element.Name(), TopPanel());
    Tap(MiddleOf(element));
}

bool CarelessPlayer::TapOneOf(std::initializer_list<std::string_view> names)
{
    const std::vector<Button*> within = ButtonsWithinReach();
    for (std::string_view name : names) {
        std::vector<Button*> all = within;
        std::erase_if(all, [&](const Button* one) { return one->node->Name() != name; });
        if (all.empty()) continue;
        Tap(*all[Dice(uint32_t(all.size()))]);
        return true;
    }
    return false;
}

bool CarelessPlayer::TapAt(const std::string& path)
{
    if (!driver->Visible(path)) return false;
    story += Format("    {0}\n", path);
    Tap(driver->PlaceOf(path));
    return true;
}

void CarelessPlayer::HaveBadLuck()
{
    noticed += LastingMapFaults();
    const BadLuck& luck = badLuck[Dice(uint32_t(badLuck.size()))];
    story += Format("--- {0}\n", luck.name);
    luck.happen(*this);
    ComeHome();
}

void CarelessPlayer::LeaveWindow()
{
    for (std::string_view word : {"close", "cancel", "cancle", "nobutton", "back", "confirm", "okbutton"}) {
        std::vector<Button*> all = ButtonsWithinReach();
        std::erase_if(all, [&](const Button* one) {
            return engine::text::Lower(one->node->Name()).find(word) == std::string::npos;
        });
        if (!all.empty()) return Tap(*all[Dice(uint32_t(all.size()))]);
    }
    // The captain's words may lie over such a button.
    if (!TapOneOf({"right", "end"})) Tap(Vec2(5, 5));
}

void CarelessPlayer::ComeHome()
{
    if (engine::Device::IsQuitting()) StartAgain();  // the player has tapped "yes" when asked whether to leave the game
    driver->Release();
    int quiet = 0;  // seconds without anything to close
    for (int second = 0; second < 120 && quiet < 8; second++) {
        driver->Step(1, 10);
        bool isBusy = !IsAtHome() || driver->Visible("getObjectUI");
        quiet = isBusy ? 0 : quiet + 1;
        if (!isBusy) continue;
        bool isLeaving = second % 4 != 3 && TapOneOf({"returnCampButton", "backBaseCampButton", "returnButton",
                                                      "retreatButton", "returnPlunderButton", "exitButton",
                                                      "continueButton", "closeBtn", "guestBtn", "startBtn"});
        if (!isLeaving) LeaveWindow();
    }
}

// For an object that should be moving: where it is. If the text is the same some seconds later, the object is stuck.
// Empty for objects that stand still.
static std::string PlaceOnTheWay(const MapObject& thing)
{
    constexpr StatusName ways[] = {StatusName::WanderStatus, StatusName::Transport,   StatusName::MoveToCollect,
                                   StatusName::MoveToBuild,  StatusName::MoveToSleep, StatusName::MoveToAttack,
                                   StatusName::MoveToPollute};
    const bool isStill = thing.isTimeStill || engine::TimeScale::Now() == 0;
    const bool moves = !isStill && std::ranges::count(ways, thing.CurrentStatus());
    Vec3 place = thing.node->WorldPosition();
    return moves ? Format("should be moving, but stays at {0}, {1}", place.x, place.y) : "";
}

// Whether the object should give something again after a while, but no countdown runs for that.
static bool HasStopped(const MapObject& thing)
{
    if (thing.isTimeStill || !thing.IsOnLivingLand() || InRaid()) return false;
    const HarvestEventData* harvest = thing.harvest.Row();
    const TapEventData* taps = thing.tap.Row();
    const bool growsBack = harvest && harvest->cooldown > 0 &&
                           thing.harvest.CurrentCollectMount() < thing.harvest.CurrentMaxCollectMount();
    const bool fillsUp = taps && taps->cooldown > 0 && thing.tap.ClickOutPutCurrentMount() == 0;
    const bool spawns = thing.spawn.DerivativeCurrentMount() > 0;
    return (growsBack && !thing.harvest.timer.IsOpen()) || (fillsUp && !thing.tap.timer.IsOpen()) ||
           (spawns && !thing.spawn.timer.IsOpen());
}

// What is wrong with an object while the player touches nothing. Empty when nothing is.
static std::string FaultOf(const MapObject& thing)
{
    StatusName status = thing.CurrentStatus();
    bool isInBed = status == StatusName::Sleeping || status == StatusName::EnterHomeAnimation ||
                   status == StatusName::QuitHomeAnimation;
    if (thing.IsDraged() || status == StatusName::Drag) return "is still being dragged, though nothing is pressed";
    if (thing.currentMergeState == MergeState::MergeAnimation || status == StatusName::MergeAnimationStatus) {
        return "is still in the animation of a merge";
    }
    if (isInBed || thing.IsVanishing()) return "";
    if (HasStopped(thing)) return "will never give anything again";
    if (thing.IsOnLivingLand() && !thing.isCanBeSelected) return "is on living land, but cannot be touched";
    Vec3 scale = thing.node->Scale();
    if (std::abs(std::abs(scale.x) - 1) > 0.02f || std::abs(scale.y - 1) > 0.02f)
        return "is larger or smaller than usual";
    if (thing.staticMapGridList.empty()) return PlaceOnTheWay(thing);
    Vec3 away = MapMgr::GetWorldPosByPoint(thing.StaticPos()) - thing.node->WorldPosition();
    return away.XY().Length() > 0.05f ? "is not drawn on its cell" : "";
}

// All faults on the map, one line for each. For example, an object and the cells that it covers must refer to each
// other.
static std::string MapFaults()
{
    std::string found;
    for (MapGrid* cell : MapMgr::MapGrids()) {
        if (!cell->entity) continue;
        const auto& covered = cell->entity->staticMapGridList;
        Point area = cell->entity->Area();
        bool isRight = std::ranges::count(covered, cell) == 1 && int32_t(covered.size()) == area.x * area.y;
        if (isRight) continue;
        found += Format("the cell {0} refers to object {1} of {2} x {3} cells, whose own list of {4} cells {5} it\n",
                        cell->point.ToString(), cell->entity->Id(), area.x, area.y, covered.size(),
                        std::ranges::count(covered, cell) ? "contains" : "lacks");
    }
    for (const auto& [id, things] : MapMgr::EntityMapObjectDic()) {
        for (const MapObject* thing : things) {
            std::string fault = FaultOf(*thing);
            if (!fault.empty()) found += Format("object {0} at {1} {2}\n", id, thing->StaticPos().ToString(), fault);
        }
    }
    if (DragObjectMgr::StartResponse()) found += "an object is still being dragged, though nothing is pressed\n";
    // Only in a fight against a boss can the player choose the game's speed.
    bool isBossWar =
        LeagueWarModel::State() != LeagueWarProgressState::Null && LeagueWarModel::Type() == BattleType::LegueBoss;
    const float speed = isBossWar ? float(LeagueWarModel::AddSpeedIndex()) : 1;
    if (engine::TimeScale::Now() != speed)
        found += Format("the game runs at speed {0}, not {1}\n", engine::TimeScale::Now(), speed);
    return found;
}

static std::string WrongBars(const engine::Driver& driver)
{
    const std::pair<std::string, int32_t> bars[] = {{"MainUI/goldBar/text", PlayerData::CurrentGold()},
                                                    {"MainUI/stoneBar/text", PlayerData::CurrentStone()},
                                                    {"MainUI/gemBar/text", PlayerData::CurrentGem()}};
    std::string found;
    for (const auto& [bar, owned] : bars) {
        if (driver.Text(bar) != engine::ToText(owned))
            found += Format("{0} shows {1}, but the player has {2}\n", bar, driver.Text(bar), owned);
    }
    return found;
}

// Writes a wrong text on a badge of the main screen. The screen has to correct it within a second.
static std::string StaleBadge(engine::Driver& driver)
{
    constexpr std::string_view count = "MainUI/monsterButton/badge/count";
    driver.Find(count)->Get<Label>()->SetText("?");
    driver.Step(1, 10);
    return driver.Text(count) == "?" ? "the main screen does not update the number on the badge of monsterButton\n"
                                     : "";
}

// Returns only the faults that are still there after some seconds, because objects may just be moving.
std::string CarelessPlayer::LastingMapFaults()
{
    driver->Release();
    auto now = [] {
        // A raid or a chapter that can be lost stands still while the player is asked whether to quit.
        const bool canBeLost = InRaid() || (InChapter() && ChapterModel::CanBeLost());
        const bool isWaiting = canBeLost && UIMgr::IsOpen(UIDef::QuitGameUI);
        bool goesOn = NetMgr::IsOnline() && !MapMgr::MapGrids().empty() && !MapMgr::IsMapInitialzeLoading();
        return goesOn && !isWaiting ? MapFaults() : "";
    };
    std::string lasting = now(), place = TopPanel();
    for (double pause : {5., 2.}) {
        if (lasting.empty()) return "";
        Wait(pause);
        auto later = engine::text::Split(now(), '\n');
        std::string still;
        for (const std::string& line : engine::text::Split(lasting, '\n'))
            if (!line.empty() && std::ranges::count(later, line)) still += line + "\n";
        lasting = still;
    }
    return lasting.empty() ? "" : Format("while {0} was open:\n{1}", place, lasting);
}

std::string CarelessPlayer::Faults()
{
    if (!IsAtHome())
        return Format("the player cannot get back to the island's main screen, because {0} stays open\n", TopPanel());
    MapMgr::AllEntityTimerPause();  // so that nothing new happens while the last reports are sent
    // After a lost connection, many kept reports may have to be sent again one after the other.
    auto isReporting = [] { return MapMgr::PurificationCount() || !NetMgr::IsAllCachedDataSended(); };
    for (int second = 0; second < 60 && isReporting(); second++) Wait(1);
    auto differences = [&] {
        Wait(1);
        return DifferenceAtTheServer(*server) + PurseDifferenceAtTheServer(*server) +
               LandThatDiffersAtTheServer(*server) + AllianceDifferenceAtTheServer(*server);
    };
    // A second try, because the last report may still have been under way.
    bool isSame = differences().empty() || differences().empty();
    // After a refusal the game is loaded anew, so nothing else would show it.
    const std::string refusal = Format("The server refuses player {0} ", PlayerData::UserID());
    const std::vector<engine::LogLine>& log = TestLog::Lines();
    for (bool counts = !std::exchange(mayBeRefused, false); logRead < log.size(); logRead++)
        if (counts && log[logRead].text.starts_with(refusal)) noticed += log[logRead].text + "\n";
    std::string found = std::exchange(noticed, "") + LastingMapFaults();
    // The bars wait until the player has closed the notice of a gift.
    if (!WrongBars(*driver).empty()) ComeHome();
    found += WrongBars(*driver);
    found += StaleBadge(*driver);
    if (!isSame) found += differences();
    MapMgr::AllEntityTimerRecovery();
    return found;
}

// Whether something ends within minutes: a parcel, an offer for a new level, or the wait for a chest or the VIP shop.
static bool IsSomethingEnding()
{
    auto isSoon = [](int32_t seconds) { return seconds > 0 && seconds < 240; };
    const LimitedTimePackageData* parcel = LimitedTimePackageModel::CurrentData();
    return (parcel && isSoon(parcel->RemainingTime())) || isSoon(ChapterChestModel::SecondsLeft()) ||
           isSoon(VIPModel::CurrentTime()) ||
           std::ranges::any_of(ActivityTaskUIModel::UntimedActivityData(),
                               [&](const auto& activity) { return isSoon(activity->SecondsLeft()); });
}

std::string CarelessPlayer::ChangesAfterRestart(void (CarelessPlayer::*start)())
{
    // Midnight and the end of an offer change what is compared here, too. So wait until no offer ends soon and no full
    // hour is near, at which it may be midnight in the player's time zone.
    while ((Now() + 4 * minute) % hour < 6 * minute || IsSomethingEnding()) driver->Step(5, 5);
    if (Now() / day != startedOn) StartAgain();  // only a login brings what is new today
    // A restart would also bring late receipts, so they have to come before.
    DesktopNative::Get().payment = DesktopNative::Payment::Paid;
    PurchaseMgr::BeginRestore(false);
    ZendraGameCallNative::RestorePurchase();
    bool isReading = Dice(4) == 0;
    auto all = [&] {
        MapMgr::AllEntityTimerPause();
        MailModel::RequestMailList();  // new letters and donations of other members may just have come
        if (LeagueModel::LeaguePlayer()) LeagueModel::ClientRequest_OwnerLeagueData();
        LimitedTimePackageModel::LoadGameDataFromServer();
        if (VIPModel::RefreshList().empty()) VIPModel::InitDataFromServer();  // as opening that shop does
        QitianleModel::RequestQitianleTaskData();  // otherwise progress whose answer was lost shows after a login only
        CheckActivityModel::Requset_CheckActivityData();  // a lost answer would come only within a minute
        ComeHome();
        return engine::text::Split(Belongings() + (isReading ? TextsOfPanels(*driver) : ""), '\n');
    };
    if (isReading) all();  // opens the panels once, so that nothing in them is marked as new afterwards
    auto before = all();
    (this->*start)();
    auto after = all();
    MapMgr::AllEntityTimerRecovery();
    std::string found;
    for (const std::string& line : before)
        if (!std::ranges::count(after, line)) found += "only before the restart: " + line + "\n";
    for (const std::string& line : after)  // except for letters, which may come at any time
        if (!std::ranges::count(before, line) && !line.starts_with("letter"))
            found += "only after the restart: " + line + "\n";
    return found;
}
