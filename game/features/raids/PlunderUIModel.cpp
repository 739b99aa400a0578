#include "game/features/raids/PlunderUIModel.h"

#include <network.pb.h>

#include "engine/assets/Record.h"
#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/analytics/AttributionModel.h"
#include "game/audio/SoundMgr.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/handbook/HandbookModel.h"
#include "game/features/raids/CutOffRaid.h"
#include "game/features/raids/OpponentSearch.h"
#include "game/features/raids/PlunderInProgressModel.h"
#include "game/features/raids/RaidPrivileges.h"
#include "game/features/raids/RaidVerdict.h"
#include "game/features/squads/LineUpPower.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/map/MapMgr.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/purse/CurrencyNotEnoughUI.h"
#include "game/purse/PlayerModel.h"
#include "game/purse/ShopWindow.h"
#include "game/storage/LocalCache.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/ConstValueMgr.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/dialogs/ConfirmUI.h"
#include "game/ui/dialogs/TipInfoUICtrl.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using namespace GameProto;
using enum NetAPIDef::Id;

namespace {

struct State : Owner {
    PlunderUIEnum uiState = PlunderUIEnum::PlunderMainUI;
    LineUpCandidates candidates;
    LineUp battle, defence;
    bool showPlunderUI = false;
    OpponentSearch lobbySearch, searchWithNotice, nextSearch;  // searchWithNotice: for revenges and cut-off raids
};
PerGame<State> S;

struct Player {
    std::vector<int32_t> battleServerData, defensiveServerData;
};
PerGame<Player, engine::Ends::WithPlayer> P;

// The line-up that the player is editing, or null.
LineUp* Edited()
{
    switch (S().uiState) {
        case PlunderUIEnum::PlunderBattleUI:
            return &S().battle;
        case PlunderUIEnum::PlunderDefensiveUI:
            return &S().defence;
        default:
            return nullptr;
    }
}

void MarkMembers()
{
    const LineUp& battle = S().battle;
    for (const LineUpDragon& dragon : battle) {
        if (dragon) dragon->lineUpState = BiologicalState::Battle;
    }
    for (const LineUpDragon& dragon : S().defence) {
        if (!dragon) continue;
        const bool isInBoth = std::ranges::find(battle, dragon) != battle.end();
        dragon->lineUpState = isInBoth ? BiologicalState::BattleAndDefensive : BiologicalState::Defensive;
    }
}

void WriteLineUp(const LineUp& lineUp, google::protobuf::RepeatedPtrField<Monster_data>& army)
{
    for (const LineUpDragon& dragon : lineUp) {
        Monster_data& sent = *army.Add();
        sent.mutable_identity()->set_only_id(uint32_t(dragon ? dragon->monsterOnlyId : 0));
        sent.mutable_identity()->set_monster_id(uint32_t(dragon ? dragon->objectdata->id : 0));
        if (dragon) sent.set_name(dragon->monsterName);
    }
}

std::vector<int32_t> ReadLineUp(const google::protobuf::RepeatedPtrField<Monster_data>& army)
{
    std::vector<int32_t> saved;
    for (const Monster_data& dragon : army) saved.push_back(int32_t(dragon.identity().only_id()));
    return saved;
}

void MapInitializeLoadFinish()
{
    if (!OnIsland()) return;
    PlunderUIModel::InitData();
    if (std::exchange(S().showPlunderUI, false)) UIMgr::ShowUI(UIDef::PlunderUI);
}

// Called for each dragon that comes or goes, also in a raid. InitData does nothing there, because the player's dragons
// are not on that island.
void RebuildLineUps(MapObject*) { PlunderUIModel::InitData(); }

void Listen()
{
    MapMgr::Event_MapInitialzeLoadFinish().AddOnce(&S(), MapInitializeLoadFinish);
    MapMgr::Event_AddMonsterWhenGameProgress().AddOnce(&S(), RebuildLineUps);
    MapMgr::Event_RemoveMonsterWhenGameProgress().AddOnce(&S(), RebuildLineUps);
}

void Pay()
{
    if (RaidPrivileges::PlunderFreeTimes() > 0) return RaidPrivileges::DelPlunderFreeTimes();
    PlayerModel::ChangePlayerDataSendServer(MATERIAL_MONEY, ECMT_BUY_LEVEL_TIME, -PlunderUIModel::PlunderCost());
}

// Called when the answer to a search arrives, so a match also counts if the player cancels the search after that.
void ReportMatch(const Plunder_response& found)
{
    const bool isComputer = found.state() == PLUNDER_WAR_STATE_MATCH_AI;
    if (!isComputer && found.state() != PLUNDER_WAR_STATE_SUCCESS) return;
    AnalyticsModel::UserDefineEvent(isComputer ? SelfEvent::PLUNDER_MATCH_AI : SelfEvent::PLUNDER_MATCH_PLAYER,
                                    std::to_string(found.dest_user_id()));
}

void ReportPrice()
{
    const int32_t free = RaidPrivileges::PlunderFreeTimes();
    AnalyticsModel::UserDefineEvent(SelfEvent::PLUNDER_MATCH_COST,
                                    free > 0 ? Format("掠夺匹配消耗 Free{0}", free) : "掠夺匹配消耗 Coin");
}

void ReportStart()
{
    using enum AttributionEvent;
    bool isFirst = !AttributionModel::CheckEventRecorded(FirstRaidStarted);
    AttributionModel::SendAttributionEventNoRepeat(isFirst ? FirstRaidStarted : SecondRaidStarted);
    ZendraGameCallNative::EventTouTiaoCustomizeEvent(isFirst ? "attack_start_1" : "attack_start_2", "player_level",
                                                     std::to_string(PlayerData::Level()));
}

// Pays, leaves the island and begins the raid. False, and nothing is paid, when the player has too little gold. The
// island's panels are closed before BeginRaid loads the other map, because closing MainUI clears the present map.
bool EnterPlunderScene(const Plunder_response& found, bool useCoin, bool isRevenge)
{
    if (useCoin && !PlunderUIModel::CheckCanPay()) return false;  // the player has spent his gold during the search
    if (useCoin && !isRevenge) ReportPrice();
    if (useCoin) Pay();
    RaidPrivileges::BreakTheShield();
    LineUp attackers = S().battle;
    UIMgr::BackwardToUI(UIDef::MainUI);  // closes the lobby, and what has opened over it during the search
    UIMgr::HideUI(UIDef::MainUI);
    PlunderInProgressModel::BeginRaid(found, attackers, isRevenge);
    UIMgr::ShowUI(UIDef::PlunderInProgressUI);
    SoundMgr::PlayPlunderBGM();
    if (!isRevenge) ReportStart();
    return true;
}

// The request for a certain opponent. Its flag is always true, also for a player.
Plunder_event RevengeOn(int32_t enemy)
{
    Plunder_event event;
    event.set_operate(PLUNDER_OPERATE_REVENGE);
    event.set_enemy_id(uint32_t(enemy));
    event.mutable_check_data()->set_ai_flag(true);
    return event;
}

void SearchForRevenge(int32_t enemy)
{
    if (!PlunderUIModel::CheckReady() || !PlunderUIModel::CheckCanPay()) return;
    S().searchWithNotice.Send(&S(), RevengeOn(enemy), [](const Plunder_response& found, Outcome outcome) {
        if (outcome == Outcome::Lost || !PlunderInProgressModel::CheckOpponentAvailable(found)) return;
        if (EnterPlunderScene(found, true, true)) AnalyticsModel::UserDefineEvent(SelfEvent::PLUNDER_LOOSE, "掠夺复仇");
    });
}

// Searches for the opponent of a new raid, or again for that of a raid that was cut off.
void Search(bool hasNotice, std::function<void()> failed)
{
    const bool isFirst = PlunderUIModel::IsFirstRaid(), useCoin = !isFirst && !PlunderUIModel::IsPaid();
    const auto& kept = CutOffRaid::Kept();
    const int32_t lastEnemy = kept ? kept->exit.enemyId : 0;
    Plunder_event event;
    if (isFirst) {
        event = RevengeOn(PlunderUIModel::TUTORIAL_ID);
    } else if (lastEnemy) {
        event.set_operate(PLUNDER_OPERATE_CONTINUE);
        event.set_enemy_id(uint32_t(lastEnemy));
        event.mutable_check_data()->set_ai_flag(!useCoin);  // true: the raid has been paid for
    } else {
        event.set_operate(PLUNDER_OPERATE_MATCH);
    }
    auto found = [=, failed = std::move(failed)](const Plunder_response& reply, Outcome outcome) {
        if (PlunderInProgressModel::IsFound(reply)) {
            if (!EnterPlunderScene(reply, useCoin, false)) failed();
        } else if (outcome == Outcome::Lost) {
            failed();
        } else if (isFirst) {
            AnimMgr::PlayThirdLevelTip(Words::NoIslandInReach);
            failed();  // the player cannot cancel this search himself
        } else if (!useCoin && !PlunderUIModel::HasUnsettledRaid()) {
            // The raid was cut off while the player looked around, and its opponent can no longer be raided. So the
            // next search is for another.
            CutOffRaid::Forget();
        }
    };
    (hasNotice ? S().searchWithNotice : S().lobbySearch).Send(&S(), event, std::move(found), hasNotice, ReportMatch);
}

// A player who cannot pay is told so.
bool CheckCanPayNext(const PlunderUIModel::Price& price)
{
    if (ComUtil::JugeDirectModificationEnough(price.currency, price.amount)) return true;
    if (price.currency == DirectModificationDataID::Gold) {
        AnimMgr::PlayThirdLevelTip(Words::NotEnoughGold);
    } else {
        CurrencyNotEnoughUI::Open(DirectModificationDataID::Gem);
    }
    return false;
}

void GoToNextOpponent(const Plunder_response& found, const std::function<void()>& arrived)
{
    if (!UIMgr::IsOpen(UIDef::PlunderInProgressUI)) return;  // the player has gone home meanwhile
    // Goods of an earlier purchase close the notice of the search when they arrive, so the player may have attacked.
    bool looksAround = PlunderInProgressModel::PlunderProgressState() == PlunderInProgressUIState::ObservationPeriod;
    if (!looksAround || !PlunderInProgressModel::IsFound(found)) return PlunderInProgressModel::RestartObservation();
    PlunderUIModel::Price price = PlunderUIModel::NextOpponentPrice();
    if (!CheckCanPayNext(price))
        return PlunderInProgressModel::RestartObservation();  // he has spent the money during the search
    PlayerModel::ChangePlayerDataSendServer(price.currency, ECMT_BUY_LEVEL_TIME, -price.amount);
    AnalyticsModel::UserDefineEvent(SelfEvent::PLUNDER_REFRESH_COST,
                                    price.currency == DirectModificationDataID::Gold
                                        ? Format("掠夺刷新消耗 Coin{0}", PlunderInProgressModel::NextCount())
                                        : std::string("掠夺刷新消耗 Gem"));
    PlunderInProgressModel::BeginRaid(found, PlunderInProgressModel::MonsterList(), false);
    arrived();
}

}  // namespace

PlunderUIEnum PlunderUIModel::UiState() { return S().uiState; }
void PlunderUIModel::SetUiState(PlunderUIEnum state) { S().uiState = state; }

// ---- line-ups

void PlunderUIModel::InitData()
{
    State& s = S();
    // On other maps, and while the island is being loaded, the player's dragons are not there.
    if (!OnIsland() || MapMgr::IsMapInitialzeLoading()) return;
    s.candidates.Rebuild();
    s.battle = s.candidates.Restore(P().battleServerData);
    s.defence = s.candidates.Restore(P().defensiveServerData);
    MarkMembers();
    Event_RefreshBattleAndDefensiveUI().Raise();
    Event_RedotRefresh().Raise();
}

const LineUp& PlunderUIModel::BattleLineUpList() { return S().battle; }
const LineUp& PlunderUIModel::DefensiveLineUpList() { return S().defence; }
const LineUpCandidates& PlunderUIModel::Candidates() { return S().candidates; }
bool PlunderUIModel::ShowBattleRedDot() { return LineUpCandidates::HasRoom(S().battle); }
bool PlunderUIModel::ShowDefensiveRedDot() { return LineUpCandidates::HasRoom(S().defence); }

const LineUp& PlunderUIModel::GetCurrentLineupData()
{
    static const LineUp nobody;
    const LineUp* edited = Edited();
    return edited ? *edited : nobody;
}

void PlunderUIModel::ShowMonsterTypeData(MonsterType type) { S().candidates.Show(type, GetCurrentLineupData()); }

bool PlunderUIModel::Join(const LineUpDragon& dragon)
{
    LineUp* edited = Edited();
    if (!edited || std::ranges::find(*edited, dragon) != edited->end()) return true;
    auto free = std::ranges::find(*edited, nullptr);
    if (free == edited->end()) return false;
    *free = dragon;
    MarkMembers();
    return true;
}

void PlunderUIModel::OnCancelLineUp(const LineUpDragon& dragon)
{
    if (LineUp* edited = Edited()) {
        std::ranges::replace(*edited, dragon, nullptr);
        dragon->lineUpState = BiologicalState::None;
        MarkMembers();
    }
    Event_RefreshBattleAndDefensiveUI().Raise();
}

void PlunderUIModel::RefreshLineUpList()
{
    State& s = S();
    P().battleServerData = LineUpCandidates::Save(s.battle);
    P().defensiveServerData = LineUpCandidates::Save(s.defence);
    Plunder_army_data army;
    WriteLineUp(s.battle, *army.mutable_attack_army());
    WriteLineUp(s.defence, *army.mutable_defense_army());
    int32_t power = LineUpPower::WithHandbook(s.defence);
    army.set_defen_power(uint32_t(power));
    army.set_handbook_bonus(HandbookModel::SeverBonus());
    const bool hasReachedThreshold = PlayerProfile::CombatPowerValueSectionChange(power) != -1;
    if (hasReachedThreshold) {
        AnalyticsModel::UserDefineEvent(SelfEvent::PLUNDER_COMBAT_POWER_DISTRIBUTION, std::to_string(power));
    }
    NetMgr::CacheSend(eCTS_GAMESER_UPDATE_ARMY_INFO, &army);
    Event_RedotRefresh().Raise();
}

// ---- the way into a raid

bool PlunderUIModel::IsFirstRaid() { return !TutorialModel::IsTutorialComplete(TutorialSection::PlunderFighting); }

bool PlunderUIModel::IsPaid()
{
    const auto& kept = CutOffRaid::Kept();
    return kept && kept->exit.enemyId && kept->exit.startTime;
}

int32_t PlunderUIModel::PlunderCost() { return ConstValueMgr::Constant(1401); }

bool PlunderUIModel::CheckReady()
{
    const auto& kept = CutOffRaid::Kept();
    if (kept && kept->IsOver()) {  // the server has not settled that raid yet; only one can be stored
        AnimMgr::PlayThirdLevelTip(Words::TryAgain);
        return false;
    }
    if (!HasUnsettledRaid()) return CheckHasAttackers();
    constexpr int32_t unfinishedTitle = 29300035, unfinishedQuestion = 29300036;
    if (auto* question = UIMgr::ShowUI<TipInfoUICtrl>(UIDef::TipInforUI)) {
        question->SetDetail(L10NMgr::GetText(unfinishedTitle), L10NMgr::GetText(unfinishedQuestion),
                            CancelAbnormalRestore, ContinueRaid);
    }
    return false;
}

bool PlunderUIModel::CheckHasAttackers()
{
    if (CountOf(S().battle) > 0) return true;
    AnimMgr::PlayThirdLevelTip(Words::ChooseADragon);
    return false;
}

bool PlunderUIModel::CheckCanPay()
{
    if (RaidPrivileges::PlunderFreeTimes() > 0 || PlayerData::CurrentGold() >= PlunderCost()) return true;
    AnimMgr::PlayThirdLevelTip(Words::NotEnoughGold);
    ShopWindow::Open(ShopTag::CommonShop, DirectModificationDataID::Gold);
    return false;
}

void PlunderUIModel::AskBeforeFight(std::function<void()> goOn, bool hasHaul)
{
    const bool losesHaul = hasHaul && !CutOffRaid::HasRoomForHaul();
    if (!losesHaul && RaidPrivileges::ShieldTimeLeft() <= 0) return goOn();
    auto* question = UIMgr::ShowUI<ConfirmUI>(UIDef::ConfirmUI);
    if (!question) return;
    constexpr int32_t raidTitle = 29300001, shieldEndsText = 29300033, haulIsLostText = 29300051;
    question->SetTitleText(raidTitle);
    question->SetContentText(losesHaul ? haulIsLostText : shieldEndsText);
    question->SetYesButtonText(Words::Yes);
    question->SetNoButtonText(Words::Cancel);
    question->SetCallback([goOn = std::move(goOn), losesHaul](bool yes) {
        if (yes) losesHaul ? AskBeforeFight(goOn, false) : goOn();  // he may also have a shield
    });
}

void PlunderUIModel::ReturnToLobby()
{
    S().showPlunderUI = true;
    UIMgr::ShowUI(UIDef::MainUI);
}

bool PlunderUIModel::HasUnsettledRaid()
{
    const auto& kept = CutOffRaid::Kept();
    return !IsFirstRaid() && kept && kept->entry;
}

void PlunderUIModel::CancelAbnormalRestore()
{
    AnalyticsModel::UserDefineEvent(SelfEvent::PLUNDER_MATCH_GIVE_UP_FIGHTING, "PLUNDER_GIVE_UP_FIGHTING");
    RaidVerdict::SettleCutOffRaid();
}

// ---- the search for an opponent

void PlunderUIModel::RequestPlunderData(std::function<void()> failed)
{
    Search(false, std::move(failed));
    if (!IsFirstRaid()) return;
    Plunder_event begin;
    begin.set_operate(PLUNDER_CREATE_INIT_DATA);
    NetMgr::Send(eCTS_PLUNDER_EVENT, &begin);
}

void PlunderUIModel::ContinueRaid()
{
    if (!CheckHasAttackers()) return;  // the player may have merged all his attackers meanwhile
    AnalyticsModel::UserDefineEvent(SelfEvent::PLUNDER_MATCH_GO_ON_FIGHTING, "PLUNDER_GO_ON_FIGHTING");
    Search(true, [] {});  // a failure leaves nothing to undo: the notice closes by itself
    S().searchWithNotice.EndMinimumTime();
}

void PlunderUIModel::EndMinimumSearchTime() { S().lobbySearch.EndMinimumTime(); }
void PlunderUIModel::CancelSearch() { S().lobbySearch.Cancel(); }
bool PlunderUIModel::IsSearching() { return S().lobbySearch.IsUnderWay() || S().searchWithNotice.IsUnderWay(); }

void PlunderUIModel::ForgetOpponent()
{
    if (!IsPaid()) CutOffRaid::Forget();
}

void PlunderUIModel::TakeRevenge(int32_t enemy)
{
    AskBeforeFight([enemy] { SearchForRevenge(enemy); }, true);
}

bool PlunderUIModel::SearchNextOpponent(std::function<void()> arrived)
{
    if (!CheckCanPayNext(NextOpponentPrice())) return false;
    Plunder_event event;
    event.set_operate(PLUNDER_NEXT_MATCH);
    auto found = [arrived = std::move(arrived)](const Plunder_response& reply, Outcome) {
        GoToNextOpponent(reply, arrived);
    };
    if (!S().nextSearch.Send(&S(), event, std::move(found), true, ReportMatch)) return false;
    PlunderInProgressModel::SetPaused(true);
    return true;
}

PlunderUIModel::Price PlunderUIModel::NextOpponentPrice()
{
    constexpr int32_t cheapSearches = 3;  // the first ones cost gold, later ones gems
    constexpr int32_t inGold = 1402, inGems = 1403;
    bool isCheap = PlunderInProgressModel::NextCount() < cheapSearches;
    return {isCheap ? DirectModificationDataID::Gold : DirectModificationDataID::Gem,
            ConstValueMgr::Constant(isCheap ? inGold : inGems)};
}

// ---- storage

void PlunderUIModel::LoadDataFromServer(const Plunder_army_data* data)
{
    Listen();
    if (!data) return Debug::Log("服务器返回数据为Null");
    P().battleServerData = ReadLineUp(data->attack_army());
    P().defensiveServerData = ReadLineUp(data->defense_army());
}

void PlunderUIModel::LoadPlunderFromLocalCache()
{
    Listen();
    auto rows = LocalCache::LoadTable("plunder_army_data");
    if (!rows.Size()) Debug::Log("缓存中数据为Null");
    for (const auto& row : rows) {
        P().battleServerData = engine::FromJson<std::vector<int32_t>>(row["attack_army"].Text());
        P().defensiveServerData = engine::FromJson<std::vector<int32_t>>(row["defense_army"].Text());
    }
}

void PlunderUIModel::SavePlunderCacheData()
{
    if (!LocalCache::HasStore()) return;
    LocalCache::Store().Run(
        "INSERT INTO plunder_army_data VALUES (1, ?, ?, '[]', '[]') ON CONFLICT (id) DO UPDATE"
        " SET attack_army = excluded.attack_army, defense_army = excluded.defense_army",
        engine::ToJson(P().battleServerData), engine::ToJson(P().defensiveServerData));
}
