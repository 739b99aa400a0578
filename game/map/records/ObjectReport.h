#pragma once
#include <memory>

#include "engine/core/Owner.h"
#include "game/map/grid/Point.h"

class MapObject;
enum class GuideLog_MapObjectType;
namespace GameProto {
class Update_monster_event;
class Update_object_event;
}  // namespace GameProto

// What one act of the player changes about the things on the island, told to the server as one message. The server
// takes away first, then puts down: every thing that moves stands in both lists.
class ObjectReport {
public:
    ObjectReport();
    ~ObjectReport();
    ObjectReport(ObjectReport&&) noexcept;

    void Remove(Point anchor, int32_t id);
    void Remove(const MapObject& object);     // from where it stands now, or a free monster that merges
    void Add(const MapObject& object);        // on cells, or as a free monster
    void AddFloating(const MapObject* ball);  // with what it holds; none is no news

    void Log(GuideLog_MapObjectType what) const;  // for the newcomers' log; sending does so by itself

    // Only on the island, and only when there is something to tell.
    void Send(int32_t action);  // an Object_act_type

private:
    std::unique_ptr<GameProto::Update_object_event> event;
    std::unique_ptr<GameProto::Update_monster_event> merged;  // takes the place of the other once it holds anyone
};
