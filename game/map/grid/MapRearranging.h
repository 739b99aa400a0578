#pragma once
#include <string>

// Rearranges all draggable objects on the cured land. Objects that find no room there go into loot balls.
class MapRearranging {
public:
    // Puts objects of a kind together, in the order of their ids. Houses where dragons sleep stay where they are.
    static void SortOutAllGrid();

    // Replaces the objects at the server by those in a log of reports to it: Update_object_event messages in protobuf's
    // text format. The island has to be loaded again afterwards. Returns false, and changes nothing, if the log cannot
    // be read or contains no objects.
    static bool RestorePlayerDataByServerUpdataMapobjectLog(const std::string& log);
};
