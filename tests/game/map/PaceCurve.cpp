#include "tests/game/map/PaceCurve.h"

#include <network.pb.h>

#include "game/core/PlayerData.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/MapMgr.h"
#include "game/net/MsgTool.h"
#include "game/net/NetAPIDef.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

int32_t PaceCurve::LightOf(const OutputData& made, const std::vector<int32_t>& count)
{
    const LifePowerData* orb =
        made.defaultLoot ? TableDataMgr::GetSingleLifePowerData(made.defaultLoot->itemIndex) : nullptr;
    return orb ? orb->value * (count.empty() ? 1 : count.back()) : 0;
}

int32_t PaceCurve::LightOf(const MergeEventData& row)
{
    return LightOf(row.extraItems1, row.extraItemCount1) + LightOf(row.extraItems2, row.extraItemCount2);
}

void PaceCurve::Hear(const MsgData& request)
{
    GameProto::Update_material_event event;
    if (request.cmd != NetAPIDef::eCTS_GAMESER_UPDATE_MATERIAL || !event.ParseFromString(request.data.value_or("")))
        return;
    for (const GameProto::Update_material& one : event.list()) {
        if (one.data_type() == GameProto::MATERIAL_EXP) experience[one.act_type()] += one.count();
    }
}

void PaceCurve::NoteHarvest()
{
    std::map<const MapObject*, int32_t> now;
    for (const MapObject* source : MapMgr::MonsterHaverstList()) {
        const HarvestEventData* row = source->harvest.Row();
        if (!row) continue;
        int32_t left = now[source] = source->harvest.CurrentCollectMount();
        auto before = ripe.find(source);
        if (before != ripe.end() && before->second > left) light["harvests"] += LightOf(row->outputItems);
    }
    ripe = std::move(now);
}

void PaceCurve::Earned::Note(int32_t now) { total += std::max(now - std::exchange(last, now), 0); }

void PaceCurve::NotePurse()
{
    gold.Note(PlayerData::CurrentGold());
    stone.Note(PlayerData::CurrentStone());
    gems.Note(PlayerData::CurrentGem());
}

void PaceCurve::Print(int day) const
{
    std::map<MapGridState, int> land;
    for (const MapGrid* cell : MapMgr::MapGrids()) {
        if (cell->Vegetation()) land[cell->Status()]++;
    }
    int cured = land[MapGridState::UnlockAndCured], open = cured + land[MapGridState::UnlockButDead];
    auto of = [](const auto& book, auto key) { return book.contains(key) ? book.at(key) : 0; };
    if (day == 1) {
        printf(
            "                 cells       dragons      gained               gems   experience of  other       "
            "light of\n"
            "day  level  cured  open  free  all  power    gold  stone   gems  spent  merges   land  light    "
            "moons    trees harvests   merges\n");
    }
    printf("%3d %6d %6d %5d %5d %4zu %6d %7d %6d %6d %6d %7d %6d %6d %8d %8d %8d %8d\n", day, PlayerData::Level(),
           cured, open, MapMgr::GetEmptyPlotCount(), MapMgr::GetAllMonster().size(), MapMgr::BiologicalPower(),
           gold.total, stone.total, gems.total, MapMgr::CostDiamondTotal(),
           of(experience, GameProto::ECMT_SYNTHESIS_THINGS), of(experience, GameProto::ECMT_PURIFY_THE_DEAD_GROUND),
           of(experience, GameProto::ECMT_CLICK_THE_BALL_OF_LIFE), of(light, "moons"), of(light, "trees"),
           of(light, "harvests"), of(light, "merges"));
    fflush(stdout);
}
