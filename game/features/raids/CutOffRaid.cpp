#include "game/features/raids/CutOffRaid.h"

#include <algorithm>

#include "engine/assets/Record.h"
#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "game/core/Debug.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/purse/ComUtil.h"
#include "game/storage/LocalCache.h"
#include "game/storage/Unfinished.h"

RECORD(AbnormalExit, starLevel, startTime, enemyId, myTrophy, enemyTrophy, nextMount)

namespace {

constexpr int32_t cutOff = -1;  // id of the raid under way in the history's table; finished raids have ids from 0
constexpr Unfinished<CutOffRaid::End> unsettled("raid");

struct State {
    std::optional<CutOffRaid> kept;
};
engine::PerGame<State> S;

template <class T>
T Read(const engine::SqlValue& text)
{
    return text.Text().empty() ? T() : engine::FromJson<T>(text.Text());
}

void Save()
{
    if (!LocalCache::HasStore()) return;
    std::vector<int32_t> haul;
    std::vector<AbnormalExit> exits;
    if (const auto& raid = S().kept) {
        for (const auto& [id, count] : raid->haul) haul.insert(haul.end(), size_t(std::max(count, 0)), id);
        if (raid->exit.enemyId) exits.push_back(raid->exit);
    }
    try {
        engine::Database::Transaction save(LocalCache::Store());
        LocalCache::Store().Run(
            "INSERT INTO plunder_army_data VALUES (1, '[]', '[]', ?, ?) ON CONFLICT (id) DO UPDATE"
            " SET plunder_reward = excluded.plunder_reward, plunder_abnormal = excluded.plunder_abnormal",
            engine::ToJson(haul), engine::ToJson(exits));
        PlunderBattleCombatRecordModel::SaveRaidUnderWay(cutOff, S().kept ? S().kept->entry : std::nullopt);
        S().kept ? unsettled.Note(S().kept->end) : unsettled.Forget();
        save.Commit();
    } catch (const engine::DatabaseError& error) {
        engine::Log::Error(error.what());  // the raid goes on even if the disk is full
    }
}

// Changes the raid, if there is one, and stores it.
template <class F>
void Change(F change)
{
    if (!S().kept) return;
    change(*S().kept);
    Save();
}

}  // namespace

const std::optional<CutOffRaid>& CutOffRaid::Kept() { return S().kept; }

void CutOffRaid::Load()
{
    CutOffRaid raid;
    // If a part of the data is damaged, this part and those after it are dropped, but the login continues.
    engine::Guard("the raid that was cut off", [&] {
        const auto rows = LocalCache::LoadTable("plunder_army_data");
        if (!rows.Size()) Debug::Log("缓存中数据为Null");
        for (const auto& row : rows) {
            for (int32_t id : Read<std::vector<int32_t>>(row["plunder_reward"])) raid.haul[id]++;
            auto exits = Read<std::vector<AbnormalExit>>(row["plunder_abnormal"]);
            if (!exits.empty()) raid.exit = exits.back();
        }
        if (!raid.exit.enemyId) return;
        raid.entry = PlunderBattleCombatRecordModel::LoadRaidUnderWay(cutOff);
        raid.end = unsettled.Noted().value_or(End::None);
    });
    bool isAny = raid.exit.enemyId || !raid.haul.Empty();
    S().kept = isAny ? std::optional(std::move(raid)) : std::nullopt;
}

void CutOffRaid::Begin(const AbnormalExit& state)
{
    S().kept = {.exit = state};
    Save();
}

void CutOffRaid::Postpone()
{
    Change([](CutOffRaid& raid) { raid.exit.startTime = 0; });
}

void CutOffRaid::SetEntry(PlunderHistory entry)
{
    Change([&](CutOffRaid& raid) { raid.entry = std::move(entry); });
}

void CutOffRaid::AddToHaul(int32_t id, int32_t count)
{
    Change([=](CutOffRaid& raid) { raid.haul[id] += count; });
}

void CutOffRaid::SetFought(int32_t stars)
{
    Change([=](CutOffRaid& raid) {
        raid.exit.starLevel = stars;
        raid.end = End::Fought;
    });
}

void CutOffRaid::SetGivenUp()
{
    Change([](CutOffRaid& raid) { raid.end = End::GivenUp; });
}

void CutOffRaid::Settle(engine::Dict<int32_t, int32_t> haul)
{
    Change([&](CutOffRaid& raid) { raid = {.haul = std::move(haul)}; });
}

void CutOffRaid::Forget()
{
    if (!S().kept) return;
    S().kept.reset();
    Save();
}

bool CutOffRaid::HasRoomForHaul()
{
    constexpr size_t MAX_TROPHY_BALL_COUNT_FOR_PLUNDER = 50;
    return TrophyBallMgr::BaseCampTrophyBallList().size() < MAX_TROPHY_BALL_COUNT_FOR_PLUNDER;
}

// The raid is taken out of Kept first, so that its haul is not given twice.
void CutOffRaid::AddTroplyEnterMainSence()
{
    auto raid = std::exchange(S().kept, {});
    if (!raid) return;
    std::vector<CommonRewardData> haul;
    for (const auto& [id, count] : raid->haul) haul.emplace_back(id, count);
    if (HasRoomForHaul()) ComUtil::AddPlayerData(haul, {.tellsServer = true, .isHaul = true});
    Save();
}
