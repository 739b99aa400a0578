#pragma once
#include <cstdint>
#include <functional>
#include <vector>

#include "engine/core/Event.h"
#include "game/presentation/ShowObjectData.h"
#include "game/purse/CommonRewardData.h"

struct PassportData;
namespace GameProto {
class Reward_get_record;
enum Glory_medal_type : int;
}  // namespace GameProto

// A place in the two lanes of the glory pass. A column has three places: a free reward, and two for players with the
// pass. A level with more rewards takes several columns.
struct MajorGloryRewardData {
    enum class State { Locked, Waiting, Received };
    CommonRewardData reward;  // its id is 0 in an empty place
    int32_t day = 0;          // the festival's level, not a date
    bool gloryReward = false;
    bool showDay = false;   // shows the level's number: in its first column
    bool showLine = false;  // shows a line after the level: in its last column
    State state = State::Locked;
};

// The glory pass of the large festival. Each level brings rewards: those of the free lane for every player, those of
// the glory lane for players who have bought the pass. All reached rewards of a lane are claimed at once.
class MajorFestivalGloryModel {
public:
    static constexpr int32_t Normal_Activate_ID = 1, Advanced_Activate_ID = 2;

    static void LoadGameDataFromServer(uint32_t level, GameProto::Glory_medal_type gloryType,
                                       const GameProto::Reward_get_record& record);

    static bool GloryPlayer();                                 // the player has the pass
    static void RequestServer_ActivateMajorGlory(int32_t id);  // starts the payment
    // Activates a pass that has been paid for, if its festival may still be on. isLate: paid perhaps weeks ago.
    static void DeliverPass(int32_t id, bool isLate);
    static void ActivateMajorGlorySucceed(int32_t id);  // opens the glory lane, and adds the levels of the dearer pass

    static const std::vector<MajorGloryRewardData>& ShowRewardList();  // column by column, three places each
    static int32_t GetCurrentRewardIndex();         // index of the current level's first place in ShowRewardList()
    static void RefreshRewardState(int32_t level);  // makes rewards up to this level claimable

    // The level up to which each lane has been claimed.
    static int32_t ReceiveFreeLevel();
    static int32_t ReceiveGloryLevel();
    // Claims all reached rewards of a lane. Calls `received` with them once the server has agreed.
    static void RequestReward(bool glory, std::function<void(const std::vector<ShowObjectData>&)> received);

    static bool HaveRewardToReceive();
    static int32_t GetNormalRedPoint();  // how many free rewards can be claimed
    static int32_t GetGloryRedPoint();   // the same in the glory lane
    // The next level after `day` with great rewards. For the last level, that level itself.
    static const PassportData* GetCurrentSpecialReward(int32_t day);

    static inline engine::GameEvent<> Event_ActivateMajorFestivalRewardReceive;
    static inline engine::GameEvent<int32_t> Event_ActivateMajorFestivalGlorySucceed;  // with the id of the pass
    static inline engine::GameEvent<> Event_OnRewardStateChanged;
};
