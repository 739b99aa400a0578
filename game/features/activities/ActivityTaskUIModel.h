#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "game/proto/Codec.h"

struct Deed;
namespace GameProto {
class Activity_base_data;
}

// The two pages of activities in the activity window: RESIDENT shows market and wheel, UNTIMED all other activities.
enum class ActivityUIType { RESIDENT, UNTIMED };

// An activity that is on. A panel may keep the pointer, and has to read the record anew whenever
// Event_OneActivityDataChange names the activity.
struct ActivityTaskData {
    std::shared_ptr<GameProto::Activity_base_data> data;
    int32_t activtyLifeTimer = 0;        // id of the timer until the activity ends, or the server restocks it
    int32_t activtyMarketLifeTimer = 0;  // id of the timer until everything in a market can be bought again
    bool isPersonalityActivity = false;  // an offer for reaching a new player level; the server does not know it
    bool showReDot = false;              // the player has not looked at the activity yet

    int32_t Id() const;
    int32_t SecondsLeft() const;  // 0 for an activity without an end
    ActivityUIType GetActivityUIType() const;
    std::string GetPrice() const;  // in yuan or dollars; empty in languages other than Chinese and English

    // Decodes any_data, whose type depends on the kind of activity: Payload<GameProto::Activity_market_data>(). This
    // never fails, because the model leaves out activities whose data cannot be decoded.
    template <class T, class Record = GameProto::Activity_base_data>
    T Payload() const
    {
        const Record& record = *data;
        return Codec::Payload<T>(record.any_data()).value_or(T());
    }
};

// All activities that are on. The server offers things for money, exchanges, a market, a wheel, and prize pools that
// fill by playing. The client adds offers for new levels and the form for gift codes. The server's list is requested
// whenever the island has been built and after each break of the connection.
class ActivityTaskUIModel {
public:
    using Activity = std::shared_ptr<ActivityTaskData>;
    static constexpr int32_t REDEEM_ACTIVITY_ID = 9996;  // the form for gift codes, always the last row

    static void Init();  // at every login
    static void SaveActivityData();
    static void SendServerToGetAllActivityData();

    // ---- the activities that are on, in the order of their rows
    static std::vector<Activity> UntimedActivityData();   // all but market and wheel
    static std::vector<Activity> ResidentActivityData();  // market and wheel
    static Activity MarketActivityData();                 // the last market; null when there is none
    static Activity GetOneActivity(int32_t id);           // null for an unknown id
    static int32_t NearEndTime();  // the most seconds that any of the server's activities has left

    struct Texts {
        std::string name, description;
    };
    static Texts GetString(const ActivityTaskData& activity);                       // in the player's language
    static bool DetermineOnlyHasGems(const GameProto::Activity_base_data& record);  // gems are among the rewards

    // ---- what the server says about a single activity
    static void RequestOneActivityData(int32_t id);
    // Takes over the record that came with an answer. An activity that is used up or over leaves the lists. With raise
    // set to false, Event_OneActivityDataChange is not raised.
    static void CheckActivityReplyData(const GameProto::Activity_base_data& record, bool raise = true);

    // Raised with the activity's id and page: its record has changed, its time is over, or it is used up.
    static inline engine::GameEvent<int32_t, ActivityUIType> Event_OneActivityDataChange;
    static inline engine::GameEvent<int32_t, ActivityUIType> Event_OneActivityTimeOver;
    static inline engine::GameEvent<int32_t, ActivityUIType> Event_StopActivity;
    static inline engine::GameEvent<> Event_LoadGameDataOver;  // all activities were loaded, or an offer was added

    // ---- offers for a new level
    static void AddLevelOffer(GameProto::Activity_base_data offer);
    static void PersonalityActivityOver(int32_t level);  // the offer was bought, or its time is over

    // ---- prize pools
    static void Hear(const Deed& deed);

    // ---- activities for real money
    static void Event_RechargeOneActivity(const ActivityTaskData& activity);
    // Gives the player what was paid for. The server has confirmed the payment, and its copy of the game has the goods.
    static void ActivityRechargeSuccess(int32_t id);

    // ---- red dots
    static int32_t GetActivityShowMount();  // how many of the server's activities the player has not looked at
    // An activity that the player has not looked at was loaded since the list was last opened.
    static bool HaveActivity();
    static void MarkListSeen();
    static void MarkSeen(ActivityTaskData& activity);
    // While a market or a wheel is on, from the first login of each day until their tab is tapped.
    static bool ShowLottryRedDot();
    static void MarkResidentsSeen();
    static bool ResidentActivityRedDotState(const ActivityTaskData& resident);  // a free draw of the wheel is waiting
    static void CheckRechargeArea();  // removes offers of land that is already open

    // ---- records as JSON
    // Reads the activities in the stored table Blacklist, which this version never fills. Throws a JsonError if one
    // cannot be read.
    static std::vector<GameProto::Activity_base_data> LoadPersonalityActivitiyFromCache();
    static bool Serialize(const std::string& path, const Codec::Message& record);  // writes it to a file
};
