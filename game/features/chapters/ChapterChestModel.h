#pragma once
#include "engine/Names.h"

struct TimedChestData;
namespace GameProto {
class Level_treasure_box_info;
}

enum class ChapterChestState { Empty, Lock, Unlocking, Unlock };  // Lock waits, Unlock is ready
enum class ChapterChestSlotState { Lock = 1, Unlock };

// What lies in a slot.
struct ChapterChestData {
    int32_t pos = 0;
    int32_t id = 0;         // of its TimedChestData
    int32_t timeStamp = 0;  // when it will be ready, by the server's clock
    ChapterChestState state = ChapterChestState::Empty;
    int32_t delayTimer = -1;

    const TimedChestData* Data() const;  // null for an empty slot
    ChapterChestSlotState SlotState() const;
    int32_t VipLevel() const;  // that opens the slot
    int32_t TimeLeft() const;
};

// The chests that chapters bring. They wait in slots, of which VIPs have more, and ripen one at a time; gems open any
// of them at once.
class ChapterChestModel {
public:
    static const Dict<int32_t, ChapterChestData>& ChapterChestDic();
    static Event<>& Event_StateChange();
    static Event<int32_t, int32_t>& Event_ShowUnlockAnim();  // object and slot, opened away from the island

    static bool ChestSlotIsEmpty();               // there is room for one more
    static bool CreateNewChest(int32_t chestId);  // false when there is none
    static bool CanUnlocking();
    static bool HasUnlockableChest();  // one is ready
    static int32_t SecondsLeft();      // until the next one is; 0 when none ripens

    // Nothing happens where the slot is in that state already, or for gems that the player lacks.
    static void ChangeState(ChapterChestState state, int32_t pos, int32_t diamonds);

    // ---- from one start to the next
    static void InitDataFromServer(const GameProto::Level_treasure_box_info& info);
    static void InitDataFromCache();  // when there is no server to ask
    static void TakeUpAfterBreak();   // the chest on its way is ready when the server's clock says so
    static void SaveChestData();
};
