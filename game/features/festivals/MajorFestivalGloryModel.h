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

// A place in the pass's two lanes. A level has as many columns as it needs: a free reward, and two for those with the
// pass.
struct MajorGloryRewardData {
    enum class State { Locked, Waiting, Received };
    CommonRewardData reward;  // of id 0 in an empty place
    int32_t day = 0;          // the festival's level
    bool gloryReward = false;
    bool showDay = false;   // the first column of its level
    bool showLine = false;  // the last one
    State state = State::Locked;
};

// The glory pass: rewards for each level of the large festival, some for everybody and more for those who have bought
// the pass. All that has been reached in a lane is claimed at once.
class MajorFestivalGloryModel {
public:
    static constexpr int32_t Normal_Activate_ID = 1, Advanced_Activate_ID = 2;

    static void LoadGameDataFromServer(uint32_t level, GameProto::Glory_medal_type gloryType,
                                       const GameProto::Reward_get_record& record);

    static bool GloryPlayer();  // has the pass
    static void RequestServer_ActivateMajorGlory(int32_t id);
    static void ActivateMajorGlorySucceed(int32_t id);  // it has been paid for

    static const std::vector<MajorGloryRewardData>& ShowRewardList();  // columns of three, one after the other
    static int32_t GetCurrentRewardIndex();                            // of the first place of the present level
    static void RefreshRewardState(int32_t level);                     // opens what has been reached

    // Up to which level each lane has been claimed.
    static int32_t ReceiveFreeLevel();
    static int32_t ReceiveGloryLevel();
    // Claims all that has been reached in a lane, and says what it was.
    static void RequestReward(bool glory, std::function<void(const std::vector<ShowObjectData>&)> received);

    static bool HaveRewardToReceive();
    static int32_t GetNormalRedPoint();  // how many rewards wait
    static int32_t GetGloryRedPoint();
    static const PassportData* GetCurrentSpecialReward(int32_t day);  // the next of the great ones after a level

    static engine::Event<>& Event_ActivateMajorFestivalRewardReceive();
    static engine::Event<int32_t>& Event_ActivateMajorFestivalGlorySucceed();  // with the kind of pass
    static engine::Event<>& Event_OnRewardStateChanged();
};
