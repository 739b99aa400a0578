#pragma once

// What a full save writes. Each feature has its own steps; their order is here.
class FullSave {
public:
    static void Write();
};
