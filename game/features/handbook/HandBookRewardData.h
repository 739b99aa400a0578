#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

struct ChainRewardData;
struct Item;

enum class HandBookRewardItemStatus { Available, NoAvailable, AllReceived };

// A line of handbook rewards, of which one is offered after the other.
class HandBookRewardData {
public:
    static constexpr int32_t STAGE_1_MAX_LEVEL = 5, STAGE_2_MAX_LEVEL = 10;

    const ChainRewardData& Data() const;  // the one that is offered, at the end the last
    HandBookRewardItemStatus Status() const;
    bool CanRecieve() const { return Status() == HandBookRewardItemStatus::Available; }
    bool CheckAllRecieve() const { return unRecievedList.empty(); }
    float FillAmount() const;  // more than 1 where the player has done more than is asked for
    std::string Text() const;
    std::string Des() const;
    std::vector<Item> RewardList() const;       // map objects
    int32_t CurrentLevel(int32_t stage) const;  // the highest dragon of the line that the player knows

    void RecieveReward();

    std::vector<const ChainRewardData*> recievedList, unRecievedList;  // at least one row in them
    int32_t SoreIndex = 0;
    std::function<void()> Event_RewardRecieve;  // the player has seen what there was

private:
    struct Progress {
        int32_t reached, needed;
    };
    Progress GetProgress() const;
};
