#pragma once
#include <cstdint>

#include "engine/core/Event.h"
#include "engine/core/Math.h"

namespace GameProto {
class Extend_data;
}

// The player's bag: what players collect besides the objects on the map, such as evolution crystals, lottery chips and
// the alliance's currency. The map drops some of these items for free, each kind only up to a daily limit.
class BackpackModel {
public:
    static void LoadGameDataFromServer();
    // After a reconnection: asks for the bag again if the answer was lost.
    static void LoadIfMissing();
    // Call this after a change of the bag that the server may not know yet. If a reply with the bag is still under way,
    // it is ignored and the bag requested again.
    static void OutdateAnswer();
    // The server's answer with the bag, which also brings what some features have stored.
    static inline engine::GameEvent<const GameProto::Extend_data&> Event_ExtendDataArrived;
    static inline engine::GameEvent<> Event_LoadGameDataOver;  // raised right after it

    static int32_t GetCount(int32_t id);
    static void ChangeCount(int32_t id, int32_t changeCount);  // does not tell the server

    static inline engine::GameEvent<int32_t, int32_t> Event_OneBackpackItemChanged;  // item, change of its count
    // An item was found on the map: its place there, and the item.
    static inline engine::GameEvent<engine::Vec3, int32_t> Event_BuyBackPackArticle;

    // Add what the player found on the map, in the object with the id `origin`, and report it. BackPackArticleAdd adds
    // no more than today's limit allows; BackPackAddNoCheck ignores the limit.
    static void BackPackArticleAdd(int32_t id, int32_t changeCount, engine::Vec3 position, int32_t origin);
    static void BackPackAddNoCheck(int32_t id, int32_t changeCount, engine::Vec3 position, int32_t origin);
    static void RequestServerUpdate(int32_t id, int32_t count);  // reports a gain that ChangeCount has added already
};
