#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "engine/core/Event.h"
#include "game/presentation/ShowObjectData.h"

namespace GameProto {
class Festival_Data;
}

// The large festival, the Market of Wishes and the dragon nursery, by the server's numbers.
enum class MonthlyActivityType { MaojorFestival = 1, Exchange, Task };

// How far the latest requests about festivals have come. The open data says which festival is on; then the base data
// says how far the player has come in it.
enum class InteractingStatus {
    RequestingOpenData,
    RequestOpenDataSuccess,
    RequestOpenDataFailed,
    RequestingBaseData,
    RequestBaseDataSuccess,
    RequestBaseDataFailed,
};

// A festival that is on, that will begin soon, or that waits until the player reaches its level.
struct MonthlyActivityBaseData {
    int32_t openLevel = 0;
    bool isHaveFestivals = false;          // the festival is on
    bool requesting = false;               // the festival should have begun; the server is being asked about it
    int32_t redMount = 0;                  // how many rewards can be claimed, for the badge on its button
    int32_t waitTimer = 0, lifeTimer = 0;  // ids of the timers until it begins and until it ends
    std::shared_ptr<const GameProto::Festival_Data> config;

    int32_t GetRemainTime() const;      // seconds until it ends
    int32_t GetWaitRemainTime() const;  // until it begins
};

// Knows which festival of the server is on, from which player level, and until when. Call GetState each time before you
// do anything for a festival, and do not store its result. While a request about festivals is under way, GetState
// returns false, because the reply would not include what the player does meanwhile. After a request that failed it
// returns false until the next one.
class MonthlyActivityModel {
public:
    using Type = MonthlyActivityType;

    static void LoadGameDataFromServer();      // at a login, and after a break of the connection
    static void AgainRequestServerGameData();  // asks the server which festival is on

    static bool GetState(Type type);
    static bool HaveActivityIsOpen();
    static bool IsLoading();                                // the server is being asked about festivals
    static bool IsKnown();                                  // the latest requests about festivals have succeeded
    static const MonthlyActivityBaseData* Find(Type type);  // null when the server has not named this one
    static int32_t GetAcitivtyOverSec();                    // seconds until the present festival ends; 0 without one
    static InteractingStatus CurrentStatus();
    static void SetRedMount(Type type, int32_t count);

    // Announces the festival that is on, unless the player has been told of it. Does nothing while he is away from the
    // island, and has to be called again when he is back.
    static void AnnounceWhatBegan();

    // Opens a festival whose data has arrived. end: when it will be over, in seconds of the server's clock.
    static void OpenTime(Type type, uint64_t end);
    static void CloseAllActivityAction(Type type);  // closes all festivals, and tells the player that this one is over

    // The reward of the lottery stage that the player has just reached, for the panel that shows it. The player has
    // already got it. Empty when there is none, or when an earlier call has returned it.
    static std::optional<std::vector<ShowObjectData>> TakeStageReward();

    static inline engine::GameEvent<Type, bool> Event_MonthlyActivityStatueChange;
    static inline engine::GameEvent<Type> Event_MonthlyActivityOver;
    static inline engine::GameEvent<Type> Event_ClickActivityOverButton;  // the player has closed the notice of the end
};
