#include "game/map/grid/MapItem.h"

#include <algorithm>

#include "engine/scene/SpriteView.h"
#include "game/core/Debug.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"
#include "game/tables/MapRows.h"
#include "game/tables/TableDataMgr.h"

void MapItem::OnTake()
{
    isVegetation = isEntity = isSealLock = isBridge = false;
    staticMapGridList.clear();
    staticPosRefresh.Clear();
    hue = 0;
}

void MapItem::SetStaticPos(Point point)
{
    staticPos = point;
    staticPosRefresh.Raise();
}

Point MapItem::InstantPos() const { return MapCells::GetPointByWorldPos(node->WorldPosition()); }

bool MapItem::IsPurified() const
{
    return !staticMapGridList.empty() && std::ranges::all_of(staticMapGridList, [](const MapGrid* cell) {
        return cell->Status() == MapGridState::UnlockAndCured;
    });
}

void MapItem::SetVegetationId(int32_t id)
{
    vegetationId = id;
    SetVegetationData(TableDataMgr::GetSingleVegetationData(id));
}

void MapItem::SetVegetationData(const VegetationData* data)
{
    vegetationData = data;
    if (!data) return Debug::LogErrorFormat("致命错误 === 没有这种草皮！！!{0}", vegetationId);
    for (auto* picture : node->GetAllWithin<engine::SpriteView>(engine::Node::Hidden::Skip)) {
        if (!picture->GetSprite()) continue;
        // "2_1" is the first picture of vegetation type 2. Pictures that this type lacks stay as they are.
        const std::string& now = picture->GetSprite()->name;
        size_t part = now.find('_');
        if (part == now.npos) continue;
        std::string wanted = engine::Format("{0}_{1}", data->type, now.substr(part + 1));
        if (wanted != now && engine::Sprites::Exists(wanted)) picture->SetSprite(engine::Sprites::Get(wanted));
    }
}
