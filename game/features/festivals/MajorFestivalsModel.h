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

// The large festival: a month's own islands, with points to be collected there. So many of them make a level, and
// levels open the next island and the rewards of the glory pass. The server keeps all of it.
class MajorFestivalsModel {
public:
    static bool IsActivityOpen();
    // Its land stays there also while the server is asked.
    static bool MayBeOn();

    static int32_t Integral();  // points towards the next level
    static void SetIntegral(int32_t value);
    static void AddEventScore(int32_t value) { SetIntegral(Integral() + value); }
    static int32_t FestivalsLevel();
    static void SetFestivalsLevel(int32_t level);  // at most the highest one; it is celebrated each time
    static int32_t MaxLevel();
    // Takes the offer's gems at once and asks the server for its levels. The player gets them with the answer, also
    // when the caller is gone by then; bought runs next. Nothing happens while the answer to an earlier purchase is
    // due.
    static void BuyLevels(const PassportLevelData& offer, std::function<void()> bought);
    static bool IsBuyingLevels();  // the answer is still due
    static int32_t GloryMonth();   // of the festival that is on, from 1

    static const PassportData* CurrentPassportData();  // of this level
    static int32_t CurrentIntegralLimit();             // the points that it takes; 0 when nothing is known of it
    static const NonObjectData* FreeTickets();         // what tickets there are for nothing

    // Many texts and tables are the month's own.
    static int32_t GetTextID(int32_t text) { return text + GloryMonth() * 100; }
    static int32_t GetPassportDataID(int32_t level) { return level + GloryMonth() * 100; }

    static int32_t AllPoints();  // since the festival began

    // A thing on the festival's map gives points once the server has counted them.
    static void RequestAddMajorIntegral(const TapEventData& data, std::function<void(Outcome)> answered);

    static void RequestCallBack(const GameProto::Response_large_festival_event_data& response);

    static engine::Event<int32_t>& Event_MajorFestivalsLevel();
    static engine::Event<int32_t>& Event_MajorFestivalsIntegralChange();  // what was written, whatever became of it
};
