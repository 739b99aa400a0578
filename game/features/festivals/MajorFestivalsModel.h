#pragma once
#include <cstdint>
#include <functional>

#include "engine/core/Event.h"

enum class Outcome;
struct NonObjectData;
struct PassportData;
struct PassportLevelData;
struct TapEventData;
namespace GameProto {
class Response_large_festival_event_data;
}

// The large festival. Each month has islands of its own, where players collect points. Points bring levels, and levels
// open the next island and the rewards of the glory pass. The server keeps the points and levels.
class MajorFestivalsModel {
public:
    static bool IsActivityOpen();
    // Like IsActivityOpen, but also true while a request about festivals is under way and after one that failed, so
    // that the festival's map can still be opened and saved.
    static bool MayBeOn();

    static int32_t Integral();  // points towards the next level
    static void SetIntegral(int32_t value);
    static void AddEventScore(int32_t value) { SetIntegral(Integral() + value); }
    static int32_t FestivalsLevel();
    static void SetFestivalsLevel(int32_t level);  // at most MaxLevel; each call shows the celebration
    static int32_t MaxLevel();
    // Takes the offer's gems at once and asks the server for its levels. With the reply the player gets the levels,
    // even if the caller no longer exists, and `bought` runs. Does nothing while an earlier purchase waits for its
    // reply.
    static void BuyLevels(const PassportLevelData& offer, std::function<void()> bought);
    static bool IsBuyingLevels();  // the answer to BuyLevels is still due
    static int32_t GloryMonth();   // month of the present festival, from 1

    static const PassportData* CurrentPassportData();  // the row of the present level
    static int32_t CurrentIntegralLimit();      // points needed to complete the current level; 0 without a table row
    static const NonObjectData* FreeTickets();  // table row with the daily limit of free lottery tickets

    // Many texts and table rows exist once for each month. These return the id for the present month.
    static int32_t GetTextID(int32_t textID) { return textID + GloryMonth() * 100; }
    static int32_t GetPassportDataID(int32_t festivalLevel) { return festivalLevel + GloryMonth() * 100; }

    static int32_t AllPoints();  // since the festival began

    // The time that the player spends on the festival's islands: counted in each frame, and stored when the player
    // leaves the island or the game.
    static void CountRunTime();
    static void SaveRunTime();

    // Asks the server to count the points of a thing on the festival's land. At the highest level, no request is sent,
    // and answered runs at once with Outcome::Yes.
    static void RequestAddMajorIntegral(const TapEventData& data, std::function<void(Outcome)> answered);

    static void RequestCallBack(const GameProto::Response_large_festival_event_data& response);

    static inline engine::GameEvent<int32_t> Event_MajorFestivalsLevel;
    // Passes the points before those of new levels are deducted.
    static inline engine::GameEvent<int32_t> Event_MajorFestivalsIntegralChange;
};
