#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <vector>

class MapObject;
struct MergeEventData;
struct MsgData;
struct OutputData;

// How far a simulated player has come by each evening, and what his experience and the light on his land came from.
struct PaceCurve {
    static int32_t LightOf(const OutputData& made, const std::vector<int32_t>& count = {});
    static int32_t LightOf(const MergeEventData& row);

    void Hear(const MsgData& request);  // experience as the server is told of it
    void NoteHarvest();                 // at least once a second
    void Print(int day) const;

    std::map<std::string, int32_t> light;  // of moons, trees, merges and harvests

private:
    std::map<int32_t, int32_t> experience;     // by what it was for; light of merges that finds nothing is theirs
    std::map<const MapObject*, int32_t> ripe;  // what dragons could still harvest a moment ago
};
