#include "game/features/raids/PlunderUIModel.h"

#include <network.pb.h>

#include "engine/assets/Record.h"
#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/analytics/AttributionModel.h"
#include "game/analytics/GuideLogUpLoad.h"
#include "game/audio/SoundMgr.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/handbook/HandbookModel.h"
#include "game/features/raids/CutOffRaid.h"
#include "game/features/raids/PlunderInProgressModel.h"
#include "game/features/raids/RaidPrivileges.h"
#include "game/features/raids/RaidVerdict.h"
#include "game/features/shop/ShopUICtrl.h"
#include "game/features/squads/LineUpPower.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/map/MapMgr.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/purse/PlayerModel.h"
#include "game/storage/LocalCache.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/ConstValueMgr.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/ui/dialogs/ConfirmUI.h"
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
    std::vector<int32_t> battleServerData, defensiveServerData;
    bool showPlunderUI = false;
    Event<> redotRefresh, lineUpsRenewed, cutOffRaidFirst;
};
PerGame<State> S;

// Null when none is being edited.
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
    auto has = [](const LineUp& lineUp, const LineUpDragon& dragon) {
        return std::ranges::find(lineUp, dragon) != lineUp.end();
    };
    for (const LineUp* lineUp : {&S().battle, &S().defence}) {
        for (const LineUpDragon& dragon : *lineUp) {
            if (dragon) dragon->lineUpState = BiologicalState(has(S().battle, dragon) + 2 * has(S().defence, dragon));
        }
    }
}

bool HasRoom(const LineUp& lineUp)
{
    auto most = std::min(lineUp.size(), MapMgr::AllBaseCampMonsterDic().Size());
    return size_t(CountOf(lineUp)) < most;
}

void Write(const LineUp& lineUp, google::protobuf::RepeatedPtrField<Monster_data>& army)
{
    for (const LineUpDragon& dragon : lineUp) {
        Monster_data& sent = *army.Add();
        sent.mutable_identity()->set_only_id(uint32_t(dragon ? dragon->monsterOnlyId : 0));
        sent.mutable_identity()->set_monster_id(uint32_t(dragon ? dragon->objectdata->id : 0));
        if (dragon) sent.set_name(dragon->monsterName);
    }
}

std::vector<int32_t> Read(const google::protobuf::RepeatedPtrField<Monster_data>& army)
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

// A raid's dragons come and go too, but not on the island.
void Listen()
{
    MapMgr::Event_MapInitialzeLoadFinish().AddOnce(&S(), MapInitializeLoadFinish);
    auto rebuild = +[](MapObject*) { PlunderUIModel::InitData(); };
    MapMgr::Event_AddMonsterWhenGameProgress().AddOnce(&S(), rebuild);
    MapMgr::Event_RemoveMonsterWhenGameProgress().AddOnce(&S(), rebuild);
}

void Pay()
{
    if (RaidPrivileges::PlunderFreeTimes() > 0) {
        AnalyticsModel::UserDefineEvent(SelfEvent::PLUNDER_MATCH_COST,
                                        Format("掠夺匹配消耗 Free{0}", RaidPrivileges::PlunderFreeTimes()));
        return RaidPrivileges::DelPlunderFreeTimes();
    }
    PlayerModel::ChangePlayerDataSendServer(MATERIAL_MONEY, ECMT_BUY_LEVEL_TIME, -PlunderUIModel::PlunderCost());
    AnalyticsModel::UserDefineEvent(SelfEvent::PLUNDER_MATCH_COST, "掠夺匹配消耗 Coin");
}

void ReportStart()
{
    using enum AttributionEvent;
    bool isFirst = !AttributionModel::CheckEventRecorded(FirstRaidStarted);
    AttributionModel::SendAttributionEventNoRepeat(isFirst ? FirstRaidStarted : SecondRaidStarted);
    ZendraGameCallNative::EventTouTiaoCustomizeEvent(isFirst ? "attack_start_1" : "attack_start_2", "player_level",
                                                     std::to_string(PlayerData::Level()));
}

}  // namespace

PlunderUIEnum PlunderUIModel::UiState() { return S().uiState; }
void PlunderUIModel::SetUiState(PlunderUIEnum state) { S().uiState = state; }

// ---- line-ups

void PlunderUIModel::InitData()
{
    State& s = S();
    if (!OnIsland() || MapMgr::IsMapInitialzeLoading()) return;  // elsewhere, and until it stands, nobody is at home
    s.candidates.Rebuild();
    s.battle = s.candidates.Restore(s.battleServerData);
    s.defence = s.candidates.Restore(s.defensiveServerData);
    MarkMembers();
    s.lineUpsRenewed.Raise();
    s.redotRefresh.Raise();
}

const LineUp& PlunderUIModel::BattleLineUpList() { return S().battle; }
const LineUp& PlunderUIModel::DefensiveLineUpList() { return S().defence; }
const LineUpCandidates& PlunderUIModel::Candidates() { return S().candidates; }
bool PlunderUIModel::ShowBattleRedDot() { return HasRoom(S().battle); }
bool PlunderUIModel::ShowDefensiveRedDot() { return HasRoom(S().defence); }
Event<>& PlunderUIModel::Event_RedotRefresh() { return S().redotRefresh; }
Event<>& PlunderUIModel::Event_LineUpsRenewed() { return S().lineUpsRenewed; }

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
    LineUp* edited = Edited();
    if (!edited) return;
    std::ranges::replace(*edited, dragon, nullptr);
    dragon->lineUpState = BiologicalState::None;
    MarkMembers();
}

void PlunderUIModel::RefreshLineUpList()
{
    State& s = S();
    s.battleServerData = LineUpCandidates::Save(s.battle);
    s.defensiveServerData = LineUpCandidates::Save(s.defence);
    Plunder_army_data army;
    Write(s.battle, *army.mutable_attack_army());
    Write(s.defence, *army.mutable_defense_army());
    int32_t power = LineUpPower::WithHandbook(s.defence);
    army.set_defen_power(uint32_t(power));
    army.set_handbook_bonus(HandbookModel::SeverBonus());
    if (PlayerProfile::CombatPowerValueSectionChange(power) != -1) {
        AnalyticsModel::UserDefineEvent(SelfEvent::PLUNDER_COMBAT_POWER_DISTRIBUTION, std::to_string(power));
    }
    NetMgr::CacheSend(eCTS_GAMESER_UPDATE_ARMY_INFO, &army);
    s.redotRefresh.Raise();
}

// ---- the way into a raid

bool PlunderUIModel::IsFirstRaid() { return !TutorialModel::IsTutorialComplete(TutorialSection::PlunderFighting); }

bool PlunderUIModel::IsPaid()
{
    const auto& kept = CutOffRaid::Kept();
    return kept && kept->exit.enemyId && kept->exit.startTime;
}

int32_t PlunderUIModel::PlunderCost() { return ConstValueMgr::Constant(1401); }

bool PlunderUIModel::IsReady()
{
    if (!MustChoose()) return HasAttackers();
    S().cutOffRaidFirst.Raise();
    return false;
}

bool PlunderUIModel::HasAttackers()
{
    if (CountOf(S().battle) > 0) return true;
    bool isAny = !MapMgr::AllBaseCampMonsterDic().Empty();
    AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(isAny ? Words::ChooseADragon : Words::NoDragonYet));
    return false;
}

Event<>& PlunderUIModel::Event_CutOffRaidFirst() { return S().cutOffRaidFirst; }

bool PlunderUIModel::CanPay()
{
    return RaidPrivileges::PlunderFreeTimes() > 0 || PlayerData::CurrentGold() >= PlunderCost();
}

void PlunderUIModel::AskAboutTheShield(std::function<void()> goOn)
{
    if (RaidPrivileges::ShieldTimeLeft() <= 0) return goOn();
    auto* question = UIMgr::ShowUI<ConfirmUI>(UIDef::ConfirmUI);
    if (!question) return;
    question->SetTitleText(L10NMgr::GetText(29300001));
    question->SetContentText(L10NMgr::GetText(29300033));
    question->SetYesButtonText(L10NMgr::GetText(Words::Yes));
    question->SetNoButtonText(L10NMgr::GetText(Words::Cancel));
    question->SetCallback([goOn = std::move(goOn)](bool yes) {
        if (yes) goOn();
    });
}

// The server expects a price for each new opponent.
void PlunderUIModel::GiveUpTheLook()
{
    bool isPaid = IsPaid();
    CutOffRaid::Kept().reset();
    CutOffRaid::Save();
    if (isPaid) PlayerModel::ChangePlayerDataSendServer(MATERIAL_MONEY, ECMT_BUY_LEVEL_TIME, PlunderCost());
}

// The island is left before the other one is built: each map goes with its panel.
bool PlunderUIModel::EnterPlunderScene(const Plunder_response& found, bool useCoin, bool isRevenge)
{
    if (!PlunderInProgressModel::IsFound(found)) {
        AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(Words::NoIslandInReach));
        return false;
    }
    if (useCoin && !CanPay()) {  // the gold went elsewhere during the search
        ShopUICtrl::Open(ShopTag::CommonShop);
        return false;
    }
    if (isRevenge) GiveUpTheLook();
    if (useCoin) Pay();
    RaidPrivileges::BreakTheShield();
    LineUp attackers = S().battle;
    PlunderInProgressModel::SetTrophiesBefore(PlayerData::TrophyCount());
    UIMgr::HideUI(UIDef::PlunderUI);
    UIMgr::HideUI(UIDef::MainUI);
    PlunderInProgressModel::BeginRaid(found, attackers, isRevenge);
    UIMgr::ShowUI(UIDef::PlunderInProgressUI);
    SoundMgr::PlayPlunderBGM();
    ReportStart();
    return true;
}

void PlunderUIModel::ReturnToLobby()
{
    S().showPlunderUI = true;
    UIMgr::ShowUI(UIDef::MainUI);
}

bool PlunderUIModel::MustChoose()
{
    const auto& kept = CutOffRaid::Kept();
    return !IsFirstRaid() && kept && kept->entry;
}

void PlunderUIModel::CancelAbnormalRestore()
{
    AnalyticsModel::UserDefineEvent(SelfEvent::PLUNDER_MATCH_GIVE_UP_FIGHTING, "PLUNDER_GIVE_UP_FIGHTING");
    RaidVerdict::GiveUp();
}

// ---- storage

void PlunderUIModel::LoadDataFromServer(const Plunder_army_data& data)
{
    Listen();
    S().battleServerData = Read(data.attack_army());
    S().defensiveServerData = Read(data.defense_army());
}

void PlunderUIModel::LoadPlunderFromLocalCache()
{
    Listen();
    for (const auto& row : LocalCache::LoadTable("plunder_army_data")) {
        S().battleServerData = engine::FromJson<std::vector<int32_t>>(row["attack_army"].Text());
        S().defensiveServerData = engine::FromJson<std::vector<int32_t>>(row["defense_army"].Text());
    }
}

void PlunderUIModel::SavePlunderCacheData()
{
    if (!LocalCache::HasStore()) return;
    LocalCache::Store().Run(
        "INSERT INTO plunder_army_data VALUES (1, ?, ?, '[]', '[]') ON CONFLICT (id) DO UPDATE"
        " SET attack_army = excluded.attack_army, defense_army = excluded.defense_army",
        engine::ToJson(S().battleServerData), engine::ToJson(S().defensiveServerData));
}
