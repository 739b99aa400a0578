#pragma once
#include <cstdint>

#include "engine/core/Event.h"
#include "engine/core/Math.h"

// What tasks, activities and festivals count: actions of the player, and events on the map. The objects of a map that
// is built or cleared cause none. Land that raiders darkened does, for it dies while the island is built.
struct Deed {
    enum What {
        Created,           // a new object appeared, whatever made it
        Gained,            // the player got an object: one without cells, or one whose cells are all cured
        Lost,              // the player lost an object: it left the map, or a cell under it died
        Tapped,            // the player tapped an object, whether or not the tap gave anything
        TapGave,           // a tap on an object had an effect, such as giving something or opening a ball
        Harvested,         // a dragon finished a harvest; `id` is the harvested object
        OrderCarriedOut,   // a dragon that the player had sent finished a harvest, and the harvested object stays
        Merged,            // `count` objects were merged at `place`; `id` is what they were
        MadeByMerge,       // a merge made `count` objects of the next level; `id` is what they are
        MergedOnDeadLand,  // a merge cured `count` dead cells under the merged objects
        CellCured,         // a dead cell was cured, in whatever way
        CellDarkened,      // a cured cell died
        AllDarkened,       // the last cured cell of the map died
        AreaOpened,        // an area of the island opened because its dragons were strong enough
        Faded,             // an object's lifetime ended
        Destroyed,         // an object other than an evil monster lost its last hit point
        Killed,            // an evil monster lost its last hit point
        Scored,            // the player got `count` points, which take the place of experience in a chapter
        ChapterWon,        // the player won a chapter
        EggBought,         // the player bought an egg in the shop
        VipShopRefreshed,  // the player had new goods laid out in the VIP shop
        Donated,           // the player gave something for the technology of the alliance
        BossAttacked,      // the server counted the player's attack on a boss of the alliance
    };
    What what;
    int32_t id = 0;  // table id of the object; 0 for deeds without an object
    int32_t count = 1;
    engine::Vec3 place = {};
};

// The map and the features announce each deed here once, without knowing which features count it.
class Deeds {
public:
    static void Tell(const Deed& deed) { Event_Told().RaiseToAll(deed); }
    static inline engine::GameEvent<const Deed&> Event_Told;  // add handlers in Listeners alone: their order matters
};
