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
enum class Outcome;

// By the server's numbers.
enum class MonthlyActivityType { MaojorFestival = 1, Exchange, Task };

// How far the last question about festivals has come.
enum class InteractingStatus {
    RequestingOpenData,
    RequestOpenDataSuccess,
    RequestOpenDataFailed,
    RequestingBaseData,
    RequestBaseDataSuccess,
    RequestBaseDataFailed,
};

// A festival as it stands in the calendar: on, soon to come, or kept for players of a higher level.
struct MonthlyActivityBaseData {
    int32_t openLevel = 0;
    bool isHaveFestivals = false;  // it is on
    bool requesting = false;       // its time has come, and the server is being asked
    int32_t redMount = 0;          // rewards that wait, for the badge on its button
    int32_t waitTimer = 0, lifeTimer = 0;
    std::shared_ptr<const GameProto::Festival_Data> config;

    int32_t GetRemainTime() const;      // seconds until it ends
    int32_t GetWaitRemainTime() const;  // until it begins
};

// The server's festivals: which one is on, from what level, and until when. Everybody asks GetState before doing
// anything for a festival, and remembers nothing of it. All are closed while the server is asked, for its answer would
// not know what is done meanwhile.
class MonthlyActivityModel {
public:
    using Type = MonthlyActivityType;

    static void LoadGameDataFromServer();  // at a login
    static void AgainRequestServerGameData();

    static bool GetState(Type type);
    static bool HaveActivityIsOpen();
    static bool IsAsked();  // the server is being asked what is on, and until it answers nothing is
    static bool IsKnown();  // it has said what is on, or that nothing is
    static const MonthlyActivityBaseData* Find(Type type);  // null when nothing is known of it
    static int32_t GetAcitivtyOverSec();
    static InteractingStatus CurrentStatus();
    static void SetRedMount(Type type, int32_t count);

    static void AnnounceAtLogin();  // the one that is on
    // One that has just begun, once the player is on the island: nobody is interrupted elsewhere.
    static void AnnounceWhatBegan();

    // Its data has arrived, and it lasts until then, in seconds of the server's clock.
    static void OpenTime(Type type, uint64_t end);
    static void CloseAllActivityAction(Type type);  // and says that this one is over
    // Whether the player may have what was asked for. A server that refuses may know that the festival is over.
    static bool IsGranted(Outcome outcome);

    // What a stage of the lottery brought, once.
    static std::optional<std::vector<ShowObjectData>> TakeStageReward();

    static engine::Event<Type, bool>& Event_MonthlyActivityStatueChange();
    static engine::Event<Type>& Event_MonthlyActivityOver();
    static engine::Event<Type>& Event_ClickActivityOverButton();  // the player has read that it is over
};
