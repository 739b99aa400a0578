#include "game/features/alliance/LeagueLevels.h"

#include <network.pb.h>

#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/Deeds.h"
#include "game/core/PlayerData.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/net/NetAPIDef.h"
#include "game/purse/ComUtil.h"
#include "game/purse/CurrencyNotEnoughUI.h"
#include "game/purse/PaidRequest.h"
#include "game/tables/AllianceRows.h"
#include "game/tables/TableDataMgr.h"

using namespace GameProto;

namespace {

struct Technology {
    int32_t level = 0, donateCount = 0;
};
struct State : Owner {
    Technology attack, hp;
    PaidRequest donation;
    bool displayLevelUp = false;
};
PerGame<State> S;

const LeagueLevelData& RowOf(int32_t level)
{
    static const LeagueLevelData none;
    const LeagueLevelData* row = TableDataMgr::GetSingleLeagueLevelData(std::max(level, 1));
    return row ? *row : none;
}

int32_t CurrentLevel()
{
    const LeagueBaseData* league = LeagueModel::BaseData();
    return league ? league->level : 1;
}

int32_t BossLevelsBefore() { return RowOf(CurrentLevel() - 1).bossLevelCeiling; }

void ReportDonation(int32_t type, int32_t levelBefore)
{
    const int32_t level = LeagueLevels::TechnologyLevel(type);
    if (level > levelBefore) {
        AnalyticsModel::UserDefineEvent(type == BLACK_TECH_TYPE_ATTACK ? SelfEvent::League_Technology_Attack_Level_Up
                                                                       : SelfEvent::League_Technology_HP_Level_Up,
                                        std::to_string(level));
    }
    AnalyticsModel::UserDefineEvent(SelfEvent::LEAGUE_TECH_LOW_LEVEL_UPGRADE);  // counts every donation
}

}  // namespace

int32_t LeagueLevels::HPLevel() { return S().hp.level; }
int32_t LeagueLevels::AttackLevel() { return S().attack.level; }
int32_t LeagueLevels::TechnologyLevel(int32_t type)
{
    return type == BLACK_TECH_TYPE_ATTACK ? AttackLevel() : HPLevel();
}
int32_t LeagueLevels::HPDonateCount() { return S().hp.donateCount; }
int32_t LeagueLevels::AttackDonateCount() { return S().attack.donateCount; }

void LeagueLevels::ResetTechnology() { S().attack = S().hp = {}; }

void LeagueLevels::InitializeTechnologyData(const Alliance_black_tech& record)
{
    for (const Black_tech_data& data : record.list()) {
        Technology technology{int32_t(data.level()), int32_t(data.count())};
        if (data.type() == BLACK_TECH_TYPE_ATTACK) S().attack = technology;
        if (data.type() == BLACK_TECH_TYPE_HP) S().hp = technology;
    }
}

void LeagueLevels::DonateCurrencyForTechnology(int32_t type, size_t offer,
                                               std::function<void(int32_t levelBefore)> donated)
{
    const AllianceScienceData* row = GetTechnologyTableData(type, TechnologyLevel(type));
    if (S().donation.IsUnderWay() || !row || offer >= row->singleCost.size()) return;
    const CommonRewardData price(row->currency, row->singleCost[offer]);
    if (!ComUtil::JugeDirectModificationEnough(price.rewardID, price.rewardCount)) {
        return CurrencyNotEnoughUI::Open(price.rewardID);
    }
    Alliance_donate_event event;
    event.set_black_type(Black_tech_type(type));
    event.set_count(uint64_t(price.rewardCount));
    auto answered = [type, price, donated = std::move(donated)](const Alliance_donate_response& reply,
                                                                Outcome outcome) {
        // The leader may have sent the player away meanwhile.
        if (outcome == Outcome::No) LeagueModel::ClientRequest_OwnerLeagueData();
        if (outcome != Outcome::Yes) return;
        Deeds::Tell({Deed::Donated});
        const int32_t levelBefore = TechnologyLevel(type);
        InitializeTechnologyData(reply.black_tech());
        for (LeaguePlayerData& member : LeagueModel::MemberList()) {
            if (member.userID == PlayerData::UserID()) member.donateValue += price.rewardCount;
        }
        ReportDonation(type, levelBefore);
        donated(levelBefore);
    };
    S().donation.Send(&S(), NetAPIDef::eCTS_ALLIANCE_DONATE, &event, price, std::move(answered));
}

const AllianceScienceData* LeagueLevels::GetTechnologyTableData(int32_t type, int32_t level)
{
    for (const AllianceScienceData* row : TableDataMgr::GetAllAllianceScienceDatas()) {
        if (row->type == type && row->level == level) return row;
    }
    return nullptr;
}

int32_t LeagueLevels::GetTechnologyAddOn(int32_t type, int32_t level)
{
    const AllianceScienceData* row = GetTechnologyTableData(type, level);
    if (!row) return 0;
    return type == BLACK_TECH_TYPE_ATTACK ? row->attackIncrease : row->hpIncrease;
}

int32_t LeagueLevels::GetOwnerTechnologyAddon(int32_t type) { return GetTechnologyAddOn(type, TechnologyLevel(type)); }

int32_t LeagueLevels::MaxMember(int32_t level) { return RowOf(level).memberCeiling; }
int32_t LeagueLevels::MaxMember() { return MaxMember(CurrentLevel()); }
int32_t LeagueLevels::MaxTechnologyLevel() { return RowOf(CurrentLevel()).technologyCeiling; }
int32_t LeagueLevels::MaxBossLevel() { return RowOf(CurrentLevel()).bossLevelCeiling; }

int32_t LeagueLevels::GetUnlockLevel(int32_t bossLevel)
{
    for (const LeagueLevelData* row : TableDataMgr::GetAllLeagueLevelDatas()) {
        if (row->bossLevelCeiling >= bossLevel) return row->id;
    }
    return 1;
}

bool LeagueLevels::GetPlayAnimation(int32_t bossLevel)
{
    const int32_t before = BossLevelsBefore(), now = MaxBossLevel();
    const bool isNew = bossLevel > before && bossLevel <= now;
    if (isNew) Debug::LogFormat("bosslevelOld:{0}     bosslevelNew:{1} tagertIndex:{2}", before, now, bossLevel);
    return isNew;
}

int32_t LeagueLevels::GetMoveIndex() { return BossLevelsBefore() - 1; }

bool LeagueLevels::DisplayLevelUp() { return S().displayLevelUp; }
void LeagueLevels::SetDisplayLevelUp(bool value) { S().displayLevelUp = value; }
