#include "game/map/entities/Foundation.h"

#include <network.pb.h>

#include <algorithm>

#include "engine/core/Time.h"
#include "game/audio/SoundMgr.h"
#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapPlacing.h"
#include "game/map/records/DataConvert.h"
#include "game/map/widgets/BuildSlider.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/purse/PlayerModel.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/PlayerRows.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"

namespace {

constexpr float Time_Factor = 0.75f;  // each further builder multiplies the time that is left by this

// A factor for the time, not for the speed: a dragon with a rate of 0.5 builds twice as fast.
float BuildRate(const MapObject& monster)
{
    const MonsterAttributesData* attributes = monster.worker.Attributes();
    return attributes && attributes->buildRate > 0 ? attributes->buildRate : 1;
}

}  // namespace

void Foundation::InitialzieFoundationData(int32_t shopId, float progress)
{
    currentBuildProgress = std::clamp(progress, 0.f, 1.f);
    foundationData = TableDataMgr::GetSingleBuildShopData(shopId);
    if (foundationData) return;
    const auto& rows = TableDataMgr::GetAllBuildShopDatas();
    auto first = std::ranges::find(rows, object.Id(), &BuildShopData::buildTerrainID);
    if (first != rows.end()) foundationData = *first;
}

// ---- the dragons

void Foundation::IncreaseBuilder(MapObject& monster)
{
    builders.AddApproaching(monster);
    CalculateFoundationStatus();
}

void Foundation::BeBuild(MapObject& monster)
{
    builders.AddWorking(monster);
    CalculateFoundationStatus();
    if (!foundationData) return;
    if (BuilderCount() > 1) {
        BeginRun((totalBuildingTime - currentBuildingTime) * BuildRate(monster) * Time_Factor);
    } else {
        const VIPData* vip = TableDataMgr::GetSingleVIPData(PlayerData::VipLevel());
        float whole =
            (1 - (vip ? vip->builtReduceTimeRate : 0)) * BuildRate(monster) * float(foundationData->buildTime);
        currentBuildingTime = runStart = whole * currentBuildProgress;
        totalBuildingTime = whole;
        SoundMgr::PlayBuild();
        VFXMgr::PlayBuildingSmoke(object);
        slider = BuildSlider::Show(object);
    }
    Debug::LogFormat("The building at {0} takes {1} seconds in all", object.StaticPos().ToString(), totalBuildingTime);
}

void Foundation::RemoveOneBuilder(MapObject& monster)
{
    size_t atWork = BuilderCount();
    float progress = GetBuildProgress();
    if (!builders.Remove(monster)) {
        return Debug::LogErrorFormat("The monster {0} does not build the site at {1}", monster.monsterOnlyId,
                                     object.StaticPos().ToString());
    }
    CalculateFoundationStatus();
    if (!foundationData || BuilderCount() == atWork) return;
    if (BuilderCount() > 0) {
        return BeginRun((totalBuildingTime - currentBuildingTime) / (BuildRate(monster) * Time_Factor));
    }
    currentBuildProgress = progress;
    if (slider) slider->Hide();
    VFXMgr::RemoveBuildingSmoke(object);
    SoundMgr::StopBuild();
}

void Foundation::BeginRun(float seconds)
{
    currentBuildProgress = GetBuildProgress();
    runStart = currentBuildingTime;
    totalBuildingTime = currentBuildingTime + seconds;
}

void Foundation::ClearBuilder()
{
    for (MapObject* monster : std::vector(builders.Working())) monster->SwitchStatus(StatusName::Idle);
}

void Foundation::ClearAllBuilder()
{
    builders.SendAway();
    foundationData = nullptr;
    totalBuildingTime = currentBuildingTime = runStart = currentBuildProgress = 0;
}

void Foundation::CalculateFoundationStatus()
{
    object.SetCurrentItemStatus(builders.Role(ItemStatus::BuildTarget, ItemStatus::BeBuilding));
}

// ---- the work

float Foundation::GetBuildProgress() const
{
    float run = totalBuildingTime - runStart;
    if (BuilderCount() == 0 || run <= 0) return currentBuildProgress;
    float done = std::min((currentBuildingTime - runStart) / run, 1.f);
    return currentBuildProgress + (1 - currentBuildProgress) * done;
}

void Foundation::BeBuildUpdate()
{
    if (BuilderCount() == 0 || !foundationData) return;
    currentBuildingTime += engine::Time::Delta();
    if (totalBuildingTime <= currentBuildingTime) BuildSucceed(false);
}

void Foundation::BuildSucceed(bool forGems)
{
    const BuildShopData& built = *foundationData;
    Point cell = object.StaticPos();
    GameProto::Monster_built_event report;
    *report.mutable_coord() = DataConvert::GetCoord(cell);
    for (MapObject* monster : builders.Working()) {
        monster->worker.ChangeAP(-1);
        GameProto::Change_monster_ap& tired = *report.add_monster_list();
        *tired.mutable_identity() = DataConvert::GetMonsterIdentityData(*monster).value();
        tired.set_ap(-1);
    }

    // The site returns to its pool, which sends its builders away and may hand the site out again at once.
    MapPlacing::RemoveMapObjectEntity(object);
    MapObject* building = MapPlacing::AddMapObjectOnGrid(cell, built.buildingID);
    if (!building) return;  // no report is sent then, so the server keeps the site
    Debug::LogFormat("A building is finished: {0}", building->KnownAs());
    SoundMgr::PlayBuildFinish();
    VFXMgr::PlaySynthesisVFX(cell);
    if (forGems) {
        report.set_diamond_count(uint32_t(built.skipNeedDiamond));
        PlayerModel::ChangePlayerData(PlayerDataType::CurrentGem, -built.skipNeedDiamond);
    }
    *report.mutable_new_building() = DataConvert::GetMapObjectData(*building);
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_MONSTER_BUILT, &report);
}
