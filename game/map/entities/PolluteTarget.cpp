#include "game/map/entities/PolluteTarget.h"

#include <algorithm>

#include "game/map/entities/MapObject.h"
#include "game/map/grid/LandChanges.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/widgets/PolluteSlider.h"

void PolluteTarget::IncreasePolluter(MapObject& polluter)
{
    polluters.AddApproaching(polluter);
    CalculateBePolluteStatus();
}

void PolluteTarget::BePollute(MapObject& polluter)
{
    polluters.AddWorking(polluter);
    CalculateBePolluteStatus();
    if (!slider) slider = PolluteSlider::Show(object);
}

void PolluteTarget::RemovePolluter(MapObject& polluter)
{
    if (polluters.Remove(polluter)) CalculateBePolluteStatus();
}

void PolluteTarget::ClearAllPolluter()
{
    if (polluters.Empty()) return;
    polluters.SendAway();
    CalculateBePolluteStatus();
}

void PolluteTarget::CalculateBePolluteStatus()
{
    object.SetCurrentItemStatus(polluters.Role(ItemStatus::PolluteTarget, ItemStatus::BePollute));
}

void PolluteTarget::BecomesDeathTrap(int32_t deadLevel)
{
    ClearAllPolluter();
    if (object.staticMapGridList.empty()) return;
    MapGrid& cell = *object.staticMapGridList.front();
    Event_CellDies().RaiseToAll(cell);
    LandChanges::ChangeMapGridStatusToDead(cell.point, deadLevel);
}

float PolluteTarget::Progress() const
{
    float progress = 0;
    for (const MapObject* polluter : polluters.Working()) progress = std::max(progress, polluter->polluter.Progress());
    return progress;
}
