#pragma once
#include <vector>

#include "game/features/squads/PlunderLineUpData.h"

// The player's dragons as those who may be lined up, and the list of them that an editor shows.
class LineUpCandidates {
public:
    void Rebuild();  // from those who live on the island; whoever holds an old one keeps it
    // From the numbers that were saved, 0 for an empty place. Whoever has left the island is forgotten, and the others
    // move up.
    LineUp Restore(std::vector<int32_t>& saved) const;
    static std::vector<int32_t> Save(const LineUp& lineUp);

    // The strongest first, and before them all the members of a line-up, whatever their type.
    void Show(MonsterType type, const LineUp& members);
    const std::vector<LineUpDragon>& Shown() const { return shown; }  // never fewer than seven places
    MonsterType ShownType() const { return shownType; }

private:
    std::vector<LineUpDragon> all, shown;
    MonsterType shownType{};
};
