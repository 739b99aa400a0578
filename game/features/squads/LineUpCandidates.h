#pragma once
#include <vector>

#include "game/features/squads/PlunderLineUpData.h"

// All dragons of the player that can fight, and the part of them that a line-up page lists at the moment.
class LineUpCandidates {
public:
    void Rebuild();  // creates new records of all dragons on the island; old ones stay valid for their holders
    // Finds the dragons of a saved line-up by their ids (monsterOnlyId), which are 0 for empty places. The ids of
    // dragons that have left the island are erased from `saved`, and the others move up.
    LineUp Restore(std::vector<int32_t>& saved) const;
    static std::vector<int32_t> Save(const LineUp& lineUp);
    static bool HasRoom(const LineUp& lineUp);  // it has a free place, and the island a dragon for it

    // Lists the line-up's members and after them the other dragons of this type, each part with the strongest first.
    void Show(MonsterType type, const LineUp& members);
    const std::vector<LineUpDragon>& Shown() const { return shown; }  // at least seven; null for empty cells
    MonsterType ShownType() const { return shownType; }

private:
    std::vector<LineUpDragon> all, shown;
    MonsterType shownType{};
};
