#include "game/map/loot/BatterballMgr.h"

#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MapRegistry.h"
#include "game/map/grid/MapCells.h"
#include "game/map/MapBuild.h"
#include "game/map/records/DataConvert.h"
#include "game/map/saves/TrophyBallRows.h"
#include "game/presentation/AnimMgr.h"
#include "game/storage/LocalCache.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

using engine::Guard;

COMPONENT(Batterball)

namespace {

constexpr int32_t baseCamp = 0;    // value of MapBuild::CurrentChapterIndex on the island
const Vec3 withoutCell{0, 12, 0};  // the place of balls whose record has no cell

struct State {
    int32_t maxOnlyID = 1;
    Dict<int32_t, BatterballMgr::Records> batterballDic;
    std::vector<int32_t> ballIDList;  // ids of the balls for chains of two merges, of three, and so on
};
PerGame<State> S;

MapObject* PutOnMap(int32_t id, Point cell)
{
    MapObject* ball = MapRegistry::CreateMapObject(id);
    if (ball) ball->node->SetPosition(MapCells::GetWorldPosByPoint(cell));
    return ball;
}

// Saves the balls at once. Otherwise a player could end the game and collect the same things from a ball again.
void Save()
{
    if (LocalCache::HasStore()) Guard("the combo balls", TrophyBallRows::SaveBatterballData);
}

}  // namespace

void Batterball::Init(int32_t onlyId)
{
    batterBallOnlyID = onlyId;
    Node* body = node->Get<MapObject>()->EntityNode();
    AnimMgr::PlayFloatingAnimation(body, body->Position().y);
    OnBatterballClick();
}

void Batterball::OnBatterballClick()
{
    AnimMgr::ClickBatterBall(node, Alive(this, [this] { node->Get<MapObject>()->tap.ClickOutPut(); }));
}

void BatterballMgr::InitFromCache()
{
    Debug::Log("Batterball -> 加载连击球数据");
    State& s = S();
    s.ballIDList.clear();
    for (const MapObjectData* row : TableDataMgr::Get<MapObjectData>().All()) {
        if (row->objectType == MapObject::OBJECT_TYPE_BATTER_BALL) s.ballIDList.push_back(row->id);
    }
    s.batterballDic = TrophyBallRows::LoadBatterballs();
    for (const auto& [chapter, balls] : s.batterballDic) {
        for (const MapObjectGameData& ball : balls) s.maxOnlyID = std::max(s.maxOnlyID, ball.only_id + 1);
    }
}

const Dict<int32_t, BatterballMgr::Records>& BatterballMgr::BatterballDic() { return S().batterballDic; }

void BatterballMgr::AddBatterBall(int32_t continuousMergeCount, Point point)
{
    State& s = S();
    if (s.ballIDList.empty()) return;
    int32_t kind = std::clamp(continuousMergeCount - 2, 0, int32_t(s.ballIDList.size()) - 1);
    MapObject* ball = PutOnMap(s.ballIDList[size_t(kind)], point);
    if (!ball) return;
    // The record of the new ball, with all its taps.
    MapObjectGameData record = DataConvert::GetMapObjectGameData(*ball);
    record.x = point.x;
    record.y = point.y;
    record.only_id = s.maxOnlyID++;
    ball->node->Get<Batterball>()->Init(record.only_id);
    s.batterballDic[MapBuild::CurrentChapterIndex()].push_back(std::move(record));
    Save();
}

void BatterballMgr::NoteTaps(int32_t id, int32_t onlyID, int32_t left)
{
    for (MapObjectGameData& ball : S().batterballDic[MapBuild::CurrentChapterIndex()]) {
        if (ball.id == id && ball.only_id == onlyID) ball.left_tap_count = left;
    }
    Save();
}

void BatterballMgr::DeleteBatterBall(int32_t id, int32_t onlyID)
{
    std::erase_if(S().batterballDic[MapBuild::CurrentChapterIndex()],
                  [&](const MapObjectGameData& one) { return one.id == id && one.only_id == onlyID; });
    Save();
}

void BatterballMgr::GenerateBatterBalls()
{
    if (InRaid()) return;
    if (MapBuild::IsMapUnplayed()) ClearLevelData(MapBuild::CurrentChapterIndex());
    const Records* balls = S().batterballDic.Find(MapBuild::CurrentChapterIndex());
    if (!balls) return;
    for (const MapObjectGameData& record : *balls) {
        bool hasCell = record.x != 0 || record.y != 0;
        MapObject* ball =
            PutOnMap(record.id, hasCell ? Point(record.x, record.y) : MapCells::GetPointByWorldPos(withoutCell));
        if (!ball) continue;
        ball->InitializeGameData(record, true);
        ball->node->Get<Batterball>()->Init(record.only_id);
    }
}

void BatterballMgr::ClearLevelData(int32_t chapterIndex)
{
    if (chapterIndex > baseCamp) S().batterballDic.Remove(chapterIndex);
}
