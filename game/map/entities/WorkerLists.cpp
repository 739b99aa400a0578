#include "game/map/entities/WorkerLists.h"

#include <algorithm>

#include "game/map/entities/MapObject.h"

static void AddIfMissing(std::vector<MapObject*>& list, MapObject& worker)
{
    if (std::ranges::find(list, &worker) == list.end()) list.push_back(&worker);
}

void WorkerLists::AddApproaching(MapObject& worker) { AddIfMissing(approaching, worker); }
void WorkerLists::AddWorking(MapObject& worker) { AddIfMissing(working, worker); }

bool WorkerLists::Remove(const MapObject& worker)
{
    return std::erase(approaching, &worker) > 0 || std::erase(working, &worker) > 0;
}

void WorkerLists::SendAway()
{
    for (MapObject* worker : All()) worker->SwitchStatus(StatusName::Idle);
    approaching.clear();
    working.clear();
}

std::vector<MapObject*> WorkerLists::All() const
{
    std::vector<MapObject*> all = approaching;
    all.insert(all.end(), working.begin(), working.end());
    return all;
}

ItemStatus WorkerLists::Role(ItemStatus whileTheyCome, ItemStatus whileTheyWork) const
{
    return !working.empty() ? whileTheyWork : !approaching.empty() ? whileTheyCome : ItemStatus::None;
}
