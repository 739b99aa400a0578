#pragma once
#include <cstdint>

#include "engine/core/Event.h"
#include "engine/core/Math.h"

// Something that happened on a map by playing: not because a map was built or cleared.
struct Deed {
    enum What {
        Created,           // there is a new object, whatever made it
        Gained,            // one is the player's now: it flies, or stands on cured land
        Lost,              // and now it isn't, or is gone
        Tapped,            // by the player, who may get nothing for it
        TapGave,           // something, or set off what it was tapped for
        HarvestBegun,      // `byHand` when the player has sent the dragon
        Harvested,         //
        BuildBegun,        // or joined
        Merged,            // `count` of them, at `place`
        MadeByMerge,       // `count` of the next level
        MergedOnDeadLand,  // and `count` cells of it are cured by that
        CellCured,         // in whatever way
        CellDarkened,      // again
        Faded,             // because its time was up
        Destroyed,         // a thing
        Killed,            // an enemy
    };
    What what;
    int32_t id = 0;  // of the object that it is about
    int32_t count = 1;
    bool byHand = false;
    engine::Vec3 place = {};
};

// Whoever makes something happen on a map tells it here, once, and need not know who counts it.
class Deeds {
public:
    static void Tell(const Deed& deed);
    static engine::Event<const Deed&>& Event_Told();  // ScreenMaps lists all who hear it, for their order counts
};
