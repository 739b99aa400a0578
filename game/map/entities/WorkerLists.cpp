#include "game/map/entities/WorkerLists.h"

#include <algorithm>

#include "game/map/entities/MapObject.h"

static void Join(std::vector<MapObject*>& list, MapObject& worker)
{
    if (std::ranges::find(list, &worker) == list.end()) list.push_back(&worker);
}

void WorkerLists::Come(MapObject& worker) { Join(approaching, worker); }
void WorkerLists::Begin(MapObject& worker) { Join(working, worker); }

bool WorkerLists::Leave(const MapObject& worker)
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
