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

// The pages of the activity window that show activities. Market and wheel are the residents.
enum class ActivityUIType { RESIDENT, UNTIMED };

// An activity that is on. Its panel keeps it and reads the record anew whenever Event_OneActivityDataChange names it.
struct ActivityTaskData {
    std::shared_ptr<GameProto::Activity_base_data> data;
    int32_t activtyLifeTimer = 0;        // until it ends; a market or a wheel is filled anew then
    int32_t activtyMarketLifeTimer = 0;  // until a market has everything in stock again
    bool isPersonality = false;          // an offer for a new level, made here: the server knows nothing of it
    bool showReDot = false;              // the player has not looked at it yet

    int32_t Id() const;
    int32_t SecondsLeft() const;  // 0 for what stays
    ActivityUIType Page() const;

    // What activities of its kind have beside the rest: Payload<GameProto::Activity_market_data>(). The model shows
    // none where that cannot be read.
    template <class T, class Record = GameProto::Activity_base_data>
    T Payload() const
    {
        const Record& record = *data;
        return Codec::Payload<T>(record.any_data()).value_or(T());
    }
};

// What the game server offers for a while: things for money, exchanges, a market, a wheel, pools that fill by playing;
// and what is offered here, for a new level and for gift codes. The server's lists are asked for after each build of
// the island and each break of the connection.
class ActivityTaskUIModel {
public:
    using Activity = std::shared_ptr<ActivityTaskData>;
    static constexpr int32_t REDEEM_ACTIVITY_ID = 9996;  // gift codes, always the last

    static void Init();  // at every login
    static void SaveActivityData();
    static void SendServerToGetAllActivityData();

    // ---- what is on, in the order of the rows
    static std::vector<Activity> UntimedActivityData();
    static std::vector<Activity> ResidentActivityData();
    static Activity MarketActivityData();  // null: none is on
    static Activity GetOneActivity(int32_t id);

    struct Words {
        std::string name, description;
    };
    static Words GetString(const ActivityTaskData& activity);  // in the player's language

    // ---- what the server says of a single one
    static void RequestOneActivityData(int32_t id);
    static void Refused(int32_t id);  // tells the player so, and asks how things stand by now
    // Every answer that carries a record passes it on here. One that is used up leaves the lists.
    static void CheckActivityReplyData(const GameProto::Activity_base_data& record, bool raise = true);

    // A record of the kind that stands in the lists has changed, has run out of time, or is used up.
    static engine::Event<int32_t, ActivityUIType>& Event_OneActivityDataChange();
    static engine::Event<int32_t, ActivityUIType>& Event_OneActivityTimeOver();
    static engine::Event<int32_t, ActivityUIType>& Event_StopActivity();
    static engine::Event<>& Event_LoadGameDataOver();  // all of them are new

    // ---- offers for a new level
    static void AddLevelOffer(GameProto::Activity_base_data offer);
    static void PersonalityActivityOver(int32_t level);  // bought, or its time is up

    // ---- pools that fill by playing
    static void Hear(const Deed& deed);

    // ---- for money
    static void Event_RechargeOneActivity(const ActivityTaskData& activity);
    // The server has seen the payment, and its own copy of the game has the goods already.
    static void ActivityRechargeSuccess(int32_t id);

    // ---- red dots
    static int32_t GetActivityShowMount();  // activities of the server that the player has not looked at
    static bool HaveActivity();             // something is new since the list was last opened
    static void LookAtList();
    static void LookAt(ActivityTaskData& activity);
    static bool ShowLottryRedDot();  // once a day, while there is a market or a wheel
    static void LookAtResidents();
    static bool ResidentActivityRedDotState(const ActivityTaskData& resident);  // a free draw of the wheel is waiting
    static void CheckRechargeArea();                                            // land that is open need not be offered
};
