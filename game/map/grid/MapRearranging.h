#pragma once
#include <string>

// Lays all that can be dragged out anew. What finds no room on the cured land floats in loot balls.
class MapRearranging {
public:
    // Things of a kind come to lie together, in the order of their ids. Houses where monsters sleep stay.
    static void SortOutAllGrid();

    // As a log of what the server was told has them: Update_object_event in the text form of messages. False, and
    // nothing changes, when the log cannot be read or has no things.
    static bool RestorePlayerDataByServerUpdataMapobjectLog(const std::string& log);
};
