#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <vector>

class MapObject;
struct MergeEventData;
struct MsgData;
struct OutputData;

// Statistics of a simulated player: how far they have come by each evening, and where their experience and life power
// came from. Life power is called light here.
struct PaceCurve {
    static int32_t LightOf(const OutputData& made, const std::vector<int32_t>& count = {});
    static int32_t LightOf(const MergeEventData& row);

    void Hear(const MsgData& request);  // counts the experience that is reported to the server
    void NoteHarvest();                 // counts harvested light; call it at least once a second
    void NotePurse();                   // counts what gold, stone and gems rise by; call it as often
    void Print(int day) const;

    std::map<std::string, int32_t> light;  // by its source: moons, trees, merges, harvests

private:
    struct Earned {
        int32_t total = 0, last = 0;
        void Note(int32_t now);
    };
    Earned gold, stone, gems;

    // Experience by the reason in the report. Light from a merge that finds no dead land gives experience instead,
    // reported with the merge's reason.
    std::map<int32_t, int32_t> experience;
    std::map<const MapObject*, int32_t> ripe;  // how often each object could still be harvested at the last call
};
