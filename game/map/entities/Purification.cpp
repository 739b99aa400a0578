#include "game/map/entities/Purification.h"

#include <network.pb.h>

#include <numbers>

#include "engine/core/Dict.h"
#include "engine/core/Game.h"
#include "engine/core/Random.h"
#include "game/audio/SoundMgr.h"
#include "game/core/Deeds.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MapRegistry.h"
#include "game/map/grid/LandChanges.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/grid/MapPlacing.h"
#include "game/map/grid/MapSearch.h"
#include "game/map/widgets/PurifyProgressbar.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/purse/PlayerModel.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/MapRows.h"
#include "game/tables/TableDataMgr.h"

using engine::Random;
using engine::Ref;
using engine::Vec2;
using engine::Vec3;
using Source = PurificationPowerSourceType;

namespace {

constexpr int32_t needsOtherCureText = 22900010;

struct Orb {
    Ref<MapObject> object;
    Ref<MapGrid> purifyTargetGrid;  // the dead cell to which the orb flies; empty if it flies to an enemy
    Ref<MapObject> enemy;           // the evil monster to which the orb flies, or empty
    int32_t points = 0;
    Source source = Source::None;
    bool hasArrived = false;  // its power has been used, and it only fades out
};

struct State {
    engine::Dict<int32_t, Orb> flying;  // by a number that each orb gets when it sets off
    int32_t purificationIndex = 0;
    int32_t purificationCount = 0;
    engine::Dict<Point, UpdateTerrainInfo> cureValueChanges;  // to be reported when the last orb has landed
    int32_t purifyingExp = 0;                                 // of the orbs that found nothing to cure
};
engine::PerGame<State> S;

void ArriveInSight(int32_t index);

// The scale of an orb: 0.5 for a single point, and about 0.5 more for each tenfold power.
float SizeOf(int32_t points) { return (std::log10(float(points) * 0.5f + 0.5f) + 1) * 0.5f; }

// The orb flies in a curve to one side, which ends exactly at the target.
void PlayCurveFlyToTarget(const Orb& orb, int32_t index)
{
    MapObject* object = orb.object.Get();
    Vec3 end = (orb.enemy ? orb.enemy.Get() : orb.purifyTargetGrid->Vegetation())->node->WorldPosition();
    Vec2 way = (end - object->node->WorldPosition()).XY();
    Random& random = Random::Shared();
    float seconds = way.Length() / 7 + random.Float(0.5f, 1);
    Vec2 side = random.Int(0, 2) ? Vec2(way.y, -way.x) : Vec2(-way.y, way.x);
    Vec3 bulge = side.Unit() * (way.Length() / 8 * random.Float(1, 2));

    engine::Tween flight = engine::Tweens::To(object->node, engine::WorldPosition, end, seconds);
    if (AnimMgr::Instance()) flight.Ease(AnimMgr::Instance()->purificationPowerFlyCurve);
    flight.OnComplete(object, [index] { ArriveInSight(index); });
    engine::Node* entity = object->EntityNode();
    if (!entity) return;
    entity->SetScale(SizeOf(orb.points));
    flight.OnUpdate(object, [=, rest = entity->Position()] {
        float part = std::min(flight.Elapsed() / seconds, 1.0f);
        entity->SetPosition(rest + bulge * std::sin(std::numbers::pi_v<float> * part));
    });
}

struct Target {
    MapGrid* cell = nullptr;
    MapObject* enemy = nullptr;
};

void Launch(Target target, Vec3 from, int32_t id, int32_t points, Source source)
{
    MapObject* object = MapPlacing::AddMapObjectOnPosition(from, id);
    if (!object) return;
    int32_t index = S().purificationIndex++;
    object->node->SetName(std::to_string(index));
    object->SetTouchable(false);  // the orb must not catch taps on what it flies over
    Orb& orb = S().flying[index] = {object, target.cell, target.enemy, points, source};
    if (target.enemy) target.enemy->body.IncreasePurificationPower(object);
    if (source == Source::None) S().purificationCount++;
    PlayCurveFlyToTarget(orb, index);
    if (target.cell) VFXMgr::PlayTrailVFX(object->Figure(), "MapEffect");
}

void AwardPoints(const Orb& orb)
{
    if (!OnIsland()) return Deeds::Tell({.what = Deed::Scored, .count = orb.points});
    S().purifyingExp += orb.points;
}

// ---- at the end of the flight

// Sends the points on in new orbs, the strongest first. The table lists the weakest first.
void BreakDownPurificationPower(int32_t points, const Orb& orb)
{
    MapObject& object = *orb.object;
    Point cell = object.InstantPos();
    const auto& rows = TableDataMgr::GetAllLifePowerDatas();
    if (points <= 0 || rows.empty()) return;
    auto send = [&](const LifePowerData& row, int32_t value) {
        Purification::CreatPurificationPowerLogic(cell, object.node->WorldPosition(), row.id, value, orb.source);
    };
    // With many orbs in the air, a single strong one is sent instead of several small ones.
    constexpr int32_t crowd = 40;
    if (S().purificationCount >= crowd) return send(*rows.front(), points);
    const std::vector strongestFirst(rows.rbegin(), rows.rend());
    for (const LifePowerData* row : strongestFirst) {
        while (row->value > 0 && points >= row->value) {
            send(*row, row->value);
            points -= row->value;
        }
    }
}

void Cure(MapGrid& cell, const Orb& orb)
{
    const DeadLandData& land = *cell.deadLandData;
    int32_t needed = land.pureNeed1 - cell.CurPurificationValue();
    PurifyProgressbar::Show(cell, cell.CurPurificationValue(),
                            std::min(cell.CurPurificationValue() + orb.points, land.pureNeed1), land.pureNeed1);
    UpdateTerrainInfo change{.point = cell.point};
    if (orb.points < needed) {
        change.cure_count = cell.CurPurificationValue() + orb.points;
        cell.SetCurPurificationValue(change.cure_count);
        if (orb.source == Source::None) {
            S().cureValueChanges[cell.point] = change;
        } else {
            S().cureValueChanges.Remove(cell.point);  // or an older, lower value would be reported after this one
            LandChanges::SendGridStatusChange(UpdateTerrainEventType::CureCountChange, {change});
        }
        return;
    }
    SoundMgr::PlayCureCompleted();
    change.state = MapGridState::UnlockAndCured;
    change.exp = land.exp;
    if (InChapter()) Deeds::Tell({.what = Deed::Scored, .count = land.exp});
    cell.SetCurPurificationValue(land.pureNeed1);
    S().cureValueChanges.Remove(cell.point);
    LandChanges::SendGridStatusChange(UpdateTerrainEventType::AllChange, {change});
    BreakDownPurificationPower(orb.points - needed, orb);
}

void LifePowerPurificationMapGridProcess(const Orb& orb)
{
    MapGrid* cell = orb.purifyTargetGrid.Get();
    Vec3 place = orb.object->node->WorldPosition();
    if (cell && cell->deadLandData) {
        VFXMgr::PlayPurificationPowerWorkingVFX(*cell);
        if (!cell->deadLandData->ignorePure) return Cure(*cell, orb);
        AnimMgr::PlayFirstLevelTipFromMap(needsOtherCureText, place);
        AwardPoints(orb);
    } else if (MapGrid* next = Purification::FindDeadLandGrid(orb.object->InstantPos())) {
        Launch({.cell = next}, place, orb.object->Id(), orb.points, orb.source);
    } else {
        VFXMgr::PlayPurificationPowerToScoreVFX(place);
        AwardPoints(orb);
    }
}

// Power beyond the monster's hit points flies on. If the monster has died, all of it flies on.
void AttackMonsterProcess(const Orb& orb)
{
    int64_t life = orb.enemy ? orb.enemy->body.CurrentHP() : 0;
    auto spent = int32_t(std::min<int64_t>(orb.points, life));
    if (spent > 0) orb.enemy->body.DeductionHP(spent);
    BreakDownPurificationPower(orb.points - spent, orb);
}

void ReportAll()
{
    std::vector<UpdateTerrainInfo> changes;
    for (const auto& [point, change] : S().cureValueChanges) {
        const MapGrid* cell = MapCells::GetMapGridData(point);
        // A merge or a purifier may have cured the cell meanwhile.
        if (cell && cell->CurPurificationValue() > 0) changes.push_back(change);
    }
    S().cureValueChanges.Clear();
    LandChanges::SendGridStatusChange(UpdateTerrainEventType::CureCountChange, changes);
    const int32_t exp = std::exchange(S().purifyingExp, 0);
    if (!exp) return;
    PlayerModel::ChangePlayerDataSendServer(GameProto::MATERIAL_EXP, GameProto::ECMT_CLICK_THE_BALL_OF_LIFE, exp);
}

void End(int32_t index)
{
    Orb orb = S().flying.At(index);
    S().flying.Remove(index);
    if (orb.enemy) orb.enemy->body.RemovePurificationPower(orb.object.Get());
    if (orb.object) MapRegistry::RecycleEntityMapObject(orb.object.Get());
    if (orb.source == Source::None) S().purificationCount--;
    if (S().purificationCount == 0) ReportAll();
}

void Arrive(int32_t index)
{
    S().flying.At(index).hasArrived = true;
    Orb orb = S().flying.At(index);
    orb.purifyTargetGrid ? LifePowerPurificationMapGridProcess(orb) : AttackMonsterProcess(orb);
}

void ArriveInSight(int32_t index)
{
    Orb orb = S().flying.At(index);
    if (orb.purifyTargetGrid) SoundMgr::PlayPurifyingLand();
    Arrive(index);
    AnimMgr::PlayDisappearAnimation(orb.object->node, 0.2f).OnComplete(orb.object.Get(), [index] { End(index); });
}

}  // namespace

void Purification::CreatPurificationPowerLogic(Point point, Vec3 worldPostion, int32_t id, int32_t powerValue,
                                               Source type)
{
    constexpr int atEnemies = 30;  // per cent of the orbs, as long as there is an evil monster
    MapObject* enemy = Random::Shared().Int(0, 100) > atEnemies ? nullptr : MapRegistry::GetEnemyInstance();
    MapGrid* cell = enemy ? nullptr : FindDeadLandGrid(point);
    if (!cell && !enemy) enemy = MapRegistry::GetEnemyInstance();
    const bool isOfMerge = type == Source::Merge;
    if (cell || enemy) return Launch({cell, enemy}, worldPostion, id, powerValue, isOfMerge ? Source::None : type);
    if (!InFestival()) {
        int32_t reason = isOfMerge ? GameProto::ECMT_SYNTHESIS_THINGS : GameProto::ECMT_CLICK_THE_BALL_OF_LIFE;
        PlayerModel::ChangePlayerDataSendServer(GameProto::MATERIAL_EXP, reason, powerValue);
    }
    Vec3 above = worldPostion + Vec3(0, 1.5f);
    AnimMgr::PlayExpFirstLevelTip(powerValue, above);
    VFXMgr::PlayPurificationPowerToScoreVFX(above);
}

int32_t Purification::PurificationCount() { return S().purificationCount; }

void Purification::ClearPurificationList()
{
    std::vector<int32_t> all;
    for (const auto& [index, orb] : S().flying) all.push_back(index);
    for (int32_t index : all) End(index);
}

void Purification::LetAllArrive()
{
    while (!S().flying.Empty()) {
        int32_t index = S().flying.begin()->first;
        if (!S().flying.At(index).hasArrived) Arrive(index);  // may send off new orbs
        End(index);
    }
}

MapGrid* Purification::FindDeadLandGrid(Point startPoint)
{
    std::vector<MapGrid*> near = MapSearch::GetUnLockButDeadMapGrids(startPoint);
    std::vector<float> distances, weights;
    for (const MapGrid* cell : near) {
        Vec3 way = MapCells::GetWorldPosByPoint(cell->point) - MapCells::GetWorldPosByPoint(startPoint);
        distances.push_back(way.XY().Length());
    }
    if (near.empty()) return nullptr;
    float furthest = std::nearbyint(*std::ranges::max_element(distances)), all = 0;
    for (size_t i = 0; i < near.size(); i++) {
        auto level = float(near[i]->deadLandData ? near[i]->deadLandData->id : 1);
        weights.push_back((furthest + 1 - distances[i]) / (level * level));
        all += weights.back();
    }
    float drawn = Random::Shared().Float(0, all);
    for (size_t i = 0; i < near.size(); i++) {
        if (drawn <= weights[i]) return near[i];
        drawn -= weights[i];
    }
    return near.front();
}
