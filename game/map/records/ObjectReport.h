#pragma once
#include <memory>
#include <string>

#include "engine/core/Owner.h"
#include "game/map/grid/Point.h"

class MapObject;
enum class GuideLog_MapObjectType;
namespace GameProto {
class Update_monster_event;
class Update_object_event;
}  // namespace GameProto

// Collects the changes of objects that follow from one act of the player, and reports them to the server as one
// message. The server removes first and adds afterwards: call both Remove and Add for an object that moves to other
// cells.
class ObjectReport {
public:
    ObjectReport();
    ~ObjectReport();
    ObjectReport(ObjectReport&&) noexcept;

    // Begins a report about an object that changes in its cell, or disappears if `addSelf` is false. Adds nothing off
    // the island, nor for an object that stands on no cell.
    void StartAddObjectUpdate(const MapObject& data, bool addSelf);

    void Remove(Point anchor, int32_t id);
    void Remove(const MapObject& object);     // an object by its present cell, or a dragon that a merge uses up
    void Add(const MapObject& object);        // an object on its cells, or a dragon
    void AddFloating(const MapObject* ball);  // a loot ball with its contents; null adds nothing

    std::string Summary() const;                  // a line for each change but merged dragons, for the developers' log
    void Log(GuideLog_MapObjectType what) const;  // writes the changes to the log of new players; Send does so too

    // Sends nothing off the island, or if nothing was added or removed. `action` is an Object_act_type.
    void Send(int32_t action);

private:
    std::unique_ptr<GameProto::Update_object_event> event;
    std::unique_ptr<GameProto::Update_monster_event> monsterMerge;  // instead of `event`, if a merge uses up dragons
    std::string first;  // the first changed object and what it still has to give, for the developers' log
};
