#pragma once
#include "engine/Names.h"

struct TimedChestData;
namespace GameProto {
class Level_treasure_box_info;
}

// Lock: the chest is locked. Unlocking: it will be ready after some time. Unlock: it can be opened.
enum class ChapterChestState { Empty, Lock, Unlocking, Unlock };
enum class ChapterChestSlotState { Lock = 1, Unlock };

// A slot and the chest in it.
struct ChapterChestData {
    int32_t pos = 0;
    int32_t id = 0;         // of its TimedChestData
    int64_t timeStamp = 0;  // server time in seconds at which the chest is ready
    ChapterChestState state = ChapterChestState::Empty;
    int32_t delayTimer = -1;

    const TimedChestData* Data() const;  // null for an empty slot
    ChapterChestSlotState SlotState() const;
    int32_t VipLevel() const;  // the level that unlocks the slot
    int32_t TimeLeft() const;
};

// The chests that the player wins in chapters. They wait in slots; VIPs have more of these. Unlocking a chest takes
// time, and only one can be unlocked at a time. For gems, any chest opens at once.
class ChapterChestModel {
public:
    static const Dict<int32_t, ChapterChestData>& ChapterChestDic();
    static inline GameEvent<> Event_StateChange;
    static inline GameEvent<> Event_ShowChests;  // the player wants to see the chests while he chooses a chapter
    // Raised when a chest is opened away from the island, with the id of the object in it and the slot.
    static inline GameEvent<int32_t, int32_t> Event_ShowUnlockAnim;

    static bool ChestSlotIsEmpty();               // there is a free slot
    static bool CreateNewChest(int32_t chestId);  // false when there is no free slot
    static bool CanUnlocking();                   // no chest is being unlocked
    static bool HasUnlockableChest();             // a chest can be opened
    static int32_t SecondsLeft();                 // until the chest that is being unlocked is ready; 0 without one

    // Unlocking starts to unlock a chest, Unlock makes it ready, and Empty opens it, at once if the player pays
    // `diamonds` for it. Nothing happens when the slot is in that state already, or when the player has too few gems.
    static void ChangeState(ChapterChestState state, int32_t pos, int32_t diamonds);
    // Opens a chest. This costs gems unless the chest is ready. False when the player has too few.
    static bool OpenChest(int32_t pos);

    // ---- loading and saving
    static void InitDataFromServer(const GameProto::Level_treasure_box_info& info);
    static void InitDataFromCache();  // when there is no server to ask
    // After a reconnection: restarts the timer of the chest that is being unlocked, because timers stand still without
    // a connection.
    static void RestartUnlockTimer();
    static void SaveChestData();
};
