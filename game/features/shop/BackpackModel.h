#pragma once
#include <cstdint>

#include "engine/core/Event.h"
#include "engine/core/Math.h"

// What players collect beside the map: material for evolutions, chips, the alliance's currency. Some of it drops for
// free, each kind only so often a day.
class BackpackModel {
public:
    static void LoadGameDataFromServer();
    static void TakeUpAfterBreak();  // the answer may have been on its way
    static void OutdateAnswer();     // it does not know of what has just been done, and is asked for again
    static engine::Event<>& Event_LoadGameDataOver();
    static void BeginDay();  // all that drops for free may do so again

    static int32_t GetCount(int32_t id);
    static void ChangeCount(int32_t id, int32_t changeCount);                 // here alone
    static engine::Event<int32_t, int32_t>& Event_OneBackpackItemChanged();   // which, and by how much
    static engine::Event<engine::Vec3, int32_t>& Event_BuyBackPackArticle();  // where on the map one was found

    // Found on the map, in the object with the id `origin`: the first within what is left for today.
    static void BackPackArticleAdd(int32_t id, int32_t changeCount, engine::Vec3 position, int32_t origin);
    static void BackPackAddNoCheck(int32_t id, int32_t changeCount, engine::Vec3 position, int32_t origin);
    static void RequestServerUpdate(int32_t id, int32_t count);  // tells the server alone
};
