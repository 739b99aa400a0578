#include "game/map/tiles/AutoTile.h"

#include "game/map/tiles/TileMap.h"

bool AutoTile::IsElementValid(int32_t index) const
{
    return bitmaskRandomTiles[size_t(index)] || !bitmaskTemplates[size_t(index)].empty();
}

bool AutoTile::IsValid() const
{
    for (int32_t index = 0; index < 256; index++) {
        if (IsElementValid(index)) return true;
    }
    return false;
}

std::string AutoTile::GetTile(const TileMap& tileMap, Point position) const
{
    int32_t index = GetTileIndex(tileMap, position);
    if (!IsElementValid(index) && neighbourMode == NeighbourMode::Eight) index = GetMapIndex(index);
    const auto& random = bitmaskRandomTiles[size_t(index)];
    return random ? random->GetTile(tileMap, position) : bitmaskTemplates[size_t(index)];
}

int32_t AutoTile::GetTileIndex(const TileMap& tileMap, Point position) const
{
    int32_t count = neighbourMode == NeighbourMode::Four ? 4 : 8;
    if (!isEdge && !tileMap.IsEdge(position)) return (1 << count) - 1;
    int32_t mask = 0;
    for (int32_t i = 0; i < count; i++) {
        if (Counts(tileMap.GetTileAt(position + Point::neighbour[size_t(i)]))) mask |= 1 << i;
    }
    return mask;
}

bool AutoTile::Counts(const ScriptableTile* neighbour) const
{
    if (!neighbour) return false;
    switch (mode) {
        case AutoTileMode::Everything:
            return true;
        case AutoTileMode::SameTile:
            return neighbour == this;
        case AutoTileMode::NotSameTile:
            return neighbour != this;
    }
    return false;
}

bool AutoTile::FollowsNeighbour(const ScriptableTile* changed) const
{
    return changed == this || mode == AutoTileMode::Everything;
}

int32_t AutoTile::GetMapIndex(int32_t from)
{
    for (int32_t corner = 0; corner < 4; corner++) {
        int32_t sides = 1 << corner | 1 << (corner + 1) % 4;
        if ((from & sides) != sides) from |= 16 << corner;
    }
    return from;
}
